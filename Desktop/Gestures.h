#pragma once

#include "Engine/Window.h"

#include <filesystem>

namespace Desktop {

/// Plays a file of swipes, taps and keys, each at its time, as if somebody made them at the window.
///
/// A tap may have a place: right and up from the middle, in parts of the picture's height.
class Gestures {
public:
    explicit Gestures(const std::filesystem::path& file);  // throws with the line that is wrong

    /// What is due until then.
    std::vector<Engine::WindowEvent> Until(double seconds, Engine::Vec2 screen);

private:
    struct Step {
        double time;
        Engine::WindowEvent event;  // its place in parts of the screen's height, from the middle
    };
    void AddTouch(double time, Engine::Vec2 way, Engine::Vec2 from = {});

    std::vector<Step> _steps;
    std::size_t _next = 0;
};

}  // namespace Desktop
