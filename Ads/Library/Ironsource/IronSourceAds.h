/*
 * Declares the services that find out whether the network has an ad ready, and the ads that then
 * play it. A service ignores the details of the request and asks the network as a whole; for
 * interstitials it starts a load first. An ad is made by Create, listens to the network until it
 * is disposed of, and reports its end through its listener and a close callback.
 */
#pragma once

#include "Ads/Library/AbstractInterstitial.h"
#include "Ads/Library/AbstractRewardedAd.h"
#include "Ads/Library/AdService.h"
#include "Engine/Platform/Ads.h"
#include "Engine/Task.h"

#include <functional>

namespace QARVO::Ads::Mediation::Ironsource {

class IronSourceRewardedAdService final : public RewardedAd::Services::BaseRewardedAdService {
public:
    bool IsValidInstance() const override { return true; }

protected:
    bool IsRequestCompleted(Services::AdRequest&) override { return Engine::AdNetwork::Current().HasRewarded(); }
};

class IronSourceInterstitialAdService final : public Interstitial::Services::BaseInterstitialAdService {
public:
    bool IsValidInstance() const override { return true; }

protected:
    // Interstitials are loaded on request, and IsRequestCompleted then asks whether one has
    // arrived. The rewarded service has no such step.
    void OnStartRequest(Services::AdRequest&) override { Engine::AdNetwork::Current().LoadInterstitial(); }
    bool IsRequestCompleted(Services::AdRequest&) override { return Engine::AdNetwork::Current().HasInterstitial(); }
};

/// It keeps itself while it plays: whoever offered it may be gone before its end, and the end must still be
/// told.
class IronSourceRewardedAd final : public RewardedAd::AbstractRewardedAd {
public:
    static constexpr int CloseDelayTimeInMills = 2000;  // in which a late reward still counts

    // Use this rather than the constructor, which would leave the ad without callback and
    // subscriptions.
    static std::shared_ptr<IronSourceRewardedAd> Create(Core::Logging::Log logger, std::string placementName,
                                                        Engine::Ref<RewardedAd::IRewardedAdListener> listener,
                                                        std::function<void()> onClose);
    void Dispose() override;

protected:
    void PresentAd() override;

private:
    using AbstractRewardedAd::AbstractRewardedAd;
    void Listen();
    void Reward(Engine::AdReward reward);
    void Close();
    void ShowFailed(Engine::AdError error);
    // Static and given the pointer by value, so that the coroutine itself owns the ad during the
    // wait.
    static Engine::Task<void> CloseLater(std::shared_ptr<IronSourceRewardedAd> self);
    // The last step of both endings. The listener must have been told before, as this may release
    // the last hold on the ad.
    void End();

    // Must not be empty, for End calls it untested.
    std::function<void()> _onClose;
    // Never reset, so one object reports one ending.
    bool adIsClosing = false;
    bool delayCloseRewardedVideoAd = true;  // until the reward has come
    std::vector<Engine::Subscription> _subscriptions;
    // Set by PresentAd and cleared by End; in between the ad owns itself.
    std::shared_ptr<AbstractRewardedAd> _whilePlaying;
};

/// It hears of every interstitial's end, for the network names none, and so answers only while it plays.
class IronSourceInterstitial final : public Interstitial::AbstractInterstitial {
public:
    static std::shared_ptr<IronSourceInterstitial> Create(Core::Logging::Log logger, std::string placementName,
                                                          std::shared_ptr<Interstitial::IInterstitialListener> listener,
                                                          std::function<void()> onClose);
    void Dispose() override;

protected:
    void PresentAd() override;

private:
    using AbstractInterstitial::AbstractInterstitial;
    void Listen();
    void Close();
    void LoadFailed(Engine::AdError error);
    void ShowFailed(Engine::AdError error);

    std::function<void()> _onClose;
    std::vector<Engine::Subscription> _subscriptions;
    // Released by Close and ShowFailed, but not by LoadFailed.
    std::shared_ptr<AbstractInterstitial> _whilePlaying;
};

}  // namespace QARVO::Ads::Mediation::Ironsource
