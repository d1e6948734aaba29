/*
 * Exercises the models of a profile directly, without loading or saving: the wallet and its loot
 * boxes, the season, the word hunt and the daily challenge. Many cases lie at the edges, such as
 * sums that overflow, tiers that are missing or listed twice, and days that differ between time
 * zones. Most tests use the profile of the fixture, while those that go through several cases
 * create a fresh model for each.
 */
#include "Engine/Platform/DateTime.h"
#include "Profile/ProfileModel.h"
#include "Tests/TestWorld.h"

#include <climits>

namespace QARVO::Dunrail::Meta {
namespace {

using Status = SeasonRewardStatus;

struct Models : testing::Test {
    TestWorld world;
    ProfileModel profile;
};

TEST_F(Models, AWalletGivesNoMoreThanItHolds) {
    WalletModel& wallet = profile.Wallet;
    std::vector<int> changes;
    wallet.OnCurrencyUpdated.Add(
        {&wallet, [&](const Currency&, int change, RewardOrigin) { changes.push_back(change); }});

    wallet.SetCurrency(CurrencyType::Coins, 30);
    wallet.RemoveCurrency(CurrencyType::Coins, 50);
    wallet.RemoveCurrency(CurrencyType::Coins);  // nothing is left
    wallet.AddCurrency(CurrencyType::Coins, INT_MAX, RewardOrigin::Default);
    wallet.AddCurrency(CurrencyType::Coins, INT_MAX, RewardOrigin::Default);

    // Five calls make four events. Removing 50 from 30 reports only the 30 that were there, and
    // removing from an empty wallet reports nothing. The last addition reports the amount asked
    // for, although the balance was already at its limit.
    EXPECT_EQ(changes, (std::vector{30, -30, INT_MAX, INT_MAX}));
    EXPECT_EQ(wallet.GetCurrency(CurrencyType::Coins), INT_MAX);
    wallet.AddCurrency(CurrencyType::Coins, INT_MIN, RewardOrigin::Mailbox);  // what others send may be wrong
    // A negative addition is stopped at zero: INT_MAX + INT_MIN would be -1.
    EXPECT_EQ(wallet.GetCurrency(CurrencyType::Coins), 0);
}

TEST_F(Models, OnlyEventCoinsExpire) {
    WalletModel& wallet = profile.Wallet;
    // Both currencies get the same expiry value, so only their type can make the difference.
    for (const CurrencyType type : {CurrencyType::EventCoins, CurrencyType::Coins})
        wallet.AddCurrency(type, 5, RewardOrigin::Default, 1);
    EXPECT_TRUE(wallet.HasExpired(CurrencyType::EventCoins));
    EXPECT_FALSE(wallet.HasExpired(CurrencyType::Coins));
}

// The lowest number comes first, whatever the order of adding, and a box put in front precedes
// them all. Shop, Default, Mission and Run share one queue. The season's box has a queue of its
// own, so its priority of 0 doesn't bring it forward here.
TEST_F(Models, LootBoxesWaitByPriorityInTheQueueOfTheirOrigin) {
    WalletModel& wallet = profile.Wallet;
    wallet.AddPendingLootBox("third", RewardOrigin::Shop, 3);
    wallet.AddPendingLootBox("first", RewardOrigin::Default, 1);
    wallet.AddPendingLootBox("season", RewardOrigin::SeasonHunt, 0);
    wallet.AddPendingLootBox("second", RewardOrigin::Mission, 2);
    wallet.AddPendingLootBoxInFront("now", RewardOrigin::Run);
    for (const char* id : {"now", "first", "second", "third"})
        EXPECT_EQ(wallet.DequeueLootBox(RewardOrigin::Default)->LootboxID, id);
    EXPECT_FALSE(wallet.DequeueLootBox(RewardOrigin::Default));
    EXPECT_EQ(wallet.PeekNextPendingLootBox(RewardOrigin::SeasonHunt), "season");
}

TEST_F(Models, ASeasonHasOneStateForEachTier) {
    SeasonHuntModel& hunt = profile.SeasonHunt;
    hunt.AddReward(2, Status::Unlocked, 2);
    hunt.AddReward(0, Status::Claimed, 1);
    hunt.AddReward(2, Status::Claimed, 2);

    // Tier 2 was added twice, out of order, and tier 1 is missing. Afterwards the index in the
    // list equals the tier, the claimed state of tier 2 has won, and the gap is filled with an
    // unlocked reward.
    hunt.EnsureRewardsConsistency();

    ASSERT_EQ(hunt.RewardCount(), 3);
    for (int tier = 0; tier < 3; ++tier)
        EXPECT_EQ(hunt.Rewards[tier]->TierIndex, tier);
    EXPECT_TRUE(hunt.Rewards[1]->IsUnlocked());
    EXPECT_EQ(hunt.GetLastRewardIndexWith(Status::Claimed), 2);
    // INT_MIN means that no reward has this status, so it must not be used as an index.
    EXPECT_EQ(hunt.GetLastRewardIndexWith(Status::None), INT_MIN);
}

TEST_F(Models, ASeasonGoesOnWhereverHeFlies) {
    const Engine::DateTime start = *Engine::DateTime::From(2024, 7, 1);
    for (const int hours : {-25, 0, 25}) {
        SeasonHuntModel hunt;
        // A start that is off by 25 hours still belongs to the same season, as time zones can
        // shift it by about a day. A season of the same name a year later doesn't match.
        hunt.SetActiveSeasonHunt("summer", start.AddHours(hours));
        EXPECT_TRUE(hunt.IsOf("summer", {0, start, start.AddDays(180), true})) << hours;
        EXPECT_FALSE(hunt.IsOf("summer", {1, start.AddDays(365), start.AddDays(545), true})) << "the next year's";
    }
}

TEST_F(Models, AWordHuntBeginsAnewEachDay) {
    const auto day = [](int number) { return *Engine::DateTime::From(2024, 5, number, 9); };
    struct Case {
        int today;
        const char* word;
        int streak, letters;
        int zone = 0;  // hours ahead of Greenwich where he was on the 10th
    };
    // From a streak of 4 with 3 letters, the same day changes nothing, except that a shorter word
    // limits the letters to 2. The next day keeps the streak and clears the letters, and a day
    // left out clears both. A clock that was set back to the 9th takes nothing away.
    for (const Case& c :
         {Case{10, "LONG", 4, 3}, Case{10, "UP", 4, 2}, Case{11, "LONG", 4, 0}, Case{12, "LONG", 0, 0},
          Case{9, "LONG", 4, 3}, Case{10, "LONG", 4, 3, -10}, Case{11, "LONG", 4, 0, -10}, Case{12, "LONG", 0, 0, -10},
          Case{10, "LONG", 4, 3, 13}, Case{11, "LONG", 4, 0, 13}, Case{12, "LONG", 0, 0, 13}}) {
        WordHuntModel hunt;
        // Builds the moment at which the 10th began where he was, then turns it into local time.
        // For zone 13 that is 11:00 on the 9th in UTC, and for -10 it is 10:00 on the 10th. Both
        // must still count as the 10th.
        hunt.LastCheckedDate = day(10).Date().As(Engine::DateTimeKind::Utc).AddHours(-c.zone).ToLocal();
        hunt.CurrentStreak = 4;
        hunt.CurrentLetterIndex = 3;
        hunt.SetCurrentWord(c.word, day(c.today));
        EXPECT_EQ(hunt.CurrentStreak, c.streak) << c.today << " " << c.zone;
        EXPECT_EQ(hunt.CurrentLetterIndex, c.letters) << c.today << " " << c.zone;
        EXPECT_EQ(hunt.LastCheckedDate, day(c.today).Date());
    }
}

TEST_F(Models, AWordHuntKnowsItsDayOnEachIsland) {
    const Engine::DateTime day = *Engine::DateTime::From(2024, 5, 10);
    // These names follow the POSIX form, in which the sign is reversed: XXX11 is eleven hours
    // behind UTC and XXX-14 fourteen ahead.
    for (const char* const zone : {"XXX11", "XXX-13:45", "XXX-14"}) {
        const Engine::ChosenClock clock(day, zone);
        WordHuntModel hunt;
        hunt.SetCurrentWord("LONG", day);
        EXPECT_EQ(hunt.LastCheckedDay(), day) << zone;
    }
}

TEST_F(Models, ADailyChallengeKeepsItsBestScoreAndTellsOfRewards) {
    ChallengeModel& challenge = profile.Challenge;
    int told = 0;
    challenge.OnChallengeUpdated.Add({&challenge, [&](RewardState) { ++told; }});
    EXPECT_ANY_THROW(challenge.SetScore(1));  // there is none yet

    challenge.ResetDailyChallenge();
    challenge.SetNewChallengeState(2, {}, 3, "monday");
    // The second score is lower and must not replace the 9.
    challenge.SetScore(9);
    challenge.SetScore(8);
    challenge.SetRewardState(2, RewardState::Unclaimed);
    challenge.SetRewardState(2, RewardState::Unclaimed);

    EXPECT_EQ(challenge.DefaultChallengeState()->CurrentScore, 9);
    // Setting the same state twice tells of it once, and the scores don't raise this event.
    EXPECT_EQ(told, 1);
    EXPECT_TRUE(challenge.CanRewardTierBeClaimed(2));
    // There are three rewards, so 2 is the last valid index. Asking about 3 simply gives false,
    // while changing it throws.
    EXPECT_FALSE(challenge.CanRewardTierBeClaimed(3));
    EXPECT_ANY_THROW(challenge.SetRewardState(3, RewardState::Claimed));
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
