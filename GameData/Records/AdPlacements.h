#pragma once

#include "GameData/Records/Requirements.h"
#include "GameData/Records/RewardItemData.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

/// A place in the game where an ad may be shown. A cap of 0 means never, -1 no cap.
struct BaseAdPlacementData {
    std::string ID;
    std::string AdPlacementID;  // as the ad service calls it
    int DailyCap = 0;
    int SessionCap = 0;
};
/// A place for an ad that the player asks for and is rewarded for.
struct AdPlacementData : BaseAdPlacementData {
    std::string RewardLootTable;
    std::shared_ptr<RewardItemData> Reward;
    std::string RviPlacementId;  // the ad that may follow, unasked
    bool RviEnabled = false;
    std::shared_ptr<RequirementsCollection> RviRequirements;
};
struct DailyVideoPlacement : AdPlacementData {
    int EndRunSessionCap = 0;
};
/// A place for an ad that comes by itself.
struct InterstitialPlacementData : BaseAdPlacementData {
    RequirementsCollection InterstitialRequirements;
};

struct AdPlacementsDataCollection {
    std::vector<AdPlacementData> AdPlacements;
    std::shared_ptr<Data::DailyVideoPlacement> DailyVideoPlacement;
    std::vector<InterstitialPlacementData> InterstitialPlacements;
};

}  // namespace QARVO::Dunrail::Meta::Data
