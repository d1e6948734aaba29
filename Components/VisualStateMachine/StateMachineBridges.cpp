/*
 * Connects state machines to event channels, shared variables and templates. Two parameters listen
 * to something outside while their machine is enabled and pass each signal on, one by setting its
 * trigger, the other by asking for a new look at the transitions. The subscription lives exactly
 * as long as the pointer that ListenTo returns, so disabling only has to drop it.
 */
#include "Components/VisualStateMachine/StateMachineBridges.h"

#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"

namespace QARVO::Common {
namespace {

using VisualStateMachine::Instance::ParameterReferenceAttribute;

/// Calls `listener` until the result is dropped, also when that happens while the event is being raised.
template <class E, class F>
std::shared_ptr<void> ListenTo(Engine::EngineObject& holder, E& event, F listener) {
    // Allocated before subscribing, so that the callback can watch it. The callback holds it
    // weakly: a strong pointer would keep the subscription alive after its holder let go. The
    // event's arguments are accepted in any number and ignored.
    auto subscription = std::make_shared<Engine::Subscription>();
    *subscription = event.Subscribe({&holder, [listener, living = std::weak_ptr(subscription)](auto...) {
                                         // An event that is already being raised may still reach
                                         // this callback after the subscription was dropped; the
                                         // expired pointer then stops it.
                                         if (!living.expired())
                                             listener();
                                     }});
    return subscription;
}

}  // namespace

void EventChannelTriggerParameter::OnStateMachineEnabled() {
    TriggerParameter::OnStateMachineEnabled();
    // The channel serves both as the holder and as the event itself.
    _subscription = ListenTo(*EventChannel, *EventChannel, [this] { Set(); });
}
void EventChannelTriggerParameter::OnStateMachineDisabled() {
    TriggerParameter::OnStateMachineDisabled();
    _subscription.reset();
}

// Only subscribes and doesn't look at the present value. A change made while disabled is therefore
// noticed at the next search for transitions.
void BoolVariableParameter::OnStateMachineEnabled() {
    Parameter::OnStateMachineEnabled();
    if (BoolVariable)
        _subscription = ListenTo(*BoolVariable, BoolVariable->OnChanged, [this] { NotifyParameterChanged(); });
    else
        Engine::LogError("Missing BoolVariable reference for parameter " + Name());
}
// After this, changes of the variable no longer reach the machine, though conditions still read
// its current value.
void BoolVariableParameter::OnStateMachineDisabled() {
    Parameter::OnStateMachineDisabled();
    _subscription.reset();
}

// Reads the variable afresh each time. A missing variable never meets the condition, not even when
// the target is false.
bool MonitorBoolVariableCondition::IsMet() const {
    const auto& variable = _inputParameter->BoolVariable;
    return variable && variable->Value() == _targetBoolValue;
}

// Every entry makes a further copy, and the result isn't kept here: entering the state three times
// makes three.
void TemplateInstantiationBehaviour::StateEntry() { Engine::Copy(*_template); }

void Describe(Engine::TypeBuilder<EventChannelTriggerParameter>& type) {
    type.Base<VisualStateMachine::Instance::TriggerParameter>().Field<&EventChannelTriggerParameter::EventChannel>();
}
void Describe(Engine::TypeBuilder<BoolVariableParameter>& type) {
    type.Base<VisualStateMachine::Instance::Parameter>().Field<&BoolVariableParameter::BoolVariable>();
}
// The target value is stored as plain data, while _inputParameter carries the attribute that marks
// a reference to a parameter.
void Describe(Engine::TypeBuilder<MonitorBoolVariableCondition>& type) {
    type.Base<VisualStateMachine::Instance::Condition>()
        .Field<&MonitorBoolVariableCondition::_targetBoolValue>()
        .Field<&MonitorBoolVariableCondition::_inputParameter>(ParameterReferenceAttribute());
}
void Describe(Engine::TypeBuilder<EventRaiseBehaviour>& type) {
    type.Base<VisualStateMachine::Instance::StateBehaviour>().Field<&EventRaiseBehaviour::_eventChannel>();
}
void Describe(Engine::TypeBuilder<TemplateInstantiationBehaviour>& type) {
    type.Base<VisualStateMachine::Instance::StateBehaviour>().Field<&TemplateInstantiationBehaviour::_template>();
}
// As these are constructed at program start, the classes need no mention elsewhere in this file.
static const Engine::Described<EventChannelTriggerParameter> channelParameter;
static const Engine::Described<BoolVariableParameter> variableParameter;
static const Engine::Described<MonitorBoolVariableCondition> variableCondition;
static const Engine::Described<EventRaiseBehaviour> raiser;
static const Engine::Described<TemplateInstantiationBehaviour> instantiation;

}  // namespace QARVO::Common
