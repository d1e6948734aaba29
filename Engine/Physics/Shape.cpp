/*
 * Answers geometric questions about a box that may be rotated and whose surface lies a radius
 * outside it, so that boxes, balls and capsules share one type. Apart from GetBounds() and the box
 * test in Overlaps(), points and lines are first turned into the space of the box, where it is
 * centred and lies along the axes. There ClampTo() gives the nearest point of the box and Clip()
 * the part of a line inside it, and places and normals are turned back into the world.
 */
#include "Engine/Physics/Shape.h"

#include <array>
#include <utility>

namespace Engine {

namespace {

constexpr Vec3 Axes[3] = {Right, Up, Forward};

/// The half size, along the world's axes, of a box of that half size and rotation.
Vec3 Spread(Quat rotation, Vec3 half) {
    // Turned by 45 degrees about the vertical, a half size of 1 reaches 0.707 + 0.707 = 1.414
    // along x and z.
    Vec3 spread;
    for (int axis = 0; axis < 3; ++axis) {
        const Vec3 edge = rotation * (Axes[axis] * half[axis]);
        spread += Vec3{std::abs(edge.x), std::abs(edge.y), std::abs(edge.z)};
    }
    return spread;
}

Vec3 ClampTo(Vec3 half, Vec3 point) {
    return {std::clamp(point.x, -half.x, half.x), std::clamp(point.y, -half.y, half.y),
            std::clamp(point.z, -half.z, half.z)};
}

/// The stretch of the line `start + t * way` that lies between the two planes of each pair.
std::optional<std::pair<float, float>> Clip(Vec3 start, Vec3 way, Vec3 half, int* enteredAxis = nullptr) {
    float enter = -std::numeric_limits<float>::infinity(), leave = std::numeric_limits<float>::infinity();
    for (int axis = 0; axis < 3; ++axis) {
        // Along these planes there is no crossing to divide for: the line lies between them
        // throughout or not at all. A way of zero from a point inside thus gives an endless
        // stretch, on which IsCrossedBy() relies.
        if (way[axis] == 0.0f) {
            if (std::abs(start[axis]) > half[axis])
                return {};
            continue;
        }
        // The line leaves through this face and enters by the opposite one. From -5 with way 1 and
        // half size 1 the stretch is 4 to 6.
        const float side = way[axis] > 0.0f ? half[axis] : -half[axis];
        const float in = (-side - start[axis]) / way[axis];
        if (in > enter) {
            enter = in;
            if (enteredAxis)
                *enteredAxis = axis;
        }
        leave = std::min(leave, (side - start[axis]) / way[axis]);
    }
    if (enter > leave)
        return {};
    return std::pair(enter, leave);
}

/// The highest place, 0 to 1, at which the segment is nearest to the box. The squared distance is convex, a
/// parabola between the places where a coordinate crosses a face; so we look where its slope ends to fall.
float HighestNearest(Vec3 start, Vec3 way, Vec3 half) {
    const auto slope = [&](float t) {
        const Vec3 point = start + way * t;
        return Dot(point - ClampTo(half, point), way);
    };
    constexpr float Level = 1e-4f;  // what rounding leaves of a slope of zero
    // Asked before the lower end, so that a segment along an upright wall, level throughout, gives
    // its top.
    if (slope(1.0f) <= Level)
        return 1.0f;
    if (slope(0.0f) > Level)
        return 0.0f;

    // Room for both ends and six crossings. A zero component of the way gives an infinity or not a
    // number, which the range test below drops.
    std::array<float, 8> knots{0.0f};
    std::size_t count = 1;
    for (int axis = 0; axis < 3; ++axis)
        for (const float face : {-half[axis], half[axis]})
            if (const float t = (face - start[axis]) / way[axis]; t > 0.0f && t < 1.0f)
                knots[count++] = t;
    knots[count++] = 1.0f;
    std::sort(knots.begin(), knots.begin() + count);

    std::size_t next = 1;
    while (slope(knots[next]) <= Level)
        ++next;
    // Between two knots the slope is a straight line: from -1 to 3 it is zero a quarter of the
    // way. The clamp catches a start that is level but slightly above zero.
    const float before = slope(knots[next - 1]), after = slope(knots[next]);
    return knots[next - 1] + (knots[next] - knots[next - 1]) * Clamp01(-before / (after - before));
}

}  // namespace

Bounds Shape::GetBounds() const {
    const Vec3 spread = Spread(rotation, halfSize) + One * radius;
    return {center - spread, center + spread};
}

Vec3 Shape::ClosestPoint(Vec3 point) const {
    const Vec3 local = rotation.Inverse() * (point - center);
    const Vec3 core = ClampTo(halfSize, local);
    const Vec3 away = local - core;
    const float distance = Length(away);
    // With a radius of zero this also keeps a zero distance out of the division below.
    if (distance <= radius)
        return point;
    return center + rotation * (core + away * (radius / distance));
}

Shape::Approach Shape::NearestTo(Vec3 bottom, float length) const {
    const Quat toLocal = rotation.Inverse();
    const Vec3 start = toLocal * (bottom - center), way = toLocal * (Up * length);
    const Vec3 nearest = start + way * HighestNearest(start, way, halfSize);
    const Vec3 core = ClampTo(halfSize, nearest);

    Vec3 normal = nearest - core;
    float distance = Length(normal);
    if (distance > 1e-5f) {
        normal = normal / distance;
    } else {  // pierced: out through the nearest face
        // The face with the least way left is taken. With half size 1 and the point at 0.8 on x
        // and 0 elsewhere, that is the face towards +x, and the distance is -0.2.
        int face = 0;
        for (int axis = 1; axis < 3; ++axis)
            if (halfSize[axis] - std::abs(core[axis]) < halfSize[face] - std::abs(core[face]))
                face = axis;
        normal = Axes[face] * (core[face] < 0.0f ? -1.0f : 1.0f);
        distance = std::abs(core[face]) - halfSize[face];
    }
    return {center + rotation * (core + normal * radius), rotation * normal, distance - radius};
}

std::optional<Shape::RayContact> Shape::Cast(Vec3 origin, Vec3 direction, float length) const {
    const Quat toLocal = rotation.Inverse();
    const Vec3 start = toLocal * (origin - center), way = toLocal * direction;
    if (radius > 0.0f) {  // a ball
        // Holds only for a direction of length 1. For a ball of radius 1 whose centre is 5
        // straight ahead, along is 5, aside is 0 and the hit is at 4. A start inside gives a
        // negative distance, so no hit.
        const float along = -Dot(start, way);
        const float aside = Dot(start, start) - along * along;
        if (aside > radius * radius)
            return {};
        const float distance = along - std::sqrt(radius * radius - aside);
        if (distance < 0.0f || distance > length)
            return {};
        return RayContact{distance, rotation * Normalized(start + way * distance)};
    }
    int axis = 0;
    const auto inside = Clip(start, way, halfSize, &axis);
    if (!inside || inside->first < 0.0f || inside->first > length)
        return {};
    return RayContact{inside->first, rotation * (Axes[axis] * (way[axis] > 0.0f ? -1.0f : 1.0f))};
}

bool Shape::OverlapsBall(Vec3 ballCenter, float ballRadius) const {
    const Vec3 way = ClosestPoint(ballCenter) - ballCenter;
    return Dot(way, way) <= ballRadius * ballRadius;
}

/// Two boxes are apart exactly when one of fifteen directions tells them apart: the faces of either, and each
/// edge of one with each of the other.
bool Shape::Overlaps(const Bounds& box) const {
    const Vec3 between = center - box.Center();
    const Vec3 other = box.Extents();
    if (radius > 0.0f)
        return OverlapsBall(center - between + ClampTo(other, between), 0.0f);
    const Vec3 edges[3] = {rotation * Right, rotation * Up, rotation * Forward};
    const auto isApartAlong = [&](Vec3 direction) {
        // Parallel edges give a cross product of zero, which says nothing. The slack keeps that,
        // and small rounding, from counting as a gap.
        float reach = 1e-5f;
        for (int axis = 0; axis < 3; ++axis)
            reach += std::abs(Dot(edges[axis], direction)) * halfSize[axis] + std::abs(direction[axis]) * other[axis];
        return std::abs(Dot(between, direction)) > reach;
    };
    for (int axis = 0; axis < 3; ++axis) {
        if (isApartAlong(Axes[axis]) || isApartAlong(edges[axis]))
            return false;
        for (const Vec3 edge : edges)
            if (isApartAlong(Cross(Axes[axis], edge)))
                return false;
    }
    return true;
}

bool Shape::IsCrossedBy(Vec3 from, Vec3 to, Vec3 boxHalfSize) const {
    const Quat toLocal = rotation.Inverse();
    // Moving a box past the shape is the same as moving its centre past a shape grown by the box.
    // Half sizes of 0.5 and 0.5 make 1: from -2 to 2 the stretch is 0.25 to 0.75, so the shape is
    // crossed though the end lies outside.
    const Vec3 grown = halfSize + One * radius + Spread(toLocal, boxHalfSize);
    const Vec3 start = toLocal * (from - center);
    const auto inside = Clip(start, toLocal * (to - from), grown);
    return inside && inside->second >= 0.0f && inside->first <= 1.0f;
}

}  // namespace Engine
