#pragma once

#include "Engine/Curve.h"
#include "Engine/Math.h"
#include "Engine/Ref.h"
#include "RunnerCore/Character/Motor/MotorState.h"

namespace QARVO::Dunrail {
class TeleportExitPad;
}

// States that lead the runner along a path of their own. Each sets the velocity that takes him to where he
// should be in this frame, so that he still collides.

namespace QARVO::RunnerCore::Character {

/// Flies over everything until its distance is covered.
class FlyingState final : public MotorState {
public:
    void Setup(Engine::Vec3 start, float targetHeight, float duration, float flightSpeed, float heightAdjustTime);
    void Extend(float targetHeight, float duration, float flightSpeed);  // counts from where the flight began

    float HeightDelta() const;  // how much of the climb is done, 0 to 1
    float FlightDelta() const;  // how much of the way
    float TargetHeight = 0.0f;  // world y

    void OnEnter(MotorState* prevState) override;
    void OnExit(MotorState* nextState) override;
    void OnBeforeMovement() override;
    bool ProcessInput(Dunrail::GestureInputType input) override;
    void OnWorldRepositioned(float amount) override;

private:
    void SetDistance(float duration, float flightSpeed);
    void Finish();
    void End();  // of the flight, whatever follows

    float _startZ = 0.0f;
    float _startY = 0.0f;
    float _flightDistance = 0.0f;
    float _flightSpeed = 0.0f;
    float _heightAdjustTime = 0.0f;  // seconds to the target height; until then he passes through things
    float _heightTimer = 0.0f;
};

struct CustomJumpSettings {
    Engine::Curve HeightCurve;  // fraction of the height over fraction of the jump
    float Speed = 0.0f;
    float Height = 0.0f;
    float Distance = 0.0f;
    float ApexTime = 0.0f;  // fraction of the jump from which on he falls
    bool DisableDoubleTapDuringJump = false;
    bool EnableFastDive = false;
    bool DisallowJump = false;
    bool IsUserTriggeredJump = false;
};

/// Jumps along a curve: the pogo stick.
class CustomJumpingState final : public MotorState {
public:
    void Setup(float startZ, float startY, CustomJumpSettings settings);

    float JumpT = 0.0f;  // fraction of the jump

    void OnExit(MotorState* nextState) override;
    void OnBeforeMovement() override;
    void OnCollision(const ImpactFrameState& impactFrame) override;
    void OnAfterMovement(const ImpactFrameState& impactFrame) override;
    bool ProcessInput(Dunrail::GestureInputType input) override;
    void OnWorldRepositioned(float amount) override { _startZ -= amount; }

private:
    CustomJumpSettings _settings;
    float _jumpTime = 0.0f;
    float _totalJumpTime = 0.0f;
    float _startY = 0.0f;
    float _startZ = 0.0f;
    float _cappedY = 0.0f;  // a ceiling ends the rise
    bool _isFalling = false;
};

/// Jumps along a fixed arc, whatever his speed was: pads.
class DeterministicJumpingState final : public MotorState {
public:
    void Setup(float startZ, float startY, float height, float speed);

    void OnBeforeMovement() override;
    void OnAfterMovement(const ImpactFrameState& impactFrame) override;
    void OnWorldRepositioned(float amount) override { _startZ -= amount; }

private:
    float _speed = 0.0f;
    float _jumpT = 0.0f;  // seconds since he passed the start; negative before
    float _startY = 0.0f;
    float _startZ = 0.0f;
    float _jumpHeight = 0.0f;
    float _apexTime = 0.0f;
    float _gravity = 0.0f;
};

/// The runner is on his way to an exit pad, which must be set before the switch.
class TeleportingState final : public MotorState {
public:
    Engine::Ref<Dunrail::TeleportExitPad> ExitPad;

    void OnEnter(MotorState* prevState) override;
    void OnExit(MotorState* nextState) override;
    void OnBeforeMovement() override;
    bool ProcessInput(Dunrail::GestureInputType) override { return false; }
    void OnWorldRepositioned(float amount) override { _entryPosition.z -= amount; }

private:
    void Arrive();

    float _teleportDuration = 0.4f;
    Engine::Vec3 _velocityOnEntry;
    Engine::Vec3 _entryPosition;
    float _timer = 0.0f;
    std::shared_ptr<MotorState> _prevState;  // goes on when no curve leads out of the exit
};

/// Runs towards a place without getting on, until something else switches the state.
class TreadmillingState final : public MotorState {
public:
    Engine::Vec3 TargetPosition;
    float ExitSpeed = 0.0f;

    void OnEnter(MotorState* prevState) override;
    void OnExit(MotorState* nextState) override;
    void OnBeforeMovement() override;
    bool ProcessInput(Dunrail::GestureInputType input) override;
    void OnWorldRepositioned(float amount) override { TargetPosition.z -= amount; }

private:
    float _minDuration = 0.4f;
    float _timer = 0.0f;
};

}  // namespace QARVO::RunnerCore::Character
