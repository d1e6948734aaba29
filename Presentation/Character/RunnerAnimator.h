#pragma once

#include "Engine/Animation/Animator.h"

namespace QARVO::Dunrail {

class AnimationOverrideSet;
class SmoothLayerWeightSetter;

/// The animator of the runner's model. While there is none, what is set is lost.
class RunnerAnimator {
public:
    void Take(Engine::Ref<Engine::Animator> animator);  // may be none
    bool Rest();                                        // false without one
    bool Wake();                                        // false when none rests

    explicit operator bool() const { return static_cast<bool>(_animator); }
    Engine::Animator* operator->() const { return &*_animator; }
    Engine::Animator& operator*() const { return *_animator; }

    // By the names in CharacterAnimatorConstants.
    void SetTrigger(int parameter);
    void SetBool(int parameter, bool value);
    void SetInt(int parameter, int value);
    void SetFloat(int parameter, float value);
    void SetRunSpeed(float speed);
    void Reset();  // all parameters, and back to the first state

    void Override(AnimationOverrideSet& set, bool apply);
    void SetLayerWeight(int layer, float weight, float smoothTime);  // seconds

private:
    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<Engine::Animator> _resting;
    Engine::Ref<Engine::RuntimeAnimatorController> _defaultController;
    Engine::Ref<SmoothLayerWeightSetter> _layerWeightSetter;  // may be none
};

}  // namespace QARVO::Dunrail
