#pragma once

#include "Engine/Component.h"
#include "Presentation/Camera/CameraConfig.h"

namespace QARVO::Common {
class BoolVariable;
}

namespace QARVO::Dunrail {

class CameraEffectsController;
class CameraEnvironmentModifier;
class CharacterInfo;

/// Holds the game's only camera: behind the runner in a run, before him with a slow sway in the menu.
///
/// The run's states drive it, so it never runs ahead of the runner.
class CameraController final : public Engine::Component {
public:
    void Initialize(CharacterInfo& character);

    void UpdateMenu();
    void UpdateGameplay();
    void ResetController();              // ends a shake; the config stays
    void WorldReposition(float amount);  // the whole world moves back by that much
    void Shake(float length);            // seconds; a longer one that runs goes on
    void SetFarClippingDistance(float distance);

    void SetCameraConfig(Engine::Ref<CameraConfig> config);  // until the next landing or change of state
    void ResetCameraConfig() { _config = _defaultConfig; }
    const Engine::Ref<CameraConfig>& CurrentConfig() const { return _config; }

    const Engine::Ref<Engine::Camera>& Camera() const { return _camera; }
    const Engine::Ref<CameraEffectsController>& Effects() const { return _effects; }
    const Engine::Ref<CameraEnvironmentModifier>& EnvironmentModifier() const { return _environmentModifier; }
    const Engine::Ref<Engine::Transform>& ArrowRoot() const { return _arrowRoot; }  // for the tutorial's arrows
    bool CameraEnabled() const;
    void SetCameraEnabled(bool enabled);

protected:
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<CameraController>& type);

    void SelectConfig();
    void StartFlight();
    void FinishFlight();
    void Uninitialize();

    // Set in content.
    Engine::Ref<Engine::Camera> _camera;
    Engine::Vec3 _focus;       // looked at, from the camera's place
    float _shakePower = 3.0f;  // units
    Engine::Ref<CameraEffectsController> _effects;
    Engine::Ref<Engine::Transform> _arrowRoot;
    Engine::Ref<CameraConfig> _defaultConfig;
    Engine::Ref<CameraConfig> _menuConfig;
    std::shared_ptr<CameraConfigWrapper> _flightConfigWrapper;
    std::vector<std::shared_ptr<CameraConfigEventWrapper>> _eventStates;
    Engine::Ref<CameraEnvironmentModifier> _environmentModifier;
    Engine::Ref<Common::BoolVariable> _isAlive;
    Engine::Ref<Common::BoolVariable> _cameraGameplay;  // false holds the camera still
    Engine::Vec3 MenuHandheldDistance;                  // with the speed: how fast the sway goes on each axis
    Engine::Vec3 MenuHandheldSpeed;

    Engine::Vec3 _menuHandledRatio;
    Engine::Ref<CharacterInfo> _character;
    CameraContext _context;
    Engine::Ref<CameraConfig> _config;
    float _tiltOffset = 0.0f;
    float _shakeLength = 0.0f;                                        // seconds left
    std::vector<std::shared_ptr<CameraConfigWrapper>> _configStates;  // by priority
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail
