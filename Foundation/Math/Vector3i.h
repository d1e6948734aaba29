/*
 * Holds three whole coordinates with their arithmetic, conversions from and to the engine's float
 * vector, and a hash for unordered containers. Equality and hash both use all three coordinates,
 * so equal cells get equal hashes.
 */
#pragma once

#include "Engine/Math.h"
#include "Engine/ValueType.h"

#include <cstdlib>

/// A place or a size in whole cells.
struct Vector3i {
    int x = 0, y = 0, z = 0;

    static const Vector3i zero, one, forward, back, up, down, right, left;

    // Rounds instead of cutting off, so 2.9 becomes 3.
    static Vector3i FromVector(Engine::Vec3 v) {
        return {Engine::NearestInt(v.x), Engine::NearestInt(v.y), Engine::NearestInt(v.z)};
    }
    constexpr Engine::Vec3 AsVector3() const {
        return {static_cast<float>(x), static_cast<float>(y), static_cast<float>(z)};
    }
    // Floats hold whole numbers exactly up to 16777216; larger coordinates may be rounded.
    constexpr operator Engine::Vec3() const { return AsVector3(); }

    friend constexpr Vector3i operator+(Vector3i a, Vector3i b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vector3i operator-(Vector3i a, Vector3i b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vector3i operator*(Vector3i a, int scale) { return {a.x * scale, a.y * scale, a.z * scale}; }
    friend constexpr bool operator==(Vector3i, Vector3i) = default;

    /// The steps from one to the other along the axes.
    static int Manhatten(Vector3i a, Vector3i b) {
        return std::abs(a.x - b.x) + std::abs(a.y - b.y) + std::abs(a.z - b.z);
    }
    // The order matters, so swapped coordinates usually differ: (1,2,3) gives 392, then 9018, then
    // 207417. The sum must fit an int.
    constexpr int GetHashCode() const { return ((17 * 23 + x) * 23 + y) * 23 + z; }
    std::string ToString() const {
        return "[Vector3i] (" + std::to_string(x) + "," + std::to_string(y) + "," + std::to_string(z) + ")";
    }
};
// Defined out here because the type is still incomplete inside its own body.
inline constexpr Vector3i Vector3i::zero{0, 0, 0}, Vector3i::one{1, 1, 1}, Vector3i::forward{0, 0, 1},
    Vector3i::back{0, 0, -1}, Vector3i::up{0, 1, 0}, Vector3i::down{0, -1, 0}, Vector3i::right{1, 0, 0},
    Vector3i::left{-1, 0, 0};

template <>
inline constexpr bool Engine::IsWhole<Vector3i> = true;

template <>
struct std::hash<Vector3i> {
    // A negative hash wraps to a large unsigned number, which is well defined.
    std::size_t operator()(Vector3i v) const noexcept { return v.GetHashCode(); }
};

namespace QARVO::Components::Utilities {
using ::Vector3i;
}
