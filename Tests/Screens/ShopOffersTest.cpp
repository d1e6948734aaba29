/*
 * Plays the tab of the shop that holds offers for a limited time: boards, runners and bundles, and
 * the windows they open. The fixture sets the clock to a Saturday, starts the game and gives the
 * tests short steps for opening the tab, tapping and closing a reward. Tests then move the clock,
 * fill the wallet or change the profile, and check that page and window follow. A purchase on
 * another device is played by changing the profile and then calling NotifyProfileMerged, because
 * the change alone doesn't reach an open screen.
 */
#include "App/AppManagers.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/Ui/Image.h"
#include "GameData/Records/Promotions.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Meta/LiveOps/Promotions.h"
#include "Profile/ProfileManager.h"
#include "Screens/Collection/NonConsumableItemSkinButton.h"
#include "Screens/Shop/PromotionsHelper.h"
#include "Tests/Meta/Days.h"
#include "Tests/Screens.h"
#include "UI/Controls/Buttons.h"

namespace QARVO::Dunrail {
namespace {

using Meta::CurrencyType;

struct ShopOffers : testing::Test {
    // Not const, unlike a clock that stays on its day, because many tests move it while the game
    // runs. It is declared before the game so that the game starts on this date.
    Engine::ChosenClock day{*Engine::DateTime::From(2030, 6, 8, 10)};  // a Saturday: one thing for less
    ScreenGame game;
    Meta::WalletModel& wallet = Meta::ProfileManager::Current()->Wallet;

    void Open() {
        game.OpenMenu();
        game.Tap("Home/Nav/Shop");
        // The second toggle, index 1, is the tab with the offers. It is switched directly and not
        // tapped, and half a second is given for the page to fill.
        game.Find("Shop/Tabs")->FindAll<ToggleButton>(Engine::Scope::ActiveTree)[1]->SetToggleState(true);
        game.Run(0.5f);
    }
    void Tap(const std::string& what) {
        game.Tap(what);
        game.Run(0.5f);
        game.Settle();
    }
    void Continue() {  // after what was got has been shown
        // The two seconds let the reward finish its show before Enter is pressed.
        game.Run(2.0f);
        game.Press(Engine::Key::Enter);
        game.Run(0.1f);
        game.Settle();
    }
};

TEST_F(ShopOffers, TheSeasonsBoardCanBeHadWithKeysInPlaceOfMissingEventCoins) {
    game.Product("bouncer_default").Cost.Value = 150;
    Open();
    // The board costs 150 and 100 event coins are there, so 50 are missing. The 50 keys must cover
    // what those cost; the exact price in keys is left open, and only a drop is checked below.
    wallet.SetCurrency(CurrencyType::Keys, 50);
    wallet.SetCurrency(CurrencyType::EventCoins, 100);
    Tap("SingleHoverboardShopWidget");
    ASSERT_EQ(game.View(), "410_Inspect");
    Tap("Board/GetBoard");
    ASSERT_EQ(game.View(), "242_NeedEventCoins");
    Continue();
    ASSERT_EQ(game.View(), "410_Inspect") << "Enter only leaves: he asked for a board, not to pay with keys";
    Tap("Board/GetBoard");
    ASSERT_EQ(game.View(), "242_NeedEventCoins");
    EXPECT_EQ(game.Text("NeedEventCoins/Panel/Need"), "Tickets still needed: 50");
    Tap("NeedEventCoins/Panel/Buy");
    EXPECT_EQ(wallet.GetCurrency(CurrencyType::EventCoins), 150);
    EXPECT_LT(wallet.GetCurrency(CurrencyType::Keys), 50);
    ASSERT_TRUE(game.Find("Reward/Ok"));
    Continue();
    // Paying with keys only fills up the event coins to 150. The board itself still has to be
    // asked for once more.
    ASSERT_EQ(game.View(), "410_Inspect");

    Tap("Board/GetBoard");
    EXPECT_TRUE(Meta::AppManagers::Boards().IsOwned("bouncer", ""));
    ASSERT_EQ(game.View(), "503_Board");
    Continue();
    EXPECT_EQ(game.View(), "400_Shop");  // what was looked at is his now
}

TEST_F(ShopOffers, SellARunnerForWhatHisCardSays) {
    Open();
    wallet.SetCurrency(CurrencyType::EventCoins, 1000);
    // The price is kept as the card writes it and compared with the window's text and with what
    // left the purse. The last comparison uses plain digits, which suits a price below 1,000 that
    // needs no comma.
    const std::string price = game.Text("SingleCharacterShopWidget/Price");
    Tap("SingleCharacterShopWidget");
    EXPECT_EQ(game.Text("Runner/Get/Buy"), price);
    Tap("Runner/Get");
    EXPECT_EQ(std::to_string(1000 - wallet.GetCurrency(CurrencyType::EventCoins)), price);
    EXPECT_EQ(game.View(), "502_Character");
}

TEST_F(ShopOffers, CountTheNextSeasonDownWhenItBegins) {
    Open();
    // The date jumps into the next month while the page is open. Two seconds later the page and
    // the top bar must show the same time left, so neither may keep counting to the old end.
    day.Set(*Engine::DateTime::From(2030, 7, 2, 10));
    game.Run(2.0f);
    EXPECT_EQ(game.Text("Offers/Season/Time"), game.Text("EventCoinsTopBarWidget/Money/Time"));
}

TEST_F(ShopOffers, DontEndWithAnEventThatSellsTheSameForAnotherPrice) {
    // DayOf looks for a day of this event from Monday, 3 June on, so the test needn't know on
    // which date it falls.
    day.Set(Meta::DayOf("wildWednesday", *Engine::DateTime::From(2030, 6, 3)));
    Open();
    Meta::AppManagers::LiveEvents().GetCurrentOccurrenceData("wildWednesday")->ProductToGroups = {
        {"pim", "characters"}};
    game.ScrollTo("SingleCharacterShopWidget");
    Tap("SingleCharacterShopWidget");
    EXPECT_TRUE(game.Find("Runner/Event"));
    EXPECT_FALSE(game.Find("Runner/Time")) << "tickets buy him longer";
    // The clock moves to another event's day while the window stays open, so the window has to
    // drop the mark by itself.
    day.Set(Meta::DayOf("characterThursday", *Engine::DateTime::From(2030, 6, 3)));
    game.Run(1.0f);
    EXPECT_FALSE(game.Find("Runner/Event")) << "it is over";

    const auto outfits = game.Find("Runner/Skins")->FindAll<NonConsumableItemSkinButton>(Engine::Scope::ActiveTree);
    // The second outfit is chosen, as the first could be what the window falls back to. A merge
    // must then leave that choice alone.
    game.TapAt(game.MiddleOf(outfits.at(1)->Object()));
    const std::string chosen = game.Text("Runner/Skin");
    Meta::AppManagers::Profiles().NotifyProfileMerged();
    EXPECT_EQ(game.Text("Runner/Skin"), chosen);
}

TEST_F(ShopOffers, KeepTheirColoursInTheirWindows) {
    Open();
    // Returns the colours of card and badge as a pair, so that page and window can be compared in
    // one step.
    const auto colors = [this](const std::string& ground, const std::string& badge) {
        return std::pair(game.Find(ground)->Find<Engine::Image>()->GetColor(),
                         game.Find(badge)->Find<Engine::Image>()->GetColor());
    };
    const auto onPage =
        colors("BundleWithHighlightPromotionWidget/Card", "BundleWithHighlightPromotionWidget/Card/Sale");
    EXPECT_EQ(onPage.first, Engine::ParseHtmlColor("#7A5CD6"));
    EXPECT_EQ(game.Find("SingleHoverboardShopWidget")->Find<Engine::Image>()->GetColor(), onPage.first);
    Tap("BundleWithHighlightPromotionWidget/Card/View");
    EXPECT_EQ(colors("PromotionStar/Panel", "PromotionStar/Panel/Sale"), onPage);
}

TEST_F(ShopOffers, TellWhatTheirEventAdds) {
    day.Set(Meta::DayOf("newBoards", *Engine::DateTime::From(2030, 6, 3)));
    Open();
    Tap("ThreeSeparateItemsShopWidget/View");
    EXPECT_TRUE(game.Text("ThreeItems/Panel/Thing/Star/Plus").starts_with('+'));

    wallet.SetCurrency(CurrencyType::Coins, 1'000'000);
    Tap("ThreeItems/Panel/Price");
    Continue();
    ASSERT_EQ(game.View(), "422_ThreeItems");
    EXPECT_TRUE(game.Find("ThreeItems/Panel/Own")) << "he looks at what he has bought";
}

TEST_F(ShopOffers, LeaveThePageWhenAllThreeBoardsAreOwned) {
    day.Set(*Engine::DateTime::From(2030, 6, 6, 10));  // a Thursday
    // The boards are added before the page is opened, so no merge has to be announced: the page is
    // filled with them already owned.
    for (const char* const board : {"trolley", "switch", "sledge"})
        Meta::ProfileManager::Current()->Boards.AddBoard(board, "default");
    Open();
    EXPECT_FALSE(game.Find("ThreeSeparateItemsShopWidget"));
}

TEST_F(ShopOffers, LeaveThePageWhenAnotherDeviceHasBoughtThem) {
    Open();
    const auto& sold = Meta::GameDataManager::Instance().Promotions()->GetPromotionData("personalOffer")->ProductsData;
    ASSERT_TRUE(game.Find("BundleWithHighlightPromotionWidget"));
    const Meta::Data::RewardItemData& item = *sold.at(0)->GetMainItem();
    Meta::ProfileModel& player = *Meta::ProfileManager::Current();
    // Which product the offer holds is chosen by the game, so the test has to be ready for a board
    // as well as for a runner.
    if (item.Type == Meta::Data::RewardType::Hoverboard)
        player.Boards.AddBoard(item.ID, "default");
    else
        player.Characters.AddCharacter(Meta::CharacterOutfitIdentifier::FromID(item.ID));
    Tap("BundleWithHighlightPromotionWidget/Card/View");
    // The profile has changed but nobody has been told, so the window still sells. This also
    // proves that the button was there before the merge takes it away.
    ASSERT_TRUE(game.Find("PromotionStar/Panel/Buy"));
    Meta::AppManagers::Profiles().NotifyProfileMerged();
    game.Run(0.1f);
    EXPECT_FALSE(game.Find("BundleWithHighlightPromotionWidget"));
    EXPECT_FALSE(game.Find("PromotionStar/Panel/Buy"));
    Tap("PromotionStar/Panel/Look");
    EXPECT_TRUE(game.View().starts_with("36")) << "where he finds it";
}

TEST_F(ShopOffers, SellNothingInAWindowThatAnotherDeviceHasBought) {
    day.Set(Meta::DayOf("newBoards", *Engine::DateTime::From(2030, 6, 3)));
    Open();
    // The checks after each call run without a frame in between, so the window must change while
    // the merge is being announced.
    const auto buyElsewhere = [](const char* board) {
        Meta::ProfileManager::Current()->Boards.AddBoard(board, "default");
        Meta::AppManagers::Profiles().NotifyProfileMerged();
    };
    Tap("ThreeSeparateItemsShopWidget/View");
    EXPECT_FALSE(game.Find("ThreeItems/Panel/Own"));
    buyElsewhere("trolley");
    EXPECT_TRUE(game.Find("ThreeItems/Panel/Own"));
    game.Back();

    game.ScrollTo("SingleHoverboardShopWidget");
    Tap("SingleHoverboardShopWidget");
    EXPECT_TRUE(game.Find("GetBoard/Buy"));
    buyElsewhere("bouncer");
    EXPECT_FALSE(game.Find("GetBoard/Buy"));
}

TEST_F(ShopOffers, TheBannerLeadsToTheirTabAndBackLeadsHome) {
    game.OpenMenu();
    // Open isn't used here, since it would switch the tab itself and leave the banner nothing to
    // do.
    game.Tap("Home/Nav/Shop");
    game.Channel("GuiTap");
    Tap("LimitedDealsBannerWiget");
    EXPECT_EQ(game.Raised("GuiTap"), 1) << "the tab sounds as well";
    Tap("BundleWithHighlightPromotionWidget/Card/View");
    EXPECT_EQ(game.Raised("GuiTap"), 2) << "a button that code listens to";
    game.Back();
    game.Run(0.5f);
    // The first Back closes the window, and this one must lead home from the second tab without a
    // stop at the first.
    game.Back();
    EXPECT_EQ(game.View(), "100_Home");
}

TEST_F(ShopOffers, TheBestOneOpensAtHomeOnceAWeekend) {
    game.OpenMenu();
    // Goes to the shop and back home, because the offer opens on arriving there. The returned view
    // is either home or the window that opened over it.
    const auto comeHome = [this] {
        for (const char* const each : {"400_Shop", "100_Home"}) {
            game.Navigation().NavigateTo(game.FindData<ViewConfig>(each));
            game.Run(0.2f);
            game.Settle();
        }
        return game.View();
    };
    EXPECT_EQ(comeHome(), "100_Home");  // he has seen this weekend's
    day.Set(*Engine::DateTime::From(2030, 6, 15, 10));
    EXPECT_EQ(comeHome(), "421_BundleWithHighlight");
    game.Press(Engine::Key::Enter);
    game.Run(0.5f);
    EXPECT_EQ(game.View(), "100_Home");
    EXPECT_EQ(comeHome(), "100_Home");
    // Late on Sunday the window may still open. When Monday begins it must close without a tap.
    day.Set(*Engine::DateTime::From(2030, 6, 23, 23, 59));
    ASSERT_EQ(comeHome(), "421_BundleWithHighlight");
    day.Set(*Engine::DateTime::From(2030, 6, 24));
    game.Run(0.5f);
    EXPECT_EQ(game.View(), "100_Home");  // it is over
}

TEST_F(ShopOffers, NoneIsMadeToWhoOwnsAllThatItChoosesFrom) {
    Meta::Data::PromotionDataCollection& offers = *Meta::GameDataManager::Instance().Promotions();
    Meta::ProfileModel& player = *Meta::ProfileManager::Current();
    // The earlier result for this offer is removed, so that ProcessPromotions has to choose again,
    // now for a player who owns all the candidates.
    player.Shop.ResolvedPromotions.Remove("personalOffer");
    for (const char* const runner : {"sprocka", "agda", "fennel", "rollo"})
        player.Characters.AddCharacter(Meta::CharacterOutfitIdentifier::FromID(runner));
    player.Boards.AddBoard("sledge", "default");
    Meta::ProcessPromotions(*Meta::GameDataManager::Instance().DataObject());

    ASSERT_TRUE(offers.GetPromotionData("personalOffer")->ProductsData.empty());
    // This weekend's offer has already been shown, so only on the next one does an empty answer
    // prove that there is nothing to open.
    day.Set(*Engine::DateTime::From(2030, 6, 15, 10));  // next weekend
    EXPECT_FALSE(PromotionsHelper::GetPromotionToOpen());
}

TEST_F(ShopOffers, WhatWasBoughtInAPopupLeavesThePageAndNothingPromisesIt) {
    Open();
    // Without coins but with many keys, the way leads through the window that sells coins for keys
    // and back to the bundle.
    wallet.SetCurrency(CurrencyType::Coins, 0);
    wallet.SetCurrency(CurrencyType::Keys, 1000);
    Tap("BundleWithHighlightPromotionWidget/Card/View");
    ASSERT_EQ(game.View(), "421_BundleWithHighlight");
    Tap("PromotionStar/Panel/Buy");
    ASSERT_EQ(game.View(), "240_NeedCoinsOrKeys");
    Tap("CurrencyShopWidget/Card/Buy");
    Continue();
    ASSERT_EQ(game.View(), "421_BundleWithHighlight") << "he has the coins for it now";

    wallet.SetCurrency(CurrencyType::Coins, 1'000'000);
    Tap("PromotionStar/Panel/Buy");
    Continue();
    EXPECT_EQ(game.View(), "400_Shop");
    EXPECT_FALSE(game.Find("BundleWithHighlightPromotionWidget"));
    EXPECT_TRUE(game.Find("PromotionGroupSectionHeaderWidget/Over"));
    game.Back();
    game.Tap("Home/Nav/Shop");
    EXPECT_TRUE(game.Find("FreeLootBoxShopWidget"));
    EXPECT_FALSE(game.Find("LimitedDealsBannerWiget"));
}

}  // namespace
}  // namespace QARVO::Dunrail
