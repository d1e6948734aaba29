#pragma once

#include "Components/StateMachines/TransitionLoop.h"
#include "Components/VisualStateMachine/State.h"

namespace QARVO::Components::VisualStateMachine::Schematic {
class StateMachineSchematic;
}

namespace QARVO::Components::VisualStateMachine::Instance {

/// A state machine that designers drew. Built by its schematic alone.
///
/// Its holder calls `Evaluate` once, then `Update` each frame; in between, changed parameters move it at
/// once. The first state is never entered, only left. While the machine is disabled nothing moves it, but
/// triggers stay set. Never destroy a machine from one of its own hooks.
class StateMachine {
public:
    const std::string& ID() const { return _id; }
    State& CurrentState() const { return *_currentState; }
    void SetEnabled(bool isEnabled);
    void Evaluate() { NotifyParameterChanged(); }
    void Update();

    // None, and an error line, when there is no such thing.
    State* GetState(std::string_view id) const;
    Parameter* GetParameter(std::string_view name) const;
    template <class T>
    T* GetState(std::string_view id) const {
        return Checked<T>(GetState(id), "State", id);
    }
    template <class T>
    T* GetParameter(std::string_view name) const {
        return Checked<T>(GetParameter(name), "Parameter", name);
    }
    template <class T>
    std::vector<T*> GetBehaviours() const {
        std::vector<T*> all;
        for (const auto& state : _states)
            for (T* behaviour : state->template GetBehaviours<T>())
                all.push_back(behaviour);
        return all;
    }

    void NotifyParameterChanged();  // looks for transitions now, or as soon as that is safe

private:
    friend class Schematic::StateMachineSchematic;
    StateMachine() = default;
    StateMachine(const StateMachine&) = delete;

    template <class T, class Found>
    T* Checked(Found* found, const char* what, std::string_view name) const {
        T* const wanted = dynamic_cast<T*>(found);
        if (found && !wanted)
            LogWrongType(what, name, Engine::Types::Of(typeid(T)).name);
        return wanted;
    }
    void LogWrongType(const char* what, std::string_view name, const std::string& type) const;

    std::string _id;
    std::vector<std::unique_ptr<Parameter>> _parameters;
    std::vector<std::unique_ptr<State>> _states;
    State _placeholder;  // where a machine without an initial state stays
    State* _currentState = &_placeholder;
    StateMachines::TransitionLoop _loop;
    bool _isEnabled = false;
};

}  // namespace QARVO::Components::VisualStateMachine::Instance
