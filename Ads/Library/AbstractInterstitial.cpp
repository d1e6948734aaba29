/*
 * Takes an interstitial from Ready through Playing to Success or Failure. The provider's reports
 * set the status at once, while the listener is told later through AdDispatcher.
 */
#include "Ads/Library/AbstractInterstitial.h"

#include "Ads/Library/AdDispatcher.h"

namespace QARVO::Ads::Interstitial {

void AbstractInterstitial::Play() {
    if (Status != InterstitialStatus::Ready) {
        _logger.Error("Cannot play interstitial when it isn't ready");
        return;
    }
    // Set before the ad is presented, so that an end reported from within PresentAd isn't
    // overwritten.
    Status = InterstitialStatus::Playing;
    PresentAd();
}

void AbstractInterstitial::OnInterstitialClosed() {
    _logger.Error("Interstitial Closed");
    Status = InterstitialStatus::Success;
    if (_listener)
        AdDispatcher::Enqueue([self = shared_from_this()] {
            // The listener is looked up when the queued call runs, so one removed in the meantime
            // hears nothing. The local copy keeps it alive during the call.
            if (const auto listener = self->_listener)
                listener->OnInterstitialClosed(self->Status);
        });
}

void AbstractInterstitial::OnInterstitialFailure() {
    _logger.Error("Interstitial Failure");
    Status = InterstitialStatus::Failure;
    if (_listener)
        AdDispatcher::Enqueue([listener = _listener] { listener->OnInterstitialWatchFailure(); });
}

}  // namespace QARVO::Ads::Interstitial
