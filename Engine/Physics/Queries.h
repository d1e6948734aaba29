#pragma once

#include "Engine/Math.h"
#include "Engine/Ref.h"

#include <limits>
#include <span>

namespace Engine {

class Collider;

// Questions to the colliders of the running world. Masks are those of LayerMask(); -1 means every layer. The
// answers stand in the caller's buffer, nearest first, as many as it holds; each function gives their number.
// Capsules are never found.

enum class Triggers { Default, Ignore, Hit };  // the default is to hit them

struct RayHit {
    Vec3 point;
    Vec3 normal;
    float distance = 0.0f;
    Ref<Collider> collider;
};
constexpr float Endless = std::numeric_limits<float>::infinity();

/// The direction may have any length but zero. A ray does not hit what it starts in.
int RayCast(Vec3 origin, Vec3 direction, float length, int mask, Triggers triggers, std::span<RayHit> hits);
int OverlapBox(Vec3 center, Vec3 halfSize, int mask, std::span<Ref<Collider>> found);
int OverlapSphere(Vec3 center, float radius, int mask, std::span<Ref<Collider>> found);

}  // namespace Engine
