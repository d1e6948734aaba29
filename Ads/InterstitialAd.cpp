/*
 * Requests and plays full-screen ads through the ad library, and tells whoever waits when it is
 * over. The object registers itself as listener, once when a request is answered and again just
 * before playing. The callback then runs from the listener methods, or directly when nothing could
 * be played.
 */
#include "Ads/InterstitialAd.h"

#include "Ads/Library/AdManager.h"
#include "Analytics/AnalyticsManager.h"
#include "App/AppManagers.h"

namespace QARVO::Dunrail::Meta {

using Ads::AdManager;

bool BaseInterstitialAd::IsReady(const std::string& placementId) const {
    return AdManager::Instance().HasInterstitialReady(placementId);
}
void BaseInterstitialAd::RequestInterstitial(const std::string& placementId, Ads::Services::RequestType type,
                                             Engine::CancellationSource tokenSource) {
    // The lambda holds a shared_ptr to this object, so it lives until the request is answered,
    // even if its owner has let go of it.
    AdManager::Instance().RequestInterstitial(placementId, type, std::move(tokenSource),
                                              [self = shared_from_this(), placementId](const auto&...) {
                                                  AdManager::Instance().CreateInterstitial(placementId, self);
                                              });
}
bool BaseInterstitialAd::TryPlayInterstitial(const std::string& placementId) {
    AdManager& ads = AdManager::Instance();
    if (ads.HasInterstitialReady(placementId))  // somebody else may have asked for it last, and would hear of its end
        ads.CreateInterstitial(placementId, shared_from_this());
    if (ads.PlayLoadedInterstitial(placementId))
        return true;
    // No ad began, so no listener will report an end. The callback has already run when the caller
    // gets false.
    CallDone();
    return false;
}
void BaseInterstitialAd::CallDone() {
    // Runs a copy, so that replacing the callback from within doesn't destroy the function that is
    // running. It stays set afterwards and runs again for the next ad.
    if (const Callback done = _onDone)  // it may set another one
        done();
}

bool InterstitialAd::PrepareInterstitial(const std::string& placementId) {
    if (IsReady(placementId))
        return true;
    if (AdManager::Instance().IsInitialized())  // a game without ads has home screens, too
        RequestInterstitial(placementId);
    return false;
}
void InterstitialAd::RequestInterstitial(const std::string& placementId) {
    // Cancels the earlier request before its source is replaced; afterwards there would be no
    // handle left here to cancel it with.
    _tokenSource.Cancel();
    _tokenSource = Engine::CancellationSource();
    BaseInterstitialAd::RequestInterstitial(placementId, Ads::Services::RequestType::Multiple, _tokenSource);
}
bool InterstitialAd::TryShowInterstitial(const std::string& placementId) {
    // The event is logged just for ads that began.
    if (!TryPlayInterstitial(placementId))
        return false;
    AppManagers::Analytics().LogEvent(_interstitialAdServedEvent.Configure(placementId));
    return true;
}

}  // namespace QARVO::Dunrail::Meta
