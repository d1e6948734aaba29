/*
 * Holds one identity in memory and keeps it in step with the storage and the back end. Load,
 * Register and LoginWithProvider start only while none is held; refreshing and changing links need
 * one. New identities enter through Become, and Drop and GiveUp clear them. Other calls may run
 * while one waits for the back end, so refreshes and link changes compare what they started with
 * against what is held when the answer arrives.
 */
#include "Backend/Accounts/AuthService.h"

#include "Backend/Accounts/AuthErrors.h"

namespace QARVO::Auth::Meta {

using Engine::Task;

static constexpr const char* noIdentity = "No identity available, please load or register first";

// A margin of zero or less is replaced by 10 seconds.
DefaultAuthService::DefaultAuthService(Core::Logging::Log log, std::shared_ptr<IAuthStorage> storage,
                                       std::shared_ptr<IAuthBackend> backend, Engine::TimeSpan identityTTLMargin)
    : _log(std::move(log)),
      _storage(std::move(storage)),
      _backend(std::move(backend)),
      _identityTTLMargin(identityTTLMargin.ticks > 0 ? identityTTLMargin : Engine::TimeSpan::Seconds(10)) {}

void DefaultAuthService::Warn(const char* what, const std::exception& failure) const {
    _log.Warning(what);
    _log.Warning("-- message: " + std::string(failure.what()));
}
// Clears memory only; the stored copy stays. The count of GiveUp is left alone, so a refresh still
// under way may bring the identity back.
void DefaultAuthService::Drop() {
    _state = AuthState::None;
    _identity = {};
}
// The raised count tells refreshes still under way that the identity was given up on purpose, and
// their late answers are then ignored.
void DefaultAuthService::GiveUp() {
    ++_timesGivenUp;
    Drop();
}
Task<void> DefaultAuthService::Become(AuthState state, AuthStoredIdentity identity, Cancellation cancellation) {
    // Memory changes before the storage is awaited, so the new identity is held even if storing it
    // fails. A Loaded identity has just come from the storage and is not written back.
    _state = state;
    _identity = identity;
    if (state == AuthState::Verified)
        co_await _storage->StoreIdentity(std::move(identity), std::move(cancellation));
}

Task<void> DefaultAuthService::Load(Cancellation cancellation) {
    if (_state != AuthState::None)
        throw IdentityAlreadyLoadedException("Identity is already loaded");
    const AuthStoredIdentity stored = co_await _storage->FetchIdentity(cancellation);
    // Fails only when both the user and the refresh token are missing; either of them is enough to
    // go on.
    if (!stored.RefreshToken.IsValid() && !stored.User.IsValid())
        throw IdentityNotAvailableException("Failed to load stored identity, please register");
    co_await Become(AuthState::Loaded, stored, std::move(cancellation));
}
// The stored identity is untouched, so a later Load can fetch it again.
Task<void> DefaultAuthService::Unload(Cancellation) {
    if (_state == AuthState::None)
        throw IdentityNotAvailableException("No identity loaded");
    GiveUp();
    co_return;
}
// Not a coroutine itself: the identity is gone from memory before the storage is asked to clear.
// Works without a held identity too.
Task<void> DefaultAuthService::Delete(Cancellation cancellation) {
    GiveUp();
    return _storage->Clear(std::move(cancellation));
}

// With a margin of 10 seconds, a token that expires at 12:00:00 is still handed out at 12:00:08,
// being compared with 11:59:58, while at 12:00:11 it is refreshed first.
Task<AuthIdentityToken> DefaultAuthService::ProvideIdentityToken(Cancellation cancellation) {
    if (_state == AuthState::None)
        throw IdentityNotAvailableException(noIdentity);
    // A little past its time a token is still worth a try: whoever is refused asks for a fresh one.
    if (!_identity.IdentityToken.IsValidAndNotExpiredAt(Engine::DateTime::UtcNow() - _identityTTLMargin))
        co_return co_await RefreshIdentityToken(std::move(cancellation));
    co_await Engine::Yield();
    // Read after the yield, so this is the token held now, not the one checked above.
    co_return _identity.IdentityToken;
}

Task<AuthIdentityToken> DefaultAuthService::RefreshIdentityToken(Cancellation cancellation) {
    if (_state == AuthState::None)
        throw IdentityNotAvailableException(noIdentity);
    // A copy, because the held identity may be replaced while the back end answers.
    const AuthStoredIdentity asked = _identity;
    const int timesGivenUp = _timesGivenUp;
    // A refusal concerns only the refresh token that was sent. If another call has put a new one
    // in its place meanwhile, the identity stays and the refusal ends in a warning.
    const auto refuse = [&](const char* what, const std::exception& failure) {
        Warn(what, failure);
        if (_identity.RefreshToken == asked.RefreshToken)
            Drop();
    };
    try {
        AuthAnswer answer = co_await _backend->Refresh(asked.RefreshToken, cancellation);
        // The answer counts if the same user is still held, or if nobody is because of a mere
        // Drop. After an Unload the count differs, say 1 against 0, and the answer is discarded.
        const bool isHisTurn = _state == AuthState::None || _identity.User.ID == asked.User.ID;
        if (isHisTurn && _timesGivenUp == timesGivenUp)
            co_await Become(AuthState::Verified,
                            {std::move(answer.User), std::move(answer.RefreshToken), std::move(answer.IdentityToken)},
                            std::move(cancellation));
    } catch (const InvalidRefreshTokenException& failure) {
        refuse("Backend reported our stored refresh token to be invalid", failure);
        if (_state == AuthState::None)
            throw;
    } catch (const InvalidUserException& failure) {
        refuse("Backend reported our stored refresh token to be associated with an invalid user", failure);
        if (_state == AuthState::None)
            throw;
    } catch (const std::exception& failure) {
        // Other failures say nothing against the identity, so it is kept and a later call can try
        // again.
        Warn("Error while refreshing identity", failure);
        throw;
    }
    // Reached without an identity when it was given up during the wait.
    if (_state == AuthState::None)
        throw IdentityNotAvailableException(noIdentity);
    co_return _identity.IdentityToken;  // of whoever is held by now
}

Task<void> DefaultAuthService::Register(Cancellation cancellation) {
    if (_state != AuthState::None)
        throw IdentityAlreadyLoadedException(
            "Unable to register while an identity is loaded, please clear or delete first");
    try {
        // State stays None until the answer arrives, so a failed registration can simply be
        // repeated.
        AuthAnswer answer = co_await _backend->Register(cancellation);
        co_await Become(AuthState::Verified,
                        {std::move(answer.User), std::move(answer.RefreshToken), std::move(answer.IdentityToken)},
                        std::move(cancellation));
    } catch (const std::exception& failure) {
        Warn("Error while registering new user", failure);
        throw;
    }
}

Task<void> DefaultAuthService::LoginWithProvider(AuthProviderCredentials credentials, Cancellation cancellation) {
    if (_state != AuthState::None)
        throw IdentityAlreadyLoadedException(
            "Unable to login while an identity is loaded, please clear or delete first");
    try {
        AuthAnswer answer = co_await _backend->Login(std::move(credentials), cancellation);
        co_await Become(AuthState::Verified,
                        {std::move(answer.User), std::move(answer.RefreshToken), std::move(answer.IdentityToken)},
                        std::move(cancellation));
    } catch (const ProviderCredentialsException&) {
        // Passed on without a warning, unlike the failures below.
        Drop();
        throw;
    } catch (const InvalidUserException& failure) {
        Warn("Backend reported our stored refresh token to be associated with an invalid user", failure);
        Drop();
        throw;
    } catch (const std::exception& failure) {
        Warn("Error logging in with provider", failure);
        throw;
    }
}

/// A changed list of links brings no refresh token. So the answer is worth something only with the one held.
Task<void> DefaultAuthService::TakeLinks(const Text& user, AuthAnswer answer, Cancellation cancellation) {
    // The user may have changed during the wait. Links of one user must not be joined with the
    // refresh token of another, so the answer is then refused.
    if (_state == AuthState::None || _identity.User.ID != user)
        throw IdentityNotAvailableException(noIdentity);
    return Become(AuthState::Verified,
                  {std::move(answer.User), _identity.RefreshToken, std::move(answer.IdentityToken)},
                  std::move(cancellation));
}

Task<void> DefaultAuthService::ConnectProvider(AuthProviderCredentials credentials, Cancellation cancellation) {
    const AuthIdentityToken token = co_await ProvideIdentityToken(cancellation);
    // Taken after the token, since providing it may refresh the identity first.
    const Text user = _identity.User.ID;
    try {
        AuthAnswer answer = co_await _backend->Connect(token, std::move(credentials), cancellation);
        co_await TakeLinks(user, std::move(answer), std::move(cancellation));
    } catch (const ProviderException&) {
        throw;  // the caller's business
    } catch (const InvalidIdentityTokenException& failure) {
        // Nothing is dropped here: the refresh token may still be good, and the caller decides
        // what follows.
        Warn("Backend reported our identity token invalid", failure);
        throw;
    } catch (const InvalidUserException& failure) {
        Warn("Backend reported our identity token is associated with an invalid user", failure);
        throw;
    } catch (const std::exception& failure) {
        Warn("Error while connecting provider", failure);
        throw;
    }
}

Task<void> DefaultAuthService::DisconnectProvider(AuthProvider provider, Cancellation cancellation) {
    const AuthIdentityToken token = co_await ProvideIdentityToken(cancellation);
    const Text user = _identity.User.ID;
    try {
        AuthAnswer answer = co_await _backend->Disconnect(token, std::move(provider), cancellation);
        co_await TakeLinks(user, std::move(answer), std::move(cancellation));
    } catch (const InvalidIdentityTokenException& failure) {
        Warn("Backend reported our identity token invalid", failure);
        throw;
    } catch (const ProviderNotLinkedException& failure) {
        // The held links stay as they were, because only a successful answer reaches TakeLinks.
        Warn("Backend reported that the user was not linked", failure);
        throw;
    } catch (const std::exception& failure) {
        Warn("Error while disconnecting provider", failure);
        throw;
    }
}

}  // namespace QARVO::Auth::Meta
