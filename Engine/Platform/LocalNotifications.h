#pragma once

#include "Engine/Event.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/Task.h"

#include <memory>
#include <string>

namespace Engine {

/// A reminder that the device shows by itself, also while the game is closed.
struct LocalNotification {
    std::string title, text;
    std::string largeIcon;
    DateTime fireTime;  // local
    int number = 0;     // on the game's icon
};
/// By channel the player can say what he doesn't want to hear of.
struct NotificationChannel {
    std::string id, name, description;
    bool isImportant = false;
    bool canBypassDoNotDisturb = false;
    bool showsBadge = false;
    bool hasLights = false;
    bool vibrates = false;
    bool isPublic = false;  // seen on the lock screen
};
struct ReceivedNotification {
    int id = 0;
    std::string channel;
    LocalNotification notification;
};

/// The device's own reminders. Main thread.
///
/// A desktop has none that would outlive the game: it gives no permission, and does nothing else.
class LocalNotifications {
public:
    virtual ~LocalNotifications() = default;

    Signal<const ReceivedNotification&> Received;  // while the game runs

    virtual bool AreSupported() const { return false; }
    virtual Task<bool> AskPermission() { co_return false; }
    virtual void Register(const NotificationChannel&) {}
    virtual int Send(const std::string& /*channel*/, const LocalNotification&) { return 0; }      // gives its id
    virtual void SendAs(int /*id*/, const std::string& /*channel*/, const LocalNotification&) {}  // or replaces it
    virtual void Cancel(int /*id*/) {}
    virtual void CancelAll() {}
    virtual void Dismiss(int /*id*/) {}  // one that is shown
    virtual void DismissAll() {}

    static LocalNotifications& Current();
    static void SetCurrent(std::shared_ptr<LocalNotifications> notifications);  // none: the desktop's again
};

}  // namespace Engine
