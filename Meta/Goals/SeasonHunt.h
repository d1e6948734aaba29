#pragma once

#include "GameData/Records/Hunts.h"
#include "GameData/Records/Scheduler.h"
#include "GameData/TimeSlotStatus.h"
#include "Profile/Models/SeasonHuntModel.h"

#include <memory>
#include <vector>

namespace QARVO::Dunrail::Meta {

class SeasonHunt;

/// How far a season has come. The last run's values can be kept beside the present ones.
struct ISeasonHuntProgress {
    virtual ~ISeasonHuntProgress() = default;
    virtual bool HasUnclaimedReward() const = 0;
    virtual bool IsComplete() const = 0;
    virtual bool IsExpired() const = 0;
    virtual bool ReachedTimeGate() const = 0;  // no more tokens before the next part begins
    virtual int CurrentTokens() const = 0;
    virtual int PreviousRewardTarget() const = 0;
    virtual int NextRewardTarget() const = 0;
    virtual int CurrentTierIndex() const = 0;
};

class SeasonHuntProgressSnapshot final : public ISeasonHuntProgress {
public:
    explicit SeasonHuntProgressSnapshot(const ISeasonHuntProgress& now)
        : _hasUnclaimedReward(now.HasUnclaimedReward()),
          _isComplete(now.IsComplete()),
          _isExpired(now.IsExpired()),
          _reachedTimeGate(now.ReachedTimeGate()),
          _currentTokens(now.CurrentTokens()),
          _previousRewardTarget(now.PreviousRewardTarget()),
          _nextRewardTarget(now.NextRewardTarget()),
          _currentTierIndex(now.CurrentTierIndex()) {}

    bool HasUnclaimedReward() const override { return _hasUnclaimedReward; }
    bool IsComplete() const override { return _isComplete; }
    bool IsExpired() const override { return _isExpired; }
    bool ReachedTimeGate() const override { return _reachedTimeGate; }
    int CurrentTokens() const override { return _currentTokens; }
    int PreviousRewardTarget() const override { return _previousRewardTarget; }
    int NextRewardTarget() const override { return _nextRewardTarget; }
    int CurrentTierIndex() const override { return _currentTierIndex; }
    void SetCurrentTokens(int tokens) { _currentTokens = tokens; }

private:
    bool _hasUnclaimedReward, _isComplete, _isExpired, _reachedTimeGate;
    int _currentTokens, _previousRewardTarget, _nextRewardTarget, _currentTierIndex;
};

/// One of the rewards of a season. One that needs no tokens is a gift.
class SeasonHuntTier {
public:
    int TierIndex;  // counted over all parts
    Data::SeasonHuntRewardData* MainRewardData;
    std::shared_ptr<SeasonHuntRewardState> MainRewardState;  // none until it is unlocked
    bool IsTimeGated = false;                                // a later part brings the tokens for it
    bool IsClaimable = false;                                // the next one to be claimed

    SeasonHuntTier(int index, std::shared_ptr<SeasonHuntRewardState> state, Data::SeasonHuntRewardData& data)
        : TierIndex(index), MainRewardData(&data), MainRewardState(std::move(state)) {}

    int TokensRequired() const { return MainRewardData->TokensRequired; }
    bool HasSpecialVisuals() const { return MainRewardData->HasSpecialVisuals; }
    bool IsGift() const { return TokensRequired() == 0; }
    bool IsUnlocked() const { return MainRewardState != nullptr; }
    bool IsMainRewardClaimed() const { return MainRewardState && MainRewardState->IsClaimed(); }
    std::vector<SeasonRewardStatus> GetMainRewardStatus() const {
        return MainRewardState ? MainRewardState->MainRewardsStatus : std::vector{SeasonRewardStatus::None};
    }
    std::vector<Data::RewardItemData> GetClaimedRewards() const;  // as it was claimed

    void RefreshRewardState(const SeasonHuntModel& model);
    void Refresh(const SeasonHunt& season);
};

/// The season that is on, or the last one that was: what game data says of it, with what the player has
/// reached.
class SeasonHunt final : public ISeasonHuntProgress {
public:
    using Tier = std::shared_ptr<SeasonHuntTier>;  // screens keep them while a new season begins

    Data::SeasonHuntData* Data = nullptr;  // none: there is no season at all
    TimeSlotStatus TimeSlot;
    const Data::SeasonPartData* CurrentPart = nullptr;
    std::vector<Tier> Tiers;
    Tier NextClaimableTier;

    explicit SeasonHunt(SeasonHuntModel& model) : _model(&model) {}

    std::string ID() const { return Data && Data->TimeSlot ? Data->TimeSlot->ID : std::string(); }
    std::string TokenId() const { return Data ? Data->SeasonTokenId : std::string(); }
    bool HasSavedProgress() const { return _model->IsOf(ID(), TimeSlot); }
    bool ShouldReset() const { return !_isExpired && !HasSavedProgress(); }  // a new season has begun

    bool HasUnclaimedReward() const override;
    bool IsComplete() const override { return Data && _currentTierIndex >= TierCount(); }
    bool IsExpired() const override { return _isExpired; }
    bool ReachedTimeGate() const override;
    int CurrentTokens() const override;
    int PreviousRewardTarget() const override;
    int NextRewardTarget() const override { return RequiredFor(_currentTierIndex); }
    int CurrentTierIndex() const override { return _currentTierIndex; }  // so many are unlocked

    Tier CurrentTier() const;              // the last one when all are unlocked
    Tier GetTierByIndex(int index) const;  // none for the first
    int LastUnlockedTierIndex() const { return Data ? std::max(_currentTierIndex - 1, 0) : 0; }
    int MissingTokens() const { return NextRewardTarget() - CurrentTokens(); }
    int TokensLeftInPool() const { return Data && CurrentPart ? CurrentPart->TotalTokens - CurrentTokens() : 0; }
    int GetIncrementalTokensRequired(const SeasonHuntTier& tier) const;

    // For the bar that shows the way from one reward to the next.
    int CurrentDisplayProgress() const { return CurrentTokens() - PreviousRewardTarget(); }
    int RelativeDisplayTarget() const;

    Engine::DateTime CurrentPartEndTime() const;
    bool IsCurrentPartExpired(Engine::DateTime now) const { return _isExpired || CurrentPartEndTime() < now; }
    const Data::SeasonPartData* GetCurrentPart(Engine::DateTime now) const;
    void RefreshCurrentPart(Engine::DateTime now) { CurrentPart = GetCurrentPart(now); }

    Tier GetNextClaimableTier() const;
    void Refresh();

private:
    friend class SeasonHuntManager;
    int TierCount() const { return static_cast<int>(Tiers.size()); }
    int RequiredFor(int tier) const;  // at most for the last one; 0 below the first

    SeasonHuntModel* _model;
    int _currentTierIndex = 0;
    bool _isExpired = false;
};

}  // namespace QARVO::Dunrail::Meta
