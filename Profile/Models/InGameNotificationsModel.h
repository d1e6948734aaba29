#pragma once

#include "Profile/ModelBase.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

enum class UINotificationType { None, Generic, Gift, LimitedTimeOffer, Event, Sale, AdReward };

/// A badge that points at something new or waiting: "me.characters.torvin".
struct InGameNotificationInstance {
    std::string Path;
    UINotificationType Type = UINotificationType::None;
    Engine::DateTime CreationTime;
    Engine::DateTime Expiration;  // of offers, events and sales; the others never expire
    std::string SeenPath;         // how far the player has followed the badge
    bool CanBeSeen = false;       // else it only goes with its cause

    bool Seen() const { return SeenPath == Path; }
    bool IsExpired(Engine::DateTime now) const;
    bool IsPartiallySeen(std::string_view subPath) const { return SeenPath.find(subPath) != SeenPath.npos; }
    bool MarkPathSeen(const std::string& nodePath);  // whether that changed anything
    void Unsee() { SeenPath.clear(); }
    void Merge(const InGameNotificationInstance& other);  // how the older of the two stands
};

class InGameNotificationsModel final : public ModelBase {
public:
    using Instance = std::shared_ptr<InGameNotificationInstance>;

    std::vector<Instance> CurrentNotifications;  // the oldest first

    std::string_view Identifier() const override { return "inGameNotifications"; }

    void AddNotification(Instance instance) { CurrentNotifications.push_back(std::move(instance)); }
    Instance GetById(const std::string& path, UINotificationType type) const;
    void Remove(const std::string& path, UINotificationType type);
    void RemoveAll(const std::function<bool(const InGameNotificationInstance&)>& predicate);
    void RemoveExpired(Engine::DateTime now);  // and those from the future: the clock went back
    void MarkAsSeen(InGameNotificationInstance& instance);
};
void Describe(Engine::TypeBuilder<InGameNotificationsModel>& type);

}  // namespace QARVO::Dunrail::Meta
