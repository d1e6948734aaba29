#include "RunnerCore/Run/States/RunPauses.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/GuardAndDogBehaviour.h"
#include "RunnerCore/Run/States/RunAnimation.h"

#include <cmath>

namespace QARVO::Dunrail {

using Components::VisualStateMachine::Instance::StateBehaviour;
using Meta::AppManagers;

void PauseAnimation(const MainCharacterSystem& characters, const EnemySystem& enemies) {
    characters.MainCharacter()->Graphics()->PauseAnimator();
    enemies.GuardAndDogBehaviour()->PauseAnimator();
}
void UnpauseAnimation(const MainCharacterSystem& characters, const EnemySystem& enemies) {
    characters.MainCharacter()->Graphics()->UnpauseAnimator();
    enemies.GuardAndDogBehaviour()->UnpauseAnimator();
}

void RunStatePaused::StateEntry() {
    _runPaused->SetValue(true);
    AppManagers::CoreRunner().Pause();
    PauseAnimation(*_mainCharacterSystem, *_enemySystem);
}

/// Stores the digit that is to be shown when it is a new one.
static void ShowDigit(float countdown, float& shown, Common::IntVariable& variable) {
    const float digit = std::ceil(countdown);
    if (digit >= shown)
        return;
    shown = digit;
    variable.SetValue(static_cast<int>(digit));
}

void RunStateUnpause::StateEntry() {
    _countdown = _lastCountdown = CountdownStartTime;
    _countdownVariable->OnChanged.Raise(static_cast<int>(CountdownStartTime));
}
void RunStateUnpause::StateUpdate() {
    _countdown -= Engine::Time::UnscaledDelta() * CountdownSpeed;
    if (_countdown <= 0.0f)
        _gameUnpausedRun->Raise();
    else
        ShowDigit(_countdown, _lastCountdown, *_countdownVariable);
}
void RunStateUnpause::StateExit() {
    _runPaused->SetValue(false);
    AppManagers::CoreRunner().Resume();
    UnpauseAnimation(*_mainCharacterSystem, *_enemySystem);
}

void RunCountdown::StateEntry() {
    _gameCountdownStartedEvent->Raise();
    _paused = false;
    _skipFrame = false;
    _countdownActive->SetValue(true);
    _countdown = _lastCountdown = static_cast<float>(_countdownTime);
    _pauseCountdown->OnChanged.Raise(_countdownTime);
    AppManagers::CoreRunner().Pause();
    PauseAnimation(*_mainCharacterSystem, *_enemySystem);
    _focus = AppCore::OnFocusChanged().Subscribe({this, &RunCountdown::HandleFocus});
}
void RunCountdown::HandleFocus(bool hasFocus) {
    _paused = !hasFocus;
    _countdown = _lastCountdown = static_cast<float>(_countdownTime);
    _pauseCountdown->SetValue(_countdownTime);
    _skipFrame = hasFocus;
}
void RunCountdown::StateUpdate() {
    if (_paused || std::exchange(_skipFrame, false))
        return;
    _countdown -= Engine::Time::UnscaledDelta() * CountdownSpeed;
    if (_countdown > 0.0f) {
        ShowDigit(_countdown, _lastCountdown, *_pauseCountdown);
        return;
    }
    _runPaused->SetValue(false);
    UnpauseAnimation(*_mainCharacterSystem, *_enemySystem);
    _exitStateEvent->Raise();
    _countdownActive->SetValue(false);
}
void RunCountdown::StateExit() {
    _countdownActive->SetValue(false);
    _lastCountdown = 0.0f;
    _pauseCountdown->SetValue(0);
    _runPaused->SetValue(false);
    AppManagers::CoreRunner().Resume();
    _focus.End();
}

void Describe(Engine::TypeBuilder<RunStatePaused>& type) {
    type.Base<StateBehaviour>()
        .Field("_mainCharacterSystem", &RunStatePaused::_mainCharacterSystem)
        .Field("_enemySystem", &RunStatePaused::_enemySystem)
        .Field("_runPaused", &RunStatePaused::_runPaused);
}
void Describe(Engine::TypeBuilder<RunStateUnpause>& type) {
    type.Base<StateBehaviour>()
        .Field("_mainCharacterSystem", &RunStateUnpause::_mainCharacterSystem)
        .Field("_enemySystem", &RunStateUnpause::_enemySystem)
        .Field("_gameUnpausedRun", &RunStateUnpause::_gameUnpausedRun)
        .Field("_runPaused", &RunStateUnpause::_runPaused)
        .Field("_countdownVariable", &RunStateUnpause::_countdownVariable);
}
void Describe(Engine::TypeBuilder<RunCountdown>& type) {
    type.Base<StateBehaviour>()
        .Field("_countdownTime", &RunCountdown::_countdownTime)
        .Field("_mainCharacterSystem", &RunCountdown::_mainCharacterSystem)
        .Field("_enemySystem", &RunCountdown::_enemySystem)
        .Field("_gameCountdownStartedEvent", &RunCountdown::_gameCountdownStartedEvent)
        .Field("_exitStateEvent", &RunCountdown::_exitStateEvent)
        .Field("_pauseCountdown", &RunCountdown::_pauseCountdown)
        .Field("_runPaused", &RunCountdown::_runPaused)
        .Field("_countdownActive", &RunCountdown::_countdownActive);
}
static const Engine::Described<RunStatePaused> paused;
static const Engine::Described<RunStateUnpause> unpause;
static const Engine::Described<RunCountdown> countdown;

}  // namespace QARVO::Dunrail
