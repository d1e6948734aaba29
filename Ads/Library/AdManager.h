#pragma once

#include "Ads/Library/AdManagerProvider.h"
#include "Ads/Library/TrackingAuthorization.h"
#include "Engine/Platform/Exception.h"
#include "Foundation/Systems/LastingSingletons.h"

namespace QARVO::Ads {

class AdManagerNotInitialized final : public Engine::Exception {
public:
    AdManagerNotInitialized() : Exception("AdManager is not initialized.") {}
};

/// The way to ads: ask for one of a placement, make it, play it, and hear of its end.
///
/// Before a complete `Initialize` every placement counts as capped, no ad is active, and whoever asks for an
/// ad gets `AdManagerNotInitialized`. Main thread only.
class AdManager final : public Singletons::Singleton<AdManager> {
public:
    using OnResponse = Services::AdRequest::Callback;

    void Initialize() override {}

    /// What is wrong is logged, and leaves `IsInitialized` false; it may be called again then.
    void Initialize(Core::Logging::Log logger, const std::shared_ptr<const Data::AdUserData>& user);
    bool IsInitialized() const { return _isInitialized; }

    /// Whether a rewarded ad is playing. Interstitials don't count.
    bool IsAdActive() const { return _isInitialized && _provider->IsAnyRewardedAdPlaying(); }
    bool IsAdPlaying() const { return IsAdActive(); }

    // Made, and not played yet.
    bool HasRewardedVideoReady(std::string_view placementName) const;
    bool HasInterstitialReady(std::string_view placementName) const;

    void RequestRewardedAd(std::string placementName, Services::RequestType type,
                           Engine::CancellationSource tokenSource, OnResponse onResponse);
    void RequestInterstitial(std::string placement, Services::RequestType type, Engine::CancellationSource tokenSource,
                             OnResponse onResponse);

    /// None when the provider has none. It replaces one of the same placement that was not played.
    std::shared_ptr<RewardedAd::AbstractRewardedAd> CreateRewardedAd(
        const std::string& placementName, Engine::Ref<RewardedAd::IRewardedAdListener> listener);
    std::shared_ptr<Interstitial::AbstractInterstitial> CreateInterstitial(
        const std::string& placementName, std::shared_ptr<Interstitial::IInterstitialListener> listener);

    bool Play(const std::shared_ptr<RewardedAd::AbstractRewardedAd>& ad);
    bool Play(const std::shared_ptr<Interstitial::AbstractInterstitial>& ad);
    bool PlayLoadedRewardedVideo(std::string_view placementName);
    bool PlayLoadedInterstitial(std::string_view placementName);

    bool IsRewardedAdCapped(const std::string& placementName) const;
    bool IsInterstitialCapped(const std::string& placementName) const;
    bool IsPlacementClientCapped(AdUnit adUnit, std::string_view placementName) const;

    void SetUserConsent(bool consentGiven);
    void ValidateIntegration();

    // Of ads of both kinds. Before `Initialize` these do nothing.
    void AddOnAnyAdOpened(const Engine::Delegate<>& handler);
    void RemoveOnAnyAdOpened(const Engine::Delegate<>& handler);
    void AddOnAnyAdClosed(const Engine::Delegate<>& handler);
    void RemoveOnAnyAdClosed(const Engine::Delegate<>& handler);

    static Engine::Task<Authorization::ATTrackingManagerAuthorizationStatus> RequestATTrackingAuthorization(
        Engine::CancellationSource tokenSource, bool force);

private:
    Provider::BaseAdManagerProvider& Provider() const;  // throws before a complete `Initialize`

    Engine::Ref<AdConfiguration> _configuration;
    std::shared_ptr<Provider::BaseAdManagerProvider> _provider;
    bool _isInitialized = false;
    std::vector<std::shared_ptr<Interstitial::AbstractInterstitial>> _loadedInterstitials;
    std::vector<std::shared_ptr<RewardedAd::AbstractRewardedAd>> _loadedRewardedVideos;
};

}  // namespace QARVO::Ads
