/*
 * Plays the shop as a player uses it: scrolling, buying boxes, keys and upgrades, taking what is
 * free and coming back later. The fixture opens the shop in its constructor, so its tests begin on
 * that page and work on the current profile. The page fills entries only near what is in sight,
 * which is why tests scroll before they look for a card. Changes from outside are made in the
 * profile or the game data and then announced by an event, and the open page has to follow without
 * being opened again.
 */
#include "Ads/AdPlacementsManager.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/ScrollView.h"
#include "GameData/Records/AdPlacements.h"
#include "GameData/Records/Shop.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "Meta/Notices/InGameNotificationsHelper.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Shop/PowerupUpgradeProductWidget.h"
#include "Screens/Shop/SocialMediaWidgets.h"
#include "Tests/Screens.h"
#include "UI/Controls/Buttons.h"
#include "UI/Lists/UIRecycleScrolling.h"
#include "UI/Lists/UIRecycleScrollingElement.h"
#include "UI/Looks/ImageLoader.h"

#include <algorithm>

namespace QARVO::Dunrail {
namespace {

using Meta::CurrencyType;

TEST(Shop, CardsComeTogetherWithTheirPictures) {
    ScreenGame game;
    Meta::ProfileManager::Current()->Wallet.AddOwnedProduct("starter_pack");  // the next one holds a board
    game.OpenMenu();
    // The shop comes twice, so that it is also checked when it is opened again after another view.
    for (const auto& [view, slice] : {std::pair("400_Shop", "Shop"), {"100_Home", "Home"}, {"400_Shop", "Shop"}}) {
        game.Settle();
        game.Navigation().NavigateTo(game.FindData<ViewConfig>(view));
        // Just one frame passes after the change of view, so a picture that fades in or arrives
        // late would still be transparent here.
        game.Frame();
        const auto loaders = game.Find(slice)->FindAll<ImageLoader>(Engine::Scope::ActiveTree);
        // Without this a view with no loaders at all would pass the loop below.
        EXPECT_FALSE(loaders.empty()) << slice;
        for (const auto& each : loaders)
            EXPECT_EQ(each->Object().Find<Engine::Image>()->GetColor().a, 1.0f) << slice << ": " << each->Name();
    }
}

struct ShopPages : testing::Test {
    ScreenGame game;
    Meta::ProfileModel& profile = *Meta::ProfileManager::Current();

    ShopPages() {
        game.OpenMenu();
        game.Tap("Home/Nav/Shop");
        // EXPECT is used because ASSERT returns from its function, which a constructor doesn't
        // allow.
        EXPECT_EQ(game.View(), "400_Shop");
    }
    int Has(CurrencyType currency) const { return profile.Wallet.GetCurrency(currency); }
    void Set(CurrencyType currency, int amount) { profile.Wallet.SetCurrency(currency, amount); }
    void Buy(const std::string& card) {
        game.Tap(card + "/Buy");
        game.Run(0.2f);
        game.Settle();
    }
};

TEST_F(ShopPages, MakeOnlyWhatCanBeSeen) {
    const auto page = game.Find("Shop/Store");
    const auto& slots = page->Find<UIRecycleScrolling>()->RecycleScrollingSlots();
    // A slot can be empty or exist without content, and both count as not made.
    const auto made = std::ranges::count_if(slots, [](const auto& slot) { return slot && slot->IsFilled(); });
    EXPECT_GT(made, 0);
    EXPECT_LT(made, std::ssize(slots) / 2);

    EXPECT_FALSE(slots.back()->IsFilled());
    // The last entry is far out of sight, so it must be filled by the jump itself within one
    // frame, not by scrolling past the others.
    page->Find<ScrollListSnapping>()->ScrollToElement(*slots.back()->GetTransform().Rectangle(), 0.0f);
    game.Frame();
    EXPECT_TRUE(slots.back()->IsFilled()) << "somebody was sent there";
}

TEST_F(ShopPages, ABoughtBoxIsOpenedAtOnceAndLeadsBack) {
    Set(CurrencyType::Keys, 0);
    game.ScrollTo("LootBoxProductShopWidget");
    Buy("LootBoxProductShopWidget/Card");  // the last one is the super box
    ASSERT_EQ(game.View(), "240_NeedCoinsOrKeys");
    game.Back();
    // Exactly the price is paid in, so the 0 checked below shows that the box was paid once and in
    // full.
    Set(CurrencyType::Keys, game.Product("super_mystery_box").Cost.Value);
    Buy("LootBoxProductShopWidget/Card");
    EXPECT_EQ(game.View(), "500_LootBox");
    EXPECT_TRUE(game.Find("LootBox/Stars"));
    EXPECT_EQ(Has(CurrencyType::Keys), 0);
    // The first tap opens the box, which is then counted as opened, and the second leaves it. The
    // way back leads to the shop and not to the window for missing keys.
    game.Tap("LootBox/Tap");
    game.Run(2.0f);
    EXPECT_EQ(profile.Wallet.GetLootBoxesOpened("super_mystery_box"), 1);
    game.Tap("LootBox/Tap");
    game.Settle();
    EXPECT_EQ(game.View(), "400_Shop");
}

TEST_F(ShopPages, TheFreeBoxIsHandedOutOnceAndThenCountsDown) {
    // Four hours are 14,400 seconds. A few of them pass while the box is opened, so the time left
    // is just under that and reads "3 h 59 min".
    Meta::GameDataManager::Instance().Shop()->FreeStuff.FreeLootBoxTime = 4 * 3600;
    game.ScrollTo("FreeLootBoxShopWidget");
    EXPECT_TRUE(game.Find("FreeLootBoxShopWidget/Card/Glints"));
    Buy("FreeLootBoxShopWidget/Card");
    EXPECT_EQ(game.View(), "500_LootBox");
    EXPECT_FALSE(game.Find("LootBox/Stars")) << "it is a small one";
    EXPECT_FALSE(Meta::AppManagers::FreeStuff().IsFreeLootBoxAvailable());
    game.Tap("LootBox/Tap");
    game.Run(2.0f);
    game.Tap("LootBox/Tap");
    game.Settle();
    EXPECT_FALSE(game.Find("FreeLootBoxShopWidget/Card/Buy"));
    EXPECT_FALSE(game.Find("FreeLootBoxShopWidget/Card/Glints"));
    EXPECT_EQ(game.Text("FreeLootBoxShopWidget/Wait/Left"), "3 h 59 min");
}

/// Who waits for it in the shop needn't leave the page.
TEST_F(ShopPages, TheNextFreeBoxCanBeTakenAsSoonAsItsTimeIsUp) {
    const Engine::TimeSpan wait =
        Engine::TimeSpan::Seconds(Meta::GameDataManager::Instance().Shop()->FreeStuff.FreeLootBoxTime);
    // Moves the last collection back until 30 seconds of the wait are left. The event makes the
    // page take over this time and start its countdown.
    profile.Shop.UpdateLastCollectedFreeLootboxTime(AppCore::ClientTime() - wait + Engine::TimeSpan::Seconds(30));
    Meta::AppManagers::FreeStuff().FreeStuffUpdated.Raise();
    game.ScrollTo("FreeLootBoxShopWidget");
    EXPECT_TRUE(game.Find("FreeLootBoxShopWidget/Wait/Left"));
    // Now the wait is over, but no event says so. The page has to notice at the end of its own
    // countdown, and 31 seconds are enough for the 30 that it had left.
    profile.Shop.UpdateLastCollectedFreeLootboxTime(AppCore::ClientTime() - wait);
    game.Run(31.0f);
    Buy("FreeLootBoxShopWidget/Card");
    EXPECT_EQ(game.View(), "500_LootBox");
}

/// The badge on home's button is out once he has taken what it points to, not once he has come here.
TEST_F(ShopPages, ABadgeLeadsToTheFreeBoxUntilItIsTaken) {
    const auto& news = Meta::AppManagers::InGameNotifications();
    const std::string box = Meta::InGameNotificationsHelper::FreeLootboxNotification();
    // The shop has been open since the fixture was built, so this also shows that a mere visit
    // doesn't clear the two notices.
    EXPECT_EQ(news.GetNotifications("shop", false).size(), 2u) << "and the box of tokens";
    game.Back();
    EXPECT_TRUE(game.Find("Shop/Prize/Disc"));
    game.Tap("Home/Nav/Shop");
    game.ScrollTo("FreeLootBoxShopWidget");
    Buy("FreeLootBoxShopWidget/Card");
    EXPECT_FALSE(news.IsNotificationActive(box, false));
}

/// He has looked at another page meanwhile.
TEST_F(ShopPages, ThankWhoHasFollowedAllPages) {
    const auto tabs = game.Find("Shop/Tabs")->FindAll<ToggleButton>(Engine::Scope::ActiveTree);
    // The default position is the lower end of the page, where the pages to follow are. Changing
    // tabs there and back then checks that the entries still listen after having been hidden.
    game.Find("Shop/Store")->Find<Engine::ScrollView>()->SetNormalizedPosition({});
    for (const int tab : {0, 1, 0}) {
        tabs[tab]->SetToggleState(true);
        game.Run(0.3f);
    }
    Set(CurrencyType::Coins, 0);
    // The rewards are claimed past the page's own buttons, as a window above it would do. Each
    // brings 500 coins, so the sum also shows that none is paid twice.
    for (const char* const page : Meta::FreeStuffManager::SocialMediaRewards)
        Meta::AppManagers::FreeStuff().HandleSocialMediaRewardClaimed(
            "", {Meta::Data::RewardType::Currency, "Coins", 500}, page);
    EXPECT_EQ(Has(CurrencyType::Coins), 500 * std::ssize(Meta::FreeStuffManager::SocialMediaRewards));
    EXPECT_EQ(game.Text("SocialMediaSectionHeaderWidget/Title"),
              LocalizationHelper::GetString(SocialMediaSectionHeaderWidget::HeadlineAllRewardsClaimed));
    EXPECT_FALSE(game.Find("SocialMediaRewardWidget/New")) << "what he took in a window over the page pays again";
}

TEST_F(ShopPages, CoinsAndKeysAreSoldWhereverTheirCountersAreSeen) {
    game.Tap("TopBar/Coins");
    ASSERT_EQ(game.View(), "401_MiniStore");
    game.Back();
    Set(CurrencyType::Coins, 1'000'000);
    Set(CurrencyType::Keys, 0);
    game.Tap("TopBar/Keys");
    ASSERT_EQ(game.View(), "401_MiniStore");
    game.Run(0.5f);
    Buy("KeysShopWidget/Card");
    EXPECT_GT(Has(CurrencyType::Keys), 0);
}

/// Below the coins that he needs for him.
TEST_F(ShopPages, TheFirstRunnerIsOfferedUntilHeJoins) {
    Set(CurrencyType::Keys, 100);
    game.Tap("TopBar/Keys");
    game.Run(0.5f);
    ASSERT_TRUE(game.Find("First/Card"));
    Buy("CurrencyShopWidget/Card");
    game.Back();
    game.Run(0.5f);
    EXPECT_TRUE(game.Find("First/Card"));
    // The purse is emptied, so buying keys fails and the next window opens over this one. Both
    // show the runner's card, and the two middles must meet.
    Set(CurrencyType::Coins, 0);
    game.Tap("KeysShopWidget/Card/Buy");
    game.Run(0.5f);
    ASSERT_EQ(game.View(), "240_NeedCoinsOrKeys");
    EXPECT_EQ(game.MiddleOf(*game.Find("MiniStore/Panel/First/Card")),
              game.MiddleOf(*game.Find("NeedCoinsOrKeys/Panel/First/Card")))
        << "half of it would be seen below the same card";
}

TEST_F(ShopPages, APriceLooksDifferentWhileItCantBePaid) {
    Set(CurrencyType::Coins, 0);
    game.Tap("TopBar/Keys");
    // The colour is read straight after the purse changes, without a frame in between, so the
    // button has to react to the change itself.
    const auto color = [this] { return game.Find("KeysShopWidget/Card/Buy")->Find<Engine::Image>()->GetColor(); };
    const Engine::Color tooDear = color();
    Set(CurrencyType::Coins, 1'000'000);
    const Engine::Color payable = color();
    EXPECT_NE(payable, tooDear);
    Set(CurrencyType::Coins, 0);
    EXPECT_EQ(color(), tooDear);
}

TEST_F(ShopPages, TellTheNewPriceWhenASaleBeginsOrEndsMeanwhile) {
    // Raises the price by 100 in the game data itself and announces it, as the start of a sale
    // would. The new price comes back written the way the button shows it.
    const auto change = [](const char* product) {
        int& price = Game::Product(product).Cost.Value;
        price += 100;
        Meta::GameDataManager::Instance().OnGameDataProcessed.Raise();
        return LocalizationHelper::ToFormattedNumber(price);
    };
    game.Tap("Shop/Tabs/Tab");  // the last one
    EXPECT_EQ(change("scoreBooster_single"), game.Text("Use/Buy"));
    game.Tap("TopBar/Keys");
    EXPECT_EQ(change("keys_large"), game.Text("KeysShopWidget/Card/Buy"));
}

/// Who taps for one film too many would buy what he wanted for nothing.
TEST_F(ShopPages, LeaveAPriceInItsPlaceOnceABoostsFilmsAreUsedUp) {
    game.Tap("Shop/Tabs/Tab");  // the last one
    // The middle of the price is noted while the film button still stands beside it. Once the
    // films are gone the price may not move into their place.
    const Engine::Vec2 price = game.MiddleOf(*game.Find("Use/Buy"));
    for (const char* const films : {"needHoverBoards", "needHeadStart", "needScoreBooster"})
        Meta::AppManagers::AdPlacements().GetAdPlacement(films)->DailyCap = 0;
    Meta::GameDataManager::Instance().OnGameDataProcessed.Raise();
    game.Frame();
    ASSERT_FALSE(game.Find("Use/Film"));
    EXPECT_EQ(game.MiddleOf(*game.Find("Use/Buy")), price);
}

TEST_F(ShopPages, OfferNothingThatAnotherDeviceHasBroughtMeanwhile) {
    game.ScrollTo("TokenBoxShopWidget");
    EXPECT_TRUE(game.Find("TokenBoxShopWidget/Present"));
    // The changed profile stands for what another device has saved. The page learns of it by the
    // announced merge and must react before the next frame.
    profile.Shop.FreeTokenBoxClaimed = true;
    Meta::AppManagers::Profiles().NotifyProfileMerged();
    EXPECT_FALSE(game.Find("TokenBoxShopWidget/Present"));

    game.Tap("Shop/Tabs/Tab");  // the last one
    // The number in a product's id is the level that it buys, so with level 3 reached the button
    // must show the price of doubleScore_4.
    profile.Upgrades.PowerupLevels.Set("doubleScore", 3);
    Meta::AppManagers::Profiles().NotifyProfileMerged();
    EXPECT_EQ(game.Text("Power/Buy"), LocalizationHelper::ToFormattedNumber(Game::Product("doubleScore_4").Cost.Value));
}

TEST_F(ShopPages, WhatCanBeBoughtOnlyOnceLeavesThePage) {
    Set(CurrencyType::Keys, game.Product("coin_doubler").Cost.Value);
    const auto scrollTo = [this](float height) {
        game.Find("Shop/Store")->Find<Engine::ScrollView>()->SetNormalizedPosition({0.0f, height});
        game.Frame();
    };
    // The card can't be found until its entry is filled, so the page is moved down by a tenth at a
    // time, from 1 at the top, until it appears.
    for (float height = 1.0f; height > 0.0f && !game.Find("CoinDoublerShopWidget"); height -= 0.1f)
        scrollTo(height);
    game.ScrollTo("CoinDoublerShopWidget");
    Buy("CoinDoublerShopWidget/Card");
    EXPECT_TRUE(profile.Upgrades.DoubleCoinsActive);
    EXPECT_EQ(Has(CurrencyType::Keys), 0);
    EXPECT_FALSE(game.Find("CoinDoublerShopWidget"));
    // One entry has left the list, so going back up checks that the others still find their
    // places.
    scrollTo(1.0f);
    EXPECT_TRUE(game.Find("LootBoxProductShopWidget"));
}

TEST_F(ShopPages, ASecondTapBuysNothingMoreBeforeThePrizeIsSeen) {
    const int price = game.Product("super_mystery_box").Cost.Value;
    // The keys would pay for two boxes, so it isn't an empty purse that stops the second tap.
    Set(CurrencyType::Keys, 2 * price);
    game.ScrollTo("LootBoxProductShopWidget");
    game.Run(0.5f);
    const Engine::Vec2 place = game.MiddleOf(*game.Find("LootBoxProductShopWidget/Card/Buy"));
    for (int tap = 0; tap < 2; ++tap) {
        // Touches are sent by hand to a fixed place, since waiting for the screen to settle would
        // leave no chance for a quick second tap.
        game.Part<Engine::Input>().Finger(0, Engine::TouchPhase::Began, place);
        game.Frame();
        game.Part<Engine::Input>().Finger(0, Engine::TouchPhase::Ended, place);
        for (int frame = 0; frame < 3; ++frame)  // then it is paid, and the prize on its way
            game.Frame();
    }
    game.Settle();
    EXPECT_EQ(game.View(), "500_LootBox");
    EXPECT_EQ(Has(CurrencyType::Keys), price);
}

TEST_F(ShopPages, ASecondTapWhereAHeadingIsExplainedEndsThat) {
    game.Tap("Shop/Tabs/Tab");  // the last one
    const Engine::Vec2 sign = game.MiddleOf(*game.Find("Powers/Info"));
    game.TapAt(sign);
    EXPECT_TRUE(game.Find("Powers/Why"));
    game.TapAt(sign);
    EXPECT_FALSE(game.Find("Powers/Why"));
    // The third tap shows that the second has only closed the explanation and that the sign still
    // works.
    game.TapAt(sign);
    EXPECT_TRUE(game.Find("Powers/Why"));
}

TEST_F(ShopPages, EachLevelOfAPowerIsFollowedByTheNextAndAllStayInSight) {
    constexpr int most = Meta::UpgradesModel::MaxPowerupUpgradeLevel;
    const auto costs = [](int level) { return Game::Product("doubleScore_" + std::to_string(level)).Cost.Value; };
    // The purse gets the sum of the prices of all levels, so it ends at exactly 0 only if each
    // level was bought once and at its own price.
    int all = 0;
    for (int level = 1; level <= most; ++level)
        all += costs(level);
    Set(CurrencyType::Coins, all);
    game.Tap("Shop/Tabs/Tab");  // the last one
    game.Find("Shop/Boosts")->Find<Engine::ScrollView>()->SetNormalizedPosition({});
    game.Run(0.5f);  // until he has seen them
    // Taken once and used for all levels. The button must therefore stay where it is while the
    // list of levels above it grows, or later taps would miss.
    const Engine::Vec2 price = game.MiddleOf(*game.Find("Power/Buy"));
    // A level that is owned has two images and the next one has only its card, so 2, 2, 1 means
    // that two are bought and the third is on offer.
    const auto images = [&] {  // of each level: its gold card, and a tick
        std::vector<std::size_t> counts;
        for (const auto& step : game.Find("Power")->FindAll<PowerupUpgradeLevelWidget>(Engine::Scope::ActiveTree))
            counts.push_back(step->Object().FindAll<Engine::Image>(Engine::Scope::ActiveTree).size());
        return counts;
    };
    for (int level = 1; level <= most; ++level) {  // at three taps a second
        if (level == 3)
            EXPECT_EQ(images(), (std::vector<std::size_t>{2, 2, 1})) << "he has two, and the next tells what it brings";
        EXPECT_EQ(game.Text("Power/Buy"), LocalizationHelper::ToFormattedNumber(costs(level)));
        // Pressing for 0.05 and waiting 0.28 seconds makes a third of a second for each level, in
        // which the next price has to be ready.
        game.Part<Engine::Input>().Finger(0, Engine::TouchPhase::Began, price);
        game.Run(0.05f);
        game.Part<Engine::Input>().Finger(0, Engine::TouchPhase::Ended, price);
        game.Run(0.28f);
    }
    EXPECT_EQ(Has(CurrencyType::Coins), 0);
    EXPECT_EQ(profile.Upgrades.GetPowerupLevel("doubleScore"), most);
    EXPECT_EQ(images(), (std::vector<std::size_t>{2, 2, 2, 2, 2, 1})) << "the last one tells how long it lasts";
}

}  // namespace
}  // namespace QARVO::Dunrail
