/*
 * Plays through the loot box screens with taps and key presses, and checks the list of chances
 * that they show. The screen tests put boxes into the wallet as pending, ask RewardViewSystem for
 * their view, and then move between 500_LootBox, 510_RewardDetails and 511_BoxContent. Time has to
 * be run between a tap and the next check, because a box opens over a second or so. Two tests at
 * the end need no screens: they hand a loot table to LootTableVisualizationHelper and compare the
 * lines it makes.
 */
#include "App/AppManagers.h"
#include "Foundation/Events/EventChannel.h"
#include "GameData/Records/Achievements.h"
#include "GameData/Records/LootTables.h"
#include "Profile/ProfileManager.h"
#include "Screens/Rewards/LootBoxContent.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Tests/Meta/Days.h"
#include "Tests/Screens.h"

namespace QARVO::Dunrail {
namespace {

using Meta::Data::LootTableData;
using Meta::Data::LootTableEntryType;

TEST(LootBox, BurstsUnderAFingerSaysWhatWasInItAndMakesRoomForTheNext) {
    ScreenGame game;
    // With no keyboard the prompts speak of tapping, which the texts checked below depend on.
    game.Part<Engine::Input>().SetHasKeyboard(false);
    game.OpenMenu();
    auto& wallet = Meta::ProfileManager::Current()->Wallet;
    const std::vector<std::string> boxes = {"mystery_box", "super_mystery_box"};
    for (const std::string& box : boxes)
        wallet.AddPendingLootBox(box, Meta::RewardOrigin::Default);
    // Only the first box is named here. The second one follows from the wallet's pending boxes, so
    // one call has to carry the loop below through both.
    const auto context = game.FindData<RewardViewSystem>()->ShowQueuedLootboxRewardView(
        "mystery_box", Meta::RewardOrigin::Default, RewardPlacement::EndRun, {});
    bool isClosed = false;
    // The callback belongs to the whole row of boxes: it must still be silent while the second box
    // is on show, and has run by the time the loop is over.
    context->Get<RewardSliceStateInfo>()->CloseCallback = [&] { isClosed = true; };
    game.Settle();
    for (const std::string& box : boxes) {
        EXPECT_EQ(game.View(), "500_LootBox");
        EXPECT_EQ(game.Text("LootBox/Go"), "Tap to open");
        EXPECT_FALSE(game.Find("LootBox/Twice")) << "no film has made more of it";
        EXPECT_EQ(wallet.GetLootBoxesOpened(box), 0);
        game.Tap("LootBox/Tap");
        // The box counts as opened from the tap on, not from the end of its animation, which gets
        // its 1.2 seconds afterwards.
        EXPECT_EQ(wallet.GetLootBoxesOpened(box), 1);
        game.Run(1.2f);
        EXPECT_EQ(game.View(), "510_RewardDetails");
        EXPECT_GT(game.Text("RewardDetails/Main").size(), 3u);
        // Raised by hand in place of a film that multiplies the reward. The mark for the doubled
        // prize was absent before and must appear without another frame being asked for.
        game.FindData<Common::EventChannel>("RewardMultiplied")->Raise();
        EXPECT_TRUE(game.Find("LootBox/Twice"));
        game.Run(0.8f);
        EXPECT_EQ(game.Text("LootBox/Go"), "Tap to continue");
        EXPECT_FALSE(isClosed);
        // The first box is left by a tap and the second by the back key, so both ways out are
        // covered.
        box == boxes[0] ? game.Tap("LootBox/Tap") : game.Back();
        game.Settle();
    }
    EXPECT_TRUE(isClosed);
    EXPECT_TRUE(game.View().starts_with("10")) << game.View();
}

// The list of odds is opened twice, once before the box bursts and once over the prize, and each
// time closing it must lead back to the box. In between, while the box opens, its button has to be
// gone.
TEST(LootBox, TellsWhatWasInItBeforeWhatMightHaveBeen) {
    ScreenGame game;
    game.OpenMenu();
    Meta::ProfileManager::Current()->Wallet.AddPendingLootBox("mystery_box", Meta::RewardOrigin::Default);
    game.FindData<RewardViewSystem>()->ShowQueuedLootboxRewardView("mystery_box", Meta::RewardOrigin::Default,
                                                                   RewardPlacement::EndRun, {});
    game.Settle();
    game.Tap("LootBox/Odds");
    EXPECT_EQ(game.View(), "511_BoxContent");
    game.Back();
    game.Press(Engine::Key::Enter);
    game.Frame();
    EXPECT_FALSE(game.Find("LootBox/Odds"));  // the list would lie over the prize
    game.Run(1.5f);
    EXPECT_EQ(game.View(), "510_RewardDetails");
    game.Tap("LootBox/Odds");
    EXPECT_EQ(game.View(), "511_BoxContent");
    game.Press(Engine::Key::Enter);
    game.Settle();
    game.Tap("LootBox/Tap");
    EXPECT_TRUE(game.View().starts_with("10")) << game.View();
}

TEST(LootBox, OfAnEventMakesRoomForWhatWasInIt) {
    ScreenGame game;
    game.OpenMenu();
    // The box is pending under the same origin that the reward below carries, WordyWeekend instead
    // of Default.
    Meta::ProfileManager::Current()->Wallet.AddPendingLootBox("mystery_box", Meta::RewardOrigin::WordyWeekend);
    game.FindData<RewardViewSystem>()->ShowRewardView(
        {Meta::Data::RewardType::LootBox, "mystery_box", 1, 0, Meta::RewardOrigin::WordyWeekend},
        RewardPlacement::CharacterEventRewards, {}, std::make_shared<CharacterHuntRewardStateInfo>());
    game.Settle();
    EXPECT_TRUE(game.Find("LootBox/Name"));
    game.Tap("LootBox/Tap");
    EXPECT_FALSE(game.Find("LootBox/Name"));  // the details stand there
}

TEST(LootBox, WelcomesWhomItsTokensBring) {
    ScreenGame game;
    game.OpenMenu();
    auto& wallet = Meta::ProfileManager::Current()->Wallet;
    wallet.SetCurrency(Meta::CurrencyType::Hat, 26);  // for an outfit and a runner
    // Two equal boxes are queued, so the loop below also proves that the character's page gives
    // way to the next box instead of ending the row.
    for (int i = 0; i < 2; ++i)
        wallet.AddPendingLootBox("token_box", Meta::RewardOrigin::Default);
    game.FindData<RewardViewSystem>()->ShowQueuedLootboxRewardView("token_box", Meta::RewardOrigin::Default,
                                                                   RewardPlacement::EndRun, {});
    game.Settle();
    for (int i = 0; i < 2; ++i) {
        ASSERT_EQ(game.View(), "500_LootBox");
        game.Tap("LootBox/Tap");
        game.Run(2.0f);
        // The tap goes to the middle of the tokens on the details, and that has to lead to the
        // character's page.
        game.TapAt(game.MiddleOf(*game.Find("RewardDetails/Tokens")));
        EXPECT_EQ(game.View(), "502_Character");
        game.Run(2.0f);
        game.Tap("Page");
        game.Settle();
    }
    EXPECT_TRUE(game.View().starts_with("10")) << game.View();
}

TEST(LootBox, ListsWhatComesInPlaceOfThingsThatThePlayerHas) {
    const Meta::Days game(*Engine::DateTime::From(2030, 6, 5, 12));
    const auto& data = Meta::GameDataManager::Instance();
    // Adds up the chances by type, since several lines may share one. The table is looked up and
    // worked out anew at each call, so a second call sees the trophies added in between.
    const auto chances = [&] {
        std::map<LootTableEntryType, float> sums;
        const LootTableData& table = *data.LootBoxes()->GetLootBoxData("mystery_box")->LootTable;
        for (const auto& line : LootTableVisualizationHelper::GetLootTableVisualization(table))
            sums[line.Type] += line.Chance;
        return sums;
    };
    auto before = chances(), after = before;
    // Without a chance for trophies at the start, the checks below would prove nothing.
    EXPECT_GT(before[LootTableEntryType::Trophy], 0.0f);
    for (const std::string& trophy : data.TrophySets()->GetDataById("TrophySet1")->Targets)
        game.profile.Trophies.AddTrophy(trophy);
    after = chances();
    // This has to come before the sums are read with square brackets, which would insert a missing
    // type with zero.
    EXPECT_FALSE(after.contains(LootTableEntryType::Trophy));
    // The whole share of the trophies goes to currency. If they had 0.05 and currency 0.6,
    // currency would now have 0.65.
    EXPECT_FLOAT_EQ(after[LootTableEntryType::Currency],
                    before[LootTableEntryType::Currency] + before[LootTableEntryType::Trophy]);
}

// The weights add up to 1000, so 397 becomes 0.397 and 3 becomes 0.003. The two lines of coins
// merge into one with 300 + 300 = 600, or 0.6, and a range from the lower minimum, 100, to the
// higher maximum, 500. Keys have the greatest single weight but come second, which shows that
// merging happens before sorting.
TEST(LootBox, ListsCommonThingsFirstAndEachOnce) {
    const TestWorld world;
    LootTableData table;
    const auto add = [&](LootTableEntryType type, const char* id, int weight, int min, int max) {
        table.Entries.push_back({type, id, weight, min, max});
    };
    add(LootTableEntryType::Trophy, "set", 3, 1, 1);
    add(LootTableEntryType::Currency, "Coins", 300, 100, 200);
    add(LootTableEntryType::Currency, "Keys", 397, 1, 1);
    add(LootTableEntryType::Currency, "Coins", 300, 500, 500);
    const std::vector<LootTableVisualEntry> expected = {{LootTableEntryType::Currency, "Coins", 100, 500, 0.6f},
                                                        {LootTableEntryType::Currency, "Keys", 1, 1, 0.397f},
                                                        {LootTableEntryType::Trophy, "set", 1, 1, 0.003f}};
    EXPECT_EQ(LootTableVisualizationHelper::GetLootTableVisualization(table), expected);
}

}  // namespace
}  // namespace QARVO::Dunrail
