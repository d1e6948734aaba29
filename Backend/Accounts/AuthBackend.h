#pragma once

#include "Backend/Accounts/AuthRecords.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Task.h"

namespace QARVO::Auth::Meta {

/// A user, and the tokens that came with him. A link or its end brings no refresh token: the held one stays.
struct AuthAnswer {
    AuthUser User;
    AuthRefreshToken RefreshToken;
    AuthIdentityToken IdentityToken;
};

/// What the back end does about accounts.
struct IAuthBackend {
    using Answer = Engine::Task<AuthAnswer>;
    using Cancellation = Engine::CancellationToken;

    virtual ~IAuthBackend() = default;
    virtual Answer Register(Cancellation cancellation) = 0;
    virtual Answer Refresh(AuthRefreshToken refreshToken, Cancellation cancellation) = 0;
    virtual Answer Login(AuthProviderCredentials credentials, Cancellation cancellation) = 0;
    virtual Answer Connect(AuthIdentityToken identityToken, AuthProviderCredentials credentials,
                           Cancellation cancellation) = 0;
    virtual Answer Disconnect(AuthIdentityToken identityToken, AuthProvider provider, Cancellation cancellation) = 0;
};

/// Stands for the back end in a game that knows none: each call fails when it is made.
class NullBackend final : public IAuthBackend {
public:
    Answer Register(Cancellation) override { Fail("Register"); }
    Answer Refresh(AuthRefreshToken, Cancellation) override { Fail("Refresh"); }
    Answer Login(AuthProviderCredentials, Cancellation) override { Fail("Login"); }
    Answer Connect(AuthIdentityToken, AuthProviderCredentials, Cancellation) override { Fail("Connect"); }
    Answer Disconnect(AuthIdentityToken, AuthProvider, Cancellation) override { Fail("Disconnect"); }

private:
    [[noreturn]] static void Fail(const char* operation) {
        throw Engine::NotImplementedException(std::string("NullBackend does not provide ") + operation);
    }
};

}  // namespace QARVO::Auth::Meta
