#pragma once

#include "Presentation/Animation/AnimatorStateBehaviours.h"

class QarvoRandom;

namespace QARVO::Dunrail {

/// A clip that may be chosen, and how often.
struct AnimationConstraint {
    std::string Clip;
    int Weight = 1;
};

/// Somebody who knows which clips a state may show now, such as the board that is ridden.
struct IAnimationConstraintProvider {
    virtual const std::vector<std::string>& Animations() const = 0;
    virtual std::vector<AnimationConstraint> Constraints() const = 0;

protected:
    ~IAnimationConstraintProvider() = default;
};

/// Chooses which variant its state shows, by setting a parameter of the animator.
class BaseAnimatorRandomizer : public Engine::AnimatorBehaviour {
public:
    void SetRandom(std::shared_ptr<QarvoRandom> random) { _random = std::move(random); }
    virtual void SetParameter(Engine::Animator& animator);
    virtual void Reset(Engine::Animator& animator);
    int GetRandomAnimation();

    static Engine::AnimatorParameterKind GetParameterType(const Engine::Animator& animator, std::string_view name);
    static void SetNumber(Engine::Animator& animator, const std::string& parameter, int value);

protected:
    virtual int GetRandomAnimation(QarvoRandom* random) = 0;

private:
    friend void Describe(Engine::TypeBuilder<BaseAnimatorRandomizer>& type);

    std::string _selectionParameter;
    bool _autoGenerateRandom = true;
    std::shared_ptr<QarvoRandom> _random;
};

/// Chooses evenly among a number of variants.
class AnimatorRandomizer final : public BaseAnimatorRandomizer {
public:
    void OnStateEnter(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;
    void OnStateMachineEnter(Engine::Animator& animator) override;

protected:
    using BaseAnimatorRandomizer::GetRandomAnimation;
    int GetRandomAnimation(QarvoRandom* random) override;

private:
    friend void Describe(Engine::TypeBuilder<AnimatorRandomizer>& type);

    int _options = 0;
    ParameterSetMode _mode = ParameterSetMode::OnStateMachineEnter;
};

/// Chooses among its clips, or among those that a provider allows, in proportion to their weights.
class ConstrainedAnimationSelector final : public BaseAnimatorRandomizer {
public:
    const std::string& State() const { return _state; }
    void UpdateAnimationConstraints(const IAnimationConstraintProvider* provider);

    void Reset(Engine::Animator& animator) override;
    void OnStateEnter(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;

protected:
    using BaseAnimatorRandomizer::GetRandomAnimation;
    int GetRandomAnimation(QarvoRandom* random) override;

private:
    friend void Describe(Engine::TypeBuilder<ConstrainedAnimationSelector>& type);

    std::vector<Engine::Ref<Engine::AnimationClip>> _animations;  // by the value of the parameter
    std::string _state;
    Engine::Event<> _onAnimationSelected;
    bool _defaultToFirst = false;

    std::optional<std::vector<AnimationConstraint>> _constraints;  // none: any of its clips
};

/// Shows the variant that a shared variable names. Nothing uses it yet.
class VariableAnimationSelector final : public Engine::AnimatorBehaviour {
public:
    void SetParameter(Engine::Animator& animator) const;
    void OnStateEnter(Engine::Animator& animator, const Engine::AnimatorStateInfo& state, int layer) override;

private:
    friend void Describe(Engine::TypeBuilder<VariableAnimationSelector>& type);

    std::string _selectionParameter;
    Engine::Ref<Common::IntVariable> _variable;
};

}  // namespace QARVO::Dunrail
