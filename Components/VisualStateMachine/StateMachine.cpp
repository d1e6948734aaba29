/*
 * Runs a built machine. A changed parameter notifies its machine, which asks the current state for
 * the first transition whose conditions all hold and then moves along it. Update gives the current
 * state its turn and then looks for transitions in the same way. Both go through one
 * TransitionLoop, and nothing moves while the machine is disabled. The end of the file describes
 * the types and their fields, by which stored data finds them.
 */
#include "Components/VisualStateMachine/StateMachine.h"

#include "Components/VisualStateMachine/StateMachineException.h"

#include "Foundation/Logging/AppLegacyLoggers.h"

#include <algorithm>

namespace QARVO::Components::VisualStateMachine::Instance {
namespace {

const Core::Logging::Log& Log() { return Dunrail::AppLegacyLoggers::Instance().VisualStateMachine; }

std::string Quoted(std::string_view text) { return "\"" + std::string(text) + "\""; }

}  // namespace

// Before a machine has been set as parent, a change goes unannounced.
void Parameter::NotifyParameterChanged() {
    if (_parentStateMachine)
        _parentStateMachine->NotifyParameterChanged();
}
void TriggerParameter::Set() {
    // Must come before the notification, which may test the conditions at once and would otherwise
    // still see the old value.
    _value = true;
    NotifyParameterChanged();
}

// With no conditions the result is true, so such a transition is taken at the first look.
bool Transition::AreConditionsMet() const {
    return std::all_of(_conditions.begin(), _conditions.end(),
                       [](const auto& condition) { return condition->IsMet(); });
}
// Tells every condition of the transition taken; those of the state's other transitions hear
// nothing.
void Transition::NotifyExecuted() {
    for (const auto& condition : _conditions)
        condition->OnTransitionOccured();
}
Condition* Transition::GetCondition(std::string_view id) const {
    for (const auto& condition : _conditions)
        if (condition->ID() == id)
            return condition.get();
    return nullptr;
}
std::string Transition::ToString() const {
    return (_startState ? _startState->ID() : "") + " -> " + (_endState ? _endState->ID() : "");
}

// List order decides: if the second and third transitions are both ready, the second is taken.
Transition* State::GetValidTransitionOrNull() const {
    for (const auto& transition : _transitions)
        if (transition->AreConditionsMet())
            return transition.get();
    return nullptr;
}
Transition* State::GetTransitionTo(std::string_view targetStateID) const {
    // EndState is used unchecked, because Construct leaves out transitions that have no end.
    for (const auto& transition : _transitions)
        if (transition->EndState()->ID() == targetStateID)
            return transition.get();
    return nullptr;
}
void State::Entry(Transition&) {
    OnEntry();
    for (const auto& behaviour : _behaviours)
        behaviour->StateEntry();
}
// Runs in the same order as Entry, the state's own hook first and then the behaviours from first
// to last, not in reverse.
void State::Exit(Transition&) {
    OnExit();
    for (const auto& behaviour : _behaviours)
        behaviour->StateExit();
}
void State::Update() {
    OnUpdate();
    for (const auto& behaviour : _behaviours)
        behaviour->StateUpdate();
}

void StateMachine::SetEnabled(bool isEnabled) {
    // Set before the hooks run. A parameter that reports a change while being enabled can already
    // move the machine, and one that does so while being disabled can't.
    _isEnabled = isEnabled;
    for (const auto& parameter : _parameters)
        parameter->SetStateMachineEnabled(isEnabled);
    // Reaches the behaviours of all states, not just those of the current one.
    for (const auto& state : _states)
        for (const auto& behaviour : state->GetBehaviours())
            behaviour->SetStateMachineEnabled(isEnabled);
}
void StateMachine::Update() {
    // The second step goes through NotifyParameterChanged, which tests _isEnabled again: if a
    // state's update disables the machine, no transition follows.
    if (_isEnabled)
        _loop.Update([this] { _currentState->Update(); }, [this] { NotifyParameterChanged(); });
}
void StateMachine::NotifyParameterChanged() {
    if (!_isEnabled)
        return;
    // Both functions read _currentState when they are called, so a search after a move looks at
    // the new state's transitions.
    _loop.Check<StateMachineTransitionLoopException>(
        _id, [this] { return _currentState->GetValidTransitionOrNull(); },
        [this](Transition& transition) {
            // The old state is left while it is still current, and the new one is current before
            // its entry hooks run, so hooks that ask for CurrentState get their own state. The
            // conditions are told last, after those hooks.
            _currentState->Exit(transition);
            _currentState = transition.EndState();
            _currentState->Entry(transition);
            transition.NotifyExecuted();
        });
}

State* StateMachine::GetState(std::string_view id) const {
    for (const auto& state : _states)
        if (state->ID() == id)
            return state.get();
    Log().Error("Unable to find state " + Quoted(id) + " in machine " + Quoted(_id) + ".");
    return nullptr;
}
// Searches by the name designers see, not by the id that stored references use. The first of
// several equal names wins.
Parameter* StateMachine::GetParameter(std::string_view name) const {
    for (const auto& parameter : _parameters)
        if (parameter->Name() == name)
            return parameter.get();
    Log().Error("Unable to find parameter " + Quoted(name) + " in machine " + Quoted(_id) + ".");
    return nullptr;
}
// Gives lines such as: State "Idle" in machine "M" does not have type "T".
void StateMachine::LogWrongType(const char* what, std::string_view name, const std::string& type) const {
    Log().Error(what + (" " + Quoted(name)) + " in machine " + Quoted(_id) + " does not have type " + Quoted(type) +
                ".");
}

void Describe(Engine::TypeBuilder<State>&) {}
void Describe(Engine::TypeBuilder<StateBehaviour>&) {}
void Describe(Engine::TypeBuilder<Condition>&) {}
void Describe(Engine::TypeBuilder<Parameter>&) {}
void Describe(Engine::TypeBuilder<TriggerParameter>& type) { type.Base<Parameter>(); }
// The condition's parameter is listed as a field so that Builder can find it by id and point it at
// a parameter of the same machine.
void Describe(Engine::TypeBuilder<TriggerCondition>& type) {
    type.Base<Condition>().Field<&TriggerCondition::_inputParameter>(ParameterReferenceAttribute());
}
// Nothing refers to these objects by name; what they do, they do when they are constructed at
// program start.
static const Engine::Described<State> stateType;
static const Engine::Described<StateBehaviour> stateBehaviour;
static const Engine::Described<Condition> conditionType;
static const Engine::Described<Parameter> parameterType;
static const Engine::Described<TriggerParameter> triggerParameter;
static const Engine::Described<TriggerCondition> triggerCondition;

}  // namespace QARVO::Components::VisualStateMachine::Instance
