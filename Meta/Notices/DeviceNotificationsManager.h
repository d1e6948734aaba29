#pragma once

#include "Engine/Platform/DateTime.h"
#include "Engine/Task.h"
#include "Foundation/Logging/Log.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

class AbstractDeviceNotificationsImplementation;
class DeviceNotification;
class NotificationsScheduler;

/// Reminds the player of what waits for him while the game is closed.
///
/// All reminders are made when the game loses the player's attention, and taken back when it has it again. So they only
/// ever come while he is away. He is asked for his permission when he has come back often enough.
class DeviceNotificationsManager {
public:
    static constexpr const char* LaunchesPlayerPrefKey = "app_launches";
    static constexpr int DisableForLaunches = 10;  // the first start that asks
    static constexpr Engine::TimeSpan MinimumNotificationTime{2 * Engine::TimeSpan::TicksPerSecond};

    DeviceNotificationsManager();
    ~DeviceNotificationsManager();
    void Initialize();
    void Update();  // each frame

    /// `force`: he has just switched reminders on.
    Engine::Task<void> RequestAuthorization(bool force);
    bool HasAuthorization() const { return _hasAuthorization; }

    Engine::DateTime GetDeliveryTime(Engine::DateTime time) const;  // a day later when it is too late for today
    std::shared_ptr<DeviceNotification> Create(const std::string& body, Engine::DateTime deliveryTime);
    void Trigger(const std::string& body, Engine::DateTime deliveryTime);  // without waiting for anybody to leave
    void TriggerNext();

    const std::vector<std::shared_ptr<DeviceNotification>>& EnqueuedNotifications() const { return _enqueued; }

private:
    void HandleFocus(bool hasFocus);
    void RegisterNotifications();
    int NewId() const;

    Core::Logging::Log _logger;
    std::unique_ptr<AbstractDeviceNotificationsImplementation> _implementation;  // both: none before `Initialize`
    std::unique_ptr<NotificationsScheduler> _scheduler;
    std::vector<std::shared_ptr<DeviceNotification>> _enqueued;
    bool _onFocus = true;
    bool _hasAuthorization = false;
};

}  // namespace QARVO::Dunrail::Meta
