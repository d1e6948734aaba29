/*
 * Describes to the engine's type system where ads may be shown, so that the records can be matched
 * with named data fields. The descriptions build on each other as the structs do: the daily video
 * adds to the rewarded placement, which adds to the base, as the interstitial does.
 */
#include "GameData/Records/AdPlacements.h"

#include "GameData/Records/LootTables.h"
#include "GameData/Records/Marks.h"

namespace QARVO::Dunrail::Meta::Data {

// The lower bound is -1 rather than 0 because -1 stands for no cap. The struct starts both caps at
// 0, which means never, so a placement needs caps set before it can show anything.
static void Describe(Engine::TypeBuilder<BaseAdPlacementData>& type) {
    type.Field("id", &BaseAdPlacementData::ID, Required)
        .Field("adPlacementId", &BaseAdPlacementData::AdPlacementID, Required)
        .Field("dailyCap", &BaseAdPlacementData::DailyCap, AtLeast(-1))
        .Field("sessionCap", &BaseAdPlacementData::SessionCap, AtLeast(-1));
}
static const Engine::Described<BaseAdPlacementData> baseAdPlacementData;

static void Describe(Engine::TypeBuilder<AdPlacementData>& type) {
    type.Base<BaseAdPlacementData>()
        .Field("rewardLootTable", &AdPlacementData::RewardLootTable, Names<LootTableData>)
        .Field("reward", &AdPlacementData::Reward)
        .Field("rviPlacementId", &AdPlacementData::RviPlacementId)
        .Field("rviEnabled", &AdPlacementData::RviEnabled)
        .Field("rviRequirements", &AdPlacementData::RviRequirements);
}
static const Engine::Described<AdPlacementData> adPlacementData;

// Unlike the inherited caps, this one is marked Required, so its starting value of 0 isn't relied
// on.
static void Describe(Engine::TypeBuilder<DailyVideoPlacement>& type) {
    type.Base<AdPlacementData>().Field("endRunSessionCap", &DailyVideoPlacement::EndRunSessionCap, Required,
                                       AtLeast(-1));
}
static const Engine::Described<DailyVideoPlacement> dailyVideoPlacement;

static void Describe(Engine::TypeBuilder<InterstitialPlacementData>& type) {
    type.Base<BaseAdPlacementData>().Field("interstitialRequirements",
                                           &InterstitialPlacementData::InterstitialRequirements, Required);
}
static const Engine::Described<InterstitialPlacementData> interstitialPlacementData;

// The daily video is a single shared pointer, empty by default, while the other two are lists;
// code that uses it has to allow for null.
static void Describe(Engine::TypeBuilder<AdPlacementsDataCollection>& type) {
    type.Field("adPlacements", &AdPlacementsDataCollection::AdPlacements)
        .Field("dailyVideo", &AdPlacementsDataCollection::DailyVideoPlacement)
        .Field("interstitials", &AdPlacementsDataCollection::InterstitialPlacements);
}
static const Engine::Described<AdPlacementsDataCollection> adPlacementsDataCollection;

}  // namespace QARVO::Dunrail::Meta::Data
