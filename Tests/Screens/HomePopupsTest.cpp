/*
 * Plays visits to Home and checks which view comes up, how it closes and what that leaves in the
 * profile. The HomePopups fixture opens the menu, and its helpers go to another view, return to
 * Home and report the view then shown. Other tests look at Home itself: its texts, the
 * multiplier's tip, the way its buttons lead and the character it offers. A table at the end asks
 * popup records directly whether they are due. Profile and managers are reached through statics
 * and keep what earlier steps did, so the order of steps within a test matters.
 */
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "GameData/Delivery/TolvarHelperAsync.h"
#include "GameData/Records/Characters.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Home/FTUEPopupItem.h"
#include "Tests/Finish.h"
#include "Tests/Profile/ProfileStart.h"
#include "Tests/Screens.h"
#include "UI/Banners/UserWarningDropdown.h"

namespace QARVO::Dunrail {
namespace {

// Looks the current profile up at each call and dereferences it unchecked, so a game or a loaded
// profile must exist first.
Meta::ProfileModel& Player() { return *Meta::ProfileManager::Current(); }

struct HomePopups : testing::Test {
    HomePopups() { game.OpenMenu(); }
    std::string WhatOpens() {
        // Time has to pass before settling, so that a popup which Home opens by itself is on
        // screen when the view is read.
        game.Run(0.2f);
        game.Settle();
        return game.View();
    }
    std::string ComeFrom(const char* view) {
        // The detour makes Home open anew even if it is the current view, and it is on opening
        // that its popups are due.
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

TEST_F(HomePopups, GreetWhoComesHomeOneEachTime) {
    // Adds just what is missing, so the total is 14 whatever the profile began with: 10 runs get 4
    // more. The 24 below is these 14 plus 10.
    Player().Stats.AddTotalRuns(14 - Player().Stats.TotalRuns);
    // With nothing marked as seen, the popups come one per visit: boards, then missions, then the
    // token box.
    Player().UISeen.FTUEPopupsSeen.clear();
    EXPECT_EQ(ComeFromARun(), "611_RateGame");
    EXPECT_EQ(Player().RateApp.AskAfterRunNumber, 24) << "who puts the game away now was asked";
    EXPECT_EQ(Tap("Panel/Later"), "100_Home");

    EXPECT_EQ(ComeFromARun(), "703_Boards");
    const int boards = Player().Wallet.GetCurrency(Meta::CurrencyType::Hoverboards);
    EXPECT_EQ(Tap("Panel/Go"), "241_NeedOther") << "where there are more of them";
    // Going there also pays out: three hoverboards on top of those counted before the tap.
    EXPECT_EQ(Player().Wallet.GetCurrency(Meta::CurrencyType::Hoverboards), boards + 3);
    game.Back();
    EXPECT_EQ(WhatOpens(), "100_Home");

    EXPECT_EQ(ComeFromARun(), "704_Missions");
    EXPECT_EQ(Tap("Panel/Close"), "100_Home");
    EXPECT_EQ(ComeFromARun(), "705_TokenBox");
    EXPECT_EQ(Tap("Panel/Go"), "500_LootBox");
    EXPECT_TRUE(Meta::AppManagers::FreeStuff().HasCollectedFreeTokenBox());
}

/// Else they would open again at each visit.
TEST_F(HomePopups, TakeEachWayOfClosingThemForAnAnswer) {
    const int runs = Player().Stats.TotalRuns;
    // The first round taps the close button, the second goes back. Both must leave the same state
    // behind, so each round sets its own conditions again.
    for (const bool isByKey : {false, true}) {
        const auto close = [&] {
            isByKey ? game.Back() : game.Tap("Panel/Close");
            return WhatOpens();
        };
        // Closing moves the number to runs + 10, so without this the second round would not be
        // asked to rate.
        Player().RateApp.SetAskAfterRunNumber(runs);
        EXPECT_EQ(ComeFromARun(), "611_RateGame");
        EXPECT_EQ(close(), "100_Home");
        EXPECT_EQ(Player().RateApp.AskAfterRunNumber, runs + 10);

        const int coins = Player().Wallet.GetCurrency(Meta::CurrencyType::Coins);
        Player().Wallet.SetCurrency(Meta::CurrencyType::EventCoins, 7, 1);  // worth something until 1970
        EXPECT_EQ(ComeFromARun(), "314_SeasonOver");
        EXPECT_EQ(close(), "100_Home");
        // Closing turned the leftover event coins into ordinary ones. The next visit must stay
        // quiet, as both popups have had their answer.
        EXPECT_GT(Player().Wallet.GetCurrency(Meta::CurrencyType::Coins), coins);
        EXPECT_EQ(ComeFromARun(), "100_Home");
    }
    // The last answer had put the question off by ten runs; now it is due again, to be refused for
    // good.
    Player().RateApp.SetAskAfterRunNumber(runs);
    ComeFromARun();
    EXPECT_EQ(Tap("Panel/Never"), "100_Home");
    EXPECT_TRUE(Player().RateApp.NeverAskForRating);
}

TEST(Home, ShowsANewcomerAllItsTiles) {
    ScreenGame game(Game::Player::Newcomer);
    game.OpenMenu();  // the start opens a screen of its own
    game.Navigation().NavigateTo(game.FindData<ViewConfig>("100_Home"));
    game.Settle();
    for (const char* const tile : {"Nav/Tasks", "Nav/Shop", "Nav/Me", "Cities/World", "Nav/Race", "Hunts/Hunt"})
        EXPECT_TRUE(game.Find(tile)) << tile;
}

/// The settings lie over it, so it doesn't open again after them.
TEST(Home, SpeaksANewLanguageAtOnceAndInFull) {
    ScreenGame game;
    game.OpenMenu();
    Player().Wallet.SetCurrency(Meta::CurrencyType::Coins, 123'456);
    game.Run(2.0f);  // until they are counted
    // Gathers name and text of the active labels in all active slices, so comparing two calls
    // reveals any label that kept its old language.
    const auto texts = [&game] {
        std::vector<std::string> all;
        std::vector<Engine::Ref<Slice>> slices;
        game.Navigation().SliceManager().AddAllActiveSlices(slices);
        for (const auto& slice : slices)
            for (const auto& label : slice->Object().FindAll<Engine::TextLabel>(Engine::Scope::ActiveTree))
                all.push_back(label->Name() + ": " + std::string(label->Text()));
        return all;
    };
    // Must stop the test on failure: in the old language both lists would be equal too, and the
    // comparison would prove nothing.
    ASSERT_TRUE(Finish(Meta::AppManagers::Localization().Load(*Engine::Culture::Find("de"))));
    game.Settle();
    const auto shown = texts();
    // Leaving for the shop and returning opens Home anew. What it writes then must match what it
    // showed right after the change of language.
    game.Navigation().NavigateTo(game.FindData<ViewConfig>("400_Shop"));
    game.Settle();
    game.Back();
    EXPECT_EQ(shown, texts());
}

TEST(Home, ExplainsTheMultiplierUntilTheNextTapKeyOrScreen) {
    ScreenGame game;
    game.OpenMenu();
    game.Tap("TopBar/Factor");
    EXPECT_TRUE(game.Find("TopBar/Tip"));
    game.TapAt({10.0f, 10.0f});
    EXPECT_FALSE(game.Find("TopBar/Tip"));
    game.Tap("TopBar/Factor");
    game.Press(Engine::Key('S'));
    game.Frame();
    game.Settle();
    EXPECT_EQ(game.View(), "400_Shop");
    EXPECT_FALSE(game.Find("TopBar/Tip"));
    // Two steps back are needed from here: the first only takes the tip away, the second leaves
    // the shop.
    game.Tap("TopBar/Factor");
    game.Back();
    EXPECT_EQ(game.View(), "400_Shop") << "Escape meant what had come last";
    EXPECT_FALSE(game.Find("TopBar/Tip"));
    game.Back();
    EXPECT_EQ(game.View(), "100_Home");
}

TEST(Home, MissesNoCityOnceAllAreBought) {
    ScreenGame game;
    game.OpenMenu();
    auto& cities = Meta::AppManagers::Cities();
    for (const auto& city : cities.GetCities())
        cities.SetCityPermanentlyOwned(city);
    game.Tap("TopBar/Factor");
    const std::string counted = std::to_string(Meta::AppManagers::ScoreMultiplier().CitiesMultiplier());
    // The closing "<" of the markup marks the end of the number: for a multiplier of 5 it looks
    // for "/5<", which "/50<" doesn't match.
    EXPECT_NE(game.Text("Tip/Cities").find("/" + counted + "<"), std::string::npos) << game.Text("Tip/Cities");
}

TEST(Home, LeadsToTheBoardsWhenOneOfThemIsNews) {
    ScreenGame game;
    game.OpenMenu();
    auto& news = Meta::AppManagers::InGameNotifications();
    // Starts from an empty list, so that only the notices added here decide where the button
    // leads.
    Player().InGameNotifications.RemoveAll([](const auto&) { return true; });
    news.AddOrUpdateNotification("me.boards.trolley", Meta::UINotificationType::Event, AppCore::ClientTime().AddDays(1),
                                 false);
    EXPECT_TRUE(game.Find("Me/Prize/Disc"));  // or nobody would know why
    game.Tap("Nav/Me");
    EXPECT_EQ(game.View(), "361_Boards");
    game.Back();
    news.AddOrUpdateNotification("me.characters.pim", Meta::UINotificationType::Generic, {}, false);
    // Now only the character's notice is left, so the same button leads to the characters instead
    // of the boards.
    news.RemoveNotification("me.boards.trolley", Meta::UINotificationType::Event);
    game.Tap("Nav/Me");
    EXPECT_EQ(game.View(), "360_Characters");
}

TEST(Home, OffersTheCompanionFirstAndThenWhoIsClosestToJoining) {
    ScreenGame game;
    game.OpenMenu();
    const std::string& first = Meta::GameDataManager::Instance().Characters()->DefaultCharacters->FirstIAPCharacterID;
    EXPECT_EQ(game.Text("Next/Name"), LocalizationHelper::GetCharacterName(first));
    // A price of 11 keys against the 10 given below puts this one a single key short, while
    // without coins those sold for coins are far off.
    game.Product("glub").Cost = {Meta::CurrencyType::Keys, 11};
    // The companion is offered as long as he isn't owned; owning him makes room for the one
    // closest to joining.
    Meta::AppManagers::Characters().AddCharacter(Meta::CharacterOutfitIdentifier(first), Meta::RewardOrigin::Default);
    Player().Wallet.SetCurrency(Meta::CurrencyType::Coins, 0);
    Player().Wallet.SetCurrency(Meta::CurrencyType::Keys, 10);
    game.OpenMenu();
    EXPECT_EQ(game.Text("Next/Cost"), "10/11");
    EXPECT_FALSE(game.Find("Next/Have"));
    const std::string name = game.Text("Next/Name");

    // The eleventh key completes the price, and Home must show it without being opened again.
    Player().Wallet.AddCurrency(Meta::CurrencyType::Keys, 1, Meta::RewardOrigin::Default);
    EXPECT_TRUE(game.Find("Next/Have"));
    game.Tap("Now/Next");
    EXPECT_EQ(game.View(), "360_Characters");
    EXPECT_EQ(game.Text("Details/Name"), name);
    game.Back();

    // Day 1 is long past, so his offer counts as made on an earlier day. The key added next makes
    // Home choose again, and he is passed over though affordable.
    Engine::Preferences::SetInt("RunnerOfferedOnDay/glub", 1);  // he sleeps over it
    Player().Wallet.AddCurrency(Meta::CurrencyType::Keys, 1, Meta::RewardOrigin::Default);
    EXPECT_NE(game.Text("Next/Name"), name);
    // 10 keys are fewer than his 11 again, which ends the pause: the next time Home opens, he is
    // back.
    Player().Wallet.SetCurrency(Meta::CurrencyType::Keys, 10);
    game.Navigation().NavigateTo(game.FindData<ViewConfig>("400_Shop"));
    game.Settle();
    game.Back();
    EXPECT_EQ(game.Text("Next/Name"), name) << "he has to save for him again";
}

TEST_F(HomePopups, TellAnOldVersionOfTheNewOneEveryEightHours) {
    // Changes a copy and swaps the pointer, so whoever still holds the old manifest sees no
    // change.
    auto manifest = std::make_shared<Tolvar::ClientManifest>(*TolvarHelperAsync::Instance().Manifest);
    manifest->Lifecycle = Tolvar::ManifestLifecycle::deprecated;
    TolvarHelperAsync::Instance().Manifest = manifest;
    EXPECT_EQ(ComeFromARun(), "612_Update");
    game.Tap("Update/Panel/Later");
    game.Run(0.2f);
    EXPECT_EQ(game.View(), "100_Home");
    // The limit itself counts: 7.9 hours after the last sight nothing opens, at exactly 8.0 the
    // popup does. It stays open for the key press below.
    for (const auto& [hours, view] : {std::pair{7.9, "100_Home"}, {8.0, "612_Update"}}) {
        Player().UISeen.UpdateAppViewLastSeen = AppCore::ClientTime().ToUtc() - Engine::TimeSpan::Hours(hours);
        EXPECT_EQ(ComeFromARun(), view) << hours;
    }
    game.Press(Engine::Key::Enter);
    game.Settle();
    EXPECT_EQ(game.View(), "100_Home") << "who only wants to go on gets no browser";
}

TEST_F(HomePopups, TellOnlyOnceThatThePlayerIsOffline) {
    // The warning is only due without a connection, so there is no point in going on with one.
    ASSERT_FALSE(AppCore::IsNetworkAvailable());
    // Declared before the subscription, so the counter outlives the lambda that refers to it.
    int warnings = 0;
    const auto heard =
        game.FindData<EventChannelUserWarning>("UserWarnings")->Subscribe({&game, [&](const UserWarning&) {
                                                                               ++warnings;
                                                                           }});
    // Each visit lasts 7 seconds, time enough for a warning to come; a second one would make the
    // count 2.
    for (int visit = 0; visit < 2; ++visit) {
        ComeFromARun();
        game.Run(7.0f);
    }
    EXPECT_EQ(warnings, 1);
}

TEST_F(HomePopups, SayThatSigningInNeedsAConnection) {
    game.Navigation().NavigateTo(game.FindData<ViewConfig>("706_FacebookConnect"));
    game.Settle();
    EXPECT_TRUE(game.Find("Service/Offline")) << "a check mark, as if he had done it";
}

// Opened with no gift to give, the view must close without a tap and leave the player at Home.
TEST_F(HomePopups, OfNothingGoByThemselves) {
    game.Navigation().NavigateTo(game.FindData<ViewConfig>("372_SurpriseGift"));
    game.Run(2.0f);
    EXPECT_EQ(game.View(), "100_Home");
}

// One row of the table: the popup's own JSON fields, the player's total runs, and whether it
// should then show.
struct DueCase {
    const char* fields;
    int runs;
    bool isDue;
};
// A target counts as reached from its number on, so 5 runs satisfy 3. With exact runs only the
// listed numbers do: 4 fails, 10 passes. No targets means never. The last two rows have runs
// enough and fail for another reason: already seen, or no connection.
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
    Meta::LoadProfile().UISeen.AddFTUEPopup("seen");
    int number = 0;
    for (const DueCase& each : dueCases) {
        // Each record gets a name of its own, as it is looked up by name. The first row becomes
        // [{"type": "FTUEPopupItem", "name": "popup0", "_runTargets": [3]}].
        const std::string name = "popup" + std::to_string(number++);
        Engine::ContentStore::Current().Load(
            R"([{"type": "FTUEPopupItem", "name": ")" + name + R"(", )" + each.fields + "}]", name + ".json");
        Player().Stats.TotalRuns = each.runs;
        EXPECT_EQ(world.FindData<FTUEPopupItem>(name)->ShouldShow(), each.isDue) << each.fields << each.runs;
    }
}

}  // namespace
}  // namespace QARVO::Dunrail
