/*
 * Works out where a long-term goal stands from its progress and the goals of its tiers, and how it
 * sorts among others. The constructor copies the goals; BeginTier must then run before Goal and
 * NextReward mean anything.
 */
#include "Meta/Goals/Achievement.h"

#include "Meta/Notices/InGameNotificationsHelper.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

Achievement::Achievement(Data::AchievementData& definition, int tier)
    : Definition(&definition), CurrentTier(std::clamp(tier, 0, MaximumTiers)) {
    for (const Data::AchievementTierData& each : definition.Tiers)
        TierGoals.push_back(each.Goal);
}

// Needs a CurrentTier that exists in the definition, so not the value for all collected.
// NextReward points into the definition, which has to outlive this object.
void Achievement::BeginTier() {
    const Data::AchievementTierData& tier = Definition->Tiers[CurrentTier];
    Goal = tier.Goal;
    NextReward = &tier.Reward;
}

// With goals 10, 20, 30, 40 a progress of 25 gives 2, and 40 gives 5.
int Achievement::GetCurrentActiveTier() const {
    const auto open = std::ranges::find_if(TierGoals, [this](int goal) { return goal > Progress; });
    return static_cast<int>(open - TierGoals.begin()) + (open == TierGoals.end() ? 1 : 0);
}
bool Achievement::HasJustCompletedTier() const { return std::ranges::find(TierGoals, Progress) != TierGoals.end(); }
std::string Achievement::NotificationPath() const {
    return InGameNotificationsHelper::AchievementNotification(Type() + std::to_string(CurrentTier));
}

std::strong_ordering Achievement::CompareTo(const Achievement& other) const {
    if (const auto order = IsAchievementCompleted() <=> other.IsAchievementCompleted(); order != 0)
        return order;
    if (const auto order = other.IsTierCompleted() <=> IsTierCompleted(); order != 0)
        return order;
    if (const auto order = other.CurrentTier <=> CurrentTier; order != 0)
        return order;
    // strong_order is needed because <=> on floats yields a partial order, which doesn't convert
    // to the return type.
    if (const auto order = std::strong_order(other.ProgressRatio, ProgressRatio); order != 0)
        return order;
    return other.Type() <=> Type();
}

}  // namespace QARVO::Dunrail::Meta
