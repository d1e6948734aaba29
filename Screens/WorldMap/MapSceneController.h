#pragma once

#include "Screens/WorldMap/WorldMapRecords.h"

namespace QARVO::Dunrail {

class ViewConfig;

/// The globe's scene, which is loaded beside the game while the map is open. It opens the map itself as soon as it is
/// there.
class MapSceneController final : public Engine::Component, public IGlobeController {
public:
    static constexpr const char* MapSceneName = "Globe";

    const Engine::Ref<MapCameraController>& CameraController() const override { return _cameraController; }
    const Engine::Ref<Engine::Transform>& ModelsRoot() const override { return _3DRoot; }
    Engine::Vec3 GlobeCenter() const override;
    const std::vector<Engine::Ref<MapCityMarker>>& CityMarkers() const override { return _cityMarkers; }
    MapCityMarker& AddCity(float x, float y, float depth) override;
    void UnloadMap() override;
    Engine::Ref<MapCityMarker> FindCityMarker(const std::string& id) const override;

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<MapSceneController>& type);

    // Set in content.
    Engine::Ref<MapCameraController> _cameraController;
    Engine::Ref<Engine::Transform> _3DRoot;
    Engine::Ref<Engine::Transform> _globeRoot;
    Engine::Ref<Engine::Transform> _cityMarkerRoot;
    Engine::Ref<MapCityMarker> _cityMarker;
    Engine::Ref<ViewConfig> _mainView;

    std::vector<Engine::Ref<MapCityMarker>> _cityMarkers;
};

/// Opens the map, for buttons.
class OpenWorldMapHelper final : public Engine::Component {
public:
    void OpenWorldMap();
};

}  // namespace QARVO::Dunrail
