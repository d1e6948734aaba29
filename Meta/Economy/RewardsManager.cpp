/*
 * Puts rewards into the current profile and opens the loot boxes that wait there.
 * AddRewardToWallet catches what goes wrong, while Grant chooses by type between wallet,
 * collections and the queue of boxes. Opening goes the other way: a box leaves the queue, its
 * table is drawn, and the result comes back through AddRewardsToWallet, so a box found in a box is
 * queued in its turn. Grant and QueueLootBox need a current profile, which AddRewardToWallet
 * checks for them.
 */
#include "Meta/Economy/RewardsManager.h"

#include "App/AppManagers.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "GameData/GameDataManager.h"
#include "GameData/ItemIdentifiers.h"
#include "GameData/Records/Boards.h"
#include "GameData/Records/Challenges.h"
#include "GameData/Records/Characters.h"
#include "GameData/Records/LootTables.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail::Meta {

using Data::RewardType;

// Granting

void RewardsManager::AddRewardToWallet(const Reward* reward, RewardOrigin origin, bool forceQueue) {
    if (!reward || !ProfileManager::Current())
        return;
    try {
        Grant(*reward, origin, forceQueue);
    } catch (const std::exception& failure) {
        Engine::LogError(Engine::Format("The reward {0} could not be given: {1}", reward->ID, failure.what()));
        FirebaseCrashlyticsWrapper::LogException(failure);
    }
}
void RewardsManager::AddRewardsToWallet(const Rewards& rewards, RewardOrigin origin) {
    for (const Reward& reward : Rewards(rewards))  // one of them may change the list that they come from
        AddRewardToWallet(&reward, origin);
}

// `forceQueue` matters to boxes alone. A type that isn't handled is logged and gives nothing.
void RewardsManager::Grant(const Reward& reward, RewardOrigin origin, bool forceQueue) {
    ProfileModel& profile = *ProfileManager::Current();
    switch (reward.Type) {
        case RewardType::LootBox:
            return QueueLootBox(reward.ID, origin, forceQueue);
        case RewardType::Currency: {
            const CurrencyType type = Currency::ToCurrency(reward.ID);
            return profile.Wallet.AddCurrency(type, reward.Value, origin, GetCurrencyExpiration(type));
        }
        case RewardType::Character:
            AppManagers::Characters().AddCharacter(CharacterOutfitIdentifier::FromID(reward.ID), origin);
            // Raised after the collection has changed, so that listeners find the new item in it.
            return OnNonConsumableAdded.Raise();
        case RewardType::Trophy:
            return profile.Trophies.AddTrophy(reward.ID);
        case RewardType::Hoverboard:
            AppManagers::Boards().AddBoardOrUpgrade(BoardUpgradeIdentifier::FromID(reward.ID), origin);
            return OnNonConsumableAdded.Raise();
        case RewardType::City:
            if (const auto city = AppManagers::Cities().GetCity(reward.ID))
                AppManagers::Cities().SetCityPermanentlyOwned(city);
            else
                Engine::LogWarning("There is no city \"" + reward.ID + "\" to be given.");
            return;
        case RewardType::Upgrade:  // levels of power-ups are only bought
            // A bought power-up comes by here too, after AddPurchasedUpgrade has dealt with it,
            // and must not be raised a second time.
            if (UpgradesMetaHelper::IsDoubleCoins(reward.ID))
                _upgradesHelper.HandleUpgradePurchased(reward.ID, reward.ID, reward.Value, origin);
            return;
        default:
            Engine::LogWarning(
                Engine::Format("{0} received as a reward! This shouldn't be happening yet!", reward.Type));
    }
}

// Event coins take their expiry from the season hunt; other currencies get 0.
std::int64_t RewardsManager::GetCurrencyExpiration(CurrencyType type) const {
    return IsExpirableCurrency(type) ? AppManagers::SeasonHunt().GetEventCoinsExpirationValue() : 0;
}

bool RewardsManager::IsRewardAvailable(const Reward& reward) const {
    switch (reward.Type) {
        case RewardType::Currency:
            return reward.ID != "EventCoins" || AppManagers::SeasonHunt().RunningSeason();
        case RewardType::Character:
            return !AppManagers::Characters().IsOwned(CharacterOutfitIdentifier::FromID(reward.ID));
        case RewardType::Hoverboard:
            return !AppManagers::Boards().IsOwned(BoardUpgradeIdentifier::FromID(reward.ID));
        case RewardType::City: {
            const auto city = AppManagers::Cities().GetCity(reward.ID);
            return !city || !city->IsOwned();
        }
        default:
            return true;
    }
}
// Returns a reference into the argument, which must therefore outlive it. The fallback is not
// asked whether it is available itself.
const RewardsManager::Reward& RewardsManager::ForPlayer(const Data::RewardWithFallback& reward) const {
    return reward.FallbackReward && !IsRewardAvailable(reward.Reward) ? *reward.FallbackReward : reward.Reward;
}

// Boxes

bool RewardsManager::ShouldQueueLootboxFrom(RewardOrigin origin) const {
    return origin == RewardOrigin::Default || origin == RewardOrigin::Pickup || origin == RewardOrigin::WordHunt ||
           origin == RewardOrigin::WordyWeekend;
}
// Boxes from the origins listed above wait behind the others unless there is a reason to hurry;
// one from a promo code or out of another box goes in front. `forceQueue` sends it to the back
// from any origin.
void RewardsManager::QueueLootBox(const std::string& lootBoxId, RewardOrigin origin, bool forceQueue) {
    WalletModel& wallet = ProfileManager::Current()->Wallet;
    if (forceQueue || ShouldQueueLootboxFrom(origin))
        wallet.AddPendingLootBox(lootBoxId, origin);
    else
        wallet.AddPendingLootBoxInFront(lootBoxId, origin);
}

/// Game data may come to lack a box, for some days or for good. Until it is known again it keeps its place, and
/// none of the others closed.
static std::optional<PendingLootboxItem> TakeNextKnown(PendingLootboxes& boxes, RewardOrigin origin) {
    auto* const known = GameDataManager::Instance().LootBoxes();
    const auto next = boxes.DequeueLootBox(origin);
    // Ends the search when the queue has nothing more for this origin. While the loot box data is
    // absent, no box counts as known.
    if (!next || (known && known->GetLootBoxData(next->LootboxID)))
        return next;
    Engine::LogWarning("Loot box \"" + next->LootboxID + "\" is not in the game data; it stays closed.");
    // The unknown box goes back only after the search behind it is done; put back earlier, it
    // would be taken again without end. With A and B unknown and C known, C is taken, then B is
    // put back, then A before it, so the old order holds.
    const auto later = TakeNextKnown(boxes, origin);
    boxes.AddPendingLootBox(*next, true);
    return later;
}

std::optional<std::string> RewardsManager::PeekNextLootBoxInQueue(RewardOrigin origin) const {
    const ProfileModel* const profile = ProfileManager::Current();
    // A copy, because looking for the next box takes boxes out. OpenQueuedLootbox searches in the
    // same way, so both agree on which box is next.
    PendingLootboxes boxes = profile ? profile->Wallet.LootboxQueue : PendingLootboxes();
    const auto next = TakeNextKnown(boxes, origin);
    return next ? std::optional(next->LootboxID) : std::nullopt;
}

void RewardsManager::OpenQueuedLootbox(RewardOrigin origin,
                                       const std::function<void(const PendingLootboxItem&, const Rewards&)>& onDone) {
    ProfileModel* const profile = ProfileManager::Current();
    const auto item = profile ? TakeNextKnown(profile->Wallet.LootboxQueue, origin) : std::nullopt;
    if (!item) {
        Engine::LogWarning("There is no loot box to be opened.");
        // `onDone` must hold a function: it is called even without a box, with an empty item and
        // no rewards.
        return onDone({}, {});
    }
    // The box was taken from the queue directly, so the wallet has to be told to announce the
    // change.
    profile->Wallet.NotifyChanges();
    // Capturing by reference works because OpenLootBox calls back before it returns.
    OpenLootBox(item->LootboxID, [&](const Rewards& rewards) { onDone(*item, rewards); });
}

void RewardsManager::OpenLootBox(const std::string& lootBoxId, const std::function<void(const Rewards&)>& onDone) {
    auto* const boxes = GameDataManager::Instance().LootBoxes();
    Data::LootBoxData* const box = boxes ? boxes->GetLootBoxData(lootBoxId) : nullptr;
    ProfileModel* const profile = ProfileManager::Current();
    Rewards rewards;
    if (box && box->LootTable && profile) {
        // Read before the count goes up: the first box of a kind has index 0, which is what a
        // table's overrides for early boxes go by.
        const int index = profile->Wallet.GetLootBoxesOpened(lootBoxId);
        profile->Wallet.AddToOpenedLootBoxes(lootBoxId);  // also when nothing can be drawn
        if (const auto reward = GetRewardItemFromLootTable(*box->LootTable, index))
            rewards.push_back(*reward);
        AddRewardsToWallet(rewards, RewardOrigin::Box);
        TellOfBox(lootBoxId, rewards);
    } else {
        Engine::LogWarning("There is no loot box \"" + lootBoxId + "\" to be opened.");
    }
    // Also called for an unknown box, with an empty list, so that whoever waits can go on.
    if (onDone)
        onDone(rewards);
}

// Called after the rewards are granted. Boxes other than these two raise nothing, however much
// they hold.
void RewardsManager::TellOfBox(const std::string& lootBoxId, const Rewards& rewards) {
    const bool isSuper = lootBoxId == SuperMysteryBoxId;
    if (!isSuper && lootBoxId != MysteryBoxId)
        return;
    (isSuper ? SuperMysteryBoxOpened : MysteryBoxOpened).Raise();
    // Looks at the first reward only, as a box gives one at most. 100,000 coins are a jackpot,
    // 99,999 are not.
    if (!rewards.empty() && rewards[0].Type == RewardType::Currency &&
        Currency::ToCurrency(rewards[0].ID) == CurrencyType::Coins && rewards[0].Value >= JackpotThreshold)
        JackpotAquired.Raise();
}

}  // namespace QARVO::Dunrail::Meta
