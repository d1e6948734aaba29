/*
 * Holds the one notifications object that callers get; it is made on first use and never null, as
 * setting none puts a plain one back.
 */
#include "Engine/Platform/LocalNotifications.h"

namespace Engine {

static std::shared_ptr<LocalNotifications>& Notifications() {
    static std::shared_ptr<LocalNotifications> notifications = std::make_shared<LocalNotifications>();
    return notifications;
}

LocalNotifications& LocalNotifications::Current() { return *Notifications(); }
void LocalNotifications::SetCurrent(std::shared_ptr<LocalNotifications> notifications) {
    Notifications() = notifications ? std::move(notifications) : std::make_shared<LocalNotifications>();
}

}  // namespace Engine
