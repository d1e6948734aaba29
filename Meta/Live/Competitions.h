#pragma once

#include "Backend/Requests/Groups.h"

#include <vector>

namespace QARVO::Dunrail {
class RunSessionData;
}

namespace QARVO::Dunrail::Meta {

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
