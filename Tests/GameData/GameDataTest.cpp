/*
 * Holds the shipped game data to the rules the game relies on, and tries the records that carry
 * it. The fixture keeps the data as a raw JSON tree: the checks take the tree itself, while Read()
 * turns it into typed records for tests that follow links between products, events, boards and
 * promotions. Mistakes are planted in the tree to prove that the checks find and place them. The
 * later tests build small records by hand and need no shipped data, so they show the behaviour at
 * the edges with numbers of their own.
 */
#include "GameData/GameDataCheck.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Achievements.h"
#include "GameData/Records/Boards.h"
#include "GameData/Records/Challenges.h"
#include "GameData/Records/Characters.h"
#include "GameData/Records/Cities.h"
#include "GameData/Records/LiveEvents.h"
#include "GameData/Records/LootTables.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Promotions.h"
#include "GameData/Records/RunConfiguration.h"
#include "GameData/Records/Scheduler.h"
#include "GameData/Records/Shop.h"
#include "GameData/Records/SpawnData.h"

#include "Components/Json/JsonApi.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Json/Json.h"
#include "Engine/World.h"
#include "Tests/ErrorLog.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <set>

namespace QARVO::Dunrail::Meta {
namespace {

using namespace Data;
using testing::ElementsAre;
using testing::HasSubstr;

struct ShippedGameData : testing::Test {
    Engine::World world;
    // Read anew for each test, so a test may edit it freely. Edits have to come before Read() to
    // show up in the records.
    std::shared_ptr<Engine::JsonDict> set = ReadShippedGameData();

    // Hold the result for as long as pointers taken from it are in use, since the records hang on
    // it.
    std::shared_ptr<DunrailGameData> Read() {
        return Components::Json::JsonApi::ReflectionDeserializeDom<DunrailGameData>(set);
    }
};

// Keeps the texts alone, so that a failed match prints the mistakes in words.
std::vector<std::string> Told(const std::vector<GameDataMistake>& mistakes) {
    std::vector<std::string> told;
    std::ranges::transform(mistakes, std::back_inserter(told), &GameDataMistake::what);
    return told;
}

// ElementsAre() without arguments matches only an empty list, and lists what was found when it
// fails.
TEST_F(ShippedGameData, HasNoMistakes) { EXPECT_THAT(Told(CheckGameData(set)), ElementsAre()); }

struct PlantedMistake {
    const char* path;   // from the file on; in lists from 0 on
    // Written as JSON, so a text brings its own quotation marks: "dear" in quotes is a string,
    // -300 a number.
    const char* wrong;  // none: it is taken away
    // A part of the message is enough; the file's name at its beginning is checked apart from it.
    const char* told;
};
// Several rows may aim at the same field with different mistakes, since each row gets a tree of
// its own. The last step of a path has to name a field of a record, not a place in a list.
const PlantedMistake plantedMistakes[] = {
    // What records say of themselves.
    {"products.products.starter_pack.canOnlyBeBoughtTwice", "true", "nobody reads this (did you mean"},
    {"products.products.sprocka.productType", R"("Charakter")", "there is no \"Charakter\""},
    {"products.products.hoverboard_single.cost.value", R"("dear")", ": products.hoverboard_single.cost.value: "},
    {"products.products.hoverboard_single.cost.value", "-300", "is less than 0"},
    {"lootboxes.lootboxes.mystery_box.lootTable", R"("mysteryBox")",
     "there is no LootTableData \"mysteryBox\" (did you mean \"mysteryBox_loottable\"?)"},
    {"scheduler.timeSlots.0.startTime", R"("2020-01-01 00:00:00")", "would be read as"},
    {"spawnChances.spawnSets.0.activationChance", "1.5", "is more than 1"},
    {"characters.defaultCharacters.startingCharacters", R"(["torvim"])", "(did you mean \"torvin\"?)"},
    {"cities.featuredCityData.0.featuredCityID", R"("nairoby")", "(did you mean \"nairobi\"?)"},
    {"characters.characters.sprocka.id", R"("torvin")", "another CharacterData has the id \"torvin\", too"},
    {"runConfiguration.reviveCosts.keyCostCap", "", "has no \"keyCostCap\""},
    // What the game relies on.
    {"products.products.jetpack_1.items", "[]", "should hold one item"},
    {"products.products.agda.cost.value", "", "has no price"},
    {"products.products.sprocka.items.0.id", R"("sprokka.default")", "there is no Character"},
    {"products.products.bouncer_season.cost.value", "1", "sells \"bouncer\" at another price than \"bouncer_season\""},
    {"products.products.coins_large.items.0.value", "1000000",
     "sold again by \"coins_large\", on the days of their sales, it brings a gain"},
    {"promotions.adHocPromotions.1.promotionGroupId", "", "no \"promotionGroupId\" that shop.json shows"},
    {"liveEvents.liveEvents.mysteryMonday.recurringData.0.multipliers.0.id", R"("troley")", "no Hoverboard \"troley\""},
    {"scheduler.timeSlots.0.duration", "0", "is over as soon as it begins"},
    {"loottables.lootTables.0.entries.0.id", R"("keys")", "there is no Currency \"keys\""},
    {"missions.story.0.missionSet.0.goal", "0", "without a goal"},
    {"missions.story.0.missionSet.0.target", R"("None")", "nothing counts for"},
    {"missions.story.0.missionSet.0.target", R"("SkipMissions")", "players read the text"},
    {"adPlacements.adPlacements.0.id", R"("another")", "asks for the placement"},
};

TEST_F(ShippedGameData, PlantedMistakesAreNamedWithTheirPlace) {
    for (const auto& [path, wrong, told] : plantedMistakes) {
        // Reading the data again keeps the mistakes apart; otherwise a message from an earlier row
        // could satisfy a later one.
        const auto broken = ReadShippedGameData();
        Engine::Value place = broken;
        std::string rest = path;
        const std::string file = rest.substr(0, rest.find('.'));
        // Walks down one step for each dot and leaves the last name in rest. For
        // "scheduler.timeSlots.0.duration" it passes scheduler, timeSlots and the list's first
        // entry, then stops with "duration".
        for (std::size_t dot; (dot = rest.find('.')) != rest.npos; rest.erase(0, dot + 1)) {
            const std::string step = rest.substr(0, dot);
            place = place.List() ? (*place.List())[std::stoi(step)] : (*place.Dict())[step];
            // A path that no longer fits the shipped data ends the test here, before the mistake
            // is planted in the wrong place.
            ASSERT_FALSE(place.IsNone()) << step << " of " << path;
        }
        // Setting also adds a field that wasn't there, as with "canOnlyBeBoughtTwice".
        if (*wrong)
            place.Dict()->Set(rest, Engine::ReadJson(wrong).value);
        else
            place.Dict()->Remove(rest);
        // One mistake may cause several messages, so it is enough that one of them names the right
        // file and holds the expected words.
        EXPECT_THAT(Told(CheckGameData(broken)),
                    testing::Contains(testing::AllOf(testing::StartsWith(file + ".json: "), HasSubstr(told))))
            << path;
    }
}

TEST_F(ShippedGameData, RecordsFindEachOther) {
    const auto data = Read();
    const LootBoxData* const box = data->LootBoxes->GetLootBoxData("mystery_box");
    ASSERT_TRUE(box);
    // Compares pointers: the name in the loot box has become a link to the very table in the
    // collection, not to a copy. The same holds for the products of a shop group below.
    EXPECT_EQ(box->LootTable, data->LootTables->GetLootTableData("mysteryBox_loottable"));
    EXPECT_TRUE(data->Shop->GetValuePacksProductsGroup());
    EXPECT_EQ(data->Shop->GetProductGroup("characters")->Products[0],
              data->Products->GetProduct(data->Shop->GetProductGroup("characters")->Products[0]->Id));
    EXPECT_EQ(data->Characters->GetCharacter("nobody"), nullptr);

    // A file that is absent from the set gives a null record and doesn't stop the others from
    // being read.
    set->Remove("leaderboards");
    EXPECT_EQ(Read()->Leaderboards, nullptr);
}

TEST_F(ShippedGameData, AsksMoreForEachLevelOfAPower) {
    const auto data = Read();
    for (const auto& [power, levels] : data->Shop->Boosts.Upgrades)
        for (std::size_t i = 1; i < levels.size(); ++i)
            EXPECT_GT(levels[i]->Cost.Value, levels[i - 1]->Cost.Value) << levels[i]->Id;
}

/// While all others of its set rest, even the rarest thing is drawn each time.
TEST_F(ShippedGameData, LeavesNothingRareAloneInItsSet) {
    const auto data = Read();
    for (const SpawnSetData& things : data->SpawnData->SpawnSets)
        for (const SpawnEntryData& rare : things.SpawnEntries) {
            // An entry that rests no longer than the set itself is ready again whenever the set
            // is, so it competes with the rare one at each draw.
            const auto keepsItRare = [&](const SpawnEntryData& other) {
                return &other != &rare && other.MinDistanceToPrevious <= things.MinDistanceToPrevious;
            };
            // Taken inside the loop over the entries, so it is never asked of an empty list.
            const int most = std::ranges::max(things.SpawnEntries, {}, &SpawnEntryData::Weight).Weight;
            // Rare means less than a fifth of the greatest weight. With 100 as the greatest, 20
            // passes by itself, while 19 needs another entry that keeps it rare.
            EXPECT_TRUE(rare.Weight * 5 >= most || std::ranges::any_of(things.SpawnEntries, keepsItRare))
                << rare.SpawnID;
        }
}

/// What one of them changes, the other must say, in each week.
TEST_F(ShippedGameData, OffersOnEachDayOfAnEventWhatThatDayIsAbout) {
    const auto data = Read();
    for (const ScheduledPromotionData& scheduled : data->Promotions->AdHocPromotions) {
        const PromotionData& offer = *data->Promotions->GetPromotionData(scheduled.ID);
        // Only recurring offers tied to an event have weeks to compare.
        if (offer.PromotionType != PromotionType::Recurring || offer.LinkedEventId.empty())
            continue;
        LiveEventData& event = *data->LiveEvents->GetLiveEventData(offer.LinkedEventId);
        EXPECT_EQ(scheduled.TimeSlot, event.TimeSlot) << offer.ID;
        // Must stop the test when the lengths differ: GetRecurringData() gives the last day for a
        // week past the end, so the loop would compare the wrong days without noticing.
        ASSERT_EQ(offer.ProductSales.size(), event.RecurringData.size()) << offer.ID;
        for (int week = 0; week < std::ssize(offer.ProductSales); ++week) {
            const std::string& product = offer.ProductSales[week].ProductID;
            // The product and the thing it sells have ids of their own. An outfit's id such as
            // "sprocka.default" is taken apart below to get the character that the event's
            // multiplier is for.
            const std::string& sold = data->Products->GetProduct(product)->GetMainItem()->ID;
            const RecurringLiveEventData& day = *event.GetRecurringData(week);
            // Either the event itself adds the product, or it has a multiplier for the character
            // being sold.
            EXPECT_TRUE(day.IsAddingProduct(product) ||
                        day.FindMultiplier(TemporaryMultiplierType::Character,
                                           CharacterOutfitIdentifier::FromID(sold).Character))
                << offer.ID << " sells " << product << " in week " << week;
        }
    }
}

/// A power that no board has is one that players never see.
TEST_F(ShippedGameData, HasABoardForEachPower) {
    const auto data = Read();
    std::set<HoverboardPowerType> powers;
    for (const auto& [id, board] : data->Boards->Boards) {
        powers.insert(board->DefaultVariation->PowerType);
        for (const BoardUpgradeData& upgrade : board->Upgrades)
            powers.insert(upgrade.Variation->PowerType);
    }
    // The set counts each power once, however many boards have it, so the sizes agree only when
    // each entry of the enum is on some board. A new entry fails here until a board or an upgrade
    // uses it.
    EXPECT_EQ(powers.size(), Engine::EnumInfoOf<HoverboardPowerType>().entries.size());
}

TEST_F(ShippedGameData, NamesOnlyWhatTheContentHas) {
    // The names are looked up in this store, so it has to be loaded before the first search.
    Engine::ContentStore::Current().Load(Engine::ContentStore::ShippedFolder());
    EXPECT_THAT(FindMissingContent(set), ElementsAre());
    // Four names are spoiled from here on, one each for a character, a product, a hunt and an
    // event. The shipped data must have passed before, as the next check allows further messages.
    set->GetDict("characters")->GetDict("characters")->GetDict("agda")->Set("configuration", "nobody");
    set->GetDict("products")->GetDict("products")->GetDict("board_pack")->Set("icon", "nothing");
    (*set->GetDict("hunts")->GetList("seasonHunts"))[0].Dict()->Set("seasonTokenId", "lantren");
    const auto event = set->GetDict("liveEvents")->GetDict("liveEvents")->GetDict("wordyWeekend");
    (*event->GetDict("spawnSet")->GetList("spawnEntries"))[0].Dict()->Set("spawnId", "Letter");
    // Five messages come from the four changes, because the hunt's token id is used for both an
    // icon and an object in the run. The character's configuration is looked up with an ending
    // added: "nobody" becomes "nobody_default_run".
    EXPECT_THAT(FindMissingContent(set), testing::IsSupersetOf({HasSubstr("agda: there is no \"nobody_default_run\""),
                                                                HasSubstr("board_pack: there is no \"nothing\""),
                                                                HasSubstr("there is no \"icon_token_lantren\""),
                                                                HasSubstr("there is no \"hunt_token_lantren\""),
                                                                HasSubstr("wordyWeekend: there is no \"Letter\"")}));
}

TEST(GameDataManager, KeepsWhatItGave) {
    // Made before the manager is asked for, as the first checks count on one that holds no data
    // yet.
    const Engine::World world;
    GameDataManager& manager = GameDataManager::Instance();
    EXPECT_FALSE(manager.HasDataObject());
    EXPECT_EQ(manager.General(), nullptr);

    const auto first = std::make_shared<DunrailGameData>();
    first->RunConfiguration = std::make_shared<RunConfigurationData>();
    manager.SetDataObject(first, "one", false);
    const RunConfigurationData* const held = manager.RunConfiguration();
    const std::weak_ptr<DunrailGameData> kept = first;
    // This object has no RunConfiguration. The manager then gives null for it and doesn't fall
    // back on the record of the object before, while hash and origin change together with the
    // data.
    manager.SetDataObject(std::make_shared<DunrailGameData>(), "two", true);

    EXPECT_EQ(held, kept.lock()->RunConfiguration.get());
    EXPECT_EQ(manager.RunConfiguration(), nullptr);
    EXPECT_EQ(manager.GamedataHash(), "two");
    EXPECT_TRUE(manager.IsRemoteGamedata());
}

TEST(ProductData, SaysWhatItIsMainlyAbout) {
    ProductData pack;
    // The two items answer different questions: the quantity comes from the 500 coins, though they
    // stand second, and the main item of the bundle is the box that stands first.
    pack.Items = {{RewardType::LootBox, "token_box"}, {RewardType::Currency, "Coins", 500}};
    EXPECT_EQ(pack.GetMainQuantity(), 500);
    pack.ProductType = ProductType::Bundle;
    EXPECT_EQ(pack.GetMainItem()->ID, "token_box");
    EXPECT_EQ(pack.GetConsumablesInBundle().size(), 2u);
    // No cost has been set yet, which makes the pack free; a price of one key ends that.
    EXPECT_TRUE(pack.IsFree());
    pack.Cost = {CurrencyType::Keys, 1};
    EXPECT_FALSE(pack.IsFree());
}

TEST(PromotionData, GivesItsDisplaysTheirTexts) {
    PromotionData promotion;
    promotion.PopupPromotionDisplayData = std::make_shared<PopupPromotionDisplayData>();
    promotion.HomeButtonPromotionDisplayData = std::make_shared<HomeButtonPromotionDisplayData>();
    promotion.ShopPromotionDisplayData.resize(2);
    promotion.ApplyDisplaysOverride();
    // Without common data there is nothing to pass on, and the displays stay without shared texts.
    EXPECT_FALSE(promotion.PopupPromotionDisplayData->SharedDisplayData);

    promotion.CommonDisplayData = std::make_shared<SharedPromotionDisplayData>();
    *promotion.CommonDisplayData = {"headline", "", "", "more", "last call", "red"};
    promotion.PopupPromotionDisplayData->Overrider = std::make_shared<SharedPromotionDisplayData>();
    *promotion.PopupPromotionDisplayData->Overrider = {"other headline", "", "", "other", "", ""};
    promotion.ApplyDisplaysOverride();

    // The result is put together field by field. The headline comes from the popup's own
    // Overrider, the colour from the common data because the Overrider leaves it empty. The
    // additional text stays the common one although the Overrider has another, and the key for the
    // last call isn't passed on.
    const SharedPromotionDisplayData& popup = *promotion.PopupPromotionDisplayData->SharedDisplayData;
    EXPECT_EQ(popup.HeadlineTextKey, "other headline");
    EXPECT_EQ(popup.AdditionalTextKey, "more");
    EXPECT_EQ(popup.LastCallNotificationKey, "");
    EXPECT_EQ(popup.ColorSchema, "red");
    // The home button has no Overrider, so it shows the common headline.
    EXPECT_EQ(promotion.HomeButtonPromotionDisplayData->SharedDisplayData->HeadlineTextKey, "headline");
    // Of two shop displays the first is given.
    EXPECT_EQ(promotion.GetDisplayOfType(DisplayInfoType::ShopWidget), &promotion.ShopPromotionDisplayData[0]);
}

TEST(PromotionDataCollection, CollectsPlannedOnesBeforeThoseOfThePlayer) {
    PromotionDataCollection promotions;
    promotions.AdHocPromotions.resize(1);
    promotions.AdHocPromotions[0].ID = "planned";
    // Added as 5, then 2, and expected as 2, then 5: the lower number comes first among the
    // player's promotions. Planned ones stand before them whatever the priority.
    for (const int priority : {5, 2}) {
        promotions.UserCateredPromotions.emplace_back().ID = std::to_string(priority);
        promotions.UserCateredPromotions.back().Priority = priority;
    }
    promotions.CollectAllPromotions();
    std::vector<std::string> ids;
    // The collected list holds bare pointers, so the promotions must not be changed between
    // collecting and reading.
    for (const ScheduledPromotionData* promotion : promotions.AllPromotions)
        ids.push_back(promotion->ID);
    EXPECT_THAT(ids, ElementsAre("planned", "2", "5"));
}

TEST(SmallRecords, AnswerAtTheirEdges) {
    LiveEventData event;
    // No days give null, and so does a negative week. A week past the end gets the last day: with
    // three days, week 5 gives the third.
    EXPECT_EQ(event.GetRecurringData(0), nullptr);
    event.RecurringData.resize(3);
    EXPECT_EQ(event.GetRecurringData(5), &event.RecurringData[2]);
    EXPECT_EQ(event.GetRecurringData(-1), nullptr);

    SchedulerData scheduler;
    scheduler.TimeSlots.resize(1);
    scheduler.EventBasedTimeSlots.resize(2);
    // Both lists get the same id on purpose: the planned time slots are searched before the
    // event-based ones, and the latter answer only for an id the former lack.
    scheduler.TimeSlots[0].ID = scheduler.EventBasedTimeSlots[0].ID = "both";
    scheduler.EventBasedTimeSlots[1].ID = "own";
    EXPECT_EQ(scheduler.GetTimeSlotData("both"), &scheduler.TimeSlots[0]);
    EXPECT_EQ(scheduler.GetTimeSlotData("own"), &scheduler.EventBasedTimeSlots[1]);

    DailyChallengeData challenge;
    EXPECT_EQ(challenge.GetRequirementsMultiplier(10), 1.0f);
    // A step counts only once its number is exceeded: 10 is above 5 but not above 10 and gives 3,
    // 11 gives 4. At 0 not even the first step is passed, and the multiplier stays 1, as it does
    // without any mapping.
    challenge.MultiplierMapping = {{0, 2.0f}, {5, 3.0f}, {10, 4.0f}};
    EXPECT_EQ(challenge.GetRequirementsMultiplier(10), 3.0f);
    EXPECT_EQ(challenge.GetRequirementsMultiplier(11), 4.0f);
    EXPECT_EQ(challenge.GetRequirementsMultiplier(0), 1.0f);

    AchievementData achievement;
    // The type alone settles these answers as long as no attributes are set.
    achievement.Type = "SneakersActive";
    EXPECT_TRUE(achievement.IsSingleRun() && achievement.IsTimeBased());
    EXPECT_FALSE(achievement.KeepsProgressBetweenTiers());
    // Attributes given outright win over what the type implies, even when they are 0.
    achievement.Attributes = 0;
    EXPECT_FALSE(achievement.IsSingleRun());

    std::vector<std::string> outfits = {"red", "default", "blue"};
    const auto character = CharacterData::CreateCharacterDataFromID("fennel", outfits, 1);
    EXPECT_EQ(character->GetDefaultOutfitId(), "default");
    // The product that unlocks an outfit is named after the character and the outfit, joined by an
    // underscore.
    EXPECT_EQ(character->GetOutfit(2)->UnlockProduct, "fennel_blue");
    EXPECT_EQ(character->GetOutfit(3), nullptr);
    // Nothing comes before the default outfit, although "red" stands ahead of it in the list given
    // above.
    EXPECT_EQ(character->GetPreviousOutfit("default"), nullptr);
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
