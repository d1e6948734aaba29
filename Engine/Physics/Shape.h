#pragma once

#include "Engine/Math.h"

#include <optional>

namespace Engine {

/// The place that a solid thing or a trigger volume takes up: a box of any rotation, or a ball.
struct Shape {
    Vec3 center;
    Quat rotation;
    Vec3 halfSize;        // zero for a ball
    float radius = 0.0f;  // rounds the box; makes a ball of a point

    Bounds GetBounds() const;
    Vec3 ClosestPoint(Vec3 point) const;  // on the surface or inside

    /// An upright segment's nearest approach. Where a whole stretch is equally near, the highest point
    /// counts: a runner who hits a wall touches it up to his shoulders, and a low kerb at its edge.
    struct Approach {
        Vec3 point;             // on the surface
        Vec3 normal;            // from the surface to the segment
        float distance = 0.0f;  // below zero when the segment pierces the shape
    };
    Approach NearestTo(Vec3 bottom, float length) const;

    struct RayContact {
        float distance = 0.0f;
        Vec3 normal;
    };
    /// Where a ray enters. One that starts inside does not; `direction` has the length 1.
    std::optional<RayContact> Cast(Vec3 origin, Vec3 direction, float length) const;

    bool Overlaps(const Bounds& box) const;
    bool OverlapsBall(Vec3 ballCenter, float ballRadius) const;
    /// Whether a box along the axes, whose centre walks from one point to the other, ever touches.
    bool IsCrossedBy(Vec3 from, Vec3 to, Vec3 boxHalfSize) const;
};

}  // namespace Engine
