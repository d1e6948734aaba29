/*
 * Tells a listener which marked moments of an animation state's clips have passed since the last
 * update. OnStateEnter sorts the events and resets the times. Each OnStateUpdate asks the animator
 * for the clips playing on its layer and gives them to TellMoments, which walks from the time told
 * last up to now, play by play. _toldUpTo runs parallel to _eventsByClip by index, so OnStateEnter
 * must have sized it before the first update.
 */
#include "Presentation/Animation/CharacterAnimationEvents.h"

#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"

#include <algorithm>
#include <cmath>

namespace QARVO::Dunrail {

void CharacterAnimationEventTrigger::SetListener(Engine::Ref<ICharacterAnimationEventListener> listener) {
    _listener = std::move(listener);
    if (_debug)
        Engine::LogInfo("Setting listener " + std::to_string(_listener.Handle().Id()));
}

// GetNextEvent looks for times strictly later than the one given, so starting from 0 would skip an
// event placed at 0. Starting just below includes it.
constexpr float BeforeTheStart = -1e-6f;

// GetNextEvent relies on this order. The sort is stable, so among events at the same time the one
// listed first in content stays first, and that is the one that counts.
void CharacterAnimationEventTrigger::OnStateEnter(Engine::Animator&, const Engine::AnimatorStateInfo&, int) {
    for (AnimationClipEventInfo& clip : _eventsByClip)
        std::stable_sort(clip.Events.begin(), clip.Events.end(),
                         [](const auto& a, const auto& b) { return a.Time < b.Time; });
    _toldUpTo.assign(_eventsByClip.size(), BeforeTheStart);
}

void CharacterAnimationEventTrigger::OnStateUpdate(Engine::Animator& animator, const Engine::AnimatorStateInfo& state,
                                                   int layer) {
    // Returning here leaves _toldUpTo as it is, so moments passed meanwhile are still due at the
    // next update that gets through.
    if (!_listener || !AnimatorStateUtility::IsLayerActive(animator, layer))
        return;
    // The buffer is taken out of the member for the duration of the loop. If a listener causes
    // another update from inside, that one fills an empty vector and not the one being walked
    // here.
    std::vector<Engine::Animator::PlayingClip> playing = std::exchange(_playing, {});
    animator.Clips(layer, playing);
    for (const Engine::Animator::PlayingClip& each : playing)
        TellMoments(each, state.normalizedTime);
    _playing = std::move(playing);  // with its memory; a listener may have moved the animator on meanwhile
}

auto CharacterAnimationEventTrigger::AnimationClipEventInfo::GetNextEvent(float time) const
    -> const CharacterAnimationEventInfo* {
    // With events at 0.2, 0.5 and 0.5, a time of 0.2 gives the first 0.5, and a time of 0.5 gives
    // none.
    const auto next =
        std::find_if(Events.begin(), Events.end(), [time](const auto& event) { return event.Time > time; });
    return next == Events.end() ? nullptr : &*next;
}

// Covers the times after told up to and including now, both counted in plays of the state. For a
// looping clip with told at 0.9 and now at 1.2, loop 0 gives an event at 0.95 and loop 1 gives one
// at 0.1.
void CharacterAnimationEventTrigger::TellMoments(const Engine::Animator::PlayingClip& playing, double now) {
    const auto clip = std::find_if(_eventsByClip.begin(), _eventsByClip.end(),
                                   [&](const auto& known) { return known.Clip == playing.clip; });
    // A clip that is too light doesn't move its told time on either; what it passed is caught up
    // with once its weight suffices, within the limits below.
    if (clip == _eventsByClip.end() || playing.weight < clip->MinimumTriggerWeight)
        return;
    const bool loops = playing.clip->Loops();
    double& told = _toldUpTo[clip - _eventsByClip.begin()];
    // With told at 2.7 and now at 0.1 it starts again just before 0, so an event at 0.05 is still
    // told.
    if (now < told)
        told = std::floor(now) + BeforeTheStart;  // it began anew
    // With told at 0.5 and now at 3.2 it continues just before 3, so the events of the plays
    // between are dropped and don't all sound at once.
    if (loops && now - told > 1.0f)
        told = std::max(told, std::floor(now) + BeforeTheStart);  // after a long gap, only those of this loop
    // The time moves on before any listener is called, so an update nested in such a call doesn't
    // tell the same moments twice.
    const double from = std::exchange(told, now);

    // A clip that doesn't loop has only loop 0, however far the state's time runs past 1.
    const double lastLoop = loops ? std::floor(now) : 0.0;
    // Just before the start, floor(from) is -1; the lower bound keeps that from becoming a play of
    // its own.
    for (double loop = std::max(0.0, std::floor(from)); loop <= lastLoop; ++loop) {
        const CharacterAnimationEventInfo* event = clip->GetNextEvent(static_cast<float>(from - loop));
        // In earlier loops now - loop is at least 1, so their remaining events pass; in the
        // current one the walk stops at now. Going on from event->Time always moves forward, which
        // ends the loop.
        for (; event && event->Time <= now - loop; event = clip->GetNextEvent(event->Time)) {
            if (_debug)
                Engine::LogInfo(Engine::Format("{0} at {1}, weight {2}",
                                               event->EventType ? event->EventType->Name() : "", loop + event->Time,
                                               playing.weight));
            // Asked again for each event, as a listener may call SetListener while it is being
            // told.
            if (_listener)
                _listener->OnEventTriggered(event->EventType);
        }
    }
}

void Describe(Engine::TypeBuilder<CharacterAnimationEventType>& type) { type.Base<Common::KeyDataAsset>(); }
void Describe(Engine::TypeBuilder<CharacterAnimationEventTrigger::CharacterAnimationEventInfo>& type) {
    using Info = CharacterAnimationEventTrigger::CharacterAnimationEventInfo;
    type.Base<AnimatorTimeEventInfo>().Field<&Info::EventType>();
}
void Describe(Engine::TypeBuilder<CharacterAnimationEventTrigger::AnimationClipEventInfo>& type) {
    using Info = CharacterAnimationEventTrigger::AnimationClipEventInfo;
    type.Field<&Info::Clip>().Field<&Info::MinimumTriggerWeight>().Field<&Info::Events>();
}
void Describe(Engine::TypeBuilder<CharacterAnimationEventTrigger>& type) {
    // The listener, the told times and the buffer belong to a running state and aren't described.
    type.Base<Engine::AnimatorBehaviour>()
        .Field<&CharacterAnimationEventTrigger::_eventsByClip>()
        .Field<&CharacterAnimationEventTrigger::_debug>();
}
void Describe(Engine::TypeBuilder<CharacterAnimationEventHandler>& type) {
    type.Field<&CharacterAnimationEventHandler::_eventType>().Field<&CharacterAnimationEventHandler::_onTriggered>();
}
void Describe(Engine::TypeBuilder<AnimationEventBridge>& type) {
    type.Base<Engine::Component>().Field<&AnimationEventBridge::Event>().Operation("Raise",
                                                                                   &AnimationEventBridge::Raise);
}
static const Engine::Described<CharacterAnimationEventType> eventType;
static const Engine::Described<CharacterAnimationEventTrigger::CharacterAnimationEventInfo> eventInfo;
static const Engine::Described<CharacterAnimationEventTrigger::AnimationClipEventInfo> clipInfo;
static const Engine::Described<CharacterAnimationEventTrigger> trigger;
static const Engine::Described<CharacterAnimationEventHandler> handler;
static const Engine::Described<AnimationEventBridge> bridge;

}  // namespace QARVO::Dunrail
