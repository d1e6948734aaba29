/*
 * Describes a reminder and the way it reaches a device, so that the manager need not know which
 * kind of device it is. An implementation is initialized once, then creates reminders, which the
 * caller fills in and gives back to `Schedule`. General fields can be read on any reminder, while
 * a subclass may carry a record of its own beside them. Received reminders travel the other way,
 * through `NotifyNotification` to the signal.
 */
#pragma once

#include "Engine/Event.h"
#include "Engine/Platform/LocalNotifications.h"
#include "Foundation/Logging/Log.h"

#include <memory>
#include <string>

namespace QARVO::Dunrail::Meta {

/// One reminder, before the device has it.
class DeviceNotification {
public:
    virtual ~DeviceNotification() = default;

    // -1 makes `Schedule` ask the device for an id, so it must not be used as a real one.
    int Id = -1;  // none yet
    std::string Channel;
    Engine::DateTime DeliveryTime;  // the first moment of all: none
    std::string Body;
    std::string Title;
    int BadgeNumber = 0;

    // Virtual so that a subclass can copy the value into its record. Writing the fields directly
    // would bypass that.
    virtual void SetId(int value) { Id = value; }
    virtual void SetDeliveryTime(Engine::DateTime time) { DeliveryTime = time; }
    virtual void SetupTitle(const std::string& title) { Title = title; }
    virtual void SetBody(const std::string& body) { Body = body; }
    // Dropped here, as there is no general field for it.
    virtual void SetIcon(const std::string& /*icon*/) {}
    virtual void SetBadge(int badge) { BadgeNumber = badge; }
};
/// A reminder that only holds its texts, for those who want to read what would be said.
class DebugDeviceNotification final : public DeviceNotification {};

/// A reminder with the record that the device takes.
class GoogleDeviceNotification final : public DeviceNotification {
public:
    // This is what gets sent; a change made only to the fields of the base never reaches the
    // device.
    Engine::LocalNotification Notification;

    explicit GoogleDeviceNotification(std::string channel) { Channel = std::move(channel); }
    explicit GoogleDeviceNotification(const Engine::ReceivedNotification& received);

    void SetDeliveryTime(Engine::DateTime time) override;
    void SetupTitle(const std::string& title) override;
    void SetBody(const std::string& body) override;
    // Kept in the record alone, so it cannot be read through the base class.
    void SetIcon(const std::string& icon) override { Notification.largeIcon = icon; }
    void SetBadge(int badge) override;
};

/// The way to the reminders of one kind of device.
class AbstractDeviceNotificationsImplementation {
public:
    explicit AbstractDeviceNotificationsImplementation(const Core::Logging::Log& logger) : _logger(logger) {}
    virtual ~AbstractDeviceNotificationsImplementation() = default;

    Engine::Signal<const DeviceNotification&> NotificationReceived;  // while the game runs

    // Call this rather than `OnInitialize`, and before anything is scheduled: it logs and then
    // lets the subclass set up its device.
    void Initialize();

    virtual void OnInitialize() = 0;
    virtual Engine::Task<bool> RequestAuthorization() = 0;
    // Called before each round of reminders, ahead of the first `Create`.
    virtual void SetupForSchedule() = 0;
    virtual std::shared_ptr<DeviceNotification> Create() = 0;
    // Not const, because the reminder may be given its id here.
    virtual void Schedule(DeviceNotification& notification) = 0;
    virtual void Cancel(int id) = 0;
    virtual void Dismiss(int id) = 0;
    virtual void CancelAll() = 0;
    virtual void DismissAll() = 0;
    // Optional: a device that needs no work each frame leaves this empty.
    virtual void Update() {}
    virtual void TriggerNext() {}

protected:
    void NotifyNotification(const DeviceNotification& notification) { NotificationReceived.Raise(notification); }

private:
    Core::Logging::Log _logger;
};

// Needs no preparation before a round, since its channel is registered once in `OnInitialize`.
// `Update` and `TriggerNext` stay without effect.
class GoogleDeviceNotificationsImplementation final : public AbstractDeviceNotificationsImplementation {
public:
    using AbstractDeviceNotificationsImplementation::AbstractDeviceNotificationsImplementation;

    void OnInitialize() override;
    Engine::Task<bool> RequestAuthorization() override;
    void SetupForSchedule() override {}
    std::shared_ptr<DeviceNotification> Create() override;
    void Schedule(DeviceNotification& notification) override;
    void Cancel(int id) override;
    void Dismiss(int id) override;
    void CancelAll() override;
    void DismissAll() override;
};

}  // namespace QARVO::Dunrail::Meta
