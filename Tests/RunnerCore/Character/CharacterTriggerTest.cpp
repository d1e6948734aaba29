/*
 * Checks the triggers that notice the runner and the pads that throw, hold or send him on.
 * TriggerTrack puts them on the middle lane and counts entries and exits. At about 100 units a
 * second he reaches a trigger at z = 50 half a second after the start, and the short run times are
 * chosen around that moment.
 */
#include "RunnerCore/Character/Triggers/CharacterTrigger.h"

#include "RunnerCore/Character/Input/QarvoInput.h"
#include "RunnerCore/Character/Motor/SpecialStates.h"
#include "RunnerCore/Track/Pads/Pads.h"
#include "RunnerCore/Track/Pads/TeleportExitPad.h"
#include "Tests/RunnerCore/TestTrack.h"

namespace QARVO::Dunrail {
namespace {

struct TriggerTrack : TestTrack {
    /// One cell high and deep, on the middle lane.
    CharacterTrigger& Trigger(float z, TestWorld::Fields fields) {
        Engine::SceneObject& object = CreateObject("Trigger");
        // Stays inactive until fields and listeners are set, so that the trigger doesn't start
        // without them.
        object.SetActive(false);
        object.GetTransform().SetPosition({0, 0, z});
        auto& trigger = object.AddComponent<CharacterTrigger>();
        Fill(trigger, {{"_colliderType", CharacterTrigger::ColliderType::LowCell}});
        // Comes second, so that a caller's fields can replace the collider type given above.
        Fill(trigger, fields);
        trigger.OnCharacterEnter.Add({&trigger, [this](const auto&) { ++Entered; }});
        trigger.OnCharacterExit.Add({&trigger, [this](const auto&) { ++Left; }});
        object.SetActive(true);
        return trigger;
    }
    void LaunchPad(float z) {
        CharacterTrigger& trigger = Trigger(z, {});
        Engine::SceneObject& pad = CreateObject("Pad");
        pad.SetActive(false);
        pad.GetTransform().SetPosition({0, 0, z});
        Fill(pad.AddComponent<TapLaunchPad>(), {{"_trigger", Engine::Ref(trigger)}});
        pad.SetActive(true);
    }
    int Entered = 0, Left = 0;
};

TEST(CharacterTrigger, FiresOnceUntilItIsEnabledAgain) {
    TriggerTrack track;
    CharacterTrigger& trigger = track.Trigger(50, {});
    track.Run(1.0f);
    EXPECT_EQ(track.Entered, 1);
    EXPECT_EQ(track.Left, 1);

    // The count goes on from the first run. Sent back to the start, he passes once without effect,
    // and only after the trigger was switched off and on does it become 2.
    for (const bool isEnabledAgain : {false, true}) {
        if (isEnabledAgain) {
            trigger.SetEnabled(false);
            trigger.SetEnabled(true);
        }
        track.Runner->Teleport({});
        track.Run(1.0f);
        EXPECT_EQ(track.Entered, isEnabledAgain ? 2 : 1);
    }
}

TEST(CharacterTrigger, LetsHimGoWhenItIsHiddenAroundHim) {
    TriggerTrack track;
    CharacterTrigger& trigger = track.Trigger(50, {{"_forceComplete", true}});
    // Stops him at about 56, inside the trigger: he has entered and not yet left.
    track.Run(0.56f);
    EXPECT_EQ(track.Entered, 1);
    EXPECT_EQ(track.Left, 0);
    trigger.Object().SetActive(false);
    // Showing and hiding it once more must not report a second exit.
    trigger.Object().SetActive(true);
    trigger.Object().SetActive(false);
    EXPECT_EQ(track.Left, 1);
}

TEST(Pads, ThrowTheRunner) {
    TriggerTrack track;
    Engine::SceneObject& pad = track.Trigger(50, {}).Object();
    pad.AddComponent<JumpPad>();
    track.Run(1.2f);  // 10 high at 18 units a second, from half a cell behind the pad
    // Without the pad he would be at about 120 by now and on the ground.
    EXPECT_GT(track.Feet().y, 2.0f);
    EXPECT_LT(track.Feet().z, 80.0f);
}

TEST(Pads, HoldHimWhateverHeWasAboutToDo) {
    TriggerTrack track;
    track.LaunchPad(50);
    // The lane change begins at about 42 and isn't finished when he reaches the pad, which must
    // still bring him back to the middle.
    track.Run(0.6f, 60, 0.42f, [&] { track.Runner->ChangeLane(1); });
    track.Runner->Jump();  // he was told to in the air, before he landed here
    track.Run(1.0f);
    EXPECT_NEAR(track.Feet().x, 0.0f, 0.1f);
    // A whole second later he stands where the pad holds him: neither the lane change nor the jump
    // has freed him.
    EXPECT_NEAR(track.Feet().z, 55.6f, 0.1f);
}

TEST(Pads, SendHimOnInALane) {
    TriggerTrack track;
    track.LaunchPad(50);
    track.Run(0.55f, 60, 0.45f, [&] { track.Runner->ChangeLane(1); });
    // The tap must not be lost because it comes early: a tenth of a second later he is in the air,
    // and in the lane of the pad.
    QarvoInput::Instance()->OnSingleTap.Raise();  // before he stands in its middle
    track.Run(0.1f);
    EXPECT_FALSE(track.Runner->Grounded());
    EXPECT_NEAR(track.Feet().x, 0.0f, 0.1f);

    TriggerTrack tunnel;
    Engine::SceneObject& exit = tunnel.CreateObject("Exit");
    exit.GetTransform().SetPosition({0, 0, 500});
    // 0.08 s into a lane change that takes about 0.22 s, so he enters the tunnel between two
    // lanes.
    tunnel.Run(0.5f, 60, 0.42f, [&] { tunnel.Runner->ChangeLane(1); });
    // The exit is set on the state that SwitchState returns, before the next frame runs.
    tunnel.Runner->SwitchState<RunnerCore::Character::TeleportingState>().ExitPad =
        exit.AddComponent<TeleportExitPad>();
    tunnel.Run(1.0f);
    EXPECT_GT(tunnel.Feet().z, 500.0f);
    EXPECT_NEAR(tunnel.Feet().x, 0.0f, 0.1f);
}

TEST(Pads, LetGoOfWhomAFlightTakesAlong) {
    TriggerTrack track;
    track.LaunchPad(50);
    track.Run(1.5f);
    EXPECT_LT(track.Feet().z, 60.0f);

    track.Runner->Fly(60.0f, 3.0f, 200.0f, 0.5f);
    track.Run(0.5f);
    // He no longer belongs to the pad, so a tap in flight must not launch him from it.
    QarvoInput::Instance()->OnSingleTap.Raise();
    track.Run(0.5f);
    EXPECT_GT(track.Feet().y, 50.0f) << "the tap threw him out of it";

    track.Run(5.0f);
    EXPECT_TRUE(track.Runner->Grounded());
    // A runner still held would ignore this jump, as the one on the pad above does.
    track.Runner->Jump();
    track.Run(0.1f);
    EXPECT_FALSE(track.Runner->Grounded());
}

}  // namespace
}  // namespace QARVO::Dunrail
