#include "UI/Navigation/UIViewController.h"

#include "Engine/Content/MayBeNone.h"
#include "Foundation/Events/EventChannel.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Run/EndGameCelebrationQueue.h"
#include "RunnerCore/Run/TutorialSystem.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

static NavigationManager& Views() { return UIManager::Instance()->NavigationManager(); }

void UIViewController::Initialize() {
    const auto listen = [this](const Engine::Ref<Common::EventChannel>& channel, void (UIViewController::*heard)()) {
        if (!channel)
            return;
        channel->RemoveListener({this, heard});  // the scene of the run may come again
        channel->AddListener({this, heard});
    };
    listen(_runStarted, &UIViewController::ShowGameView);
    listen(_playerStartedRevive, &UIViewController::ShowGameView);
    listen(_playerPausedRun, &UIViewController::OpenPauseView);
    listen(_runEnded, &UIViewController::HandleRunEnded);
    listen(_gameCountdownStarted, &UIViewController::ShowGameView);
}

void UIViewController::ShowGameView() {
    Views().ClearQueuedNavigations();  // older requests must not open over the run
    Views().NavigateWhenReady(_gameView);
    if (_tutorialView && _tutorialSystem && _tutorialSystem->ShowTutorialUI())
        Views().QueueNavigation(_tutorialView, true);
}
void UIViewController::OpenPauseView() { Views().NavigateWhenReady(_pauseView); }
void UIViewController::EnterHomeScreen() {
    const bool isNew = _tutorialSystem && _tutorialSystem->IsRunTutorialActive();
    Views().NavigateWhenReady(isNew && _homeView_FTUE ? _homeView_FTUE : _homeView);
}
void UIViewController::HandleRunEnded() {
    if (_endGameCelebrationQueue)
        _endGameCelebrationQueue->GoThroughCelebrationQueue();
}

void Describe(Engine::TypeBuilder<UIViewController>& type) {
    using Self = UIViewController;
    const Engine::MayBeNone mayBeNone;
    type.Base<Engine::DataObject>()
        .Field("_runStarted", &Self::_runStarted)
        .Field("_runEnded", &Self::_runEnded)
        .Field("_playerStartedRevive", &Self::_playerStartedRevive, mayBeNone)  // the countdown shows the run already
        .Field("_playerPausedRun", &Self::_playerPausedRun)
        .Field("_gameCountdownStarted", &Self::_gameCountdownStarted)
        .Field("_homeView", &Self::_homeView)
        .Field("_homeView_FTUE", &Self::_homeView_FTUE, mayBeNone)
        .Field("_gameView", &Self::_gameView, mayBeNone)
        .Field("_pauseView", &Self::_pauseView, mayBeNone)
        .Field("_tutorialView", &Self::_tutorialView, mayBeNone)
        .Field("_endGameCelebrationQueue", &Self::_endGameCelebrationQueue)
        .Field("_tutorialSystem", &Self::_tutorialSystem)
        .Operation("EnterHomeScreen", &Self::EnterHomeScreen);
}
static const Engine::Described<UIViewController> uIViewControllerDescription;

}  // namespace QARVO::Dunrail
