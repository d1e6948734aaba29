#pragma once

#include "GameData/Records/Achievements.h"

#include <compare>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

/// A long-term goal in four steps, each with a reward.
class Achievement {
public:
    static constexpr int MaximumTiers = 4;

    Data::AchievementData* Definition;
    std::vector<int> TierGoals;
    int CurrentTier = 0;  // being worked on; 4 when all are collected
    int Goal = 0;
    int Progress = 0;
    int SingleRunProgress = 0;
    const Data::RewardItemData* NextReward = nullptr;
    int NotifiedTier = -1;       // the highest one that has been announced
    float ProgressRatio = 0.0f;  // 0 to 1, for showing and sorting

    Achievement(Data::AchievementData& definition, int tier);

    const std::string& Type() const { return Definition->Type; }
    bool IsAchievementCompleted() const { return CurrentTier >= MaximumTiers; }
    bool IsLastTier() const { return CurrentTier == MaximumTiers - 1; }
    bool IsTierCompleted() const {
        return IsAchievementCompleted() || (IsTrackedExactly() ? Progress == Goal : Progress >= Goal);
    }
    int GetCurrentActiveTier() const;  // the first that is not reached; one beyond all when they are
    bool HasJustCompletedTier() const;
    std::string NotificationPath() const;

    /// What can be collected stands first, then what has come far.
    std::strong_ordering CompareTo(const Achievement& other) const;

    void BeginTier();  // takes goal and reward of the current one

    bool RequiresFacebook() const { return Definition->RequiresFacebook(); }
    bool IsSingleRun() const { return Definition->IsSingleRun(); }
    bool IsTimeBased() const { return Definition->IsTimeBased(); }
    bool IsTrophy() const { return Definition->IsTrophy(); }
    bool KeepsProgressBetweenTiers() const { return Definition->KeepsProgressBetweenTiers(); }
    bool IsTrackedExactly() const { return Definition->IsTrackedExactly(); }
};

}  // namespace QARVO::Dunrail::Meta
