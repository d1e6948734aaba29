/*
 * Keeps balances, the queue of unopened loot boxes and records of what was bought, emptied or
 * opened. Balance changes end in NotifyCurrency, which announces the model change and then, unless
 * silenced, the currency event; most other changes call NotifyChanges alone. Lookups use Find and
 * treat an absent entry as zero or false, so that asking changes nothing.
 */
#include "Profile/Models/WalletModel.h"

#include "Meta/Run/RunSessionData.h"

#include <algorithm>
#include <limits>

namespace QARVO::Dunrail::Meta {

int WalletModel::GetCurrency(CurrencyType type) const {
    const auto* const balance = Currencies.Find(type);
    return balance ? balance->Value : 0;
}
Currency WalletModel::GetMissingCurrency(CurrencyType type, int amount) const {
    return {type, amount - GetCurrency(type)};
}

ExpirableValue<int>& WalletModel::BalanceToChange(CurrencyType type, std::int64_t expiration) {
    ExpirableValue<int>& balance = Currencies[type];
    // Also overwritten by the default 0, so a later call without an expiration wipes the earlier
    // one. The type is set just for event coins; for other currencies it stays as it was.
    balance.ExpirationValue = expiration;
    if (type == CurrencyType::EventCoins)
        balance.ExpirationType = ExpirationType::Time;
    return balance;
}
void WalletModel::AddCurrency(CurrencyType type, int amount, RewardOrigin origin, std::int64_t expiration) {
    // The sum is made in 64 bits and then clamped: 2147483000 + 1000 ends at 2147483647, and 50 -
    // 80 at 0.
    int& balance = BalanceToChange(type, expiration).Value;
    // A sum that wraps round would be a debt, and so would a letter that takes more than there is.
    balance =
        static_cast<int>(std::clamp<std::int64_t>(std::int64_t{balance} + amount, 0, std::numeric_limits<int>::max()));
    NotifyCurrency(type, amount, origin);
}
void WalletModel::SetCurrency(CurrencyType type, int value, std::int64_t expiration) {
    BalanceToChange(type, expiration).Value = value;
    NotifyCurrency(type, value, RewardOrigin::Default);
}
void WalletModel::RemoveCurrency(CurrencyType type, int amount, RewardOrigin origin) {
    // Not through BalanceToChange, as spending must leave the expiration alone. Taking 50 from 30
    // removes 30 and reports -30.
    int& balance = Currencies[type].Value;
    const int removed = std::min(amount, balance);
    balance -= removed;
    NotifyCurrency(type, -removed, origin);
}
void WalletModel::RemoveCurrency(CurrencyType type) {
    const int removed = GetCurrency(type);
    if (removed <= 0)
        return;
    // The entry goes altogether, its expiration included. A balance of zero has returned earlier
    // and told no one.
    Currencies.Remove(type);
    NotifyCurrency(type, -removed, RewardOrigin::Default);
}
void WalletModel::NotifyCurrency(CurrencyType type, int change, RewardOrigin origin) {
    // Comes even in silence, since the profile is saved on model changes. The balance is read
    // afterwards, so the event carries what listeners may have made of it by then.
    NotifyChanges();
    if (!_isSilent)
        OnCurrencyUpdated.Raise({type, GetCurrency(type)}, change, origin);
}

bool WalletModel::HasExpired(CurrencyType type) const {
    const auto* const balance = Currencies.Find(type);
    // An empty balance doesn't count as expired, so true means that there is something left to
    // take away.
    return balance && balance->Value != 0 && balance->IsExpired();
}
void WalletModel::Clear() {
    // These six are the fields that Describe lists; a new one belongs in both places.
    Currencies.Clear();
    LootboxQueue.ClearAll();
    LootBoxesOpened.Clear();
    OwnedOnlyBuyOnceProducts.clear();
    EmptiedMails.clear();
    CurrencyAllowedInRun.Clear();
}

void WalletModel::MarkCurrencyAsAllowedInRun(CurrencyType type) {
    CurrencyAllowedInRun[type] = true;
    NotifyChanges();
}
bool WalletModel::IsCurrencyAllowedInRun(CurrencyType type) const {
    const bool* const isAllowed = CurrencyAllowedInRun.Find(type);
    return isAllowed && *isAllowed;
}

bool WalletModel::OwnsProduct(const std::string& productId) const {
    return std::ranges::find(OwnedOnlyBuyOnceProducts, productId) != OwnedOnlyBuyOnceProducts.end();
}
void WalletModel::AddOwnedProduct(std::string productId) {
    OwnedOnlyBuyOnceProducts.push_back(std::move(productId));
    NotifyChanges();
}
bool WalletModel::HasEmptiedMail(const std::string& mailId) const {
    return std::ranges::find(EmptiedMails, mailId) != EmptiedMails.end();
}
void WalletModel::AddEmptiedMail(std::string mailId) {
    EmptiedMails.push_back(std::move(mailId));
    NotifyChanges();
}
void WalletModel::AddToOpenedLootBoxes(const std::string& lootBoxId) {
    ++LootBoxesOpened[lootBoxId];
    NotifyChanges();
}
int WalletModel::GetLootBoxesOpened(const std::string& lootBoxId) const {
    const int* const count = LootBoxesOpened.Find(lootBoxId);
    return count ? *count : 0;
}

void WalletModel::AddPendingLootBox(PendingLootboxItem item) {
    LootboxQueue.AddPendingLootBox(std::move(item));
    NotifyChanges();
}
void WalletModel::AddPendingLootBoxes(const PendingLootboxes& all) {
    // Items are copied, so the source queues stay as they are, and each item notifies by itself.
    for (const auto& [origin, queue] : all.UnopenedLootBoxes)
        for (const PendingLootboxItem& item : queue)
            AddPendingLootBox(item);
}
void WalletModel::AddPendingLootBox(std::string id, RewardOrigin origin, int priority) {
    LootboxQueue.AddPendingLootBox(std::move(id), origin, priority);
    NotifyChanges();
}
void WalletModel::AddPendingLootBoxInFront(std::string id, RewardOrigin origin) {
    LootboxQueue.AddPendingLootBox(std::move(id), origin, 0, true);
    NotifyChanges();
}
std::optional<std::string> WalletModel::PeekNextPendingLootBox(RewardOrigin origin) const {
    return LootboxQueue.PeekNextPendingLootBox(origin);
}
std::optional<PendingLootboxItem> WalletModel::DequeueLootBox(RewardOrigin origin) {
    auto item = LootboxQueue.DequeueLootBox(origin);
    NotifyChanges();
    return item;
}
void WalletModel::ClearLootBoxQueue(RewardOrigin origin) {
    LootboxQueue.ClearLootBoxQueue(origin);
    NotifyChanges();
}

void WalletModel::TransferFrom(const RunSessionData& run) {
    // The destructor lifts the silence even if an addition throws; otherwise later currency events
    // would be lost. It sets false rather than the former value, so silences can't be nested.
    struct Silence {
        bool& isSilent;
        ~Silence() { isSilent = false; }
    } const silence{_isSilent};
    _isSilent = true;
    // Nothing here empties the run, so a second call with the same one would add its coins, keys
    // and boxes again.
    AddCurrency(CurrencyType::Coins, run.TotalCoins(), RewardOrigin::Run);
    AddCurrency(CurrencyType::Keys, run.AvailableKeysForUse(), RewardOrigin::Run);
    AddPendingLootBoxes(run.LootboxQueue());
}

void Describe(Engine::TypeBuilder<WalletModel>& type) {
    type.Base<ModelBase>()
        .Field("currencies", &WalletModel::Currencies)
        .Field("lootboxQueue", &WalletModel::LootboxQueue)
        .Field("currencyAllowedInRun", &WalletModel::CurrencyAllowedInRun)
        .Field("lootBoxesOpened", &WalletModel::LootBoxesOpened)
        .Field("ownedOnlyBuyOnceProducts", &WalletModel::OwnedOnlyBuyOnceProducts)
        .Field("emptiedMails", &WalletModel::EmptiedMails);
}
static const Engine::Described<WalletModel> walletModel;

}  // namespace QARVO::Dunrail::Meta
