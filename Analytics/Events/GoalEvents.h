/*
 * Events for goals reached and rewards taken: missions, the season's token hunt and the daily
 * challenge. The season and the challenge each have a pair, one event for unlocking a reward and
 * one for claiming it, and the unlocking one carries more about the run. The values are gathered
 * in the source file, partly from the profile and managers.
 */
#pragma once

#include "Analytics/AnalyticsDataEvent.h"

namespace QARVO::Dunrail::Meta {

// Forward declarations suffice, since the events take these types by reference and keep none of
// them as members.
struct MissionEntry;
class SeasonHuntTier;
namespace Data {
struct Challenge;
struct RewardTier;
}  // namespace Data

class MissionCompletedEvent final : public AnalyticsDataEvent {
public:
    MissionCompletedEvent() : AnalyticsDataEvent("mission_completed") {}
    MissionCompletedEvent& Configure(const MissionEntry& mission);
};

/// The tokens for a reward of the season were found.
class SeasonHuntRewardUnlockedEvent final : public AnalyticsDataEvent {
public:
    SeasonHuntRewardUnlockedEvent() : AnalyticsDataEvent("seasonhunt_reward_unlocked") {}
    SeasonHuntRewardUnlockedEvent& Configure(const SeasonHuntTier& tier, int runNumber);
};
// Takes no run number, unlike the unlocked event.
class SeasonHuntRewardClaimedEvent final : public AnalyticsDataEvent {
public:
    SeasonHuntRewardClaimedEvent() : AnalyticsDataEvent("seasonhunt_reward_claimed") {}
    SeasonHuntRewardClaimedEvent& Configure(const SeasonHuntTier& tier);
};

/// A run reached the points for a reward of the day's challenge.
class ChallengeRewardUnlockedEvent final : public AnalyticsDataEvent {
public:
    ChallengeRewardUnlockedEvent() : AnalyticsDataEvent("daily_challenge_reward_unlocked") {}
    ChallengeRewardUnlockedEvent& Configure(const Data::RewardTier& tier, const Data::Challenge& challenge,
                                            const std::string& timeSlot);
};
// Sends the requirement but neither the score reached nor the starting multiplier, which only the
// unlocked event has.
class ChallengeRewardClaimedEvent final : public AnalyticsDataEvent {
public:
    ChallengeRewardClaimedEvent() : AnalyticsDataEvent("daily_challenge_reward_claimed") {}
    ChallengeRewardClaimedEvent& Configure(const Data::RewardTier& tier, const Data::Challenge& challenge,
                                           const std::string& timeSlot);
};

}  // namespace QARVO::Dunrail::Meta
