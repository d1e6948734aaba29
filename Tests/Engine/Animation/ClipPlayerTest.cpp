/*
 * Checks the clip player by the height its clip gives to an object. The clip rises evenly, so the
 * height is the part of it that has been played. Each test gives the player a clip, plays it,
 * steps the world and reads the height or the state's time.
 */
#include "Engine/Animation/ClipPlayer.h"

#include "Engine/World.h"
#include "Tests/ErrorLog.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

struct ClipPlayerTest : testing::Test {
    /// Lifts its object from 0 to 1 over its length.
    Ref<AnimationClip> Clip(std::string name, float length, bool loops) {
        auto& clip = world.CreateData<AnimationClip>(std::move(name));
        ClipData data;
        data.length = length;
        // One frame is as long as the clip, which puts the two keys at its start and its end: 0.5
        // s makes a rate of 2.
        data.frameRate = 1.0f / length;
        data.loops = loops;
        data.tracks.push_back({"", {{}, Up}, {}, {}});
        clip.SetData(std::move(data));
        return clip;
    }
    void Run(float seconds) {
        for (int i = 0; i < static_cast<int>(seconds * 60.0f + 0.5f); ++i)
            world.Step(1.0f / 60.0f);
    }

    ErrorLog errors;
    World world;
};

TEST_F(ClipPlayerTest, AClipEndsOnItsLastPoseAndCanBePlayedAgain) {
    ClipPlayer& player = CreateObject("Gate").AddComponent<ClipPlayer>();
    player.Add(Clip("Open", 0.5f, false), "Open");
    player.Play("Nonsense");
    EXPECT_FALSE(player.IsPlaying());

    player.Play("Open");
    Run(0.25f);
    EXPECT_NEAR(player.GetTransform().LocalPosition().y, 0.5f, 0.02f);
    // Runs 0.25 s past the end; the exact 1 below shows that the last pose is held.
    Run(0.5f);
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_EQ(player.GetTransform().LocalPosition().y, 1.0f);

    player.Play();
    Run(0.1f);
    // 0.1 s of a 0.5 s clip is a fifth, so it began again from 0.
    EXPECT_NEAR(player.GetTransform().LocalPosition().y, 0.2f, 0.05f);
}

TEST_F(ClipPlayerTest, TheTimeOfALoopKeepsGrowingAndCanBeSet) {
    ClipPlayer& player = CreateObject("Flag").AddComponent<ClipPlayer>();
    player.SetClip(Clip("Wave", 1.0f, true));
    player.Play();
    Run(2.5f);
    ASSERT_TRUE(player.FindState("Wave"));
    EXPECT_NEAR(player.FindState("Wave")->time, 2.5f, 0.02f);

    player.FindState("Wave")->time = 0.75f;
    Run(1.0f / 60.0f);
    EXPECT_NEAR(player.GetTransform().LocalPosition().y, 0.75f, 0.03f);
    EXPECT_FALSE(player.FindState("Unknown"));

    player.FindState("Wave")->time = 600'000.0;  // after a week
    world.Step(1.0f / 144.0f);
    // 600,000 whole loops are over, which leaves one frame of 1/144. A time kept as a float would
    // lose it.
    EXPECT_NEAR(player.GetTransform().LocalPosition().y, 1.0f / 144.0f, 1e-5f);
}

}  // namespace
}  // namespace Engine
