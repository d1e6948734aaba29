#include "Workshop/Sounds.h"

#include "Engine/Content/Bytes.h"
#include "Engine/Math.h"
#include "Workshop/Formula.h"

#include <map>
#include <random>

namespace Workshop {

namespace {

constexpr double Rate = 44100.0;
constexpr float Peak = 0.95f;
constexpr float Loudness = 0.13f;  // of all sounds; few need peaks that have no room with it
constexpr double Fade = 0.003;  // seconds at both ends, against clicks

std::optional<double> HertzOf(std::string_view note) {  // "F#5", "Bb4"
    const std::size_t step = std::string_view("C D EF G A B").find(note.empty() ? ' ' : note[0]);
    if (note.size() < 2 || step == std::string_view::npos || note[0] == ' ')
        return {};
    const int raised = note[1] == '#' ? 1 : note[1] == 'b' ? -1 : 0;
    const int octave = note.back() - '0';
    return 440.0 * std::pow(2.0, (static_cast<double>(step) + raised - 9.0) / 12.0 + octave - 4);
}

double Pitch(const std::string& text) {
    const auto note = HertzOf(text);
    return note ? *note : Evaluate(text);
}

struct Voice {
    std::string wave;
    double from = 440.0, to = 440.0;
    double at = 0.0, length = 0.0, decay = 0.0, attack = 0.002, volume = 1.0;
    double lowpass = 0.0, closedTo = 0.0;  // the low-pass moves between these over a note
    double tremolo = 0.0, vibrato = 0.0, ring = 0.0, width = 0.6;

    double End() const { return at + Length(); }
    double Length() const { return length > 0.0 ? length : decay > 0.0 ? decay : 0.0; }
};

/// What rounds off a jump of a wave at `phase`, which grows by `step` a sample. Without it, tones that nobody
/// wrote are heard below the note.
double Rounding(double phase, double step) {
    const double after = phase / step, before = (phase - 1.0) / step;
    return after < 1.0     ? 2.0 * after - after * after - 1.0
           : before > -1.0 ? before * before + 2.0 * before + 1.0
                           : 0.0;
}

/// A band-pass and a low-pass in one: two integrators in a loop.
class Filter {
public:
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
        const double f = 2.0 * std::sin(Engine::Pi * std::min(hertz, Rate / 7.0) / Rate);
        _low += f * _band;
        _band += f * (in - _low - damping * _band);
    }
    double _low = 0.0, _band = 0.0;
};

class Sound {
public:
    void Reserve(double seconds) { _samples.resize(std::max(_samples.size(), Place(seconds)), 0.0f); }

    void Add(const Voice& voice) {
        Reserve(voice.End());
        std::minstd_rand random(static_cast<unsigned>(_samples.size() + Place(voice.at)) | 1u);
        Filter tone, muffler;
        const std::size_t first = Place(voice.at), count = Place(voice.Length());
        const auto each = [count](double whole) { return std::pow(whole, 1.0 / static_cast<double>(count)); };
        const double glide = each(voice.to / voice.from);
        const double close = voice.lowpass > 0.0 ? each(voice.closedTo / voice.lowpass) : 1.0;
        const double fade = voice.decay > 0.0 ? std::pow(0.001, 1.0 / (voice.decay * Rate)) : 1.0;
        double phase = 0.0, hertz = voice.from, cutoff = voice.lowpass, strength = 1.0;
        for (std::size_t i = 0; i < count && first + i < _samples.size();
             ++i, hertz *= glide, cutoff *= close, strength *= fade) {
            const double t = static_cast<double>(i) / Rate;
            const double sway = voice.vibrato > 0.0 ? 0.005 * std::min(1.0, t / 0.3) *
                                                          std::sin(2.0 * Engine::Pi * voice.vibrato * t)
                                                    : 0.0;
            const double step = hertz * (1.0 + sway) / Rate;
            phase += step;
            phase -= std::floor(phase);
            double value = 0.0;
            if (voice.wave == "sine")
                value = std::sin(2.0 * Engine::Pi * phase);
            else if (voice.wave == "triangle")
                value = 4.0 * std::abs(phase - 0.5) - 1.0;
            else if (voice.wave == "square")
                value = 0.6 * ((phase < 0.5 ? 1.0 : -1.0) + Rounding(phase, step) -
                               Rounding(phase < 0.5 ? phase + 0.5 : phase - 0.5, step));
            else if (voice.wave == "saw")
                value = 0.6 * (2.0 * phase - 1.0 - Rounding(phase, step));
            else
                value =
                    2.5 * tone.Band(static_cast<double>(random()) / 1073741824.0 - 1.0, hertz, voice.width);

            if (voice.lowpass > 0.0)
                value = muffler.Low(value, cutoff);
            if (voice.tremolo > 0.0)
                value *= 0.65 + 0.35 * std::sin(2.0 * Engine::Pi * voice.tremolo * t);
            if (voice.ring > 0.0)
                value *= std::sin(2.0 * Engine::Pi * voice.ring * t);
            value *= strength * std::min(1.0, t / voice.attack) * std::min(1.0, (voice.Length() - t) / Fade);
            _samples[first + i] += static_cast<float>(value * voice.volume);
        }
    }

    /// What rings on behind the end sounds at the start again.
    void CloseLoop(double seconds) {
        const std::size_t length = Place(seconds);
        for (std::size_t i = length; i < _samples.size(); ++i)
            _samples[(i - length) % length] += _samples[i];
        _samples.resize(length);
    }
    /// For steady noises: the end runs over softly into the start.
    void CrossFade(double seconds, double overlap) {
        const std::size_t length = Place(seconds), mixed = Place(overlap);
        _samples.resize(std::max(_samples.size(), length + mixed), 0.0f);
        for (std::size_t i = 0; i < mixed; ++i) {
            const float in = static_cast<float>(i) / static_cast<float>(mixed);
            _samples[i] = _samples[i] * std::sqrt(in) + _samples[length + i] * std::sqrt(1.0f - in);
        }
        _samples.resize(length);
    }

    /// Lets a loop sound as in a room: echoes so dense that nobody hears them singly.
    void AddRoom(double strength) {
        const std::vector<float> dry = _samples;
        for (const double seconds : {0.0297, 0.0371, 0.0411, 0.0437}) {
            std::vector<float> line(Place(seconds), 0.0f);
            float dull = 0.0f, rumble = 0.0f;
            for (std::size_t i = 0; i < 2 * dry.size(); ++i) {  // again with what the first round left
                const std::size_t at = i % dry.size();
                float& echo = line[i % line.size()];
                if (i >= dry.size())
                    _samples[at] += echo * static_cast<float>(strength);
                rumble += (dry[at] - rumble) * 0.04f;  // stays out, or the room booms
                dull += (echo - dull) * 0.5f;
                echo = dry[at] - rumble + dull * 0.78f;
            }
        }
    }

    /// Rounds off the peaks, so that all the rest can be louder.
    void Press(double drive) {
        const float gain = static_cast<float>(drive) / Loudest();
        for (float& sample : _samples)
            sample = std::tanh(sample * gain);
    }

    /// Half as many samples a second: who plays it for minutes would have to keep them all in memory. What is too high
    /// for it stays out, or it would be heard as something lower.
    void Halve() {
        constexpr std::size_t reach = 12;
        std::array<float, reach> weights{0.5f};
        for (std::size_t i = 1; i < reach; i += 2) {
            const float angle = Engine::Pi * static_cast<float>(i);
            weights[i] = std::sin(angle / 2.0f) / angle * (0.5f + 0.5f * std::cos(angle / reach));
        }
        const std::vector<float> whole = std::move(_samples);
        const std::size_t count = whole.size();
        _samples.assign(count / 2, 0.0f);
        for (std::size_t i = 0; i < _samples.size(); ++i) {
            _samples[i] = weights[0] * whole[2 * i];
            for (std::size_t k = 1; k < reach; k += 2)
                _samples[i] += weights[k] * (whole[(2 * i + k) % count] + whole[(2 * i + count - k) % count]);
        }
        _isHalved = true;
    }

    std::string Wav(bool loops) {
        const float gain = std::min(Peak / Loudest(), Loudness / LoudestMoment());
        const auto rate = static_cast<std::uint32_t>(Rate) / (_isHalved ? 2 : 1);
        const std::size_t fade = loops ? 0 : Place(Fade);
        std::vector<std::int16_t> rounded;
        rounded.reserve(_samples.size());
        for (std::size_t i = 0; i < _samples.size(); ++i) {
            const std::size_t edge = std::min(i, _samples.size() - 1 - i);
            const float soft = edge < fade ? static_cast<float>(edge) / static_cast<float>(fade) : 1.0f;
            rounded.push_back(static_cast<std::int16_t>(_samples[i] * gain * soft * 32767.0f));
        }

        const auto bytes = static_cast<std::uint32_t>(rounded.size() * 2);
        Engine::BytesWriter wav;
        const auto tag = [&wav](const char(&text)[5]) {
            wav.Add(std::array{text[0], text[1], text[2], text[3]});
        };
        tag("RIFF");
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

private:
    float Loudest() const {
        float loudest = 1e-6f;
        for (const float sample : _samples)
            loudest = std::max(loudest, std::abs(sample));
        return loudest;
    }
    /// As ears judge it, above all at the loudspeaker of a phone: over a tenth of a second, and with little weight on
    /// low tones.
    float LoudestMoment() const {
        const std::size_t moment = Place(_isHalved ? 0.05 : 0.1);
        const float low = 1.0f - std::exp(-2.0f * Engine::Pi * 250.0f / static_cast<float>(Rate));
        float bass = 0.0f, sum = 0.0f, loudest = 1e-9f;
        std::vector<float> squares;
        squares.reserve(_samples.size());
        for (std::size_t i = 0; i < _samples.size(); ++i) {
            bass += (_samples[i] - bass) * low;
            squares.push_back((_samples[i] - bass) * (_samples[i] - bass));
            sum += squares[i] - (i >= moment ? squares[i - moment] : 0.0f);
            loudest = std::max(loudest, sum);
        }
        return std::sqrt(loudest / static_cast<float>(moment));
    }
    static std::size_t Place(double seconds) { return static_cast<std::size_t>(std::lround(seconds * Rate)); }

    std::vector<float> _samples;
    bool _isHalved = false;
};

/// "Am7", "F#", "Bbmaj7"
struct Chord {
    explicit Chord(const std::string& name) {
        const std::size_t rootLength = name.size() > 1 && (name[1] == '#' || name[1] == 'b') ? 2 : 1;
        const auto hertz = HertzOf(name.substr(0, rootLength) + "4");
        if (!hertz)
            throw RecipeError("a chord is written as in \"Am7\", not \"" + name + "\"");
        root = *hertz / *HertzOf("C4");
        const std::string kind = name.substr(rootLength);
        isMinor = kind.starts_with("m") && !kind.starts_with("maj");
        hasMinorSeventh = isMinor || kind == "7";
    }
    /// Half tones above the root, by the step that a pattern names.
    int HalfTones(char step) const {
        switch (step) {
            case '1':
                return 0;
            case '2':
                return 2;
            case '3':
                return isMinor ? 3 : 4;
            case '4':
                return 5;
            case '5':
                return 7;
            case '6':
                return 9;
            case '7':
                return hasMinorSeventh ? 10 : 11;
            case '8':
                return 12;
            case '9':
                return 14;
            default:
                throw RecipeError(std::string("a pattern knows 1 to 9, x, X, o, \"|\" and \".\", not \"") +
                                  step + "\"");
        }
    }

    double root = 1.0;  // its pitch over that of C
    bool isMinor = false;
    bool hasMinorSeventh = false;
};

class SoundWriter {
public:
    explicit SoundWriter(const Line& head) {
        const std::vector<std::string> words = head.Words();
        for (std::size_t i = 1; i < words.size(); ++i) {
            if (words[i] == "loop")
                _loops = true;
            else if (words[i] == "tempo")
                _bar = 240.0 / Evaluate(words.at(++i));
            else if (words[i] == "drive")
                _drive = Evaluate(words.at(++i));
            else if (words[i] == "room")
                _room = Evaluate(words.at(++i));
            else if (words[i] == "swing")
                _swing = Evaluate(words.at(++i));
            else
                _length = Evaluate(words[i]);
        }
        if (_bar > 0.0) {
            _bars = static_cast<int>(_length);
            _length = _bars * _bar;
        }
    }

    void AddVoice(const Line& line) {
        const std::vector<std::string> words = line.Words();
        if (words[0] == "chords") {
            for (std::size_t i = 1; i < words.size(); ++i)
                _chords.emplace_back(words[i]);
            return;
        }
        Voice voice;
        voice.wave = words[0];
        if (words.size() < 2 || !(voice.wave == "sine" || voice.wave == "triangle" ||
                                  voice.wave == "square" || voice.wave == "saw" || voice.wave == "noise"))
            throw RecipeError("a voice is written as in \"sine E6 decay 0.25\"");
        const auto sweep = Split(words[1], '-');
        voice.from = Pitch(sweep[0]);
        voice.to = Pitch(sweep.back());

        std::vector<std::string> notes{words[1]};
        std::string pattern, tune;
        int times = 1;
        std::vector<int> bars;
        bool isClose = false;
        double every = 0.0, echo = 0.0;
        for (std::size_t i = 2; i < words.size(); ++i) {
            const std::string& option = words[i];
            if (option == "then") {
                while (i + 1 < words.size() && HertzOf(words[i + 1]))
                    notes.push_back(words[++i]);
                continue;
            }
            if (option == "tune") {
                while (i + 1 < words.size())
                    tune += words[++i] + " ";
                continue;
            }
            if (option == "close") {
                isClose = true;
                continue;
            }
            if (i + 1 == words.size())
                throw RecipeError("\"" + option + "\" needs a value");
            const std::string& value = words[++i];
            if (option == "play") {
                pattern = value;
            } else if (option == "bars") {
                for (const std::string& range : Split(value, ','))
                    for (int bar = std::stoi(range), last = std::stoi(range.substr(range.find('-') + 1));
                         bar <= last; ++bar)
                        bars.push_back(bar);
            } else if (option == "times") {
                times = std::stoi(value);
            } else if (option == "every") {
                every = Evaluate(value);
            } else if (option == "echo") {
                echo = Evaluate(value);
            } else if (option == "lowpass") {
                const auto range = Split(value, '-');
                voice.lowpass = Evaluate(range[0]);
                voice.closedTo = Evaluate(range.back());
            } else {
                const std::map<std::string_view, double*> known{
                    {"at", &voice.at},           {"for", &voice.length},    {"decay", &voice.decay},
                    {"attack", &voice.attack},   {"volume", &voice.volume}, {"tremolo", &voice.tremolo},
                    {"vibrato", &voice.vibrato}, {"ring", &voice.ring},     {"width", &voice.width}};
                const auto target = known.find(option);
                if (target == known.end())
                    throw RecipeError("a voice has no \"" + option + "\"");
                *target->second = Evaluate(value);
            }
        }
        if (voice.Length() <= 0.0 && _length > 0.0)
            voice.length = _length + (_loops ? Overlap : 0.0), _isSteady = true;

        if (bars.empty())
            for (int bar = 1; bar <= _bars; ++bar)
                bars.push_back(bar);
        if (!pattern.empty()) {
            PlayPattern(voice, pattern, bars, isClose, echo);
        } else if (!tune.empty()) {
            PlayTune(voice, tune, bars, echo);
        } else {
            for (std::size_t i = 0; i < notes.size() * static_cast<std::size_t>(times); ++i) {
                Voice next = voice;
                next.at += every * static_cast<double>(i);
                if (notes.size() > 1)
                    next.from = next.to = Pitch(notes[i % notes.size()]);
                _sound.Add(next);
            }
        }
    }

    bool IsMusic() const { return _bars > 0; }

    std::string Finish() {
        if (_loops && _isSteady)
            _sound.CrossFade(_length, Overlap);
        else if (_loops)
            _sound.CloseLoop(_length);
        if (_room > 0.0)
            _sound.AddRoom(_room);
        if (_drive > 0.0)
            _sound.Press(_drive);
        if (IsMusic())
            _sound.Halve();
        return _sound.Wav(_loops);
    }

private:
    static constexpr double Overlap = 0.15;

    /// When a sixteenth of a bar is played: every second one comes late, which makes the swing.
    double TimeOf(int bar, double sixteenth) const {
        const double pair = std::floor(sixteenth / 2.0);
        return ((bar - 1) + (pair + (sixteenth - 2.0 * pair) * _swing) / 8.0) * _bar;
    }

    void Play(Voice note, double echo) {
        _sound.Add(note);
        for (int i = 0; echo > 0.0 && i < 3; ++i) {
            note.at += _bar * 3.0 / 16.0;
            note.volume *= echo;
            _sound.Add(note);
        }
    }

    double HeightInChord(int bar, char step) const {
        if (_chords.empty())
            throw RecipeError("a pattern of steps needs \"chords\"");
        const Chord& chord = _chords[static_cast<std::size_t>(bar - 1) % _chords.size()];
        return chord.root * std::pow(2.0, chord.HalfTones(step) / 12.0);
    }

    void PlayPattern(const Voice& voice, const std::string& pattern, const std::vector<int>& bars,
                     bool isClose, double echo) {
        const std::vector<std::string> patterns = Split(pattern, '|');
        for (std::size_t i = 0; i < bars.size(); ++i) {
            const std::string& steps = patterns[i % patterns.size()];
            const std::size_t count = steps.size() > 8 ? 16 : 8;
            for (std::size_t at = 0; at < count; ++at) {
                const char step = steps[at % steps.size()];
                if (step == '.')
                    continue;
                Voice note = voice;
                note.at = TimeOf(bars[i], static_cast<double>(at * 16 / count));
                if (step == 'X' || step == 'o')
                    note.volume *= step == 'X' ? 1.4 : 0.45;
                else if (step != 'x')
                    note.from = note.to = voice.from * HeightInChord(bars[i], step);
                while (isClose && note.from >= voice.from * 1.999)
                    note.from = note.to = note.from / 2.0;
                Play(note, echo);
            }
        }
    }

    void PlayTune(const Voice& voice, const std::string& tune, const std::vector<int>& bars, double echo) {
        std::string melody = tune;
        std::erase(melody, '|');
        const std::vector<std::string> notes = Line{0, 0, melody}.Words();
        for (std::size_t i = 0, held = 1; i < notes.size(); i += held) {
            for (held = 1; i + held < notes.size() && notes[i + held] == "-";)
                ++held;
            const std::size_t bar = i / 8;
            if (notes[i] == "." || bar >= bars.size())
                continue;
            Voice note = voice;
            note.at = TimeOf(bars[bar], static_cast<double>(i % 8) * 2.0);
            note.from = note.to = Pitch(notes[i]);
            note.length = static_cast<double>(held) * _bar / 8.0;
            Play(note, echo);
        }
    }

    Sound _sound;
    bool _loops = false;
    bool _isSteady = false;
    double _length = 0.0;
    double _bar = 0.0;    // seconds
    double _swing = 0.5;  // where the second of two sixteenths lies between them
    double _room = 0.0, _drive = 0.0;
    int _bars = 0;
    std::vector<Chord> _chords;
};

}  // namespace

void WriteSounds(const Recipe& recipe, const std::filesystem::path& folder,
                 const std::filesystem::path& folderOfMusic) {
    std::optional<SoundWriter> sound;
    std::string name;
    const auto finish = [&] {
        if (sound)
            WriteFile((sound->IsMusic() ? folderOfMusic : folder) / (name + ".wav"), sound->Finish());
    };
    recipe.ForEachLine([&](const Line& line) {
        if (line.indent == 0) {
            finish();
            name = line.FirstWord();
            sound.emplace(line);
        } else if (sound) {
            sound->AddVoice(line);
        }
    });
    finish();
}

}  // namespace Workshop
