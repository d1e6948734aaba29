/*
 * Once begun, checks in each frame whether the runner could still make the gesture and hasn't, and
 * slows time down for as long as that is so. The arrow is raised when the slowing starts and again
 * at intervals. After enough rewinds and enough waiting the gesture is raised as input for the
 * player. End, which also runs when the component is disabled, brings time back to normal.
 */
#include "RunnerCore/Run/PatientLesson.h"

#include "App/AppManagers.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/Input/QarvoInput.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/MotorStates.h"
#include "RunnerCore/Run/TutorialSystem.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

void PatientLesson::End() {
    _isNear = false;
    SetIsSlow(false);
}

/// He runs on towards it, and does nothing about it yet.
bool PatientLesson::IsWaitedFor(const CharacterMotor& runner) const {
    // In states other than running and rolling, such as in the air, no gesture is waited for.
    const bool isRolling = runner.CurrentStateAs<RunnerCore::Character::RollingState>();
    if (!isRolling && !runner.CurrentStateAs<RunnerCore::Character::RunningState>())
        return false;
    // Up is still to be made in both states, down only while he isn't rolling already, and a
    // sideways gesture until the change of lane has begun.
    return _gesture == GestureInputType::Up     ? true
           : _gesture == GestureInputType::Down ? !isRolling
                                                : !runner.IsChangingLane();
}

void PatientLesson::SetIsSlow(bool isSlow) {
    // Called in each frame, so only a real change may pass. Otherwise the easing would start over
    // each time and _waited would stay near zero, and his patience would never run out.
    if (std::exchange(_isSlow, isSlow) == isSlow)
        return;
    auto& timeScale = AppManagers::CoreRunner().TimeScaleController();
    constexpr float easing = 0.12f;  // real seconds
    if (isSlow)
        timeScale.StartScaling(_timeScale, easing);
    else
        timeScale.Reset();  // nothing moves it while the run is paused or the runner is taken back
    _waited = 0.0f;
}

void PatientLesson::ShowGesture() {
    _shown = _waited;
    _arrow->Raise();
}

void PatientLesson::OnUpdate() {
    if (!_isNear)
        return;
    const bool isWaiting =
        !AppManagers::CoreRunner().IsRunPaused && IsWaitedFor(*_mainCharacterSystem->MainCharacter()->Motor());
    // Has to come before SetIsSlow, which sets _isSlow. _waited is still zero from the last
    // change, so _shown starts at zero too.
    if (isWaiting && !_isSlow)
        ShowGesture();
    SetIsSlow(isWaiting);
    if (!isWaiting)
        return;
    constexpr float interval = 1.3f;  // an arrow lasts a little less
    constexpr int enough = 2;
    // Unscaled, because the slowed clock would stretch the wait: at a scale of 0.12 the interval
    // of 1.3 seconds would last almost 11.
    _waited += Engine::Time::UnscaledDelta();
    if (_waited - _shown > interval)
        ShowGesture();
    // Goes through the same event as a gesture of the player, so the runner answers it in the same
    // way. It is raised again in each frame until he no longer counts as waiting.
    if (_waited > _patience && _tutorialSystem->Rewinds() >= enough)
        QarvoInput::Instance()->OnGestureInput.Raise(_gesture);
}

void Describe(Engine::TypeBuilder<PatientLesson>& type) {
    type.Base<Engine::Component>()
        .Field<&PatientLesson::_gesture>()
        .Field<&PatientLesson::_arrow>()
        .Field<&PatientLesson::_timeScale>()
        .Field<&PatientLesson::_patience>()
        .Field<&PatientLesson::_tutorialSystem>()
        .Field<&PatientLesson::_mainCharacterSystem>()
        .Operation("Begin", &PatientLesson::Begin)
        .Operation("End", &PatientLesson::End);
}
static const Engine::Described<PatientLesson> patientLesson;

}  // namespace QARVO::Dunrail
