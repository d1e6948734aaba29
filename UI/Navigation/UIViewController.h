#pragma once

#include "Engine/DataObject.h"

namespace QARVO::Common {
class EventChannel;
}
namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Dunrail {

class EndGameCelebrationQueue;
class TutorialSystem;
class ViewConfig;

/// Opens the screens that a run leads to, and the home screen.
class UIViewController final : public Engine::DataObject {
public:
    void Initialize();  // listens to the run
    void EnterHomeScreen();

private:
    friend void Describe(Engine::TypeBuilder<UIViewController>& type);
    void ShowGameView();
    void OpenPauseView();
    void HandleRunEnded();

    // Set in content. Without a channel or a view that screen never opens by itself.
    Engine::Ref<Common::EventChannel> _runStarted;
    Engine::Ref<Common::EventChannel> _runEnded;
    Engine::Ref<Common::EventChannel> _playerStartedRevive;
    Engine::Ref<Common::EventChannel> _playerPausedRun;
    Engine::Ref<Common::EventChannel> _gameCountdownStarted;
    Engine::Ref<ViewConfig> _homeView;
    Engine::Ref<ViewConfig> _homeView_FTUE;  // for who hasn't finished the tutorial
    Engine::Ref<ViewConfig> _gameView;
    Engine::Ref<ViewConfig> _pauseView;
    Engine::Ref<ViewConfig> _tutorialView;
    Engine::Ref<EndGameCelebrationQueue> _endGameCelebrationQueue;
    Engine::Ref<TutorialSystem> _tutorialSystem;
};

}  // namespace QARVO::Dunrail
