/*
 * Owns the managers of the game in one hidden struct and hands out references to them. The first
 * call to Instance(), or to an accessor that goes through it, builds them together. Initialize is
 * a separate, later step in which some of them are started in a fixed order. From then on Update
 * drives the few that need work in each frame. The struct is defined here, so a change to a
 * manager's header doesn't reach the files that only include AppManagers.h.
 */
#include "App/AppManagers.h"

#include "Ads/AdPlacementsManager.h"
#include "Analytics/AnalyticsManager.h"
#include "App/Consent/DataProtectionManager.h"
#include "App/MadeOnce.h"
#include "App/SceneManager.h"
#include "App/Texts/LocalizationManager.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Accounts/BackEndProfileCloud.h"
#include "Backend/Friends/FriendsManager.h"
#include "Backend/Friends/LeaderboardsManager.h"
#include "Engine/PerWorld.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Competition/TopRunManager.h"
#include "Meta/Economy/FreeStuffManager.h"
#include "Meta/Economy/PromoCodesManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Goals/AchievementsManager.h"
#include "Meta/Goals/CharacterHuntManager.h"
#include "Meta/Goals/MissionsManager.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/Goals/WordHuntManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Meta/LiveOps/MailBoxManager.h"
#include "Meta/LiveOps/RewardedPopupsManager.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Meta/Notices/DeviceNotificationsManager.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail::Meta {

// The order of the members matters: they are built from top to bottom and destroyed from bottom to
// top. A manager that keeps hold of another one for its whole life has to stand below it. A new
// manager needs a member here, an accessor with its forward declaration in the header, and a line
// in Initialize or Update if it has such a step.
struct AppManagers::All {
    // Stands above Profiles, which is given a pointer to it, so the cloud is still there while
    // Profiles is being destroyed.
    BackEndProfileCloud ProfileCloud;  // the profiles' own
    ProfileManager Profiles;
    MissionsManager Missions;
    WordHuntManager WordHunt;
    CharacterHuntManager CharacterHunt;
    SeasonHuntManager SeasonHunt;
    ScoreMultiplierManager ScoreMultiplier;
    InGameNotificationsManager InGameNotifications;
    DeviceNotificationsManager DeviceNotifications;
    AchievementsManager Achievements;
    SchedulerManager Scheduler;
    AnalyticsManager Analytics;
    AdPlacementsManager AdPlacements;
    AuthManager Auth;
    MailBoxManager MailBox;
    TopRunManager TopRun;
    ChallengeManager Challenges;
    SceneManager Scenes;
    LocalizationManager Localization;
    BoardsManager Boards;
    CharactersManager Characters;
    PromoCodesManager PromoCodes;
    FreeStuffManager FreeStuff;
    DataProtectionManager DataProtection;
    RewardedPopupsManager RewardedPopups;
    LeaderboardsManager Leaderboards;
    CitiesManager Cities;
    RewardsManager Rewards;
    FriendsManager Friends;
    ShopManager Shop;
    LiveEventsManager LiveEvents;
    CoreRunner::CoreRunnerManager CoreRunner;
};

// The cloud is connected once everything in All has been built, but before the constructor ends,
// so whoever gets Profiles through an accessor finds it connected.
AppManagers::AppManagers() : _all(std::make_unique<All>()) { _all->Profiles.ConnectCloud(&_all->ProfileCloud); }
// Defaulted here and not in the header, because unique_ptr can only delete All where its
// definition is known.
AppManagers::~AppManagers() = default;
AppManagers& AppManagers::Instance() {
    // AppCore is held in the same way. The object is made when Get is first called and not at
    // program start, so it doesn't depend on the order in which static objects of different files
    // are set up.
    static Engine::PerWorld<MadeOnce<AppManagers>> instance;
    return instance->Get();
}

// Like the accessors below, this goes through Instance() and may therefore be the call that builds
// all managers. _all is only set once each member of All is complete, so a manager's constructor
// must not reach for its siblings this way. Such work belongs in Initialize.
AuthManager& AppManagers::Auth() { return Instance()._all->Auth; }
FriendsManager& AppManagers::Friends() { return Instance()._all->Friends; }
ProfileManager& AppManagers::Profiles() { return Instance()._all->Profiles; }
MissionsManager& AppManagers::Missions() { return Instance()._all->Missions; }
WordHuntManager& AppManagers::WordHunt() { return Instance()._all->WordHunt; }
CharacterHuntManager& AppManagers::CharacterHunt() { return Instance()._all->CharacterHunt; }
SeasonHuntManager& AppManagers::SeasonHunt() { return Instance()._all->SeasonHunt; }
ScoreMultiplierManager& AppManagers::ScoreMultiplier() { return Instance()._all->ScoreMultiplier; }
InGameNotificationsManager& AppManagers::InGameNotifications() { return Instance()._all->InGameNotifications; }
DeviceNotificationsManager& AppManagers::DeviceNotifications() { return Instance()._all->DeviceNotifications; }
AchievementsManager& AppManagers::Achievements() { return Instance()._all->Achievements; }
SchedulerManager& AppManagers::Scheduler() { return Instance()._all->Scheduler; }
AdPlacementsManager& AppManagers::AdPlacements() { return Instance()._all->AdPlacements; }
MailBoxManager& AppManagers::MailBox() { return Instance()._all->MailBox; }
AnalyticsManager& AppManagers::Analytics() { return Instance()._all->Analytics; }
TopRunManager& AppManagers::TopRun() { return Instance()._all->TopRun; }
ChallengeManager& AppManagers::Challenges() { return Instance()._all->Challenges; }
SceneManager& AppManagers::Scenes() { return Instance()._all->Scenes; }
LocalizationManager& AppManagers::Localization() { return Instance()._all->Localization; }
BoardsManager& AppManagers::Boards() { return Instance()._all->Boards; }
CharactersManager& AppManagers::Characters() { return Instance()._all->Characters; }
PromoCodesManager& AppManagers::PromoCodes() { return Instance()._all->PromoCodes; }
FreeStuffManager& AppManagers::FreeStuff() { return Instance()._all->FreeStuff; }
RewardedPopupsManager& AppManagers::RewardedPopups() { return Instance()._all->RewardedPopups; }
DataProtectionManager& AppManagers::DataProtection() { return Instance()._all->DataProtection; }
LeaderboardsManager& AppManagers::Leaderboards() { return Instance()._all->Leaderboards; }
CitiesManager& AppManagers::Cities() { return Instance()._all->Cities; }
RewardsManager& AppManagers::Rewards() { return Instance()._all->Rewards; }
ShopManager& AppManagers::Shop() { return Instance()._all->Shop; }
LiveEventsManager& AppManagers::LiveEvents() { return Instance()._all->LiveEvents; }
CoreRunner::CoreRunnerManager& AppManagers::CoreRunner() { return Instance()._all->CoreRunner; }

/// Each begins to listen to the profile and to new game data here, and some need what the ones before have
/// made of it.
void AppManagers::Initialize() {
    // This order is its own and not that of the members in All: WordHunt is built before
    // Achievements, for example, but starts after Cities. Managers without a line here, such as
    // Profiles, Analytics or Shop, get no start from this method. Check what a manager reads from
    // the others before moving its line.
    _all->Missions.Initialize();
    _all->ScoreMultiplier.Initialize();
    _all->InGameNotifications.Initialize();
    _all->DeviceNotifications.Initialize();
    _all->Scheduler.Initialize();
    _all->AdPlacements.Initialize();
    _all->TopRun.Initialize();
    _all->Challenges.Initialize();
    _all->Auth.Initialize();
    _all->Achievements.Initialize();
    _all->Boards.Initialize();
    _all->Characters.Initialize();
    _all->Leaderboards.Initialize();
    _all->Cities.Initialize();
    _all->WordHunt.Initialize();
    _all->SeasonHunt.Initialize();
    _all->CharacterHunt.Initialize();
}
void AppManagers::Update(float unscaledDeltaTime) {
    // The run goes first, so what it has changed in this frame is already there when Profiles has
    // its turn. It is also the only one that is handed the frame time; the other three are called
    // without it.
    _all->CoreRunner.Update(unscaledDeltaTime);
    _all->Profiles.Update();
    _all->Scheduler.Update();
    _all->DeviceNotifications.Update();
}

}  // namespace QARVO::Dunrail::Meta
