/*
 * Turns the contacts of one move into what they do to the runner: he steps up, climbs, stumbles
 * through, stops, goes back to his lane or loses his change of lane. The states call
 * CheckFrontalImpact after the move, and MotorState::OnCollision calls CheckSideImpact. Both read
 * the same ImpactFrameState and share the last hit in _laneStateInfo, so that one obstacle need
 * not count twice during a change of lane.
 */
#include "Engine/Physics/Collider.h"
#include "Engine/SceneObject.h"
#include "RunnerCore/Character/Abilities/CharacterMotorAbilities.h"
#include "RunnerCore/Character/Entities/EntityType.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/CharacterMotorConfig.h"
#include "RunnerCore/Character/Motor/CharacterMotorEvents.h"
#include "RunnerCore/Character/Motor/MotorStates.h"
#include "RunnerCore/Track/Blocks/Block.h"

// What the motor makes of the obstacles that the runner hits.

namespace QARVO::RunnerCore::Character {

using Engine::Ref;

/// One thing hurts once for each change of lane, though he may graze it for several frames.
bool CharacterMotor::WasHitThisMove(const Ref<Dunrail::IEntityProvider>& entity,
                                    const Ref<Engine::Collider>& collider) const {
    // With an entity the collider doesn't matter, so two colliders of one entity are the same
    // thing. With neither the answer is false, and the contact counts as new.
    return entity ? _laneStateInfo.EntityHitThisMove == entity
                  : collider && _laneStateInfo.ColliderHitThisMove == collider;
}
void CharacterMotor::RememberHit(const Ref<Dunrail::IEntityProvider>& entity, const Ref<Engine::Collider>& collider) {
    // Only the latest thing is kept, and both fields are overwritten even with none, so no
    // collider of an earlier hit stays beside a newer entity.
    _laneStateInfo.EntityHitThisMove = entity;
    _laneStateInfo.ColliderHitThisMove = collider;
}

// True tells the calling state to leave the rest of its step, since another state may have been
// put in charge in here. He steps up only if neither body nor head touched anything.
bool CharacterMotor::CheckFrontalImpact(const ImpactFrameState& impact) {
    if (!_isActive)
        return false;
    if (!impact.Frontal && !impact.UpperFrontal) {
        if (impact.LowerFrontal)
            StepUp(impact);
        return impact.LowerFrontal;
    }
    // Corners count apart only during a change of lane; in a straight run they are treated like
    // the middle.
    if (IsChangingLane() && impact.FrontalOffset != FrontalImpactOffset::Middle)
        return ReactToCorner(impact);
    // Climbing comes before softness, so a soft wall that he can climb is not run through.
    if (CanClimb(impact))
        SwitchState<WallClimpingState>();
    else if (impact.FrontalEntityType && impact.FrontalEntityType->GetImpactType() == Dunrail::ImpactType::Soft)
        RunThrough(impact);
    else if (!IsChangingLane() || !WasHitThisMove(impact.FrontalEntity, impact.FrontalCollider))
        RunInto(impact);  // else he is on his way back from its corner
    return true;
}

void CharacterMotor::StepUp(const ImpactFrameState& impact) {
    // Read before the teleport, because OnLifted passes on the difference: from 0.2 to a top at
    // 0.5 it raises 0.3.
    const Engine::Vec3 position = GetTransform().Position();
    Teleport({position.x, impact.LowerFrontalTargetRootY, position.z});
    OnLifted.Raise(impact.LowerFrontalTargetRootY - position.y);
    Velocity.y = 0.0f;
    if (!IsChangingLane() || !WasHitThisMove(impact.FrontalEntity, impact.FrontalCollider))
        NotifyLowerImpact(impact);
    SwitchState<RunningState>();
}

bool CharacterMotor::CanClimb(const ImpactFrameState& impact) const {
    // The y of a unit vector is the cosine of its angle to straight up. Rounding may push it past
    // 1, where acos gives no number, hence the clamp. A velocity of (0, 3, 4) gives 0.6, about 53
    // degrees.
    const float up = std::clamp(Engine::Normalized(impact.ImpactVelocity).y, -1.0f, 1.0f);
    return _config->WallClimbEnabled && !Grounded() &&
           std::acos(up) * Engine::ToDegrees < _config->WallClimpMaxZenithAngle && impact.FrontalBlock &&
           impact.FrontalBlock->IsClimbable();
}

void CharacterMotor::RunInto(const ImpactFrameState& impact) {
    // A hit that involves the head doesn't take his acceleration away, even if the body touched
    // something too.
    if (!impact.UpperFrontal)
        SetCanAccelerateForward(false);
    NotifyFrontalImpact(impact);
}

/// What is soft makes him stumble once and gives way: to stand before it would be a second hit in the next
/// frame.
void CharacterMotor::RunThrough(const ImpactFrameState& impact) {
    // Done before the check below, so that a thing already counted in this change of lane gives
    // way too.
    if (impact.FrontalCollider)
        impact.FrontalCollider->SetEnabled(false);  // its piece of track enables it when it comes again
    if (WasHitThisMove(impact.FrontalEntity, impact.FrontalCollider))
        return;
    RememberHit(impact.FrontalEntity, impact.FrontalCollider);
    NotifyFrontalImpact(impact);
}

bool CharacterMotor::ReactToCorner(const ImpactFrameState& impact) {
    if (WasHitThisMove(impact.FrontalEntity, impact.FrontalCollider))
        return true;
    // Lanes still to cross when the change began, positive to the right. From lane 0 to 1 it is 1,
    // so a left corner lies in his way and ChangeLane(-1) sends him back.
    const float way = static_cast<float>(_laneStateInfo.TargetLane) - _laneStateInfo.SourceLanePosition;
    const bool isHard =
        impact.FrontalEntityType && impact.FrontalEntityType->GetImpactType() == Dunrail::ImpactType::Hard;
    const bool comesFromThere = (impact.FrontalOffset == FrontalImpactOffset::LeftCorner && way > 0.0f) ||
                                (impact.FrontalOffset == FrontalImpactOffset::RightCorner && way < 0.0f);
    if (!isHard && comesFromThere) {
        ChangeLane(static_cast<int>(-way));
    } else if (_abilities->NoCornerCollision()) {
        RememberHit(impact.FrontalEntity, impact.FrontalCollider);
        return false;
    }
    // Set after ChangeLane, so the obstacle still counts as hit on his way back.
    RememberHit(impact.FrontalEntity, impact.FrontalCollider);
    _events->OnLaneChangeFrontalImpact.Raise(
        {impact.FrontalBlock, impact.FrontalEntityType,
         way > 0.0f ? HorizontalImpactType::CornerLeft : HorizontalImpactType::CornerRight,
         VerticalImpactType::Center});
    return true;
}

bool CharacterMotor::CheckSideImpact(const ImpactFrameState& impact) {
    if (!_isActive || !impact.Side())
        return false;
    if (impact.LowerSide) {
        // A side that he can step onto only stops his vertical speed; it is neither remembered nor
        // reported.
        Velocity.y = 0.0f;
        return true;
    }
    if (WasHitThisMove(impact.SideEntity, impact.SideCollider))
        return true;
    RememberHit(impact.SideEntity, impact.SideCollider);

    const bool isAtItsEnd = impact.SideDepth == SideImpactDepth::BackCorner;
    if (isAtItsEnd && _abilities->NoCornerCollision())
        return false;
    // Going right with a touch on his left, he is already getting away and the change goes on. A
    // touch on his right cancels it, unless it is the far end of the obstacle.
    const bool goesRight = static_cast<float>(_laneStateInfo.TargetLane) > _laneStateInfo.SourceLanePosition;
    const bool comesFromThere = goesRight ? impact.Left : impact.Right;
    if (!isAtItsEnd && !comesFromThere)  // he is dragged along nothing that he gets away from
        CancelLaneChanging();
    const int side = impact.Left ? -1 : 1;
    // The exchange stores the new side and gives back the old one: -1 after -1 stays silent, 1
    // after -1 is reported. It comes after the cancelling, so even a silent touch can stop the
    // change.
    if (std::exchange(_laneStateInfo.SideHitLast, side) == side)
        return true;  // he brushes a train once, though the next wagon is another thing
    const bool isCorner = impact.SideDepth != SideImpactDepth::Middle;
    const auto left = isCorner ? HorizontalImpactType::CornerLeft : HorizontalImpactType::Left;
    const auto right = isCorner ? HorizontalImpactType::CornerRight : HorizontalImpactType::Right;
    NotifySideImpact(impact.Left ? left : right, impact.SideBlock, impact.SideEntityType);
    return true;
}

void CharacterMotor::NotifyFrontalImpact(const ImpactFrameState& impact) {
    // The head wins if the body was touched as well, so one move raises one of the two events.
    const bool isHead = impact.UpperFrontal;
    (isHead ? _events->OnUpperImpact : _events->OnFrontalImpact)
        .Raise({impact.FrontalBlock, impact.FrontalEntityType, HorizontalImpactType::Frontal,
                isHead ? VerticalImpactType::Head : VerticalImpactType::Center});
}
void CharacterMotor::NotifyLowerImpact(const ImpactFrameState& impact) {
    // With this ability he still steps up; only the event is left out.
    if (!_abilities->NoLowerCollision())
        _events->OnLowerImpact.Raise({impact.FrontalBlock, impact.LowerFrontalEntityType, HorizontalImpactType::Frontal,
                                      VerticalImpactType::Legs});
}
void CharacterMotor::NotifySideImpact(HorizontalImpactType type, const Ref<Dunrail::Block>& block,
                                      const Ref<Dunrail::EntityType>& entityType) {
    _events->OnSideImpact.Raise({block, entityType, type, VerticalImpactType::Center});
}

}  // namespace QARVO::RunnerCore::Character
