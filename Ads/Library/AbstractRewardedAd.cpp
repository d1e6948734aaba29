/*
 * Takes a rewarded ad from Ready to its end and passes the result to whoever offered it. The
 * reward and the closing arrive as separate reports: the first is just stored, and the second
 * sends status and reward to the listener through AdDispatcher.
 */
#include "Ads/Library/AbstractRewardedAd.h"

#include "Ads/Library/AdDispatcher.h"

namespace QARVO::Ads::RewardedAd {

bool AbstractRewardedAd::Play() {
    if (Status != RewardedAdStatus::Ready) {
        _logger.Error("Cannot play rewarded ad when it isn't ready");
        return false;
    }
    Status = RewardedAdStatus::Playing;
    PresentAd();
    return true;
}

// Tells nobody yet; the listener gets the reward with the closing.
void AbstractRewardedAd::OnRewardedAdSuccess(std::shared_ptr<const Data::Placement> placement) {
    Status = RewardedAdStatus::Success;
    _placement = std::move(placement);
}

void AbstractRewardedAd::OnRewardedAdClosed() {
    // A reward that came before has already changed the status to Success, which must not be
    // touched here.
    if (Status == RewardedAdStatus::Playing)
        Status = RewardedAdStatus::Failure;  // closed without a reward
    if (_listener)
        AdDispatcher::Enqueue([self = shared_from_this()] {
            if (self->_listener)
                self->_listener->OnRewardedAdClosed(self->Status, self->_placement);
        });
}

void AbstractRewardedAd::OnRewardedAdFailure() {
    Status = RewardedAdStatus::Failure;
    if (_listener)
        AdDispatcher::Enqueue([listener = _listener] {
            if (listener)
                listener->OnRewardedAdWatchFailure();
        });
}

}  // namespace QARVO::Ads::RewardedAd
