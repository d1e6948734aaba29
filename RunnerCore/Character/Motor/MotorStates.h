#pragma once

#include "RunnerCore/Character/Motor/MotorState.h"

// What a runner does all day.

namespace QARVO::RunnerCore::Character {

/// Waits for a run.
class IdleState final : public MotorState {
public:
    void OnBeforeMovement() override;
    bool ProcessInput(Dunrail::GestureInputType) override { return true; }
};

class RunningState final : public MotorState {
public:
    void OnBeforeMovement() override;
    void OnAfterMovement(const ImpactFrameState& impactFrame) override;
};

class JumpingState final : public MotorState {
public:
    void OnBeforeMovement() override;
    void OnAfterMovement(const ImpactFrameState& impactFrame) override;

private:
    bool _didLeaveGround = false;  // not yet in the frame of the jump itself
};

class FallingState final : public MotorState {
public:
    void OnEnter(MotorState* prevState) override;
    void OnExit(MotorState* nextState) override;
    void OnBeforeMovement() override;
    void OnAfterMovement(const ImpactFrameState& impactFrame) override;
};

/// The runner is on his way down to a roll.
class DivingState final : public MotorState {
public:
    void OnEnter(MotorState* prevState) override;
    void OnBeforeMovement() override;
    void OnAfterMovement(const ImpactFrameState& impactFrame) override;
    bool ProcessInput(Dunrail::GestureInputType input) override;

    float DiveElapsedTime = 0.0f;  // seconds; they count for the roll
};

class RollingState final : public MotorState {
public:
    void CancelRoll() { _rollCancelRequested = true; }  // from the next frame on

    void OnEnter(MotorState* prevState) override;
    void OnExit(MotorState* nextState) override;
    void OnBeforeMovement() override;
    void OnAfterMovement(const ImpactFrameState& impactFrame) override;
    bool ProcessInput(Dunrail::GestureInputType input) override;

private:
    bool IsOver() const;

    float _rollElapsedTime = 0.0f;
    bool _rollCancelled = false;
    bool _rollCancelRequested = false;
};

class DeathState final : public MotorState {
public:
    void OnEnter(MotorState* prevState) override;
    void OnBeforeMovement() override;
    bool ProcessInput(Dunrail::GestureInputType) override { return true; }
};

/// Hangs on a wall until the player swipes to a side.
class WallClimpingState final : public MotorState {
public:
    void OnEnter(MotorState* prevState) override;
    void OnBeforeMovement() override;
};

}  // namespace QARVO::RunnerCore::Character
