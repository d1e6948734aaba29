/*
 * Turns pick-ups and plays flashes when something is taken. EffectsController advances one clock
 * per world, and each PickupRotator works out its angle from that clock and its place on the
 * track, not from its last angle. The other components wait for events: they subscribe when
 * enabled and let go when disabled, and their handlers start a flash or hold an animator.
 */
#include "Presentation/Effects/PickupEffects.h"

#include "Engine/Animation/Animator.h"
#include "Engine/PerWorld.h"
#include "Engine/Random.h"
#include "Engine/Rendering/Renderer.h"
#include "Foundation/DeviceRating/DeviceRatingSystem.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"

namespace QARVO::Dunrail {

using Engine::Vec3;

// The common clock

static Engine::PerWorld<double> rotationTime;

double EffectsController::RotationTime() { return *rotationTime; }
void EffectsController::SetRotationTime(double seconds) { *rotationTime = seconds; }
void EffectsController::OnUpdate() {
    // Assumes one running controller per world: a second would add the same frame again and double
    // the speed.
    if (!_runPaused->Value())
        *rotationTime += Engine::Time::Delta();
}

void PickupRotator::OnCreated() {
    if (_useVisibilityCheck)
        _modelRenderer = Object().Find<Engine::Renderer>();
    using Common::DeviceRating::DeviceRatingSystem, Common::DeviceRating::Features;
    // Where the device lacks the feature the component switches itself off. Without a rating
    // system it stays as it was.
    if (const auto device = Common::SystemProvider::Instance().GetSystem<DeviceRatingSystem>())
        SetEnabled(device->HasFeature(Features::Misc_PickupRotation));
}
void PickupRotator::OnUpdate() {
    // A pick-up skipped here keeps its place in the wave, since the next angle comes straight from
    // the clock.
    if (_useVisibilityCheck && _modelRenderer && !_modelRenderer->IsVisible())
        return;
    // At 10 seconds, 180 degrees a second and an offset of -0.9, a pick-up at 100 has turned 1800
    // - 90 = 1710 degrees, which leaves 270. The remainder is taken in double, before the cast, so
    // that a large clock doesn't make the angle coarse.
    const double turned = EffectsController::RotationTime() * _rotationSpeed + _spawnZ * _rotationOffset;
    _localEuler.y = static_cast<float>(std::fmod(turned, 360.0));
    GetTransform().SetLocalEulerAngles(_localEuler);
}

// Flashes

void PickupAnimation::OnEnabled() {
    _listening = _coinPickupEvent->Subscribe({this, &PickupAnimation::StartAnimation});
}
void PickupAnimation::OnDisabled() { _listening.End(); }

void PickupAnimation::StartAnimation() {
    // A coin taken during a flash starts it over.
    _evalTime = 0.0f;
    _targetScale = {};
    _randomRotaton.z = static_cast<float>(Engine::Random::Range(0, 360));
    _graphics->GetTransform().SetLocalScale({});
    _graphics->GetTransform().SetEulerAngles(_randomRotaton);
}
void PickupAnimation::OnUpdate() {
    // The curve is read before the time moves on. At speed 4 and frames of 0.1 it is read at 0,
    // 0.4 and 0.8; the time is then 1.2, so the next update sets the size to zero and later ones
    // return early.
    if (_evalTime < 1.0f) {
        _targetScale = Engine::One * _curve.Evaluate(_evalTime);
        _evalTime += _curvEvaluationSpeed * Engine::Time::Delta();
    } else if (_targetScale == Vec3{}) {
        return;
    } else {
        _targetScale = {};
    }
    _graphics->GetTransform().SetLocalScale(_targetScale);
}

void PickupGlow::OnEnabled() { _listening = _runPaused->OnChanged.Subscribe({this, &PickupGlow::HandlePause}); }
void PickupGlow::OnDisabled() { _listening.End(); }
void PickupGlow::HandlePause(bool isPaused) {
    if (_animator)
        _animator->SetEnabled(!isPaused);
}

void PowerupPickupAnimation::OnEnabled() {
    for (const auto& channel : _powerupPickupEvents)
        _listening.push_back(channel->Subscribe({this, &PowerupPickupAnimation::StartAnimation}));
}
// Without this, enabling again would add a second set of subscriptions to the list.
void PowerupPickupAnimation::OnDisabled() { _listening.clear(); }
void PowerupPickupAnimation::StartAnimation() {
    _graphics->GetTransform().SetEulerAngles({0.0f, 0.0f, Engine::Random::Range(0.0f, 360.0f)});
    // The animator's controller needs a trigger of this name.
    _animator->SetTrigger("Play");
}

void Describe(Engine::TypeBuilder<EffectsController>& type) {
    type.Base<Engine::Component>().Field<&EffectsController::_runPaused>();
}
// _localEuler is registered too, so content can set a tilt in x and z, while OnUpdate overwrites
// y.
void Describe(Engine::TypeBuilder<PickupRotator>& type) {
    type.Base<Engine::Component>()
        .Field<&PickupRotator::_rotationSpeed>()
        .Field<&PickupRotator::_rotationOffset>()
        .Field<&PickupRotator::_useVisibilityCheck>()
        .Field<&PickupRotator::_localEuler>();
}
void Describe(Engine::TypeBuilder<PickupAnimation>& type) {
    type.Base<Engine::Component>()
        .Field<&PickupAnimation::_curvEvaluationSpeed>()
        .Field<&PickupAnimation::_curve>()
        .Field<&PickupAnimation::_graphics>()
        .Field<&PickupAnimation::_coinPickupEvent>();
}
void Describe(Engine::TypeBuilder<PickupGlow>& type) {
    type.Base<Engine::Component>().Field<&PickupGlow::_animator>().Field<&PickupGlow::_runPaused>();
}
void Describe(Engine::TypeBuilder<PowerupPickupAnimation>& type) {
    type.Base<Engine::Component>()
        .Field<&PowerupPickupAnimation::_powerupPickupEvents>()
        .Field<&PowerupPickupAnimation::_animator>()
        .Field<&PowerupPickupAnimation::_graphics>();
}
static const Engine::Described<EffectsController> effectsController;
static const Engine::Described<PickupRotator> pickupRotator;
static const Engine::Described<PickupAnimation> pickupAnimation;
static const Engine::Described<PickupGlow> pickupGlow;
static const Engine::Described<PowerupPickupAnimation> powerupPickupAnimation;

}  // namespace QARVO::Dunrail
