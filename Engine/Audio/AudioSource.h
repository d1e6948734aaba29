#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

namespace Engine {

class AudioClip;

/// How a sound fades between a source's smallest and largest distance.
enum class AudioRolloff { Logarithmic, Linear, Custom };  // Custom fades like Linear

/// Plays one sound at a time.
///
/// It has a clock of its own: a sound ends after its length in real time, divided by the pitch, whether or
/// not anybody can hear it.
class AudioSource final : public Component {
public:
    void Play();  // from the beginning, also while playing; without a clip it stays idle
    void Stop();
    bool IsPlaying() const { return _isPlaying; }

    Ref<AudioClip> Clip() const { return _clip; }
    void SetClip(Ref<AudioClip> clip);            // another clip stops the source
    float Position() const { return _position; }  // in the clip, seconds
    void SetPosition(float seconds);

    float Volume() const { return _volume; }
    void SetVolume(float volume) { _volume = volume; }
    float Pitch() const { return _pitch; }
    void SetPitch(float pitch) { _pitch = pitch; }
    void SetLooping(bool loop) { _loop = loop; }
    void SetFade(float seconds) { _fade = seconds; }  // in which it follows a change of volume, and dies away
    bool IsMuted() const { return _mute; }
    void SetMuted(bool mute) { _mute = mute; }  // it goes on silently
    void SetSide(float side) { _side = side; }
    void SetRank(int rank) { _rank = rank; }  // lesser ones make room for it; 0 stands outside
    bool BypassesEffects() const { return _bypassEffects; }
    void SetBypassEffects(bool bypass) { _bypassEffects = bypass; }

    void SetSpatialBlend(float blend) { _spatialBlend = blend; }
    AudioRolloff Rolloff() const { return _rolloff; }
    void SetRolloff(AudioRolloff rolloff) { _rolloff = rolloff; }
    float MinDistance() const { return _minDistance; }
    void SetMinDistance(float distance) { _minDistance = distance; }
    float MaxDistance() const { return _maxDistance; }
    void SetMaxDistance(float distance) { _maxDistance = distance; }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Audio;
    friend void Describe(TypeBuilder<AudioSource>& type);
    void Advance(float seconds);

    // Set in content.
    Ref<AudioClip> _clip;
    float _volume = 1.0f;
    float _pitch = 1.0f;
    bool _loop = false;
    bool _mute = false;
    bool _playOnCreation = false;
    float _side = 0.0f;          // from which it is heard, wherever its object is: -1 left to 1 right
    float _spatialBlend = 0.0f;  // 0 sounds the same everywhere, 1 comes from its object's place
    AudioRolloff _rolloff = AudioRolloff::Logarithmic;
    float _minDistance = 1.0f;  // nearer it gets no louder
    float _maxDistance = 500.0f;
    bool _bypassEffects = false;   // leaves out the filters on its object
    float _width = 0.0f;           // 1 fills the room between the ears, 0 comes from the middle
    Ref<AudioSource> _inTimeWith;  // begins where that one is, in a loop of the same tempo
    float _fade = 0.0f;            // seconds in which it follows a change of volume or filter, and dies away

    int _rank = 0;
    float _position = 0.0f;
    bool _isPlaying = false;
    std::uint32_t _start = 0;        // grows with each jump in the clip
    std::optional<float> _distance;  // from the listener, in the frame before
};

/// Hears the sources that have a place.
class AudioListener final : public Component {
public:
    float SpeedOfSound() const { return _speedOfSound; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(TypeBuilder<AudioListener>& type);
    float _speedOfSound = 0.0f;  // units a second: what comes nearer sounds higher; 0 leaves its pitch alone
};
void Describe(TypeBuilder<AudioListener>& type);

/// Takes the high tones from the source on its object. Of several the first that is enabled counts.
class LowPassFilter final : public Component {
public:
    float Cutoff() const { return _cutoff; }
    float Gain() const { return _gain; }

private:
    friend void Describe(TypeBuilder<LowPassFilter>& type);
    float _cutoff = 5000.0f;  // hertz
    float _gain = 1.0f;       // of what is left
};

}  // namespace Engine
