/*
 * Reports how the loading of one asset ended and how long it took, in an event that is cleared and
 * refilled by each Configure.
 */
#pragma once

#include "Analytics/AnalyticsDataEvent.h"

namespace QARVO::Dunrail::Meta {

/// An asset that failed to load, or took long.
class AssetLoadCompletionDataEvent final : public AnalyticsDataEvent {
public:
    AssetLoadCompletionDataEvent() : AnalyticsDataEvent("asset_load_completion") {}
    AssetLoadCompletionDataEvent& Configure(const std::string& assetId, bool success, std::int64_t milliseconds) {
        Clear();
        AddParameter("asset_id", assetId);
        // Sent as a number, 1 for success and 0 for failure, not as a bool.
        AddParameter("result", success ? 1 : 0);
        AddParameter("latency", milliseconds);
        return *this;
    }
};

}  // namespace QARVO::Dunrail::Meta
