#pragma once

#include "Backend/Friends/MetaPlayer.h"

namespace QARVO::Dunrail::Meta {

/// Stand-in: nobody but the player himself is on the leaderboard.
class LeaderboardsManager {
public:
    using Player = std::shared_ptr<LeaderboardMetaPlayer>;

    Player GetMe() const;
    std::vector<Player> GetLeaderboardsPlayers(bool /*sorted*/) const { return {GetMe()}; }
    Player GetNextMilestone(std::int64_t /*runScore*/) const { return nullptr; }
    Engine::Task<void> RefreshLeaderboards();
};

}  // namespace QARVO::Dunrail::Meta
