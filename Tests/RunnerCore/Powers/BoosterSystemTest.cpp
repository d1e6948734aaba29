/*
 * Tests head starts and score boosters against a track that answers only when a test tells it to.
 * Using a head start asks for a landing at some distance, the answer names the place where the
 * track has one, and only then does the flight begin. The fixture builds the needed data from
 * text, records each request and lets the test give the answer. Time advances through FlyOn, which
 * updates the runner and then the booster system.
 */
#include "RunnerCore/Powers/BoosterSystem.h"

#include "RunnerCore/Character/MainCharacterSystem.h"
#include "Tests/Profile/ProfileStart.h"
#include "Tests/RunnerCore/MortalRunner.h"

namespace QARVO::Dunrail {
namespace {

/// A runner with head starts of two and four seconds, at 200 units a second.
struct Boosted : MortalRunner {
    Boosted() {
        Load(R"([
            {"type": "BoolVariable", "name": "Double"}, {"type": "BoolVariable", "name": "Paused"},
            {"type": "IntVariable", "name": "HeadstartTier"}, {"type": "IntVariable", "name": "ScoreTier"},
            {"type": "FloatVariable", "name": "FlightLeft"},
            {"type": "ActivePowerups", "name": "Active", "DoubleCoinsPowerupActive": "Double",
             "HeadstartTier": "HeadstartTier", "ScoreBoosterTier": "ScoreTier"},
            {"type": "MainCharacterSystem", "name": "Character"}, {"type": "RouteGenerationSystem", "name": "Route"},
            {"type": "NotEnoughCurrencySystem", "name": "Shop"}, {"type": "QarvoRandomContainer", "name": "Random"},
            {"type": "SpawnController", "name": "Spawns"},
            {"type": "EventChannelFloat", "name": "Schedule"}, {"type": "EventChannelFloat", "name": "Placed"},
            {"template": "Gift"}, {"template": "Despawner", "components": {"EventDespawner": {}}},
            {"type": "SingleSpawner", "name": "Gifts", "_template": "Gift"},
            {"type": "SpawnID", "name": "A", "_spawner": "Gifts"}, {"type": "SpawnID", "name": "B", "_spawner": "Gifts"},
            {"type": "SpawnID", "name": "C", "_spawner": "Gifts"}])");
        for (const char* name : {"Use", "Engaged", "Increased", "Ended", "Quit", "Revived", "Faster", "UseScore"}) {
            Load(R"({"type": "EventChannel", "name": ")" + std::string(name) + "\"}");
            Channel(name);
        }
        // At 200 units a second the three tiers reach 400, 800 and 1200 units.
        Load(R"({"type": "BoosterSystem", "name": "Boosters",
             "_activePowerups": "Active", "_mainCharacterSystem": "Character", "_routeGenerationSystem": "Route",
             "_notEnoughCurrencySystem": "Shop", "_runPaused": "Paused", "_activateHeadstartEvent": "Use",
             "_headstartEngagedEvent": "Engaged", "_headstartIncreasedEvent": "Increased", "_headstartEndedEvent": "Ended",
             "_scheduleLandingEvent": "Schedule", "_landingPlacedEvent": "Placed", "_playerQuitRunEvent": "Quit",
             "_playerRevived": "Revived",
             "_speedChangeEventChannel": "Faster", "_currentHeadstartDuration": "FlightLeft", "_qarvoRandom": "Random",
             "_spawnController": "Spawns", "_spawnIds": ["A", "B", "C"], "_despawnerTemplate": "Despawner",
             "_activateScoreBoosterEvent": "UseScore", "_heightAdjustTime": 0.5,
             "_headstartTiers": [{"Duration": 2, "FlightSpeed": 200, "Height": 60}, {"Duration": 4, "FlightSpeed": 200, "Height": 60},
                                 {"Duration": 6, "FlightSpeed": 200, "Height": 60}]})");
        Boosters = FindData<BoosterSystem>();
        Boosters->Initialize();
        auto& schedule = *FindData<Common::EventChannelFloat>("Schedule");
        // Stands in for the track: it only notes the distance asked for, and nothing answers until
        // PlaceLanding is called.
        schedule.AddListener({&schedule, [this](float distance) { Asked.push_back(distance); }});
        RunOn(0.1f);
    }
    void Load(std::string_view text) { Engine::ContentStore::Current().Load(text, "Test.json"); }
    // Gives the track's answer, which may differ from what was asked and may come late.
    void PlaceLanding(float z) { FindData<Common::EventChannelFloat>("Placed")->Raise(z); }
    // Each round runs exactly one frame, the runner before the boosters. RunOn alone would leave
    // the booster system without its update.
    void FlyOn(float seconds) {
        for (float t = 0.0f; t < seconds; t += 1.0f / 60.0f) {
            RunOn(1.0f / 60.0f);
            Boosters->UpdateBoosterSystem();
        }
    }

    Engine::Ref<BoosterSystem> Boosters;
    std::vector<float> Asked;
};

TEST(BoosterSystem, FliesTheRunnerToTheLandingThatTheTrackHas) {
    Boosted track;
    const float start = track.Feet().z;
    track.Channel("Use")->Raise();
    ASSERT_EQ(track.Asked.size(), 1u);
    // The first tier lasts 2 s at 200 units a second, so the landing is asked for 400 units ahead.
    EXPECT_FLOAT_EQ(track.Asked[0], start + 400.0f);
    track.FlyOn(0.2f);
    EXPECT_FALSE(track.Runner->IsFlying()) << "there is nowhere to land yet";
    // Protection begins with the use, not with the take-off.
    EXPECT_TRUE(track.Stumble->Invincible());

    track.PlaceLanding(500.0f);
    track.FlyOn(1.0f);
    EXPECT_TRUE(track.Runner->IsFlying());
    EXPECT_NEAR(track.Feet().y, 60.0f, 1.0f);
    EXPECT_EQ(track.Boosters->GetHeadstartTier(), 1);

    track.FlyOn(3.0f);
    EXPECT_FALSE(track.Runner->IsFlying());
    EXPECT_GT(track.Feet().z, 500.0f);
    EXPECT_FALSE(track.Stumble->Invincible());
    EXPECT_EQ(track.Boosters->GetHeadstartTier(), 0);
    EXPECT_EQ(track.Raised("Ended"), 1);

    const float next = track.Feet().z;
    track.Channel("Use")->Raise();
    // The tier has gone back to zero, so this use asks for the first tier's 400 units again and
    // not for the 800 of the second.
    EXPECT_FLOAT_EQ(track.Asked.back(), next + 400.0f) << "the next flight is as long";
}

TEST(BoosterSystem, ASecondUseLengthensTheFlightEvenBeforeTheFirstLandingStands) {
    Boosted track;
    track.Channel("Use")->Raise();
    track.Channel("Use")->Raise();
    EXPECT_EQ(track.Asked.size(), 2u);

    track.PlaceLanding(450.0f);
    track.FlyOn(0.3f);
    track.PlaceLanding(900.0f);
    // A flight to 450 would be over after little more than 2 s, while one to 900 takes over 4.
    // After 3.3 s in all he flies only if the second landing has replaced the first.
    track.FlyOn(3.0f);

    EXPECT_TRUE(track.Runner->IsFlying());
    EXPECT_NEAR(track.Runner->LandingPoint(), 900.0f, 20.0f);
}

TEST(BoosterSystem, AQuitBeforeTakeOffLeavesNothingBehind) {
    Boosted track;
    track.Channel("Use")->Raise();
    track.Channel("Quit")->Raise();
    // The answer comes after the quit and must not start a flight any more, though the end is
    // still announced once.
    track.PlaceLanding(500.0f);
    track.FlyOn(0.5f);

    EXPECT_FALSE(track.Runner->IsFlying());
    EXPECT_FALSE(track.Stumble->Invincible());
    EXPECT_EQ(track.Raised("Ended"), 1);
}

TEST(BoosterSystem, WhoCrashesBeforeTakeOffHasNoFlightLeft) {
    Boosted track;
    track.Channel("Use")->Raise();
    track.Stumble->Kill({});
    track.PlaceLanding(500.0f);

    EXPECT_FALSE(track.Runner->IsFlying());
    // No frame runs in between, so the time left must be cleared by the crash or by the late
    // landing themselves.
    EXPECT_EQ(track.FindData<Common::FloatVariable>("FlightLeft")->Value(), 0.0f);
}

TEST(BoosterSystem, TheEndOfARunEndsAJetpacksFlightToo) {
    Boosted track;
    // This flight bypasses the booster system, which has to end it all the same. After 1 s of its
    // 5 s it would otherwise go on.
    track.Runner->Fly(60.0f, 5.0f, 200.0f, 0.5f);
    track.FlyOn(1.0f);
    track.Boosters->FinishFlightIfNeeded();

    EXPECT_FALSE(track.Runner->IsFlying());
    EXPECT_EQ(track.Raised("Ended"), 1);
}

TEST(BoosterSystem, KeepsItsPlaceWhenTheWorldIsMovedBack) {
    Boosted track;
    track.Channel("Use")->Raise();
    track.PlaceLanding(500.0f);
    track.FlyOn(1.0f);
    track.Runner->WorldReposition(300.0f);
    // The motor and the booster system keep places of their own, so both have to be told of the
    // shift. The landing at 500 now lies at 200.
    track.Boosters->WorldReposition(300.0f);

    track.Channel("Use")->Raise();
    track.PlaceLanding(700.0f);  // 1000 before the shift
    track.FlyOn(0.1f);

    EXPECT_NEAR(track.Runner->LandingPoint(), 700.0f, 20.0f);
}

TEST(BoosterSystem, TakesNothingFromTheWalletForWhatCannotBeUsed) {
    Boosted track;
    auto& wallet = Meta::LoadProfile().Wallet;
    for (const auto booster : {Meta::CurrencyType::ScoreBoosters, Meta::CurrencyType::HeadStarts})
        wallet.SetCurrency(booster, 5);

    // There are three tiers of each, so three uses succeed and the last two must leave the wallet
    // alone: 5 - 3 = 2.
    for (int i = 0; i < 5; ++i) {
        track.Boosters->TryToUseScoreBooster();
        track.Boosters->TryToUseHeadstart();
    }

    EXPECT_EQ(wallet.GetCurrency(Meta::CurrencyType::ScoreBoosters), 2);
    EXPECT_EQ(track.Boosters->ScoreBoosterTier(), 3);
    EXPECT_EQ(wallet.GetCurrency(Meta::CurrencyType::HeadStarts), 2);
}

}  // namespace
}  // namespace QARVO::Dunrail
