#pragma once

#include "Components/VisualStateMachine/State.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"

namespace Engine {
class SceneObject;
}

/// What ties designers' state machines to the rest of the game.
namespace QARVO::Common {

namespace VisualStateMachine = Components::VisualStateMachine;

/// Set when its channel is raised, and from then on until a transition uses it.
class EventChannelTriggerParameter final : public VisualStateMachine::Instance::TriggerParameter {
public:
    Engine::Ref<Common::EventChannel> EventChannel;

protected:
    void OnStateMachineEnabled() override;
    void OnStateMachineDisabled() override;

private:
    std::shared_ptr<void> _subscription;  // also tells a raise in progress that we are gone
};

/// Lets the machine look for transitions whenever its variable changes.
class BoolVariableParameter final : public VisualStateMachine::Instance::Parameter {
public:
    Engine::Ref<Common::BoolVariable> BoolVariable;

protected:
    void OnStateMachineEnabled() override;
    void OnStateMachineDisabled() override;

private:
    std::shared_ptr<void> _subscription;
};

/// Holds while a variable has the wanted value.
class MonitorBoolVariableCondition final : public VisualStateMachine::Instance::Condition {
public:
    bool IsMet() const override;
    void OnTransitionOccured() override {}

private:
    friend void Describe(Engine::TypeBuilder<MonitorBoolVariableCondition>& type);

    bool _targetBoolValue = false;
    BoolVariableParameter* _inputParameter = nullptr;
};

/// Raises a channel when its state is entered.
class EventRaiseBehaviour final : public VisualStateMachine::Instance::StateBehaviour {
public:
    void StateEntry() override { _eventChannel->Raise(); }

private:
    friend void Describe(Engine::TypeBuilder<EventRaiseBehaviour>& type);

    Engine::Ref<EventChannel> _eventChannel;
};

/// Puts a copy of a template into the scene when its state is entered. Nothing uses it yet.
class TemplateInstantiationBehaviour final : public VisualStateMachine::Instance::StateBehaviour {
public:
    void StateEntry() override;

private:
    friend void Describe(Engine::TypeBuilder<TemplateInstantiationBehaviour>& type);

    Engine::Ref<Engine::SceneObject> _template;
};

}  // namespace QARVO::Common
