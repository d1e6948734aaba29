/*
 * Passes animator calls on to a runner's model through a reference that may be empty. Take brings
 * in an animator and keeps its controller, which Override later hands on as the default. Rest
 * parks the animator in a second slot, where the setters can't reach it, and Wake brings it back.
 */
#include "Presentation/Character/RunnerAnimator.h"

#include "Engine/SceneObject.h"
#include "Presentation/Animation/AnimationOverrideSet.h"
#include "Presentation/Animation/AnimatorNames.h"

namespace QARVO::Dunrail {

void RunnerAnimator::Take(Engine::Ref<Engine::Animator> animator) {
    _animator = std::move(animator);
    if (!_animator)
        return;
    // Has to be read before Override changes anything, since both of its branches pass this on as
    // the default.
    _defaultController = _animator->Controller();
    _layerWeightSetter = _animator->Object().Find<SmoothLayerWeightSetter>();
}
bool RunnerAnimator::Rest() {
    if (!_animator)
        return false;
    _resting = std::exchange(_animator, {});
    return true;
}
bool RunnerAnimator::Wake() {
    if (!_resting)
        return false;
    _animator = std::exchange(_resting, {});
    return true;
}

void RunnerAnimator::SetTrigger(int parameter) {
    if (_animator)
        _animator->SetTrigger(parameter);
}
void RunnerAnimator::SetBool(int parameter, bool value) {
    if (_animator)
        _animator->SetBool(parameter, value);
}
void RunnerAnimator::SetInt(int parameter, int value) {
    if (_animator)
        _animator->SetInt(parameter, value);
}
void RunnerAnimator::SetFloat(int parameter, float value) {
    if (_animator)
        _animator->SetFloat(parameter, value);
}
void RunnerAnimator::SetRunSpeed(float speed) {
    SetFloat(CharacterAnimatorConstants::ParamFloat_SpeedMultiplier, speed);
}
void RunnerAnimator::Reset() {
    if (!_animator)
        return;
    // Ints and floats keep their values, apart from the run speed set below.
    for (const Engine::AnimatorParameter& parameter : _animator->Parameters()) {
        if (parameter.kind == Engine::AnimatorParameterKind::Trigger)
            _animator->ResetTrigger(parameter.name);
        else if (parameter.kind == Engine::AnimatorParameterKind::Bool)
            _animator->SetBool(parameter.name, false);
    }
    SetRunSpeed(1.0f);
    // Must come after the loop, which resets each trigger and would take this one back.
    SetTrigger(CharacterAnimatorConstants::ParamTrigger_Reset);
}

void RunnerAnimator::Override(AnimationOverrideSet& set, bool apply) {
    if (apply)
        set.ApplyOverride(_animator, _defaultController);
    else
        set.RemoveOverride(_animator, _defaultController);
}
// A setter component on the model's object takes over when there is one. Otherwise the weight
// jumps at once and smoothTime goes unused.
void RunnerAnimator::SetLayerWeight(int layer, float weight, float smoothTime) {
    if (_layerWeightSetter)
        _layerWeightSetter->SetWeight(layer, weight, smoothTime);
    else if (_animator)
        _animator->SetLayerWeight(layer, weight);
}

}  // namespace QARVO::Dunrail
