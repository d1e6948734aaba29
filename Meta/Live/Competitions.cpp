#include "Meta/Live/Competitions.h"

namespace QARVO::Dunrail::Meta {

const MetaPlayer* TopRunGroup::GetNextMilestone(std::int64_t runScore) const {
    const MetaPlayer* next = nullptr;
    for (const MetaPlayer& player : Players)
        if (player.GetScore() > runScore && (!next || player.GetScore() < next->GetScore()))
            next = &player;
    return next;
}

Engine::Task<bool> TopRunManager::FetchAndSetTournamentAsync(bool /*forceUpdate*/) { co_return false; }
Engine::Task<void> ChallengeManager::SubmitChallengesProgress(const RunSessionData& /*run*/) { co_return; }

}  // namespace QARVO::Dunrail::Meta
