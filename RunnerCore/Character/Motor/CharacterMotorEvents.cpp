/*
 * Lists the events that the motor raises for the engine's type description, and ties the list to
 * the component with one static object.
 */
#include "RunnerCore/Character/Motor/CharacterMotorEvents.h"

#include "Engine/Types.h"

namespace QARVO::RunnerCore::Character {

// Each member pointer carries its own event type, so plain events, the int of a lane change and
// the collision data all go through the same Field call. Every member is public, so the class
// needs no friend declaration.
void Describe(Engine::TypeBuilder<CharacterMotorEvents>& type) {
    // Has to name the base that the class derives from; change both together.
    type.Base<Engine::Component>()
        .Field<&CharacterMotorEvents::OnLand>()
        .Field<&CharacterMotorEvents::OnJumpStarted>()
        .Field<&CharacterMotorEvents::OnRollStarted>()
        .Field<&CharacterMotorEvents::OnRollFinished>()
        .Field<&CharacterMotorEvents::OnFallStarted>()
        .Field<&CharacterMotorEvents::OnFallFinished>()
        .Field<&CharacterMotorEvents::OnLaneChangeStarted>()
        .Field<&CharacterMotorEvents::OnLaneChangeFinished>()
        .Field<&CharacterMotorEvents::OnDiveStarted>()
        .Field<&CharacterMotorEvents::OnTeleportingStarted>()
        .Field<&CharacterMotorEvents::OnTeleportingFinished>()
        .Field<&CharacterMotorEvents::OnFlightStarted>()
        .Field<&CharacterMotorEvents::OnFlightFinished>()
        .Field<&CharacterMotorEvents::OnLaneChangeFrontalImpact>()
        .Field<&CharacterMotorEvents::OnFrontalImpact>()
        .Field<&CharacterMotorEvents::OnLowerImpact>()
        .Field<&CharacterMotorEvents::OnUpperImpact>()
        .Field<&CharacterMotorEvents::OnSideImpact>();
}
static const Engine::Described<CharacterMotorEvents> characterMotorEvents;

}  // namespace QARVO::RunnerCore::Character
