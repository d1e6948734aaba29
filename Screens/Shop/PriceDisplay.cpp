/*
 * Shows a price as text with a currency icon, and colours the grounds behind it by whether the
 * player can pay. SetPrice remembers the amount, and the colours are worked out from it again when
 * the wallet changes or the display is enabled. Every text passes through SetTextLocalized, which
 * also hides the replaced price, so SetPriceOf has to show that one afterwards.
 */
#include "Screens/Shop/PriceDisplay.h"

#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/Records/Products.h"
#include "Profile/ProfileManager.h"
#include "Screens/Rewards/UIItemVisualsSystem.h"
#include "UI/Controls/Clickable.h"

namespace QARVO::Dunrail {

void PriceDisplay::SetPrice(const Meta::Currency& currency, bool shortenValue) {
    if (currency.Value == 0)
        SetTextLocalized([] { return LocalizationHelper::GetStoreText("free"); });
    else
        SetTextUnlocalized(shortenValue ? LocalizationHelper::ShortenValue(currency.Value)
                                        : LocalizationHelper::ToFormattedNumber(currency.Value));
    SetCurrencyIcon(currency);
    // Stores the new price and compares the old amount with it, so the button hears of real
    // changes only: 100 to 250 tells it, 250 to 250 doesn't. The colouring below needs the new
    // price in place.
    if (std::exchange(_price, currency).Value != currency.Value)
        if (const auto button = Object().Find<Clickable>(Engine::Scope::SelfAndParents))
            button->CostsSomethingElse();
    ShowWhetherHeCanPay();
}
void PriceDisplay::SetPriceOf(const Meta::Data::ProductData& product) {
    SetPrice(product.Cost, false);
    const auto& sale = product.ProductSalesInfo;
    // The replaced price is optional in content, and without a discount it stays hidden, as
    // SetPrice has left it.
    if (!_replacedPrice || !sale || sale->DiscountType == Meta::Data::DiscountType::NoDiscount)
        return;
    _replacedPrice->Object().SetActive(true);
    _replacedPrice->SetText(LocalizationHelper::ToFormattedNumber(sale->ReplacedPrice.Value));
}
void PriceDisplay::SetTokenPrice(const Meta::Currency& currency, int currentTokens,
                                 const std::string& priceTextFormat) {
    // The tokens held come first and the price second: with 12 held and a price of 30, the format
    // receives 12 and 30.
    SetTextUnlocalized(Engine::Format(priceTextFormat, currentTokens, currency.Value));
    SetCurrencyIcon(currency);
}
void PriceDisplay::ForcePriceText(TextFunction text, bool showIcon) {
    SetTextLocalized(std::move(text));
    if (!showIcon)
        _priceText->SetPicture({});
    // A forced text has no amount behind it, so the remembered price is dropped before the grounds
    // are coloured again.
    _price = {};
    ShowWhetherHeCanPay();
}
void PriceDisplay::HidePrice() {
    SetTextUnlocalized({});
    _priceText->SetPicture({});
}

void PriceDisplay::OnEnabled() {
    Meta::ProfileModel* const profile = Meta::ProfileManager::Current();
    // Without grounds there is nothing to colour, so the wallet isn't watched.
    if (_grounds.empty() || !profile)
        return;
    _balance = profile->Wallet.OnCurrencyUpdated.Subscribe(
        {this, [this](const Meta::Currency&, int, Meta::RewardOrigin) { ShowWhetherHeCanPay(); }});
    // Catches up with changes of the balance from before the subscription.
    ShowWhetherHeCanPay();
}
void PriceDisplay::ShowWhetherHeCanPay() {
    const Meta::ProfileModel* const profile = Meta::ProfileManager::Current();
    // A price of zero or a missing profile counts as affordable, which keeps the usual colour.
    const bool isTooDear = _price.Value > 0 && profile && !profile->Wallet.CanAfford(_price);
    for (const auto& ground : _grounds) {
        // The usual colour is read once, from the first ground and before any is recoloured; read
        // later, it could be the warning colour. All grounds share it.
        if (!_usualGround)
            _usualGround = ground->GetColor();
        ground->SetColor(isTooDear ? _groundWhenTooDear : *_usualGround);
    }
}

// Wraps fixed text in a function that returns it, so both kinds of text take one path.
void PriceDisplay::SetTextUnlocalized(std::string text) {
    SetTextLocalized([text = std::move(text)] { return text; });
}
void PriceDisplay::SetTextLocalized(TextFunction text) {
    if (_replacedPrice)
        _replacedPrice->Object().SetActive(false);
    // The localized label receives the function itself; the plain one gets the text as it reads
    // now.
    if (_priceTextLocalized)
        _priceTextLocalized->SetText(std::move(text));
    else
        _priceText->SetText(text());
}
void PriceDisplay::SetCurrencyIcon(const Meta::Currency& currency) {
    // A zero amount clears the icon without asking for one, which goes with the word for free.
    _priceText->SetPicture(currency.Value == 0 ? Engine::Ref<Engine::Sprite>()
                                               : _itemVisualsSystem->GetCurrencyIcon(currency.CurrencyType));
}

void Describe(Engine::TypeBuilder<PriceDisplay>& type) {
    // The two references marked as optional are the ones checked for null before use; the price
    // text is used unchecked and has to be set.
    type.Base<Engine::Component>()
        .Field<&PriceDisplay::_priceText>()
        .Field<&PriceDisplay::_priceTextLocalized>(Engine::MayBeNone())
        .Field<&PriceDisplay::_replacedPrice>(Engine::MayBeNone())
        .Field<&PriceDisplay::_itemVisualsSystem>()
        .Field<&PriceDisplay::_grounds>()
        .Field<&PriceDisplay::_groundWhenTooDear>()
        .Operation("HidePrice", &PriceDisplay::HidePrice);
}
static const Engine::Described<PriceDisplay> priceDisplay;

}  // namespace QARVO::Dunrail
