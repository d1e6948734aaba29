/*
 * Looks up ad placements in game data, decides whether caps and requirements let them be offered,
 * and works out what a watched ad pays. Each view that NotifyAdShown gets is recorded twice: for
 * the session in this object, and for the day in the profile. The cap checks read both. The daily
 * video has its own path: two numbers in the profile say how far the player has come today and
 * which table entry is on offer, and HandleDailyVideoWatchedSuccessfully moves both on.
 */
#include "Ads/AdPlacementsManager.h"

#include "Ads/Library/AdManager.h"
#include "Ads/RequirementsFactory.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Foundation/Logging/LogChannels.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/AdPlacements.h"
#include "GameData/Records/Lookup.h"
#include "GameData/Records/LootTables.h"
#include "Meta/Economy/RewardsManager.h"
#include "Profile/ProfileManager.h"
#include "Profile/ProfileModel.h"

namespace QARVO::Dunrail::Meta {

using Core::Logging::LogLevel;
using Data::AdPlacementData;
using Data::BaseAdPlacementData;

// May be null, so the lookups below test it and then answer null themselves.
static Data::AdPlacementsDataCollection* Placements() { return GameDataManager::Instance().AdPlacements(); }
static Data::LootTableData* FindTable(const std::string& id) {
    Data::LootTableDataCollection* const tables = GameDataManager::Instance().LootTables();
    return tables ? tables->GetLootTableData(id) : nullptr;
}
// Needs a current profile. ResetAdPlacementsCap tests for one before it comes here.
static AdPlacementsModel& SavedViews() { return ProfileManager::Current()->AdPlacement; }

AdPlacementsManager::AdPlacementsManager()
    : _log(Core::Logging::LogChannels::Engine("AdPlacementsManager",
                                              LogLevel::Error | LogLevel::Warning | LogLevel::Info)) {}

// A loaded or merged profile can bring other saved counts and another time of the last reset, so
// both lead to the same check as fresh game data does.
void AdPlacementsManager::Initialize() {
    ProfileManager& profiles = AppManagers::Profiles();
    _profileLoaded = profiles.OnProfileLoaded.Subscribe({this, &AdPlacementsManager::OnProfileChanged});
    _profileMerged = profiles.OnProfileMerged.Subscribe({this, &AdPlacementsManager::OnProfileChanged});
    _gameDataProcessed =
        GameDataManager::Instance().OnGameDataProcessed.Subscribe({this, &AdPlacementsManager::ResetAdPlacementsCap});
}

Data::DailyVideoPlacement* AdPlacementsManager::DailyVideo() const {
    return Placements() ? Placements()->DailyVideoPlacement.get() : nullptr;
}
// The daily video is held beside the list of placements, not in it, so it is compared first.
AdPlacementData* AdPlacementsManager::GetAdPlacement(const AdPlacementOptionsId& id) const {
    if (AdPlacementData* const daily = DailyVideo(); daily && daily->ID == id.Value)
        return daily;
    return Placements() ? Data::FirstWith(Placements()->AdPlacements, &AdPlacementData::ID, id.Value) : nullptr;
}
AdPlacementData* AdPlacementsManager::GetAdPlacementByPlacementId(const std::string& adPlacementId) const {
    if (AdPlacementData* const daily = DailyVideo(); daily && daily->AdPlacementID == adPlacementId)
        return daily;
    return Placements() ? Data::FirstWith(Placements()->AdPlacements, &AdPlacementData::AdPlacementID, adPlacementId)
                        : nullptr;
}
// Index 0 is the doubler, 1 the tripler and 2 the quadrupler. Others, such as -1 or 3, give null,
// which the cap check treats as capped.
AdPlacementData* AdPlacementsManager::GetAdPlacementForMultiplier(int index) const {
    constexpr std::array ids = {AdPlacementOptionsId::RewardDoublerID, AdPlacementOptionsId::RewardTriplerID,
                                AdPlacementOptionsId::RewardQuadruplerID};
    return index >= 0 && index < std::ssize(ids) ? GetAdPlacement(ids[index]) : nullptr;
}
Data::InterstitialPlacementData* AdPlacementsManager::GetInterstitialPlacement(const std::string& id) const {
    return Placements() ? Data::FirstWith(Placements()->InterstitialPlacements, &BaseAdPlacementData::ID, id) : nullptr;
}

bool AdPlacementsManager::IsAdPlacementCapped(const BaseAdPlacementData* placement) const {
    // The null test has to stay first, as the others read the placement. A cap of 0 closes the
    // placement before a single view is counted, and the ad library can close it for reasons of
    // its own.
    if (!placement || placement->SessionCap == ALWAYS_CAPPED || placement->DailyCap == ALWAYS_CAPPED ||
        Ads::AdManager::Instance().IsRewardedAdCapped(placement->AdPlacementID))
        return true;
    const std::string& name = placement->AdPlacementID;
    // With a cap of 3, two views leave the placement open and the third closes it. UNCAPPED needs
    // its own test: it is -1, so even 0 views would count as having reached it.
    const auto isReached = [](int cap, int shown) { return cap != UNCAPPED && shown >= cap; };
    return isReached(placement->DailyCap, SavedViews().AdPlacementsDailyViews.GetAdsShown(name)) ||
           isReached(placement->SessionCap, _sessionViews.GetAdsShown(name));
}
bool AdPlacementsManager::IsRewardedAdCapped(const AdPlacementOptionsId& id) const {
    return IsAdPlacementCapped(GetAdPlacement(id));
}
bool AdPlacementsManager::ShouldShowInterstitial(Data::InterstitialPlacementData* placement) const {
    // The order matters: a null placement counts as capped, so the requirements are never read
    // from one.
    return !IsAdPlacementCapped(placement) && RequirementsFactory::Validate(&placement->InterstitialRequirements, true);
}
bool AdPlacementsManager::IsRviEnabled(AdPlacementData* placement) const {
    return placement && placement->RviEnabled && RequirementsFactory::Validate(placement->RviRequirements.get(), false);
}

// Both counts are updated before the signal is raised, so a subscriber that asks for the caps
// again finds this ad included.
void AdPlacementsManager::NotifyAdShown(const AdPlacementData& placement) {
    AddSessionVisualization(placement.AdPlacementID);
    SavedViews().UpdateVisualizations(placement.AdPlacementID);
    OnAdVisualizationFinished.Raise();
}
void AdPlacementsManager::AddSessionVisualization(const std::string& key) {
    _sessionViews.AddVisualization(key, AppCore::ClientTime());
}

// The daily video comes first because its reward depends on the saved progress. For the others a
// fixed reward wins over the loot table, and without either there is none.
std::optional<Data::RewardItemData> AdPlacementsManager::GetNextVideoReward(AdPlacementData& placement) {
    if (const AdPlacementData* const daily = DailyVideo(); daily && daily->ID == placement.ID)
        return GetNextDailyVideoReward();
    if (placement.Reward)
        return *placement.Reward;
    Data::LootTableData* const table = FindTable(placement.RewardLootTable);
    return table ? AppManagers::Rewards().GetRewardItemFromLootTable(*table, -1) : std::nullopt;
}
// Pays without moving the daily video on; HandleDailyVideoWatchedSuccessfully does that.
void AdPlacementsManager::AddRewardFromAd(AdPlacementData& placement) {
    if (const auto reward = GetNextVideoReward(placement))
        AddRewardFromAd(*reward);
    else
        _log.Warning("Error fetching next reward for placement id : " + placement.AdPlacementID);
}
void AdPlacementsManager::AddRewardFromAd(const Reward& reward) {
    AppManagers::Rewards().AddRewardToWallet(&reward, RewardOrigin::RewardedVideo);
}

Data::LootTableData* AdPlacementsManager::DailyVideoTable() const {
    const AdPlacementData* const daily = DailyVideo();
    return daily ? FindTable(daily->RewardLootTable) : nullptr;
}
int AdPlacementsManager::DailyVideoFixedPricesCount() {
    // Negative means not counted yet. The first call stores the size of the table's overrides, and
    // later calls return that number.
    if (_dailyVideoFixedPricesCount < 0) {
        const Data::LootTableData* const table = DailyVideoTable();
        _dailyVideoFixedPricesCount = table ? static_cast<int>(table->RewardOverrides.size()) : 0;
    }
    return _dailyVideoFixedPricesCount;
}
int AdPlacementsManager::GetNextDailyVideoIndex() const { return SavedViews().DailyVideoRewardIndex; }
int AdPlacementsManager::GetDailyVideoEndRunCap() const { return DailyVideo() ? DailyVideo()->EndRunSessionCap : 0; }

/// First the day's fixed rewards, in their order; then one that is drawn once and kept until it was watched.
std::optional<Data::RewardItemData> AdPlacementsManager::GetNextDailyVideoReward() {
    Data::LootTableData* const table = DailyVideoTable();
    if (!table)
        return std::nullopt;
    RewardsManager& rewards = AppManagers::Rewards();
    AdPlacementsModel& saved = SavedViews();
    // With three fixed rewards, indices 0, 1 and 2 pay the overrides of the same number. Index 3
    // falls through to the draw below.
    if (saved.DailyVideoRewardIndex < DailyVideoFixedPricesCount()) {
        saved.DailyVideoLootableEntryIndex = saved.DailyVideoRewardIndex;
        return rewards.GetRewardItemFromLootTable(*table, saved.DailyVideoRewardIndex);
    }
    // Negative means that nothing is on offer yet. The drawn entry's index is saved, so asking
    // again leads to the same entry instead of a new draw. A failed draw saves nothing, and the
    // next call tries again.
    if (saved.DailyVideoLootableEntryIndex < 0) {
        const auto drawn = rewards.GetRewardItemFromLootTable(*table, -1);
        if (drawn)
            saved.DailyVideoLootableEntryIndex = rewards.GetEntryIndexFromLootable(*table, *drawn);
        return drawn;
    }
    const Data::LootTableEntryData* entry = table->GetEntryAt(saved.DailyVideoLootableEntryIndex);
    // If the saved index finds no entry in the table, the first entry stands in. If that is
    // missing too, there is no reward.
    if (!entry)
        entry = table->GetEntryAt(0);
    return entry ? std::optional(rewards.GetRewardFromEntry(*entry)) : std::nullopt;
}

void AdPlacementsManager::HandleDailyVideoWatchedSuccessfully(const std::optional<Reward>& reward) {
    AdPlacementsModel& saved = SavedViews();
    // Index 0 marks the first video of the day, so this has to be tested before the index moves on
    // below. Subscribers run before the reward is paid and still see the old index.
    if (saved.DailyVideoRewardIndex == 0)
        OnDailyVideoWatched.Raise();
    if (reward)
        AddRewardFromAd(*reward);
    // Forgets the entry that was just watched. Without this, the same drawn reward would be
    // offered again and again.
    saved.DailyVideoLootableEntryIndex = -1;
    const int next = saved.DailyVideoRewardIndex + 1;
    const int fixed = DailyVideoFixedPricesCount();
    // With three fixed rewards the index goes 0, 1, 2, 3 and then stays at 3, where rewards are
    // drawn. With none it just counts up: a limit of 0 would hold it at 0, and each video would
    // pass for the first of the day.
    saved.SetDailyVideoRewardIndex(fixed > 0 ? std::min(next, fixed) : next);
}

void AdPlacementsManager::ResetAdPlacementsCap() {
    // Game data can be processed while there is no profile, and then there are no counts to reset.
    if (!ProfileManager::Current())
        return;
    AdPlacementsModel& saved = SavedViews();
    // Counts whole days since the last reset, not changes of the date: 23 hours give 0 and keep
    // the counts, 25 hours give 1 and clear them. A clock that was set back gives 0 or less, which
    // keeps them too.
    if ((AppCore::ClientTime() - saved.AdPlacementsDailyViews.LastCapReset).DaysPart() <= 0)
        return;
    saved.Reset();
    saved.TotalDailyCount = 0;
}

}  // namespace QARVO::Dunrail::Meta
