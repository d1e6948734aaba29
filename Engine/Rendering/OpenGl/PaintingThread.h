#pragma once

#include "Engine/Rendering/OpenGl/Painter.h"

#include <functional>
#include <semaphore>
#include <thread>

struct SDL_Window;

namespace Engine {

/// A second thread that hands triangles over, where Mesa draws with the processor: most of a picture's time goes into
/// that, and Mesa leaves it to whoever calls.
///
/// It has a painter and a context of its own, which shares meshes with the one that is current as it is made.
class PaintingThread {
public:
    PaintingThread();
    ~PaintingThread();

    /// For the first lines of a program, before others read its environment: Mesa would draw with a thread for each
    /// core, and leave none to those who tell it what.
    static void LeaveCores();

    /// Not where a graphics card draws, or there are too few cores.
    bool IsReady() const { return _context; }
    /// It begins, and the caller goes on. Until it is done he may draw, but neither take another texture nor fill a
    /// buffer: for that, Mesa looks through what the other context draws, while that changes.
    void Begin(std::function<void(Painter&)> work);
    void Wait();

private:
    void Run();

    SDL_Window* _window = nullptr;  // never shown: a context wants one
    void* _context = nullptr;
    std::function<void(Painter&)> _work;  // none: the end
    bool _hasDrawn = false;
    std::binary_semaphore _hasWork{0}, _isDone{0};
    std::thread _thread;
};

}  // namespace Engine
