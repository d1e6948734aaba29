/*
 * Runs the loading view as a small state machine in _waiting: first for the theme, then for the
 * run to be rebuilt, then until the view has been seen long enough. Theme events and the per-frame
 * Update move it on, and it ends by queueing the main view. A failed theme sends it back to the
 * start with a fallback city, and the list of attempted cities keeps it from trying one twice.
 */
#include "Screens/WorldMap/CityLoading.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Collection/CitiesManager.h"
#include "Presentation/Theme/ThemeSystem.h"
#include "Screens/WorldMap/MapConfig.h"
#include "UI/Log.h"
#include "UI/Navigation/Slice.h"
#include "UI/Navigation/UIManager.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Meta::AppManagers;

void CityLoading::OnCreated() {
    _slice->OnPrepareShow.Add({this, &CityLoading::PrepareShow});
    _slice->OnUpdateSlice.Add({this, &CityLoading::Update});
    _slice->OnHide.Add({this, &CityLoading::Hide});
}
// Resets everything first, since the view can be shown repeatedly and TryToLoadCity sets _waiting
// itself. Without a city it stays at ForNothing, and Update never leaves the view.
void CityLoading::PrepareShow() {
    _citiesAttemptedLoaded.clear();
    _shownTime = 0.0f;
    _didFallback = false;
    _waiting = Waiting::ForNothing;
    _stateInfo = _slice->NavigationContext()->TryGet<CityLoadingStateInfo>();
    if (!_stateInfo)
        UiLog().Error("Unable to find context for city being loaded, should never happen!");
    else if (_stateInfo->CityData)  // an example has none
        TryToLoadCity(_stateInfo->CityData);
}
// Ends the subscriptions, so a theme result that comes late can't select a city or start a
// fallback.
void CityLoading::Hide() {
    _loaded.End();
    _failed.End();
    _waiting = Waiting::ForNothing;
}

void CityLoading::TryToLoadCity(City city) {
    _requestedCity = city;
    _cityNameLabel->SetText([id = city->ID] { return LocalizationHelper::GetCityName(id); });
    const auto selected = AppManagers::Cities().CurrentSelectedCity();
    // The city is already the selected one, so no theme is loaded and only the minimum time is
    // left to wait for.
    if (selected && selected->ID() == city->ID) {
        _waiting = Waiting::ForTheEye;
        return;
    }
    _citiesAttemptedLoaded.push_back(city);
    _waiting = Waiting::ForTheme;
    // Subscribed before SelectTheme, so that a result reported during that call isn't missed.
    _loaded = _themeSystem->ThemeLoadedSuccess.Subscribe({this, [this](const auto&) { HandleThemeLoaded(); }});
    _failed = _themeSystem->ThemeLoadedError.Subscribe({this, &CityLoading::HandleThemeError});
    _themeSystem->SelectTheme(city->AssetBundle);
}

void CityLoading::HandleThemeLoaded() {
    // Theme events may also come when this view hasn't asked for a theme; those are ignored.
    if (_waiting != Waiting::ForTheme)
        return;
    _waiting = Waiting::ForRun;
    AppManagers::Cities().SetCurrentSelectedCity(_requestedCity->ID);
    _reloadTheme->SetValue(true);
}
// Tries the current fallback city, then the bundled one. If A fails, and then fallback B, B counts
// as attempted and bundled C is next; if C fails too, no city is left and the way leads to the
// main view. Each round adds a city to the list, so this ends.
void CityLoading::HandleThemeError() {
    if (_waiting != Waiting::ForTheme)
        return;
    _didFallback = true;
    const auto last = AppManagers::Cities().FallbackBundledCity();
    auto next = AppManagers::Cities().GetCurrentFallbackCity();
    if (next && WasAttempted(next->MapCityData))
        next = last && !WasAttempted(last->MapCityData) ? last : nullptr;
    if (next)
        return TryToLoadCity(next->MapCityData);
    UiLog().Warning("Unable to find a viable city for loading - will send user back to main");
    _waiting = Waiting::ForTheEye;
}
bool CityLoading::WasAttempted(City city) const {
    return std::ranges::find(_citiesAttemptedLoaded, city->ID, [](City each) { return each->ID; }) !=
           _citiesAttemptedLoaded.end();
}

void CityLoading::Update() {
    _shownTime += Engine::Time::Delta();
    // The run takes the request when it is ready for it, and only then says that it prepares.
    if (_waiting == Waiting::ForRun && !_reloadTheme->Value() && !_preparingRun->Value())
        _waiting = Waiting::ForTheEye;
    // With a minimum of 2 seconds, a city ready after 0.5 still waits until 2, and one ready after
    // 3 leaves at once.
    if (_waiting == Waiting::ForTheEye && _shownTime >= _mapConfig->MinimimLoadScreenShownTime)
        NavigateToMainView();
}
void CityLoading::NavigateToMainView() {
    // Cleared first, so that the next Update doesn't queue the navigation again.
    _waiting = Waiting::ForNothing;
    // The message names the city asked for first and the one tried last. A fallback follows only a
    // failed attempt, so the list isn't empty here.
    if (_didFallback)
        _genericDropdownShow->Raise(AppManagers::Localization().FormatList(
            LoadingFailedMessageKey, {LocalizationHelper::GetCityName(_citiesAttemptedLoaded.front()->ID),
                                      LocalizationHelper::GetCityName(_requestedCity->ID)}));
    UIManager::Instance()->NavigationManager().QueueNavigation(_mainMenuView, true);
    if (_stateInfo->AutoStartRun)
        _startRunEvent->Raise();  // the run's view takes the place of the queued one
}

void Describe(Engine::TypeBuilder<CityLoading>& type) {
    using Self = CityLoading;
    type.Base<Engine::Component>()
        .Field<&Self::_slice>()
        .Field<&Self::_mapConfig>()
        .Field<&Self::_reloadTheme>()
        .Field<&Self::_preparingRun>()
        .Field<&Self::_genericDropdownShow>()
        .Field<&Self::_startRunEvent>()
        .Field<&Self::_themeSystem>()
        .Field<&Self::_cityNameLabel>()
        .Field<&Self::_mainMenuView>();
}
static void Describe(Engine::TypeBuilder<CityLoadingStateInfo>& type) { type.Base<StateInfo>(); }  // for samples
static const Engine::Described<CityLoadingStateInfo> cityLoadingStateInfoDescription;
static const Engine::Described<CityLoading> cityLoadingDescription;

}  // namespace QARVO::Dunrail
