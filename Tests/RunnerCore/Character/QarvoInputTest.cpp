/*
 * Checks how fingers and keys become gestures, and how long the controller keeps a gesture the
 * runner can't follow yet. The fixture feeds touches and keys into a world, steps it and collects
 * what QarvoInput raises. The last two tests raise gestures directly on a running track instead.
 * Since swipes are measured through the camera, screen size and field of view belong to the
 * expected numbers.
 */
#include "RunnerCore/Character/Input/QarvoInput.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/Input/Input.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Screen.h"
#include "Presentation/Camera/CameraController.h"
#include "RunnerCore/Character/Input/CharacterInputController.h"
#include "Tests/RunnerCore/TestTrack.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

using enum GestureInputType;
using Engine::TouchPhase;
using Engine::Vec2;
using testing::ElementsAre;

struct QarvoInputTest : testing::Test {
    QarvoInputTest() {
        // At 70 degrees the view is 4 * tan(35°) = 2.80 units high at a distance of 2. Over 1920
        // pixels that makes 685.5 a unit, so another height or angle would shift the limit between
        // 68 and 69 pixels tested below.
        Engine::Screen::SetSize({1080, 1920});
        auto& camera = world.Spawn<Engine::Camera>("Camera", {{"fieldOfView", 70.0f}});
        world.Spawn<CameraController>("CameraController", {{"_camera", Engine::Ref(camera)}});
        QarvoInput::Instance()->OnGestureInput.Add(
            {&gestures, [this](GestureInputType each) { gestures.push_back(each); }});
    }
    // The screen's size is static and would otherwise stay for the tests after this one.
    ~QarvoInputTest() override { Engine::Screen::SetSize({540, 960}); }

    void Finger(int id, TouchPhase phase, Vec2 pixels) { world.Part<Engine::Input>().Finger(id, phase, pixels); }
    void Step(float seconds = 1.0f / 60.0f) { world.Step(seconds); }
    // Takes two frames, 1/30 s, which adds to the pauses between taps.
    void Tap() {
        Finger(0, TouchPhase::Began, {300, 300});
        Finger(0, TouchPhase::Ended, {300, 300});
        Step();
        Step();
    }
    // Empties the list, so each check sees just what came since the last one.
    std::vector<GestureInputType> Taken() { return std::exchange(gestures, {}); }

    TestWorld world;
    std::vector<GestureInputType> gestures;
};

TEST_F(QarvoInputTest, TellsTheDirectionAsSoonAsTheFingerHasComeFarEnough) {
    // On a plane 2 units before this camera 0.1 units are 68.6 pixels.
    struct Case {
        Vec2 way;
        std::vector<GestureInputType> gestures;
    };
    // 69 pixels are enough and 68 are not. The longer axis decides, and at equal length the
    // vertical one: {80, 79} is Right, {80, 80} is Up.
    const Case cases[] = {{{0, 69}, {Up}},     {{0, 68}, {}},    {{0, -80}, {Down}},   {{-80, 10}, {Left}},
                          {{80, 79}, {Right}}, {{80, 80}, {Up}}, {{-80, -80}, {Down}}, {{200, -10}, {Right}}};
    for (const Case& each : cases) {
        Finger(0, TouchPhase::Began, {500, 900});
        Step();
        Finger(0, TouchPhase::Moved, Vec2{500, 900} + each.way);
        Step();
        EXPECT_EQ(Taken(), each.gestures) << each.way.x << ", " << each.way.y;
        Finger(0, TouchPhase::Canceled, {});
        Step();
        // Throws away whatever the lifted finger may have raised, so that it doesn't count for the
        // next case.
        Taken();
    }
}

TEST_F(QarvoInputTest, ASwipeIsNoTapAndTheSecondFingerIsIgnored) {
    Finger(0, TouchPhase::Began, {500, 900});
    Finger(1, TouchPhase::Began, {500, 500});
    Step();
    // 400 pixels would be a clear swipe up if this were the first finger.
    Finger(1, TouchPhase::Moved, {500, 900});
    Step();
    EXPECT_THAT(Taken(), ElementsAre());
    Finger(0, TouchPhase::Moved, {300, 900});
    Finger(0, TouchPhase::Ended, {300, 900});
    Step();
    Step();
    EXPECT_THAT(Taken(), ElementsAre(Left));
}

TEST_F(QarvoInputTest, AFingerThatRestsOnTheScreenKeepsNoOtherOut) {
    for (const bool hasSwiped : {false, true}) {
        Finger(0, TouchPhase::Began, {500, 900});
        Step();
        // Once the finger just rests, once it has made a swipe of 300 pixels and stays down. In
        // both cases the next finger must be heard.
        const float height = hasSwiped ? 1200.0f : 900.0f;
        Finger(0, TouchPhase::Moved, {500, height});
        Step(0.5f);
        Taken();

        // One pixel is far below a swipe and must not make the old finger the leading one again.
        Finger(0, TouchPhase::Moved, {501, height});  // it trembles
        Finger(1, TouchPhase::Began, {800, 900});
        Step();
        Finger(0, TouchPhase::Moved, {500, height});
        Finger(1, TouchPhase::Moved, {600, 900});
        Step();
        EXPECT_THAT(Taken(), ElementsAre(Left)) << hasSwiped;
        world.Part<Engine::Input>().CancelFingers();
        Step();
    }
}

TEST_F(QarvoInputTest, OnlyEverySecondQuickTapIsADoubleOne) {
    Step(1.0f);
    Tap();
    EXPECT_THAT(Taken(), ElementsAre(SingleTap, DelayedSingleTap));
    Step(0.15f);
    Tap();
    EXPECT_THAT(Taken(), ElementsAre(SingleTap, DoubleTap));
    Step(0.15f);
    Tap();
    // The third tap doesn't pair with the second, which is used up. It isn't reported as a delayed
    // one either, as it follows a double tap so soon.
    EXPECT_THAT(Taken(), ElementsAre(SingleTap));
    Step(0.15f);
    Tap();
    EXPECT_THAT(Taken(), ElementsAre(SingleTap, DoubleTap));
}

TEST_F(QarvoInputTest, WhatAnswersATapTakesTheQuickOnesAfterItToo) {
    int answers = 0;
    QarvoInput::Instance()->OnSingleTap.Add({&answers, [&] {
                                                 // Takes the first tap only. The two quick ones after
                                                 // it still give SingleTap, but neither
                                                 // DelayedSingleTap nor DoubleTap.
                                                 if (answers++ == 0)
                                                     QarvoInput::Instance()->TakeTap();
                                             }});
    Step(1.0f);
    for (int i = 0; i < 3; ++i) {
        Tap();
        EXPECT_THAT(Taken(), ElementsAre(SingleTap));
        Step(0.15f);
    }
    // With the 0.15 s from the loop this is pause enough to end the row, and taps pair up as usual
    // again.
    Step(0.5f);
    Tap();
    Tap();
    EXPECT_THAT(Taken(), ElementsAre(SingleTap, DelayedSingleTap, SingleTap, DoubleTap));
}

TEST_F(QarvoInputTest, AFingerThatNobodySawLiftedDoesNotBlockTheKeys) {
    Finger(0, TouchPhase::Began, {500, 900});
    Step();
    Finger(1, TouchPhase::Began, {500, 900});
    // The second finger is gone before a frame has seen it, the first one after. Neither may leave
    // something behind that keeps the key from counting.
    world.Part<Engine::Input>().CancelFingers();
    world.Run(0.1f);
    world.Part<Engine::Input>().Press(Engine::Key::Left);
    world.Run(0.1f);
    EXPECT_THAT(Taken(), ElementsAre(Left));
}

TEST_F(QarvoInputTest, AHeldKeyIsPressedOnce) {
    world.Part<Engine::Input>().Press(Engine::Key::Left);
    world.Run(0.1f);
    for (int repeat = 0; repeat < 3; ++repeat) {
        world.Part<Engine::Input>().Repeat(Engine::Key::Left);
        Step();
        // A repeat by the system is no new press, so the list below still holds a single Left.
        EXPECT_FALSE(Engine::Input::WentDown(Engine::Key::Left));
    }
    EXPECT_THAT(Taken(), ElementsAre(Left));
}

TEST_F(QarvoInputTest, KeysPressedTogetherAllCount) {
    Step(1.0f);
    for (const auto key : {Engine::Key::Left, Engine::Key::Up, Engine::Key::Space})
        world.Part<Engine::Input>().Press(key);
    for (int i = 0; i < 10; ++i)
        Step();
    // One press of Space stands for two quick taps, hence the four entries after Up. Ten frames
    // leave time for all of them.
    EXPECT_THAT(Taken(), ElementsAre(Left, Up, SingleTap, DelayedSingleTap, SingleTap, DoubleTap));
}

/// A gesture that the runner can't follow at once.
TEST(CharacterInputController, KeepsAGestureForHalfASecond) {
    struct Case {
        float when;  // of the jump's gesture, seconds after the start; he lands from a first one at 1.75
        int jumps;
    };
    // He lands at 1.75. The gesture at 1.1 is 0.65 s old by then and forgotten, the one at 1.4 is
    // 0.35 s old and makes him jump again.
    for (const Case& each : {Case{1.1f, 1}, Case{1.4f, 2}}) {
        TestTrack track;
        auto& input = track.Runner->Object().AddComponent<CharacterInputController>();
        TestWorld::Fill(input, {{"_motor", Engine::Ref(*track.Runner)}});
        // One gesture per frame for two thirds of a second. If those already answered were kept,
        // they would stand in the way of the jumps.
        for (int tap = 0; tap < 40; ++tap) {  // what was done at once doesn't count
            QarvoInput::Instance()->OnGestureInput.Raise(DoubleTap);
            track.Run(1.0f / 60.0f);
        }
        // Times count from the start of the track, not of this call: the loop has used up 0.67 s,
        // so the first jump at 1.0 falls into this stretch.
        track.Run(0.4f, 60, 1.0f, [] { QarvoInput::Instance()->OnGestureInput.Raise(Up); });
        track.Run(1.0f, 60, each.when, [] { QarvoInput::Instance()->OnGestureInput.Raise(Up); });

        EXPECT_EQ(std::count_if(track.Happenings.begin(), track.Happenings.end(),
                                [](const Happening& happening) { return happening.what == "Jump"; }),
                  each.jumps);
    }
}

TEST(CharacterInputController, HearsNoGestureOfAPause) {
    TestTrack track;
    auto& paused = track.Data<Common::BoolVariable>("Paused");
    auto& input = track.Runner->Object().AddComponent<CharacterInputController>();
    TestWorld::Fill(input, {{"_motor", Engine::Ref(*track.Runner)}, {"_runPaused", Engine::Ref(paused)}});
    // The paused round goes first, as the jump of the other one leaves him in the air.
    for (const bool isPaused : {true, false}) {
        paused.SetValue(isPaused);
        QarvoInput::Instance()->OnGestureInput.Raise(Up);
        // The pause ends before a frame has run, so a gesture that was merely put off would make
        // him jump now.
        paused.SetValue(false);
        track.Run(0.4f);
        // A jump lasts 0.75 s, so after 0.4 s he is still in the air if the gesture was heard.
        EXPECT_EQ(track.Runner->Grounded(), isPaused);
    }
}

}  // namespace
}  // namespace QARVO::Dunrail
