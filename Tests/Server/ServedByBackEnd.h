#pragma once

#include "Backend/Requests/AppServices.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Http/HttpHosts.h"
#include "Engine/Json/Json.h"
#include "Engine/Platform/Files.h"
#include "Server/BackEnd.h"
#include "Tests/Finish.h"

/// The game's calls go to a back end in this test. It remembers what was asked.
class ServedByBackEnd : private QARVO::Dunrail::Meta::IIdentityTokens {
    using Token = QARVO::Auth::Meta::AuthIdentityToken;

public:
    static constexpr const char* Host = "backend.test";
    static constexpr const char* Address = "https://backend.test";

    static std::shared_ptr<Engine::JsonDict> Content() {
        const auto file = Engine::ContentStore::ShippedFolder() / "server/backend.json";
        return Engine::ReadJson(Engine::Files::ReadText(file)).value.Dict();
    }

    /// Somebody is registered and can use all services.
    explicit ServedByBackEnd(Server::Rules rules = {}) : _rules(std::move(rules)) {
        Restart("");
        auto& services = QARVO::Dunrail::Meta::AppServices::Instance();
        services.Initialize(std::make_shared<Engine::HttpClient>());
        services.SetupEndpoint(Address);
        services.Tokens = this;
        LogIn();
    }
    ~ServedByBackEnd() override { Engine::HttpHosts::Forget(); }

    void Restart(const std::string& accounts) {
        backEnd = std::make_shared<Server::BackEnd>(Content(), accounts, _rules);
        Engine::HttpHosts::Lead(Host, [this](const Engine::HttpRequest& request) {
            asked.push_back(request);
            return backEnd->Answer(request);
        });
    }
    void LogIn() {
        const std::string what = _refreshToken.empty() ? "register" : "refresh";
        const auto answer =
            backEnd->Answer({"POST",
                             std::string(Address) + "/v1.0/auth/" + what,
                             {},
                             _refreshToken.empty() ? "" : "{\"refreshToken\":\"" + _refreshToken + "\"}"});
        const auto state = Engine::ReadJson(answer.body).value.Dict();
        _token.Token = state->GetString("idToken");
        _refreshToken = *state->GetString("refreshToken");
    }

    std::shared_ptr<Server::BackEnd> backEnd;
    std::vector<Engine::HttpRequest> asked;

private:
    Engine::Task<Token> ProvideIdentityToken(Engine::CancellationToken) override { co_return _token; }
    Engine::Task<void> RefreshIdentityToken(Engine::CancellationToken) override {
        LogIn();
        co_return;
    }

    Server::Rules _rules;
    Token _token;
    std::string _refreshToken;
};
