#pragma once

#include "Components/VisualStateMachine/Transition.h"

namespace QARVO::Components::VisualStateMachine::Instance {

/// What happens while a state lasts. Designers attach any number of them to a state.
class StateBehaviour {
public:
    virtual ~StateBehaviour() = default;
    const std::string& UniqueID() const { return _uniqueId; }

    virtual void SetOwner(State* state) { _owner = state; }
    virtual void SetUniqueID(std::string id) { _uniqueId = std::move(id); }
    virtual void SetStateMachineEnabled(bool isEnabled) {
        isEnabled ? OnStateMachineEnabled() : OnStateMachineDisabled();
    }

    virtual void StateEntry() {}
    virtual void StateUpdate() {}
    virtual void StateExit() {}
    virtual void OnStateMachineEnabled() {}
    virtual void OnStateMachineDisabled() {}

protected:
    State* Owner() const { return _owner; }

private:
    std::string _uniqueId;
    State* _owner = nullptr;
};

/// Where a machine can be. The first of its transitions whose conditions hold leads on.
class State {
public:
    virtual ~State() = default;
    const std::string& ID() const { return _id; }  // the name that designers gave it
    const std::vector<std::unique_ptr<StateBehaviour>>& GetBehaviours() const { return _behaviours; }
    template <class T>
    std::vector<T*> GetBehaviours() const {
        std::vector<T*> wanted;
        for (const auto& behaviour : _behaviours)
            if (T* one = dynamic_cast<T*>(behaviour.get()))
                wanted.push_back(one);
        return wanted;
    }

    // While the machine is built and run.
    virtual Transition* GetValidTransitionOrNull() const;
    virtual Transition* GetTransitionTo(std::string_view targetStateID) const;
    virtual void Entry(Transition& transition);
    virtual void Exit(Transition& transition);
    virtual void Update();
    virtual void SetID(std::string id) { _id = std::move(id); }
    virtual void SetTransitions(std::vector<std::unique_ptr<Transition>> transitions) {
        _transitions = std::move(transitions);
    }
    virtual void SetBehaviours(std::vector<std::unique_ptr<StateBehaviour>> behaviours) {
        _behaviours = std::move(behaviours);
    }

protected:
    // Before the behaviours of the state.
    virtual void OnEntry() {}
    virtual void OnExit() {}
    virtual void OnUpdate() {}

private:
    std::string _id;
    std::vector<std::unique_ptr<Transition>> _transitions;
    std::vector<std::unique_ptr<StateBehaviour>> _behaviours;
};

}  // namespace QARVO::Components::VisualStateMachine::Instance
