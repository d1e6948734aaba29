/*
 * Checks sign-in with Game Center, Apple and Amazon on a machine that has none of them. Each
 * platform is reached through static members that hold a flag or a function, and a test exchanges
 * these for its own until it ends. The provider under test is then initialized and connected as in
 * the game, and what it remembers is read from Preferences, SecureStore or the provider itself.
 */
#include "Backend/Providers/AmazonSocialProvider.h"
#include "Backend/Providers/GameCenterSocialProvider.h"
#include "Backend/Providers/SignInWithAppleSocialProvider.h"
#include "Engine/Platform/OtherSignIn.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Platform/SecureStore.h"
#include "Tests/Finish.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail::Meta {
namespace {

using Engine::AmazonSignInActivity;
using Engine::AppleSignInBridge;
using Engine::DeviceSocial;
using Engine::GameCenterBridge;

/// A device of another kind, until the end of the test.
template <class F>
struct Replaced {
    // F is deduced from both arguments and has to come out the same, so a bare lambda would not
    // compile for a place of type std::function. That is why the tests wrap theirs.
    Replaced(F& place, F by) : _place(place), _before(std::exchange(place, std::move(by))) {}
    // Puts back what was there before. A Replaced therefore needs a name: as a temporary it would
    // undo itself at the end of its own statement.
    ~Replaced() { _place = std::move(_before); }

private:
    F& _place;
    F _before;
};

struct OtherProviders : testing::Test {
    TestWorld world;
    const Core::Logging::Log log = Core::Logging::Log::Null;
};

TEST_F(OtherProviders, GameCenterIsNotOfferedAgainToThoseWhoRefused) {
    GameCenterSocialProvider provider(log);
    Finish(provider.InitializeProviderAsync(false));
    // Game Center has not been made available yet, so the attempt fails and is counted.
    EXPECT_FALSE(Finish(provider.ConnectToProvider()));
    EXPECT_EQ(Engine::Preferences::GetInt("gameCenterTimesCancelled"), 1);

    const Replaced available(GameCenterBridge::isAvailable, true);
    const Replaced signedIn(DeviceSocial::isAuthenticated, std::function([] { return true; }));
    const Replaced answers(GameCenterBridge::requestUserCredentials, std::function([](GameCenterBridge::Done done) {
                               done(0, {"p", "Ann", "k", "s", "sig", 7, ""});
                           }));
    // The count of 1 does not stand in the way of a later direct attempt, once the device can sign
    // in.
    EXPECT_TRUE(Finish(provider.ConnectToProvider()));
    EXPECT_EQ(provider.Name(), "Ann");
    EXPECT_EQ(Finish(provider.GetAuthCredentials()).Parameters->GetString("playerId"), "p");
}

TEST_F(OtherProviders, AppleIsAskedAtEachStartWhetherHeIsStillWelcome) {
    Engine::Preferences::SetText("SignInWithAppleUserID", "ann");
    Engine::SecureStore::Set("SignInWithAppleUserToken", "token");
    auto state = AppleSignInBridge::CredentialState::Authorized;
    const Replaced available(AppleSignInBridge::isAvailable, true);
    // The answer reads state through a reference, so the assignment further down changes what the
    // second provider is told.
    const Replaced answers(
        AppleSignInBridge::getCredentialState,
        std::function(
            [&state](std::string, std::function<void(AppleSignInBridge::CredentialState)> done) { done(state); }));
    SignInWithAppleSocialProvider first(log);
    Finish(first.InitializeProviderAsync(false));
    EXPECT_EQ(first.UserID(), "ann");
    EXPECT_TRUE(first.IsConnected());
    // The ID was put into Preferences by hand above. The first start takes it over and leaves none
    // there.
    EXPECT_FALSE(Engine::Preferences::Has("SignInWithAppleUserID"));

    state = AppleSignInBridge::CredentialState::Revoked;
    SignInWithAppleSocialProvider second(log);
    Finish(second.InitializeProviderAsync(false));
    EXPECT_FALSE(second.IsConnected());
    // A revoked welcome also wipes the stored token, which then reads as empty text.
    EXPECT_EQ(Engine::SecureStore::Get("SignInWithAppleUserToken"), "");
}

TEST_F(OtherProviders, AmazonMayTakeItsTime) {
    AmazonSignInActivity::Succeeded succeed;
    const Replaced available(AmazonSignInActivity::isAvailable, true);
    const Replaced answers(AmazonSignInActivity::signIn,
                           std::function([&](AmazonSignInActivity::Succeeded done, AmazonSignInActivity::Failed) {
                               // Only keeps the callback, so the sign-in stays open until the test
                               // itself calls succeed.
                               succeed = std::move(done);
                           }));
    AmazonSocialProvider provider(log);
    Finish(provider.InitializeProviderAsync(false));
    auto connect = provider.ConnectToProvider();
    for (int frame = 0; frame < 3; ++frame)
        world.Step(0.01f);
    // Three frames without an answer must neither finish the task nor make it fail.
    EXPECT_FALSE(connect.IsDone());
    succeed("id", "Ann", "token");
    EXPECT_TRUE(Finish(std::move(connect)));
    EXPECT_EQ(provider.AuthToken, "token");
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
