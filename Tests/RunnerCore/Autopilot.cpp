/*
 * Picks the runner's next gesture by casting rays along the lanes ahead of his feet. Next keeps
 * nothing between calls and reads the motor's place, speed and state afresh. Cast finds one
 * distance, Look joins six of them into an obstacle, and Reach goes from obstacle to obstacle to
 * tell how far a lane can be run. Next compares the lanes by that before it thinks of a jump or a
 * roll.
 */
#include "Tests/RunnerCore/Autopilot.h"

#include "Engine/Layers.h"
#include "Engine/Physics/Collider.h"
#include "Engine/SceneObject.h"
#include "RunnerCore/Character/Input/QarvoInput.h"
#include "RunnerCore/Character/Motor/MotorStates.h"

#include <array>

namespace QARVO::Dunrail {

using namespace Engine;

constexpr float Sight = 260.0f, LaneWidth = 20.0f;

static int Solid() { return LayerMask({"Environment", "Entity"}); }

/// Ramps are no obstacles: their fronts lean back.
float Autopilot::Cast(float x, float height, float ahead) const {
    const Vec3 feet = _runner.WorldPlacerPosition();
    RayHit hit;
    const Vec3 eye{x, feet.y + height, feet.z + ahead};
    if (RayCast(eye, Engine::Forward, Sight - ahead, Solid(), Triggers::Ignore, {&hit, 1}) == 0 || hit.normal.y > 0.2f)
        return Endless;
    // The ray starts ahead of him, so that part is added back: distances count from his feet, and
    // a hit lies no farther than Sight.
    return ahead + hit.distance;
}

Autopilot::Obstacle Autopilot::Look(float x, float ahead) const {
    const float legs = std::min(Cast(x, 1.0f, ahead), Cast(x, 4.0f, ahead));
    const float head = std::min(Cast(x, 7.0f, ahead), Cast(x, 9.5f, ahead));
    const float above = std::min(Cast(x, 11.5f, ahead), Cast(x, 18.0f, ahead));
    Obstacle obstacle{std::min(legs, head)};
    constexpr float Depth = 12.0f;  // what lies within it belongs to the same obstacle
    // A barrier from 0 to 9 stops the rays at 1, 4 and 7 but not those at 11.5 and 18: he can jump
    // it, not roll under it. With one from 6.5 to 15 it is the other way round.
    obstacle.canJump = above > obstacle.distance + Depth;
    obstacle.canRoll = legs > obstacle.distance + Depth;
    return obstacle;
}

float Autopilot::Reach(float x) const {
    float ahead = 0.0f;
    for (int i = 0; i < 5; ++i) {
        const Obstacle next = Look(x, ahead);
        // Must come before the flags: where nothing is seen both are false, and a free lane would
        // count as blocked.
        if (next.distance > Sight)
            return Sight;
        if (!next.canJump && !next.canRoll)
            return next.distance;
        // With a barrier at 60 and a train at 160, the second look starts at 68 and the reach
        // becomes 160.
        ahead = next.distance + 8.0f;
    }
    return ahead;
}

bool Autopilot::IsFreeBeside(float x) const {
    const Vec3 feet = _runner.WorldPlacerPosition();
    const float way = _runner.ForwardSpeedTarget() * 0.25f;
    std::array<Ref<Collider>, 1> found;
    return std::abs(x) < LaneWidth * 1.5f &&
           OverlapBox({x, feet.y + 6.0f, feet.z + way * 0.5f}, {9.0f, 4.0f, way * 0.5f + 4.0f}, Solid(), found) == 0;
}

/// Of the lane on that side, or of the one behind it.
float Autopilot::ReachBeside(float x, float side) const {
    if (!IsFreeBeside(x + side))
        return 0.0f;
    const float next = Reach(x + side);
    const float roomToGoOn = _runner.ForwardSpeedTarget() * 0.6f;
    // The lane behind the next one exists only for a runner in an outer lane: from -20 to the
    // right it is 20, but from 0 it would be 40, off the track.
    return next > roomToGoOn && std::abs(x + 2.0f * side) < LaneWidth * 1.5f
               ? std::max(next, Reach(x + 2.0f * side) - 10.0f)
               : next;
}

/// The next wagon may begin behind a gap.
bool Autopilot::IsAtEndOfRoof() const {
    const Vec3 feet = _runner.WorldPlacerPosition();
    const Vec3 ahead = feet + Engine::Forward * (_runner.ForwardSpeedTarget() * 0.08f) + Engine::Up;
    constexpr float Roof = 10.0f;  // at least so high
    RayHit hit;
    // The ray starts 1 above his feet and ends 9 below them. As they are higher than 10, ground at
    // height 0 is out of its reach and can't pass for a roof.
    return _runner.Grounded() && feet.y > Roof &&
           RayCast(ahead, -Engine::Up, Roof, Solid(), Triggers::Ignore, {&hit, 1}) == 0;
}

GestureInputType Autopilot::Next() {
    if (QarvoInput::IsInstantiated() && QarvoInput::Instance()->ExclusiveInput() == GestureInputType::SingleTap)
        return GestureInputType::SingleTap;  // a pad holds him until then
    if (_runner.IsChangingLane())
        return GestureInputType::None;
    if (IsAtEndOfRoof())
        return GestureInputType::Up;
    const float x = std::round(_runner.WorldPlacerPosition().x / LaneWidth) * LaneWidth;
    const float here = Reach(x);
    const float left = ReachBeside(x, -LaneWidth), right = ReachBeside(x, LaneWidth);
    // A side lane must offer over 15 units more, so small differences don't send him to and fro.
    if (here < Sight && std::max(left, right) > here + 15.0f)
        return left > right ? GestureInputType::Left : GestureInputType::Right;

    const Obstacle next = Look(x, 0.0f);
    const float seconds = next.distance / std::max(_runner.ForwardSpeedTarget(), 1.0f);
    const bool isRolling = _runner.CurrentStateAs<RunnerCore::Character::RollingState>();
    if (next.canRoll && seconds < (_runner.Grounded() ? 0.25f : 0.35f) && !isRolling)
        return GestureInputType::Down;
    // Rolling goes first where both would do, since a jump is chosen only if he can't roll.
    if (!next.canRoll && next.canJump && seconds < 0.36f && _runner.Grounded())
        return GestureInputType::Up;
    return GestureInputType::None;
}

Engine::Key KeyFor(GestureInputType gesture) {
    switch (gesture) {
        case GestureInputType::Left:
            return Engine::Key::Left;
        case GestureInputType::Right:
            return Engine::Key::Right;
        case GestureInputType::Up:
            return Engine::Key::Up;
        case GestureInputType::Down:
            return Engine::Key::Down;
        case GestureInputType::SingleTap:
            return Engine::Key::Space;
        default:
            return Engine::Key::None;
    }
}

}  // namespace QARVO::Dunrail
