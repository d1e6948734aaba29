#pragma once

#include "Backend/Accounts/AuthBackend.h"
#include "Backend/Accounts/AuthStorage.h"
#include "Foundation/Logging/Log.h"

namespace QARVO::Auth::Meta {

enum class AuthState {
    None,
    Loaded,    // from the storage; the back end has not confirmed it in this run
    Verified,  // and stored
};

/// Who the player is, and every operation on that. Main thread.
///
/// Answers of the back end may come in any order. One counts only while the user whom it is about is still
/// the one held: else somebody who signed in meanwhile would lose his account.
class DefaultAuthService {
public:
    using Cancellation = Engine::CancellationToken;

    DefaultAuthService(Core::Logging::Log log, std::shared_ptr<IAuthStorage> storage,
                       std::shared_ptr<IAuthBackend> backend, Engine::TimeSpan identityTTLMargin);

    const AuthUser& User() const { return _identity.User; }
    AuthState State() const { return _state; }

    // Without an identity.
    Engine::Task<void> Load(Cancellation cancellation = {});
    Engine::Task<void> Register(Cancellation cancellation = {});  // a new user without any links
    Engine::Task<void> LoginWithProvider(AuthProviderCredentials credentials, Cancellation cancellation = {});

    // With one.
    Engine::Task<void> Unload(Cancellation cancellation = {});
    Engine::Task<AuthIdentityToken> ProvideIdentityToken(Cancellation cancellation = {});  // never within the call
    Engine::Task<AuthIdentityToken> RefreshIdentityToken(Cancellation cancellation = {});
    Engine::Task<void> ConnectProvider(AuthProviderCredentials credentials, Cancellation cancellation = {});
    Engine::Task<void> DisconnectProvider(AuthProvider provider, Cancellation cancellation = {});

    Engine::Task<void> Delete(Cancellation cancellation = {});  // from the storage, too

private:
    Engine::Task<void> Become(AuthState state, AuthStoredIdentity identity, Cancellation cancellation);
    Engine::Task<void> TakeLinks(const Text& user, AuthAnswer answer, Cancellation cancellation);
    void GiveUp();  // on purpose: no answer on its way may bring him back
    void Drop();    // the back end refused him
    void Warn(const char* what, const std::exception& failure) const;

    Core::Logging::Log _log;
    std::shared_ptr<IAuthStorage> _storage;
    std::shared_ptr<IAuthBackend> _backend;
    Engine::TimeSpan _identityTTLMargin;

    AuthState _state = AuthState::None;
    AuthStoredIdentity _identity;
    int _timesGivenUp = 0;
};

}  // namespace QARVO::Auth::Meta
