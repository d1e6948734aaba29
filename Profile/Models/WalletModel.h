#pragma once

#include "GameData/Currency.h"
#include "Profile/ModelBase.h"
#include "Profile/Models/PendingLootboxes.h"

#include <map>
#include <set>

namespace QARVO::Dunrail {
class RunSessionData;
}

namespace QARVO::Dunrail::Meta {

/// What the player owns in currencies and unopened loot boxes. A balance never drops below zero.
class WalletModel final : public ModelBase {
public:
    Engine::Signal<const Currency&, int, RewardOrigin> OnCurrencyUpdated;  // new balance, change, reason

    int GetCurrency(CurrencyType type) const;
    bool HasCurrency(CurrencyType type) const { return GetCurrency(type) > 0; }
    bool CanAfford(CurrencyType type, int amount) const { return GetCurrency(type) >= amount; }
    void AddCurrency(CurrencyType type, int amount, RewardOrigin origin);
    void SetCurrency(CurrencyType type, int value);
    void RemoveCurrency(CurrencyType type, int amount, RewardOrigin origin = RewardOrigin::Default);

    void MarkCurrencyAsAllowedInRun(CurrencyType type);
    bool IsCurrencyAllowedInRun(CurrencyType type) const { return _currencyAllowedInRun.contains(type); }

    void AddPendingLootBox(PendingLootboxItem item);
    std::optional<std::string> PeekNextPendingLootBox(RewardOrigin origin) const;
    std::optional<PendingLootboxItem> DequeueLootBox(RewardOrigin origin);

    /// Moves what a run brought into the wallet. Counters on screens follow by themselves, so no currency
    /// event is raised.
    void TransferFrom(const RunSessionData& run);

private:
    void NotifyCurrency(CurrencyType type, int change, RewardOrigin origin);

    std::map<CurrencyType, int> _currencies;
    std::set<CurrencyType> _currencyAllowedInRun;
    PendingLootboxes _lootboxQueue;
    bool _silent = false;
};

}  // namespace QARVO::Dunrail::Meta
