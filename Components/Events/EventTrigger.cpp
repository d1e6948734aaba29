/*
 * Ties one event type on a target object to the trigger's own callback. This is done once, on
 * being enabled or ready, whichever comes first.
 */
#include "Components/Events/EventTrigger.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"

namespace QARVO::Components::Events {

bool EventTrigger::CheckIsInitialized() {
    if (!_isInitialized)
        Initialize();
    return _isInitialized;
}
void EventTrigger::Initialize() {
    _isInitialized = true;
    if (!_target)
        _target = Object();
    // Without an event type the trigger still counts as initialized and can be fired through
    // `Execute`.
    if (!_eventType)
        return;
    // Removing first keeps the callback from being registered twice, which would fire the trigger
    // twice per event.
    _eventType->RemoveListener(*_target, {this, &EventTrigger::OnEventTypeCallback});
    _eventType->AddListener(*_target, {this, &EventTrigger::OnEventTypeCallback});
}
void EventTrigger::OnEnabled() {
    CheckIsInitialized();
    if (_eventType && _eventType->WillExecuteImmediately())
        Execute();
}

void Describe(Engine::TypeBuilder<EventTrigger>& type) {
    type.Base<Engine::Component>()
        .Field<&EventTrigger::_target>(Engine::MayBeNone())
        .Field<&EventTrigger::_eventType>()
        .Field<&EventTrigger::_onCallback>()
        .Operation("Execute", &EventTrigger::Execute);
}
static const Engine::Described<EventTrigger> trigger;

}  // namespace QARVO::Components::Events
