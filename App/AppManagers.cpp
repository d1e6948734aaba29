#include "App/AppManagers.h"

#include "Ads/AdPlacementsManager.h"
#include "Analytics/AnalyticsManager.h"
#include "App/MadeOnce.h"
#include "App/Start/SceneManager.h"
#include "App/Texts/LocalizationManager.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Accounts/BackEndProfileCloud.h"
#include "Backend/Friends/FriendsManager.h"
#include "Backend/Friends/LeaderboardsManager.h"
#include "Engine/PerWorld.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Live/Achievements.h"
#include "Meta/Live/Competitions.h"
#include "Meta/Live/Hunts.h"
#include "Meta/Live/LiveEventsManager.h"
#include "Meta/Live/MissionsManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Run/CoreRunnerManager.h"

namespace QARVO::Dunrail::Meta {

struct AppManagers::All {
    AnalyticsManager Analytics;
    AuthManager Auth;
    BackEndProfileCloud ProfileCloud;
    FriendsManager Friends;
    ProfileManager Profiles;
    MissionsManager Missions;
    WordHuntManager WordHunt;
    CharacterHuntManager CharacterHunt;
    SeasonHuntManager SeasonHunt;
    ScoreMultiplierManager ScoreMultiplier;
    AchievementsManager Achievements;
    AdPlacementsManager AdPlacements;
    TopRunManager TopRun;
    ChallengeManager Challenges;
    SceneManager Scenes;
    LocalizationManager Localization;
    BoardsManager Boards;
    CharactersManager Characters;
    LeaderboardsManager Leaderboards;
    CitiesManager Cities;
    RewardsManager Rewards;
    LiveEventsManager LiveEvents;
    CoreRunner::CoreRunnerManager CoreRunner;
};

AppManagers::AppManagers() : _all(std::make_unique<All>()) {}
AppManagers::~AppManagers() = default;
AppManagers& AppManagers::Instance() {
    static Engine::PerWorld<MadeOnce<AppManagers>> instance;
    return instance->Get();
}

AuthManager& AppManagers::Auth() { return Instance()._all->Auth; }
FriendsManager& AppManagers::Friends() { return Instance()._all->Friends; }
ProfileManager& AppManagers::Profiles() { return Instance()._all->Profiles; }
MissionsManager& AppManagers::Missions() { return Instance()._all->Missions; }
WordHuntManager& AppManagers::WordHunt() { return Instance()._all->WordHunt; }
CharacterHuntManager& AppManagers::CharacterHunt() { return Instance()._all->CharacterHunt; }
SeasonHuntManager& AppManagers::SeasonHunt() { return Instance()._all->SeasonHunt; }
ScoreMultiplierManager& AppManagers::ScoreMultiplier() { return Instance()._all->ScoreMultiplier; }
AchievementsManager& AppManagers::Achievements() { return Instance()._all->Achievements; }
AdPlacementsManager& AppManagers::AdPlacements() { return Instance()._all->AdPlacements; }
AnalyticsManager& AppManagers::Analytics() { return Instance()._all->Analytics; }
TopRunManager& AppManagers::TopRun() { return Instance()._all->TopRun; }
ChallengeManager& AppManagers::Challenges() { return Instance()._all->Challenges; }
SceneManager& AppManagers::Scenes() { return Instance()._all->Scenes; }
LocalizationManager& AppManagers::Localization() { return Instance()._all->Localization; }
BoardsManager& AppManagers::Boards() { return Instance()._all->Boards; }
CharactersManager& AppManagers::Characters() { return Instance()._all->Characters; }
LeaderboardsManager& AppManagers::Leaderboards() { return Instance()._all->Leaderboards; }
CitiesManager& AppManagers::Cities() { return Instance()._all->Cities; }
RewardsManager& AppManagers::Rewards() { return Instance()._all->Rewards; }
LiveEventsManager& AppManagers::LiveEvents() { return Instance()._all->LiveEvents; }
CoreRunner::CoreRunnerManager& AppManagers::CoreRunner() { return Instance()._all->CoreRunner; }

void AppManagers::Initialize() {
    _all->Auth.Initialize();
    _all->Profiles.ConnectCloud(&_all->ProfileCloud);
    _all->Leaderboards.Initialize();
    _all->Missions.Initialize();
    _all->ScoreMultiplier.Initialize();
}
void AppManagers::Update(float unscaledDeltaTime) {
    _all->CoreRunner.Update(unscaledDeltaTime);
    _all->Profiles.Update();
}

}  // namespace QARVO::Dunrail::Meta
