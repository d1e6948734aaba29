#pragma once

#include "Engine/OrderedMap.h"
#include "Profile/ModelBase.h"

#include <string>

namespace QARVO::Dunrail::Meta {

/// How often each placement's film was shown.
struct AdPlacementsViews {
    Engine::OrderedMap<std::string, int> AdsShown;
    Engine::DateTime LastCapReset;
    Engine::DateTime LastTimeShown;

    int GetAdsShown(const std::string& placement) const;
    void AddVisualization(const std::string& placement, Engine::DateTime time);
    void Reset(const std::string& placement) { AdsShown.Remove(placement); }
    void Reset(Engine::DateTime time);
};
void Describe(Engine::TypeBuilder<AdPlacementsViews>& type);

/// The films for rewards that the player has watched today.
class AdPlacementsModel final : public ModelBase {
public:
    int DailyVideoRewardIndex = 0;
    int DailyVideoLootableEntryIndex = 0;  // what the next daily film pays; -1: not drawn yet
    AdPlacementsViews AdPlacementsDailyViews;
    int TotalDailyCount = 0;  // over all placements

    std::string_view Identifier() const override { return "adPlacements"; }

    void UpdateVisualizations(const std::string& placementName);
    void SetDailyVideoRewardIndex(int value) { Set(DailyVideoRewardIndex, value); }
    void Reset();  // leaves the count over all placements
};
void Describe(Engine::TypeBuilder<AdPlacementsModel>& type);

}  // namespace QARVO::Dunrail::Meta
