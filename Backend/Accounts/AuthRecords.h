#pragma once

#include "Backend/Accounts/AuthProvider.h"
#include "Engine/Json/JsonTree.h"
#include "Engine/Platform/DateTime.h"

#include <optional>
#include <vector>

namespace QARVO::Auth::Meta {

using Text = std::optional<std::string>;  // in documents, null and "" are two things
inline bool IsEmpty(const Text& text) { return !text || text->empty(); }

/// One account at a sign-in provider that belongs to a user of the back end.
struct AuthUserLink {
    AuthProvider Provider;
    Text ID;

    std::string ToString() const;
    friend bool operator==(const AuthUserLink&, const AuthUserLink&) = default;
};

struct AuthUser {
    Text ID;
    std::optional<std::vector<AuthUserLink>> Links;

    bool IsValid() const { return !IsEmpty(ID); }
    bool IsAnonymous() const { return !Links || Links->empty(); }
    const AuthUserLink* GetProviderLink(const AuthProvider& provider) const;
    bool HasProvider(const AuthProvider& provider) const { return GetProviderLink(provider) != nullptr; }
    std::string ToString() const;
    friend bool operator==(const AuthUser& a, const AuthUser& b);  // the order of links doesn't matter
};

/// The long-lived token with which a new identity token is obtained.
struct AuthRefreshToken {
    Text Token;

    bool IsValid() const { return !IsEmpty(Token); }
    std::string ToString() const;
    friend bool operator==(const AuthRefreshToken&, const AuthRefreshToken&) = default;
};

/// The short-lived token that every request to the back end carries.
struct AuthIdentityToken {
    Text Token;
    Engine::DateTime ExpiresAt;  // UTC

    bool IsValid() const { return !IsEmpty(Token); }
    bool IsValidAndNotExpiredAt(Engine::DateTime time) const { return IsValid() && ExpiresAt >= time; }
    std::string ToString() const;
    friend bool operator==(const AuthIdentityToken&, const AuthIdentityToken&) = default;
};

/// All that is kept of an identity between two starts. The identity token may be missing.
struct AuthStoredIdentity {
    AuthUser User;
    AuthRefreshToken RefreshToken;
    AuthIdentityToken IdentityToken;

    bool IsValid() const { return User.IsValid() && RefreshToken.IsValid(); }
    std::string ToString() const;
    friend bool operator==(const AuthStoredIdentity&, const AuthStoredIdentity&) = default;
};

/// What a sign-in provider hands over to prove who somebody is. The back end alone understands it.
struct AuthProviderCredentials {
    AuthProvider Provider;
    std::shared_ptr<Engine::JsonDict> Parameters = std::make_shared<Engine::JsonDict>();

    // Each refuses an empty proof.
    static AuthProviderCredentials ForFacebook(const std::string& accessToken);
    static AuthProviderCredentials ForGamecenter(const std::string& playerId, const std::string& signature,
                                                 const std::string& publicKeyUrl, const std::string& salt,
                                                 std::uint64_t timestamp);
    static AuthProviderCredentials ForPlay(const std::string& authCode);
    static AuthProviderCredentials ForApple(const std::string& token);
    static AuthProviderCredentials ForAmazon(const std::string& token);
};

}  // namespace QARVO::Auth::Meta
