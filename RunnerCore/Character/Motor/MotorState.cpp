/*
 * Holds what states do unless they override it: react to the contacts of a move, and turn gestures
 * into calls on the motor.
 */
#include "RunnerCore/Character/Motor/MotorState.h"

#include "RunnerCore/Character/Motor/CharacterCollision.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"

namespace QARVO::RunnerCore::Character {

void MotorState::OnCollision(const ImpactFrameState& impactFrame) {
    // Ceilings are left out, so a knock from above doesn't change the velocity here.
    for (const CharacterCollision::Hit& hit : _motor->Collision()->Hits())
        if (!AreEqual(hit.normal, -Engine::Up))
            _motor->AdjustVelocityToSurface(hit.normal);
    if (impactFrame.Bottom)
        _motor->UpdateLaneChangeSpeedModifier(impactFrame.BottomBlock);
    // Comes after the sliding, so that a vertical speed which it sets to 0 stays 0.
    _motor->CheckSideImpact(impactFrame);
}

bool MotorState::ProcessInput(Dunrail::GestureInputType input) {
    using enum Dunrail::GestureInputType;
    switch (input) {
        case Up:
            return _motor->Jump();
        case Down:
            return _motor->Dive();
        case Left:
            return _motor->ChangeLane(-1);
        case Right:
            return _motor->ChangeLane(1);
        default:
            return false;
    }
}

}  // namespace QARVO::RunnerCore::Character
