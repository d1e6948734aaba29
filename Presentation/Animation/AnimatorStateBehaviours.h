#pragma once

#include "Engine/Animation/Animator.h"
#include "Engine/Event.h"
#include "Engine/Ref.h"

namespace QARVO::Common {
class BoolVariable;
class EventChannel;
class IntVariable;
}  // namespace QARVO::Common

/// What designers attach to the states of animators, so that movements tell the game of themselves and choose
/// their own variants. On a layer without weight they keep still.
namespace QARVO::Dunrail {

struct AnimatorStateUtility {
    static bool IsLayerActive(const Engine::Animator& animator, int layerIndex) {
        return layerIndex == 0 || animator.LayerWeight(layerIndex) > 0.0f;
    }
};

/// A moment of a state or clip, in plays: 0 start, 1 end.
struct AnimatorTimeEventInfo {
    float Time = 0.0f;
};
struct AnimatorTimeBoolEventInfo : AnimatorTimeEventInfo {
    bool State = false;  // from then on
};

enum class ParameterSetMode { OnStateMachineEnter, OnStateEnter, OnStateExit };
enum class StateMachineMessage { OnStateEnter, OnStateExit };

/// Compares a parameter of an animator with a value.
class AnimatorParameterCondition {
public:
    bool IsTrue(const Engine::Animator& animator) const;  // false when there is no such parameter
    bool IsTrue(float value) const;
    bool IsTrue(bool value) const;

private:
    friend void Describe(Engine::TypeBuilder<AnimatorParameterCondition>& type);

    std::string _parameterName;
    Engine::AnimatorConditionMode _condition = Engine::AnimatorConditionMode::If;
    float _value = 0.0f;
};

/// Raises a channel when its state begins, and another when it ends.
class StateLifetimeEvents final : public Engine::AnimatorBehaviour {
public:
    void OnStateEnter(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;
    void OnStateExit(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;

private:
    friend void Describe(Engine::TypeBuilder<StateLifetimeEvents>& type);

    Engine::Ref<Common::EventChannel> _onStateEnter;
    Engine::Ref<Common::EventChannel> _onStateExit;
};

/// Sets a flag of the animator to whether a condition holds.
class ConditionalParameterModifier final : public Engine::AnimatorBehaviour {
public:
    void CheckCondition(Engine::Animator& animator) const;

    void OnStateEnter(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;
    void OnStateExit(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;
    void OnStateMachineEnter(Engine::Animator& animator) override;

private:
    friend void Describe(Engine::TypeBuilder<ConditionalParameterModifier>& type);

    AnimatorParameterCondition _condition;
    std::string _targetParameter;
    ParameterSetMode _mode = ParameterSetMode::OnStateExit;
};

/// Gives a shared flag a value when its state begins or ends. Nothing uses it yet.
class AnimatorBoolSetter final : public Engine::AnimatorBehaviour {
public:
    void OnStateEnter(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;
    void OnStateExit(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;

private:
    friend void Describe(Engine::TypeBuilder<AnimatorBoolSetter>& type);
    void Set(StateMachineMessage message, const Engine::Animator& animator, int layer) const;

    StateMachineMessage _message = StateMachineMessage::OnStateEnter;
    Engine::Ref<Common::BoolVariable> _variable;
    bool _value = false;
};

/// Raises a channel once for each time its state is played, at a moment of it.
class AnimatorStateTimeEvent final : public Engine::AnimatorBehaviour {
public:
    void TriggerEvent();

    void OnStateUpdate(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;
    void OnStateExit(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;

private:
    friend void Describe(Engine::TypeBuilder<AnimatorStateTimeEvent>& type);

    Engine::Ref<Common::EventChannel> _eventChannel;
    float _triggerTime = 0.0f;        // 1 is one play of the state
    bool _triggerOnEarlyExit = true;  // a state that is cut short still tells of itself
    bool _triggered = false;
};

/// Sets a trigger of the animator after a random part of its state. Nothing uses it yet.
class WaitAndTrigger final : public Engine::AnimatorBehaviour {
public:
    void SetWaitTime(Engine::Animator& animator);

    void OnStateEnter(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;
    void OnStateUpdate(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;
    void OnStateMachineEnter(Engine::Animator& animator) override;

private:
    friend void Describe(Engine::TypeBuilder<WaitAndTrigger>& type);

    float _minWaitTime = 0.0f;  // 1 is one play of the state
    float _maxWaitTime = 0.0f;
    std::string _triggerName;
    ParameterSetMode _mode = ParameterSetMode::OnStateEnter;

    float _waitTime = 0.0f;
    bool _triggered = false;
};

}  // namespace QARVO::Dunrail
