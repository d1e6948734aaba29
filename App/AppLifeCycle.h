#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

namespace QARVO::Dunrail {

/// Passes on what happens to the program as a whole, after all components have heard of it: so a run has
/// paused before the profile is saved.
class AppLifeCycle final : public Engine::Component {
public:
    Engine::Event<> OnApplicationQuitEvent;
    Engine::Event<bool> OnApplicationFocusEvent;  // has focus
    Engine::Event<bool> OnApplicationPauseEvent;  // is paused

protected:
    void OnCreated() override;

private:
    void HandleQuit();
    void HandleFocus(bool hasFocus);
    void HandlePause(bool isPaused);
    void Tell(const std::string& notification) const;
};
void Describe(Engine::TypeBuilder<AppLifeCycle>& type);

}  // namespace QARVO::Dunrail
