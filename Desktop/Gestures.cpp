/*
 * Turns a script of timed gestures into window events and hands them out as the clock moves on.
 * The constructor reads the whole file into steps and sorts them; Until walks through them once,
 * with _next remembering where it stopped. Places stay relative to the screen's height until then,
 * so one script fits windows of different sizes.
 */
#include "Desktop/Gestures.h"

#include <algorithm>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace Desktop {

using Engine::Vec2;
using Kind = Engine::WindowEvent::Kind;

// A swipe at 2.5 presses at 2.5, moves at 2.515 and 2.53 and lifts at 2.55. Without a way there
// are no moves, which makes it a tap.
void Gestures::AddTouch(double time, Vec2 way, Vec2 from) {
    _steps.push_back({time, {Kind::PointerDown, from, {}}});
    if (way != Vec2{})
        for (const float part : {0.5f, 1.0f})
            _steps.push_back({time + 0.03 * part, {Kind::PointerMove, from + way * part, {}}});
    _steps.push_back({time + 0.05, {Kind::PointerUp, from + way, {}}});
}

Gestures::Gestures(const std::filesystem::path& file) {
    std::ifstream lines(file);
    if (!lines)
        throw std::runtime_error("there is no file " + file.string());
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        std::istringstream words(line);
        double time = 0.0;
        std::string what, which;
        // A tap without a place stays in the middle. Otherwise which already holds the first
        // number, and the second is still in words.
        const auto readPlace = [&](Vec2& place) {
            return which.empty() || (std::istringstream(which) >> place.x && words >> place.y);
        };
        if (line.empty() || line[0] == '#')
            continue;
        words >> time >> what >> which;
        if (Vec2 place; what == "tap" && readPlace(place))
            AddTouch(time, {}, place);
        else if (what == "doubletap")
            AddTouch(time, {}), AddTouch(time + 0.12, {});
        else if (what == "key" && !which.empty())
            _steps.push_back({time, {Kind::KeyDown, {}, which}});
        else if (what == "swipe" && which == "left")
            AddTouch(time, {-0.15f, 0});
        else if (what == "swipe" && which == "right")
            AddTouch(time, {0.15f, 0});
        else if (what == "swipe" && which == "up")
            AddTouch(time, {0, 0.15f});
        else if (what == "swipe" && which == "down")
            AddTouch(time, {0, -0.15f});
        else
            throw std::runtime_error(file.string() + ":" + std::to_string(number) + ": \"" + line +
                                     "\" is none of \"2.5 swipe left\", \"3 tap\", \"3 tap 0.1 -0.4\", \"4 "
                                     "doubletap\", \"5 key Return\"");
    }
    // A doubletap at 4 lasts until 4.17, past a line for 4.1. Stable, so that steps of the same
    // time keep the file's order.
    std::stable_sort(_steps.begin(), _steps.end(), [](const Step& a, const Step& b) { return a.time < b.time; });
}

std::vector<Engine::WindowEvent> Gestures::Until(double seconds, Vec2 screen) {
    std::vector<Engine::WindowEvent> due;
    for (; _next < _steps.size() && _steps[_next].time <= seconds; ++_next) {
        due.push_back(_steps[_next].event);
        // On a screen of 1000 x 2000, the place 0.1 -0.4 becomes 700, 200.
        due.back().place = screen * 0.5f + _steps[_next].event.place * screen.y;
    }
    return due;
}

}  // namespace Desktop
