#pragma once

#include "Foundation/Logging/Log.h"

#include <memory>
#include <string>

namespace QARVO::Ads::Interstitial {

enum class InterstitialStatus { Ready, Playing, Success, Failure };

/// Hears on the main thread how an interstitial ended.
struct IInterstitialListener {
    virtual ~IInterstitialListener() = default;
    virtual void OnInterstitialClosed(InterstitialStatus status) = 0;
    virtual void OnInterstitialWatchFailure() = 0;
};

/// One ad that pays nothing, from its loading to its end. It is played once.
///
/// It holds its listener: a button may have moved on to its next ad, and a screen may be gone, when it ends.
class AbstractInterstitial : public std::enable_shared_from_this<AbstractInterstitial> {
public:
    AbstractInterstitial(Core::Logging::Log logger, std::string placementName,
                         std::shared_ptr<IInterstitialListener> listener)
        : PlacementName(std::move(placementName)), _listener(std::move(listener)), _logger(std::move(logger)) {}
    virtual ~AbstractInterstitial() = default;

    void Play();
    bool IsActive() const { return Status == InterstitialStatus::Playing; }
    void RemoveListener() { _listener = nullptr; }

    // Called by the provider's class, on the thread on which the network reports.
    void OnInterstitialClosed();
    void OnInterstitialFailure();

    virtual void Dispose() = 0;

    const std::string PlacementName;
    InterstitialStatus Status = InterstitialStatus::Ready;

protected:
    virtual void PresentAd() = 0;
    const Core::Logging::Log& Logger() const { return _logger; }

private:
    std::shared_ptr<IInterstitialListener> _listener;
    Core::Logging::Log _logger;
};

}  // namespace QARVO::Ads::Interstitial
