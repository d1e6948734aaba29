/*
 * Checks what a caller of HttpRequester learns when a request is answered, comes too late, breaks
 * off or finds no host, and how waiting requests take turns. The fixture answers for a.test in
 * place of the network and notes each URL that reaches it. Outcome drives a request to its end and
 * makes one line of text of it, either the status or the kind of failure with its message.
 */
#include "Backend/Requests/HttpRequester.h"

#include "Engine/Http/HttpHosts.h"
#include "Engine/Platform/TypeNames.h"
#include "Tests/Finish.h"

#include <gtest/gtest.h>

namespace QARVO::HTTP {
namespace {

struct HttpRequesterTest : testing::Test {
    HttpRequesterTest() {
        Engine::HttpHosts::Lead("a.test", [this](const Engine::HttpRequest& request) -> Engine::HttpResponse {
            asked.push_back(request.url);
            if (request.url.ends_with("/closed"))
                throw Engine::HttpException(Engine::HttpException::Kind::Other, "closed");
            // The 5001 milliseconds are only claimed, not waited for, so the test of the timeout
            // stays quick.
            return {.status = 503, .reason = "", .milliseconds = request.url.ends_with("/late") ? 5001.0 : 20.0};
        });
    }
    // The handler holds a pointer to this fixture, so it must not stay behind when the fixture
    // goes.
    ~HttpRequesterTest() override { Engine::HttpHosts::Forget(); }

    std::string Outcome(Engine::Task<Engine::HttpResponse> task) {
        try {
            return std::to_string(Finish(std::move(task), 0.05f).status);
        } catch (const Engine::Exception& failure) {
            return Engine::ShortNameOf(typeid(failure)) + " " + failure.Message();
        }
    }

    Engine::World world;
    std::vector<std::string> asked;
};

TEST_F(HttpRequesterTest, TellsApartWhyNoAnswerCame) {
    HttpRequester requester(std::nullopt, nullptr);
    // A 503 is still an answer: it comes back as a response and not as an exception.
    EXPECT_EQ(Outcome(requester.Request({"GET", "http://a.test/?secret"})), "503");
    EXPECT_EQ(Outcome(requester.Request({"GET", "http://a.test/late"})),
              "TimeoutException Failed: GET http://a.test/late");
    EXPECT_EQ(Outcome(requester.Request({"GET", "http://a.test/closed"})),
              "NetworkException Failed: GET http://a.test/closed");
    // The last field is what the message shows in place of the URL, so the path "/secret" does not
    // turn up in it.
    EXPECT_EQ(Outcome(requester.Request({"GET", "http://b.test/secret", {}, "", "http://b.test/..."})),
              "OfflineException Failed: GET http://b.test/..., status: ConnectFailure, message: Nobody "
              "answers for b.test");
}

TEST_F(HttpRequesterTest, SendsAFewAtATime) {
    HttpRequester requester(std::nullopt, nullptr, {.Concurrency = 1});
    Engine::CancellationSource source;
    auto first = requester.Request({"GET", "http://a.test/1"});
    auto second = requester.Request({"GET", "http://a.test/2"}, source.Token());
    auto third = requester.Request({"GET", "http://a.test/3"});
    // With room for one request, the second is still waiting here. It ends as a timeout and a.test
    // never hears of it, which is why asked holds only /1 and /3.
    source.Cancel();
    EXPECT_EQ(Outcome(std::move(second)), "TimeoutException Failed: GET http://a.test/2");
    EXPECT_EQ(Outcome(std::move(third)), "503");
    EXPECT_EQ(Outcome(std::move(first)), "503");
    EXPECT_EQ(asked, (std::vector<std::string>{"http://a.test/1", "http://a.test/3"}));

    EXPECT_THROW(HttpRequester(std::nullopt, nullptr, {.Timeout = {0}}), Engine::RangeException);
    EXPECT_THROW(HttpRequester(std::nullopt, nullptr, {.Concurrency = 0}), Engine::RangeException);
}

}  // namespace
}  // namespace QARVO::HTTP
