#pragma once

#include "Ads/Library/AbstractInterstitial.h"
#include "Ads/Library/AdRequestManager.h"
#include "Analytics/Events/InterstitialAdServedEvent.h"

#include <functional>

namespace QARVO::Dunrail::Meta {

/// Full-screen ads that nobody asked for. Whoever waits for the end of one hears of it in any case: also when
/// none was loaded, or when it failed.
///
/// Held by shared_ptr: the ad library keeps its listeners until their ad has ended.
class BaseInterstitialAd : public Ads::Interstitial::IInterstitialListener,
                           public std::enable_shared_from_this<BaseInterstitialAd> {
public:
    using Callback = std::function<void()>;

    explicit BaseInterstitialAd(Callback onDone = {}) : _onDone(std::move(onDone)) {}
    void SetCallback(Callback onDone) { _onDone = std::move(onDone); }

    bool IsReady(const std::string& placementId) const;
    void RequestInterstitial(const std::string& placementId, Ads::Services::RequestType type,
                             Engine::CancellationSource tokenSource);
    virtual bool TryPlayInterstitial(const std::string& placementId);  // whether one began

    void OnInterstitialClosed(Ads::Interstitial::InterstitialStatus) override { CallDone(); }
    void OnInterstitialWatchFailure() override { CallDone(); }

private:
    void CallDone();

    Callback _onDone;
};

/// The one after a run, or on the home screen.
class InterstitialAd final : public BaseInterstitialAd {
public:
    using BaseInterstitialAd::BaseInterstitialAd;

    bool PrepareInterstitial(const std::string& placementId);  // whether it is ready; else it is asked for
    void RequestInterstitial(const std::string& placementId);
    bool TryShowInterstitial(const std::string& placementId);

private:
    InterstitialAdServedEvent _interstitialAdServedEvent;
    Engine::CancellationSource _tokenSource;
};

/// What follows a rewarded ad that was watched to its end.
struct IContinuationAd {
    virtual ~IContinuationAd() = default;
    virtual void RequestAd(const std::string& placement, Ads::Services::RequestType type,
                           Engine::CancellationSource tokenSource) = 0;
    virtual void Play(const std::string& placement) = 0;  // the callback runs in any case
};
class InterstitialContinuationAd final : public BaseInterstitialAd, public IContinuationAd {
public:
    using BaseInterstitialAd::BaseInterstitialAd;
    void RequestAd(const std::string& placement, Ads::Services::RequestType type,
                   Engine::CancellationSource tokenSource) override {
        RequestInterstitial(placement, type, std::move(tokenSource));
    }
    void Play(const std::string& placement) override { TryPlayInterstitial(placement); }
};
/// Nothing follows: the player gets his reward at once.
class NullContinuationAd final : public IContinuationAd {
public:
    explicit NullContinuationAd(std::function<void()> onSuccess) : _onSuccess(std::move(onSuccess)) {}
    void RequestAd(const std::string&, Ads::Services::RequestType, Engine::CancellationSource) override {}
    void Play(const std::string&) override { _onSuccess(); }

private:
    std::function<void()> _onSuccess;
};

}  // namespace QARVO::Dunrail::Meta
