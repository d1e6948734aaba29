/*
 * Drives the client side of the back end's services against a scripted host instead of a network.
 * The fixture leads backend.test to a handler that records requests in asked and hands out answers
 * from front to back. A test fills that queue, finishes a service call and then checks the
 * returned record or the recorded requests. The services object is reached through Instance() and
 * not owned by the fixture, so client, endpoint and token source are set anew before each fixture
 * test.
 */
#include "Backend/Requests/AppServices.h"

#include "Backend/Accounts/BackEndProfileCloud.h"
#include "Backend/Requests/Groups.h"
#include "Backend/Requests/Mail.h"
#include "Engine/Http/HttpHosts.h"
#include "Tests/Finish.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail::Meta {
namespace {

// Each refresh appends a "+", so the token's text tells how many refreshes came before a request:
// "t" at first, "t+" after one.
struct TokensOfATest final : IIdentityTokens {
    Engine::Task<Auth::Meta::AuthIdentityToken> ProvideIdentityToken(Engine::CancellationToken) override {
        co_return Auth::Meta::AuthIdentityToken{token, {}};
    }
    Engine::Task<void> RefreshIdentityToken(Engine::CancellationToken) override {
        ++refreshes;
        token += "+";
        co_return;
    }
    std::string token = "t";
    int refreshes = 0;
};

struct AppServicesTest : testing::Test {
    AppServicesTest() {
        Engine::HttpHosts::Lead("backend.test", [this](const Engine::HttpRequest& request) {
            asked.push_back(request);
            // With nothing queued the host throws instead of answering, which is how a test gets a
            // connection that breaks off.
            if (answers.empty())
                throw Engine::HttpException(Engine::HttpException::Kind::Other, "closed");
            // Copied, not referenced: erase moves the later answers down or ends the element, and
            // a reference would no longer show this one.
            const Engine::HttpResponse answer = answers.front();
            answers.erase(answers.begin());
            return answer;
        });
        services.Initialize(std::make_shared<Engine::HttpClient>());
        services.SetupEndpoint("https://backend.test");
        // Set for each test, because one test below puts a null here.
        services.Tokens = &tokens;
    }
    // The handler holds a pointer to this fixture. A destructor's body runs before the members go,
    // so asked and answers still exist while the host is being forgotten.
    ~AppServicesTest() override { Engine::HttpHosts::Forget(); }

    TestWorld world;
    AppServices& services = AppServices::Instance();
    TokensOfATest tokens;
    // In order of arrival. Requests that end in the handler's exception are in here too, since
    // they are recorded before the queue is looked at.
    std::vector<Engine::HttpRequest> asked;
    std::vector<Engine::HttpResponse> answers;
};

// A caller gets a record in all these cases and has no exception to catch. Success follows the
// status alone: a 200 with HTML in it still counts as success, and only the log tells that it
// could not be parsed.
TEST_F(AppServicesTest, EveryOutcomeIsARecord) {
    struct Case {
        Engine::HttpResponse answer;
        bool isSuccess;
        std::string error;
        // Absent for an empty body. The text "null" is a body like others and is kept as it came.
        std::optional<std::string> raw;
        const char* logged;
    };
    // The error text is taken from the body at 200 and 404 but left empty at 500, while the raw
    // text is kept for all three. "<html>" has 6 characters and fails at its first, hence index 0
    // / 6. In the last case the JSON is well formed, but total is text where a number belongs.
    const Case cases[] = {
        {{200, "OK", {}, R"({"error":"e","total":3,"more":[]})"},
         true,
         "e",
         R"({"error":"e","total":3,"more":[]})",
         nullptr},
        {{404, "", {}, R"({"error":"e"})"}, false, "e", R"({"error":"e"})", nullptr},
        {{500, "", {}, R"({"error":"e"})"}, false, "", R"({"error":"e"})", nullptr},
        {{200, "", {}, ""}, true, "", std::nullopt, nullptr},
        {{200, "", {}, "null"}, true, "", "null", nullptr},
        {{200, "", {}, "<html>"},
         true,
         "",
         "<html>",
         "Failed to parse Json Response\nFailed to parse Json at index 0 / 6 "},
        {{200, "", {}, R"({"total":"x"})"}, true, "", R"({"total":"x"})", "Failed to parse Json Response\n"},
    };
    for (const Case& each : cases) {
        answers = {each.answer};
        const auto response = Finish(services.Friends.GetFriends());
        SCOPED_TRACE(each.answer.body);
        EXPECT_EQ(response->IsSuccess, each.isSuccess);
        EXPECT_EQ(static_cast<int>(response->StatusCode), each.answer.status);
        EXPECT_EQ(response->error, each.error);
        EXPECT_EQ(response->RawResponse, each.raw);
        EXPECT_TRUE(response->Headers);
        if (each.logged)
            world.errors.Expect(each.logged);
    }

    tokens.token = "a secret";  // messages reach the log, and so crash reports
    // The answer repeats the token that was sent. The record shows dots in its place, so "No to a
    // secret" becomes "No to ...".
    answers = {{400, "", {}, R"({"error":"No to a secret"})"}};
    EXPECT_EQ(Finish(services.Friends.GetFriends())->error, "No to ...");

    // The queue is used up by now, so the handler throws. That becomes BadGateway without headers
    // and with an empty raw text, whereas an answered call with an empty body has no raw text at
    // all.
    const auto unanswered = Finish(services.Friends.GetFriends());
    EXPECT_EQ(unanswered->StatusCode, HttpStatusCode::BadGateway);
    EXPECT_EQ(unanswered->RawResponse, "");
    EXPECT_FALSE(unanswered->Headers);
    world.errors.Expect("Failed\nclosed");
}

/// Whoever takes "I don't know" for "none" replaces years of progress.
TEST_F(AppServicesTest, OnlyAClearAnswerSaysThatThereIsNoCloudCopy) {
    // The flag says whether the answer settles the question, not whether a profile exists. A 404
    // with its error text settles it, and so does a 200 with a profile and a numeric version. A
    // notice, a cut-off or empty body, a version that is text or null, and a 500 leave it open,
    // even though that 500 carries an empty profile.
    const std::pair<Engine::HttpResponse, bool> cases[] = {
        {{404, "", {}, R"({"error":"No profile"})"}, true},
        {{200, "", {}, R"({"profile":"","version":2})"}, true},
        {{200, "", {}, R"({"profile":"something","version":2})"}, true},
        {{200, "", {}, R"({"notice":"We are back at noon"})"}, false},
        {{200, "", {}, R"({"profile":"cut o)"}, false},
        {{200, "", {}, R"({"profile":"something","version":"two"})"}, false},
        {{200, "", {}, R"({"profile":"something","version":null})"}, false},
        {{200, "", {}, ""}, false},
        {{500, "", {}, R"({"profile":""})"}, false},
    };
    for (const auto& [answer, isClear] : cases) {
        answers = {answer};
        EXPECT_EQ(Finish(BackEndProfileCloud().GetProfile()).WasAnswered, isClear) << answer.status << answer.body;
    }
    world.errors.Expect("Failed to parse Json Response");
}

// A 401 leads to one refresh and one repeat; a second 401 in a row goes back to the caller, so a
// token that stays refused cannot cause a loop. The first call uses up 401 and 200, the second 401
// and 401: four requests and two refreshes.
TEST_F(AppServicesTest, ARefusedTokenIsRefreshedOnce) {
    answers = {{401}, {200}, {401}, {401}};

    EXPECT_TRUE(Finish(services.Profile.GetProfile())->IsSuccess);
    EXPECT_EQ(tokens.refreshes, 1);
    EXPECT_EQ(Finish(services.Profile.GetProfile())->StatusCode, HttpStatusCode::Unauthorized);
    EXPECT_EQ(tokens.refreshes, 2);
    ASSERT_EQ(asked.size(), 4u);
    EXPECT_EQ(*asked[0].headers.Find("Authorization"), "Bearer t");
    EXPECT_EQ(*asked[1].headers.Find("Authorization"), "Bearer t+");
}

// An empty token and an absent token source both end in ServiceUnavailable, a status made on the
// client, for the host is not asked.
TEST_F(AppServicesTest, NothingIsSentWithoutAnIdentity) {
    tokens.token = "";
    auto call = services.MailBox.GetMail({});
    // Looked at before anything else runs: without a usable token the call is already done when it
    // returns.
    EXPECT_TRUE(call.IsDone());
    EXPECT_EQ(call.Result()->StatusCode, HttpStatusCode::ServiceUnavailable);

    services.Tokens = nullptr;
    EXPECT_EQ(Finish(services.Profile.GetProfile())->StatusCode, HttpStatusCode::ServiceUnavailable);
    EXPECT_TRUE(asked.empty());
}

TEST_F(AppServicesTest, RequestsHaveTheFormThatTheBackEndKnows) {
    PostMetricsRequest metrics;
    metrics.AddMetric(Metric::Highscore, 1);
    metrics.AddMetric(Metric::NumOfRuns, 7);
    // The second Highscore takes the place of the first, so the body shows one entry and no sum.
    // Five billion does not fit into 32 bits, so the value must not be narrowed on its way into
    // the text.
    metrics.AddMetric(Metric::Highscore, 5'000'000'000);
    SubmitChallengeScoresRequest scores;
    scores.Scores.emplace_back().TournamentId = "cz";
    // The score travels as metadata, under the key "score" and as the text "12".
    scores.Scores[0].SetScore(12);
    // One bare 200 for each of the eight calls below. With fewer, the last calls would run into
    // the handler's exception.
    answers.assign(8, {200});

    Finish(services.Friends.BefriendPlayers("facebook"));
    Finish(services.Friends.LinkToFriends("1001", "play"));
    Finish(services.Friends.PostMetrics(metrics));
    // The slash and the question mark must be escaped as %2F and %3F, or they would split the path
    // and start a query.
    Finish(services.Challenges.GetChallengeGroup("daily_a/b?"));
    Finish(services.Challenges.CreateChallengeGroup({30, {}, "c", "m"}));
    Finish(services.Challenges.SubmitNewHighScores(scores));
    Finish(services.TopRun.CreateTournamentGroup({"cz", "hash"}));
    Finish(services.PromoCodes.RedeemPromoCode("A\"B"));

    // Whole texts are compared, so the order of the JSON fields counts as well. The GET line ends
    // in a space because its body is empty.
    const char* const expected[] = {
        R"(POST /v1.0/friends/social/befriend {"ids":[],"provider":1})",
        R"(POST /v1.0/friends/social/link {"provider":2,"id":"1001"})",
        R"(POST /v1.0/metrics {"metrics":{"0":{"id":0,"value":5000000000},"1":{"id":1,"value":7}}})",
        R"(GET /v1.0/challenge/daily_a%2Fb%3F/group )",
        R"(POST /v1.0/challenge/group {"matchmakingStartValue":30,"challengeID":"c","matchmakingId":"m"})",
        R"(POST /v1.0/challenge/score {"scores":[{"socialIds":[],"metadata":[{"key":"score","value":"12"}],"tournamentId":"cz","matchmakingValue":0}]})",
        R"(POST /v2.0/tournament/group {"tournamentId":"cz","gamedataHash":"hash"})",
        R"(POST /v1.0/promocode/redeem {"code":"A\"B","platform":1})",
    };
    ASSERT_EQ(asked.size(), std::size(expected));
    for (std::size_t i = 0; i < asked.size(); ++i) {
        EXPECT_EQ(asked[i].method + asked[i].url.replace(0, 20, " ") + " " + asked[i].body, expected[i]);
        EXPECT_EQ(asked[i].headers.Find("Content-Type") != nullptr, asked[i].method == "POST");
        EXPECT_TRUE(asked[i].headers.Find("Client-Version"));
    }
}

TEST_F(AppServicesTest, MailsComeWithTheirLinksAndPictures) {
    answers = {{200, "", {}, R"({"mail":[{"id":"m","sent":"2025-02-10T09:00:00Z","body":
        "Hi <link=https://a.test>More</link> <img src=https://b.test/c.png width=64 height=32></img>!",
        "attachments":[{"type":"Currency","id":"Coins","value":100}]}]})"}};
    // Copied, because the response that holds the mailbox is a temporary of this statement.
    const Mail mail = *Finish(services.MailBox.GetMail({}))->Mailbox.at(0);

    // Link and image are cut out with nothing put in their place, so the spaces before and after
    // the link now stand side by side.
    EXPECT_EQ(mail.Body, "Hi  !");
    EXPECT_EQ(mail.Link + " " + mail.LinkLabel, "https://a.test More");
    EXPECT_EQ(mail.ImageReferences.at(0).URL, "https://b.test/c.png");
    EXPECT_EQ(mail.ImageReferences.at(0).Height, 32);
    EXPECT_EQ(mail.Attachments.at(0), (Data::RewardItemData{Data::RewardType::Currency, "Coins", 100}));
    EXPECT_FALSE(mail.IsRead());

    // A width that is no number spoils the whole tag: it stays in the text as it was and adds no
    // image reference.
    Mail unclear;
    unclear.Body = "<img src=https://b.test/c.png width=wide height=32></img>";
    unclear.Process();
    EXPECT_EQ(unclear.Body, "<img src=https://b.test/c.png width=wide height=32></img>");
    EXPECT_FALSE(unclear.HasImageReferences());
}

TEST_F(AppServicesTest, PublishedGameDataIsListedWithoutAToken) {
    GameDataService service;
    service.Setup(Core::Logging::Log::Null, std::make_shared<Engine::HttpClient>());
    service.Setup("https://backend.test");
    // The second entry has neither version nor branch and is listed all the same.
    answers = {{200, "", {}, R"([{"reference":"a","version":"1.2","branch":"live"},{"reference":"b"}])"}};
    const auto references = Finish(service.GetLatestGamedataReferences())->ReferenceCollection;

    ASSERT_EQ(references.size(), 2u);
    EXPECT_EQ(references[0].reference + references[0].version + references[0].branch, "a1.2live");
    EXPECT_EQ(asked.at(0).url, "https://backend.test/v1.0/dunrail/latest.json");
    EXPECT_FALSE(asked[0].headers.Find("Authorization"));
}

// 301 ids in slices of at most 150 give 150, 150 and 1: the last slice takes the remainder, and no
// id is dropped.
TEST(FriendMetrics, AreAskedForInSlices) {
    const std::vector<std::string> uids(301, "u");
    std::vector<std::size_t> sizes;
    for (const auto& request : GetFriendMetricsRequest::GenerateRequests(uids, 150))
        sizes.push_back(request.uids.size());
    EXPECT_EQ(sizes, (std::vector<std::size_t>{150, 150, 1}));
}

}  // namespace
}  // namespace QARVO::Dunrail::Meta
