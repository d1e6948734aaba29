/*
 * Plans the reminders when the game loses focus and cancels them when it returns. `HandleFocus`
 * drives this: on leaving, `RegisterNotifications` checks permission, settings and age, lets the
 * scheduler run, and sends what `_enqueued` then holds. `Create` is the way into that list, and
 * `Trigger` uses it too but sends at once. `Initialize` must come first, since the focus path uses
 * the implementation and the scheduler without checking them.
 */
#include "Meta/Notices/DeviceNotificationsManager.h"

#include "App/AppCore.h"
#include "App/AppLifeCycle.h"
#include "App/AppManagers.h"
#include "App/Consent/DataProtectionManager.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Preferences.h"
#include "Foundation/Logging/LogChannels.h"
#include "Meta/Notices/DeviceNotification.h"
#include "Meta/Notices/NotificationsScheduler.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

using Core::Logging::LogChannels;
using Core::Logging::LogLevel;
using Engine::DateTime;

DeviceNotificationsManager::DeviceNotificationsManager()
    : _logger(LogChannels::Engine("DeviceNotificationsManager", LogLevel::Error | LogLevel::Info)) {}
// Defined here because the header only declares the types held by the `unique_ptr` members, and
// deleting them needs the full types.
DeviceNotificationsManager::~DeviceNotificationsManager() = default;

void DeviceNotificationsManager::Initialize() {
    _implementation = std::make_unique<GoogleDeviceNotificationsImplementation>(_logger);
    _implementation->Initialize();
    _scheduler = std::make_unique<NotificationsScheduler>(*this);
    // Added last, so that both members exist when the first change of focus arrives.
    if (const auto& lifeCycle = AppCore::Instance().LifeCycle())
        lifeCycle->OnApplicationFocusEvent.Add({this, &DeviceNotificationsManager::HandleFocus});
}
void DeviceNotificationsManager::Update() {
    if (_implementation)
        _implementation->Update();
}
void DeviceNotificationsManager::TriggerNext() {
    if (_implementation)
        _implementation->TriggerNext();
}

Engine::Task<void> DeviceNotificationsManager::RequestAuthorization(bool force) {
    // Comes before the count, so these starts are not counted, and `force` does not get around it.
    if (!AppManagers::DataProtection().IsOfSafeAge()) {
        _logger.Info("Skipping notifications authorization because of age check");
        co_return;
    }
    // With 8 stored, this start is the 9th: it is noted and nothing is asked. With 9 stored, the
    // count reaches 10 and the question comes.
    const int count = Engine::Preferences::GetInt(LaunchesPlayerPrefKey) + 1;
    if (count < DisableForLaunches && !force) {
        _logger.Info("Skipping notifications authorization because minimum launches");
        Engine::Preferences::SetInt(LaunchesPlayerPrefKey, count);
        co_return;
    }
    _hasAuthorization = _implementation && co_await _implementation->RequestAuthorization();
    // Stores the threshold itself, so later starts ask again at once. This also holds after a
    // forced request on an early start.
    Engine::Preferences::SetInt(LaunchesPlayerPrefKey, DisableForLaunches);
}

// One reminder

DateTime DeviceNotificationsManager::GetDeliveryTime(DateTime time) const {
    // At 18:00:00 a time of 18:00:02 moves to tomorrow, while 18:00:03 stays. One day is added at
    // most, however old the time is.
    return time - MinimumNotificationTime <= AppCore::ClientTime() ? time.AddDays(1) : time;
}

/// From the moment, so that no reminder of another day has it; and no other of this one.
int DeviceNotificationsManager::NewId() const {
    const DateTime now = DateTime::Now();
    const std::string moment =
        Engine::Format("{0:00}{1:00}{2:00}{3:00}{4:00}{5:00}{6:000000}", now.Year() % 100, now.Month(), now.Day(),
                       now.Hour(), now.Minute(), now.Second(), now.Ticks() / 10 % 1'000'000);
    // Each digit is mixed in by xor and multiplication. The type is unsigned, so overflow simply
    // wraps.
    std::uint32_t hash = 2166136261u;
    for (const char digit : moment)
        hash = (hash ^ static_cast<std::uint8_t>(digit)) * 16777619u;
    // Clearing the top bit keeps the id from 0 to INT32_MAX, so it can never be the -1 that means
    // none.
    int id = hash & 0x7FFFFFFF;
    // Takes the next free number when one is in use, going back to 0 at the top because `id + 1`
    // would overflow.
    while (std::ranges::any_of(_enqueued, [&](const auto& other) { return other->Id == id; }))
        id = id == INT32_MAX ? 0 : id + 1;
    return id;
}
// Queues the reminder without sending it. The result is null before `Initialize` or when the
// implementation makes none, and nothing is queued then.
std::shared_ptr<DeviceNotification> DeviceNotificationsManager::Create(const std::string& body, DateTime deliveryTime) {
    auto notification = _implementation ? _implementation->Create() : nullptr;
    if (!notification)
        return nullptr;
    notification->SetBody(body);
    notification->SetDeliveryTime(deliveryTime);
    if (notification->Id == -1)
        notification->SetId(NewId());
    _enqueued.push_back(notification);
    return notification;
}
void DeviceNotificationsManager::Trigger(const std::string& body, DateTime deliveryTime) {
    // A reminder that is not null proves that there is an implementation.
    if (const auto notification = Create(body, deliveryTime))
        _implementation->Schedule(*notification);
}

// All reminders

void DeviceNotificationsManager::HandleFocus(bool hasFocus) {
    _onFocus = hasFocus;
    if (!hasFocus)
        return RegisterNotifications();
    // Cancels on the device first and then forgets the list, which includes reminders from
    // `Trigger`.
    _implementation->CancelAll();
    _enqueued.clear();
}

void DeviceNotificationsManager::RegisterNotifications() {
    const ProfileModel* const profile = ProfileManager::Current();
    // `_hasAuthorization` starts as false, so nothing is registered until a request has been
    // granted in this run.
    if (!_hasAuthorization)
        return _logger.Info("Skipping notifications registration because authorization");
    if (!profile || !profile->Settings.RemindersEnabled)
        return _logger.Info("Skipping notifications registration because reminders being disabled");
    if (!AppManagers::DataProtection().IsOfSafeAge())
        return _logger.Info("Skipping notifications registration because age check");

    _logger.Info("Registering Notifications");
    // Drops what `Trigger` has left, which would otherwise be sent a second time below.
    _enqueued.clear();
    _implementation->SetupForSchedule();
    _scheduler->ScheduleNotifications();

    const DateTime now = DateTime::Now();
    // Must follow the scheduler, which works on the emptied list. Reminders due in under two
    // seconds go, and so do those that never got a time.
    std::erase_if(_enqueued, [&](const auto& each) { return each->DeliveryTime - now < MinimumNotificationTime; });
    // The order decides the badges: three reminders get 1, 2 and 3 as they fall due, so each shows
    // how many have come so far. Equal times keep the order in which they were created.
    std::ranges::stable_sort(_enqueued, {}, [](const auto& each) { return each->DeliveryTime; });
    int badge = 0;
    for (const auto& each : _enqueued) {
        each->SetBadge(++badge);
        _implementation->Schedule(*each);
    }
}

}  // namespace QARVO::Dunrail::Meta
