/*
 * Fills promotion pop-ups for one product, for a bundle with a highlighted item, for several
 * separate products and for several bundles. In each, ApplyStateInfo first lets the base class
 * store the promotion and then puts its products into widgets. Where the pop-up has buy and view
 * buttons of its own, UpdateButtons picks between them by what the player owns and subscribes
 * their clicks; it runs again when the profile is merged. Those subscriptions are kept in members,
 * and Hide ends them.
 */
#include "Screens/Shop/PromotionPopups.h"

#include "App/AppManagers.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Foundation/Logging/AppLegacyLoggers.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Promotions.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Screens/Rewards/RewardItemWidget.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Screens/Run/AddedMultipliers.h"
#include "Screens/Shop/PriceDisplay.h"
#include "Screens/Shop/ProductWidget.h"
#include "Screens/Shop/PromotionStateInfos.h"
#include "Screens/Shop/PromotionsHelper.h"
#include "Screens/Shop/PurchaseFlowController.h"
#include "Screens/StateInfos.h"
#include "UI/Controls/Buttons.h"
#include "UI/Log.h"
#include "UI/Looks/ImageLoader.h"
#include "UI/Navigation/ViewConfig.h"
#include "UI/Navigation/ViewConfigLibrary.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::BoardUpgradeIdentifier;
using Meta::CharacterOutfitIdentifier;
using Meta::Data::ProductData;
using Meta::Data::PromotionButtonVisualState;
using Meta::Data::RewardItemData;

static void SetButtonShown(const Engine::Ref<QARVOButton>& button, bool isShown) {
    if (button)
        button->Object().SetActive(isShown);
}

// One product

void SingleProductPromotionPopup::PrepareShow() {
    PromotionPopup::PrepareShow();
    // Subscribed even when no promotion state came, which is why CloseWhenBought checks for a
    // promotion before asking the shop about it.
    _lastRewardShown = RewardViewSystem()->OnLastRewardShown({this, &SingleProductPromotionPopup::CloseWhenBought});
}
void SingleProductPromotionPopup::CloseWhenBought() {
    // What was shown may have been the coins that he lacked for it.
    if (PromotionData() && AppManagers::Shop().ArePromotionProductsOwned(*PromotionData()))
        CloseView();
}
void SingleProductPromotionPopup::ApplyStateInfo(const ProductPromotionStateInfo& state) {
    if (IsDebug())
        Engine::LogInfo("SingleProductPromotionPopup - Apply state info");
    // The base step comes first because SetProducts and UpdateButtons dereference the promotion
    // that it stores.
    PromotionPopup::ApplyStateInfo(state);
    SetProducts();
    UpdateButtons();
    RequestImages();
}
void SingleProductPromotionPopup::SetProducts() {
    // This pop-up presents a single product, so whatever follows the first in the list is not
    // shown.
    if (_productWidget && !PromotionData()->ProductsData.empty())
        _productWidget->SetData(PromotionData()->ProductsData.front(), {});
}
void SingleProductPromotionPopup::UpdateButtons() {
    // Display data is stored together with the promotion, so this also covers a profile merge that
    // arrives before a state has been applied.
    if (!PromotionDisplayData())
        return;
    const auto state = PromotionsHelper::GetButtonVisualState(*PromotionDisplayData(), *PromotionData());
    const bool isPurchase = state == PromotionButtonVisualState::Purchase;
    // At most one of the two buttons is shown. A state other than Purchase or View hides both.
    SetButtonShown(PurchaseButton(), isPurchase);
    SetButtonShown(_viewButton, state == PromotionButtonVisualState::View);
    // Relies on the Purchase state implying at least one product, as front() is read here without
    // a check.
    if (isPurchase && _priceDisplay)
        _priceDisplay->SetPriceOf(*PromotionData()->ProductsData.front());
    const auto& button = isPurchase ? PurchaseButton() : _viewButton;
    const auto action = PromotionsHelper::GetAction(*ViewConfigLibrary(), PurchaseFlowController(),
                                                    *PromotionDisplayData(), *ScheduledPromotionData(), false);
    // As only one button shows at a time, one subscription is enough. An empty action is not
    // subscribed, and neither is anything in state None, where the view button would otherwise
    // have been picked by default.
    if (button && action && state != PromotionButtonVisualState::None)
        _click = button->OnClick.Subscribe({this, action});
}
void SingleProductPromotionPopup::RequestImages() {
    if (!PromotionDisplayData())
        return;
    if (_promotionIcon)
        _promotionIconLoader->Request(PromotionDisplayData()->IconId);
    if (_promotionWidgetImage)
        _promotionImageLoader->Request(PromotionDisplayData()->BackgroundImageId);
}
void SingleProductPromotionPopup::Hide() {
    PromotionPopup::Hide();
    // Ends what UpdateButtons and PrepareShow subscribed, so that neither a click nor a late
    // reward reaches a hidden pop-up.
    _click.End();
    _lastRewardShown.End();
    if (_productWidget)
        _productWidget->Cleanup();
}

void BundleWithHighlightPopup::SetProducts() {
    // Done before the checks below, so the ordinary product widget is filled even when there is no
    // item to highlight.
    SingleProductPromotionPopup::SetProducts();
    const auto& products = PromotionData()->ProductsData;
    if (products.empty())
        return UiLog().Warning(
            "BundleWithHighlightPopup - Promotion contains no products or haven't been initialized.");
    // Safe to call front() only because the empty list has already returned above; the same holds
    // for the first item further down.
    if (products.front()->Items.empty())
        return UiLog().Warning("BundleWithHighlightPopup - Promotion product needs at least 1 item!");
    // The camera and the model root are handed over before the item, the same order that
    // ThreeSeparateProductsPromotionsPopup keeps.
    _highlightedItemWidget->SetRenderElements(_3dRenderCamera, _3dModelRoot);
    _highlightedItemWidget->SetData(products.front()->Items.front(), false, true);
}

// Three products

void ThreeSeparateProductsPromotionsPopup::PrepareShow() {
    // Must come before the base call: that one applies the state, which runs SetProducts and gives
    // the widgets their items, and by then they should know where to render.
    for (const auto& widget : _rewardItemWidgets)
        widget->SetRenderElements(_3dCamera, _rewardItemRoot);
    PromotionPopup::PrepareShow();
}
void ThreeSeparateProductsPromotionsPopup::ApplyStateInfo(const ProductPromotionStateInfo& state) {
    PromotionPopup::ApplyStateInfo(state);
    SetProducts();
    UpdateButtons();
    if (_promotionImageLoader && PromotionDisplayData())
        _promotionImageLoader->Request(PromotionDisplayData()->IconId, _defaultPromotionImage);
}
void ThreeSeparateProductsPromotionsPopup::SetProducts() {
    const auto& products = PromotionData()->ProductsData;
    // Widgets and products are paired by position, so on a mismatch, say three widgets and two
    // products, none is filled. ApplyStateInfo still goes on to the buttons afterwards.
    if (products.size() != _rewardItemWidgets.size())
        return AppLegacyLoggers::Instance().Meta.WarningFormat(
            "Product widgets and producst numbers don't match! Product widgets: {0} Products: {1}",
            _rewardItemWidgets.size(), products.size());
    for (std::size_t i = 0; i < products.size(); ++i) {
        // A product without items yields a default item, so that its widget is set anew too and
        // doesn't keep the item of an earlier promotion.
        const RewardItemData item = products[i]->Items.empty() ? RewardItemData() : products[i]->Items.front();
        _rewardItemWidgets[i]->SetData(item);
        // There may be fewer multipliers than widgets: with three widgets and two multipliers, the
        // third widget gets its item and nothing more.
        if (i >= _eventMultipliers.size())
            continue;
        // Hidden first so that a value from an earlier promotion can't linger. It is set again
        // only if the promotion is linked to an event and the item is a board or a character.
        _eventMultipliers[i]->Hide();
        const std::string& event = PromotionData()->LinkedEventId;
        const auto& multipliers = AppManagers::ScoreMultiplier();
        if (event.empty())
            continue;
        // The item's ID names a particular upgrade or outfit, but the multiplier is asked for by
        // the board or character alone, so all upgrades of one board get the same value.
        if (item.Type == Meta::Data::RewardType::Hoverboard)
            _eventMultipliers[i]->SetMultiplier(
                multipliers.GetBoardEventMultiplierValue(BoardUpgradeIdentifier::FromID(item.ID).Board, event));
        else if (item.Type == Meta::Data::RewardType::Character)
            _eventMultipliers[i]->SetMultiplier(multipliers.GetCharacterEventMultiplierValue(
                CharacterOutfitIdentifier::FromID(item.ID).Character, event));
    }
}

void ThreeSeparateProductsPromotionsPopup::UpdateButtons() {
    if (!PromotionData())
        return;
    // This method runs for a new state, a context update and a profile merge. Without clearing,
    // subscriptions would pile up and one click would act several times.
    _clicks.clear();
    // Buttons come in pairs of buy and view, so a surplus in either list is left alone. The first
    // failure ends the loop: if index 1 fails, pair 0 stays bound and pair 2 isn't touched.
    for (std::size_t i = 0; i < std::min(_purchaseButtons.size(), _viewButtons.size()); ++i)
        if (!BindButton(i))
            return AppLegacyLoggers::Instance().Meta.Error(" Something is wrong with the set up of the promotion!");
}
bool ThreeSeparateProductsPromotionsPopup::BindButton(std::size_t index) {
    const auto& products = PromotionData()->ProductsData;
    // An index past the last product gives null, which carries through to the item, so one check
    // handles a missing product and a product without a main item.
    const ProductData* const product = index < products.size() ? products[index] : nullptr;
    const RewardItemData* const item = product ? product->GetMainItem() : nullptr;
    if (!item)
        return false;
    bool isOwned = false;
    std::function<void()> look;
    // Anything that isn't a character is treated as a board, so the products of this pop-up have
    // to be one or the other.
    if (product->ProductType == Meta::Data::ProductType::Character) {
        CharactersPanelStateInfo state;
        state.AutoSelectCharacter = CharacterOutfitIdentifier::FromID(item->ID);
        // Ownership counts for the exact outfit, not just the character. A player who has the
        // character in another outfit is still offered this one.
        isOwned =
            AppManagers::Characters().IsOwned(state.AutoSelectCharacter.Character, state.AutoSelectCharacter.Outfit);
        // View and state are captured by copy because the click comes long after these locals are
        // gone. Each click then makes its own state object for the panel.
        look = [view = _charactersView, state] {
            view->NavigateToHere(std::make_shared<CharactersPanelStateInfo>(state));
        };
    } else {
        BoardsPanelStateInfo state;
        state.AutoSelectBoard = BoardUpgradeIdentifier::FromID(item->ID);
        isOwned = AppManagers::Boards().IsOwned(state.AutoSelectBoard.Board, state.AutoSelectBoard.Upgrade);
        look = [view = _boardsView, state] { view->Open(std::make_shared<BoardsPanelStateInfo>(state)); };
    }
    // UpdateButtons keeps the index below the size of both lists, so neither access needs a check.
    const auto &buyButton = _purchaseButtons[index], &viewButton = _viewButtons[index];
    SetButtonShown(buyButton, !isOwned);
    SetButtonShown(viewButton, isOwned);
    // An owned product needs neither price nor purchase action; its visible button leads to the
    // place where it can be looked at.
    if (isOwned) {
        _clicks.push_back(viewButton->OnClick.Subscribe({this, look}));
        return true;
    }
    if (const auto price = buyButton->Object().Find<PriceDisplay>(Engine::Scope::WholeTree))
        price->SetPriceOf(*product);
    // With an empty action the buy button stays visible without a subscription, and this still
    // counts as success, so the remaining pairs are bound.
    if (const auto action = PromotionsHelper::GetAction(*ViewConfigLibrary(), PurchaseFlowController(),
                                                        PromotionDisplayData()->GetCallActionType(), product,
                                                        *ScheduledPromotionData(), false))
        _clicks.push_back(buyButton->OnClick.Subscribe({this, action}));
    return true;
}
void ThreeSeparateProductsPromotionsPopup::UpdateContext() {
    PromotionPopup::UpdateContext();
    // Needs no check here, as UpdateButtons returns by itself while there is no promotion.
    UpdateButtons();
}
void ThreeSeparateProductsPromotionsPopup::Hide() {
    PromotionPopup::Hide();
    _clicks.clear();
    for (const auto& widget : _rewardItemWidgets)
        widget->Cleanup();
}

// Bundles

void MultipleBundlesPromotionPopup::ApplyStateInfo(const ProductPromotionStateInfo& state) {
    PromotionPopup::ApplyStateInfo(state);
    SetProducts();
}
void MultipleBundlesPromotionPopup::SetProducts() {
    const auto& products = PromotionData()->ProductsData;
    // With the strict setting a wrong count leaves all widgets as they were. Without it, four
    // widgets and three products hide the fourth widget, while a fifth product would find no
    // widget and not be shown.
    if (_mustMatchProductCount && products.size() != _productWidgets.size())
        return UiLog().ErrorFormat("Promotion {0} should have {1} products for popup: {2}.", PromotionData()->ID,
                                   _productWidgets.size(), Name());
    for (std::size_t i = 0; i < _productWidgets.size(); ++i) {
        _productWidgets[i]->Object().SetActive(i < products.size());
        if (i < products.size())
            _productWidgets[i]->SetData(products[i], [this](const ProductData& product) {
                // Each widget reports its own product, so one callback serves them all.
                // HandlePurchased is passed along to bring the pop-up up to date after the
                // purchase.
                PurchaseFlowController()->DoPurchase(&product, [this] { HandlePurchased(); }, {});
            });
    }
}
void MultipleBundlesPromotionPopup::HandlePurchased() {
    // Refresh renews the texts, and through ShouldShowAddedValueLabel it drops the added value
    // label once its bundle is owned. It doesn't reach the product widgets, which are refreshed
    // one by one.
    Refresh();
    for (const auto& widget : _productWidgets)
        widget->Refresh();
}
bool MultipleBundlesPromotionPopup::ShouldShowAddedValueLabel() const {
    const auto& products = PromotionData()->ProductsData;
    // A negative index, such as -1, turns into a huge unsigned number and fails the range check
    // below, so the label stays hidden. That check has to come first, as it guards
    // products[index].
    const auto index = static_cast<std::size_t>(_moreValueBundleIndex);
    return index < products.size() && !AppManagers::Shop().IsProductOwned(*products[index]) &&
           PromotionPopup::ShouldShowAddedValueLabel();
}

void Describe(Engine::TypeBuilder<SingleProductPromotionPopup>& type) {
    using Engine::MayBeNone;
    using Self = SingleProductPromotionPopup;
    type.Base<PromotionPopup>()
        .Field<&Self::_promotionIcon>(MayBeNone())
        .Field<&Self::_promotionWidgetImage>(MayBeNone())
        .Field<&Self::_promotionIconLoader>(MayBeNone())
        .Field<&Self::_promotionImageLoader>(MayBeNone())
        .Field<&Self::_productWidget>(MayBeNone())
        .Field<&Self::_priceDisplay>(MayBeNone())
        .Field<&Self::_viewButton>(MayBeNone());
}
void Describe(Engine::TypeBuilder<BundleWithHighlightPopup>& type) {
    // None of these may be left out in content, since SetProducts uses them without checking.
    type.Base<SingleProductPromotionPopup>()
        .Field<&BundleWithHighlightPopup::_highlightedItemWidget>()
        .Field<&BundleWithHighlightPopup::_3dModelRoot>()
        .Field<&BundleWithHighlightPopup::_3dRenderCamera>();
}
void Describe(Engine::TypeBuilder<ThreeSeparateProductsPromotionsPopup>& type) {
    using Self = ThreeSeparateProductsPromotionsPopup;
    type.Base<PromotionPopup>()
        .Field<&Self::_purchaseButtons>()
        .Field<&Self::_viewButtons>()
        .Field<&Self::_rewardItemWidgets>()
        .Field<&Self::_eventMultipliers>()
        .Field<&Self::_promotionImageLoader>(Engine::MayBeNone())
        .Field<&Self::_rewardItemRoot>()
        .Field<&Self::_3dCamera>()
        .Field<&Self::_charactersView>()
        .Field<&Self::_boardsView>()
        .Field<&Self::_defaultPromotionImage>(Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<MultipleBundlesPromotionPopup>& type) {
    using Self = MultipleBundlesPromotionPopup;
    type.Base<PromotionPopup>()
        .Field<&Self::_productWidgets>()
        .Field<&Self::_mustMatchProductCount>()
        .Field<&Self::_moreValueBundleIndex>();
}
static const Engine::Described<SingleProductPromotionPopup> singleProductPopup;
static const Engine::Described<BundleWithHighlightPopup> bundleWithHighlightPopup;
static const Engine::Described<ThreeSeparateProductsPromotionsPopup> threeProductsPopup;
static const Engine::Described<MultipleBundlesPromotionPopup> multipleBundlesPopup;

}  // namespace QARVO::Dunrail
