/*
 * Looks up rewarded popups and their weights, and gives the written form of each kind of popup and
 * of the collection that holds them. The lookup by id goes through the collection's GetAllPopups,
 * so a new kind of popup must be added there to be found. Weights are written per location, while
 * the single Weight of the moment has no key and comes from SetCurrentLocation.
 */
#include "GameData/Records/RewardedPopups.h"

#include "GameData/Records/LootTables.h"
#include "GameData/Records/Marks.h"

namespace QARVO::Dunrail::Meta::Data {

// A location that isn't listed weighs 0, the same as one written with 0, so the data needs to name
// only the places where the popup should count.
int RewardedPopupData::GetWeightForLocation(RewardedPopupLocation location) const {
    const int* const weight = Weights.Find(location);
    return weight ? *weight : 0;
}
// The result points at a member of this collection, so it is valid only as long as the collection
// is, and changes made through it are kept. If two popups had the same ID, the earlier one in
// GetAllPopups would be returned.
RewardedPopupData* RewardedPopupDataCollection::GetRewardedPopupData(std::string_view id) {
    for (RewardedPopupData* popup : GetAllPopups())
        if (popup->ID == id)
            return popup;
    return nullptr;
}

static void Describe(Engine::TypeBuilder<RewardedPopupData>& type) {
    // One bound for the three caps below: -1 is the single negative value let through and means no
    // cap, while 0 is a real cap that leaves no room at all.
    const AtLeast uncapped(-1);
    type.Field("id", &RewardedPopupData::ID, Required)
        .Field("adPlacementId", &RewardedPopupData::AdPlacementID, Required)
        .Field("enabledForNonSpenders", &RewardedPopupData::EnabledForNonSpenders)
        .Field("enabledForSpenders", &RewardedPopupData::EnabledForSpenders)
        .Field("weights", &RewardedPopupData::Weights, ByName, AtLeast(0))
        .Field("sessionCap", &RewardedPopupData::SessionCap, uncapped)
        .Field("dailyCap", &RewardedPopupData::DailyCap, uncapped)
        .Field("lifetimeCap", &RewardedPopupData::LifetimeCap, uncapped);
}
static const Engine::Described<RewardedPopupData> rewardedPopupData;

static void Describe(Engine::TypeBuilder<TimedRichesRewardedPopupData>& type) {
    using Popup = TimedRichesRewardedPopupData;
    type.Base<RewardedPopupData>()
        .Field("countdown", &Popup::Countdown, AtLeast(0))
        .Field("lootTableFirstReward", &Popup::LootTableFirstReward, Names<LootTableData>)
        .Field("lootTableSecondReward", &Popup::LootTableSecondReward, Names<LootTableData>);
}
static const Engine::Described<TimedRichesRewardedPopupData> timedRichesRewardedPopupData;

static void Describe(Engine::TypeBuilder<OfflineEarningsRewardedPopupData>& type) {
    type.Base<RewardedPopupData>()
        .Field("coinsPer8Hours", &OfflineEarningsRewardedPopupData::CoinsPer8Hours, AtLeast(0))
        .Field("maxEarnings", &OfflineEarningsRewardedPopupData::MaxEarnings, AtLeast(0));
}
static const Engine::Described<OfflineEarningsRewardedPopupData> offlineEarningsRewardedPopupData;

static void Describe(Engine::TypeBuilder<SurpriseGiftRewardedPopupData>& type) {
    type.Base<RewardedPopupData>().Field("lootBoxType", &SurpriseGiftRewardedPopupData::LootBoxType,
                                         Names<LootBoxData>);
}
static const Engine::Described<SurpriseGiftRewardedPopupData> surpriseGiftRewardedPopupData;

static void Describe(Engine::TypeBuilder<InterstitialPopupData>& type) { type.Base<RewardedPopupData>(); }
static const Engine::Described<InterstitialPopupData> interstitialPopupData;

// These two caps cover popups as a whole and stand beside the caps of each popup. They also take
// -1, but the hours and the interval start at 0.
static void Describe(Engine::TypeBuilder<RewardedPopupDataCollection>& type) {
    using Collection = RewardedPopupDataCollection;
    type.Field("minHoursForFirstPopup", &Collection::MinHoursForFirstPopup, Required, AtLeast(0))
        .Field("popupSessionCap", &Collection::PopupSessionCap, Required, AtLeast(-1))
        .Field("popupDailyCap", &Collection::PopupDailyCap, Required, AtLeast(-1))
        .Field("popupInterval", &Collection::PopupInterval, Required, AtLeast(0))
        .Field("overridePriority", &Collection::OverridePriority)
        .Field("timedRichesPopup", &Collection::TimedRichesPopup, Required)
        .Field("offlineEarningsPopup", &Collection::OfflineEarningsPopup, Required)
        .Field("surpriseGiftPopup", &Collection::SurpriseGiftPopup, Required)
        .Field("interstitialPopup", &Collection::InterstitialPopup, Required);
}
static const Engine::Described<RewardedPopupDataCollection> rewardedPopupDataCollection;

}  // namespace QARVO::Dunrail::Meta::Data
