#pragma once

#include "Components/VisualStateMachine/Parameter.h"

#include <memory>
#include <vector>

namespace QARVO::Components::VisualStateMachine::Instance {

class State;

/// Something that must hold before a transition is taken.
class Condition {
public:
    virtual ~Condition() = default;
    const std::string& ID() const { return _id; }
    virtual void SetID(std::string id) { _id = std::move(id); }

    virtual bool IsMet() const = 0;
    virtual void OnTransitionOccured() = 0;  // the transition of this condition has been taken

private:
    std::string _id;
};

/// Holds while its trigger is set, and uses the trigger up.
class TriggerCondition : public Condition {
public:
    bool IsMet() const override { return _inputParameter && _inputParameter->Value(); }
    void OnTransitionOccured() override {
        if (_inputParameter)
            _inputParameter->Reset();
    }

private:
    friend void Describe(Engine::TypeBuilder<TriggerCondition>& type);

    TriggerParameter* _inputParameter = nullptr;
};

/// Leads from one state to another once all its conditions hold. Without conditions it always may.
class Transition {
public:
    virtual ~Transition() = default;
    State* StartState() const { return _startState; }
    State* EndState() const { return _endState; }
    int Priority() const { return _priority; }  // kept for editors: the order within the state decides
    bool AreConditionsMet() const;
    virtual std::string ToString() const;  // "Playing -> Paused"

    // While the machine is built and run.
    virtual void NotifyExecuted();
    virtual void SetPriority(int priority) { _priority = priority; }
    virtual void SetStartState(State* state) { _startState = state; }
    virtual void SetEndState(State* state) { _endState = state; }
    virtual void SetConditions(std::vector<std::unique_ptr<Condition>> conditions) {
        _conditions = std::move(conditions);
    }
    virtual Condition* GetCondition(std::string_view id) const;

private:
    std::vector<std::unique_ptr<Condition>> _conditions;
    int _priority = 0;
    State* _startState = nullptr;
    State* _endState = nullptr;
};

}  // namespace QARVO::Components::VisualStateMachine::Instance
