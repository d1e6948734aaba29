#pragma once

#include "Foundation/Events/EventChannel.h"

namespace QARVO::Dunrail {

enum class AnalyticsAdType { Interstitial, RewardedVideo };

/// What a button for an ad tells: that it was tapped, or how the ad ended.
struct RewardedAdSummary {
    std::string Placement;
    int Screen = 0;
    bool Completed = false;
    bool IsAdReady = false;
    AnalyticsAdType AdType = AnalyticsAdType::Interstitial;
};
class EventChannelRewardedAdSummary final : public Common::EventChannelOf<RewardedAdSummary> {};

}  // namespace QARVO::Dunrail
