#pragma once

#include "Engine/Physics/Shape.h"

#include <functional>
#include <span>

namespace Engine {

class Collider;

/// An upright capsule.
struct Capsule {
    float height = 2.0f;  // caps included
    float radius = 0.5f;
    float skinWidth = 0.1f;  // the gap that it keeps from everything
    Vec3 center;             // from the position to the middle
};

/// Something that a moving capsule may run into.
struct Obstacle {
    Shape shape;
    Collider* collider = nullptr;
};

struct CapsuleContact {
    const Obstacle& obstacle;
    Vec3 point;   // on a wall as high as wall and capsule go together
    Vec3 normal;  // from the obstacle to the capsule
};

/// Moves the capsule by the displacement, slides along what is in the way, and gives the new position.
///
/// Floors push straight up, so that a runner is as fast on a ramp as on the flat. What the capsule is deep in
/// at the start is ignored: a runner who stands up under a beam is neither thrown out nor hit by it. Each
/// contact into which the displacement leads is told once, with the position that the capsule has by then.
Vec3 MoveCapsule(const Capsule& capsule, Vec3 position, Vec3 displacement, std::span<const Obstacle> obstacles,
                 const std::function<void(const CapsuleContact&, Vec3 position)>& onContact);

/// The box around all that the capsule may touch on its way.
Bounds ReachOf(const Capsule& capsule, Vec3 position, Vec3 displacement);

}  // namespace Engine
