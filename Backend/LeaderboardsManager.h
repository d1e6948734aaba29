#pragma once

#include "Engine/Task.h"

#include <cstdint>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

/// Somebody on a leaderboard or in a tournament.
struct MetaPlayer {
    std::string Name;
    std::int64_t Score = 0;
    bool IsMe = false;

    std::int64_t GetScore() const { return Score; }
};

/// Stand-in: nobody but the player himself is on the leaderboard.
class LeaderboardsManager {
public:
    MetaPlayer GetMe() const;
    std::vector<MetaPlayer> GetLeaderboardsPlayers(bool /*sorted*/) const { return {GetMe()}; }
    const MetaPlayer* GetNextMilestone(std::int64_t /*runScore*/) const { return nullptr; }
    Engine::Task<void> RefreshLeaderboards();
};

}  // namespace QARVO::Dunrail::Meta
