/*
 * Turns the sources that play into voices for the mixer. Sources enter the shared list when
 * enabled and leave it when disabled, and that pairing keeps its bare pointers valid. In the
 * platform phase the clock of each playing source advances by unscaled time; in the audio phase
 * the voices are built anew from clip, volume, filter and the listener's place, and handed over in
 * one call. A source's start number links both sides: it grows with each jump, and the mixer takes
 * a new number as a new beginning.
 */
#include "Engine/Audio/Audio.h"

#include "Engine/Audio/AudioClip.h"
#include "Engine/Audio/AudioSource.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/World.h"

namespace Engine {

// The source

void AudioSource::OnCreated() {
    if (_playOnCreation)
        Play();
}
void AudioSource::OnEnabled() { World::Current().Part<Audio>()._sources.push_back(this); }
void AudioSource::OnDisabled() {
    std::erase(World::Current().Part<Audio>()._sources, this);
    // Also rewinds, so a source that is enabled again stays silent until somebody calls Play().
    Stop();
}

void AudioSource::Play() {
    // Without a clip, or while disabled, this also ends what played before.
    _isPlaying = _clip && Object().IsActiveInTree() && IsEnabled();
    SetPosition(0.0f);
}
void AudioSource::Stop() {
    _isPlaying = false;
    _position = 0.0f;
}
void AudioSource::SetClip(Ref<AudioClip> clip) {
    if (clip == _clip)
        return;
    Stop();
    _clip = clip;
}
void AudioSource::SetPosition(float seconds) {
    _position = seconds;
    // While source and start stay the same the mixer goes by its own position, so a jump reaches
    // it only through a new number.
    ++_start;
    _distance.reset();
}
// Looping keeps what ran over: 2.1 s in a clip of 2 s goes on at 0.1 s. A missing or empty clip
// has length 0 and never gets to fmod, which would give NaN.
void AudioSource::Advance(float seconds) {
    const float length = _clip ? _clip->Length() : 0.0f;
    _position += seconds * _pitch;
    if (_position < length)
        return;
    if (_loop && length > 0.0f)
        _position = std::fmod(_position, length);
    else
        Stop();
}

void AudioListener::OnEnabled() { World::Current().Part<Audio>()._listener = *this; }
void AudioListener::OnDisabled() {
    Ref<AudioListener>& heard = World::Current().Part<Audio>()._listener;
    // Another listener may have been enabled since and taken the place; that one must stay.
    if (heard == Ref<AudioListener>(*this))
        heard = {};
}

// The frame

static float Fade(const AudioSource& source, float distance) {
    // The far end lies at least 0.001 beyond the near one, so the range is never empty.
    // Logarithmic with near 1 gives 0.25 at distance 4, and beyond far it stays at near / far
    // instead of reaching silence.
    const float near = source.MinDistance(), far = std::max(source.MaxDistance(), near + 0.001f);
    if (source.Rolloff() == AudioRolloff::Logarithmic)
        return near / std::clamp(distance, near, far);
    return 1.0f - InverseLerp(near, far, distance);
}

/// How much higher a source sounds as it comes nearer, 1 as it stands. A jump to another place counts as standing.
float Audio::ShiftOf(AudioSource& source, float distance) const {
    // Remembers the distance for the next frame, so it may run only once a frame for each source.
    // Coming from 10 to 9 units in 0.02 s at a speed of sound of 343 gives 50 / 343, a pitch of
    // about 1.15. The caller makes sure that there is a listener.
    const float before = source._distance.value_or(distance), speedOfSound = _listener->SpeedOfSound();
    source._distance = distance;
    if (speedOfSound <= 0.0f || Time::UnscaledDelta() <= 0.0f)
        return 1.0f;
    constexpr float fastest = 0.25f;
    const float speed = (before - distance) / Time::UnscaledDelta() / speedOfSound;
    return std::abs(speed) < fastest ? 1.0f + speed : 1.0f;
}

static const LowPassFilter* FilterOf(const AudioSource& source) {
    for (const auto& component : source.Object().Components())
        if (const auto* filter = dynamic_cast<const LowPassFilter*>(component.get()); filter && filter->IsEnabled())
            return filter;
    return nullptr;
}

// Needs a clip: Play() does not start without one, and Advance() stops a source that has lost its
// own.
void Audio::Hear(AudioSource& source) {
    Mixer::Voice& voice = _voices.emplace_back();
    voice.source = source.InstanceId();
    voice.start = source._start;
    voice.samples = source._clip->GetSamples();
    voice.position = static_cast<double>(source._position) * source._clip->OwnRate();
    // Samples of the clip for each sample of output: a clip of 22050 a second at pitch 1 moves on
    // by 0.5.
    voice.pitch = source._pitch * static_cast<float>(source._clip->OwnRate()) / AudioClip::Rate;
    voice.loops = source._loop;
    voice.rank = source._rank;
    voice.width = source._width;
    voice.fade = source._fade;
    voice.inTimeWith = source._inTimeWith ? source._inTimeWith->InstanceId() : 0;
    float volume = source._mute ? 0.0f : source._volume;
    if (!source._bypassEffects)
        if (const LowPassFilter* filter = FilterOf(source)) {
            voice.cutoff = filter->Cutoff();
            volume *= filter->Gain();
        }

    constexpr float shadow = 0.65f;  // 9 dB: what only one ear hears is unpleasant with headphones
    // At side 1 the left ear gets 0.35 and the right one 1; the nearer ear is never raised above
    // the volume.
    voice.left = volume * std::min(1.0f, 1.0f - source._side * shadow);
    voice.right = volume * std::min(1.0f, 1.0f + source._side * shadow);
    if (source._spatialBlend <= 0.0f || !_listener)
        return;
    const Vec3 place = _listener->GetTransform().ToLocal(source.GetTransform().Position());
    const float distance = Length(place);
    const float along = std::hypot(place.x, place.z);
    // Straight above, below or at the listener there is no side, and the division would be by
    // nearly zero.
    const float side = along > 0.01f ? place.x / along : 0.0f;  // -1 left to 1 right, however high
    voice.pitch *= ShiftOf(source, distance);
    const float placed = volume * Fade(source, distance);
    voice.left = Lerp(voice.left, placed * std::min(1.0f, 1.0f - side * shadow), source._spatialBlend);
    voice.right = Lerp(voice.right, placed * std::min(1.0f, 1.0f + side * shadow), source._spatialBlend);
}

void Audio::Run(Phase phase) {
    // Comes before the check for a mixer, so that sounds also end on time when nobody hears them.
    if (phase == Phase::Platform)
        for (AudioSource* source : _sources)
            if (source->_isPlaying)
                source->Advance(Time::UnscaledDelta());
    if (phase != Phase::Audio || !_mixer)
        return;
    _voices.clear();
    for (AudioSource* source : _sources)
        if (source->_isPlaying)
            Hear(*source);
    _mixer->SetVoices(_voices);
}
static const RegisteredPart<Audio> audio;

// Rank, position and start number are left out, as they belong to the running game and not to
// content.
void Describe(TypeBuilder<AudioSource>& type) {
    type.Base<Component>()
        .Field("clip", &AudioSource::_clip, MayBeNone())
        .Field("volume", &AudioSource::_volume)
        .Field("pitch", &AudioSource::_pitch)
        .Field("loop", &AudioSource::_loop)
        .Field("mute", &AudioSource::_mute)
        .Field("playOnCreation", &AudioSource::_playOnCreation)
        .Field("side", &AudioSource::_side)
        .Field("spatialBlend", &AudioSource::_spatialBlend)
        .Field("rolloff", &AudioSource::_rolloff)
        .Field("minDistance", &AudioSource::_minDistance)
        .Field("maxDistance", &AudioSource::_maxDistance)
        .Field("bypassEffects", &AudioSource::_bypassEffects)
        .Field("width", &AudioSource::_width)
        .Field("inTimeWith", &AudioSource::_inTimeWith, MayBeNone())
        .Field("fade", &AudioSource::_fade)
        .Operation("Play", &AudioSource::Play)
        .Operation("Stop", &AudioSource::Stop);
}
void Describe(TypeBuilder<AudioListener>& type) {
    type.Base<Component>().Field("speedOfSound", &AudioListener::_speedOfSound);
}
void Describe(TypeBuilder<LowPassFilter>& type) {
    type.Base<Component>().Field("cutoff", &LowPassFilter::_cutoff).Field("gain", &LowPassFilter::_gain);
}
static const Described<AudioSource> audioSource;
static const Described<AudioListener> audioListener;
static const Described<LowPassFilter> lowPassFilter;

}  // namespace Engine
