/*
 * Keeps the program-wide flags and events once per world and answers the static queries from them.
 * News of focus, pause and quitting enters through the World methods, which tell the components
 * first and raise the event for other listeners afterwards. Application::Quit() only records a
 * wish; the quit notification itself begins in World::Quit().
 */
#include "Engine/Application.h"

#include "Engine/PerWorld.h"

#include <thread>

namespace Engine {

namespace {
struct State {
    bool isAskedToQuit = false;
    bool isQuitting = false;
    bool keepsAwake = false;
    Event<bool> onFocus;
    Event<bool> onPause;
    Event<> onQuit;
    Event<> onLowMemory;
};
PerWorld<State> state;
// Captured during static initialisation, which therefore has to run on the main thread.
const std::thread::id mainThread = std::this_thread::get_id();
}  // namespace

bool Application::IsMainThread() { return std::this_thread::get_id() == mainThread; }
bool Application::IsQuitting() { return state->isQuitting; }
void Application::Quit() { state->isAskedToQuit = true; }
bool Application::IsAskedToQuit() { return state->isAskedToQuit; }
bool Application::IsDebugBuild() {
#ifdef NDEBUG
    return false;
#else
    return true;
#endif
}
void Application::SetKeepAwake(bool keepAwake) { state->keepsAwake = keepAwake; }
bool Application::KeepsAwake() { return state->keepsAwake; }
Event<bool>& Application::OnFocus() { return state->onFocus; }
Event<bool>& Application::OnPause() { return state->onPause; }
Event<>& Application::OnQuit() { return state->onQuit; }
Event<>& Application::OnLowMemory() { return state->onLowMemory; }

void World::Focus(bool hasFocus) {
    TellAll([](Component& component, bool value) { component.OnAppFocus(value); }, hasFocus, "OnAppFocus");
    state->onFocus.Raise(hasFocus);
}
void World::Pause(bool isPaused) {
    TellAll([](Component& component, bool value) { component.OnAppPause(value); }, isPaused, "OnAppPause");
    state->onPause.Raise(isPaused);
}
void World::Quit() {
    // Set before anybody is told, so that components and OnQuit listeners already see IsQuitting()
    // as true.
    state->isQuitting = true;
    TellAll([](Component& component, bool) { component.OnAppQuit(); }, true, "OnAppQuit");
    state->onQuit.Raise();
}

}  // namespace Engine
