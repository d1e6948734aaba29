/*
 * Plays rewarded ads and interstitials and turns the network's events into one ending for each.
 * Create stores the close callback and subscribes, PresentAd makes the ad hold itself, and an
 * ending event releases that hold, drops the subscriptions and tells both the listener and the
 * callback. A rewarded ad wards off a second ending with adIsClosing, an interstitial with
 * IsActive.
 */
#include "Ads/Library/Ironsource/IronSourceAds.h"

namespace QARVO::Ads::Mediation::Ironsource {

using Engine::AdNetwork;

std::shared_ptr<IronSourceRewardedAd> IronSourceRewardedAd::Create(
    Core::Logging::Log logger, std::string placementName, Engine::Ref<RewardedAd::IRewardedAdListener> listener,
    std::function<void()> onClose) {
    const std::shared_ptr<IronSourceRewardedAd> ad(
        new IronSourceRewardedAd(std::move(logger), std::move(placementName), std::move(listener)));
    // Set before Listen, so that an event can't find the callback empty; calling an empty
    // std::function throws.
    ad->_onClose = std::move(onClose);
    ad->Listen();  // only now can listeners know that it lives
    return ad;
}
void IronSourceRewardedAd::Listen() {
    AdNetwork& network = AdNetwork::Current();
    _subscriptions.push_back(network.Rewarded.Subscribe({this, &IronSourceRewardedAd::Reward}));
    _subscriptions.push_back(network.RewardedClosed.Subscribe({this, &IronSourceRewardedAd::Close}));
    _subscriptions.push_back(network.RewardedShowFailed.Subscribe({this, &IronSourceRewardedAd::ShowFailed}));
}
void IronSourceRewardedAd::Dispose() { _subscriptions.clear(); }

void IronSourceRewardedAd::PresentAd() {
    // Taken before the call, so the hold is in place even if the network answers from within
    // ShowRewarded.
    _whilePlaying = shared_from_this();
    AdNetwork::Current().ShowRewarded(placementName);
}
void IronSourceRewardedAd::Reward(Engine::AdReward reward) {
    // A reward that comes before the close spares the ad its wait. One that comes during the wait
    // is still heard, since the subscriptions last until End.
    delayCloseRewardedVideoAd = false;
    OnRewardedAdSuccess(std::make_shared<Data::Placement>(reward.placement, reward.name, reward.amount));
}
void IronSourceRewardedAd::Close() {
    // The exchange sets the flag and returns its old value, so only the first of Close and
    // ShowFailed gets past it.
    if (std::exchange(adIsClosing, true))
        return;
    Engine::Detach(CloseLater(std::static_pointer_cast<IronSourceRewardedAd>(shared_from_this())));
}
Engine::Task<void> IronSourceRewardedAd::CloseLater(std::shared_ptr<IronSourceRewardedAd> self) {
    // Read once, before the wait: a reward 500 ms into it is reported at once, but the close still
    // comes after the full 2000 ms.
    if (self->delayCloseRewardedVideoAd)
        co_await Engine::Delay(CloseDelayTimeInMills);
    self->OnRewardedAdClosed();
    self->End();
}
void IronSourceRewardedAd::ShowFailed(Engine::AdError error) {
    if (std::exchange(adIsClosing, true))
        return;
    Logger().ErrorFormat("rewarded video ad show failed with error {0}, {1}", error.code, error.text);
    OnRewardedAdFailure();
    End();
}
void IronSourceRewardedAd::End() {
    // The local pointer takes over the hold. Merely clearing _whilePlaying could destroy the ad
    // before Dispose and _onClose have run.
    const auto self = std::exchange(_whilePlaying, nullptr);
    Dispose();
    _onClose();
}

std::shared_ptr<IronSourceInterstitial> IronSourceInterstitial::Create(
    Core::Logging::Log logger, std::string placementName, std::shared_ptr<Interstitial::IInterstitialListener> listener,
    std::function<void()> onClose) {
    const std::shared_ptr<IronSourceInterstitial> ad(
        new IronSourceInterstitial(std::move(logger), std::move(placementName), std::move(listener)));
    ad->_onClose = std::move(onClose);
    ad->Listen();
    return ad;
}
void IronSourceInterstitial::Listen() {
    AdNetwork& network = AdNetwork::Current();
    _subscriptions.push_back(network.InterstitialClosed.Subscribe({this, &IronSourceInterstitial::Close}));
    _subscriptions.push_back(network.InterstitialLoadFailed.Subscribe({this, &IronSourceInterstitial::LoadFailed}));
    _subscriptions.push_back(network.InterstitialShowFailed.Subscribe({this, &IronSourceInterstitial::ShowFailed}));
}
void IronSourceInterstitial::Dispose() { _subscriptions.clear(); }

void IronSourceInterstitial::PresentAd() {
    _whilePlaying = shared_from_this();
    AdNetwork::Current().ShowInterstitial(PlacementName);
}
void IronSourceInterstitial::Close() {
    if (!IsActive())
        return;
    // Keeps the ad alive to the end of the method, as in IronSourceRewardedAd::End.
    const auto self = std::exchange(_whilePlaying, nullptr);
    _onClose();
    OnInterstitialClosed();
    Dispose();
}
void IronSourceInterstitial::LoadFailed(Engine::AdError error) {
    // Only logged: the listener isn't told, and the subscriptions stay.
    Logger().ErrorFormat("Interstitial error: {0}", error.text);
}
void IronSourceInterstitial::ShowFailed(Engine::AdError error) {
    if (!IsActive())
        return;
    const auto self = std::exchange(_whilePlaying, nullptr);
    Logger().ErrorFormat("Interstitial error: {0}", error.text);
    // The callback runs after a failure too, so it tells that the ad is over, not that it was
    // seen.
    _onClose();
    OnInterstitialFailure();
    Dispose();
}

static void Describe(Engine::TypeBuilder<IronSourceRewardedAdService>& type) {
    type.Base<RewardedAd::Services::BaseRewardedAdService>();
}
static void Describe(Engine::TypeBuilder<IronSourceInterstitialAdService>& type) {
    type.Base<Interstitial::Services::BaseInterstitialAdService>();
}
static const Engine::Described<IronSourceRewardedAdService> rewardedService;
static const Engine::Described<IronSourceInterstitialAdService> interstitialService;

}  // namespace QARVO::Ads::Mediation::Ironsource
