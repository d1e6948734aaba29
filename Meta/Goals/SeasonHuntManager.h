#pragma once

#include "Engine/Event.h"
#include "Foundation/Logging/Log.h"
#include "GameData/ItemIdentifiers.h"
#include "GameData/Records/Hunts.h"
#include "Meta/Economy/Purchase.h"

#include <memory>
#include <optional>
#include <vector>

namespace QARVO::Dunrail::Meta {

class SeasonHunt;
class SeasonHuntProgressSnapshot;
class SeasonHuntTier;

/// What the window for skipping a reward of the season needs.
struct ISeasonHuntManager {
    virtual ~ISeasonHuntManager() = default;
    virtual void SkipCurrentTier(PurchaseCallback callback) = 0;
};

/// The season: tokens found in runs unlock one reward after the other, and the player claims them in that
/// order. When it ends, he gets of what is unlocked whatever can be kept for good.
class SeasonHuntManager final : public ISeasonHuntManager {
public:
    using Tier = std::shared_ptr<SeasonHuntTier>;
    using Rewards = std::vector<Data::RewardItemData>;

    Engine::Signal<> SeasonHuntOutOfTokens;
    Engine::Signal<const Tier&> OnSeasonHuntRewardClaimed;
    Engine::Signal<const Tier&> OnSeasonHuntRewardUnlocked;
    Engine::Signal<const Tier&, const Currency&> OnCurrentTierSkipped;  // and what it cost
    Engine::Signal<> OnSeasonHuntRefreshed;

    std::shared_ptr<SeasonHunt> CurrentSeasonHunt;      // none before there is a profile
    std::shared_ptr<SeasonHunt> RunningSeason() const;  // none between two
    std::shared_ptr<SeasonHuntProgressSnapshot> LastSeasonHuntProgressSnapshot;
    Rewards NewSeasonHuntRewards;  // of what was unlocked last

    static const Core::Logging::Log& Log();

    void Initialize();
    void ForceRefresh();  // builds the season anew
    void Refresh();
    void InitializeIfNotSet();

    // Tokens

    bool ShouldSpawnToken() const { return _shouldSpawnTokens; }
    bool HasTokensLeftInPool() const;
    void SeasonTokenPickedUp();
    void AddSeasonTokens(int amount);
    void TakeProgressSnapshot();

    // Rewards

    Rewards GetDisplayedTierRewards(int tierIndex) const;
    Rewards GetActualSeasonHuntRewards(Data::SeasonHuntRewardData& data, std::vector<bool>* isFallback = nullptr) const;
    std::optional<Rewards> ClaimTierRewards(const Tier& tier, bool skipConsumables);
    Rewards ClaimPastUnclaimedRewards(bool skipConsumables);
    bool IsNextRewardTimeGated(const Tier& tier) const;
    const Data::RewardItemData* FindSeasonHuntCharacterReward(const CharacterOutfitIdentifier& id) const;
    const Data::RewardItemData* FindSeasonHuntBoardReward(const BoardUpgradeIdentifier& id) const;

    // Skipping

    Currency GetSkipTierPrice() const;
    void SkipCurrentTier(PurchaseCallback callback) override;

    // The season's own coins

    std::int64_t GetEventCoinsExpirationValue() const;  // in milliseconds since 1970
    void ExchangeEventCoins();

    Data::SeasonHuntData* GetLastActiveSeasonHunt() const;
    bool ShouldShowNewSeasonHuntPopup() const;
    void NewSeasonHuntPopupShown();
    int GetLastUnlockedSeasonTierSeen() const;
    void MarkUnlockedSeasonTierAsSeen(int tierIndex);

private:
    void InitializeSeasonHunt();
    void UpdateActiveSeasonData();
    void BuildTiers();
    void SetNewActiveSeason();
    bool RefreshCurrentSeasonPart();
    bool ShouldSpawnTokens();
    bool TryToUnlockRewards();
    void UnlockNextReward(Data::SeasonHuntRewardData& data);
    Rewards ClaimSeasonRewards(int tierIndex, Data::SeasonHuntRewardData& data, bool skipConsumables);
    bool ClaimSeasonReward(int tierIndex, Data::RewardItemData& reward, bool skipConsumables, bool isFallback);

    bool _shouldSpawnTokens = false;
};

}  // namespace QARVO::Dunrail::Meta
