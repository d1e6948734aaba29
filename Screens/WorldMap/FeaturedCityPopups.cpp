/*
 * Runs two popups that greet the player in a city, one with its texts and a character, the other
 * with season tokens, coins and a timer. Both look for a FeaturedCityStateInfo in the navigation
 * context when they are about to show. Without it the first leaves its content unset, while the
 * second falls back to the featured or default city and shows the season as over. Tokens and the
 * outfit come from loaders, and what displays them is switched on in the loaders' callbacks.
 */
#include "Screens/WorldMap/FeaturedCityPopups.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Characters.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Presentation/Character/CharacterOutfitLoader.h"
#include "Screens/Models/MenuCharacter.h"
#include "Screens/Rewards/UIItemVisualsSystem.h"
#include "Screens/Season/SeasonTokens.h"
#include "Screens/StateInfos.h"
#include "UI/Controls/Buttons.h"
#include "UI/Controls/Tooltips.h"
#include "UI/Looks/DescriptionTextPair.h"
#include "UI/Looks/ImageLoader.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

static std::string WelcomeTo(const char* key, const std::string& cityId) {
    return AppManagers::Localization().FormatString(key, LocalizationHelper::GetCityName(cityId));
}
// The same pattern as in CityIconWidget, so change both together: "lisbon" gives
// "icon_city_lisbon_01".
static std::string CityIcon(const std::string& cityId) { return "icon_city_" + cityId + "_01"; }

// Defined here because the header only declares CharacterOutfitLoader, and the unique_ptr member
// needs the complete type to delete it.
FeaturedCityPopupSlice::FeaturedCityPopupSlice() = default;
FeaturedCityPopupSlice::~FeaturedCityPopupSlice() = default;

void FeaturedCityPopupSlice::OnCreated() {
    // Content that sets the loader must set the holder too, as the callback uses it without a
    // check.
    if (_tokenLoader)
        _tokenLoader->OnTokenLoaded.Add({this, [this] { _seasonHuntTokenHolder->SetActive(true); }});
}
void FeaturedCityPopupSlice::PrepareShow() {
    // PrepareHide destroys the loader, so each showing makes its own.
    _outfitLoader = std::make_unique<CharacterOutfitLoader>();
    Slice::PrepareShow();
    const auto state = NavigationContext()->TryGet<FeaturedCityStateInfo>();
    if (!state)
        return;
    _cityIdRaw = state->cityId;
    _headerText->SetText([this] { return WelcomeTo(WelcomeToKey, _cityIdRaw); });
    _confirmButtonText->SetKey(ConfirmButtonKey);
    _cityIconLoader->Request(CityIcon(_cityIdRaw));
    ShowDescription();
    _buttonCallback = state->ButtonCallback;
    _confirmButton->OnClick.Add({this, &FeaturedCityPopupSlice::HandleConfirmed});
    ShowCharacter();
}
void FeaturedCityPopupSlice::PrepareHide() {
    Slice::PrepareHide();
    _outfitLoader.reset();  // whoever is still on his way comes too late
}

// The texts are fetched once here, unlike the header, whose function can be asked again. Index 0
// puts the copy before the root's other children.
void FeaturedCityPopupSlice::ShowDescription() {
    DescriptionTextPairContainer& pair = Engine::Copy(*_descriptionTextPair, _descriptonsRoot.Get());
    pair.GetTransform().SetSiblingIndex(0);
    pair.SetTexts(
        {LocalizationHelper::GetCityFlavourText(_cityIdRaw), LocalizationHelper::GetCityFlavourSubText(_cityIdRaw)});
}
// Picks the first outfit of the character that the cities manager names, and passes on its
// BundleID, not the id it was looked up by. The fallback stays if the table is missing, the
// character is unknown or it has no outfits.
void FeaturedCityPopupSlice::ShowCharacter() {
    Meta::CharacterOutfitIdentifier shown = _fallbackCharacterBundle;
    const auto* const characters = Meta::GameDataManager::Instance().Characters();
    const auto welcoming = AppManagers::Cities().GetWelcomePopupCharacterId();
    if (const auto* const character = characters ? characters->GetCharacter(welcoming.Character) : nullptr;
        character && !character->Outfits.empty())
        shown = Meta::CharacterOutfitIdentifier(character->BundleID, character->Outfits.front().ID);
    // Hidden before the request, so that the outfit callback has the last word even if it comes at
    // once. Until it comes the character stays hidden; the other callback does nothing.
    _menuCharacter->SetVisible(false);
    _outfitLoader->RequestCharacterOutfit(
        shown.Character, shown.Outfit, OutfitVisualMode::Menu,
        [this](const Engine::Ref<OutfitBaseConfig>& outfit) {
            _menuCharacter->SetVisible(true);
            _menuCharacter->ShowOutfitDefault(outfit, true);
        },
        [] {});
}
// A callback takes the place of going back, so leaving the popup is then up to it.
void FeaturedCityPopupSlice::HandleConfirmed() {
    if (_buttonCallback)
        _buttonCallback();
    else
        UIManager::Instance()->NavigationManager().GoBack();
}

void WelcomeCityPopupSlice::OnCreated() {
    _tokenLoader->OnTokenLoaded.Add({this, [this] { _seasonHuntTokenHolder->SetActive(true); }});
    // Either button may be missing. The inner function copies button and key, since it outlives
    // this call.
    const auto explain = [this](const Engine::Ref<QARVOButton>& button, const char* key) {
        if (button)
            button->OnClick.Add(
                {this, [this, button, key] { _tooltip->ShowTooltipFor(button->GetTransform(), key, false); }});
    };
    explain(_tokenButton, TooltipTokenKey);
    explain(_eventCoinsButton, TooltipEventCoinsKey);
}
void WelcomeCityPopupSlice::PrepareShow() {
    Slice::PrepareShow();
    const auto state = NavigationContext()->TryGet<FeaturedCityStateInfo>();
    if (state) {
        _cityIdRaw = state->cityId;
        if (_cityIconLoader)
            _cityIconLoader->Request(CityIcon(_cityIdRaw));
        _ecImage->SetSprite(_uiItemVisualsSystem->GetCurrencyIcon(Meta::CurrencyType::EventCoins));
        _tokenLoader->Request(SeasonTokenConfiguration::AddressOf(state->tokenVisualsId));
    } else {
        _cityIdRaw = AppManagers::Cities().GetFeaturedOrDefault();
    }
    // The city leaves when its own time is over, which may be long before the season's end.
    const auto& season = AppManagers::SeasonHunt().CurrentSeasonHunt;
    const Meta::TimeSlotStatus visit =
        AppManagers::Scheduler().GetTimeSlotStatus(AppManagers::Cities().FeaturedCityTimeSlot());
    // The order matters: state and season are tested before anything is read from them. If either
    // is missing the season counts as over, and so it does when its end equals the client's time.
    const bool isOver = !state || !season || season->IsExpired() || state->endSeasonTime <= AppCore::ClientTime();
    _seasonEndRoot->SetActive(isOver);
    _timerRoot->SetActive(!isOver);
    // The timer gets whichever end comes first: with the visit ending in 3 days and the season in
    // 10, the one in 3 days. When no visit is happening its EndTime is left aside and the season's
    // end is used.
    if (!isOver)
        _timer->Init(visit.Happening ? std::min(visit.EndTime, state->endSeasonTime) : state->endSeasonTime, true, "",
                     false);
    if (_headerText)
        _headerText->SetText([this] { return WelcomeTo(WelcomeToKey, _cityIdRaw); });
}

void Describe(Engine::TypeBuilder<FeaturedCityPopupSlice>& type) {
    using Self = FeaturedCityPopupSlice;
    const Engine::MayBeNone mayBeNone;
    type.Base<Slice>()
        .Field<&Self::_menuCharacter>()
        .Field<&Self::_fallbackCharacterBundle>()
        .Field<&Self::_descriptionTextPair>()
        .Field<&Self::_descriptonsRoot>()
        .Field<&Self::_confirmButton>()
        .Field<&Self::_headerText>()
        .Field<&Self::_confirmButtonText>()
        .Field<&Self::_seasonHuntTokenHolder>(mayBeNone)
        .Field<&Self::_tokenLoader>(mayBeNone)
        .Field<&Self::_cityIconLoader>();
}
void Describe(Engine::TypeBuilder<WelcomeCityPopupSlice>& type) {
    using Self = WelcomeCityPopupSlice;
    // The references marked here are the ones this slice tests before use; marking another one
    // calls for such a test.
    const Engine::MayBeNone mayBeNone;
    type.Base<Slice>()
        .Field<&Self::_headerText>(mayBeNone)
        .Field<&Self::_seasonHuntTokenHolder>()
        .Field<&Self::_tokenLoader>()
        .Field<&Self::_cityIconLoader>(mayBeNone)
        .Field<&Self::_ecImage>()
        .Field<&Self::_timer>()
        .Field<&Self::_tokenButton>(mayBeNone)
        .Field<&Self::_eventCoinsButton>(mayBeNone)
        .Field<&Self::_tooltip>()
        .Field<&Self::_timerRoot>()
        .Field<&Self::_seasonEndRoot>()
        .Field<&Self::_uiItemVisualsSystem>();
}
// Lists just the city's id and the token visuals; endSeasonTime and ButtonCallback, which the
// popups read too, aren't described here.
static void Describe(Engine::TypeBuilder<FeaturedCityStateInfo>& type) {  // for samples
    type.Base<StateInfo>().Field<&FeaturedCityStateInfo::cityId>().Field<&FeaturedCityStateInfo::tokenVisualsId>();
}
static const Engine::Described<FeaturedCityStateInfo> featuredCityStateInfoDescription;
static const Engine::Described<FeaturedCityPopupSlice> featuredCityPopupSliceDescription;
static const Engine::Described<WelcomeCityPopupSlice> welcomeCityPopupSliceDescription;

}  // namespace QARVO::Dunrail
