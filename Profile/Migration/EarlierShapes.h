#pragma once

#include "Profile/Models/BoardsInventoryModel.h"
#include "Profile/Models/CharactersInventoryModel.h"
#include "Profile/Models/SeasonHuntModel.h"
#include "Profile/Models/WalletModel.h"

namespace QARVO::Dunrail::Meta {

// Four models as their version 1 stored them. They are only ever read.

class WalletModelV1 final : public ModelBase {
public:
    Engine::OrderedMap<CurrencyType, int> Currencies;
    PendingLootboxes LootboxQueue;
    Engine::OrderedMap<CurrencyType, bool> CurrencyAllowedInRun;
    Engine::OrderedMap<std::string, int> LootBoxesOpened;
    std::vector<std::string> OwnedOnlyBuyOnceProducts;

    std::string_view Identifier() const override { return "wallet"; }
};

class CharactersInventoryModelV1 final : public ModelBase {
public:
    CharacterOutfitIdentifier SelectedCharacter;
    std::vector<std::shared_ptr<OwnedCharacterState>> OwnedCharacters;

    std::string_view Identifier() const override { return "characters"; }
};

class BoardsInventoryModelV1 final : public ModelBase {
public:
    std::string SelectedBoard;
    std::vector<std::shared_ptr<OwnedBoardEntry>> OwnedBoards;

    std::string_view Identifier() const override { return "boards"; }
};

struct SeasonHuntRewardStateV1 {
    int TierIndex = 0;
    SeasonRewardStatus MainRewardsStatus = SeasonRewardStatus::None;
};

class SeasonHuntModelV1 final : public ModelBase {
public:
    int CollectedTokens = 0;
    std::string CurrentTimeSlotId;
    std::vector<SeasonHuntRewardStateV1> Rewards;
    bool ShownNewSeasonPopup = false;
    int LastUnlockedTierSeen = 0;
    bool HasClaimedFirstSeasonHuntReward = false;

    std::string_view Identifier() const override { return "seasonHunt"; }
};

// How their parts become today's. A save of the previous release has some of the same.

Engine::OrderedMap<CurrencyType, ExpirableValue<int>> MigrateCurrencies(
    const Engine::OrderedMap<CurrencyType, int>& amounts);
void MigrateCoinDoubler(std::vector<std::string>& ownedProducts);  // it had a name in each store
std::vector<std::shared_ptr<SeasonHuntRewardState>> MigrateRewardsState(
    const std::vector<SeasonHuntRewardStateV1>& earlier);

/// By their ids. The first of several counts, and who has no id can't be found by anybody.
template <class T>
Engine::OrderedMap<std::string, std::shared_ptr<T>> MigrateOwned(const std::vector<std::shared_ptr<T>>& earlier) {
    Engine::OrderedMap<std::string, std::shared_ptr<T>> owned;
    for (const auto& each : earlier)
        if (!each->ID.empty() && !owned.Contains(each->ID))
            owned.Set(each->ID, each);
    return owned;
}

class ModelMigrators;
void RegisterMigrators(ModelMigrators& migrators);

}  // namespace QARVO::Dunrail::Meta
