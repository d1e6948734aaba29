#include "Engine/Application.h"

#include "Engine/PerWorld.h"

#include <thread>

namespace Engine {

namespace {
struct State {
    bool isQuitting = false;
    bool keepsAwake = false;
    Signal<bool> onFocus;
    Signal<bool> onPause;
    Signal<> onQuit;
};
PerWorld<State> state;
const std::thread::id mainThread = std::this_thread::get_id();
}  // namespace

bool Application::IsMainThread() { return std::this_thread::get_id() == mainThread; }
bool Application::IsQuitting() { return state->isQuitting; }
bool Application::IsDebugBuild() {
#ifdef NDEBUG
    return false;
#else
    return true;
#endif
}
void Application::SetKeepAwake(bool keepAwake) { state->keepsAwake = keepAwake; }
bool Application::KeepsAwake() { return state->keepsAwake; }
Signal<bool>& Application::OnFocus() { return state->onFocus; }
Signal<bool>& Application::OnPause() { return state->onPause; }
Signal<>& Application::OnQuit() { return state->onQuit; }

template <class... A>
static void Tell(const Signal<A...>& signal, A... arguments) {
    try {
        signal.Raise(arguments...);
    } catch (...) {
        LogFailure("a listener of the application");
    }
}

void World::Focus(bool hasFocus) {
    TellAll([](Component& component, bool value) { component.OnAppFocus(value); }, hasFocus, "OnAppFocus");
    Tell(state->onFocus, hasFocus);
}
void World::Pause(bool isPaused) {
    TellAll([](Component& component, bool value) { component.OnAppPause(value); }, isPaused, "OnAppPause");
    Tell(state->onPause, isPaused);
}
void World::Quit() {
    state->isQuitting = true;
    TellAll([](Component& component, bool) { component.OnAppQuit(); }, true, "OnAppQuit");
    Tell(state->onQuit);
}

}  // namespace Engine
