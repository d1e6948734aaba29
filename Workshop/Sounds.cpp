/*
 * Turns a recipe of sounds into WAV files. WriteSounds starts a SoundWriter at each unindented
 * line, whose words set length, tempo and effects, and feeds it the indented ones. Such a line
 * either adds chords or becomes a Part, whose voice is copied for each note, given a time and
 * pitch, and mixed into one Sound. Finish then closes the loop, adds the effects and returns the
 * file's bytes. Chords have to stand before the patterns that use them, because notes are placed
 * as soon as their line is read.
 */
#include "Workshop/Sounds.h"

#include "Workshop/Formula.h"
#include "Workshop/Synthesizer.h"

#include <array>
#include <cctype>
#include <cmath>
#include <map>
#include <optional>

namespace Workshop {

namespace {

// The place of a letter in the table is its count of half tones above C, with blanks for the black
// keys. "F#5" gives 5 + 1 - 9 = -3 half tones from A and one octave up, so 440 * 2^0.75, about
// 740. Text that is no note, such as "300", gives nothing, and Pitch then evaluates it as hertz.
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

/// "Am7", "F#", "Bbmaj7"
struct Chord {
    // "Am7" splits into A and "m7", which is minor with a minor seventh; "Bbmaj7" into Bb and
    // "maj7", which is neither, though it also begins with "m". A plain "7" lowers only the
    // seventh.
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
        // Also keeps the index into the nine steps below within range.
        if (step < '1' || step > '9')
            throw RecipeError(std::string("a pattern knows 1 to 9, x, X, o, \"|\" and \".\", not \"") + step + "\"");
        const std::array steps{0, 2, isMinor ? 3 : 4, 5, 7, 9, hasMinorSeventh ? 10 : 11, 12, 14};
        return steps[step - '1'];
    }

    double root = 1.0;  // its pitch over that of C
    bool isMinor = false;
    bool hasMinorSeventh = false;
};

/// What one line says: a voice, and which notes it plays when.
struct Part {
    explicit Part(const std::vector<std::string>& words);

    Voice voice;
    std::vector<std::string> notes;  // one after the other
    int times = 1;                   // all of them
    double every = 0.0;              // seconds from one to the next

    // In music.
    std::vector<std::string> patterns, tune;
    std::vector<int> bars;  // empty: all
    bool isClose = false;
    double echo = 0.0;

private:
    void Set(const std::string& option, const std::string& value);
};

Part::Part(const std::vector<std::string>& words) {
    using enum Voice::Wave;
    static const std::map<std::string_view, Voice::Wave> waves = {
        {"sine", Sine}, {"triangle", Triangle}, {"square", Square}, {"saw", Saw}, {"noise", Noise}};
    const auto wave = waves.find(words[0]);
    if (words.size() < 2 || wave == waves.end())
        throw RecipeError("a voice is written as in \"sine E6 decay 0.25\"");
    voice.wave = wave->second;
    // Without a "-" front and back are the same word, so a steady pitch is a sweep from itself to
    // itself.
    const auto sweep = Split(words[1], '-');
    voice.from = Pitch(sweep[0]);
    voice.to = Pitch(sweep.back());
    notes = {words[1]};

    // Each branch moves on by what it uses up. "then" takes words as long as they are note names,
    // so hertz cannot follow it, and "tune" swallows the rest of the line, so other options must
    // stand before it.
    for (auto next = words.begin() + 2; next != words.end();) {
        const std::string& option = *next++;
        if (option == "close") {
            isClose = true;
        } else if (option == "then") {
            while (next != words.end() && HertzOf(*next))
                notes.push_back(*next++);
        } else if (option == "tune") {
            tune.assign(next, words.end());
            std::erase(tune, "|");
            next = words.end();
        } else if (next == words.end()) {
            throw RecipeError("\"" + option + "\" needs a value");
        } else {
            Set(option, *next++);
        }
    }
}

void Part::Set(const std::string& option, const std::string& value) {
    if (option == "play") {
        patterns = Split(value, '|');
    } else if (option == "bars") {
        // In "9-16" stoi stops at the dash and reads 9, and the rest gives 16. In "25" find
        // returns npos, and npos + 1 is 0, so the whole text is read again and the range is one
        // bar.
        for (const std::string& range : Split(value, ','))
            for (int bar = std::stoi(range), last = std::stoi(range.substr(range.find('-') + 1)); bar <= last; ++bar)
                bars.push_back(bar);
    } else if (option == "times") {
        times = std::stoi(value);
    } else if (option == "lowpass") {
        const auto range = Split(value, '-');
        voice.lowpass = Evaluate(range[0]);
        voice.closedTo = Evaluate(range.back());
    } else {
        // Built anew for each call, since the pointers lead into this one part.
        const std::map<std::string_view, double*> numbers{{"at", &voice.at},
                                                          {"for", &voice.length},
                                                          {"decay", &voice.decay},
                                                          {"attack", &voice.attack},
                                                          {"volume", &voice.volume},
                                                          {"tremolo", &voice.tremolo},
                                                          {"vibrato", &voice.vibrato},
                                                          {"ring", &voice.ring},
                                                          {"width", &voice.width},
                                                          {"every", &every},
                                                          {"echo", &echo}};
        const auto number = numbers.find(option);
        if (number == numbers.end())
            throw RecipeError("a voice has no \"" + option + "\"" + Nearest(option, numbers));
        *number->second = Evaluate(value);
    }
}

/// A sound of the recipe, line by line.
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
            else if (std::isdigit(static_cast<unsigned char>(words[i][0])))
                _length = Evaluate(words[i]);
            else
                throw RecipeError("a sound has no \"" + words[i] + "\"" +
                                  Engine::Suggestion(words[i], {"loop", "tempo", "drive", "room", "swing"}));
        }
        // Waits for all words, so length and tempo may come in either order. With a tempo the
        // length counts whole bars: "32 tempo 120" makes bars of 240 / 120 = 2 seconds, 64 in all.
        if (_bar > 0.0) {
            _bars = static_cast<int>(_length);
            _length = _bars * _bar;
        }
    }

    void Add(const Line& line) {
        const std::vector<std::string> words = line.Words();
        if (words[0] == "chords") {
            for (std::size_t i = 1; i < words.size(); ++i)
                _chords.emplace_back(words[i]);
            return;
        }
        Part part(words);
        // A voice without a length of its own lasts as long as the sound. In a loop it runs on by
        // Overlap, which gives Finish the extra stretch that it cross-fades.
        if (part.voice.Length() <= 0.0 && _length > 0.0) {
            part.voice.length = _length + (_loops ? Overlap : 0.0);
            _isSteady = true;
        }
        if (part.bars.empty())
            for (int bar = 1; bar <= _bars; ++bar)
                part.bars.push_back(bar);
        if (!part.patterns.empty())
            PlayPatterns(part);
        else if (!part.tune.empty())
            PlayTune(part);
        else
            PlayNotes(part);
    }

    bool IsMusic() const { return _bars > 0; }

    // Changes the sound in place, so it must run only once. The room comes before the drive, which
    // therefore presses the echoes of the room too, and halving comes last, so the effects work on
    // the full number of samples.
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

    // Three echoes follow, three sixteenths apart, each softer by the same factor: 0.3 gives 0.3,
    // 0.09 and 0.027.
    void Play(Voice note, double echo) {
        _sound.Add(note);
        for (int i = 0; echo > 0.0 && i < 3; ++i) {
            note.at += _bar * 3.0 / 16.0;
            note.volume *= echo;
            _sound.Add(note);
        }
    }

    // A factor over the voice's pitch, which is taken as a C: step 3 of Am7 is 1.682 * 2^(3/12) =
    // 2, the C above. With three chords, bar 4 has the first again.
    double HeightInChord(int bar, char step) const {
        if (_chords.empty())
            throw RecipeError("a pattern of steps needs \"chords\"");
        const Chord& chord = _chords[(bar - 1) % _chords.size()];
        return chord.root * std::pow(2.0, chord.HalfTones(step) / 12.0);
    }

    void PlayNotes(const Part& part) {
        for (std::size_t i = 0; i < part.notes.size() * part.times; ++i) {
            Voice note = part.voice;
            note.at += part.every * static_cast<double>(i);
            // A single note keeps its voice's from and to, as setting them here would flatten a
            // sweep.
            if (part.notes.size() > 1)
                note.from = note.to = Pitch(part.notes[i % part.notes.size()]);
            _sound.Add(note);
        }
    }

    /// A hand plays beats louder than what lies between them, and no two notes quite alike.
    static void PlayByHand(Voice& note, int bar, std::size_t sixteenth) {
        const double strength = sixteenth % 4 == 0 ? 1.06 : sixteenth % 2 == 0 ? 0.98 : 0.9;
        const auto moment = static_cast<unsigned>(bar) * 16 + static_cast<unsigned>(sixteenth);
        // Worked out from the moment instead of drawn at random, so the same recipe gives the same
        // notes each time. It lies between 0 and 1, which changes the volume by up to 8 percent
        // and delays by up to 5 milliseconds.
        const double chance = (moment * 2654435761u >> 16 & 0xff) / 255.0;  // of all its voices alike
        note.volume *= strength * (0.92 + 0.16 * chance);
        note.at += 0.005 * chance;
    }

    void PlayPatterns(const Part& part) {
        for (std::size_t i = 0; i < part.bars.size(); ++i) {
            // Counts the part's own bars, so with "bars 9-16" the first pattern falls on bar 9. Up
            // to eight characters make eighths, more make sixteenths, and a short pattern such as
            // "x..." repeats within its bar.
            const std::string& steps = part.patterns[i % part.patterns.size()];
            const std::size_t count = steps.size() > 8 ? 16 : 8;
            for (std::size_t at = 0; at < count; ++at) {
                const char step = steps[at % steps.size()];
                if (step == '.')
                    continue;
                Voice note = part.voice;
                note.at = TimeOf(part.bars[i], static_cast<double>(at * 16 / count));
                if (step == 'X' || step == 'o')
                    note.volume *= step == 'X' ? 1.4 : 0.45;
                else if (step != 'x') {
                    note.from = note.to = part.voice.from * HeightInChord(part.bars[i], step);
                    PlayByHand(note, part.bars[i], at * 16 / count);
                }
                // Brings step 5 of Am7 from 2.52 down to 1.26 times the voice's pitch. The limit
                // is a little below 2, so that an exact octave folds down even if rounding leaves
                // it slightly short.
                while (part.isClose && note.from >= part.voice.from * 1.999)
                    note.from = note.to = note.from / 2.0;
                Play(note, part.echo);
            }
        }
    }

    void PlayTune(const Part& part) {
        const auto at = [&tune = part.tune](std::size_t i) -> const std::string& { return tune[i % tune.size()]; };
        const std::size_t count = part.bars.size() * 8;
        for (std::size_t i = 0, held = 1; i < count; i += held) {
            // Counts the "-" behind a note, also across a bar line, and the outer loop then jumps
            // over them. A "-" behind "." lengthens the rest.
            for (held = 1; i + held < count && at(i + held) == "-";)
                ++held;
            if (at(i) == ".")
                continue;
            Voice note = part.voice;
            note.at = TimeOf(part.bars[i / 8], (i % 8) * 2.0);
            note.from = note.to = Pitch(at(i));
            constexpr double legato = 0.04;  // it dies away as the next one begins
            note.length = static_cast<double>(held) * _bar / 8.0 + legato;
            Play(note, part.echo);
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
            // Must come before the name changes, because the finished sound is written under the
            // old one.
            finish();
            name = line.FirstWord();
            sound.emplace(line);
        } else if (sound) {
            sound->Add(line);
        }
    });
    // No further head follows the last sound, so it is written here.
    finish();
}

}  // namespace Workshop
