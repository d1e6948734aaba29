/*
 * Connects the game's reminders with the local notifications of the device. A
 * `GoogleDeviceNotification` keeps its values twice, in the general fields and in the record that
 * is sent, and its setters write both. The implementation registers one channel at the start,
 * makes reminders for it, and hands them to the device. What the device reports as received goes
 * back through the signal of the base class.
 */
#include "Meta/Notices/DeviceNotification.h"

#include "App/Texts/LocalizationHelper.h"

namespace QARVO::Dunrail::Meta {

// Registered in `OnInitialize` and used by `Create`; the two must name the same channel.
static const std::string DefaultChannel = "Default";

static Engine::LocalNotifications& TheDevice() { return Engine::LocalNotifications::Current(); }

// Rebuilds a reminder from what the device reports. Title, icon and badge are not taken over, so
// they keep their defaults.
GoogleDeviceNotification::GoogleDeviceNotification(const Engine::ReceivedNotification& received)
    : GoogleDeviceNotification(received.channel) {
    SetId(received.id);
    SetDeliveryTime(received.notification.fireTime);
    SetBody(received.notification.text);
}
// The base call serves readers such as the manager, which sorts by `DeliveryTime`; the record
// serves the device. With only one of them written, the two would disagree.
void GoogleDeviceNotification::SetDeliveryTime(Engine::DateTime time) {
    DeviceNotification::SetDeliveryTime(time);
    Notification.fireTime = time;
}
void GoogleDeviceNotification::SetupTitle(const std::string& title) {
    DeviceNotification::SetupTitle(title);
    Notification.title = title;
}
void GoogleDeviceNotification::SetBody(const std::string& body) {
    DeviceNotification::SetBody(body);
    Notification.text = body;
}
void GoogleDeviceNotification::SetBadge(int badge) {
    DeviceNotification::SetBadge(badge);
    Notification.number = badge;
}

void AbstractDeviceNotificationsImplementation::Initialize() {
    _logger.Info("Initialize");
    OnInitialize();
}

void GoogleDeviceNotificationsImplementation::OnInitialize() {
    TheDevice().Register({.id = DefaultChannel,
                          .name = "Dunrail Glidors Notifications",
                          .description = "Update, Events, and Sales notifications from your favorite Glidors Crew!",
                          .isImportant = true,
                          .showsBadge = true,
                          .vibrates = true,
                          .isPublic = true});
    // The reminder is a temporary that lives as long as the call, so a listener must copy what it
    // wants to keep.
    TheDevice().Received.Add({this, [this](const Engine::ReceivedNotification& received) {
                                  NotifyNotification(GoogleDeviceNotification(received));
                              }});
}
Engine::Task<bool> GoogleDeviceNotificationsImplementation::RequestAuthorization() {
    return TheDevice().AskPermission();
}
// Gives title and icon only. Body, time and id are left to the caller.
std::shared_ptr<DeviceNotification> GoogleDeviceNotificationsImplementation::Create() {
    auto notification = std::make_shared<GoogleDeviceNotification>(DefaultChannel);
    notification->SetupTitle(LocalizationHelper::GetNotificationTitle());
    notification->SetIcon("icon_0");
    return notification;
}
void GoogleDeviceNotificationsImplementation::Schedule(DeviceNotification& notification) {
    // A reminder of another kind has no record to send and is silently ignored.
    const auto* const own = dynamic_cast<const GoogleDeviceNotification*>(&notification);
    if (!own)
        return;
    // Without an id the device chooses one, which is kept for a later `Cancel`. Reminders from the
    // manager already have theirs and go out under it.
    if (own->Id == -1)
        notification.SetId(TheDevice().Send(own->Channel, own->Notification));
    else
        TheDevice().SendAs(own->Id, own->Channel, own->Notification);
}
void GoogleDeviceNotificationsImplementation::Cancel(int id) { TheDevice().Cancel(id); }
void GoogleDeviceNotificationsImplementation::Dismiss(int id) { TheDevice().Dismiss(id); }
void GoogleDeviceNotificationsImplementation::CancelAll() { TheDevice().CancelAll(); }
void GoogleDeviceNotificationsImplementation::DismissAll() { TheDevice().DismissAll(); }

}  // namespace QARVO::Dunrail::Meta
