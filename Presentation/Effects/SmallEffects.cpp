/*
 * Holds small independent components that turn, rock, remove or pin their own object, switch
 * effects, or match particles to the runner. Those that depend on the runner keep a
 * MainCharacterSystem and ask it for the character in each update, so a runner who appears late or
 * is replaced is picked up. Two of them share RunnerSpeed, which tells a missing runner from one
 * with speed zero. The switches do nothing by themselves and are offered to content as named
 * operations.
 */
#include "Presentation/Effects/SmallEffects.h"

#include "Components/Pools/PoolManager.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/ParticleRenderer.h"
#include "Engine/Rendering/ParticleSystem.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"

#include <optional>

namespace QARVO::Dunrail {

// Scaling by the frame time keeps the turn independent of the frame rate: 10 degrees a second over
// 0.02 seconds is 0.2 degrees.
void RotationEffect::OnUpdate() { GetTransform().RotateLocal(_axis, _speed * Engine::Time::Delta()); }

// An object without a renderer of its own rocks all the time, as the visibility test is then
// skipped.
void RockingEffect::OnCreated() { _renderer = Object().Find<Engine::Renderer>(); }
void RockingEffect::OnUpdate() {
    if (_renderer && !_renderer->IsVisible())
        return;
    // The offset is counted in whole swings and takes one of 32 values. An id of 5 gives 1.85,
    // which starts the object 0.85 of the way through its swing; ids 5 and 37 swing together.
    const float beginning = 0.37f * (Object().InstanceId() % 32);  // no two rock alike
    // The angle comes from the clock rather than from the last frame, so an object that was out of
    // sight comes back in step.
    const double turn = 2.0f * Engine::Pi * (Engine::Time::Now() / _seconds + beginning);
    // The cosine becomes a weight from 0 to 1 that slows down at both ends. A whole turn gives 0,
    // which is _from, and half a turn gives 1, which is _to.
    GetTransform().SetLocalEulerAngles(LerpUnclamped(_from, _to, 0.5f - 0.5f * static_cast<float>(std::cos(turn))));
}

void SelfDestructEffect::OnUpdate() {
    _timer += Engine::Time::Delta();
    if (_timer < _timeToDestroy)
        return;
    // Reset before the object goes, so that a pooled object doesn't carry an expired timer into
    // its next use. OnEnabled resets it as well.
    _timer = 0.0f;
    if (_particleSystem)
        _particleSystem->Stop();
    // The flag has to match how the object was made: the pool gets it back in one case, and it is
    // destroyed in the other.
    if (_useSpawnPool)
        Components::PoolManager::Despawn(Object());
    else
        Engine::Destroy(Object());
}

/// None while the scene has no runner: then particles fly as they did.
static std::optional<float> RunnerSpeed(const Engine::Ref<MainCharacterSystem>& system) {
    // The motor is used untested, so a runner must have one by the time the system hands it out.
    const auto runner = system ? system->MainCharacter() : Engine::Ref<CharacterInfo>();
    return runner ? std::optional(runner->Motor()->ForwardSpeedTarget()) : std::nullopt;
}

// The particle system must sit on this same object, since OnUpdate uses it without a test. The
// character system is looked up only here; if it is missing, RunnerSpeed gives none from then on.
void SetParticleSpeed::OnCreated() {
    _particleSystem = Object().Find<Engine::ParticleSystem>();
    _mainCharacterSystem = Common::SystemProvider::Instance().GetSystem<MainCharacterSystem>();
}
void SetParticleSpeed::OnUpdate() {
    // This comes before the multiplier test, so the object's rotation is reset in each update even
    // when the speed is left alone.
    GetTransform().SetRotation({});
    if (_speedMultiplier <= 0.0f)
        return;
    // A forward speed target of 120 and a multiplier of 0.5 give a start speed of 60.
    if (const auto speed = RunnerSpeed(_mainCharacterSystem))
        _particleSystem->SetStartSpeed(*speed * _speedMultiplier);
}

void HeadwindEffect::OnCreated() {
    _wind = Object().Find<Engine::ParticleSystem>();
    _mainCharacterSystem = Common::SystemProvider::Instance().GetSystem<MainCharacterSystem>();
}
void HeadwindEffect::OnUpdate() {
    const auto runner = _mainCharacterSystem ? _mainCharacterSystem->MainCharacter() : Engine::Ref<CharacterInfo>();
    // A missing runner counts as slow, so the wind stops. Exactly _fromSpeed is already fast. This
    // reads the motor's velocity, not the target speed that RunnerSpeed returns.
    const bool isFast = runner && runner->Motor()->Velocity.z >= _fromSpeed;
    // Play and Stop are called only when the state has to change, not in each frame.
    if (isFast != _wind->IsPlaying())
        isFast ? _wind->Play() : _wind->Stop();
}

// Both references come from content, as there is no OnCreated to find them. An empty character
// system just leaves the particles as they are, but the particle system must be set.
void TrailSpeedController::OnUpdate() {
    const auto runnerSpeed = RunnerSpeed(_mainCharacterSystem);
    if (!runnerSpeed)
        return;
    // Unlike in SetParticleSpeed, a multiplier of 0 is applied and gives a speed of 0. In
    // SimulationSpeed mode the product is a playback rate, so a runner at 100 needs 0.01 for a
    // rate of 1.
    const float speed = *runnerSpeed * _speedMultiplier;
    if (_speedMode == ParticleSpeedMode::SimulationSpeed)
        _particleSystem->SetSimulationSpeed(speed);
    else
        _particleSystem->SetStartSpeed(speed);
}

// Only the emitting is switched; the renderer itself stays enabled.
void TrailRendererController::TurnOn() { _trailRenderer->SetEmitting(true); }
void TrailRendererController::TurnOff() { _trailRenderer->SetEmitting(false); }

// An empty list does nothing, but each entry in it must be set, here and in StopEffects.
void SimpleParticleEffectsController::PlayEffects() {
    for (const auto& effect : _effects)
        effect->Play();
}
void SimpleParticleEffectsController::StopEffects() {
    for (const auto& effect : _effects)
        effect->Stop();
}

// The three parts are independent, and each is written again every frame to override what moved
// the object in between. Local values are relative to the parent; scale has no world variant.
void FixedTransform::OnLateUpdate() {
    Engine::Transform& place = GetTransform();
    if (_fixPosition)
        _localPosition ? place.SetLocalPosition(_position) : place.SetPosition(_position);
    if (_fixRotation)
        _localRotation ? place.SetLocalEulerAngles(_rotation) : place.SetEulerAngles(_rotation);
    if (_fixScale)
        place.SetLocalScale(_scale);
}

void Describe(Engine::TypeBuilder<RotationEffect>& type) {
    type.Base<Engine::Component>().Field<&RotationEffect::_axis>().Field<&RotationEffect::_speed>();
}
void Describe(Engine::TypeBuilder<RockingEffect>& type) {
    type.Base<Engine::Component>()
        .Field<&RockingEffect::_from>()
        .Field<&RockingEffect::_to>()
        .Field<&RockingEffect::_seconds>();
}
static const Engine::Described<RockingEffect> rocking;

void Describe(Engine::TypeBuilder<SelfDestructEffect>& type) {
    // The particle system is the one reference here that may be empty, and OnUpdate tests it.
    type.Base<Engine::Component>()
        .Field<&SelfDestructEffect::_particleSystem>(Engine::MayBeNone())
        .Field<&SelfDestructEffect::_timeToDestroy>()
        .Field<&SelfDestructEffect::_useSpawnPool>();
}
// The two references are missing from this list because OnCreated finds them.
void Describe(Engine::TypeBuilder<SetParticleSpeed>& type) {
    type.Base<Engine::Component>().Field<&SetParticleSpeed::_speedMultiplier>();
}
void Describe(Engine::TypeBuilder<HeadwindEffect>& type) {
    type.Base<Engine::Component>().Field<&HeadwindEffect::_fromSpeed>();
}
void Describe(Engine::TypeBuilder<TrailSpeedController>& type) {
    type.Base<Engine::Component>()
        .Field<&TrailSpeedController::_speedMultiplier>()
        .Field<&TrailSpeedController::_speedMode>()
        .Field<&TrailSpeedController::_particleSystem>()
        .Field<&TrailSpeedController::_mainCharacterSystem>();
}
// Content reaches the operations by these strings, so renaming a method doesn't require changing
// its string.
void Describe(Engine::TypeBuilder<TrailRendererController>& type) {
    type.Base<Engine::Component>()
        .Field<&TrailRendererController::_trailRenderer>()
        .Operation("TurnOn", &TrailRendererController::TurnOn)
        .Operation("TurnOff", &TrailRendererController::TurnOff);
}
void Describe(Engine::TypeBuilder<SimpleParticleEffectsController>& type) {
    type.Base<Engine::Component>()
        .Field<&SimpleParticleEffectsController::_effects>()
        .Operation("PlayEffects", &SimpleParticleEffectsController::PlayEffects)
        .Operation("StopEffects", &SimpleParticleEffectsController::StopEffects);
}
void Describe(Engine::TypeBuilder<FixedTransform>& type) {
    type.Base<Engine::Component>()
        .Field<&FixedTransform::_fixPosition>()
        .Field<&FixedTransform::_localPosition>()
        .Field<&FixedTransform::_position>()
        .Field<&FixedTransform::_fixRotation>()
        .Field<&FixedTransform::_localRotation>()
        .Field<&FixedTransform::_rotation>()
        .Field<&FixedTransform::_fixScale>()
        .Field<&FixedTransform::_scale>();
}
// As static objects these take effect by being constructed, and nothing refers to them by name.
static const Engine::Described<RotationEffect> rotationEffect;
static const Engine::Described<SelfDestructEffect> selfDestructEffect;
static const Engine::Described<SetParticleSpeed> setParticleSpeed;
static const Engine::Described<HeadwindEffect> headwindEffect;
static const Engine::Described<TrailSpeedController> trailSpeedController;
static const Engine::Described<TrailRendererController> trailRendererController;
static const Engine::Described<SimpleParticleEffectsController> simpleParticleEffects;
static const Engine::Described<FixedTransform> fixedTransform;

}  // namespace QARVO::Dunrail
