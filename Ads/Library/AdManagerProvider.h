/*
 * Defines what a mediation service has to supply and what it gets in return. The base class offers
 * requests, playing and events in terms of a few virtual methods. The template on top of it ties a
 * provider to its own class of configuration and checks the user data before the derived class
 * starts. A concrete provider fills in `InitializeInternal` and the factories, and its ads report
 * back through the two protected close methods. The hook interfaces let adapters run code before
 * and after that start.
 */
#pragma once

#include "Ads/Library/AbstractInterstitial.h"
#include "Ads/Library/AbstractRewardedAd.h"
#include "Ads/Library/AdConfiguration.h"
#include "Ads/Library/AdService.h"
#include "Ads/Library/AdUserData.h"
#include "Engine/PerWorld.h"

namespace QARVO::Ads::Provider {

/// What the ad library needs of a mediation service. One provider is part of each build.
class BaseAdManagerProvider : public IInstanceValidator {
public:
    using OnResponse = Services::AdRequest::Callback;

    explicit BaseAdManagerProvider(Core::Logging::Log logger) : _logger(std::move(logger)) {}

    // Of all ads in the game, whoever offered them.
    static Engine::Event<>& OnAnyAdPlayedAction();
    static Engine::Event<>& OnAnyAdClosedAction();
    static Engine::Event<>& OnAnyInterstitialOpened();
    static Engine::Event<>& OnAnyInterstitialClosed();

    // Asked before `Initialize`, which relies on the answer when it casts the configuration.
    virtual bool Accepts(const AdConfiguration& configuration) const = 0;  // that of another provider is none
    virtual void Initialize(const Engine::Ref<AdConfiguration>& configuration,
                            const std::shared_ptr<const Data::AdUserData>& user) = 0;

    // Queues what `CreateRewardedAdRequest` builds; the answer comes later through `onResponse`.
    void RequestRewardedAd(std::string placementName, OnResponse onResponse, Engine::CancellationSource tokenSource,
                           Services::RequestType requestType);
    void RequestInterstitial(std::string placementName, OnResponse onResponse, Engine::CancellationSource tokenSource,
                             Services::RequestType requestType);
    // Only builds the request. Queueing it is left to `RequestRewardedAd`, so an override should
    // not do that itself.
    virtual std::shared_ptr<Services::AdRequest> CreateRewardedAdRequest(std::string placementName,
                                                                         OnResponse onResponse,
                                                                         Engine::CancellationSource tokenSource,
                                                                         Services::RequestType requestType) = 0;
    virtual std::shared_ptr<Services::AdRequest> CreateInterstitialAdRequest(std::string placementName,
                                                                             OnResponse onResponse,
                                                                             Engine::CancellationSource tokenSource,
                                                                             Services::RequestType requestType) = 0;

    virtual void SetupSegmentReceivedListener(Engine::Delegate<std::string> listener) = 0;
    virtual void ForceUserDataSet(const std::string& dataSetName) = 0;
    // The service's own limit. `AdManager` asks for it only when the client's capping has not
    // already said yes.
    virtual bool IsRewardedAdCapped(const std::string& placementName) = 0;
    virtual bool IsInterstitialCapped(const std::string& placementName) = 0;
    virtual void SetUserConsent(bool consentGiven) = 0;

    // May return null when there is no ad to be had; `AdManager` then holds nothing new.
    virtual std::shared_ptr<RewardedAd::AbstractRewardedAd> CreateRewardedAd(
        std::string placementName, Engine::Ref<RewardedAd::IRewardedAdListener> listener) = 0;
    virtual std::shared_ptr<Interstitial::AbstractInterstitial> CreateInterstitial(
        std::string placementName, std::shared_ptr<Interstitial::IInterstitialListener> listener) = 0;
    // Not virtual, so the flag and the events are kept the same way for each provider; what
    // differs lies in the ad's own `Play`.
    bool Play(RewardedAd::AbstractRewardedAd& ad);
    bool Play(Interstitial::AbstractInterstitial& interstitial);
    bool IsAnyRewardedAdPlaying() const { return _isAnyRewardedAdPlaying; }

    // Optional: a provider with nothing to check leaves it empty.
    virtual void ValidateIntegration() {}

protected:
    // The ads that a provider makes call these when they have closed.
    void OnRewardedAdClosed();
    // Raises the closed event only, since interstitials do not touch the playing flag.
    void OnInterstitialClosed();

    Core::Logging::Log _logger;
    // Null until `Initialize` has accepted the data. It is shared with the caller, not copied.
    std::shared_ptr<const Data::AdUserData> UserData;

private:
    // True from `Play` until `OnRewardedAdClosed`. An ad that fails to report its end leaves
    // `AdManager::IsAdActive` true.
    bool _isAnyRewardedAdPlaying = false;
};

/// A provider with a configuration of its own class.
template <std::derived_from<AdConfiguration> T>
class AdManagerProvider : public BaseAdManagerProvider {
public:
    using BaseAdManagerProvider::BaseAdManagerProvider;

    // A class derived from `T` is accepted too.
    bool Accepts(const AdConfiguration& configuration) const override {
        return dynamic_cast<const T*>(&configuration) != nullptr;
    }
    // Checks the data again, although `AdManager` has done so, because the method is public. On
    // bad data it returns before anything is changed.
    void Initialize(const Engine::Ref<AdConfiguration>& configuration,
                    const std::shared_ptr<const Data::AdUserData>& user) override {
        if (!user) {
            _logger.Error("Must provide AdUserData to the AdManagerProvider");
            return;
        }
        if (!user->Validate(_logger)) {
            _logger.Error("Invalid AdUserData given. Check logs for more details.");
            return;
        }
        UserData = user;
        // Still set from an earlier run, which makes this a repeated start; that is allowed and
        // only noted.
        if (_configuration)
            _logger.Info("Reinitializing mobile ad provider");
        // Null for a configuration of another class, which is why `Accepts` has to be asked first.
        _configuration = dynamic_cast<T*>(configuration.Get());
        // Called last, so the override can already use `UserData` and `_configuration`.
        InitializeInternal(*user);
    }
    // For services without segments: the listener is dropped with a warning. A provider that has
    // them overrides this.
    void SetupSegmentReceivedListener(Engine::Delegate<std::string>) override {
        _logger.Warning("Cannot setup listener");
    }
    void ForceUserDataSet(const std::string&) override { _logger.Warning("Cannot force user data"); }

protected:
    // The provider's real start. `user` has passed `Validate` and is the object that `UserData`
    // points to.
    virtual void InitializeInternal(const Data::AdUserData& user) = 0;

    Engine::Ref<T> _configuration;
};

/// Hooks of an ad network's adapter, around the provider's own start.
struct IAdapterOnPreInit {
    virtual ~IAdapterOnPreInit() = default;
    // Runs before the provider starts, so it suits settings that a network must have by then.
    virtual void OnPreInit(const Data::AdUserData& data) = 0;
};
struct IAdapterOnPostInit {
    virtual ~IAdapterOnPostInit() = default;
    // Runs when the provider's `Initialize` has returned, but before `AdManager` counts as
    // initialised.
    virtual void OnPostInit(const Data::AdUserData& data) = 0;
};

}  // namespace QARVO::Ads::Provider
