#pragma once

#include "GameData/ExpirableValue.h"
#include "Profile/ModelBase.h"
#include "Profile/Models/PendingLootboxes.h"

namespace QARVO::Dunrail {
class RunSessionData;
}

namespace QARVO::Dunrail::Meta {

/// What the player owns in currencies and unopened loot boxes. A balance never drops below zero.
class WalletModel final : public ModelBase {
public:
    Engine::Signal<const Currency&, int, RewardOrigin> OnCurrencyUpdated;  // new balance, change, reason

    Engine::OrderedMap<CurrencyType, ExpirableValue<int>> Currencies;
    PendingLootboxes LootboxQueue;
    Engine::OrderedMap<CurrencyType, bool> CurrencyAllowedInRun;
    Engine::OrderedMap<std::string, int> LootBoxesOpened;
    std::vector<std::string> OwnedOnlyBuyOnceProducts;
    std::vector<std::string> EmptiedMails;  // and codes: here, so that they are saved together with what was in them

    std::string_view Identifier() const override { return "wallet"; }

    int GetCurrency(CurrencyType type) const;  // also what has expired
    bool HasCurrency(CurrencyType type) const { return GetCurrency(type) > 0; }
    bool CanAfford(CurrencyType type, int amount) const { return GetCurrency(type) >= amount; }
    bool CanAfford(const Currency& price) const { return CanAfford(price.CurrencyType, price.Value); }
    Currency GetMissingCurrency(CurrencyType type, int amount) const;  // zero or less when there is enough
    Currency GetMissingCurrency(const Currency& price) const {
        return GetMissingCurrency(price.CurrencyType, price.Value);
    }

    // Event coins expire, at a time in milliseconds since 1970. Each addition sets it anew for all of them.
    void AddCurrency(CurrencyType type, int amount, RewardOrigin origin, std::int64_t expiration = 0);
    void SetCurrency(CurrencyType type, int value, std::int64_t expiration = 0);
    void RemoveCurrency(CurrencyType type, int amount, RewardOrigin origin = RewardOrigin::Default);
    void RemoveCurrency(const Currency& price, RewardOrigin origin = RewardOrigin::Default) {
        RemoveCurrency(price.CurrencyType, price.Value, origin);
    }
    void RemoveCurrency(CurrencyType type);  // all of it
    bool HasExpired(CurrencyType type) const;
    void Clear();  // in silence

    void MarkCurrencyAsAllowedInRun(CurrencyType type);
    bool IsCurrencyAllowedInRun(CurrencyType type) const;

    bool OwnsProduct(const std::string& productId) const;
    void AddOwnedProduct(std::string productId);
    bool HasEmptiedMail(const std::string& mailId) const;
    void AddEmptiedMail(std::string mailId);
    void AddToOpenedLootBoxes(const std::string& lootBoxId);
    int GetLootBoxesOpened(const std::string& lootBoxId) const;

    void AddPendingLootBox(PendingLootboxItem item);
    void AddPendingLootBoxes(const PendingLootboxes& all);
    void AddPendingLootBox(std::string id, RewardOrigin origin, int priority = 0);
    void AddPendingLootBox(std::string id, RewardOrigin origin, bool) = delete;  // the next one says it by name
    void AddPendingLootBoxInFront(std::string id, RewardOrigin origin);
    std::optional<std::string> PeekNextPendingLootBox(RewardOrigin origin) const;
    std::optional<PendingLootboxItem> DequeueLootBox(RewardOrigin origin);
    void ClearLootBoxQueue(RewardOrigin origin);

    /// Moves what a run brought into the wallet. Counters on screens follow by themselves, so no currency
    /// event is raised.
    void TransferFrom(const RunSessionData& run);

private:
    ExpirableValue<int>& BalanceToChange(CurrencyType type, std::int64_t expiration);
    void NotifyCurrency(CurrencyType type, int change, RewardOrigin origin);

    bool _isSilent = false;
};
void Describe(Engine::TypeBuilder<WalletModel>& type);

}  // namespace QARVO::Dunrail::Meta
