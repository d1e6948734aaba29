#pragma once

#include "GameData/Records/RewardItemData.h"

#include "Engine/Platform/DateTime.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

struct TimeSlotData;

/// A reward, and what comes in its place for whoever has it already.
struct RewardWithFallback {
    RewardItemData Reward;
    std::shared_ptr<RewardItemData> FallbackReward;
};
struct RewardTier {
    int RequiredScore = 0;
    std::vector<RewardWithFallback> Rewards;
};
struct Challenge {
    std::string ID;
    std::vector<RewardTier> RewardTiers;
    int DurationHours = 24;

    Engine::TimeSpan Duration() const { return Engine::TimeSpan::Hours(DurationHours); }
};
/// Challenges of a season.
struct ChallengeSet {
    TimeSlotData* TimeSlot = nullptr;
    std::vector<Challenge*> Challenges;
};

/// How much more is asked of players with a higher score multiplier.
struct MultiplierMapping {
    int ScoreMultiplierMinimum = 0;
    float RequirementsMultiplier = 0.0f;
};

/// What all kinds of challenges would share.
struct ChallengeData {};

struct DailyChallengeData : ChallengeData {
    std::string MatchmakingId;
    int MinimumMultiplier = 0;
    bool DailyChallengeEnabled = false;
    std::vector<Data::MultiplierMapping> MultiplierMapping;
    std::vector<ChallengeSet> SeasonChallengeSets;
    std::vector<Challenge*> FallbackChallenges;
    std::vector<Challenge> ChallengeDefinitions;

    float GetRequirementsMultiplier(int scoreMultiplier) const;  // of the highest minimum below it
};
struct ChallengeDataCollection {
    DailyChallengeData DailyChallenge;
};

}  // namespace QARVO::Dunrail::Meta::Data
