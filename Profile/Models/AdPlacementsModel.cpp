/*
 * Counts the ads shown, for each placement and in total, and starts the counts afresh on a reset.
 * AdPlacementsViews only holds data and tells nobody; AdPlacementsModel changes it and then
 * notifies through its own setters.
 */
#include "Profile/Models/AdPlacementsModel.h"

#include "App/AppCore.h"

namespace QARVO::Dunrail::Meta {

// A placement that was never shown has no entry and counts as 0; asking doesn't add one.
int AdPlacementsViews::GetAdsShown(const std::string& placement) const {
    const int* const count = AdsShown.Find(placement);
    return count ? *count : 0;
}
void AdPlacementsViews::AddVisualization(const std::string& placement, Engine::DateTime time) {
    ++AdsShown[placement];
    LastTimeShown = time;
}
// LastTimeShown is kept, so the time since the last ad can still be told after a reset.
void AdPlacementsViews::Reset(Engine::DateTime time) {
    AdsShown.Clear();
    LastCapReset = time;
}

void AdPlacementsModel::UpdateVisualizations(const std::string& placementName) {
    AdPlacementsDailyViews.AddVisualization(placementName, AppCore::ClientTime());
    // Comes last because Set notifies: listeners then find the placement's count and the total
    // both updated.
    Set(TotalDailyCount, TotalDailyCount + 1);
}
void AdPlacementsModel::Reset() {
    AdPlacementsDailyViews.Reset(AppCore::ClientTime());
    SetDailyVideoRewardIndex(0);
}

void Describe(Engine::TypeBuilder<AdPlacementsViews>& type) {
    type.Field("adsShown", &AdPlacementsViews::AdsShown)
        .Field("lastCapReset", &AdPlacementsViews::LastCapReset)
        .Field("lastTimeShown", &AdPlacementsViews::LastTimeShown);
}
// The daily views are stored as "adPlacementsDailyCap", unlike the member's name. Renaming the
// member is harmless, changing the key is not.
void Describe(Engine::TypeBuilder<AdPlacementsModel>& type) {
    type.Base<ModelBase>()
        .Field("dailyVideoRewardIndex", &AdPlacementsModel::DailyVideoRewardIndex)
        .Field("dailyVideoLootableEntryIndex", &AdPlacementsModel::DailyVideoLootableEntryIndex)
        .Field("adPlacementsDailyCap", &AdPlacementsModel::AdPlacementsDailyViews)
        .Field("totalDailyCount", &AdPlacementsModel::TotalDailyCount);
}
static const Engine::Described<AdPlacementsViews> adPlacementsViews;
static const Engine::Described<AdPlacementsModel> adPlacementsModel;

}  // namespace QARVO::Dunrail::Meta
