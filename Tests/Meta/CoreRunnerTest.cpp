/*
 * Follows the takings of a run from the session data through WalletOnRun, the copy kept in the
 * profile, into the wallet itself. Other tests cover the end score, the score multiplier and the
 * time scale, which hang on the same manager. All of them use one fixture, whose references let a
 * test change the profile or the run directly and see what the manager makes of it.
 */
#include "App/AppManagers.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Tests/Profile/ProfileStart.h"

namespace QARVO::Dunrail {
namespace {

using Meta::AppManagers;
using Meta::CurrencyType;

struct CoreRunner : testing::Test {
    // Members are initialised from top to bottom: the world stands first, then the profile is
    // loaded, and then the manager is asked for its session data.
    TestWorld world;
    Meta::ProfileModel& profile = Meta::LoadProfile();
    RunSessionData& run = AppManagers::CoreRunner().RunSessionData();
};

TEST_F(CoreRunner, KeysOfTheRunPayFirst) {
    struct Case {
        int inRun, inWallet, cost, runLeft, walletLeft;
    };
    // In the first case the run pays its one key and the wallet the other two, 5 - 2 = 3. In the
    // last one the wallet has only one of three keys and ends at 0, not below.
    for (const Case& c : {Case{1, 5, 3, 0, 3}, Case{5, 5, 3, 2, 5}, Case{0, 1, 3, 0, 0}}) {
        run.SetAvailableKeysForUse(c.inRun);
        profile.Wallet.SetCurrency(CurrencyType::Keys, c.inWallet);
        AppManagers::CoreRunner().ConsumeKeys(c.cost);
        EXPECT_EQ(run.AvailableKeysForUse(), c.runLeft);
        EXPECT_EQ(profile.Wallet.GetCurrency(CurrencyType::Keys), c.walletLeft);
    }
}

TEST_F(CoreRunner, TheEndScoreCountsCoinsAndRemembersARecord) {
    profile.Stats.SetHighscore(2234);
    run.AddPoints(1234.9f);
    run.AddPoints(-5.0f);
    run.AddCoins(100);
    run.AddBonusCoins(50);
    run.SetEndGameScore(2, 5);
    // 1234 points without their fraction, plus 100 coins * 2 * 5, make 2234. The negative points
    // take nothing away, and the 50 bonus coins are left out; with them it would be 2734.
    EXPECT_EQ(run.EndGamePoints(), 2234);
    EXPECT_FALSE(run.IsNewHighScore());  // as good as the old one
    run.Reset();
    EXPECT_EQ(run.EndGamePoints(), 2234);  // the end screen reads it after the reset
}

TEST_F(CoreRunner, ARunBringsItsTakingsIntoTheWalletInSilence) {
    int told = 0;
    profile.Wallet.OnCurrencyUpdated.Add(
        {&profile.Wallet, [&](const Meta::Currency&, int, Meta::RewardOrigin) { ++told; }});
    AppManagers::CoreRunner().StartRun();
    run.AddCoins(7);
    run.AddKeys(2);
    run.AddLootbox("super", 0);
    run.AddLootbox("plain", 1);
    // Pausing writes the takings to WalletOnRun, while the wallet itself gets them only from
    // TransferRunWallet.
    AppManagers::CoreRunner().Pause();
    EXPECT_EQ(profile.WalletOnRun.Coins, 7);  // safe, should the game end here
    EXPECT_EQ(profile.WalletOnRun.Keys, 2);
    AppManagers::CoreRunner().TransferRunWallet();
    EXPECT_EQ(profile.WalletOnRun.Coins, 0);
    EXPECT_EQ(profile.Wallet.GetCurrency(CurrencyType::Coins), 7);
    EXPECT_EQ(profile.Wallet.GetCurrency(CurrencyType::Keys), 2);
    EXPECT_EQ(profile.Wallet.PeekNextPendingLootBox(Meta::RewardOrigin::Run), "super");
    EXPECT_EQ(told, 0);

    const Meta::PendingLootboxes boxes = profile.Wallet.LootboxQueue;
    run.AddBonusCoins(5);  // the result's film has paid them
    // The reset has to empty the session's takings, bonus coins included. Otherwise the second
    // transfer would raise the 7 coins to 12 or more.
    run.Reset();
    AppManagers::CoreRunner().TransferRunWallet();
    EXPECT_EQ(profile.Wallet.GetCurrency(CurrencyType::Coins), 7) << "the next run brings the same again";
    EXPECT_EQ(profile.Wallet.GetCurrency(CurrencyType::Keys), 2);
    EXPECT_EQ(profile.Wallet.LootboxQueue, boxes);
}

TEST_F(CoreRunner, ARunThatMayNeverEndKeepsItsTakingsAllTheTime) {
    auto& core = AppManagers::CoreRunner();
    core.StartRun();
    run.AddCoins(7);
    run.AddKeys(2);
    run.AddLootbox("mystery_box", 1);
    // Nobody pauses here, so Update has to save the takings by itself, and three seconds are
    // enough for that.
    core.Update(3.0f);
    EXPECT_EQ(profile.WalletOnRun.Coins, 7);
    EXPECT_EQ(profile.WalletOnRun.LootboxQueue, run.LootboxQueue());
    core.ConsumeKeys(2);
    EXPECT_EQ(profile.WalletOnRun.Keys, 0);  // else a game that ends now would give them back
    core.TransferRunWallet();
    // Another update after the transfer must not write the seven coins to WalletOnRun again, or
    // they would be paid twice.
    core.Update(3.0f);
    EXPECT_EQ(profile.WalletOnRun.Coins, 0);  // they lie in the wallet
    EXPECT_EQ(profile.WalletOnRun.LootboxQueue, Meta::PendingLootboxes());
}

TEST_F(CoreRunner, FinishingCountsTheRunAndKeepsTheRecord) {
    auto& core = AppManagers::CoreRunner();
    core.StartRun();
    run.ForceSetEndGameScore(500);
    const auto finished = core.FinishRun();  // the tutorial is not done
    // Before the tutorial is completed a run isn't counted, yet its 500 points become the record.
    EXPECT_EQ(profile.Stats.TotalRuns, 0);
    EXPECT_EQ(profile.Stats.Highscore, 500);
    profile.Tutorial.MarkTutorialAsCompleted({});
    core.StartRun();
    const auto again = core.FinishRun();
    EXPECT_EQ(profile.Stats.TotalRuns, 1);
    EXPECT_FALSE(core.IsInActiveRun);
}

TEST_F(CoreRunner, TheMultiplierSumsItsPartsAndDoublesThem) {
    auto& multiplier = AppManagers::CoreRunner().RunMultiplier();
    const auto home = std::make_shared<Meta::CityInventoryEntry>();
    home->IsPermanentlyOwned = true;
    profile.Cities.AddCityState(home);
    EXPECT_EQ(multiplier.TotalValue(), 1);  // first missions, first city
    multiplier.AssignScoreBoosterMultipliers({5, 6, 7});
    // Tiers count from 1, so tier 2 adds the second value: (1 + 6) * 2 = 14.
    multiplier.UpdateScoreBoosterTier(2);
    multiplier.SetDoubleScorePowerupActive(true);
    EXPECT_EQ(multiplier.TotalValue(), 14);
    // There are only three values, so tier 4 adds nothing and leaves 1 * 2 = 2.
    multiplier.UpdateScoreBoosterTier(4);
    EXPECT_EQ(multiplier.TotalValue(), 2);
    multiplier.Reset();
    EXPECT_EQ(multiplier.TotalValue(), 1);
}

TEST_F(CoreRunner, TimeEasesOnlyInARunAndTellsOnce) {
    auto& core = AppManagers::CoreRunner();
    int told = 0;
    core.TimeScaleController().StartScaling(0.2f, 1.0f, [&] { ++told; });
    // No run is active yet, so this half second doesn't count towards the easing. In the run, half
    // of the way from 1 to 0.2 is 1 - 0.8 / 2 = 0.6.
    core.Update(0.5f);
    EXPECT_EQ(Engine::Time::Scale(), 1.0f);
    core.StartRun();
    core.Update(0.5f);
    EXPECT_NEAR(Engine::Time::Scale(), 0.6f, 1e-5f);
    core.Update(0.5f);
    // Goes half a second past the end: the scale stays at 0.2 and the callback isn't called again.
    core.Update(0.5f);
    EXPECT_NEAR(Engine::Time::Scale(), 0.2f, 1e-5f);
    EXPECT_EQ(told, 1);
}

}  // namespace
}  // namespace QARVO::Dunrail
