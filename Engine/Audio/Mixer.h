#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

namespace Engine {

/// Adds up the sounds that play. The game says what is to be heard once a frame; whoever plays or measures it
/// takes stereo samples, from any thread.
class Mixer {
public:
    struct Voice {
        std::int32_t source = 0;  // the same from frame to frame
        std::uint32_t start = 0;  // another one begins anew at `position`
        std::shared_ptr<const std::vector<std::int16_t>> samples;
        double position = 0.0;  // in samples
        float pitch = 1.0f;
        float left = 1.0f, right = 1.0f;
        float cutoff = 0.0f;  // of a low-pass filter in hertz; 0 for none
        float width = 0.0f;   // how much the ears differ, though there is but one row of samples; 0 to 1
        float fade = 0.0f;    // seconds in which it follows a change of these, and dies away
        bool loops = false;
        int rank = 0;  // of those that have one the greatest is in front, and the others make room at once
        std::int32_t inTimeWith = 0;  // the source on whose beat it begins, if that one plays
    };
    void SetVoices(std::span<const Voice> voices);

    /// Left and right in turn, -1 to 1.
    void Mix(std::span<float> stereo);

private:
    struct Playing {
        Voice voice;
        float left = 0.0f, right = 0.0f, pass = 1.0f;  // run after the voice's, so that nothing clicks
        float filtered = 0.0f;
        float echo = 0.0f, echoBass = 0.0f;  // what makes the width
        bool isWanted = true;
        bool hasEnded = false;
    };
    double PlaceOf(const Voice& voice) const;
    static void Add(Playing& playing, int greatestRank, std::span<float> stereo);
    static float Widen(Playing& playing, std::size_t place);

    std::mutex _mutex;
    std::vector<Playing> _playing;
    float _gain = 1.0f;  // of the limiter
};

}  // namespace Engine
