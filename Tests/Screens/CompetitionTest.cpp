/*
 * Drives the competition screens through a simulated game: a test taps named places, lets time
 * run, then reads the view, the texts and the profile. CompetitionScreens opens the menu with a
 * test back end running; ChallengeScreen goes on from there to the challenge tab, where tests fill
 * a group of players and raise the manager's event to have them drawn. Two tests build their own
 * game, one without a back end and one with a slow one, and the ladder's arithmetic is checked
 * without any screen. Managers and profile are reached globally, so a test that changes them must
 * open the page again or tell it to update before reading it.
 */
#include "App/AppManagers.h"
#include "Backend/Friends/LeaderboardsManager.h"
#include "Backend/Requests/Groups.h"
#include "Engine/Rendering/ParticleSystem.h"
#include "Engine/Ui/Image.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Tournaments.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Competition/TopRunManager.h"
#include "Meta/Run/RunSessionData.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "Screens/Competition/ChallengeWidget.h"
#include "Screens/Competition/DailyChallengeTab.h"
#include "Screens/Competition/TopRunBrackets.h"
#include "Screens/Competition/TopRunPanel.h"
#include "Screens/End/EndRunSlice.h"
#include "Screens/StateInfos.h"
#include "Tests/Screens.h"
#include "Tests/Server/ServedByBackEnd.h"
#include "UI/Banners/UserWarningDropdown.h"
#include "UI/Controls/ButtonFocus.h"

namespace QARVO::Dunrail {
namespace {

using Meta::AppManagers;

struct CompetitionScreens : testing::Test {
    CompetitionScreens() {
        game.OpenMenu();
        game.Run(0.5f);
    }
    // The panel has to be on screen, since the result of the search is used at once. Rows that are
    // switched off are left out.
    std::vector<TopRunScoreWidget*> Rows() const {
        std::vector<TopRunScoreWidget*> rows;
        for (const auto& row :
             Engine::FindInScenes<TopRunPanel>()->Object().FindAll<TopRunScoreWidget>(Engine::Scope::ActiveTree))
            rows.push_back(row.Get());
        return rows;
    }
    /// Of the player's row in the list.
    TopRunScoreWidget* MyRow() const {
        // Rows without a player are passed over, and null means that he is not listed. Ask again
        // after the panel has been opened anew instead of keeping the pointer.
        const auto rows = Rows();
        const auto mine = std::ranges::find_if(
            rows, [](const TopRunScoreWidget* row) { return row->MetaPlayer() && row->MetaPlayer()->IsMe; });
        return mine == rows.end() ? nullptr : *mine;
    }
    // Climbs from the row to the bracket that holds it and reads the first label under that
    // bracket's first child. A row that lies in no bracket gives an empty text, so a comparison
    // with a league fails without a crash.
    static std::string BracketOf(const TopRunScoreWidget& row) {
        const auto label = row.Object().Find<TopRunBracketWidget>(Engine::Scope::Parents);
        return label ? std::string(label->GetTransform()
                                       .Child(0)
                                       .Object()
                                       .Find<Engine::TextLabel>(Engine::Scope::WholeTree)
                                       ->Text())
                     : "";
    }

    // Stands before the game because members are built in this order: the back end is there when
    // the game starts and goes only after the game has gone.
    BackEndOfATest back;
    ScreenGame game;
};

TEST_F(CompetitionScreens, MoveThePlayerUpWhenHeGetsBetter) {
    game.Tap("Home/Nav/Race");
    game.Run(1.0f);
    EXPECT_EQ(game.View(), "330_TopRun");
    EXPECT_GT(Rows().size(), 5u);
    ASSERT_NE(MyRow(), nullptr);
    EXPECT_EQ(BracketOf(*MyRow()), "Gold league");
    game.Back();

    // The points go straight to the manager, with no run played. The panel was left before this
    // and is opened again after it, so the rows and the league around them are looked up afresh.
    RunSessionData run;
    run.SetEndGamePoints(5'000'000);
    AppManagers::TopRun().UpdateLocalChallengeProgress(run);
    game.Tap("Home/Nav/Race");
    game.Run(1.0f);
    ASSERT_NE(MyRow(), nullptr);
    EXPECT_EQ(BracketOf(*MyRow()), "Diamond league");
}

TEST_F(CompetitionScreens, TellOfAMedalOrALeagueUntilTheNextTouch) {
    game.Tap("Home/Nav/Race");
    game.Run(3.0f);
    // Either kind of tip counts, since the two places asked below open different widgets.
    const auto isTold = [] {
        return Engine::FindInScenes<TopRunMedalTipWidget>() || Engine::FindInScenes<TopRunBracketRewardInfoWidget>();
    };
    for (const char* const asked : {"RivalRow/Medal", "TopRunBracket/Head/Info"}) {
        game.Tap(asked);
        EXPECT_TRUE(isTold()) << asked;
        game.Tap("TopRun/Cup/Head");
        EXPECT_FALSE(isTold()) << asked;
    }
    // Measured once, before the tip opens, so both taps hit the same point of the screen whatever
    // lies on top of it by then.
    const Engine::Vec2 sign = game.MiddleOf(*game.Find("TopRunBracket/Head/Info"));
    game.TapAt(sign);
    game.TapAt(sign);
    EXPECT_FALSE(isTold()) << "a second tap on it ends it, too";
}

TEST_F(CompetitionScreens, OfferWhatLastWeekHasBroughtUntilItIsTaken) {
    Meta::TopRunModel& model = Meta::ProfileManager::Current()->TopRun;
    // The past league and the open reward are both set before the page opens, so it finds a
    // finished week waiting.
    AppManagers::TopRun().ActiveTopRun()->Me->PastBracket = "gold";
    model.SetHasUnclaimedReward(true);
    // Noted before the tap. The test asks for more coins than this and not for an exact sum.
    const int coins = Meta::ProfileManager::Current()->Wallet.GetCurrency(Meta::CurrencyType::Coins);
    game.Tap("Home/Nav/Race");
    game.Run(1.0f);
    game.Tap("Last/Take");
    game.Run(0.5f);
    EXPECT_EQ(game.View(), "332_TopRunResult");
    EXPECT_GT(Meta::ProfileManager::Current()->Wallet.GetCurrency(Meta::CurrencyType::Coins), coins);
    EXPECT_FALSE(model.HasUnclaimedReward);
}

TEST_F(CompetitionScreens, PayForWhatFriendsRunAndOnlyOnce) {
    game.Tap("Home/Nav/Race");
    game.Tap("TopRun/Tabs/Tab");
    const auto row = Engine::FindInScenes<LeaderboardsScoreWidget>();
    ASSERT_TRUE(row);
    const auto player = std::make_shared<Meta::FriendMetaPlayer>();
    player->uid = "bo";
    const int needed = Meta::GameDataManager::Instance().Leaderboards()->FriendRunsNeeded;
    // One run short of the goal, so the row has to count runs and offer nothing to take yet.
    player->Runs = needed - 1;
    row->BuildWidget(player, 0);
    // The row was built for place 0, so the same player at place 1 makes it stale.
    EXPECT_FALSE(row->IsUpToDate(player, 1));
    EXPECT_TRUE(row->IsUpToDate(player, 0));
    // Looks at direct children alone and answers for the first one of that name. A missing child
    // counts as hidden.
    const auto isShown = [&](const char* name) {
        for (int i = 0; i < row->GetTransform().ChildCount(); ++i)
            if (row->GetTransform().Child(i).Object().Name() == name)
                return row->GetTransform().Child(i).Object().IsActive();
        return false;
    };
    EXPECT_TRUE(isShown("Runs") && !isShown("Take"));

    // The player is changed in place and the row gets the same pointer again. Comparing pointers
    // would miss that, so the row has to notice the number of runs as well.
    player->Runs = needed;
    EXPECT_FALSE(row->IsUpToDate(player, 0)) << "the same player has run again";
    row->BuildWidget(player, 0);
    EXPECT_TRUE(isShown("Take") && !isShown("Runs"));
    auto& wallet = Meta::ProfileManager::Current()->Wallet;
    const int coins = wallet.GetCurrency(Meta::CurrencyType::Coins);
    EXPECT_EQ(game.Text("Take"), "Claim") << "how much it brings is left to chance";
    game.Channel("PlingSound");
    game.Tap("Take");
    EXPECT_EQ(game.Raised("PlingSound"), 1);
    const int richer = wallet.GetCurrency(Meta::CurrencyType::Coins);
    EXPECT_GT(richer, coins);
    // Taking the prize turns the row back to counting runs. That is what keeps it from being paid
    // twice.
    EXPECT_TRUE(isShown("Runs") && !isShown("Take"));
}

TEST_F(CompetitionScreens, ShowTheMedalAndThenTheRewardsOfAWeek) {
    // The result is made by hand and travels with the navigation, so no week has to end for it.
    auto state = std::make_shared<GetResultStateInfo>();
    state->Result = {
        51, "dk", 12'559, "diamond", {{.Type = Meta::Data::RewardType::Currency, .ID = "Keys", .Value = 10}}};
    game.FindData<ViewConfig>("332_TopRunResult")->NavigateToHere(state);
    game.Settle();
    EXPECT_EQ(game.Text("TopRunResult/Points"), "12,559");
    game.Back();  // goes on, as a tap does: nothing leads past the rewards
    EXPECT_FALSE(game.Find("TopRunResult/Done"));
    game.Run(0.4f);
    EXPECT_TRUE(game.Find("TopRunResult")->Find<Engine::ParticleSystem>(Engine::Scope::ActiveTree)->IsPlaying());
    game.Channel("FanfareSound");
    // Eight steps of 0.05 s make 0.4 s in all. After the tap that hurries things, the rank must be
    // there within that time even with such long frames, and the fanfare must have sounded once
    // and not again.
    game.Tap("TopRunResult/Faster");
    for (int frame = 0; frame < 8; ++frame)
        game.Step(0.05f);  // a slow computer takes no longer
    EXPECT_EQ(game.Text("TopRunResult/Words/Rank"), "Diamond league");
    EXPECT_EQ(game.Raised("FanfareSound"), 1);
    game.TapAt(game.MiddleOf(*game.Find("Words/Prize")));  // of all places, that one is tapped
    game.Run(0.5f);
    EXPECT_TRUE(game.Find("Reward/Ok"));
    // Each round waits, confirms one reward and waits again. The limit of four keeps a window that
    // will not close from hanging the test; the check of the view then fails instead.
    for (int i = 0; i < 4 && game.Find("Reward/Ok"); ++i) {
        game.Run(2.0f);
        game.Press(Engine::Key::Enter);
        game.Run(1.0f);
    }
    EXPECT_EQ(game.View(), "100_Home");
}

TEST_F(CompetitionScreens, LeadBackToTheResultOfTheRunWhereAWeeksPrizeWasTaken) {
    // The prize is left open before the run starts, so that it is still waiting when the result
    // comes up.
    Meta::ProfileManager::Current()->TopRun.SetHasUnclaimedReward(true);
    AppManagers::TopRun().ActiveTopRun()->Me->PastBracket = "gold";
    game.StartRun();
    game.Runner().Stumble()->Kill({});
    game.OpenMenu();
    ASSERT_EQ(game.View(), "810_EndRun");
    Engine::FindInScenes<EndRunSlice>()->ChooseTab(1);
    game.Run(1.0f);
    game.Tap("Last/Take");
    // Enter confirms whatever the prize brings up, at most five times. The loop stops as soon as
    // the result is back, because a further Enter there could lead on to something else.
    for (int i = 0; i < 5 && game.View() != "810_EndRun"; ++i) {
        game.Press(Engine::Key::Enter);
        game.Run(2.0f);
    }
    EXPECT_EQ(game.View(), "810_EndRun") << "below it lies a run that is over: nothing leads on from there";
    EXPECT_FALSE(game.Find("Last/Take"));
}

TEST_F(CompetitionScreens, TakeAWishForAnotherCountryBack) {
    game.Part<Engine::Input>().SetHasKeyboard(false);  // so that there are no rows out of sight
    game.FindData<ViewConfig>("331_Country")->NavigateToHere();
    game.Settle();
    Meta::TopRunManager& tournament = AppManagers::TopRun();
    // Kept to show that a wish leaves the present country alone: the first tap fills NextCountry,
    // the second tap on the same row empties it, and CurrentCountry stays as it was.
    const std::string current = tournament.CurrentCountry();
    game.ScrollTo("CountryRow");
    game.Tap("CountryRow");
    const std::string wanted = tournament.NextCountry();
    EXPECT_NE(wanted, "");
    game.Tap("CountryRow");
    EXPECT_EQ(tournament.NextCountry(), "");
    EXPECT_EQ(tournament.CurrentCountry(), current);
}

TEST(Competition, NamesThePlayersCountryAlsoWithoutAConnection) {
    ScreenGame game;
    game.OpenMenu();
    game.Tap("Home/Nav/Race");
    EXPECT_TRUE(game.Find("TopRun/Cup/Offline/None"));
    EXPECT_EQ(game.Text("Cup/Head/Country/Land"), "United States");
    // Declared before the subscription whose handler counts into it by reference, so it outlives
    // that handle. The handle itself stays in scope across the tap.
    int warnings = 0;
    const auto heard =
        game.FindData<EventChannelUserWarning>("UserWarnings")->Subscribe({&game, [&](const UserWarning&) {
                                                                               ++warnings;
                                                                           }});
    game.Tap("Offline/None/Go");
    EXPECT_EQ(warnings, 1) << "else nobody knows whether it has tried";
}

TEST(Competition, NamesThePlayersCountryWhileASlowServerThinks) {
    BackEndOfATest back;
    // The answer about the group is held back for 10,000 ms, and the screen is read right after
    // the tap. So it must say that it is asking, where the test above, without a back end, finds
    // that there is none.
    back.faults.Add("/v2.0/tournament/group", {.milliseconds = 10'000.0}, 9);
    ScreenGame game;
    game.OpenMenu();
    game.Tap("Home/Nav/Race");
    EXPECT_TRUE(game.Find("TopRun/Cup/Offline/Ask"));
    EXPECT_EQ(game.Text("Cup/Head/Country/Land"), "United States");
}

// One score with the rung it belongs to, counted from the lowest, and its place on that rung.
struct BandCase {
    float score;
    int rung;
    float height;  // a share of the rung's
};
// For goals of 1000, 3000 and 6000. A goal lies in the middle of its rung: 1000 is at 0.5 of rung
// 0. Rungs meet halfway between two goals, so (1000 + 3000) / 2 = 2000 starts rung 1 at 0. Above
// the highest goal, 9000 stands at 0.75, and 20,000 is held at the top, 1.
const BandCase bandCases[] = {{0, 0, 0},       {1000, 0, 0.5f},  {2000, 1, 0},
                              {3000, 1, 0.5f}, {9000, 2, 0.75f}, {20'000, 2, 1}};

TEST(ChallengeLadder, PutsEverybodyAtTheHeightOfHisPoints) {
    const auto bands = ChallengeBand::Of({1000, 3000, 6000});
    for (const BandCase& each : bandCases) {
        EXPECT_FLOAT_EQ(bands.at(each.rung).GetRelativeYPosition(each.score), each.height) << each.score;
        // Below 12,000 exactly one rung may claim a score, so the others are asked, too. For
        // 20,000 the height alone is checked.
        for (int rung = 0; rung < 3 && each.score < 12'000; ++rung)
            EXPECT_EQ(bands[rung].Contains(each.score), rung == each.rung) << each.score;
    }
}

// The base has already opened the menu when this constructor runs. The rungs are collected last,
// because the search finds active ones alone and the tab must be open by then.
struct ChallengeScreen : CompetitionScreens {
    ChallengeScreen() {
        game.FindData<ViewConfig>("320_Events")->NavigateToHere(true);
        game.Settle();
        game.Tap("Tabs/Tab");  // the last one
        game.Run(0.5f);
        rungs = Engine::FindInScenes<ChallengeWidget>()->Object().FindAll<DailyChallengeTierWidget>(
            Engine::Scope::ActiveTree);
    }
    // Fills the test's own group and draws nothing; ShowAll does that. Points lose their fraction
    // on the way to a whole number.
    void Add(float points, bool isMe = false) {
        group->Players.push_back(std::make_shared<Meta::ChallengeMetaPlayer>());
        group->Players.back()->SetScore(static_cast<std::int64_t>(points));
        group->Players.back()->IsMe = isMe;
    }
    // Raises the manager's event with the test's group, so the ladder can be filled without a
    // server's answer.
    void ShowAll() { AppManagers::Challenges().OnChallengeGroupUpdated.Raise(group); }

    std::vector<Engine::Ref<DailyChallengeTierWidget>> rungs;  // the highest first
    std::shared_ptr<Meta::ChallengeGroup> group = std::make_shared<Meta::ChallengeGroup>();
};

TEST_F(ChallengeScreen, ShowsTheOthersAtOnceWhenTheLastChallengeIsPaid) {
    Meta::ChallengeManager& challenges = AppManagers::Challenges();
    ASSERT_TRUE(challenges.LatestChallengeGroup);
    const auto last = Meta::ProfileManager::Current()->Challenge.DefaultChallengeState();
    // Moved back by three days, the challenge is over, and the unclaimed reward keeps it waiting
    // to be paid. The tab has to be told to update, as both were changed behind its back.
    last->StartDate = last->StartDate.AddDays(-3);
    last->RewardStates.at(0) = Meta::RewardState::Unclaimed;
    Engine::FindInScenes<DailyChallengeTab>()->UpdateVisuals();
    game.Tap("All/Go");
    game.Run(0.5f);
    EXPECT_TRUE(challenges.LatestChallengeGroup);
}

TEST_F(ChallengeScreen, NamesARivalUntilTheNextTapOrKey) {
    // Exactly the goal of the lowest rung, which puts one rival's face on it.
    Add(rungs.back()->Band().Requirement);
    ShowAll();
    // Three ways to end the tip: the face again, the tip itself and a rung. The tip is opened anew
    // in each round.
    for (const char* const next : {"Competitor/Face", "Competitor/Tip", "Rung/Tap"}) {
        game.Tap("Competitor/Face");
        ASSERT_TRUE(game.Find("Competitor/Tip"));
        game.Tap(next);
        EXPECT_FALSE(game.Find("Competitor/Tip")) << next;
    }
    // Going back must close the tip and leave the page open. The first pair is spelled out to give
    // the list its type; the braces after it follow.
    for (const auto& [asked, tip] : {std::pair("Competitor/Face", "Competitor/Tip"), {"Rung/Tap", "Rung/Tip"}}) {
        game.Tap(asked);
        ASSERT_TRUE(game.Find(tip));
        game.Back();
        EXPECT_EQ(game.View(), "320_Events") << "Escape meant what had come last";
        EXPECT_FALSE(game.Find(tip));
    }
}

TEST_F(ChallengeScreen, KeepsTheRingOfTheKeysOffTheWordsOfANote) {
    // Gives the ring's image, or null when none is active. The frame after the key lets the focus
    // move before it is looked for.
    const auto press = [&](Engine::Key key) {
        game.Press(key);
        game.Frame();
        return Engine::FindInScenes<ButtonFocus>()->Object().Find<Engine::Image>(Engine::Scope::ActiveTree).Get();
    };
    for (int row = 0; row < 3; ++row)  // what he owns, the tabs, the highest goal
        EXPECT_TRUE(press(Engine::Key::Down));
    EXPECT_FALSE(press(Engine::Key::Enter));
    EXPECT_TRUE(game.Find("Rung/Tip"));
}

TEST_F(ChallengeScreen, LeavesRoomForWhoIsAboveAllGoals) {
    // A million points, meant to be far beyond the highest goal. The face must still end below the
    // ladder's upper edge.
    Add(1e6f, true);
    ShowAll();
    // Goes over to world coordinates, because the face and the ladder each measure their rectangle
    // in a space of their own.
    const auto topOf = [this](const char* path) {
        const Engine::Transform& place = game.Find(path)->GetTransform();
        return place.ToWorld({0.0f, place.Rectangle()->OwnRect().max.y, 0.0f}).y;
    };
    EXPECT_LE(topOf("OwnCompetitor/Face"), topOf("Ladder"));
}

TEST_F(ChallengeScreen, StandsFacesAtTheHeightOfTheirPointsAndBesideEachOther) {
    // Three rungs with three players each make the nine places below. Each player has exactly his
    // rung's goal, and a goal lies at half the rung's height.
    ASSERT_EQ(rungs.size(), 3u);
    for (const auto& rung : rungs)
        for (int i = 0; i < 3; ++i)
            Add(rung->Band().Requirement);

    ShowAll();

    std::vector<Engine::Vec3> places;
    for (const auto& rung : rungs)
        for (const auto& face : rung->PlayerIndicators) {
            const float height = rung->GetTransform().Rectangle()->OwnRect().Size().y;
            // Brought into the space of the rung's own root, so that y can be compared with half
            // of that rung's height wherever the rung stands.
            places.push_back(rung->PlayerIndicatorRoot()->ToLocal(face->GetTransform().Position()));
            EXPECT_NEAR(places.back().y, height / 2.0f, 0.5f);
        }
    // Has to hold before the loop, which reads three places at a time: 0 to 2, 3 to 5 and 6 to 8,
    // one rung each. Within a rung the first face stands furthest right, and each next one at
    // least 88 units further left.
    ASSERT_EQ(places.size(), 9u);
    for (std::size_t i = 0; i < places.size(); i += 3)
        EXPECT_TRUE(places[i].x - places[i + 1].x >= 88.0f && places[i + 1].x - places[i + 2].x >= 88.0f);
}

}  // namespace
}  // namespace QARVO::Dunrail
