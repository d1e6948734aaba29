#pragma once

#include "GameData/Records/RewardItemData.h"

#include <cstdint>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

/// What a week has brought.
struct TopRunResult {
    std::int32_t Week = 0;
    std::string CountryID;
    std::int64_t Score = 0;
    std::string BracketId;
    std::vector<Data::RewardItemData> Rewards;
    int Rank = 0;  // from 1; 0 when nobody knows
};

}  // namespace QARVO::Dunrail::Meta
