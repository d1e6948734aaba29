#pragma once

#include "Engine/Event.h"
#include "Engine/Routine.h"
#include "RunnerCore/Run/States/RunState.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {
class AchievementSystem;
}

namespace QARVO::Dunrail {

class ActivePowerups;
class CharacterSelectionSystem;
class HoverboardSystem;
class ReviveSystem;
class RouteConfig;
class RouteGenerationSystem;
class SpawnController;
class ThemeConfig;
class ThemeSystem;
class TrainAudioSystem;

/// Waits for the runner's outfit, the city's look and the board before anything else can begin.
class RunStateInitialize final : public RunState {
public:
    void StateEntry() override;
    void StateUpdate() override;
    void StateExit() override;

private:
    friend void Describe(Engine::TypeBuilder<RunStateInitialize>& type);

    void LoadDefaultTheme();
    void HandleCharacterDone() { _isCharacterDone = true; }
    void HandleThemeLoaded(const Engine::Ref<ThemeConfig>& theme);

    // Set in content.
    Engine::Ref<ThemeSystem> _themeSystem;
    Engine::Ref<RouteGenerationSystem> _routeGenerationSystem;
    Engine::Ref<CharacterSelectionSystem> _charactersSystem;
    Engine::Ref<HoverboardSystem> _hoverboardSystem;
    Engine::Ref<Meta::AchievementSystem> _achievementSystem;
    Engine::Ref<TrainAudioSystem> _trainAudioSystem;
    Engine::Ref<Common::EventChannel> _initializationFinishedEvent;

    // A load may be reported twice, so each has a flag of its own and nothing is counted down.
    bool _isCharacterDone = false;
    bool _isThemeDone = false;
    bool _isBoardDone = false;
    std::string _currentCityId;
    std::vector<Engine::Subscription> _subscriptions;
};

/// Dresses the track, the runner and his chasers for the chosen city.
class RunStateLoadTheme final : public RunState {
public:
    void StateEntry() override;

private:
    friend void Describe(Engine::TypeBuilder<RunStateLoadTheme>& type);
    void HandleThemeUpdate(const Engine::Ref<ThemeConfig>& theme);

    // Set in content.
    Engine::Ref<ThemeSystem> _themeSystem;
    Engine::Ref<RouteGenerationSystem> _routeGenerationSystem;
    Engine::Ref<Common::BoolVariable> _reloadThemeVariable;
    Engine::Ref<Common::BoolVariable> _preparingVariable;

    Engine::Subscription _themeUpdate;
};

/// Puts the world back to the start line, and lays the first stretch of a new track while the menu is shown.
class RunStateReset final : public RunState {
public:
    void StateEntry() override;
    void StateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<RunStateReset>& type);

    static Engine::Routine TrackProgress(Engine::Ref<RouteGenerationSystem> route,
                                         Engine::Ref<Common::BoolVariable> preparing);

    // Set in content.
    Engine::Ref<RouteConfig> _routeConfig;
    Engine::Ref<RouteGenerationSystem> _routeGenerationSystem;
    Engine::Ref<SpawnController> _spawnController;
    Engine::Ref<ActivePowerups> _activePowerups;
    Engine::Ref<ReviveSystem> _reviveSystem;
    Engine::Ref<Common::BoolVariable> _preparingVariable;
    Engine::Ref<Common::BoolVariable> _runPaused;
    Engine::Ref<Common::BoolVariable> _showingHoverboardUI;

    Engine::RoutineHandle _progressTracker;
};

/// The run-in: the runner starts on the spot, the guard behind him, while the camera takes its place.
class RunStateEnterRun final : public RunState {
public:
    void StateEntry() override;
    void StateUpdate() override;
    void StateExit() override;

private:
    friend void Describe(Engine::TypeBuilder<RunStateEnterRun>& type);

    // Set in content.
    Engine::Ref<RouteGenerationSystem> _routeGenerationSystem;
    Engine::Ref<HoverboardSystem> _hoverboardSystem;
    Engine::Ref<SpawnController> _spawnController;
    Engine::Ref<ReviveSystem> _reviveSystem;
    Engine::Ref<Common::BoolVariable> _isInPlayState;
};

}  // namespace QARVO::Dunrail
