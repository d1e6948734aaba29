#pragma once

#include "Engine/Types.h"

#include <string>

namespace QARVO::Components::VisualStateMachine::Instance {

class StateMachine;

/// The field holds one of the machine's own parameters, which a schematic names by its id.
struct ParameterReferenceAttribute final : Engine::Marker {};

/// What the conditions of a machine look at. Whoever changes one lets the machine look for transitions.
class Parameter {
public:
    virtual ~Parameter() = default;
    const std::string& Name() const { return _name; }  // by which code finds it
    const std::string& ID() const { return _id; }      // by which conditions and behaviours refer to it

    // While the machine is built and run.
    virtual void SetName(std::string name) { _name = std::move(name); }
    virtual void SetID(std::string id) { _id = std::move(id); }
    virtual void SetParentStateMachine(StateMachine& machine) { _parentStateMachine = &machine; }
    virtual void SetStateMachineEnabled(bool isEnabled) {
        isEnabled ? OnStateMachineEnabled() : OnStateMachineDisabled();
    }

protected:
    virtual void OnStateMachineEnabled() {}   // subscribe to what the value follows
    virtual void OnStateMachineDisabled() {}  // and unsubscribe
    void NotifyParameterChanged();

private:
    std::string _name;
    std::string _id;
    StateMachine* _parentStateMachine = nullptr;
};

/// Stays set until a transition that requires it is taken.
class TriggerParameter : public Parameter {
public:
    bool Value() const { return _value; }
    void Set();
    void Reset() { _value = false; }

private:
    bool _value = false;
};

}  // namespace QARVO::Components::VisualStateMachine::Instance
