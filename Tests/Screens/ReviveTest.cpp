/*
 * Tests the offer to go on after a crash, for a film or for keys. Each test starts a run, kills
 * the runner and waits two seconds for 210_Revive; the answers are then tapped, and the run either
 * goes on or ends. Films need a reachable network and an ad network, so the tests that want them
 * lead the back end's host to a canned answer, put in ads that finish at once, and update the
 * reachability before the run. The host entry outlives the game object, which is why those tests
 * forget it at the end.
 */
#include "App/AppCore.h"
#include "App/AppNetwork.h"
#include "Engine/Http/HttpHosts.h"
#include "Meta/Goals/MissionTargetHelper.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Powers/PowerSystem.h"
#include "RunnerCore/Run/ReviveSystem.h"
#include "Server/Ads.h"
#include "Tests/Finish.h"
#include "Tests/Screens.h"

namespace QARVO::Dunrail {
namespace {

/// After each run, however short, for whoever has had four.
TEST(Revive, OffersAFilmAndKeysAndLeadsToKeysThatAreMissing) {
    ScreenGame game;
    Engine::HttpHosts::Lead("backend.test", [](const auto&) { return Engine::HttpResponse{404, "", {}}; });
    // Each film ends at once with true, so it counts as watched.
    Engine::AdNetwork::SetCurrent(std::make_shared<Server::Ads>([](auto, auto&, const auto& ended) { ended(true); }));
    Finish(AppCore::Network().UpdateNetworkReachability());
    Meta::WalletModel& wallet = Meta::ProfileManager::Current()->Wallet;
    // The second round shows that declining once doesn't keep the offer from the next run.
    for (int run = 0; run < 2; ++run) {
        game.StartRun();
        game.Runner().Stumble()->Kill({});
        game.Run(2.0f);
        ASSERT_EQ(game.View(), "210_Revive");
        EXPECT_TRUE(game.Find("Watch/Film"));
        const auto film = Engine::PixelsOf(game.Find("Answers/Watch")->GetTransform());
        // Five pixels below the answer with the film. The tap must do nothing, so the choice is
        // still there on the next line.
        game.TapAt({film->Center().x, film->min.y - 5.0f});  // between two answers lies no third
        EXPECT_EQ(game.Text("Use/Word"), "Use keys");
        // The label follows the wallet while the view is open: with 0 keys the same button leads
        // to the shop for keys, and with 8 it offers to use them again.
        wallet.SetCurrency(Meta::CurrencyType::Keys, 0);
        EXPECT_EQ(game.Text("Use/Word"), "Get keys");
        game.Tap("Keys/Use");
        EXPECT_EQ(game.View(), "240_NeedCoinsOrKeys");
        game.Back();
        EXPECT_EQ(game.View(), "210_Revive");
        wallet.SetCurrency(Meta::CurrencyType::Keys, 8);
        EXPECT_EQ(game.Text("Use/Word"), "Use keys");
        game.Tap("Answers/No");
    }
    Engine::HttpHosts::Forget();
}

TEST(Revive, BringsWhatIsOfferedOnTopForAFilmAndNotForKeys) {
    Engine::HttpHosts::Lead("backend.test", [](const auto&) { return Engine::HttpResponse{404, "", {}}; });
    for (const bool isFilm : {true, false}) {
        ScreenGame game;
        Engine::AdNetwork::SetCurrent(
            std::make_shared<Server::Ads>([](auto, auto&, const auto& ended) { ended(true); }));
        Finish(AppCore::Network().UpdateNetworkReachability());
        // One film per run, which the second crash below relies on.
        Meta::GameDataManager::Instance().RunConfiguration()->ReviveCosts.ReviveWithAdsPerRunCap = 1;
        game.StartRun();
        const ReviveSystem& revival = *game.FindData<ReviveSystem>();
        // Kept from before the first revival, to be compared with the price in the next run.
        const int price = revival.ReviveCost();
        Meta::ProfileManager::Current()->Revive.RunsWithoutReviving = 100;
        // Resets of the mission to stay in one lane are counted, as a revival that moved the
        // runner would cause one.
        int brought = 0, laneChanges = 0;
        game.FindData<Meta::MissionTargetHelper>()->TargetReset.Add({&game, [&laneChanges](Meta::MissionTarget target) {
                                                                         laneChanges +=
                                                                             target == Meta::MissionTarget::StayInLane;
                                                                     }});
        // Which bonus comes is drawn, so each of the three channels adds to the same count.
        for (const char* const bonus : {"ActivateScoreBooster", "ActivateHeadstart", "ActivateHoverboard"})
            game.Channel(bonus)->AddListener({game.Channel(bonus).Get(), [&brought] { ++brought; }});
        game.Runner().Stumble()->Kill({});
        game.Run(2.0f);
        EXPECT_TRUE(game.Text("Bonus/Name").ends_with(": 1")) << game.Text("Bonus/Name");
        game.Tap(isFilm ? "Film/Bonus" : "Keys/Use");  // who taps on what the film brings wants it
        game.Until("Playing", 6.0f);
        EXPECT_EQ(brought, isFilm ? 1 : 0);
        EXPECT_FALSE(revival.HasBonus()) << "it comes once";
        EXPECT_EQ(laneChanges, 0) << "he stayed where he was";
        // A real change of lanes must be counted, or the zero above would mean nothing.
        game.Press(Engine::Key::Left);
        game.Run(0.5f);
        EXPECT_EQ(laneChanges, 1);
        game.FindData<PowerSystem>()->RemoveAllPowers();  // the bonus may be a board
        game.Runner().Stumble()->Kill({});
        game.Run(2.0f);
        // After a film the offer must be gone, and after keys it must still stand, so the two
        // values always differ.
        EXPECT_NE(bool(game.Find("Watch/Film")), isFilm) << "a run is saved by one film at most";
        game.Tap("Answers/No");
        game.StartRun();
        game.Runner().Stumble()->Kill({});
        game.Run(2.0f);
        EXPECT_TRUE(game.Find("Watch/Film")) << "and so is the next";
        EXPECT_FALSE(revival.HasBonus()) << "that is for who has long gone without";
        EXPECT_EQ(revival.ReviveCost(), price) << "it rises within a run alone";

        game.FindData<Common::IntVariable>("ScoreBoosterTier")->SetValue(3);
        Meta::ProfileManager::Current()->Revive.RunsWithoutReviving = 100;
        // The bonus is drawn at random, so one draw would prove little; fifty in a row make a
        // forbidden one likely to show.
        for (int draw = 0; draw < 50; ++draw) {
            game.FindData<ReviveSystem>()->SelectReviveBonus();
            ASSERT_NE(revival.ReviveBonus(), "scoreBooster") << "he can't use another one";
        }
        game.Tap("Answers/No");
        // Declining adds this run to those without a revival: 100 becomes 101.
        EXPECT_EQ(Meta::ProfileManager::Current()->Revive.RunsWithoutReviving, 101);
    }
    Engine::HttpHosts::Forget();
}

TEST(Revive, ShowsNoKeysOnAPhoneNotEvenForAFrame) {
    ScreenGame game;
    game.StartRun();
    game.Part<Engine::Input>().SetHasKeyboard(false);
    game.Runner().Stumble()->Kill({});
    // Looks at each single frame, because a hint that is hidden a frame after its view appears
    // would be missed by a check at the end.
    for (int frame = 0; frame < 120; ++frame) {
        game.Frame();
        ASSERT_FALSE(game.Find("Key")) << "frame " << frame;
    }
    EXPECT_EQ(game.View(), "210_Revive");
}

/// In a run a thumb that slides steers, and presses nothing.
TEST(Revive, TakesAThumbThatSlides) {
    ScreenGame game;
    // Puts a finger down left of the button's middle, moves it to the right and lifts it there. It
    // travels 8 percent of the screen's width, 80 pixels on a screen 1000 wide. The view it ends
    // up in is returned.
    const auto slideOver = [&game](const char* button) {
        const Engine::Vec2 half{0.04f * Engine::Screen::Size().x, 0.0f}, middle = game.MiddleOf(*game.Find(button));
        for (const auto& [phase, place] :
             {std::pair(Engine::TouchPhase::Began, middle - half), std::pair(Engine::TouchPhase::Moved, middle + half),
              std::pair(Engine::TouchPhase::Ended, middle + half)}) {
            game.Part<Engine::Input>().Finger(0, phase, place);
            game.Frame();
        }
        game.Settle();
        return game.View();
    };
    // Enough keys for the button below to revive the runner instead of leading to the shop.
    Meta::ProfileManager::Current()->Wallet.SetCurrency(Meta::CurrencyType::Keys, 8);
    game.StartRun();
    const std::string run = game.View();
    EXPECT_EQ(slideOver("Pause"), run);
    game.Runner().Stumble()->Kill({});
    game.Run(2.0f);
    ASSERT_EQ(game.View(), "210_Revive");
    // The slide that did nothing on the pause button counts as a press here, where there is no
    // runner to steer, and so the run goes on.
    EXPECT_EQ(slideOver("Keys/Use"), run);
}

}  // namespace
}  // namespace QARVO::Dunrail
