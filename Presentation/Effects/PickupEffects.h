#pragma once

#include "Engine/Component.h"
#include "Engine/Curve.h"
#include "Engine/Event.h"
#include "Engine/Math.h"

#include <vector>

namespace Engine {
class Animator;
class Renderer;
}  // namespace Engine
namespace QARVO::Common {
class BoolVariable;
class EventChannel;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

/// The clock by which all pick-ups turn. It stands while the run is paused.
class EffectsController final : public Engine::Component {
public:
    static double RotationTime();  // seconds
    static void SetRotationTime(double seconds);

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<EffectsController>& type);
    Engine::Ref<Common::BoolVariable> _runPaused;  // set in content
};

/// Turns a pick-up. A row of them turns as a wave.
class PickupRotator final : public Engine::Component {
public:
    float SpawnZ() const { return _spawnZ; }
    void SetSpawnZ(float z) { _spawnZ = z; }

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<PickupRotator>& type);

    // Set in content.
    float _rotationSpeed = 180.0f;    // degrees a second
    float _rotationOffset = -0.9f;    // degrees a unit along the track
    bool _useVisibilityCheck = true;  // what nobody sees needn't turn

    Engine::Ref<Engine::Renderer> _modelRenderer;
    Engine::Vec3 _localEuler{0.0f, 1.0f, 0.0f};
    float _spawnZ = 0.0f;
};

/// Flashes at the runner when he takes a coin.
class PickupAnimation final : public Engine::Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<PickupAnimation>& type);
    void StartAnimation();

    // Set in content.
    float _curvEvaluationSpeed = 1.0f;  // the curve runs from 0 to 1 in 1 / this seconds
    Engine::Curve _curve;               // size
    Engine::Ref<Engine::SceneObject> _graphics;
    Engine::Ref<Common::EventChannel> _coinPickupEvent;

    float _evalTime = 1.0f;
    Engine::Vec3 _targetScale;
    Engine::Vec3 _randomRotaton;
    Engine::Subscription _listening;
};

/// Holds the glow of a pick-up while the run is paused. Nothing uses it yet.
class PickupGlow final : public Engine::Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<PickupGlow>& type);
    void HandlePause(bool isPaused);

    // Set in content.
    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<Common::BoolVariable> _runPaused;

    Engine::Subscription _listening;
};

/// Flashes at the runner when he takes a power.
class PowerupPickupAnimation final : public Engine::Component {
public:
    void StartAnimation();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<PowerupPickupAnimation>& type);

    // Set in content.
    std::vector<Engine::Ref<Common::EventChannel>> _powerupPickupEvents;
    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<Engine::SceneObject> _graphics;

    std::vector<Engine::Subscription> _listening;
};

}  // namespace QARVO::Dunrail
