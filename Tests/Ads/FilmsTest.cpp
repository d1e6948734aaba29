/*
 * Plays through the offer of a film to a player who has crashed, from the tap to the second
 * chance, the refusal or the lack of an ad. The fixture goes online first, then starts a run and
 * crashes the runner, so its tests begin where he is asked. A film that is shown opens a Postcard,
 * which reports the end back to the ad network. The last test needs no crash and compares
 * postcards of two days.
 */
#include "Ads/AdPlacementsManager.h"
#include "App/AppCore.h"
#include "App/AppNetwork.h"
#include "Engine/Http/HttpHosts.h"
#include "Engine/Ui/Image.h"
#include "Foundation/Variables/Variables.h"
#include "GameData/Records/AdPlacements.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Powers/PowerSystem.h"
#include "Screens/Ads/Postcard.h"
#include "Server/Ads.h"
#include "Tests/Finish.h"
#include "Tests/Screens.h"
#include "UI/Navigation/InteractionBlocker.h"

namespace QARVO::Dunrail {
namespace {

using Engine::Key;

/// A player who has just crashed, online, where the game's own films are shown.
class Films : public testing::Test {
protected:
    Films() {
        // Answers each request to this host with 404, so the tests need no server; the destructor
        // takes the answer away again.
        Engine::HttpHosts::Lead("backend.test",
                                [](const Engine::HttpRequest&) { return Engine::HttpResponse{404, "", {}}; });
        Engine::AdNetwork::SetCurrent(std::make_shared<Server::Ads>([this](auto, auto&, Server::Ads::Ended ended) {
            ++shown;
            Postcard::Show(std::move(ended));
        }));
        Finish(AppCore::Network().UpdateNetworkReachability());
        game.AllowSecondChances();
        game.StartRun();
        game.Run(0.5f);
        Crash();
    }
    ~Films() override { Engine::HttpHosts::Forget(); }

    void Crash() {
        game.FindData<PowerSystem>()->RemoveAllPowers();  // the last film may have brought a board, which takes a crash
        game.Runner().Stumble()->Kill({});
        game.UntilAsked();
    }
    // The state is read from the child that exists under "Film", such as "Film/Ready", "Film/Wait"
    // or "Film/Failed".
    bool IsOffered(const std::string& state) const { return game.Find("Film/" + state).Get() != nullptr; }
    int Revives() const { return game.FindData<Common::IntVariable>("AdRevives")->Value(); }

    ScreenGame game;
    int shown = 0;
};

TEST_F(Films, WhoWatchesToTheEndRunsOnAndWhoClosesEarlyDoesNot) {
    game.Run(4.0f);  // nearly all of his time
    // Three presses in successive frames must open one film only, which the count of shown films
    // confirms below.
    for (int impatient = 0; impatient < 3; ++impatient) {
        game.Press(Key('F'));
        game.Frame();
    }
    game.Run(2.0f);
    for (const Key key : {Key::Enter, Key('R'), Key::Right})  // nothing below hears of them
        game.Press(key);
    game.Run(1.0f);
    EXPECT_EQ(game.State(), "Dead");
    // About 3 seconds into the film, too early for a reward: he is still dead and no revive is
    // counted.
    game.Press(Key::Escape);
    game.Run(0.5f);
    EXPECT_NEAR(game.Find("Time/Fill")->Find<Engine::Image>()->FillAmount(), 0.4f, 0.01f) << "what he has left now";
    EXPECT_TRUE(IsOffered("Wait")) << "no press counts yet";
    game.Run(2.0f);
    EXPECT_EQ(game.State(), "Dead");
    EXPECT_EQ(Revives(), 0);
    EXPECT_EQ(shown, 1);

    ASSERT_TRUE(IsOffered("Ready")) << "he may think again";
    game.Tap("Film");
    // By 5.2 seconds the film has been watched to its end, so Enter brings the reward that Escape
    // forfeited above.
    game.Run(5.2f);
    game.Press(Key::Enter);
    game.Until("Playing", 5.0f);
    EXPECT_EQ(Revives(), 1);
    EXPECT_EQ(shown, 2);
}

TEST_F(Films, AreOfferedForThreeSecondChancesASession) {
    auto& placement = *Meta::AppManagers::AdPlacements().GetAdPlacement("reviveWithAds");
    // Set above the session's cap of 3, so that it is the session that ends the offers and not the
    // day.
    placement.DailyCap = 6;
    placement.SessionCap = 3;
    for (int revives = 0; revives < 3; ++revives) {
        game.Tap("Film");
        game.Run(5.2f);
        game.Press(Key::Enter);
        game.Until("Playing", 5.0f);
        Crash();
    }
    EXPECT_FALSE(game.Find("Film"));
    game.Until("Reset", 20.0f);
    // A second run in the same session: the cap must outlast the run in which it was reached.
    game.StartRun();
    game.Run(0.5f);
    Crash();
    EXPECT_FALSE(game.Find("Film"));
}

TEST_F(Films, WithoutOneThePlayerHearsOfItAndTheClockGoesOn) {
    // Has no ad but isn't capped either, so the offer stays on the screen and the search for a
    // film has to fail by itself.
    struct Empty final : Engine::AdNetwork {
        bool HasRewarded() const override { return false; }
        bool IsRewardedCapped(const std::string&) const override { return false; }
    };
    game.Tap("Film");
    game.Run(0.5f);
    game.Press(Key::Escape);
    Engine::AdNetwork::SetCurrent(std::make_shared<Empty>());
    game.Run(2.5f);

    game.Tap("Film");
    EXPECT_TRUE(IsOffered("Wait"));
    // Still waiting at about 19 seconds and failed by 21, the same span in which the library gives
    // up a single request.
    game.Run(19.0f);
    EXPECT_EQ(game.State(), "Dead") << "he waits for his film";
    game.Run(2.0f);
    EXPECT_TRUE(IsOffered("Failed"));
    // If the block outlived the failed search, the player's presses would go on being ignored.
    EXPECT_FALSE(InteractionBlocker::IsBlocking());
    game.Until("Reset", 10.0f);
}

/// A slow computer takes longer to open it than he to tap once more.
TEST_F(Films, AWindowThatOffersThemTakesNoPressWhileItOpens) {
    // Without keys the revive can't be paid for, and the press opens the window that offers some.
    Meta::ProfileManager::Current()->Wallet.SetCurrency(Meta::CurrencyType::Keys, 0);
    game.Press(Key('R'));
    for (int frame = 0; frame < 5 && game.View() != "240_NeedCoinsOrKeys"; ++frame)
        game.Frame();
    int frames = 0;
    for (; !game.Navigation().IsReadyForNavigation(); ++frames) {
        ASSERT_TRUE(InteractionBlocker::IsBlocking()) << "frame " << frames;
        game.Frame();
    }
    // Makes sure that the loop above has checked something; a window that is ready at once would
    // pass it without a single look.
    EXPECT_GT(frames, 10);
    game.Tap("Offers/FreeKeysOffer/Film");
    game.Run(5.2f);
    game.Press(Key::Enter);
    game.Until("Playing", 5.0f);  // for the key that it brought
}

/// A start forgets what was shown before it.
TEST(Postcards, BeginWithAnotherCityEachDay) {
    // Each call has its own clock and game, both gone when it returns. The text is therefore
    // copied into a string before its label disappears.
    const auto firstOf = [](int day) {
        const Engine::ChosenClock clock{*Engine::DateTime::From(2030, 12, day, 10)};
        ScreenGame game;
        Postcard::Show({});
        return std::string(
            Engine::FindInScenes<Postcard>()->Object().Find<Engine::TextLabel>(Engine::Scope::WholeTree)->Text());
    };
    EXPECT_NE(firstOf(17), firstOf(18));
}

}  // namespace
}  // namespace QARVO::Dunrail
