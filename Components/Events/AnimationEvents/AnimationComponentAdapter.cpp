/*
 * Drives one animation clip through either a clip player or an animator. `Initialize` decides
 * which of the two it is, and most other methods do nothing until `IsReady` finds a clip and a
 * switched-on component. A clip player keeps its own time and playing state. For an animator both
 * live here, in `_timeCurrentPrevious` and `_shouldBePlaying`, and `Tick` moves them on.
 */
#include "Components/Events/AnimationEvents/AnimationComponentAdapter.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/SceneObject.h"
#include "Foundation/Environment/Exceptions.h"

namespace QARVO::Components::AnimationEvents {

void AnimationComponentAdapter::Initialize(Engine::Ref<Engine::Component> behaviour) {
    _shouldBePlaying = false;
    _animator = dynamic_cast<Engine::Animator*>(behaviour.Get());
    _player = dynamic_cast<Engine::ClipPlayer*>(behaviour.Get());
    // This has to come before the component is used below: a null one fails both casts and ends
    // here, with an empty name.
    if (!_animator && !_player)
        Utilities::Exceptions::SwitchDefaultException::Throw(behaviour ? behaviour->Type().name : "");
    _animationEventsHandler = behaviour->Object().GetOrAdd<AnimationEventsHandler>();
}
bool AnimationComponentAdapter::IsReady() const {
    return _animationClip && ((_animator && _animator->IsOn()) || (_player && _player->IsOn()));
}

Engine::Ref<Engine::AnimationClip> AnimationComponentAdapter::AnimationClip() const {
    return IsReady() ? _animationClip : Engine::Ref<Engine::AnimationClip>();
}
void AnimationComponentAdapter::SetAnimationClip(Engine::Ref<Engine::AnimationClip> clip) {
    // Call `Initialize` first, because the clip reaches a clip player only if that player is
    // already known.
    _animationClip = clip;
    if (_player && clip)
        _player->Add(clip, clip->Name());
}

void AnimationComponentAdapter::Play() {
    if (!IsReady())
        return;
    _shouldBePlaying = true;
    if (_player)
        _player->Play();
}
void AnimationComponentAdapter::Stop() {
    if (!IsReady())
        return;
    _shouldBePlaying = false;
    if (_player)
        _player->Stop();
    else
        _animator->StopPlayback();
}
bool AnimationComponentAdapter::IsPlaying() const {
    return IsReady() && (_player ? _player->IsPlaying() : _shouldBePlaying);
}

bool AnimationComponentAdapter::HasController() const { return _animator && _animator->Controller(); }
float AnimationComponentAdapter::TimeCurrent() const {
    if (_animator)
        return _timeCurrentPrevious;
    const auto* state = _player ? _player->Present() : nullptr;
    return state ? static_cast<float>(state->time) : -1.0f;
}
void AnimationComponentAdapter::SetTimeCurrent(float seconds) {
    if (_animator) {
        if (!HasController())
            return;
        const float length = _animator->State(0).length;
        // The start is a fraction of the state's length: 1.5 seconds into a state of 3 gives 0.5.
        // A length of zero gives 0 instead of a division by zero.
        _animator->Play("", -1, length > 0.0f ? seconds / length : 0.0f);
        _animator->Advance(TickDeltaTime);
        if (!_shouldBePlaying)
            _animator->StopPlayback();
    } else {
        auto* state = _player ? _player->Present() : nullptr;
        if (!state || state->time == seconds)
            return;
        state->time = seconds;
    }
    if (seconds != _timeCurrentPrevious)
        Reach(seconds);
}
void AnimationComponentAdapter::Reach(float seconds) {
    // Stored before raising, so that a listener who asks an animator's `TimeCurrent` gets the new
    // time.
    _timeCurrentPrevious = seconds;
    TimeCurrentChanged.Raise(seconds);
}

void AnimationComponentAdapter::Tick(float deltaTime) {
    if (!IsReady() || !HasController() || !_shouldBePlaying)
        return;
    _animator->Advance(deltaTime);
    Reach(_timeCurrentPrevious + deltaTime);
    if (_timeCurrentPrevious <= TimeCurrentMax())
        return;
    // With a clip of 2 seconds, a step of 0.5 from 1.75 first reports 2.25. A looped clip then
    // jumps to 0 and drops the extra 0.25; any other goes back to 2 and stops.
    SetTimeCurrent(_isLooped ? 0.0f : TimeCurrentMax());
    if (!_isLooped)
        Stop();
}

bool AnimationComponentAdapter::IsHumanMotion() const {
    if (!IsReady())
        return false;
    // Being ready means that one of the two exists, so without an animator the player can be used
    // unchecked.
    return _animator ? _animator->IsHumanoid() : _player->Clip() && _player->Clip()->IsHumanoid();
}

}  // namespace QARVO::Components::AnimationEvents
