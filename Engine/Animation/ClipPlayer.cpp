/*
 * Moves one clip forward each animation step and poses its object with it. Each clip has a State
 * with its own time, and the present one is found through `_clip`, so choosing another clip leaves
 * the old one's time where it was. OnAnimate moves the time, notes the events between the last
 * step and this one, writes the pose through a PoseWriter and calls the events last.
 */
#include "Engine/Animation/ClipPlayer.h"

#include "Engine/Animation/PoseWriter.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Time.h"
#include "Engine/World.h"

namespace Engine {

constexpr float BeforeStart = -1e-6f;  // so that the first step passes an event at 0

// Here rather than in the header, where PoseWriter is only declared and its unique_ptr couldn't
// delete it.
ClipPlayer::~ClipPlayer() = default;

void ClipPlayer::OnCreated() {
    for (const Ref<AnimationClip>& clip : _clips)
        if (clip)
            Add(clip, clip->Name());
    SetClip(_clip);
    if (_playsAtOnce)
        Play();
}

void ClipPlayer::SetClip(Ref<AnimationClip> clip) {
    _clip = std::move(clip);
    if (_clip)
        Add(_clip, _clip->Name());
}
void ClipPlayer::Add(Ref<AnimationClip> clip, std::string name) {
    // The first state of a name stays, so a clip added again keeps its time. States lie behind
    // pointers, which stay good as the list grows.
    if (!FindState(name))
        _states.push_back(std::make_unique<State>(State{std::move(name), std::move(clip)}));
}
ClipPlayer::State* ClipPlayer::FindState(std::string_view name) {
    for (const auto& state : _states)
        if (state->name == name)
            return state.get();
    return nullptr;
}
ClipPlayer::State* ClipPlayer::Present() {
    for (const auto& state : _states)
        if (_clip && state->clip == _clip)
            return state.get();
    return nullptr;
}

void ClipPlayer::Play() {
    State* present = Present();
    if (!present || _isPlaying)
        return;
    _isPlaying = true;
    // A clip that has run out starts over; one that stands somewhere in between goes on from
    // there.
    if (!present->clip->Loops() && present->time >= present->Length())
        present->time = 0.0f;
    _lastTime = present->time > 0.0f ? present->time : BeforeStart;
}
void ClipPlayer::Play(std::string name) {
    State* state = FindState(name);
    if (!state || !state->clip)
        return;
    _clip = state->clip;
    state->time = 0.0f;
    _lastTime = BeforeStart;
    _isPlaying = true;
}
void ClipPlayer::Stop() {
    _isPlaying = false;
    if (State* present = Present())
        present->time = 0.0f;
}

void ClipPlayer::OnAnimate() {
    State* state = Present();
    if (!_isPlaying || !state)
        return;
    const AnimationClip& clip = *_clip;
    const float length = clip.Length();
    _lastTime = std::min(_lastTime, state->time);  // somebody may have turned it back
    state->time += _speed * (_isUnscaled ? Time::UnscaledDelta() : Time::Delta());
    // Only forward play ends by itself. The last pose is still written below, exactly at the
    // length.
    if (!clip.Loops() && state->time >= length && _speed > 0.0f) {
        state->time = length;
        _isPlaying = false;
    }

    // Listeners may do anything: destroy this player, or have it play another clip.
    _passed.clear();
    if (length > 0.0f)
        clip.ForEventsPassed(_lastTime / length, state->time / length,
                             [this](std::size_t event) { _passed.push_back(event); });
    // A looping clip of 2 seconds at time 5 has 2 loops behind it and is shown at 5 - 2 * 2 = 1.
    const double loops = clip.Loops() && length > 0.0f ? std::floor(state->time / length) : 0.0;
    _lastTime = state->time;

    if (!_pose)
        _pose = std::make_unique<PoseWriter>(Object());
    _pose->Begin();
    _pose->BeginLayer(1.0f);
    _pose->Add(clip, static_cast<float>(state->time - loops * length), 1.0f);
    _pose->EndLayer();
    // Taken before Write, which may already destroy this player. The indices in `_passed` belong
    // to `played`, even if a listener changes `_clip`.
    const Ref<ClipPlayer> self(this);
    const Ref<AnimationClip> played = _clip;
    _pose->Write();
    for (std::size_t i = 0; self && i < _passed.size(); ++i)
        if (_passed[i] < played->Events().size())
            played->Events()[_passed[i]].CallOn(Object());
}

void Describe(TypeBuilder<ClipPlayer>& type) {
    type.Base<Component>()
        .Field<&ClipPlayer::_clip>(MayBeNone())
        .Field<&ClipPlayer::_clips>()
        .Field<&ClipPlayer::_playsAtOnce>()
        .Field<&ClipPlayer::_isUnscaled>()
        .Field<&ClipPlayer::_speed>()
        .Operation("Play", static_cast<void (ClipPlayer::*)(std::string)>(&ClipPlayer::Play))
        .Operation("Stop", &ClipPlayer::Stop);
}
static const Described<ClipPlayer> clipPlayer;

}  // namespace Engine
