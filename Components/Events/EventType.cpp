/*
 * Leads from an event type and a target object to the one event that a listener should be added
 * to. Each kind of event type gets or adds the invoker that watches the target, and
 * `GetInvokerEvent` then picks the field named after the chosen subtype. `AddListener` and
 * `RemoveListener` both take this path, so even removing can add an invoker to the target. The
 * descriptions make the types and their content fields known.
 */
#include "Components/Events/EventType.h"

#include "Components/Events/AnimationEventInvoker.h"
#include "Components/Events/AnimationEvents/AnimationEventsHandler.h"
#include "Foundation/Logging/AppLegacyLoggers.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Platform/Exception.h"
#include "Engine/SceneObject.h"

namespace QARVO::Components::Events {

BaseInvokerEvent* EventType::GetInvokerEvent(EventInvoker& invoker, std::string_view eventName) {
    // `OnStart` becomes `_OnStart`, so renaming either the subtype's value or the invoker's field
    // breaks the link.
    const std::string fieldName = "_" + std::string(eventName);
    const Engine::FieldInfo* field = invoker.Type().FindField(fieldName);
    if (!field) {
        Dunrail::AppLegacyLoggers::Instance().Events.ErrorFormat(
            "Failed looking for fieldName {0} on {1}. Fix immediately.", fieldName, invoker.Type().name);
        return nullptr;
    }
    // The type is compared before the cast because the field is found by name alone. The cast to
    // `void*` gives the address of the whole object, not of its `EventInvoker` part, which may lie
    // elsewhere in a class with several bases. A field of another type gives null, and the
    // listener is then not added.
    return field->type->id == typeid(BaseInvokerEvent)
               ? static_cast<BaseInvokerEvent*>(field->In(dynamic_cast<void*>(&invoker)))
               : nullptr;
}

EventInvoker& BaseAnimationEventType::GetEventInvoker(Engine::SceneObject& target) const {
    // Clip events are calls to the handler, so the target needs one before such an event can
    // arrive. The other subtypes do without it.
    if (EventSubtype() == AnimationSubtype::OnAnimationEvent)
        target.GetOrAdd<AnimationEvents::AnimationEventsHandler>();
    // A clip player takes precedence when the object also has an animator.
    if (target.Find<Engine::ClipPlayer>())
        return target.GetOrAdd<AnimationEventInvoker>();
    // Checked before adding, so an object with neither component is not given an invoker.
    if (!target.Find<Engine::Animator>())
        throw Engine::ArgumentException(target.Name() + ".GetComponent<BaseAnimationEventInvoker>() cannot be null.");
    return target.GetOrAdd<AnimatorEventInvoker>();
}
EventInvoker& LifecycleEventType::GetEventInvoker(Engine::SceneObject& target) const {
    // An invoker already present is reused, so listeners on one object share the same events.
    return target.GetOrAdd<LifecycleEventInvoker>();
}
EventInvoker& ParticleSystemEventType::GetEventInvoker(Engine::SceneObject& target) const {
    return target.GetOrAdd<ParticleSystemEventInvoker>();
}
EventInvoker& UIEventType::GetEventInvoker(Engine::SceneObject& target) const {
    return target.GetOrAdd<UIEventInvoker>();
}
EventInvoker& VisualEffectEventType::GetEventInvoker(Engine::SceneObject& target) const {
    // The effect is not looked for here. The invoker does that in its own `Initialize`, and throws
    // there if it finds none.
    return target.GetOrAdd<VisualEffectEventInvoker>();
}

void Describe(Engine::TypeBuilder<EventType>& type) {
    type.Base<Engine::DataObject>()
        .Field<&EventType::_willExecuteImmediately>()
        .Field<&EventType::_onlyExecuteIfTargetActiveInHierarchy>();
}
// One template describes the shared subtype field for every enum, so the concrete types below only
// have to name their base.
template <class S>
void Describe(Engine::TypeBuilder<EventTypeOf<S>>& type) {
    type.template Base<EventType>().Field("_eventSubtype", &EventTypeOf<S>::_eventSubtype);
}
void Describe(Engine::TypeBuilder<BaseAnimationEventType>& type) { type.Base<EventTypeOf<AnimationSubtype>>(); }
void Describe(Engine::TypeBuilder<LifecycleEventType>& type) { type.Base<EventTypeOf<LifecycleSubtype>>(); }
void Describe(Engine::TypeBuilder<ParticleSystemEventType>& type) { type.Base<EventTypeOf<ParticleSystemSubtype>>(); }
void Describe(Engine::TypeBuilder<UIEventType>& type) { type.Base<EventTypeOf<UISubtype>>(); }
void Describe(Engine::TypeBuilder<VisualEffectEventType>& type) { type.Base<EventTypeOf<VisualEffectSubtype>>(); }
void Describe(Engine::TypeBuilder<ExecuteEventType>& type) {
    // This type derives directly from `EventType` and inherits its empty listener methods, so it
    // needs no invoker and describes a subtype field of its own.
    type.Base<EventType>().Field<&ExecuteEventType::_eventSubtype>();
}
void Describe(Engine::TypeBuilder<EventTypeLoader>& type) {
    type.Base<EngineCollections::EngineCollectionOf<EventType>>();
}
static const Engine::Described<EventType> eventType;
static const Engine::Described<EventTypeOf<AnimationSubtype>> animationBase;
static const Engine::Described<EventTypeOf<LifecycleSubtype>> lifecycleBase;
static const Engine::Described<EventTypeOf<ParticleSystemSubtype>> particlesBase;
static const Engine::Described<EventTypeOf<UISubtype>> pointersBase;
static const Engine::Described<EventTypeOf<VisualEffectSubtype>> effectsBase;
static const Engine::Described<BaseAnimationEventType> animation;
static const Engine::Described<LifecycleEventType> lifecycleEventType;
static const Engine::Described<ParticleSystemEventType> particleSystemEventType;
static const Engine::Described<UIEventType> uIEventType;
static const Engine::Described<VisualEffectEventType> visualEffectEventType;
static const Engine::Described<ExecuteEventType> execute;
static const Engine::Described<EngineCollections::EngineCollectionOf<EventType>> collection;
static const Engine::Described<EventTypeLoader> loader;

}  // namespace QARVO::Components::Events
