/*
 * Derives what the player sees of a season from its game data and the saved model. Most token
 * targets go through RequiredFor, which bounds the tier index, so callers may step one below the
 * first tier or past the last. The current part must be set before Refresh, because the tiers
 * compare their needs with its token total.
 */
#include "Meta/Goals/SeasonHunt.h"

#include "Meta/Goals/SeasonHuntManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

// Tiers

std::vector<Data::RewardItemData> SeasonHuntTier::GetClaimedRewards() const {
    std::vector<Data::RewardItemData> rewards;
    const std::vector<SeasonRewardStatus> statuses = GetMainRewardStatus();
    for (std::size_t i = 0; i < std::min(statuses.size(), MainRewardData->TierRewards.size()); ++i) {
        // A fallback is used only if the data still has one at this position. Otherwise the main
        // reward stands in.
        const bool isFallback =
            statuses[i] == SeasonRewardStatus::ClaimedAsFallback && i < MainRewardData->FallbackRewards.size();
        rewards.push_back((isFallback ? MainRewardData->FallbackRewards : MainRewardData->TierRewards)[i]);
    }
    return rewards;
}
void SeasonHuntTier::RefreshRewardState(const SeasonHuntModel& model) {
    // The search compares the tier index inside each saved entry, and finding none leaves the tier
    // locked.
    const auto saved = std::ranges::find(model.Rewards, TierIndex, &SeasonHuntRewardState::TierIndex);
    MainRewardState = saved == model.Rewards.end() ? nullptr : *saved;
}
void SeasonHuntTier::Refresh(const SeasonHunt& season) {
    IsTimeGated = season.CurrentPart && season.CurrentPart->TotalTokens < TokensRequired();
    IsClaimable = season.NextClaimableTier.get() == this;
}

// Progress

bool SeasonHunt::HasUnclaimedReward() const {
    return std::ranges::any_of(_model->Rewards, [](const auto& reward) { return reward->IsUnlocked(); });
}
bool SeasonHunt::ReachedTimeGate() const {
    // Without data or a part no tokens can be had, so the gate counts as reached.
    return !Data || !CurrentPart || _model->CollectedTokens >= CurrentPart->TotalTokens;
}
// After the end, saved tokens count only if they belong to this season.
int SeasonHunt::CurrentTokens() const { return !_isExpired || HasSavedProgress() ? _model->CollectedTokens : 0; }

int SeasonHunt::RequiredFor(int tier) const {
    return Tiers.empty() || tier < 0 ? 0 : Tiers[std::min(tier, TierCount() - 1)]->TokensRequired();
}
int SeasonHunt::PreviousRewardTarget() const {
    // When complete, the index is one past the last tier and the next target stays at the last.
    // With 5 tiers that is tier 4, so the previous one is 5 - 2 = 3.
    return RequiredFor(IsComplete() ? _currentTierIndex - 2 : _currentTierIndex - 1);
}
int SeasonHunt::RelativeDisplayTarget() const {
    const int tier = _currentTierIndex;
    if (IsComplete())
        return CurrentDisplayProgress();
    if (tier == 0)
        return 0;
    // A target just met still shows its own full span. With needs of 0, 10 and 25 and index 2, 10
    // tokens give 10 - 0 = 10, while 12 tokens give 25 - 10 = 15.
    const bool isJustReached = CurrentTokens() == PreviousRewardTarget();
    const int reached = isJustReached ? tier - 1 : tier;
    return RequiredFor(reached) - (tier == 1 ? 0 : RequiredFor(reached - 1));
}
int SeasonHunt::GetIncrementalTokensRequired(const SeasonHuntTier& tier) const {
    return tier.TokensRequired() - RequiredFor(tier.TierIndex - 1);
}

SeasonHunt::Tier SeasonHunt::CurrentTier() const {
    return Tiers.empty() ? nullptr : Tiers[std::min(_currentTierIndex, TierCount() - 1)];
}
SeasonHunt::Tier SeasonHunt::GetTierByIndex(int index) const {
    return index > 0 && index < TierCount() ? Tiers[index] : nullptr;
}
SeasonHunt::Tier SeasonHunt::GetNextClaimableTier() const {
    if (!_isExpired)
        for (const auto& reward : _model->Rewards)
            if (reward->IsUnlocked() && reward->TierIndex < TierCount())
                return Tiers[reward->TierIndex];
    return nullptr;
}
void SeasonHunt::Refresh() {
    // Must come first, since each tier compares itself with this pointer.
    NextClaimableTier = GetNextClaimableTier();
    for (const Tier& tier : Tiers)
        tier->Refresh(*this);
}

// Parts

Engine::DateTime SeasonHunt::CurrentPartEndTime() const {
    return TimeSlot.StartTime.AddDays(CurrentPart ? CurrentPart->EndDay : 0);
}
const Data::SeasonPartData* SeasonHunt::GetCurrentPart(Engine::DateTime now) const {
    if (!Data || Data->SeasonParts.empty())
        return nullptr;
    const int day = (now - TimeSlot.StartTime).DaysPart();
    // The end day is exclusive: with ends at 7 and 14, day 7 falls in the second part. The first
    // match wins, so parts have to be in ascending order.
    for (const Data::SeasonPartData& part : Data->SeasonParts)
        if (part.EndDay > day)
            return &part;
    SeasonHuntManager::Log().Warning(
        "Season hunt - we appear to be beyond the last season part. Using last part instead");
    return &Data->SeasonParts.back();
}

}  // namespace QARVO::Dunrail::Meta
