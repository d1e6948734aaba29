/*
 * Runs a flight in two stages, joined by a pair of events. Activation makes the runner invincible
 * and asks for a landing place at an estimated distance; the answer gives the real place, from
 * which the flight's duration is worked out. Only then do the motor's flight and the coin trail
 * start. Deactivation undoes both stages, and also copes with a flight that never began.
 */
#include "RunnerCore/Powers/JetpackPowerEffect.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Random/QarvoRandomContainer.h"
#include "RunnerCore/Character/Abilities/Abilities.h"
#include "RunnerCore/Character/Abilities/CharacterMotorAbilities.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Powers/JetpackCoinSpawner.h"
#include "RunnerCore/Track/Entities/AutoDespawner.h"
#include "RunnerCore/Track/Route/RouteGenerationSystem.h"

namespace QARVO::Dunrail {

CharacterMotor& JetpackPowerEffect::CharacterMotor() const { return *_characterSystem->MainCharacter()->Motor(); }
// Follows the motor's current target speed, so the value may differ between the request for a
// landing and its answer.
float JetpackPowerEffect::FlightSpeed() const { return CharacterMotor().ForwardSpeedTarget() * _flightSpeedMultiplier; }

void JetpackPowerEffect::OnActivated() {
    TimeTrackedPowerEffect::OnActivated();
    if (_flyingLaneChanging) {
        CharacterMotor().Abilities()->AddAbility(_flyingLaneChanging, true);
        _flyingLaneChanging->RegisterUser(*this);
    }
    _characterSystem->MainCharacter()->Stumble()->AddInvincibilityOwner(*this);
    // The listener is in place before the request is raised, so that an answer given during Raise
    // isn't missed.
    _landingPlacedEvent->AddListener({this, &JetpackPowerEffect::HandleLandingPlaced});
    const float end = CharacterMotor().WorldPlacerPosition().z + Owner()->Config()->BaseDuration * FlightSpeed();
    // The request counts from the start of the route, while the answer comes back in world z.
    _scheduleLandingEvent->Raise(end - _routeGenerationSystem->StartPos().z);
}

void JetpackPowerEffect::HandleLandingPlaced(float position) {
    // One answer is enough: a later landing must not restart the flight.
    _landingPlacedEvent->RemoveListener({this, &JetpackPowerEffect::HandleLandingPlaced});
    // The flight has to end at the landing, so the base duration gives way to distance over speed:
    // from z 1000 to a landing at 5000, at speed 800, it takes 5 seconds.
    const float duration = (position - CharacterMotor().WorldPlacerPosition().z) / FlightSpeed();
    // Written as a negation so that a duration that is not a number, as from 0 / 0, also ends the
    // power.
    if (!(duration > _heightAdjustmentTime) || !_characterSystem->MainCharacter()->Stumble()->IsAlive()) {
        Owner()->Expire();  // too late: there is nowhere to fly to, or nobody
        return;
    }
    CharacterMotor().Fly(_targetHeight, duration, FlightSpeed(), _heightAdjustmentTime);
    StartCoinTrail(position);
    Owner()->AdjustDuration(duration);
}
void JetpackPowerEffect::StartCoinTrail(float landing) {
    _despawner = Engine::Copy(*_eventDespawnerTemplate);
    _coinSpawner->FlightHeight = _targetHeight;
    _coinSpawner->SetRandom(_randomContainer->SharedRandom());
    const float ahead = FlightSpeed() * _heightAdjustmentTime + _coinZStartOffset;
    // At speed 800, with the default climb of 0.1 seconds and offset of 200, the first coin lies
    // 280 ahead of the runner. Spawn must precede SetTarget, which starts the trail from this
    // position.
    _coinSpawner->Spawn(CharacterMotor().WorldPlacerPosition() + Engine::Forward * ahead, *this);
    _coinSpawner->SetTarget(landing, _despawner->GetTransform());
    _despawner->Init();
}

void JetpackPowerEffect::OnDeactivated() {
    TimeTrackedPowerEffect::OnDeactivated();
    // The power can end before a landing was placed; a late answer must not start a flight then.
    _landingPlacedEvent->RemoveListener({this, &JetpackPowerEffect::HandleLandingPlaced});
    if (_flyingLaneChanging)
        _flyingLaneChanging->UnregisterUser(*this);
    _characterSystem->MainCharacter()->Stumble()->RemoveInvincibilityOwner(*this);
    // Stops the trail and drops its list of coins before the despawner gives them back, so no coin
    // is added afterwards.
    _coinSpawner->Reset();
    if (_despawner)
        _despawner->DespawnAll();
}

void Describe(Engine::TypeBuilder<JetpackPowerEffect>& type) {
    using E = JetpackPowerEffect;
    type.Base<TimeTrackedPowerEffect>()
        .Field<&E::_characterSystem>()
        .Field<&E::_routeGenerationSystem>()
        .Field<&E::_randomContainer>()
        .Field<&E::_coinSpawner>()
        .Field<&E::_eventDespawnerTemplate>()
        .Field<&E::_flyingLaneChanging>()
        .Field<&E::_targetHeight>()
        .Field<&E::_flightSpeedMultiplier>()
        .Field<&E::_heightAdjustmentTime>()
        .Field<&E::_coinZStartOffset>()
        .Field<&E::_scheduleLandingEvent>()
        .Field<&E::_landingPlacedEvent>();
}
static const Engine::Described<JetpackPowerEffect> jetpackPowerEffect;

}  // namespace QARVO::Dunrail
