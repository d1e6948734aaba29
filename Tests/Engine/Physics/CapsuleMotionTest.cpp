/*
 * Runs MoveCapsule through a table of moves and compares the end position and the contacts, in
 * order, with values worked out by hand. Each row holds obstacles, a start and a way, and the test
 * adds the floor itself. A second test climbs a ramp step by step and feeds each end position into
 * the next move.
 */
#include "Engine/Physics/CapsuleMotion.h"

#include <gtest/gtest.h>

#include <vector>

namespace Engine {
namespace {

Obstacle Box(Vec3 min, Vec3 max, float pitch = 0.0f) {
    return {{(min + max) * 0.5f, Quat::FromEuler({pitch, 0.0f, 0.0f}), (max - min) * 0.5f}};
}
const Obstacle Floor = Box({-30, -1, -100}, {30, 0, 1000});

struct Touch {
    Vec3 point, normal;
};
struct Move {
    const char* name;
    std::vector<Obstacle> obstacles;  // beside the floor, whose top is at 0
    Vec3 start, way;                  // feet
    Vec3 end;
    std::vector<Touch> contacts;
};

// ExpectNear skips a coordinate that equals this exactly, so it must stay a value that no real
// expectation uses.
constexpr float Any = -999.0f;  // a coordinate of a contact that nobody relies on
const Touch OnFloor{{Any, 0, Any}, Up};
const Vec3 Back{0, 0, -1}, Left{-1, 0, 0};
const Obstacle HighWall = Box({-30, 0, 50}, {30, 28, 60}), LowWall = Box({-30, 0, 50}, {30, 5, 60}),
               SideWall = Box({10, 0, 0}, {30, 28, 200});

// The capsule keeps radius plus skin, 1.5 + 0.1, from what it meets: a wall at z 50 stops it at
// 48.4, a side wall at x 10 at 8.4. A ceiling at 14 leaves the feet at 14 - 10 - 0.1 = 3.9. Wall
// contacts lie at the highest point touched: 0.1 + 10 - 1.5 = 8.6, or 5 where the wall ends there.
// In the corner the back wall comes first, after 3.4 of 20, the side wall after 8.4 of 20.
const Move moves[] = {
    {"Down onto the floor", {}, {0, 0.1f, 0}, {0, -0.00017f, 1.667f}, {0, 0.1f, 1.667f}, {OnFloor}},
    {"Level", {}, {0, 0.1f, 0}, {0, 0, 1.667f}, {0, 0.1f, 1.667f}, {}},
    {"Wall", {HighWall}, {0, 0.1f, 40}, {0, -0.001f, 20}, {0, 0.1f, 48.4f}, {OnFloor, {{Any, 8.6f, 50}, Back}}},
    {"Wall at any speed",
     {HighWall},
     {0, 0.1f, 40},
     {0, -0.001f, 500},
     {0, 0.1f, 48.4f},
     {OnFloor, {{Any, 8.6f, 50}, Back}}},
    {"Low wall", {LowWall}, {0, 0.1f, 40}, {0, -0.001f, 20}, {0, 0.1f, 48.4f}, {OnFloor, {{Any, 5, 50}, Back}}},
    {"Ceiling", {Box({-30, 14, 0}, {30, 16, 90})}, {0, 0.1f, 40}, {0, 5, 0}, {0, 3.9f, 40}, {{{Any, 14, Any}, -Up}}},
    {"Into a side wall",
     {SideWall},
     {0, 0.1f, 50},
     {10, -0.001f, 1.7f},
     {8.4f, 0.1f, 51.7f},
     {OnFloor, {{10, Any, Any}, Left}}},
    {"Along a side wall", {SideWall}, {8.4f, 0.1f, 50}, {0, -0.001f, 1.7f}, {8.4f, 0.1f, 51.7f}, {OnFloor}},
    {"Into a corner",
     {SideWall, Box({-30, 0, 60}, {30, 28, 70})},
     {0, 0.1f, 55},
     {20, -0.001f, 20},
     {8.4f, 0.1f, 58.4f},
     {OnFloor, {{Any, Any, 60}, Back}, {{10, Any, Any}, Left}}},
    {"Out from under a beam",
     {Box({-30, 6.5f, 35}, {30, 20, 45})},
     {0, 0.1f, 40},
     {0, -0.001f, 1.667f},
     {0, 0.1f, 41.667f},
     {OnFloor}},
};

void ExpectNear(Vec3 actual, Vec3 expected, const char* what) {
    for (int axis = 0; axis < 3; ++axis)
        if (expected[axis] != Any) {
            EXPECT_NEAR(actual[axis], expected[axis], 0.002f) << what << ", axis " << axis;
        }
}

// Also far out on the track, where a float has few digits left for the position.
TEST(CapsuleMotion, MeetsWhatStandsInItsWay) {
    const Capsule capsule{.height = 10, .radius = 1.5f, .skinWidth = 0.1f, .center = {0, 5, 0}};
    // Near 48000 neighbouring floats are about 0.0039 apart, so even the closest one may be off by
    // nearly the whole tolerance of 0.002.
    for (const float out : {0.0f, 48000.0f})
        for (const Move& move : moves) {
            SCOPED_TRACE(std::string(move.name) + " at " + std::to_string(out));
            const Vec3 away = Forward * out;
            std::vector<Obstacle> obstacles = move.obstacles;
            // The floor goes in last yet is expected first among the contacts: their order follows
            // the way, not the list.
            obstacles.push_back(Floor);
            for (Obstacle& obstacle : obstacles)
                obstacle.shape.center += away;
            std::vector<Touch> contacts;
            const Vec3 end =
                MoveCapsule(capsule, move.start + away, move.way, obstacles, [&](const CapsuleContact& contact, Vec3) {
                    contacts.push_back({contact.point - away, contact.normal});
                });

            ExpectNear(end - away, move.end, "end");
            // Stops here on a mismatch, because the loop below indexes both lists by the same
            // count.
            ASSERT_EQ(contacts.size(), move.contacts.size());
            for (std::size_t i = 0; i < contacts.size(); ++i) {
                ExpectNear(contacts[i].point, move.contacts[i].point, "point");
                ExpectNear(contacts[i].normal, move.contacts[i].normal, "normal");
            }
        }
}

TEST(CapsuleMotion, IsAsFastOnARampAsOnTheFlat) {
    const Capsule capsule{.height = 10, .radius = 1.5f, .skinWidth = 0.1f, .center = {0, 5, 0}};
    // A negative pitch lifts the far end, and cos 17° gives the normal's y of 0.956.
    const Obstacle ramp{{{0, 0, 0}, Quat::FromEuler({-17, 0, 0}), {30, 1, 500}}};
    Vec3 position{0, 1.2f, 0};
    for (int i = 0; i < 30; ++i)
        position =
            MoveCapsule(capsule, position, {0, -0.001f, 1.6667f}, {&ramp, 1},
                        [](const CapsuleContact& contact, Vec3) { EXPECT_NEAR(contact.normal.y, 0.956f, 0.001f); });

    // 30 steps of 1.6667 make 50 along z, as on flat ground. Merely sliding along the slope would
    // keep cos² 17°, about 0.91 of it, and end near 45.7. The climb is 50 * tan 17°, about 15.3.
    EXPECT_NEAR(position.z, 50.0f, 0.01f);
    EXPECT_GT(position.y, 15.0f);
}

}  // namespace
}  // namespace Engine
