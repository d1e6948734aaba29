/*
 * Drives a motor over a flat test track through flights and forced jumps, and checks where it is
 * at chosen moments. Each test first lets the runner settle on the ground, then forces a special
 * state and advances time. The results are read from his feet, his current state and the
 * happenings which the track records in order. The expected numbers follow from speed times
 * duration.
 */
#include "RunnerCore/Character/Motor/SpecialStates.h"

#include "RunnerCore/Character/Motor/MotorStates.h"
#include "Tests/RunnerCore/TestTrack.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

using Engine::Vec3;
using RunnerCore::Character::CustomJumpSettings;
using RunnerCore::Character::DeathState;
using RunnerCore::Character::FlyingState;
using RunnerCore::Character::RunningState;

std::vector<std::string> Names(const TestTrack& track) {
    std::vector<std::string> names;
    for (const Happening& each : track.Happenings)
        names.push_back(each.what);
    return names;
}

TEST(FlyingState, FliesOverEverythingAndComesDownAtItsEnd) {
    TestTrack track;
    track.Box({-30, 0, 150}, {30, 28, 160});
    track.Run(1.0f);
    // He runs about 100 units in the first second, and 2 s at 200 add 400, hence the landing near
    // 500. The box begins about 50 units ahead, which he reaches before the climb of 0.5 s is
    // over.
    track.Runner->Fly(100.0f, 2.0f, 200.0f, 0.5f);
    const float landing = track.Runner->LandingPoint();
    track.Run(1.0f);
    EXPECT_NEAR(track.Feet().y, 100.0f, 0.01f);
    EXPECT_NEAR(landing, 500.0f, 2.0f);
    EXPECT_TRUE(track.Runner->IsFlying());

    track.Run(3.0f);

    EXPECT_THAT(Names(track), testing::ElementsAre("Land", "Flight", "FlightEnd", "Fall", "Land"));
    EXPECT_TRUE(track.Runner->CurrentStateAs<RunningState>());
    EXPECT_FALSE(track.Runner->IsFlying());
}

TEST(FlyingState, AnExtendedFlightCountsFromWhereItBeganAlsoWhenTheWorldMoves) {
    TestTrack track;
    track.Run(1.0f);
    track.Runner->Fly(100.0f, 2.0f, 200.0f, 0.5f);
    const float start = track.Feet().z;
    track.Run(0.6f);
    track.Runner->WorldReposition(1000.0f);
    track.Runner->ExtendFlight(100.0f, 3.0f, 200.0f);
    // The new 3 s count from take-off: 3 * 200 = 600 beyond the start, less the shift of 1000.
    EXPECT_NEAR(track.Runner->LandingPoint(), start - 1000.0f + 600.0f, 0.01f);
    // This makes 2.8 s of flight, still short of 3; the next step makes 3.1.
    track.Run(2.2f);
    EXPECT_TRUE(track.Runner->IsFlying());
    track.Run(0.3f);
    EXPECT_FALSE(track.Runner->IsFlying());
}

TEST(FlyingState, WhateverTakesOverEndsTheFlight) {
    for (const bool isReset : {false, true}) {
        TestTrack track;
        track.Run(1.0f);
        track.Runner->Fly(100.0f, 5.0f, 200.0f, 1.0f);
        track.Run(0.1f);
        EXPECT_FALSE(track.Runner->ColliderEnable());
        // The cast gives both branches the type void, which the conditional operator needs.
        isReset ? track.Runner->ResetMotor(true) : (void)track.Runner->SwitchState<DeathState>();
        EXPECT_FALSE(track.Runner->IsFlying());
        EXPECT_TRUE(track.Runner->ColliderEnable());
        EXPECT_EQ(track.Runner->LandingPoint(), 0.0f);
        EXPECT_EQ(Names(track).back(), "FlightEnd");
    }
}

TEST(CustomJumpingState, FollowsItsCurveBelowCeilings) {
    for (const bool hasCeiling : {false, true}) {
        TestTrack track;
        if (hasCeiling)
            track.Box({-30, 40, 0}, {30, 50, 1000});
        track.Run(1.0f);
        CustomJumpSettings jump;
        jump.HeightCurve = Engine::Curve({{0, 0, 4, 4}, {0.5f, 1, 0, 0}, {1, 0, -4, -4}});
        jump.Speed = 200.0f;
        jump.Height = 60.0f;
        jump.Distance = 400.0f;
        // 400 units at 200 take 2 s, so the apex at half of the way comes after 1 s, when the
        // height is checked.
        jump.ApexTime = 0.5f;
        track.Runner->ForceCustomJump(track.Feet().z, track.Feet().y, jump, true);
        track.Run(1.0f);
        EXPECT_NEAR(track.Feet().y, hasCeiling ? 29.9f : 60.1f, 0.1f);
        track.Run(2.0f);
        EXPECT_TRUE(track.Runner->CurrentStateAs<RunningState>());
        EXPECT_EQ(track.Runner->JumpCount(), 0);
    }
}

TEST(DeterministicJumpingState, RunsUpToItsStartAndThenRises) {
    TestTrack track;
    track.Run(1.0f);
    const float pad = track.Feet().z + 20.0f;
    // The pad is 0.2 s away at speed 100, so after 0.15 s he still runs. After 0.75 s he has been
    // 0.55 s in the air, 55 units past the pad.
    track.Runner->ForceJumpTo(pad, 0.1f, 30.0f, 100.0f);
    track.Run(0.15f);
    EXPECT_NEAR(track.Feet().y, 0.1f, 0.05f);
    track.Run(0.6f);  // apex after 0.58 s
    EXPECT_NEAR(track.Feet().y, 30.0f, 1.0f);
    EXPECT_NEAR(track.Feet().z, pad + 55.0f, 3.0f);
    track.Run(1.0f);
    EXPECT_TRUE(track.Runner->CurrentStateAs<RunningState>());
}

}  // namespace
}  // namespace QARVO::Dunrail
