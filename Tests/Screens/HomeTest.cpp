#include "App/AppCore.h"
#include "App/AppNetwork.h"
#include "Engine/Http/HttpHosts.h"
#include "Engine/Platform/DateTime.h"
#include "Profile/ProfileManager.h"
#include "Screens/Home/PromotionButtons.h"
#include "Server/Ads.h"
#include "Tests/Finish.h"
#include "Tests/Screens.h"

namespace QARVO::Dunrail {
namespace {

TEST(Home, HasAButtonForEachOfTwoOffers) {
    const Engine::ChosenClock saturday(*Engine::DateTime::From(2030, 6, 8, 10));
    ScreenGame game;
    game.OpenMenu();
    Meta::ProfileManager::Current()->Tutorial.TutorialCompletionTime = AppCore::ClientTime();
    game.Navigation().NavigateTo(game.FindData<ViewConfig>("400_Shop"));
    game.Settle();
    game.Back();
    EXPECT_EQ(game.Find("Gifts")->FindAll<PromotionMenuButton>(Engine::Scope::ActiveTree).size(), 2);
}

TEST(Home, TheDaysFilmNodsOnlyWhileThereIsOne) {
    ScreenGame game;
    game.OpenMenu();
    const auto largestTilt = [&game] {
        float tilt = 0.0f;
        for (int frame = 0; frame < 300; ++frame) {
            game.Frame();
            tilt = std::max(tilt, std::abs(game.Find("Gifts/Video")->GetTransform().LocalRotation().z));
        }
        return tilt;
    };
    EXPECT_EQ(largestTilt(), 0.0f);

    Engine::AdNetwork::SetCurrent(std::make_shared<Server::Ads>([](auto, auto&, const auto&) {}));
    Engine::HttpHosts::Lead("backend.test", [](const auto&) { return Engine::HttpResponse{404, "", {}}; });
    Finish(AppCore::Network().UpdateNetworkReachability());
    EXPECT_GT(largestTilt(), 0.02f);

    Engine::HttpHosts::Forget();
    Finish(AppCore::Network().UpdateNetworkReachability());
    EXPECT_EQ(largestTilt(), 0.0f);
}

}  // namespace
}  // namespace QARVO::Dunrail
