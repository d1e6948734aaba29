/*
 * Adds up the voices the game names into stereo samples. SetVoices matches them with those already
 * playing and changes only what they aim for; Mix, which may run on another thread, moves the
 * running volumes and filter there bit by bit, so that nothing clicks. Both lock the list while
 * they use it. A voice no longer named fades out before it is removed. Last comes a limiter, whose
 * gain carries over from one call to the next.
 */
#include "Engine/Audio/Mixer.h"

#include "Engine/Audio/AudioClip.h"
#include "Engine/Math.h"

namespace Engine {

/// How much of a change comes through a low-pass filter with each sample.
static float PassOf(const Mixer::Voice& voice) {
    // At 5000 Hz this is 1 - exp(-0.71), about 0.51; 1 lets everything through.
    return voice.cutoff > 0.0f ? 1.0f - std::exp(-2.0f * Pi * voice.cutoff / AudioClip::Rate) : 1.0f;
}

void Mixer::SetVoices(std::span<const Voice> voices) {
    const std::scoped_lock lock(_mutex);
    // All count as dropped until the loop below finds them named again.
    for (Playing& playing : _playing)
        playing.isWanted = false;
    for (const Voice& voice : voices) {
        const auto known = std::find_if(_playing.begin(), _playing.end(), [&](const Playing& playing) {
            // After a jump the start differs, so the old sound fades out while the new one begins
            // beside it.
            return playing.voice.source == voice.source && playing.voice.start == voice.start;
        });
        if (known == _playing.end()) {
            // Begins at its full volume and filter rather than fading in, which would blunt the
            // attack.
            Playing begun{voice, voice.left, voice.right, PassOf(voice)};
            begun.voice.position = PlaceOf(voice);
            _playing.push_back(std::move(begun));
            continue;
        }
        const double position = known->voice.position;  // this clock is finer than the game's
        known->voice = voice;
        known->voice.position = position;
        known->isWanted = true;
    }
}

/// Where a new one begins.
double Mixer::PlaceOf(const Voice& voice) const {
    // A leader counts only if it was handled earlier in this SetVoices call, as the rest are not
    // marked as wanted yet. With the leader at 66150 and half its pitch here, 33075 in a loop of
    // 22050 begins at 11025.
    for (const Playing& leader : _playing)
        if (leader.isWanted && leader.voice.source == voice.inTimeWith && !voice.samples->empty())
            return std::fmod(leader.voice.position * (voice.pitch / leader.voice.pitch),
                             static_cast<double>(voice.samples->size()));
    return voice.position;
}

/// An echo too short to be heard as one, which one ear adds and the other takes away: together they hear the sound as
/// it is. Low tones stay in the middle.
float Mixer::Widen(Playing& playing, std::size_t place) {
    const auto& samples = *playing.voice.samples;
    constexpr float lateness = 0.015f * static_cast<float>(AudioClip::Rate), bass = 0.035f;
    // Scaled by the pitch, so that the echo is 15 ms late in real time: 661 samples at pitch 1.
    // Near the start of a loop it comes from the end, which needs more samples than the delay.
    const auto late = static_cast<std::size_t>(lateness * playing.voice.pitch);
    const float echo = place >= late ? static_cast<float>(samples[place - late])
                       : playing.voice.loops && samples.size() > late
                           ? static_cast<float>(samples[place + samples.size() - late])
                           : 0.0f;
    playing.echo += (echo / 32768.0f - playing.echo) * playing.pass;
    playing.echoBass += (playing.echo - playing.echoBass) * bass;
    return (playing.echo - playing.echoBass) * playing.voice.width;
}

void Mixer::Add(Playing& playing, int greatestRank, std::span<float> stereo) {
    const auto& samples = *playing.voice.samples;
    const auto count = static_cast<double>(samples.size());
    constexpr float behind = 0.4f, makingRoom = 0.06f;  // 8 dB less, after so many seconds
    // With ranks 1 and 3 playing, the first drops to 0.4 of its volume. Rank 0 neither makes room
    // nor asks for it.
    const bool isBehind = playing.voice.rank > 0 && playing.voice.rank < greatestRank;
    const float share = !playing.isWanted ? 0.0f : isBehind ? behind : 1.0f;
    const float wantedLeft = playing.voice.left * share, wantedRight = playing.voice.right * share;
    const float wantedPass = PassOf(playing.voice);
    constexpr float shortest = 0.006f;  // seconds, against clicks
    const float fade = isBehind ? makingRoom : std::max(playing.voice.fade, shortest);
    // Each sample closes this part of the gap, so after the fade time about 63% of a change is
    // done.
    const float follow = 1.0f / (fade * static_cast<float>(AudioClip::Rate));
    double& position = playing.voice.position;
    for (std::size_t i = 0; i + 1 < stereo.size(); i += 2) {
        if (position >= count) {
            // An empty loop must end as well, or fmod would divide by zero.
            playing.hasEnded = !playing.voice.loops || count == 0.0;
            if (playing.hasEnded)
                return;
            position = std::fmod(position, count);
        }
        const auto place = static_cast<std::size_t>(position);
        // The neighbour to blend with: past the end a loop takes its first sample, any other sound
        // repeats its last.
        const std::size_t next = place + 1 < samples.size() ? place + 1 : playing.voice.loops ? 0 : place;
        const float between = static_cast<float>(position - static_cast<double>(place));
        const float sample =
            LerpUnclamped(static_cast<float>(samples[place]), static_cast<float>(samples[next]), between) / 32768.0f;
        playing.filtered += (sample - playing.filtered) * playing.pass;
        playing.pass += (wantedPass - playing.pass) * follow;
        playing.left += (wantedLeft - playing.left) * follow;
        playing.right += (wantedRight - playing.right) * follow;
        const float apart = playing.voice.width > 0.0f ? Widen(playing, place) : 0.0f;
        stereo[i] += (playing.filtered + apart) * playing.left;
        stereo[i + 1] += (playing.filtered - apart) * playing.right;
        position += static_cast<double>(playing.voice.pitch);
    }
}

void Mixer::Mix(std::span<float> stereo) {
    std::fill(stereo.begin(), stereo.end(), 0.0f);
    {
        const std::scoped_lock lock(_mutex);
        int greatestRank = 0;
        for (const Playing& playing : _playing)
            if (playing.isWanted && !playing.hasEnded)
                greatestRank = std::max(greatestRank, playing.voice.rank);
        for (Playing& playing : _playing)
            Add(playing, greatestRank, stereo);
        std::erase_if(_playing, [](const Playing& playing) {
            // An ended one stays while the game still names it, or it would begin anew.
            return !playing.isWanted && (playing.hasEnded || playing.left + playing.right < 1e-3f);
        });
    }
    for (std::size_t i = 0; i + 1 < stereo.size(); i += 2) {  // turns all down when many are loud at once
        const float peak = std::max(std::abs(stereo[i]), std::abs(stereo[i + 1])) * _gain;
        // Turns down at once and recovers slowly: a peak of 1.9 halves a gain of 1, which takes
        // about 0.45 s to return. Both ears share the gain, so the sound keeps its side.
        _gain = peak > 0.95f ? _gain * 0.95f / peak : std::min(1.0f, _gain + 1.0f / 40000.0f);
        stereo[i] *= _gain;
        stereo[i + 1] *= _gain;
    }
}

}  // namespace Engine
