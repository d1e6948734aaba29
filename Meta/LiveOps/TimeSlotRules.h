#pragma once

#include "GameData/Records/Scheduler.h"
#include "GameData/TimeSlotStatus.h"

/// When a time slot is on. All of it follows from the slot, the moment at which it first starts, and what the
/// clock shows now; everything timed in the game stands on it.
namespace QARVO::Dunrail::Meta::TimeSlotRules {

TimeSlotStatus Status(const Data::TimeSlotData& slot, Engine::DateTime start, Engine::DateTime now);

/// The occurrence to come, never one behind the slot's last; or the present one, when that counts.
TimeSlotStatus NextOccurrence(const Data::TimeSlotData& slot, Engine::DateTime start, Engine::DateTime now,
                              bool includeHappening);

/// The last one that has started, also when it is over.
TimeSlotStatus LatestOccurrence(const Data::TimeSlotData& slot, Engine::DateTime start, Engine::DateTime now);

}  // namespace QARVO::Dunrail::Meta::TimeSlotRules
