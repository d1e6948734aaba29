/*
 * Fills the events for missions, season rewards and the daily challenge. Besides their arguments
 * they read the current profile and the managers at the moment of the call, so Configure has to
 * run while that state still belongs to the thing reported. The profile must exist, as it is used
 * without a check, while a missing season or challenge state is replaced by empty or zero values.
 */
#include "Analytics/Events/GoalEvents.h"

#include "App/AppManagers.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Goals/MissionsManager.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail::Meta {

MissionCompletedEvent& MissionCompletedEvent::Configure(const MissionEntry& mission) {
    Clear();
    AddParameter("target", mission.Target);
    AddParameter("condition", mission.Condition);
    AddParameter("goal", mission.Goal);
    // The profile counts mission sets from 0 and the report from 1: a stored 4 is sent as 5.
    AddParameter("mission_set_no", ProfileManager::Current()->Missions.CurrentMissionSet + 1);
    AddParameter("completion", mission.CompletionType);
    return *this;
}

// The part that both season events share. It adds to the event without clearing it, so the caller
// must clear first and may put its own values in front.
static void AddTier(AnalyticsDataEvent& event, const SeasonHuntTier& tier) {
    const SeasonHuntManager& seasons = AppManagers::SeasonHunt();
    const auto& season = seasons.CurrentSeasonHunt;
    event.AddParameter("season_hunt_id", season ? season->ID() : "");
    event.AddParameter("reward_no", tier.TierIndex);
    // The tokens for this step alone, against the total below. Without a current season there is
    // nothing to reckon from, and 0 is sent.
    event.AddParameter("tokens_required", season ? season->GetIncrementalTokensRequired(tier) : 0);
    event.AddParameter("total_tokens_required", tier.TokensRequired());
    // The tier is looked up again by its index in the current season; with no season the manager
    // is asked with a null tier.
    event.AddParameter("next_reward_is_timegated",
                       seasons.IsNextRewardTimeGated(season ? season->GetTierByIndex(tier.TierIndex) : nullptr));
    event.AddParameter("is_premium_track", 0);
}
SeasonHuntRewardUnlockedEvent& SeasonHuntRewardUnlockedEvent::Configure(const SeasonHuntTier& tier, int runNumber) {
    Clear();
    AddParameter("game_no", ProfileManager::Current()->Stats.CurrentRun());
    AddParameter("run_no", runNumber);
    AddTier(*this, tier);
    return *this;
}
SeasonHuntRewardClaimedEvent& SeasonHuntRewardClaimedEvent::Configure(const SeasonHuntTier& tier) {
    Clear();
    AddParameter("game_no", ProfileManager::Current()->Stats.CurrentRun());
    AddTier(*this, tier);
    return *this;
}

ChallengeRewardUnlockedEvent& ChallengeRewardUnlockedEvent::Configure(const Data::RewardTier& tier,
                                                                      const Data::Challenge& challenge,
                                                                      const std::string& timeSlot) {
    Clear();
    // There may be no state for the challenge; the multiplier and the reached score are then sent
    // as 0.
    const auto state = ProfileManager::Current()->Challenge.DefaultChallengeState();
    AddParameter("requirement_type", "score_threshold");
    // The same text for every challenge; which one it was is told by the subtype below.
    AddParameter("challenge_id", "DailyChallenge");
    AddParameter("challenge_subtype_id", challenge.ID);
    AddParameter("time_slot_id", timeSlot);
    AddParameter("start_score_multiplier", state ? state->MultiplierOnStart : 0);
    AddParameter("requirement_value", AppManagers::Challenges().RequirementForTier(tier));
    AddParameter("reached_value", state ? state->CurrentScore : 0);
    return *this;
}
ChallengeRewardClaimedEvent& ChallengeRewardClaimedEvent::Configure(const Data::RewardTier& tier,
                                                                    const Data::Challenge& challenge,
                                                                    const std::string& timeSlot) {
    Clear();
    AddParameter("challenge_id", "DailyChallenge");
    AddParameter("challenge_subtype_id", challenge.ID);
    AddParameter("time_slot_id", timeSlot);
    AddParameter("requirement_type", "score_threshold ");  // reports know it with the blank
    // The threshold comes from the same manager call as in the unlocked event, so both give a
    // tier's requirement in the same way.
    AddParameter("requirement_value", AppManagers::Challenges().RequirementForTier(tier));
    return *this;
}

}  // namespace QARVO::Dunrail::Meta
