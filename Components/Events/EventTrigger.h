#pragma once

#include "Components/Events/EventType.h"

namespace QARVO::Components::Events {

/// Designers wire here what shall follow when something happens to the object.
class EventTrigger final : public Engine::Component {
public:
    void Execute() { _onCallback.Raise(); }
    bool CheckIsInitialized();

protected:
    void OnEnabled() override;
    void OnReady() override { CheckIsInitialized(); }

private:
    friend void Describe(Engine::TypeBuilder<EventTrigger>& type);
    void Initialize();
    void OnEventTypeCallback() { Execute(); }

    // Set in content.
    Engine::Ref<Engine::SceneObject> _target;  // its own object when left out
    Engine::Ref<EventType> _eventType;
    Engine::Event<> _onCallback;

    bool _isInitialized = false;
};

}  // namespace QARVO::Components::Events
