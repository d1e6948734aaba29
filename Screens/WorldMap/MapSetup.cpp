/*
 * Fills the map with cities when its slice is about to show. PrepareShow takes the globe from the
 * navigation state, puts markers on it, makes a button for each marker, and then listens to the
 * cities' manager. While the map is open, a routine has the manager refresh its cities, and
 * changes it reports reach the buttons through the subscriptions. PrepareHide ends both.
 */
#include "Screens/WorldMap/MapSetup.h"

#include "App/AppManagers.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Transform.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Foundation/Events/EventChannel.h"
#include "Meta/Collection/CitiesManager.h"
#include "Screens/WorldMap/CityButton.h"
#include "Screens/WorldMap/MapConfig.h"
#include "Screens/WorldMap/MapScreenSpaceUI.h"
#include "UI/Navigation/Slice.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

void MapSetup::OnCreated() {
    _slice->OnPrepareShow.Add({this, &MapSetup::PrepareShow});
    _slice->OnPrepareHide.Add({this, &MapSetup::PrepareHide});
}

/// What was lent ends while the player looks at it.
static Engine::Routine RefreshCityStates() {
    // This loop has no end of its own. It runs until StopAll in PrepareHide.
    while (true) {
        AppManagers::Cities().RefreshCityStates();
        co_await Engine::Seconds(0.5f);
    }
}

void MapSetup::PrepareShow() {
    if (const auto state = _slice->NavigationContext()->TryGet<WorldMapStateInfo>())
        _globeController = state->GlobeController;
    // Without a globe nothing is set up and the displayed event isn't raised.
    if (!_globeController)
        return;
    _mapScreenSpaceUI->Initialize(_foregroundCanvasRect, _globeController->CameraController(),
                                  _globeController->GlobeCenter());
    // The markers belong to the globe, not to this component, so one that already has them is not
    // given a second set. They must exist before AddButtons, which makes its buttons from them.
    if (_globeController->CityMarkers().empty())
        AddMarkers();
    AddButtons();

    auto& cities = AppManagers::Cities();
    // Subscribed before the routine starts, so that events from its first refresh are heard. The
    // first three only redraw the buttons, while a change of the active cities replaces the city
    // objects as well.
    _cities = {cities.OnCurrentSelectedCityChanged.Subscribe({this, [this](const auto&) { RefreshButtons(); }}),
               cities.OnFeaturedCityChanged.Subscribe({this, [this](const auto&, const auto&) { RefreshButtons(); }}),
               cities.OnCityOwnedStateChanged.Subscribe({this, [this](const auto&) { RefreshButtons(); }}),
               cities.OnActiveCitiesChanged.Subscribe({this, &MapSetup::RenewCities})};
    Common::Raise(_worldMapDisplayed);
    Engine::Start(*this, RefreshCityStates());
}
void MapSetup::PrepareHide() {
    // Dropping the subscriptions keeps later changes from redrawing a map that is going away.
    _cities.clear();
    Common::Raise(_worldMapHidden);
    Engine::StopAll(*this);
}

void MapSetup::AddMarkers() {
    for (const auto& city : AppManagers::Cities().GetCities()) {
        // The two angles say where on the sphere the city lies, and the globe's radius how far
        // out. SetData must follow, as buttons take the city from the marker and RenewCities looks
        // it up by the marker's id.
        const auto& [x, y] = city->MapCityData->AngleCoordinates;
        _globeController->AddCity(x, y, _mapConfig->GlobeRadius).SetData(city);
    }
}
void MapSetup::AddButtons() {
    // Each button is tied to its marker's transform, which it follows on the canvas. A click
    // doesn't move the camera here: it only sets the city's data as the focused value, for whoever
    // watches that.
    for (const auto& marker : _globeController->CityMarkers())
        _mapScreenSpaceUI->AddCityButton(marker->MapCity(), marker->GetTransform())
            .OnClicked.Add(
                {this, [this](const CityButton::CityPointer& city) { _mapCityFocused->SetValue(city->MapCityData); }});
    // Once, after all buttons are there, since the order depends on the whole list.
    _mapScreenSpaceUI->SortButtons();
}

void MapSetup::RefreshButtons() { _mapScreenSpaceUI->Refresh(); }
/// The cities' manager has built its list anew: what it says of the old objects doesn't count any more.
void MapSetup::RenewCities() {
    // Markers and buttons hold separate pointers to the same cities, so both have to be renewed. A
    // marker whose id is no longer known keeps its old city.
    if (_globeController)
        for (const auto& marker : _globeController->CityMarkers())
            if (auto city = AppManagers::Cities().GetCity(marker->CityId()))
                marker->SetData(std::move(city));
    _mapScreenSpaceUI->RenewCities();
}

void Describe(Engine::TypeBuilder<MapSetup>& type) {
    using Self = MapSetup;
    // The map can be set up without either of the two events that tell of its showing and hiding.
    type.Base<Engine::Component>()
        .Field<&Self::_slice>()
        .Field<&Self::_foregroundCanvasRect>()
        .Field<&Self::_mapScreenSpaceUI>()
        .Field<&Self::_mapCityFocused>()
        .Field<&Self::_worldMapDisplayed>(Engine::MayBeNone())
        .Field<&Self::_worldMapHidden>(Engine::MayBeNone())
        .Field<&Self::_mapConfig>();
}
static const Engine::Described<MapSetup> mapSetupDescription;

}  // namespace QARVO::Dunrail
