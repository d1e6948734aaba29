#pragma once

#include "Backend/Accounts/AuthRecords.h"

namespace QARVO::Auth::Meta {

struct LinkResponse {
    Text type;
    Text id;
};
struct UserResponse {
    Text id;
    std::optional<std::vector<LinkResponse>> links;
};
/// What the back end says after each call about an account.
struct StateResponse {
    Text idToken;
    std::int32_t idTokenTtl = 0;  // seconds
    Text refreshToken;
    std::optional<UserResponse> user;
};

/// The documents of accounts, as they travel and as they are kept.
class AuthJson {
public:
    static std::string Serialize(const AuthStoredIdentity& identity);
    static std::string Serialize(const Engine::JsonDict& parameters);  // what proves something to the back end

    /// AuthStoredIdentity, or std::optional<StateResponse>, which is none for null.
    ///
    /// What is no document gives a ParseException. It never quotes: the text holds tokens.
    template <class T>
    static T Deserialize(std::string_view text);

    static std::string DateText(Engine::DateTime date);
    static std::optional<Engine::DateTime> ReadDate(std::string_view text);
};

template <>
AuthStoredIdentity AuthJson::Deserialize(std::string_view text);
template <>
std::optional<StateResponse> AuthJson::Deserialize(std::string_view text);

}  // namespace QARVO::Auth::Meta
