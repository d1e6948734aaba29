#pragma once

#include "RunnerCore/Character/Input/GestureInputType.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

#include <memory>

namespace QARVO::RunnerCore::Character {

/// What the runner is doing. The state in charge sets his velocity, and decides after each move what comes
/// next.
///
/// Each switch makes a new state, so its fields start fresh.
class MotorState : public std::enable_shared_from_this<MotorState> {
public:
    MotorState() = default;
    MotorState(const MotorState&) = delete;
    virtual ~MotorState() = default;

    CharacterMotor& Motor() const { return *_motor; }
    void SetMotor(CharacterMotor& motor) { _motor = &motor; }

    virtual void OnEnter(MotorState* /*prevState*/) {}  // may be none
    virtual void OnExit(MotorState* /*nextState*/) {}
    virtual void OnBeforeMovement() {}
    virtual void OnCollision(const ImpactFrameState& impactFrame);  // slides along what he touched
    virtual void OnAfterMovement(const ImpactFrameState& /*impactFrame*/) {}
    /// False: the gesture can't be used now, and may be offered again.
    virtual bool ProcessInput(Dunrail::GestureInputType input);
    /// The whole world moves back by that much, and with it every place that the state remembers.
    virtual void OnWorldRepositioned(float /*amount*/) {}

private:
    CharacterMotor* _motor = nullptr;  // owns this
};

}  // namespace QARVO::RunnerCore::Character
