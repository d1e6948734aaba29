/*
 * Tests how the player earns, spends and keeps things: shop, cities, outfits, missions,
 * achievements, the daily challenge, tournaments and boxes. Except for the tournament, each test
 * builds its own Days, which loads the shipped game data and a new profile, so a test may change
 * prices, rewards or items without touching the others. Raising OnProfileLoaded again plays a
 * restart of the game: the managers have to rebuild their state from the profile alone. Much of
 * what is checked is that nothing is paid twice and nothing that was earned gets lost.
 */
#include "Backend/Requests/Groups.h"
#include "GameData/Records/LootTables.h"
#include "GameData/Records/MissionSets.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Tournaments.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Goals/Achievement.h"
#include "Meta/Goals/AchievementsManager.h"
#include "Meta/Goals/MissionConditionHelper.h"
#include "Meta/Goals/MissionsManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Meta/Run/RunSessionData.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Tests/Meta/Days.h"

#include <set>

namespace QARVO::Dunrail::Meta {
namespace {

using Status = PurchaseEventData::PurchaseStatus;
const Engine::DateTime Monday = *Engine::DateTime::From(2030, 6, 3, 10);

TEST(Shop, PassesOverAPackWhoseBoardIsHad) {
    Days game(Monday);
    const ShopManager& shop = AppManagers::Shop();
    // With the starter pack owned, the pack with the sledge is the next and last one on offer.
    game.profile.Wallet.AddOwnedProduct("starter_pack");
    ASSERT_EQ(shop.GetNextValuePackProduct()->Id, "sledge_pack");
    // The board comes from elsewhere, not from its pack. The shop has to look at what is owned,
    // not only at which products were bought, and gives nullptr when no pack is left.
    AppManagers::Boards().AddBoardOrUpgrade(BoardUpgradeIdentifier("sledge"), RewardOrigin::Default);
    EXPECT_EQ(shop.GetNextValuePackProduct(), nullptr);
}

TEST(Shop, TakesThePriceAndGivesAllOfItOrDoesNeither) {
    Days game(Monday);
    ShopManager& shop = AppManagers::Shop();
    Data::ProductDataCollection& products = *GameDataManager::Instance().Products();
    int answers = 0;
    // Gives the status of one purchase. The short run leaves time for an answer that comes later,
    // and the count shows that the callback is called exactly once, on failure too.
    const auto buy = [&](const char* id) {
        Status status = Status::None;
        answers = 0;
        shop.TryPurchaseProduct(products.GetProduct(id), [&](const PurchaseEventData& result) {
            status = result.Status;
            ++answers;
        });
        game.Run(0.1f);
        EXPECT_EQ(answers, 1) << id;
        return status;
    };
    const int price = products.GetProduct("sprocka")->Cost.Value;
    // One coin short, to test the edge of what he can afford.
    game.profile.Wallet.SetCurrency(CurrencyType::Coins, price - 1);
    EXPECT_EQ(buy("sprocka"), Status::InsufficientFunds);
    // Enough for two, so that the second attempt fails because he has the runner and not for want
    // of coins.
    game.profile.Wallet.SetCurrency(CurrencyType::Coins, 2 * price);
    EXPECT_EQ(buy("sprocka"), Status::Success);
    EXPECT_TRUE(AppManagers::Characters().IsOwned("sprocka", "default"));
    EXPECT_EQ(buy("sprocka"), Status::AlreadyPurchased);
    EXPECT_EQ(buy("nobody"), Status::Error);
    // The product exists and costs a single coin, but the character in it doesn't. The purchase
    // has to notice that before it takes the price.
    products.GetProduct("fennel")->Items[0].ID = "nobody.default";
    products.GetProduct("fennel")->Cost = {CurrencyType::Coins, 1};
    EXPECT_EQ(buy("fennel"), Status::Error);
    // Of five attempts only one was paid: 2 * price - price. A coin taken for the broken product
    // would show here.
    EXPECT_EQ(game.Coins(), price);
}

/// The visit ends after some hours.
TEST(Shop, KeepsACityThatWasBoughtDuringAVisit) {
    Days game(Monday);
    CitiesManager& cities = AppManagers::Cities();
    cities.SetCityTemporarilyOwned(cities.GetCity("kyoto"));
    EXPECT_TRUE(game.profile.Cities.GetById("kyoto")) << "the next start would end it";
    cities.SetCityPermanentlyOwned(cities.GetCity("kyoto"));
    // A day later the visit would be over, so the city is still there only because the purchase
    // replaced the temporary ownership.
    game.GoTo(Monday.AddDays(1));
    EXPECT_TRUE(game.profile.Cities.HasCity("kyoto"));
}

TEST(Outfits, ThatWereWonKeepNoEarlierOneLocked) {
    Days game(Monday);
    CharactersManager& characters = AppManagers::Characters();
    // The outfit is won out of turn, without the ones before it. Those must not stay locked behind
    // a step that he has skipped.
    characters.AddCharacter(CharacterOutfitIdentifier("torvin", "rain"), RewardOrigin::DailyChallenge);
    EXPECT_FALSE(characters.GetCharacter("torvin")->IsOutfitLocked("s2"));
}

TEST(Missions, ASetRaisesTheMultiplier) {
    Days game(Monday);
    MissionsManager& missions = AppManagers::Missions();
    auto& conditions = game.Data<MissionConditionHelper>("Conditions");
    const int multiplier = AppManagers::ScoreMultiplier().BaseMultiplier();
    // A copy of the list that points to the same missions: changes made through it reach the
    // profile, and later it can be compared with the new set.
    const auto first = game.profile.Missions.ActiveMissions;
    ASSERT_EQ(first.size(), 3u);
    missions.SetMissionSetAsCompletedWithAds();
    // Progress in a mission for a single run has to start from zero each time, so the 1 set here
    // must be gone before the next run.
    first[0]->Condition = MissionCondition::SingleRun;
    first[0]->Progress = 1;
    missions.ClearMissionsBeforeRun();
    EXPECT_EQ(first[0]->Progress, 0) << "what another run brought";
    // Reports each goal as reached in full. The set doesn't change in between; only the
    // calculation after the run moves the index from 0 to 1.
    for (const auto& mission : first) {
        EXPECT_EQ(missions.CurrentMissionSetIndex(), 0);
        missions.OnTargetUpdate(mission->Target, mission->Goal, conditions);
    }
    missions.CalculateMissionsStateAfterRun();
    EXPECT_EQ(missions.CurrentMissionSetIndex(), 1);
    EXPECT_EQ(AppManagers::ScoreMultiplier().BaseMultiplier(), multiplier + 1);
    EXPECT_NE(game.profile.Missions.ActiveMissions, first);
    EXPECT_FALSE(game.profile.Missions.IsCurrentSetCompletedOnceWithAds) << "each set has its film";
    EXPECT_EQ(game.profile.Missions.CurrentSkipWithAdsMission, -1) << "but not at once";
}

TEST(Missions, BringSomethingElseOnceTheMultiplierIsAtItsHighest) {
    Days game(Monday);
    MissionsManager& missions = AppManagers::Missions();
    // Set 0 goes with a multiplier of 1, so the set with the index of the maximum less one is
    // where the multiplier can't rise further.
    game.profile.Missions.CurrentMissionSet = AppManagers::ScoreMultiplier().MaxMissionMultiplier() - 1;
    // With no active missions in the profile, loading it again makes the manager hand out new
    // ones, this time from the repeatable sets.
    game.profile.Missions.ActiveMissions.clear();
    AppManagers::Profiles().OnProfileLoaded.Raise(game.profile);
    *GameDataManager::Instance().Missions()->RepeatableSets.at(0).Reward = {Data::RewardType::Currency, "Coins", 700};
    const int coins = game.Coins();
    // Runs over a copy, because finishing the last mission can replace the profile's list in the
    // middle of the loop.
    for (const auto wanted = game.profile.Missions.ActiveMissions; const auto& mission : wanted)
        missions.SetMissionAsPurchased(mission);
    EXPECT_EQ(game.Coins(), coins + 700);
}

TEST(Missions, NeverPayWhoSkipsThemHoweverDamagedTheProfileIs) {
    Days game(Monday);
    // No set has a negative index. The cost of skipping has to stay above zero even so, since a
    // negative price would add coins to the wallet.
    game.profile.Missions.CurrentMissionSet = -5;
    AppManagers::Profiles().OnProfileLoaded.Raise(game.profile);
    EXPECT_GT(AppManagers::Missions().GetMissionSkipCost().Value, 0);
}

TEST(Achievements, AreCollectedOnce) {
    Days game(Monday);
    AchievementsManager& achievements = AppManagers::Achievements();
    // Rewards come in different currencies, so the three balances are added up and a payment in
    // any of them shows.
    const auto total = [&] {
        return game.Coins() + game.Balance(CurrencyType::Keys) + game.Balance(CurrencyType::Hoverboards);
    };
    for (const std::string& trophy : achievements.GetAllTrophyTargets())
        game.profile.Trophies.AddTrophy(trophy);
    for (const auto& award : achievements.AllAchievements()) {
        award->Progress = award->Goal;
        achievements.SaveState();
        // A copy from before the collection, with the old tier. Collecting with it a second time,
        // like a double tap, must pay nothing, so the manager has to compare its tier with the
        // real one.
        const Achievement seen = *award;  // as a screen shows it
        const int before = total();
        achievements.CollectAchievement(seen);
        const int after = total();
        achievements.CollectAchievement(seen);
        EXPECT_EQ(total(), after);
        // Two attempts, but only one step up.
        EXPECT_EQ(achievements.GetAchievement(seen.Type())->CurrentTier, seen.CurrentTier + 1);
        EXPECT_FALSE(award->IsTierCompleted()) << seen.Type() << ": the next tier asks for more";
        EXPECT_EQ(*award->NextReward, award->Definition->Tiers[1].Reward) << seen.Type();
        // Rewards of other types don't change the sum, so only currencies can be checked this way.
        if (seen.NextReward->Type == Data::RewardType::Currency) {
            EXPECT_GT(after, before);
        }
    }
    // The collected tier has to come back from the profile. If it were lost, each achievement
    // would stand at its first tier again and could be collected once more.
    AppManagers::Profiles().OnProfileLoaded.Raise(game.profile);  // the next start
    for (const auto& award : achievements.AllAchievements())
        EXPECT_TRUE(award->CurrentTier == 1 && !award->IsTierCompleted()) << award->Type() << " pays once more";
}

/// At the seams of the seasons the challenges of two halves of the year meet.
TEST(DailyChallenge, KeepsItsPrizesOverNight) {
    // 30 June and 31 December lead over night into the other half of the year, 1 January and 1
    // July are the first days of a half, and 28 January is the last day of the first four weeks.
    for (const auto& [month, day] : {std::pair(1, 1), {1, 28}, {6, 30}, {7, 1}, {12, 31}}) {
        const Engine::DateTime noon = *Engine::DateTime::From(2030, month, day, 12);
        Days game(noon);
        const ChallengeManager& challenges = AppManagers::Challenges();
        AppManagers::Challenges().HandleMainScreenEntered();
        ASSERT_TRUE(challenges.CurrentChallenge);
        const std::string today = challenges.CurrentChallenge->ID;
        game.GoTo(noon.AddDays(1));
        // The main screen isn't entered again on the second day. Until that happens yesterday's
        // challenge stays the current one, even after a restart, so its prizes can still be
        // claimed.
        AppManagers::Profiles().OnProfileLoaded.Raise(game.profile);  // the next start
        ASSERT_TRUE(challenges.CurrentChallenge);
        EXPECT_EQ(challenges.CurrentChallenge->ID, today) << month << "/" << day;
    }
}

/// Four weeks of their own begin each season, and end with an outfit. Who has it gets a box.
TEST(DailyChallenge, GivesAnotherPrizeToWhomHasIt) {
    for (const bool hasIt : {false, true}) {
        // The 28th day ends the four weeks, 4 * 7, and so it is the day with the outfit.
        Days game(*Engine::DateTime::From(2030, 1, 28, 10));
        if (hasIt)
            AppManagers::Characters().AddCharacter(CharacterOutfitIdentifier("torvin", "s2"), RewardOrigin::Shop);
        ChallengeManager& challenges = AppManagers::Challenges();
        challenges.HandleMainScreenEntered();
        RunSessionData run;
        // Far more than any tier asks for, so that all of them open in one run.
        run.SetEndGamePoints(10'000'000);
        challenges.ProgressTracker.UpdateLocalProgress(run);
        challenges.ClaimAllAvailableRewards();
        EXPECT_GT(game.Balance(CurrencyType::EventCoins), 0);
        EXPECT_TRUE(AppManagers::Characters().IsOwned("torvin", "s2"));
        const auto box = AppManagers::Rewards().PeekNextLootBoxInQueue(RewardOrigin::DailyChallenge);
        // The outfit is owned in both cases, so the box tells them apart: it is queued only if he
        // had the outfit before. An empty text stands for no box.
        EXPECT_EQ(box.value_or(""), hasIt ? "super_mystery_box" : "");
    }
}

TEST(DailyChallenge, TheBestRunOpensItsRewards) {
    Days game(Monday);
    // Plays a restart: the managers read the profile again, with whatever the test has changed in
    // it.
    const auto startAgain = [&] { AppManagers::Profiles().OnProfileLoaded.Raise(game.profile); };
    game.profile.Missions.CurrentMissionSet = 3;  // whose runs count more is asked for more
    startAgain();
    ChallengeManager& challenges = AppManagers::Challenges();
    challenges.HandleMainScreenEntered();
    ASSERT_TRUE(challenges.HasActiveChallenge());
    const auto locked = challenges.GetLockedRewardTiersForActiveDefault();
    ASSERT_GE(locked.size(), 2u);
    const float asked = challenges.RequirementForTier(*locked[0]);
    startAgain();
    // What a tier asks for must not move with a restart, or a player could lose a goal that he was
    // about to reach.
    EXPECT_EQ(challenges.RequirementForTier(*locked[0]), asked);
    game.profile.Stats.SetHighscore(1'000'000'000);  // no rival is ahead
    // Starts a new run for each question, so the milestone is chosen from the progress made until
    // then.
    const auto nextGoal = [] {
        AppManagers::CoreRunner().StartRun();
        return AppManagers::CoreRunner().GetNextMilestone()->Score;
    };
    const std::int64_t firstGoal = nextGoal();
    EXPECT_EQ(firstGoal, static_cast<std::int64_t>(asked));

    RunSessionData run;
    // Exactly the score that is asked for: reaching it is enough, he needn't pass it.
    run.SetEndGamePoints(static_cast<int>(challenges.RequirementForTier(*locked[0])));
    EXPECT_EQ(challenges.ProgressTracker.UpdateLocalProgress(run).size(), 1u);
    EXPECT_TRUE(challenges.ProgressTracker.UpdateLocalProgress(run).empty()) << "not better than before";
    EXPECT_EQ(challenges.NumUnclaimedRewards(), 1);
    EXPECT_EQ(challenges.GetLockedRewardTiersForActiveDefault().size(), locked.size() - 1);
    EXPECT_GT(nextGoal(), firstGoal) << "the next run is told to reach what he has reached";
    // The second claim finds nothing left under this index and must change nothing, so the count
    // ends at 0.
    challenges.ClaimReward(0);
    challenges.ClaimReward(0);
    EXPECT_EQ(challenges.NumUnclaimedRewards(), 0);
    run.SetEndGamePoints(run.EndGamePoints() + 1);
    challenges.ProgressTracker.UpdateLocalProgress(run);
    EXPECT_EQ(challenges.NumUnclaimedRewards(), 0) << "a better run brings the same again";
}

TEST(Tournament, TheBestFillTheHighestBracketsFirst) {
    const TestWorld world;
    // The brackets come in no useful order; the numbers 3, 1 and 2 rank gold above silver above
    // bronze.
    std::vector<Data::TopRunBracketData> brackets{{"gold", "", 3, {}}, {"bronze", "", 1, {}}, {"silver", "", 2, {}}};
    TopRunGroup group;
    // Gold has one place and silver two. Bronze has 0, which means no limit: three players end up
    // there.
    for (const auto& [id, users] : {std::pair("bronze", 0), std::pair("silver", 2), std::pair("gold", 1)})
        group.brackets.current.matchmaking.bracketMaxUsers.Set(id, users);
    for (const auto& [id, bound] : {std::pair("bronze", 100), std::pair("silver", 200), std::pair("gold", 300)})
        group.brackets.current.bounds.Set(id, bound);
    // Unsorted on purpose: the group has to order its players from best to worst before it hands
    // out the places.
    for (const int score : {0, 950, 150, 900, 800, 250}) {
        group.players.push_back(std::make_shared<TournamentMetaPlayer>());
        group.players.back()->scores.current = score;
    }
    group.Initialize(brackets);
    group.ReevaluateBrackets();
    std::string places;
    for (const auto& player : group.players)
        places += std::to_string(player->scores.current) + " " + player->CurrentBracket + ", ";
    EXPECT_EQ(places, "950 gold, 900 silver, 800 silver, 250 bronze, 150 bronze, 0 bronze, ");
    // The bound of the bracket below opens the next one, so gold asks for silver's 200 and not for
    // its own 300. The player with 250 has passed that, but the better ones have filled gold and
    // silver, and he falls to bronze.
    EXPECT_EQ(group.GetCurrentBracketEntryCondition("gold"), 200);
    // The nearest player ahead of 850 is the one with 900, not the leader with 950.
    EXPECT_EQ(group.GetNextMilestone(850)->scores.current, 900);
}

/// Who buys a box opens that one. Those from runs wait in their order.
TEST(Boxes, FromTheShopComeFirst) {
    Days game(Monday);
    RewardsManager& rewards = AppManagers::Rewards();
    // Both rounds queue the same two boxes in the same order. From the word hunt the first one
    // added comes out first, from the shop the last one.
    for (const auto& [origin, next] :
         {std::pair(RewardOrigin::WordHunt, "mystery_box"), std::pair(RewardOrigin::Shop, "super_mystery_box")}) {
        for (const char* box : {"mystery_box", "super_mystery_box"}) {
            const Data::RewardItemData reward{Data::RewardType::LootBox, box, 1};
            rewards.AddRewardToWallet(&reward, origin);
        }
        EXPECT_EQ(rewards.PeekNextLootBoxInQueue(origin), next);
    }
}

/// One that designers have taken out, or that a newer release has given.
TEST(Boxes, ThatNobodyKnowsWaitAndKeepNoOthersClosed) {
    Days game(Monday);
    // The unknown box is first in the queue, so the manager has to step over it to reach the one
    // behind.
    for (const char* box : {"easter_box", "mystery_box"})
        game.profile.Wallet.AddPendingLootBox(box, RewardOrigin::Run);
    std::string opened;
    for (int time = 0; time < 2; ++time)
        AppManagers::Rewards().OpenQueuedLootbox(
            RewardOrigin::Run,
            [&opened](const PendingLootboxItem& box, const auto&) { opened += box.LootboxID + "|"; });
    // The second call finds nothing that it can open but still answers, with an empty box name.
    // That gives the lone bar at the end.
    EXPECT_EQ(opened, "mystery_box||");
    EXPECT_EQ(AppManagers::Rewards().PeekNextLootBoxInQueue(RewardOrigin::Run), std::nullopt);
    // The manager passes over the unknown box, yet the wallet keeps it, so a release that knows it
    // can still open it.
    EXPECT_EQ(game.profile.Wallet.PeekNextPendingLootBox(RewardOrigin::Run), "easter_box");
}

TEST(Boxes, HoldFromTheLeastToTheMost) {
    Days game(Monday);
    Data::LootTableData table;
    table.Entries.push_back(
        {.Type = Data::LootTableEntryType::Currency, .ID = "Coins", .Weight = 1, .Min = 1, .Max = 2});
    std::set<int> amounts;
    // Two amounts in a hundred draws: if both are about equally likely, missing one is next to
    // impossible. The set shows that Min and Max can both come up and nothing beyond them.
    for (int i = 0; i < 100; ++i)
        amounts.insert(AppManagers::Rewards().GetRewardItemFromLootTable(table, -1)->Value);
    EXPECT_EQ(amounts, (std::set{1, 2}));
}

TEST(Boxes, HoldNoTrophyTwice) {
    Days game(Monday);
    const Data::TrophyData& set = *AppManagers::Achievements().GetTrophySets().at(0);
    // Begins at 1 and so leaves out the first trophy, the only one that a box may still give.
    for (std::size_t had = 1; had < set.Targets.size(); ++had)
        game.profile.Trophies.AddTrophy(set.Targets[had]);
    Data::LootTableData table;
    table.Entries.push_back({.Type = Data::LootTableEntryType::Trophy, .ID = set.Id, .Weight = 1, .Min = 1, .Max = 1});
    // One draw could hit the missing trophy by luck; twenty in a row show that the owned ones are
    // left out.
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(AppManagers::Rewards().GetRewardItemFromLootTable(table, -1)->ID, set.Targets[0]);
}

/// Whatever the player has already: a box never stays empty, and drawing comes to an end.
TEST(Boxes, GiveSomethingAlsoToWhoHasEverything) {
    Days game(Monday);
    for (const auto& [id, character] : GameDataManager::Instance().Characters()->Characters)
        for (const auto& outfit : character->Outfits)
            game.profile.Characters.AddCharacter(CharacterOutfitIdentifier(id, outfit.ID));
    // The outfits went straight into the profile, past the manager, which therefore has to work
    // out anew what is still to be had.
    AppManagers::Characters().ForceRefreshAvailableCharacters();
    for (const char* box : {"mystery_box", "super_mystery_box", "mini_mystery_box"})
        for (int i = 0; i < 50; ++i) {
            // Set to 0 for each box, so a callback that never comes counts as an empty box too.
            std::size_t rewards = 0;
            AppManagers::Rewards().OpenLootBox(box, [&](const auto& found) { rewards = found.size(); });
            EXPECT_GT(rewards, 0u) << box;
        }
    // Tokens lead to characters, and he has them all. After 150 boxes he must hold none of them,
    // and coins have to be among what he got.
    for (const auto& token : GameDataManager::Instance().LootTables()->GetWeightedTokens())
        EXPECT_EQ(game.Balance(Currency::ToCurrency(token.ID)), 0) << token.ID << " brings him nobody any more";
    EXPECT_GT(game.Coins(), 0);
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
