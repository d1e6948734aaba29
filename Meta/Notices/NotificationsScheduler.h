#pragma once

#include "Engine/Platform/DateTime.h"

#include <string>

namespace QARVO::Dunrail::Meta {

class DeviceNotificationsManager;
namespace Data {
struct LiveEventData;
struct NotificationsData;
}  // namespace Data

/// Works out what to remind the player of, and when: of what begins, what is free again, and what ends soon.
class NotificationsScheduler {
public:
    explicit NotificationsScheduler(DeviceNotificationsManager& manager) : _manager(manager) {}

    void ScheduleNotifications();

    Engine::DateTime CreateDeliveryTime(Engine::DateTime time) const;
    /// Nobody is woken at night: the two others say from when to when on that day.
    static Engine::DateTime ClampDeliveryTime(Engine::DateTime time, Engine::DateTime earliest,
                                              Engine::DateTime latest);

private:
    void ScheduleDailyEvents();
    void ScheduleWordHunt();
    void ScheduleFreeStuff();
    void ScheduleTopRun();
    void ScheduleInactivity();
    void ScheduleSeasonHunt();
    void SchedulePromotion();
    void ScheduleDailyVideo();
    static std::string TextOf(const std::string& eventId, Data::LiveEventData& event);

    DeviceNotificationsManager& _manager;
    const Data::NotificationsData* _data = nullptr;  // while it schedules
    Engine::DateTime _now;
};

}  // namespace QARVO::Dunrail::Meta
