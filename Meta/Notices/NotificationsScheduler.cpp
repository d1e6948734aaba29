/*
 * Turns the state of events, hunts, offers and free gifts into reminders, each a text and a time
 * handed to DeviceNotificationsManager. ScheduleNotifications sets _data and _now and then runs
 * one method for each kind; those methods read both fields, so they can't run before it. Times
 * come either from a fixed time of day or from a number of hours before an end. A time that
 * doesn't fit is moved by a day, moved into the allowed hours, or dropped, depending on the kind.
 */
#include "Meta/Notices/NotificationsScheduler.h"

#include "Ads/AdPlacementsManager.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Requests/Groups.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Foundation/Dates/DateTimeExtensions.h"
#include "Foundation/Logging/AppLegacyLoggers.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/General.h"
#include "GameData/Records/LiveEvents.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Promotions.h"
#include "Meta/Competition/TopRunManager.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/Goals/WordHuntManager.h"
#include "Meta/LiveOps/PromotionStrategies.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Meta/Notices/DeviceNotificationsManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

using Common::DateTimeExtensions;
using Engine::DateTime;
using Engine::TimeSpan;

static std::string NameOfPlayer() { return AppManagers::Auth().SocialIntegration().GetLocalProviderName(); }

DateTime NotificationsScheduler::CreateDeliveryTime(DateTime time) const { return _manager.GetDeliveryTime(time); }
// Only the time of day of the two bounds counts; both are put on the day of the given time first.
// With 9:00 to 21:00, 2:30 becomes 9:00 of the same day and 23:00 becomes 21:00. An early time
// moves later, possibly past the end of what it announces, so callers compare the result with that
// end.
DateTime NotificationsScheduler::ClampDeliveryTime(DateTime time, DateTime earliest, DateTime latest) {
    const DateTime first = DateTimeExtensions::ToLocalDate(earliest, time),
                   last = DateTimeExtensions::ToLocalDate(latest, time);
    return time < first ? first : time > last ? last : time;
}

// Without settings or a profile nothing is scheduled. The methods below rely on this check and use
// both without asking again.
void NotificationsScheduler::ScheduleNotifications() {
    _data = GameDataManager::Instance().Notifications();
    if (!_data || !ProfileManager::Current())
        return;
    // Taken once, so that all the steps measure against the same moment.
    _now = AppCore::ClientTime();
    ScheduleDailyEvents();
    ScheduleWordHunt();
    ScheduleFreeStuff();
    ScheduleTopRun();
    ScheduleInactivity();
    ScheduleSeasonHunt();
    SchedulePromotion();
    ScheduleDailyVideo();
}

// What the day brings

void NotificationsScheduler::ScheduleDailyEvents() {
    const auto* const events = GameDataManager::Instance().LiveEvents();
    if (!events)
        return;
    for (const auto& [id, event] : events->Events) {
        // An event without a text key is one that isn't announced.
        if (event->NotificationText.empty())
            continue;
        const DateTime start =
            AppManagers::Scheduler().GetNextOccurrence(event->TimeSlot, false, ProfileManager::Current()).StartTime;
        // The offset moves the reminder from the start of the slot to a later hour: a start at
        // 0:00 with an offset of 10 gives 10:00.
        const DateTime time = CreateDeliveryTime(start.AddHours(_data->DailyEventOffsetHours));
        if (time > _now)
            _manager.Create(TextOf(id, *event), time);
        else
            Engine::LogWarning(
                "ScheduleDailyEventNotifications: Trying to schedule a notification for the past, this shouldn't "
                "happen!");
    }
}
/// The event of a character says who it is that day.
std::string NotificationsScheduler::TextOf(const std::string& eventId, Data::LiveEventData& event) {
    // The caller has already made sure that there are live events, so they are used here without a
    // check.
    const std::string text = LocalizationHelper::GetString(event.NotificationText);
    const auto& defaults = GameDataManager::Instance().LiveEvents()->DefaultEvents;
    // Only this event has a text with a gap for a name. The text of the others is returned as it
    // is, without formatting.
    if (!defaults || eventId != defaults->CharacterThursdayEventId)
        return text;
    const auto& log = AppLegacyLoggers::Instance().Meta;
    if (event.TimeSlot.empty()) {
        log.Error("liveEventData.TimeSlot is null. This shouldnt happen.");
        return text;
    }
    // The number of the occurrence picks the entry in the recurring data, and so the character
    // whose turn it is.
    const int occurrence =
        AppManagers::Scheduler().GetNextOccurrence(event.TimeSlot, false, ProfileManager::Current()).Occurrence;
    const Data::RecurringLiveEventData* const day = event.GetRecurringData(occurrence);
    // Goes on after logging: the fallback name below still fills the gap in the text.
    if (!day)
        log.Error("recurring live event data is null. This shouldnt happen.");
    // The first multiplier names the character. With no entry for the day, or one without
    // multipliers, the fallback string takes its place.
    return Engine::Format(text, day && !day->Multipliers.empty()
                                    ? LocalizationHelper::GetCharacterName(day->Multipliers.front().Id)
                                    : LocalizationHelper::GetNotificationFallBackString());
}

void NotificationsScheduler::ScheduleWordHunt() {
    const WordHuntManager& hunt = AppManagers::WordHunt();
    if (hunt.GetWordHuntRewards().empty())
        return;
    const bool isDone = hunt.WordHuntInstance.HasCompletedHunt();
    const DateTime today = DateTimeExtensions::ToLocalToday(_data->WordHuntReminderTime);
    // Only hours are compared. For a reminder at 18:30, 17:59 still gives today, but 18:10 already
    // gives tomorrow. A finished hunt moves on to tomorrow as well, since there is nothing left to
    // do today.
    const DateTime time = CreateDeliveryTime(_now.Hour() < today.Hour() && !isDone ? today : today.AddDays(1));
    _manager.Create(LocalizationHelper::GetNotificationBodyWordHunt(
                        NameOfPlayer(), LocalizationHelper::GetNotificationRewardDescription(hunt.GetNextReward())),
                    time);
}

void NotificationsScheduler::ScheduleFreeStuff() {
    DateTime time = CreateDeliveryTime(DateTimeExtensions::ToLocalToday(_data->DailyGiftReminderTime));
    // Waits a day if the time has passed or the box won't be free by then. A reminder in 2 hours
    // is 7200 seconds away; with 10800 seconds left for the box, it goes to tomorrow.
    if (time <= _now || (time - _now).TotalSeconds() < AppManagers::FreeStuff().GetTimeToNextFreeLootBox())
        time = time.AddDays(1);
    _manager.Create(LocalizationHelper::GetNotificationBodyDailyGift(NameOfPlayer()), time);
}
void NotificationsScheduler::ScheduleDailyVideo() {
    DateTime time = CreateDeliveryTime(DateTimeExtensions::ToLocalToday(_data->DailyVideoReminderTime));
    const bool areAllWatched = AppManagers::AdPlacements().IsRewardedAdCapped(AdPlacementOptionsId::DailyVideoID);
    // The views count afresh one day after the last reset. If that was yesterday at 20:00 and all
    // videos are watched, a reminder at 18:00 would come too early and moves to tomorrow. With
    // videos left, today's time stands.
    const DateTime next = ProfileManager::Current()->AdPlacement.AdPlacementsDailyViews.LastCapReset.AddDays(1);
    if (time <= _now || (areAllWatched && time < next))
        time = time.AddDays(1);
    _manager.Create(LocalizationHelper::GetNotificationBodyDailyVideo(NameOfPlayer()), time);
}

// What ends, and what was long ago

void NotificationsScheduler::ScheduleTopRun() {
    const auto topRun = AppManagers::TopRun().ActiveTopRun();
    if (!topRun)
        return;
    const DateTime time = ClampDeliveryTime(topRun->end.AddHours(-_data->TopRunReminderHours),
                                            _data->EarliestReminderTime, _data->LatestReminderTime);
    // The clamp can push the time past the end. A run that ends at 6:00 with a reminder 4 hours
    // before gives 2:00, which becomes 9:00 if that is the earliest, and is then dropped.
    if (time < topRun->end)
        _manager.Create(LocalizationHelper::GetNotificationBodyTopRun(NameOfPlayer()), time);
}
// Counts from this scheduling and not from a stored last visit, and keeps the present time of day.
void NotificationsScheduler::ScheduleInactivity() {
    _manager.Create(LocalizationHelper::GetNotificationBodyInactivity(), _now.AddDays(_data->InactivityReminderDays));
}

void NotificationsScheduler::ScheduleSeasonHunt() {
    const auto& hunt = AppManagers::SeasonHunt().CurrentSeasonHunt;
    if (!hunt || !hunt->Data || hunt->IsExpired())
        return;
    // The names follow the order of the fields in the time slot, so reordering those would
    // silently swap start and end here.
    const auto& [occurrence, start, end, isHappening] = hunt->TimeSlot;  // this year's
    const DateTime startReminder =
        CreateDeliveryTime(DateTimeExtensions::ToLocalDate(_data->SeasonHuntStartReminderTime, start));
    // Once the season has been announced this time lies in the past, and only the reminder of its
    // end remains.
    if (startReminder > _now)
        _manager.Create(LocalizationHelper::GetNotificationBodySeasonHuntStart(), startReminder);

    const DateTime endReminder = ClampDeliveryTime(CreateDeliveryTime(end.AddHours(-_data->SeasonHuntEndReminderHours)),
                                                   _data->EarliestReminderTime, _data->LatestReminderTime);
    const Data::SeasonPartData* const lastPart = hunt->Data->GetLastPart();
    // What is missing to the end of the last part: 1000 in total with 940 collected leaves 60.
    // Without a last part it is 0, which keeps the reminder below from being made.
    const int tokensLeft = lastPart ? lastPart->TotalTokens - hunt->CurrentTokens() : 0;
    // In a short season the end reminder could come before the one for the start, or after the end
    // because of the clamp. Both cases are dropped, as is a player who has all the tokens.
    if (endReminder > _now && endReminder > startReminder && endReminder < end && tokensLeft > 0)
        _manager.Create(LocalizationHelper::GetNotificationBodySeasonHuntEnd(tokensLeft), endReminder);
}

/// What comes in turn may be something that the player has.
static bool IsOwned(Data::PromotionData& promotion, int occurrence) {
    // Only a recurring promotion is resolved to a product here; the other types count as not
    // owned.
    if (promotion.PromotionType != Data::PromotionType::Recurring)
        return false;
    const Data::SalesData* const sale = RecurringPromotionStrategy::SaleOf(promotion, occurrence);
    const Data::ProductData* const product =
        sale ? GameDataManager::Instance().Products()->GetProduct(sale->ProductID) : nullptr;
    // A sale or product that can't be found counts as not owned, so the promotion stays a
    // candidate.
    return product && AppManagers::Shop().IsProductOwned(*product);
}
/// Of the offer that starts next, and doesn't end before anybody could be told.
void NotificationsScheduler::SchedulePromotion() {
    auto* const promotions = GameDataManager::Instance().Promotions();
    if (!promotions)
        return;
    // An offer that ends before this has no room for its last call. With an offset of 12 hours,
    // one that ends in 8 would need a reminder 4 hours ago.
    const DateTime threshold = _now.AddHours(_data->PromotionLastCallOffsetHours);
    std::string key;
    TimeSlotStatus next;
    for (Data::ScheduledPromotionData& each : promotions->AdHocPromotions) {
        // The promotion may be linked directly; if not, it is looked up by its id, which can fail.
        Data::PromotionData* const promotion =
            each.PromotionData ? each.PromotionData : promotions->GetPromotionData(each.ID);
        if (!promotion || !promotion->CommonDisplayData ||
            promotion->CommonDisplayData->LastCallNotificationKey.empty())
            continue;
        const TimeSlotStatus status =
            AppManagers::Scheduler().GetNextOccurrence(each.TimeSlotData, false, ProfileManager::Current());
        // An empty key means that none is chosen yet, which works because promotions without a key
        // were skipped above. The comparison is strict, so of two that start together the first in
        // the list stays.
        if (status.EndTime >= threshold && (key.empty() || status.StartTime < next.StartTime) &&
            !IsOwned(*promotion, status.Occurrence)) {
            key = promotion->CommonDisplayData->LastCallNotificationKey;
            next = status;
        }
    }
    if (key.empty())
        return;
    const DateTime time = ClampDeliveryTime(next.EndTime.AddHours(-_data->PromotionLastCallOffsetHours),
                                            _data->EarliestReminderTime, _data->LatestReminderTime);
    // As for the top run, a time that the clamp moved past the end is dropped.
    if (time < next.EndTime)
        _manager.Create(LocalizationHelper::GetString(key), time);
}

}  // namespace QARVO::Dunrail::Meta
