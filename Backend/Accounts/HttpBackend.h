#pragma once

#include "Backend/Accounts/AuthBackend.h"
#include "Engine/Http/HttpClient.h"
#include "Foundation/Logging/Log.h"

namespace QARVO::Auth::Meta {

/// Asks a back end about accounts. Main thread.
class HttpBackend final : public IAuthBackend {
public:
    /// Of the base only scheme and host count.
    HttpBackend(Core::Logging::Log log, std::shared_ptr<Engine::HttpClient> client, std::string base,
                Engine::TimeSpan timeout);

    Answer Register(Cancellation cancellation) override;
    Answer Refresh(AuthRefreshToken refreshToken, Cancellation cancellation) override;
    Answer Login(AuthProviderCredentials credentials, Cancellation cancellation) override;
    Answer Connect(AuthIdentityToken identityToken, AuthProviderCredentials credentials,
                   Cancellation cancellation) override;
    Answer Disconnect(AuthIdentityToken identityToken, AuthProvider provider, Cancellation cancellation) override;

private:
    struct Call {
        std::string what;  // "facebook/connect"
        AuthProvider provider;
        AuthIdentityToken identityToken;
        std::shared_ptr<const Engine::JsonDict> parameters;  // none: no body. Its texts are secrets
        bool bringsRefreshToken;
        void (*refuse)(const Call& call, int status, const std::string& reason);  // throws for those it knows
    };
    Answer Ask(Call call, Cancellation cancellation);

    Core::Logging::Log _log;
    std::shared_ptr<Engine::HttpClient> _client;
    std::string _baseURI;
    Engine::TimeSpan _timeout;
};

}  // namespace QARVO::Auth::Meta
