/*
 * Watches an animation frame by frame and raises events when it starts, loops or stops. The base
 * class runs a state machine with a play, a loop and a stop state; its update handlers ask the
 * derived class whether the animation plays or has just looped, and set the triggers for the
 * change. One derived class reads a clip player, the other an animator. OnReady has to find the
 * target first, and each OnUpdate ends by storing the time that the next frame is compared with.
 */
#include "Components/Events/AnimationEventInvoker.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Platform/Exception.h"

#include <cmath>

namespace QARVO::Components::Events {

using StateMachines::SimpleState;
using StateMachines::StateMachine;
using StateMachines::Transition;
using StateMachines::Trigger;

// Empty until Initialize has built the machine.
std::string BaseAnimationEventInvoker::CurrentStateName() const {
    return _animationStateMachine ? _animationStateMachine->CurrentState().Name : "";
}

void BaseAnimationEventInvoker::Initialize() {
    _animationStateMachine = std::make_unique<StateMachine>("BaseAnimationAudioEventTrigger");
    StateMachine& machine = *_animationStateMachine;
    SimpleState &playing = machine.AddState("PlayState"), &looping = machine.AddState("LoopState"),
                &stopped = machine.AddState("StopState");
    Trigger &play = machine.AddTrigger("PlayTrigger"), &loop = machine.AddTrigger("LoopTrigger"),
            &stop = machine.AddTrigger("StopTrigger");

    // Of two with one priority the later is tried first: an end counts before a new loop.
    playing.AddTransition(&looping)->RequireTrigger(&loop);
    playing.AddTransition(&stopped)->RequireTrigger(&stop);
    looping.AddTransition(&playing)->RequireTrigger(&play);
    looping.AddTransition(&stopped)->RequireTrigger(&stop);
    stopped.AddTransition(&playing)->RequireTrigger(&play);
    // Needs no trigger, so the machine leaves its initial state by itself and rests in the stop
    // state.
    machine.InitialState().AddTransition(&stopped);

    // A loop passes through the loop state and back, so coming from there isn't a new start. The
    // handlers outlive this method, but what they refer to are the machine's own states and
    // triggers, not locals.
    playing.OnEntry.Add({this, [this, &looping](Transition& taken) {
                             if (&taken.StartState != &looping)
                                 OnAnimationPlay();
                         }});
    playing.OnUpdate.Add({this, [this, &loop, &stop] {
                              if (HasJustLooped())
                                  loop.Set();
                              if (!IsAnimationPlaying())
                                  stop.Set();
                          }});
    looping.OnEntry.Add({this, [this](Transition&) { _OnAnimationLoop.Raise(Engine::Value(RequiredComponent())); }});
    // The loop state is a short stop: its next update goes on to play or to stop.
    looping.OnUpdate.Add({this, [this, &play, &stop] { (IsAnimationPlaying() ? play : stop).Set(); }});
    // The first entry, from the initial state, is no end of an animation and raises nothing.
    stopped.OnEntry.Add({this, [this, &machine](Transition& taken) {
                             if (&taken.StartState != &machine.InitialState())
                                 _OnAnimationStop.Raise(Engine::Value(RequiredComponent()));
                         }});
    stopped.OnUpdate.Add({this, [this, &play] {
                              if (IsAnimationPlaying())
                                  play.Set();
                          }});
    machine.Evaluate();
}
void BaseAnimationEventInvoker::OnUpdate() {
    if (!IsInitialized() || !RequiredComponent())
        return;
    _animationStateMachine->Update();
    // Has to follow the machine's update. Stored before it, the time would equal the current one,
    // so no loop would be noticed and an animator would seem to stand still.
    _animationPreviousTimeCapped = AnimationCurrentTimeCapped();
}
void BaseAnimationEventInvoker::OnAnimationPlay() {
    // Forgets the time of the play before. No time from 0 up is below 0, so a fresh start can't
    // pass for a loop.
    _animationPreviousTimeCapped = 0.0f;
    _OnAnimationPlay.Raise(Engine::Value(RequiredComponent()));
}
void BaseAnimationEventInvoker::OnAnimationKeyframe(const std::string& keyframeName) {
    if (keyframeName.empty())
        throw Engine::ArgumentException(Type().name + ".OnAnimationKeyframe() Requires non-null for keyframeName=.",
                                        "keyframeName");
    // Other keyframes are passed over silently. If content sets no name nothing is raised, since
    // an empty argument has thrown already.
    if (keyframeName == _keyframeName)
        _OnAnimationKeyframe.Raise(Engine::Value(RequiredComponent()));
}

void AnimationEventInvoker::OnReady() {
    // Set before the base goes on, so that RequiredComponent() has something to return by then.
    _target = Required<Engine::ClipPlayer>();
    EventInvoker::OnReady();
}
Engine::Ref<Engine::Component> AnimationEventInvoker::RequiredComponent() const { return _target; }
float AnimationEventInvoker::AnimationDuration() const { return _target->Clip() ? _target->Clip()->Length() : 0.0f; }
float AnimationEventInvoker::AnimationCurrentTimeCapped() const {
    const auto* state = _target->Present();
    const float duration = AnimationDuration();
    // Repeated plays are folded into one: 2.5 seconds into a clip of 1 second gives 0.5. Without a
    // state or a length it is 0, which also keeps fmod from dividing by 0.
    return state && duration > 0.0f ? static_cast<float>(std::fmod(state->time, duration)) : 0.0f;
}
bool AnimationEventInvoker::IsAnimationPlaying() const { return _target->Clip() && _target->IsPlaying(); }
bool AnimationEventInvoker::HasJustLooped() const {
    // The time fell back, and the last one was near the end. In a clip of 2 seconds, going from
    // 1.95 to 0.03 is a loop; going from 1.0 to 0 is a restart.
    return AnimationCurrentTimeCapped() < PreviousTime() &&
           std::abs(AnimationDuration() - PreviousTime()) < AnimationTimeCloseEnough;
}

void AnimatorEventInvoker::OnReady() {
    _target = Required<Engine::Animator>();
    EventInvoker::OnReady();
}
Engine::Ref<Engine::Component> AnimatorEventInvoker::RequiredComponent() const { return _target; }
float AnimatorEventInvoker::AnimationCurrentTimeCapped() const {
    // A share of the state's length, not seconds: 2.25 means the third round at 0.25.
    // AnimationTimeCloseEnough is thus a tenth of the state here, but a tenth of a second for
    // clips.
    return static_cast<float>(std::fmod(_target->State(0).normalizedTime, 1.0));
}
bool AnimatorEventInvoker::IsAnimationPlaying() const {
    return std::abs(AnimationCurrentTimeCapped() - PreviousTime()) > 1e-6f;  // it moved since the last frame
}
bool AnimatorEventInvoker::HasJustLooped() const {
    const float now = AnimationCurrentTimeCapped();
    // From 0.98 to 1.03 the folded time is 0.03 while the full one is past 0.1, so it looped. A
    // restarted state has 0.03 for both and is refused.
    return now < PreviousTime() && now < AnimationTimeCloseEnough &&
           _target->State(0).normalizedTime >= AnimationTimeCloseEnough;  // else the state was started anew
}

void Describe(Engine::TypeBuilder<BaseAnimationEventInvoker>& type) {
    using Invoker = BaseAnimationEventInvoker;
    // The operation's name is what clip events call, so it must stay as clips spell it.
    type.Base<Engine::Component>()
        .Field<&Invoker::_OnAnimationPlay>()
        .Field<&Invoker::_OnAnimationLoop>()
        .Field<&Invoker::_OnAnimationKeyframe>()
        .Field<&Invoker::_OnAnimationEvent>()
        .Field<&Invoker::_OnAnimationStop>()
        .Field<&Invoker::_keyframeName>()
        .Operation("OnAnimationKeyframe", &Invoker::OnAnimationKeyframe);
}
// Adds no field: the target is looked up in OnReady, not set in content.
void Describe(Engine::TypeBuilder<AnimationEventInvoker>& type) { type.Base<BaseAnimationEventInvoker>(); }
void Describe(Engine::TypeBuilder<AnimatorEventInvoker>& type) { type.Base<BaseAnimationEventInvoker>(); }
static const Engine::Described<BaseAnimationEventInvoker> base;
static const Engine::Described<AnimationEventInvoker> ofPlayers;
static const Engine::Described<AnimatorEventInvoker> ofAnimators;

}  // namespace QARVO::Components::Events
