/*
 * Implements the everyday states in two steps: before the move each sets the velocity, and after
 * it most of them look at the contacts and choose what comes next. A frontal hit is asked about
 * first, and a true answer ends the step, because another state may be in charge by then. Jumps
 * and falls end in a run, while a dive leads to a roll and then to a run.
 */
#include "RunnerCore/Character/Motor/MotorStates.h"

#include "Engine/Time.h"
#include "RunnerCore/Character/Abilities/CharacterMotorAbilities.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/CharacterMotorConfig.h"
#include "RunnerCore/Character/Motor/CharacterMotorEvents.h"

namespace QARVO::RunnerCore::Character {

using Dunrail::GestureInputType;
using Engine::Time;

void IdleState::OnBeforeMovement() { Motor().Velocity = {}; }

void RunningState::OnBeforeMovement() {
    Motor().ApplyGravity();
    Motor().ApplyLaneChangeVelocity();
    // On foot he gains speed only with ground under him; a jump gains it in the air as well.
    if (Motor().Grounded())
        Motor().AccelerateToTargetSpeed();
}
void RunningState::OnAfterMovement(const ImpactFrameState& impactFrame) {
    if (Motor().CheckFrontalImpact(impactFrame))
        return;
    // Comes before CheckFalling, which then judges him where this has put him.
    Motor().StickToGround();
    Motor().CheckFalling();
}

void JumpingState::OnBeforeMovement() {
    Motor().ApplyLaneChangeVelocity();
    Motor().ApplyGravity();
    Motor().AccelerateToTargetSpeed();
}
void JumpingState::OnAfterMovement(const ImpactFrameState& impactFrame) {
    if (!Motor().Grounded())
        _didLeaveGround = true;
    if (Motor().CheckFrontalImpact(impactFrame) || Motor().CheckFalling())
        return;
    // Without the flag, a first frame in which he still counts as grounded would end the jump at
    // once.
    if (_didLeaveGround && Motor().Grounded())
        Motor().SwitchState<RunningState>();
}

void FallingState::OnEnter(MotorState* /*prevState*/) { Motor().Events()->OnFallStarted.Raise(); }
void FallingState::OnExit(MotorState* /*nextState*/) { Motor().Events()->OnFallFinished.Raise(); }
void FallingState::OnBeforeMovement() {
    Motor().ApplyLaneChangeVelocity();
    Motor().ApplyGravity();
    // Keeps him sinking even when his vertical speed was just set to 0, so that he can meet the
    // ground that ends the fall.
    Motor().Velocity.y = std::min(Motor().Velocity.y, -0.01f);
}
void FallingState::OnAfterMovement(const ImpactFrameState& impactFrame) {
    if (Motor().CheckFrontalImpact(impactFrame))
        return;
    // The ground is looked up before the switch, since RunningState asks Grounded() in its first
    // step.
    Motor().UpdateGroundedInfo();
    if (impactFrame.Bottom)
        Motor().SwitchState<RunningState>();
}

void DivingState::OnEnter(MotorState* /*prevState*/) { Motor().Events()->OnDiveStarted.Raise(); }
void DivingState::OnBeforeMovement() {
    DiveElapsedTime += Time::Delta();
    Motor().ApplyGravity();
    Motor().ApplyLaneChangeVelocity();
}
void DivingState::OnAfterMovement(const ImpactFrameState& impactFrame) {
    if (!Motor().CheckFrontalImpact(impactFrame) && impactFrame.Bottom)
        Motor().SwitchState<RollingState>();
}
bool DivingState::ProcessInput(GestureInputType input) {
    // A second swipe down counts as used, so it doesn't start another dive.
    return input == GestureInputType::Down || MotorState::ProcessInput(input);
}

void RollingState::OnEnter(MotorState* prevState) {
    // Time spent diving is taken off the roll: after 0.3 seconds of it, a roll of 1 second has 0.7
    // left. After any other state the count starts at 0.
    if (const auto* diving = dynamic_cast<const DivingState*>(prevState))
        _rollElapsedTime = diving->DiveElapsedTime;
    Motor().Events()->OnRollStarted.Raise();
    Motor().ShrinkColliders(true);
    Motor().UpdateCollision();
}
void RollingState::OnExit(MotorState* /*nextState*/) {
    Motor().Events()->OnRollFinished.Raise();
    Motor().ShrinkColliders(false);
    Motor().UpdateCollision();
}
void RollingState::OnBeforeMovement() {
    _rollElapsedTime += Time::Delta();
    // The request takes effect only here, so a cancelled roll still makes this move before IsOver
    // ends it.
    if (std::exchange(_rollCancelRequested, false))
        _rollCancelled = true;
    Motor().AccelerateToTargetSpeed();
    Motor().ApplyGravity();
    Motor().ApplyLaneChangeVelocity();
}
void RollingState::OnAfterMovement(const ImpactFrameState& impactFrame) {
    if (Motor().CheckFrontalImpact(impactFrame))
        return;
    Motor().StickToGround();
    // CheckFalling has the first say when the roll is over; he runs on only if it declines.
    if (IsOver() && !Motor().CheckFalling())
        Motor().SwitchState<RunningState>();
}
bool RollingState::IsOver() const {
    // Without EndRollAutomatically the time alone doesn't end a roll.
    return _rollCancelled ||
           (Motor().Config()->EndRollAutomatically() && _rollElapsedTime > Motor().Abilities()->RollDuration());
}
bool RollingState::ProcessInput(GestureInputType input) {
    return input == GestureInputType::Down || MotorState::ProcessInput(input);
}

void DeathState::OnEnter(MotorState* /*prevState*/) {
    Motor().SetIsActive(false);
    Motor().SetIsChangingLane(false);
    // Drops a rise but keeps a fall.
    Motor().Velocity.y = std::min(Motor().Velocity.y, 0.0f);
}
void DeathState::OnBeforeMovement() {
    Motor().ApplyGravity();
    Motor().ApplyLaneChangeVelocity();
    // Gravity and the sideways speed remain, so he can still come down while he no longer moves
    // ahead.
    Motor().Velocity.z = 0.0f;
}

void WallClimpingState::OnEnter(MotorState* /*prevState*/) { Motor().Velocity.y = 0.0f; }
// Gravity is not applied, so he doesn't sink, and the small forward speed keeps him pressed to the
// wall.
void WallClimpingState::OnBeforeMovement() {
    Motor().ApplyLaneChangeVelocity();
    Motor().Velocity.z = 1.0f;
}

}  // namespace QARVO::RunnerCore::Character
