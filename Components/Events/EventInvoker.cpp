/*
 * Turns what happens to an object into events that carry a value, such as the collider touched or
 * the effect that played. The news comes in three ways: engine callbacks are forwarded at once, a
 * particle system is compared on each update with its remembered state, and a visual effect is
 * subscribed to when the object is ready. The descriptions at the end publish the events as named
 * fields, which is how event types find them.
 */
#include "Components/Events/EventInvoker.h"

#include "Engine/Physics/Collider.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Rendering/ParticleSystem.h"

namespace QARVO::Components::Events {

void EventInvoker::OnReady() {
    // Set first, so listeners called from within `Initialize` already see the invoker as
    // initialized.
    _isInitialized = true;
    Initialize();
}
void EventInvoker::FailWithout(const Engine::TypeInfo& type) const {
    throw Engine::MissingComponentException(Name() + " has no " + std::string(type.ShortName()) + ".");
}

void LifecycleEventInvoker::OnTriggerEnter(Engine::Collider& other) {
    _OnTriggerEnter.Raise(Engine::Value::Passing(other));
}
void LifecycleEventInvoker::OnTriggerStay(Engine::Collider& other) {
    _OnTriggerStay.Raise(Engine::Value::Passing(other));
}
void LifecycleEventInvoker::OnTriggerExit(Engine::Collider& other) {
    _OnTriggerExit.Raise(Engine::Value::Passing(other));
}

// Throws when the object has no particle system, so the lack shows at creation and not during
// updates.
void ParticleSystemEventInvoker::OnCreated() { _target = Required<Engine::ParticleSystem>(); }
void ParticleSystemEventInvoker::OnUpdate() {
    if (!_target)
        return;
    const Engine::Value particles(_target);
    // The exchange runs only while the system plays, and returns the old flag: false on the first
    // such update, which raises the event, and true on later ones, which stay silent.
    if (_target->IsPlaying() && !std::exchange(_isPlaying, true))
        _OnParticleSystemPlay.Raise(particles);
    // The remembered flag starts as false, so a system that already emits on the first update
    // raises the enabled event. After that only changes are reported.
    if (_target->Emits() != _isEmissionEnabled) {
        _isEmissionEnabled = !_isEmissionEnabled;
        (_isEmissionEnabled ? _OnParticleSystemEmissionEnabled : _OnParticleSystemEmissionDisabled).Raise(particles);
    }
    // Only a full stop clears the flag. A system that is neither playing nor stopped raises
    // nothing, and no second play event follows when it goes on.
    if (_target->IsStopped() && std::exchange(_isPlaying, false))
        _OnParticleSystemStop.Raise(particles);
}

void VisualEffectEventInvoker::Initialize() {
    // The invoker's own object is taken only if it has an effect. Otherwise the target stays empty
    // and the check below throws, as it does for a chosen target without an effect.
    if (!_targetSceneObject && Object().Find<Base::Interfaces::IVisualEffect>())
        _targetSceneObject = Object();
    if (_targetSceneObject)
        _targetVisualEffect = _targetSceneObject->Find<Base::Interfaces::IVisualEffect>();
    if (!_targetVisualEffect)
        throw Engine::MissingComponentException(Name() + " has no IVisualEffect.");
    _targetVisualEffect->OnPlay().Add({this, &VisualEffectEventInvoker::OnVisualEffectPlay});
    _targetVisualEffect->OnLoop().Add({this, &VisualEffectEventInvoker::OnVisualEffectLoop});
    _targetVisualEffect->OnStop().Add({this, &VisualEffectEventInvoker::OnVisualEffectStop});
    // An effect that started before the subscription has already raised its play event, so it is
    // made up for here.
    if (_targetVisualEffect->IsPlaying())
        OnVisualEffectPlay();
}

void Describe(Engine::TypeBuilder<LifecycleEventInvoker>& type) {
    using Invoker = LifecycleEventInvoker;
    // An event left out of this list cannot be found by its event type, even though the member
    // exists.
    type.Base<Engine::Component>()
        .Field<&Invoker::_OnStart>()
        .Field<&Invoker::_OnEnable>()
        .Field<&Invoker::_OnDisable>()
        .Field<&Invoker::_OnDestroy>()
        .Field<&Invoker::_OnTriggerEnter>()
        .Field<&Invoker::_OnTriggerStay>()
        .Field<&Invoker::_OnTriggerExit>()
        .Field<&Invoker::_OnCollisionEnter>()
        .Field<&Invoker::_OnCollisionStay>()
        .Field<&Invoker::_OnCollisionExit>()
        .Field<&Invoker::_OnTrigger2DEnter>()
        .Field<&Invoker::_OnTrigger2DStay>()
        .Field<&Invoker::_OnTrigger2DExit>()
        .Field<&Invoker::_OnCollision2DEnter>()
        .Field<&Invoker::_OnCollision2DStay>()
        .Field<&Invoker::_OnCollision2DExit>();
}
void Describe(Engine::TypeBuilder<ParticleSystemEventInvoker>& type) {
    using Invoker = ParticleSystemEventInvoker;
    type.Base<Engine::Component>()
        .Field<&Invoker::_OnParticleSystemPlay>()
        .Field<&Invoker::_OnParticleSystemEmissionEnabled>()
        .Field<&Invoker::_OnParticleSystemEmissionDisabled>()
        .Field<&Invoker::_OnParticleSystemStop>();
}
void Describe(Engine::TypeBuilder<UIEventInvoker>& type) {
    type.Base<Engine::Component>().Field<&UIEventInvoker::_OnPointerUp>().Field<&UIEventInvoker::_OnPointerDown>();
}
void Describe(Engine::TypeBuilder<VisualEffectEventInvoker>& type) {
    using Invoker = VisualEffectEventInvoker;
    type.Base<Engine::Component>()
        .Field<&Invoker::_OnVisualEffectPlay>()
        .Field<&Invoker::_OnVisualEffectLoop>()
        .Field<&Invoker::_OnVisualEffectStop>()
        .Field<&Invoker::_targetSceneObject>();
}
static const Engine::Described<LifecycleEventInvoker> lifecycle;
static const Engine::Described<ParticleSystemEventInvoker> particles;
static const Engine::Described<UIEventInvoker> pointers;
static const Engine::Described<VisualEffectEventInvoker> effects;

}  // namespace QARVO::Components::Events
