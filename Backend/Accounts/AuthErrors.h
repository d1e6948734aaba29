#pragma once

#include "Backend/Accounts/AuthProvider.h"
#include "Engine/Platform/Exception.h"

namespace QARVO::Auth::Meta {

struct AuthException : Engine::Exception {
    using Exception::Exception;
};
/// An identity is needed, and there is none.
struct IdentityNotAvailableException : AuthException {
    using AuthException::AuthException;
};
/// An identity is there already, so none can be loaded, registered or signed in.
struct IdentityAlreadyLoadedException : AuthException {
    using AuthException::AuthException;
};
struct ParseException : AuthException {
    using AuthException::AuthException;
};
/// The back end answered with an unexpected status, or left out what must be there.
struct InvalidResponseException : AuthException {
    using AuthException::AuthException;
};
/// The back end doesn't know the user.
struct InvalidUserException : AuthException {
    using AuthException::AuthException;
};

struct InvalidTokenException : AuthException {
    using AuthException::AuthException;
};
struct InvalidIdentityTokenException : InvalidTokenException {
    using InvalidTokenException::InvalidTokenException;
};
struct InvalidRefreshTokenException : InvalidTokenException {
    using InvalidTokenException::InvalidTokenException;
};

struct ProviderException : AuthException {
    ProviderException(AuthProvider provider, const std::string& message)
        : AuthException(message), Provider(std::move(provider)) {}
    AuthProvider Provider;
};
struct ProviderCredentialsException : ProviderException {
    using ProviderException::ProviderException;
};
struct ProviderAlreadyLinkedException : ProviderException {
    using ProviderException::ProviderException;
};
struct ProviderNotLinkedException : ProviderException {
    using ProviderException::ProviderException;
};
/// The account at the provider belongs to another user.
struct ProviderConflictException : ProviderException {
    using ProviderException::ProviderException;
};

// No answer came. These are no AuthExceptions: the player is who he was.
struct NetworkException : Engine::Exception {
    using Exception::Exception;
};
struct TimeoutException : NetworkException {
    using NetworkException::NetworkException;
};
struct OfflineException : NetworkException {
    using NetworkException::NetworkException;
};

}  // namespace QARVO::Auth::Meta
