/*
 * Fills a product card and passes its presses on to the owner. SetData stores the product, its ad
 * placement and the callbacks, then Refresh runs a fixed row of virtual steps for texts, picture,
 * price and buttons, which subclasses can extend. The card sells nothing itself: a press or a
 * watched ad ends in one of the stored callbacks. The currency card adds the player's balance and
 * follows it while enabled.
 */
#include "Screens/Shop/ProductWidget.h"

#include "Ads/AdPlacementsManager.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/Records/AdPlacements.h"
#include "GameData/Records/Products.h"
#include "Meta/Economy/ShopManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Ads/AdsButtonWidget.h"
#include "Screens/Shop/PriceDisplay.h"
#include "UI/Controls/Buttons.h"
#include "UI/Looks/ImageLoader.h"

namespace QARVO::Dunrail {

// The product is kept as a pointer, so it has to outlive its use by the card. Callbacks left out
// replace earlier ones with empty ones, and Refresh comes last because its steps read all that is
// stored here.
void ProductWidget::SetData(const Product* product, ProductCallback onTryPurchase, ProductCallback onTryWatchAdSuccess,
                            std::function<void()> onTryWatchAdFailure) {
    _productData = product;
    _adPlacementData = product && !product->AdPlacement.empty()
                           ? Meta::AppManagers::AdPlacements().GetAdPlacement(product->AdPlacement)
                           : nullptr;
    _onTryPurchaseCallback = std::move(onTryPurchase);
    _onTryWatchAdSuccessCallback = std::move(onTryWatchAdSuccess);
    _onTryWatchAdFailureCallback = std::move(onTryWatchAdFailure);
    Refresh();
}
// Without a product nothing is touched. Ownership is asked first because SetProductItemVisuals
// reads _isOwned.
void ProductWidget::Refresh() {
    if (!_productData)
        return;
    _isOwned = Meta::AppManagers::Shop().IsProductOwned(*_productData);
    SetNameAndDescription(*_productData);
    SetProductItemVisuals(*_productData);
    SetPrice(*_productData);
    InitializeButtons();
}

void ProductWidget::SetNameAndDescription(const Product& product) {
    ShowText(_productName, product.Name);
    ShowText(_productDescription, product.Description);
}
void ProductWidget::SetProductItemVisuals(const Product& product) {
    if (_ownedGroup)
        _ownedGroup->SetActive(_isOwned);
    if (!_productIconLoader)
        return;
    _productIconLoader->Object().SetActive(!product.Icon.empty());  // else it would show that of another product
    if (!product.Icon.empty())
        _productIconLoader->Request(product.Icon);
}
void ProductWidget::SetPrice(const Product& product) {
    if (_priceDisplay)
        _priceDisplay->SetPriceOf(product);
}
// Without a placement the answer is no before the manager is asked; with one, it is yes until the
// placement is capped.
bool ProductWidget::IsBuyableWithAds() const {
    return _adPlacementData && !Meta::AppManagers::AdPlacements().IsAdPlacementCapped(_adPlacementData);
}
void ProductWidget::InitializeButtons() {
    // Refresh can run many times on one card. Dropping the old subscriptions first keeps one press
    // from calling the owner twice.
    _clicks.clear();
    if (_purchaseButton)
        _clicks.push_back(_purchaseButton->OnClick.Subscribe({this, &ProductWidget::OnPurchaseButtonPressed}));
    if (!_watchAdButton)
        return;
    _watchAdButton->Object().SetActive(IsBuyableWithAds());
    if (!IsBuyableWithAds())
        return;
    // Both outcomes are subscribed before the button is initialised, so that none raised from then
    // on is missed.
    _clicks.push_back(_watchAdButton->OnWatchedAdSuccess.Subscribe({this, [this] { HandleWatchAdSuccess(); }}));
    _clicks.push_back(_watchAdButton->OnWatchedAdFailure.Subscribe({this, [this] { HandleWatchAdFailure(); }}));
    _watchAdButton->Initialize(_adPlacementData, Ads::Services::RequestType::Single);
}
void ProductWidget::HandleWatchAdSuccess() {
    // The callback is copied because it may call SetData on this card, which replaces the member
    // while the function is still running. The other two handlers copy theirs for the same reason.
    if (const ProductCallback callback = _onTryWatchAdSuccessCallback)
        callback(*_productData);
}
// The button is made ready again before the owner hears of the failure, so this still uses the
// placement that failed even if the owner then changes the product. The button needs no check, as
// this is subscribed only when there is one.
void ProductWidget::HandleWatchAdFailure() {
    _watchAdButton->Initialize(_adPlacementData, Ads::Services::RequestType::Single);
    if (const auto callback = _onTryWatchAdFailureCallback)
        callback();
}
void ProductWidget::OnPurchaseButtonPressed() {
    if (const ProductCallback callback = _onTryPurchaseCallback)
        callback(*_productData);
}

// Currencies

void CurrencyProductWidget::OnEnabled() {
    if (!_ownedCurrencyText)
        return;
    // The currency is compared when the event comes, so a product set later is followed without
    // subscribing again. OnDisabled ends the subscription.
    _balance = Meta::ProfileManager::Current()->Wallet.OnCurrencyUpdated.Subscribe(
        {this, [this](const Meta::Currency& balance, int, Meta::RewardOrigin) {
             if (balance.CurrencyType == _currencyType)
                 ShowBalance();
         }});
}
// The main item decides which currency is shown and replaces the value from content. A product
// without one leaves both the currency and the text alone.
void CurrencyProductWidget::SetProductItemVisuals(const Product& product) {
    ProductWidget::SetProductItemVisuals(product);
    const Meta::Data::RewardItemData* const main = product.GetMainItem();
    if (!_ownedCurrencyText || !main)
        return;
    _currencyType = Meta::Currency::ToCurrency(main->ID);
    ShowBalance();
}
// Both callers make sure that the label exists. The number is written in full, so 12500 appears as
// 12500.
void CurrencyProductWidget::ShowBalance() {
    _ownedCurrencyText->SetText(std::to_string(Meta::ProfileManager::Current()->Wallet.GetCurrency(_currencyType)));
}

// Every part may be missing, which is why each step above tests its reference first.
void Describe(Engine::TypeBuilder<ProductWidget>& type) {
    using Engine::MayBeNone;
    using Self = ProductWidget;
    type.Base<Engine::Component>()
        .Field<&Self::_productName>(MayBeNone())
        .Field<&Self::_productDescription>(MayBeNone())
        .Field<&Self::_priceDisplay>(MayBeNone())
        .Field<&Self::_productIconLoader>(MayBeNone())
        .Field<&Self::_ownedGroup>(MayBeNone())
        .Field<&Self::_purchaseButton>(MayBeNone())
        .Field<&Self::_watchAdButton>(MayBeNone());
}
// The currency is described too, so content gives the value that holds until a product with a main
// item comes.
void Describe(Engine::TypeBuilder<CurrencyProductWidget>& type) {
    type.Base<ProductWidget>()
        .Field<&CurrencyProductWidget::_ownedCurrencyText>(Engine::MayBeNone())
        .Field<&CurrencyProductWidget::_currencyType>();
}
static const Engine::Described<ProductWidget> productWidget;
static const Engine::Described<CurrencyProductWidget> currencyProductWidget;

}  // namespace QARVO::Dunrail
