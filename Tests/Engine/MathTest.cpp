/*
 * Checks the vector, rotation, matrix, number and colour helpers against results worked out by
 * hand. Rotations are judged by where they send a known axis, so two quaternions that turn alike
 * both pass. The tests share only ExpectNear, which allows a distance of 1e-4.
 */
#include "Engine/Math.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

void ExpectNear(Vec3 actual, Vec3 expected) {
    EXPECT_LT(Distance(actual, expected), 1e-4f) << actual.x << ", " << actual.y << ", " << actual.z;
}

TEST(Math, RotationsTurnAsTheTrackNeeds) {
    ExpectNear(Quat::AboutAxis(Right, 30.0f) * Forward, {0.0f, -0.5f, std::sqrt(0.75f)});
    ExpectNear(Quat::AboutAxis(Up, 30.0f) * Forward, {0.5f, 0.0f, std::sqrt(0.75f)});
    // Turning about z takes Right to Up, which the 180 degrees about y then leave alone. With y
    // first the result would be -Up.
    ExpectNear(Quat::FromEuler({0.0f, 180.0f, 90.0f}) * Right, Up);  // z first
    // Angles may come back different, and q and -q are the same turn, so the absolute dot product
    // is compared. A pitch of 90 is the case where yaw and roll fall together.
    for (const Vec3 angles : {Vec3{20, 200, 310}, Vec3{350, 10, 45}, Vec3{90, 30, 0}, Vec3{0, 0, 180}})
        EXPECT_TRUE(std::abs(Dot(Quat::FromEuler(Quat::FromEuler(angles).ToEuler()), Quat::FromEuler(angles))) >
                    0.99999f);
    ExpectNear(LookRotation({3.0f, -2.0f, -1.0f}) * Forward, Normalized(Vec3{3.0f, -2.0f, -1.0f}));
    ExpectNear(LookRotation(Up) * Forward, Up);
    EXPECT_EQ(LookRotation({}), Quat());
}

TEST(Math, AMatrixAndItsInverseLeadBack) {
    const Mat4 placed = Mat4::Placed({1, 2, 3}, Quat::FromEuler({10, 20, 30}), {2, 3, 4});
    ExpectNear(placed.Inverse().Point(placed.Point({5, 6, 7})), {5, 6, 7});
    ExpectNear((placed * placed).Point({1, 1, 1}), placed.Point(placed.Point({1, 1, 1})));
}

TEST(Math, NumbersRoundAndWrapAsTheRulesSay) {
    EXPECT_EQ(Nearest(1.5f), 2.0f);
    // Halves go to the even neighbour: 1.5 to 2, but 0.5 to 0.
    EXPECT_EQ(Nearest(0.5f), 0.0f);
    EXPECT_EQ(FloorToInt(-0.5f), -1);
    EXPECT_EQ(FloorToInt(1e20f), 2147483647);
    EXPECT_EQ(FloorToInt(NAN), 0);
    EXPECT_FLOAT_EQ(Repeat(-1.0f, 3.0f), 2.0f);
    EXPECT_FLOAT_EQ(PingPong(4.0f, 3.0f), 2.0f);
    EXPECT_FLOAT_EQ(DeltaAngle(350.0f, 10.0f), 20.0f);
    EXPECT_FLOAT_EQ(InverseLerp(2.0f, 2.0f, 5.0f), 0.0f);
}

TEST(Math, ASmoothedValueArrivesAndNeverOvershoots) {
    float value = 0.0f, velocity = 0.0f;
    EXPECT_EQ(SmoothDamp(value, 10.0f, velocity, 0.3f, 0.0f), 0.0f);
    for (int i = 0; i < 300; ++i) {
        // The velocity carries over from call to call; 300 steps make five seconds.
        const float next = SmoothDamp(value, 10.0f, velocity, 0.3f, 1.0f / 60.0f);
        EXPECT_GE(next, value);
        EXPECT_LE(next, 10.0f);
        value = next;
    }
    EXPECT_NEAR(value, 10.0f, 0.001f);
}

TEST(Math, ColoursAreReadOrRefused) {
    EXPECT_EQ(ParseHtmlColor("#f00"), (Color{1, 0, 0, 1}));
    EXPECT_EQ(ParseHtmlColor("#00FF0000"), (Color{0, 1, 0, 0}));
    EXPECT_EQ(ParseHtmlColor("Blue"), (Color{0, 0, 1, 1}));
    for (const char* wrong : {"", "#", "#12345", "#GG0000", "blurple", "blu"})
        EXPECT_FALSE(ParseHtmlColor(wrong)) << wrong;
}

}  // namespace
}  // namespace Engine
