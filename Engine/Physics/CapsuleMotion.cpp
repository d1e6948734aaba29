/*
 * Moves an upright capsule past a list of shapes and reports what it ran into. The way is cut into
 * short steps; after each step the deepest hit pushes the capsule out, and a small table keeps a
 * contact from being reported again at the next step. All reckoning is relative to the start
 * position, which is added back only in what goes out. ReachOf() gives the box in which a caller
 * gathers the obstacles beforehand.
 */
#include "Engine/Physics/CapsuleMotion.h"

#include <array>

namespace Engine {

namespace {

constexpr float FloorSlope = 0.6f;  // surfaces that point up at least this much carry the runner

/// Contacts that were told already. More than these meet in no corner of a track.
class ToldContacts {
public:
    bool Add(const Obstacle& obstacle, Vec3 normal) {
        for (std::size_t i = 0; i < _count; ++i)
            if (_told[i].obstacle == &obstacle && AreEqual(_told[i].normal, normal))
                return false;
        // A full table keeps nothing more, so a contact that comes after that counts as new each
        // time.
        if (_count < _told.size())
            _told[_count++] = {&obstacle, normal};
        return true;
    }

private:
    struct Told {
        const Obstacle* obstacle;
        Vec3 normal;
    };
    std::array<Told, 16> _told;
    std::size_t _count = 0;
};

}  // namespace

Vec3 MoveCapsule(const Capsule& capsule, Vec3 position, Vec3 displacement, std::span<const Obstacle> obstacles,
                 const std::function<void(const CapsuleContact&, Vec3 position)>& onContact) {
    // Far out on the track a position has few digits left, so we reckon from where the capsule starts.
    const float axisLength = std::max(capsule.height - 2.0f * capsule.radius, 0.0f);
    const Vec3 axisBottom = capsule.center - Up * (axisLength * 0.5f);
    const auto approach = [&](const Obstacle& obstacle, Vec3 moved) {
        Shape shape = obstacle.shape;
        shape.center -= position;
        return shape.NearestTo(moved + axisBottom, axisLength);
    };

    constexpr std::size_t MaxObstacles = 256;
    std::array<bool, MaxObstacles> isIgnored{};
    const std::size_t count = std::min(obstacles.size(), MaxObstacles);
    for (std::size_t i = 0; i < count; ++i)
        isIgnored[i] = approach(obstacles[i], {}).distance < capsule.radius * 0.5f;

    // Steps shorter than the radius miss nothing, however fast the runner is.
    const int steps = std::max(1, static_cast<int>(std::ceil(Length(displacement) / (capsule.radius * 0.5f))));
    // With radius 0.5 and a displacement of 1 these are four steps of 0.25. A displacement of zero
    // still makes one step, in which nothing counts as a hit.
    const Vec3 step = displacement / static_cast<float>(steps);
    const float reach = capsule.radius + capsule.skinWidth;
    struct Hit {
        const Obstacle* obstacle = nullptr;
        float depth = 0.0f;
        Shape::Approach touch;
    };
    const auto deepestHitAt = [&](Vec3 moved) {
        Hit deepest;
        for (std::size_t i = 0; i < count; ++i) {
            if (isIgnored[i])
                continue;
            const Shape::Approach near = approach(obstacles[i], moved);
            // The whole displacement counts, not what sliding leaves of it: an obstacle that the
            // capsule moves along or away from does not hold it, even within the skin.
            if (reach - near.distance > deepest.depth && Dot(near.normal, displacement) < 0.0f)
                deepest = {&obstacles[i], reach - near.distance, near};
        }
        return deepest;
    };

    ToldContacts told;
    Vec3 moved;
    for (int i = 0; i < steps; ++i) {
        moved += step;
        // A push out of one obstacle may lead into another, so the deepest is sought anew, up to
        // four times a step.
        for (int slide = 0; slide < 4; ++slide) {
            const auto [hit, depth, touch] = deepestHitAt(moved);
            if (!hit)
                break;
            // Rising by h clears h * normal.y of a slope: a depth of 0.08 where normal.y is 0.8
            // needs 0.1 upward.
            if (touch.normal.y >= FloorSlope)
                moved.y += depth / touch.normal.y;
            else
                moved += touch.normal * depth;
            if (told.Add(*hit, touch.normal))
                onContact({*hit, touch.point + position, touch.normal}, position + moved);
        }
    }
    return position + moved;
}

Bounds ReachOf(const Capsule& capsule, Vec3 position, Vec3 displacement) {
    const Vec3 half = Vec3{capsule.radius, capsule.height * 0.5f, capsule.radius} + One * (capsule.skinWidth + 0.01f);
    const Bounds start{position + capsule.center - half, position + capsule.center + half};
    return start.With(Bounds{start.min + displacement, start.max + displacement});
}

}  // namespace Engine
