/*
 * Answers questions about live events as if none were on: null, false, an empty name, a default
 * time status or an empty list.
 */
#pragma once

#include "Engine/Platform/DateTime.h"
#include "GameData/Records/LiveEvents.h"
#include "GameData/Records/SpawnData.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

/// Stand-in: no live event is happening.
class LiveEventsManager {
public:
    struct TimeStatus {
        Engine::DateTime EndTime;
    };

    const Data::ReviveWithBonusData* GetReviveWithBonusData(const std::string& /*eventId*/) const {
        return nullptr;
    }
    // A reference is handed out, so the empty list has to be a member: a local one would be gone
    // before the caller reads it.
    const std::vector<Data::SpawnSetData>& EventSpawnSets() const { return _none; }
    bool IsEventSpawnID(const std::string& /*spawnId*/) const { return false; }
    std::string GetEventDisplayName(const std::string& /*eventId*/) const { return {}; }
    TimeStatus GetTimeStatusForEvent(const std::string& /*eventId*/) const { return {}; }

private:
    std::vector<Data::SpawnSetData> _none;
};

}  // namespace QARVO::Dunrail::Meta
