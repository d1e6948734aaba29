#pragma once

#include "Components/StateMachines/TransitionLoop.h"

#include "Engine/Event.h"
#include "Engine/Platform/Exception.h"

#include <memory>
#include <string>
#include <vector>

/// Small state machines that code puts together.
namespace QARVO::Components::StateMachines {

class State;
class StateMachine;

/// One check took more than a hundred transitions: they lead in a circle.
class StateMachineTransitionLoopException final : public Engine::Exception {
    using Exception::Exception;
};

/// What a transition waits for. The transition that it lets through uses it up.
class Trigger {
public:
    const std::string Name;
    StateMachine& ParentStateMachine;

    bool IsSet() const { return _isSet; }
    void Set() { Change(true); }
    void Reset() { Change(false); }

private:
    friend class StateMachine;
    Trigger(StateMachine& machine, std::string name) : Name(std::move(name)), ParentStateMachine(machine) {}
    void Change(bool isSet);

    bool _isSet = false;
};

/// Leads to another state once all its triggers are set. Without triggers it always may.
class Transition {
public:
    Transition(State& startState, State& endState, std::string name, int priority)
        : Name(std::move(name)), StartState(startState), EndState(endState), Priority(priority) {}

    const std::string Name;
    State& StartState;
    State& EndState;
    const int Priority;  // the lowest is tried first

    Transition& RequireTrigger(Trigger* trigger);  // itself, so that calls chain
    bool CheckIfValid() const;
    int RequiredTriggerCount() const { return static_cast<int>(_requiredTriggers.size()); }
    Trigger* GetRequiredTrigger(int index) const;  // none outside the list
    bool HasTrigger(const Trigger& trigger) const;

private:
    std::vector<Trigger*> _requiredTriggers;
};

class State {
public:
    State(StateMachine& parentStateMachine, std::string name)
        : Name(std::move(name)), ParentStateMachine(parentStateMachine) {}
    virtual ~State() = default;

    const std::string Name;
    StateMachine& ParentStateMachine;

    /// None, and an error line, when there is no target or it belongs to another machine.
    Transition* AddTransition(State* targetState, std::string name = "Unnamed Transition", int priority = 0);
    Transition* AddTransition(State* targetState, int priority) {
        return AddTransition(targetState, "Unnamed Transition", priority);
    }
    bool HasTrigger(const Trigger& trigger) const;

protected:
    friend class StateMachine;
    virtual void Entry(Transition&) {}
    virtual void Exit(Transition&) {}
    virtual void Update() {}

private:
    Transition* GetValidTransitionOrNull() const;

    std::vector<std::unique_ptr<Transition>> _transitions;  // in the order in which they are tried
};

/// A state whose hooks are listeners.
class SimpleState final : public State {
public:
    using State::State;
    Engine::Signal<Transition&> OnEntry;
    Engine::Signal<Transition&> OnExit;
    Engine::Signal<> OnUpdate;

protected:
    void Entry(Transition& transition) override { OnEntry.Raise(transition); }
    void Exit(Transition& transition) override { OnExit.Raise(transition); }
    void Update() override { OnUpdate.Raise(); }
};

/// Owns its states and triggers. It begins in a state of its own, which is never entered, only left.
class StateMachine {
public:
    explicit StateMachine(std::string name);
    virtual ~StateMachine();
    StateMachine(const StateMachine&) = delete;

    const std::string Name;
    State& InitialState() const { return *_states.front(); }

    template <class S = SimpleState>
    S& AddState(std::string name) {
        auto state = std::make_unique<S>(*this, std::move(name));
        S& added = *state;
        _states.push_back(std::move(state));
        return added;
    }
    Trigger& AddTrigger(std::string name);

    State& CurrentState() const { return *_currentState; }
    void Update();
    void Evaluate();  // looks for transitions now, or as soon as that is safe

private:
    std::vector<std::unique_ptr<State>> _states;
    std::vector<std::unique_ptr<Trigger>> _triggers;
    State* _currentState;
    TransitionLoop _loop;
};

}  // namespace QARVO::Components::StateMachines
