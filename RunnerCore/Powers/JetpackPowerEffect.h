#pragma once

#include "RunnerCore/Character/Motor/MotorNames.h"
#include "RunnerCore/Powers/TimeTrackedPowerEffect.h"

namespace QARVO::Common {
class EventChannelFloat;
}
namespace QARVO::RunnerCore::Character {
class LaneChangeAbility;
}

namespace QARVO::Dunrail {

class EventDespawner;
class JetpackCoinSpawner;
class MainCharacterSystem;
class QarvoRandomContainer;
class RouteGenerationSystem;

/// Lifts the runner over the track, along a trail of coins. The track makes a place for him to land first;
/// then the flight begins, and ends there.
class JetpackPowerEffect final : public TimeTrackedPowerEffect {
public:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    friend void Describe(Engine::TypeBuilder<JetpackPowerEffect>& type);
    Dunrail::CharacterMotor& CharacterMotor() const;
    float FlightSpeed() const;
    void HandleLandingPlaced(float position);
    void StartCoinTrail(float landing);

    // Set in content.
    Engine::Ref<MainCharacterSystem> _characterSystem;
    Engine::Ref<RouteGenerationSystem> _routeGenerationSystem;
    Engine::Ref<QarvoRandomContainer> _randomContainer;
    Engine::Ref<JetpackCoinSpawner> _coinSpawner;
    Engine::Ref<EventDespawner> _eventDespawnerTemplate;                        // holds the coins of a flight
    Engine::Ref<RunnerCore::Character::LaneChangeAbility> _flyingLaneChanging;  // may be none
    float _targetHeight = 0.0f;
    float _flightSpeedMultiplier = 2.0f;  // of his speed on the ground
    float _heightAdjustmentTime = 0.1f;   // seconds to climb
    float _coinZStartOffset = 200.0f;     // where the trail begins, ahead of where he has climbed
    Engine::Ref<Common::EventChannelFloat> _scheduleLandingEvent;  // distance from the start of the route
    Engine::Ref<Common::EventChannelFloat> _landingPlacedEvent;    // world z

    Engine::Ref<EventDespawner> _despawner;
};

}  // namespace QARVO::Dunrail
