/*
 * Drives the guard's and the dog's animators as a pair and switches their renderers. Triggers and
 * bools go to both at once, except for the delayed trigger, which gives each figure its own
 * waiting time. Two flags decide on visibility: what the caller asked for, and whether the figures
 * stay above while the runner is below.
 */
#include "RunnerCore/Character/GuardAndDogGraphics.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Renderer.h"
#include "Engine/Types.h"
#include "Presentation/Animation/AnimationSelectors.h"

namespace QARVO::Dunrail {

// The animator must be set. Its own transform is handed out, so callers can move the figure apart
// from the graphics object.
Engine::Transform& GuardAndDogGraphics::GuardTransform() const { return _guardAnimator->GetTransform(); }
Engine::Transform& GuardAndDogGraphics::DogTransform() const { return _dogAnimator->GetTransform(); }

void GuardAndDogGraphics::SetVisible(bool visible) {
    // The wish is stored even if _staysAbove keeps the renderers off, so it isn't lost.
    _isVisible = visible;
    for (const auto& renderer : _renderers)
        renderer->SetEnabled(_isVisible && !_staysAbove);
}
void GuardAndDogGraphics::StayAbove(bool isRunnerBelow) {
    _staysAbove = isRunnerBelow;
    // Applies the stored wish again. After SetVisible(true), StayAbove(true) turns the renderers
    // off and StayAbove(false) brings them back without another SetVisible.
    SetVisible(_isVisible);
}

void GuardAndDogGraphics::SetRandom(const std::shared_ptr<QarvoRandom>& random) {
    for (const auto& animator : {_guardAnimator, _dogAnimator})
        if (animator)
            for (BaseAnimatorRandomizer* randomizer : animator->Behaviours<BaseAnimatorRandomizer>())
                randomizer->SetRandom(random);
}

void GuardAndDogGraphics::SetTrigger(const std::string& trigger) {
    if (_debug)
        Engine::LogInfo("Set trigger " + trigger);
    for (const auto& animator : {_guardAnimator, _dogAnimator})
        if (animator)
            animator->SetTrigger(trigger);
}
void GuardAndDogGraphics::SetBool(const std::string& parameter, bool value) {
    if (_debug)
        Engine::LogInfo(Engine::Format("Set bool {0} {1}", parameter, value));
    for (const auto& animator : {_guardAnimator, _dogAnimator})
        if (animator)
            animator->SetBool(parameter, value);
}

// The text is taken by value because the routine outlives the call that started it, and a
// reference could point to a string that is gone.
static Engine::Routine SetTriggerLater(Engine::Ref<Engine::Animator> animator, std::string trigger, float seconds) {
    co_await Engine::Seconds(seconds);
    // The animator may have been destroyed during the wait, for example by a change of theme.
    if (animator)
        animator->SetTrigger(trigger);
}
void GuardAndDogGraphics::SetTriggersDelayed(const std::string& trigger, float dogDelay, float guardDelay) {
    if (_debug)
        Engine::LogInfo(Engine::Format("Set trigger delayed {0} {1} {2}", trigger, dogDelay, guardDelay));
    // Two separate routines, so neither delay holds up the other.
    Start(*this, SetTriggerLater(_dogAnimator, trigger, dogDelay));
    Start(*this, SetTriggerLater(_guardAnimator, trigger, guardDelay));
}

void GuardAndDogGraphics::PauseAnimator() {
    // Disabling keeps the animators from advancing; both must be set.
    _guardAnimator->SetEnabled(false);
    _dogAnimator->SetEnabled(false);
}
void GuardAndDogGraphics::UnpauseAnimator() {
    _guardAnimator->SetEnabled(true);
    _dogAnimator->SetEnabled(true);
}

void Describe(Engine::TypeBuilder<GuardAndDogGraphics>& type) {
    using G = GuardAndDogGraphics;
    type.Base<Engine::Component>()
        .Field<&G::_guardAnimator>()
        .Field<&G::_dogAnimator>()
        .Field<&G::_renderers>()
        .Field<&G::_debug>()
        .Operation("SetVisible", &G::SetVisible)
        .Operation("StayAbove", &G::StayAbove);
}
static const Engine::Described<GuardAndDogGraphics> guardAndDogGraphics;

}  // namespace QARVO::Dunrail
