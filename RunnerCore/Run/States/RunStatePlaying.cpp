/*
 * Runs the game step by step while it is being played. Entry notes the start position and the
 * session data; each update then moves powers, runner and chasers, feeds the runner's new position
 * to the track and the distance, and turns to the camera near the end. When the route asks for it,
 * the world is shifted back after that step. A second, separate state passes time to the mission
 * helper.
 */
#include "RunnerCore/Run/States/RunStatePlaying.h"

#include "Analytics/AnalyticsHelper.h"
#include "App/AppManagers.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Monitoring/FramerateTracker.h"
#include "Meta/Goals/MissionTargetHelper.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Presentation/Audio/TrainAudioSystem.h"
#include "Presentation/Camera/CameraController.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/EnemySystem.h"
#include "RunnerCore/Character/GuardAndDogBehaviour.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Powers/BoosterSystem.h"
#include "RunnerCore/Powers/JetpackCoinSpawner.h"
#include "RunnerCore/Powers/PowerSystem.h"
#include "RunnerCore/Run/ReviveSystem.h"
#include "RunnerCore/Track/Route/RouteGenerationSystem.h"
#include "RunnerCore/Track/Spawning/SpawnController.h"

namespace QARVO::Dunrail {

void RunStatePlaying::StateEntry() {
    Components::Utilities::Device::FramerateTracker::Instance()->StartFpsTracking();
    Components::Utilities::Device::FramerateTracker::Instance()->StartMaxFrameTimeTracking();
    _anchorPosition = _routeGenerationSystem->StartPos();
    _runPlayStateEntered->Raise();
    // Held as a pointer between updates, so StateEntry() must have run before StateUpdate(), and
    // the session data must stay where it is during the state.
    _runSessionData = &Meta::AppManagers::CoreRunner().RunSessionData();
}

void RunStatePlaying::StateUpdate() {
    const auto character = _mainCharacterSystem->MainCharacter();
    const auto motor = character->Motor();

    _powerSystem->UpdatePowers();
    _boosterSystem->UpdateBoosterSystem();
    motor->UpdateMovement();
    character->Stumble()->UpdateStumbleState();
    _enemySystem->GuardAndDogBehaviour()->UpdateMovement();
    // Read after the motor has moved, so the track and the distance go by this update's position.
    const Engine::Vec3 observer = motor->WorldBodyCenterPosition();
    _routeGenerationSystem->Process(observer);
    _spawnController->UpdateSpawns();
    _trainAudioSystem->Update();
    _runSessionData->SetDistance(observer.z - _anchorPosition.z);
    _analyticsHelper->UpdateRunTime(Engine::Time::UnscaledDelta());
    _mainCharacterSystem->MainCamera()->UpdateGameplay();

    // Last in the step, so that no system is updated while some positions are shifted and others
    // not.
    if (_routeGenerationSystem->ShouldResetWorld())
        ResetWorld();
}

/// Far from the origin, positions lose their precision. So all that moves goes back by the same distance, and
/// nobody can tell.
void RunStatePlaying::ResetWorld() {
    // Read once before anything moves, so all of them shift by the same amount.
    const float amount = _routeGenerationSystem->WorldResetDistance();
    _mainCharacterSystem->MainCharacter()->Motor()->WorldReposition(amount);
    _mainCharacterSystem->MainCamera()->WorldReposition(amount);
    _enemySystem->GuardAndDogBehaviour()->WorldReposition(amount);
    _routeGenerationSystem->WorldReposition(amount);
    _spawnController->WorldReposition(amount);
    _jetpackCoinSpawner->WorldReposition(amount);
    _boosterSystem->WorldReposition(amount);
    // The anchor must move too, or the distance would jump. With the anchor at 10 and the runner
    // at 1010, the distance is 1000; after a shift by 800 they are at -790 and 210, and it is
    // still 1000.
    _anchorPosition = _routeGenerationSystem->StartPos();
}

// Scaled time, unlike the run time above: at half speed, one real second counts as half a second.
void RunStateMissionHelper::StateUpdate() { _missionTargetHelper->HandleRunTime(Engine::Time::Delta()); }

void Describe(Engine::TypeBuilder<RunStatePlaying>& type) {
    type.Base<RunState>()
        .Field<&RunStatePlaying::_routeGenerationSystem>()
        .Field<&RunStatePlaying::_powerSystem>()
        .Field<&RunStatePlaying::_trainAudioSystem>()
        .Field<&RunStatePlaying::_spawnController>()
        .Field<&RunStatePlaying::_jetpackCoinSpawner>()
        .Field<&RunStatePlaying::_boosterSystem>()
        .Field<&RunStatePlaying::_analyticsHelper>()
        .Field<&RunStatePlaying::_runPlayStateEntered>();
}
void Describe(Engine::TypeBuilder<RunStateMissionHelper>& type) {
    type.Base<Components::VisualStateMachine::Instance::StateBehaviour>()
        .Field<&RunStateMissionHelper::_missionTargetHelper>();
}
static const Engine::Described<RunStatePlaying> playing;
static const Engine::Described<RunStateMissionHelper> missionHelper;

}  // namespace QARVO::Dunrail
