/*
 * Checks that Home keeps up with what changes around it while it is open: the clock, the
 * connection, the films and a profile merged from elsewhere. A test sets a clock or profile, opens
 * the menu, changes one thing and lets frames pass before it looks again. Clock, ad network and
 * HTTP hosts are set through statics, so a clock is created before the game that reads it and host
 * answers are forgotten at the end.
 */
#include "Ads/AdPlacementsManager.h"
#include "App/AppCore.h"
#include "App/AppNetwork.h"
#include "Engine/Http/HttpHosts.h"
#include "Engine/Platform/DateTime.h"
#include "GameData/Records/AdPlacements.h"
#include "GameData/Records/Characters.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Home/PromotionButtons.h"
#include "Server/Ads.h"
#include "Tests/Finish.h"
#include "Tests/Meta/Days.h"
#include "Tests/Screens.h"

namespace QARVO::Dunrail {
namespace {

TEST(Home, HasAButtonForEachOfTwoOffers) {
    const Engine::ChosenClock saturday(*Engine::DateTime::From(2030, 6, 8, 10));
    ScreenGame game;
    game.OpenMenu();
    // This is set with Home already open, so the test goes to the shop and back to have Home look
    // at its offers again.
    Meta::ProfileManager::Current()->Tutorial.TutorialCompletionTime = AppCore::ClientTime();
    game.Navigation().NavigateTo(game.FindData<ViewConfig>("400_Shop"));
    game.Settle();
    game.Back();
    EXPECT_EQ(game.Find("Gifts")->FindAll<PromotionMenuButton>(Engine::Scope::ActiveTree).size(), 2);
}

TEST(Home, ShowsAnOfferThatBeginsWhileItIsOpen) {
    Meta::Clock clock(*Engine::DateTime::From(2030, 6, 6, 23), "UTC");
    ScreenGame game;
    game.OpenMenu();
    const auto offers = [&] {
        return game.Find("Gifts")->FindAll<PromotionMenuButton>(Engine::Scope::ActiveTree).size();
    };
    // Compares with the count on Thursday evening, so offers that run anyway don't matter; Friday
    // morning must add exactly one.
    const std::size_t before = offers();
    clock.Set(*Engine::DateTime::From(2030, 6, 7, 8));  // for the weekend
    game.Run(2.0f);
    EXPECT_EQ(offers(), before + 1);
}

TEST(Home, BeginsEachDayWithTheFirstFilmWhileItIsOpen) {
    Meta::Clock clock(*Engine::DateTime::From(2030, 6, 5, 10), "UTC");
    ScreenGame game;
    game.OpenMenu();
    // This network has every film end at once and count as watched.
    Engine::AdNetwork::SetCurrent(std::make_shared<Server::Ads>([](auto, auto&, const auto& ended) { ended(true); }));
    // Even a 404 is an answer, which is enough for the network to count as reachable. Without that
    // no film is offered.
    Engine::HttpHosts::Lead("backend.test", [](const auto&) { return Engine::HttpResponse{404, "", {}}; });
    Finish(AppCore::Network().UpdateNetworkReachability());
    game.Run(1.0f);  // it shows up
    // With a cap of 1, a single film uses up the day.
    Meta::AppManagers::AdPlacements().GetAdPlacement(Meta::AdPlacementOptionsId::DailyVideoID)->DailyCap = 1;
    game.Tap("Video/WatchVideo");
    // Confirms whatever follows the film, once a second, until Home is back; the limit of 20 keeps
    // a stuck view from hanging the test.
    for (int second = 0; second < 20 && game.View() != "100_Home"; ++second) {
        game.Press(Engine::Key::Enter);
        game.Run(1.0f);
    }
    EXPECT_FALSE(game.Find("Gifts/Video")) << "that was the day's last one";

    // The next calendar day starts the count afresh, and the first film is marked as such again.
    clock.Set(*Engine::DateTime::From(2030, 6, 6, 11));
    game.Run(2.0f);
    EXPECT_TRUE(game.Find("WatchVideo/First"));
    Engine::HttpHosts::Forget();
}

TEST(Home, ShowsWhatAnotherDeviceBringsWhileItIsOpen) {
    ScreenGame game;
    game.OpenMenu();
    game.Run(1.0f);
    EXPECT_TRUE(game.Find("Gifts/Gift"));
    EXPECT_TRUE(game.Find("Next/First"));
    const std::string next = game.Text("Next/Name");
    Meta::ProfileModel& profile = *Meta::ProfileManager::Current();
    const auto& runners = *Meta::GameDataManager::Instance().Characters()->DefaultCharacters;
    profile.Characters.AddCharacter(Meta::CharacterOutfitIdentifier::FromID(runners.FirstIAPCharacterID));
    profile.Shop.FreeTokenBoxClaimed = true;
    profile.SeasonHunt.CollectedTokens = 3;
    // The lines above write to the profile directly; this call is what tells Home to read it
    // again.
    Meta::AppManagers::Profiles().NotifyProfileMerged();
    EXPECT_NE(game.Text("Next/Name"), next);
    EXPECT_FALSE(game.Find("Next/First"));
    EXPECT_FALSE(game.Find("Gifts/Gift"));
    EXPECT_EQ(game.Text("Season/Bar/Count"), "3/4");
}

TEST(Home, CountsHowLongTodaysBonusStillLasts) {
    // The bonus lasts until midnight: 12 hours from noon, and 10 h 30 min once an hour and a half
    // has gone by.
    const Engine::DateTime noon = Meta::DayOf("mysteryMonday", *Engine::DateTime::From(2026, 12, 28));
    Meta::Clock clock(noon, "UTC");
    ScreenGame game;
    game.OpenMenu();
    auto& multipliers = Meta::AppManagers::ScoreMultiplier();
    multipliers.AddEventScoreMultiplier("mysteryMonday", {Meta::Data::TemporaryMultiplierType::Character, "torvin", 3});
    multipliers.RefreshAddedMultipliers();
    game.Frame();
    EXPECT_EQ(game.Text("Bonus/Left"), "12 h 0 min");
    clock.Set(noon.AddHours(1.5));
    game.Frame();
    EXPECT_EQ(game.Text("Bonus/Left"), "10 h 30 min");
}

TEST(Home, TheDaysFilmNodsOnlyWhileThereIsOne) {
    ScreenGame game;
    game.OpenMenu();
    // Takes the largest tilt over 300 frames, as a single frame could catch the button upright in
    // the middle of a nod.
    const auto largestTilt = [&game] {
        float tilt = 0.0f;
        for (int frame = 0; frame < 300; ++frame) {
            game.Frame();
            tilt = std::max(tilt, std::abs(game.Find("Gifts/Video")->GetTransform().LocalRotation().z));
        }
        return tilt;
    };
    EXPECT_EQ(largestTilt(), 0.0f);

    // This film never reports its end, which doesn't matter here: it only has to be on offer.
    Engine::AdNetwork::SetCurrent(std::make_shared<Server::Ads>([](auto, auto&, const auto&) {}));
    Engine::HttpHosts::Lead("backend.test", [](const auto&) { return Engine::HttpResponse{404, "", {}}; });
    Finish(AppCore::Network().UpdateNetworkReachability());
    EXPECT_GT(largestTilt(), 0.02f);

    // The ad network stays in place and only the connection goes, which alone must stop the
    // nodding.
    Engine::HttpHosts::Forget();
    Finish(AppCore::Network().UpdateNetworkReachability());
    EXPECT_EQ(largestTilt(), 0.0f);
}

}  // namespace
}  // namespace QARVO::Dunrail
