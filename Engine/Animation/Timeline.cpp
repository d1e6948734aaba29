/*
 * Runs tracks of placed clips by one clock and lets a mixer for each track act on the bound
 * object. Play builds the working data and shows time 0 at once, OnUpdate moves the clock through
 * Evaluate, and Stop throws the data away. Whether it plays is nothing but whether `_playing`
 * holds a track.
 */
#include "Engine/Animation/Timeline.h"

#include "Engine/Platform/Log.h"
#include "Engine/Time.h"
#include "Engine/Types.h"

#include <algorithm>

namespace Engine {

void TimelinePlayer::OnEnabled() {
    if (_playsAtOnce)
        Play();
}

void TimelinePlayer::Play() {
    _playing.clear();
    _time = 0.0;
    for (const Binding& binding : _tracks) {
        if (!binding.track)
            continue;
        Playing& track = _playing.emplace_back();
        track.binding = binding;
        track.mixer = binding.track->CreateTrackMixer();
        for (const TimelineTrack::Placed& placed : binding.track->Clips()) {
            if (!placed.clip || !binding.track->Accepts(*placed.clip)) {
                LogError("The track \"" + binding.track->Name() + "\" has a clip that doesn't belong there.");
                continue;
            }
            // Places, behaviours and inputs grow together, without the clips refused above,
            // because Evaluate matches places and inputs by index. An input refers to its
            // behaviour, which lies behind a pointer and so stays put when the lists grow.
            track.places.push_back(placed);
            PlayableBehaviour& behaviour = *track.behaviours.emplace_back(placed.clip->CreatePlayable());
            behaviour.OnPlayableCreate();
            track.inputs.push_back({behaviour, placed.duration, 0.0});
        }
    }
    Evaluate(0.0);
}

void TimelinePlayer::OnUpdate() {
    if (!IsPlaying())
        return;
    // Comes before the check for the end, so mixers get a frame at or past it: a clip placed at 1
    // for 2 seconds may see time 3.02 as 2.02, beyond its duration.
    Evaluate(_time + Time::Delta());
    double end = 0.0;
    for (const Playing& track : _playing)
        for (const TimelineTrack::Placed& placed : track.places)
            end = std::max(end, placed.start + placed.duration);
    if (_time >= end)
        Stop();
}

void TimelinePlayer::Evaluate(double time) {
    _time = time;
    for (Playing& track : _playing) {
        // Clips that aren't due are handed over too: at time 1, one that starts at 1.5 has -0.5.
        // The mixer has to tell them apart.
        for (std::size_t i = 0; i < track.inputs.size(); ++i)
            track.inputs[i].time = time - track.places[i].start;
        track.mixer->ProcessFrame(track.inputs, track.binding.object);
    }
}

void Describe(TypeBuilder<TimelineClip>& type) { type.Base<DataObject>(); }
void Describe(TypeBuilder<TimelineTrack::Placed>& type) {
    type.Field<&TimelineTrack::Placed::clip>()
        .Field<&TimelineTrack::Placed::start>()
        .Field<&TimelineTrack::Placed::duration>();
}
void Describe(TypeBuilder<TimelineTrack>& type) { type.Base<DataObject>().Field("clips", &TimelineTrack::_clips); }
void Describe(TypeBuilder<TimelinePlayer::Binding>& type) {
    type.Field<&TimelinePlayer::Binding::track>().Field<&TimelinePlayer::Binding::object>();
}
// `_playing` and `_time` are left out, as Play makes them anew.
void Describe(TypeBuilder<TimelinePlayer>& type) {
    type.Base<Component>()
        .Field("tracks", &TimelinePlayer::_tracks)
        .Field("playsAtOnce", &TimelinePlayer::_playsAtOnce)
        .Operation("Play", &TimelinePlayer::Play)
        .Operation("Stop", &TimelinePlayer::Stop);
}
static const Described<TimelineClip> timelineClip;
static const Described<TimelineTrack::Placed> placedClip;
static const Described<TimelineTrack> timelineTrack;
static const Described<TimelinePlayer::Binding> binding;
static const Described<TimelinePlayer> player;

}  // namespace Engine
