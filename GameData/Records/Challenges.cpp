/*
 * Ties the members of the daily challenge records to named data fields and attaches marks such as
 * Required, Key and NotEmpty to them. Each Describe overload fills a builder for one struct, and
 * the static Described object after it names the same struct. The only logic that works on loaded
 * values is the lookup that turns a score multiplier into a requirements multiplier by way of the
 * mapping table.
 */
#include "GameData/Records/Challenges.h"

#include "GameData/Records/Marks.h"
#include "GameData/Records/Scheduler.h"

namespace QARVO::Dunrail::Meta::Data {

// Goes through the whole table and keeps the entry with the largest minimum that is still strictly
// below the score multiplier, so the entries may stand in any order. With minimums 0, 10 and 20, a
// score multiplier of 20 gets the entry of 10, and 21 gets that of 20. Of two entries with the
// same minimum the earlier one wins.
float DailyChallengeData::GetRequirementsMultiplier(int scoreMultiplier) const {
    const Data::MultiplierMapping* highest = nullptr;
    // Inside the class the member MultiplierMapping hides the struct of that name, so the type
    // needs the Data:: prefix while the bare name is the vector.
    for (const Data::MultiplierMapping& mapping : MultiplierMapping)
        if (mapping.ScoreMultiplierMinimum < scoreMultiplier &&
            (!highest || mapping.ScoreMultiplierMinimum > highest->ScoreMultiplierMinimum))
            highest = &mapping;
    // An empty table, or a score multiplier that is not above any minimum, gives the neutral
    // factor 1.
    return highest ? highest->RequirementsMultiplier : 1.0f;
}

// The fallback is optional: its pointer stays null when none is given, so whoever reads it has to
// check.
static void Describe(Engine::TypeBuilder<RewardWithFallback>& type) {
    type.Field("reward", &RewardWithFallback::Reward, Required)
        .Field("fallbackReward", &RewardWithFallback::FallbackReward);
}
static const Engine::Described<RewardWithFallback> rewardWithFallback;

// A tier starts out with a required score of 0, which is below the lowest valid value, so the
// score has to be given.
static void Describe(Engine::TypeBuilder<RewardTier>& type) {
    type.Field("requiredScore", &RewardTier::RequiredScore, Required, AtLeast(1))
        .Field("rewards", &RewardTier::Rewards, Required, NotEmpty);
}
static const Engine::Described<RewardTier> rewardTier;

// The duration may be left out and is then the struct's 24 hours.
static void Describe(Engine::TypeBuilder<Challenge>& type) {
    type.Field("id", &Challenge::ID, Key)
        .Field("rewardTiers", &Challenge::RewardTiers, Required, NotEmpty)
        .Field("durationHours", &Challenge::DurationHours, AtLeast(1));
}
static const Engine::Described<Challenge> challenge;

// The members marked ByKey are raw pointers, so a set doesn't own its time slot or its challenges.
static void Describe(Engine::TypeBuilder<ChallengeSet>& type) {
    type.Field("timeSlot", &ChallengeSet::TimeSlot, ByKey, Required)
        .Field("challenges", &ChallengeSet::Challenges, ByKey, Required, NotEmpty);
}
static const Engine::Described<ChallengeSet> challengeSet;

static void Describe(Engine::TypeBuilder<MultiplierMapping>& type) {
    type.Field("scoreMultiplierMinimum", &MultiplierMapping::ScoreMultiplierMinimum, Required)
        .Field("requirementsMultiplier", &MultiplierMapping::RequirementsMultiplier, Required);
}
static const Engine::Described<MultiplierMapping> multiplierMapping;

// Challenge definitions are held by value here, whereas the fallback challenges are pointers
// marked ByKey. Season sets and definitions may be missing, but at least one fallback challenge
// has to be there.
static void Describe(Engine::TypeBuilder<DailyChallengeData>& type) {
    type.Field("matchmakingId", &DailyChallengeData::MatchmakingId, Required)
        .Field("minimumMultiplier", &DailyChallengeData::MinimumMultiplier, Required)
        .Field("dailyChallengeEnabled", &DailyChallengeData::DailyChallengeEnabled, Required)
        .Field("multiplierMapping", &DailyChallengeData::MultiplierMapping, Required, NotEmpty)
        .Field("seasonChallengeSets", &DailyChallengeData::SeasonChallengeSets)
        .Field("fallbackChallenges", &DailyChallengeData::FallbackChallenges, ByKey, Required, NotEmpty)
        .Field("challengeDefinitions", &DailyChallengeData::ChallengeDefinitions);
}
static const Engine::Described<DailyChallengeData> dailyChallengeData;

static void Describe(Engine::TypeBuilder<ChallengeDataCollection>& type) {
    type.Field("dailyChallenge", &ChallengeDataCollection::DailyChallenge, Required);
}
static const Engine::Described<ChallengeDataCollection> challengeDataCollection;

}  // namespace QARVO::Dunrail::Meta::Data
