/*
 * Switches a character's animation to an override and back, either by exchanging the animator's
 * controller or by changing a layer's weight. AnimationOverrideSet picks the way by its mode. For
 * a layer it hands the weight to a SmoothLayerWeightSetter on the animator's object if there is
 * one, which then eases it frame by frame, and otherwise sets it at once.
 */
#include "Presentation/Animation/AnimationOverrideSet.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"

#include <algorithm>
#include <cmath>

namespace QARVO::Dunrail {

void SmoothLayerWeightSetter::OnCreated() { _animator = Object().Find<Engine::Animator>(); }

void SmoothLayerWeightSetter::SetWeight(int layerIndex, float weight, float duration) {
    // At most one entry per layer: a new request for a moving layer redirects that entry, so two
    // targets never pull at the same weight.
    auto known = std::find_if(_weights.begin(), _weights.end(),
                              [layerIndex](const Weight& each) { return each.layer == layerIndex; });
    // A layer that was at rest starts from its present weight, so the easing begins without a
    // jump.
    if (known == _weights.end())
        known = _weights.insert(known, {layerIndex, SmoothFloat(_animator->LayerWeight(layerIndex))});
    known->value.Target = weight;
    known->value.Duration = duration;
}

void SmoothLayerWeightSetter::OnUpdate() {
    // The predicate does the frame's work as well: it moves each weight and returns true for those
    // that have arrived, which removes them. A layer at rest therefore costs nothing and can be
    // set freely by others.
    std::erase_if(_weights, [this](Weight& each) {
        each.value.Value = _animator->LayerWeight(each.layer);  // others may have set it
        // With a threshold of 0.1 and a target of 1, a weight of 0.93 is set to exactly 1 and its
        // entry goes; at 0.85 it is eased on.
        const bool isThere = std::abs(each.value.Value - each.value.Target) < _snappingThreshold;
        if (!isThere)
            each.value.Update();
        _animator->SetLayerWeight(each.layer, isThere ? each.value.Target : each.value.Value);
        return isThere;
    });
}

void AnimationOverrideSet::Override(const Engine::Ref<Engine::Animator>& animator,
                                    const Engine::Ref<Engine::RuntimeAnimatorController>& controller, float weight) {
    // Each mode uses one argument and ignores the other: the controller here, the weight below.
    if (_overrideMode == AnimationOverrideMode::OverrideController)
        return SetAnimatorController(animator, controller);
    if (_overrideMode != AnimationOverrideMode::SetLayerWeight || !animator)
        return;
    // This lies in a shared data object, and the animator may be another one than last time.
    if (!_layerSetter || &_layerSetter->Object() != &animator->Object())
        _layerSetter = animator->Object().Find<SmoothLayerWeightSetter>();
    if (_layerSetter)
        _layerSetter->SetWeight(_layerIndex, weight);
    else
        animator->SetLayerWeight(_layerIndex, weight);
}

// A layer counts as applied from the first trace of weight. While it eases out it still counts,
// until the weight snaps to 0.
bool AnimationOverrideSet::IsApplied(const Engine::Animator& animator) const {
    return _overrideMode == AnimationOverrideMode::OverrideController ? animator.Controller() == _overrideController
                                                                      : animator.LayerWeight(_layerIndex) > 0.0f;
}

void AnimationOverrideSet::SetAnimatorController(const Engine::Ref<Engine::Animator>& animator,
                                                 const Engine::Ref<Engine::RuntimeAnimatorController>& controller) {
    // Without a controller to change to, the animator keeps the one it has.
    if (!animator || !controller)
        return;
    // During a blend the way onwards is taken already, and nobody would tell him of it again.
    const Engine::AnimatorStateInfo next = animator->NextState(0);
    // A hash of 0 means that no blend is under way, so the present state is taken. It must be read
    // before the controller is exchanged.
    const Engine::AnimatorStateInfo state = next.shortNameHash != 0 ? next : animator->State(0);
    animator->SetController(controller);
    // The base layer's state and time are asked of each layer, so the layers continue in step. The
    // count is that of the new controller.
    for (int layer = 0; layer < animator->LayerCount(); ++layer)
        animator->Play(state.shortNameHash, layer, state.normalizedTime);
}

void Describe(Engine::TypeBuilder<SmoothLayerWeightSetter>& type) {
    type.Base<Engine::Component>()
        .Field<&SmoothLayerWeightSetter::_smoothTime>()
        .Field<&SmoothLayerWeightSetter::_snappingThreshold>();
}
void Describe(Engine::TypeBuilder<AnimationOverrideSet>& type) {
    type.Field<&AnimationOverrideSet::_overrideMode>()
        .Field<&AnimationOverrideSet::_overrideController>()
        .Field<&AnimationOverrideSet::_layerIndex>();
}
static const Engine::Described<SmoothLayerWeightSetter> weightSetter;
static const Engine::Described<AnimationOverrideSet> overrideSet;

}  // namespace QARVO::Dunrail
