#pragma once

#include "Ads/Library/AdService.h"
#include "Foundation/Systems/LastingSingletons.h"

namespace QARVO::Ads::Network {

/// Ticks the queues of ad requests, and brings what the network reported to the main thread.
class AdRequestManager final : public Singletons::SingletonComponent<AdRequestManager> {
public:
    void Initialize() override {}

    /// May be called again: requests that the old services still had are dropped.
    void Init(const Core::Logging::Log& logger);

    void EnqueueRewardedAd(std::shared_ptr<Services::AdRequest> request);
    void EnqueueInterstitial(std::shared_ptr<Services::AdRequest> request);

    Engine::Event<bool> OnApplicationPauseEvent;  // is paused

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    void PassPauseOn(bool isPaused) { OnApplicationPauseEvent.Raise(isPaused); }

    bool _initialized = false;
    std::shared_ptr<Ads::Interstitial::Services::BaseInterstitialAdService> _interstitialAdService;
    std::shared_ptr<Ads::RewardedAd::Services::BaseRewardedAdService> _rewardAdservice;
};

}  // namespace QARVO::Ads::Network
