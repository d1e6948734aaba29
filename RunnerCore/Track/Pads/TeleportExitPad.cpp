/*
 * Takes a runner in at an entry pad and offers ways to throw him out at an exit. Entering the
 * trigger switches the motor to its teleporting state, which is given the exit pad. The exit pad
 * picks a curve by forward speed, and a curve can force the jump on the motor.
 */
#include "RunnerCore/Track/Pads/TeleportExitPad.h"

#include "Engine/Platform/Log.h"
#include "Engine/Transform.h"
#include "Engine/Types.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/SpecialStates.h"
#include "RunnerCore/Character/Triggers/CharacterTrigger.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"

namespace QARVO::Dunrail {

// The motor gets a z half a cell beyond the curve's own. _endOffsetY plays no part in this call.
void TeleporterJumpCurve::ForceJump(CharacterMotor& motor) {
    const Engine::Vec3 position = GetTransform().Position();
    motor.ForceJumpTo(position.z + WorldConstants::HalfCellDepth, position.y, _height, _targetSpeed);
}

void TeleportExitPad::OnCreated() {
    // Only warns. The choice goes through the list, so a child that is missing from it cannot be
    // chosen.
    if (std::ssize(_exitCurves) != GetTransform().ChildCount())
        Engine::EngineLog().Write(Engine::LogType::Warning, {},
                                  "ExitCurve list count does not match amount of children.", this);
}

// Picks the highest condition that the runner meets: of 10, 30 and 60, a speed of 45 gives the
// curve for 30. Among equals the earlier one stays. forceFirstEntry makes the first curve the
// fallback for a runner who is too slow, yet one with a higher condition still replaces it if he
// is fast enough. The list must hold no empty entry.
Engine::Ref<TeleporterJumpCurve> TeleportExitPad::GetExitCurveOrNull(float currentForwardVelocity,
                                                                     bool forceFirstEntry) const {
    Engine::Ref<TeleporterJumpCurve> best;
    if (forceFirstEntry && !_exitCurves.empty())
        best = _exitCurves.front();
    for (const auto& curve : _exitCurves) {
        const float condition = curve->CharacterSpeedCondition();
        if (condition <= currentForwardVelocity && (!best || best->CharacterSpeedCondition() < condition))
            best = curve;
    }
    return best;
}

void TeleportEntryPad::OnCreated() { _trigger->OnCharacterEnter.Add({this, &TeleportEntryPad::HandleEnter}); }
void TeleportEntryPad::HandleEnter(Engine::Ref<CharacterMotor> motor) {
    // A runner in flight passes over the pad. The exit is set after the switch, so the state
    // cannot count on it while it is being entered.
    if (motor && !motor->IsFlying())
        motor->SwitchState<RunnerCore::Character::TeleportingState>().ExitPad = _exit;
}

void Describe(Engine::TypeBuilder<TeleporterJumpCurve>& type) {
    type.Base<Engine::Component>()
        .Field<&TeleporterJumpCurve::_characterSpeedCondition>()
        .Field<&TeleporterJumpCurve::_targetSpeed>()
        .Field<&TeleporterJumpCurve::_endOffsetY>()
        .Field<&TeleporterJumpCurve::_height>();
}
static const Engine::Described<TeleporterJumpCurve> teleporterJumpCurve;

void Describe(Engine::TypeBuilder<TeleportExitPad>& type) {
    type.Base<Engine::Component>().Field<&TeleportExitPad::_exitCurves>();
}
static const Engine::Described<TeleportExitPad> teleportExitPad;

void Describe(Engine::TypeBuilder<TeleportEntryPad>& type) {
    type.Base<Engine::Component>().Field<&TeleportEntryPad::_trigger>().Field<&TeleportEntryPad::_exit>();
}
static const Engine::Described<TeleportEntryPad> teleportEntryPad;

}  // namespace QARVO::Dunrail
