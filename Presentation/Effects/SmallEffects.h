#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

#include <vector>

namespace Engine {
class ParticleSystem;
class Renderer;
class TrailRenderer;
}  // namespace Engine

namespace QARVO::Dunrail {

class MainCharacterSystem;

/// Turns all the time.
class RotationEffect final : public Engine::Component {
protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<RotationEffect>& type);
    Engine::Vec3 _axis = Engine::One;
    float _speed = 10.0f;  // degrees a second
};

/// Rocks to and fro: a waving arm, a lantern, a boat.
class RockingEffect final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<RockingEffect>& type);

    // Set in content.
    Engine::Vec3 _from;     // degrees
    Engine::Vec3 _to;       // degrees
    float _seconds = 1.0f;  // there and back

    Engine::Ref<Engine::Renderer> _renderer;  // what nobody sees needn't rock
};

/// Takes its object away after a while: back to its pool, or for good.
class SelfDestructEffect final : public Engine::Component {
protected:
    void OnEnabled() override { _timer = 0.0f; }
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<SelfDestructEffect>& type);

    // Set in content.
    Engine::Ref<Engine::ParticleSystem> _particleSystem;  // stopped at the end; may be none
    float _timeToDestroy = 1.0f;                          // seconds
    bool _useSpawnPool = true;                            // off for what no pool has spawned

    float _timer = 0.0f;
};

/// Lets particles fly as fast as the runner runs, whichever way its object is turned. Nothing uses it yet: trails have
/// a TrailSpeedController.
class SetParticleSpeed final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<SetParticleSpeed>& type);
    float _speedMultiplier = 0.0f;  // set in content; 0 leaves their speed alone
    Engine::Ref<Engine::ParticleSystem> _particleSystem;
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
};

/// Lets the particles on its object blow while the runner is fast.
class HeadwindEffect final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<HeadwindEffect>& type);
    float _fromSpeed = 160.0f;  // set in content
    Engine::Ref<Engine::ParticleSystem> _wind;
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
};

enum class ParticleSpeedMode { StartSpeed = 0, SimulationSpeed = 1 };

/// Lets a trail of particles keep up with the runner.
class TrailSpeedController final : public Engine::Component {
protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<TrailSpeedController>& type);

    // Set in content.
    float _speedMultiplier = 1.0f;
    ParticleSpeedMode _speedMode = ParticleSpeedMode::StartSpeed;
    Engine::Ref<Engine::ParticleSystem> _particleSystem;
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
};

/// A switch for a trail, to be wired in content. Nothing uses it yet.
class TrailRendererController final : public Engine::Component {
public:
    void TurnOn();
    void TurnOff();

private:
    friend void Describe(Engine::TypeBuilder<TrailRendererController>& type);
    Engine::Ref<Engine::TrailRenderer> _trailRenderer;
};

/// A switch for several particle systems, to be wired in content. Nothing uses it yet.
class SimpleParticleEffectsController final : public Engine::Component {
public:
    void PlayEffects();
    void StopEffects();

private:
    friend void Describe(Engine::TypeBuilder<SimpleParticleEffectsController>& type);
    std::vector<Engine::Ref<Engine::ParticleSystem>> _effects;
};

/// Holds an object where it is told, whatever its parents and animations do. Nothing uses it yet.
class FixedTransform final : public Engine::Component {
protected:
    void OnLateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<FixedTransform>& type);

    // Set in content.
    bool _fixPosition = false;
    bool _localPosition = false;  // else in the world
    Engine::Vec3 _position;
    bool _fixRotation = false;
    bool _localRotation = false;
    Engine::Vec3 _rotation;  // degrees
    bool _fixScale = false;
    Engine::Vec3 _scale = Engine::One;
};

}  // namespace QARVO::Dunrail
