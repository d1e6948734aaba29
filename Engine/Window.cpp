/*
 * Opens an SDL window with an OpenGL ES 3 context, shows the drawn frames and turns SDL's input
 * into a list of WindowEvent. The constructor sets the hints, starts the video system, picks a
 * size and tries for smooth edges before it settles for none. From then on Poll gathers what has
 * happened since the last call and Show swaps the picture. Positions are given in pixels of the
 * drawing surface, counted from the bottom left. The SDL handles live in one struct, which
 * releases them even when the constructor throws.
 */
#include "Engine/Window.h"

#include "Engine/Application.h"
#include "Engine/Rendering/OpenGl/OpenGlGraphics.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include <algorithm>
#include <filesystem>
#include <stdexcept>
#include <utility>

namespace Engine {

// Frees in the reverse order of creation: the context, its window, then the video system. As a
// finished member it is destroyed even if the constructor of Window throws halfway, so the errors
// there need no cleanup of their own.
struct Window::Handles {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    bool isOffscreen = false;
    // The state last applied, which Show compares with. It starts as true to match the swap
    // interval that the constructor sets for a visible window.
    bool waitsForDisplay = true;

    ~Handles() {
        SDL_GL_DeleteContext(context);
        if (window)
            SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
};

/// Whether this looks like a machine with a graphics card. Linux shows one as a device; elsewhere there is one.
static bool HasGraphicsCard() {
#ifdef __linux__
    constexpr const char* devices[] = {"/dev/dri", "/dev/nvidia0", "/dev/dxg"};
    return std::ranges::any_of(devices, [](const char* device) { return std::filesystem::exists(device); });
#else
    return true;
#endif
}

/// Of the one on which the window will open. In a Wayland session that may be any, so the lowest counts.
static float HeightOfScreen() {
    // The 1080 stays in force when SDL can't tell the bounds.
    SDL_Rect screen{0, 0, 1080, 1080};
    SDL_GetDisplayUsableBounds(0, &screen);
    int height = screen.h;
    // Outside Wayland the loop starts at 0 and ends at once, so the first screen decides. With
    // three screens in Wayland it visits 2 and 1, the first having been measured already.
    for (int other = SDL_getenv("WAYLAND_DISPLAY") ? SDL_GetNumVideoDisplays() - 1 : 0; other > 0; --other)
        if (SDL_GetDisplayUsableBounds(other, &screen) == 0)
            height = std::min(height, screen.h);
    return static_cast<float>(height);
}

Window::Window(const Options& options) : _handles(std::make_unique<Handles>()) {
    // The hints and the variable below are read while the video system starts, so they have to be
    // set before SDL_InitSubSystem.
    if (options.isOffscreen)
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint("SDL_PEN_TOUCH_EVENTS", "0");  // a pen is a mouse; newer versions of SDL would make it a finger, too
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // each finger tells of itself; a mouse could only be the first
    // The last argument, 0, keeps a value that the environment already has.
    SDL_setenv("SDL_VIDEO_X11_WMCLASS", options.title.c_str(), 0);  // docks show it; Wayland's, too
    // An empty name stands for a failed start, which makes the tests below work without a null
    // pointer.
    const char* driver = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 ? SDL_GetCurrentVideoDriver() : "";
    const bool hasDisplay = *driver && std::string_view(driver) != "offscreen" && std::string_view(driver) != "dummy";
    // A driver without a display is accepted just when the game asked to run offscreen. Otherwise
    // it would seem to run while nobody could see it.
    if (!*driver || (!hasDisplay && !options.isOffscreen))
        throw std::runtime_error(
            "There is no display to open a window on. Start the game in a desktop session, or with "
            "--offscreen.");
    // These attributes shape the window's pixel format as well as the context, so they must come
    // before SDL_CreateWindow.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);

    Vec2 size = options.size;
    // No size given: choose an upright 9:16 window.
    if (size == Vec2{}) {
        const float most = HeightOfScreen();
        // Aims at 960, but at no less than two thirds of the screen and no more than 92 percent. A
        // usable height of 1080 gives 960 and a width of 540; 2160 gives 1440 by 810; 768 gives
        // 707 by 397.
        const float height = std::clamp(960.0f, most / 1.5f, most * 0.92f);  // finely drawn screens have small pixels
        size = {std::round(height * 9.0f / 16.0f), std::round(height)};
    }
    constexpr Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    // Smooth edges, where the machine has them. To open a window in vain takes a tenth of a second.
    for (const int samples : HasGraphicsCard() ? std::vector{4, 0} : std::vector{0}) {
        // Set anew for each attempt, since a window keeps the format it was created with. That is
        // why the window, too, is made again and not just the context.
        SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0);
        SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
        _handles->window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                            static_cast<int>(size.x), static_cast<int>(size.y), flags);
        if (_handles->window)
            _handles->context = SDL_GL_CreateContext(_handles->window);
        // With multisampling, the context must also satisfy HasAdapter, which is asked while the
        // new context is current. The last attempt, without samples, is content with any context.
        if (_handles->context && (samples == 0 || OpenGlGraphics::HasAdapter()))
            break;
        // Exchanged for null, so that neither the next attempt nor the destructor of Handles frees
        // them a second time. After a failed last attempt the null context leads to the error
        // below.
        SDL_GL_DeleteContext(std::exchange(_handles->context, nullptr));
        if (_handles->window)
            SDL_DestroyWindow(std::exchange(_handles->window, nullptr));
    }
    if (!_handles->context)
        throw std::runtime_error(std::string("OpenGL ES 3 doesn't work here: ") + SDL_GetError());
    _handles->isOffscreen = options.isOffscreen;
    // Applies to the current context, so it has to follow the loop. Offscreen there is no display
    // whose refresh could be awaited.
    SDL_GL_SetSwapInterval(options.isOffscreen ? 0 : 1);
}
Window::~Window() = default;

// In pixels and not in the units of the window, which differ on finely drawn screens: a window 540
// wide may have 1080 pixels.
Vec2 Window::Size() const {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(_handles->window, &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
}
bool Window::IsMinimized() const { return (SDL_GetWindowFlags(_handles->window) & SDL_WINDOW_MINIMIZED) != 0; }
bool Window::HasTouchScreen() const { return SDL_GetNumTouchDevices() > 0; }
// SDL sends typed text just while text input is active. The call may be repeated every frame, as
// it acts on a change alone.
void Window::SetIsWriting(bool isWriting) {
    if (isWriting == (SDL_IsTextInputActive() == SDL_TRUE))
        return;
    if (isWriting)
        SDL_StartTextInput();
    else
        SDL_StopTextInput();
}
void Window::Show(bool waitsForDisplay) {
    // The interval is touched when the wish has changed, not at every frame. Offscreen it stays at
    // 0, whatever is asked.
    if (std::exchange(_handles->waitsForDisplay, waitsForDisplay) != waitsForDisplay && !_handles->isOffscreen)
        SDL_GL_SetSwapInterval(waitsForDisplay ? 1 : 0);
    SDL_GL_SwapWindow(_handles->window);
    if (_handles->isOffscreen)  // no display to wait for: else frames would pile up unseen
        glFinish();
}

// The list is reused: the reference stays valid, but its contents are replaced by the next call.
const std::vector<WindowEvent>& Window::Poll() {
    using Kind = WindowEvent::Kind;
    _events.clear();
    Application::KeepsAwake() ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    int width = 1, height = 1;
    SDL_GetWindowSize(_handles->window, &width, &height);
    const Vec2 pixels = Size();
    // Pixels per unit of the window. The lower bound of 1 prevents a division by zero.
    const float scale = pixels.x / static_cast<float>(std::max(width, 1));
    // SDL counts mouse positions in window units from the top, so they are scaled and turned over.
    // In a window of 540 by 960 with 1080 by 1920 pixels, (100, 50) becomes (200, 1820).
    const auto pointer = [&](Kind kind, int x, int y) {
        _events.push_back({kind, {static_cast<float>(x) * scale, pixels.y - static_cast<float>(y) * scale}, {}});
    };
    // Fingers come as fractions of the window, so they are multiplied by the pixels directly:
    // (0.5, 0.25) becomes (540, 1440) on 1080 by 1920.
    const auto finger = [&](Kind kind, const SDL_TouchFingerEvent& touch) {
        const int number = 1 + static_cast<int>(touch.fingerId);  // 0 is the mouse
        _events.push_back({kind, {touch.x * pixels.x, (1.0f - touch.y) * pixels.y}, {}, number});
    };
    // The order of the tests matters. Backspace is taken before the modifiers and before the
    // general keys, so it arrives as Erase, held down or not, and never as KeyDown. Just the left
    // Alt is filtered, as the right one serves to type characters on many keyboards.
    for (SDL_Event event; SDL_PollEvent(&event) != 0;) {
        if (event.type == SDL_MOUSEBUTTONDOWN && event.button.button == SDL_BUTTON_LEFT)
            pointer(Kind::PointerDown, event.button.x, event.button.y);
        else if (event.type == SDL_MOUSEBUTTONUP && event.button.button == SDL_BUTTON_LEFT) {
            pointer(Kind::PointerUp, event.button.x, event.button.y);
            // While the button was held, motion was reported as PointerMove. The additional Hover
            // tells where the mouse rests now, without waiting for it to move again.
            pointer(Kind::Hover, event.button.x, event.button.y);
        } else if (event.type == SDL_MOUSEMOTION && (event.motion.state & SDL_BUTTON_LMASK) != 0)
            pointer(Kind::PointerMove, event.motion.x, event.motion.y);
        else if (event.type == SDL_MOUSEMOTION)
            pointer(Kind::Hover, event.motion.x, event.motion.y);
        else if (event.type == SDL_FINGERDOWN)
            finger(Kind::PointerDown, event.tfinger);
        else if (event.type == SDL_FINGERMOTION)
            finger(Kind::PointerMove, event.tfinger);
        else if (event.type == SDL_FINGERUP)
            finger(Kind::PointerUp, event.tfinger);
        else if (event.type == SDL_MOUSEWHEEL)
            _events.push_back({Kind::Wheel, {event.wheel.preciseX, event.wheel.preciseY}, {}});
        else if (event.type == SDL_TEXTINPUT)
            _events.push_back({Kind::Text, {}, event.text.text});
        else if (event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_BACKSPACE)
            _events.push_back({Kind::Erase, {}, {}});
        else if (event.type == SDL_KEYDOWN && (event.key.keysym.mod & (KMOD_LALT | KMOD_GUI)) != 0)
            continue;  // meant for the desktop: Alt+Enter is no Enter
        else if (event.type == SDL_KEYDOWN)
            _events.push_back(
                {event.key.repeat == 0 ? Kind::KeyDown : Kind::KeyRepeat, {}, SDL_GetKeyName(event.key.keysym.sym)});
        else if (event.type == SDL_QUIT)
            _events.push_back({Kind::Closed, {}, {}});
        else if (event.type == SDL_WINDOWEVENT) {
            // On leaving, the Hover is put far outside: with 540 by 960 units and a scale of 2 it
            // lands at (-1080, 3840), left of the window and above it.
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED)
                _events.push_back({Kind::FocusGained, {}, {}});
            else if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST)
                _events.push_back({Kind::FocusLost, {}, {}});
            else if (event.window.event == SDL_WINDOWEVENT_LEAVE)
                pointer(Kind::Hover, -width, -height);  // over nothing
            else if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
                _events.push_back({Kind::Resized, Size(), {}});  // known only since this event
        }
    }
    return _events;
}

}  // namespace Engine
