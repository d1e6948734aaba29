#pragma once

#include "Engine/Component.h"
#include "Engine/Curve.h"
#include "Engine/Event.h"
#include "Engine/Recycled.h"
#include "RunnerCore/Character/Motor/ImpactFrameState.h"
#include "RunnerCore/Character/Motor/MotorState.h"

#include <optional>

namespace Engine {
class CapsuleMover;
}
namespace QARVO::Dunrail {
class TutorialSystem;
}

namespace QARVO::RunnerCore::Character {

struct CustomJumpSettings;
enum class HorizontalImpactType;

/// Moves the runner along the three lanes.
///
/// Each frame of a run the state in charge sets the velocity, the capsule moves and slides, the collision
/// component reads what it touched, and the state reacts. The object's position is the runner's feet.
class CharacterMotor final : public Engine::Component {
public:
    CharacterMotor();
    ~CharacterMotor() override;

    // A run

    void ResetMotor(bool soft);  // back to idle; soft: keeps the run time, and with it the speed to come
    void StartMotor(float elapsedRunTime);
    void UpdateMovement();  // one frame
    bool IsActive() const { return _isActive; }
    void SetIsActive(bool isActive) { _isActive = isActive; }

    // What the player and the track ask of him. False: not now.

    bool Jump();
    bool Dive();
    bool ChangeLane(int laneOffset);
    void AbortLaneChange();
    void CancelLaneChanging();  // back to the lane that he came from
    void CancelRolling();
    void ForceRelativeJump(float height);
    void ForceJumpTo(float startZ, float startY, float height, float speed);
    void ForceCustomJump(float height, const Engine::Curve& curve, bool incrementJumpCounter);
    void ForceCustomJump(float startZ, float startY, CustomJumpSettings settings, bool incrementJumpCounter);
    void Fly(float targetHeight, float duration, float flightSpeed, float heightAdjustTime);
    void ExtendFlight(float targetHeight, float duration, float flightSpeed);
    void StartKnockback();

    // Speed, in units per second

    Engine::Vec3 Velocity;  // written by the states
    float ForwardSpeedTarget() const { return _runStateInfo.ForwardSpeedTarget; }
    float ElapsedRunTime() const { return _runStateInfo.ElapsedRunTime; }
    float SpeedModifier() const;  // how much faster than at the start; 1 while there is no target
    bool CanAccelerate() const;
    bool CanAccelerateForward() const { return _runStateInfo.CanAccelerateForward; }
    void SetCanAccelerateForward(bool can) { _runStateInfo.CanAccelerateForward = can; }
    void UpdateForwardSpeedTarget();
    void AdjustSpeedTarget(float offset);
    void AddSpeedBoost(float additive, float multiplier, float seconds);
    void SetFixedSpeedBoost(float targetSpeed, float seconds);

    // What he is doing

    bool Grounded() const { return _runStateInfo.Grounded; }
    float LastGroundedY() const { return _runStateInfo.LastGroundedY; }
    bool CanJump() const;
    bool HasMultiJumpsRemaining() const;
    int JumpCount() const { return _runStateInfo.JumpCount; }
    bool IsAirJumping() const { return JumpCount() > 0; }
    bool IsInForgivingJumpTimebox() const;
    bool JumpDisallowed() const { return _runStateInfo.DisallowJump; }
    void SetJumpDisallowed(bool disallowed) { _runStateInfo.DisallowJump = disallowed; }
    bool IsChangingLane() const { return _laneStateInfo.IsChangingLane; }
    void SetIsChangingLane(bool isChanging) { _laneStateInfo.IsChangingLane = isChanging; }
    float LaneChangeDuration() const { return _laneStateInfo.LaneChangeDuration; }  // seconds; the last one's
    bool IsFlying() const { return _runStateInfo.IsFlying; }
    void SetIsFlying(bool isFlying) { _runStateInfo.IsFlying = isFlying; }
    float LandingPoint() const { return _runStateInfo.LandingPoint; }  // z where a flight ends; 0: none
    void SetLandingPoint(float z) { _runStateInfo.LandingPoint = z; }
    bool DisableBoundaryImpact() const { return _disableBoundaryImpact; }
    void SetDisableBoundaryImpact(bool disable) { _disableBoundaryImpact = disable; }

    /// Whoever holds it may finish a call in it that replaces it.
    std::shared_ptr<MotorState> CurrentState() const { return _currentState; }
    template <class State>
    State* CurrentStateAs() const {  // none when he does something else
        return dynamic_cast<State*>(_currentState.get());
    }
    void SwitchState(std::shared_ptr<MotorState> newState);
    template <class State>
    State& SwitchState() {
        auto state = std::allocate_shared<State>(Engine::Recycled<State>());
        State& entered = *state;
        SwitchState(std::shared_ptr<MotorState>(std::move(state)));
        return entered;
    }

    // Where he is

    Engine::Vec3 WorldPlacerPosition() const;  // his feet
    Engine::Vec3 WorldBodyCenterPosition() const;
    float CapsuleRadius() const;
    void Teleport(Engine::Vec3 rootPosition);
    Engine::Signal<float> OnLifted;  // in one frame onto what he stumbles over: by that much
    void MoveToNearestLane();
    void WorldReposition(float amount);         // the whole world moves back by that much
    Engine::Signal<float> OnWorldRepositioned;  // for all who remember a place

    // What he touched in the last move

    Engine::Vec3 LastImpactVelocity() const { return _impactFrameState.ImpactVelocity; }
    const Engine::Ref<Dunrail::EntityType>& LastGroundEntityType() const { return _impactFrameState.BottomEntityType; }
    const Engine::Ref<Dunrail::Block>& LastGroundBlock() const { return _impactFrameState.BottomBlock; }
    bool ColliderEnable() const;
    void SetColliderEnable(bool enable);

    const Engine::Ref<CharacterMotorConfig>& Config() const { return _config; }
    const Engine::Ref<CharacterMotorEvents>& Events() const { return _events; }
    const Engine::Ref<CharacterMotorAbilities>& Abilities() const { return _abilities; }
    const Engine::Ref<CharacterCollision>& Collision() const { return _collision; }

    // Steps of a movement, for the states

    void AccelerateToTargetSpeed();
    void ApplyGravity();
    void ApplyLaneChangeVelocity();
    void StickToGround();
    void UpdateGroundedInfo();
    void AdjustVelocityToSurface(Engine::Vec3 normal);
    void UpdateLaneChangeSpeedModifier(const Engine::Ref<Dunrail::Block>& block);
    bool CheckFalling();
    bool CheckFrontalImpact(const ImpactFrameState& impact);  // true: handled, the state's frame is over
    bool CheckSideImpact(const ImpactFrameState& impact);
    void NotifyLowerImpact(const ImpactFrameState& impact);
    void NotifySideImpact(HorizontalImpactType type, const Engine::Ref<Dunrail::Block>& block,
                          const Engine::Ref<Dunrail::EntityType>& entityType);
    void NotifyLanding();
    void SetFastDive(bool fast);
    void ShrinkColliders(bool shrink);
    void UpdateCollision();  // gives the capsule the height that the abilities ask for

private:
    friend void Describe(Engine::TypeBuilder<CharacterMotor>& type);

    struct RunStateInfo {
        bool Grounded = false;
        float TimeSinceGroundedLast = 0.0f;
        float LastGroundedY = 0.0f;
        bool StopRunningWhenGroundedNext = false;
        bool CanAccelerateForward = true;
        bool TouchingRamp = false;
        float BoostSpeed = 0.0f;
        float BoostTimeLeft = 0.0f;  // seconds
        float ForwardSpeedTarget = 0.0f;
        int JumpCount = 0;  // jumps and flights since he last landed
        float ElapsedRunTime = 0.0f;
        bool IsFlying = false;
        float LandingPoint = 0.0f;
        bool DisallowJump = false;
    };
    struct LaneStateInfo {
        bool IsChangingLane = false;
        float LaneChangeElapsedTime = 0.0f;
        float LaneChangeDuration = 0.0f;
        float LaneChangeSpeedModifier = 1.0f;
        float RunDistanceWhileLaneChanging = 0.0f;
        int TargetLane = 0;
        float SourceLanePosition = 0.0f;                          // in lanes; between two when a change was taken back
        Engine::Ref<Dunrail::IEntityProvider> EntityHitThisMove;  // reported already
        Engine::Ref<Engine::Collider> ColliderHitThisMove;        // the same, of what is no entity
        bool StartedOnRamp = false;
        bool HadBoundaryImpact = false;
        int SideHitLast = 0;  // -1: his left, 1: his right
    };

    RunStateInfo FreshRun(float elapsedRunTime) const;
    bool CanChangeLane(int direction) const;
    int CurrentLane() const;
    void ReverseLaneChange(int laneOffset, float duration);
    void StartLaneChange(int laneOffset, float duration);
    void LandOrTakeOff();
    void LookForRamps();
    void StepUp(const ImpactFrameState& impact);
    bool ReactToCorner(const ImpactFrameState& impact);
    bool CanClimb(const ImpactFrameState& impact) const;
    void RunInto(const ImpactFrameState& impact);
    void RunThrough(const ImpactFrameState& impact);
    void NotifyFrontalImpact(const ImpactFrameState& impact);
    bool WasHitThisMove(const Engine::Ref<Dunrail::IEntityProvider>& entity,
                        const Engine::Ref<Engine::Collider>& collider) const;
    void RememberHit(const Engine::Ref<Dunrail::IEntityProvider>& entity,
                     const Engine::Ref<Engine::Collider>& collider);

    // Set in content.
    Engine::Ref<CharacterMotorConfig> _config;
    Engine::Ref<CharacterMotorEvents> _events;
    Engine::Ref<CharacterMotorAbilities> _abilities;
    Engine::Ref<CharacterCollision> _collision;
    Engine::Ref<Engine::CapsuleMover> _controller;
    Engine::Ref<Dunrail::TutorialSystem> _tutorialSystem;

    RunStateInfo _runStateInfo;
    LaneStateInfo _laneStateInfo;
    ImpactFrameState _impactFrameState;
    std::shared_ptr<MotorState> _currentState;
    bool _isActive = false;
    bool _disableBoundaryImpact = false;
};

}  // namespace QARVO::RunnerCore::Character
