/*
 * Connects variables to events wired in content. The listeners subscribe on enabling, pass on each
 * change and unsubscribe on disabling, while the conditional components read their variables only
 * when they are called. LocalIntReference gives a tree of objects its own integer by pointing the
 * listeners in it at a new variable. That has to happen before they subscribe, since they pick
 * their variable in OnEnabled.
 */
#include "Foundation/Variables/VariableListeners.h"

#include "Engine/Platform/Log.h"
#include "Engine/World.h"
#include "Foundation/Variables/Variables.h"

namespace QARVO::Common {

void BoolVariableChangeListener::OnEnabled() {
    if (!_variable)
        return;
    _variable->OnChanged.Add({this, &BoolVariableChangeListener::HandleChange});
    // Replays the current value, because OnChanged reports only what happens after the
    // subscription.
    if (_triggerOnEnable)
        HandleChange(_variable->Value());
}
void BoolVariableChangeListener::OnDisabled() {
    // Has to name the same object and method as the Add in OnEnabled, or the subscription would
    // not be matched.
    if (_variable)
        _variable->OnChanged.Remove({this, &BoolVariableChangeListener::HandleChange});
}
void BoolVariableChangeListener::HandleChange(bool value) {
    // The general event goes first, then exactly one of the other two: true raises _onChanged and
    // then _onTrue.
    _onChanged.Raise(value);
    (value ? _onTrue : _onFalse).Raise();
}

template <class VariableKind, class T>
void NumberChangeListener<VariableKind, T>::OnEnabled() {
    if (!_variable)
        return;
    _variable->OnChanged.Add({this, &NumberChangeListener::HandleChange});
    if (_triggerOnEnable)
        HandleChange(_variable->Value());
}
template <class VariableKind, class T>
void NumberChangeListener<VariableKind, T>::OnDisabled() {
    if (_variable)
        _variable->OnChanged.Remove({this, &NumberChangeListener::HandleChange});
}
// Listener is the concrete class being described, while the fields are private to this template,
// so their pointers are taken here.
template <class VariableKind, class T>
template <class Listener>
void NumberChangeListener<VariableKind, T>::DescribeFields(Engine::TypeBuilder<Listener>& type) {
    type.template Base<Engine::Component>()
        .Field("_variable", &NumberChangeListener::_variable)
        .Field("_triggerOnEnable", &NumberChangeListener::_triggerOnEnable)
        .Field("_onChanged", &NumberChangeListener::_onChanged);
}
// The member definitions are in this file, so other files link against these two instantiations.
// Another kind of number needs its own line here.
template class NumberChangeListener<IntVariable, int>;
template class NumberChangeListener<FloatVariable, float>;

void BoolConditionalExpression::Evaluate() {
    // Without a variable neither event is raised; an error is logged instead.
    if (!_variable) {
        Engine::EngineLog().Write(Engine::LogType::Error, {}, "Missing variable reference", this);
        return;
    }
    (_variable->Value() ? _onTrue : _onFalse).Raise();
}

void ConditionalTrigger::Execute() {
    for (const Trigger& trigger : _triggers)
        if (!trigger.Variable || trigger.Variable->Value() == trigger.Value)
            trigger.Action.Raise();
}

// Meant to run once per tree: the listeners found now hold the instance, so a second call would no
// longer match them against _variable. The shared variable's value is not copied over.
void LocalIntReference::Initialize(Engine::SceneObject& root) {
    _instance = Engine::World::Current().CreateData<IntVariable>("");
    for (const auto& listener : root.FindAll<IntVariableChangeListener>(Engine::Scope::ActiveTree))
        if (listener->Variable() == _variable)
            listener->SetVariable(_instance);
}
int LocalIntReference::Value() const {
    // The 0 returned here looks like a stored 0; only the log tells them apart.
    if (!_instance) {
        Engine::LogError("Attempting to access uninitialized LocalVariable");
        return 0;
    }
    return _instance->Value();
}
void LocalIntReference::SetValue(int value) {
    // Goes through IntVariable, so the listeners hear of it only if the number differs.
    if (_instance)
        _instance->SetValue(value);
    else
        Engine::LogError("Attempting to set uninitialized LocalVariable");
}

void Describe(Engine::TypeBuilder<BoolVariableChangeListener>& type) {
    type.Base<Engine::Component>()
        .Field<&BoolVariableChangeListener::_variable>()
        .Field<&BoolVariableChangeListener::_triggerOnEnable>()
        .Field<&BoolVariableChangeListener::_onChanged>()
        .Field<&BoolVariableChangeListener::_onTrue>()
        .Field<&BoolVariableChangeListener::_onFalse>();
}
void Describe(Engine::TypeBuilder<IntVariableChangeListener>& type) { IntVariableChangeListener::DescribeFields(type); }
void Describe(Engine::TypeBuilder<FloatVariableChangeListener>& type) {
    FloatVariableChangeListener::DescribeFields(type);
}
void Describe(Engine::TypeBuilder<BoolConditionalExpression>& type) {
    type.Base<Engine::Component>()
        .Field<&BoolConditionalExpression::_variable>()
        .Field<&BoolConditionalExpression::_onTrue>()
        .Field<&BoolConditionalExpression::_onFalse>()
        .Operation("Evaluate", &BoolConditionalExpression::Evaluate);
}
void Describe(Engine::TypeBuilder<ConditionalTrigger::Trigger>& type) {
    type.Field<&ConditionalTrigger::Trigger::Variable>()
        .Field<&ConditionalTrigger::Trigger::Value>()
        .Field<&ConditionalTrigger::Trigger::Action>();
}
void Describe(Engine::TypeBuilder<ConditionalTrigger>& type) {
    type.Base<Engine::Component>().Field<&ConditionalTrigger::_triggers>().Operation("Execute",
                                                                                     &ConditionalTrigger::Execute);
}
// Only the shared variable is described; the instance is made by Initialize at run time.
void Describe(Engine::TypeBuilder<LocalIntReference>& type) { type.Field<&LocalIntReference::_variable>(); }
static const Engine::Described<BoolVariableChangeListener> boolListener;
static const Engine::Described<IntVariableChangeListener> intListener;
static const Engine::Described<FloatVariableChangeListener> floatListener;
static const Engine::Described<BoolConditionalExpression> boolConditional;
static const Engine::Described<ConditionalTrigger::Trigger> trigger;
static const Engine::Described<ConditionalTrigger> conditionalTrigger;
static const Engine::Described<LocalIntReference> localInt;

}  // namespace QARVO::Common
