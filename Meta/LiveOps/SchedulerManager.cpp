/*
 * Tells when a time slot starts, ends and comes again, by passing its actual start and the client
 * clock to TimeSlotRules. It also keeps the watcher that has the data processed anew at the next
 * change, and works out when rewards expire. A missing slot gives an empty status instead of an
 * error. The watcher holds pointers into the game data and times that can depend on the profile,
 * so it is built anew after a change of either.
 */
#include "Meta/LiveOps/SchedulerManager.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Foundation/Dates/DateTimeExtensions.h"
#include "Foundation/Logging/Log.h"
#include "Foundation/Logging/LogChannels.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/LiveEvents.h"
#include "GameData/Records/Promotions.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/LiveOps/TimeSlotRules.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail::Meta {

using Engine::DateTime;

static const Core::Logging::Log& SchedulerLog() {
    using Core::Logging::LogLevel;
    static const Core::Logging::Log log(
        Core::Logging::LogChannels::Engine("SchedulerManager", LogLevel::Error | LogLevel::Warning));
    return log;
}

// There from the start, so Update needs no null check before the first rebuild. It has to be a
// shared pointer, as the watcher calls shared_from_this for its reload.
SchedulerManager::SchedulerManager() : _watcher(std::make_shared<NextEventHandler>()) {}

void SchedulerManager::Initialize() {
    AppManagers::Profiles().OnProfileLoaded.Add({this, &SchedulerManager::RebuildWatcher});
    AppManagers::Profiles().OnProfileMerged.Add({this, &SchedulerManager::RebuildWatcher});
    GameDataManager::Instance().OnGameDataProcessed.Add({this, &SchedulerManager::RebuildWatcher});
}

void SchedulerManager::Update() {
    // The watcher starts no reload during a run. A change that falls due then stays in its list
    // and is noticed afterwards.
    if (!AppManagers::CoreRunner().IsInActiveRun)
        _watcher->Update();
}

/// Slots of hunts are entered anew by their managers, which hear of the same event later.
void SchedulerManager::RebuildWatcher() {
    // Replaced even without scheduler data, so that no pointer to old slots is left here. A
    // watcher still waiting for its reload lives on, as that task holds a reference to it.
    _watcher = std::make_shared<NextEventHandler>();
    const GameDataManager& data = GameDataManager::Instance();
    Data::SchedulerData* const scheduler = data.Scheduler();
    if (!scheduler)
        return;
    // Register passes over null and a slot it already has, so promotions and events may share one.
    if (const auto* promotions = data.Promotions())
        for (Data::ScheduledPromotionData* promotion : promotions->AllPromotions)
            _watcher->Register(scheduler->GetTimeSlotData(promotion->TimeSlot));
    if (const auto* events = data.LiveEvents())
        for (const auto& [id, event] : events->Events)
            _watcher->Register(scheduler->GetTimeSlotData(event->TimeSlot));
}

// Slots

DateTime SchedulerManager::GetActualStartTime(const Data::TimeSlotData& slot, const ProfileModel* profile) const {
    if (slot.TimeSlotType == Data::TimeSlotType::Regular)  // by the player's clock, also in what he saves
        return Common::DateTimeExtensions::ToLocal(slot.StartTime).As(Engine::DateTimeKind::Local);
    // The last possible date stands for not begun, and the same goes for an unknown event below.
    if (!profile)
        return DateTime::Last();
    if (slot.EventId == "TutorialCompleted")
        return profile->Tutorial.TutorialCompletionTime;
    // RandomNotOwnedPromotionStrategy hands over the slot's ID when it saves its choice, and this
    // lookup goes by that ID.
    if (slot.EventId == "PromotionOffered")
        return profile->Shop.GetResolvedPromotionTime(slot.ID);
    SchedulerLog().Error("Timeslot event not supported " + slot.EventId);
    return DateTime::Last();
}

static const Data::TimeSlotData* Find(const std::string& id) {
    Data::SchedulerData* const scheduler = GameDataManager::Instance().Scheduler();
    return scheduler ? scheduler->GetTimeSlotData(id) : nullptr;
}

TimeSlotStatus SchedulerManager::GetTimeSlotStatus(const Data::TimeSlotData* slot) const {
    return slot ? TimeSlotRules::Status(*slot, GetActualStartTime(*slot, ProfileManager::Current()),
                                        AppCore::ClientTime())
                : TimeSlotStatus();
}
TimeSlotStatus SchedulerManager::GetTimeSlotStatus(const std::string& timeSlotId) const {
    return GetTimeSlotStatus(Find(timeSlotId));
}
TimeSlotStatus SchedulerManager::GetNextOccurrence(const Data::TimeSlotData* slot, bool includeHappening,
                                                   const ProfileModel* profile) const {
    return slot ? TimeSlotRules::NextOccurrence(*slot, GetActualStartTime(*slot, profile), AppCore::ClientTime(),
                                                includeHappening)
                : TimeSlotStatus();
}
TimeSlotStatus SchedulerManager::GetNextOccurrence(const std::string& timeSlotId, bool includeHappening,
                                                   const ProfileModel* profile) const {
    return GetNextOccurrence(Find(timeSlotId), includeHappening, profile);
}
TimeSlotStatus SchedulerManager::GetLatestOccurrence(const Data::TimeSlotData* slot) const {
    // No profile is given, so a slot that begins with a player's event gets the last date as its
    // start; a Regular one has its real start.
    return slot ? TimeSlotRules::LatestOccurrence(*slot, GetActualStartTime(*slot, nullptr), AppCore::ClientTime())
                : TimeSlotStatus();
}
bool SchedulerManager::IsHappening(const TimeSlotStatus& status) const {
    const DateTime now = AppCore::ClientTime();
    // Judged by the clock now, not by the Happening stored in the status, so a status may be kept
    // and asked again. Both ends count: from 10:00 to 12:00, 12:00 sharp is still in.
    return status != TimeSlotStatus() && status.StartTime <= now && now <= status.EndTime;
}

// Rewards

std::int64_t SchedulerManager::GetExpirationFromDuration(std::int64_t durationMs,
                                                         RewardExpirationStrategy strategy) const {
    const DateTime now = AppCore::ClientTime();
    const std::int64_t unixNow = (now.ToUtc() - DateTime::UnixEpoch()).ticks / Engine::TimeSpan::TicksPerMillisecond;
    const auto& season = AppManagers::SeasonHunt().CurrentSeasonHunt;
    // Without a season this falls back on the duration, so the three strategies below agree.
    const std::int64_t untilItsEnd =
        season ? (season->TimeSlot.EndTime - now).ticks / Engine::TimeSpan::TicksPerMillisecond : durationMs;
    switch (strategy) {
        case RewardExpirationStrategy::Time:
            return unixNow + durationMs;
        case RewardExpirationStrategy::CurrentSeason:
            return unixNow + untilItsEnd;
        // With a duration of 3 days and a season that ends in 1 day, Time gives 3 days,
        // CurrentSeason 1 and this one 1; with 5 days of season left, this one gives 3.
        case RewardExpirationStrategy::CurrentSeasonOrTime:
            return unixNow + std::min(durationMs, untilItsEnd);
        // With any other strategy the reward expires at this very moment.
        default:
            return unixNow;
    }
}

}  // namespace QARVO::Dunrail::Meta
