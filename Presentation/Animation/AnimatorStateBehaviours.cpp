/*
 * Reacts to the messages an animator sends as its states begin, run and end, and answers by
 * raising channels, setting a shared flag or writing parameters back to the animator. Most of the
 * behaviours first check their mode or message and the layer, then hand over to one small method
 * that does the work. The two timed ones compare the state's normalized time with a moment and
 * remember in _triggered that they have gone off, so the order of enter, update and exit matters
 * to them. The Describe functions list the fields and operations of each type for the engine's
 * type system.
 */
#include "Presentation/Animation/AnimatorStateBehaviours.h"

#include "Engine/Random.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"

namespace QARVO::Dunrail {

using Engine::Animator;
using Engine::AnimatorConditionMode;
using Engine::AnimatorParameterKind;
using Engine::AnimatorStateInfo;

// Conditions

bool AnimatorParameterCondition::IsTrue(const Animator& animator) const {
    // Searches by name, because the kind of the parameter decides how it is read and which
    // overload compares it.
    for (const Engine::AnimatorParameter& parameter : animator.Parameters()) {
        if (parameter.name != _parameterName)
            continue;
        switch (parameter.kind) {
            case AnimatorParameterKind::Int:
            case AnimatorParameterKind::Float:
                // Int and Float both go through GetFloat, so that one numeric overload serves
                // them. The type of the argument picks the overload: a float here, a bool in the
                // next case.
                return IsTrue(animator.GetFloat(_parameterName));
            case AnimatorParameterKind::Bool:
                return IsTrue(animator.GetBool(_parameterName));
            case AnimatorParameterKind::Trigger:
                // A trigger counts as false whatever the condition is, even IfNot.
                return false;
        }
    }
    return false;
}

// For numbers only the four comparing modes mean anything; If and IfNot fall to the default and
// give false. Greater and Less are strict: with _value 3 and Greater, 3 is false and 3.5 is true.
bool AnimatorParameterCondition::IsTrue(float value) const {
    switch (_condition) {
        case AnimatorConditionMode::Greater:
            return value > _value;
        case AnimatorConditionMode::Less:
            return value < _value;
        case AnimatorConditionMode::Equals:
            // Compared with a tolerance, since exact equality of floats would fail on rounding.
            return Engine::Approximately(value, _value);
        case AnimatorConditionMode::NotEqual:
            return !Engine::Approximately(value, _value);
        default:
            return false;
    }
}

// For flags only If and IfNot mean anything, and _value is not looked at. A comparing mode such as
// Equals gives false for both states of the flag.
bool AnimatorParameterCondition::IsTrue(bool value) const {
    return (_condition == AnimatorConditionMode::If && value) || (_condition == AnimatorConditionMode::IfNot && !value);
}

void Describe(Engine::TypeBuilder<AnimatorParameterCondition>& type) {
    type.Field<&AnimatorParameterCondition::_parameterName>()
        .Field<&AnimatorParameterCondition::_condition>()
        .Field<&AnimatorParameterCondition::_value>();
}
static const Engine::Described<AnimatorParameterCondition> parameterCondition;

void Describe(Engine::TypeBuilder<AnimatorTimeEventInfo>& type) { type.Field<&AnimatorTimeEventInfo::Time>(); }
void Describe(Engine::TypeBuilder<AnimatorTimeBoolEventInfo>& type) {
    type.Base<AnimatorTimeEventInfo>().Field<&AnimatorTimeBoolEventInfo::State>();
}
static const Engine::Described<AnimatorTimeEventInfo> timeEventInfo;
static const Engine::Described<AnimatorTimeBoolEventInfo> timeBoolEventInfo;

// StateLifetimeEvents

void StateLifetimeEvents::OnStateEnter(Animator& animator, const AnimatorStateInfo&, int layer) {
    if (AnimatorStateUtility::IsLayerActive(animator, layer))
        Raise(_onStateEnter);
}

void StateLifetimeEvents::OnStateExit(Animator& animator, const AnimatorStateInfo&, int layer) {
    if (AnimatorStateUtility::IsLayerActive(animator, layer))
        Raise(_onStateExit);
}

void Describe(Engine::TypeBuilder<StateLifetimeEvents>& type) {
    type.Base<Engine::AnimatorBehaviour>()
        .Field<&StateLifetimeEvents::_onStateEnter>()
        .Field<&StateLifetimeEvents::_onStateExit>();
}
static const Engine::Described<StateLifetimeEvents> stateLifetimeEvents;

// ConditionalParameterModifier

void ConditionalParameterModifier::CheckCondition(Animator& animator) const {
    // Writes the result either way, so a condition that no longer holds also clears the flag.
    animator.SetBool(_targetParameter, _condition.IsTrue(animator));
}

void ConditionalParameterModifier::OnStateEnter(Animator& animator, const AnimatorStateInfo&, int layer) {
    if (_mode == ParameterSetMode::OnStateEnter && animator.LayerWeight(layer) > 0.0f)
        CheckCondition(animator);
}

void ConditionalParameterModifier::OnStateExit(Animator& animator, const AnimatorStateInfo&, int layer) {
    if (_mode == ParameterSetMode::OnStateExit && animator.LayerWeight(layer) > 0.0f)
        CheckCondition(animator);
}

// This message carries no layer, so the mode alone decides.
void ConditionalParameterModifier::OnStateMachineEnter(Animator& animator) {
    if (_mode == ParameterSetMode::OnStateMachineEnter)
        CheckCondition(animator);
}

void Describe(Engine::TypeBuilder<ConditionalParameterModifier>& type) {
    type.Base<Engine::AnimatorBehaviour>()
        .Field<&ConditionalParameterModifier::_condition>()
        .Field<&ConditionalParameterModifier::_targetParameter>()
        .Field<&ConditionalParameterModifier::_mode>();
}
static const Engine::Described<ConditionalParameterModifier> conditionalParameterModifier;

// AnimatorBoolSetter

void AnimatorBoolSetter::Set(StateMachineMessage message, const Animator& animator, int layer) const {
    // Both messages come through here, and only the one chosen in _message passes.
    if (_message == message && AnimatorStateUtility::IsLayerActive(animator, layer))
        _variable->SetValue(_value);
}

void AnimatorBoolSetter::OnStateEnter(Animator& animator, const AnimatorStateInfo&, int layer) {
    Set(StateMachineMessage::OnStateEnter, animator, layer);
}

void AnimatorBoolSetter::OnStateExit(Animator& animator, const AnimatorStateInfo&, int layer) {
    Set(StateMachineMessage::OnStateExit, animator, layer);
}

void Describe(Engine::TypeBuilder<AnimatorBoolSetter>& type) {
    type.Base<Engine::AnimatorBehaviour>()
        .Field<&AnimatorBoolSetter::_message>()
        .Field<&AnimatorBoolSetter::_variable>()
        .Field<&AnimatorBoolSetter::_value>();
}
static const Engine::Described<AnimatorBoolSetter> animatorBoolSetter;

// AnimatorStateTimeEvent

void AnimatorStateTimeEvent::TriggerEvent() {
    // Marked before raising, so that a listener whose reaction leads back to this behaviour finds
    // the moment already dealt with.
    _triggered = true;
    Raise(_eventChannel);
}

void AnimatorStateTimeEvent::OnStateUpdate(Animator& animator, const AnimatorStateInfo& state, int layer) {
    if (!AnimatorStateUtility::IsLayerActive(animator, layer))
        return;
    // Time below the moment means a new play, so the event is armed again. With _triggerTime 0.5,
    // an update at 0.2 arms it, one at 0.5 raises it and one at 0.8 does nothing; entering anew at
    // 0.1 arms it once more. While the layer is in transition the mark is left as it is.
    const bool hasBegunAgain = state.normalizedTime < _triggerTime && !animator.IsInTransition(layer);
    if (hasBegunAgain)
        _triggered = false;
    // At or past the moment, not exactly on it, because updates come in steps: time may go from
    // 0.48 to 0.53 and never be 0.5.
    if (!_triggered && state.normalizedTime >= _triggerTime)
        TriggerEvent();
}

void AnimatorStateTimeEvent::OnStateExit(Animator& animator, const AnimatorStateInfo&, int layer) {
    // Covers a state left before its moment: with _triggerTime 0.5 and an exit at 0.3, the event
    // is raised now. If it was already raised, _triggered keeps it from being raised twice.
    if (_triggerOnEarlyExit && !_triggered && AnimatorStateUtility::IsLayerActive(animator, layer))
        TriggerEvent();
}

// TriggerEvent is also described as an operation under that name, so the text has to stay as it is
// for whatever refers to it by name. _triggered is left out, being worked out while playing.
void Describe(Engine::TypeBuilder<AnimatorStateTimeEvent>& type) {
    type.Base<Engine::AnimatorBehaviour>()
        .Field<&AnimatorStateTimeEvent::_eventChannel>()
        .Field<&AnimatorStateTimeEvent::_triggerTime>()
        .Field<&AnimatorStateTimeEvent::_triggerOnEarlyExit>()
        .Operation("TriggerEvent", &AnimatorStateTimeEvent::TriggerEvent);
}
static const Engine::Described<AnimatorStateTimeEvent> animatorStateTimeEvent;

// WaitAndTrigger

void WaitAndTrigger::SetWaitTime(Animator&) {
    // Draws a new wait in the unit of normalizedTime, so limits of 0.5 and 1.5 mean between half a
    // play and one and a half. Clearing _triggered belongs with it, or the new wait would never be
    // acted on.
    _waitTime = Engine::Random::Range(_minWaitTime, _maxWaitTime);
    _triggered = false;
}

void WaitAndTrigger::OnStateEnter(Animator& animator, const AnimatorStateInfo&, int) {
    if (_mode == ParameterSetMode::OnStateEnter)
        SetWaitTime(animator);
}

void WaitAndTrigger::OnStateUpdate(Animator& animator, const AnimatorStateInfo& state, int) {
    // Strictly later than the wait: with _waitTime 0 the trigger is set at the first update whose
    // time is above 0. Afterwards _triggered keeps later updates from setting it again.
    if (_triggered || state.normalizedTime <= _waitTime)
        return;
    _triggered = true;
    animator.SetTrigger(_triggerName);
}

// In this mode a wait is drawn per entry of the state machine and not per state, so the trigger is
// set at most once until the machine is entered again, unless SetWaitTime is called from
// elsewhere.
void WaitAndTrigger::OnStateMachineEnter(Animator& animator) {
    if (_mode == ParameterSetMode::OnStateMachineEnter)
        SetWaitTime(animator);
}

void Describe(Engine::TypeBuilder<WaitAndTrigger>& type) {
    type.Base<Engine::AnimatorBehaviour>()
        .Field<&WaitAndTrigger::_minWaitTime>()
        .Field<&WaitAndTrigger::_maxWaitTime>()
        .Field<&WaitAndTrigger::_triggerName>()
        .Field<&WaitAndTrigger::_mode>();
}
static const Engine::Described<WaitAndTrigger> waitAndTrigger;

}  // namespace QARVO::Dunrail
