#pragma once

#include "Engine/Animation/Animator.h"
#include "Foundation/Math/SmoothValues.h"

#include <vector>

namespace QARVO::Dunrail {

/// Eases the weights of its animator's layers instead of switching them.
class SmoothLayerWeightSetter final : public Engine::Component {
public:
    void SetWeight(int layerIndex, float weight) { SetWeight(layerIndex, weight, _smoothTime); }
    void SetWeight(int layerIndex, float weight, float duration);

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<SmoothLayerWeightSetter>& type);
    struct Weight {
        int layer;
        SmoothFloat value;
    };

    // Set in content.
    float _smoothTime = 0.1f;         // seconds
    float _snappingThreshold = 0.1f;  // nearer than this a weight jumps to its target

    std::vector<Weight> _weights;  // on their way
    Engine::Ref<Engine::Animator> _animator;
};

enum class AnimationOverrideMode { None, OverrideController, SetLayerWeight };

/// How a character moves differently while a power lasts: other clips, or a layer over all others.
class AnimationOverrideSet {
public:
    void ApplyOverride(const Engine::Ref<Engine::Animator>& animator,
                       const Engine::Ref<Engine::RuntimeAnimatorController>& /*defaultController*/) {
        Override(animator, _overrideController, 1.0f);
    }
    void RemoveOverride(const Engine::Ref<Engine::Animator>& animator,
                        const Engine::Ref<Engine::RuntimeAnimatorController>& defaultController) {
        Override(animator, defaultController, 0.0f);
    }
    bool IsApplied(const Engine::Animator& animator) const;

    /// Keeps the present state and its time, on every layer that has the state.
    static void SetAnimatorController(const Engine::Ref<Engine::Animator>& animator,
                                      const Engine::Ref<Engine::RuntimeAnimatorController>& controller);

private:
    friend void Describe(Engine::TypeBuilder<AnimationOverrideSet>& type);
    void Override(const Engine::Ref<Engine::Animator>& animator,
                  const Engine::Ref<Engine::RuntimeAnimatorController>& controller, float weight);

    // Set in content.
    AnimationOverrideMode _overrideMode = AnimationOverrideMode::None;
    Engine::Ref<Engine::RuntimeAnimatorController> _overrideController;
    int _layerIndex = 0;

    Engine::Ref<SmoothLayerWeightSetter> _layerSetter;  // on the animator's object
};

}  // namespace QARVO::Dunrail
