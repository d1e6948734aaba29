#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"
#include "Engine/Routine.h"

#include <functional>

namespace QARVO::Dunrail {

class MapCameraController;
class MapCityMarker;
class MapConfig;
class MapInput;
class Slice;

/// Flies the camera to a city, or back to where the whole world is seen. One flight ends another.
class MapAutomation final : public Engine::Component {
public:
    using Callback = std::function<void()>;

    /// Doesn't call back while a finger is down, nor when it is on its way to this city already. Without automatic
    /// zooming only a forced flight moves the camera; others are over at once.
    void DoZoomInToCity(const Engine::Ref<MapCityMarker>& cityMarker, Callback onDone, bool instant, bool force);
    void DoZoomOutToWorld(Callback onDone, bool instant);
    void ResetAutoRotation();

    Engine::Vec3 PivotToSelectedCityMarkerVector() const;

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<MapAutomation>& type);
    void PrepareShow();
    Engine::Vec2 RotationToTarget() const;
    Engine::Routine FlyToCity(Engine::Ref<MapCityMarker> target, Callback onDone);
    Engine::Routine FlyOut(Callback onDone);
    void Arrive(const Engine::Ref<MapCityMarker>& target, const Callback& onDone);

    // Set in content.
    Engine::Ref<Slice> _slice;
    Engine::Ref<MapConfig> _config;
    Engine::Ref<MapInput> _mapInput;

    Engine::Ref<MapCityMarker> _currentAutoRotateTarget;
    Engine::Vec2 _autoRotateTargetAngle;  // x: the tilt, y: the turn; degrees
    Engine::Ref<MapCameraController> _cameraController;
    Engine::Ref<Engine::Transform> _3DRoot;
};

}  // namespace QARVO::Dunrail
