#pragma once

#include "Engine/Event.h"
#include "Profile/Models/InGameNotificationsModel.h"

#include <functional>
#include <memory>
#include <vector>

namespace QARVO::Dunrail::Meta {

class AvailableBoard;
class AvailableCharacter;

/// The badges that point the player at something new or waiting in the menus. Most follow from what the other
/// managers know; some of these add and remove their own.
class InGameNotificationsManager {
public:
    using Notice = std::shared_ptr<InGameNotificationInstance>;

    Engine::Signal<> OnChange;

    void Initialize();
    void GatherNotifications();

    void AddOrUpdateNotification(const std::string& path, UINotificationType type, Engine::DateTime expiration,
                                 bool canBeSeen);
    void RefreshPermanentNotification(const std::string& path, UINotificationType type, bool isVisible, bool canBeSeen);
    void RemoveNotification(const std::string& path, UINotificationType type);
    void AddMailNotification(int index);
    void RefreshTopRunNotification();

    /// Those at the path and below it; of an empty one all.
    std::vector<Notice> GetNotifications(const std::string& filter, bool includeSeen) const;
    bool IsNotificationActive(const std::string& nodePath, bool includeSeen) const;
    void ClearNotification(const Notice& notice, bool notify);
    void ClearNotifications(const std::string& nodePath);
    void ClearNotifications(const std::vector<Notice>& notices);

private:
    void HandleProfile();
    void GatherCharacter(const AvailableCharacter& character);
    void GatherBoard(const AvailableBoard& board);
    void GatherSeason();
    void GatherAchievements();
    void GatherChallenge();
    void GatherMail();
    void AddOfferOf(const std::string& path, const std::string& productId, bool isFreeAndLacking);
    void AddSeasonOrEvent(const std::string& path, bool isSeasonReward, const std::string& eventId, bool isOwned);

    Engine::Subscription _topRunChanges;
};

}  // namespace QARVO::Dunrail::Meta
