/*
 * Takes a player through days, weeks and seasons of timed content and checks what is on offer,
 * paid out or reset at each date. The first test calls TimeSlotRules directly; the others build a
 * Days object at a chosen moment, and where time has to pass they move its clock with GoTo. They
 * then ask the managers and the game data, which are reached through static accessors, so each
 * check rests on the steps before it in the same test. Because of that, the order of clock
 * changes, data processing, pickups and claims is part of what is tested. Small helpers finish a
 * hunt, describe a day's event or compare prices, so that the tests can compare whole days.
 */
#include "App/AppCore.h"
#include "GameData/Records/Cities.h"
#include "GameData/Records/LiveEvents.h"
#include "GameData/Records/LootTables.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Promotions.h"
#include "GameData/Records/RewardedPopups.h"
#include "GameData/Records/Scheduler.h"
#include "GameData/Records/Shop.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Goals/CharacterHuntManager.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/Goals/WordHuntManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Meta/LiveOps/RewardedPopupsManager.h"
#include "Meta/LiveOps/TimeSlotRules.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Tests/Meta/Days.h"
#include "Tests/Profile/Saved.h"

#include <set>

namespace QARVO::Dunrail::Meta {
namespace {

using Data::TimeRepetitionFrequency;
using Engine::DateTime;

// The result of From is dereferenced unchecked, so pass only dates that exist in 2030, which has
// no 29 February.
DateTime On(int month, int day, int hour, int minute = 0, int second = 0) {
    return *DateTime::From(2030, month, day, hour, minute, second);
}

// Each case repeats a slot that first runs on 1 January from 10:00 to 11:00. With Daily and at
// most 3 occurrences the indexes are 0, 1 and 2, on 1, 2 and 3 January. At 10:30 on 2 January
// index 1 is running, so the next is index 2. At 10:30 on 3 January nothing follows, so the
// running index 2 itself is returned as happening, and later it stays the answer but no longer
// happens.
TEST(TimeSlots, ComeAgainUntilTheirEnd) {
    using enum TimeRepetitionFrequency;
    struct Case {
        TimeRepetitionFrequency frequency;
        // Zero sets no limit: the daily cases with 0 are ended by `until` alone, and the weekly
        // ones go on.
        int atMost;
        // An occurrence that would begin after `until` doesn't count: with 2 January, 12:00, the
        // one of 3 January is left out. A default value, as in the weekly cases, ends nothing.
        DateTime until, now;
        TimeSlotStatus next;
    };
    const DateTime always = DateTime::Last();
    const auto is = [](int index, int month, int day, bool isHappening) {
        return TimeSlotStatus{index, On(month, day, 10), On(month, day, 11), isHappening};
    };
    for (const Case& c :
         std::initializer_list<Case>{{Daily, 3, always, On(1, 2, 10, 30), is(2, 1, 3, false)},
                                     {Daily, 3, always, On(1, 3, 10, 30), is(2, 1, 3, true)},
                                     {Daily, 3, always, On(1, 3, 12), is(2, 1, 3, false)},  // over: nothing to wait for
                                     {Daily, 3, always, On(1, 4, 10, 30), is(2, 1, 3, false)},
                                     {Daily, 0, On(1, 2, 12), On(1, 1, 12), is(1, 1, 2, false)},
                                     {Daily, 0, On(1, 2, 12), On(1, 2, 10, 30), is(1, 1, 2, true)},
                                     {Weekly, 0, {}, On(1, 4, 10), is(1, 1, 8, false)},
                                     {Weekly, 0, {}, On(1, 8, 10, 30), is(2, 1, 15, false)}}) {
        Data::TimeSlotData slot;
        slot.StartTime = On(1, 1, 10);
        slot.DurationInSeconds = 3600;
        slot.RepetitionData = std::make_shared<Data::TimeRepetitionData>();
        slot.RepetitionData->Frequency = c.frequency;
        slot.RepetitionData->MaxOccurrences = c.atMost;
        slot.RepetitionData->RepeatUntil = c.until;
        EXPECT_EQ(TimeSlotRules::NextOccurrence(slot, slot.StartTime, c.now, false), c.next)
            << "at " << c.now.Day() << " January, " << c.now.Hour() << ":" << c.now.Minute();
        // With true as the last argument the running occurrence may be the answer, so its
        // Happening has to agree with what Status says of the same moment.
        EXPECT_EQ(TimeSlotRules::Status(slot, slot.StartTime, c.now).Happening,
                  TimeSlotRules::NextOccurrence(slot, slot.StartTime, c.now, true).Happening);
    }
}

TEST(PersonalOffers, BeginOnThePlayersSecondDay) {
    Days game(On(6, 7, 17));  // a Friday
    const auto isMade = [] {
        return !GameDataManager::Instance().Promotions()->GetPromotionData("personalOffer")->ProductsData.empty();
    };
    // The data are processed by hand here, so that the empty offer on the first day is a result of
    // processing and not of its absence.
    DataProcessor::ProcessPreparedData();
    EXPECT_FALSE(isMade());
    game.GoTo(On(6, 8, 17));
    EXPECT_TRUE(isMade());
}

/// An event of the player's own begins its slot: the end of his first lesson, or the offer itself.
TEST(PersonalOffers, EndWithTheSlotThatAnEventBegan) {
    Days game(On(6, 3, 10));
    game.profile.Identity.CreationDate = On(6, 2, 10);
    game.profile.Tutorial.MarkTutorialAsCompleted(On(6, 3, 10));
    // Points the offer at the given slot, halves nothing by itself, and lets ProcessPreparedData
    // decide whether the sale applies now. The shared game data are changed, so it is called after
    // each GoTo, when any reload that the move caused is over. The product is looked up before
    // processing and read after it, which needs processing to keep the same object.
    const auto price = [](const std::string& slot) {
        auto& promotions = *GameDataManager::Instance().Promotions();
        Data::UserCateredPromotionData& offer = promotions.UserCateredPromotions.at(0);
        offer.TimeSlot = slot;
        offer.OfferFrequency = 30 * 86'400;
        promotions.GetPromotionData(offer.ID)->ProductSales = {{"", "sprocka", {}, 0.5f, "", 0}};
        Data::ProductData& runner = *GameDataManager::Instance().Products()->GetProduct("sprocka");
        DataProcessor::ProcessPreparedData();
        return runner.ProductSalesInfo ? "less" : "full";
    };
    for (const char* slot : {"personalDay", "afterTutorial"}) {
        // The second slot needs a fresh start: the clock goes back from 18 to 3 June, and an offer
        // resolved in the first round would otherwise still count.
        game.profile.Shop.ResolvedPromotions.Clear();
        game.GoTo(On(6, 3, 11));
        EXPECT_STREQ(price(slot), "less") << slot;
        game.GoTo(On(6, 18, 12));
        EXPECT_STREQ(price(slot), "full") << slot;
    }
    // The offer's frequency is 30 days. Counted from 3 June, 11:00, they are over on 3 July at
    // 11:00, so by noon on 4 July it may be made again.
    game.GoTo(On(7, 4, 12));
    EXPECT_STREQ(price("personalDay"), "less") << "it is made anew each month";
}

// Does nothing if today's word is already complete. Otherwise each pickup has to bring the hunt
// forward, or the loop would not end.
void FindAllLetters() {
    while (!AppManagers::WordHunt().WordHuntInstance.HasCompletedHunt())
        AppManagers::WordHunt().WordHuntLetterPickedUp();
}
// The highest amount that an entry of the table can give, or 0 for a table without entries.
// Comparing it between days shows whether another version of the same table is in force.
int JackpotOf(const char* table) {
    int most = 0;
    for (const auto& entry : GameDataManager::Instance().LootTables()->GetLootTableData(table)->Entries)
        most = std::max(most, entry.Max);
    return most;
}

// The parameter is the time zone that is handed to Days.
struct Zone : testing::TestWithParam<const char*> {};

/// Everything begins and ends by the clock on the player's wall.
TEST_P(Zone, AWeekBringsSomethingNewEachDay) {
    Days game(On(6, 3, 10), GetParam());
    game.profile.Tutorial.MarkTutorialAsCompleted(On(6, 3, 10, 5));
    const auto word = [] { return AppManagers::WordHunt().WordHuntInstance.CurrentWord; };
    const auto product = [](const std::string& id) { return GameDataManager::Instance().Products()->GetProduct(id); };
    const auto featured = [] {
        const auto& city = AppManagers::Cities().FeaturedCity();
        return city ? city->ID() : "";
    };
    const auto& rewards = AppManagers::WordHunt().GetWordHuntRewards();
    // Adds up all currency balances and the number of unopened boxes, so that a reward shows in
    // the sum whether it is paid as money or queued as a box. The checks below compare the growth
    // with the reward's Value.
    const auto owned = [&game] {
        int sum = 0;
        for (const auto& [type, balance] : game.profile.Wallet.Currencies)
            sum += balance.Value;
        for (const auto& [origin, boxes] : game.profile.Wallet.LootboxQueue.UnopenedLootBoxes)
            sum += static_cast<int>(boxes.size());
        return sum;
    };

    // Monday
    const std::string firstWord = word();
    int before = owned();
    FindAllLetters();
    EXPECT_EQ(owned(), before + rewards[0].Value);
    FreeStuffManager& free = AppManagers::FreeStuff();
    game.GoTo(On(6, 3, 10, 30));
    EXPECT_TRUE(free.IsFreeLootBoxAvailable());
    free.HandleCollectFreeLootBox();
    const int wait = GameDataManager::Instance().Shop()->FreeStuff.FreeLootBoxTime;
    // Two seconds before the wait is over the box must still be closed, and at the full wait it
    // must be open.
    game.GoTo(On(6, 3, 10, 30).AddSeconds(wait - 2));
    EXPECT_FALSE(free.IsFreeLootBoxAvailable());
    game.GoTo(On(6, 3, 10, 30).AddSeconds(wait));
    EXPECT_TRUE(free.IsFreeLootBoxAvailable());

    // Tuesday: boxes hold something else
    const int jackpot = JackpotOf("mysteryBox_loottable");
    // The clock passes midnight, which must reload the data once. The move to 0:02 further down
    // stays within the day and finds 0, so `reloads` tells of the latest GoTo and isn't a running
    // total.
    game.GoTo(On(6, 4, 0, 1));
    EXPECT_EQ(game.reloads, 1);
    EXPECT_NE(word(), firstWord);
    EXPECT_NE(JackpotOf("mysteryBox_loottable"), jackpot);
    before = owned();
    FindAllLetters();
    // The word was also completed on Monday, so the second reward in the row is due and the streak
    // becomes 2.
    EXPECT_EQ(owned(), before + rewards[1].Value);
    EXPECT_EQ(game.profile.WordHunt.CurrentStreak, 2);
    game.GoTo(On(6, 4, 0, 2));
    EXPECT_EQ(game.reloads, 0);

    // Thursday: a missed day begins the row anew
    game.GoTo(On(6, 6, 8));
    // Tuesday's richer or poorer table must not stay behind: the jackpot is Monday's again.
    EXPECT_EQ(JackpotOf("mysteryBox_loottable"), jackpot);
    EXPECT_EQ(game.profile.WordHunt.CurrentStreak, 0);

    // The weekend: something that he lacks for less, another city, and names to collect
    const DateTime weekend = DayOf("wordyWeekend", On(6, 6, 12)).AddHours(-12).AddSeconds(60);
    game.GoTo(weekend);
    const auto* const offered =
        GameDataManager::Instance().Promotions()->GetPromotionData("personalOffer")->ProductsData.at(0);
    // Id and price are copied, as the product is looked up anew by its id once the weekend is
    // over.
    const std::string onSale = offered->Id;
    const int price = offered->ProductSalesInfo->ReplacedPrice.Value;
    EXPECT_LT(offered->Cost.Value, price);
    const std::string city = featured();
    ASSERT_NE(city, "");
    EXPECT_EQ(AppManagers::Cities().DaysUntilFeatured(city), 0) << "one runs there";
    const std::string& next = GameDataManager::Instance().Cities()->FeaturedCityData[0].FeaturedCityID;
    // The first city in the list is due in 7 days, unless it is the very one that runs now, when
    // the answer is 0.
    EXPECT_EQ(AppManagers::Cities().DaysUntilFeatured(next), next == city ? 0 : 7) << "it comes before each week's";
    // `name` is a reference and follows the hunt to the next runner, while `firstName` is a copy.
    // The loop below ends only because of this difference. The reference is read again after later
    // moves of the clock, so the hunt has to keep CurrentWord in place.
    const std::string& name = AppManagers::CharacterHunt().CharacterHuntInstance.CurrentWord;
    const std::string firstName = name;
    before = owned();
    while (name == firstName)
        AppManagers::CharacterHunt().CharacterHuntLetterPickedUp();
    EXPECT_GT(owned(), before);

    game.GoTo(On(6, 10, 0, 1));
    EXPECT_EQ(product(onSale)->Cost.Value, price);
    EXPECT_EQ(featured(), "");

    // On one day a board is sold, and on one a runner's name counts more
    int markets = 0, stars = 0;
    // From Monday to Thursday, each just after midnight. The sums count every hit on every day, so
    // 1 means one day for the board, and one runner on one day for the multiplier.
    for (int day = 10; day < 14; ++day) {
        game.GoTo(On(6, day, 0, 1));
        // Availability is worked out anew before asking, so the answer belongs to the day just
        // begun.
        AppManagers::Boards().ForceRefreshAvailableBoards();
        markets += AppManagers::Boards().IsAvailable("drifter");
        for (const auto& [id, runner] : GameDataManager::Instance().Characters()->Characters)
            stars += AppManagers::ScoreMultiplier().GetCharacterTotalMultiplierValue(id) > 0;
    }
    EXPECT_EQ(markets, 1);
    EXPECT_EQ(stars, 1);
    game.GoTo(weekend.AddDays(7));
    EXPECT_NE(name, firstName) << "the next weekend begins with another runner";
}

/// Also for who starts the game anew meanwhile: then their hours come from the disk.
TEST_P(Zone, BadgesOfADaysOffersLastForThatDay) {
    const DateTime noon = DayOf("newBoards", On(6, 3, 12));
    // Declared outside the loop, so the files outlive each game and the next one starts from what
    // the last has saved.
    const TestFolders folders;
    std::vector<std::string> offers;
    // Noon, 23:00 and 1:00 of the next day: before the player has looked, after he has looked on
    // the same day, and past midnight.
    for (const int hours : {0, 11, 13}) {
        const Days game(noon.AddHours(hours), GetParam());
        InGameNotificationsManager& news = AppManagers::InGameNotifications();
        news.GatherNotifications();
        // Only the first game collects the paths. The later ones check the same list, even when
        // the badges themselves are gone.
        if (hours == 0)
            for (const auto& badge : news.GetNotifications("me.boards", false))
                if (badge->Type == UINotificationType::LimitedTimeOffer)
                    offers.push_back(badge->Path);
        ASSERT_FALSE(offers.empty());
        for (const std::string& offer : offers) {
            // With true a badge counts although it has been looked at, so this follows the offer's
            // end alone. With false only an unseen badge counts, so it is gone from the second
            // game on.
            EXPECT_EQ(news.IsNotificationActive(offer, true), hours < 12) << "it ends at midnight";
            EXPECT_EQ(news.IsNotificationActive(offer, false), hours == 0) << "he has looked";
        }
        news.ClearNotifications("me.boards");
        ExpectAllIsSaved();
    }
}
// These are POSIX zones, whose sign is reversed: XXX8 is eight hours behind UTC, XXX-13 thirteen
// ahead. In the last, summer time begins on day 156, which is 5 June, at 2:00, and ends on day
// 300, 27 October, at 3:00. The change thus falls into the week that is played through above,
// between its Tuesday and its Thursday.
INSTANTIATE_TEST_SUITE_P(LiveOps, Zone, testing::Values("UTC", "XXX8", "XXX-13", "AAA-1BBB,J156/2,J300/3"));

/// What the page of today's event shows.
std::string WhatIsOn() {
    // Joins what a player could notice about the event into one text, which is only meant to be
    // compared with that of another day. An event with none of these parts gives an empty text, so
    // two such events a week apart count as the same.
    const LiveEventsManager& events = AppManagers::LiveEvents();
    const LiveEventInstance* const event = events.GetActiveDailyEvent();
    if (!event)
        return "nothing";
    std::string shown;
    if (const auto* const jackpot = events.GetMegaJackpotRewardEntry(event->EventId))
        shown += std::to_string(jackpot->Max) + jackpot->ID;
    if (const auto* const runner = events.GetEventCharacterMultiplierData(event->EventId))
        shown += runner->Id;
    if (const auto products = events.GetProductsForEvent(event->EventId); !products.empty())
        shown += products[0]->Id;
    if (const auto* const today = event->GetCurrentOccurrenceData(); today && today->CharacterSetSelection)
        for (const std::string& runner : AppManagers::CharacterHunt().GetCharacterSet())
            shown += runner + ' ';
    return shown;
}

/// Whoever reckons finds nothing that costs less in smaller packs on the same day.
void ExpectFairPrices() {
    // Packs are compared only if they give the same item for the same currency. The prices per
    // piece are compared by multiplying crosswise, which avoids division: 500 pieces for 10
    // against 100 for 3 give 10 * 100 = 1000 and 3 * 500 = 1500, which is fair, while 500 for 16
    // would give 1600 and fail. Only the first item of a pack is looked at, so each pack needs at
    // least one.
    const GameDataManager& data = GameDataManager::Instance();
    // A copy of the list, so that adding currency packs leaves the shop's own group as it is.
    std::vector<Data::ProductData*> packs = data.Shop()->Boosts.SingleUseGroup->Products;
    for (const Data::ShopLayoutData& part : data.Shop()->GetShopLayout())
        for (const Data::ShopWidgetData& card : part.Widgets)
            if (card.Product && card.Product->ProductType == Data::ProductType::CurrencyPack && !card.Product->IsFree())
                packs.push_back(card.Product);
    for (const auto* large : packs)
        for (const auto* small : packs) {
            const auto &more = large->Items[0], &less = small->Items[0];
            if (more.ID == less.ID && more.Value > less.Value && large->Cost.CurrencyType == small->Cost.CurrencyType) {
                EXPECT_LE(large->Cost.Value * less.Value, small->Cost.Value * more.Value)
                    << small->Id << " is cheaper than " << large->Id;
            }
        }
}

TEST(Weeks, DifferOnEachOfTheirDays) {
    Days game(On(6, 3, 0, 1));
    std::vector<std::string> days, words;
    for (int day = 0; day < 10 * 7; ++day) {  // with five Tuesdays in July
        game.GoTo(On(6, 3, 0, 1).AddDays(day));
        days.push_back(WhatIsOn());
        words.push_back(AppManagers::WordHunt().WordHuntInstance.CurrentWord);
        const std::vector<std::string>& names = AppManagers::CharacterHunt().GetCharacterSet();
        // The set is empty on days without a hunt for names; on the others the runner must be in
        // it exactly once.
        EXPECT_EQ(std::ranges::count(names, "torvin"), names.empty() ? 0 : 1) << "a beginner has nobody else";
        if (day >= 7) {
            EXPECT_NE(days[day], days[day - 7])
                << "day " << day << " is as a week before: players would see nothing new";
        }
        for (const auto& [id, product] : GameDataManager::Instance().Products()->Products)
            if (const auto& sale = product->ProductSalesInfo;
                sale && product->Cost.CurrencyType == sale->ReplacedPrice.CurrencyType) {
                EXPECT_LT(product->Cost.Value, sale->ReplacedPrice.Value) << id << " is on sale, and costs as much";
            }
        ExpectFairPrices();
    }
    const auto first = days.begin();
    // The check in the loop only compares neighbouring weeks, so a plan that repeats after two or
    // three weeks would pass it. Here one differing day in the week is enough.
    for (int week : {1, 2, 3})
        EXPECT_FALSE(std::equal(first, first + 7, first + 7 * week)) << "week " << week;
    // A set drops duplicates, so 28 entries mean that no word comes twice in the first four weeks.
    EXPECT_EQ(std::set(words.begin(), words.begin() + 28).size(), 28u);
}

TEST(WordHunt, GoesOnToBringItsBestPrize) {
    const Days game(On(6, 7, 12));
    const auto& prizes = AppManagers::WordHunt().GetWordHuntRewards();
    // A streak as long as the list points one past its end: with 5 prizes the last index is 4. The
    // last prize must be given again.
    game.profile.WordHunt.CurrentStreak = static_cast<int>(prizes.size());
    EXPECT_EQ(AppManagers::WordHunt().GetNextReward(), prizes.back());
}

TEST(CharacterHunt, GoesOnWhereAnUpdateHasBroughtAShorterName) {
    const Days game(On(6, 7, 12));
    CharacterHuntManager& hunt = AppManagers::CharacterHunt();
    // The saved place lies beyond the end of a shorter name. After Refresh a single pickup has to
    // be enough to finish that name and go on to the next.
    game.profile.CharacterHunt.CurrentLetterIndex = 20;
    hunt.Refresh();
    const std::string name = hunt.CharacterHuntInstance.CurrentWord;
    hunt.CharacterHuntLetterPickedUp();
    EXPECT_NE(hunt.CharacterHuntInstance.CurrentWord, name);
}

TEST(CharacterHunt, ItsBadgeIsAtWhoseLettersThereAreThisWeekend) {
    const DateTime friday = On(3, 8, 12);
    Days game(friday);
    for (int days = 0; days < 4 * 7; days += 7) {
        game.GoTo(friday.AddDays(days));
        std::vector<std::string> marked;
        // Only event badges that expire before the next Friday noon belong to this weekend, and
        // there must be exactly one.
        for (const auto& badge : AppManagers::InGameNotifications().GetNotifications("me.characters", false))
            if (badge->Type == UINotificationType::Event && badge->Expiration < friday.AddDays(days + 7))
                marked.push_back(badge->Path);
        const std::string runner = "me.characters." + AppManagers::CharacterHunt().GetCharacterSet().front();
        EXPECT_EQ(marked, std::vector{runner});
        AppManagers::InGameNotifications().ClearNotifications(runner);
        EXPECT_FALSE(AppManagers::InGameNotifications().IsNotificationActive(runner, false)) << "he has looked";

        CharacterHuntManager& hunt = AppManagers::CharacterHunt();
        EXPECT_EQ(hunt.CharacterHuntInstance.CurrentLetterIndex(), 0) << "they were last weekend's";
        // One pickup more than the name has letters: for a name of 6 the seventh already belongs
        // to the next one. This leaves a started name behind, which the next round expects to find
        // back at letter 0.
        for (std::size_t letter = 0; letter <= hunt.GetCharacterSet().front().size(); ++letter)
            hunt.CharacterHuntLetterPickedUp();  // the last one is of the next name
    }
}

TEST(Market, SellsARunnerForCoinsWhoOtherwiseTakesCaps) {
    Days game(On(6, 10, 10));
    const auto offer = [] { return GameDataManager::Instance().Products()->GetProduct("boxley"); };
    const Currency usual = offer()->Cost;
    int day = 0;  // until it is his turn
    // Tries up to 27 further days. If his turn doesn't come, the assertion below stops the test
    // before anything is bought. `day` is kept, because the price is checked again on the day
    // after.
    while (offer()->Cost.CurrencyType != CurrencyType::Coins && ++day < 4 * 7)
        game.GoTo(On(6, 10, 10).AddDays(day));
    ASSERT_EQ(offer()->Cost.CurrencyType, CurrencyType::Coins);
    // The wallet holds exactly the price, so a balance of 0 shows that this amount was taken and
    // in coins.
    game.profile.Wallet.SetCurrency(CurrencyType::Coins, offer()->Cost.Value);
    AppManagers::Shop().TryPurchaseProduct(offer(), [](const PurchaseEventData&) {});
    EXPECT_EQ(game.Coins(), 0);
    EXPECT_TRUE(AppManagers::Shop().IsProductOwned(*offer()));
    game.GoTo(On(6, 10, 10).AddDays(day + 1));
    EXPECT_EQ(offer()->Cost.CurrencyType, usual.CurrencyType);
}

TEST(Market, LeavesNoBadgeAtWhatThePlayerHas) {
    Days game(On(6, 9, 10));
    const auto isNew = [](const char* path) {
        return AppManagers::InGameNotifications().IsNotificationActive(path, false);
    };
    // `day` lives in the lambda and is kept between calls, so the second wait goes on where the
    // first stopped and the clock doesn't run back. Both waits share the limit of eight weeks.
    auto waitFor = [&, day = 0](const char* path) mutable {
        while (!isNew(path) && ++day < 8 * 7)
            game.GoTo(On(6, 9, 10).AddDays(day));
        return isNew(path);
    };
    EXPECT_TRUE(waitFor("me.boards.trolley"));
    AppManagers::Boards().AddBoardOrUpgrade(BoardUpgradeIdentifier("trolley"), {});
    EXPECT_FALSE(isNew("me.boards.trolley"));

    EXPECT_TRUE(waitFor("me.characters.boxley"));
    AppManagers::Characters().AddCharacter(CharacterOutfitIdentifier("boxley"), {});
    EXPECT_FALSE(isNew("me.characters.boxley"));
}

TEST(Season, UnlocksByTokensAndPaysInOrder) {
    Days game(On(6, 3, 10));
    SeasonHuntManager& hunt = AppManagers::SeasonHunt();
    // Looks the tier up in the current season at each call, so after the change to July the same
    // index means a tier of the new season.
    const auto tier = [&](std::size_t index) { return hunt.CurrentSeasonHunt->Tiers.at(index); };
    const auto claim = [&](std::size_t index) { return hunt.ClaimTierRewards(tier(index), false); };
    EXPECT_TRUE(tier(0)->IsGift() && tier(0)->IsUnlocked());
    EXPECT_FALSE(hunt.ShouldSpawnToken()) << "the gift comes first";
    const int coins = game.Coins();
    claim(0);
    EXPECT_GT(game.Coins(), coins);
    EXPECT_TRUE(hunt.ShouldSpawnToken());

    // The number required for tier 2 unlocks tier 1 as well but not tier 3, so it is a total and
    // not a step from the tier before.
    for (int i = 0; i < tier(2)->TokensRequired(); ++i)
        hunt.SeasonTokenPickedUp();
    EXPECT_TRUE(tier(1)->IsClaimable && tier(2)->IsUnlocked() && !tier(3)->IsUnlocked());
    // Having the tokens isn't enough: tier 2 can be claimed only once tier 1 has been.
    EXPECT_FALSE(tier(2)->IsClaimable);
    claim(1);
    claim(1);
    EXPECT_TRUE(tier(2)->IsClaimable);
    claim(2);
    EXPECT_TRUE(AppManagers::Rewards().PeekNextLootBoxInQueue(RewardOrigin::SeasonHunt));

    // By noon on the last day the pool must hold enough tokens for every remaining tier. They are
    // claimed in rising order, as each claim opens the next.
    game.GoTo(On(6, 30, 12));
    while (hunt.HasTokensLeftInPool())
        hunt.SeasonTokenPickedUp();
    for (std::size_t index = 3; index < hunt.CurrentSeasonHunt->Tiers.size(); ++index) {
        EXPECT_TRUE(tier(index)->IsClaimable) << index;
        claim(index);
    }
    // The popup of the old season is marked as shown, so that its return in July can only come
    // from the new one.
    hunt.NewSeasonHuntPopupShown();

    game.GoTo(On(7, 1, 0, 1));
    EXPECT_EQ(game.profile.SeasonHunt.CollectedTokens, 0);
    EXPECT_TRUE(hunt.ShouldShowNewSeasonHuntPopup());
    EXPECT_TRUE(tier(0)->IsUnlocked() && !tier(0)->IsMainRewardClaimed() && !tier(1)->IsUnlocked());
}

TEST(Season, TakesItsTicketsAlong) {
    for (const int year : {2030, 2032}) {  // with and without a 29 February
        // The first half of the year has 181 days in 2030 and 182 in 2032. A season counted as 181
        // days from 1 January would end at midnight on 30 June in the leap year, a day early,
        // which the check at noon on that day would catch.
        Days game(*DateTime::From(year, 6, 29, 12));
        const auto expectThatItsLastPartEndsWithIt = [] {
            const SeasonHunt& season = *AppManagers::SeasonHunt().CurrentSeasonHunt;
            EXPECT_EQ(season.CurrentPartEndTime(), season.TimeSlot.EndTime) << season.ID();
        };
        expectThatItsLastPartEndsWithIt();
        const Data::RewardItemData tickets{Data::RewardType::Currency, "EventCoins", 30};
        AppManagers::Rewards().AddRewardToWallet(&tickets, RewardOrigin::SeasonHunt);
        EXPECT_FALSE(game.profile.Wallet.HasExpired(CurrencyType::EventCoins));
        game.GoTo(*DateTime::From(year, 6, 30, 12));
        EXPECT_FALSE(AppManagers::SeasonHunt().CurrentSeasonHunt->IsExpired()) << year;
        game.GoTo(*DateTime::From(year, 7, 1, 0, 1));
        EXPECT_EQ(AppManagers::SeasonHunt().CurrentSeasonHunt->ID(), "secondHalf");
        EXPECT_TRUE(game.profile.Wallet.HasExpired(CurrencyType::EventCoins)) << year;
        game.GoTo(*DateTime::From(year, 12, 31, 12));
        expectThatItsLastPartEndsWithIt();
    }
}

TEST(Season, BeginsAnewWhenItComesBackNextYear) {
    // The same season returns a year later, so its identity alone can't tell old tokens from new;
    // its start can. The second round removes the start from the save, which leaves LastSaved to
    // tell the years apart.
    for (const bool isSavedWithoutStart : {false, true}) {
        Days game(On(9, 3, 10));
        SeasonHuntModel& saved = game.profile.SeasonHunt;
        AppManagers::SeasonHunt().AddSeasonTokens(100);
        if (isSavedWithoutStart) {
            saved.CurrentSeasonStart = {};
            saved.LastSaved = On(9, 3, 10);
        }
        // Late in the same season the tokens must still be there, whichever way the save is dated.
        game.GoTo(On(12, 31, 23));
        AppManagers::SeasonHunt().ForceRefresh();
        EXPECT_EQ(saved.CollectedTokens, 100);

        game.GoTo(On(9, 3, 10).AddDays(365));
        AppManagers::SeasonHunt().ForceRefresh();
        EXPECT_EQ(saved.CollectedTokens, 0);
        EXPECT_EQ(saved.RewardCount(), 1) << "the gift";
    }
}

/// An empty battery sets a device's clock back to a year in which there was no season and no word.
TEST(Clock, ThatIsWrongForOneStartCostsNothing) {
    Days game(On(9, 3, 10));
    AppManagers::SeasonHunt().AddSeasonTokens(100);
    FindAllLetters();
    // All rewards recorded so far. At the end only those still unlocked are counted, so one that
    // was lost or locked again would show.
    const int unlocked = game.profile.SeasonHunt.RewardCount();

    game.GoTo(*DateTime::From(2015, 1, 1));
    // Both managers are made to look at the wrong year, as the test would prove little if they
    // hadn't noticed it.
    AppManagers::SeasonHunt().ForceRefresh();
    AppManagers::WordHunt().Refresh();
    game.GoTo(On(9, 4, 10));

    EXPECT_EQ(game.profile.WordHunt.CurrentStreak, 1);
    const auto& rewards = game.profile.SeasonHunt.Rewards;
    EXPECT_EQ(std::ranges::count_if(rewards, [](const auto& reward) { return reward->IsUnlocked(); }), unlocked);
}

TEST(Clock, ThatWasAheadAndIsSetBackBringsEachMidnight) {
    Days game(On(6, 3, 10));
    const auto word = [] { return AppManagers::WordHunt().WordHuntInstance.CurrentWord; };
    game.GoTo(On(6, 10, 10));
    // The first step goes back six days, the second forward across two midnights. Each must bring
    // one reload and another word, so the next midnight can't be left waiting at 11 June, where
    // the clock had been.
    for (const DateTime time : {On(6, 4, 10), On(6, 6, 0, 1)}) {
        const std::string before = word();
        game.GoTo(time);
        EXPECT_EQ(game.reloads, 1);
        EXPECT_NE(word(), before);
    }
}

/// Of one whose owner has looked what next year brings, or mistyped it.
TEST(Clock, ThatWasYearsAheadDelaysGiftsByADayAtMost) {
    // 3650 days on is 31 May 2040. Everything below leaves a time stamp from that day in the
    // profile.
    Days game(On(6, 3, 10).AddDays(3650));
    FreeStuffManager& gifts = AppManagers::FreeStuff();
    RewardedPopupsManager& popups = AppManagers::RewardedPopups();
    ChallengeManager& challenges = AppManagers::Challenges();
    gifts.HandleCollectFreeLootBox();
    popups.NotifyOfflineEarningsGiven();
    game.profile.AdPlacement.UpdateVisualizations("free_coins");
    challenges.HandleMainScreenEntered();
    ASSERT_TRUE(challenges.HasActiveChallenge());
    game.profile.Tutorial.MarkTutorialAsCompleted(AppCore::ClientTime());

    game.GoTo(On(6, 3, 10));
    EXPECT_FALSE(challenges.HasActiveChallenge()) << "that day's would last until then";
    EXPECT_LE(game.profile.Tutorial.TutorialCompletionTime, AppCore::ClientTime()) << "a newcomer's offer begins then";
    // 25 hours after the clock was put right, so a full day has passed and none of the waits may
    // still count from 2040.
    game.GoTo(On(6, 4, 11));
    EXPECT_TRUE(gifts.IsFreeLootBoxAvailable());
    EXPECT_EQ(game.profile.AdPlacement.TotalDailyCount, 0);
    EXPECT_GT(popups.GetOfflineEarnings(GameDataManager::Instance().RewardedPopups()->OfflineEarningsPopup), 0);
}

/// He joined it after midnight.
TEST(Clock, OfWhoFliesWestKeepsHisChallenge) {
    Days game(On(6, 3, 1));
    AppManagers::Challenges().HandleMainScreenEntered();
    // Six hours back is the evening before the day he joined. Unlike a jump back by years, this
    // must not end the challenge.
    game.GoTo(On(6, 2, 19));
    EXPECT_TRUE(AppManagers::Challenges().HasActiveChallenge());
}

TEST(GameDataReload, MayBeCutShortByTheEndOfTheGame) {
    for (int frames : {0, 1, 4}) {
        Days game(On(6, 3, 23, 59));
        AppManagers::Instance().Update(0.1f);
        // Nothing awaits the load: it is detached, runs for the given number of frames, and the
        // game is then destroyed at the end of the round. There is no expectation to check; the
        // test passes if taking the game down in the middle of a load does no harm.
        Engine::Detach(DataProcessor::LoadAndProcessData());
        for (int i = 0; i < frames; ++i)
            game.Step(1.0f / 60.0f);
    }
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
