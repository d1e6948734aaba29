#include "Ads/Library/Editor/EditorAdConfiguration.h"

#include "Engine/Types.h"

namespace QARVO::Ads::Configuration {

using Rewarded = EditorAdConfiguration::RewardedAdRequestConfiguration;
using Interstitials = EditorAdConfiguration::InterstitialRequestConfiguration;

static bool IsCapped(const std::string& capped, std::string_view placement) {
    return capped != EditorAdConfiguration::NoneAdPlacementsCappedOption &&
           (capped == EditorAdConfiguration::AllAdPlacementsCappedOption || capped == placement);
}
bool Rewarded::IsAdPlacementCapped(std::string_view placement) const { return IsCapped(_cappedAdPlacement, placement); }
bool Interstitials::IsAdPlacementCapped(std::string_view placement) const {
    return IsCapped(_cappedAdPlacement, placement);
}

static void Describe(Engine::TypeBuilder<Rewarded>& type) {
    type.Field("_requestTimeout", &Rewarded::_requestTimeout)
        .Field("_adAvailability", &Rewarded::_adAvailability)
        .Field("_watchDuration", &Rewarded::_watchDuration)
        .Field("_requestTimeoutProbability", &Rewarded::_requestTimeoutProbability)
        .Field("_watchFailureRate", &Rewarded::_watchFailureRate)
        .Field("_requestWaitTime", &Rewarded::_requestWaitTime)
        .Field("_availabilityChangeDelay", &Rewarded::_availabilityChangeDelay)
        .Field("_watchFailureType", &Rewarded::_watchFailureType)
        .Field("_cappedAdPlacement", &Rewarded::_cappedAdPlacement)
        .Field("_adOpenDelay", &Rewarded::_adOpenDelay);
}
static void Describe(Engine::TypeBuilder<Interstitials>& type) {
    type.Field("_requestTimeout", &Interstitials::_requestTimeout)
        .Field("_watchDuration", &Interstitials::_watchDuration)
        .Field("_requestFailureRate", &Interstitials::_requestFailureRate)
        .Field("_watchFailureRate", &Interstitials::_watchFailureRate)
        .Field("_requestWaitTime", &Interstitials::_requestWaitTime)
        .Field("_requestRestartDelay", &Interstitials::_requestRestartDelay)
        .Field("_cappedAdPlacement", &Interstitials::_cappedAdPlacement);
}
void Describe(Engine::TypeBuilder<EditorAdConfiguration>& type) {
    using Self = EditorAdConfiguration;
    type.Base<AdConfiguration>()
        .Field("_rewardedAdRequestConfig", &Self::_rewardedAdRequestConfig)
        .Field("_interstitialRequestConfig", &Self::_interstitialRequestConfig)
        .Field("_editorAdCanvasSortOrder", &Self::_editorAdCanvasSortOrder);
}
static const Engine::Described<Rewarded> rewardedRequestConfiguration;
static const Engine::Described<Interstitials> interstitialRequestConfiguration;
static const Engine::Described<EditorAdConfiguration> editorAdConfiguration;

}  // namespace QARVO::Ads::Configuration
