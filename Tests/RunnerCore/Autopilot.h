#pragma once

#include "Engine/Input/Input.h"
#include "Engine/Physics/Queries.h"
#include "RunnerCore/Character/Input/GestureInputType.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"

namespace QARVO::Dunrail {

/// Plays for tests. It looks along the three lanes and says which gesture a careful player would make now.
class Autopilot {
public:
    explicit Autopilot(const CharacterMotor& runner) : _runner(runner) {}

    GestureInputType Next();

private:
    /// The first thing that stands in a lane, seen from the height of the runner's feet.
    struct Obstacle {
        float distance = Engine::Endless;
        bool canJump = false;
        bool canRoll = false;
    };
    Obstacle Look(float x, float ahead) const;
    float Reach(float x) const;  // how far he comes in this lane with jumps and rolls
    float ReachBeside(float x, float side) const;
    bool IsFreeBeside(float x) const;
    bool IsAtEndOfRoof() const;
    float Cast(float x, float height, float ahead) const;

    const CharacterMotor& _runner;
};

/// By which a player at a keyboard makes it.
Engine::Key KeyFor(GestureInputType gesture);

}  // namespace QARVO::Dunrail
