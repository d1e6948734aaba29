#pragma once

#include "Engine/Math.h"

#include <memory>
#include <string>
#include <vector>

namespace Engine {

/// What happened at the window since it was asked last. Places are in pixels, with y upwards.
struct WindowEvent {
    enum class Kind {
        PointerDown,
        PointerMove,
        PointerUp,
        Hover,  // the mouse, while nothing is pressed
        Wheel,
        KeyDown,
        KeyRepeat,  // it is held
        Text,       // that was written; `key` holds it
        Erase,      // the letter before it
        FocusGained,
        FocusLost,
        Resized,
        Closed
    };

    Kind kind;
    Vec2 place;       // of the wheel: notches
    std::string key;  // "Left", "Space", "Return", "A" ...
    int finger = 0;   // which one points; 0 is the mouse
};

/// A window to draw into with OpenGL ES, or the same without a display.
class Window {
public:
    struct Options {
        std::string title;
        Vec2 size;  // in pixels; nothing: upright, as large as fits the screen
        bool isOffscreen = false;
    };
    explicit Window(const Options& options);  // throws with what to do when there is no display
    ~Window();

    Vec2 Size() const;         // in pixels
    bool IsMinimized() const;  // then nobody sees what is drawn
    bool HasTouchScreen() const;
    const std::vector<WindowEvent>& Poll();
    void SetIsWriting(bool isWriting);       // shows the keyboard where there is none of real keys
    void Show(bool waitsForDisplay = true);  // what was drawn

private:
    struct Handles;
    std::unique_ptr<Handles> _handles;
    std::vector<WindowEvent> _events;
};

}  // namespace Engine
