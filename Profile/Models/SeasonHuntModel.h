#pragma once

#include "GameData/TimeSlotStatus.h"
#include "Profile/ModelBase.h"

#include <memory>
#include <span>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

enum class SeasonRewardStatus { None, Unlocked, Claimed, ClaimedAsFallback };  // stored by number

/// One tier of the season: how each of its main rewards stands.
struct SeasonHuntRewardState {
    int TierIndex = 0;  // across all parts of the season
    std::vector<SeasonRewardStatus> MainRewardsStatus;

    // Each of these is true for a tier without rewards.
    bool IsClaimed() const;
    bool IsUnlocked() const { return StatusEqual(SeasonRewardStatus::Unlocked); }
    bool StatusEqual(SeasonRewardStatus status) const;

    bool StatusEqual(std::span<const SeasonRewardStatus> statuses) const;
    void SetStatus(SeasonRewardStatus status);
    void ValidateRewardsStatus(int count);  // game data may have given the tier more rewards since
};

/// The tokens of the season that is on, and which tiers have been paid out.
class SeasonHuntModel final : public ModelBase {
public:
    int CollectedTokens = 0;
    std::string CurrentTimeSlotId;
    Engine::DateTime CurrentSeasonStart;
    std::vector<std::shared_ptr<SeasonHuntRewardState>> Rewards;
    bool ShownNewSeasonPopup = false;
    int LastUnlockedTierSeen = 0;
    bool HasClaimedFirstSeasonHuntReward = false;

    std::string_view Identifier() const override { return "seasonHunt"; }

    void SetActiveSeasonHunt(std::string seasonHuntId, Engine::DateTime start);  // a new season begins
    /// Saves of earlier releases only say when they were last played.
    Engine::DateTime StartOrLastSaved() const {
        return CurrentSeasonStart == Engine::DateTime() ? LastSaved : CurrentSeasonStart;
    }
    /// Seasons come back each year under the same id. Without a time the id alone tells.
    bool IsOf(const std::string& seasonHuntId, const TimeSlotStatus& time) const;
    void AddTokens(int value) { Set(CollectedTokens, CollectedTokens + value); }
    void AddReward(int tierIndex, SeasonRewardStatus status, int numRewards);
    void ModifyReward(int tierIndex, SeasonRewardStatus status);
    void SetRewardClaimed();
    int RewardCount() const { return static_cast<int>(Rewards.size()); }
    void SortRewards();
    /// The last place in the list whose tier stands so throughout; the smallest number when there is none.
    int GetLastRewardIndexWith(SeasonRewardStatus status) const;
    /// Afterwards there is one state for each tier up to the highest, in order. A tier that no season can have is
    /// forgotten.
    void EnsureRewardsConsistency();
    void SetNewSeasonPopupShown() { Set(ShownNewSeasonPopup, true); }
    void SetLastUnlockedTierSeen(int value) { Set(LastUnlockedTierSeen, value); }
};
void Describe(Engine::TypeBuilder<SeasonHuntModel>& type);

}  // namespace QARVO::Dunrail::Meta
