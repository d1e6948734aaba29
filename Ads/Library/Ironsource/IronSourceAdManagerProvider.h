/*
 * Declares the provider that puts the ad library on top of the mediation service, and a form of
 * the user data that can turn itself into a network segment. Neither class adds fields: the
 * provider works from the configuration and logger of its base and from the network's current
 * instance. Requests and ads are handed out as shared pointers to their abstract types, so callers
 * don't depend on the concrete ones.
 */
#pragma once

#include "Ads/Library/AdManagerProvider.h"
#include "Ads/Library/Ironsource/IronSourceAdConfiguration.h"
#include "Engine/Platform/Ads.h"

namespace QARVO::Ads::Mediation::Ironsource {

class IronsourceUserData final : public Data::AdUserData {
public:
    using AdUserData::AdUserData;
    // Explicit, so that plain user data isn't converted unnoticed.
    explicit IronsourceUserData(const AdUserData& other) : AdUserData(other, other.ClientCustomParameters) {}

    Engine::AdSegment GenerateSegment() const;
};

/// Binds the ad library to the mediation service behind `Engine::AdNetwork`.
class IronSourceAdManagerProvider final : public Provider::AdManagerProvider<Configuration::IronSourceAdConfiguration> {
public:
    using AdManagerProvider::AdManagerProvider;

    // Looks at neither the configuration nor the network, so true doesn't mean that an app key is
    // set.
    bool IsValidInstance() const override { return true; }

    std::shared_ptr<Services::AdRequest> CreateRewardedAdRequest(std::string placementName, OnResponse onResponse,
                                                                 Engine::CancellationSource tokenSource,
                                                                 Services::RequestType requestType) override;
    std::shared_ptr<Services::AdRequest> CreateInterstitialAdRequest(std::string placementName, OnResponse onResponse,
                                                                     Engine::CancellationSource tokenSource,
                                                                     Services::RequestType requestType) override;
    void SetupSegmentReceivedListener(Engine::Delegate<std::string> listener) override;
    bool IsRewardedAdCapped(const std::string& placementName) override;
    bool IsInterstitialCapped(const std::string& placementName) override;
    void SetUserConsent(bool consentGiven) override;
    // The caller may drop the ad once it plays, since it then holds itself until it ends.
    std::shared_ptr<RewardedAd::AbstractRewardedAd> CreateRewardedAd(
        std::string placementName, Engine::Ref<RewardedAd::IRewardedAdListener> listener) override;
    std::shared_ptr<Interstitial::AbstractInterstitial> CreateInterstitial(
        std::string placementName, std::shared_ptr<Interstitial::IInterstitialListener> listener) override;
    void ValidateIntegration() override;

protected:
    // Returns nothing, so a missing app key shows only in the error log.
    void InitializeInternal(const Data::AdUserData& adUserData) override;

private:
    // With a configured maximum of 3, Multiple gives 3 and Single gives 0.
    int RetriesOf(Services::RequestType type) const {
        return type == Services::RequestType::Multiple ? _configuration->MaxAdRequestRetries() : 0;
    }
};

}  // namespace QARVO::Ads::Mediation::Ironsource
