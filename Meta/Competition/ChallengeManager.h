/*
 * Declares the manager that joins the player to a timed challenge, tracks his best score against
 * its reward tiers and compares him with a group of others. Screens and runs call the handlers;
 * scores arrive through the IChallengeProgressProvider overrides, which ProgressTracker calls. The
 * saved state belongs to the profile, while the members here hold what is derived from it or
 * fetched for it, and so must be renewed when that state changes.
 */
#pragma once

#include "Backend/Requests/Groups.h"
#include "Backend/Requests/Responses.h"
#include "GameData/Records/Challenges.h"
#include "Meta/Competition/ChallengeProgress.h"

#include <limits>
#include <memory>
#include <optional>

namespace QARVO::Dunrail::Meta {

struct ChallengeState;

/// The challenge of the day: the best run of its time unlocks rewards, and other players try the same.
class ChallengeManager final : public IChallengeProgressProvider {
public:
    using Tier = Data::RewardTier;

    // Raised after the tier's new state has been saved. The string is the id of the time slot in
    // which the challenge was joined, or "fallback".
    Engine::Signal<const Tier&, const Data::Challenge&, const std::string&> OnChallengeRewardUnlocked;
    Engine::Signal<const Tier&, const Data::Challenge&, const std::string&> OnChallengeRewardCollected;
    Engine::Signal<const std::shared_ptr<ChallengeGroup>&> OnChallengeGroupUpdated;
    // Passed on from ChallengeReporter. Listen here rather than there, because the reporter is
    // replaced whenever a profile is loaded or merged.
    Engine::Signal<> OnChallengeTierReached;  // in a run

    // The challenge the player has joined, which may be over already. Not owned: it points into
    // the game data. Null if he has none.
    const Data::Challenge* CurrentChallenge = nullptr;
    ChallengeProgressTracker ProgressTracker;
    std::unique_ptr<Meta::ChallengeReporter> ChallengeReporter;  // none before there is a profile
    std::shared_ptr<ChallengeGroup> LatestChallengeGroup;

    void Initialize();

    // The day's challenge

    int MinimumMultiplier() const;
    bool IsScoreShared() const;
    // The base score multiplier decides, and the minimum itself is enough.
    bool DoesPlayerQualify() const;
    bool HasActiveChallenge() const;
    bool HasChallenge() const;  // also one that is over
    bool IsChallengeAvailable() const;
    void SetupLocalChallenge();
    const Data::Challenge* ChallengeForDate(Engine::DateTime date, Engine::DateTime* startTime = nullptr) const;
    const Data::ChallengeSet* ChallengeSetForDate(Engine::DateTime date) const;
    Engine::DateTime GetLatestChallengeSetEndDate(Engine::DateTime date) const;
    // Empty if no challenge is available.
    Engine::DateTime GetNextEndTime() const;

    // Its rewards

    std::int64_t GetDefaultChallengeScore() const;
    // A tier with a RequiredScore of 2000 and a multiplier of 1.5 needs 3000 points.
    float RequirementForTier(const Tier& tier) const {
        return _requirementsMultiplier * static_cast<float>(tier.RequiredScore);
    }
    float RequirementForNextLockedTier() const;  // -1: all are open
    int GetNextUnlockedRewardIndex(const ChallengeState& state) const;
    // -1 if no tier is left; zero or less can also mean that this run has already passed it.
    std::int64_t PointsToNextLockedTier() const;
    std::int64_t GetReviveHintDisplayValueOfNextTier() const;
    std::vector<const Tier*> GetLockedRewardTiersForActiveDefault() const;
    std::vector<Data::RewardItemData> GetClaimableRewardsForTier(int tierIndex) const;
    bool HasUnclaimedReward() const { return NumUnclaimedRewards() > 0; }
    int NumUnclaimedRewards() const;
    void ClaimReward(int tierIndex);
    void ClaimAllAvailableRewards();
    void SetNumberOfRewardStates(int numTiers);
    void UpdateRewardStates(std::int64_t score);

    // The others

    bool HasCachedUsers() const;
    bool ShouldRetryRequest() const;
    void ClearCachedGroup();
    void CancelRequests();
    Engine::Task<void> ShowOrRequestCompetitorsAsync(Engine::CancellationToken token);
    Engine::Task<void> CreateChallengeGroupAsync(Engine::CancellationToken token);
    Engine::Task<std::shared_ptr<ChallengeResponse>> GetChallengeGroup();
    void HandleGroupReceived(const std::shared_ptr<ChallengeGroup>& group);

    // Screens

    void HandleMainScreenEntered();
    void HandleRunStarted();  // it counts for today: prizes of an earlier challenge are his without a tap
    void HandleChallengeScreenEntered();
    void UpdateNewChallengeNotification();

    bool UpdateLocalChallengeProgress(const RunSessionData& run) override;
    bool ShouldSubmitProgress() const override;
    ChallengeScore PackChallengeProgressForSubmission() override;
    void OnProgressSubmittedSuccessfully() override { _lastSubmittedScore = GetDefaultChallengeScore(); }

private:
    void HandleProfileLoaded();
    void CacheRequirementsMultiplier();
    std::string GetDailyChallengeId() const;
    Engine::Task<void> ShowCompetitors(Engine::CancellationToken token);

    std::int64_t _lastSubmittedScore = -1;
    // A cached value: call CacheRequirementsMultiplier after each change of the challenge state,
    // or the tiers are measured by the old challenge's scale.
    float _requirementsMultiplier = 1.0f;
    Engine::DateTime _lastGroupUpdateTime;
    Engine::DateTime _lastRequestTime;
    Engine::CancellationSource _requests;
};

}  // namespace QARVO::Dunrail::Meta
