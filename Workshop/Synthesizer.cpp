/*
 * Renders notes to samples, mixes them and packs the mix as a WAV. Add() fetches a note from
 * SamplesOf(), which calls Render() once for each distinct voice and keeps the result, and lays it
 * over the mix at its start. The other steps rework the whole mix in place. Those that take
 * seconds count them at the full rate, so Halve() has to come after them. Wav() sets the loudness
 * last and leaves the mix as it is.
 */
#include "Workshop/Synthesizer.h"

#include "Engine/Content/Bytes.h"
#include "Engine/Math.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <random>

namespace Workshop {

namespace {

constexpr double Rate = 44100.0;
constexpr double Fade = 0.003;  // seconds at both ends, against clicks

std::size_t Place(double seconds) { return std::lround(seconds * Rate); }

/// What rounds off a jump of a wave at `phase`, which grows by `step` a sample. Without it, tones that nobody
/// wrote are heard below the note.
double Rounding(double phase, double step) {
    // Distances from the jump in samples, so that only the nearest sample on either side is
    // touched. With a step of 0.01, phase 0.005 gives -0.25 and phase 0.995 gives 0.25.
    const double after = phase / step, before = (phase - 1.0) / step;
    return after < 1.0 ? 2.0 * after - after * after - 1.0 : before > -1.0 ? before * before + 2.0 * before + 1.0 : 0.0;
}

/// A band-pass and a low-pass in one: two integrators in a loop.
class Filter {
public:
    // Multiplying by the width keeps the level in the middle of the band the same, however narrow
    // it is. Low() moves the same two integrators, so one filter serves one signal.
    double Band(double in, double hertz, double width) {
        Step(in, hertz, width);
        return _band * width;
    }
    double Low(double in, double hertz) {
        Step(in, hertz, 1.2);
        return _low;
    }

private:
    void Step(double in, double hertz, double damping) {
        // The limit, 6300 hertz, holds the angle below 0.45, where the short series is as good as
        // the sine.
        const double x = Engine::Pi * std::min(hertz, Rate / 7.0) / Rate, xx = x * x;
        const double f = 2.0 * x * (1.0 - xx / 6.0 * (1.0 - xx / 20.0));  // the sine of a small angle, in no time
        // The order matters: the band takes the low-pass value just made. With the old one the
        // loop would be damped less.
        _low += f * _band;
        _band += f * (in - _low - damping * _band);
    }
    double _low = 0.0, _band = 0.0;
};

/// What swings in a voice, before anything shapes it.
class Oscillator {
public:
    Oscillator(const Voice& voice, unsigned seed) : _voice(voice), _random(seed) {}

    double Next(double hertz, double sway) {
        const double step = hertz * (1.0 + sway) / Rate;
        _phase += step;
        _phase -= std::floor(_phase);
        switch (_voice.wave) {
            case Voice::Wave::Sine:
                return std::sin(2.0 * Engine::Pi * _phase);
            case Voice::Wave::Triangle:
                return 4.0 * std::abs(_phase - 0.5) - 1.0;
            case Voice::Wave::Square:
                // A square jumps twice a turn, up at 0 and down at 0.5, so the second correction
                // is taken half a turn away and subtracted.
                return 0.6 * ((_phase < 0.5 ? 1.0 : -1.0) + Rounding(_phase, step) -
                              Rounding(_phase < 0.5 ? _phase + 0.5 : _phase - 0.5, step));
            case Voice::Wave::Saw:
                return 0.6 * (2.0 * _phase - 1.0 - Rounding(_phase, step));
            case Voice::Wave::Noise:
                break;
        }
        return 2.5 * _tone.Band(static_cast<double>(_random()) / 1073741824.0 - 1.0, hertz, _voice.width);
    }

private:
    const Voice& _voice;
    std::minstd_rand _random;
    Filter _tone;
    double _phase = 0.0;
};

}  // namespace

static std::vector<float> Render(const Voice& voice, unsigned seed) {
    std::vector<float> samples(Place(voice.Length()));
    Oscillator oscillator(voice, seed);
    Filter muffler;
    // The factor that, applied once a sample, makes up the whole ratio. From 440 to 880 hertz in
    // one second it is 2 to the power of 1/44100, so the glide is even to the ear.
    const auto each = [&](double whole) { return std::pow(whole, 1.0 / static_cast<double>(samples.size())); };
    const double glide = each(voice.to / voice.from);
    const double close = voice.lowpass > 0.0 ? each(voice.closedTo / voice.lowpass) : 1.0;
    const double fade = voice.decay > 0.0 ? std::pow(0.001, 1.0 / (voice.decay * Rate)) : 1.0;
    // A quarter of the note, but within 0.003 and 0.06 seconds: a note of 0.1 seconds gets 0.025,
    // one of a second gets 0.06.
    const double release = std::clamp(voice.Length() / 4.0, Fade, 0.06);  // cut off at once, it sounds like a switch
    double hertz = voice.from, cutoff = voice.lowpass, strength = 1.0, t = 0.0;
    for (float& sample : samples) {
        const auto swing = [t](double times) { return std::sin(2.0 * Engine::Pi * times * t); };
        double value =
            oscillator.Next(hertz, voice.vibrato > 0.0 ? 0.005 * std::min(1.0, t / 0.3) * swing(voice.vibrato) : 0.0);
        if (voice.lowpass > 0.0)
            value = muffler.Low(value, cutoff);
        if (voice.tremolo > 0.0)
            value *= 0.65 + 0.35 * swing(voice.tremolo);
        // Multiplying by a sine puts two tones in place of one, the sum and the difference: 440
        // hertz with a ring of 100 become 340 and 540.
        if (voice.ring > 0.0)
            value *= swing(voice.ring);
        sample = static_cast<float>(value * strength * std::min(1.0, t / voice.attack) *
                                    std::min(1.0, (voice.Length() - t) / release));
        hertz *= glide;
        cutoff *= close;
        strength *= fade;
        t += 1.0 / Rate;
    }
    return samples;
}

const std::vector<float>& Sound::SamplesOf(Voice note) {
    // No two strokes of a brush are alike, but one notices no more than a few.
    const unsigned stroke = note.wave == Voice::Wave::Noise ? static_cast<unsigned>(Place(note.at)) / 16 % 5 : 0;
    // Start and volume leave the key, so that equal notes share their samples wherever they begin.
    // Render() reads neither, and `at` now only tells the variants of a noise apart: a start at
    // 0.5 seconds gives 22050 / 16 % 5, variant 3, with the seed 12289.
    note.at = stroke;
    note.volume = 1.0;
    const auto [known, isNew] = _notes.try_emplace(note);
    if (isNew)
        known->second = Render(note, 4096 * stroke + 1);
    return known->second;
}
void Sound::Add(const Voice& voice) {
    const std::vector<float>& note = SamplesOf(voice);
    const std::size_t first = Place(voice.at);
    _samples.resize(std::max(_samples.size(), first + note.size()), 0.0f);
    for (std::size_t i = 0; i < note.size(); ++i)
        _samples[first + i] += note[i] * static_cast<float>(voice.volume);
}

void Sound::CloseLoop(double seconds) {
    const std::size_t length = Place(seconds);
    // The remainder folds in even a tail longer than the loop: with a length of 100, sample 250
    // lands on 50.
    for (std::size_t i = length; i < _samples.size(); ++i)
        _samples[(i - length) % length] += _samples[i];
    _samples.resize(length);
}
void Sound::CrossFade(double seconds, double overlap) {
    const std::size_t length = Place(seconds), mixed = Place(overlap);
    _samples.resize(std::max(_samples.size(), length + mixed), 0.0f);
    for (std::size_t i = 0; i < mixed; ++i) {
        // The roots keep the power even between two unlike stretches of noise; halfway, each has
        // 0.71. Sample 0 is wholly the one that followed the end, so the seam goes on without a
        // jump.
        const float in = static_cast<float>(i) / static_cast<float>(mixed);
        _samples[i] = _samples[i] * std::sqrt(in) + _samples[length + i] * std::sqrt(1.0f - in);
    }
    _samples.resize(length);
}

/// Echoes so dense that nobody hears them singly.
void Sound::AddRoom(double strength) {
    // Each delay line has to hear the sound itself, not the echoes that the lines before it added.
    const std::vector<float> dry = _samples;
    for (const double seconds : {0.0297, 0.0371, 0.0411, 0.0437}) {
        std::vector<float> line(Place(seconds), 0.0f);
        // The line first runs through this stretch unheard, to fill as if the loop had played
        // before. At 0.78 a round, an echo is down to a thousandth after 28 rounds, about 1.2
        // seconds in the longest line.
        const std::size_t ahead = std::min(dry.size(), Place(1.5));  // what the end leaves is heard at the beginning
        float dull = 0.0f, rumble = 0.0f;
        std::size_t at = dry.size() - ahead;
        auto echo = line.begin();
        for (std::size_t i = 0; i < ahead + dry.size(); ++i) {
            if (i >= ahead)
                _samples[at] += *echo * static_cast<float>(strength);
            rumble += (dry[at] - rumble) * 0.04f;  // stays out, or the room booms
            dull += (*echo - dull) * 0.5f;
            *echo = dry[at] - rumble + dull * 0.78f;
            if (++at == dry.size())
                at = 0;
            if (++echo == line.end())
                echo = line.begin();
        }
    }
}

void Sound::Press(double drive) {
    // Brings the highest peak to `drive` before the curve. With 2 that peak ends at 0.96, while a
    // sample a tenth as high ends at 0.197 and so gains on it.
    const float gain = static_cast<float>(drive) / Loudest();
    for (float& sample : _samples)
        sample = std::tanh(sample * gain);
}

/// What is too high for so few samples stays out, or it would be heard as something lower.
void Sound::Halve() {
    constexpr std::size_t reach = 12;
    std::array<float, reach> weights{0.5f};
    // In this filter the even offsets other than 0 have no weight, so just the odd ones are worked
    // out and visited.
    for (std::size_t i = 1; i < reach; i += 2) {
        const float angle = Engine::Pi * static_cast<float>(i);
        weights[i] = std::sin(angle / 2.0f) / angle * (0.5f + 0.5f * std::cos(angle / reach));
    }
    const std::vector<float> whole = std::move(_samples);
    const std::size_t count = whole.size();
    _samples.assign(count / 2, 0.0f);
    for (std::size_t i = 0; i < _samples.size(); ++i) {
        _samples[i] = weights[0] * whole[2 * i];
        // The indexes wrap around, so that a loop stays closed at its seam.
        for (std::size_t k = 1; k < reach; k += 2)
            _samples[i] += weights[k] * (whole[(2 * i + k) % count] + whole[(2 * i + count - k) % count]);
    }
    // Wav() and LoudestMoment() go by this flag, which can tell of one halving only.
    _isHalved = true;
}

std::string Sound::Wav(bool loops) const {
    constexpr float peak = 0.95f, loudness = 0.13f;  // few sounds need peaks that have no room with it
    // The stricter limit wins. Both measures have a floor above zero, so silence does not divide
    // by zero.
    const float gain = std::min(peak / Loudest(), loudness / LoudestMoment());
    const auto rate = static_cast<std::uint32_t>(Rate) / (_isHalved ? 2 : 1);
    const std::size_t fade = loops ? 0 : Place(Fade);
    std::vector<std::int16_t> rounded;
    rounded.reserve(_samples.size());
    for (std::size_t i = 0; i < _samples.size(); ++i) {
        const std::size_t edge = std::min(i, _samples.size() - 1 - i);
        const float soft = edge < fade ? static_cast<float>(edge) / static_cast<float>(fade) : 1.0f;
        // With peaks held to 0.95 the largest value is 31128, which fits into 16 bits.
        rounded.push_back(static_cast<std::int16_t>(_samples[i] * gain * soft * 32767.0f));
    }

    const auto bytes = static_cast<std::uint32_t>(rounded.size() * 2);
    Engine::BytesWriter wav;
    const auto tag = [&wav](std::string_view text) { wav.Add(std::array{text[0], text[1], text[2], text[3]}); };
    tag("RIFF");
    // The 36 bytes between this number and the samples: 4 for the next tag, 24 for the format
    // block, 8 for the head of the data.
    wav.Add(36 + bytes);
    tag("WAVE");
    tag("fmt ");
    wav.Add(std::uint32_t{16});
    wav.Add(std::array<std::uint16_t, 2>{1, 1});  // plain samples, one channel
    wav.Add(rate);
    wav.Add(rate * 2);
    wav.Add(std::array<std::uint16_t, 2>{2, 16});
    tag("data");
    wav.Add(bytes);
    return wav.Bytes() + std::string(reinterpret_cast<const char*>(rounded.data()), bytes);
}

float Sound::Loudest() const {
    float loudest = 1e-6f;
    for (const float sample : _samples)
        loudest = std::max(loudest, std::abs(sample));
    return loudest;
}
/// As ears judge it, above all at the loudspeaker of a phone: over a tenth of a second, and with little weight on
/// low tones.
float Sound::LoudestMoment() const {
    const std::size_t moment = Place(_isHalved ? 0.05 : 0.1);
    const float low = 1.0f - std::exp(-2.0f * Engine::Pi * 250.0f / static_cast<float>(Rate));
    float bass = 0.0f, sum = 0.0f, loudest = 1e-9f;
    std::vector<float> squares;
    squares.reserve(_samples.size());
    for (std::size_t i = 0; i < _samples.size(); ++i) {
        bass += (_samples[i] - bass) * low;
        squares.push_back((_samples[i] - bass) * (_samples[i] - bass));
        // A running sum: the new square comes in, and the one a whole moment older drops out.
        sum += squares[i] - (i >= moment ? squares[i - moment] : 0.0f);
        loudest = std::max(loudest, sum);
    }
    // Divides by the full moment even if the sound is shorter, so brief sounds count as quieter: a
    // steady 0.4 that lasts a quarter of it is judged as 0.2.
    return std::sqrt(loudest / static_cast<float>(moment));
}

}  // namespace Workshop
