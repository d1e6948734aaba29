/*
 * Steps a test world's clock and checks how smoothed numbers reach their targets.
 */
#include "Foundation/Math/SmoothValues.h"

#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {
namespace {

TEST(SmoothInt, HandsOutAllOfItsWay) {
    TestWorld world;
    SmoothInt points;
    points.Duration = 0.5f;
    points.Target = 1000;

    int sum = 0, frames = 0;
    for (; points.Value != 1000 && frames < 1000; ++frames) {
        world.Step(1.0f / 60.0f);
        // Update returns this frame's gain, so the gains must add up to exactly 1000 despite
        // rounding.
        sum += points.Update();
    }

    EXPECT_EQ(sum, 1000);
    // Half a second at 60 frames a second is 30 frames.
    EXPECT_GT(frames, 30);
    EXPECT_EQ(points.Update(), 0);
}

TEST(SmoothFloat, ArrivesAtOnceWithoutDurationAndWaitsWhileTimeStandsStill) {
    TestWorld world;
    SmoothFloat value = 3.0f;
    value.Target = 8.0f;

    world.Step(0.0f);
    value.Update();
    EXPECT_FLOAT_EQ(value, 3.0f);
    world.Step(1.0f / 60.0f);
    value.Update();
    EXPECT_NEAR(value, 8.0f, 0.001f);
}

}  // namespace
}  // namespace QARVO::Dunrail
