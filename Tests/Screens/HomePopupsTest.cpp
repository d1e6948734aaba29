#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "GameData/Delivery/TolvarHelperAsync.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "GameData/Records/MissionSets.h"
#include "Meta/FirstDays.h"
#include "Meta/Goals/MissionsManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Home/FTUEPopupItem.h"
#include "Tests/Screens.h"

namespace QARVO::Dunrail {
namespace {

Meta::ProfileModel& Player() { return *Meta::ProfileManager::Current(); }

struct HomePopups : testing::Test {
    HomePopups() { game.OpenMenu(); }
    std::string WhatOpens() {
        game.Run(0.2f);
        game.Settle();
        return game.View();
    }
    std::string ComeFrom(const char* view) {
        for (const char* const each : {view, "100_Home"}) {
            game.Navigation().NavigateTo(game.FindData<ViewConfig>(each));
            game.Settle();
        }
        return WhatOpens();
    }
    std::string ComeFromARun() { return ComeFrom("810_EndRun"); }
    std::string Tap(const char* button) {
        game.Tap(button);
        return WhatOpens();
    }

    ScreenGame game;
};

TEST_F(HomePopups, GreetWhoComesFromARunOneEachTime) {
    Player().Stats.AddTotalRuns(14 - Player().Stats.TotalRuns);
    EXPECT_EQ(ComeFrom("400_Shop"), "100_Home");
    EXPECT_EQ(ComeFromARun(), "611_RateGame");
    EXPECT_EQ(Tap("Panel/Later"), "100_Home");
    EXPECT_EQ(Player().RateApp.AskAfterRunNumber, 24);

    EXPECT_EQ(ComeFromARun(), "703_Boards");
    const int boards = Player().Wallet.GetCurrency(Meta::CurrencyType::Hoverboards);
    EXPECT_EQ(Tap("Panel/Go"), "100_Home");
    EXPECT_EQ(Player().Wallet.GetCurrency(Meta::CurrencyType::Hoverboards), boards + 3);

    EXPECT_EQ(ComeFromARun(), "704_Missions");
    EXPECT_EQ(Tap("Panel/Close"), "100_Home");
    EXPECT_EQ(ComeFromARun(), "705_TokenBox");
    EXPECT_EQ(Tap("Panel/Go"), "500_LootBox");
    EXPECT_TRUE(Meta::AppManagers::FreeStuff().HasCollectedFreeTokenBox());
}

TEST(Home, ShowsANewcomerOneThingAfterTheOther) {
    ScreenGame game(Game::Player::Newcomer);
    game.OpenMenu();  // the start opens a screen of its own
    const auto seesAfter = [&game](int runs, const char* tile) {
        Player().Stats.TotalRuns = runs;
        for (const char* const view : {"202_Empty", "100_Home"}) {
            game.Navigation().NavigateTo(game.FindData<ViewConfig>(view));
            game.Run(0.2f);  // until what opens over home stands, too
            game.Settle();
        }
        return game.Find(tile).Get() != nullptr;
    };
    EXPECT_TRUE(seesAfter(1, "Nav/Tasks"));
    EXPECT_FALSE(seesAfter(1, "Nav/Shop"));
    EXPECT_TRUE(seesAfter(2, "Nav/Shop"));

    const char* const season = "Hunts/Hunt";
    const auto come = [](int days) {
        for (int day = 1; day <= days; ++day) {
            Engine::Preferences::SetInt("LastDayPlayed", 0);  // long ago
            Meta::FirstDays::CountToday();
        }
    };
    come(2);
    EXPECT_FALSE(seesAfter(20, season));
    come(1);
    EXPECT_TRUE(seesAfter(21, season));
    EXPECT_FALSE(game.Find("Goal/NewWorld"));  // that was new on an earlier day
    EXPECT_TRUE(game.Find("Goal/NewSeason"));
    EXPECT_TRUE(seesAfter(22, season));
    EXPECT_FALSE(game.Find("Goal/NewSeason"));  // he has been told
}

TEST(Home, KeepsAllOpenForWhoPlayedLongBeforeDaysWereCounted) {
    using Meta::Data::Feature;
    using Meta::FirstDays::IsOpen;
    const ScreenGame game(Game::Player::Newcomer);
    Player().Identity.CreationDate = Engine::DateTime::UtcNow().AddDays(-30);
    Player().Stats.TotalRuns = 1;
    EXPECT_FALSE(IsOpen(Feature::Season));  // he looked in once, a month ago
    Player().Stats.TotalRuns = 20;
    EXPECT_TRUE(IsOpen(Feature::Friends));
    Meta::FirstDays::CountToday();
    EXPECT_TRUE(IsOpen(Feature::Friends));

    Player().Identity.CreationDate = Engine::DateTime::UtcNow();
    EXPECT_FALSE(IsOpen(Feature::Friends));
    Player().Identity.HasBeenMigratedFromMombi = true;  // today, with the runs of the game before
    for (const char* const known : {"DaysPlayed", "LastDayPlayed"})
        Engine::Preferences::SetInt(known, 0);
    Meta::FirstDays::CountToday();
    EXPECT_TRUE(IsOpen(Feature::Friends));
}

TEST(Home, KnowsTheDaysWordAsSoonAsAMissionAsksForIt) {
    const ScreenGame game(Game::Player::Newcomer);
    const auto asksForWords = [](const Meta::Data::MissionData& mission) {
        return mission.Target == Meta::MissionTarget::CompleteWords ||
               mission.Target == Meta::MissionTarget::PickupWordTokens;
    };
    EXPECT_FALSE(Meta::FirstDays::IsOpen(Meta::Data::Feature::Word));
    int& set = Player().Missions.CurrentMissionSet;
    for (set = 0; set < 30; ++set)
        if (std::ranges::any_of(Meta::AppManagers::Missions().GetMissionSet(set)->Missions, asksForWords))
            EXPECT_TRUE(Meta::FirstDays::IsOpen(Meta::Data::Feature::Word)) << set;
}

TEST(Home, ShowsWhoIsClosestToJoiningAndLeadsToHim) {
    ScreenGame game;
    Player().Wallet.SetCurrency(Meta::CurrencyType::Coins, 0);
    Player().Wallet.SetCurrency(Meta::CurrencyType::Keys, 10);
    game.OpenMenu();
    EXPECT_EQ(game.Text("Next/Cost"), "10/25");
    EXPECT_FALSE(game.Find("Next/Have"));
    const std::string name = game.Text("Next/Name");

    Player().Wallet.AddCurrency(Meta::CurrencyType::Keys, 15, Meta::RewardOrigin::Default);
    EXPECT_TRUE(game.Find("Next/Have"));
    game.Tap("Goal/Next");
    EXPECT_EQ(game.View(), "360_Characters");
    EXPECT_EQ(game.Text("Details/Name"), name);
    game.Back();

    Engine::Preferences::SetInt("LastDayPlayed", 0);  // he sleeps over it
    Meta::FirstDays::CountToday();
    Player().Wallet.AddCurrency(Meta::CurrencyType::Keys, 1, Meta::RewardOrigin::Default);
    EXPECT_NE(game.Text("Next/Name"), name);
    Player().Wallet.SetCurrency(Meta::CurrencyType::Keys, 10);
    game.Navigation().NavigateTo(game.FindData<ViewConfig>("400_Shop"));
    game.Settle();
    game.Back();
    EXPECT_EQ(game.Text("Next/Name"), name) << "he has to save for him again";
}

TEST_F(HomePopups, TellAnOldVersionOfTheNewOneEveryEightHours) {
    auto manifest = std::make_shared<Tolvar::ClientManifest>(*TolvarHelperAsync::Instance().Manifest);
    manifest->Lifecycle = Tolvar::ManifestLifecycle::deprecated;
    TolvarHelperAsync::Instance().Manifest = manifest;
    EXPECT_EQ(ComeFromARun(), "612_Update");
    game.Tap("Update/Panel/Later");
    game.Run(0.2f);
    EXPECT_EQ(game.View(), "100_Home");
    for (const auto& [hours, view] : {std::pair{7.9, "100_Home"}, {8.0, "612_Update"}}) {
        Player().UISeen.UpdateAppViewLastSeen = AppCore::ClientTime().ToUtc() - Engine::TimeSpan::Hours(hours);
        EXPECT_EQ(ComeFromARun(), view) << hours;
    }
}

TEST_F(HomePopups, OfNothingGoByThemselves) {
    game.Navigation().NavigateTo(game.FindData<ViewConfig>("372_SurpriseGift"));
    game.Run(2.0f);
    EXPECT_EQ(game.View(), "100_Home");
}

struct DueCase {
    const char* fields;
    int runs;
    bool isDue;
};
const DueCase dueCases[] = {
    {R"("_runTargets": [3])", 2, false},
    {R"("_runTargets": [3])", 5, true},
    {R"("_runTargets": [3, 10], "_activeOnExactRuns": true)", 4, false},
    {R"("_runTargets": [3, 10], "_activeOnExactRuns": true)", 10, true},
    {R"("_runTargets": [])", 10, false},
    {R"("_runTargets": [3], "_id": "seen")", 5, false},
    {R"("_runTargets": [3], "_requiresInternetConnection": true)", 5, false},
};
TEST(FirstTimePopups, AreDueByRunsAndOnlyOnce) {
    TestWorld world;
    Meta::AppManagers::Profiles().Load();
    Player().UISeen.AddFTUEPopup("seen");
    int number = 0;
    for (const DueCase& each : dueCases) {
        const std::string name = "popup" + std::to_string(number++);
        Engine::ContentStore::Current().Load(
            R"([{"type": "FTUEPopupItem", "name": ")" + name + R"(", )" + each.fields + "}]", name + ".json");
        Player().Stats.TotalRuns = each.runs;
        EXPECT_EQ(world.FindData<FTUEPopupItem>(name)->ShouldShow(), each.isDue) << each.fields << each.runs;
    }
}

}  // namespace
}  // namespace QARVO::Dunrail
