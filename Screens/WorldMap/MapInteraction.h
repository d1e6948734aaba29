#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

namespace QARVO::Dunrail {

class MapCameraController;
class MapConfig;
class MapInput;
class WorldMapSlice;

/// Lets the globe follow a finger, swing on when it is let go, and come nearer between two fingers.
class MapInteraction final : public Engine::Component {
protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<MapInteraction>& type);
    void PrepareShow();
    void Update();
    void Zoom();
    void Turn();
    void SwingOn();
    void HandleRelease();

    // Set in content.
    Engine::Ref<WorldMapSlice> _slice;
    Engine::Ref<MapConfig> _config;
    Engine::Ref<MapInput> _mapInput;

    Engine::Ref<MapCameraController> _cameraController;
    float _previousXRotation = 0.0f;  // the swing: tilt and turn, degrees in a 60th of a second
    float _previousYRotation = 0.0f;
    Engine::Subscription _released;
};

}  // namespace QARVO::Dunrail
