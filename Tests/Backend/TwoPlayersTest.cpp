#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/AppNetwork.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Accounts/SocialProviderConnectionHelper.h"
#include "Backend/Friends/FriendsManager.h"
#include "Backend/Friends/LeaderboardsManager.h"
#include "Engine/Platform/Preferences.h"
#include "GameData/Records/Tournaments.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Run/CoreRunnerManager.h"
#include "Server/SignIn.h"
#include "Tests/Finish.h"
#include "Tests/Server/ServedByBackEnd.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail::Meta {
namespace {

/// Two people and their devices, one at a time, with one back end between them.
struct TwoPlayers : testing::Test {
    static constexpr const char* Ada = "1001";
    static constexpr const char* Bo = "1002";

    /// Starts the game on that device, with that person in front of it. Everything is saved at the end.
    template <class F>
    void Play(const std::string& device, const char* person, F play) {
        clock.Advance(Engine::TimeSpan::Minutes(1));
        Engine::Folders::SetPersistent(root + "/" + device);
        Engine::Files::MakeFolders(root + "/" + device);
        TestWorld world;
        Engine::Preferences::SetInt("SignInExplained", 1);
        signIn.Behave({.person = person});
        AppServices& services = AppServices::Instance();
        services.Initialize(std::make_shared<Engine::HttpClient>());
        services.SetupEndpoint(BackEndOfATest::Address);
        services.Tokens = &AppManagers::Auth();
        Finish(AppCore::Network().UpdateNetworkReachability());

        AuthManager& auth = AppManagers::Auth();
        auth.Setup(BackEndOfATest::Address + std::string("/v1.0"));
        Finish(auth.InitializeUser());
        AppManagers::Instance().Initialize();
        ProfileManager& profiles = AppManagers::Profiles();
        Finish(profiles.Start({}));
        ProfileManager::Current()->DataConsent.SetAge(20);
        Finish(auth.SocialIntegration().InitializeProviders(false));
        Finish(AppManagers::Friends().FetchAndCacheFriendsAsync());
        play(*ProfileManager::Current());

        profiles.ExecuteRemoteSavePoint();
        for (int frame = 0; frame < 3000 && profiles.HasPendingSaves(); ++frame) {
            profiles.Update();
            world.Step(0.01f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    static void Link(const char* provider) {
        EXPECT_TRUE(Finish(SocialProviderConnectionHelper::ConnectToSocialProvider(provider)));
    }
    static void TellRuns(ProfileModel& profile, std::int64_t best, int runs) {
        profile.Stats.Highscore = best;
        profile.Stats.TotalRuns = runs;
        PostMetricsRequest metrics;
        metrics.AddMetric(Metric::Highscore, best);
        metrics.AddMetric(Metric::NumOfRuns, runs);
        EXPECT_TRUE(Finish(AppServices::Instance().Friends.PostMetrics(metrics))->IsSuccess);
    }

    const TestFolders folders;
    const std::string root = Engine::Folders::Persistent();
    Engine::ClockForTests clock{*Engine::DateTime::From(2026, 6, 1, 12, 0, 0, Engine::DateTimeKind::Utc)};
    BackEndOfATest back{{.isForOnePlayer = false}};
    Server::SignIn signIn{BackEndOfATest::Content()};
};

TEST_F(TwoPlayers, MeetAsFriendsAndPassEachOther) {
    Play("a", Ada, [](ProfileModel& profile) {
        Link("facebook");
        TellRuns(profile, 5000, 3);
        EXPECT_TRUE(AppManagers::Friends().GetFriendsForLeaderboards().empty());  // Bo is not there yet
    });
    Play("b", Bo, [](ProfileModel& profile) {
        TellRuns(profile, 1000, 1);
        Link("facebook");
        LeaderboardsManager& board = AppManagers::Leaderboards();
        const auto players = board.GetLeaderboardsPlayers(true);
        ASSERT_EQ(players.size(), 2u);
        Finish(players[0]->GetName());
        EXPECT_EQ(players[0]->Name, "Ada");

        const auto ahead = AppManagers::CoreRunner().FetchNextScoreMilestoneData(false);
        ASSERT_TRUE(ahead);
        EXPECT_EQ(ahead->Score, 5000);

        auto& ada = static_cast<FriendMetaPlayer&>(*players[0]);
        EXPECT_TRUE(ada.IsReadyToCollect(3));
        const int before = profile.Wallet.GetCurrency(CurrencyType::Coins);
        board.CollectFriendRun(ada);
        EXPECT_GE(profile.Wallet.GetCurrency(CurrencyType::Coins), before + 250);
    });
    Play("b", Bo, [this](ProfileModel&) {
        FriendsManager& friends = AppManagers::Friends();
        ASSERT_EQ(friends.GetFriendsForLeaderboards().size(), 1u);
        EXPECT_EQ(friends.GetFriendsForLeaderboards()[0]->RunsSinceLastCollect(), 0);
        back.faults.Add("/metrics/friends", {.instead = Engine::HttpResponse{500}});
        Finish(friends.FetchAndCacheFriendsAsync());
        Finish(friends.UpdateFriendsMetrics());
        EXPECT_EQ(friends.GetFriendsForLeaderboards()[0]->RunsSinceLastCollect(), 0);

        Finish(SocialProviderConnectionHelper::DisconnectFromSocialProvider("facebook"));
        EXPECT_TRUE(friends.GetFriendsForLeaderboards().empty());
    });
}

TEST_F(TwoPlayers, ANewDeviceBringsAllProgressBackWithOneLink) {
    Play("a", Ada, [](ProfileModel& profile) {
        profile.Wallet.AddCurrency(CurrencyType::Coins, 500, RewardOrigin::Run);
        Link("play");
    });
    Play("new", Ada, [](ProfileModel& profile) {
        EXPECT_EQ(AppManagers::Auth().GetUserId(), "u2");
        Link("play");
        EXPECT_EQ(AppManagers::Auth().GetUserId(), "u1");
        EXPECT_EQ(profile.Wallet.GetCurrency(CurrencyType::Coins), 500);
    });
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
