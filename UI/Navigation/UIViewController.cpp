/*
 * Turns events of the run into navigation: Initialize ties the channels to handlers, and these ask
 * the navigation manager for the game, pause or home view. The end of a run opens no view here but
 * starts the celebration queue. EnterHomeScreen is no listener; it is offered to content as an
 * operation.
 */
#include "UI/Navigation/UIViewController.h"

#include "Engine/Content/MayBeNone.h"
#include "Foundation/Events/EventChannel.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Run/EndGameCelebrationQueue.h"
#include "RunnerCore/Run/TutorialSystem.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

// Looked up at each call, so no manager is held on to; one has to exist by the time an event
// arrives.
static NavigationManager& Views() { return UIManager::Instance()->NavigationManager(); }

void UIViewController::Initialize() {
    // Removing before adding keeps one listener per channel and handler, so that after a second
    // Initialize an event still opens its view once. An empty channel is skipped, which lets
    // optional ones stay unset.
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
    // Has to come first: after the tutorial is queued, it would throw that request away too.
    Views().ClearQueuedNavigations();  // older requests must not open over the run
    Views().NavigateWhenReady(_gameView);
    if (_tutorialView && _tutorialSystem && _tutorialSystem->ShowTutorialUI())
        Views().QueueNavigation(_tutorialView, true);
}
void UIViewController::OpenPauseView() { Views().NavigateWhenReady(_pauseView); }
void UIViewController::EnterHomeScreen() {
    const bool isNew = _tutorialSystem && _tutorialSystem->IsRunTutorialActive();
    // The FTUE view needs both an active run tutorial and a view set in content; otherwise the
    // normal home view opens.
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
        .Field<&Self::_runStarted>()
        .Field<&Self::_runEnded>()
        .Field<&Self::_playerStartedRevive>(mayBeNone)  // the countdown shows the run already
        .Field<&Self::_playerPausedRun>()
        .Field<&Self::_gameCountdownStarted>()
        .Field<&Self::_homeView>()
        .Field<&Self::_homeView_FTUE>(mayBeNone)
        .Field<&Self::_gameView>(mayBeNone)
        .Field<&Self::_pauseView>(mayBeNone)
        .Field<&Self::_tutorialView>(mayBeNone)
        .Field<&Self::_endGameCelebrationQueue>()
        .Field<&Self::_tutorialSystem>()
        .Operation("EnterHomeScreen", &Self::EnterHomeScreen);
}
static const Engine::Described<UIViewController> uIViewControllerDescription;

}  // namespace QARVO::Dunrail
