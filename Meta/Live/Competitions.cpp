/*
 * Coroutines that finish without waiting: the tournament fetch answers false, and submitting
 * challenge progress does nothing.
 */
#include "Meta/Live/Competitions.h"

namespace QARVO::Dunrail::Meta {

Engine::Task<bool> TopRunManager::FetchAndSetTournamentAsync(bool /*forceUpdate*/) { co_return false; }
Engine::Task<void> ChallengeManager::SubmitChallengesProgress(const RunSessionData& /*run*/) { co_return; }

}  // namespace QARVO::Dunrail::Meta
