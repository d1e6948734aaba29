/*
 * Plays the pages of runners and boards as a player would: it taps cards and buttons, then
 * compares the labels with what the managers and the profile hold. CollectionGame sets the day and
 * the coins and opens a view, after which a test taps, or changes the data behind the page. Many
 * of these changes are made while the page is open, which has to follow without being opened
 * again. Tests that need special data for the opening start on 202_Empty, change the data and
 * navigate afterwards.
 */
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/Ui/Image.h"
#include "GameData/Records/Products.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Collection/CharacterDetailsWidget.h"
#include "Screens/Run/AddedMultipliers.h"
#include "Screens/Shop/PromotionStateInfos.h"
#include "Screens/Shop/PromotionsHelper.h"
#include "Screens/StateInfos.h"
#include "Tests/Meta/Days.h"
#include "Tests/Screens.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

using Meta::AppManagers;
using Meta::CurrencyType;

const Engine::DateTime beforeTheFirstEvent = *Engine::DateTime::From(2020, 1, 2, 12);

// Bases are built from left to right, so the clock stands at the chosen day before the game
// starts. As a base it also lends its Set to the tests, which can move the day later.
struct CollectionGame : Engine::ChosenClock, ScreenGame {
    explicit CollectionGame(const char* view, int coins = 0, Engine::DateTime day = beforeTheFirstEvent)
        : ChosenClock(day) {
        OpenMenu();
        Settle();
        // The coins are set before the view opens, so its first look at the wallet already finds
        // them.
        Meta::ProfileManager::Current()->Wallet.SetCurrency(CurrencyType::Coins, coins);
        FindData<ViewConfig>(view)->NavigateToHere(true);
        Settle();
        Run(1.0f);  // the models load
    }
    static std::string Runs() { return AppManagers::Characters().SelectedCharacter().ToString(); }
};

TEST(Collection, SellsARunnerAndLetsHimRun) {
    CollectionGame game("360_Characters");
    Meta::WalletModel& wallet = Meta::ProfileManager::Current()->Wallet;
    const int price = AppManagers::Characters().GetCharacter("fennel")->GetProduct("default")->Cost.Value;
    // One coin more than the price: what is left must be exactly 1, which shows that the full
    // price was taken, and taken once.
    wallet.SetCurrency(CurrencyType::Coins, price + 1);

    game.Tap("fennel");
    EXPECT_EQ(game.Text("Details/Name"), LocalizationHelper::GetCharacterName("fennel"));
    // Looking at a runner doesn't change who runs. That takes a purchase, the Select button or a
    // second tap on the card.
    EXPECT_EQ(game.Runs(), "torvin.default");
    game.Tap("Action/Buy");
    EXPECT_EQ(wallet.GetCurrency(CurrencyType::Coins), 1);
    EXPECT_EQ(game.View(), "502_Character");
    game.Run(2.0f);
    game.Press(Engine::Key::Enter);
    game.Frame();
    game.Settle();
    EXPECT_EQ(game.View(), "360_Characters");

    EXPECT_EQ(game.Runs(), "fennel.default");  // whoever is new runs at once
    EXPECT_TRUE(game.Find("fennel/Runs"));
    EXPECT_FALSE(game.Find("torvin/Runs"));
    game.Tap("torvin");  // the first tap only looks
    EXPECT_EQ(game.Runs(), "fennel.default");
    game.Tap("Action/Select");
    EXPECT_EQ(game.Runs(), "torvin.default");
    game.Tap("fennel");
    game.Run(0.2f);
    EXPECT_EQ(game.Find("Action/Select")->GetTransform().LocalScale(), Engine::One) << "no finger is on it any more";
    // He is already being looked at, so this second tap selects him, just as the button does.
    game.Tap("fennel");
    EXPECT_EQ(game.Runs(), "fennel.default");
    game.Tap("pim");
    game.Tap("pim");  // nobody runs as whom he doesn't have
    EXPECT_EQ(game.Runs(), "fennel.default");
}

TEST(Collection, SellsNothingWhereAThumbHasJustChosen) {
    struct Case {
        const char *view, *own, *sold, *choose, *buy;
    };
    // Both pages go through the same steps. The names differ: an item that is owned, one that is
    // for sale, and the two buttons.
    for (const auto& [view, own, sold, choose, buy] :
         {Case{"360_Characters", "sprocka", "fennel", "Action/Select", "Action/Buy"},
          Case{"361_Boards", "trolley", "sledge", "BoardAction/Select", "BoardAction/Buy"}}) {
        CollectionGame game(view, 100'000);
        AppManagers::Characters().AddCharacter(Meta::CharacterOutfitIdentifier("sprocka"), Meta::RewardOrigin::Default);
        AppManagers::Characters().SelectCharacter("torvin", "default");
        AppManagers::Boards().AddBoardOrUpgrade(Meta::BoardUpgradeIdentifier("trolley"), Meta::RewardOrigin::Default);
        // Something else is selected on both pages, so the owned item still offers its Select
        // button when it is tapped.
        AppManagers::Boards().SelectBoard("default");
        game.Run(0.5f);
        game.Tap(own);
        ASSERT_TRUE(game.Find(choose)) << view;
        // The spot is taken while Select stands there. Once the other card is tapped, a tap on the
        // same spot must not buy, even if Buy has taken its place, so the coins have to stay at
        // 100,000.
        const Engine::Vec2 thumb = game.MiddleOf(*game.Find(choose));
        game.Tap(sold);
        ASSERT_TRUE(game.Find(buy)) << view;
        game.TapAt(thumb);
        EXPECT_EQ(Meta::ProfileManager::Current()->Wallet.GetCurrency(CurrencyType::Coins), 100'000) << view;
    }
}

TEST(Collection, OpensWithWhomItWasOpenedForOnlyOnce) {
    // Starts on an empty view, so that the page is first opened with the state that names the
    // runner.
    CollectionGame game("202_Empty");
    const auto state = std::make_shared<CharactersPanelStateInfo>();
    state->AutoSelectCharacter = Meta::CharacterOutfitIdentifier("fennel");
    game.FindData<ViewConfig>("360_Characters")->NavigateToHere(state);
    game.Settle();
    const std::string name = game.Text("Runners/Details/Name");
    EXPECT_EQ(name, LocalizationHelper::GetCharacterName("fennel"));

    game.Tap("pim");
    for (const int tab : {1, 0})  // to the boards and back
        game.TapAt(game.MiddleOf(game.Find("Tabs")->GetTransform().Child(tab).Object()));
    // The state still names fennel. If it were used again on the way back from the boards, his
    // name would return here.
    EXPECT_NE(game.Text("Runners/Details/Name"), name);
}

TEST(Collection, NamesTheOutfitThatItShows) {
    CollectionGame game("202_Empty");
    using Runner = Meta::CharacterOutfitIdentifier;
    AppManagers::Characters().AddCharacter(Runner("torvin", "s2"), Meta::RewardOrigin::Default);
    // Opens the page for one outfit, gives the model a second to load and joins the name on the
    // page with that of the mesh. It goes back at the end, so the next call opens the page anew
    // with its own state.
    const auto open = [&game](const Runner& whom) {
        const auto state = std::make_shared<CharactersPanelStateInfo>();
        state->AutoSelectCharacter = whom;
        game.FindData<ViewConfig>("360_Characters")->NavigateToHere(state);
        game.Settle();
        game.Run(1.0f);
        const auto mesh = game.Find("Runners/Details")->Find<Engine::SkinnedMeshRenderer>(Engine::Scope::WholeTree);
        const std::string seen = game.Text("Details/Skin") + ": " + mesh->GetMesh()->Name();
        game.Back();
        return seen;
    };
    const auto name = [](const char* outfit) { return LocalizationHelper::GetOutfitName("torvin", outfit); };
    // The player owns s2 as well, and still the default outfit must show when none is named.
    EXPECT_EQ(open(Runner("torvin")), name("default") + ": TorvinMain") << "nobody asked for one: his first";
    EXPECT_EQ(open(Runner("torvin", "s2")), name("s2") + ": TorvinNightMain");
}

TEST(Collection, ATapOnABonusTellsWhereItComesFrom) {
    CollectionGame game("360_Characters");
    const auto bonus = std::make_shared<AddedScoreMultiplier>();
    bonus->Value = 5;
    for (const char* const view : {"360_Characters", "361_Boards"}) {
        game.FindData<ViewConfig>(view)->Open();
        game.Settle();
        const auto plus = game.Find("Details")->Find<AddedMultiplierWidget>(Engine::Scope::WholeTree);
        // The widget is switched on and given its bonus by hand, so the test doesn't depend on
        // what the runner or board really adds. WholeTree lets it be found while it is still
        // inactive.
        plus->Object().SetActive(true);
        plus->SetMultipliers({bonus});
        EXPECT_FALSE(game.Find("Details/Bonus"));
        game.Tap("Details/Plus");
        EXPECT_EQ(game.Text("MultiplierLine/Value"), "+5") << view;
        // A tap elsewhere closes the line again. The next view starts with the same check that
        // none is open.
        game.TapAt({270.0f, 600.0f});
        EXPECT_FALSE(game.Find("Details/Bonus"));
    }
}

TEST(Collection, CardsTellWhoCanBeHadNow) {
    CollectionGame game("360_Characters", 40'000);
    // Cost shows that an item can still be had, Cost/Now that the wallet covers it. 40,000 coins
    // are enough for fennel but not for oomi, and torvin is owned already.
    EXPECT_FALSE(game.Find("torvin/Cost"));
    EXPECT_TRUE(game.Find("fennel/Cost/Now"));
    EXPECT_TRUE(game.Find("oomi/Cost"));
    EXPECT_FALSE(game.Find("oomi/Cost/Now"));
    EXPECT_TRUE(game.Find("torvin/Own"));
    EXPECT_FALSE(game.Find("fennel/Own"));

    // The page stays open from here on: its cards have to follow the wallet and the collection by
    // themselves.
    Meta::ProfileManager::Current()->Wallet.SetCurrency(CurrencyType::Coins, 0);
    EXPECT_FALSE(game.Find("fennel/Cost/Now")) << "the money is spent";
    AppManagers::Characters().AddCharacter(Meta::CharacterOutfitIdentifier("fennel"), Meta::RewardOrigin::Default);
    EXPECT_FALSE(game.Find("fennel/Cost"));
    EXPECT_TRUE(game.Find("fennel/Own"));
}

TEST(Collection, ATapOnAPriceShowsTheBoardThatCostsIt) {
    CollectionGame game("361_Boards");
    game.Tap("bouncer/Cost");  // another one stands below
    EXPECT_EQ(game.Text("Boards/Details/Name"), LocalizationHelper::GetBoardName("bouncer"));
}

TEST(Collection, TellsThePriceOfTheBoardThatItOpensWith) {
    CollectionGame game("361_Boards", 0, Meta::DayOf("wildWednesday", *Engine::DateTime::From(2030, 12, 15)));
    // A reference into the product's own data, so that the change below alters the real price and
    // not a copy.
    int& price = game.Product("drifter_default").Cost.Value;
    EXPECT_EQ(game.Text("BoardAction/Buy"), LocalizationHelper::ToFormattedNumber(price));

    price += 100;  // a sale ends while he looks
    // Stands for the end of the sale: the page must read the price again when this is raised.
    AppManagers::Boards().OnAvailableBoardsRefreshed.Raise();
    EXPECT_EQ(game.Text("BoardAction/Buy"), LocalizationHelper::ToFormattedNumber(price));
}

/// Models are drawn over the words. His scarf flutters, and only the top of his jump may reach them.
TEST(Collection, NamesThePowerOfABoardAboveItsRider) {
    CollectionGame game("361_Boards");
    const auto expectThatItCanBeRead = [&game](const std::string& screen, const std::string& details) {
        // The lower edge of the words, in pixels from the bottom. Whatever rises above it may
        // cover them.
        const float words = Engine::PixelsOf(game.Find(details + "/Power")->GetTransform())->min.y;
        const auto camera = game.Find(screen + "/ModelCamera")->Find<Engine::Camera>();
        const auto stage = game.Find(details + "/Stage");
        int covered = 0;
        for (int frame = 0; frame < 180; ++frame) {
            game.Frame();
            const auto rider = stage->FindAll<Engine::SkinnedMeshRenderer>(Engine::Scope::ActiveTree);
            // Counts a frame once, however many parts of the rider reach the words in it.
            covered += std::ranges::any_of(rider, [&](const auto& part) {
                // The viewport runs from 0 to 1, so its height is multiplied by that of the
                // screen: 0.5 on a screen of 1920 pixels is 960, which is then compared with the
                // edge of the words.
                return camera->WorldToViewport(part->GetBounds().max).y * Engine::Screen::Size().y > words;
            });
        }
        // Without a rider no frame would count as covered, and the limit below would be kept for
        // nothing. At most 29 of the 180 frames may be covered.
        EXPECT_TRUE(stage->Find<Engine::SkinnedMeshRenderer>(Engine::Scope::ActiveTree));
        EXPECT_LT(covered, 30) << screen << " hides it for frames";
    };
    game.Tap("bouncer");
    expectThatItCanBeRead("Me", "Boards/Details");

    // The same board is shown on another screen with its own camera and stage, so it is measured
    // again there.
    const auto state = PromotionsHelper::GetInspectStateInfo(Game::Product("bouncer_default"));
    game.FindData<ViewConfig>("410_Inspect")->NavigateToHere(state);
    game.Settle();
    expectThatItCanBeRead("Inspect", "Panel/Board");
}

TEST(Collection, GoesOnShowingARunnerWhenTheDayEnds) {
    CollectionGame game("360_Characters");
    game.Tap("fennel");
    for (int day = 1; day <= 3; ++day) {
        // Moves the clock by a day and lets the game notice it. What the player looks at must
        // outlast each of the three changes.
        game.Set(beforeTheFirstEvent.AddDays(day));
        game.Run(1.0f);
        EXPECT_EQ(game.Text("Details/Name"), LocalizationHelper::GetCharacterName("fennel"));
    }
    // The name alone would not tell an old object from a new one. The widget has to hold the very
    // object that the manager hands out now.
    EXPECT_EQ(Engine::FindInScenes<CharacterDetailsWidget>()->Item(), AppManagers::Characters().GetCharacter("fennel"))
        << "his price is gone with the data of an earlier day";
    EXPECT_TRUE(game.Find("fennel/Frame")->Find<Engine::Image>()->IsEnabled());
    EXPECT_FALSE(game.Find("torvin/Frame")->Find<Engine::Image>()->IsEnabled()) << "he only runs";
    AppManagers::Characters().AddCharacter(Meta::CharacterOutfitIdentifier("fennel"), Meta::RewardOrigin::Default);
    EXPECT_TRUE(game.Find("fennel/Own")) << "his card still tells a price";
}

TEST(Collection, ATapShowsWhomThePlayerLookedAtBeforeHeWonSomebodyElse) {
    CollectionGame game("360_Characters");
    game.Tap("boxley");
    // Winning somebody moves the page to him without a tap. The page must then forget that boxley
    // was the last to be tapped, or the next tap on him would change nothing.
    AppManagers::Characters().AddCharacter(Meta::CharacterOutfitIdentifier("agda"), Meta::RewardOrigin::Default);
    EXPECT_EQ(game.Text("Details/Name"), LocalizationHelper::GetCharacterName("agda"));
    game.Tap("boxley");
    EXPECT_EQ(game.Text("Details/Name"), LocalizationHelper::GetCharacterName("boxley"));
}

TEST(Collection, TheSeasonsPrizeHasNoPrice) {
    // With a million coins the missing Cost/Now can't be put down to an empty wallet, and sledge
    // on the same page shows that the coins count.
    CollectionGame game("361_Boards", 1'000'000, *Engine::DateTime::From(2030, 7, 2, 10));
    EXPECT_FALSE(game.Find("comet/Cost/Now"));
    EXPECT_TRUE(game.Find("sledge/Cost/Now")) << "others are sold as ever";
    game.Tap("comet");
    EXPECT_TRUE(game.Find("BoardAction/Hunt"));
}
TEST(Collection, ACardAsksForTheCapsThatItsPageAsksFor) {
    CollectionGame game("360_Characters");
    for (const char* const runner : {"odile", "pim"}) {  // the season brings one of them, too
        game.Tap(runner);
        // The card and the page tell the price separately, and both have to come to the same sum.
        EXPECT_EQ(game.Text(runner + std::string("/Cost/Sum")), game.Text("Tokens/Sum"));
    }
    EXPECT_EQ(game.Text("Tokens/How"), "Find caps in boxes");
    // Given while pim is still shown, so the hint has to change on the open page.
    Meta::ProfileManager::Current()->Wallet.SetCurrency(CurrencyType::Hat, 100);
    EXPECT_EQ(game.Text("Tokens/How"), "Get this runner!") << "he may cost less today";
}

TEST(Collection, TheSeasonsPrizeHasAPriceWhileAnEventSellsIt) {
    CollectionGame game("202_Empty", 0, Meta::DayOf("wildWednesday", *Engine::DateTime::From(2030, 1, 15)));
    // Turns the event's first product into odile and prices her at 700 coins. Both are done before
    // the page opens, which then has to tell the price of the event on the button and on the card.
    AppManagers::LiveEvents().GetCurrentOccurrenceData("wildWednesday")->ProductToGroups.at(0).ProductId = "odile";
    game.Product("odile").Cost = {CurrencyType::Coins, 700};
    game.FindData<ViewConfig>("360_Characters")->NavigateToHere();
    game.Settle();
    game.Tap("odile");
    EXPECT_EQ(game.Text("Action/Buy"), "700");
    EXPECT_EQ(game.Text("odile/Cost/Sum"), "700");
}

TEST(Collection, WhatAnotherDeviceHasBoughtIsNotForSale) {
    CollectionGame game("361_Boards");
    game.Tap("trolley");
    ASSERT_TRUE(game.Find("BoardAction/Buy"));
    // Goes straight into the profile, past the BoardsManager, as a merge would. The notice after
    // it is what has to take the Buy button away.
    Meta::ProfileManager::Current()->Boards.AddBoard("trolley", "default");
    AppManagers::Profiles().NotifyProfileMerged();
    EXPECT_FALSE(game.Find("BoardAction/Buy"));
}

TEST(Collection, ABoardThatIsBoughtOpensItsUpgrades) {
    CollectionGame game("361_Boards");
    game.Tap("trolley");
    EXPECT_TRUE(game.Find("Skins/Skin/Lock"));
    // Here the board comes through the manager, and the page must open the lock without any
    // further event from the test.
    AppManagers::Boards().AddBoardOrUpgrade(Meta::BoardUpgradeIdentifier("trolley"), Meta::RewardOrigin::Default);
    EXPECT_FALSE(game.Find("Skins/Skin/Lock"));
}

TEST(Collection, TellsWhatIsNeededBeforeAnOutfitAndSellsItThen) {
    CollectionGame game("360_Characters");
    for (const char* const runner : {"fennel", "mellow"}) {  // for coins, and for signing in
        game.Tap(runner);
        game.Tap("Skins/Skin");  // the last one
        // While the runner is missing, the locked outfit has to name him as what is needed first.
        EXPECT_THAT(game.Text("Action/Locked"), testing::HasSubstr(LocalizationHelper::GetCharacterName(runner)));
        AppManagers::Characters().AddCharacter(Meta::CharacterOutfitIdentifier(runner), Meta::RewardOrigin::Default);
        // Tapped again after he has been added, and now the same outfit must be for sale.
        game.Tap("Skins/Skin");
        EXPECT_TRUE(game.Find("Action/Buy")) << runner;
    }
}

TEST(Collection, SwitchesUpgradesAndKeepsLookingAtThem) {
    CollectionGame game("361_Boards");
    Meta::BoardsManager& boards = AppManagers::Boards();
    boards.AddBoardOrUpgrade(Meta::BoardUpgradeIdentifier("trolley"), Meta::RewardOrigin::Default);
    boards.AddBoardOrUpgrade(Meta::BoardUpgradeIdentifier("trolley", "rockets"), Meta::RewardOrigin::Default);
    const auto isOn = [&boards] { return boards.GetBoard("trolley")->IsUpgradeOn("rockets"); };
    // The upgrade is owned but off, and another board is selected, so the switch below has both to
    // change.
    boards.TurnOffUpgrade("trolley", "rockets");
    boards.SelectBoard("default");
    game.Run(0.5f);

    game.Tap("trolley");
    EXPECT_TRUE(game.Find("BoardAction/Select"));
    game.Tap("Skins/Skin");  // the last one
    game.Tap("BoardAction/Switch");
    EXPECT_TRUE(isOn());
    // Switching an upgrade on selects its board as well, without a tap on Select.
    EXPECT_EQ(boards.SelectedBoard(), "trolley");
    EXPECT_EQ(game.Text("Switch/Word"), "On");
    game.Tap("BoardAction/Switch");
    EXPECT_FALSE(isOn());
    EXPECT_EQ(game.Text("Switch/Word"), "Off");
}

}  // namespace
}  // namespace QARVO::Dunrail
