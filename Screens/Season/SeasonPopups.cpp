/*
 * Fills the season's popups as they are about to be shown and carries out what their buttons ask
 * for. The skip popup takes price and manager from its navigation state, buys through that manager
 * and either closes or offers the missing currency. The info popup sets up its widgets and shows a
 * timer or the season's end. The last two exchange left-over event coins and present the new city.
 * City pictures and names come from the featured city or its default.
 */
#include "Screens/Season/SeasonPopups.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Screens/Rewards/UIItemVisualsSystem.h"
#include "Screens/Season/SeasonTokens.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "Screens/Shop/PriceDisplay.h"
#include "Screens/StateInfos.h"
#include "UI/Controls/Buttons.h"
#include "UI/Looks/ImageLoader.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

static void GoBackFromSeasonPopup() { UIManager::Instance()->NavigationManager().GoBack(); }

/// Of the featured city or else of the one that everybody has.
static std::string CityPicture() { return "icon_city_" + AppManagers::Cities().GetFeaturedOrDefault() + "_01"; }

// Skipping

void SkipSeasonTierPopup::PrepareShow() {
    Slice::PrepareShow();
    // The popup may be shown again, so the manager of the last time is dropped before the state is
    // read. Without a state it stays null and OnConfirmSkip does nothing.
    _seasonHuntManager = nullptr;
    const auto state = NavigationContext()->TryGet<SkipSeasonTierPopupStateInfo>();
    if (!state)
        return;
    _skipPriceDisplay->SetPrice(state->SkipPrice, false);
    _seasonHuntManager = state->SeasonHuntManager;
}
void SkipSeasonTierPopup::OnConfirmSkip() {
    // The answer may come after the popup is gone, so the callback holds a reference that it can
    // test, not a bare this.
    if (_seasonHuntManager)
        _seasonHuntManager->SkipCurrentTier([self = Engine::Ref(this)](const Meta::PurchaseEventData& result) {
            if (self)
                self->HandlePurchaseConcluded(result);
        });
}
void SkipSeasonTierPopup::HandlePurchaseConcluded(const Meta::PurchaseEventData& result) {
    // Success and every failure other than missing funds close the popup alike.
    if (result.Status != Meta::PurchaseEventData::PurchaseStatus::InsufficientFunds)
        return Close();
    // A result that doesn't say what is missing gives a default Currency instead of reading an
    // empty optional.
    const Meta::Currency missing = result.MissingCurrency.value_or(Meta::Currency());
    // The popup stays open beneath, so the player can try again. The callback dismisses the system
    // whatever the answer is, and holds its own reference to it, so it doesn't need this popup.
    _notEnoughCurrencySystem->Show(missing.CurrencyType, missing.Value,
                                   [system = _notEnoughCurrencySystem](bool) { system->Dismiss(true); });
}
void SkipSeasonTierPopup::Close() { GoBackFromSeasonPopup(); }

// Explaining

void SeasonInfoWidget::Init(const std::string& headerKey, const std::string& descKey, const std::string& /*iconID*/,
                            Meta::CurrencyType currencyType) {
    _headerText->SetKey(headerKey);
    _descriptionText->SetKey(descKey);
    // Without a currency or an image the icon stays as it was set in content.
    if (currencyType == Meta::CurrencyType::None || !_iconImage)
        return;
    // Looked up at the first need and then kept; as long as none is found, each call asks again.
    if (!_uiItemVisualsSystem)
        _uiItemVisualsSystem = Common::SystemProvider::Instance().GetSystem<UIItemVisualsSystem>();
    if (_uiItemVisualsSystem)
        _iconImage->SetSprite(_uiItemVisualsSystem->GetCurrencyIcon(currencyType));
}
void SeasonHuntInfoWidget::Init(const std::string& headerKey, const std::string& descKey, const std::string& /*iconID*/,
                                Meta::CurrencyType /*currencyType*/) {
    // The base sets only the two texts here: None keeps it from touching the icon, because the
    // token stands in its place.
    SeasonInfoWidget::Init(headerKey, descKey, {}, Meta::CurrencyType::None);
    // Subscribed before the load is started, so that a token which is there at once isn't missed.
    // The holder is switched on only when the token has come.
    _loaded = _tokenLoader->OnTokenLoaded.Subscribe({this, [this] { _seasonHuntTokenHolder->SetActive(true); }});
    _tokenLoader->LoadToken();
}

void SeasonHuntInfoPopup::PrepareShow() {
    Slice::PrepareShow();
    // For a city called "rome" this asks for "icon_city_rome_01".
    if (_cityLoader)
        _cityLoader->Request(CityPicture());
    // Content has to list at least two widgets in this order, else at() throws. Init is virtual,
    // so the first can be one that shows the token.
    _tipWidgets.at(0)->Init(HuntHeaderKey, HuntDescriptionKey, {}, Meta::CurrencyType::None);
    _tipWidgets.at(1)->Init(EventCoinsHeaderKey, EventCoinsDescriptionKey, {}, Meta::CurrencyType::EventCoins);
    const auto season = AppManagers::SeasonHunt().RunningSeason();
    // Exactly one of the two roots is on. The timer is started only with a season, as there is no
    // end time to count to otherwise.
    _timerRoot->SetActive(season != nullptr);
    _seasonEndRoot->SetActive(season == nullptr);
    if (season)
        _timer->Init(season->TimeSlot.EndTime, true, {}, true);
}

// The end of one, and the beginning of the next

void SeasonOverPopup::OnCreated() {
    // The button is optional; HandleClaim can also be reached as an operation, so other controls
    // can exchange the coins too.
    if (_claimButton)
        _claimButton->OnClick.Add({this, &SeasonOverPopup::HandleClaim});
}
void SeasonOverPopup::HandleClaim() {
    AppManagers::SeasonHunt().ExchangeEventCoins();
    GoBackFromSeasonPopup();
}

void NewSeasonHuntPopupSlice::PrepareShow() {
    Slice::PrepareShow();
    // Handed over as a function, so city and name are looked up whenever the label calls it, not
    // once here.
    _cityText->SetText([] { return LocalizationHelper::GetCityName(AppManagers::Cities().GetFeaturedOrDefault()); });
    if (_imageLoader)
        _imageLoader->Request(CityPicture());
}

void Describe(Engine::TypeBuilder<SkipSeasonTierPopup>& type) {
    using Self = SkipSeasonTierPopup;
    // The strings are the names by which the popup's buttons reach these methods, so they have to
    // stay the same when a method is renamed.
    type.Base<Slice>()
        .Field<&Self::_skipPriceDisplay>()
        .Field<&Self::_notEnoughCurrencySystem>()
        .Operation("OnConfirmSkip", &Self::OnConfirmSkip)
        .Operation("Close", &Self::Close);
}
void Describe(Engine::TypeBuilder<SeasonInfoWidget>& type) {
    using Self = SeasonInfoWidget;
    type.Base<Engine::Component>()
        .Field<&Self::_headerText>()
        .Field<&Self::_descriptionText>()
        .Field<&Self::_iconLoader>(Engine::MayBeNone())
        .Field<&Self::_iconImage>(Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<SeasonHuntInfoWidget>& type) {
    type.Base<SeasonInfoWidget>()
        .Field<&SeasonHuntInfoWidget::_seasonHuntTokenHolder>()
        .Field<&SeasonHuntInfoWidget::_tokenLoader>();
}
void Describe(Engine::TypeBuilder<SeasonHuntInfoPopup>& type) {
    using Self = SeasonHuntInfoPopup;
    // Only _cityLoader is tested before use. PrepareShow needs all the others, including two
    // entries in _tipWidgets.
    type.Base<Slice>()
        .Field<&Self::_cityLoader>(Engine::MayBeNone())
        .Field<&Self::_tipWidgets>()
        .Field<&Self::_timer>()
        .Field<&Self::_timerRoot>()
        .Field<&Self::_seasonEndRoot>();
}
void Describe(Engine::TypeBuilder<SeasonOverPopup>& type) {
    type.Base<Slice>()
        .Field<&SeasonOverPopup::_claimButton>(Engine::MayBeNone())
        .Operation("HandleClaim", &SeasonOverPopup::HandleClaim);
}
void Describe(Engine::TypeBuilder<NewSeasonHuntPopupSlice>& type) {
    type.Base<Slice>().Field<&NewSeasonHuntPopupSlice::_cityText>().Field<&NewSeasonHuntPopupSlice::_imageLoader>(
        Engine::MayBeNone());
}
static const Engine::Described<SkipSeasonTierPopup> skipSeasonTierPopup;
static const Engine::Described<SeasonInfoWidget> seasonInfoWidget;
static const Engine::Described<SeasonHuntInfoWidget> seasonHuntInfoWidget;
static const Engine::Described<SeasonHuntInfoPopup> seasonHuntInfoPopup;
static const Engine::Described<SeasonOverPopup> seasonOverPopup;
static const Engine::Described<NewSeasonHuntPopupSlice> newSeasonHuntPopupSlice;

}  // namespace QARVO::Dunrail
