/*
 * Brings the game from loading to the start of a run, in four states. RunStateInitialize starts
 * the loads and waits for their reports; RunStateLoadTheme hands the theme to track, camera,
 * runner and chasers; RunStateReset clears away the last run and has the track laid;
 * RunStateEnterRun sets up a fresh session and starts the motor as it is left. They share their
 * systems and the preparing variable, which the theme and reset states set and a routine of the
 * reset state clears.
 */
#include "RunnerCore/Run/States/RunPreparation.h"

#include "App/AppManagers.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Monitoring/FramerateTracker.h"
#include "Foundation/Systems/StepTaskHost.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Goals/AchievementSystem.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/Goals/WordHuntManager.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Presentation/Audio/TrainAudioSystem.h"
#include "Presentation/Camera/CameraController.h"
#include "Presentation/Camera/CameraRigController.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "Presentation/Character/CharacterSelectionSystem.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "Presentation/Theme/ThemeSystem.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/EnemySystem.h"
#include "RunnerCore/Character/GuardAndDogBehaviour.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Powers/ActivePowerups.h"
#include "RunnerCore/Powers/HoverboardSystem.h"
#include "RunnerCore/Run/ReviveSystem.h"
#include "RunnerCore/Track/Route/RouteConfig.h"
#include "RunnerCore/Track/Route/RouteGenerationSystem.h"
#include "RunnerCore/Track/Spawning/SpawnController.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

// Initialising

void RunStateInitialize::StateEntry() {
    _isCharacterDone = _isThemeDone = _isBoardDone = false;
    _charactersSystem->Init();
    using Self = RunStateInitialize;
    // A failed outfit counts as done too, so it can't hold up the start. A failed theme does not:
    // it leads to the default theme, and _isThemeDone is set once a theme has loaded.
    _subscriptions = {_charactersSystem->CharacterLoadedSuccess.Subscribe({this, &Self::HandleCharacterDone}),
                      _charactersSystem->CharacterLoadedError.Subscribe({this, &Self::HandleCharacterDone}),
                      _themeSystem->ThemeLoadedSuccess.Subscribe({this, &Self::HandleThemeLoaded}),
                      _themeSystem->ThemeLoadedError.Subscribe({this, &Self::LoadDefaultTheme})};
    _mainCharacterSystem->MainCamera()->Initialize(*_mainCharacterSystem->MainCharacter());

    AppManagers::Cities().RefreshCityStates();
    // An owned city other than the default wins, then the featured one, owned or not, then the
    // default. So with the default city selected and a featured city on offer, the featured one
    // opens.
    const auto selected = AppManagers::Cities().CurrentSelectedCity();
    const auto& featured = AppManagers::Cities().FeaturedCity();
    if (selected && selected->IsOwned() && selected->ID() != _themeSystem->DefaultThemeId())
        _currentCityId = selected->ID();  // who has bought a city finds it again
    else if (featured)
        _currentCityId = featured->ID();
    else
        _currentCityId.clear();
    if (_currentCityId.empty())
        LoadDefaultTheme();
    else
        _themeSystem->SelectTheme(_currentCityId);

    AppManagers::Characters().SelectMainCharacter();
    _hoverboardSystem->LoadSelectedRunBoard([this] { _isBoardDone = true; });
    _hoverboardSystem->SetupRandomBoards();
    _routeGenerationSystem->Initialize();
    _achievementSystem->Initialize();
    _trainAudioSystem->Initialize();
    AppManagers::Characters().SetRefreshNeeded();
    AppManagers::InGameNotifications().GatherNotifications();
}

// Serves both as a choice in StateEntry() and as the answer to a failed load. The ID is replaced
// before the theme is selected, since HandleThemeLoaded() writes _currentCityId to the cities
// manager; otherwise the city that failed would be put back.
void RunStateInitialize::LoadDefaultTheme() {
    _currentCityId = _themeSystem->DefaultThemeId();
    AppManagers::Cities().SetCurrentSelectedCity(_currentCityId);
    _themeSystem->SelectDefault();
}
void RunStateInitialize::HandleThemeLoaded(const Engine::Ref<ThemeConfig>& theme) {
    AppManagers::Cities().SetCurrentSelectedCity(_currentCityId);
    _mainCharacterSystem->MainCamera()->SetFarClippingDistance(theme->CameraFar);
    _isThemeDone = true;
}

void RunStateInitialize::StateUpdate() {
    // Polled, as the three reports may come in any order. The runner is set on the start position
    // just now, when his outfit has reported and the route has been initialised in StateEntry().
    if (!_isCharacterDone || !_isThemeDone || !_isBoardDone)
        return;
    _mainCharacterSystem->MainCharacter()->Initialize(_routeGenerationSystem->StartPos());
    _initializationFinishedEvent->Raise();
}

void RunStateInitialize::StateExit() { _subscriptions.clear(); }

// Theme

void RunStateLoadTheme::StateEntry() {
    _preparingVariable->SetValue(true);
    _reloadThemeVariable->SetValue(false);
    // Subscribed before PrepareTheme(), so an update raised within that call is caught as well.
    _themeUpdate = _routeGenerationSystem->OnThemeUpdate.Subscribe({this, &RunStateLoadTheme::HandleThemeUpdate});
    const Engine::Ref<ThemeConfig> theme = _themeSystem->Theme();
    _routeGenerationSystem->PrepareTheme(theme);
    _mainCharacterSystem->MainCamera()->SetFarClippingDistance(theme->CameraFar);
    _mainCharacterSystem->MainCharacter()->Graphics()->SetTheme(theme);
    _enemySystem->GuardAndDogBehaviour()->PrepareEnemies(theme);
}
// Cleanup is put off until the route reports its theme update. Ending the subscription first makes
// this run at most once for each entry.
void RunStateLoadTheme::HandleThemeUpdate(const Engine::Ref<ThemeConfig>& /*theme*/) {
    _themeUpdate.End();
    _themeSystem->Cleanup();
}

// Start line

void RunStateReset::StateEntry() {
    _routeGenerationSystem->Prepare(_routeConfig);
    AppManagers::SeasonHunt().Refresh();
    _preparingVariable->SetValue(true);

    const auto character = _mainCharacterSystem->MainCharacter();
    character->Motor()->Teleport(_routeGenerationSystem->StartPos());
    character->Motor()->ResetMotor(false);
    character->Graphics()->OnReset();
    _mainCharacterSystem->MainCameraRig()->OnReset();
    _mainCharacterSystem->MainCamera()->ResetController();

    auto& coreRunner = AppManagers::CoreRunner();
    // Just the distance goes to zero here; the rest of the session data is left as it is until
    // RunStateEnterRun calls Reset() on the whole.
    coreRunner.RunSessionData().SetDistance(0.0f);
    _activePowerups->Reset();
    coreRunner.RunMultiplier().Reset();
    _showingHoverboardUI->SetValue(false);
    Components::Utilities::Device::FramerateTracker::Instance()->EndFpsTracking();
    Components::Utilities::Device::FramerateTracker::Instance()->EndMaxFrameTimeTracking();

    // RunStatePaused has no exit of its own, so a run given up in a pause arrives here still
    // paused. These three calls undo what its entry did.
    _runPaused->SetValue(false);
    coreRunner.Resume();
    UnpauseAnimation();
    _spawnController->ResetSpawnController();
    _enemySystem->GuardAndDogBehaviour()->ResetWorldPosition();
    _reviveSystem->Reset();

    // An older tracker could set the variable to false while the new track is still in work, so it
    // is stopped first. The routine is static, gets its own references and runs on the shared
    // host, so it doesn't need this state to stay entered.
    _progressTracker.Stop();
    _progressTracker =
        Engine::Start(*Common::StepTaskHost::Instance(), TrackProgress(_routeGenerationSystem, _preparingVariable));
}

/// Waits a frame first: the job that lays the track is queued by this frame's updates.
Engine::Routine RunStateReset::TrackProgress(Engine::Ref<RouteGenerationSystem> route,
                                             Engine::Ref<Common::BoolVariable> preparing) {
    // If the state is entered in frame 10, the first look is in frame 11. A route that works
    // through 11 and 12 turns the variable false in frame 13.
    do
        co_await Engine::NextFrame();
    while (route->IsWorking());
    preparing->SetValue(false);
}

void RunStateReset::StateUpdate() {
    _mainCharacterSystem->MainCamera()->UpdateMenu();
    // The runner stands still, but the route must be processed all the same: these calls get the
    // track laid that TrackProgress() waits for.
    _routeGenerationSystem->Process(_mainCharacterSystem->MainCharacter()->Motor()->WorldBodyCenterPosition());
}

// Run-in

void RunStateEnterRun::StateEntry() {
    auto& coreRunner = AppManagers::CoreRunner();
    coreRunner.RunSessionData().Reset();
    // RunStateReset has done this already; the second time keeps what the multiplier gathered in
    // between out of the new run.
    coreRunner.RunMultiplier().Reset();
    const auto character = _mainCharacterSystem->MainCharacter();
    character->Graphics()->PrepareForRun(_hoverboardSystem->SelectedHoverboard());
    character->PreRunSetup(_routeGenerationSystem->StartPos());
    _mainCharacterSystem->MainCameraRig()->OnStart();
    _enemySystem->GuardAndDogBehaviour()->EnterRunSetup();
    AppManagers::WordHunt().Refresh();
    _spawnController->ResetSpawnController();
    _reviveSystem->Refresh();
    _isInPlayState->SetValue(true);
}
void RunStateEnterRun::StateUpdate() {
    _mainCharacterSystem->MainCharacter()->Stumble()->UpdateStumbleState();
    _enemySystem->GuardAndDogBehaviour()->UpdateMovement();
}
// StateUpdate() leaves the motor alone, so the runner keeps his place during the run-in and is set
// going on the way out.
void RunStateEnterRun::StateExit() { _mainCharacterSystem->MainCharacter()->Motor()->StartMotor(0.0f); }

// Names the fields that content fills in, as do the functions below. Flags, city ID and
// subscriptions are left out, since the state sets them itself while running.
void Describe(Engine::TypeBuilder<RunStateInitialize>& type) {
    type.Base<RunState>()
        .Field<&RunStateInitialize::_themeSystem>()
        .Field<&RunStateInitialize::_routeGenerationSystem>()
        .Field<&RunStateInitialize::_charactersSystem>()
        .Field<&RunStateInitialize::_hoverboardSystem>()
        .Field<&RunStateInitialize::_achievementSystem>()
        .Field<&RunStateInitialize::_trainAudioSystem>()
        .Field<&RunStateInitialize::_initializationFinishedEvent>();
}
void Describe(Engine::TypeBuilder<RunStateLoadTheme>& type) {
    type.Base<RunState>()
        .Field<&RunStateLoadTheme::_themeSystem>()
        .Field<&RunStateLoadTheme::_routeGenerationSystem>()
        .Field<&RunStateLoadTheme::_reloadThemeVariable>()
        .Field<&RunStateLoadTheme::_preparingVariable>();
}
void Describe(Engine::TypeBuilder<RunStateReset>& type) {
    type.Base<RunState>()
        .Field<&RunStateReset::_routeConfig>()
        .Field<&RunStateReset::_routeGenerationSystem>()
        .Field<&RunStateReset::_spawnController>()
        .Field<&RunStateReset::_activePowerups>()
        .Field<&RunStateReset::_reviveSystem>()
        .Field<&RunStateReset::_preparingVariable>()
        .Field<&RunStateReset::_runPaused>()
        .Field<&RunStateReset::_showingHoverboardUI>();
}
void Describe(Engine::TypeBuilder<RunStateEnterRun>& type) {
    type.Base<RunState>()
        .Field<&RunStateEnterRun::_routeGenerationSystem>()
        .Field<&RunStateEnterRun::_hoverboardSystem>()
        .Field<&RunStateEnterRun::_spawnController>()
        .Field<&RunStateEnterRun::_reviveSystem>()
        .Field<&RunStateEnterRun::_isInPlayState>();
}
static const Engine::Described<RunStateInitialize> initialize;
static const Engine::Described<RunStateLoadTheme> loadTheme;
static const Engine::Described<RunStateReset> reset;
static const Engine::Described<RunStateEnterRun> enterRun;

}  // namespace QARVO::Dunrail
