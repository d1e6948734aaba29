#pragma once

#include "Analytics/AnalyticsDataEvent.h"

namespace QARVO::Dunrail::Meta {

/// An ad that nobody asked for began to play.
class InterstitialAdServedEvent final : public AnalyticsDataEvent {
public:
    InterstitialAdServedEvent() : AnalyticsDataEvent("interstitial_ad_served") {}
    InterstitialAdServedEvent& Configure(const std::string& placement) {
        Clear();
        AddParameter("placement", placement);
        AddParameter("available", 1);
        return *this;
    }
};

}  // namespace QARVO::Dunrail::Meta
