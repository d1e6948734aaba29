#pragma once

#include "Backend/FriendsService.h"
#include "Backend/LeaderboardsManager.h"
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
#include "Services/AdPlacementsManager.h"

namespace QARVO::Dunrail::Meta {

/// Where the run, the screens and start-up find the managers of the player's progress.
///
/// All are made together on first use. They live as long as the game does.
class AppManagers {
public:
    static AppManagers& Instance();

    static ProfileManager& Profiles() { return Instance()._profiles; }
    static MissionsManager& Missions() { return Instance()._missions; }
    static WordHuntManager& WordHunt() { return Instance()._wordHunt; }
    static CharacterHuntManager& CharacterHunt() { return Instance()._characterHunt; }
    static SeasonHuntManager& SeasonHunt() { return Instance()._seasonHunt; }
    static ScoreMultiplierManager& ScoreMultiplier() { return Instance()._scoreMultiplier; }
    static AchievementsManager& Achievements() { return Instance()._achievements; }
    static AdPlacementsManager& AdPlacements() { return Instance()._adPlacements; }
    static TopRunManager& TopRun() { return Instance()._topRun; }
    static ChallengeManager& Challenges() { return Instance()._challenges; }
    static BoardsManager& Boards() { return Instance()._boards; }
    static CharactersManager& Characters() { return Instance()._characters; }
    static LeaderboardsManager& Leaderboards() { return Instance()._leaderboards; }
    static CitiesManager& Cities() { return Instance()._cities; }
    static RewardsManager& Rewards() { return Instance()._rewards; }
    static FriendsService& Friends() { return Instance()._friends; }
    static LiveEventsManager& LiveEvents() { return Instance()._liveEvents; }
    static CoreRunner::CoreRunnerManager& CoreRunner() { return Instance()._coreRunner; }

    void Initialize();  // once, before the profile is announced
    void Update(float unscaledDeltaTime);

private:
    ProfileManager _profiles;
    MissionsManager _missions;
    WordHuntManager _wordHunt;
    CharacterHuntManager _characterHunt;
    SeasonHuntManager _seasonHunt;
    ScoreMultiplierManager _scoreMultiplier;
    AchievementsManager _achievements;
    AdPlacementsManager _adPlacements;
    TopRunManager _topRun;
    ChallengeManager _challenges;
    BoardsManager _boards;
    CharactersManager _characters;
    LeaderboardsManager _leaderboards;
    CitiesManager _cities;
    RewardsManager _rewards;
    FriendsService _friends;
    LiveEventsManager _liveEvents;
    CoreRunner::CoreRunnerManager _coreRunner;
};

}  // namespace QARVO::Dunrail::Meta
