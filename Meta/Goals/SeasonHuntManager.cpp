/*
 * Keeps the season in step with the profile, the game data and the clock. A rebuild picks the
 * season that is running, or else the last one, and matches its rewards with the saved reward list
 * by position. Tokens are stored in the profile, TryToUnlockRewards turns them into unlocked
 * tiers, and a claim writes the saved status before it pays into the wallet. When the time slot is
 * over, Refresh settles what was left unclaimed before it builds the tiers of the next season.
 * Both the season object and the saved model must exist before tokens are added or tiers unlocked.
 */
#include "Meta/Goals/SeasonHuntManager.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Foundation/Logging/LogChannels.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Scheduler.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Goals/SeasonHunt.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Meta/Notices/InGameNotificationsHelper.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>
#include <cmath>

namespace QARVO::Dunrail::Meta {

using Rewards = SeasonHuntManager::Rewards;

// Needs a current profile, since the pointer is followed unchecked. CurrentSeasonHunt is built
// only once there is a profile, so a check for the season usually comes first.
static SeasonHuntModel& SavedSeason() { return ProfileManager::Current()->SeasonHunt; }
static Data::HuntData* Hunts() { return GameDataManager::Instance().Hunts(); }

/// One without a time, a part or a reward is left out.
static std::vector<Data::SeasonHuntData*> Seasons() {
    // The pointers lead into the game data itself and are not owned. Whoever uses this list may
    // follow TimeSlot without a check, because seasons without one are dropped here.
    std::vector<Data::SeasonHuntData*> seasons;
    if (Hunts())
        for (Data::SeasonHuntData& season : Hunts()->SeasonHunts)
            if (season.TimeSlot &&
                std::ranges::any_of(season.SeasonParts, [](const auto& part) { return !part.Rewards.empty(); }))
                seasons.push_back(&season);
    return seasons;
}

const Core::Logging::Log& SeasonHuntManager::Log() {
    using Core::Logging::LogLevel;
    static const Core::Logging::Log log(
        Core::Logging::LogChannels::Engine("SeasonHuntManager", LogLevel::Error | LogLevel::Info));
    return log;
}

void SeasonHuntManager::Initialize() {
    // Each of these events can change what the season object was built from, so they lead to a
    // full rebuild and not to a plain Refresh. Game data that arrives before the profile does no
    // harm: InitializeIfNotSet builds nothing until there is a profile, and the profile's own
    // event then tries again.
    AppManagers::Profiles().OnProfileLoaded.Add({this, &SeasonHuntManager::ForceRefresh});
    AppManagers::Profiles().OnProfileMerged.Add({this, &SeasonHuntManager::ForceRefresh});
    GameDataManager::Instance().OnGameDataProcessed.Add({this, &SeasonHuntManager::ForceRefresh});
}

// Building the season

void SeasonHuntManager::InitializeIfNotSet() {
    if (!CurrentSeasonHunt && ProfileManager::Current())
        InitializeSeasonHunt();
}

void SeasonHuntManager::InitializeSeasonHunt() {
    // The object has to exist first, because the steps below fill it in through CurrentSeasonHunt.
    // The season must also be chosen before BuildTiers, which makes the tiers from its data.
    CurrentSeasonHunt = std::make_shared<SeasonHunt>(SavedSeason());
    SavedSeason().CurrentSeasonStart = SavedSeason().StartOrLastSaved();
    // BuildTiers pairs the saved rewards with the tiers by position, so their order has to be
    // right before it runs.
    SavedSeason().SortRewards();
    UpdateActiveSeasonData();
    BuildTiers();
    OnSeasonHuntRefreshed.Raise();  // also without any season: the list of characters hangs on it
}

void SeasonHuntManager::UpdateActiveSeasonData() {
    SeasonHunt& season = *CurrentSeasonHunt;
    SchedulerManager& scheduler = AppManagers::Scheduler();
    // Cleared before the search, or GetLastActiveSeasonHunt would return the season that was set
    // here before instead of comparing the end times.
    season.Data = nullptr;
    for (Data::SeasonHuntData* each : Seasons()) {
        const TimeSlotStatus status = scheduler.GetTimeSlotStatus(each->TimeSlot);
        if (!status.Happening)
            continue;
        // The first season in data order whose slot is happening wins; if two overlap, the later
        // one in the list is not looked at.
        season.Data = each;
        scheduler.ObserveTimeSlot(each->TimeSlot);
        season.TimeSlot = status;
        season._isExpired = false;
        return;
    }
    Log().Warning("Cannot find a current season hunt! Searching for last active");
    // Nothing is running, so the last season stays on show, marked as expired. That mark stops
    // unlocking and makes RunningSeason return none. Data may still be null here if no season
    // qualifies.
    season.Data = GetLastActiveSeasonHunt();
    season._isExpired = true;
}

void SeasonHuntManager::BuildTiers() {
    SeasonHunt& season = *CurrentSeasonHunt;
    season.Tiers.clear();
    season._currentTierIndex = 0;
    if (!season.Data)
        return;
    // Comes before the size is read, so that the count below is that of the list after this call.
    SavedSeason().EnsureRewardsConsistency();
    // The saved list counts only if it belongs to this season. Otherwise the tiers start without
    // any state, and progress begins at the first one.
    const std::size_t saved = season.HasSavedProgress() ? SavedSeason().Rewards.size() : 0;
    for (Data::SeasonPartData& part : season.Data->SeasonParts)
        for (Data::SeasonHuntRewardData& data : part.Rewards) {
            // Tiers are numbered straight through all parts: with two parts of three rewards each,
            // the second part starts at index 3. The saved list uses the same numbers, so changing
            // the order of parts or rewards in the data would attach saved states to other
            // rewards.
            const std::size_t index = season.Tiers.size();
            // Stays null for a tier that has not been unlocked; UnlockNextReward lets the tier
            // fetch its state later.
            std::shared_ptr<SeasonHuntRewardState> state;
            if (index < saved) {
                state = SavedSeason().Rewards[index];
                state->ValidateRewardsStatus(static_cast<int>(data.TierRewards.size()));
            }
            season.Tiers.push_back(std::make_shared<SeasonHuntTier>(static_cast<int>(index), state, data));
        }
    // The current tier is the first one not yet unlocked. With 3 saved rewards and 5 tiers it is
    // index 3; with 5 saved it is 5, one past the end, so nothing is left to unlock. The minimum
    // covers a saved list that is longer than the data.
    season._currentTierIndex = static_cast<int>(std::min(saved, season.Tiers.size()));
    season.RefreshCurrentPart(AppCore::ClientTime());
    season.Refresh();
}

Data::SeasonHuntData* SeasonHuntManager::GetLastActiveSeasonHunt() const {
    // A season that is already set is the answer, running or not. The search below serves the case
    // where none has been chosen yet.
    if (CurrentSeasonHunt && CurrentSeasonHunt->Data)
        return CurrentSeasonHunt->Data;
    Data::SeasonHuntData* last = nullptr;
    Engine::DateTime lastEnd;
    for (Data::SeasonHuntData* each : Seasons()) {
        const Engine::DateTime end = AppManagers::Scheduler().GetLatestOccurrence(each->TimeSlot).EndTime;
        // The first candidate is taken whatever its end, as lastEnd holds no real time yet. On
        // equal ends the earlier one in the list stays.
        if (!last || end > lastEnd) {
            last = each;
            lastEnd = end;
        }
    }
    return last;
}

// Refreshing

void SeasonHuntManager::ForceRefresh() {
    // Emptying the pointer is what makes Refresh build the season again, since InitializeIfNotSet
    // leaves an existing one alone.
    const bool hadOne = std::exchange(CurrentSeasonHunt, nullptr) != nullptr;
    Refresh();
    // After a rebuild in the middle of a session the current tier counts as seen. On the first
    // build this step is skipped, so the saved mark can still show what is new to the player.
    if (hadOne && CurrentSeasonHunt)
        MarkUnlockedSeasonTierAsSeen(CurrentSeasonHunt->CurrentTierIndex());
}

void SeasonHuntManager::Refresh() {
    InitializeIfNotSet();
    if (!CurrentSeasonHunt || !CurrentSeasonHunt->Data)
        return;
    if (!CurrentSeasonHunt->IsExpired()) {
        // The slot is over or the saved progress has to be reset. SetNewActiveSeason also does the
        // unlocking and sets the token flag, hence the early return.
        if (!AppManagers::Scheduler().IsHappening(CurrentSeasonHunt->TimeSlot) || CurrentSeasonHunt->ShouldReset()) {
            SetNewActiveSeason();
            OnSeasonHuntRefreshed.Raise();
            return;
        }
        // Tokens are checked here as well as on pickup, because a rebuild only restores tiers that
        // were already saved as unlocked. A tier that needs 0 tokens opens this way without any
        // pickup.
        TryToUnlockRewards();
    } else if (CurrentSeasonHunt->HasUnclaimedReward() &&
               SavedSeason().CurrentSeasonStart <= AppCore::ClientTime()) {  // else the clock is wrong
        ClaimPastUnclaimedRewards(true);
    }
    // Has to follow the claims above, which can change the answer.
    _shouldSpawnTokens = ShouldSpawnTokens();
    if (RefreshCurrentSeasonPart())
        OnSeasonHuntRefreshed.Raise();
}

/// The tiers of the season before must not stay: by them rewards of the new one would be unlocked.
void SeasonHuntManager::SetNewActiveSeason() {
    // Looks up the old season by the saved time slot and reads the saved reward list, so it must
    // run before SetActiveSeasonHunt is told of the new season.
    ClaimPastUnclaimedRewards(true);
    UpdateActiveSeasonData();
    if (CurrentSeasonHunt->ShouldReset())
        SavedSeason().SetActiveSeasonHunt(CurrentSeasonHunt->ID(), CurrentSeasonHunt->TimeSlot.StartTime);
    BuildTiers();
    TryToUnlockRewards();  // gifts
    _shouldSpawnTokens = ShouldSpawnTokens();
    MarkUnlockedSeasonTierAsSeen(CurrentSeasonHunt->CurrentTierIndex());
}

bool SeasonHuntManager::RefreshCurrentSeasonPart() {
    SeasonHunt& season = *CurrentSeasonHunt;
    if (season.IsExpired())
        return false;
    // Returns true only if the part really changed. When the same part remains current, listeners
    // are not called again on each Refresh.
    if (season.IsCurrentPartExpired(AppCore::ClientTime())) {
        const auto* const before = season.CurrentPart;
        season.RefreshCurrentPart(AppCore::ClientTime());
        season.Refresh();
        return season.CurrentPart != before;
    }
    if (season.HasSavedProgress())
        return false;
    // The season is running but the profile holds no progress for it yet, so it is entered there,
    // and the caller tells the listeners.
    SavedSeason().SetActiveSeasonHunt(season.ID(), season.TimeSlot.StartTime);
    return true;
}

std::shared_ptr<SeasonHunt> SeasonHuntManager::RunningSeason() const {
    // Goes by the mark from the last UpdateActiveSeasonData and not by the clock, so shortly after
    // the end it can still return the season until the next Refresh.
    return CurrentSeasonHunt && CurrentSeasonHunt->Data && !CurrentSeasonHunt->IsExpired() ? CurrentSeasonHunt
                                                                                           : nullptr;
}

// Tokens

void SeasonHuntManager::SeasonTokenPickedUp() {
    const auto season = RunningSeason();
    // Tokens picked up after the last tier or in front of a time gate are not counted.
    if (!season || season->IsComplete() || season->ReachedTimeGate())
        return;
    AddSeasonTokens(1);
    // Asked after the token was added, so the signal comes with the very pickup that empties the
    // pool.
    if (!HasTokensLeftInPool())
        SeasonHuntOutOfTokens.Raise();
}
// Has no check of its own: TryToUnlockRewards follows CurrentSeasonHunt, so a season must be set
// before this is called.
void SeasonHuntManager::AddSeasonTokens(int amount) {
    SavedSeason().AddTokens(amount);
    TryToUnlockRewards();
}
bool SeasonHuntManager::HasTokensLeftInPool() const {
    const auto season = RunningSeason();
    return season && season->TokensLeftInPool() > 0;
}

/// A season that begins with a gift brings no tokens until the player has learned to claim something.
bool SeasonHuntManager::ShouldSpawnTokens() {
    if (SavedSeason().HasClaimedFirstSeasonHuntReward)
        return true;
    bool hasOpenGift = false;
    for (const Tier& tier : CurrentSeasonHunt->Tiers) {
        // One claimed tier is enough, even if an open gift came before it in the list. The answer
        // is saved, so the next call ends at the first test.
        if (tier->IsMainRewardClaimed()) {
            SavedSeason().SetRewardClaimed();
            return true;
        }
        hasOpenGift = hasOpenGift || tier->IsGift();
    }
    // Claimed gifts never get this far, so the flag stands for an unclaimed one. A fresh season
    // with a gift and two ordinary tiers gives false until a reward has been claimed.
    return !hasOpenGift;
}

void SeasonHuntManager::TakeProgressSnapshot() {
    // Without a season the snapshot taken before stays in place.
    if (CurrentSeasonHunt && CurrentSeasonHunt->Data)
        LastSeasonHuntProgressSnapshot = std::make_shared<SeasonHuntProgressSnapshot>(*CurrentSeasonHunt);
}

// Unlocking

bool SeasonHuntManager::TryToUnlockRewards() {
    const SeasonHunt& season = *CurrentSeasonHunt;
    bool hasUnlocked = false;
    // IsComplete has to be asked before CurrentTier is followed, because the index may stand one
    // past the last tier. One call can open several tiers; the current one is read anew each time,
    // as UnlockNextReward moves on.
    while (season.Data && !season.IsComplete() && !season.IsExpired() &&
           season.CurrentTokens() >= season.CurrentTier()->TokensRequired()) {
        UnlockNextReward(*season.CurrentTier()->MainRewardData);
        hasUnlocked = true;
        // The step forward may have reached a time gate, which ends the loop even if the tokens
        // would pay for more.
        if (season.ReachedTimeGate())
            break;
    }
    return hasUnlocked;
}

void SeasonHuntManager::UnlockNextReward(Data::SeasonHuntRewardData& data) {
    SeasonHunt& season = *CurrentSeasonHunt;
    // A copy of the pointer, taken before the index moves, so that the state, the notification and
    // the signal all concern the tier just unlocked.
    const Tier tier = season.CurrentTier();
    SavedSeason().AddReward(tier->TierIndex, SeasonRewardStatus::Unlocked, static_cast<int>(data.TierRewards.size()));
    // Reads the state back from the profile, so AddReward must come first.
    tier->RefreshRewardState(SavedSeason());
    AppManagers::InGameNotifications().AddOrUpdateNotification(
        InGameNotificationsHelper::SeasonHuntRewardNotification(tier->TierIndex), UINotificationType::Generic, {},
        false);
    ++season._currentTierIndex;
    season.Refresh();
    NewSeasonHuntRewards = GetActualSeasonHuntRewards(data);
    // Raised last, so that listeners already find the next tier current and NewSeasonHuntRewards
    // filled.
    OnSeasonHuntRewardUnlocked.Raise(tier);
}

// Claiming

Rewards SeasonHuntManager::GetActualSeasonHuntRewards(Data::SeasonHuntRewardData& data,
                                                      std::vector<bool>* isFallback) const {
    Rewards rewards;
    const auto add = [&](const Data::RewardItemData& reward, bool fallback) {
        rewards.push_back(reward);
        if (isFallback)
            isFallback->push_back(fallback);
    };
    // Fallbacks belong to rewards by position. With rewards A, B, C and the single fallback X, if
    // A and C are not available, the result is X, B with the flags true, false; C has no fallback
    // and drops out. The flags stay parallel to the result and not to the data.
    for (std::size_t i = 0; i < data.TierRewards.size(); ++i)
        if (AppManagers::Rewards().IsRewardAvailable(data.TierRewards[i]))
            add(data.TierRewards[i], false);
        else if (i < data.FallbackRewards.size())
            add(data.FallbackRewards[i], true);
    return rewards;
}

Rewards SeasonHuntManager::GetDisplayedTierRewards(int tierIndex) const {
    if (!CurrentSeasonHunt || tierIndex < 0 || tierIndex >= std::ssize(CurrentSeasonHunt->Tiers))
        return {};
    const SeasonHuntTier& tier = *CurrentSeasonHunt->Tiers[tierIndex];
    // For a claimed tier the record of what was given is shown, since working it out again could
    // name a fallback once the player owns the reward.
    return tier.IsMainRewardClaimed() ? tier.GetClaimedRewards() : GetActualSeasonHuntRewards(*tier.MainRewardData);
}

std::optional<Rewards> SeasonHuntManager::ClaimTierRewards(const Tier& tier, bool skipConsumables) {
    // No value means that the claim was refused. An empty list means that it went through but
    // nothing was paid out.
    if (!tier || !tier->IsUnlocked() || tier->IsMainRewardClaimed())
        return std::nullopt;
    const Rewards granted = ClaimSeasonRewards(tier->TierIndex, *tier->MainRewardData, skipConsumables);
    if (CurrentSeasonHunt)
        CurrentSeasonHunt->Refresh();  // the next one can be claimed now
    OnSeasonHuntRewardClaimed.Raise(tier);
    return granted;
}

Rewards SeasonHuntManager::ClaimSeasonRewards(int tierIndex, Data::SeasonHuntRewardData& data, bool skipConsumables) {
    std::vector<bool> isFallback;
    Rewards granted;
    // These are copies, so the origin that ClaimSeasonReward writes into them does not touch the
    // game data.
    Rewards rewards = GetActualSeasonHuntRewards(data, &isFallback);
    for (std::size_t i = 0; i < rewards.size(); ++i)
        if (ClaimSeasonReward(tierIndex, rewards[i], skipConsumables, isFallback[i]))
            granted.push_back(rewards[i]);
    // Tests what was on offer, not what was granted: if consumables were merely skipped,
    // ClaimSeasonReward has already set the status.
    if (rewards.empty()) {
        // The player has all of it already. Claimed all the same: the ones behind it wait for that.
        SavedSeason().ModifyReward(tierIndex, SeasonRewardStatus::Claimed);
        AppManagers::InGameNotifications().RemoveNotification(
            InGameNotificationsHelper::SeasonHuntRewardNotification(tierIndex), UINotificationType::Generic);
    }
    return granted;
}

bool SeasonHuntManager::ClaimSeasonReward(int tierIndex, Data::RewardItemData& reward, bool skipConsumables,
                                          bool isFallback) {
    reward.RewardOrigin = RewardOrigin::SeasonHunt;
    // Set before the test for consumables, so a skipped one still settles the tier and is not
    // offered again.
    SavedSeason().ModifyReward(tierIndex,
                               isFallback ? SeasonRewardStatus::ClaimedAsFallback : SeasonRewardStatus::Claimed);
    AppManagers::InGameNotifications().RemoveNotification(
        InGameNotificationsHelper::SeasonHuntRewardNotification(tierIndex), UINotificationType::Generic);
    if (skipConsumables && reward.IsConsumable())
        return false;
    AppManagers::Rewards().AddRewardToWallet(&reward, RewardOrigin::SeasonHunt);
    // The first reward paid out turns the tokens on at once and saves that, without waiting for
    // the next ShouldSpawnTokens.
    if (!_shouldSpawnTokens) {
        _shouldSpawnTokens = true;
        SavedSeason().SetRewardClaimed();
    }
    return true;
}

Rewards SeasonHuntManager::ClaimPastUnclaimedRewards(bool skipConsumables) {
    // Works from the saved list and the game data and not from Tiers, and finds the season by the
    // saved time slot, which need not be the current one. If that season is no longer in the data,
    // nothing is claimed.
    const std::vector<Data::SeasonHuntData*> seasons = Seasons();
    const auto saved = std::ranges::find(seasons, SavedSeason().CurrentTimeSlotId,
                                         [](const auto* season) { return season->TimeSlot->ID; });
    Rewards granted;
    if (saved == seasons.end())
        return granted;
    std::size_t index = 0;
    for (Data::SeasonPartData& part : (*saved)->SeasonParts)
        for (Data::SeasonHuntRewardData& data : part.Rewards) {
            // The saved list ends at the last unlocked tier, so the rest of the data was never
            // reached. The index also advances over claimed rewards, which keeps both lists in
            // step.
            if (index >= SavedSeason().Rewards.size())
                return granted;
            const std::shared_ptr<SeasonHuntRewardState> state = SavedSeason().Rewards[index++];
            if (!state->IsUnlocked())
                continue;
            const Rewards more = ClaimSeasonRewards(state->TierIndex, data, skipConsumables);
            granted.insert(granted.end(), more.begin(), more.end());
        }
    return granted;
}

bool SeasonHuntManager::IsNextRewardTimeGated(const Tier& tier) const {
    if (!CurrentSeasonHunt)
        return false;
    // Without a tier it counts from the current one. Past the last tier there is no next one, and
    // the answer is false.
    const Tier next =
        CurrentSeasonHunt->GetTierByIndex((tier ? tier->TierIndex : CurrentSeasonHunt->CurrentTierIndex()) + 1);
    return next && next->IsTimeGated;
}

/// In the last tier that holds one such reward.
template <class Identifier>
static const Data::RewardItemData* FindReward(const std::shared_ptr<SeasonHunt>& season, Data::RewardType type,
                                              const Identifier& wanted) {
    const Data::RewardItemData* found = nullptr;
    if (!season || !season->Data)
        return found;
    for (const auto& tier : season->Tiers)
        for (const Data::RewardItemData& reward : tier->MainRewardData->TierRewards) {
            const Identifier id = Identifier::FromID(reward.ID);
            // Type, item and skin must agree; two default skins count as equal even if their skin
            // IDs differ.
            if (reward.Type != type || id.ItemId() != wanted.ItemId() ||
                !((id.IsDefault() && wanted.IsDefault()) || id.SkinId() == wanted.SkinId()))
                continue;
            // The break leaves just this tier, so a match in a later tier replaces this one. The
            // pointer leads into the reward data and is not owned by the caller.
            found = &reward;
            break;
        }
    return found;
}
const Data::RewardItemData* SeasonHuntManager::FindSeasonHuntCharacterReward(
    const CharacterOutfitIdentifier& id) const {
    return FindReward(CurrentSeasonHunt, Data::RewardType::Character, id);
}
const Data::RewardItemData* SeasonHuntManager::FindSeasonHuntBoardReward(const BoardUpgradeIdentifier& id) const {
    return FindReward(CurrentSeasonHunt, Data::RewardType::Hoverboard, id);
}

// Skipping

Currency SeasonHuntManager::GetSkipTierPrice() const {
    Currency price;
    if (Hunts() && Hunts()->SeasonHuntConfiguration)
        price = Hunts()->SeasonHuntConfiguration->SkipPricePerToken;
    // At 5 per token with 12 missing the price is 60. A surplus of tokens counts as 0 missing, so
    // the price never turns negative through it.
    price.Value *= CurrentSeasonHunt ? std::max(CurrentSeasonHunt->MissingTokens(), 0) : 0;
    return price;
}

void SeasonHuntManager::SkipCurrentTier(PurchaseCallback callback) {
    // Holds the callback by reference, which is enough because it is used only before this method
    // returns.
    const auto answer = [&callback](const PurchaseEventData& result) {
        if (callback)
            callback(result);
    };
    const auto season = RunningSeason();
    // The scheduler is asked too, because the season may have ended since the last Refresh.
    if (!season || season->IsComplete() || !AppManagers::Scheduler().IsHappening(season->TimeSlot))
        return answer(PurchaseEventData::BuildFailure(nullptr, PurchaseError::ProductNotFound));
    WalletModel& wallet = ProfileManager::Current()->Wallet;
    const Currency price = GetSkipTierPrice();
    if (!wallet.CanAfford(price))
        return answer(PurchaseEventData::BuildInsufficientFunds(nullptr, wallet.GetMissingCurrency(price)));
    // Tier and missing tokens are read before AddSeasonTokens, which unlocks the tier and moves
    // on; afterwards both would describe the next one.
    const Tier tier = season->CurrentTier();
    const int missing = std::max(season->MissingTokens(), 0);
    wallet.RemoveCurrency(price);
    AddSeasonTokens(missing);
    OnCurrentTierSkipped.Raise(tier, price);
    answer(PurchaseEventData::BuildSuccess(nullptr));
}

// The season's own coins

std::int64_t SeasonHuntManager::GetEventCoinsExpirationValue() const {
    const auto season = RunningSeason();
    if (!season)
        return 0;
    const Engine::TimeSpan left = season->TimeSlot.EndTime - AppCore::ClientTime();
    return AppManagers::Scheduler().GetExpirationFromDuration(left.ticks / Engine::TimeSpan::TicksPerMillisecond,
                                                              RewardExpirationStrategy::CurrentSeason);
}
void SeasonHuntManager::ExchangeEventCoins() {
    WalletModel& wallet = ProfileManager::Current()->Wallet;
    const int amount = wallet.GetCurrency(CurrencyType::EventCoins);
    if (amount == 0)
        return;
    // Without a configuration the coins are exchanged one to one, and the maximum below raises a
    // lower rate to 1 as well.
    const float rate =
        Hunts() && Hunts()->SeasonHuntConfiguration ? Hunts()->SeasonHuntConfiguration->EventCoinsExchangeRate : 1.0f;
    // Under the default rounding mode halves go to the even number: at a rate of 1.5, 3 coins make
    // 4.5 and give 4, while 5 make 7.5 and give 8.
    const float coins = std::nearbyint(std::max(rate, 1.0f) * static_cast<float>(amount));
    wallet.AddCurrency(CurrencyType::Coins, static_cast<int>(coins), RewardOrigin::CurrencyExchange, 0);
    wallet.RemoveCurrency(CurrencyType::EventCoins);
}

// What the player has seen

bool SeasonHuntManager::ShouldShowNewSeasonHuntPopup() const {
    // RunningSeason comes first: before there is a profile it returns none, and the saved model is
    // not touched.
    return RunningSeason() && !SavedSeason().ShownNewSeasonPopup;
}
void SeasonHuntManager::NewSeasonHuntPopupShown() { SavedSeason().SetNewSeasonPopupShown(); }
int SeasonHuntManager::GetLastUnlockedSeasonTierSeen() const { return SavedSeason().LastUnlockedTierSeen; }
void SeasonHuntManager::MarkUnlockedSeasonTierAsSeen(int tierIndex) {
    SavedSeason().SetLastUnlockedTierSeen(tierIndex);
}

}  // namespace QARVO::Dunrail::Meta
