/*
 * Opens the offers that reward a watched film, at home, after a run and in the shop, and checks
 * the coins, the counts and the view that follows. Open shows a chosen popup directly, past the
 * rules that would pick one; the tests of those rules ask GetPopup or move between screens
 * instead. WatchFilm then takes a film to its end. Tests prepare their case by changing the
 * profile's saved state and the loaded game data, and have to do so before the offer opens.
 */
#include "Ads/AdPlacementsManager.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/AppNetwork.h"
#include "Engine/Http/HttpHosts.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/AdPlacements.h"
#include "GameData/Records/LootTables.h"
#include "GameData/Records/RewardedPopups.h"
#include "Meta/LiveOps/RewardedPopupsManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Ads/Postcard.h"
#include "Screens/Ads/RewardedPopupsHelper.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "Server/Ads.h"
#include "Tests/Finish.h"
#include "Tests/Screens.h"
#include "UI/Navigation/ViewConfigLibrary.h"

namespace QARVO::Dunrail {
namespace {

/// A player at home, online, over whom an offer opens.
class Offers : public testing::Test {
protected:
    Offers() {
        Engine::HttpHosts::Lead("backend.test",
                                [](const Engine::HttpRequest&) { return Engine::HttpResponse{404, "", {}}; });
        Engine::AdNetwork::SetCurrent(std::make_shared<Server::Ads>(
            [](auto, auto&, Server::Ads::Ended ended) { Postcard::Show(std::move(ended)); }));
        Finish(AppCore::Network().UpdateNetworkReachability());
        // The tests stay away for 17 hours and expect 500 coins, which is 2 × 250: the hour beyond
        // 16 adds nothing.
        data.OfflineEarningsPopup.CoinsPer8Hours = 250;
        game.OpenMenu();
        game.Settle();
    }
    ~Offers() override { Engine::HttpHosts::Forget(); }

    void Open(Meta::Data::RewardedPopupData& popup) {
        // Tells the view which popup it shows and over which view it lies; it has to be in the
        // context before the navigation begins.
        const auto state = std::make_shared<RewardedPopupStateInfo>();
        state->RewardedPopupData = &popup;
        state->ParentViewConfig = game.Navigation().CurrentView();
        const auto view = game.FindData<ViewConfigLibrary>("AllViews")->GetViewForPopup(popup.ID);
        const auto context = std::make_shared<NavigationContext>(view, false);
        context->Set(state);
        game.Navigation().NavigateTo(context);
        game.Settle();
    }
    void WatchFilm(const char* button = "Go") {
        game.Tap(button);
        // Long enough for the film to reach its end, so that Enter takes the reward instead of
        // giving it up.
        game.Run(5.2f);
        game.Press(Engine::Key::Enter);
        game.Run(0.5f);
        game.Settle();
    }
    void GoOnFromCoins() {  // which a screen of their own shows
        // How many presses the coin screens need isn't fixed, so it goes on until home appears,
        // five times at most.
        for (int taps = 0; game.View() != "100_Home" && taps < 5; ++taps) {
            game.Press(Engine::Key::Enter);
            game.Run(1.0f);
        }
        ASSERT_EQ(game.View(), "100_Home");
    }
    int ShownToday() { return saved.TotalPopupsShownToday; }
    int Coins() { return Meta::ProfileManager::Current()->Wallet.GetCurrency(Meta::CurrencyType::Coins); }

    // Declared before the two references below, because they are taken from the profile and the
    // game data, which must exist by then.
    ScreenGame game;
    Meta::RewardedPopupModel& saved = Meta::ProfileManager::Current()->RewardedPopups;
    Meta::Data::RewardedPopupDataCollection& data = *Meta::GameDataManager::Instance().RewardedPopups();
};

TEST_F(Offers, CoinsForTheTimeAwayAreThereAnywayAndTwiceForAFilm) {
    for (const bool isFilmWatched : {false, true}) {
        // Set back in both rounds, since taking the coins leaves no earnings, as the check for 0
        // below shows.
        saved.LastTimeOfflineEarningsGiven = AppCore::ClientTime() - Engine::TimeSpan::Hours(17);
        const int before = Coins();
        Open(data.OfflineEarningsPopup);
        EXPECT_EQ(game.Text("Coins"), "500");
        if (isFilmWatched)
            WatchFilm();
        else
            game.Tap("Take");
        // Without the film he gets the 500 shown, with it twice as much. Both rounds share one
        // game, so the day's count goes from 1 to 2.
        EXPECT_EQ(Coins() - before, isFilmWatched ? 1000 : 500);
        EXPECT_EQ(ShownToday(), isFilmWatched ? 2 : 1);
        EXPECT_EQ(Meta::AppManagers::RewardedPopups().GetOfflineEarnings(data.OfflineEarningsPopup), 0);
        GoOnFromCoins();
    }
}

TEST_F(Offers, RichesWaitForTheFilmButNotForThePlayer) {
    data.TimedRichesPopup.Countdown = 3.0f;
    Open(data.TimedRichesPopup);
    game.Tap("Go");
    // Longer than the countdown of 3 seconds: had it run on behind the film, the popup would be
    // gone by now.
    game.Run(4.0f);
    game.Press(Engine::Key::Escape);  // the film isn't for him
    game.Run(0.1f);
    EXPECT_EQ(game.View(), "370_TimedRiches") << "the fuse didn't burn during the film";
    // Back in the popup the countdown runs again, and 6 seconds are more than enough for it to
    // close by itself.
    game.Run(6.0f);
    EXPECT_EQ(game.View(), "100_Home");
    EXPECT_EQ(ShownToday(), 1);

    // Leaves a single entry with equal lower and upper amounts, so each draw gives 400 coins, and
    // two of them make the expected 800.
    Meta::GameDataManager::Instance().LootTables()->GetLootTableData("mysteryBox_loottable")->Entries = {
        {Meta::Data::LootTableEntryType::Currency, "Coins", 1, 400, 400}};
    const int before = Coins();
    Open(data.TimedRichesPopup);
    WatchFilm();
    EXPECT_EQ(Coins() - before, 800) << "both are his";
}

TEST_F(Offers, AGiftOpensAfterItsFilmAndIsGoneWhenRefused) {
    Open(data.SurpriseGiftPopup);
    game.Press(Engine::Key::Enter);  // he meant the screen before it
    game.Settle();
    EXPECT_EQ(game.View(), "100_Home");
    // A refused gift counts as shown as well, which is why the watched one below brings the count
    // to 2.
    EXPECT_EQ(ShownToday(), 1);

    Open(data.SurpriseGiftPopup);
    WatchFilm();
    EXPECT_EQ(game.View(), "500_LootBox");
    EXPECT_EQ(ShownToday(), 2);
}

TEST_F(Offers, EndWithTheSittingOrTheDayThatHasSeenEnough) {
    auto& offers = Meta::AppManagers::RewardedPopups();
    const auto hasOne = [&offers] {
        return offers.GetPopup(Meta::Data::RewardedPopupLocation::RunScore, false) != nullptr;
    };
    saved.SetIsSystemActive();
    saved.ResetDailyCap(AppCore::ClientTime());
    // No interval and a session cap of -1 leave the daily cap as the only limit in the loop.
    data.PopupInterval = 0;
    data.PopupSessionCap = -1;
    data.PopupDailyCap = 1;
    // With a daily cap of 1 there is still an offer after the first popup and none after the
    // second.
    for (const bool isNext : {true, false}) {
        offers.NotifyPopupShown(data.SurpriseGiftPopup);
        EXPECT_EQ(hasOne(), isNext);
    }
    // Dates the count two days back and only then sets it to 2. That is above the cap, but as the
    // day is over it must not hold back an offer.
    saved.ResetDailyCap(AppCore::ClientTime() - Engine::TimeSpan::Days(2));
    saved.TotalPopupsShownToday = 2;
    EXPECT_TRUE(hasOne()) << "those were of another day";
    // Two popups were reported in this session, so its cap of 1 applies although the day's count
    // is out of date.
    data.PopupSessionCap = 1;
    EXPECT_FALSE(hasOne());
}

TEST_F(Offers, OpenOverTheResultOfARunToo) {
    saved.SetIsSystemActive();
    game.FindData<ViewConfig>("810_EndRun")->NavigateToHere();
    game.Run(0.5f);
    // Which of the two is chosen is left open; the test only asks that one of them opens.
    EXPECT_TRUE(game.View() == "370_TimedRiches" || game.View() == "372_SurpriseGift") << game.View();
}

TEST_F(Offers, OneOpensByItselfOnceInALifeOfTheHomeScreen) {
    saved.SetIsSystemActive();
    // Puts this popup ahead of the others, while the weight of 1 below lets it appear on the
    // return to the main screen.
    data.OverridePriority = {data.OfflineEarningsPopup.ID};
    data.OfflineEarningsPopup.Weights.Set(Meta::Data::RewardedPopupLocation::ReturnToMain, 1);
    saved.LastTimeOfflineEarningsGiven = AppCore::ClientTime() - Engine::TimeSpan::Hours(17);
    // Goes to the shop and back, because it is the return that may open an offer.
    const auto comeHome = [this] {
        game.Navigation().NavigateTo(game.FindData<ViewConfigLibrary>("AllViews")->GetViewConfig("400_Shop"));
        game.Settle();
        game.Back();
        game.Run(0.5f);
    };
    comeHome();
    ASSERT_EQ(game.View(), "371_OfflineEarnings");
    const int before = Coins();
    game.Tap("Close");
    EXPECT_EQ(Coins() - before, 500) << "he earned them, film or not";
    GoOnFromCoins();
    // Makes earnings due again, so the popup stays away because it has already opened once, not
    // for want of coins.
    saved.LastTimeOfflineEarningsGiven = AppCore::ClientTime() - Engine::TimeSpan::Hours(17);
    comeHome();
    EXPECT_EQ(game.View(), "100_Home");
}

TEST_F(Offers, OfCoinsLeaveTheShopWithTheLastFilmOfADay) {
    Meta::AppManagers::AdPlacements().GetAdPlacement("freeCoins")->DailyCap = 2;
    const int before = Coins();
    game.Tap("Nav/Shop");
    for (int films = 1; films <= 2; ++films) {
        ASSERT_TRUE(game.Find("FreeRewardAdBasedShop"));
        WatchFilm("FreeRewardAdBasedShop/Offer/Film");
        EXPECT_EQ(Coins() - before, 300 * films);
        // The film's reward leads away from the shop, so he has to go back before the offer can be
        // looked for again.
        game.Back();
        game.Run(0.5f);
        ASSERT_EQ(game.View(), "400_Shop");
    }
    EXPECT_FALSE(game.Find("FreeRewardAdBasedShop"));
    // Leaves the shop and opens it anew: the offer must not come back with a fresh screen either.
    game.Back();
    game.Tap("Nav/Shop");
    EXPECT_FALSE(game.Find("FreeRewardAdBasedShop"));
}

TEST_F(Offers, OfABoostPayInTheShopAndWhereItIsMissed) {
    Meta::WalletModel& wallet = Meta::ProfileManager::Current()->Wallet;
    // Begins at zero, so the 1 and the 2 below can come only from the films.
    wallet.SetCurrency(Meta::CurrencyType::ScoreBoosters, 0);
    game.Tap("Nav/Shop");
    game.Tap("Shop/Tabs/Tab");  // the last one
    WatchFilm("Use/Film");
    EXPECT_EQ(wallet.GetCurrency(Meta::CurrencyType::ScoreBoosters), 1);
    EXPECT_EQ(game.Text("Use/Have"), "1");

    game.FindData<NotEnoughCurrencySystem>()->Show(Meta::CurrencyType::ScoreBoosters, {});
    game.Settle();
    // The same prize from another window. Its text must follow the wallet, which already holds the
    // one from the shop: "You have: 2".
    WatchFilm("NeedOther/Panel/Goods/Film");
    EXPECT_EQ(wallet.GetCurrency(Meta::CurrencyType::ScoreBoosters), 2);
    EXPECT_EQ(game.Text("Have"), "You have: 2");
}

}  // namespace
}  // namespace QARVO::Dunrail
