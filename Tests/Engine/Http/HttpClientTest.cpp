/*
 * Sends requests through HttpClient to a LocalPort or to functions set up in HttpHosts, and
 * compares how they end. Outcome waits for a task and turns its response or exception into a short
 * text, so each case is one comparison. The host rules are static and outlast a single client, so
 * the fixture clears them after each test.
 */
#include "Engine/Http/HttpClient.h"

#include "Engine/Application.h"
#include "Engine/Http/HttpHosts.h"
#include "Engine/Platform/Format.h"
#include "Tests/Engine/Http/LocalPort.h"
#include "Tests/ErrorLog.h"
#include "Tests/Finish.h"

namespace Engine {
namespace {

struct HttpClientTest : testing::Test {
    ~HttpClientTest() override { HttpHosts::Forget(); }

    /// How it ended: a status and its reason, or the kind of failure.
    std::string Outcome(Task<HttpResponse> task) {
        try {
            const HttpResponse response = Finish(std::move(task), 0.05f);
            return std::to_string(response.status) + " " + response.reason;
        } catch (const HttpException& failure) {
            return Format("{0}", failure.Why());
        } catch (const CancelledException&) {
            return "cancelled";
        } catch (const InvalidOperationException&) {
            return "invalid";
        } catch (const FormatException&) {
            return "malformed";
        }
    }
    std::string Outcome(std::string url) { return Outcome(client.Send({.url = std::move(url)})); }

    ErrorLog errors;
    World world;
    // The tests sit close to both limits: answers of 3900 and 4100 ms around the 4000, and bodies
    // of 2097152 bytes and one more around the largest.
    HttpClient client{{.milliseconds = 4000.0, .usesProxy = false, .largestBody = 2 << 20}};
};

TEST_F(HttpClientTest, RequestsReachARealPortAsTheyWereMeant) {
    std::vector<HttpRequest> got;
    std::mutex mutex;
    const LocalPort port([&](const HttpRequest& request) -> std::string {
        // LocalPort answers each connection on a thread of its own, so two requests can arrive
        // here at once.
        const std::scoped_lock lock(mutex);
        got.push_back(request);
        // A query stays on: "/first?a=b" matches none of the cases below and gets the echo at the
        // end.
        const std::string path = request.url.substr(request.url.rfind('/'));
        if (path == "/never")
            return "";
        // Promises 100 bytes and sends 4, after which LocalPort closes the connection.
        if (path == "/cut")
            return "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf";
        // The target /plain has no case of its own, so whoever follows gets the echo, "200 Fine".
        if (path == "/moved")
            return "HTTP/1.1 302 Elsewhere\r\nLocation: /plain\r\nContent-Length: 0\r\n\r\n";
        if (path == "/long")
            return LocalPort::Text({200, "OK", {}, std::string((2 << 20) + 1, 'x')});
        if (path == "/bare")
            return "HTTP/1.1 409\r\nContent-Length: 0\r\n\r\n";
        // The two names differ only in case. Find ignores case and gives the first, "red".
        return LocalPort::Text({200, "Fine", {{"Color", "red"}, {"color", "blue"}}, request.body});
    });
    HttpHosts::Redirect("backend.test", port.Address());
    client.DefaultHeaders().Add("Client-Version", "1.2");

    const std::string large(2 << 20, 'x');
    // Both requests are started before either is waited for. The body is exactly as large as the
    // client allows, and its echo must come back whole.
    auto first = client.Send({"POST", "http://backend.test/first?a=b", {{"Content-Type", "text/plain"}}, large});
    // The capital letter checks that a redirect finds its host whatever the case.
    auto second = client.Send({"POST", "http://Backend.test/second"});
    const HttpResponse answer = Finish(std::move(first));
    Finish(std::move(second));

    EXPECT_EQ(answer.body, large);
    EXPECT_EQ(answer.reason, "Fine");
    EXPECT_EQ(*answer.headers.Find("COLOR"), "red");
    EXPECT_EQ(answer.headers.Find("Shape"), nullptr);
    // Either request may arrive first. Sorting by URL puts /first before /second, and as both are
    // finished, the list can be read without the lock.
    std::ranges::sort(got, {}, &HttpRequest::url);
    EXPECT_EQ(got[0].url, port.Address() + "/first?a=b");
    EXPECT_EQ(*got[0].headers.Find("Client-Version"), "1.2");
    EXPECT_EQ(*got[0].headers.Find("Content-Type"), "text/plain");
    // With this header a client may hold back a large body until an interim answer comes, and
    // LocalPort sends none.
    EXPECT_EQ(got[0].headers.Find("Expect"), nullptr);
    EXPECT_EQ(got[1].method, "POST");
    EXPECT_EQ(got[1].headers.Find("Content-Type"), nullptr);

    // A request that names no method is led on to /plain, while a POST gets the 302 itself and its
    // body goes nowhere else.
    EXPECT_EQ(Outcome("http://backend.test/moved"), "200 Fine");
    EXPECT_EQ(Outcome(client.Send({"POST", "http://backend.test/moved", {}, "a secret"})), "302 Elsewhere");
    EXPECT_EQ(Outcome("http://backend.test/long"), "Other");
    // The status line has no reason, so the client supplies the usual one for 409.
    EXPECT_EQ(Outcome("http://backend.test/bare"), "409 Conflict");
    EXPECT_EQ(Outcome("http://backend.test/cut"), "Other");
    // The request's own 50 ms replace the client's 4000. Running out of time ends like a
    // cancellation, not like an HttpException.
    EXPECT_EQ(Outcome(client.Send({.url = "http://backend.test/never", .milliseconds = 50.0})), "cancelled");
}

TEST_F(HttpClientTest, FailuresAreToldApart) {
    HttpHosts::Redirect("closed.test", "http://127.0.0.1:1");
    // Too long for a name, so nobody outside is asked for it.
    HttpHosts::Redirect("nameless.test", "http://" + std::string(70, 'a'));
    HttpHosts::Lead("broken.test", [](const HttpRequest&) -> HttpResponse {
        throw HttpException(HttpException::Kind::Other, "closed");
    });
    HttpHosts::Lead("slow.test", [](const HttpRequest& request) -> HttpResponse {
        // The time is only stated, not spent: the client compares it with its limit of 4000.
        return {.status = 200, .reason = "OK", .milliseconds = request.url.ends_with("late") ? 4100.0 : 3900.0};
    });

    EXPECT_EQ(Outcome("http://closed.test/"), "ConnectFailure");
    // The redirect leads to a label of 70 characters, and DNS allows 63.
    EXPECT_EQ(Outcome("http://nameless.test/"), "NameResolutionFailure");
    // A host with neither redirect nor function fails to connect; it does not count as an unknown
    // name.
    EXPECT_EQ(Outcome("http://unknown.test/"), "ConnectFailure");
    EXPECT_EQ(Outcome("http://broken.test/"), "Other");
    EXPECT_EQ(Outcome("http://slow.test/"), "200 OK");
    EXPECT_EQ(Outcome("http://slow.test/late"), "cancelled");
    EXPECT_EQ(Outcome("/v1.0/friends"), "invalid");
    EXPECT_EQ(Outcome("file:///etc/passwd"), "invalid");
    // Sent as it is, the line break would start a header "C" of its own. The value is refused
    // instead.
    EXPECT_EQ(Outcome(client.Send({.url = "http://slow.test/", .headers = {{"A", "b\r\nC: d"}}})), "malformed");
}

TEST_F(HttpClientTest, WhatIsGivenUpEndsAsCancelled) {
    // The port never answers, so both requests stay open until something here ends them.
    const LocalPort port([](const HttpRequest&) { return ""; });
    HttpHosts::Redirect("backend.test", port.Address());
    CancellationSource source;
    auto patient = std::make_unique<HttpClient>();
    auto cancelled = patient->Send({.url = "http://backend.test/"}, source.Token());
    auto orphaned = patient->Send({.url = "http://backend.test/"});

    source.Cancel();
    EXPECT_EQ(Outcome(std::move(cancelled)), "cancelled");
    // The token belongs to the first request alone. The second ends only when its client is
    // destroyed.
    EXPECT_FALSE(orphaned.IsDone());
    patient.reset();
    EXPECT_EQ(Outcome(std::move(orphaned)), "cancelled");
}

TEST_F(HttpClientTest, AWorkerGoesOnOnTheWorkers) {
    const LocalPort port([](const HttpRequest&) { return LocalPort::Text({200, "OK", {}, "text"}); });
    HttpHosts::Redirect("backend.test", port.Address());
    const auto work = [](HttpClient& sender) -> Task<std::string> {
        co_await ToWorker{};
        const HttpResponse answer = co_await sender.Send({.url = "http://backend.test/"});
        // Awaiting the answer must not move the coroutine off the worker. If it went on on the
        // main thread, the added words would break the comparison.
        co_return answer.body + (Application::IsMainThread() ? " on the main thread" : "");
    };
    EXPECT_EQ(Finish(work(client)), "text");
}

}  // namespace
}  // namespace Engine
