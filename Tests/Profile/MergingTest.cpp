/*
 * Merges a remote profile into a local one and checks, model by model, which side wins or how the
 * two are combined. What a player owns is united, whereas things in progress come from the copy
 * that is further on. Results are read from the local profile, and the last test merges again into
 * the outcome of its first merge. The current day and season are handed in, so the cases don't
 * depend on the real date.
 */
#include "Profile/Merging/ProfileMerging.h"

#include "Profile/ProfileModel.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail::Meta {
namespace {

using Engine::DateTime;

struct Merging : testing::Test {
    static DateTime Day(int number) { return *DateTime::From(2024, 5, number); }
    // Day 20 is today for each case below, and "spring" is the season that is running.
    void Merge() { MergeProfiles(local, remote, {Day(20), "spring"}); }

    TestWorld world;
    ProfileModel local, remote;
};

TEST_F(Merging, UnitesWhatBothDevicesOwn) {
    local.Wallet.SetCurrency(CurrencyType::EventCoins, 9, 100);
    remote.Wallet.SetCurrency(CurrencyType::EventCoins, 4, 200);
    local.Boards.AddBoard("bouncer", "trail");
    remote.Boards.AddBoard("sledge", "");
    local.Characters.AddCharacter(CharacterOutfitIdentifier("torvin", "default"));
    remote.Characters.AddCharacter(CharacterOutfitIdentifier("torvin", "sailor"));
    remote.Settings.SetMusicEnabled(false);
    remote.RewardedPopups.SetIsSystemActive();
    remote.CloudSync.SetLastSync("abc");

    Merge();

    EXPECT_EQ(local.Wallet.GetCurrency(CurrencyType::EventCoins), 4);  // those of the later event
    // The amount was taken from the copy with 200, yet the value kept here is still 100.
    EXPECT_EQ(local.Wallet.Currencies.Find(CurrencyType::EventCoins)->ExpirationValue, 100);
    EXPECT_TRUE(local.Boards.GetOwnedBoard("bouncer"));
    EXPECT_TRUE(local.Boards.GetOwnedBoard("sledge"));
    EXPECT_EQ(local.Characters.GetCharacter("torvin")->OwnedOutfits, (std::vector<std::string>{"default", "sailor"}));
    EXPECT_FALSE(local.Settings.MusicEnabled);
    // Not everything is carried over: remote has switched this on, and local stays as it was.
    EXPECT_FALSE(local.RewardedPopups.IsSystemActive);
    EXPECT_TRUE(local.Tutorial.RunTutorialCompleted);
    EXPECT_EQ(local.CloudSync.LastSync, "abc");
}

TEST_F(Merging, LosesNoBoxThatWaitsHere) {
    local.Wallet.AddPendingLootBox("bought", RewardOrigin::Shop);
    // Remote has received a box in both queues and opened it. Its queues being empty must not
    // remove the box that waits locally, and the opened ones must not come back.
    for (const RewardOrigin origin : {RewardOrigin::Default, RewardOrigin::SeasonHunt}) {
        remote.Wallet.AddPendingLootBox("opened", origin);
        remote.Wallet.DequeueLootBox(origin);
    }
    remote.Wallet.AddPendingLootBox("season", RewardOrigin::SeasonHunt);
    Merge();
    EXPECT_EQ(local.Wallet.PeekNextPendingLootBox(RewardOrigin::Default), "bought");
    EXPECT_EQ(local.Wallet.PeekNextPendingLootBox(RewardOrigin::SeasonHunt), "season");
}

struct Streak {
    int lastDay, length, letters;
};
struct StreakCase {
    Streak local, remote, merged;
};
// A later streak continues an earlier one if it began no more than a day after the earlier one's
// last day. In the third case it began on 20 - 1 = 19, a day after 18, so the length is 4 + (20 -
// 18) = 6. In the fourth, 19 is two days after 17, and only the later streak counts. The last
// gives 5 + (19 - 17) = 7, with the devices the other way round.
TEST_F(Merging, JoinsStreaksOfWordsThatFollowEachOther) {
    const StreakCase cases[] = {
        {{20, 3, 1}, {20, 3, 2}, {20, 3, 2}},  // both go on: the further one
        {{15, 3, 4}, {16, 9, 1}, {15, 3, 4}},  // both are over: the one with more letters
        {{18, 4, 0}, {20, 1, 0}, {20, 6, 0}},  // the other device took over a day later
        {{17, 4, 0}, {20, 1, 0}, {20, 1, 0}},  // with a gap
        {{19, 2, 3}, {17, 5, 9}, {19, 7, 3}},
    };
    const auto set = [](WordHuntModel& hunt, const Streak& streak) {
        hunt.LastCheckedDate = Day(streak.lastDay);
        hunt.CurrentStreak = streak.length;
        hunt.CurrentLetterIndex = streak.letters;
    };
    // Local holds the result of the previous case, so each round sets the three fields anew on
    // both sides.
    for (const StreakCase& c : cases) {
        set(local.WordHunt, c.local);
        set(remote.WordHunt, c.remote);
        Merge();
        EXPECT_EQ(local.WordHunt.LastCheckedDate, Day(c.merged.lastDay));
        EXPECT_EQ(local.WordHunt.CurrentStreak, c.merged.length);
        EXPECT_EQ(local.WordHunt.CurrentLetterIndex, c.merged.letters);
    }
}

TEST_F(Merging, KnowsAWeekendOfNamesInEachTimeZone) {
    struct Case {
        int hoursLater, names, merged;  // on the other device; one name has been found here
    };
    // Starts that differ by 9 or 24 hours are the same weekend seen from other time zones, and the
    // higher number of names wins. A week later is a new event, whose 0 replaces the 1 found here.
    // A week earlier is over, so its 2 names are ignored.
    for (const Case& c : {Case{9, 0, 1}, Case{-24, 2, 2}, Case{7 * 24, 0, 0}, Case{-7 * 24, 2, 1}}) {
        local.CharacterHunt.CurrentEventStart = Day(17);
        local.CharacterHunt.CurrentWordIndex = 1;
        remote.CharacterHunt.CurrentEventStart = Day(17).AddHours(c.hoursLater);
        remote.CharacterHunt.CurrentWordIndex = c.names;
        Merge();
        EXPECT_EQ(local.CharacterHunt.CurrentWordIndex, c.merged) << c.hoursLater << " hours later";
    }
}

TEST_F(Merging, TakesTheFurtherCopyOfWhatIsGoingOn) {
    local.SeasonHunt.SetActiveSeasonHunt("winter", Day(1));
    remote.SeasonHunt.SetActiveSeasonHunt("spring", Day(1));
    remote.SeasonHunt.AddTokens(4);
    // Both devices play the same challenge, but each has claimed a different reward.
    for (ProfileModel* const device : {&local, &remote}) {
        device->Challenge.ResetDailyChallenge();
        device->Challenge.SetNewChallengeState(1, Day(20), 2, "monday");
        device->Challenge.SetRewardState(device == &local ? 0 : 1, RewardState::Claimed);
    }
    local.TopRun.StartDate = Day(1);
    remote.TopRun.StartDate = Day(8);
    local.TopRun.CurrentScore = 100;
    remote.TopRun.CurrentScore = 50;
    local.AdPlacement.AdPlacementsDailyViews.LastCapReset = Day(10);
    remote.AdPlacement.AdPlacementsDailyViews.LastCapReset = Day(9);
    remote.AdPlacement.TotalDailyCount = 3;

    Merge();

    // Remote is in the season that is running, so its tokens replace the state of "winter".
    EXPECT_EQ(local.SeasonHunt.CollectedTokens, 4);
    EXPECT_EQ(local.Challenge.DefaultChallengeState()->RewardStates, std::vector(2, RewardState::Claimed))
        << "or each device would pay";
    // The lower score wins because its run started later, on the 8th. The start date itself stays
    // that of local.
    EXPECT_EQ(local.TopRun.CurrentScore, 50);
    EXPECT_EQ(local.TopRun.StartDate, Day(1));
    EXPECT_EQ(local.AdPlacement.TotalDailyCount, 3);

    local.SeasonHunt.AddReward(0, SeasonRewardStatus::Unlocked, 1);
    // The reward is copied and not shared. With a shared pointer, claiming it on remote would
    // change local as well, and the check below would pass without any merging.
    remote.SeasonHunt.Rewards = {std::make_shared<SeasonHuntRewardState>(*local.SeasonHunt.Rewards[0])};
    remote.SeasonHunt.ModifyReward(0, SeasonRewardStatus::Claimed);
    // Remote is now a day ahead, so its challenge replaces the local one of the 20th as a whole.
    remote.Challenge.SetNewChallengeState(1, Day(21), 2, "tuesday");
    remote.Challenge.SetRewardState(0, RewardState::Claimed);
    Merge();
    EXPECT_TRUE(local.SeasonHunt.Rewards[0]->IsClaimed()) << "or he could take it here, too";
    EXPECT_EQ(local.Challenge.DefaultChallengeState()->RewardStates[0], RewardState::Claimed);
    EXPECT_EQ(local.Challenge.DefaultChallengeState()->StartDate, Day(21)) << "he has played the next one there";
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
