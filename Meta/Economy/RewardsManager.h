#pragma once

#include "Engine/Event.h"
#include "Foundation/Random/QarvoRandom.h"
#include "GameData/Records/RewardItemData.h"
#include "Meta/Economy/UpgradesMetaHelper.h"
#include "Profile/Models/PendingLootboxes.h"

#include <functional>
#include <optional>

namespace QARVO::Dunrail::Meta {

namespace Data {
struct LootTableData;
struct LootTableEntryData;
struct ProductData;
struct RewardWithFallback;
struct WeightedToken;
}  // namespace Data

/// The one way by which rewards reach the player: into his wallet, his collection, or a queue of boxes that
/// he opens later. It draws what boxes hold, too.
class RewardsManager {
public:
    using Reward = Data::RewardItemData;
    using Rewards = std::vector<Reward>;

    static constexpr const char* MiniMysteryBoxId = "mini_mystery_box";
    static constexpr const char* MysteryBoxId = "mystery_box";
    static constexpr const char* SuperMysteryBoxId = "super_mystery_box";
    static constexpr int SuperMysteryBoxPriority = 0;  // the lowest is opened first
    static constexpr int MysteryBoxPriority = 1;
    static constexpr int MiniMysteryBoxPriority = 2;
    static constexpr int JackpotThreshold = 100'000;  // coins

    Engine::Signal<> MysteryBoxOpened;
    Engine::Signal<> SuperMysteryBoxOpened;
    Engine::Signal<> JackpotAquired;  // after one of these two boxes
    Engine::Signal<> OnNonConsumableAdded;

    /// Nothing that goes wrong with one reward keeps the next one from the player.
    void AddRewardToWallet(const Reward* reward, RewardOrigin origin, bool forceQueue = false);
    void AddRewardsToWallet(const Rewards& rewards, RewardOrigin origin);
    bool IsRewardAvailable(const Reward& reward) const;  // else he owns it already, or its season is over
    const Reward& ForPlayer(const Data::RewardWithFallback& reward) const;  // its fallback where it isn't available
    Data::LootTableData ForPlayer(Data::LootTableData table) const;         // the same for each of its entries

    bool ShouldQueueLootboxFrom(RewardOrigin origin) const;  // else the box is the next one to be opened
    std::optional<std::string> PeekNextLootBoxInQueue(RewardOrigin origin) const;
    void OpenQueuedLootbox(RewardOrigin origin,
                           const std::function<void(const PendingLootboxItem&, const Rewards&)>& onDone);
    void OpenLootBox(const std::string& lootBoxId, const std::function<void(const Rewards&)>& onDone = {});

    /// `index` tells how often such a box was opened before: tables may have something of their own for the
    /// first ones. None when nothing in the table can be given.
    std::optional<Reward> GetRewardItemFromLootTable(Data::LootTableData& table, int index);
    const Data::LootTableEntryData* GetRewardFromLootTable(int index, Data::LootTableData& table);
    Reward GetRewardFromEntry(const Data::LootTableEntryData& entry);
    int GetEntryIndexFromLootable(Data::LootTableData& table, const Reward& reward);  // -1: in none

    bool HasTokensToReceive(const std::string& token) const;  // more of it unlocks something yet
    std::vector<Data::WeightedToken> GetAvailableTokens() const;
    std::optional<std::string> GetRandomCharacterTokenFromWeights();

    std::int64_t GetCurrencyExpiration(CurrencyType type) const;
    bool IsExpirableCurrency(CurrencyType type) const { return type == CurrencyType::EventCoins; }

    std::vector<Data::ProductData*> GetPurchasablePowerupUpgrades() const {
        return _upgradesHelper.GetProductsForPowerupUpgrade();
    }
    void AddPurchasedUpgrade(const std::string& productId, const Reward& item, RewardOrigin origin) {
        _upgradesHelper.HandleUpgradePurchased(productId, item.ID, item.Value, origin);
    }
    void SetRandom(std::shared_ptr<QarvoRandom> random) { _random = std::move(random); }

private:
    void Grant(const Reward& reward, RewardOrigin origin, bool forceQueue);
    void QueueLootBox(const std::string& lootBoxId, RewardOrigin origin, bool forceQueue);
    void TellOfBox(const std::string& lootBoxId, const Rewards& rewards);
    bool IsValid(const Data::LootTableEntryData* entry) const;
    const Data::LootTableEntryData* GetFallbackRewardFromLootTable(Data::LootTableData& table);
    QarvoRandom& Random();

    std::shared_ptr<QarvoRandom> _random;
    UpgradesMetaHelper _upgradesHelper;
};

}  // namespace QARVO::Dunrail::Meta
