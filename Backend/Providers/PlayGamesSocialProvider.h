#pragma once

#include "Backend/Providers/GooglePlayGamesAuthentication.h"
#include "Backend/Providers/SocialProvider.h"

namespace QARVO::Dunrail::Meta {

class PlayGamesSocialProvider final : public PlainSocialProvider {
public:
    using PlainSocialProvider::PlainSocialProvider;

    AuthProvider ID() const override { return AuthProvider::Play; }
    std::string PrettySocialProviderID() const override { return "Play Games"; }
    std::string UserID() const override { return _userId; }

    Engine::Task<bool> InitializeProviderAsync(bool consentGiven) override;
    Engine::Task<bool> ConnectToProvider() override;
    Engine::Task<void> DisconnectFromProvider() override;
    Engine::Task<Auth::Meta::AuthProviderCredentials> GetAuthCredentials() override;

private:
    using Authentication = Auth::GooglePlayGames::GooglePlayGamesAuthentication;

    void TakeUser();

    std::string _userId;
    std::shared_ptr<Authentication> _authentication;  // a flow that is under way keeps the one it began with
};

}  // namespace QARVO::Dunrail::Meta
