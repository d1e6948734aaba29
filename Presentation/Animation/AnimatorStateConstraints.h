#pragma once

#include "Engine/DataObject.h"
#include "Presentation/Animation/AnimationSelectors.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail {

/// The clips that one state of an animator may play, and how often each.
class AnimatorStateConstraints final : public IAnimationConstraintProvider {
public:
    AnimatorStateConstraints() = default;
    explicit AnimatorStateConstraints(std::string state) : _state(std::move(state)) {}

    const std::string& State() const { return _state; }
    void SetState(std::string state) { _state = std::move(state); }
    const std::vector<std::string>& Animations() const override { return _animations; }
    void SetAnimations(std::vector<std::string> animations) { _animations = std::move(animations); }
    std::vector<AnimationConstraint> Constraints() const override;  // without weights of its own: all alike
    void SetConstraints(std::vector<AnimationConstraint> constraints) { _constraints = std::move(constraints); }

private:
    friend void Describe(Engine::TypeBuilder<AnimatorStateConstraints>& type);

    std::string _state;
    std::vector<std::string> _animations;
    std::vector<AnimationConstraint> _constraints;
};

/// How the runner moves on a certain board.
class HoverboardAnimationData final : public Engine::DataObject {
public:
    const std::vector<AnimatorStateConstraints>& States() const { return _stateAnimations; }
    void SetStates(std::vector<AnimatorStateConstraints> states) { _stateAnimations = std::move(states); }
    void RemoveState(const std::string& state);

    void UpdateAnimationConstraints(const std::vector<ConstrainedAnimationSelector*>& selectors) const;
    void UpdateAnimationConstraints(
        ConstrainedAnimationSelector& selector) const;  // whose state isn't here keeps its own

private:
    friend void Describe(Engine::TypeBuilder<HoverboardAnimationData>& type);

    std::vector<AnimatorStateConstraints> _stateAnimations;
};

}  // namespace QARVO::Dunrail
