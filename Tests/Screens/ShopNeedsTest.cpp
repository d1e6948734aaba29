/*
 * Plays the windows that open when the player wants something he can't pay for. Two tables first
 * check plain sums: the order in which packs are offered and what missing event coins cost in
 * keys. The other tests open such a window by tapping a purchase that is too dear or through
 * NotEnoughCurrencySystem::Show. They then change the wallet by a purchase, a film or directly,
 * and check which view is on top and what it still asks for. Prices, wallet and profile belong to
 * the running game, so a test sets them before the step that reads them.
 */
#include "Ads/AdPlacementsManager.h"
#include "App/AppCore.h"
#include "App/AppNetwork.h"
#include "Engine/Http/HttpHosts.h"
#include "Engine/Platform/DateTime.h"
#include "GameData/Records/AdPlacements.h"
#include "GameData/Records/Characters.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "Screens/Ads/AdWatchingControls.h"
#include "Screens/Shop/NotEnoughCoinsOrKeysSlice.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "Screens/Shop/NotEnoughEventCoinsSlice.h"
#include "Server/Ads.h"
#include "Tests/Finish.h"
#include "Tests/Screens.h"

namespace QARVO::Dunrail {
namespace {

using Meta::CurrencyType;

TEST(NeedCoinsOrKeys, BeginsWithTheSmallestPackThatIsEnough) {
    // The order holds indexes into amounts. For 25 the pack of 50 comes first, then the larger
    // ones, and the 20 that is too small comes last; for 300 the last pack leads and the others
    // follow downwards. Where no pack is enough, as for 400, the order begins with the third
    // largest, or with the second largest if hasKeysAd is set. A single pack and an empty list
    // must work too.
    const struct {
        std::vector<int> amounts;
        int needed;
        bool hasKeysAd;
        std::vector<std::size_t> order;
    } cases[] = {{{20, 50, 120, 300}, 25, false, {1, 2, 3, 0}},
                 {{20, 50, 120, 300}, 400, false, {1, 2, 3, 0}},
                 {{20, 50, 120, 300}, 400, true, {2, 3, 1, 0}},
                 {{20, 50, 120, 300}, 300, false, {3, 2, 1, 0}},
                 {{20}, 400, false, {0}},
                 {{}, 1, true, {}}};
    for (const auto& [amounts, needed, hasKeysAd, order] : cases)
        EXPECT_EQ(NotEnoughCoinsOrKeysSlice::OrderOfOffers(amounts, needed, hasKeysAd), order) << needed;
}

TEST(NeedEventCoins, CostNeverMoreThanTheMaximum) {
    // The expected values fit 40 / (1 + 9 * e^(-0.027 * missing)): 40 / 10 = 4 when nothing is
    // missing, about 24.9 and so 25 keys for 100, and practically 40 for 1000.
    const std::pair<int, int> cases[] = {{0, 4}, {100, 25}, {1000, 40}};  // missing, keys
    for (const auto& [missing, keys] : cases)
        EXPECT_EQ(NotEnoughEventCoinsSlice::KeyCost(missing, 40.0f, 9.0f, 0.027f), keys) << missing;
}

/// Whoever wants a film has seen it at once.
struct Films {
    Films() {
        Engine::AdNetwork::SetCurrent(
            std::make_shared<Server::Ads>([](auto, auto&, const auto& ended) { ended(true); }));
        // Requests to this host get a ready answer without a network, so it has to be in place
        // before the reachability is updated.
        Engine::HttpHosts::Lead("backend.test", [](const auto&) { return Engine::HttpResponse{404, "", {}}; });
        Finish(AppCore::Network().UpdateNetworkReachability());
    }
    ~Films() { Engine::HttpHosts::Forget(); }
};

/// Somebody wants the super box for five keys, and is offered twenty for 25,000 coins.
struct NeedKeys : testing::Test {
    NeedKeys() {
        game.Product("super_mystery_box").Cost.Value = 5;
        game.Product("keys_large").Cost.Value = 25000;
        game.Product("keys_large").Items[0].Value = 20;
    }
    // Members are built in this order: the clock stands on its day before the game starts, and the
    // wallet is fetched from the current profile after that.
    const Engine::ChosenClock day{*Engine::DateTime::From(2030, 6, 7, 10)};  // a Friday: keys at their usual price
    ScreenGame game;
    Meta::WalletModel& wallet = Meta::ProfileManager::Current()->Wallet;

    // The purse is set once the shop is open, just before the tap. The box costs 5 keys, so keys
    // has to be below 5 for the window to come.
    void TapSuperBox(int keys, int coins) {
        game.OpenMenu();
        game.Tap("Home/Nav/Shop");
        wallet.SetCurrency(CurrencyType::Keys, keys);
        wallet.SetCurrency(CurrencyType::Coins, coins);
        game.ScrollTo("LootBoxProductShopWidget");
        Tap("LootBoxProductShopWidget/Card/Buy");
        ASSERT_EQ(game.View(), "240_NeedCoinsOrKeys");
    }
    void Tap(const std::string& button) {
        game.Tap(button);
        game.Run(0.3f);
        game.Settle();
    }
};

TEST_F(NeedKeys, APackThatIsEnoughLeadsBackToWhatWasWanted) {
    TapSuperBox(0, 25000);
    EXPECT_EQ(game.Text("Need"), "Keys still needed: 5");

    Tap("KeysShopWidget/Card/Buy");  // the last one, the largest
    // One pack brings 20 keys where 5 were needed. The need is met, so closing the reward leads
    // past the window and straight to the shop.
    EXPECT_EQ(wallet.GetCurrency(CurrencyType::Keys), 20);
    game.Run(1.5f);
    game.Tap("Reward/Ok");
    EXPECT_EQ(game.View(), "400_Shop");
}

TEST_F(NeedKeys, WhoIsShortOfCoinsForThemIsHelpedToThoseAndThenBuysThem) {
    // The pack costs 25,000, so 24,000 coins leave 1,000 missing, and a second window opens over
    // the first.
    TapSuperBox(0, 24000);
    Tap("KeysShopWidget/Card/Buy");
    ASSERT_EQ(game.View(), "243_NeedEvenMore");
    EXPECT_EQ(game.Text("NeedEvenMore/Panel/Need"), "Coins still needed: 1,000");
    EXPECT_FALSE(game.Find("NeedEvenMore/Panel/Shelf/Offers/CurrencyShopWidget")) << "coins for keys for coins";
    game.Back();
    ASSERT_EQ(game.View(), "240_NeedCoinsOrKeys");

    wallet.SetCurrency(CurrencyType::Coins, 25000);
    Tap("KeysShopWidget/Card/Buy");
    EXPECT_EQ(wallet.GetCurrency(CurrencyType::Keys), 20);
}

TEST_F(NeedKeys, WhoIsMeantToJoinFirstIsOfferedBelowUntilHeHas) {
    const auto& first = Meta::GameDataManager::Instance().Characters()->DefaultCharacters->FirstIAPCharacterID;
    // He costs exactly what is in the purse: 24,000 coins pay for him but not for the pack at
    // 25,000, so he can be bought out of the second window.
    game.Product(first).Cost = {CurrencyType::Coins, 24000};
    TapSuperBox(0, 24000);
    Tap("KeysShopWidget/Card/Buy");
    Tap("NeedEvenMore/Panel/First/Card/Next");
    ASSERT_EQ(game.View(), "410_Inspect");
    Tap("Get/Buy");
    ASSERT_EQ(game.View(), "502_Character");
    game.Run(1.5f);
    game.Press(Engine::Key::Enter);
    game.Settle();
    // Paying for him empties the purse, so 25,000 coins are missing instead of 1,000. The second
    // window is gone with its old sum, and the first one is on top again.
    ASSERT_EQ(game.View(), "240_NeedCoinsOrKeys") << "the coins that he was short of are another sum now";
    EXPECT_FALSE(game.Find("First/Card/Next"));
}

TEST_F(NeedKeys, LookingAtWhomTheyOfferEndsNoRun) {
    game.AllowSecondChances();
    game.StartRun();
    wallet.SetCurrency(CurrencyType::Keys, 0);
    game.Runner().Stumble()->Kill({});
    game.UntilAsked();
    game.Press(Engine::Key('R'));
    game.Settle();
    for (int i = 0; i < 4; ++i) {  // she stands lowest
        game.Press(Engine::Key::Down);
        game.Frame();
    }
    game.Press(Engine::Key::Enter);
    game.Run(0.5f);
    ASSERT_EQ(game.View(), "410_Inspect");
    // Ten seconds pass on her page. If the time for the question ran on meanwhile, Back would no
    // longer find it.
    game.Run(10.0f);
    game.Back();
    EXPECT_EQ(game.View(), "210_Revive");
}

TEST_F(NeedKeys, EnterLeavesAndBuysNothing) {
    // These coins would pay for the pack, so a purchase made by Enter would show in the last
    // check.
    TapSuperBox(0, 25000);
    game.Press(Engine::Key::Down);  // one arrow alone changes nothing of that
    game.Frame();
    game.Press(Engine::Key::Enter);
    game.Run(0.5f);
    EXPECT_EQ(game.View(), "400_Shop");
    EXPECT_EQ(wallet.GetCurrency(CurrencyType::Coins), 25000);
}

TEST_F(NeedKeys, WhateverComesMeanwhileCounts) {
    game.OpenMenu();
    bool hasEnough = false;
    game.FindData<NotEnoughCurrencySystem>()->Show(CurrencyType::Coins, 1339, [&](bool enough) { hasEnough = enough; });
    game.Run(0.5f);
    game.Settle();
    ASSERT_EQ(game.Text("Need"), "Coins still needed: 1,339");
    // The coins are paid in before the event is raised, so that its listeners find the new sum.
    // The event itself brings none: 1,339 less 300 leaves 1,039.
    const auto watchFilmFor = [this](int coins) {
        wallet.AddCurrency(CurrencyType::Coins, coins, Meta::RewardOrigin::RewardedVideo);
        Engine::FindInScenes<FreeCoinsAdWatchingControl>()->OnAdWatchedSuccess.Raise({});
    };
    watchFilmFor(300);
    EXPECT_EQ(game.Text("Need"), "Coins still needed: 1,039");
    EXPECT_FALSE(hasEnough);
    watchFilmFor(1039);
    EXPECT_TRUE(hasEnough);
}

TEST_F(NeedKeys, TheDaysLastFilmLeavesItsPlaceToAPack) {
    game.OpenMenu();
    const Films films;
    game.Tap("Home/Nav/Shop");
    EXPECT_TRUE(game.Find("FreeRewardAdBasedShop"));
    // One film is left for the day and the pages count as followed, so neither a second film nor a
    // page can take the place that the film leaves.
    Meta::AppManagers::AdPlacements().GetAdPlacement(Meta::AdPlacementOptionsId::FreeCoinsID)->DailyCap = 1;
    for (const char* const page : Meta::FreeStuffManager::SocialMediaRewards)
        Meta::ProfileManager::Current()->Shop.AddSocialMediaRewardsClaimed(page);
    game.FindData<NotEnoughCurrencySystem>()->Show(CurrencyType::Coins, 20'000, {});
    game.Run(0.5f);
    // The place is noted now, because the offer is gone by the time it is tapped again.
    const Engine::Vec2 film = game.MiddleOf(*game.Find("Offers/FreeCoinsOffer/Film"));
    game.Tap("Offers/FreeCoinsOffer/Film");
    for (int second = 0; second < 20 && game.View() != "240_NeedCoinsOrKeys"; ++second) {
        game.Press(Engine::Key::Enter);
        game.Run(1.0f);
    }
    EXPECT_EQ(game.Text("Need"), "Coins still needed: 19,700");
    EXPECT_FALSE(game.Find("Offers/FreeCoinsOffer"));
    // A pack of coins is paid with keys, so buying one with the second tap would change this
    // number.
    const int keys = wallet.GetCurrency(CurrencyType::Keys);
    game.TapAt(film);
    EXPECT_EQ(wallet.GetCurrency(CurrencyType::Keys), keys) << "he wanted another film";
    game.Back();
    EXPECT_FALSE(game.Find("FreeRewardAdBasedShop")) << "it would pay once more";
}

TEST(NeedOther, WhatAFilmBringsIsHeard) {
    ScreenGame game;
    game.OpenMenu();
    const Films films;
    game.Channel("PlingSound");
    game.Tap("Home/Nav/Shop");
    game.Tap("Shop/Tabs/Tab");  // the last one
    game.Tap("Use/Film");
    EXPECT_EQ(game.Raised("PlingSound"), 1);
    // The count runs on from the film in the shop. This film may add just one to it, so a sound
    // played twice would make it 3.
    game.FindData<NotEnoughCurrencySystem>()->Show(CurrencyType::HeadStarts, 1, {});
    game.Run(0.5f);
    game.Tap("Panel/Goods/Film");
    EXPECT_EQ(game.Raised("PlingSound"), 2);
    EXPECT_EQ(game.Text("Panel/Goods/Film/Ready"), "1 free") << "also of the next one";
}

TEST_F(NeedKeys, FollowingPagesPaysOnceAndOnlyAdults) {
    game.OpenMenu();
    Meta::ProfileModel& profile = *Meta::ProfileManager::Current();
    // The profile is kept from case to case and claims aren't taken back in between, so the case
    // that has followed all pages must come last.
    const struct {
        int age;
        bool hasFollowed, isOffered;
    } cases[] = {{30, false, true}, {9, false, false}, {30, true, false}};
    for (const auto& [age, hasFollowed, isOffered] : cases) {
        profile.DataConsent.SetAge(age);
        if (hasFollowed)
            for (const char* const page : Meta::FreeStuffManager::SocialMediaRewards)
                profile.Shop.AddSocialMediaRewardsClaimed(page);
        // The callback closes the window, so the first case gets home by taking its reward, while
        // the others need Back.
        game.FindData<NotEnoughCurrencySystem>()->Show(
            CurrencyType::Coins, 400, [&](bool) { game.FindData<NotEnoughCurrencySystem>()->Dismiss(true); });
        game.Run(0.5f);
        game.Settle();
        ASSERT_EQ(game.View(), "240_NeedCoinsOrKeys");
        EXPECT_EQ(static_cast<bool>(game.Find("Offers/SocialMediaRewardWidget")), isOffered)
            << age << (hasFollowed ? ", has followed all" : "");
        if (isOffered)
            game.Tap("SocialMediaRewardWidget/New/Take");
        else
            game.Back();
        EXPECT_EQ(game.View(), "100_Home") << "he has enough, or has closed it";
    }
}

TEST(NeedOther, ABoardIsSoldAndTheRunGoesOn) {
    ScreenGame game;
    game.StartRun();
    auto& wallet = Meta::ProfileManager::Current()->Wallet;
    wallet.SetCurrency(CurrencyType::Hoverboards, 0);
    wallet.SetCurrency(CurrencyType::Coins, game.Product("hoverboard_single").Cost.Value);
    // No amount is asked for here, and the window stays after the purchase: it is there again
    // behind the reward and shows the new count.
    game.FindData<NotEnoughCurrencySystem>()->Show(CurrencyType::Hoverboards, {});
    game.Settle();
    ASSERT_EQ(game.View(), "241_NeedOther");
    EXPECT_EQ(game.State(), "Paused");
    game.Tap("NeedOther/Panel/Goods/Buy");
    EXPECT_EQ(wallet.GetCurrency(CurrencyType::Hoverboards), 1);
    ASSERT_EQ(game.View(), "501_Reward");
    game.Run(1.5f);
    game.Tap("Reward/Ok");
    ASSERT_EQ(game.View(), "241_NeedOther");
    EXPECT_EQ(game.Text("Have"), "You have: 1");
    game.Back();
    game.Until("Playing", 5.0f);
}

TEST(NeedOther, TheFirstBoxOfTokensCostsNothing) {
    ScreenGame game;
    auto& wallet = Meta::ProfileManager::Current()->Wallet;
    // The passes depend on their order. The first uses up the free box, so the second has to pay
    // the full price out of 100 keys that are set anew.
    for (const int price : {0, game.Product("token_box").Cost.Value}) {
        game.OpenMenu();
        wallet.SetCurrency(CurrencyType::Keys, 100);
        game.FindData<NotEnoughCurrencySystem>()->Show(CurrencyType::Hat, {});
        game.Settle();
        game.Tap("NeedOther/Panel/Tokens/Take");
        game.Run(0.5f);
        EXPECT_EQ(game.View(), "500_LootBox");
        EXPECT_EQ(wallet.GetCurrency(CurrencyType::Keys), 100 - price);
        for (int taps = 0; game.View() != "100_Home" && taps < 8; ++taps) {
            game.Press(Engine::Key::Enter);
            game.Run(1.0f);
        }
    }
}

}  // namespace
}  // namespace QARVO::Dunrail
