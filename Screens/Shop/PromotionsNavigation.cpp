// What the buttons of promotions do: they open a pop-up, sell, or lead to what the player has.

#include "App/AppManagers.h"
#include "Engine/EnumNames.h"
#include "Foundation/Logging/AppLegacyLoggers.h"
#include "GameData/Records/Products.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Screens/Shop/PromotionStateInfos.h"
#include "Screens/Shop/PromotionsHelper.h"
#include "Screens/Shop/PurchaseFlowController.h"
#include "Screens/StateInfos.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Navigation/ViewConfigLibrary.h"

namespace QARVO::Dunrail {

using namespace Meta;

using Action = PromotionsHelper::Action;
using Library = ViewConfigLibrary;
using View = ViewConfigLibrary::View;

static const Core::Logging::Log& PromotionsLog() { return AppLegacyLoggers::Instance().Meta; }
// The name isn't only for logs: OpenPopup uses it as the key to find a view.
template <class E>
static std::string NameOf(E value) {
    return Engine::NameOf(Engine::EnumInfoOf<E>(), static_cast<std::int32_t>(value));
}

template <class State>
static Action Navigate(const View& view, std::shared_ptr<State> state, bool queuePopup) {
    // The action owns copies of the view and of the shared state, so it can run after the caller's
    // variables are gone. View and state are tested when it runs: a missing one gives an action
    // that does nothing, not an empty one.
    return [view, state = std::move(state), queuePopup] {
        if (!view || !state)
            return;
        auto context = std::make_shared<NavigationContext>(view);
        // The state is copied, not moved, so that the action can run more than once. Each run gets
        // a new context around the same state.
        context->Set(state);
        NavigationManager& navigation = UIManager::Instance()->NavigationManager();
        if (queuePopup)
            navigation.QueueNavigation(std::move(context), true);
        else
            navigation.NavigateTo(std::move(context));
    };
}

static Action OpenPopup(const Library& library, const Data::ProductData* product,
                        Data::ScheduledPromotionData& promotion, bool queuePopup) {
    // Callers must have checked PromotionData. GetAction does so itself, and GetPromotionToOpen
    // returns no entry without it.
    Data::PromotionData& data = *promotion.PromotionData;
    if (!data.PopupPromotionDisplayData) {
        PromotionsLog().Warning(" Promotion id " + data.ID +
                                " doesn't have a valid Popup Display set in game data. "
                                "Will proceed to open a view...");
        // With no pop-up to show, the button leads to the product's item. The promotion and the
        // product are captured by address, so the game data must outlive the action, while the
        // library is held by a Ref.
        return [&data, product, library = Engine::Ref<const Library>(library), queuePopup] {
            if (product)
                PromotionsHelper::OpenView(data, *product, *library, queuePopup);
        };
    }
    // The view is looked up by the name of the enum value. Renaming a value breaks the link unless
    // the library's mapping is changed with it.
    const std::string type = NameOf(PromotionsHelper::GetPromotionPopupTypeByPromotionProduct(data));
    const View view = library.GetViewForPopup(type);
    if (!view)
        PromotionsLog().Error("OpenPopup Action: No ViewConfig is mapped to subtype " + type);
    // Reached even when no view was found. Navigate then returns an action that does nothing when
    // it runs.
    return Navigate(view, PromotionsHelper::GetPromotionPopupStateInfo(promotion), queuePopup);
}
static Action Inspect(const Library& library, const Data::ProductData& product, bool queuePopup) {
    const View view = library.GetInspectViewForProductType(product.ProductType);
    if (!view)
        PromotionsLog().Error("Inspect Action: No ViewConfig is mapped to product type " + NameOf(product.ProductType));
    // GetInspectStateInfo gives null for a product it can't show, and Navigate treats that like a
    // missing view.
    return Navigate(view, PromotionsHelper::GetInspectStateInfo(product), queuePopup);
}

Action PromotionsHelper::GetAction(const Library& library, const Engine::Ref<PurchaseFlowController>& purchaseFlow,
                                   const Data::BasePromotionDisplayData& display, Scheduled& promotion,
                                   bool queuePopup) {
    const Promotion* const data = promotion.PromotionData;
    // Missing data and an empty product list both become a null product. The other overload
    // decides whether the action can do without one.
    return GetAction(library, purchaseFlow, display.GetCallActionType(),
                     data && !data->ProductsData.empty() ? data->ProductsData.front() : nullptr, promotion, queuePopup);
}
Action PromotionsHelper::GetAction(const Library& library, const Engine::Ref<PurchaseFlowController>& purchaseFlow,
                                   Data::CallToActionType type, const Data::ProductData* product, Scheduled& promotion,
                                   bool queuePopup) {
    if (!promotion.PromotionData)
        return {};
    // Comes before the product test because a pop-up can open without a product; only its fallback
    // needs one.
    if (type == Data::CallToActionType::OpenPopup)
        return OpenPopup(library, product, promotion, queuePopup);
    if (!product)
        return {};
    if (type == Data::CallToActionType::Inspect)
        return Inspect(library, *product, queuePopup);
    if (type != Data::CallToActionType::PurchaseOrView) {
        PromotionsLog().Warning("Unhandled call to action type: " + NameOf(type));
        return {};
    }
    // Ownership is settled when the action is made, not when it runs. An action kept across a
    // purchase would still try to sell, so ask for a new one at each click.
    if (AppManagers::Shop().ArePromotionProductsOwned(*promotion.PromotionData))
        return [&data = *promotion.PromotionData, product, library = Engine::Ref<const Library>(library)] {
            OpenView(data, *product, *library, false);
        };
    // The action holds its own reference to the purchase flow and tests it when it runs. The
    // product is a plain pointer into the game data, which must still be there by then.
    return [purchaseFlow, product] {
        if (purchaseFlow)
            purchaseFlow->DoPurchase(product, {}, {});
    };
}

std::shared_ptr<ProductPromotionStateInfo> PromotionsHelper::GetPromotionPopupStateInfo(Scheduled& promotion) {
    auto state = std::make_shared<ProductPromotionStateInfo>();
    state->ScheduledPromotionData = &promotion;
    // The display data stays owned by the promotion, and the state only points to it. OpenPopup
    // has made sure that it isn't null before it comes here.
    state->PromotionDisplayData = promotion.PromotionData->PopupPromotionDisplayData.get();
    return state;
}
std::shared_ptr<SkinnableItemPurchasePopupStateInfo> PromotionsHelper::GetInspectStateInfo(
    const Data::ProductData& product) {
    const Data::RewardItemData* const main = product.GetMainItem();
    auto state = std::make_shared<SkinnableItemPurchasePopupStateInfo>();
    // The product's id goes along so that the pop-up sells the item under this offer and not as
    // the item's own product.
    state->Offer = product.Id;
    if (main && product.ProductType == Data::ProductType::Hoverboard) {
        // One id holds both the board and its upgrade. The first picks the item and the second the
        // skin that is selected at the start; characters and outfits work alike.
        const auto id = BoardUpgradeIdentifier::FromID(main->ID);
        state->Item = AppManagers::Boards().GetBoard(id.Board);
        state->SelectedSkinId = id.Upgrade;
    } else if (main && product.ProductType == Data::ProductType::Character) {
        const auto id = CharacterOutfitIdentifier::FromID(main->ID);
        state->Item = AppManagers::Characters().GetCharacter(id.Character);
        state->SelectedSkinId = id.Outfit;
    } else {
        // A product without a main item ends here as well, even if its type is Hoverboard or
        // Character, so the type in the log needn't be the cause.
        PromotionsLog().Error("Product type not supported : " + NameOf(product.ProductType));
        return nullptr;
    }
    return state;
}

void PromotionsHelper::OpenView(const Promotion& promotion, const Data::ProductData& product, const Library& library,
                                bool queuePopup) {
    // The item may differ from the product's main one: for a promotion of one bundle it is the
    // first character or board inside. Type, view and selection below all follow this item and not
    // the product.
    const Data::RewardItemData item = GetItemToView(promotion, product);
    if (!ValidNavigationForItem(item))
        return PromotionsLog().Warning("[PromotionsHelper] Product type " + NameOf(item.Type) +
                                       " not valid! Unhandled navigation..");
    const View view = library.GetViewConfigByRewardType(item.Type);
    if (!view)
        return PromotionsLog().Warning(" Navigation failed! There isn't a view mapped for " + NameOf(item.Type) + "!");
    const bool isBoard = item.Type == Data::RewardType::Hoverboard;
    auto context = std::make_shared<NavigationContext>(view, isBoard);
    // ValidNavigationForItem has let only boards and characters through, so the other branch can
    // take the id for a character's.
    if (isBoard) {
        auto state = std::make_shared<BoardsPanelStateInfo>();
        state->AutoSelectBoard = BoardUpgradeIdentifier::FromID(item.ID);
        context->Set(std::move(state));
    } else {
        auto state = std::make_shared<CharactersPanelStateInfo>();
        state->AutoSelectCharacter = CharacterOutfitIdentifier::FromID(item.ID);
        context->Set(std::move(state));
    }
    NavigationManager& navigation = UIManager::Instance()->NavigationManager();
    // When queued, the current screen is also left, whereas the other way opens the new view from
    // where the player is.
    if (queuePopup)
        navigation.QueueAndGoBack(std::move(context));
    else
        navigation.NavigateTo(std::move(context));
}

bool PromotionsHelper::TryShowPromotionPopup(const Library& library) {
    Scheduled* const promotion = GetPromotionToOpen();
    if (!promotion)
        return false;
    // No product is needed, because CanShowPopup has already made sure that there is pop-up
    // display data and so the fallback isn't taken. The action is run at once, but its navigation
    // is queued.
    OpenPopup(library, nullptr, *promotion, true)();
    // From now on CanShowPopup turns this promotion down until the cooldown is over, so a later
    // call can reach the next one in the list.
    ResetCooldownForPopup(*promotion->PromotionData->PopupPromotionDisplayData, *promotion->PromotionData);
    return true;
}

}  // namespace QARVO::Dunrail
