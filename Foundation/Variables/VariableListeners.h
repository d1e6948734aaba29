#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

#include <vector>

namespace QARVO::Common {

class BoolVariable;
class FloatVariable;
class IntVariable;

/// Turns changes of a variable into calls that content wired, while it is enabled. Nothing uses it yet.
class BoolVariableChangeListener final : public Engine::Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<BoolVariableChangeListener>& type);
    void HandleChange(bool value);

    // Set in content.
    Engine::Ref<BoolVariable> _variable;
    bool _triggerOnEnable = true;  // also for the value that is there already
    Engine::Event<bool> _onChanged;
    Engine::Event<> _onTrue;
    Engine::Event<> _onFalse;
};

/// The same for numbers. Another variable takes effect when the listener is next enabled.
template <class VariableKind, class T>
class NumberChangeListener : public Engine::Component {
public:
    const Engine::Ref<VariableKind>& Variable() const { return _variable; }
    void SetVariable(Engine::Ref<VariableKind> variable) { _variable = std::move(variable); }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    template <class Listener>
    static void DescribeFields(Engine::TypeBuilder<Listener>& type);

private:
    void HandleChange(T value) { _onChanged.Raise(value); }

    // Set in content.
    Engine::Ref<VariableKind> _variable;
    bool _triggerOnEnable = true;
    Engine::Event<T> _onChanged;
};
/// Nothing uses it yet.
class IntVariableChangeListener final : public NumberChangeListener<IntVariable, int> {
    friend void Describe(Engine::TypeBuilder<IntVariableChangeListener>& type);
};
/// Nothing uses it yet.
class FloatVariableChangeListener final : public NumberChangeListener<FloatVariable, float> {
    friend void Describe(Engine::TypeBuilder<FloatVariableChangeListener>& type);
};

/// Asked by an event, calls one of two lists. Nothing uses it yet.
class BoolConditionalExpression final : public Engine::Component {
public:
    void Evaluate();

private:
    friend void Describe(Engine::TypeBuilder<BoolConditionalExpression>& type);

    // Set in content.
    Engine::Ref<BoolVariable> _variable;
    Engine::Event<> _onTrue;
    Engine::Event<> _onFalse;
};

/// Asked by an event, calls every list whose variable has the wanted value, or that has no variable.
/// Nothing uses it yet.
class ConditionalTrigger final : public Engine::Component {
public:
    struct Trigger {
        Engine::Ref<BoolVariable> Variable;
        bool Value = false;
        Engine::Event<> Action;
    };

    void Execute();

private:
    friend void Describe(Engine::TypeBuilder<ConditionalTrigger>& type);

    std::vector<Trigger> _triggers;  // set in content
};

/// A counter of its own for each copy of a template, which the copy's listeners follow in place of the shared one.
/// Nothing uses it yet.
class LocalIntReference {
public:
    void Initialize(Engine::SceneObject& root);  // before the listeners below it are enabled
    int Value() const;
    void SetValue(int value);

private:
    friend void Describe(Engine::TypeBuilder<LocalIntReference>& type);

    Engine::Ref<IntVariable> _variable;  // set in content: the one that is replaced
    Engine::Ref<IntVariable> _instance;
};

}  // namespace QARVO::Common
