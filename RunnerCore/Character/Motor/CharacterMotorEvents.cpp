#include "RunnerCore/Character/Motor/CharacterMotorEvents.h"

#include "Engine/Types.h"

namespace QARVO::RunnerCore::Character {

void Describe(Engine::TypeBuilder<CharacterMotorEvents>& type) {
    type.Base<Engine::Component>()
        .Field("OnLand", &CharacterMotorEvents::OnLand)
        .Field("OnJumpStarted", &CharacterMotorEvents::OnJumpStarted)
        .Field("OnRollStarted", &CharacterMotorEvents::OnRollStarted)
        .Field("OnRollFinished", &CharacterMotorEvents::OnRollFinished)
        .Field("OnFallStarted", &CharacterMotorEvents::OnFallStarted)
        .Field("OnLaneChangeStarted", &CharacterMotorEvents::OnLaneChangeStarted)
        .Field("OnLaneChangeFinished", &CharacterMotorEvents::OnLaneChangeFinished)
        .Field("OnDiveStarted", &CharacterMotorEvents::OnDiveStarted)
        .Field("OnTeleportingStarted", &CharacterMotorEvents::OnTeleportingStarted)
        .Field("OnTeleportingFinished", &CharacterMotorEvents::OnTeleportingFinished)
        .Field("OnFlightStarted", &CharacterMotorEvents::OnFlightStarted)
        .Field("OnFlightFinished", &CharacterMotorEvents::OnFlightFinished)
        .Field("OnLaneChangeFrontalImpact", &CharacterMotorEvents::OnLaneChangeFrontalImpact)
        .Field("OnFrontalImpact", &CharacterMotorEvents::OnFrontalImpact)
        .Field("OnLowerImpact", &CharacterMotorEvents::OnLowerImpact)
        .Field("OnUpperImpact", &CharacterMotorEvents::OnUpperImpact)
        .Field("OnSideImpact", &CharacterMotorEvents::OnSideImpact);
}
static const Engine::Described<CharacterMotorEvents> characterMotorEvents;

}  // namespace QARVO::RunnerCore::Character
