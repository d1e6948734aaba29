#pragma once

#include "Components/Events/VisualEffect.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/PointerHandlers.h"

namespace Engine {
class ParticleSystem;
}

namespace QARVO::Components::Events {

/// Tells listeners what it is about: a component, what was touched, a record. They may take or ignore it.
using BaseInvokerEvent = Engine::Event<Engine::Value>;

/// Watches its object and raises one event for each thing that can happen to it.
///
/// Event types find these events by name: "_" and the name of the happening.
class EventInvoker : public Engine::Component {
public:
    bool IsInitialized() const { return _isInitialized; }

protected:
    void OnReady() override;
    virtual void Initialize() {}  // once, when the object is ready

    /// The component that it watches; an error when its object has none.
    template <class T>
    Engine::Ref<T> Required() const {
        const Engine::Ref<T> found = Object().Find<T>();
        if (!found)
            FailWithout(Engine::Types::Of<T>());
        return found;
    }

    Engine::Value Self() { return Engine::Value(Engine::Ref<Engine::EngineObject>(this)); }

private:
    [[noreturn]] void FailWithout(const Engine::TypeInfo& type) const;

    bool _isInitialized = false;
};

/// Start, end and contacts of the object.
class LifecycleEventInvoker final : public EventInvoker {
public:
    BaseInvokerEvent _OnStart, _OnEnable, _OnDisable, _OnDestroy;
    BaseInvokerEvent _OnTriggerEnter, _OnTriggerStay, _OnTriggerExit;

    // Bodies of this game don't collide by themselves, nor is it flat. Code may raise these.
    BaseInvokerEvent _OnCollisionEnter, _OnCollisionStay, _OnCollisionExit;
    BaseInvokerEvent _OnTrigger2DEnter, _OnTrigger2DStay, _OnTrigger2DExit;
    BaseInvokerEvent _OnCollision2DEnter, _OnCollision2DStay, _OnCollision2DExit;

protected:
    void Initialize() override { _OnStart.Raise(Self()); }
    void OnEnabled() override { _OnEnable.Raise(Self()); }
    void OnDisabled() override { _OnDisable.Raise(Self()); }
    void OnRemoved() override { _OnDestroy.Raise(Self()); }
    void OnTriggerEnter(Engine::Collider& other) override;
    void OnTriggerStay(Engine::Collider& other) override;
    void OnTriggerExit(Engine::Collider& other) override;
};

class ParticleSystemEventInvoker final : public EventInvoker {
public:
    BaseInvokerEvent _OnParticleSystemPlay, _OnParticleSystemEmissionEnabled, _OnParticleSystemEmissionDisabled,
        _OnParticleSystemStop;

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    Engine::Ref<Engine::ParticleSystem> _target;
    bool _isPlaying = false;
    bool _isEmissionEnabled = false;
};

/// Hears of fingers on the object.
class UIEventInvoker final : public EventInvoker, public Engine::PointerUpHandler, public Engine::PointerDownHandler {
public:
    BaseInvokerEvent _OnPointerUp, _OnPointerDown;

    void OnPointerUp(const Engine::PointerEvent& event) override { _OnPointerUp.Raise(Engine::Value::Passing(event)); }
    void OnPointerDown(const Engine::PointerEvent& event) override {
        _OnPointerDown.Raise(Engine::Value::Passing(event));
    }
};

class VisualEffectEventInvoker final : public EventInvoker {
public:
    BaseInvokerEvent _OnVisualEffectPlay, _OnVisualEffectLoop, _OnVisualEffectStop;

protected:
    void Initialize() override;

private:
    friend void Describe(Engine::TypeBuilder<VisualEffectEventInvoker>& type);
    void OnVisualEffectPlay() { _OnVisualEffectPlay.Raise(Effect()); }
    void OnVisualEffectLoop() { _OnVisualEffectLoop.Raise(Effect()); }
    void OnVisualEffectStop() { _OnVisualEffectStop.Raise(Effect()); }
    Engine::Value Effect() const { return Engine::Value(_targetVisualEffect); }

    Engine::Ref<Engine::SceneObject> _targetSceneObject;  // set in content; its own object when left out

    Engine::Ref<Base::Interfaces::IVisualEffect> _targetVisualEffect;
};

}  // namespace QARVO::Components::Events
