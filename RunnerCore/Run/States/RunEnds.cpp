/*
 * Carries out what follows a crash: the camera's work over a fallen runner, the tutorial's rewind,
 * the revive, and the closing of the run. Each state acts on entry, update or exit and leaves the
 * rules of reviving to ReviveSystem. The revive state clears the way and hands out the bonus,
 * while the end state reports to ReviveSystem, books the wallet and raises the channel for the
 * end.
 */
#include "RunnerCore/Run/States/RunEnds.h"

#include "App/AppManagers.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Monitoring/FramerateTracker.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Goals/AchievementsManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Presentation/Camera/CameraController.h"
#include "Presentation/Camera/CameraEffectsController.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/EnemySystem.h"
#include "RunnerCore/Character/GuardAndDogBehaviour.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Run/ReviveSystem.h"
#include "RunnerCore/Run/TutorialSystem.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

void RunStateDead::StateEntry() {
    // Looked up here, so entry has to come before the first StateUpdate, which uses it unchecked.
    _mainCharacterSystem = Common::SystemProvider::Instance().GetSystem<MainCharacterSystem>();
}
void RunStateDead::StateUpdate() { _mainCharacterSystem->MainCamera()->UpdateGameplay(); }

void RunStateBeingMoved::StateUpdate() {
    _mainCharacterSystem->MainCamera()->UpdateGameplay();
    _tutorialSystem->UpdateRewind();
    _enemySystem->GuardAndDogBehaviour()->UpdateMovement();
}

void RunReviveBehaviour::StateEntry() {
    const auto character = _mainCharacterSystem->MainCharacter();
    // Comes before the position is read below, so that the area is cleared around the lane where
    // he will go on.
    character->Motor()->MoveToNearestLane();
    _mainCharacterSystem->MainCamera()->Effects()->PlayReviveEffect();
    _reviveSystem->ClearArea(character->GetTransform().Position());
    _enemySystem->GuardAndDogBehaviour()->ReviveReset();
    // After ClearArea, so the bonus starts on a way already cleared.
    _reviveSystem->ActivateReviveBonus();
    Raise(_onReviveComplete);
}
void RunReviveBehaviour::StateExit() {
    const auto motor = _mainCharacterSystem->MainCharacter()->Motor();
    // The motor starts only on leaving, and gets back the time already run, so that the run
    // continues and does not count from zero.
    motor->StartMotor(motor->ElapsedRunTime());
}

void RunStateEndRun::StateEntry() {
    // A run can be ended out of a pause, so the flag, the manager, the animation and the time
    // scale are all put back to normal here.
    _runPaused->SetValue(false);
    AppManagers::CoreRunner().Resume();
    _isInPlayState->SetValue(false);
    UnpauseAnimation();
    _reviveSystem->OnRunEnded();
    AppManagers::CoreRunner().TimeScaleController().Reset();
    AppManagers::Achievements().SaveState();
    // The wallet and the achievements come before the save point, so that it finds them already
    // booked.
    AppManagers::CoreRunner().TransferRunWallet();
    AppManagers::Profiles().ExecuteRemoteSavePoint();
    // Raised after the booking, so listeners meet a finished run. Unlike the revive state's
    // channel, this one must be set.
    _gameEndedRunChannel->Raise();
    Components::Utilities::Device::FramerateTracker::Instance()->EndFpsTracking();
    Components::Utilities::Device::FramerateTracker::Instance()->EndMaxFrameTimeTracking();
}

// Has no fields to list, since StateEntry fetches the system it needs.
void Describe(Engine::TypeBuilder<RunStateDead>& type) { type.Base<RunState>(); }
void Describe(Engine::TypeBuilder<RunStateBeingMoved>& type) {
    type.Base<RunState>().Field<&RunStateBeingMoved::_tutorialSystem>();
}
void Describe(Engine::TypeBuilder<RunReviveBehaviour>& type) {
    type.Base<RunState>().Field<&RunReviveBehaviour::_reviveSystem>().Field<&RunReviveBehaviour::_onReviveComplete>();
}
void Describe(Engine::TypeBuilder<RunStateEndRun>& type) {
    type.Base<RunState>()
        .Field<&RunStateEndRun::_reviveSystem>()
        .Field<&RunStateEndRun::_gameEndedRunChannel>()
        .Field<&RunStateEndRun::_runPaused>()
        .Field<&RunStateEndRun::_isInPlayState>();
}
static const Engine::Described<RunStateDead> dead;
static const Engine::Described<RunStateBeingMoved> beingMoved;
static const Engine::Described<RunReviveBehaviour> revive;
static const Engine::Described<RunStateEndRun> endRun;

}  // namespace QARVO::Dunrail
