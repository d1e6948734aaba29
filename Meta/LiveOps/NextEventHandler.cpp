#include "Meta/LiveOps/NextEventHandler.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/Platform/Log.h"
#include "Meta/LiveOps/DataProcessor.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

using Engine::DateTime;

static constexpr double SecondsBetweenUpdates = 1.0, SecondsAfterFailure = 60.0;

/// None when the slot has nothing more to come. Of an occurrence that repeats, only the start counts: whoever
/// depends on it looks at the clock himself.
static DateTime ComputeNextChange(const Data::TimeSlotData& slot) {
    const TimeSlotStatus next = AppManagers::Scheduler().GetNextOccurrence(&slot, false, ProfileManager::Current());
    if (next.Happening)
        return next.EndTime;
    return next.StartTime > AppCore::ClientTime() ? next.StartTime : DateTime();
}

NextEventHandler::NextEventHandler()
    : _lastCheck(AppCore::ClientTime()), _secondsBetweenUpdates(SecondsBetweenUpdates) {}

void NextEventHandler::Register(const Data::TimeSlotData* slot) {
    if (!slot || std::ranges::find(_entries, slot, &NextEventEntry::TimeSlotData) != _entries.end())
        return;
    const DateTime change = ComputeNextChange(*slot);
    if (change.Ticks() == 0)
        return;
    const auto later = std::ranges::upper_bound(_entries, change, {}, &NextEventEntry::NextChange);
    _entries.insert(later, {change, slot});
}

void NextEventHandler::Update() {
    const DateTime now = AppCore::ClientTime();
    if (now.AddMinutes(1) < _lastCheck) {
        // The clock was set back: what was to come next no longer is. Who looks anew at once finds out.
        _lastCheck = DateTime();
        for (NextEventEntry& entry : _entries)
            entry.NextChange = DateTime();
    }
    if (DataProcessor::ProcessInProgress() || now <= _lastCheck.AddSeconds(_secondsBetweenUpdates))
        return;
    _lastCheck = now;
    _secondsBetweenUpdates = SecondsBetweenUpdates;
    CheckForTimeSlotExpiration();
}

void NextEventHandler::CheckForTimeSlotExpiration() {
    if (_entries.empty() || AppCore::ClientTime() <= _entries.front().NextChange)
        return;
    // A reload that works replaces this watcher. One that fails leaves all as it is, for another try.
    Engine::Detach([](std::shared_ptr<NextEventHandler> self) -> Engine::Task<void> {
        try {
            co_await DataProcessor::LoadAndProcessData();
        } catch (const std::exception& failure) {
            Engine::LogError(std::string("The game data could not be read anew: ") + failure.what());
            self->_secondsBetweenUpdates = SecondsAfterFailure;
        }
    }(shared_from_this()));
}

}  // namespace QARVO::Dunrail::Meta
