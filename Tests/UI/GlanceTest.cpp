/*
 * Fixes how long a player must have seen something before a press on it counts. The table of hands
 * describes rhythms of pressing, each with the results it should have, and Glances plays every
 * hand against going back, buying, using things in a run and being revived. A press that comes too
 * soon after a change must do nothing, yet a calm one must not be lost. Two single tests pin the
 * moment at which the waiting starts: for the question after a crash, and for a window that has
 * just opened.
 */
#include "App/AppManagers.h"
#include "Engine/Ui/ScrollView.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Powers/PowerSystem.h"
#include "Tests/Screens.h"

#include <ostream>

namespace QARVO::Dunrail {
namespace {

using Engine::Key;
using Engine::TouchPhase;
using Meta::CurrencyType;

/// Somebody who presses the same again and again, for less than a second, and what that does.
struct Hand {
    const char* name;
    // Counts from one press to the next; at 60 frames a second, 12 of them are 0.2 seconds.
    int every;  // so many frames
    int presses;
    // The results to expect: how many of the opened pages are left, and how many purchases go
    // through.
    int pagesLeft, levelsBought;
    bool paysForRevival = false;

    friend std::ostream& operator<<(std::ostream& out, const Hand& hand) { return out << hand.name; }
};
// Presses times frames stay within 60, so each hand is done in a second. The limits show in pairs:
// two presses 12 frames apart leave one page, 18 apart leave two; for purchases, 18 apart buy one
// level and 30 apart buy two. TenASecond presses at frames 0, 6 and so on up to 48, and buys three
// levels.
const Hand hands[] = {
    {.name = "Once", .every = 60, .presses = 1, .pagesLeft = 1, .levelsBought = 1, .paysForRevival = true},
    {.name = "Twice", .every = 12, .presses = 2, .pagesLeft = 1, .levelsBought = 1},
    {.name = "TwiceSlowly", .every = 18, .presses = 2, .pagesLeft = 2, .levelsBought = 1},
    {.name = "TwoASecond", .every = 30, .presses = 2, .pagesLeft = 2, .levelsBought = 2, .paysForRevival = true},
    {.name = "ThreeASecond", .every = 20, .presses = 3, .pagesLeft = 3, .levelsBought = 3, .paysForRevival = true},
    {.name = "FiveASecond", .every = 12, .presses = 4, .pagesLeft = 1, .levelsBought = 2},
    {.name = "SevenASecond", .every = 9, .presses = 6, .pagesLeft = 1, .levelsBought = 2},
    {.name = "TenASecond", .every = 6, .presses = 9, .pagesLeft = 1, .levelsBought = 3},
};

struct Glances : testing::TestWithParam<Hand> {
    // Has to stay below the smallest rhythm, which is 6 frames and so leaves one with the finger
    // up.
    static constexpr int FramesDown = 5;  // of a finger
    ScreenGame game;
    // Stands after the game, because it is read while the members are made and the game has to
    // come first.
    Meta::ProfileModel& profile = *Meta::ProfileManager::Current();

    Glances() {
        game.AllowSecondChances();
        game.OpenMenu();
    }
    void Press(Key key) {
        for (int press = 0; press < GetParam().presses; ++press) {
            game.Game::Press(key);
            Wait(GetParam().every);
        }
    }
    // Keeps the same beat as the keys: at 12 frames a press, the finger is down for 5 and up for
    // 7.
    void Tap(Engine::Vec2 place) {
        for (int press = 0; press < GetParam().presses; ++press) {
            game.Part<Engine::Input>().Finger(1, TouchPhase::Began, place);
            Wait(FramesDown);
            game.Part<Engine::Input>().Finger(1, TouchPhase::Ended, place);
            Wait(GetParam().every - FramesDown);
        }
    }
    void Wait(int frames) {
        for (; frames > 0; --frames)
            game.Frame();
    }
    void Open(const char* view) {
        game.Settle();
        game.Navigation().NavigateTo(game.FindData<ViewConfig>(view));
        // Half a second on the new page, so that the first press of a hand counts.
        game.Run(0.5f);
    }
    // Opens three pages, lets the hand press, and compares the length of the history before and
    // after. It then goes back home, so that the next call starts from the same place.
    int PagesLeftBy(const std::function<void()>& press) {
        for (const char* const page : {"310_Hunts", "400_Shop", "340_Missions"})
            Open(page);
        const auto count = [this] { return static_cast<int>(game.Navigation().GetLastVisitedScreens(0).size()); };
        const int before = count();
        press();
        const int after = count();
        while (game.View() != "100_Home")
            game.Back();
        return before - after;
    }
    int Has(CurrencyType currency) const { return profile.Wallet.GetCurrency(currency); }
};

TEST_P(Glances, AreNeededBeforeAPressCounts) {
    EXPECT_EQ(PagesLeftBy([this] { Press(Key::Escape); }), GetParam().pagesLeft);
    EXPECT_EQ(PagesLeftBy([this] { Tap(game.MiddleOf(*game.Find("Missions/Back"))); }), GetParam().pagesLeft);

    // Plenty of coins, so that the rhythm alone limits the levels bought.
    profile.Wallet.SetCurrency(CurrencyType::Coins, 1'000'000);
    Open("400_Shop");
    game.Tap("Shop/Tabs/Tab");  // the last one
    game.Find("Shop/Boosts")->Find<Engine::ScrollView>()->SetNormalizedPosition({});
    game.Run(0.5f);
    Tap(game.MiddleOf(*game.Find("Power/Buy")));
    EXPECT_EQ(profile.Upgrades.GetPowerupLevel("doubleScore"), GetParam().levelsBought);
    game.Back();

    profile.Wallet.SetCurrency(CurrencyType::ScoreBoosters, 1);
    game.StartRun();
    game.Run(1.0f);
    const int headStarts = Has(CurrencyType::HeadStarts);
    Tap(game.MiddleOf(*game.Find("FlyButton")));
    EXPECT_EQ(headStarts - Has(CurrencyType::HeadStarts), GetParam().levelsBought) << "each flies on for longer";
    Tap(game.MiddleOf(*game.Find("MoreButton")));
    EXPECT_EQ(Has(CurrencyType::ScoreBoosters), 0);
    // The first tap uses up the one booster. Hands whose second press counts after 18 frames or
    // more then reach the offer, which pauses the run; faster ones must not.
    const bool wantsMore = GetParam().pagesLeft > 1;  // the same button sells them now
    EXPECT_EQ(game.State() == "Paused", wantsMore) << game.View();
}

/// He wants his board, and taps on while he crashes.
TEST_P(Glances, PayNoKeysForWhatWasMeantForTheRun) {
    game.StartRun();
    const int owned = Has(CurrencyType::Keys);
    game.Runner().Stumble()->Kill({});
    const Engine::Vec2 belowTheRunner = Engine::Scaled({0.5f, 0.224f}, Engine::Screen::Size());
    // The finger goes down before the question is there and is lifted over it, so that release was
    // meant for the run.
    game.Part<Engine::Input>().Finger(1, TouchPhase::Began, belowTheRunner);
    // Gives up after 150 frames, so that a missing question ends in the check below and not in an
    // endless loop.
    for (int frame = 0; frame < 150 && game.View() != "210_Revive"; ++frame)
        game.Frame();
    ASSERT_EQ(game.View(), "210_Revive");
    Wait(4);
    game.Part<Engine::Input>().Finger(1, TouchPhase::Ended, belowTheRunner);
    // The rest of the hand's beat, as in Tap, so that the next taps follow in rhythm.
    Wait(GetParam().every - FramesDown);
    Tap(belowTheRunner);
    EXPECT_EQ(Has(CurrencyType::Keys) < owned, GetParam().paysForRevival);
    game.Run(0.3f);
}

/// He answers as soon as he has read what he is asked, however he steered until then.
TEST(Glance, IsNoLongerAfterACrashThanElsewhere) {
    ScreenGame game;
    game.AllowSecondChances();
    for (const Key steers : {Key::Up, Key::Space}) {
        game.StartRun();
        game.Game::Press(steers);
        game.Frame();
        // Space may have given him a board; without powers the crash is sure to lead to the
        // question.
        game.FindData<PowerSystem>()->RemoveAllPowers();
        game.Runner().Stumble()->Kill({});
        game.UntilAsked();
        // Just 0.05 seconds after being asked, Enter must already be heard, although a steering
        // key came shortly before.
        game.Run(0.05f);
        game.Game::Press(Key::Enter);
        game.Run(0.1f);
        EXPECT_NE(game.View(), "210_Revive");
    }
}

/// He has no board left, taps twice for one, and once more as some are offered.
TEST(Glance, OfAWindowBeginsWhenItIsOpen) {
    ScreenGame game;
    game.StartRun();
    auto& wallet = Meta::ProfileManager::Current()->Wallet;
    wallet.SetCurrency(CurrencyType::Hoverboards, 0);
    wallet.SetCurrency(CurrencyType::Coins, 1000);
    game.Game::Press(Key::Space);
    game.Run(0.1f);
    game.Settle();
    ASSERT_EQ(game.View(), "241_NeedOther");
    // The place of the price is taken once, when the lambda is made, and used for both taps. A
    // call lasts 0.48 seconds: the first finger comes down 0.15 seconds after the window has
    // settled, the second after 0.63.
    const auto coinsAfterTap = [&, price = game.MiddleOf(*game.Find("Goods/Buy"))] {
        game.Run(0.15f);
        game.Part<Engine::Input>().Finger(1, TouchPhase::Began, price);
        game.Run(0.08f);
        game.Part<Engine::Input>().Finger(1, TouchPhase::Ended, price);
        game.Run(0.25f);
        return wallet.GetCurrency(CurrencyType::Coins);
    };
    EXPECT_EQ(coinsAfterTap(), 1000);
    EXPECT_LT(coinsAfterTap(), 1000);
}

// The generator names each test after its hand; such names must be unique and hold no spaces.
INSTANTIATE_TEST_SUITE_P(OfAHand, Glances, testing::ValuesIn(hands),
                         [](const auto& hand) { return std::string(hand.param.name); });

}  // namespace
}  // namespace QARVO::Dunrail
