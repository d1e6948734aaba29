#pragma once

#include "GameData/Records/Scheduler.h"
#include "GameData/TimeSlotStatus.h"
#include "Meta/LiveOps/NextEventHandler.h"

#include <memory>

namespace QARVO::Dunrail::Meta {

class ProfileModel;

/// How long something granted now may be kept.
enum class RewardExpirationStrategy { Time, CurrentSeason, CurrentSeasonOrTime };

/// Says when the time slots of game data are on, by the clock of the player's device: a slot that is written
/// to start at ten starts at ten everywhere.
///
/// When a slot that matters starts or ends, it has the game data read and processed anew. Whoever depends on
/// slots follows from that.
class SchedulerManager {
public:
    SchedulerManager();

    void Initialize();
    void Update();  // each frame; nothing happens in a run

    TimeSlotStatus GetTimeSlotStatus(const Data::TimeSlotData* slot) const;  // of none: not happening
    TimeSlotStatus GetTimeSlotStatus(const std::string& timeSlotId) const;
    TimeSlotStatus GetNextOccurrence(const Data::TimeSlotData* slot, bool includeHappening,
                                     const ProfileModel* profile) const;
    TimeSlotStatus GetNextOccurrence(const std::string& timeSlotId, bool includeHappening,
                                     const ProfileModel* profile) const;
    TimeSlotStatus GetLatestOccurrence(const Data::TimeSlotData* slot) const;  // of regular slots
    bool IsHappening(const TimeSlotStatus& status) const;

    /// When its first occurrence starts. An event of the player's own starts some slots; without a profile
    /// they never start.
    Engine::DateTime GetActualStartTime(const Data::TimeSlotData& slot, const ProfileModel* profile) const;

    void ObserveTimeSlot(const Data::TimeSlotData* slot) { _watcher->Register(slot); }
    const std::vector<NextEventHandler::NextEventEntry>& GetNextEvents() const { return _watcher->NextEventEntries(); }

    /// In milliseconds since 1970.
    std::int64_t GetExpirationFromDuration(std::int64_t durationMs, RewardExpirationStrategy strategy) const;

private:
    void RebuildWatcher();

    std::shared_ptr<NextEventHandler> _watcher;
};

}  // namespace QARVO::Dunrail::Meta
