/*
 * Sets up shared variables at creation, updates the run state system in each frame of a run, and
 * turns a lost focus or a paused app into a request for a pause. It pauses nothing itself:
 * RequestPause reads the shared variables and raises a channel, and whoever listens does the rest.
 * Quitting is passed on by a channel too.
 */
#include "RunnerCore/Run/GameController.h"

#include "Ads/Library/AdManager.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Run/RunStateSystem.h"
#include "UI/Navigation/UIViewController.h"

namespace QARVO::Dunrail {

void GameController::OnCreated() {
    Object().SurviveSceneLoads();
    _uiViewController->Initialize();
    // Keeps RequestPause silent until something else reports that play has begun.
    _isInPlaystate->SetValue(false);
    // The settings say enabled and the variables say muted, hence the negation: MusicEnabled true
    // gives _isMusicMuted false. Without a profile both variables keep the values they have.
    if (const Meta::ProfileModel* profile = Meta::ProfileManager::Current()) {
        _isMusicMuted->SetValue(!profile->Settings.MusicEnabled);
        _isSoundEffectsMuted->SetValue(!profile->Settings.SoundEnabled);
    }
}

void GameController::OnUpdate() {
    if (_runStateSystem->IsRunning())
        _runStateSystem->Update();
}

void GameController::OnAppFocus(bool hasFocus) {
    if (!hasFocus)
        RequestPause();
}
void GameController::OnAppPause(bool isPaused) {
    if (isPaused)
        RequestPause();
}
void GameController::RequestPause() {
    // Focus and app pause may both report the same departure; once _runPaused is set, the second
    // report is dropped. An ad can take the focus as well, and that must not count as the player
    // leaving.
    if (_isInPlaystate->Value() && _isAlive->Value() && !_runPaused->Value() &&
        !Ads::AdManager::Instance().IsAdActive())
        _playerPausedRunEvent->Raise();
}
void GameController::OnAppQuit() { _applicationQuitEvent->Raise(); }

void Describe(Engine::TypeBuilder<GameController>& type) {
    type.Base<Engine::Component>()
        .Field<&GameController::_playerPausedRunEvent>()
        .Field<&GameController::_applicationQuitEvent>()
        .Field<&GameController::_isInPlaystate>()
        .Field<&GameController::_isAlive>()
        .Field<&GameController::_runPaused>()
        .Field<&GameController::_isMusicMuted>()
        .Field<&GameController::_isSoundEffectsMuted>()
        .Field<&GameController::_runStateSystem>()
        .Field<&GameController::_uiViewController>()
        .UpdatedAt(-10);  // after the gestures and queued work of the frame, before pick-ups, trains and score
}
static const Engine::Described<GameController> gameController;

}  // namespace QARVO::Dunrail
