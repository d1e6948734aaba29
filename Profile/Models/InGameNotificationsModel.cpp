/*
 * Keeps the player's badges, each known by its path and type together, and removes them singly, by
 * a condition or when their time is over. A badge records how far its path has been followed. Its
 * own methods change it without a notification, so the model's MarkAsSeen wraps MarkPathSeen to
 * send one.
 */
#include "Profile/Models/InGameNotificationsModel.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

bool InGameNotificationInstance::IsExpired(Engine::DateTime now) const {
    const bool canExpire = Type == UINotificationType::LimitedTimeOffer || Type == UINotificationType::Event ||
                           Type == UINotificationType::Sale;
    // At the very moment of Expiration it still counts as valid.
    return canExpire && now > Expiration;
}
// Once "me.characters" is seen, "me" lies within it and changes nothing, while
// "me.characters.torvin" is stored as the new SeenPath.
bool InGameNotificationInstance::MarkPathSeen(const std::string& nodePath) {
    if (!CanBeSeen || IsPartiallySeen(nodePath))
        return false;
    SeenPath = nodePath;
    return true;
}
// The four fields move together, so times and seen state come from one badge. Equal ages change
// nothing. Path and Type are not compared: pass a badge that matches.
void InGameNotificationInstance::Merge(const InGameNotificationInstance& other) {
    if (other.CreationTime >= CreationTime)
        return;
    CreationTime = other.CreationTime;
    Expiration = other.Expiration;
    SeenPath = other.SeenPath;
    CanBeSeen = other.CanBeSeen;
}

InGameNotificationsModel::Instance InGameNotificationsModel::GetById(const std::string& path,
                                                                     UINotificationType type) const {
    const auto found = std::ranges::find_if(
        CurrentNotifications, [&](const Instance& each) { return each->Path == path && each->Type == type; });
    return found == CurrentNotifications.end() ? nullptr : *found;
}
// Takes out the first match; without one there is no notification.
void InGameNotificationsModel::Remove(const std::string& path, UINotificationType type) {
    if (const Instance found = GetById(path, type)) {
        CurrentNotifications.erase(std::ranges::find(CurrentNotifications, found));
        NotifyChanges();
    }
}
// Notifies even if nothing matched. The predicate must not change the list, which is being walked.
void InGameNotificationsModel::RemoveAll(const std::function<bool(const InGameNotificationInstance&)>& predicate) {
    std::erase_if(CurrentNotifications, [&](const Instance& each) { return predicate(*each); });
    NotifyChanges();
}
// A creation time after now removes a badge of any type, even one that cannot expire.
void InGameNotificationsModel::RemoveExpired(Engine::DateTime now) {
    RemoveAll([now](const InGameNotificationInstance& each) { return each.IsExpired(now) || each.CreationTime > now; });
}
// Passes the whole path, so Seen() holds afterwards if it was stored. A badge with CanBeSeen false
// stays unseen.
void InGameNotificationsModel::MarkAsSeen(InGameNotificationInstance& instance) {
    if (instance.MarkPathSeen(instance.Path))
        NotifyChanges();
}

// CreationTime goes by "startTime" here, unlike its member name.
static void Describe(Engine::TypeBuilder<InGameNotificationInstance>& type) {
    type.Field("path", &InGameNotificationInstance::Path)
        .Field("type", &InGameNotificationInstance::Type)
        .Field("startTime", &InGameNotificationInstance::CreationTime)
        .Field("expiration", &InGameNotificationInstance::Expiration)
        .Field("seenPath", &InGameNotificationInstance::SeenPath)
        .Field("canBeSeen", &InGameNotificationInstance::CanBeSeen);
}
void Describe(Engine::TypeBuilder<InGameNotificationsModel>& type) {
    type.Base<ModelBase>().Field("current_notifications", &InGameNotificationsModel::CurrentNotifications);
}
static const Engine::Described<InGameNotificationInstance> inGameNotificationInstance;
static const Engine::Described<InGameNotificationsModel> inGameNotificationsModel;

}  // namespace QARVO::Dunrail::Meta
