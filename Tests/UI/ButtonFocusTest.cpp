/*
 * Plays the menu by keys and checks where the focus ring leads, judged by what a player would
 * notice: the open screen, how far a list has scrolled, or how many coins are left. Each test
 * makes its own ScreenGame and opens the menu. It then sends keys with frames between them,
 * because a press shows its effect only once the game has stepped. Enter is the usual probe, since
 * what it sets off tells where the ring stood.
 */
#include "App/AppManagers.h"
#include "Engine/Ui/ScrollView.h"
#include "Meta/Goals/Achievement.h"
#include "Meta/Goals/AchievementsManager.h"
#include "Meta/Goals/MissionsManager.h"
#include "Profile/ProfileManager.h"
#include "Tests/Screens.h"

namespace QARVO::Dunrail {
namespace {

TEST(ButtonFocus, ArrowKeysLeadThroughAListToWhatLiesBelowIt) {
    using Engine::Key;
    ScreenGame game;
    game.OpenMenu();
    const auto press = [&](Key key) {
        game.Press(key);
        game.Frame();
        game.Settle();
    };
    press(Key('S'));
    ASSERT_EQ(game.View(), "400_Shop");
    const auto list = game.Find("Shop/Store")->Find<Engine::ScrollView>();
    // A normalized y of 1 is the top of the list and 0 its bottom. It has to start at the top, or
    // the way down below would prove nothing.
    ASSERT_GT(list->NormalizedPosition().y, 0.9f);
    const auto pressOften = [&](Key key) {
        for (int i = 0; i < 20; ++i)
            press(key);
        return list->NormalizedPosition().y;
    };
    EXPECT_LT(pressOften(Key::Down), 0.1f);
    EXPECT_GT(pressOften(Key::Up), 0.9f);
    pressOften(Key::Down);
    press(Key::Enter);  // the way back stands lowest
    EXPECT_EQ(game.View(), "100_Home");
    press(Key::Enter);  // the ring is gone: it is the home screen's own
    EXPECT_TRUE(game.View().starts_with("20")) << game.View();
}

TEST(ButtonFocus, OneArrowAloneChangesNothingOfWhatEnterDoes) {
    ScreenGame game;
    game.OpenMenu();
    game.Press(Engine::Key::Left);
    game.Frame();
    game.Press(Engine::Key::Enter);
    game.Run(0.5f);
    EXPECT_TRUE(game.View().starts_with("20")) << game.View();
}

TEST(ButtonFocus, WhoLeadsItIsHeardAsSoonAsHeCanHaveSeenAScreen) {
    ScreenGame game;
    game.OpenMenu();
    for (const Engine::Key key : {Engine::Key::Left, Engine::Key('S'), Engine::Key::Down, Engine::Key::Escape}) {
        // The qualified call goes round ScreenGame's own Press, so the pause between two keys is
        // the 0.35 seconds of the next line.
        game.Game::Press(key);
        game.Run(0.35f);
    }
    EXPECT_EQ(game.View(), "100_Home");
}

TEST(ButtonFocus, ArrowKeysLeadFromTabToTabAndNowhereAboveTheTopRow) {
    using Engine::Key;
    ScreenGame game;
    game.OpenMenu();
    game.Press(Key('S'));
    game.Settle();
    const auto press = [&](std::initializer_list<Key> keys) {
        for (const Key key : keys) {
            game.Press(key);
            game.Frame();
        }
    };
    const auto list = game.Find("Shop/Store")->Find<Engine::ScrollView>();
    // An empty position is the bottom end, so the upper rows are out of view when Down and Up are
    // pressed.
    list->SetNormalizedPosition({});
    press({Key::Down, Key::Up});
    EXPECT_LT(list->NormalizedPosition().y, 0.1f) << "what the list has scrolled away doesn't lie up there";
    press({Key::Down, Key::Right, Key::Enter});
    game.Run(0.5f);
    EXPECT_TRUE(game.Find("Shop/Boosts")) << "the last of three tabs";
}

TEST(ButtonFocus, ArrowKeysStopWhereARowEnds) {
    using Engine::Key;
    ScreenGame game;
    game.OpenMenu();
    game.Settle();
    // The repeated Right is there to run into the end of the row: the ring may neither wrap round
    // nor leave the row before Enter.
    for (const Key key : {Key::Down, Key::Down, Key::Right, Key::Right, Key::Right, Key::Right, Key::Enter}) {
        game.Press(key);
        game.Frame();
    }
    game.Run(0.5f);
    EXPECT_EQ(game.View(), "340_Missions") << "the last button in the lowest row";
}

TEST(ButtonFocus, ArrowKeysLeadUpARowAtATime) {
    ScreenGame game;
    game.OpenMenu();
    game.Settle();
    auto& wallet = Meta::ProfileManager::Current()->Wallet;
    // The balance is the probe: it falls below 10'000 once Enter has paid for skipping a mission.
    wallet.SetCurrency(Meta::CurrencyType::Coins, 10'000);
    game.FindData<ViewConfig>("340_Missions")->NavigateToHere(true);
    game.Settle();
    for (int i = 0; i < 2; ++i) {  // the way back stands lowest
        game.Press(Engine::Key::Up);
        game.Frame();
    }
    game.Press(Engine::Key::Enter);
    game.Run(0.5f);
    EXPECT_LT(wallet.GetCurrency(Meta::CurrencyType::Coins), 10'000) << "the last mission can be skipped above it";
}

TEST(ButtonFocus, ASecondEnterPaysForNoMissionThatHasJustCome) {
    ScreenGame game;
    game.OpenMenu();
    game.Settle();
    auto& player = *Meta::ProfileManager::Current();
    // Two missions are settled beforehand, so that paying for one more can bring new ones under
    // the ring.
    for (int i = 0; i < 2; ++i)
        Meta::AppManagers::Missions().SetMissionAsPurchased(player.Missions.ActiveMissions[i]);
    player.Wallet.SetCurrency(Meta::CurrencyType::Coins, 10'000);
    game.FindData<ViewConfig>("340_Missions")->NavigateToHere(true);
    game.Settle();
    const auto press = [&](Engine::Key key) {
        game.Press(key);
        game.Run(0.4f);
        return player.Wallet.GetCurrency(Meta::CurrencyType::Coins);
    };
    press(Engine::Key::Up);
    press(Engine::Key::Up);
    const int left = press(Engine::Key::Enter);
    EXPECT_LT(left, 10'000);
    // This Enter comes 0.4 seconds after the one that paid, and the balance must stay where that
    // one left it.
    EXPECT_EQ(press(Engine::Key::Enter), left);
}

TEST(ButtonFocus, ArrowKeysSkipNothingOfAListWithoutButtons) {
    ScreenGame game;
    game.OpenMenu();
    game.Settle();
    const auto award = Meta::AppManagers::Achievements().GetAchievement("PickupKeys");
    award->Progress = award->Goal;  // the first has a button
    game.FindData<ViewConfig>("340_Missions")->NavigateToHere(true);
    game.Settle();
    game.Tap("Tabs/Tab");  // the awards
    game.Run(0.5f);
    const auto list = game.Find("Awards/AwardList")->Find<Engine::ScrollView>();
    // The room is how far the list can scroll: the height of its content less that of its view.
    const float page = list->View().OwnRect().Size().y, room = list->Content()->OwnRect().Size().y - page;
    // Turns the position into a distance from the top: with a room of 1000, a y of 0.75 means 250
    // scrolled.
    const auto scrolled = [&] { return room * (1.0f - list->NormalizedPosition().y); };
    float before = scrolled();
    for (int i = 0; i < 30; ++i) {
        game.Press(Engine::Key::Down);
        game.Frame();
        game.Frame();
        const float now = scrolled();
        // A step of a whole page or more could carry entries past that were never in view.
        EXPECT_LT(now - before, page);
        // Only strictly between both ends must each press move the list on; at the bottom there is
        // nothing left to scroll.
        if (before > 0.0f && before < room)
            EXPECT_GT(now, before) << "the ring went back to the screen's edge";
        before = now;
    }
    EXPECT_LT(list->NormalizedPosition().y, 0.01f);
}

}  // namespace
}  // namespace QARVO::Dunrail
