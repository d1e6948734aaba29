/*
 * Runs the motor over small tracks built of boxes and compares what it reports, and when, with
 * what is expected. Most of it is a table of cases that one test plays at 60 frames a second, each
 * on a track of its own. The other tests cover ramps, the edge of the track, lane changes at low
 * speed and different frame rates. The times rest on a speed of about 100 units a second, so a
 * change of speed or gravity moves nearly all of them.
 */
#include "RunnerCore/Character/Motor/CharacterMotor.h"

#include "Tests/RunnerCore/TestTrack.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

using Engine::Vec3;
using testing::ElementsAre;

struct BoxPlace {
    Vec3 min, max;
};
// A case without a gesture leaves the time at -1, before the start, and the gesture at None.
struct Gesture {
    float when = -1.0f;  // seconds after the start
    GestureInputType what = GestureInputType::None;
};
struct RunCase {
    const char* name;
    std::vector<BoxPlace> boxes;
    Gesture gesture;
    float seconds;
    std::vector<Happening> happenings;  // from the first landing on; of a row of equal ones the first
    Vec3 end;                           // feet
};
// Marks an axis of the end that isn't checked. It is compared exactly, so use the constant itself.
constexpr float Any = -999.0f;

// Fills the right lane, whose middle is x = 20, and leaves the middle lane free.
const std::vector<BoxPlace> RightTrain{{{10, 0, 100}, {30, 28, 500}}};
using enum GestureInputType;

// Times are whole frames: a front at 300 is met in frame 179, 179 / 60 = 2.983, with his feet at
// 298.4. Feet rest 0.1 above what they stand on, hence 8.1 on a kerb of 8. A jump lasts 0.75 s,
// about 75 units, so a barrier at 300 is cleared from 2.45 as well as from 2.8. Behind a kerb's
// end a jump still works 0.083 s after the fall began, but not after 0.183 s.
const RunCase runs[] = {
    {"Jump", {}, {1.0f, Up}, 2.0f, {{"Jump", 1.0f}, {"Fall", 1.383f}, {"Land", 1.75f}}, {0, 0.1f, Any}},
    {"Change lane",
     {},
     {3.0f, Right},
     4.0f,
     {{"ToRight", 3.0f}, {"Fall", 3.117f}, {"LaneChangeEnd", 3.217f}, {"Land", 3.217f}},
     {20, 0.1f, Any}},
    {"Low kerb", {{{-30, 0, 300}, {30, 0.6f, 400}}}, {}, 3.5f, {}, {0, 0.7f, Any}},
    {"Kerb", {{{-30, 0, 300}, {30, 2, 400}}}, {}, 3.5f, {{"SteppedFrontal", 2.983f}}, {0, 2.1f, Any}},
    {"High kerb", {{{-30, 0, 300}, {30, 8, 400}}}, {}, 3.5f, {{"SteppedFrontal", 2.983f}}, {0, 8.1f, Any}},
    {"Kerb, jumped a little after its end",
     {{{-30, 0, 300}, {30, 8, 400}}},
     {4.1f, Up},
     4.2f,
     {{"SteppedFrontal", 2.983f}, {"Fall", 4.017f}, {"Jump", 4.1f}},
     {0, Any, Any}},
    {"Kerb, jumped too late",
     {{{-30, 0, 300}, {30, 8, 400}}},
     {4.2f, Up},
     4.25f,
     {{"SteppedFrontal", 2.983f}, {"Fall", 4.017f}},
     {0, Any, Any}},
    {"Barrier to jump", {{{-9, 0, 300}, {9, 9, 302}}}, {}, 3.5f, {{"HitFrontal", 2.983f}}, {0, 0.1f, 298.4f}},
    {"Barrier, jumped early",
     {{{-9, 0, 300}, {9, 9, 302}}},
     {2.45f, Up},
     3.5f,
     {{"Jump", 2.45f}, {"Fall", 2.833f}, {"Land", 3.2f}},
     {0, 0.1f, Any}},
    {"Barrier, jumped late",
     {{{-9, 0, 300}, {9, 9, 302}}},
     {2.8f, Up},
     3.8f,
     {{"Jump", 2.8f}, {"Fall", 3.183f}, {"Land", 3.55f}},
     {0, 0.1f, Any}},
    {"Barrier to roll under",
     {{{-9, 6.5f, 300}, {9, 15, 302}}},
     {},
     3.2f,
     {{"HeadFrontal", 2.983f}},
     {0, 0.1f, 298.4f}},
    {"Barrier, rolled under",
     {{{-9, 6.5f, 300}, {9, 15, 302}}},
     {2.8f, Down},
     3.6f,
     {{"Roll", 2.8f}, {"RollEnd", 3.517f}},
     {0, 0.1f, Any}},
    {"Train", {{{-10, 0, 300}, {10, 28, 500}}}, {}, 3.2f, {{"HitFrontal", 2.983f}}, {0, 0.1f, 298.4f}},
    {"Onto a roof",
     {{{-10, 0, 300}, {10, 14, 500}}},
     {2.65f, Up},
     3.8f,
     {{"Jump", 2.65f}, {"SteppedFrontal", 2.983f}, {"Land", 3.0f}},
     {0, 14.1f, Any}},
    {"Into a train's side",
     RightTrain,
     {3.0f, Right},
     4.0f,
     {{"ToRight", 3.0f}, {"SideRight", 3.067f}, {"Fall", 3.117f}, {"Land", 3.217f}, {"LaneChangeEnd", 3.3f}},
     {0, 0.1f, Any}},
    {"Into a train's near corner",
     {{{10, 0, 312}, {30, 28, 500}}},
     {3.0f, Right},
     4.0f,
     {{"ToRight", 3.0f},
      {"ToLeft", 3.1f},
      {"ClippedCornerLeft", 3.1f},
      {"Fall", 3.15f},
      {"Land", 3.217f},
      {"LaneChangeEnd", 3.25f}},
     {0, 0.1f, Any}},
    {"Into a train's far corner",
     {{{10, 0, 100}, {30, 28, 313}}},
     {3.0f, Right},
     4.0f,
     {{"ToRight", 3.0f}, {"SideCornerRight", 3.067f}, {"Fall", 3.117f}, {"LaneChangeEnd", 3.217f}, {"Land", 3.217f}},
     {20, 0.1f, Any}},
};

TEST(CharacterMotor, MeetsObstaclesAsPlayersExpect) {
    for (const RunCase& run : runs) {
        SCOPED_TRACE(run.name);
        TestTrack track;
        for (const BoxPlace& box : run.boxes)
            track.Box(box.min, box.max);

        // The gesture goes through the current state, as the state decides whether it is followed:
        // a jump that comes too late must leave no trace.
        track.Run(run.seconds, 60, run.gesture.when,
                  [&] { track.Runner->CurrentState()->ProcessInput(run.gesture.what); });

        // Erasing the first landing needs at least one entry.
        ASSERT_FALSE(track.Happenings.empty());
        track.Happenings.erase(track.Happenings.begin());
        const auto isRepeated = [](const Happening& a, const Happening& b) { return a.what == b.what; };
        // Only neighbours of the same name are merged, and the first keeps its time. A notice that
        // comes back after a different one stays in the list.
        track.Happenings.erase(std::unique(track.Happenings.begin(), track.Happenings.end(), isRepeated),
                               track.Happenings.end());
        EXPECT_EQ(track.Happenings, run.happenings);
        for (int axis = 0; axis < 3; ++axis)
            if (run.end[axis] != Any) {
                EXPECT_NEAR(track.Feet()[axis], run.end[axis], 0.02f) << "axis " << axis;
            }
    }
}

TEST(CharacterMotor, RunsUpARampAsFastAsEverAndFallsOffTheRoof) {
    TestTrack track;
    const float pitch = std::atan2(28.0f, 90.0f), length = std::hypot(28.0f, 90.0f);
    const Vec3 along{0, std::sin(pitch), std::cos(pitch)}, down{0, -std::cos(pitch), std::sin(pitch)};
    // The box is turned about its center, so that is placed half a length up the slope and half a
    // thickness below it. The upper face then runs from height 0 at z = 300 to height 28 at z =
    // 390, flush with the roof.
    const Vec3 center = Vec3{0, 0, 300} + along * (length / 2) + down * 14.0f, half{10, 14, length / 2};
    track.Box(center - half, center + half, "Environment", -pitch * Engine::ToDegrees).Object().SetTag("Ramp");
    track.Box({-10, 0, 390}, {10, 28, 500});

    track.Run(6.0f);

    track.Happenings.erase(track.Happenings.begin());
    // Neither the foot of the ramp nor the joint with the roof may give a notice; after the first
    // landing there is just the drop at the end.
    ASSERT_EQ(track.Happenings.size(), 2u);
    EXPECT_EQ(track.Happenings[0].what, "Fall");
    EXPECT_EQ(track.Happenings[1].what, "Land");
    EXPECT_NEAR(track.Happenings[1].when - track.Happenings[0].when, 0.53f, 0.02f);
    EXPECT_NEAR(track.Happenings[0].when, 4.93f, 0.1f);  // 500 units after the start
}

TEST(CharacterMotor, TellsTheEdgeOfTheTrackOnce) {
    TestTrack track;
    track.Run(2.0f, 60, 1.0f, [&] { track.Runner->ChangeLane(1); });
    track.Happenings.clear();

    // He is in the right lane already. Both calls are accepted although there is no lane to go to,
    // and the second adds no notice.
    EXPECT_TRUE(track.Runner->ChangeLane(1));
    EXPECT_TRUE(track.Runner->ChangeLane(1));

    EXPECT_THAT(track.Happenings, ElementsAre(Happening{"SideRight", 2.0f}));
}

TEST(CharacterMotor, ChangesLanesAsFastAsEverWhereItHardlyMovesForAFrame) {
    TestTrack track;
    track.Run(1.5f, 60, 1.0f, [&] {
        // For a moment he is at about an eighth of his usual speed. A lane change timed by that
        // would not be done in the half second that is left.
        track.Runner->Velocity.z = 12.0f;
        track.Runner->ChangeLane(1);
    });
    EXPECT_NEAR(track.Feet().x, 20.0f, 0.1f);
}

TEST(CharacterMotor, JumpsTheSameAtEveryFrameRate) {
    for (const int rate : {20, 30, 60, 144}) {
        SCOPED_TRACE(rate);
        TestTrack track;
        track.Run(2.0f, rate, 1.0f, [&] { track.Runner->Jump(); });

        ASSERT_EQ(track.Happenings.size(), 4u);
        // The list is Land, Jump, Fall, Land. The tolerances are smaller than a frame at 20 a
        // second, which is 0.05 s, so an error of a whole frame fails.
        EXPECT_NEAR(track.Happenings[2].when, 1.383f, 0.04f);
        EXPECT_NEAR(track.Happenings[3].when, 1.75f, 0.035f);
    }
}

TEST(CharacterMotor, RunsOverFlatGroundWithoutANotice) {
    for (const int rate : {20, 60, 144}) {
        TestTrack track;
        track.Run(6.0f, rate);

        // He lands in the very first frame, whatever its length, and nothing may follow.
        EXPECT_THAT(track.Happenings, ElementsAre(Happening{"Land", 1.0f / static_cast<float>(rate)}));
        EXPECT_GT(track.Feet().z, 590.0f);
    }
}

}  // namespace
}  // namespace QARVO::Dunrail
