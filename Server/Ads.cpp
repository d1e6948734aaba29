/*
 * Hands ads to a presenter function and turns its answer into signals. Show marks an ad as running
 * and posts the call to the presenter; the answer is posted again to End, which clears the mark
 * and tells the listeners.
 */
#include "Server/Ads.h"

#include "Engine/Task.h"

namespace Server {

void Ads::ShowRewarded(const std::string& placement) {
    if (HasRewarded())
        Show(Kind::Rewarded, placement);
    else
        Engine::Post([self = shared_from_this()] { self->RewardedShowFailed.Raise({1, "an ad is shown already"}); });
}
void Ads::ShowInterstitial(const std::string& placement) {
    if (HasInterstitial())
        Show(Kind::Interstitial, placement);
    else
        Engine::Post([self = shared_from_this()] { self->InterstitialShowFailed.Raise({1, "none is loaded"}); });
}

void Ads::Show(Kind kind, const std::string& placement) {
    _isShowing = true;
    // Used up as soon as it starts, so the next one needs LoadInterstitial again.
    if (kind == Kind::Interstitial)
        _hasInterstitial = false;
    // Posted, for the caller is still on his way when the ad begins, and the presenter when it ends.
    Engine::Post([self = shared_from_this(), kind, placement] {
        self->_present(kind, placement, [self, kind, placement](bool hasEarnedReward) {
            Engine::Post([self, kind, placement, hasEarnedReward] { self->End(kind, placement, hasEarnedReward); });
        });
    });
}
void Ads::End(Kind kind, const std::string& placement, bool hasEarnedReward) {
    // Cleared before the signals, so that a listener may start the next ad straight away.
    _isShowing = false;
    if (kind == Kind::Interstitial) {
        InterstitialClosed.Raise();
        return;
    }
    // The reward is told before the closing; an ad that earned none only closes.
    if (hasEarnedReward)
        Rewarded.Raise({placement, "reward", 1});
    RewardedClosed.Raise();
}

}  // namespace Server
