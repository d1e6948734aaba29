/*
 * Tests what the missions say, what skipping one costs, and which prize the screen shows for a
 * set. The first test goes through the texts of the recorded missions and then buys a mission off
 * on the pause screen with exact amounts of coins. The second changes the reward of a set in the
 * loaded game data before it opens the screen, then moves the profile on to that set and opens the
 * screen again.
 */
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Sprite.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/MissionSets.h"
#include "Meta/Goals/MissionsManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Missions/MissionDisplay.h"
#include "Screens/Missions/MissionText.h"
#include "Screens/Rewards/RewardItemWidget.h"
#include "Tests/Screens.h"

#include <regex>

namespace QARVO::Dunrail {
namespace {

TEST(MissionScreen, TellsWhatIsToBeDoneAndSellsAWayAroundIt) {
    Game game;
    game.OpenMenu();
    const Meta::Data::MissionsData& records = *Meta::GameDataManager::Instance().Missions();
    // Goes through pointers, so that the two collections are read in place and not copied.
    for (const auto* sets : {&records.StorySets, &records.RepeatableSets})
        for (const Meta::Data::MissionSetData& set : *sets)
            for (const auto& mission : set.Missions) {
                Meta::MissionEntry entry;
                // A goal of 7 leaves a digit to look for: a description without it has lost the
                // place for its number, or has no text.
                entry.Goal = 7;
                entry.Target = mission.Target;
                entry.Condition = mission.Condition;
                EXPECT_NE(GetMissionDescription(entry).find('7'), std::string::npos)
                    << Engine::Format("{0}_{1}", mission.Target, mission.Condition);
            }

    Meta::MissionEntry one;
    // One is a case of its own, with words in the singular and no digit.
    one.Goal = 1;
    one.Target = Meta::MissionTarget::PickupKeys;
    EXPECT_EQ(GetMissionDescription(one), "Pick up a key");

    game.StartRun();
    game.Channel("PlayerPausedRun")->Raise();
    game.Run(1.0f);
    const auto row = Engine::FindInScenes<MissionDisplay>();
    ASSERT_TRUE(row);
    auto& profile = *Meta::ProfileManager::Current();
    // Counts the completed missions afresh at each call, as the entries are replaced further down.
    const auto done = [&] {
        return std::ranges::count(profile.Missions.ActiveMissions, true,
                                  [](const auto& each) { return each->Completed; });
    };
    const int price = Meta::AppManagers::Missions().GetMissionSkipCost().Value;
    // One coin too few must complete nothing.
    profile.Wallet.SetCurrency(Meta::CurrencyType::Coins, price - 1);
    row->PurchaseMissionComplete();
    EXPECT_EQ(done(), 0);
    profile.Wallet.SetCurrency(Meta::CurrencyType::Coins, price + 1);
    // The entries are replaced by equal copies while the row is on show. After a frame the
    // purchase must reach the new ones, or the coins would pay for an entry that the profile no
    // longer holds.
    for (auto& each : profile.Missions.ActiveMissions)  // a later set, from the cloud
        each = std::make_shared<Meta::MissionEntry>(*each);
    game.Frame();
    // The money suffices for one: price + 1 leaves 1 coin, and the second call must neither
    // complete another mission nor take that coin.
    row->PurchaseMissionComplete();
    row->PurchaseMissionComplete();
    EXPECT_EQ(done(), 1);
    EXPECT_EQ(profile.Wallet.GetCurrency(Meta::CurrencyType::Coins), 1);
}

TEST(MissionScreen, ShowsTheBoxThatASetBrings) {
    ScreenGame game;
    game.OpenMenu();
    game.Settle();
    const Meta::Data::MissionsData& records = *Meta::GameDataManager::Instance().Missions();
    *records.RepeatableSets.at(0).Reward = {Meta::Data::RewardType::LootBox, "mystery_box", 1};
    game.FindData<ViewConfig>("340_Missions")->NavigateToHere(true);
    game.Settle();
    EXPECT_TRUE(game.Find("Set/Why")) << "it raises the multiplier";
    // The label carries markup that the plain description lacks, so whatever stands between angle
    // brackets is cut out: "<b>7</b>" becomes "7".
    const std::string lastRow = std::regex_replace(game.Text("Row/What"), std::regex("<[^>]*>"), "");
    EXPECT_EQ(lastRow, GetMissionDescription(*Meta::ProfileManager::Current()->Missions.ActiveMissions.back()));
    game.Back();
    // Sets are counted through the story first. With 30 story sets they are numbers 0 to 29, and
    // 30 is the first repeatable one, whose reward was changed above.
    Meta::ProfileManager::Current()->Missions.CurrentMissionSet = static_cast<int>(records.StorySets.size());
    game.FindData<ViewConfig>("340_Missions")->NavigateToHere(true);
    game.Settle();
    EXPECT_FALSE(game.Find("Set/Why"));
    ASSERT_TRUE(game.Find("Prize/Icon"));
    // Looks the picture up each time, because giving the card other data changes its sprite.
    const auto picture = [&] { return game.Find("Prize/Icon")->Find<Engine::Image>()->GetSprite()->Name(); };
    EXPECT_EQ(picture(), "icon_box");

    // Small offers show trophies on such cards, too.
    game.Find("Prize")->Find<RewardItemWidget>()->SetData({Meta::Data::RewardType::Trophy, "trophy.microphone", 1});
    EXPECT_EQ(picture(), "trophy_microphone");
    EXPECT_EQ(game.Text("Prize/Amount"), LocalizationHelper::GetTrophyName("trophy.microphone"));
}

}  // namespace
}  // namespace QARVO::Dunrail
