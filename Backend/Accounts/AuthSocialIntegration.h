#pragma once

#include "Backend/Friends/MetaPlayer.h"
#include "Backend/Providers/SocialProvider.h"
#include "Engine/Http/HttpClient.h"

namespace QARVO::Dunrail::Meta {

/// The sign-in services of this game: Facebook, then Play Games. Main thread.
class AuthSocialIntegration {
public:
    using AuthProvider = Auth::Meta::AuthProvider;

    AuthSocialIntegration(const Core::Logging::Log& logger, std::shared_ptr<Engine::HttpClient> httpClient);

    Engine::Task<void> InitializeProviders(bool consentGiven);  // all at once, also those that aren't allowed

    SocialProvider* GetSocialProvider(const AuthProvider& provider) const;  // none when there is no such one
    bool IsProviderAllowed(const AuthProvider& provider) const;
    std::vector<SocialProvider*> GetAllowedProviders() const;

    std::string GetLocalProviderName() const;  // the player's, at the first service that knows it
    std::string GetLocalProviderName(const AuthProvider& provider) const;
    Engine::Task<std::string> GetUserName(MetaPlayer::SocialIDMap socialIds) const;

    /// The account by which a picture can be found; none when nobody here can ask for it.
    std::optional<MetaPlayerSocialID> GetValidProvider(const MetaPlayer& player) const;
    std::optional<MetaPlayerSocialID> GetValidProvider(const std::vector<MetaPlayerSocialID>& socialIds) const;

    std::vector<MetaPlayerSocialID> PackSocialIds() const;  // the player's own

private:
    std::vector<std::unique_ptr<SocialProvider>> _providers;
};

}  // namespace QARVO::Dunrail::Meta
