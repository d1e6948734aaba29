#include "Profile/Models/WalletModel.h"

#include "RunnerCore/Run/RunSessionData.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

int WalletModel::GetCurrency(CurrencyType type) const {
    const auto found = _currencies.find(type);
    return found == _currencies.end() ? 0 : found->second;
}
void WalletModel::AddCurrency(CurrencyType type, int amount, RewardOrigin origin) {
    _currencies[type] += amount;
    NotifyCurrency(type, amount, origin);
}
void WalletModel::SetCurrency(CurrencyType type, int value) {
    _currencies[type] = value;
    NotifyCurrency(type, value, RewardOrigin::Default);
}
void WalletModel::RemoveCurrency(CurrencyType type, int amount, RewardOrigin origin) {
    int& balance = _currencies[type];
    const int removed = std::min(amount, balance);
    balance -= removed;
    NotifyCurrency(type, -removed, origin);
}
void WalletModel::NotifyCurrency(CurrencyType type, int change, RewardOrigin origin) {
    NotifyChanges();
    if (!_silent)
        OnCurrencyUpdated.Raise({type, GetCurrency(type)}, change, origin);
}

void WalletModel::MarkCurrencyAsAllowedInRun(CurrencyType type) {
    _currencyAllowedInRun.insert(type);
    NotifyChanges();
}

void WalletModel::AddPendingLootBox(PendingLootboxItem item) {
    _lootboxQueue.AddPendingLootBox(std::move(item));
    NotifyChanges();
}
std::optional<std::string> WalletModel::PeekNextPendingLootBox(RewardOrigin origin) const {
    return _lootboxQueue.PeekNextPendingLootBox(origin);
}
std::optional<PendingLootboxItem> WalletModel::DequeueLootBox(RewardOrigin origin) {
    auto item = _lootboxQueue.DequeueLootBox(origin);
    NotifyChanges();
    return item;
}

void WalletModel::TransferFrom(const RunSessionData& run) {
    _silent = true;
    AddCurrency(CurrencyType::Coins, run.TotalCoins(), RewardOrigin::Run);
    AddCurrency(CurrencyType::Keys, run.AvailableKeysForUse(), RewardOrigin::Run);
    for (const auto& [origin, queue] : run.LootboxQueue().UnopenedLootBoxes())
        for (const PendingLootboxItem& item : queue)
            AddPendingLootBox(item);
    _silent = false;
}

}  // namespace QARVO::Dunrail::Meta
