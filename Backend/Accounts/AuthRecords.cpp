/*
 * Turns the account records into short texts, compares users, and builds the credentials that each
 * sign-in provider needs. The texts show at most the ends of a token. Every credentials builder
 * first checks its textual proofs and then fills the parameter dictionary under the keys of that
 * provider, so a refused proof leaves nothing half built.
 */
#include "Backend/Accounts/AuthRecords.h"

#include "Backend/Accounts/AuthJson.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Text.h"

#include <algorithm>

namespace QARVO::Auth::Meta {

namespace {

// Null and "" look the same here, although the records keep them apart.
std::string Quoted(const Text& text) { return '"' + text.value_or("") + '"'; }

/// Enough of a token to tell it from others, and never the whole.
std::string EndsOf(const std::string& token) {
    // Up to 20 characters, two ends of ten would give away the whole token, so nothing of it is
    // shown. From 21 on, the middle is left out.
    return token.size() <= 20 ? "\"..\"" : '"' + token.substr(0, 10) + ".." + token.substr(token.size() - 10) + '"';
}

// Text that is empty after trimming is refused too, but a proof that passes is sent on untrimmed.
void RequireProof(const std::string& text, const char* message, const char* argument) {
    if (Engine::Trimmed(text).empty())
        throw Engine::ArgumentException(message, argument);
}
AuthProviderCredentials WithProof(const AuthProvider& provider, const char* key, const std::string& proof) {
    // Each call gets a dictionary of its own from the member's default. Copies of the credentials
    // share it.
    AuthProviderCredentials credentials{provider};
    credentials.Parameters->Set(key, proof);
    return credentials;
}

}  // namespace

std::string AuthUserLink::ToString() const { return "Link(" + Quoted(Provider.ID()) + "," + Quoted(ID) + ")"; }

// The result points into Links, so it holds only until that list is changed or destroyed. Null
// means no such link, or no list at all.
const AuthUserLink* AuthUser::GetProviderLink(const AuthProvider& provider) const {
    if (Links)
        for (const AuthUserLink& link : *Links)
            if (link.Provider == provider)
                return &link;
    return nullptr;
}
std::string AuthUser::ToString() const {
    if (!IsValid())
        return "User(invalid)";
    if (IsAnonymous())
        return "User(" + Quoted(ID) + ")";
    std::string links;
    // Links is certainly set here, since a user without a list counts as anonymous.
    for (const AuthUserLink& link : *Links)
        links += (links.empty() ? "" : ",") + link.ToString();
    return "User(" + Quoted(ID) + ",[" + links + "])";
}
// A missing list and an empty one count as equal. Otherwise the sizes must match and each link
// must have its equal under the same provider, so [facebook 1, play 2] equals [play 2, facebook
// 1].
bool operator==(const AuthUser& a, const AuthUser& b) {
    if (a.ID != b.ID || a.IsAnonymous() != b.IsAnonymous())
        return false;
    if (a.IsAnonymous())
        return true;
    return a.Links->size() == b.Links->size() && std::ranges::all_of(*a.Links, [&b](const AuthUserLink& link) {
               const AuthUserLink* const other = b.GetProviderLink(link.Provider);
               return other && *other == link;
           });
}

std::string AuthRefreshToken::ToString() const {
    return IsValid() ? "Refresh(" + EndsOf(*Token) + ")" : "Refresh(invalid)";
}
std::string AuthIdentityToken::ToString() const {
    // Valid means only that a token is present; an expired one is still printed with its date.
    return IsValid() ? "Identity(" + EndsOf(*Token) + ", " + AuthJson::DateText(ExpiresAt) + ")" : "Identity(invalid)";
}
std::string AuthStoredIdentity::ToString() const {
    return IsValid() ? "Stored(" + User.ToString() + "," + RefreshToken.ToString() + ")" : "Stored(invalid)";
}

AuthProviderCredentials AuthProviderCredentials::ForFacebook(const std::string& accessToken) {
    RequireProof(accessToken, "Facebook access token must not be empty", "accessToken");
    return WithProof(AuthProvider::Facebook, "token", accessToken);
}
AuthProviderCredentials AuthProviderCredentials::ForGamecenter(const std::string& playerId,
                                                               const std::string& signature,
                                                               const std::string& publicKeyUrl, const std::string& salt,
                                                               std::uint64_t timestamp) {
    RequireProof(playerId, "Gamecenter player id is empty", "playerId");
    RequireProof(signature, "Gamecenter signature is empty", "signature");
    RequireProof(publicKeyUrl, "Gamecenter public key url is empty", "publicKeyUrl");
    RequireProof(salt, "Gamecenter salt is empty", "salt");
    const AuthProviderCredentials credentials = WithProof(AuthProvider::Gamecenter, "playerId", playerId);
    // The credentials are const, but the dictionary behind their pointer is not, so it can still
    // be filled. The player id stays at the top level, and the rest goes into the nested
    // dictionary.
    const auto verification = credentials.Parameters->GetOrCreateDict("verification");
    verification->Set("signature", signature);
    verification->Set("publicKeyUrl", publicKeyUrl);
    verification->Set("salt", salt);
    verification->Set("timestamp", timestamp);
    return credentials;
}
AuthProviderCredentials AuthProviderCredentials::ForPlay(const std::string& authCode) {
    RequireProof(authCode, "Play authcode is empty", "authCode");
    return WithProof(AuthProvider::Play, "authcode", authCode);
}
AuthProviderCredentials AuthProviderCredentials::ForApple(const std::string& token) {
    RequireProof(token, "Apple identity token is empty", "token");
    return WithProof(AuthProvider::Apple, "token", token);
}
AuthProviderCredentials AuthProviderCredentials::ForAmazon(const std::string& token) {
    RequireProof(token, "Amazon identity token is empty", "token");
    return WithProof(AuthProvider::Amazon, "token", token);
}

}  // namespace QARVO::Auth::Meta
