/*
 * Checks when a hit makes the runner stumble, when it kills him and what protects him.
 * MortalRunner supplies the track, a counter of stumbles and the raised events; the tests steer
 * him into edges and boxes, or call Stumble and Kill directly. The rule behind most of them is
 * that one thing hurts once, while a second hit during a stumble is deadly.
 */
#include "RunnerCore/Character/Entities/EntityType.h"
#include "RunnerCore/Track/Entities/DunrailEntity.h"
#include "Tests/RunnerCore/MortalRunner.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

using testing::ElementsAre;

TEST(CharacterStumble, ASecondHitSoonAfterTheFirstKills) {
    MortalRunner track;
    track.RunOn(1.0f);
    track.Runner->ChangeLane(1);
    track.RunOn(0.5f);
    track.Runner->ChangeLane(1);  // off the track
    track.RunOn(3.0f);
    EXPECT_EQ(track.Stumbles, 1);

    // From the right lane it takes two changes to reach the left one; the third leads off the
    // track. That is 4 seconds after the first hit, which still counts as soon.
    track.Runner->ChangeLane(-1);
    track.RunOn(0.5f);
    track.Runner->ChangeLane(-1);
    track.RunOn(0.5f);
    track.Runner->ChangeLane(-1);
    // The call itself doesn't kill him; that happens within the next quarter of a second.
    EXPECT_TRUE(track.Stumble->IsAlive());
    track.RunOn(0.25f);

    EXPECT_FALSE(track.Stumble->IsAlive());
    EXPECT_TRUE(track.Stumble->LastDeathCause.WasStumbling);
    EXPECT_EQ(track.Raised("StumbledTwice"), 1);
    EXPECT_EQ(track.Raised("Died"), 1);
}

TEST(CharacterStumble, GrazingOneThingCountsOnce) {
    // He starts to the side at about z = 200 and touches the wagons a little later. The joints lie
    // around that place, so that he may touch both colliders in one graze.
    for (const float joint : {206.0f, 210.0f, 213.0f, 216.0f}) {
        MortalRunner track;
        track.Box({10, 0, 100}, {30, 28, joint});
        track.Box({10, 0, joint}, {30, 28, 400});  // the next wagon
        track.RunOn(2.0f);
        track.Runner->ChangeLane(1);
        track.RunOn(1.0f);

        EXPECT_EQ(track.Stumbles, 1) << joint;
        EXPECT_TRUE(track.Stumble->IsAlive());
        EXPECT_NEAR(track.Feet().x, 0.0f, 0.1f) << "he runs on in his lane";
    }
}

TEST(CharacterStumble, ATrainAndWhatStandsBesideItHurtTwice) {
    MortalRunner track;
    track.Box({10, 0, 100}, {30, 28, 400});
    track.Box({-9, 0, 212}, {6, 28, 236});  // he is thrown back against it
    track.RunOn(2.0f);
    track.Runner->ChangeLane(1);
    track.RunOn(1.0f);
    // The thing on the left is no part of the train, so being thrown against it is a second hit,
    // and that one kills.
    EXPECT_EQ(track.Stumbles, 2);
    EXPECT_FALSE(track.Stumble->IsAlive());
}

/// However late he changes lanes, and wherever the thing stands.
TEST(CharacterStumble, OneThingHurtsOnceAndHoldsNobody) {
    struct Thing {
        const char* name;
        float height, depth;
        std::vector<float> lanes;
    };
    // Four things at two run times and 40 distances from 0 to 19.5 give 320 runs, each in a world
    // of its own, so that no stumble carries over.
    for (const Thing& thing : {Thing{"barrier behind him", 9, 2, {0}}, Thing{"barrier before him", 9, 2, {20}},
                               Thing{"row of crates", 17, 4, {0, 20}}, Thing{"train behind him", 28, 135, {0}}})
        for (const float elapsedRunTime : {0.0f, 120.0f})
            for (float distance = 0.0f; distance < 20.0f; distance += 0.5f) {
                MortalRunner track;
                for (const float lane : thing.lanes)
                    track.Box({lane - 9, 0, 10 + distance}, {lane + 9, thing.height, 10 + distance + thing.depth})
                        .Object()
                        .AddComponent<DunrailEntity>();
                track.RunOn(0.02f);
                track.Runner->StartMotor(elapsedRunTime);
                track.RunOn(0.02f);
                track.Runner->ChangeLane(1);
                track.RunOn(0.6f);

                const std::string when = thing.name + std::string(" in ") + std::to_string(distance);
                // A death adds one to the stumbles, so a stumble followed by a death gives 2 and
                // fails. The crates stand in two lanes and are two things, which is why they have
                // no such limit.
                if (thing.lanes.size() == 1)
                    EXPECT_LE(track.Stumbles + !track.Stumble->IsAlive(), 1) << when;
                if (track.Stumble->IsAlive()) {
                    EXPECT_GT(track.Feet().z, 50.0f) << when;
                    // The remainder is the distance to the nearest multiple of 20: 19.95 gives
                    // -0.05. Whoever lives must have come to the middle of some lane, not be stuck
                    // between two.
                    EXPECT_NEAR(std::remainder(track.Feet().x, 20.0f), 0.0f, 0.1f) << when;
                }
            }
}

TEST(CharacterStumble, KnocksOverABarrierAndRunsOnAlongATable) {
    for (const float depth : {2.0f, 45.0f}) {
        MortalRunner track;
        auto& entity = track.Box({-9, 0, 200}, {9, 8, 200 + depth}).Object().AddComponent<DunrailEntity>();
        int thrown = 0;
        // Adds 1 only if the barrier is still active when the notice comes, so listeners must be
        // told before it is hidden.
        track.Runner->Object().Find<CharacterInfo>()->OnKnockingOver.Add(
            {&entity, [&](const auto& thing) { thrown += thing->Object().IsActive(); }});

        track.RunOn(2.2f);

        EXPECT_EQ(track.Stumbles, 1);
        // The thin barrier is knocked away, the one 45 deep stays and he runs on over it. The 10
        // only tells the two cases apart.
        EXPECT_EQ(entity.Object().IsActive(), depth > 10.0f) << depth;
        EXPECT_EQ(thrown, entity.Object().IsActive() ? 0 : 1);
        track.Channel("TakenBack")->Raise();
        EXPECT_TRUE(entity.Object().IsActive()) << "a lesson begins anew with its barrier";
    }
}

TEST(CharacterStumble, OnlySoftThingsForgiveAFrontalHit) {
    for (const ImpactType impact : {ImpactType::Regular, ImpactType::Soft}) {
        MortalRunner track;
        auto& type = track.Data<EntityType>("Barrier", {{"ImpactType", impact}});
        // At 15 high it is no kerb to step onto, so he meets it with his whole front.
        auto& entity = track.Box({-9, 0, 100}, {9, 15, 102}).Object().AddComponent<DunrailEntity>();
        TestWorld::Fill(entity, {{"_entityType", Engine::Ref(type)}});

        track.RunOn(2.0f);

        EXPECT_EQ(track.Stumble->IsAlive(), impact == ImpactType::Soft);
        EXPECT_EQ(track.Raised("Hit"), impact == ImpactType::Soft ? 0 : 1);
        EXPECT_EQ(track.Stumbles, impact == ImpactType::Soft ? 1 : 0);
        // He would be near 200 after two seconds; the barrier ends at 102, so beyond 150 he has
        // passed it.
        EXPECT_EQ(track.Runner->WorldPlacerPosition().z > 150.0f, impact == ImpactType::Soft) << "he runs on";
    }
}

TEST(CharacterStumble, ABoardSavesHimFromDeathAndNoPowerSavesHimTwice) {
    MortalRunner track;
    track.RunOn(1.0f);
    CharacterStumble& stumble = *track.Stumble;
    stumble.AddAutoReviveOwner(*track.Runner);
    // The second round shows that a revival doesn't use up its owner: he is saved as long as one
    // is registered.
    for (int crash = 0; crash < 2; ++crash) {
        stumble.Kill({});
        EXPECT_EQ(stumble.CurrentState(), CharacterStumble::State::Reviving);
        // Reviving ends between 0.9 and 1.05 seconds after the crash, and a stumble before that is
        // ignored.
        track.RunOn(0.9f);
        stumble.Stumble({});  // not yet
        EXPECT_EQ(track.Stumbles, 0);
        track.RunOn(0.15f);
        EXPECT_EQ(stumble.CurrentState(), CharacterStumble::State::Normal);
    }

    // Without this the Kill at the end would revive him again.
    stumble.RemoveAutoReviveOwner(*track.Runner);
    stumble.AddInvincibilityOwner(*track.Runner);
    stumble.AddInvincibilityOwner(stumble);
    stumble.RemoveInvincibilityOwner(stumble);  // the other one still protects him
    stumble.Stumble({});
    EXPECT_EQ(track.Stumbles, 0);
    stumble.Kill({});  // invincible to stumbles only
    EXPECT_FALSE(stumble.IsAlive());
}

}  // namespace
}  // namespace QARVO::Dunrail
