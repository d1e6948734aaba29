/*
 * Keeps the player's tokens and reward tiers for one season, and decides whether a saved season is
 * the one now running. SetActiveSeasonHunt starts afresh, AddReward and ModifyReward then record
 * how tiers stand, and EnsureRewardsConsistency repairs the list. Several methods treat places in
 * the list and tier indices alike, which holds once that repair has run.
 */
#include "Profile/Models/SeasonHuntModel.h"

#include <algorithm>
#include <limits>

namespace QARVO::Dunrail::Meta {

using Status = SeasonRewardStatus;

// Both kinds of claim count, so a tier with one reward Claimed and another ClaimedAsFallback is
// claimed.
bool SeasonHuntRewardState::IsClaimed() const {
    return std::ranges::all_of(
        MainRewardsStatus, [](Status each) { return each == Status::Claimed || each == Status::ClaimedAsFallback; });
}
bool SeasonHuntRewardState::StatusEqual(Status status) const {
    return std::ranges::all_of(MainRewardsStatus, [status](Status each) { return each == status; });
}
// Compares place by place, so a list of another length is never equal.
bool SeasonHuntRewardState::StatusEqual(std::span<const Status> statuses) const {
    return std::ranges::equal(MainRewardsStatus, statuses);
}
void SeasonHuntRewardState::SetStatus(Status status) { std::ranges::fill(MainRewardsStatus, status); }
// Only lengthens the list, and new places copy the first status: one Claimed with a count of 3
// becomes three Claimed, so a tier already paid out does not open again. An empty list is filled
// with None.
void SeasonHuntRewardState::ValidateRewardsStatus(int count) {
    const Status first = MainRewardsStatus.empty() ? Status::None : MainRewardsStatus.front();
    if (std::ssize(MainRewardsStatus) < count)
        MainRewardsStatus.resize(count, first);
}

// HasClaimedFirstSeasonHuntReward is left alone, as it outlasts the season.
void SeasonHuntModel::SetActiveSeasonHunt(std::string seasonHuntId, Engine::DateTime start) {
    CurrentSeasonStart = start;
    CollectedTokens = 0;
    Rewards.clear();
    ShownNewSeasonPopup = false;
    Set(CurrentTimeSlotId, std::move(seasonHuntId));
}
bool SeasonHuntModel::IsOf(const std::string& seasonHuntId, const TimeSlotStatus& time) const {
    if (CurrentTimeSlotId != seasonHuntId)
        return false;
    if (time == TimeSlotStatus())
        return true;
    // Who flies takes its start with him: from Samoa to American Samoa, that is a whole day earlier.
    const Engine::DateTime start = StartOrLastSaved();
    // A start 24 hours before the slot gives -1 and still matches, while last year's season, some
    // 365 days before, does not. A start exactly at EndTime is already outside.
    return (start - time.StartTime).DaysPart() >= -1 && start < time.EndTime;
}
void SeasonHuntModel::AddReward(int tierIndex, Status status, int numRewards) {
    // A negative count would turn into a huge vector size, hence the lower bound of 0. A tier
    // already in the list is not looked for, so adding it twice leaves two states.
    Rewards.push_back(std::make_shared<SeasonHuntRewardState>(
        SeasonHuntRewardState{tierIndex, std::vector<Status>(std::max(numRewards, 0), status)}));
    NotifyChanges();
}
void SeasonHuntModel::ModifyReward(int tierIndex, Status status) {
    // The bound is the number of states, so it fits a list that has one state for each tier from 0
    // up.
    if (tierIndex >= RewardCount())
        return;
    for (const auto& tier : Rewards)
        if (tier->TierIndex == tierIndex)
            tier->SetStatus(status);
    NotifyChanges();
}
void SeasonHuntModel::SetRewardClaimed() {
    if (!HasClaimedFirstSeasonHuntReward)
        Set(HasClaimedFirstSeasonHuntReward, true);
}
void SeasonHuntModel::SortRewards() {
    std::ranges::stable_sort(Rewards, {}, [](const auto& tier) { return tier->TierIndex; });
    NotifyChanges();
}
// Returns a place in the list, not a TierIndex. Callers must check for the smallest number before
// they use it as an index.
int SeasonHuntModel::GetLastRewardIndexWith(Status status) const {
    for (int i = RewardCount() - 1; i >= 0; --i)
        if (Rewards[i]->StatusEqual(status))
            return i;
    return std::numeric_limits<int>::min();
}

void SeasonHuntModel::EnsureRewardsConsistency() {
    constexpr int mostTiers = 1000;
    // Must come before the gaps are filled: one damaged index in the millions would otherwise
    // create as many states below it.
    std::erase_if(Rewards, [](const auto& tier) { return tier->TierIndex < 0 || tier->TierIndex >= mostTiers; });
    std::vector<std::shared_ptr<SeasonHuntRewardState>> kept;
    const auto find = [&](int index) {
        const auto found = std::ranges::find(kept, index, [](const auto& tier) { return tier->TierIndex; });
        return found == kept.end() ? nullptr : *found;
    };
    int highest = -1;
    for (const auto& tier : Rewards) {
        highest = std::max(highest, tier->TierIndex);
        // Of two states for one tier the first stays, but it takes over the statuses of a later
        // one that is claimed. Unlocked followed by Claimed ends as Claimed, so a paid reward
        // isn't offered again.
        const auto first = find(tier->TierIndex);
        if (!first)
            kept.push_back(tier);
        else if (!first->IsClaimed() && tier->IsClaimed())
            first->MainRewardsStatus = tier->MainRewardsStatus;
    }
    // Tiers 0, 1 and 4 gain 2 and 3, each with a single Unlocked. The highest is there already,
    // and for an empty list it is -1, so nothing is added.
    for (int index = 0; index < highest; ++index)
        if (!find(index))
            kept.push_back(std::make_shared<SeasonHuntRewardState>(SeasonHuntRewardState{index, {Status::Unlocked}}));
    Rewards = std::move(kept);
    // The filled tiers were appended at the end, so the list needs sorting; this also sends the
    // notification.
    SortRewards();
}

static void Describe(Engine::TypeBuilder<SeasonHuntRewardState>& type) {
    type.Field("tierIndex", &SeasonHuntRewardState::TierIndex)
        .Field("mainRewardStatus", &SeasonHuntRewardState::MainRewardsStatus);
}
void Describe(Engine::TypeBuilder<SeasonHuntModel>& type) {
    type.Base<ModelBase>()
        .Field("collectedTokens", &SeasonHuntModel::CollectedTokens)
        .Field("currentTimeSlotId", &SeasonHuntModel::CurrentTimeSlotId)
        .Field("currentSeasonStart", &SeasonHuntModel::CurrentSeasonStart)
        .Field("rewardsThisSeason", &SeasonHuntModel::Rewards)
        .Field("shownNewSeasonPopup", &SeasonHuntModel::ShownNewSeasonPopup)
        .Field("lastUnlockedTierSeen", &SeasonHuntModel::LastUnlockedTierSeen)
        .Field("hasClaimedSeasonHuntReward", &SeasonHuntModel::HasClaimedFirstSeasonHuntReward);
}
static const Engine::Described<SeasonHuntRewardState> seasonHuntRewardState;
static const Engine::Described<SeasonHuntModel> seasonHuntModel;

}  // namespace QARVO::Dunrail::Meta
