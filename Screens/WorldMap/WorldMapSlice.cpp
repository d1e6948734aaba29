/*
 * Runs the map screen as a switch between a freely turning globe and one city looked at. A choice
 * made by page dot, swipe or the shared variable ends in ChangeFocusedCity, which enters city mode
 * at once and starts the camera's flight; HandleArrived shows the popup and the page dots when it
 * ends. The way back is slower: the mode becomes World only after the zoom out, and
 * _isSwitchingMode marks the time between. The globe comes from the navigation context in
 * PrepareShow, and without it neither mode is entered.
 */
#include "Screens/WorldMap/WorldMapSlice.h"

#include "App/AppManagers.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Engine/Ui/RectTransform.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Screens/WorldMap/CityInteractionPopup.h"
#include "Screens/WorldMap/CityPageIndicator.h"
#include "Screens/WorldMap/CityPanelCarousel.h"
#include "Screens/WorldMap/MapAutomation.h"
#include "Screens/WorldMap/MapConfig.h"
#include "Screens/WorldMap/MapExitFlowHelper.h"
#include "Screens/WorldMap/MapInformationDisplays.h"
#include "Screens/WorldMap/MapInput.h"
#include "Screens/WorldMap/MapScreenSpaceUI.h"
#include "UI/Controls/ButtonFocus.h"
#include "UI/Log.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Meta::AppManagers;

void WorldMapSlice::PrepareShow() {
    Slice::PrepareShow();  // puts the cities on the globe
    if (const auto state = NavigationContext()->TryGet<WorldMapStateInfo>())
        _globeController = state->GlobeController;
    // OnAssigned rather than OnChanged, because after a return to the world the player may choose
    // the same city again, and that must still bring him there.
    _cityFocused = _mapCityFocused->OnAssigned.Subscribe(
        {this, [this](MapCityDataEventVariable::City city) { SwitchToCityMode(city->ID); }});
    if (!_cityPanelCarousel)  // which has swipes of its own
        _mapInput->OnRelease.Add({this, &WorldMapSlice::HandleRelease});
    else
        _cityPanelCarousel->OnClosed.Add({this, &WorldMapSlice::SwitchToWorldMode});
    if (_cityInteractionPopup)
        _cityInteractionPopup->OnClosed.Add({this, &WorldMapSlice::SwitchToWorldMode});
    if (const auto& season = AppManagers::SeasonHunt().CurrentSeasonHunt; season && _infoDisplays)
        _infoDisplays->SetData(*season);
    // Comes last, for it may enter a mode right away and then uses the displays and panels
    // prepared above.
    if (_globeController)
        InitializeMap();
}
void WorldMapSlice::PrepareHide() {
    Slice::PrepareHide();
    _cityFocused.End();
}
void WorldMapSlice::UpdateSlice() {
    Slice::UpdateSlice();
    if (_currentMode == MapUIMode::City && _cityPanelCarousel)
        _paginationWidget->AnimatePageTransition(_cityPanelCarousel->CurrentSwipeDelta, false);
    if (_currentMode == MapUIMode::World && _infoDisplays)
        _infoDisplays->Refresh();
}

void WorldMapSlice::InitializeMap() {
    const auto& markers = _globeController->CityMarkers();
    _paginationWidget->OnPageIndicatorClicked.Add({this, &WorldMapSlice::HandlePageClicked});
    // Added before SetData, so that any dots built by that call get their cities too. A page has
    // the same index as its marker: dot 2 takes the city of the third marker.
    _paginationWidget->OnPageIndicatorBuilt.Add({this, [this](PageIndicator& dot, int index) {
                                                     if (auto* const own = Engine::As<CityPageIndicator>(dot))
                                                         own->SetCity(_globeController->CityMarkers()[index]->CityId());
                                                 }});
    _paginationWidget->SetData(static_cast<int>(markers.size()), 0);
    if (_cityPanelCarousel) {
        _cityPanelCarousel->SetData(_exitFlowHelper, markers);
        _cityPanelCarousel->OnElementChanged.Add({this, &WorldMapSlice::HandlePageClicked});
    }

    const auto selected = AppManagers::Cities().CurrentSelectedCity();
    const auto marker = selected ? _globeController->FindCityMarker(selected->ID()) : Engine::Ref<MapCityMarker>();
    if (!_config->StartInWorldMode && marker)
        return SwitchToCityMode(selected->ID());
    // Even if the world is to come first, the camera is sent to the selected city before the zoom
    // out below.
    if (marker)
        _mapAutomation->DoZoomInToCity(marker, {}, _config->InstantAutoRotateOnScreenOpen, true);
    SwitchToWorldMode();
}

// Modes

void WorldMapSlice::SwitchToWorldMode() {
    // The first call after opening passes, since the mode is then Default.
    if (_currentMode == MapUIMode::World || _isSwitchingMode || !_globeController)
        return;
    // Set before anything is hidden: OnClosed of the popup and of the carousel leads back to this
    // method, and should Hide raise it, the check above turns the second call away.
    _isSwitchingMode = true;
    _mapScreenSpaceUI->ResetButtons();
    _paginationWidget->Hide();
    if (_cityInteractionPopup)
        _cityInteractionPopup->Hide();
    if (_cityPanelCarousel)
        _cityPanelCarousel->Hide();
    if (_infoDisplays) {
        _infoDisplays->Refresh();
        _infoDisplays->Show();
    }
    ShowWayOut(true);
    FadeCityElements(0.0f);
    // Until the callback runs, _currentMode keeps its old value. If a city is chosen on the way,
    // EnterCityMode clears the flag, so a callback that still comes leaves the City mode alone.
    _mapAutomation->DoZoomOutToWorld(
        [this] {
            if (std::exchange(_isSwitchingMode, false))  // else a city was chosen meanwhile
                _currentMode = MapUIMode::World;
        },
        false);
}
void WorldMapSlice::SwitchToCityMode(const std::string& cityId) {
    // City mode during a zoom out does not count as being there, so choosing the same city again
    // turns the camera back. Once there with city A, A does nothing and B moves on.
    const bool isThere = _currentMode == MapUIMode::City && !_isSwitchingMode;
    if (!isThere || (_currentFocusedCity && _currentFocusedCity->CityId() != cityId))
        ChangeFocusedCity(cityId);
}
void WorldMapSlice::EnterCityMode() {
    // Going from one city to another stops here, so the slide and the fade are not started again.
    if (_currentMode == MapUIMode::City && !_isSwitchingMode)
        return;
    _currentMode = MapUIMode::City;
    // Takes the effect from the callback of a zoom out that is still running.
    _isSwitchingMode = false;
    if (_infoDisplays)
        _infoDisplays->Hide();
    ShowWayOut(false);
    FadeCityElements(1.0f);
}

void WorldMapSlice::ChangeFocusedCity(const std::string& cityId) {
    // The marker is looked up before anything changes, so an unknown id leaves mode, focus and
    // camera as they were.
    const auto marker = _globeController ? _globeController->FindCityMarker(cityId) : Engine::Ref<MapCityMarker>();
    if (!marker)
        return UiLog().Error(
            "WorldMapSlice: Trying to focus on a city that doesn't have a marker on globe. This shouldn't happen!!");
    EnterCityMode();
    ButtonFocus::LetGo();  // Enter goes there
    // Must be set before the flight, because HandleArrived takes no marker and shows whatever is
    // focused when it runs.
    _currentFocusedCity = marker;
    if (_cityInteractionPopup)
        _cityInteractionPopup->Hide();
    if (_cityPanelCarousel)
        _cityPanelCarousel->Show(marker);
    // Kept in step however the city was chosen, since HandlePageClicked compares with the current
    // page to tell a way out from a new choice.
    _paginationWidget->SetCurrentPage(IndexOf(marker));
    _mapScreenSpaceUI->ResetButtons();
    _mapAutomation->DoZoomInToCity(marker, [this] { HandleArrived(); }, false, false);
}
void WorldMapSlice::HandleArrived() {
    if (_cityInteractionPopup)
        _cityInteractionPopup->Show(_currentFocusedCity);
    _paginationWidget->Show();
    _mapScreenSpaceUI->SetCitySelected(_currentFocusedCity->CityId());
}
void WorldMapSlice::ChangeFocusedCity(int direction) {
    const auto& markers = _globeController->CityMarkers();
    const int count = static_cast<int>(markers.size());
    // Wraps at both ends; adding count keeps the remainder from going negative. With 5 markers,
    // index 0 and direction -1 give (0 - 1 + 5) % 5 = 4, and index 4 with direction 1 gives 10 % 5
    // = 0.
    if (count > 0)
        ChangeFocusedCity(markers[(IndexOf(_currentFocusedCity) + direction + count) % count]->CityId());
}
int WorldMapSlice::IndexOf(const Engine::Ref<MapCityMarker>& marker) const {
    const auto& markers = _globeController->CityMarkers();
    const auto found = std::ranges::find(markers, marker);
    return found == markers.end() ? -1 : static_cast<int>(found - markers.begin());
}

// The player

void WorldMapSlice::HandlePageClicked(int index) {
    // The current page leads back to the world. Another one goes through the variable, whose
    // OnAssigned brings it back to SwitchToCityMode.
    if (index == _paginationWidget->CurrentPage())
        SwitchToWorldMode();
    else if (_globeController)  // the list hears of it, too
        _mapCityFocused->SetValue(_globeController->CityMarkers()[index]->MapCity()->MapCityData);
}
void WorldMapSlice::HandleRelease() {
    const GestureInputType swipe = _mapInput->SwipeInput();
    // A swipe to the left brings the next city, another swipe the one before. A release without a
    // swipe leaves the city, and in world mode it has no effect.
    if (_currentMode == MapUIMode::City && _globeController && swipe != GestureInputType::None)
        ChangeFocusedCity(swipe == GestureInputType::Left ? 1 : -1);
    else
        SwitchToWorldMode();
}

// Looks

void WorldMapSlice::ShowWayOut(bool isShown) {
    if (!_bottomTabs)
        return _closeButton->Object().SetActive(isShown);
    // The old slide is ended first, or two tweens would write the same position.
    _bottomElementsTweener.Kill();
    // Shown tabs rest at 0. With an offset of 10 and a button 120 high, hidden ones rest at 10 -
    // 120 = -110.
    const float y = isShown ? 0.0f : _slideOffset - _closeButton->Size().y;
    _bottomElementsTweener = Engine::TweenValue<float>(
        *this, [this] { return _bottomTabs->AnchoredPosition().y; },
        [this](float now) {
            // Read anew at each step, so that only y is driven from here.
            const Engine::Vec3 place = _bottomTabs->AnchoredPosition();
            _bottomTabs->SetAnchoredPosition({place.x, now, place.z});
        },
        y, _slideOutDuration, {.curve = _slideOutCurve});
}
void WorldMapSlice::FadeCityElements(float alpha) {
    if (!_cityModeElements)
        return;
    _fadeTweener.Kill();
    _fadeTweener = Engine::TweenValue<float>(
        *this, [this] { return _cityModeElements->Alpha(); }, [this](float now) { _cityModeElements->SetAlpha(now); },
        alpha, _fadeDuration, {.curve = _fadeCurve});
}

void Describe(Engine::TypeBuilder<WorldMapSlice>& type) {
    using Self = WorldMapSlice;
    // Marks the references that the methods above test before use. The other ones are used
    // untested, so a reference that becomes optional needs both this mark and a test.
    const Engine::MayBeNone mayBeNone;
    type.Base<Slice>()
        .Field<&Self::_config>()
        .Field<&Self::_mapInput>()
        .Field<&Self::_mapAutomation>()
        .Field<&Self::_mapScreenSpaceUI>()
        .Field<&Self::_exitFlowHelper>()
        .Field<&Self::_cityInteractionPopup>(mayBeNone)
        .Field<&Self::_cityPanelCarousel>(mayBeNone)
        .Field<&Self::_infoDisplays>(mayBeNone)
        .Field<&Self::_paginationWidget>()
        .Field<&Self::_closeButton>()
        .Field<&Self::_mapCityFocused>()
        .Field<&Self::_cityModeElements>(mayBeNone)
        .Field<&Self::_fadeDuration>()
        .Field<&Self::_fadeCurve>()
        .Field<&Self::_bottomTabs>(mayBeNone)
        .Field<&Self::_slideOutCurve>()
        .Field<&Self::_slideOutDuration>()
        .Field<&Self::_slideOffset>();
}
static const Engine::Described<WorldMapSlice> worldMapSliceDescription;

}  // namespace QARVO::Dunrail
