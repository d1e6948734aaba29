/*
 * Works out what the selected skin of an item is sold as, shows the price and starts the purchase.
 * The price, the purchase and the test for an offer all go through Product, where an offer set
 * from outside comes before the item's own product. The button needs both an item and a skin
 * before it refreshes, so Initialize belongs before SetSelectedSkin.
 */
#include "Screens/Collection/SkinnableItemActionButton.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Products.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Screens/Shop/PriceDisplay.h"
#include "Screens/Shop/PurchaseFlowController.h"
#include "Screens/StateInfos.h"
#include "UI/Navigation/ViewConfig.h"
#include "UI/Readouts/Breadcrumbs.h"

namespace QARVO::Dunrail {

// From here on, showing the Purchase state also fills in the price.
void SkinnableItemActionButton::OnCreated() {
    TextStateButton::OnCreated();
    HookOnShowCallback(ActionButtonType::Purchase, [this] { ShowPurchaseButton(); });
}
void SkinnableItemActionButton::SetSelectedSkin(std::string skinId) {
    _selectedSkin = std::move(skinId);
    RefreshIfShown();
}
// Only stores the offer. Set it before SetSelectedSkin, which refreshes the button.
void SkinnableItemActionButton::SetOffer(std::string skinId, std::string productId) {
    _offeredSkin = std::move(skinId);
    _offer = std::move(productId);
}
void SkinnableItemActionButton::RefreshIfShown() {
    if (_item && !_selectedSkin.empty())
        RefreshButton();
}

const Meta::Data::ProductData* SkinnableItemActionButton::Product() const {
    // If "red" is offered as "pack1", selecting "red" gives the product "pack1", while selecting
    // "blue" gives the item's own product for "blue".
    if (!_offer.empty() && _selectedSkin == _offeredSkin)
        return Meta::GameDataManager::Instance().Products()->GetProduct(_offer);
    return _item ? _item->GetProduct(_selectedSkin) : nullptr;
}
bool SkinnableItemActionButton::IsOnOffer() const {
    const Meta::Data::ProductData* const product = Product();
    // The first test also holds if the skin's own product has the id of the offer.
    return product && (product->Id == _offer || Meta::AppManagers::LiveEvents().IsSelling(product->Id));
}

void SkinnableItemActionButton::ShowPurchaseButton() { SetSelectedBoardPrice(*_purchaseButtonPrice); }
// No product hides the price, and a free one shows a localized text in place of an amount.
void SkinnableItemActionButton::SetSelectedBoardPrice(PriceDisplay& priceDisplay) {
    const Meta::Data::ProductData* const product = Product();
    if (!product)
        priceDisplay.HidePrice();
    else if (product->IsFree())
        priceDisplay.ForcePriceText([] { return LocalizationHelper::GetString(FreePurchaseKey); }, false);
    else
        priceDisplay.SetPriceOf(*product);
}
// Asks for the product anew, so a press while nothing is for sale does nothing.
void SkinnableItemActionButton::OnPurchaseButtonPressed() {
    if (const auto* const product = Product())
        _purchaseFlowController->DoPurchase(product, nullptr, nullptr);
}
// The reward travels in the state object. Without a view set in content the call has no effect.
void SkinnableItemActionButton::ViewSeasonHunt(const Meta::Data::RewardItemData* reward) {
    if (!_seasonHuntView)
        return;
    auto state = std::make_shared<SeasonHuntPanelStateInfo>();
    state->AutoScrollReward = reward;
    _seasonHuntView->NavigateToHere(std::move(state));
}

void Describe(Engine::TypeBuilder<SkinnableItemActionButton>& type) {
    using Self = SkinnableItemActionButton;
    type.Base<Engine::Component>()
        .Field<&Self::_buttonStates>()
        .Field<&Self::_buttonNotification>(Engine::MayBeNone())
        .Field<&Self::_purchaseButtonPrice>()
        .Field<&Self::_purchaseFlowController>()
        .Field<&Self::_seasonHuntView>(Engine::MayBeNone());
}
static const Engine::Described<SkinnableItemActionButton> skinnableItemActionButton;

}  // namespace QARVO::Dunrail
