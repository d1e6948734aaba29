/*
 * Declares the Facebook provider. Login and token are left to its FacebookAuthentication, graph
 * queries go through the process-wide service, and the HTTP client downloads pictures. Connecting
 * reports failure as false, whereas GetAuthCredentials lets exceptions through.
 */
#pragma once

#include "Backend/Providers/FacebookAuthentication.h"
#include "Backend/Providers/SocialProvider.h"
#include "Engine/Http/HttpClient.h"
#include "Engine/Platform/SignIn.h"

namespace QARVO::Dunrail::Meta {

/// Facebook: the one service that tells us the player's friends, their names and their pictures.
class FacebookSocialProvider final : public SocialProvider {
public:
    /// The client fetches pictures.
    FacebookSocialProvider(Core::Logging::Log logger, std::shared_ptr<Engine::HttpClient> httpClient);

    AuthProvider ID() const override { return AuthProvider::Facebook; }
    std::string PrettySocialProviderID() const override { return "Facebook"; }
    bool IsAllowed() const override { return AreSocialProvidersAllowed(); }
    bool ProvidesFriends() const override { return true; }
    bool ProvidesProfileImage() const override { return true; }
    // Empty while not connected, and also while the service has no token.
    std::string UserID() const override;

    // Await it before ConnectToProvider, which gives false until the service is initialized.
    Engine::Task<bool> InitializeProviderAsync(bool consentGiven) override;
    Engine::Task<bool> ConnectToProvider() override;
    Engine::Task<void> DisconnectFromProvider() override;
    Engine::Task<Auth::Meta::AuthProviderCredentials> GetAuthCredentials() override;
    // Gives an empty list while not connected; a list cut short by a failed page looks like a
    // whole one to the caller.
    Engine::Task<std::vector<SocialProfile>> GetFriendsAsync() override;

protected:
    Engine::Task<std::string> RequestNameAsync(std::string userId) override;
    Engine::Task<Picture> RequestProfileImageAsync(std::string userId, int sizePixels,
                                                   Engine::CancellationToken cancellation) override;

private:
    using GraphResult = Engine::FacebookService::GraphResult;
    // Static, as it needs nothing but the service. Callers must check the result's error
    // themselves.
    static Engine::Task<GraphResult> QueryGraphAsync(std::string query, Engine::CancellationToken cancellation);
    void LogFailure(const char* what, const std::exception_ptr& failure) const;

    Auth::Facebook::FacebookAuthentication _authentication;
    std::shared_ptr<Engine::HttpClient> _httpClient;
};

}  // namespace QARVO::Dunrail::Meta
