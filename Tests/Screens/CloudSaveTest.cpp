/*
 * Drives the cloud save row of the settings through linking, unlinking, a cancelled sign-in and a
 * loss of focus. Row joins the widget that connects with the one that shows the state, and notes
 * the events they raise. The tests press the button, step the world until the status is no longer
 * Processing, and compare it. They run inside Play of the TwoPlayers fixture, whose signIn decides
 * how the service answers.
 */
#include "Backend/Providers/EventChannelSocialProvider.h"
#include "Screens/Settings/CloudSaveProviderWidget.h"
#include "Tests/Backend/TwoPlayers.h"
#include "UI/Navigation/InteractionBlocker.h"

namespace QARVO::Dunrail::Meta {
namespace {

using Status = SocialConnectionStatus;

/// The row of one service in the settings, and what it tells.
struct Row {
    explicit Row(TestWorld& world)
        : driver(world.Spawn<ConnectSocialProviderWidget>(
              "Driver", {{"SocialProviderID", SocialProviderID::PlayGames},
                         {"_socialProviderLinkErrorEvent", Channel(world, "failed")}})),
          row(world.Spawn<CloudSaveProviderWidget>(
              "Row", {{"_connectSocialProviderWidget", Engine::Ref<ConnectSocialProviderWidget>(driver)},
                      {"_defaultBackground", Part(world)},
                      {"_connectedBackground", Part(world)},
                      {"_disconnectedGroup", Part(world)},
                      {"_processingGroup", Part(world)},
                      {"_connectedGroup", Part(world)},
                      {"_connectedToSocialProviderEvent", Channel(world, "linked")},
                      {"_disconnectedFromSocialProviderEvent", Channel(world, "unlinked")}})) {}

    /// Presses the button, and follows the row until it is settled.
    void Press(TestWorld& world) {
        // The same call links or unlinks, depending on the present state. The loop makes at most
        // 2000 steps of 0.01, that is 20 seconds of the world's time. A row that hangs therefore
        // ends the loop as Processing and fails the next check.
        row.ToggleConnection();
        for (int frame = 0; frame < 2000 && Settle() == Status::Processing; ++frame)
            world.Step(0.01f);
    }
    Status Settle() {
        // The row is brought up to date first, then the status is read from the driver, on which
        // the row depends.
        row.HandleOnConnectionStatusChanged();
        return driver.ConnectionStatus();
    }

    // Members are built in this order, whatever the constructor lists: first the notes that the
    // listeners write to, then the driver, then the row that refers to it. The listeners keep the
    // address of this object, so it must not move or end while its channels can still be raised.
    std::vector<std::string> told;
    ConnectSocialProviderWidget& driver;
    CloudSaveProviderWidget& row;

private:
    Engine::Ref<EventChannelSocialProvider> Channel(TestWorld& world, const std::string& name) {
        auto& channel = world.CreateData<EventChannelSocialProvider>(name);
        // Notes the channel and the provider, for example "linked play", so one list shows both
        // what happened and in which order.
        channel.AddListener({&channel, [this, name](const Auth::Meta::AuthProvider& provider) {
                                 told.push_back(name + " " + provider.ID());
                             }});
        return channel;
    }
    static Engine::Ref<Engine::SceneObject> Part(TestWorld& world) { return world.CreateObject("part"); }
};

TEST_F(TwoPlayers, LinkAndUnlinkInTheSettings) {
    Play("a", Ada, [this](ProfileModel&) {
        // Play has to run this with a TestWorld as the current world. The cast doesn't check that.
        TestWorld& world = static_cast<TestWorld&>(Engine::World::Current());
        Row row(world);
        EXPECT_EQ(row.Settle(), Status::NotAvailable);
        // Until the state is refreshed, the service counts as not available. The button is pressed
        // only after that.
        row.driver.RefreshState();
        EXPECT_EQ(row.Settle(), Status::NotConnected);
        row.Press(world);
        EXPECT_EQ(row.Settle(), Status::Connected);
        row.Press(world);
        EXPECT_EQ(row.Settle(), Status::NotConnected);

        // Set after one full round of linking and unlinking, so the cancelled attempt starts from
        // an unlinked account. It must fall back to that, report a failure and leave no input
        // blocked.
        signIn.Behave({.answer = Server::SignInBehaviour::Answer::Cancel});
        row.Press(world);
        EXPECT_EQ(row.Settle(), Status::NotConnected);
        EXPECT_FALSE(InteractionBlocker::IsBlocking());
        // The whole list is compared, so an event that came twice or in another order would fail
        // as well.
        EXPECT_EQ(row.told, (std::vector<std::string>{"linked play", "unlinked play", "failed play"}));
    });
}

/// Whatever window asks him to sign in, the account is linked only after it. He may leave meanwhile, too.
TEST_F(TwoPlayers, SeeThatLinkingGoesOn) {
    Play("a", Ada, [this](ProfileModel&) {
        TestWorld& world = static_cast<TestWorld&>(Engine::World::Current());
        Row row(world);
        row.driver.RefreshState();
        signIn.Behave({.takesFocus = true});
        row.row.ToggleConnection();
        // Processing alone could still mean the sign-in window. Waiting for IsLinking makes sure
        // that the focus is lost during the linking itself.
        for (int frame = 0; frame < 2000 && !AppManagers::Auth().IsLinking(); ++frame)
            world.Step(0.01f);
        EXPECT_EQ(row.driver.ConnectionStatus(), Status::Processing);
        // Coming back to the game must not be taken for a cancelled sign-in while the linking goes
        // on.
        world.Focus(false);
        world.Focus(true);
        EXPECT_EQ(row.driver.ConnectionStatus(), Status::Processing);
        for (int frame = 0; frame < 2000 && row.Settle() == Status::Processing; ++frame)
            world.Step(0.01f);
        EXPECT_EQ(row.Settle(), Status::Connected);

        // Linked by now, so this unlinks. The row is then destroyed while the status is still
        // Processing, as when the player leaves the settings too early.
        row.row.ToggleConnection();
        world.Focus(false);
        world.Focus(true);
        EXPECT_EQ(row.driver.ConnectionStatus(), Status::Processing);
    });
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
