#pragma once

#include "Backend/Friends/MetaPlayer.h"
#include "Engine/Event.h"
#include "Engine/Platform/DateTime.h"
#include "GameData/Records/RewardItemData.h"

namespace QARVO::Dunrail::Meta {

/// The player among his friends, ranked by their best runs. Without friends, made-up ones take their place.
class LeaderboardsManager {
public:
    using Player = std::shared_ptr<LeaderboardMetaPlayer>;

    Engine::Signal<int> CollectedCoinsFromFriend;  // how many

    void Initialize();
    void RefreshUpdateTime();                  // now; so the next refresh waits its whole time
    Engine::Task<void> RefreshLeaderboards();  // asks how the friends run, when it is time

    std::vector<Player> GetLeaderboardsPlayers(bool sorted) const;  // the player is the last one when unsorted
    std::shared_ptr<FriendMetaPlayer> GetMe() const;
    Player GetNextMilestone(std::int64_t runScore) const;  // whom to beat next; none when nobody is ahead

    /// Pays for the runs that a friend has made since the last time.
    void CollectFriendRun(FriendMetaPlayer& player);
    static Data::RewardItemData GetCollectReward();

private:
    Engine::DateTime _nextUpdate;  // of the client's clock
    Engine::Subscription _profileLoaded;
    Engine::Subscription _profileMerged;
    Engine::Subscription _gameData;
};

}  // namespace QARVO::Dunrail::Meta
