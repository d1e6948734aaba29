/*
 * Plays the online side of the game, from the weekly tournament to mails and codes, against a back
 * end that the test itself sets up. The fixture signs a player in, and its clock is moved by hand;
 * after a jump the network is looked at again before the next request. Requests are asynchronous,
 * so a test waits for them with Finish, or holds one back to let something else happen first. The
 * managers are shared through AppManagers, while back keeps what was asked and can be told to
 * fail.
 */
#include "App/AppCore.h"
#include "App/AppNetwork.h"
#include "Backend/Accounts/AuthManager.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Competition/TopRunManager.h"
#include "Meta/Economy/PromoCodesManager.h"
#include "Meta/LiveOps/MailBoxManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Meta/Run/RunSessionData.h"
#include "Tests/Finish.h"
#include "Tests/Meta/Days.h"
#include "Tests/Server/ServedByBackEnd.h"

namespace QARVO::Dunrail::Meta {
namespace {

using Engine::DateTime;

DateTime On(int day, int hour) { return *DateTime::From(2030, 6, day, hour); }

/// A player whom the back end knows.
struct WithOthers : testing::Test {
    // game and back are built before this body runs, so the clock is set and the back end is there
    // when the first request goes out. Signing in needs the client, the endpoint and the address,
    // so it comes after them.
    WithOthers() {
        AppServices& services = AppServices::Instance();
        services.Initialize(std::make_shared<Engine::HttpClient>());
        services.SetupEndpoint(BackEndOfATest::Address);
        services.Tokens = &AppManagers::Auth();
        AppManagers::Auth().Setup(BackEndOfATest::Address + std::string("/v1.0"));
        Finish(AppManagers::Auth().InitializeUser());
        LookAround();
    }
    void LookAround() { Finish(AppCore::Network().UpdateNetworkReachability()); }
    void GoTo(DateTime time) {
        game.GoTo(time);
        LookAround();
    }

    Days game{On(5, 12)};
    BackEndOfATest back;
};

TEST_F(WithOthers, AWeeksRewardIsCollectedOnceWhateverTheBackEndDoes) {
    TopRunManager& tournament = AppManagers::TopRun();
    const auto refresh = [&] { return Finish(tournament.FetchAndSetTournamentAsync(true)); };
    ASSERT_TRUE(refresh());
    auto group = tournament.ActiveTopRun();
    EXPECT_GT(group->players.size(), 5u);
    EXPECT_EQ(group->Me->uid, AppManagers::Auth().GetUserId());

    RunSessionData run;
    run.SetEndGamePoints(50'000);
    // The same points again are no progress, so the second call answers false. While the week
    // still runs, there is nothing to collect either.
    EXPECT_TRUE(tournament.UpdateLocalChallengeProgress(run));
    EXPECT_FALSE(tournament.UpdateLocalChallengeProgress(run));
    const std::string bracket = group->Me->CurrentBracket;
    EXPECT_NE(bracket, "");
    EXPECT_FALSE(tournament.CollectTopRunReward());

    GoTo(On(11, 12));  // the next Tuesday
    int collected = 0;
    for (int attempt = 0; attempt < 4; ++attempt) {
        if (attempt < 3) {  // the finished week can be read, but no new group be made
            // A refresh gets two faults: the empty one lets the first request through, the other
            // answers the second with 500. The fourth attempt has none, yet the four together may
            // hand out the reward just once.
            back.faults.Add("/v2.0/tournament/group", {});
            back.faults.Add("/v2.0/tournament/group", {.instead = Engine::HttpResponse{500}});
        }
        refresh();
        if (const auto result = tournament.CollectTopRunReward()) {
            ++collected;
            EXPECT_EQ(result->BracketId, bracket);
            EXPECT_EQ(result->Rank, 1);
            EXPECT_FALSE(result->Rewards.empty());
        }
    }
    EXPECT_EQ(collected, 1);
    EXPECT_EQ(tournament.Status(), TopRunStatus::Ready);
    game.errors.Take();
}

TEST_F(WithOthers, AWeeksRewardThatNobodyCollectsIsGivenWhenTheNextOneComes) {
    TopRunManager& tournament = AppManagers::TopRun();
    int given = 0;
    const auto wallet = game.profile.Wallet.OnCurrencyUpdated.Subscribe(
        {&tournament, [&](const Currency&, int, RewardOrigin origin) { given += origin == RewardOrigin::TopRun; }});
    RunSessionData run;
    run.SetEndGamePoints(50'000);
    // He runs on the 5th and again on the 11th without collecting, and given is still 0. The fetch
    // on the 18th finds a second finished week, so it pays the first by itself (1), and the second
    // is left for CollectTopRunReward (2).
    for (const int tuesday : {11, 18}) {
        ASSERT_TRUE(Finish(tournament.FetchAndSetTournamentAsync(true)));
        EXPECT_TRUE(tournament.UpdateLocalChallengeProgress(run));
        EXPECT_EQ(given, 0);
        GoTo(On(tuesday, 12));
    }
    EXPECT_TRUE(Finish(tournament.FetchAndSetTournamentAsync(true)));
    EXPECT_EQ(given, 1);
    EXPECT_TRUE(tournament.CollectTopRunReward());
    EXPECT_EQ(given, 2);
}

/// Weeks are numbered anew each year, and two screens may ask at once.
TEST_F(WithOthers, AWeekOfTheSameNumberEarnsItsRewardEachYear) {
    TopRunManager& tournament = AppManagers::TopRun();
    const auto refresh = [&] { return tournament.FetchAndSetTournamentAsync(true); };
    ASSERT_TRUE(Finish(refresh()));
    GoTo(On(11, 12));
    ASSERT_TRUE(Finish(refresh()));
    EXPECT_FALSE(tournament.CollectTopRunReward()) << "he hasn't run";
    // 10 June 2031 lies in week 24, as 11 June 2030 did. What was kept about that week must not
    // pass for this one.
    GoTo(*DateTime::From(2031, 6, 10, 12));
    ASSERT_TRUE(Finish(refresh()));
    RunSessionData run;
    run.SetEndGamePoints(50'000);
    EXPECT_TRUE(tournament.UpdateLocalChallengeProgress(run));

    GoTo(*DateTime::From(2031, 6, 17, 12));
    // Both requests are under way before either is awaited, so two answers meet the same finished
    // week. The later one must not wipe the 50'000 points.
    auto one = refresh(), another = refresh();
    Finish(std::move(one));
    Finish(std::move(another));

    const auto result = tournament.CollectTopRunReward();
    ASSERT_TRUE(result);
    EXPECT_EQ(result->Score, 50'000);
}

TEST_F(WithOthers, AFinishedWeekKeepsItsNumberAlsoAtTheEndOfAYear) {
    TopRunManager& tournament = AppManagers::TopRun();
    RunSessionData run;
    run.SetEndGamePoints(50'000);
    int last = 0;
    for (const auto& [day, week] :
         {std::pair(*DateTime::From(2032, 12, 22), 52), std::pair(*DateTime::From(2032, 12, 29), 53),
          std::pair(*DateTime::From(2033, 1, 5), 1), std::pair(*DateTime::From(2033, 2, 2), 5)}) {
        // last is the week of the run before. The first round has none and expects 0; then come 52
        // and 53, and on 2 February week 1, though four weeks have passed since.
        GoTo(day);
        ASSERT_TRUE(Finish(tournament.FetchAndSetTournamentAsync(true)));
        EXPECT_EQ(tournament.ActiveTopRun()->week, week);
        const auto result = tournament.CollectTopRunReward();
        EXPECT_EQ(result ? result->Week : 0, last);
        EXPECT_TRUE(tournament.UpdateLocalChallengeProgress(run));
        last = week;
    }
}

/// What he reached two weeks ago is no longer last week's. 2032 has 53 weeks.
TEST_F(WithOthers, AWeekWithoutHimEndsWhatHeHadReached) {
    TopRunManager& tournament = AppManagers::TopRun();
    RunSessionData run;
    run.SetEndGamePoints(50'000);
    // Two weeks from 22 December 2032 lead from week 52 to week 1. They would be neighbours in a
    // year of 52 weeks, but 53 lies between, so the score is 0. From 8 June 2033 it is a single
    // week, and the 50'000 stay.
    for (const auto& [first, weeks, score] :
         {std::tuple(*DateTime::From(2032, 12, 22), 2, 0), std::tuple(*DateTime::From(2033, 3, 2), 2, 0),
          std::tuple(*DateTime::From(2033, 6, 8), 1, 50'000)}) {
        GoTo(first);
        ASSERT_TRUE(Finish(tournament.FetchAndSetTournamentAsync(true)));
        EXPECT_TRUE(tournament.UpdateLocalChallengeProgress(run));
        GoTo(first.AddDays(7 * weeks));
        ASSERT_TRUE(Finish(tournament.FetchAndSetTournamentAsync(true)));
        EXPECT_EQ(game.profile.TopRun.PreviousScore, score) << first.Year() << "/" << first.Month();
    }
}

TEST_F(WithOthers, ARunCountsForTheChallengeOfItsDayAlone) {
    ChallengeManager& challenges = AppManagers::Challenges();
    challenges.HandleMainScreenEntered();
    AppManagers::CoreRunner().StartRun();
    AppManagers::CoreRunner().RunSessionData().SetEndGamePoints(50'000);
    // FinishRun is started but not awaited: the challenge has its points at once, while the
    // tournament still waits for its group. What is left of the run must then keep the new day's
    // challenge at 0.
    auto finished = AppManagers::CoreRunner().FinishRun();
    EXPECT_EQ(challenges.GetDefaultChallengeScore(), 50'000);
    game.profile.Challenge.ResetDailyChallenge();
    challenges.SetupLocalChallenge();  // midnight has passed while it waited for the network
    Finish(std::move(finished));
    EXPECT_EQ(challenges.GetDefaultChallengeScore(), 0);
    EXPECT_EQ(AppManagers::TopRun().ActiveTopRun()->Me->scores.current, 50'000) << "it has come only after the run";
}

TEST_F(WithOthers, ARunCountsForTheDayOnWhichItBeganWhateverPrizesWait) {
    ChallengeManager& challenges = AppManagers::Challenges();
    const auto run = [&](int points, auto meanwhile) {
        AppManagers::CoreRunner().StartRun();
        meanwhile();
        AppManagers::CoreRunner().RunSessionData().SetEndGamePoints(points);
        Finish(AppManagers::CoreRunner().FinishRun());
    };
    challenges.HandleMainScreenEntered();
    run(10'000'000, [&] { GoTo(On(6, 12)); });
    EXPECT_EQ(challenges.GetDefaultChallengeScore(), 10'000'000) << "it ended after midnight";
    const int prizes = challenges.NumUnclaimedRewards();
    EXPECT_GT(prizes, 0);

    int given = 0;
    challenges.OnChallengeRewardCollected.Add({&challenges, [&given](auto&&...) { ++given; }});
    // Entering the main screen on the new day leaves the old prizes to him. It is the next run
    // that gives them, so given goes from 0 to prizes, and the new challenge holds the 1'000
    // points alone.
    challenges.HandleMainScreenEntered();
    EXPECT_EQ(given, 0) << "he may collect them himself";
    run(1'000, [] {});
    EXPECT_EQ(given, prizes);
    EXPECT_EQ(challenges.GetDefaultChallengeScore(), 1'000);
}

TEST_F(WithOthers, ARunTellsOfAReachedRewardAlsoOnceAProfileWasMerged) {
    ChallengeManager& challenges = AppManagers::Challenges();
    int told = 0;
    challenges.OnChallengeTierReached.Add({&challenges, [&told] { ++told; }});
    challenges.HandleMainScreenEntered();
    AppManagers::Profiles().NotifyProfileMerged();
    AppManagers::CoreRunner().RunSessionData().AddPoints(1'000'000);
    // 0 would mean that the listener was lost in the merge, 2 that it was registered twice.
    EXPECT_EQ(told, 1);
}

TEST_F(WithOthers, MailsAndCodesGiveTheirRewardsOnce) {
    MailBoxManager& box = AppManagers::MailBox();
    Finish(box.FetchMail({}));
    ASSERT_EQ(box.UnreadCount(), 1);
    const auto mail = box.Mailbox[0];
    const int coins = game.Coins();
    EXPECT_TRUE(Finish(box.ClaimMail(mail)));
    EXPECT_EQ(game.Coins(), coins + mail->Attachments[0].Value);

    // A new manager starts without what box knows, and the back end still delivers the mail. That
    // it comes without attachments must rest on something kept outside box.
    MailBoxManager afterNextStart;  // the game ended before the back end heard that it was read
    Finish(afterNextStart.FetchMail({}));
    EXPECT_FALSE(afterNextStart.Mailbox.at(0)->HasAttachments());
    EXPECT_FALSE(Finish(afterNextStart.ClaimMail(mail)));
    EXPECT_EQ(game.Coins(), coins + 100);

    Finish(box.MarkRead(mail));
    EXPECT_TRUE(box.Mailbox.empty());
    EXPECT_FALSE(Finish(box.ClaimMail(mail)));

    std::string answers;
    int keys = game.Balance(CurrencyType::Keys);
    PromoCodesManager& codes = AppManagers::PromoCodes();
    codes.CodeAccepted.Add({&codes, [&](const auto& rewards) {
                                answers += std::to_string(rewards.size()) + " ";
                                keys += rewards.at(0).Value;
                            }});
    codes.CodeDeclined.Add({&codes, [&](int status) { answers += std::to_string(status) + " "; }});
    // The answer to the first try gets lost, which is told as 502. The second, in small letters
    // and with a space behind, is still accepted with its one reward; the third is a repeat (409),
    // NONE is refused (403), and the closed port counts as 502 again.
    back.faults.Add("/v1.0/promocode/redeem", {.losesAnswer = true});
    for (const char* code : {"DUNRAIL", "dunrail ", "DUNRAIL", "NONE"})
        Finish(codes.Redeem(code));
    back.faults.ClosePort(true);
    Finish(codes.Redeem("DUNRAIL"));
    EXPECT_EQ(answers, "502 1 409 403 502 ");
    EXPECT_EQ(game.Balance(CurrencyType::Keys), keys);
    game.errors.Take();
}

TEST_F(WithOthers, OthersTryTheSameChallenge) {
    ChallengeManager& challenges = AppManagers::Challenges();
    challenges.HandleMainScreenEntered();
    Finish(challenges.ShowOrRequestCompetitorsAsync({}));
    ASSERT_TRUE(challenges.HasCachedUsers());
    EXPECT_GT(challenges.LatestChallengeGroup->Players.size(), 1u);
    const int asked = static_cast<int>(back.asked.size());
    // The group is cached by now, so the second call must not send a request.
    Finish(challenges.ShowOrRequestCompetitorsAsync({}));
    EXPECT_EQ(back.asked.size(), asked);
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
