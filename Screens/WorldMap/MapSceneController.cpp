/*
 * Runs the globe's scene from loading to unloading and keeps the city markers on it. OpenWorldMap
 * loads the scene behind the thinking overlay. Once created, the controller navigates to the map
 * view and hands itself over in a WorldMapStateInfo, through which the map's other components
 * reach the camera and the markers.
 */
#include "Screens/WorldMap/MapSceneController.h"

#include "App/AppManagers.h"
#include "App/SceneManager.h"
#include "Engine/SceneObject.h"
#include "Engine/Task.h"
#include "Engine/Types.h"
#include "Screens/WorldMap/MapCameraController.h"
#include "UI/Log.h"
#include "UI/Navigation/ThinkingOverlay.h"
#include "UI/Navigation/ViewConfig.h"

#include <algorithm>

namespace QARVO::Dunrail {

void MapSceneController::OnCreated() {
    // Filled in before it is moved into the navigation, since the map's components look for the
    // globe there when they prepare to show.
    auto state = std::make_shared<WorldMapStateInfo>();
    state->GlobeController = this;
    // Another request in this frame must not win: the globe would stay without its map.
    _mainView->NavigateToHereAnyway(std::move(state));
    _cameraController->Initialize();
}

Engine::Vec3 MapSceneController::GlobeCenter() const { return _globeRoot->Position(); }
MapCityMarker& MapSceneController::AddCity(float x, float y, float depth) {
    MapCityMarker& marker = Engine::Copy(*_cityMarker, _cityMarkerRoot.Get());
    Engine::Transform& place = marker.GetTransform();
    // The angles must be set before the position, because Up() follows from them. The marker is
    // then pushed out along its own up direction, so it stands upright on a sphere of radius
    // depth.
    place.SetLocalEulerAngles({x, y, 0.0f});
    place.SetLocalPosition(place.Up() * depth);
    _cityMarkers.emplace_back(marker);
    // No city is set here. The caller does that on the returned marker, and FindCityMarker can't
    // find it by id before then.
    return marker;
}
Engine::Ref<MapCityMarker> MapSceneController::FindCityMarker(const std::string& id) const {
    const auto found =
        std::ranges::find(_cityMarkers, id, [](const auto& marker) -> const std::string& { return marker->CityId(); });
    // An unknown id gives an empty reference, which callers have to check. Of several markers with
    // the same id, the first is returned.
    return found == _cityMarkers.end() ? Engine::Ref<MapCityMarker>() : *found;
}

void MapSceneController::UnloadMap() {
    // The camera is cleaned up while its scene still exists. The unloading isn't awaited, so the
    // scene may still be there when this returns.
    _cameraController->Cleanup();
    Engine::Detach(Meta::AppManagers::Scenes().Unload(MapSceneName));
}

static Engine::Task<void> LoadGlobe() {
    ThinkingOverlay::Show();
    try {
        // An error must not leave this task, since nobody awaits it. Caught and logged here, it
        // still lets the overlay be hidden below, so the player isn't stuck behind it.
        co_await Meta::AppManagers::Scenes().LoadAndActivate(MapSceneController::MapSceneName);
    } catch (const std::exception& error) {
        UiLog().Error("Unable to load world map! Is it enabled? Check : Dunrail/WorldMap/Enabled");
        UiLog().Exception(error);
    }
    ThinkingOverlay::Hide();
}
void OpenWorldMapHelper::OpenWorldMap() {
    // LoadGlobe puts up the overlay before it waits, so the overlay doubles as the mark of a
    // running load. One shown for another reason blocks the opening as well.
    if (!ThinkingOverlay::IsShowing())  // a second tap would bring a second globe
        Engine::Detach(LoadGlobe());
}

void Describe(Engine::TypeBuilder<MapSceneController>& type) {
    using Self = MapSceneController;
    type.Base<Engine::Component>()
        .Field<&Self::_cameraController>()
        .Field<&Self::_3DRoot>()
        .Field<&Self::_globeRoot>()
        .Field<&Self::_cityMarkerRoot>()
        .Field<&Self::_cityMarker>()
        .Field<&Self::_mainView>();
}
static void Describe(Engine::TypeBuilder<OpenWorldMapHelper>& type) {
    type.Base<Engine::Component>().Operation("OpenWorldMap", &OpenWorldMapHelper::OpenWorldMap);
}
static const Engine::Described<MapSceneController> mapSceneControllerDescription;
static const Engine::Described<OpenWorldMapHelper> openWorldMapHelperDescription;

}  // namespace QARVO::Dunrail
