/*
 * Moves the runner through the world and keeps the state of his run, his lane change and his
 * jumps. UpdateMovement is the frame's path: the current MotorState shapes Velocity, the capsule
 * moves by it, CharacterCollision reports what was touched, and landing, ramps and the state
 * answer to that. The other methods are mostly tools that states, abilities and blocks call in
 * between; they change Velocity or switch the state. A state can be replaced at many of these
 * steps, so it is fetched anew each time.
 */
#include "RunnerCore/Character/Motor/CharacterMotor.h"

#include "Engine/Physics/CapsuleMover.h"
#include "Engine/Physics/Queries.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Physics/Layers.h"
#include "RunnerCore/Character/Abilities/Abilities.h"
#include "RunnerCore/Character/Abilities/CharacterMotorAbilities.h"
#include "RunnerCore/Character/Motor/CharacterCollision.h"
#include "RunnerCore/Character/Motor/CharacterMotorConfig.h"
#include "RunnerCore/Character/Motor/CharacterMotorEvents.h"
#include "RunnerCore/Character/Motor/JumpUtils.h"
#include "RunnerCore/Character/Motor/MotorStates.h"
#include "RunnerCore/Character/Motor/SpecialStates.h"
#include "RunnerCore/Run/TutorialSystem.h"
#include "RunnerCore/Track/Blocks/Block.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"

namespace QARVO::RunnerCore::Character {

using namespace Engine;
using Common::Layers;
using Dunrail::Block;
using Dunrail::WorldConstants::CellWidth;
using Dunrail::WorldConstants::GetLanePosition;

namespace {

constexpr float MinimalVerticalSpeed = 0.01f;  // keeps a runner in touch with what he stands on
constexpr float LaneChangeThreshold = 0.01f;   // of x, within which he has arrived
constexpr float RampRayDistance = 50.0f;

bool Cast(Vec3 origin, Vec3 direction, float length, int mask, RayHit& hit) {
    return RayCast(origin, direction, length, mask, Triggers::Ignore, {&hit, 1}) > 0;
}

}  // namespace

CharacterMotor::CharacterMotor() = default;
CharacterMotor::~CharacterMotor() = default;

// A run

CharacterMotor::RunStateInfo CharacterMotor::FreshRun(float elapsedRunTime) const {
    RunStateInfo run;
    run.ElapsedRunTime = elapsedRunTime;
    run.ForwardSpeedTarget = _config->InitialTargetSpeed;
    return run;
}

// A soft reset keeps the motor active and the elapsed time, and so the speed he had worked up to.
// A hard one stops him, starts the time at 0 and processes the abilities again.
void CharacterMotor::ResetMotor(bool soft) {
    if (!soft) {
        _isActive = false;
        Velocity.z = 0.0f;
        _abilities->ProcessAbilities(_config);
    }
    _laneStateInfo = {};
    // Read before the run state is replaced, so that the value can be put back for the switch to
    // idle.
    const bool wasFlying = IsFlying();
    _runStateInfo = FreshRun(soft ? _runStateInfo.ElapsedRunTime : 0.0f);
    SetIsFlying(wasFlying);  // until the flight has ended itself, which lets him touch the ground again
    SwitchState<IdleState>();
    SetIsFlying(false);
}

void CharacterMotor::StartMotor(float elapsedRunTime) {
    _laneStateInfo = {};
    _runStateInfo = FreshRun(elapsedRunTime);
    Velocity = {};
    _isActive = true;
    _disableBoundaryImpact = false;
    SetColliderEnable(true);
    SwitchState<RunningState>();
    // Listeners hear of a finished lane change at each start, though none was under way.
    _events->OnLaneChangeFinished.Raise();
}

void CharacterMotor::UpdateMovement() {
    if (CanAccelerate()) {
        _runStateInfo.ElapsedRunTime += Time::Delta();
        UpdateForwardSpeedTarget();
    }
    // Runs on below zero, which does no harm as a boost counts only while this is above zero.
    _runStateInfo.BoostTimeLeft -= Time::Delta();
    // Each step asks anew who is in charge.
    if (const auto state = CurrentState())
        state->OnBeforeMovement();
    else
        SwitchState<IdleState>();

    // Until the new contacts are copied below, _impactFrameState still holds those of the previous
    // move. That is what OnBeforeMovement and ApplyGravity work with.
    _collision->ClearImpactFrame();
    _controller->Move(Velocity * Time::Delta());
    // A copy, so the corrections below change the motor's view and not what CharacterCollision has
    // recorded.
    _impactFrameState = _collision->ImpactFrame();
    CurrentState()->OnCollision(_impactFrameState);

    // With no time passing, the move has no length and may touch nothing. The old grounded state
    // stands in for the missing contact.
    if (Time::Scale() < 1e-6f)  // a run that stands still neither lands nor takes off
        _impactFrameState.Bottom = Grounded();
    // Done before landing is judged, so LastGroundedY takes the height on the ramp and not the one
    // at its side.
    if (_impactFrameState.LowerSide)
        Teleport({WorldPlacerPosition().x, _impactFrameState.SideImpactY, WorldPlacerPosition().z});
    LandOrTakeOff();
    LookForRamps();
    CurrentState()->OnAfterMovement(_impactFrameState);
}

void CharacterMotor::LandOrTakeOff() {
    if (!_impactFrameState.Bottom) {
        // The comparison is strict on purpose of StickToGround's value: at exactly -0.01 a runner
        // whose move missed the ground stays grounded. A jump or a real fall is faster and takes
        // him off.
        if (std::abs(Velocity.y) > MinimalVerticalSpeed)
            _runStateInfo.Grounded = false;
        return;
    }
    // What follows belongs to the moment of landing and must not repeat while he runs.
    if (Grounded())
        return;
    Velocity.y = -MinimalVerticalSpeed;
    _runStateInfo.Grounded = true;
    _runStateInfo.LastGroundedY = WorldPlacerPosition().y;
    _runStateInfo.JumpCount = 0;
    SetFastDive(false);
    _events->OnLand.Raise();
    // Set by StartKnockback and used up by the first landing after it.
    if (std::exchange(_runStateInfo.StopRunningWhenGroundedNext, false)) {
        Velocity.z = 0.0f;
        SetCanAccelerateForward(true);  // else a knocked-back runner would stand there until the player swipes
    }
}

/// The height of a ramp below or ahead counts as ground, so that whoever follows the runner rises in time.
void CharacterMotor::LookForRamps() {
    _runStateInfo.TouchingRamp = false;
    const Vec3 center = WorldBodyCenterPosition();
    RayHit hit;
    // Writes into the shared hit, so each result has to be used before the next cast.
    const auto findRamp = [&](Vec3 direction) {
        return Cast(center, direction, RampRayDistance, Layers::Environment.Mask(), hit) &&
               hit.collider->Tag() == "Ramp";
    };
    float& groundedY = _runStateInfo.LastGroundedY;
    if (findRamp(-Up)) {
        // A ramp below can raise the height but never lower it.
        groundedY = std::max(groundedY, hit.point.y);
        _runStateInfo.TouchingRamp = true;
    }
    if (findRamp(Engine::Forward)) {
        // The nearer the ramp, the stronger the pull, with a quarter of the difference at most in
        // a frame. From ground at 0, a hit at height 1 and distance 25 gives (1 - 0.5) * 0.25, so
        // 0.125.
        if (hit.point.y > groundedY)
            groundedY = Lerp(groundedY, hit.point.y, (1.0f - hit.distance / RampRayDistance) * 0.25f);
        _runStateInfo.TouchingRamp = true;
    }
}

// The new state must not be null. The old one is held until the end, because OnEnter still gets a
// pointer to it. During OnExit it is still the current state, and the new one knows its motor
// before it is entered.
void CharacterMotor::SwitchState(std::shared_ptr<MotorState> newState) {
    const auto previous = _currentState;
    if (previous)
        previous->OnExit(newState.get());
    _currentState = newState;
    newState->SetMotor(*this);
    newState->OnEnter(previous.get());
}

// Speed

float CharacterMotor::SpeedModifier() const {
    // How much faster than at the start he should run: 1.5 for a target of 15 and an initial 10. A
    // target of 0 gives 1, so that callers who scale by this don't stop.
    return ForwardSpeedTarget() == 0.0f ? 1.0f : ForwardSpeedTarget() / _config->InitialTargetSpeed;
}
// While this is false, as in a tutorial, the elapsed time stands still too, so the speed goes on
// later from where it was.
bool CharacterMotor::CanAccelerate() const {
    return _isActive && _config->TargetSpeedAccelerationDuration > 0.0f &&
           !(_tutorialSystem && _tutorialSystem->IsRunTutorialActive());
}
void CharacterMotor::UpdateForwardSpeedTarget() {
    const float duration = _config->TargetSpeedAccelerationDuration;
    // Halfway through the duration, with a least speed of 10 and a greatest of 20, the target is
    // 15.
    _runStateInfo.ForwardSpeedTarget =
        duration > 0.0f ? Lerp(_abilities->MinSpeed(), _abilities->MaxSpeed(), ElapsedRunTime() / duration)
                        : _abilities->MinSpeed();
}
void CharacterMotor::AdjustSpeedTarget(float offset) {
    // The offset is a share of the whole acceleration: with a duration of 100 seconds, 0.1 moves
    // him 10 seconds ahead on the speed curve.
    _runStateInfo.ElapsedRunTime += _config->TargetSpeedAccelerationDuration * offset;
    UpdateForwardSpeedTarget();
}
void CharacterMotor::AddSpeedBoost(float additive, float multiplier, float seconds) {
    // At a speed of 10, 2 more and a multiplier of 1.5 make 18, before the limit is applied.
    SetFixedSpeedBoost((Velocity.z + additive) * multiplier, seconds);
}
void CharacterMotor::SetFixedSpeedBoost(float targetSpeed, float seconds) {
    // The speed jumps at once. BoostSpeed keeps it for AccelerateToTargetSpeed, which sets
    // Velocity.z anew.
    Velocity.z = _runStateInfo.BoostSpeed = std::min(_config->SpeedBoostMaxSpeed, targetSpeed);
    _runStateInfo.BoostTimeLeft = seconds;
}
void CharacterMotor::AccelerateToTargetSpeed() {
    if (!CanAccelerateForward())  // knocked back, or held by a pad
        return;
    const auto& block = LastGroundBlock();
    const float factor = block && block->Config() ? block->Config()->SpeedModifier() : 1.0f;
    Velocity.z = factor * ForwardSpeedTarget();
    // A boost is a floor and isn't slowed by the block: a target of 12 on a block with factor 0.5
    // gives 6, but a boost of 18 keeps him at 18.
    if (_runStateInfo.BoostTimeLeft > 0.0f)
        Velocity.z = std::max(Velocity.z, _runStateInfo.BoostSpeed);
}

// Up and down

void CharacterMotor::ApplyGravity() {
    // In the first frame of a jump the contact from the move before still says Bottom, so the jump
    // count has to let gravity in.
    if (!_impactFrameState.Bottom || JumpCount() > 0)
        Velocity.y += _abilities->Gravity() * Time::Delta();
}

void CharacterMotor::StickToGround() {
    // Otherwise the hop that StartLaneChange may give him would be pressed down again at once.
    if ((IsChangingLane() && !_laneStateInfo.StartedOnRamp) || !_config->StickToGround)
        return;
    const Vec3 center = WorldBodyCenterPosition();
    // For a capsule of height 2 this is 1.5 from its center. Below him the ray goes twice as far,
    // down to 2 under his feet; ahead it goes just 0.5 under them. If only the second finds
    // ground, he runs over the hole.
    const float reach = _controller->Height() * 0.5f + 0.5f;
    const int mask = Layers::Environment.Mask() | Layers::Ground.Mask();
    RayHit ground;
    if (Cast(center, -Up, reach * 2.0f, mask, ground) ||
        Cast(center + Engine::Forward * _config->SkipHolesLookaheadDistance, -Up, reach, mask, ground)) {
        const Vec3 along = Velocity - ground.normal * Dot(Velocity, ground.normal);
        // Downhill he follows the slope: a speed of 10 along z and a normal of (0, 0.8, 0.6) give
        // -4.8. Uphill the result would be positive and is cut to the small downward speed that
        // keeps contact.
        Velocity.y = std::min(-MinimalVerticalSpeed, along.y);
        _runStateInfo.Grounded = true;
    }
    UpdateGroundedInfo();
}

void CharacterMotor::UpdateGroundedInfo() {
    if (Grounded()) {
        _runStateInfo.TimeSinceGroundedLast = 0.0f;
        _runStateInfo.LastGroundedY = WorldPlacerPosition().y;
    } else {
        // This time is what IsInForgivingJumpTimebox compares with its limit.
        _runStateInfo.TimeSinceGroundedLast += Time::Delta();
    }
}

void CharacterMotor::AdjustVelocityToSurface(Vec3 normal) {
    const Vec3 along = Velocity - normal * Dot(Velocity, normal);
    // The forward speed is kept whole, so a slope changes his rise and his sideways speed but
    // doesn't slow the run.
    Velocity = {along.x, std::min(along.y, _config->SurfaceMaxUpwardsSpeed), Velocity.z};
}

// True means that the state has been switched, so a state that asks is no longer the current one.
bool CharacterMotor::CheckFalling() {
    if (Grounded() || Velocity.y >= 0.0f)
        return false;
    SwitchState<FallingState>();
    return true;
}

void CharacterMotor::NotifyLanding() { _events->OnLand.Raise(); }

// Jumps, dives and flights

bool CharacterMotor::IsInForgivingJumpTimebox() const {
    // Lets him still jump from the ground for a moment after he has run off an edge.
    return _runStateInfo.TimeSinceGroundedLast < _config->GroundedTimeExtensionForForgivingJumps;
}
bool CharacterMotor::HasMultiJumpsRemaining() const {
    const int limit = _abilities->JumpLimit();
    return limit > 1 && JumpCount() < limit;
}
bool CharacterMotor::CanJump() const {
    if (JumpDisallowed())
        return false;
    // The first jump needs ground, or the short time after it, unless the limit is above 1: with a
    // limit of 2 and no jump made yet, he can also start in midair.
    return ((Grounded() || IsInForgivingJumpTimebox()) && JumpCount() == 0) || HasMultiJumpsRemaining();
}

// A runner whose forward drive is held doesn't jump. The call just releases him and still returns
// whether a jump was possible, so the gesture counts as used and the next one jumps.
bool CharacterMotor::Jump() {
    const bool canJump = CanJump();
    if (canJump && CanAccelerateForward()) {
        const float height = IsAirJumping() ? _abilities->AirJumpHeight() : _abilities->JumpHeight();
        // The curve's jump is told not to count, because the line after both branches counts for
        // either.
        if (const Curve* curve = _abilities->JumpCurveOverride())
            ForceCustomJump(height, *curve, false);
        else
            ForceRelativeJump(height);
        ++_runStateInfo.JumpCount;
    }
    SetCanAccelerateForward(true);
    return canJump;
}

// Leaves the jump count alone. Jump does its own counting, and a jump forced from elsewhere
// doesn't use up one of the player's.
void CharacterMotor::ForceRelativeJump(float height) {
    SwitchState<JumpingState>();
    Velocity.y = JumpUtils::InitialJumpVelocity(height, _abilities->Gravity());
    _events->OnJumpStarted.Raise({true});
}

void CharacterMotor::ForceJumpTo(float startZ, float startY, float height, float speed) {
    SwitchState<DeterministicJumpingState>().Setup(startZ, startY, std::max(0.0f, height), speed);
    JumpUtils::JumpCurve{_abilities->Gravity(), height}.DrawGizmo({WorldPlacerPosition().x, startY, startZ}, speed);
    _events->OnJumpStarted.Raise({true});
    SetCanAccelerateForward(true);
}

void CharacterMotor::ForceCustomJump(float height, const Curve& curve, bool incrementJumpCounter) {
    CustomJumpSettings settings;
    settings.HeightCurve = curve;
    settings.Speed = ForwardSpeedTarget();
    settings.Height = height;
    // The distance belongs to the way up to the highest point: 0.4 seconds at a speed of 10 give
    // 4.
    settings.Distance = JumpUtils::JumpApexTime(height, _config->Gravity) * ForwardSpeedTarget();
    settings.ApexTime = 0.5f;
    settings.IsUserTriggeredJump = true;
    const Vec3 start = WorldPlacerPosition();
    ForceCustomJump(start.z, start.y, std::move(settings), incrementJumpCounter);
}

void CharacterMotor::ForceCustomJump(float startZ, float startY, CustomJumpSettings settings,
                                     bool incrementJumpCounter) {
    settings.Height = std::max(0.0f, settings.Height);
    // Read before the settings are moved into the state, as they can't be relied on after that.
    const bool isUserTriggered = settings.IsUserTriggeredJump;
    SwitchState<CustomJumpingState>().Setup(startZ, startY, std::move(settings));
    _events->OnJumpStarted.Raise({isUserTriggered});
    if (incrementJumpCounter)
        ++_runStateInfo.JumpCount;
    SetCanAccelerateForward(true);
}

// On the ground he rolls, in the air he is sent down first. It never refuses, and it also releases
// a runner whose forward drive was held.
bool CharacterMotor::Dive() {
    SetCanAccelerateForward(true);
    if (Grounded()) {
        SwitchState<RollingState>();
    } else {
        Velocity.y = _abilities->DiveSpeed();
        SwitchState<DivingState>();
    }
    return true;
}

void CharacterMotor::CancelRolling() {
    if (auto* rolling = CurrentStateAs<RollingState>())
        rolling->CancelRoll();
}

void CharacterMotor::Fly(float targetHeight, float duration, float flightSpeed, float heightAdjustTime) {
    SwitchState<FlyingState>().Setup(WorldPlacerPosition(), std::max(0.0f, targetHeight), duration, flightSpeed,
                                     heightAdjustTime);
    SetCanAccelerateForward(true);
    // A flight counts as a jump. If it ends in the air, only a limit that leaves further jumps
    // lets him jump before he lands.
    ++_runStateInfo.JumpCount;
}

void CharacterMotor::ExtendFlight(float targetHeight, float duration, float flightSpeed) {
    if (auto* flying = CurrentStateAs<FlyingState>())
        flying->Extend(targetHeight, duration, flightSpeed);
    else
        LogWarning("Trying to extend non-existing flight");
}

void CharacterMotor::StartKnockback() {
    const float duration = _config->FrontalImpactKnocbackDuration;
    // A distance of 3 in 0.5 seconds makes -6. The vertical speed is worked out for the same
    // duration, with equal heights at start and end.
    Velocity.z = -_config->FrontalImpactKnocbackDistance / duration;
    Velocity.y = JumpUtils::EvalulateInitialJumpVelocity(0.0f, 0.0f, _abilities->Gravity(), duration);
    _runStateInfo.StopRunningWhenGroundedNext = true;
    // While this is off, AccelerateToTargetSpeed leaves the backward speed alone. LandOrTakeOff
    // turns it on again at the landing.
    SetCanAccelerateForward(false);
    SwitchState<JumpingState>();
}

// Lanes

int CharacterMotor::CurrentLane() const { return GetLanePosition(WorldBodyCenterPosition().x); }

bool CharacterMotor::CanChangeLane(int direction) const {
    const LaneStateInfo& lane = _laneStateInfo;
    if (!lane.IsChangingLane)
        return true;
    const float way = static_cast<float>(lane.TargetLane) - lane.SourceLanePosition;
    // On the way somewhere he may only turn back: from lane 0 to 1 the way is 1, so a direction of
    // -1 passes and 1 doesn't. He must also have run the least distance since the change began.
    return way * static_cast<float>(direction) < 0.0f &&
           lane.RunDistanceWhileLaneChanging >= _config->MinimumTravelBeforeAllowingLaneChange;
}

// True means that the request was dealt with, which includes a bump against the boundary without
// any change of lane.
bool CharacterMotor::ChangeLane(int laneOffset) {
    LaneStateInfo& lane = _laneStateInfo;
    if (laneOffset == 0 || lane.LaneChangeSpeedModifier == 0.0f || !CanChangeLane(laneOffset))
        return false;

    const int from = lane.IsChangingLane ? lane.TargetLane : CurrentLane();
    // Fits lanes -1, 0 and 1 with steps of one: from lane 1 an offset of 1 would leave the track,
    // and so would -1 from lane -1.
    if (!_config->AllowLaneChangingTowardsBoundaries && from == laneOffset) {
        // The exchange comes first, so the attempt is noted even when impacts are disabled.
        // Further attempts stay silent until a real lane change clears the mark.
        if (std::exchange(lane.HadBoundaryImpact, true) || _disableBoundaryImpact)
            return true;
        NotifySideImpact(laneOffset > 0 ? HorizontalImpactType::Right : HorizontalImpactType::Left, {}, {});
        return true;
    }

    lane.EntityHitThisMove = {};
    lane.ColliderHitThisMove = {};
    lane.HadBoundaryImpact = false;
    lane.SideHitLast = 0;
    SetCanAccelerateForward(true);
    const float duration = _abilities->LaneChangeDuration(Velocity.z);
    if (lane.IsChangingLane)
        ReverseLaneChange(laneOffset, duration);
    else
        StartLaneChange(laneOffset, duration);
    _events->OnLaneChangeStarted.Raise(laneOffset);
    return true;
}

void CharacterMotor::ReverseLaneChange(int laneOffset, float duration) {
    LaneStateInfo& lane = _laneStateInfo;
    const int step = std::clamp(laneOffset, -1, 1);
    const float position = WorldBodyCenterPosition().x / CellWidth;
    lane.TargetLane = NearestInt(position + static_cast<float>(laneOffset - step));
    // Swiped back at 0.7 on the way from 0 to 1, the nearest lane is 1, the one he is leaving, so
    // the target becomes 0. At 0.3 the nearest is already 0, where he came from, and it stays.
    if (NearestInt(position) == lane.TargetLane && NearestInt(lane.SourceLanePosition) != lane.TargetLane)
        lane.TargetLane = NearestInt(position) + step;
    lane.SourceLanePosition = position;
    // The time shrinks with the way left: from 0.7 back to 0 it takes 0.7 of the duration.
    // RunDistanceWhileLaneChanging goes on counting, so he may turn again at once.
    lane.LaneChangeDuration =
        duration * std::abs(position - static_cast<float>(lane.TargetLane)) / static_cast<float>(std::abs(laneOffset));
    lane.LaneChangeElapsedTime = 0.0f;
}

void CharacterMotor::StartLaneChange(int laneOffset, float duration) {
    // A roll ends with the lane change, and a climber lets go of the wall and falls back. This
    // comes before the hop is judged, because it depends on the state.
    if (CurrentStateAs<RollingState>())
        SwitchState<RunningState>();
    else if (CurrentStateAs<WallClimpingState>())
        StartKnockback();

    LaneStateInfo& lane = _laneStateInfo;
    lane.RunDistanceWhileLaneChanging = 0.0f;
    lane.TargetLane = CurrentLane() + laneOffset;
    lane.LaneChangeDuration = duration;
    lane.LaneChangeElapsedTime = 0.0f;
    lane.SourceLanePosition = WorldBodyCenterPosition().x / CellWidth;
    lane.IsChangingLane = true;
    // Remembered for the whole change, so that StickToGround holds him to a ramp even while he
    // leaves it sideways.
    lane.StartedOnRamp = _runStateInfo.TouchingRamp;

    const bool hops = !_runStateInfo.TouchingRamp && _config->JumpOnGroundedLaneChanges && Grounded() &&
                      !CurrentStateAs<DeterministicJumpingState>() && !CurrentStateAs<JumpingState>();
    if (hops)  // and lands when he arrives
        Velocity.y = JumpUtils::EvalulateInitialJumpVelocity(0.0f, 0.0f, _abilities->Gravity(), duration);
}

void CharacterMotor::ApplyLaneChangeVelocity() {
    // Sideways speed lasts for one frame, so without a lane change there is no drift.
    Velocity.x = 0.0f;
    LaneStateInfo& lane = _laneStateInfo;
    const float frameTime = Time::Delta();
    // Without time there is nothing to divide by at the end.
    if (!lane.IsChangingLane || frameTime <= 0.0f)
        return;

    lane.RunDistanceWhileLaneChanging += std::abs(Velocity.z) * frameTime;
    lane.LaneChangeElapsedTime += frameTime * lane.LaneChangeSpeedModifier;
    const float x = WorldBodyCenterPosition().x;
    const auto target = static_cast<float>(lane.TargetLane);
    float wantedX = target * CellWidth;
    if (lane.LaneChangeElapsedTime > lane.LaneChangeDuration) {
        // When the time is up he heads straight for the lane, and the change ends only within 0.01
        // of it. If something holds him back, he keeps trying.
        if (std::abs(x - wantedX) < LaneChangeThreshold) {
            lane.IsChangingLane = false;
            _events->OnLaneChangeFinished.Raise();
        }
    } else {
        const float progress =
            _config->LaneChangeXCurve.Evaluate(Clamp01(lane.LaneChangeElapsedTime / lane.LaneChangeDuration));
        // Unclamped, so a curve that goes past 1 carries him beyond the lane and back.
        wantedX = LerpUnclamped(lane.SourceLanePosition, target, progress) * CellWidth;
    }
    // The speed that closes the gap within this frame: from 0.5 to 0.6 in 0.02 seconds it is 5.
    Velocity.x = (wantedX - x) / frameTime;
}

// Leaves him where he is, even between two lanes, and raises the event even if no change was under
// way. CancelLaneChanging brings him back instead.
void CharacterMotor::AbortLaneChange() {
    _laneStateInfo.IsChangingLane = false;
    _events->OnLaneChangeFinished.Raise();
}

void CharacterMotor::CancelLaneChanging() {
    LaneStateInfo& lane = _laneStateInfo;
    if (!lane.IsChangingLane)
        return;
    constexpr float SecondsPerLane = 0.5f;  // whatever the speed
    // He returns to where the change began. From 0.6 back to lane 0 this takes 0.3 seconds, and
    // the change stays active until ApplyLaneChangeVelocity sees him arrive.
    lane.TargetLane = NearestInt(lane.SourceLanePosition);
    lane.SourceLanePosition = WorldBodyCenterPosition().x / CellWidth;
    lane.LaneChangeDuration = std::abs(static_cast<float>(lane.TargetLane) - lane.SourceLanePosition) * SecondsPerLane;
    lane.LaneChangeElapsedTime = 0.0f;
}

void CharacterMotor::UpdateLaneChangeSpeedModifier(const Ref<Block>& block) {
    // Without a block or its config the speed is normal. A modifier of 0 makes ChangeLane refuse.
    _laneStateInfo.LaneChangeSpeedModifier =
        block && block->Config() ? block->Config()->LaneChangeSpeedModifier() : 1.0f;
}

// Places

Vec3 CharacterMotor::WorldPlacerPosition() const { return _controller->GetTransform().Position(); }
Vec3 CharacterMotor::WorldBodyCenterPosition() const { return WorldPlacerPosition() + _controller->Center(); }
float CharacterMotor::CapsuleRadius() const { return _controller->Radius(); }

void CharacterMotor::Teleport(Vec3 rootPosition) {
    // The given position is that of the feet. With the center at half the height, as
    // UpdateCollision sets it, the transform ends up one skin width above it, so the capsule
    // doesn't start inside the ground.
    const Vec3 toCenter = Up * (_controller->Height() * 0.5f + _controller->SkinWidth());
    _controller->GetTransform().SetPosition(rootPosition + toCenter - _controller->Center());
}

void CharacterMotor::MoveToNearestLane() {
    Vec3 position = WorldPlacerPosition();
    // Only x changes, and at once. A lane change under way isn't ended by this.
    position.x = static_cast<float>(CurrentLane()) * CellWidth;
    _controller->GetTransform().SetPosition(position);
}

void CharacterMotor::WorldReposition(float amount) {
    // The runner is moved first, so the listeners and then the state find him at his new place
    // when they shift their own positions by the same amount.
    _controller->GetTransform().SetPosition(WorldPlacerPosition() - Engine::Forward * amount);
    OnWorldRepositioned.Raise(amount);
    if (_currentState)
        _currentState->OnWorldRepositioned(amount);
}

// The capsule

bool CharacterMotor::ColliderEnable() const { return _collision->ColliderEnable(); }
void CharacterMotor::SetColliderEnable(bool enable) { _collision->SetColliderEnable(enable); }

void CharacterMotor::SetFastDive(bool fast) {
    // The motor signs on and off as a user of the ability. Without such an ability nothing
    // happens.
    if (const auto& ability = _abilities->FastDiveAbility())
        fast ? ability->RegisterUser(*this) : ability->UnregisterUser(*this);
}
void CharacterMotor::ShrinkColliders(bool shrink) {
    if (const auto& ability = _abilities->ShrinkAbility())
        shrink ? ability->RegisterUser(*this) : ability->UnregisterUser(*this);
}
void CharacterMotor::UpdateCollision() {
    _controller->SetHeight(_abilities->ColliderHeight());
    // Comes after the height, which it reads back. At half the height the capsule's foot stays in
    // place when he shrinks: from 2 to 1 the center drops from 1 to 0.5.
    _controller->SetCenter(Up * (_controller->Height() * 0.5f));
}

void Describe(TypeBuilder<CharacterMotor>& type) {
    type.Base<Component>()
        .Field<&CharacterMotor::_config>()
        .Field<&CharacterMotor::_events>()
        .Field<&CharacterMotor::_abilities>()
        .Field<&CharacterMotor::_collision>()
        .Field<&CharacterMotor::_controller>()
        .Field<&CharacterMotor::_tutorialSystem>();
}
static const Described<CharacterMotor> characterMotor;

}  // namespace QARVO::RunnerCore::Character
