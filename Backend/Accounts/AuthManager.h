#pragma once

#include "Backend/Accounts/AuthService.h"
#include "Backend/Accounts/AuthSocialIntegration.h"
#include "Backend/Requests/AppServiceBase.h"
#include "Engine/Event.h"

namespace QARVO::Dunrail::Meta {

/// The player's account: who he is at the back end, and which sign-in services he has linked to it. Main
/// thread.
///
/// Whatever the back end says, the game goes on: without an identity, calls are simply not sent.
class AuthManager final : public IIdentityTokens {
public:
    using AuthProvider = Auth::Meta::AuthProvider;
    using Cancellation = Engine::CancellationToken;
    static constexpr int HttpClientTimeout = 4000;  // milliseconds

    AuthManager();

    void Initialize();                        // listens to the network
    void Setup(const std::string& endpoint);  // the back end's address; one that is none leaves him without
    Engine::Task<void> InitializeUser();      // loads the identity, or registers a new user

    std::string GetUserId() const;  // "" without an identity
    std::vector<Auth::Meta::AuthUserLink> GetLinks() const;
    bool IsAllowToSyncToCloud() const;  // who has linked nothing has no copy of his progress
    bool IsConnectedToAnyProvider() const;
    bool IsConnectedToProvider(const AuthProvider& provider) const;
    bool IsConnectedToProvider(const SocialProvider& provider) const;

    Engine::Task<void> LoadLocalIdentityToken(Cancellation cancellation);
    Engine::Task<Auth::Meta::AuthIdentityToken> ProvideIdentityToken(Cancellation cancellation) override;
    Engine::Task<void> RefreshIdentityToken(Cancellation cancellation) override;

    /// Whether the service is linked now. An account that belongs to another user makes the player that user.
    ///
    /// `signedIn` hears when the service has answered. Who begins another link before that makes this one
    /// fail.
    Engine::Task<bool> ConnectSocialProvider(AuthProvider provider, Cancellation cancellation,
                                             std::function<void()> signedIn = {});
    Engine::Task<void> DisconnectProvider(AuthProvider provider, Cancellation cancellation);
    Engine::Task<void> DisconnectFromAllProviders(Cancellation cancellation);
    Engine::Task<void> Delete(Cancellation cancellation);

    /// From the answer of the sign-in service until the player's progress is merged, and while he signs out: nobody may
    /// begin another link.
    bool IsLinking() const { return !_linkUnderWay.expired(); }
    std::shared_ptr<void> KeepLinking();  // for as long as somebody holds it

    Engine::Event<AuthProvider> OnProviderConnected;
    Engine::Event<AuthProvider> OnProviderDisconnected;
    Engine::Event<AuthProvider> OnProviderFailed;

    AuthSocialIntegration& SocialIntegration() { return _socialIntegration; }
    const AuthSocialIntegration& SocialIntegration() const { return _socialIntegration; }

private:
    Engine::Task<void> Register(Cancellation cancellation);
    Engine::Task<bool> ConnectProvider(Auth::Meta::AuthProviderCredentials credentials, SocialProvider& provider,
                                       Cancellation cancellation);
    Engine::Task<bool> ResolveProvidersConflict(Auth::Meta::AuthProviderCredentials credentials,
                                                Cancellation cancellation);
    Engine::Task<void> OnNetworkChanged(bool isAvailable);

    Core::Logging::Log _logger;
    std::shared_ptr<Engine::HttpClient> _httpClient;
    std::shared_ptr<Auth::Meta::DefaultAuthService> _service;  // none before Setup
    AuthSocialIntegration _socialIntegration;
    bool _hasBeenInitialized = false;
    int _linksBegun = 0;
    std::weak_ptr<void> _linkUnderWay;
    Engine::Subscription _network;
};

}  // namespace QARVO::Dunrail::Meta
