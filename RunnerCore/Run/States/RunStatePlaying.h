#pragma once

#include "Engine/Math.h"
#include "RunnerCore/Run/States/RunState.h"

namespace QARVO::Dunrail::Meta {
class AnalyticsHelper;
class MissionTargetHelper;
}  // namespace QARVO::Dunrail::Meta

namespace QARVO::Dunrail {

class BoosterSystem;
class JetpackCoinSpawner;
class PowerSystem;
class RouteGenerationSystem;
class RunSessionData;
class SpawnController;
class TrainAudioSystem;

/// The run itself: each update is one whole step of it, in a fixed order.
class RunStatePlaying final : public RunState {
public:
    void StateEntry() override;
    void StateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<RunStatePlaying>& type);
    void ResetWorld();

    // Set in content.
    Engine::Ref<RouteGenerationSystem> _routeGenerationSystem;
    Engine::Ref<PowerSystem> _powerSystem;
    Engine::Ref<TrainAudioSystem> _trainAudioSystem;
    Engine::Ref<SpawnController> _spawnController;
    Engine::Ref<JetpackCoinSpawner> _jetpackCoinSpawner;
    Engine::Ref<BoosterSystem> _boosterSystem;
    Engine::Ref<Meta::AnalyticsHelper> _analyticsHelper;
    Engine::Ref<Common::EventChannel> _runPlayStateEntered;

    Engine::Vec3 _anchorPosition;  // where the run began, shifted with the world
    RunSessionData* _runSessionData = nullptr;
};

/// Counts the time of the states that carry it for the missions.
class RunStateMissionHelper final : public Components::VisualStateMachine::Instance::StateBehaviour {
public:
    void StateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<RunStateMissionHelper>& type);

    Engine::Ref<Meta::MissionTargetHelper> _missionTargetHelper;  // set in content
};

}  // namespace QARVO::Dunrail
