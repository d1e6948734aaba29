#pragma once

#include "Engine/Animation/Animator.h"

/// Behaviours for states of animator controllers that let a figure vary what it does.
namespace QARVO::Common {

/// Ends what the left state still blends, so that the next pose stands at once. Nothing uses it yet.
class FinalizeBehaviour final : public Engine::AnimatorBehaviour {
public:
    void OnStateExit(Engine::Animator& animator, const Engine::AnimatorStateInfo&, int) override {
        animator.Advance(0.00001f);
    }
};

/// Draws a new number again and again while its state lasts, first after one cooldown. Nothing uses it yet.
class SetLoopRandomIntParameterBehaviour final : public Engine::AnimatorBehaviour {
public:
    void OnStateUpdate(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;

private:
    friend void Describe(Engine::TypeBuilder<SetLoopRandomIntParameterBehaviour>& type);

    // Set in content.
    std::string _parameterName;
    int _minimum = 0;
    int _maximum = 1;        // both may be drawn
    float _cooldown = 3.0f;  // seconds

    float _timer = 0.0f;
};

/// Draws a number when its machine is entered, and another when it is left. Nothing uses it yet.
class SetRandomFloatParameterBehaviour final : public Engine::AnimatorBehaviour {
public:
    void OnStateMachineEnter(Engine::Animator& animator) override { Draw(animator); }
    void OnStateExit(Engine::Animator& animator, const Engine::AnimatorStateInfo&, int) override { Draw(animator); }

private:
    friend void Describe(Engine::TypeBuilder<SetRandomFloatParameterBehaviour>& type);
    void Draw(Engine::Animator& animator) const;

    // Set in content.
    std::string _parameterName;
    float _minimum = 0.0f;
    float _maximum = 1.0f;
};

/// Draws a number when its machine is entered, and so decides which state comes first. Nothing uses it yet: machines
/// have an AnimatorRandomizer.
class SetRandomIntParameterBehaviour final : public Engine::AnimatorBehaviour {
public:
    void OnStateMachineEnter(Engine::Animator& animator) override;

private:
    friend void Describe(Engine::TypeBuilder<SetRandomIntParameterBehaviour>& type);

    // Set in content.
    std::string _parameterName;
    int _minimum = 0;
    int _maximum = 1;  // both may be drawn
};

}  // namespace QARVO::Common
