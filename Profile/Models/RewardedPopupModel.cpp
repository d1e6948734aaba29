/*
 * Counts shown pop-ups for each id and in total, for the day and for the player's lifetime.
 * NotifyPopupShown raises the counts together, and ResetDailyCap clears the daily ones alone.
 */
#include "Profile/Models/RewardedPopupModel.h"

namespace QARVO::Dunrail::Meta {

void RewardedPopupModel::NotifyPopupShown(const std::string& popupId, Engine::DateTime time) {
    ++PopupsShownLifetime[popupId];
    ++PopupsShownToday[popupId];
    // Raised with the count of the id, so the total stays the sum of the daily counts.
    ++TotalPopupsShownToday;
    Set(LastTimeShown, time);
}
// Does not check that a day has passed; the caller decides when to reset.
void RewardedPopupModel::ResetDailyCap(Engine::DateTime time) {
    PopupsShownToday.Clear();
    TotalPopupsShownToday = 0;
    Set(LastCapReset, time);
}

void Describe(Engine::TypeBuilder<RewardedPopupModel>& type) {
    type.Base<ModelBase>()
        .Field("isSystemActive", &RewardedPopupModel::IsSystemActive)
        .Field("popupsShownLifetime", &RewardedPopupModel::PopupsShownLifetime)
        .Field("popupsShownToday", &RewardedPopupModel::PopupsShownToday)
        .Field("totalPopupsShownToday", &RewardedPopupModel::TotalPopupsShownToday)
        .Field("lastCapReset", &RewardedPopupModel::LastCapReset)
        .Field("lastTimeShown", &RewardedPopupModel::LastTimeShown)
        .Field("lastTimeOfflineEarningsGiven", &RewardedPopupModel::LastTimeOfflineEarningsGiven);
}
static const Engine::Described<RewardedPopupModel> rewardedPopupModel;

}  // namespace QARVO::Dunrail::Meta
