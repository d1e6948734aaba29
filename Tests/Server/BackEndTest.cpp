/*
 * Drives the back end through the game's own request services and checks what comes back: the
 * answers for one player, a competition week with the change to the next, and what survives a
 * restart. The fixture holds a clock that is set by hand, so a test moves time with Advance and
 * then logs in again through served before it goes on asking. The last two tests do without the
 * fixture and use the back end and its house runners directly.
 */
#include "Server/BackEnd.h"

#include "Backend/Requests/AppServices.h"
#include "Backend/Requests/Groups.h"
#include "Backend/Requests/Mail.h"
#include "Engine/Http/HttpHosts.h"
#include "Engine/Json/JsonMake.h"
#include "Tests/Finish.h"
#include "Tests/Server/ServedByBackEnd.h"
#include "Tests/TestWorld.h"

#include <ranges>

namespace QARVO::Dunrail::Meta {
namespace {

using Engine::DateTime;
using Engine::TimeSpan;

struct BackEndTest : testing::Test {
    // Noon on 3 June 2026, two and a half days after the Monday that begins week 23; the dates
    // expected below are counted from here.
    static DateTime Wednesday() { return *DateTime::From(2026, 6, 3, 12, 0, 0, Engine::DateTimeKind::Utc); }

    // Stands before world and served, because members are built in this order and the registration
    // in served must already happen at the chosen time.
    Engine::ChosenClock clock{Wednesday()};
    TestWorld world;
    ServedByBackEnd served;
    AppServices& services = AppServices::Instance();
};

TEST_F(BackEndTest, ServesWhatTheGameAsks) {
    EXPECT_EQ(Finish(services.Profile.GetProfile())->StatusCode, HttpStatusCode::NotFound);
    EXPECT_TRUE(Finish(services.Profile.StoreProfile({"{}", 2}))->IsSuccess);
    const auto profile = Finish(services.Profile.GetProfile());
    EXPECT_EQ(profile->Profile, "{}");
    EXPECT_EQ(profile->Updated, Wednesday());

    const Mail mail = *Finish(services.MailBox.GetMail({}))->Mailbox.at(0);
    EXPECT_EQ(Finish(services.MailBox.ClaimMail(MailRequest(mail)))->Attachments.at(0).Value, 100);
    EXPECT_TRUE(Finish(services.MailBox.ReadMail(MailRequest(mail)))->IsSuccess);
    // Claiming and reading the one mail empties the box, so a second claim of it finds nothing and
    // can't pay out the 100 again.
    EXPECT_TRUE(Finish(services.MailBox.GetMail({}))->Mailbox.empty());
    EXPECT_EQ(Finish(services.MailBox.ClaimMail(MailRequest(mail)))->StatusCode, HttpStatusCode::NotFound);

    EXPECT_EQ(Finish(services.PromoCodes.RedeemPromoCode("DUNRAIL"))->Attachments->size(), 1u);
    EXPECT_EQ(Finish(services.PromoCodes.RedeemPromoCode("NONE"))->StatusCode, HttpStatusCode::Forbidden);

    EXPECT_TRUE(Finish(services.Friends.BefriendPlayers({{"house-handcar"}, SocialProviderID::Facebook}))->IsSuccess);
    const auto friends = Finish(services.Friends.GetFriends());
    ASSERT_EQ(friends->friends.size(), 1u);
    EXPECT_EQ(friends->friends[0]->SocialIds.at(0).id, "house-handcar");
    clock.Advance(TimeSpan::Days(5));
    served.LogIn();
    const auto metrics = Finish(services.Friends.GetFriendMetrics({{"house-handcar"}}));
    EXPECT_EQ(metrics->metrics.at(0).TryGetMetric(Metric::NumOfRuns), 12);
}

TEST_F(BackEndTest, AWeekOfCompetitions) {
    EXPECT_EQ(Finish(services.TopRun.GetTournamentGroup())->StatusCode, HttpStatusCode::NotFound);
    SubmitChallengeScoresRequest scores;
    // One request carries both competitions: entry 0 the weekly tournament with a matchmaking
    // value, entry 1 the daily challenge with a score. Neither has a group yet, so the values must
    // be kept until there is one.
    scores.Scores.emplace_back().TournamentId = "cz";
    scores.Scores[0].MatchmakingValue = 5000;
    scores.Scores.emplace_back().TournamentId = "dailyChallenge_cz";
    scores.Scores[1].SetScore(1234);
    EXPECT_TRUE(Finish(services.Challenges.SubmitNewHighScores(scores))->IsSuccess);
    scores.Scores[0].MatchmakingValue = 4000;  // from a device that doesn't know better
    EXPECT_TRUE(Finish(services.Challenges.SubmitNewHighScores(scores))->IsSuccess);

    const auto group = Finish(services.TopRun.CreateTournamentGroup({"cz", {}}))->group;
    ASSERT_TRUE(group);
    EXPECT_EQ(group->week, 23);
    EXPECT_EQ(group->start, *DateTime::From(2026, 6, 1));
    EXPECT_EQ(group->players.size(), 9u);
    // The player himself is at index 0, followed by eight rivals. The higher of his two values
    // counts: 4000 came after 5000 and didn't replace it.
    EXPECT_EQ(group->players[0]->scores.current, 5000);
    for (const auto& rival : group->players | std::views::drop(1)) {
        const auto known = Finish(services.Friends.GetFriendMetrics({{rival->uid}}))->metrics.at(0);
        EXPECT_GE(known.TryGetMetric(Metric::Highscore), rival->scores.current) << rival->uid;
    }
    EXPECT_EQ(*group->brackets.current.bounds.Find("gold"), 1000);
    EXPECT_EQ(Finish(services.TopRun.CreateTournamentGroup({"cz", {}}))->StatusCode, HttpStatusCode::Conflict);

    EXPECT_EQ(Finish(services.Challenges.GetChallengeGroup("dailyChallenge_cz"))->StatusCode, HttpStatusCode::NotFound);
    const auto challenge = Finish(services.Challenges.CreateChallengeGroup({30, {}, "dailyChallenge_cz", "m"}))->Group;
    ASSERT_TRUE(challenge);
    EXPECT_EQ(challenge->End, *DateTime::From(2026, 6, 4));
    EXPECT_EQ(challenge->Players.at(0)->GetScore(), 1234);
    // Asks anew on each call. The player's own 1234 stays the same, so a greater sum can come from
    // the rivals alone.
    const auto sumOfScores = [&] {
        std::int64_t sum = 0;
        const auto answer = Finish(services.Challenges.GetChallengeGroup("dailyChallenge_cz"));
        for (const auto& player : answer->Group->Players)
            sum += player->GetScore();
        return sum;
    };
    const std::int64_t atNoon = sumOfScores();
    // Noon becomes 23:00, which is still before the challenge's End at midnight.
    clock.Advance(TimeSpan::Hours(11));
    served.LogIn();
    EXPECT_GT(sumOfScores(), atNoon) << "his rivals run all day long";

    // Now it is Monday 8 June, 23:00: the challenge is over and a new tournament week has begun,
    // so creating a group no longer conflicts with the old one.
    clock.Advance(TimeSpan::Days(5));
    served.LogIn();
    EXPECT_EQ(Finish(services.Challenges.GetChallengeGroup("dailyChallenge_cz"))->StatusCode, HttpStatusCode::NotFound);
    EXPECT_EQ(Finish(services.TopRun.GetTournamentGroup())->group->week, 23);  // until he joins the next one
    const auto next = Finish(services.TopRun.CreateTournamentGroup({"cz", {}}))->group;
    EXPECT_EQ(next->week, 24);
    EXPECT_EQ(next->players[0]->scores.current, 0);
    EXPECT_EQ(next->players[0]->scores.past, 5000);
    const auto past = [](const auto& player) { return player->scores.past; };
    // The player's own past score is 5000, so a maximum above 8500 must belong to a rival.
    EXPECT_GT(past(std::ranges::max(next->players, {}, past)), 8'500) << "his rivals got no better in his first week";
}

TEST_F(BackEndTest, AccountsOutliveIt) {
    Finish(services.Profile.StoreProfile({"{\"a\":1}", 2}));
    // No LogIn follows here, so the accounts text has to carry enough for the new back end to
    // recognise the tokens handed out by the old one.
    served.Restart(served.backEnd->AccountsText());
    EXPECT_EQ(Finish(services.Profile.GetProfile())->Profile, "{\"a\":1}");
    EXPECT_ANY_THROW(served.Restart("{"));
}

TEST(BackEnd, RemembersItsAccountsBeforeThereIsAWorld) {  // so the program starts it
    Server::BackEnd first(ServedByBackEnd::Content(), "");
    first.Answer({"POST", "https://backend.test/v1.0/auth/register"});
    const std::string accounts = first.AccountsText();
    EXPECT_NE(accounts.find("refreshTokens"), accounts.npos);
    // Reading the accounts and writing them again gives the same text, so nothing is lost or
    // reordered between two starts.
    EXPECT_EQ(Server::BackEnd(ServedByBackEnd::Content(), accounts).AccountsText(), accounts);
}

TEST(HouseRunners, OnlyGetBetterWithinAWeekAndFollowThePlayer) {
    const auto content = ServedByBackEnd::Content();
    const Server::HouseRunners house(*content);
    const DateTime monday = *DateTime::From(2026, 6, 1);
    const auto best = [&](const auto& runner, int hours, std::int64_t level) {
        return Server::HouseRunners::Between(runner, monday, monday.AddHours(hours),
                                             [level](DateTime) { return level; })
            .best;
    };
    ASSERT_EQ(house.All().size(), 8u);
    for (const auto& runner : house.All()) {
        // These are 28 steps of six hours up to hour 168; the first compares hour 6 with an empty
        // span.
        for (int hours = 6; hours <= 7 * 24; hours += 6)
            EXPECT_GE(best(runner, hours, 10'000), best(runner, hours - 6, 10'000)) << runner.id;
        EXPECT_GT(best(runner, 7 * 24, 20'000), best(runner, 7 * 24, 10'000));
        // The pace caps him: at level 10000, a pace of 0.9 would allow at most 9000 in the whole
        // week.
        EXPECT_LE(static_cast<double>(best(runner, 7 * 24, 10'000)), 10'000 * runner.pace);
    }
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
