/*
 * Moves the runner along prescribed paths: a flight, two kinds of jump, a teleport and a
 * treadmill. Most of them work out the place he should reach in this frame and let HeadFor turn it
 * into a velocity, while the teleport sets his position itself. For the flight and the jumps,
 * Setup must run before the first move, as it fills in the start, the speed and the length of the
 * path. A frame without time is skipped, because HeadFor divides by it.
 */
#include "RunnerCore/Character/Motor/SpecialStates.h"

#include "Engine/Time.h"
#include "Engine/Transform.h"
#include "RunnerCore/Character/Abilities/CharacterMotorAbilities.h"
#include "RunnerCore/Character/Motor/CharacterCollision.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/CharacterMotorEvents.h"
#include "RunnerCore/Character/Motor/JumpUtils.h"
#include "RunnerCore/Character/Motor/MotorStates.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"
#include "RunnerCore/Track/Pads/TeleportExitPad.h"

namespace QARVO::RunnerCore::Character {

using Dunrail::GestureInputType;
using namespace Engine;

/// The velocity that takes him there within this frame.
static void HeadFor(CharacterMotor& motor, Vec3 wanted) {
    // Replaces all three axes, so callers first work the sideways speed into the wanted place. A
    // way of 0.1 in a frame of 0.02 seconds gives a speed of 5.
    motor.Velocity = (wanted - motor.WorldPlacerPosition()) / Time::Delta();
}

// Flight

void FlyingState::OnEnter(MotorState* /*prevState*/) {
    Motor().SetFastDive(true);
    // Stays off until he has reached his height; OnBeforeMovement then turns it on.
    Motor().SetColliderEnable(false);
    Motor().SetDisableBoundaryImpact(true);
    Motor().SetIsFlying(true);
}
void FlyingState::Setup(Vec3 start, float targetHeight, float duration, float flightSpeed, float heightAdjustTime) {
    _startZ = start.z;
    _startY = start.y;
    TargetHeight = targetHeight;
    _heightAdjustTime = heightAdjustTime;
    // Needs _startZ, which is why the start is stored first.
    SetDistance(duration, flightSpeed);
    Motor().Events()->OnFlightStarted.Raise();
}
void FlyingState::Extend(float targetHeight, float duration, float flightSpeed) {
    TargetHeight = targetHeight;
    SetDistance(duration, flightSpeed);
}
void FlyingState::SetDistance(float duration, float flightSpeed) {
    // 3 seconds at a speed of 10 make 30, so a flight from z 100 has its landing point at 130.
    _flightDistance = duration * flightSpeed;
    _flightSpeed = flightSpeed;
    Motor().SetLandingPoint(_startZ + _flightDistance);
}

float FlyingState::HeightDelta() const { return Clamp01(_heightTimer / _heightAdjustTime); }
// 0 at the start and 1 at the landing point. It isn't clamped, unlike HeightDelta.
float FlyingState::FlightDelta() const { return (Motor().WorldPlacerPosition().z - _startZ) / _flightDistance; }

void FlyingState::OnBeforeMovement() {
    const float frameTime = Time::Delta();
    if (frameTime <= 0.0f)
        return;
    const Vec3 position = Motor().WorldPlacerPosition();
    // Distance ends the flight, not time, so being held up on the way doesn't make him land early.
    if (position.z - _startZ >= _flightDistance) {
        Finish();
        return;
    }
    _heightTimer += frameTime;
    float wantedY = TargetHeight;
    if (_heightTimer < _heightAdjustTime)
        wantedY = Lerp(_startY, TargetHeight, SmoothStep(_heightTimer / _heightAdjustTime));
    else
        Motor().SetColliderEnable(true);
    // Must come first: the next line reads the Velocity.x that this sets, and HeadFor then
    // overwrites it.
    Motor().ApplyLaneChangeVelocity();
    HeadFor(Motor(), {position.x + Motor().Velocity.x * frameTime, wantedY, position.z + _flightSpeed * frameTime});
}

void FlyingState::Finish() {
    // Clears the flying flag before another state can take over below, so that OnExit doesn't end
    // the flight a second time.
    End();
    Motor().ApplyGravity();
    Motor().ApplyLaneChangeVelocity();
    Motor().Velocity.z = Motor().ForwardSpeedTarget();
    Motor().CheckFalling();
}
void FlyingState::End() {
    Motor().Events()->OnFlightFinished.Raise();
    Motor().SetDisableBoundaryImpact(false);
    Motor().SetIsFlying(false);
    Motor().SetLandingPoint(0.0f);
}

void FlyingState::OnExit(MotorState* nextState) {
    // Something else took over in the middle of the flight, a pogo stick for instance.
    if (Motor().IsFlying() && !dynamic_cast<FlyingState*>(nextState)) {
        // He may have been interrupted while still rising, with the collider off.
        Motor().SetColliderEnable(true);
        End();
    }
}

bool FlyingState::ProcessInput(GestureInputType input) {
    // Swipes up and down are refused in the air; a double tap is used up without effect.
    switch (input) {
        case GestureInputType::Left:
            return Motor().ChangeLane(-1);
        case GestureInputType::Right:
            return Motor().ChangeLane(1);
        case GestureInputType::DoubleTap:
            return true;
        default:
            return false;
    }
}
void FlyingState::OnWorldRepositioned(float amount) {
    // Both places move by the same amount, so the distance flown and the distance left stay as
    // they were.
    _startZ -= amount;
    Motor().SetLandingPoint(Motor().LandingPoint() - amount);
}

// Jumps along a curve

void CustomJumpingState::Setup(float startZ, float startY, CustomJumpSettings settings) {
    _settings = std::move(settings);
    // A distance of 6 at a speed of 12 takes 0.5 seconds, so JumpT is 0.5 after a quarter of a
    // second.
    _totalJumpTime = _settings.Distance / _settings.Speed;
    _startY = startY;
    _startZ = startZ;
    // Holds him at the full height even where the curve goes above 1, until a ceiling lowers it
    // further.
    _cappedY = startY + _settings.Height;
    Motor().SetJumpDisallowed(_settings.DisallowJump);
    if (_settings.EnableFastDive)
        Motor().SetFastDive(true);
}
void CustomJumpingState::OnExit(MotorState* /*nextState*/) { Motor().SetJumpDisallowed(false); }

void CustomJumpingState::OnBeforeMovement() {
    const float frameTime = Time::Delta();
    if (frameTime <= 0.0f)
        return;
    _jumpTime += frameTime;
    JumpT = _jumpTime / _totalJumpTime;
    Motor().ApplyLaneChangeVelocity();
    // Past the end of the curve gravity takes over, and he keeps his last forward speed until he
    // lands.
    if (!(JumpT < 1.0f)) {
        Motor().ApplyGravity();
        return;
    }
    // The sideways part counts from where he is, height and depth from the start of the jump, so a
    // lag in z is made up in the next frame.
    HeadFor(Motor(), {Motor().WorldPlacerPosition().x + Motor().Velocity.x * frameTime,
                      std::min(_startY + _settings.HeightCurve.Evaluate(JumpT) * _settings.Height, _cappedY),
                      _startZ + _jumpTime * _settings.Speed});
}

void CustomJumpingState::OnCollision(const ImpactFrameState& impactFrame) {
    MotorState::OnCollision(impactFrame);
    const auto& hits = Motor().Collision()->Hits();
    // A normal that points down is a ceiling. The path is capped at the height he has there, so he
    // glides along below it until the curve itself comes lower.
    if (std::any_of(hits.begin(), hits.end(), [](const auto& hit) { return AreEqual(hit.normal, -Up); }))
        _cappedY = Motor().WorldPlacerPosition().y;
}

void CustomJumpingState::OnAfterMovement(const ImpactFrameState& impactFrame) {
    if (Motor().CheckFrontalImpact(impactFrame))
        return;
    // The flag makes this happen once, as JumpT stays beyond the apex in the frames that follow.
    if (!_isFalling && JumpT >= _settings.ApexTime) {
        _isFalling = true;
        Motor().Events()->OnFallStarted.Raise();
    }
    // Ground touched before the end of the curve doesn't cut the jump short.
    if (JumpT >= 1.0f && !Motor().CheckFalling() && impactFrame.Bottom)
        Motor().SwitchState<RunningState>();
}

bool CustomJumpingState::ProcessInput(GestureInputType input) {
    return (input == GestureInputType::DoubleTap && _settings.DisableDoubleTapDuringJump) ||
           MotorState::ProcessInput(input);
}

// Jumps along a fixed arc

void DeterministicJumpingState::Setup(float startZ, float startY, float height, float speed) {
    _gravity = Motor().Abilities()->Gravity();
    _speed = speed;
    // Negative while he is short of the start: 2 before it at a speed of 10 gives -0.2, and for
    // that time OnBeforeMovement leaves his velocity alone.
    _jumpT = (Motor().WorldPlacerPosition().z - startZ) / speed;
    _startZ = startZ;
    _startY = startY;
    _jumpHeight = height;
    // Needs a gravity below 0: a height of 2.5 at -20 gives 0.5 seconds.
    _apexTime = JumpUtils::JumpApexTime(height, _gravity);
}

void DeterministicJumpingState::OnBeforeMovement() {
    const float frameTime = Time::Delta();
    if (frameTime <= 0.0f)
        return;
    _jumpT += frameTime;
    if (_jumpT < 0.0f)  // still runs up to the start
        return;
    Motor().ApplyLaneChangeVelocity();
    const Vec3 position = Motor().WorldPlacerPosition();
    const float pathY = _startY + JumpUtils::RelativeJumpY(_jumpT, _jumpHeight, _gravity);
    // The arc's share grows with time and is one half after a quarter of a second, so a runner who
    // starts off its height is drawn onto it without a jerk.
    HeadFor(Motor(), {position.x + Motor().Velocity.x * frameTime, Lerp(position.y, pathY, 2.0f * _jumpT),
                      _startZ + _jumpT * _speed});
}

void DeterministicJumpingState::OnAfterMovement(const ImpactFrameState& impactFrame) {
    if (Motor().CheckFrontalImpact(impactFrame)) {
        // The hit may have killed him, or reset the run.
        if (!Motor().CurrentStateAs<DeathState>() && !Motor().CurrentStateAs<IdleState>())
            Motor().SwitchState<FallingState>();
        return;
    }
    // On the way up, ground under him is not yet a landing.
    if (_jumpT > _apexTime && !Motor().CheckFalling() && impactFrame.Bottom)
        Motor().SwitchState<RunningState>();
}

// Teleport

void TeleportingState::OnEnter(MotorState* prevState) {
    _velocityOnEntry = Motor().Velocity;
    // Sharing ownership keeps the old state alive after the switch, so that Arrive can return to
    // that very object instead of a new one.
    _prevState = prevState ? prevState->shared_from_this() : nullptr;
    _entryPosition = Motor().WorldPlacerPosition();
    Motor().AbortLaneChange();
    Motor().SetColliderEnable(false);
    Motor().Events()->OnTeleportingStarted.Raise();
}
void TeleportingState::OnBeforeMovement() {
    if (Time::Delta() <= 0.0f)
        return;
    _timer += Time::Delta();
    if (_timer >= _teleportDuration)
        Arrive();
    else
        Motor().Teleport(Lerp(_entryPosition, ExitPad->GetTransform().Position(), _timer / _teleportDuration));
}
void TeleportingState::Arrive() {
    const Vec3 exit = ExitPad->GetTransform().Position();
    Motor().Teleport(exit);
    Motor().Velocity.x = 0.0f;  // of the change of lane in which he came
    // The remembered state is asked, since the one in charge is now this one.
    const bool wasDiving = dynamic_cast<DivingState*>(_prevState.get());
    // A pad with an exit curve sends him into a jump; without one he goes on with what he did
    // before.
    if (const auto curve = ExitPad->GetExitCurveOrNull(Length(_velocityOnEntry), wasDiving))
        Motor().ForceJumpTo(exit.z + Dunrail::WorldConstants::HalfCellDepth, exit.y, curve->Height(), curve->Speed());
    else if (_prevState)
        Motor().SwitchState(_prevState);
}
void TeleportingState::OnExit(MotorState* /*nextState*/) {
    // Running into something may have taken his acceleration away, and he must not come out
    // without it.
    Motor().SetCanAccelerateForward(true);
    Motor().SetColliderEnable(true);
    Motor().Events()->OnTeleportingFinished.Raise();
}

// Treadmill

void TreadmillingState::OnEnter(MotorState* /*prevState*/) { Motor().AbortLaneChange(); }
void TreadmillingState::OnBeforeMovement() {
    if (Time::Delta() <= 0.0f)
        return;
    _timer += Time::Delta();
    // HeadFor would replace the vertical speed too, so it is saved and put back. The pull towards
    // TargetPosition then acts only on x and z, and gravity adds to the restored value.
    const float y = Motor().Velocity.y;
    HeadFor(Motor(), Lerp(Motor().WorldPlacerPosition(), TargetPosition, _timer / _minDuration));
    Motor().Velocity.y = y;
    Motor().ApplyGravity();
}
void TreadmillingState::OnExit(MotorState* /*nextState*/) {
    Motor().Velocity.z = ExitSpeed;
    Motor().SetCanAccelerateForward(true);
}
bool TreadmillingState::ProcessInput(GestureInputType input) {
    // With a _minDuration of 1 second, gestures are swallowed for the first 0.3 seconds, then
    // refused so that they may be offered again, and obeyed from 1 second on.
    if (_timer < 0.3f * _minDuration)
        return true;
    return _timer >= _minDuration && MotorState::ProcessInput(input);
}

}  // namespace QARVO::RunnerCore::Character
