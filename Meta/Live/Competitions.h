#pragma once

#include "Backend/LeaderboardsManager.h"
#include "Engine/Task.h"

#include <vector>

namespace QARVO::Dunrail {
class RunSessionData;
}

namespace QARVO::Dunrail::Meta {

/// The players who compete for a week.
struct TopRunGroup {
    std::vector<MetaPlayer> Players;
    std::int64_t MyScore = 0;

    const MetaPlayer* GetNextMilestone(std::int64_t runScore) const;  // the lowest score above it
};

/// Stand-in: no tournament goes on.
class TopRunManager {
public:
    const TopRunGroup* ActiveTopRun() const { return nullptr; }
    Engine::Task<bool> FetchAndSetTournamentAsync(bool forceUpdate);
};

/// Stand-in: there is no daily challenge.
class ChallengeManager {
public:
    std::vector<int> GetLockedRewardTiersForActiveDefault() const { return {}; }
    float RequirementForTier(int /*tier*/) const { return 0.0f; }
    Engine::Task<void> SubmitChallengesProgress(const RunSessionData& run);
};

}  // namespace QARVO::Dunrail::Meta
