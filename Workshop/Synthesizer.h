#pragma once

#include <compare>
#include <map>
#include <string>
#include <vector>

namespace Workshop {

/// One note, and how it is played.
struct Voice {
    enum class Wave { Sine, Triangle, Square, Saw, Noise };
    Wave wave = Wave::Sine;
    double from = 440.0, to = 440.0;  // hertz: it glides
    double at = 0.0, length = 0.0;    // seconds; without a length the decay ends it
    double decay = 0.0;               // seconds until a thousandth is left
    double attack = 0.002, volume = 1.0;
    double lowpass = 0.0, closedTo = 0.0;             // the low-pass moves between these over a note; 0 for none
    double tremolo = 0.0, vibrato = 0.0, ring = 0.0;  // hertz; 0 for none
    double width = 0.6;                               // of a noise's band; 1 is as wide as its pitch

    double Length() const { return length > 0.0 ? length : decay; }
    double End() const { return at + Length(); }
    auto operator<=>(const Voice&) const = default;
};

/// A sound in the making: voices are added, then the whole is rounded off.
class Sound {
public:
    void Add(const Voice& voice);

    void CloseLoop(double seconds);                  // what rings on behind the end sounds at the start again
    void CrossFade(double seconds, double overlap);  // for steady noises: the end runs over softly into the start
    void AddRoom(double strength);                   // lets a loop sound as in a room
    void Press(double drive);                        // rounds off the peaks, so that all the rest can be louder
    void Halve();  // the samples a second: who plays it for minutes would have to keep them all in memory

    std::string Wav(bool loops) const;  // as loud as all others

private:
    const std::vector<float>& SamplesOf(Voice note);
    float Loudest() const;
    float LoudestMoment() const;

    std::vector<float> _samples;
    std::map<Voice, std::vector<float>> _notes;  // a piece plays most of them again and again
    bool _isHalved = false;
};

}  // namespace Workshop
