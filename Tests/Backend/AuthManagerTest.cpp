/*
 * Plays sign-in and the linking of provider accounts with an AuthManager against the fixture's own
 * back end. Start() makes a manager as a new launch of the game would, while the stored identity
 * and the back end live on, so calling it again shows what outlasts a restart. signIn decides how
 * the person at the provider behaves, and back.faults spoils the connection or single answers.
 */
#include "Backend/Accounts/AuthManager.h"

#include "Engine/Platform/Log.h"
#include "Engine/Platform/Preferences.h"
#include "Server/SignIn.h"
#include "Tests/Finish.h"
#include "Tests/Server/ServedByBackEnd.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail::Meta {
namespace {

using Auth::Meta::AuthProvider;
using Answer = Server::SignInBehaviour::Answer;

/// A device at which somebody plays.
struct AuthManagerTest : testing::Test {
    AuthManagerTest() { Engine::Preferences::SetInt("SignInExplained", 1); }

    // The address must be set before the user is initialized. Both steps are finished here, so a
    // test can ask for the user id at once.
    std::unique_ptr<AuthManager> Start() {
        auto auth = std::make_unique<AuthManager>();
        auth->Setup(BackEndOfATest::Address + std::string("/v1.0"));
        Finish(auth->InitializeUser());
        Finish(auth->SocialIntegration().InitializeProviders(false));
        return auth;
    }
    static bool Connect(AuthManager& auth, const char* provider) {
        return Finish(auth.ConnectSocialProvider(provider, {}));
    }

    TestWorld world;
    BackEndOfATest back;
    Server::SignIn signIn{BackEndOfATest::Content()};
};

TEST_F(AuthManagerTest, ThePlayerIsKnownAgain) {
    EXPECT_EQ(Start()->GetUserId(), "u1");
    EXPECT_EQ(Start()->GetUserId(), "u1");
    // Two launches but one registration: the second took the identity from storage.
    EXPECT_EQ(back.TimesAsked("/register"), 1);

    back.Restart("");  // it has lost everything
    const auto auth = Start();
    // A back end that no longer knows the player must not cost him his id: the refresh ends
    // without an exception and u1 stays.
    Finish(auth->RefreshIdentityToken({}));
    EXPECT_EQ(auth->GetUserId(), "u1");
}

TEST_F(AuthManagerTest, WithoutABackEndTheGameGoesOn) {
    back.faults.ClosePort(true);
    auto auth = Start();
    EXPECT_EQ(auth->GetUserId(), "");
    EXPECT_FALSE(Finish(auth->ProvideIdentityToken({})).IsValid());
    back.faults.ClosePort(false);
    // The same manager can be initialized again once the port is open, and registers then.
    Finish(auth->InitializeUser());
    EXPECT_EQ(auth->GetUserId(), "u1");

    AuthManager nowhere;
    nowhere.Setup("/v1.0");
    Finish(nowhere.InitializeUser());  // he is stored already; only the token can't be refreshed
    EXPECT_EQ(nowhere.GetUserId(), "u1");
}

TEST_F(AuthManagerTest, AnAccountThatBelongsToSomebodyElseMakesThePlayerHim) {
    std::vector<std::string> events;
    auto first = Start();
    EXPECT_TRUE(Connect(*first, "play"));
    EXPECT_TRUE(Connect(*first, "facebook"));
    // The device forgets u1, but the back end keeps him with both links. The next launch therefore
    // registers u2, and connecting play leads back to u1.
    Finish(first->Delete({}));  // as on a new phone

    const auto second = Start();
    second->OnProviderConnected.Add(
        {second.get(), [&](const AuthProvider& each) { events.push_back("+" + each.ID()); }});
    second->OnProviderFailed.Add({second.get(), [&](const AuthProvider& each) { events.push_back("!" + each.ID()); }});
    EXPECT_EQ(second->GetUserId(), "u2");
    EXPECT_TRUE(Connect(*second, "play"));
    EXPECT_EQ(second->GetUserId(), "u1");
    EXPECT_TRUE(second->IsConnectedToProvider(AuthProvider::Play));
    EXPECT_EQ(Start()->GetUserId(), "u1");

    signIn.Behave({.person = "1001"});
    EXPECT_FALSE(Connect(*second, "facebook"));  // another account of the same service is linked
    EXPECT_FALSE(Connect(*second, "gamecenter"));
    signIn.Behave({.answer = Answer::Cancel});
    EXPECT_FALSE(Connect(*second, "play"));
    // Gamecenter and the cancelled attempt return false without raising an event, so a listener
    // cannot rely on events alone to learn that an attempt is over.
    EXPECT_EQ(events, (std::vector<std::string>{"+play", "!facebook"}));

    Finish(second->DisconnectProvider("play", {}));
    // u1 had play and facebook, so one link is left.
    EXPECT_EQ(second->GetLinks().size(), 1u);
}

TEST_F(AuthManagerTest, WhoSignsInAnewEndsTheOlderAttempt) {
    const auto auth = Start();
    signIn.Behave({.answer = Answer::Never});
    auto first = auth->ConnectSocialProvider("play", {});
    // A few frames let the first attempt get under way before the second one overtakes it.
    for (int frame = 0; frame < 5; ++frame)
        world.Step(0.01f);
    signIn.Behave({});
    EXPECT_TRUE(Connect(*auth, "play"));
    // The older attempt must end with false instead of waiting for an answer that does not come.
    // It does not reach the back end either, hence the single request below.
    EXPECT_FALSE(Finish(std::move(first)));
    world.errors.Expect("PlayGamesSocialProvider ConnectToProvider");
    EXPECT_EQ(back.TimesAsked("/connect"), 1);
}

TEST_F(AuthManagerTest, NoLogLineHoldsAToken) {
    std::string log;
    // Declared after log, which it writes to, and so destroyed before it.
    const auto reading = Engine::ReadLog([&log](const Engine::LogLine& line) { log += line.text; });
    const auto auth = Start();
    // The body is cut off inside the token, so a parse error that quoted its input would put the
    // token into the log.
    back.faults.Add("/connect", {.instead = Engine::HttpResponse{200, "OK", {}, "{\"idToken\":\"secret"}});
    back.faults.Add("/refresh", {.losesAnswer = true});
    EXPECT_FALSE(Connect(*auth, "play"));
    Finish(auth->RefreshIdentityToken({}));
    // Without this the loop below would also pass on a log that caught nothing.
    EXPECT_FALSE(log.empty());
    for (const char* const secret : {"secret", "play.1000", "u1."})
        EXPECT_EQ(log.find(secret), log.npos) << log;
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
