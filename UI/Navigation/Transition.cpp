/*
 * Gives all transitions their common course: Initialize stores the targets, StartTransition hands
 * them to the subclass's DoTransition, and NotifyOnDone raises OnDone. Subclasses must reach
 * NotifyOnDone on every path, since the navigation waits for it. AnimationTargets::Reset undoes
 * what earlier transitions left behind, be it a hidden object, a scale of 0 or a shifted position.
 */
#include "UI/Navigation/Transition.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "UI/Log.h"
#include "UI/Readouts/Propagators.h"

namespace QARVO::Dunrail {

void AnimationTargets::Reset() const {
    const auto reset = [](const Panel& target) {
        if (!target)
            return;
        Engine::Transform& place = target->GetTransform();
        // An instant hide leaves its targets inactive, so the pose alone would not bring them
        // back.
        target->Object().SetActive(true);
        place.SetLocalPosition({});
        place.SetLocalRotation({});
        place.SetLocalScale(Engine::One);
        // What slid out would be pushed off the screen again in the next frame.
        if (const auto propagator = target->Object().Find<NormalizedPositionPropagator>())
            propagator->SetPosition({});
    };
    for (const Panel& target : _allTargets)
        reset(target);
    // A panel that is also in the list is simply reset twice; the values are fixed, so the result
    // is the same.
    reset(_backgroundPanel);  // transitions by scale move these two, whether or not they are among the targets
    reset(_defaultPanel);
}

void Transition::Initialize(Engine::Ref<AnimationTargets> animationTargets) {
    _animationTargets = std::move(animationTargets);
}
void Transition::StartTransition() {
    if (!_animationTargets) {
        UiLog().Warning("Trying to start transition without target");
        return NotifyOnDone();  // nothing moves; without an end all input would stay locked
    }
    // May report the end before it returns, as an instant transition does, so listeners have to be
    // on OnDone before the start.
    DoTransition(*_animationTargets);
}
void Transition::NotifyOnDone() {
    // Needs an owning shared_ptr: shared_from_this throws std::bad_weak_ptr without one, so a
    // transition cannot live on the stack.
    const auto self = shared_from_this();  // listeners let go of it
    OnDone.Raise();
}

void Describe(Engine::TypeBuilder<AnimationTargets>& type) {
    type.Base<Engine::Component>()
        .Field<&AnimationTargets::_backgroundPanel>()
        .Field<&AnimationTargets::_defaultPanel>()
        .Field<&AnimationTargets::_allTargets>();
}
static void Describe(Engine::TypeBuilder<AnimationTargetEvents>& type) {
    type.Base<Engine::Component>()
        .Operation("FireAnimateInDoneEvent", &AnimationTargetEvents::FireAnimateInDoneEvent)
        .Operation("FireAnimateOutDoneEvent", &AnimationTargetEvents::FireAnimateOutDoneEvent);
}
void Describe(Engine::TypeBuilder<TransitionConfig>& type) {
    type.Base<Engine::DataObject>().Field<&TransitionConfig::_offset>();
}
void Describe(Engine::TypeBuilder<SlicePanel>& type) {
    type.Base<Engine::Component>().Field<&SlicePanel::_panelAnimationAssociation>();
}
void Describe(Engine::TypeBuilder<AnimationPropagator>& type) {
    type.Base<Engine::Component>()
        .Field<&AnimationPropagator::_associatedPanels>()
        .Field<&AnimationPropagator::_propagators>();
}
static const Engine::Described<AnimationTargets> animationTargetsDescription;
static const Engine::Described<AnimationTargetEvents> animationTargetEventsDescription;
static const Engine::Described<TransitionConfig> transitionConfigDescription;
static const Engine::Described<SlicePanel> slicePanelDescription;
static const Engine::Described<AnimationPropagator> animationPropagatorDescription;

}  // namespace QARVO::Dunrail
