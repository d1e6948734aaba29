/*
 * Turns the application's quit, focus and pause notices into events of this component. It
 * subscribes when it is created, and each handler logs the notice and then raises the matching
 * event, passing on the flag where there is one. AppNetwork, for one, learns of focus and quit
 * this way.
 */
#include "App/AppLifeCycle.h"

#include "Engine/Application.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

using Engine::Application;

void AppLifeCycle::OnCreated() {
    Application::SetKeepAwake(true);
    Application::OnQuit().Add({this, &AppLifeCycle::HandleQuit});
    Application::OnFocus().Add({this, &AppLifeCycle::HandleFocus});
    Application::OnPause().Add({this, &AppLifeCycle::HandlePause});
}

void AppLifeCycle::HandleQuit() {
    // Logged before the event is raised, as in the other two handlers, so the notice stands ahead
    // of anything the listeners write.
    Tell("OnApplicationQuit");
    OnApplicationQuitEvent.Raise();
}
void AppLifeCycle::HandleFocus(bool hasFocus) {
    Tell(hasFocus ? "OnApplicationFocus(True)" : "OnApplicationFocus(False)");
    OnApplicationFocusEvent.Raise(hasFocus);
}
void AppLifeCycle::HandlePause(bool isPaused) {
    Tell(isPaused ? "OnApplicationPause(True)" : "OnApplicationPause(False)");
    OnApplicationPauseEvent.Raise(isPaused);
}
void AppLifeCycle::Tell(const std::string& notification) const {
    Engine::EngineLog().Write(Engine::LogType::Info, {}, "[AppLifeCycle] - " + notification, this);
}

void Describe(Engine::TypeBuilder<AppLifeCycle>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<AppLifeCycle> appLifeCycle;

}  // namespace QARVO::Dunrail
