/*
 * Decides whether a simulated placement is capped, and describes the simulated ads' settings to
 * the engine's type system. Rewarded ads and interstitials share one rule for capping, so a change
 * to it affects both. The descriptions name each field by hand: a field added to the header stays
 * undescribed until it is added here too.
 */
#include "Ads/Library/Editor/EditorAdConfiguration.h"

#include "Engine/Types.h"

namespace QARVO::Ads::Configuration {

using Rewarded = EditorAdConfiguration::RewardedAdRequestConfiguration;
using Interstitials = EditorAdConfiguration::InterstitialRequestConfiguration;

// With "None" the result is false for every placement, with "All" it is true for every one, and
// with "Shop" it is true for "Shop" alone. The comparison is by content and case counts.
static bool IsCapped(const std::string& capped, std::string_view placement) {
    return capped != EditorAdConfiguration::NoneAdPlacementsCappedOption &&
           (capped == EditorAdConfiguration::AllAdPlacementsCappedOption || capped == placement);
}
bool Rewarded::IsAdPlacementCapped(std::string_view placement) const { return IsCapped(_cappedAdPlacement, placement); }
bool Interstitials::IsAdPlacementCapped(std::string_view placement) const {
    return IsCapped(_cappedAdPlacement, placement);
}

static void Describe(Engine::TypeBuilder<Rewarded>& type) {
    type.Field<&Rewarded::_requestTimeout>()
        .Field<&Rewarded::_adAvailability>()
        .Field<&Rewarded::_watchDuration>()
        .Field<&Rewarded::_requestTimeoutProbability>()
        .Field<&Rewarded::_watchFailureRate>()
        .Field<&Rewarded::_requestWaitTime>()
        .Field<&Rewarded::_availabilityChangeDelay>()
        .Field<&Rewarded::_watchFailureType>()
        .Field<&Rewarded::_cappedAdPlacement>()
        .Field<&Rewarded::_adOpenDelay>();
}
static void Describe(Engine::TypeBuilder<Interstitials>& type) {
    type.Field<&Interstitials::_requestTimeout>()
        .Field<&Interstitials::_watchDuration>()
        .Field<&Interstitials::_requestFailureRate>()
        .Field<&Interstitials::_watchFailureRate>()
        .Field<&Interstitials::_requestWaitTime>()
        .Field<&Interstitials::_requestRestartDelay>()
        .Field<&Interstitials::_cappedAdPlacement>();
}
// Unlike the two above, this one is not static: the class declares it a friend, which already
// gives it external linkage, and it needs that friendship to name private fields.
void Describe(Engine::TypeBuilder<EditorAdConfiguration>& type) {
    using Self = EditorAdConfiguration;
    // What the base class describes is reached through Base, so only the fields added here are
    // listed.
    type.Base<AdConfiguration>()
        .Field<&Self::_rewardedAdRequestConfig>()
        .Field<&Self::_interstitialRequestConfig>()
        .Field<&Self::_editorAdCanvasSortOrder>();
}
static const Engine::Described<Rewarded> rewardedRequestConfiguration;
static const Engine::Described<Interstitials> interstitialRequestConfiguration;
static const Engine::Described<EditorAdConfiguration> editorAdConfiguration;

}  // namespace QARVO::Ads::Configuration
