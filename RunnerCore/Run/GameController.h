#pragma once

#include "Engine/Component.h"

namespace QARVO::Common {
class BoolVariable;
class EventChannel;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class RunStateSystem;
class UIViewController;

/// Drives the run each frame, and asks for a pause when the player turns away from a running game.
class GameController final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnUpdate() override;
    void OnAppFocus(bool hasFocus) override;
    void OnAppPause(bool isPaused) override;
    void OnAppQuit() override;

private:
    friend void Describe(Engine::TypeBuilder<GameController>& type);

    void RequestPause();

    // Set in content.
    Engine::Ref<Common::EventChannel> _playerPausedRunEvent;
    Engine::Ref<Common::EventChannel> _applicationQuitEvent;
    Engine::Ref<Common::BoolVariable> _isInPlaystate;
    Engine::Ref<Common::BoolVariable> _isAlive;
    Engine::Ref<Common::BoolVariable> _runPaused;
    Engine::Ref<Common::BoolVariable> _isMusicMuted;
    Engine::Ref<Common::BoolVariable> _isSoundEffectsMuted;
    Engine::Ref<RunStateSystem> _runStateSystem;
    Engine::Ref<UIViewController> _uiViewController;
};

}  // namespace QARVO::Dunrail
