/*
 * Checks how HttpBackend turns HTTP answers into identities or into exceptions of a fitting type.
 * The fixture leads a.test to a handler that gives the same answer until a test changes it and
 * remembers just the latest request. Call() runs one of five operations and folds its outcome into
 * a string, so that the tables can compare type and message together.
 */
#include "Backend/Accounts/HttpBackend.h"

#include "Backend/Accounts/AuthErrors.h"
#include "Engine/Http/HttpHosts.h"
#include "Engine/Platform/TypeNames.h"
#include "Tests/Finish.h"

#include <gmock/gmock.h>

namespace QARVO::Auth::Meta {
namespace {

struct HttpBackendTest : testing::Test {
    HttpBackendTest() {
        Engine::HttpHosts::Lead("a.test", [this](const Engine::HttpRequest& request) {
            asked = request;
            return answer;
        });
    }
    ~HttpBackendTest() override { Engine::HttpHosts::Forget(); }

    // 0 registers, 1 refreshes, 2 logs in, 3 connects, and other numbers disconnect. The result is
    // empty on success, otherwise the exception's short name and message. The fixed texts "old",
    // "proof" and "bearer" are the secrets that a later test looks for.
    std::string Call(int number) {
        const auto facebook = AuthProviderCredentials::ForFacebook("proof");
        const AuthIdentityToken token{"bearer", {}};
        try {
            Finish(number == 0   ? backend.Register({})
                   : number == 1 ? backend.Refresh({"old"}, {})
                   : number == 2 ? backend.Login(facebook, {})
                   : number == 3 ? backend.Connect(token, facebook, {})
                                 : backend.Disconnect(token, "play", {}));
            return "";
        } catch (const Engine::Exception& failure) {
            // typeid on the reference gives the type that was thrown and not the base class named
            // in the catch.
            return Engine::ShortNameOf(typeid(failure)) + " " + failure.Message();
        }
    }

    Engine::World world;
    // The address has a query on purpose: paths are added behind v1.0, and "?x" must not end up in
    // the middle of them, as the expected messages show.
    HttpBackend backend{Core::Logging::Log::Null, std::make_shared<Engine::HttpClient>(), "https://a.test/v1.0?x",
                        Engine::TimeSpan::Seconds(5)};
    Engine::HttpRequest asked;
    Engine::HttpResponse answer;
};

TEST_F(HttpBackendTest, EachStatusHasItsMeaning) {
    struct Case {
        int call;
        int status;
        const char* error;
    };
    // The same status means different things to different calls: 400 is a bad token for a refresh,
    // bad credentials for a login and an absent link for a disconnect. A status without a meaning
    // of its own, such as 401 for a refresh, becomes InvalidResponseException with method and
    // address.
    const Case cases[] = {
        {0, 400, "InvalidResponseException Failed POST https://a.test/v1.0/auth/register, reason: why"},
        {1, 400, "InvalidRefreshTokenException Invalid refresh token: why"},
        {1, 404, "InvalidUserException User not found: why"},
        {1, 401, "InvalidResponseException Failed POST https://a.test/v1.0/auth/refresh, reason: why"},
        {2, 400, "ProviderCredentialsException Invalid credentials for provider Provider(facebook): why"},
        {2, 404, "InvalidUserException User not found for token: why"},
        {3, 400, "ProviderCredentialsException Invalid credentials for provider Provider(facebook): why"},
        {3, 401, "InvalidIdentityTokenException Invalid or expired identity token: why"},
        {3, 409, "ProviderConflictException Provider account is already linked Provider(facebook): why"},
        {3, 412, "ProviderAlreadyLinkedException User is already linked to provider Provider(facebook): why"},
        {4, 400, "ProviderNotLinkedException User is not linked to provider Provider(play): why"},
        {4, 404, "InvalidResponseException Failed POST https://a.test/v1.0/auth/play/disconnect, reason: why"},
    };
    for (const Case& each : cases) {
        answer = {each.status, "why"};
        EXPECT_EQ(Call(each.call), each.error);
    }
}

TEST_F(HttpBackendTest, NoMessageRepeatsASecret) {  // it would reach the log, and so crash reports
    answer = {400, "bearer, proof and old are refused"};
    // Pairs of a call and a secret that it sends. Connect sends two and is listed twice. The
    // reason text repeats all three, so each message has to be cleared of what its own call sent.
    const std::pair<int, const char*> sent[] = {{1, "old"}, {2, "proof"}, {3, "proof"}, {3, "bearer"}, {4, "bearer"}};
    for (const auto& [call, secret] : sent)
        EXPECT_THAT(Call(call), testing::Not(testing::HasSubstr(secret)));
}

TEST_F(HttpBackendTest, AnAnswerMustHoldWhatTheCallIsFor) {
    // Login must bring a user with an id and both tokens; these cases leave out one after the
    // other. In the last one the text ends after a single character, hence column 2.
    const std::pair<const char*, const char*> cases[] = {
        {"null", "InvalidResponseException No user in backend response"},
        {R"({"user":{"id":""}})", "InvalidResponseException Invalid user in backend response"},
        {R"({"user":{"id":"u"},"idToken":"i"})", "InvalidResponseException Invalid refresh token in response"},
        {R"({"user":{"id":"u"},"refreshToken":"r"})", "InvalidResponseException Invalid identity token in response"},
        {"{", "ParseException line 1, column 2: expected a name in quotes, but the text ends"},
    };
    for (const auto& [body, error] : cases) {
        answer = {200, "", {}, body};
        EXPECT_EQ(Call(2), error);
    }
    // No refresh token this time: login refuses that, but connect and disconnect accept it, since
    // the user already has one.
    answer.body = R"({"user":{"id":"u"},"idToken":"i"})";
    EXPECT_EQ(Call(3), "");
    EXPECT_EQ(asked.body, R"({"token":"proof"})");
    EXPECT_EQ(*asked.headers.Find("Authorization"), "Bearer bearer");
    EXPECT_EQ(Call(4), "");
    // Disconnect names the provider in its path and sends no content, so there is no type to
    // declare.
    EXPECT_EQ(asked.headers.Find("Content-Type"), nullptr);
}

TEST_F(HttpBackendTest, TokensEndByTheClockOfTheirArrival) {
    const Engine::ChosenClock clock(*Engine::DateTime::From(2025, 2, 10, 12, 0, 0, Engine::DateTimeKind::Utc));
    answer = {
        200,
        "",
        {},
        R"({"user":{"id":"u","links":[{"type":"Facebook","id":"1"}]},"idToken":"i","idTokenTtl":3600,"refreshToken":"r"})"};
    const AuthAnswer got = Finish(backend.Register({}));
    // The answer gives a lifetime and no date, so the end is reckoned from the clock here: 12:00
    // and 3600 seconds make 13:00.
    EXPECT_EQ(got.IdentityToken.ExpiresAt, *Engine::DateTime::From(2025, 2, 10, 13));
    EXPECT_TRUE(got.User.HasProvider("facebook"));
}

}  // namespace
}  // namespace QARVO::Auth::Meta
