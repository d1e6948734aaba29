/*
 * Checks how points, coins and score multipliers add up during a run. Each test gets a fresh
 * fixture that wires a score controller to event channels and shared power-up variables in a test
 * world. The tests then move the runner, raise events or set variables, and read the results from
 * the run's session data. The last test works on the multiplier manager directly, with the profile
 * and the selected board deciding what applies.
 */
#include "App/AppManagers.h"
#include "Foundation/Variables/Variables.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Powers/ActivePowerups.h"
#include "RunnerCore/Score/PlayerScoreController.h"
#include "RunnerCore/Track/Pickups/Pickup.h"
#include "Tests/Profile/ProfileStart.h"

namespace QARVO::Dunrail {
namespace {

using Meta::AppManagers;

// Members initialise in declaration order, before the constructor body: the world comes first,
// then the variables and power-ups that the controller is spawned with. Moving the controller
// above them would hand it uninitialised references.
struct Score : testing::Test {
    Score() {
        Meta::LoadProfile();
        // Raised here because the controller already exists by now and can hear the start of the
        // run.
        world.Channel("Started")->Raise();
    }
    int Points() const { return run.PointsEarned(); }
    void RunTo(float distance) {
        // The distance is set before the step so that this frame already scores it.
        run.SetDistance(distance);
        world.Step(1.0f / 60.0f);
    }

    TestWorld world;
    Common::IntVariable& tier = world.Data<Common::IntVariable>("HeadstartTier");
    Engine::Ref<ActivePowerups> powers{world.Data<ActivePowerups>(
        "Powers", {{"HeadstartTier", Engine::Ref(tier)},
                   {"ScoreBoosterTier", Engine::Ref(world.Data<Common::IntVariable>("ScoreBoosterTier"))},
                   {"DoubleCoinsPowerupActive", Engine::Ref(world.Data<Common::BoolVariable>("DoubleCoins"))}})};
    Common::EventChannelInt& coins = world.Data<Common::EventChannelInt>("Coins");
    PlayerScoreController& controller =
        world.Spawn<PlayerScoreController>("Score", {{"_runStarted", world.Channel("Started")},
                                                     {"_playerQuitRun", world.Channel("Quit")},
                                                     {"_playerRevived", world.Channel("Revived")},
                                                     {"_coinsCollected", Engine::Ref(coins)},
                                                     {"_pickupEvents", std::vector{world.Channel("Key")}},
                                                     {"_activePowerups", powers}});
    RunSessionData& run = AppManagers::CoreRunner().RunSessionData();
};

TEST_F(Score, CountsDistanceOnceAndPickupsAtOnce) {
    RunTo(100);
    EXPECT_EQ(Points(), 100);
    RunTo(40);  // taken back to a checkpoint
    RunTo(100);
    EXPECT_EQ(Points(), 100);
    // Ten new units bring 110, and the key adds 30, which makes 140.
    RunTo(110);
    world.Channel("Key")->Raise();
    EXPECT_EQ(Points(), 140);
    coins.Raise(3);
    EXPECT_EQ(Points(), 140);  // coins count at the end
    world.Channel("Quit")->Raise();
    // Each of the three coins is worth two points once the run ends, so the result is 146.
    EXPECT_EQ(run.EndGamePoints(), 140 + 3 * 2);

    // A new start clears both the points and the furthest distance; otherwise 50 would lie within
    // the 110 already covered and pay nothing.
    world.Channel("Started")->Raise();
    RunTo(50);
    EXPECT_EQ(Points(), 50) << "a shorter run counts, too";
}

TEST_F(Score, ACoinCountsTwiceForThePowerAndTwiceForWhoHasBoughtThat) {
    auto& coin =
        world.Spawn<CoinPickup>("Coin", {{"_activePowerups", powers}, {"_coinsCollectedEvent", Engine::Ref(coins)}});
    powers->DoubleCoinsPowerupActive->SetValue(true);
    Meta::ProfileManager::Current()->Upgrades.ActivateDoubleCoins();
    coin.NotifyCoinsCollected();
    // One coin, doubled by the active power and again by the profile upgrade: 1 * 2 * 2 = 4.
    EXPECT_EQ(run.CoinsPickedUp(), 4);
}

TEST_F(Score, AHeadStartPaysWhileTheRunnerFliesUntilHeIsRevived) {
    tier.SetValue(1);
    float distance = 0.0f;
    // Distance is captured by reference and keeps growing across calls, so every frame covers one
    // unit of new ground, worth one point. Subtracting the frames leaves just the head start
    // bonus.
    const auto fly = [&](int frames) {
        const int before = Points();
        for (int i = 0; i < frames; ++i)
            RunTo(distance += 1.0f);
        return Points() - before - frames;  // without the distance
    };
    const int first = fly(60);
    EXPECT_GT(first, 10);
    EXPECT_LT(first, 100);
    // One second pays part of the bonus; thirty more bring it to exactly 250, where it stops.
    EXPECT_EQ(first + fly(60 * 30), 250);
    tier.SetValue(2);
    fly(10);
    world.Channel("Revived")->Raise();
    // The tier is still 2 here, so it is the revival that ends the payout.
    EXPECT_EQ(fly(60), 0);
}

TEST_F(Score, LiveEventsMultiplyForTheirBoardOnceHeHasLearnedToRun) {
    using enum Meta::Data::TemporaryMultiplierType;
    auto& multipliers = AppManagers::ScoreMultiplier();
    const std::string board = "default";
    AppManagers::Boards().SelectBoard(board);
    // Read after the board is selected, so the later differences come from the events alone.
    const int usual = multipliers.BaseMultiplierSum();
    const auto add = [&](const char* event, Meta::Data::TemporaryMultiplierType type, int value) {
        multipliers.AddEventScoreMultiplier(event, {type, board, value});
    };
    add("Regatta", Hoverboard, 2);
    add("Carnival", Hoverboard, 3);
    add("Carnival", Hoverboard, 10);
    add("Carnival", Default, 100);
    // 2 + 3 + 10 = 15: both Carnival entries count, while the Default entry of 100 stays out of
    // the board's total.
    EXPECT_EQ(multipliers.GetBoardTotalMultiplierValue(board), 15);
    // Asking for a single event gives the first matching entry, 3, and not the sum of 13.
    EXPECT_EQ(multipliers.GetBoardEventMultiplierValue(board, "Carnival"), 3);
    EXPECT_EQ(multipliers.GetBoardEventMultiplierValue(board, "Easter"), 0);
    EXPECT_EQ(multipliers.GetCharacterTotalMultiplierValue(board), 0);

    multipliers.RefreshAddedMultipliers();
    // With the tutorial unfinished, the event bonus is held back even after a refresh.
    EXPECT_EQ(multipliers.BaseMultiplierSum(), usual);
    Meta::ProfileManager::Current()->Tutorial.MarkTutorialAsCompleted({});
    AppManagers::CoreRunner().RunMultiplier().Reset();  // the next run begins
    EXPECT_EQ(multipliers.BaseMultiplierSum(), usual + 15);
    multipliers.ClearContentMultipliers();
    EXPECT_TRUE(multipliers.GetBoardMultipliers(board).empty());
}

}  // namespace
}  // namespace QARVO::Dunrail
