#pragma once

#include "Engine/Component.h"
#include "Engine/Curve.h"
#include "Engine/Math.h"

#include <vector>

namespace Engine {
class Animator;
class ParticleSystem;
class Renderer;
}  // namespace Engine
namespace QARVO::Common {
class BoolVariable;
}

namespace QARVO::Dunrail {

class ModelAttachPoints;
class ModelAttachPointType;
class SmoothFollow;
class ThemeConfig;

/// The cloud that trails below a pogo stick, and wobbles.
class PogostickEffectsController final : public Engine::Component {
public:
    void AttachToPogostick(const ModelAttachPoints& attachPoints);
    void Dettach();

protected:
    void OnLateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<PogostickEffectsController>& type);

    // Set in content.
    float _cloudRotationIntensity = 5.5f;  // degrees
    Engine::Ref<SmoothFollow> _cloud;
    Engine::Ref<ModelAttachPointType> _cloudAttachPoint;
    float _extraRotationSpeed = 0.0f;
    float _extraRotationOffset = 0.0f;
    Engine::Ref<Common::BoolVariable> _runPaused;
};

/// One of the two clouds behind a jetpack.
class JetpackCloudController final : public Engine::Component {
public:
    void Attach(Engine::Ref<Engine::Transform> target);
    void Detach();

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnLateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<JetpackCloudController>& type);

    // Set in content.
    Engine::Ref<Common::BoolVariable> _runPaused;
    float _rotationOffset = 0.0f;
    float _rotationSpeed = 0.0f;
    float _rotationIntensity = 0.0f;  // degrees
    float _rotationTime = 0.0f;       // seconds by which it lags behind a turn

    Engine::Ref<Engine::Transform> _target;
    Engine::Vec3 _baseRotation;
    float _rotationVelocity = 0.0f;
    double _localTime = 0.0;
    bool _attached = false;
};

/// The exhaust of a jetpack: it leans and stretches while the runner climbs.
class JetpackEffectsController final : public Engine::Component {
public:
    void AttachToJetpack(const ModelAttachPoints& attachPoints);
    void Detach();
    void StartBoost() { StartBoost(_heightAdjustmentTime); }
    void StartBoost(float seconds) { _boostTimer = seconds; }

protected:
    void OnCreated() override;
    void OnDisabled() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<JetpackEffectsController>& type);

    // Set in content.
    Engine::Ref<Common::BoolVariable> _runPaused;
    Engine::Ref<JetpackCloudController> _leftCloud;
    Engine::Ref<ModelAttachPointType> _leftCloudAttachPoint;
    Engine::Ref<JetpackCloudController> _rightCloud;
    Engine::Ref<ModelAttachPointType> _rightCloudAttachPoint;
    Engine::Curve _heightAdjustmentCurve;
    float _heightAdjustmentTime = 0.0f;  // seconds of a climb; 0: nothing leans
    Engine::Vec3 _heightAdjustmentRotationVector{-1.0f, 0.0f, 0.0f};
    Engine::Vec3 _heightAdjustmentScaleVector{0.0f, 0.0f, 1.0f};

    Engine::Vec3 _baseRotation;
    Engine::Vec3 _baseScale;
    float _boostTimer = 0.0f;
};

/// Stars around the head of a runner who stumbled.
class DizzyStarsEffectsController final : public Engine::Component {
public:
    void AttachToCharacter(Engine::Ref<Engine::Transform> character, const ModelAttachPoints& attachPoints);

protected:
    void OnLateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<DizzyStarsEffectsController>& type);

    // Set in content.
    float _heightOffset = 3.0f;
    Engine::Ref<ModelAttachPointType> _dizzyStarsAttachPoint;

    Engine::Ref<Engine::Transform> _characterTransform;
    Engine::Ref<Engine::Transform> _targetTransform;
};

/// What a roll throws up, in the colours of the city's ground.
class RollDirtEffectController final : public Engine::Component {
public:
    void ApplyTheme(const ThemeConfig& themeConfig);

private:
    friend void Describe(Engine::TypeBuilder<RollDirtEffectController>& type);

    // Set in content.
    Engine::Ref<Engine::ParticleSystem> _rockEffect;
    Engine::Ref<Engine::ParticleSystem> _dustEffect;
};

/// Stripes that rush towards the camera.
class SpeedStripesEffectController final : public Engine::Component {
public:
    void Activate(bool active);

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<SpeedStripesEffectController>& type);

    Engine::Ref<Engine::Animator> _animator;  // set in content
    std::vector<Engine::Ref<Engine::Renderer>> _renderers;
};

}  // namespace QARVO::Dunrail
