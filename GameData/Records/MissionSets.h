/*
 * Holds the missions players work through: sets of goals, a story list followed by a repeatable
 * one, and the numbers for the price of skipping.
 */
#pragma once

#include "GameData/Missions.h"
#include "GameData/Records/RewardItemData.h"

#include <memory>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

struct MissionData {
    MissionTarget Target = MissionTarget::None;
    MissionCondition Condition = MissionCondition::None;
    int Goal = 0;
};
struct MissionSetData {
    std::vector<MissionData> Missions;
    // Null when the data gives the set no reward.
    std::shared_ptr<RewardItemData> Reward;
};
struct MissionsData {
    std::vector<MissionSetData> StorySets;       // first, in their order
    std::vector<MissionSetData> RepeatableSets;  // afterwards
    int SkipPriceMin = 0;
    int SkipPriceMax = 0;
    int SkipInflation = 0;
};

}  // namespace QARVO::Dunrail::Meta::Data
