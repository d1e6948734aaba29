/*
 * Checks that tweens move a target over time, end exactly on their goal and report their end only
 * when they should. Each test starts tweens on the fixture's one target, advances the world in
 * steps of a hundredth of a second and compares the x position and the count of finished tweens.
 * Callbacks add to that count, so it also shows that nothing was reported after a kill or a
 * destroyed target.
 */
#include "Engine/Tween.h"

#include "Engine/World.h"
#include "Tests/ErrorLog.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

struct TweenTest : testing::Test {
    void Run(float seconds) {
        // Adding a half before the cut rounds to the nearest step: 0.11 seconds give 11 steps even
        // if the product falls just below 11.
        for (int i = 0; i < static_cast<int>(seconds * 100.0f + 0.5f); ++i)
            world.Step(0.01f);
    }
    Tween Slide(float to, float seconds, TweenOptions options = {}) {
        return TweenLocalPosition(target, {to, 0, 0}, seconds, std::move(options));
    }
    float X() const { return target.LocalPosition().x; }

    ErrorLog errors;
    // Members are made in the order of declaration, so the world exists before the target is
    // created.
    World world;
    Transform& target = CreateObject("target").GetTransform();
    int done = 0;
};

TEST_F(TweenTest, EndsExactlyAndMayStartTheNext) {
    TweenOptions options;
    options.onDone = [&] {
        ++done;
        // This slide has default options and so no callback, which keeps the count at one.
        Slide(0.0f, 0.1f);
    };
    Slide(5.0f, 0.1f, options);
    Run(0.11f);
    EXPECT_EQ(X(), 5.0f);
    EXPECT_EQ(done, 1);
    Run(0.2f);
    EXPECT_EQ(X(), 0.0f);
}

TEST_F(TweenTest, KilledInTheMiddleItStaysThereAndSaysNothing) {
    TweenOptions options;
    options.ease = Ease::Linear;
    options.onDone = [&] { ++done; };
    Tween tween = Slide(10.0f, 1.0f, options);
    Run(0.5f);
    // The second of pause adds nothing: half a second of 10 units per second gives about 5, and
    // the step after Resume adds 0.1.
    tween.Pause();
    Run(1.0f);
    tween.Resume();
    Run(0.01f);
    tween.Kill();
    tween.Kill();
    Run(1.0f);
    EXPECT_NEAR(X(), 5.0f, 0.2f);
    EXPECT_EQ(done, 0);
    EXPECT_FALSE(tween.IsPlaying());
}

TEST_F(TweenTest, TwoLoopsBackAndForthEndWhereTheyBegan) {
    TweenOptions options;
    // A loop is one way, not there and back: 0.1 seconds lead up to 3 and the next 0.1 back to 0.
    options.loops = 2;
    options.backAndForth = true;
    Slide(3.0f, 0.1f, options);
    Run(0.1f);
    EXPECT_GT(X(), 2.5f);
    Run(0.12f);
    EXPECT_EQ(X(), 0.0f);
}

TEST_F(TweenTest, AnEndlessOneMovesAsSmoothlyAfterAWeek) {
    Slide(7.0f, 7.0f, {.ease = Ease::Linear, .loops = -1});
    Run(0.01f);
    // One step of 0.06 at this scale is about 600,000 seconds, where neighbouring floats lie
    // 0.0625 apart. A clock kept in a float would swallow the 1/144 of the next frame.
    Time::SetScale(1e7f);
    world.Step(0.06f);
    Time::SetScale(1.0f);
    const float before = X();
    world.Step(1.0f / 144.0f);
    EXPECT_NEAR(X() - before, 1.0f / 144.0f, 1e-4f);
}

TEST_F(TweenTest, OddLengthsEndInTheNextFrame) {
    // Each round goes one unit further from where the last one ended, so four finished slides give
    // 4.
    for (const float seconds : {0.0f, -1.0f, INFINITY, NAN}) {
        TweenOptions options;
        options.onDone = [&] { ++done; };
        Slide(X() + 1.0f, seconds, options);
        Run(0.02f);
    }
    EXPECT_EQ(done, 4);
    EXPECT_EQ(X(), 4.0f);
}

TEST_F(TweenTest, EndsSilentlyWithItsTarget) {
    TweenOptions options;
    options.onDone = [&] { ++done; };
    const Tween tween = Slide(1.0f, 0.1f, options);
    Destroy(target.Object());
    Run(0.5f);
    EXPECT_EQ(done, 0);
    EXPECT_FALSE(tween.IsPlaying());
}

TEST_F(TweenTest, ASequenceTakesItsStepsInOrder) {
    // The slides are made by functions, so the second starts only once the first is over. The
    // first waits 0.1 and takes 0.1, so after 0.25 seconds just one step is done.
    Tween sequence = TweenSequence(target, {{0.1f, [&] { return Slide(1.0f, 0.1f); }, [&] { ++done; }},
                                            {0.0f, [&] { return Slide(7.0f, 0.1f); }, [&] { ++done; }}});
    Run(0.05f);
    EXPECT_EQ(X(), 0.0f);
    Run(0.2f);
    EXPECT_EQ(done, 1);
    Run(0.2f);
    EXPECT_EQ(done, 2);
    EXPECT_EQ(X(), 7.0f);
    EXPECT_FALSE(sequence.IsPlaying());

    // The group reports once, after its longest member: not yet at 0.2 seconds, but at 0.4.
    TweenGroup({Slide(0.0f, 0.1f), Slide(0.0f, 0.3f)}, [&] { ++done; });
    Run(0.2f);
    EXPECT_EQ(done, 2);
    Run(0.2f);
    EXPECT_EQ(done, 3);
}

TEST_F(TweenTest, AShakeComesToRestWhereItBegan) {
    TweenShake(
        target, [&] { return target.LocalPosition(); }, [&](Vec3 position) { target.SetLocalPosition(position); }, 0.5f,
        {1, 1, 0});
    float farthest = 0.0f;
    for (int i = 0; i < 60; ++i) {
        world.Step(0.01f);
        farthest = std::max(farthest, Length(target.LocalPosition()));
    }
    EXPECT_GT(farthest, 0.3f);
    EXPECT_EQ(target.LocalPosition(), Vec3{});
}

}  // namespace
}  // namespace Engine
