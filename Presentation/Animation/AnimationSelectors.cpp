/*
 * Picks which animation variant plays by writing a number into an animator parameter, mostly on
 * entering a state. BaseAnimatorRandomizer holds the parameter's name and the random source, and
 * its subclasses decide how the number is drawn: evenly among options, or by weighted constraints
 * on clips. VariableAnimationSelector draws nothing and passes on a variable's value. SetParameter
 * is the common path from the choice to the animator.
 */
#include "Presentation/Animation/AnimationSelectors.h"

#include "Engine/Platform/Log.h"
#include "Engine/Types.h"
#include "Foundation/Random/QarvoRandom.h"
#include "Foundation/Variables/Variables.h"

namespace QARVO::Dunrail {

using Engine::Animator;
using Engine::AnimatorParameterKind;
using Engine::AnimatorStateInfo;

AnimatorParameterKind BaseAnimatorRandomizer::GetParameterType(const Animator& animator, std::string_view name) {
    for (const Engine::AnimatorParameter& parameter : animator.Parameters())
        if (parameter.name == name)
            return parameter.kind;
    // A name that the animator does not have is treated as an int.
    return AnimatorParameterKind::Int;
}

void BaseAnimatorRandomizer::SetNumber(Animator& animator, const std::string& parameter, int value) {
    // The parameter may be declared as a float, for instance to drive a blend, so the number is
    // written in the kind that the animator declares.
    if (GetParameterType(animator, parameter) == AnimatorParameterKind::Int)
        animator.SetInt(parameter, value);
    else
        animator.SetFloat(parameter, static_cast<float>(value));
}

void BaseAnimatorRandomizer::SetParameter(Animator& animator) {
    SetNumber(animator, _selectionParameter, GetRandomAnimation());
}

// Goes back to the first variant, number 0.
void BaseAnimatorRandomizer::Reset(Animator& animator) { SetNumber(animator, _selectionParameter, 0); }

int BaseAnimatorRandomizer::GetRandomAnimation() {
    // Made on first need and kept afterwards, so the warning comes once per generated source. With
    // generating switched off, the pointer stays null and the overload below has to cope.
    if (!_random && _autoGenerateRandom) {
        // The dynamic type is used, so the warning names the subclass at work.
        Engine::LogWarning(std::string(Engine::Types::Of(typeid(*this)).ShortName()) +
                           ": QarvoRandom not assigned, generating. Parameter: " + _selectionParameter);
        _random = std::make_shared<QarvoRandom>();
    }
    return GetRandomAnimation(_random.get());
}

void Describe(Engine::TypeBuilder<BaseAnimatorRandomizer>& type) {
    type.Base<Engine::AnimatorBehaviour>()
        .Field<&BaseAnimatorRandomizer::_selectionParameter>()
        .Field<&BaseAnimatorRandomizer::_autoGenerateRandom>();
}
static const Engine::Described<BaseAnimatorRandomizer> baseAnimatorRandomizer;

// AnimatorRandomizer

void AnimatorRandomizer::OnStateEnter(Animator& animator, const AnimatorStateInfo&, int layer) {
    // The mode decides which of the two entry callbacks draws. Drawing in both would change the
    // number again within one entry.
    if (_mode == ParameterSetMode::OnStateEnter && AnimatorStateUtility::IsLayerActive(animator, layer))
        SetParameter(animator);
}

void AnimatorRandomizer::OnStateMachineEnter(Animator& animator) {
    // There is no layer to check here, as this callback does not receive one.
    if (_mode == ParameterSetMode::OnStateMachineEnter)
        SetParameter(animator);
}

int AnimatorRandomizer::GetRandomAnimation(QarvoRandom* random) {
    // Zero or fewer options leave nothing to draw from, so the first variant is used.
    if (random)
        return _options > 0 ? random->Range(0, _options) : 0;
    Engine::LogError("AnimatorRandomizer: QarvoRandom not assigned! Returning 0 (default);");
    return 0;
}

void Describe(Engine::TypeBuilder<AnimatorRandomizer>& type) {
    type.Base<BaseAnimatorRandomizer>().Field<&AnimatorRandomizer::_options>().Field<&AnimatorRandomizer::_mode>();
}
static const Engine::Described<AnimatorRandomizer> animatorRandomizer;

// ConstrainedAnimationSelector

void ConstrainedAnimationSelector::UpdateAnimationConstraints(const IAnimationConstraintProvider* provider) {
    // Passing null removes the constraints, which is not the same as an empty set of them: without
    // constraints each animation may be drawn, while an empty set gives the first.
    _constraints = provider ? std::optional(provider->Constraints()) : std::nullopt;
}

void ConstrainedAnimationSelector::Reset(Animator& animator) {
    BaseAnimatorRandomizer::Reset(animator);
    // Constraints last for one use; after a reset the provider has to hand them in again.
    UpdateAnimationConstraints(nullptr);
}

void ConstrainedAnimationSelector::OnStateEnter(Animator& animator, const AnimatorStateInfo&, int layer) {
    if (!AnimatorStateUtility::IsLayerActive(animator, layer))
        return;
    SetParameter(animator);
    // Raised after the parameter is written, so listeners find the new choice in the animator.
    _onAnimationSelected.Raise();
}

// Returns an index into _animations. The cases are tried in order: the default without
// constraints, a missing random source, a free draw, and at last the weighted draw.
int ConstrainedAnimationSelector::GetRandomAnimation(QarvoRandom* random) {
    // Comes before the check of the random source, since this answer needs none and should not log
    // an error.
    if (!_constraints && _defaultToFirst)
        return 0;
    if (!random) {
        Engine::LogError("ConstrainedAnimationSelector: QarvoRandom not assigned! Returning 0 (default); State " +
                         _state);
        return 0;
    }
    if (!_constraints)
        return _animations.empty() ? 0 : static_cast<int>(random->RandomElementIndex(_animations));

    int weights = 0;
    // Negative weights count as 0, so they cannot cancel out positive ones: 3, -1 and 2 add up to
    // 5.
    for (const AnimationConstraint& constraint : *_constraints)
        weights += std::max(constraint.Weight, 0);
    // Also covers an empty list. The weighted draw below is dereferenced at once, so it is reached
    // only when some weight is positive.
    if (weights == 0)
        return 0;  // nothing may be chosen, so the first one stays
    const std::string& chosen = random->WeightedElement(*_constraints)->Clip;
    // Constraints name their clips, while the animator wants a number, so the name is looked up in
    // _animations. Empty slots are skipped but keep their index. If a clip is listed twice, the
    // first one wins.
    for (int i = 0; i < std::ssize(_animations); ++i)
        if (_animations[i] && _animations[i]->Name() == chosen)
            return i;
    // The drawn clip is not among the animations; SetParameter writes this -1 to the animator like
    // any other choice.
    return -1;
}

void Describe(Engine::TypeBuilder<AnimationConstraint>& type) {
    // The names are given as text here, so renaming the members does not change them.
    type.Field("_clip", &AnimationConstraint::Clip).Field("_weight", &AnimationConstraint::Weight);
}
static const Engine::Described<AnimationConstraint> animationConstraint;

void Describe(Engine::TypeBuilder<ConstrainedAnimationSelector>& type) {
    type.Base<BaseAnimatorRandomizer>()
        .Field<&ConstrainedAnimationSelector::_animations>()
        .Field<&ConstrainedAnimationSelector::_state>()
        .Field<&ConstrainedAnimationSelector::_onAnimationSelected>()
        .Field<&ConstrainedAnimationSelector::_defaultToFirst>();
}
static const Engine::Described<ConstrainedAnimationSelector> constrainedAnimationSelector;

// VariableAnimationSelector

void VariableAnimationSelector::SetParameter(Animator& animator) const {
    // The variable is read at each entry, so a change during the state shows only when it is
    // entered again. It must be assigned in content.
    BaseAnimatorRandomizer::SetNumber(animator, _selectionParameter, _variable->Value());
}

void VariableAnimationSelector::OnStateEnter(Animator& animator, const AnimatorStateInfo&, int layer) {
    if (AnimatorStateUtility::IsLayerActive(animator, layer))
        SetParameter(animator);
}

void Describe(Engine::TypeBuilder<VariableAnimationSelector>& type) {
    type.Base<Engine::AnimatorBehaviour>()
        .Field<&VariableAnimationSelector::_selectionParameter>()
        .Field<&VariableAnimationSelector::_variable>();
}
static const Engine::Described<VariableAnimationSelector> variableAnimationSelector;

}  // namespace QARVO::Dunrail
