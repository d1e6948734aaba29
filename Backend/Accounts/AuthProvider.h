#pragma once

#include <cstdint>
#include <string>

namespace QARVO::Auth::Meta {

/// The name of one sign-in provider, as the back end spells it: always in small letters.
class AuthProvider {
public:
    AuthProvider() = default;  // no provider
    AuthProvider(std::string id);
    AuthProvider(const char* id) : AuthProvider(std::string(id)) {}

    const std::string& ID() const { return _id; }
    std::string ToString() const { return "Provider(" + _id + ")"; }
    friend bool operator==(const AuthProvider&, const AuthProvider&) = default;

    static const AuthProvider Facebook;
    static const AuthProvider Gamecenter;
    static const AuthProvider Play;
    static const AuthProvider Apple;
    static const AuthProvider Amazon;

private:
    std::string _id = "invalid";
};
inline const AuthProvider AuthProvider::Facebook = "facebook";
inline const AuthProvider AuthProvider::Gamecenter = "gamecenter";
inline const AuthProvider AuthProvider::Play = "play";
inline const AuthProvider AuthProvider::Apple = "apple";
inline const AuthProvider AuthProvider::Amazon = "amazon";

}  // namespace QARVO::Auth::Meta

namespace QARVO::Dunrail {

/// The number of a sign-in provider in the records of players.
enum class SocialProviderID : std::int32_t { None, Facebook, PlayGames, GameCenter, SignInWithApple, Amazon };

SocialProviderID ToLegacySocialProviderId(const Auth::Meta::AuthProvider& provider);
Auth::Meta::AuthProvider ToAuthProvider(SocialProviderID provider);

}  // namespace QARVO::Dunrail
