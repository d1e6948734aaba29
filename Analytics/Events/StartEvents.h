#pragma once

#include "Analytics/AnalyticsDataEvent.h"

namespace QARVO::Dunrail::Meta {

/// What the game runs on; told once for each installation.
class DeviceInfoEvent final : public AnalyticsDataEvent {
public:
    DeviceInfoEvent() : AnalyticsDataEvent("device_info") {}
    DeviceInfoEvent& Configure(int deviceRating, int gpuRating, int cpuRating);
};

/// The first half of the start is over.
class BootstrapCompletedEvent final : public AnalyticsDataEvent {
public:
    BootstrapCompletedEvent() : AnalyticsDataEvent("bootstrap_completed") {}
    BootstrapCompletedEvent& Configure(std::string sequenceId, bool isOnline, std::int64_t loadingMilliseconds) {
        Clear();
        AddParameter("sequence_id", std::move(sequenceId));
        AddParameter("online", isOnline ? 1 : 0);
        AddParameter("loading_time", loadingMilliseconds);
        return *this;
    }
};

/// Progress came from another installation of the game.
class SaveGameTransferEvent final : public AnalyticsDataEvent {
public:
    enum class TransferStatus { None, Requested, Failed, Successful };

    SaveGameTransferEvent() : AnalyticsDataEvent("save_game_transfer") {}
    SaveGameTransferEvent& Configure(bool isFromCloud, TransferStatus status);
};

}  // namespace QARVO::Dunrail::Meta
