/*
 * Hands drawing work, one piece at a time, to a second thread with a hidden window and a context
 * of its own. Two binary semaphores pass control: Begin stores the work and releases _hasWork, Run
 * takes it, draws and releases _isDone, and Wait takes that. So each Begin needs its Wait before
 * the next Begin or the destructor.
 */
#include "Engine/Rendering/OpenGl/PaintingThread.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include <cstdlib>
#include <cstring>
#include <string>
#include <utility>

namespace Engine {

void PaintingThread::LeaveCores() {
    if (const unsigned cores = std::thread::hardware_concurrency(); cores >= 6)
        setenv("LP_NUM_THREADS", std::to_string(cores - 2).c_str(), 0);  // unless somebody chose
}

PaintingThread::PaintingThread() {
    const auto* const name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    if (!name || !std::strstr(name, "llvmpipe") || std::thread::hardware_concurrency() < 4)
        return;
    SDL_Window* const shown = SDL_GL_GetCurrentWindow();
    const SDL_GLContext current = SDL_GL_GetCurrentContext();
    SDL_GL_SetAttribute(SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 1);
    _window = SDL_CreateWindow("", 0, 0, 1, 1, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
    _context = _window ? SDL_GL_CreateContext(_window) : nullptr;
    SDL_GL_SetAttribute(SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 0);
    // Making a context also makes it current, so the caller's own is put back.
    SDL_GL_MakeCurrent(shown, current);
    if (_context)
        _thread = std::thread([this] { Run(); });
}
PaintingThread::~PaintingThread() {
    if (_context) {
        _hasWork.release();
        _thread.join();
        SDL_GL_DeleteContext(_context);
    }
    if (_window)
        SDL_DestroyWindow(_window);
}

void PaintingThread::Begin(std::function<void(Painter&)> work) {
    _work = std::move(work);
    _hasWork.release();
    if (!std::exchange(_hasDrawn, true)) {  // as it first draws, Mesa fills a texture for its context
        Wait();
        // Gives back what this wait took, so that the caller's own Wait still passes.
        _isDone.release();
    }
}
void PaintingThread::Wait() { _isDone.acquire(); }

void PaintingThread::Run() {
    SDL_GL_MakeCurrent(_window, _context);
    {
        // The inner block destroys the painter while its context is still current.
        Painter painter(true);
        for (_hasWork.acquire(); const auto work = std::exchange(_work, nullptr); _hasWork.acquire()) {
            work(painter);
            _isDone.release();
        }
    }
    SDL_GL_MakeCurrent(_window, nullptr);
}

}  // namespace Engine
