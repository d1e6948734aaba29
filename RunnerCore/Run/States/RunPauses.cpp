/*
 * Holds the run in a pause and counts it back in. Entering RunStatePaused sets the paused variable
 * and halts the runner and the animations; RunStateUnpause undoes all three as it is left. Both
 * countdown states share CountDown(), write the digit to show into a variable and start over when
 * the focus changes. They don't switch states themselves but raise an event when the time is up.
 */
#include "RunnerCore/Run/States/RunPauses.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Run/CoreRunnerManager.h"

#include <cmath>

namespace QARVO::Dunrail {

using Meta::AppManagers;

void RunStatePaused::StateEntry() {
    _runPaused->SetValue(true);
    AppManagers::CoreRunner().Pause();
    PauseAnimation();
}

// Each digit stands for about 0.57 s, so a count from 3 takes about 1.7 s.
constexpr float CountdownSpeed = 1.75f;  // digits a second

/// Counts on in real time. False when it is over.
static bool CountDown(float& countdown, Common::IntVariable& digit) {
    countdown -= Engine::Time::UnscaledDelta() * CountdownSpeed;
    if (countdown <= 0.0f)
        return false;
    // Rounded up, so a count from 3 shows 3 down to just above 2.0, then 2, then 1. A 0 is not
    // written here, as the function has returned by then.
    digit.SetValue(static_cast<int>(std::ceil(countdown)));
    return true;
}

void RunStateUnpause::StateEntry() {
    _isAway = _skipFrame = false;
    _focus = AppCore::OnFocusChanged().Subscribe({this, [this](bool hasFocus) {
                                                      _isAway = !hasFocus;
                                                      _skipFrame = hasFocus;
                                                      Begin();
                                                  }});
    Begin();
}
void RunStateUnpause::Begin() {
    _countdown = CountdownStartTime;
    _countdownVariable->SetValue(CountdownStartTime);
}
void RunStateUnpause::StateUpdate() {
    // The order of the tests matters. While away, the skip flag is left alone and no time is
    // counted. On return, exchange() clears the flag and uses up that one frame, and counting goes
    // on from the next.
    if (!_isAway && !std::exchange(_skipFrame, false) && !CountDown(_countdown, *_countdownVariable))
        _gameUnpausedRun->Raise();
}
void RunStateUnpause::StateExit() {
    // Ended here, or a change of focus after the state is left would call Begin() and put a 3 back
    // in the variable.
    _focus.End();
    _countdownVariable->SetValue(0);
    _runPaused->SetValue(false);
    AppManagers::CoreRunner().Resume();
    UnpauseAnimation();
}

void RunCountdown::StateEntry() {
    _gameCountdownStartedEvent->Raise();
    _paused = false;
    _skipFrame = false;
    _countdownActive->SetValue(true);
    _countdown = static_cast<float>(_countdownTime);
    _pauseCountdown->SetValue(_countdownTime);
    AppManagers::CoreRunner().Pause();
    PauseAnimation();
    _focus = AppCore::OnFocusChanged().Subscribe({this, &RunCountdown::HandleFocus});
}
void RunCountdown::HandleFocus(bool hasFocus) {
    _paused = !hasFocus;
    _countdown = static_cast<float>(_countdownTime);
    _pauseCountdown->SetValue(_countdownTime);
    _skipFrame = hasFocus;
}
void RunCountdown::StateUpdate() {
    if (_paused || std::exchange(_skipFrame, false) || CountDown(_countdown, *_pauseCountdown))
        return;
    // The run counts as unpaused before the exit event goes out, so its listeners read _runPaused
    // as false.
    _runPaused->SetValue(false);
    UnpauseAnimation();
    _exitStateEvent->Raise();
    _countdownActive->SetValue(false);
}
void RunCountdown::StateExit() {
    _countdownActive->SetValue(false);
    _pauseCountdown->SetValue(0);
    _runPaused->SetValue(false);
    AppManagers::CoreRunner().Resume();
    _focus.End();
}

void Describe(Engine::TypeBuilder<RunStatePaused>& type) { type.Base<RunState>().Field<&RunStatePaused::_runPaused>(); }
void Describe(Engine::TypeBuilder<RunStateUnpause>& type) {
    type.Base<RunState>()
        .Field<&RunStateUnpause::_gameUnpausedRun>()
        .Field<&RunStateUnpause::_runPaused>()
        .Field<&RunStateUnpause::_countdownVariable>();
}
void Describe(Engine::TypeBuilder<RunCountdown>& type) {
    type.Base<RunState>()
        .Field<&RunCountdown::_countdownTime>()
        .Field<&RunCountdown::_gameCountdownStartedEvent>()
        .Field<&RunCountdown::_exitStateEvent>()
        .Field<&RunCountdown::_pauseCountdown>()
        .Field<&RunCountdown::_runPaused>()
        .Field<&RunCountdown::_countdownActive>();
}
static const Engine::Described<RunStatePaused> paused;
static const Engine::Described<RunStateUnpause> unpause;
static const Engine::Described<RunCountdown> countdown;

}  // namespace QARVO::Dunrail
