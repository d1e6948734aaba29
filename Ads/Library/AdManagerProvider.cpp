/*
 * Carries out what is common to all providers: it announces when ads open and close, and queues
 * requests. A request is built by the concrete provider and handed to the `AdRequestManager`,
 * which must exist by then. The events are shared by all providers of a world, while the flag for
 * a playing rewarded ad belongs to each provider.
 */
#include "Ads/Library/AdManagerProvider.h"

#include "Ads/Library/AdRequestManager.h"

namespace QARVO::Ads::Provider {

namespace {
struct Events {
    std::shared_ptr<Engine::Event<>> played = std::make_shared<Engine::Event<>>(),
                                     closed = std::make_shared<Engine::Event<>>(),
                                     interstitialOpened = std::make_shared<Engine::Event<>>(),
                                     interstitialClosed = std::make_shared<Engine::Event<>>();
};
// One set of events per world, so handlers of one world are not called for the ads of another.
Engine::PerWorld<Events> events;
}  // namespace

Engine::Event<>& BaseAdManagerProvider::OnAnyAdPlayedAction() { return *events->played; }
Engine::Event<>& BaseAdManagerProvider::OnAnyAdClosedAction() { return *events->closed; }
Engine::Event<>& BaseAdManagerProvider::OnAnyInterstitialOpened() { return *events->interstitialOpened; }
Engine::Event<>& BaseAdManagerProvider::OnAnyInterstitialClosed() { return *events->interstitialClosed; }

// The derived class decides what the request is; this method only passes it to the queue for
// rewarded ads.
void BaseAdManagerProvider::RequestRewardedAd(std::string placementName, OnResponse onResponse,
                                              Engine::CancellationSource tokenSource,
                                              Services::RequestType requestType) {
    Network::AdRequestManager::Instance()->EnqueueRewardedAd(
        CreateRewardedAdRequest(std::move(placementName), std::move(onResponse), std::move(tokenSource), requestType));
}
void BaseAdManagerProvider::RequestInterstitial(std::string placementName, OnResponse onResponse,
                                                Engine::CancellationSource tokenSource,
                                                Services::RequestType requestType) {
    Network::AdRequestManager::Instance()->EnqueueInterstitial(CreateInterstitialAdRequest(
        std::move(placementName), std::move(onResponse), std::move(tokenSource), requestType));
}

bool BaseAdManagerProvider::Play(RewardedAd::AbstractRewardedAd& ad) {
    // Set before `Play`, so that an ad which closes during that call can still clear it. Set
    // afterwards, it would stay true with nothing playing.
    _isAnyRewardedAdPlaying = true;
    const bool hasStarted = ad.Play();
    OnAnyAdPlayedAction().Raise();
    return hasStarted;
}
bool BaseAdManagerProvider::Play(Interstitial::AbstractInterstitial& interstitial) {
    // Raised before the interstitial starts, whereas the event of a rewarded ad follows its
    // `Play`.
    OnAnyInterstitialOpened().Raise();
    interstitial.Play();
    return true;
}

void BaseAdManagerProvider::OnRewardedAdClosed() {
    // Cleared before the event, so handlers no longer see an active ad. One that plays the next ad
    // at once also keeps the flag which that sets.
    _isAnyRewardedAdPlaying = false;
    OnAnyAdClosedAction().Raise();
}
void BaseAdManagerProvider::OnInterstitialClosed() { OnAnyInterstitialClosed().Raise(); }

static void Describe(Engine::TypeBuilder<BaseAdManagerProvider>&) {}
static void Describe(Engine::TypeBuilder<IAdapterOnPreInit>&) {}
static void Describe(Engine::TypeBuilder<IAdapterOnPostInit>&) {}
static const Engine::Described<BaseAdManagerProvider> provider;
static const Engine::Described<IAdapterOnPreInit> preInit;
static const Engine::Described<IAdapterOnPostInit> postInit;

}  // namespace QARVO::Ads::Provider
