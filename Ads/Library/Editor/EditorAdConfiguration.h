/*
 * Holds the settings that simulated ads run on, with one set for rewarded ads, one for
 * interstitials and a sort order for the canvas that shows them. Callers can only read them, while
 * the befriended Describe reaches the private members. The editor services take such a set from
 * each request and work out from it when the answer comes and what it is.
 */
#pragma once

#include "Ads/Library/AdConfiguration.h"

namespace QARVO::Ads::Configuration {

// Always keeps the result of the wait, Never turns it into a timeout, and Sometimes draws a new
// result at random.
enum class AdAvailability { Always, Never, Sometimes };
// After a failure, ForceClose ends the ad at once, while ManualClose leaves it up until the key is
// pressed.
enum class WatchFailureType { ForceClose, ManualClose };

/// How simulated ads load, play and fail.
class EditorAdConfiguration final : public AdConfiguration {
public:
    // These two share one field with real placement names, so a placement called "All" or "None"
    // could not be capped on its own.
    static constexpr const char* AllAdPlacementsCappedOption = "All";
    static constexpr const char* NoneAdPlacementsCappedOption = "None";

    // Times are in seconds; rates and probabilities go from 0 to 1.

    struct RewardedAdRequestConfiguration {
        int _requestTimeout = 20;
        AdAvailability _adAvailability = AdAvailability::Always;
        int _watchDuration = 5;
        float _requestTimeoutProbability = 0.5f;  // of ads that are there sometimes
        float _watchFailureRate = 0.0f;
        int _requestWaitTime = 3;
        // Added to _requestWaitTime, except when the availability is Never.
        int _availabilityChangeDelay = 0;
        WatchFailureType _watchFailureType = WatchFailureType::ManualClose;
        std::string _cappedAdPlacement = NoneAdPlacementsCappedOption;
        float _adOpenDelay = 0.0f;

        bool IsAdPlacementCapped(std::string_view placement) const;
    };
    struct InterstitialRequestConfiguration {
        int _requestTimeout = 5;
        int _watchDuration = 5;
        // A random draw below this value turns the request into a timeout.
        float _requestFailureRate = 0.0f;
        float _watchFailureRate = 0.0f;
        int _requestWaitTime = 3;
        float _requestRestartDelay = 5.0f;
        std::string _cappedAdPlacement = NoneAdPlacementsCappedOption;

        bool IsAdPlacementCapped(std::string_view placement) const;
    };

    const RewardedAdRequestConfiguration& RewardedAdRequestConfig() const { return _rewardedAdRequestConfig; }
    const InterstitialRequestConfiguration& InterstitialRequestConfig() const { return _interstitialRequestConfig; }
    int EditorAdCanvasSortOrder() const { return _editorAdCanvasSortOrder; }

private:
    friend void Describe(Engine::TypeBuilder<EditorAdConfiguration>& type);

    RewardedAdRequestConfiguration _rewardedAdRequestConfig;
    InterstitialRequestConfiguration _interstitialRequestConfig;
    int _editorAdCanvasSortOrder = 0;
};

}  // namespace QARVO::Ads::Configuration
