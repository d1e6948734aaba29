/*
 * Lets tests talk to a real back end without a network, by leading requests for its host to an
 * object in memory. A request passes from the HTTP client through the recording lambda and the
 * faults to the back end that is current at that moment. On top of that, the derived class
 * registers a player and hands the game his tokens.
 */
#pragma once

#include "Backend/Requests/AppServices.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Http/HttpHosts.h"
#include "Engine/Json/Json.h"
#include "Engine/Platform/Files.h"
#include "Server/BackEnd.h"
#include "Server/Faults.h"

/// A back end behind the game's HTTP client. It remembers what was asked, and fails when it is told to.
struct BackEndOfATest {
    static constexpr const char* Host = "backend.test";
    static constexpr const char* Address = "https://backend.test";

    static std::shared_ptr<Engine::JsonDict> Content() {
        const auto file = Engine::ContentStore::ShippedFolder() / "server/backend.json";
        return Engine::ReadJson(Engine::Files::ReadText(file)).value.Dict();
    }

    explicit BackEndOfATest(Server::Rules itsRules = {}) : rules(std::move(itsRules)) { Restart(""); }
    // The lambda given to HttpHosts holds this object's address, so it has to go before the object
    // does.
    ~BackEndOfATest() { Engine::HttpHosts::Forget(); }

    // Builds the new back end before anything else changes: if its constructor throws over the
    // accounts, the old one stays in service.
    void Restart(const std::string& accounts) {
        backEnd = std::make_shared<Server::BackEnd>(Content(), accounts, rules);
        Engine::HttpHosts::Lead(Host, [this](const Engine::HttpRequest& request) {
            asked.push_back(request);
            return faults.Answer(request);
        });
    }
    // Compares the end of the URL. Logins go straight to the back end and so aren't in the list.
    int TimesAsked(std::string_view path) const {
        return static_cast<int>(std::ranges::count_if(
            asked, [path](const Engine::HttpRequest& request) { return request.url.ends_with(path); }));
    }

    Server::Rules rules;
    std::shared_ptr<Server::BackEnd> backEnd;
    // Looks up backEnd at each request, so Restart can exchange it without touching the faults.
    Server::Faults faults{[this](const Engine::HttpRequest& request) { return backEnd->Answer(request); }};
    std::vector<Engine::HttpRequest> asked;
};

/// Somebody is registered there, and the game can use all services in his name.
class ServedByBackEnd : public BackEndOfATest, private QARVO::Dunrail::Meta::IIdentityTokens {
    using Token = QARVO::Auth::Meta::AuthIdentityToken;

public:
    ServedByBackEnd() {
        auto& services = QARVO::Dunrail::Meta::AppServices::Instance();
        services.Initialize(std::make_shared<Engine::HttpClient>());
        services.SetupEndpoint(Address);
        services.Tokens = this;
        LogIn();
    }

    // The first call registers, later ones trade in the refresh token. Each answer replaces both
    // tokens, so the next refresh uses the newest.
    void LogIn() {
        const std::string what = _refreshToken.empty() ? "register" : "refresh";
        const std::string body = _refreshToken.empty() ? "" : "{\"refreshToken\":\"" + _refreshToken + "\"}";
        const auto answer = backEnd->Answer({"POST", std::string(Address) + "/v1.0/auth/" + what, {}, body});
        const auto state = Engine::ReadJson(answer.body).value.Dict();
        _token.Token = state->GetString("idToken");
        _refreshToken = *state->GetString("refreshToken");
    }

private:
    Engine::Task<Token> ProvideIdentityToken(Engine::CancellationToken) override { co_return _token; }
    Engine::Task<void> RefreshIdentityToken(Engine::CancellationToken) override {
        LogIn();
        co_return;
    }

    Token _token;
    std::string _refreshToken;
};
