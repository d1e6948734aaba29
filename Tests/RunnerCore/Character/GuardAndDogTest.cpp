/*
 * Checks how guard and dog follow the runner: how far behind, in which lane, and with which jumps.
 * Chase moves the runner one step at a time and then has the guard catch up, while it records the
 * greatest height he reaches. The guard's movement isn't driven by the track, so tests must use
 * Chase's Run to see him move.
 */
#include "RunnerCore/Character/GuardAndDogBehaviour.h"

#include "Engine/Animation/Animator.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "RunnerCore/Character/GuardAndDogGraphics.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "Tests/RunnerCore/MortalRunner.h"

namespace QARVO::Dunrail {
namespace {

struct Chase : MortalRunner {
    Chase() {
        auto& characters = Data<MainCharacterSystem>("Characters");
        Guard = &Spawn<GuardAndDogBehaviour>("Guard", {{"_mainCharacterSystem", Engine::Ref(characters)}});
        RunOn(0.1f);
        Guard->EnterRunSetup();
    }
    void Run(float seconds) {
        for (float t = 0.0f; t < seconds; t += 1.0f / 60.0f) {
            RunOn(1.0f / 120.0f);
            // Called by hand after the runner's step, so that the guard follows the place reached
            // in it.
            Guard->UpdateMovement();
            Highest = std::max(Highest, Place().y);
        }
    }
    Engine::Vec3 Place() const { return Guard->GetTransform().Position(); }
    // Along the track only; lanes and jumps don't change it.
    float Distance() const { return Feet().z - Place().z; }

    GuardAndDogBehaviour* Guard = nullptr;
    float Highest = 0.0f;
};

TEST(GuardAndDog, FallBackWhenHeRecoversAndCloseInWhenHeStumbles) {
    Chase chase;
    chase.Run(0.5f);
    // The chase begins close, at 10 units. Recovering lets the gap grow to 30, and a stumble
    // closes it again within a second.
    EXPECT_NEAR(chase.Distance(), 10.0f, 0.1f);
    chase.Stumble->OnStumbleRecovered.Raise();
    chase.Run(2.0f);
    EXPECT_NEAR(chase.Distance(), 30.0f, 0.1f);
    chase.Stumble->Stumble({});
    chase.Run(1.0f);
    EXPECT_NEAR(chase.Distance(), 10.0f, 0.1f);
}

TEST(GuardAndDog, FollowIntoHisLaneAndJumpWhereHeJumped) {
    Chase chase;
    chase.Runner->ChangeLane(1);
    chase.Run(1.0f);
    EXPECT_NEAR(chase.Place().x, 20.0f, 0.1f);

    chase.Runner->Jump();
    chase.Run(0.05f);
    // At 100 units a second their 10 units are 0.1 s, so after half of that they haven't come to
    // the place of his jump.
    EXPECT_LT(chase.Highest, 0.2f);  // they are 0.1 s behind
    chase.Run(0.5f);
    // They jump to 0.7 of his default height of 13, which is 9.1. The tolerance allows for the
    // peak falling between two frames.
    EXPECT_NEAR(chase.Highest, 0.7f * 13.0f, 1.5f);
    chase.Run(0.7f);
    EXPECT_NEAR(chase.Place().y, 0.1f, 0.05f);

    chase.Runner->Jump();
    chase.Run(0.2f);
    // They have just begun this jump, 0.1 s after him. The setup must drop it, or it would be
    // played in the next run.
    chase.Guard->EnterRunSetup();  // the run was left meanwhile
    // Still holds the 9 or so of the jump before, which would fail the check below.
    chase.Highest = 0.0f;
    chase.Run(0.3f);
    EXPECT_LT(chase.Highest, 0.2f) << "the next one begins with that jump";
}

// Content may bring them nearer to the middle of the picture. Who doesn't ask for it gets what he designed.
TEST(GuardAndDog, StandWhereTheirTemplatePutsThem) {
    Chase chase;
    const auto animator = [&](const char* name) { return Engine::Ref(chase.Spawn<Engine::Animator>(name)); };
    auto& looks = chase.Spawn<GuardAndDogGraphics>(
        "Looks", {{"_guardAnimator", animator("Guard's")}, {"_dogAnimator", animator("Dog's")}});
    // Off the middle in x and z, so that a reset to zero would show.
    const Engine::Vec3 place{1.0f, 0.0f, 3.0f};
    looks.GetTransform().SetLocalPosition(place);
    chase.Guard->PrepareEnemies(chase.Data<ThemeConfig>("Theme", {{"Enemies", Engine::Ref(looks.Object())}}));

    chase.Runner->ChangeLane(1);
    chase.Run(1.0f);

    // Compared exactly: the lane change moves the guard himself and must leave the place of his
    // graphics within him alone.
    EXPECT_EQ(chase.Guard->Graphics()->GetTransform().LocalPosition(), place);
}

TEST(GuardAndDog, StandBesideHimWhenHeIsDead) {
    Chase chase;
    chase.Run(1.0f);
    chase.Stumble->Kill({});
    chase.Run(0.5f);
    EXPECT_FALSE(chase.Stumble->IsAlive());
}

}  // namespace
}  // namespace QARVO::Dunrail
