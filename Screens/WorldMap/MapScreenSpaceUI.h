#pragma once

#include "Engine/Component.h"
#include "Engine/Curve.h"
#include "Engine/Math.h"

#include <memory>
#include <string>
#include <vector>

namespace Engine {
class Camera;
class RectTransform;
}  // namespace Engine

namespace QARVO::Dunrail {

class CityButton;
class MapCameraController;
class MapConfig;
namespace Meta {
class MapCity;
}

/// Where a point of the world is seen on a canvas, from its middle.
Engine::Vec2 CanvasPlaceOf(Engine::Vec3 worldPoint, const Engine::Camera& camera, const Engine::RectTransform& canvas);

/// Keeps a button above each city as the globe turns. Cities on the far side wait at the globe's rim.
class MapScreenSpaceUI final : public Engine::Component {
public:
    void Initialize(Engine::Ref<Engine::RectTransform> canvasRect, Engine::Ref<MapCameraController> cameraController,
                    Engine::Vec3 globeCenter);
    CityButton& AddCityButton(std::shared_ptr<Meta::MapCity> mapCity, Engine::Ref<Engine::Transform> worldAnchor);
    void SortButtons();  // southern cities lie over northern ones
    void Refresh();
    void RenewCities();  // when the list of cities was built anew
    void SetCitySelected(const std::string& cityId);
    void ResetButtons();

protected:
    void OnLateUpdate() override;  // after the camera has moved

private:
    friend void Describe(Engine::TypeBuilder<MapScreenSpaceUI>& type);
    void UpdateProjectedRadius();

    // Set in content.
    Engine::Ref<MapConfig> _mapConfig;
    float _radiusOffset = 0.0f;  // of the rim, beyond the radius at which cities stand
    float _visibleDepth = 0.0f;  // what is farther from the camera lies on the far side
    Engine::Curve _scaleCurve;   // from the middle of the globe to its rim
    float _defaultScale = 1.0f;
    Engine::Ref<Engine::Transform> _cityButtonRoot;
    Engine::Ref<CityButton> _cityButton;

    Engine::Ref<Engine::RectTransform> _canvasRect;
    Engine::Ref<MapCameraController> _cameraController;
    Engine::Vec3 _globeCenter;
    float _projectedRadius = 0.0f;  // of the globe on the canvas
    float _lastHalfHeight = 0.0f;   // of what the camera saw then, at a distance of 1
    float _distanceToSphereHorizon = 0.0f;
    float _squaredVisibleDepth = 0.0f;
    float _globeRadius = 0.0f;
    std::vector<Engine::Ref<CityButton>> _cityButtons;
};

}  // namespace QARVO::Dunrail
