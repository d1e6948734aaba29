/*
 * Checks the page after a run: its count, its records, its offers and what films bring. Result
 * gets there by playing: it makes the network answer, puts in films that end at once, starts a
 * run, lets the runner crash and presses Enter until the result is up. Tests then change the
 * profile or a manager, and mostly go to the shop and back so that the page reads the change. The
 * last test goes the same way without that fixture and watches the purse frame by frame.
 */
#include "Ads/AdPlacementsManager.h"
#include "App/AppCore.h"
#include "App/AppNetwork.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Http/HttpHosts.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/Rendering/ParticleSystem.h"
#include "Foundation/Events/EventChannel.h"
#include "GameData/Records/LootTables.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Presentation/Theme/ShaderConstants.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "Screens/End/EndRunBanner.h"
#include "Screens/End/EndRunSlice.h"
#include "Screens/End/RunWorth.h"
#include "Screens/Season/SeasonProgress.h"
#include "Screens/StateInfos.h"
#include "Server/Ads.h"
#include "Tests/Finish.h"
#include "Tests/Screens.h"

namespace QARVO::Dunrail {
namespace {

/// The result of a first run, online. Whoever wants a film has seen it at once.
class Result : public testing::Test {
protected:
    Result() {
        // Any 404 is still an answer, and that is enough to count as online. A later test answers
        // 503 to count as cut off.
        AskNetwork(404);
        Engine::AdNetwork::SetCurrent(
            std::make_shared<Server::Ads>([this](auto, auto&, const Server::Ads::Ended& ended) {
                // Tells the game at once that the film was seen to its end. For a long film the
                // callback is put aside, and the film lasts until the test calls it.
                if (isFilmLong)
                    endFilm = ended;
                else
                    ended(true);
            }));
        game.StartRun();
        game.Run(1.0f);
        game.Runner().Stumble()->Kill({});
        // Enter, once in 60 frames, gets past whatever comes between the crash and the result.
        // After 600 frames it gives up, and the test's own checks fail instead of hanging.
        for (int frame = 0; game.View() != "810_EndRun" && frame < 600; ++frame) {
            if (frame % 60 == 59)
                game.Press(Engine::Key::Enter);
            game.Frame();
        }
    }
    // The answer for the host is global and would otherwise reach into the next test.
    ~Result() override { Engine::HttpHosts::Forget(); }

    // Replaces the answer of the back end's host and waits until the game has checked its
    // connection anew, so that the new state holds on return.
    static void AskNetwork(int status) {
        Engine::HttpHosts::Lead("backend.test",
                                [status](const Engine::HttpRequest&) { return Engine::HttpResponse{status, "", {}}; });
        Finish(AppCore::Network().UpdateNetworkReachability());
    }
    // Leaving the page and coming back makes it read profile and managers again.
    void LookAtTheShop() {
        game.Navigation().NavigateTo(game.FindData<ViewConfig>("400_Shop"));
        game.Settle();
        game.Back();
    }
    // Names the first banner it finds in this order, or "nothing" when none is there.
    std::string Offer() {
        for (const char* const each : {"DayFilm", "Special/EndRunOffer", "Doubler", "ToShop"})
            if (game.Find(std::string("Banner/") + each))
                return each;
        return "nothing";
    }
    static int Coins() { return Player().Wallet.GetCurrency(Meta::CurrencyType::Coins); }
    static Meta::ProfileModel& Player() { return *Meta::ProfileManager::Current(); }

    bool isFilmLong = false;  // it lasts until the test ends it
    // Empty until a long film has begun.
    Server::Ads::Ended endFilm;
    ScreenGame game;
};

TEST_F(Result, TellsOfTheMissionThatIsNearestToItsEnd) {
    auto& missions = Player().Missions.ActiveMissions;
    ASSERT_GE(missions.size(), 3u);
    // All have a goal of 20, with progress 18, 17, 16 and so on. The first is nearest but marked
    // as done, so the second one has to be told of: 17/20.
    for (std::size_t i = 0; i < missions.size(); ++i) {
        missions[i]->Goal = 20;
        missions[i]->Progress = static_cast<int>(18 - i);
        missions[i]->Completed = i == 0;
    }
    Engine::SceneObject& task = game.Find("EndRun")->Find<NextMission>(Engine::Scope::WholeTree)->Object();
    // Switching the object off and on makes it choose its mission again.
    const auto refresh = [&task] {
        task.SetActive(false);
        task.SetActive(true);
    };
    refresh();
    EXPECT_EQ(game.Text("Task/Steps"), "17/20");

    // Takes the missions out and leaves the list empty in one step. They are put back below.
    const auto all = std::exchange(missions, {});
    refresh();
    EXPECT_FALSE(game.Find("Task/Steps"));
    missions = all;
    refresh();
    EXPECT_TRUE(game.Find("Task/Steps"));  // the next set of missions is told of again
}

TEST_F(Result, TellsOfTheSeasonWhenAPrizeWaitsOrTheRunBroughtItsTokens) {
    Meta::SeasonHuntManager& hunt = Meta::AppManagers::SeasonHunt();
    // Puts both names together if both parts are there, so a comparison with one of them also
    // proves that the other is hidden.
    const auto shown = [this] {
        LookAtTheShop();
        return std::string(game.Find("Run/Season") ? "season" : "") + (game.Find("Mission/Task") ? "mission" : "");
    };
    EXPECT_EQ(shown(), "season") << "its first prize is a gift";
    // Once the gift is taken no prize waits, and the mission gets the place. A single token brings
    // the season back.
    ASSERT_TRUE(hunt.ClaimTierRewards(hunt.CurrentSeasonHunt->Tiers.front(), false));
    EXPECT_EQ(shown(), "mission");
    hunt.SeasonTokenPickedUp();
    EXPECT_EQ(shown(), "season");
}

TEST_F(Result, ItsRunnerLooksAtThePlayer) {
    // Ten looks, 0.3 s apart. The set keeps each offset of the texture once, so more than five in
    // it means that the eyes really move.
    std::set<float> looks;  // his eyes stay with him while he moves his head
    for (int i = 0; i < 10; ++i) {
        game.Run(0.3f);
        for (const auto& renderer :
             game.Find("EndRun")->FindAll<Engine::SkinnedMeshRenderer>(Engine::Scope::ActiveTree))
            if (renderer->Name() == "Face")
                looks.insert(renderer->SharedMaterials()[1]->Offset(ShaderConstants::_MainTex).x);
    }
    EXPECT_GT(looks.size(), 5u);
}

TEST_F(Result, ShowsStarsAroundARunnerWhoBringsPoints) {
    const Engine::Ref<EndRunSlice> result = game.Find("EndRun")->Find<EndRunSlice>();
    // Has the page check the runner again, then gives the stars half a second to appear. A
    // particle system without particles counts as no stars.
    const auto hasStars = [&] {
        result->SetCharacterEventStatus(false);
        game.Run(0.5f);
        const auto stars = result->Object().Find<Engine::ParticleSystem>(Engine::Scope::ActiveTree);
        return stars && !stars->Particles().empty();
    };
    EXPECT_FALSE(hasStars());
    const std::string runner = Meta::AppManagers::Characters().SelectedCharacter().Character;
    // The bonus goes to the runner who is selected now, as he is the one on the page.
    Meta::AppManagers::ScoreMultiplier().AddEventScoreMultiplier(
        "Carnival", {Meta::Data::TemporaryMultiplierType::Character, runner, 3});
    EXPECT_TRUE(hasStars());
}

TEST_F(Result, CallsOnlyABetterRunTheBestOne) {
    EXPECT_TRUE(game.Find("Run/Record"));
    // An equal score is no record: the page has to say that 0 are missing instead of calling it
    // the best.
    Meta::AppManagers::CoreRunner().RunSessionData().SetEndGameScore(1, 1);  // the next one is just as good
    LookAtTheShop();
    EXPECT_FALSE(game.Find("Run/Record"));
    EXPECT_EQ(game.Text("Run/ToBest"), "0 short of your best run");
}

TEST_F(Result, PointsAtASeasonPrizeThatWaits) {
    game.Find("Run/Season")->Find<SeasonHuntProgressWidget>()->PlayClaimButtonPopAnimation();
    // Looked at early, while the button is still popping up and larger than it is at rest.
    game.Run(0.1f);
    EXPECT_GT(game.Find("Claim/Take")->GetTransform().LocalScale().x, 1.1f);
}

TEST_F(Result, OfARunWithoutCoinsIsCountedWithoutTheirSound) {
    // The test means nothing if the short run has picked up a coin.
    ASSERT_EQ(Meta::AppManagers::CoreRunner().RunSessionData().CoinsPickedUp(), 0);
    int sounds = 0;
    const auto heard =
        game.FindData<Common::EventChannelFloat>("CoinCountStart")->Subscribe({&sounds, [&sounds](float) {
                                                                                   ++sounds;
                                                                               }});
    // Long enough for the count. The score must have moved on from 0, or the silence would prove
    // nothing.
    game.Run(4.0f);
    EXPECT_NE(game.Text("Run/Score"), "0");
    EXPECT_EQ(sounds, 0);
}

TEST_F(Result, ATapEndsItsCountAndOnlyTheNextOneStartsARun) {
    // Changed while the count is still going on, as the next line makes sure. The first tap jumps
    // to the end of it.
    Meta::AppManagers::CoreRunner().RunSessionData().ForceSetEndGameScore(80000);
    EXPECT_NE(game.Text("Run/Score"), "80,000");
    game.Tap("EndRun/Again");  // one too many on the way here
    EXPECT_EQ(game.Text("Run/Score"), "80,000");
    // Half a second in which a run would begin if the first tap had asked for one, too.
    game.Run(0.5f);
    EXPECT_EQ(game.View(), "810_EndRun");
    game.Tap("EndRun/Again");
    game.Until("Playing", 5.0f);
}

TEST_F(Result, AFilmBringsMoreCoinsAndOnlyOnce) {
    game.Run(5.0f);
    // Noted after the five seconds for the count, so that the difference below is what the film
    // brought and nothing else.
    const int before = Coins();
    game.Tap("Film/MoreFilm");
    game.Run(4.0f);
    EXPECT_EQ(Coins(), before + 500);
    EXPECT_EQ(game.Text("TopBar/Coins"), LocalizationHelper::ToFormattedNumber(Coins()));
    EXPECT_FALSE(game.Find("Film/MoreFilm"));

    // Read again straight after the return: if the page counted anew, the score would not yet be
    // back at its end.
    const std::string points = game.Text("Run/Score");
    LookAtTheShop();
    EXPECT_EQ(game.Text("Run/Score"), points) << "it is counted once";
    EXPECT_FALSE(game.Find("Film/MoreFilm"));
}

TEST_F(Result, SellsTheCoinDoublerByItsNameOnceTheFilmIsOver) {
    // Without a key the tap leads to the window that says so. With 1000 the same button buys.
    Player().Wallet.SetCurrency(Meta::CurrencyType::Keys, 0);
    game.Run(5.0f);
    game.Tap("Film/MoreFilm");
    game.Run(4.0f);
    game.Tap("Sale/ForGood");
    game.Run(0.5f);
    ASSERT_EQ(game.View(), "240_NeedCoinsOrKeys");
    game.Back();
    Player().Wallet.SetCurrency(Meta::CurrencyType::Keys, 1000);
    EXPECT_EQ(game.Text("ForGood/What"), LocalizationHelper::GetString("products.coinDoubler.name"));
    game.Tap("Sale/ForGood");
    game.Run(1.0f);
    EXPECT_TRUE(Player().Upgrades.DoubleCoinsActive);
    EXPECT_FALSE(game.Find("Sale/ForGood"));
}

/// Who has seen one film wants the next. What is for sale afterwards takes 200 keys at one tap.
TEST_F(Result, ATapWhereAFilmWasBuysNothing) {
    // Finished three days ago, he is no longer offered what is for new players, and the doubler
    // can take the film's place.
    Player().Tutorial.TutorialCompletionTime = AppCore::ClientTime() - Engine::TimeSpan::Days(3);
    game.Run(5.0f);
    for (const auto& [film, sale] :
         {std::pair("Film/MoreFilm", "Sale/ForGood"), std::pair("DayFilm/WatchDayFilm", "Doubler/Buy")}) {
        // The button's pixels are noted while it is there. After the film it is gone, and these
        // are the places where a hurried thumb would land.
        const Engine::Rect button = *Engine::PixelsOf(game.Find(film)->GetTransform());
        game.Tap(film);
        // Waits up to ten seconds for the sale to appear and confirms the prizes that come up in
        // between.
        for (int second = 0; second < 10 && !game.Find(sale); ++second) {
            game.Run(1.0f);
            if (game.View() != "810_EndRun")
                game.Press(Engine::Key::Enter);  // what it brought
        }
        ASSERT_TRUE(game.Find(sale)) << "after " << film << " at " << game.View();
        // More than enough to pay with, so a sale by mistake would show in the number.
        Player().Wallet.SetCurrency(Meta::CurrencyType::Keys, 1000);
        // Near the left edge, in the middle and near the right edge, since what is for sale may
        // cover just a part of the old button.
        for (const float share : {0.1f, 0.5f, 0.9f}) {
            game.TapAt({button.min.x + share * button.Size().x, button.Center().y});
            game.Run(1.0f);
        }
        EXPECT_EQ(Player().Wallet.GetCurrency(Meta::CurrencyType::Keys), 1000) << film;
    }
}

/// It is for sale in two places there.
TEST_F(Result, StopsSellingTheCoinDoublerToWhoHasJustBoughtIt) {
    for (const char* const place : {"Sale/ForGood", "Doubler/Buy"}) {
        // Undoes the purchase of the round before: the upgrade itself, the list of things sold
        // once, and the keys spent.
        Player().Upgrades.DoubleCoinsActive = false;
        Player().Wallet.OwnedOnlyBuyOnceProducts.clear();
        Player().Wallet.SetCurrency(Meta::CurrencyType::Keys, 1000);
        Player().Tutorial.TutorialCompletionTime = AppCore::ClientTime() - Engine::TimeSpan::Days(3);
        // Counts the banner's film as shown, so that the banner can go on to the doubler.
        Meta::AppManagers::AdPlacements().AddSessionVisualization(EndRunBanner::EndRunAdPlacementID);
        // The same 500 that a film brings to the result, since Sale/ForGood comes where its button
        // was.
        Meta::AppManagers::CoreRunner().RunSessionData().AddBonusCoins(500);
        LookAtTheShop();
        EXPECT_TRUE(game.Find("Sale/ForGood"));
        EXPECT_EQ(Offer(), "Doubler");
        game.Tap(place);
        game.Run(1.0f);
        // Bought in one place, it has to vanish from both, and the banner goes on to the shop.
        EXPECT_TRUE(Player().Upgrades.DoubleCoinsActive);
        EXPECT_FALSE(game.Find("Sale/ForGood")) << place;
        EXPECT_EQ(Offer(), "ToShop") << place;
    }
}

TEST_F(Result, AFilmUnderAPrizeLetsItsNumberClimb) {
    const int before = Coins();
    // Opens the window of a prize of 500 coins with the given multiplier. At 1 a film would add
    // nothing and must not be offered; at 2 it adds 500 × (2 − 1) = 500, which makes the 1,000
    // that the window then tells of.
    const auto show = [this](int multiplier) {
        const auto state = std::make_shared<RewardDetailsStateInfo>();
        state->Reward = {Meta::Data::RewardType::Currency, "Coins", 500, multiplier};
        const auto context = std::make_shared<NavigationContext>(game.FindData<ViewConfig>("510_RewardDetails"));
        context->Set(state);
        game.Navigation().NavigateTo(context);
        game.Settle();
        game.Run(0.5f);
    };
    show(1);
    EXPECT_FALSE(game.Find("RewardDetails/More/MoreFilm")) << "it would bring nothing";
    game.Navigation().GoBack();
    game.Settle();
    show(2);
    game.TapAt(game.MiddleOf(*game.Find("RewardDetails/More/Twice")));  // "Double it" means its film
    game.Run(1.5f);
    EXPECT_EQ(Coins(), before + 500);
    EXPECT_EQ(game.Text("RewardDetails/Head"), "500 x2");
    EXPECT_EQ(game.Text("RewardDetails/Main"), "Coins: 1,000");
    EXPECT_FALSE(game.Find("RewardDetails/More/MoreFilm")) << "once";
}

TEST_F(Result, TheDaysFilmPaysAlsoWhenTheNetworkIsLostMeanwhile) {
    isFilmLong = true;
    game.Tap("DayFilm/WatchDayFilm");
    game.Run(0.5f);
    // The connection is cut between the start of the film and its end. What he was promised must
    // be paid all the same, and the index goes on to 1.
    AskNetwork(503);
    ASSERT_FALSE(AppCore::IsNetworkAvailable());
    // Makes sure that the film has really begun and left its callback before that is called.
    ASSERT_TRUE(endFilm);
    endFilm(true);
    game.Run(1.0f);
    EXPECT_EQ(Meta::AppManagers::AdPlacements().GetNextDailyVideoIndex(), 1);
}

TEST_F(Result, OffersTheNewDaysFirstFilmWhenItWasLeftOpen) {
    Player().AdPlacement.SetDailyVideoRewardIndex(1);
    LookAtTheShop();
    EXPECT_TRUE(game.Find("DayFilm/Prize/Second"));
    Player().AdPlacement.Reset();
    // The page stays open here: the event alone must bring it from the second prize back to the
    // first.
    Meta::GameDataManager::Instance().OnGameDataProcessed.Raise();
    EXPECT_TRUE(game.Find("DayFilm/Prize/First"));
}

TEST_F(Result, AFilmDoesOneMissionOfASet) {
    // A copy of the list that shares its missions, so marking them here reaches the game, and what
    // the game completes can be counted here.
    const auto missions = Player().Missions.ActiveMissions;
    for (const auto& mission : missions)
        mission->ValidForAdsBasedCompletion = true;
    game.Navigation().NavigateTo(game.FindData<ViewConfig>("340_Missions"));
    game.Settle();
    game.Tap("Row/Open/Film");
    game.Run(1.0f);
    // One film does one mission, though all of them would allow it, and afterwards no other row
    // offers one.
    EXPECT_EQ(std::ranges::count(missions, true, [](const auto& each) { return each->Completed; }), 1);
    EXPECT_FALSE(game.Find("Row/Open/Film"));
}

TEST_F(Result, SaysHowFarTheBestRunIsAhead) {
    game.Run(4.0f);
    EXPECT_TRUE(game.Find("Run/Record"));
    // The run was the best, so the record equals its score. Raised by 1234, it is ahead by exactly
    // that.
    Player().Stats.SetHighscore(Player().Stats.Highscore + 1234);
    LookAtTheShop();
    EXPECT_FALSE(game.Find("Run/Record"));
    EXPECT_EQ(game.Text("Run/ToBest"), "1,234 short of your best run");
}

TEST_F(Result, MakesTheBestOfferThatThereIs) {
    EXPECT_EQ(Offer(), "DayFilm");
    // Two films use up the banner's first choice. Each change after it removes the offer on top,
    // so they come in turn: film, offer for new players, doubler, shop.
    for (int film = 0; film < 2; ++film)
        Meta::AppManagers::AdPlacements().AddSessionVisualization(EndRunBanner::EndRunAdPlacementID);
    LookAtTheShop();
    EXPECT_EQ(Offer(), "Special/EndRunOffer") << "for new players";
    Player().Tutorial.TutorialCompletionTime = AppCore::ClientTime() - Engine::TimeSpan::Days(3);
    LookAtTheShop();
    EXPECT_EQ(Offer(), "Doubler");
    Player().Upgrades.DoubleCoinsActive = true;
    LookAtTheShop();
    EXPECT_EQ(Offer(), "ToShop");
}

/// Boxes show what they add to the purse of before, and the result counts the run into it.
TEST(Purse, OnlyGrowsFromTheCrashToTheEndOfTheResult) {
    ScreenGame game;
    game.StartRun();
    auto& tables = *Meta::GameDataManager::Instance().LootTables();
    using enum Meta::Data::LootTableEntryType;
    // A single entry with the same lower and upper bound leaves nothing to chance: one box gives
    // 400 coins, the other 3 keys.
    tables.GetLootTableData("mysteryBox_loottable")->Entries = {{Currency, "Coins", 1, 400, 400}};
    tables.GetLootTableData("super_mysteryBox_loottable")->Entries = {{Currency, "Keys", 1, 3, 3}};
    RunSessionData& run = Meta::AppManagers::CoreRunner().RunSessionData();
    run.AddCoins(250);
    run.AddLootbox("mystery_box", 1);
    run.AddLootbox("super_mystery_box", 0);
    const Meta::WalletModel& wallet = Meta::ProfileManager::Current()->Wallet;
    // Taken before the crash, when neither the run's coins nor those of the box are in the purse.
    const int coinsBefore = wallet.GetCurrency(Meta::CurrencyType::Coins);
    game.Runner().Stumble()->Kill({});

    // Coins and keys hold the highest number seen so far, starting from what the wallet has.
    int coins = coinsBefore, keys = wallet.GetCurrency(Meta::CurrencyType::Keys), opened = 0;
    // Strips the commas, so "1,250" is read as 1250. A text without a number reads as 0 and fails
    // as soon as more has been seen.
    const auto look = [&game](const char* name, int& seen) {
        std::string text = game.Text(name);
        std::erase(text, ',');
        const int shown = std::atoi(text.c_str());
        EXPECT_GE(shown, seen) << name << " at " << game.View();
        seen = shown;
    };
    // Ends 240 frames after the result has come up, or after 3000 in all.
    for (int frame = 0, atResult = 0; frame < 3000 && atResult < 240; ++frame) {
        const std::string view = game.View();
        atResult += view == "810_EndRun";
        // Hurries through the boxes alone. At the result it would cut the count short or start
        // another run.
        if (frame % 30 == 29 && view != "810_EndRun")
            game.Press(Engine::Key::Enter);
        game.Frame();
        // The view was noted before the frame. If it has changed since, the paths below would
        // belong to another page, so that frame is not read.
        if (view != game.View() || !(view.starts_with("5") || view == "810_EndRun"))
            continue;
        opened += view.starts_with("5");
        look(view == "810_EndRun" ? "TopBar/Coins" : "LootBox/Coins", coins);
        look(view == "810_EndRun" ? "TopBar/Keys" : "LootBox/Keys", keys);
    }
    // Otherwise the comparisons might never have looked into a box.
    EXPECT_GT(opened, 0);
    // What he had, the 400 of the box and the coins of the run, each counted once. A sum that
    // stops short or counts something twice fails here.
    EXPECT_EQ(coins, coinsBefore + 400 + run.CoinsPickedUp());
    EXPECT_EQ(keys, wallet.GetCurrency(Meta::CurrencyType::Keys));
}

}  // namespace
}  // namespace QARVO::Dunrail
