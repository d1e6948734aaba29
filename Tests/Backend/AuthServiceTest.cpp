/*
 * Tests how the auth service keeps user and tokens in step when answers come late or out of order,
 * and how identities are stored and taken over from earlier places. SlowBackend notes each call
 * and leaves it open; a test then accepts or refuses it by its index and finishes the task it
 * kept. Stepping the world lets waiting tasks go on, and the chosen clock decides when a token is
 * old. The storage tests do without the service and work on files and the secure store directly.
 */
#include "Backend/Accounts/AuthService.h"

#include "Backend/Accounts/AuthErrors.h"
#include "Backend/Accounts/IdentityStorage.h"
#include "Backend/Accounts/LegacyAuthMigrationStorage.h"
#include "Engine/Completion.h"
#include "Engine/Platform/SecureStore.h"
#include "Tests/Finish.h"
#include "Tests/TestWorld.h"

#include <sys/stat.h>

namespace QARVO::Auth::Meta {
namespace {

/// Answers when the test wants it, in any order.
struct SlowBackend final : IAuthBackend {
    struct Call {
        std::string what;
        // Shared, so that the completion stays where it is when calls grows and moves its elements
        // while somebody still waits on it.
        std::shared_ptr<Engine::Completion<AuthAnswer>> answer = std::make_shared<Engine::Completion<AuthAnswer>>();
    };
    Answer Begin(std::string what) {
        calls.push_back({std::move(what)});
        return calls.back().answer->Wait();
    }
    Answer Register(Cancellation) override { return Begin("register"); }
    // The token goes into the note, so that a test can tell which refresh token the service sent.
    Answer Refresh(AuthRefreshToken token, Cancellation) override { return Begin("refresh " + *token.Token); }
    Answer Login(AuthProviderCredentials, Cancellation) override { return Begin("login"); }
    Answer Connect(AuthIdentityToken, AuthProviderCredentials, Cancellation) override { return Begin("connect"); }
    Answer Disconnect(AuthIdentityToken, AuthProvider, Cancellation) override { return Begin("disconnect"); }

    // Calls are counted from 0 in the order in which they began, and at() throws for one that has
    // not begun. The identity token ends one hour after the current time of the chosen clock.
    void Accept(std::size_t call, const std::string& user, const std::string& refresh, const std::string& identity) {
        calls.at(call).answer->Settle({{user, {}}, {refresh}, {identity, Engine::DateTime::UtcNow().AddHours(1)}});
    }
    void Refuse(std::size_t call) {
        calls.at(call).answer->Fail(std::make_exception_ptr(InvalidRefreshTokenException("no")));
    }
    std::vector<Call> calls;
};

struct AuthServiceTest : testing::Test {
    AuthServiceTest() {
        // There is a refresh token but no identity token, so the first request for one has to go
        // to the back end.
        Engine::SecureStore::Set("test", R"({"user":{"id":"u1"},"refreshToken":{"token":"r1"}})");
        Finish(service->Load());
    }
    std::shared_ptr<DefaultAuthService> NewService() {
        return std::make_shared<DefaultAuthService>(
            Core::Logging::Log::Null, std::make_shared<AuthPersistentStorage>(Core::Logging::Log::Null, "test"),
            backend, Engine::TimeSpan());
    }
    // Lets tasks whose answer has come run on before the test does its next step.
    void Frames() {
        for (int frame = 0; frame < 5; ++frame)
            world.Step(0.01f);
    }
    // Something must be stored, since the result is dereferenced unasked; after a Delete the store
    // is queried directly instead.
    static std::string Stored() { return *Engine::SecureStore::Get("test"); }

    Engine::ChosenClock clock{*Engine::DateTime::From(2026, 6, 1, 0, 0, 0, Engine::DateTimeKind::Utc)};
    Dunrail::TestWorld world;
    std::shared_ptr<SlowBackend> backend = std::make_shared<SlowBackend>();
    // Must stay below backend: members are made in the order of their declaration, and
    // NewService() hands backend on.
    std::shared_ptr<DefaultAuthService> service = NewService();
};

TEST_F(AuthServiceTest, ATokenIsRefreshedOnceItIsWellPastItsTime) {
    auto first = service->ProvideIdentityToken();
    backend->Accept(0, "u1", "r1", "i1");
    EXPECT_EQ(Finish(std::move(first)).Token, "i1");
    EXPECT_NE(Stored().find("i1"), std::string::npos);

    // The token was given 3600 seconds. At 3605 it is still handed out without a call; at 3611 a
    // refresh begins. The tolerance past its end thus lies between 5 and 11 seconds.
    clock.Advance(Engine::TimeSpan::Seconds(3605));
    EXPECT_EQ(Finish(service->ProvideIdentityToken()).Token, "i1");
    EXPECT_EQ(backend->calls.size(), 1u);
    clock.Advance(Engine::TimeSpan::Seconds(6));
    auto second = service->ProvideIdentityToken();
    EXPECT_EQ(backend->calls.size(), 2u);
    backend->Accept(1, "u1", "r1", "i2");
    EXPECT_EQ(Finish(std::move(second)).Token, "i2");
}

TEST_F(AuthServiceTest, ARefusalOfAnOldTokenSignsNobodyOut) {
    // Both calls leave with r1, the token loaded from the store.
    auto quick = service->RefreshIdentityToken(), slow = service->RefreshIdentityToken();
    backend->Accept(0, "u1", "r2", "i2");
    // The first answer must have replaced r1 by r2 before the refusal arrives. The refusal then
    // concerns a token that is no longer current, so the slow caller gets i2 instead of an
    // exception.
    Frames();
    backend->Refuse(1);
    EXPECT_EQ(Finish(std::move(slow)).Token, "i2");
    EXPECT_EQ(service->User().ID, "u1");

    // This time the refused token is the current one, so the caller gets the exception and the
    // state falls back to None, while the store keeps its entry.
    auto refused = service->RefreshIdentityToken();
    EXPECT_EQ(backend->calls[2].what, "refresh r2");
    backend->Refuse(2);
    EXPECT_THROW(Finish(std::move(refused)), InvalidRefreshTokenException);
    EXPECT_EQ(service->State(), AuthState::None);
    EXPECT_NE(Stored().find("r2"), std::string::npos);  // the back end may take it again tomorrow
}

TEST_F(AuthServiceTest, AnswersAboutSomebodyWhoIsGoneChangeNothing) {
    // Begun for u1, who is unloaded before the answer comes. That answer must neither bring him
    // back nor disturb the login of u2 that is under way; whoever waits for it gets an exception.
    auto refresh = service->RefreshIdentityToken();
    Finish(service->Unload());
    auto login = service->LoginWithProvider(AuthProviderCredentials::ForFacebook("proof"));
    backend->Accept(0, "u1", "r2", "i2");
    Frames();
    backend->Accept(1, "u2", "other", "i3");
    Finish(std::move(login));
    EXPECT_THROW(Finish(std::move(refresh)), IdentityNotAvailableException);
    EXPECT_EQ(service->User().ID, "u2");
    EXPECT_NE(Stored().find("other"), std::string::npos);

    auto connect = service->ConnectProvider(AuthProviderCredentials::ForPlay("code"));
    // Gives the connect time to reach the back end as call 2, so that the Delete falls between
    // question and answer.
    Frames();
    Finish(service->Delete());
    backend->Accept(2, "u2", "", "i4");
    EXPECT_THROW(Finish(std::move(connect)), IdentityNotAvailableException);
    // Had the late answer been stored, the deleted user would be back at the next launch.
    EXPECT_FALSE(Engine::SecureStore::Get("test"));
}

TEST_F(AuthServiceTest, ALinkKeepsTheRefreshToken) {
    auto token = service->RefreshIdentityToken();
    backend->Accept(0, "u1", "r2", "i2");
    Finish(std::move(token));
    auto connect = service->ConnectProvider(AuthProviderCredentials::ForPlay("code"));
    Frames();
    // The answer to a connect brings a new identity token and an empty refresh token. Taking over
    // the empty one would leave the user unable to refresh, so r2 has to stay beside i3.
    backend->Accept(1, "u1", "", "i3");
    Finish(std::move(connect));
    EXPECT_NE(Stored().find(R"("refreshToken":{"token":"r2"},"identityToken":{"token":"i3")"), std::string::npos);
}

struct IdentityStorageTest : testing::Test {
    // Builds new storages for each call, so the result comes from what lies on the device and not
    // from an object's memory. The persistent storage has precedence; the legacy one counts when
    // that holds nothing usable.
    AuthStoredIdentity Fetch() {
        AuthMigratingStorage storage(std::make_shared<AuthPersistentStorage>(log, "w"),
                                     std::make_shared<LegacyAuthMigrationStorage>());
        return Finish(storage.FetchIdentity({}));
    }
    void Put(const std::string& path, std::string_view text) {
        const std::string whole = Engine::Folders::Persistent() + "/" + path;
        // The path is joined with a slash above, so rfind always finds one and the part before it
        // is the folder.
        Engine::Files::MakeFolders(whole.substr(0, whole.rfind('/')));
        Engine::Files::WriteText(whole, text);
    }
    Dunrail::TestWorld world;
    const Core::Logging::Log log = Core::Logging::Log::Null;
};

TEST_F(IdentityStorageTest, AnIdentityIsTakenOverFromEarlierInstalls) {
    EXPECT_FALSE(Fetch().IsValid());
    // The oldest form. The token's end is taken from the outer Expiration and not from TimeToLive,
    // and the provider's name becomes lower case.
    Put("Zestra/auth_storage.json", R"({"User":{"id":"old","links":[{"id":"1","type":"Facebook"}]},
        "RefreshToken":{"Data":"r"},"IdentityToken":{"Data":"i","IsValid":true,"TimeToLive":5},"Expiration":"2025-02-10T12:00:00Z"})");
    const AuthStoredIdentity oldest = Fetch();
    EXPECT_EQ(oldest.User, (AuthUser{"old", {{{"facebook", "1"}}}}));
    EXPECT_EQ(oldest.IdentityToken.ExpiresAt, *Engine::DateTime::From(2025, 2, 10, 12));

    // The identity file is newer than the form above and wins over it, though both are there.
    Put("auth/w/identity", R"({"user":{"id":"file"},"refreshToken":{"token":"r"}})");
    EXPECT_EQ(Fetch().User.ID, "file");

    AuthPersistentStorage storage(log, "w");
    Finish(storage.StoreIdentity({{"new", {}}, {"r"}, {}}, {}));
    EXPECT_EQ(Fetch().User.ID, "new");
    // Storing removes the older file, so it cannot come back as the player's identity later.
    EXPECT_FALSE(Engine::Files::Exists(Engine::Folders::Persistent() + "/auth/w/identity"));
    struct stat file{};
    ASSERT_EQ(stat((Engine::Folders::Persistent() + "/secure/w").c_str(), &file), 0);
    // The mask drops the bits for the file type; what remains lets the owner read and write and
    // nobody else do anything.
    EXPECT_EQ(file.st_mode & 0777, 0600u);
}

TEST_F(IdentityStorageTest, WhatCannotBeReadJustNowIsLeftAlone) {
    const std::string file = Engine::Folders::Persistent() + "/secure/w", aside = file + ".aside";
    Finish(AuthPersistentStorage(log, "w").StoreIdentity({{"old", {}}, {"r"}, {}}, {}));
    std::filesystem::rename(file, aside);
    std::filesystem::create_symlink(file, file);  // a way in a circle: nobody can read it, root included
    // One object for the failed read and for the later store, because it has to remember that it
    // could not see what was there.
    AuthPersistentStorage storage(log, "w");
    EXPECT_FALSE(Finish(storage.FetchIdentity({})).IsValid());
    std::filesystem::rename(aside, file);
    // The file is readable again, but this storage did not read it and so must not write over it.
    // A new storage still finds "old".
    Finish(storage.StoreIdentity({{"new", {}}, {"r"}, {}}, {}));
    EXPECT_EQ(Fetch().User.ID, "old");
}

TEST_F(IdentityStorageTest, WhatNobodyCanReadCountsAsNothing) {
    // The legacy file has a token but no user, so falling back to it does not help either and
    // leaves the error expected below.
    Put("Zestra/auth_storage.json", R"({"RefreshToken":{"Data":"r"}})");
    // Unlike a file that cannot be opened, these can be read but make no identity: cut-off text, a
    // user that is null, and a bare null. They give an invalid identity and no exception.
    for (const char* const broken : {"{", R"({"user":null})", "null"}) {
        Engine::SecureStore::Set("w", broken);
        EXPECT_FALSE(Fetch().IsValid()) << broken;
    }
    world.errors.Expect(
        "[LegacyAuthMigrationStorage] Cannot load local storage. There is no user in auth_storage.json");
}

}  // namespace
}  // namespace QARVO::Auth::Meta
