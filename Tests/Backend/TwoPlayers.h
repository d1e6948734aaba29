/*
 * Lets a test play the game several times over, as different people on different devices, against
 * one back end that remembers them all. Each Play builds a fresh world on the folder of its
 * device, signs the person in, starts the profile, fetches friends, runs the test's function and
 * then saves. What must last between sessions, such as the clock, the back end and the sign-in,
 * belongs to the fixture. Everything else has to come back from the device's folder or from the
 * back end.
 */
#pragma once

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/AppNetwork.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Accounts/SocialProviderConnectionHelper.h"
#include "Backend/Friends/FriendsManager.h"
#include "Backend/Friends/LeaderboardsManager.h"
#include "Engine/Platform/Preferences.h"
#include "GameData/Records/Tournaments.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Profile/ProfileManager.h"
#include "Server/SignIn.h"
#include "Tests/Finish.h"
#include "Tests/Profile/ProfileStart.h"
#include "Tests/Server/ServedByBackEnd.h"

namespace QARVO::Dunrail::Meta {

/// Two people and their devices, one at a time, with one back end between them.
struct TwoPlayers : testing::Test {
    static constexpr const char* Ada = "1001";
    static constexpr const char* Bo = "1002";

    /// Starts the game on that device, with that person in front of it. Everything is saved at the end.
    template <class F>
    void Play(const std::string& device, const char* person, F play) {
        // Each session starts a minute after the one before, so their times can be told apart.
        clock.Advance(Engine::TimeSpan::Minutes(1));
        // Chosen before the world is made, so the world starts on this device's files and not on
        // those of the last one.
        Engine::Folders::SetPersistent(root + "/" + device);
        Engine::Files::MakeFolders(root + "/" + device);
        TestWorld world;
        Engine::Preferences::SetInt("SignInExplained", 1);
        signIn.Behave({.person = person});
        AppServices& services = AppServices::Instance();
        services.Initialize(std::make_shared<Engine::HttpClient>());
        services.SetupEndpoint(BackEndOfATest::Address);
        // The services take their tokens from the AuthManager, so this comes before the user is
        // initialized and the first requests go out.
        services.Tokens = &AppManagers::Auth();
        Finish(AppCore::Network().UpdateNetworkReachability());

        AuthManager& auth = AppManagers::Auth();
        auth.Setup(BackEndOfATest::Address + std::string("/v1.0"));
        Finish(auth.InitializeUser());
        ProfileManager& profiles = AppManagers::Profiles();
        Finish(StartProfile());
        ProfileManager::Current()->DataConsent.SetAge(20);
        Finish(auth.SocialIntegration().InitializeProviders(false));
        Finish(AppManagers::Friends().FetchAndCacheFriendsAsync());
        play(*ProfileManager::Current());

        profiles.ExecuteRemoteSavePoint();
        // Saving needs both frames and real time, hence the sleep. The loop ends after 3000
        // frames, which are 30 seconds of the game and at least 3 real ones, even if something is
        // still pending.
        for (int frame = 0; frame < 3000 && profiles.HasPendingSaves(); ++frame) {
            profiles.Update();
            world.Step(0.01f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    static void Link(const char* provider) {
        EXPECT_TRUE(Finish(SocialProviderConnectionHelper::ConnectToSocialProvider(provider)));
    }
    // Writes the same numbers into the profile and to the back end, so that what the player sees
    // of himself agrees with what his friends are shown.
    static void TellRuns(ProfileModel& profile, std::int64_t best, int runs) {
        profile.Stats.Highscore = best;
        profile.Stats.TotalRuns = runs;
        PostMetricsRequest metrics;
        metrics.AddMetric(Metric::Highscore, best);
        metrics.AddMetric(Metric::NumOfRuns, runs);
        EXPECT_TRUE(Finish(AppServices::Instance().Friends.PostMetrics(metrics))->IsSuccess);
    }

    const TestFolders folders;
    // Read once, after folders is set up and before Play points the persistent folder elsewhere.
    // Members are made in this order, so it must stay below folders.
    const std::string root = Engine::Folders::Persistent();
    Engine::ChosenClock clock{*Engine::DateTime::From(2026, 6, 1, 12, 0, 0, Engine::DateTimeKind::Utc)};
    BackEndOfATest back{{.isForOnePlayer = false}};
    Server::SignIn signIn{BackEndOfATest::Content()};
};

}  // namespace QARVO::Dunrail::Meta
