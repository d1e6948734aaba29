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
static std::string CityIcon(const std::string& cityId) { return "icon_city_" + cityId + "_01"; }

FeaturedCityPopupSlice::FeaturedCityPopupSlice() = default;
FeaturedCityPopupSlice::~FeaturedCityPopupSlice() = default;

void FeaturedCityPopupSlice::OnCreated() {
    if (_tokenLoader)
        _tokenLoader->OnTokenLoaded.Add({this, [this] { _seasonHuntTokenHolder->SetActive(true); }});
}
void FeaturedCityPopupSlice::PrepareShow() {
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

void FeaturedCityPopupSlice::ShowDescription() {
    DescriptionTextPairContainer& pair = Engine::Copy(*_descriptionTextPair, _descriptonsRoot.Get());
    pair.GetTransform().SetSiblingIndex(0);
    pair.SetTexts(
        {LocalizationHelper::GetCityFlavourText(_cityIdRaw), LocalizationHelper::GetCityFlavourSubText(_cityIdRaw)});
}
void FeaturedCityPopupSlice::ShowCharacter() {
    Meta::CharacterOutfitIdentifier shown = _fallbackCharacterBundle;
    const auto* const characters = Meta::GameDataManager::Instance().Characters();
    const auto welcoming = AppManagers::Cities().GetWelcomePopupCharacterId();
    if (const auto* const character = characters ? characters->GetCharacter(welcoming.Character) : nullptr;
        character && !character->Outfits.empty())
        shown = Meta::CharacterOutfitIdentifier(character->BundleID, character->Outfits.front().ID);
    _menuCharacter->SetVisible(false);
    _outfitLoader->RequestCharacterOutfit(
        shown.Character, shown.Outfit, OutfitVisualMode::Menu,
        [this](const Engine::Ref<OutfitBaseConfig>& outfit) {
            _menuCharacter->SetVisible(true);
            _menuCharacter->ShowOutfitDefault(outfit, true);
        },
        [] {});
}
void FeaturedCityPopupSlice::HandleConfirmed() {
    if (_buttonCallback)
        _buttonCallback();
    else
        UIManager::Instance()->NavigationManager().GoBack();
}

void WelcomeCityPopupSlice::OnCreated() {
    _tokenLoader->OnTokenLoaded.Add({this, [this] { _seasonHuntTokenHolder->SetActive(true); }});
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
    const bool isOver = !state || !season || season->IsExpired() || state->endSeasonTime <= AppCore::ClientTime();
    _seasonEndRoot->SetActive(isOver);
    _timerRoot->SetActive(!isOver);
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
        .Field("_menuCharacter", &Self::_menuCharacter)
        .Field("_fallbackCharacterBundle", &Self::_fallbackCharacterBundle)
        .Field("_descriptionTextPair", &Self::_descriptionTextPair)
        .Field("_descriptonsRoot", &Self::_descriptonsRoot)
        .Field("_confirmButton", &Self::_confirmButton)
        .Field("_headerText", &Self::_headerText)
        .Field("_confirmButtonText", &Self::_confirmButtonText)
        .Field("_seasonHuntTokenHolder", &Self::_seasonHuntTokenHolder, mayBeNone)
        .Field("_tokenLoader", &Self::_tokenLoader, mayBeNone)
        .Field("_cityIconLoader", &Self::_cityIconLoader);
}
void Describe(Engine::TypeBuilder<WelcomeCityPopupSlice>& type) {
    using Self = WelcomeCityPopupSlice;
    const Engine::MayBeNone mayBeNone;
    type.Base<Slice>()
        .Field("_headerText", &Self::_headerText, mayBeNone)
        .Field("_seasonHuntTokenHolder", &Self::_seasonHuntTokenHolder)
        .Field("_tokenLoader", &Self::_tokenLoader)
        .Field("_cityIconLoader", &Self::_cityIconLoader, mayBeNone)
        .Field("_ecImage", &Self::_ecImage)
        .Field("_timer", &Self::_timer)
        .Field("_tokenButton", &Self::_tokenButton, mayBeNone)
        .Field("_eventCoinsButton", &Self::_eventCoinsButton, mayBeNone)
        .Field("_tooltip", &Self::_tooltip)
        .Field("_timerRoot", &Self::_timerRoot)
        .Field("_seasonEndRoot", &Self::_seasonEndRoot)
        .Field("_uiItemVisualsSystem", &Self::_uiItemVisualsSystem);
}
static void Describe(Engine::TypeBuilder<FeaturedCityStateInfo>& type) {  // for samples
    type.Base<StateInfo>()
        .Field("cityId", &FeaturedCityStateInfo::cityId)
        .Field("tokenVisualsId", &FeaturedCityStateInfo::tokenVisualsId);
}
static const Engine::Described<FeaturedCityStateInfo> featuredCityStateInfoDescription;
static const Engine::Described<FeaturedCityPopupSlice> featuredCityPopupSliceDescription;
static const Engine::Described<WelcomeCityPopupSlice> welcomeCityPopupSliceDescription;

}  // namespace QARVO::Dunrail
