#include "Profile/ProfileManager.h"
#include "Screens/Shop/NotEnoughCoinsOrKeysSlice.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "Screens/Shop/NotEnoughEventCoinsSlice.h"
#include "Tests/Screens.h"

namespace QARVO::Dunrail {
namespace {

using Meta::CurrencyType;

TEST(NeedCoinsOrKeys, BeginsWithTheSmallestPackThatIsEnough) {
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
    const std::pair<int, int> cases[] = {{0, 4}, {100, 25}, {1000, 40}};  // missing, keys
    for (const auto& [missing, keys] : cases)
        EXPECT_EQ(NotEnoughEventCoinsSlice::KeyCost(missing, 40.0f, 9.0f, 0.027f), keys) << missing;
}

TEST(NeedCoinsOrKeys, APackThatIsEnoughLeadsBackToWhatWasWanted) {
    ScreenGame game;
    game.OpenMenu();
    auto& wallet = Meta::ProfileManager::Current()->Wallet;
    wallet.SetCurrency(CurrencyType::Keys, 0);
    wallet.SetCurrency(CurrencyType::Coins, 25000);
    game.Tap("Home/Nav/Shop");
    game.ScrollTo("LootBoxProductShopWidget");
    game.Tap("LootBoxProductShopWidget/Card/Buy");  // the super box takes five keys
    game.Run(0.1f);
    game.Settle();
    ASSERT_EQ(game.View(), "240_NeedCoinsOrKeys");
    EXPECT_EQ(game.Text("Need"), "5 Keys needed");

    game.Tap("KeysShopWidget/Card/Buy");  // the last one, the largest
    game.Run(0.3f);
    EXPECT_GE(wallet.GetCurrency(CurrencyType::Keys), 20);  // on some days it holds more
    ASSERT_EQ(game.View(), "501_Reward");
    game.Run(1.5f);
    game.Tap("Reward/Ok");
    EXPECT_EQ(game.View(), "400_Shop");
}

TEST(NeedOther, ABoardIsSoldAndTheRunGoesOn) {
    ScreenGame game;
    game.StartRun();
    auto& wallet = Meta::ProfileManager::Current()->Wallet;
    wallet.SetCurrency(CurrencyType::Hoverboards, 0);
    wallet.SetCurrency(CurrencyType::Coins, 300);
    game.FindData<NotEnoughCurrencySystem>()->Show(CurrencyType::Hoverboards, {});
    game.Settle();
    ASSERT_EQ(game.View(), "241_NeedOther");
    EXPECT_EQ(game.State(), "Paused");
    game.Tap("NeedOther/Panel/Goods/Buy");
    EXPECT_EQ(wallet.GetCurrency(CurrencyType::Hoverboards), 1);
    EXPECT_EQ(game.Text("Have"), "You have: 1");
    game.Back();
    game.Until("Playing", 5.0f);
}

}  // namespace
}  // namespace QARVO::Dunrail
