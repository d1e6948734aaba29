#pragma once

#include "Components/Events/EventInvoker.h"
#include "Foundation/Collections/EngineCollection.h"

namespace QARVO::Components::Events {

using EventCallback = Engine::Delegate<Engine::Value>;

/// A kind of thing that can happen to a scene object. Whoever listens needs nothing but this: the component
/// that watches the object is added when it is missing.
class EventType : public Engine::DataObject {
public:
    virtual void AddListener(Engine::SceneObject& /*target*/, const EventCallback& /*callback*/) {}
    virtual void RemoveListener(Engine::SceneObject& /*target*/, const EventCallback& /*callback*/) {}

    bool WillExecuteImmediately() const { return _willExecuteImmediately; }
    bool OnlyExecuteIfTargetActiveInHierarchy() const { return _onlyExecuteIfTargetActiveInHierarchy; }

protected:
    /// The invoker's event for a happening; none, and an error line, when it has no such event.
    static BaseInvokerEvent* GetInvokerEvent(EventInvoker& invoker, std::string_view eventName);

private:
    friend void Describe(Engine::TypeBuilder<EventType>& type);

    // Set in content.
    bool _willExecuteImmediately = false;               // triggers also fire each time they are enabled
    bool _onlyExecuteIfTargetActiveInHierarchy = true;  // for tools; the game never asks
};

/// Names of happenings are the names of their values.
enum class AnimationSubtype : std::int32_t {
    OnAnimationPlay,
    OnAnimationKeyframe,
    OnAnimationEvent,
    OnAnimationLoop,
    OnAnimationStop
};
enum class LifecycleSubtype : std::int32_t {
    OnStart,
    OnEnable,
    OnDisable,
    OnDestroy,
    OnTriggerEnter,
    OnTriggerExit,
    OnTriggerStay,
    OnCollisionEnter,
    OnCollisionExit,
    OnCollisionStay,
    OnTrigger2DEnter,
    OnTrigger2DExit,
    OnTrigger2DStay,
    OnCollision2DEnter,
    OnCollision2DExit,
    OnCollision2DStay
};
enum class ParticleSystemSubtype : std::int32_t {
    OnParticleSystemPlay,
    OnParticleSystemEmissionEnabled,
    OnParticleSystemEmissionDisabled,
    OnParticleSystemStop
};
enum class UISubtype : std::int32_t { OnPointerDown, OnPointerUp };
enum class VisualEffectSubtype : std::int32_t { OnVisualEffectPlay, OnVisualEffectLoop, OnVisualEffectStop };
enum class ExecuteSubtype : std::int32_t { Execute };

/// An event type whose happenings one kind of invoker watches.
template <class Subtype>
class EventTypeOf : public EventType {
public:
    void AddListener(Engine::SceneObject& target, const EventCallback& callback) override {
        if (BaseInvokerEvent* event = EventOf(target))
            event->Add(callback);
    }
    void RemoveListener(Engine::SceneObject& target, const EventCallback& callback) override {
        if (BaseInvokerEvent* event = EventOf(target))
            event->Remove(callback);
    }

protected:
    virtual EventInvoker& GetEventInvoker(Engine::SceneObject& target) const = 0;  // added when missing
    Subtype EventSubtype() const { return _eventSubtype; }

private:
    template <class S>
    friend void Describe(Engine::TypeBuilder<EventTypeOf<S>>& type);

    BaseInvokerEvent* EventOf(Engine::SceneObject& target) const {
        return GetInvokerEvent(GetEventInvoker(target),
                               Engine::NameOf(Engine::EnumInfoOf<Subtype>(), static_cast<std::int32_t>(_eventSubtype)));
    }

    Subtype _eventSubtype{};  // set in content
};

/// What happens to an animation. Nothing uses it yet.
class BaseAnimationEventType final : public EventTypeOf<AnimationSubtype> {
protected:
    EventInvoker& GetEventInvoker(Engine::SceneObject& target) const override;
};
/// What happens to an object and its colliders. Nothing uses it yet.
class LifecycleEventType final : public EventTypeOf<LifecycleSubtype> {
protected:
    EventInvoker& GetEventInvoker(Engine::SceneObject& target) const override;
};
/// What happens to a particle system. Nothing uses it yet.
class ParticleSystemEventType final : public EventTypeOf<ParticleSystemSubtype> {
protected:
    EventInvoker& GetEventInvoker(Engine::SceneObject& target) const override;
};
class UIEventType final : public EventTypeOf<UISubtype> {
protected:
    EventInvoker& GetEventInvoker(Engine::SceneObject& target) const override;
};
/// What happens to a visual effect. Nothing uses it yet.
class VisualEffectEventType final : public EventTypeOf<VisualEffectSubtype> {
protected:
    EventInvoker& GetEventInvoker(Engine::SceneObject& target) const override;
};
/// Nothing happens by itself: its triggers are fired by others, or when they are enabled. Nothing uses it yet.
class ExecuteEventType final : public EventType {
private:
    friend void Describe(Engine::TypeBuilder<ExecuteEventType>& type);
    ExecuteSubtype _eventSubtype = ExecuteSubtype::Execute;
};

/// All event types by name: `GetAsset("OnStart")`. Nothing uses it yet.
class EventTypeLoader final : public EngineCollections::EngineCollectionOf<EventType> {};

}  // namespace QARVO::Components::Events
