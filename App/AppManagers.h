#pragma once

#include <memory>

namespace QARVO::Dunrail::Meta {

class AchievementsManager;
class AdPlacementsManager;
class AuthManager;
class AnalyticsManager;
class BoardsManager;
class ChallengeManager;
class CharacterHuntManager;
class CharactersManager;
class CitiesManager;
class FriendsManager;
class DeviceNotificationsManager;
class FreeStuffManager;
class InGameNotificationsManager;
class DataProtectionManager;
class LeaderboardsManager;
class LiveEventsManager;
class LocalizationManager;
class MailBoxManager;
class MissionsManager;
class ProfileManager;
class PromoCodesManager;
class RewardedPopupsManager;
class RewardsManager;
class SceneManager;
class SchedulerManager;
class ScoreMultiplierManager;
class SeasonHuntManager;
class ShopManager;
class TopRunManager;
class WordHuntManager;
namespace CoreRunner {
class CoreRunnerManager;
}

/// Where the run, the screens and start-up find the managers of the player's progress.
///
/// All are made together on first use. They live as long as the game does. Whoever calls a manager includes
/// its header, too: this one only knows their names.
class AppManagers {
public:
    static AppManagers& Instance();
    AppManagers();
    ~AppManagers();

    static AuthManager& Auth();
    static FriendsManager& Friends();
    static ProfileManager& Profiles();
    static MissionsManager& Missions();
    static WordHuntManager& WordHunt();
    static CharacterHuntManager& CharacterHunt();
    static SeasonHuntManager& SeasonHunt();
    static ScoreMultiplierManager& ScoreMultiplier();
    static InGameNotificationsManager& InGameNotifications();
    static DeviceNotificationsManager& DeviceNotifications();
    static AchievementsManager& Achievements();
    static SchedulerManager& Scheduler();
    static AdPlacementsManager& AdPlacements();
    static MailBoxManager& MailBox();
    static AnalyticsManager& Analytics();
    static TopRunManager& TopRun();
    static ChallengeManager& Challenges();
    static SceneManager& Scenes();
    static LocalizationManager& Localization();
    static BoardsManager& Boards();
    static CharactersManager& Characters();
    static PromoCodesManager& PromoCodes();
    static FreeStuffManager& FreeStuff();
    static RewardedPopupsManager& RewardedPopups();
    static DataProtectionManager& DataProtection();
    static LeaderboardsManager& Leaderboards();
    static CitiesManager& Cities();
    static RewardsManager& Rewards();
    static ShopManager& Shop();
    static LiveEventsManager& LiveEvents();
    static CoreRunner::CoreRunnerManager& CoreRunner();

    void Initialize();  // once, before the profile is announced
    void Update(float unscaledDeltaTime);

private:
    struct All;
    std::unique_ptr<All> _all;
};

}  // namespace QARVO::Dunrail::Meta
