/*
 * Keeps the daily challenge as one state in a map, under DefaultChallengeId. A blank state must be
 * put there first, by SetNewDefaultChallengeState or ResetDailyChallenge; then
 * SetNewChallengeState fills it, and scores and reward states can follow. Those setters reach it
 * through TheDefault, which throws if there is none, while the queries take a null state for an
 * answer.
 */
#include "Profile/Models/ChallengeModel.h"

#include "Engine/Platform/Log.h"
#include "Foundation/CrashReporting/DunrailException.h"

namespace QARVO::Dunrail::Meta {

std::shared_ptr<ChallengeState> ChallengeModel::DefaultChallengeState() const {
    const auto* const state = ChallengeStates.Find(DefaultChallengeId);
    return state ? *state : nullptr;
}
// The reference outlives the local pointer because the map shares the state; it must not be kept
// past a reset, which replaces that object.
ChallengeState& ChallengeModel::TheDefault() const {
    const auto state = DefaultChallengeState();
    if (!state)
        throw DunrailException("There is no daily challenge to change.");
    return *state;
}

// Makes a new object instead of clearing the old one, so whoever holds the old pointer still sees
// the old challenge. The new one has no reward tiers yet.
void ChallengeModel::SetNewDefaultChallengeState() {
    ChallengeStates.Set(DefaultChallengeId, std::make_shared<ChallengeState>());
}
void ChallengeModel::ResetDailyChallenge() {
    SetNewDefaultChallengeState();
    NotifyChanges();
}
// Leaves CurrentScore alone, so a challenge starts from 0 only on a fresh state. The tiers are
// replaced: numTiers 3 gives three Locked ones. It must not be negative.
void ChallengeModel::SetNewChallengeState(int multiplierOnStart, Engine::DateTime startTime, int numTiers,
                                          std::string timeSlotId) {
    ChallengeState& state = TheDefault();
    state.MultiplierOnStart = multiplierOnStart;
    state.StartDate = startTime;
    state.TimeSlotId = std::move(timeSlotId);
    state.RewardStates.assign(numTiers, RewardState::Locked);
    NotifyChanges();
}
// After 800, a score of 500 or another 800 changes nothing.
void ChallengeModel::SetScore(std::int64_t score) {
    if (ChallengeState& state = TheDefault(); score > state.CurrentScore)
        Set(state.CurrentScore, score);
}
void ChallengeModel::SetRewardState(int rewardIndex, RewardState newState) {
    std::vector<RewardState>& states = TheDefault().RewardStates;
    if (rewardIndex < 0 || rewardIndex >= std::ssize(states))
        throw DunrailException("The daily challenge has no reward tier " + std::to_string(rewardIndex) + ".");
    RewardState& state = states[rewardIndex];
    // Leaves before the log and the signal, so OnChallengeUpdated is raised only for a real
    // change, and after the state is stored. The order of states is not checked here.
    if (state == newState)
        return;
    Engine::LogInfo("Setting reward state for index " + std::to_string(rewardIndex) + " to " +
                    Engine::NameOf(Engine::EnumInfoOf<RewardState>(), static_cast<int>(newState)));
    Set(state, newState);
    OnChallengeUpdated.Raise(newState);
}
// Unlike SetRewardState, answers a missing challenge or a bad index with false instead of
// throwing.
bool ChallengeModel::CanRewardTierBeClaimed(int index) const {
    const auto state = DefaultChallengeState();
    return state && index >= 0 && index < std::ssize(state->RewardStates) &&
           state->RewardStates[index] == RewardState::Unclaimed;
}

static void Describe(Engine::TypeBuilder<ChallengeState>& type) {
    type.Field("currentScore", &ChallengeState::CurrentScore)
        .Field("startDate", &ChallengeState::StartDate)
        .Field("multiplierOnStart", &ChallengeState::MultiplierOnStart)
        .Field("timeSlotId", &ChallengeState::TimeSlotId)
        .Field("rewardStates", &ChallengeState::RewardStates);
}
void Describe(Engine::TypeBuilder<ChallengeModel>& type) {
    type.Base<ModelBase>()
        .Field("challengeStates", &ChallengeModel::ChallengeStates)
        .Field("onboardingShown", &ChallengeModel::OnboardingShown);
}
static const Engine::Described<ChallengeState> challengeState;
static const Engine::Described<ChallengeModel> challengeModel;

}  // namespace QARVO::Dunrail::Meta
