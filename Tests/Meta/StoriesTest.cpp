/*
 * Lets a player live through days and weeks and checks what must hold across the managers: money
 * adds up, rewards are neither locked away nor paid twice, and time brings progress. A Days object
 * sets the clock and holds the profile; the tests move the clock, feed runs, letters and tokens
 * into the managers, and listen to their events to learn what came of it. Chance comes from
 * generators with a fixed seed, so a failure can be repeated. The last tests take away the game
 * data or spoil the back end's answers, and ask that play goes on.
 */
#include "Ads/AdPlacementsManager.h"
#include "App/AppCore.h"
#include "App/AppNetwork.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Friends/FriendsManager.h"
#include "Backend/Friends/LeaderboardsManager.h"
#include "Engine/Json/Json.h"
#include "Foundation/Variables/Variables.h"
#include "GameData/Records/Hunts.h"
#include "GameData/Records/Products.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Competition/TopRunManager.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Goals/Achievement.h"
#include "Meta/Goals/AchievementSystem.h"
#include "Meta/Goals/AchievementsManager.h"
#include "Meta/Goals/CharacterHuntManager.h"
#include "Meta/Goals/MissionConditionHelper.h"
#include "Meta/Goals/MissionTargetHelper.h"
#include "Meta/Goals/MissionsManager.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/Goals/WordHuntManager.h"
#include "Meta/LiveOps/MailBoxManager.h"
#include "Meta/Run/RunSessionData.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Tests/Finish.h"
#include "Tests/Meta/Days.h"
#include "Tests/Profile/Saved.h"
#include "Tests/Server/ServedByBackEnd.h"

#include <random>

namespace QARVO::Dunrail::Meta {
namespace {

using Engine::DateTime;

// A Monday, so that day % 7 gives the weekday in tests that count from it: 0 is Monday, 5 and 6
// are the weekend.
const DateTime Monday = *DateTime::From(2030, 6, 3, 10);

/// Somebody buys, wins, opens, skips and plays for weeks, in any order. Each balance is the sum of what was told of it,
/// whoever pays gets everything for its price, and no prize comes twice.
TEST(Ledger, AddsUpWhateverThePlayerDoes) {
    Days game(Monday);
    // The draws depend on their order, so a deed that draws once more changes the whole course
    // after it. count must not be 0, since below takes the remainder by it.
    std::mt19937 chance(1);
    const auto below = [&chance](std::size_t count) { return static_cast<int>(chance() % count); };
    WalletModel& wallet = game.profile.Wallet;
    // books starts from the balances, because the listener hears only of changes. paid keeps what
    // went out, as positive numbers: a change of -30 adds 30, one of +50 adds nothing. So a price
    // of 500 is seen even if the product gives 800 back in the same currency.
    std::map<CurrencyType, int> books, paid;
    for (const auto& [type, balance] : wallet.Currencies)
        books[type] = balance.Value;
    wallet.OnCurrencyUpdated.Add({&books, [&](const Currency& balance, int change, RewardOrigin) {
                                      books[balance.CurrencyType] += change;
                                      paid[balance.CurrencyType] -= std::min(change, 0);
                                  }});
    const auto expectNothingFrom = [&](const auto& deed) {
        const auto before = books;
        deed();
        EXPECT_EQ(books, before) << "it pays twice";
    };

    ShopManager& shop = AppManagers::Shop();
    const auto buy = [&](const Data::ProductData& product) {
        const auto before = books;
        const bool wasOwned = shop.IsProductOwned(product);
        PurchaseEventData result;
        paid.clear();
        shop.TryPurchaseProduct(&product, [&result](const PurchaseEventData& answer) { result = answer; });
        // The answer may come a little later, so time runs on before result is read. The callback
        // writes into this local, so it has to have come by the end of the call.
        game.Run(0.1f);
        if (!result.IsSuccess()) {
            EXPECT_EQ(books, before) << product.Id;
            return;
        }
        EXPECT_FALSE(wasOwned) << product.Id;
        EXPECT_EQ(paid[product.Cost.CurrencyType], product.IsFree() ? 0 : product.Cost.Value) << product.Id;
        EXPECT_TRUE(!product.CanOnlyBeBoughtOnce || shop.IsProductOwned(product)) << product.Id;
        for (const auto& item : product.Items)
            EXPECT_TRUE(item.IsConsumable() || shop.IsProductItemOwned(item)) << product.Id;
    };
    const auto canPay = [&wallet](const Currency& price) {  // as screens do before they skip something
        const bool isEnough = wallet.CanAfford(price);
        if (isEnough)
            wallet.RemoveCurrency(price);
        return isEnough;
    };

    auto& conditions = game.Data<MissionConditionHelper>("Conditions");
    MissionsManager& missions = AppManagers::Missions();
    SeasonHuntManager& season = AppManagers::SeasonHunt();
    ChallengeManager& challenges = AppManagers::Challenges();
    AchievementsManager& awards = AppManagers::Achievements();
    CharacterHuntManager& names = AppManagers::CharacterHunt();
    // It waits in the Shop queue from the start, so the deed that opens boxes has to cope with it
    // and must not report an empty find.
    wallet.AddPendingLootBox("box of another release", RewardOrigin::Shop);
    DateTime now = Monday;
    // A failure names a deed by its place in this table, from 0, which moves the clock by up to 19
    // hours, to 8, which collects awards.
    const std::function<void()> deeds[] = {
        [&] { game.GoTo(now = now.AddHours(below(20))); },
        [&] {
            RunSessionData run;
            run.SetCoinsPickedUp(below(2000));
            run.SetAvailableKeysForUse(below(3));
            run.SetEndGamePoints(below(300'000));
            wallet.TransferFrom(run);  // in silence
            // No event tells of this transfer, so the books are kept by hand here; without these
            // two lines they would fall behind the wallet.
            books[CurrencyType::Coins] += run.TotalCoins();
            books[CurrencyType::Keys] += run.AvailableKeysForUse();
            challenges.HandleMainScreenEntered();
            challenges.ProgressTracker.UpdateLocalProgress(run);
            challenges.ClaimAllAvailableRewards();
            expectNothingFrom([&] { challenges.ClaimAllAvailableRewards(); });
        },
        [&] {
            const auto& products = GameDataManager::Instance().Products()->Products;
            buy(*std::next(products.begin(), below(products.Count()))->second);
        },
        [&] {
            const Data::RewardItemData coins{Data::RewardType::Currency, "Coins", 500};
            AppManagers::FreeStuff().HandleSocialMediaRewardClaimed("", coins, "page " + std::to_string(below(1000)));
        },
        [&] {
            season.AddSeasonTokens(below(20));
            // The loop goes over a copy of the list, which stays as it is whatever a claim does to
            // the hunt. A tier that has just been claimed must refuse a second claim.
            for (const auto tiers = season.CurrentSeasonHunt->Tiers; const auto& tier : tiers)
                if (season.ClaimTierRewards(tier, false)) {
                    EXPECT_FALSE(season.ClaimTierRewards(tier, false));
                }
            season.SkipCurrentTier({});
        },
        [&] {
            for (const RewardOrigin origin :
                 {RewardOrigin::Shop, RewardOrigin::SeasonHunt, RewardOrigin::DailyChallenge, RewardOrigin::Default})
                if (AppManagers::Rewards().PeekNextLootBoxInQueue(origin))
                    AppManagers::Rewards().OpenQueuedLootbox(origin, [](const auto& box, const auto& found) {
                        EXPECT_FALSE(found.empty()) << box.LootboxID;
                    });
        },
        [&] {
            for (int letters = below(8); letters > 0; --letters) {
                AppManagers::WordHunt().WordHuntLetterPickedUp();
                names.CharacterHuntLetterPickedUp();
            }
            // canPay takes the money as it answers, so it has to stand last: before IsHappening it
            // would charge for a skip that doesn't take place. The same goes for the missions
            // below.
            if (names.IsHappening() && canPay(names.GetCharacterHuntSkipCost()))
                names.CharacterHuntCharacterSkipped();
        },
        [&] {
            missions.ClearMissionsBeforeRun();
            for (const auto wanted = game.profile.Missions.ActiveMissions; const auto& mission : wanted)
                missions.OnTargetUpdate(mission->Target, below(mission->Goal + 1), conditions);
            missions.CalculateMissionsStateAfterRun();
            // Three missions are taken to be active; with fewer, at would throw.
            const auto mission = game.profile.Missions.ActiveMissions.at(below(3));
            if (!mission->Completed && canPay(missions.GetMissionSkipCost()))
                missions.SetMissionAsPurchased(mission);
        },
        [&] {
            // Progress is capped at the goal: at 7 of 10, a draw of 6 gives 10 and not 13.
            for (const auto& award : awards.AllAchievements())
                if (!award->IsTrophy())  // those count what he has
                    award->Progress = std::min(award->Goal, award->Progress + below(award->Goal + 1));
            awards.SaveState();
            for (const auto all = awards.AllAchievements(); const auto& award : all)
                if (award->IsTierCompleted()) {
                    // The copy still says that the tier is complete after the first collection has
                    // changed the award. Collecting with it again must pay nothing.
                    const Achievement seen = *award;  // as a screen shows it
                    awards.CollectAchievement(seen);
                    expectNothingFrom([&] { awards.CollectAchievement(seen); });
                }
        }};
    for (int step = 0; step < 400; ++step) {
        const int deed = below(std::size(deeds));
        // After a deed, the wallet and the books must agree and the profile be saved. ASSERT ends
        // the test at the first gap, since later steps would only carry it along.
        deeds[deed]();
        ExpectAllIsSaved();
        for (const auto& [type, balance] : books) {
            ASSERT_EQ(wallet.GetCurrency(type), balance)
                << static_cast<int>(type) << " after deed " << deed << " in step " << step;
            ASSERT_GE(balance, 0);
        }
    }
    // The checks in buy also hold if nothing can be bought, so this asks that he does own
    // something by now.
    EXPECT_GT(game.profile.Characters.OwnedCharacters.Count() + game.profile.Boards.OwnedBoards.Count(), 3u);

    // Somebody has saved for all that is left.
    for (const auto& products = GameDataManager::Instance().Products()->Products;
         const auto& [id, product] : products) {
        // He gets exactly the price just before he buys, so lack of money is no reason for a
        // refusal; a purchase that is declined must still cost nothing.
        wallet.AddCurrency(product->Cost.CurrencyType, product->Cost.Value, RewardOrigin::Default);
        buy(*product);
        ExpectAllIsSaved();
    }
    for (const auto& [id, board] : game.profile.Boards.OwnedBoards)
        for (const std::string& power : board->GetActiveUpgrades())
            AppManagers::Boards().TurnOffUpgrade(id, power);
    ExpectAllIsSaved();
}

/// Who has all that a step gives can go on. When the season ends, things are given and coins are not.
TEST(Season, NeverLocksItsRewardsAway) {
    Days game(Monday);
    SeasonHuntManager& hunt = AppManagers::SeasonHunt();
    const auto tier = [&](std::size_t index) { return hunt.CurrentSeasonHunt->Tiers.at(index); };
    // The first step now gives only a character that he has already, with nothing to fall back on.
    // The claim must still succeed with an empty list, which isn't the same as a refused claim,
    // and open the second step.
    tier(0)->MainRewardData->TierRewards = {{Data::RewardType::Character, "torvin.default"}};
    tier(0)->MainRewardData->FallbackRewards.clear();
    hunt.AddSeasonTokens(400);
    EXPECT_EQ(hunt.ClaimTierRewards(tier(0), false), std::vector<Data::RewardItemData>());
    EXPECT_TRUE(tier(1)->IsClaimable);

    const int coins = game.Coins();
    EXPECT_FALSE(AppManagers::Characters().IsOwned("odile", "default"));
    // One minute into July the season is over. He has claimed the first step alone: the character
    // comes by itself, while the coins stay as they were.
    game.GoTo(*DateTime::From(2030, 7, 1, 0, 1));
    EXPECT_EQ(game.Coins(), coins);
    EXPECT_TRUE(AppManagers::Characters().IsOwned("odile", "default"));
}

/// Eight runs a day for two weeks, most of them short. No day may pass without anything reached or bought.
///
/// `FORTNIGHT=1` prints the days: for whoever changes a price.
TEST(Fortnight, BringsSomethingEveryDay) {
    using enum MissionTarget;
    // What a minute brings, in hundredths, and how long the runs of a day are, in percent of that.
    static constexpr std::pair<MissionTarget, int> run[] = {{CollectScore, 870'000},
                                                            {PickupCoins, 30'000},
                                                            {DodgeBarriers, 1200},
                                                            {Jump, 2000},
                                                            {Roll, 1000},
                                                            {PickupKeys, 40},
                                                            {PickupMysteryBoxes, 60},
                                                            {PickupPowerups, 320},
                                                            {PickupJetpacks, 40},
                                                            {PickupMagnets, 80},
                                                            {PickupScoreMultiplers, 70},
                                                            {PickupSneakers, 80},
                                                            {PickupWordTokens, 170},
                                                            {StayInLane, 1500},
                                                            {SpendHoverboards, 50}};
    // They add up to 900, so he plays nine minutes a day.
    static constexpr int lengths[] = {50, 100, 50, 100, 50, 100, 150, 300};
    Days game(Monday);
    game.profile.Tutorial.MarkTutorialAsCompleted(Monday);
    auto& conditions = game.Data<MissionConditionHelper>("Conditions");
    MissionsManager& missions = AppManagers::Missions();
    WordHuntManager& words = AppManagers::WordHunt();
    SeasonHuntManager& season = AppManagers::SeasonHunt();
    ShopManager& shop = AppManagers::Shop();

    std::string today;
    const auto note = [&today](const std::string& what) { today += (today.empty() ? "" : ", ") + what; };
    words.OnWordHuntCompleted.Add({&today, [&] {
                                       note("the word");
                                       missions.OnTargetUpdate(CompleteWords, 1, conditions);
                                   }});
    missions.OnMissionSetCompleted.Add({&today, [&](const Data::MissionSetData&) { note("a mission set"); }});
    shop.ProductAcquiredWithCurrency.Add(
        {&today, [&](const ProductAcquiredEventData& sale) { note(sale.ProductData->Id); }});

    std::map<MissionTarget, int> left;  // from one run to the next
    for (int day = 0; day < 14; ++day) {
        game.GoTo(Monday.AddDays(day));
        for (const int length : lengths) {
            const int points = AppManagers::ScoreMultiplier().BaseMultiplier();
            // Works in whole numbers and carries the hundredths over. At 40 keys a minute in
            // hundredths, the runs of the first day add 20, 40, 20, 40, 20, 40, 60 and 120: the
            // fourth, seventh and eighth bring one key each, and 60 are left for the next day. The
            // largest product, 870'000 * 300, is 261'000'000, which an int of 32 bits holds.
            const auto brings = [&](MissionTarget target, int hundredths) {
                const int all = left[target] + hundredths * length / 100 * (target == CollectScore ? points : 1);
                left[target] = all % 100;
                return all / 100;
            };
            // A run first clears up, then reports its targets, hands over its coins and settles
            // the missions. Buying comes last, so it can spend what the run has earned.
            missions.ClearMissionsBeforeRun();
            conditions.ResetConditions();
            for (const auto& [target, hundredths] : run)
                missions.OnTargetUpdate(target, brings(target, hundredths), conditions);
            // CompleteWords and None are only keys here, under which left keeps the remainders of
            // letters and tokens. Letters come at 170 like PickupWordTokens in the table, so both
            // counts stay equal.
            for (int letter = brings(CompleteWords, 170); letter > 0; --letter)
                words.WordHuntLetterPickedUp();
            for (int token = brings(None, 180); token > 0; --token)
                season.SeasonTokenPickedUp();
            RunSessionData brought;
            // 300 coins a minute, as the 30'000 hundredths of PickupCoins say; who changes one
            // must change the other.
            brought.SetCoinsPickedUp(3 * length);
            game.profile.Wallet.TransferFrom(brought);
            missions.CalculateMissionsStateAfterRun();
            for (const auto tiers = season.CurrentSeasonHunt->Tiers; const auto& tier : tiers)
                if (season.ClaimTierRewards(tier, false))
                    note("a season's step");
            BuyTheCheapest();
        }
        EXPECT_FALSE(today.empty()) << "day " << day + 1;
        if (std::getenv("FORTNIGHT"))
            std::printf("day %2d, %5d coins left: %s\n", day + 1, game.Coins(), today.c_str());
        today.clear();
    }
}

/// Four weeks of eight runs a day, with a little of all that the game has. An award that doesn't move in them is one
/// that nobody can win.
TEST(Month, MovesEachAward) {
    using enum MissionTarget;
    Days game(Monday);
    game.profile.Tutorial.MarkTutorialAsCompleted(Monday);
    // The system gets its references by field name, before Initialize is called. Channels are
    // found by name, so the Start raised below is the one that the system was given.
    auto& counted = game.Data<MissionTargetHelper>("Counted");
    auto& awards = game.Data<AchievementSystem>(
        "Awards", {{"_missionTargetHelper", Engine::Ref(counted)},
                   {"_runStarted", game.Channel("Start")},
                   {"_gameEndedRunEvent", game.Channel("End")},
                   {"_sneakersEnabled", game.Channel("SneakersOn")},
                   {"_sneakersDisabled", game.Channel("SneakersOff")},
                   {"_achievementCompleteEvent", Engine::Ref(game.Data<EventChannelAchievement>("Reached"))},
                   {"_isInPlayState", Engine::Ref(game.Data<Common::BoolVariable>("Playing"))}});
    awards.Initialize();
    game.FindData<Common::BoolVariable>("Playing")->SetValue(true);
    RewardsManager& rewards = AppManagers::Rewards();
    const auto openBoxes = [&rewards](const char* id, int count) {
        for (int i = 0; i < count; ++i) {
            ProfileManager::Current()->Wallet.AddPendingLootBox(id, RewardOrigin::Run);
            rewards.OpenQueuedLootbox(RewardOrigin::Run, [](const auto&, const auto&) {});
        }
    };

    const int exactly = AppManagers::Achievements().GetAchievement("PickupCoinsSingleRun")->Goal;
    for (int day = 0; day < 28; ++day) {
        game.GoTo(Monday.AddDays(day));
        const int points = AppManagers::ScoreMultiplier().BaseMultiplier();
        for (int run = 0; run < 8; ++run) {
            game.Channel("Start")->Raise();
            for (const auto& award : AppManagers::Achievements().AllAchievements())
                EXPECT_EQ(award->SingleRunProgress, 0) << award->Type() << " counts the run before";
            // Score has to come before the first coin, dodge and change of lane: the three awards
            // checked below count what is scored without these, and could not move otherwise.
            // Afterwards their progress in this run must be back at 0.
            counted.Notify(CollectScore, 1500 * points);  // until he takes the first coin, and leaves his lane
            counted.Reset(StayInLane);
            counted.Notify(PickupCoins, run == 0 ? exactly : 40 * run);  // once a day he tries to get just enough
            counted.Notify(DodgeBarriers, 12);
            counted.Notify(PickupPowerups, 4);
            counted.Notify(PickupKeys, run % 2);
            for (const char* const award : {"ScoreNoCoinsSingleRun", "ScoreNoDodgeSingleRun", "ScoreSingleLane"})
                EXPECT_EQ(AppManagers::Achievements().GetAchievement(award)->SingleRunProgress, 0) << award;
            if (run % 4 == 0)
                AppManagers::Missions().OnMissionCompleted.Raise(game.profile.Missions.ActiveMissions[0]);
            // Time runs while the sneakers are on: 12 seconds in the last run of a day, a tenth of
            // a second in the others.
            game.Channel("SneakersOn")->Raise();
            counted.HandleRunTime(run == 7 ? 12.0f : 0.1f);
            game.Channel("SneakersOff")->Raise();
            game.Channel("End")->Raise();
        }
        while (!AppManagers::WordHunt().WordHuntInstance.HasCompletedHunt())
            AppManagers::WordHunt().WordHuntLetterPickedUp();
        // Letters come on Saturdays and Sundays only. On Mondays a tournament reward is reported,
        // gold on days 0 and 14, diamond on days 7 and 21.
        if (day % 7 >= 5)
            for (int letter = 0; letter < 8; ++letter)
                AppManagers::CharacterHunt().CharacterHuntLetterPickedUp();
        if (day % 7 == 0)
            AppManagers::TopRun().OnCollectTopRunReward.Raise(day % 14 == 0 ? "gold" : "diamond");
        openBoxes("mystery_box", 4);
        openBoxes("super_mystery_box", 1);
        counted.Notify(DailyChallengeClaim, 2);
        // true counts as 1, so a challenge is completed on every third day, and 0 is reported on
        // the others.
        counted.Notify(DailyChallengeComplete, day % 3 == 0);
        AppManagers::AdPlacements().OnDailyVideoWatched.Raise();
        AppManagers::Leaderboards().CollectedCoinsFromFriend.Raise(50);
        for (const char* const outfit : {"s2", "rain"})
            if (day == 20)
                AppManagers::Characters().AddCharacter(CharacterOutfitIdentifier("torvin", outfit), RewardOrigin::Shop);
    }
    game.GoTo(Monday.AddDays(29));  // on Tuesdays a box may hold a jackpot
    openBoxes("super_mystery_box", 1000);

    // Progress is asked for and not completion: four weeks need not win an award, but they must
    // move it.
    for (const auto& award : AppManagers::Achievements().AllAchievements())
        EXPECT_GT(award->Progress, 0) << award->Type() << " doesn't move: its goal is too far away, or nothing counts";
}

/// Game data that can't be read leaves everything as it was, and is asked for again.
TEST(GameDataReload, IsTriedAgainUntilItWorks) {
    Days game(*DateTime::From(2030, 6, 5, 23, 59));
    game.GoTo(*DateTime::From(2030, 6, 6, 0, 1));
    // The product is looked up anew at each call, since a reload may replace the records and a
    // kept reference would miss that. A price of 1 marks the loaded data: while it reads 1,
    // nothing has been loaded again.
    const auto price = []() -> int& {
        return GameDataManager::Instance().Products()->GetProduct("trolley_default")->Cost.Value;
    };
    price() = 1;
    const std::filesystem::path data = Engine::Folders::ApplicationData() + "/tolvar", away = data.string() + "2";
    std::filesystem::rename(data, away);
    // After midnight the data can't be found, neither at 0:01 nor at 0:03. The check is an EXPECT
    // because an ASSERT would leave the test with the folder still under its other name.
    game.GoTo(*DateTime::From(2030, 6, 7, 0, 1));
    game.GoTo(*DateTime::From(2030, 6, 7, 0, 3));
    EXPECT_EQ(price(), 1);
    std::filesystem::rename(away, data);
    game.GoTo(*DateTime::From(2030, 6, 7, 0, 5));
    EXPECT_GT(price(), 1);
    game.errors.Take();
}

/// Answers in which something is missing or of another kind. Nobody may trust what comes from outside.
TEST(Answers, OfAnyShapeAreSurvived) {
    Days game(Monday);
    BackEndOfATest back;
    AppServices& services = AppServices::Instance();
    services.Initialize(std::make_shared<Engine::HttpClient>());
    services.SetupEndpoint(BackEndOfATest::Address);
    AuthManager& auth = AppManagers::Auth();
    services.Tokens = &auth;
    auth.Setup(BackEndOfATest::Address + std::string("/v1.0"));
    Finish(auth.InitializeUser());
    Finish(AppCore::Network().UpdateNetworkReachability());
    AppManagers::Challenges().HandleMainScreenEntered();

    std::mt19937 chance(1);
    const auto spoil = [&chance](std::string text) {
        // Whole members and values go, so most of it is still JSON.
        static constexpr const char* others[] = {"null", "[]", "{}", "-1", "\"x\"", "[null]", "1e400"};
        // Holds the places behind colons, also those inside strings, which is how some answers
        // cease to be JSON.
        std::vector<std::size_t> values;
        for (std::size_t i = 0; i < text.size(); ++i)
            if (text[i] == ':')
                values.push_back(i + 1);
        // A body without a colon, such as an empty one, goes back as it is; otherwise the draw
        // below would take a remainder by 0.
        if (values.empty())
            return text;
        const std::size_t begin = values[chance() % values.size()];
        std::size_t end = begin;
        // Finds the end of the value. Opening brackets count before the test and closing ones
        // after it, so the value keeps its own closing bracket. In {"a":[1,2],"b":3} the value of
        // a starts at depth 1, passes the comma inside, falls to 0 behind the ] and ends at the
        // next comma; null in its place gives {"a":null,"b":3}.
        for (int depth = 0; end < text.size(); ++end) {
            depth += text[end] == '{' || text[end] == '[';
            if (depth == 0 && (text[end] == ',' || text[end] == '}' || text[end] == ']'))
                break;
            depth -= text[end] == '}' || text[end] == ']';
        }
        return text.replace(begin, end - begin, others[chance() % std::size(others)]);
    };
    // From here on the host's requests go through this function, which lets the back end answer
    // and then spoils about three answers in four. Signing in came before, and answers under
    // /auth/ are left whole, so the player stays known.
    Engine::HttpHosts::Lead(BackEndOfATest::Host, [&](const Engine::HttpRequest& request) {
        Engine::HttpResponse answer = back.backEnd->Answer(request);
        if (request.url.find("/auth/") == std::string::npos && chance() % 4 != 0)
            answer.body = spoil(answer.body);
        return answer;
    });
    for (int i = 0; i < 200; ++i) {
        Finish(AppManagers::TopRun().FetchAndSetTournamentAsync(true));
        // The cached group is dropped and the mails are marked as stale, so that later rounds ask
        // again. What Finish returns isn't checked: it is enough that the managers get through and
        // can still score a run on whatever they have kept.
        AppManagers::Challenges().ClearCachedGroup();
        Finish(AppManagers::Challenges().CreateChallengeGroupAsync({}));
        AppManagers::MailBox().NeedsRefresh = true;
        Finish(AppManagers::MailBox().FetchMail({}));
        RunSessionData run;
        run.SetEndGamePoints(1000 * i);
        AppManagers::Challenges().ProgressTracker.UpdateLocalProgress(run);
    }
    game.errors.Take();
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
