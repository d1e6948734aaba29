#pragma once

#include "GameData/Records/RewardItemData.h"

#include <cstdint>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

/// A place in the weekly tournament that earns something.
struct TopRunBracketData {
    std::string Bracket;  // as the tournament's service calls it
    std::string Name;     // a text key
    int SortingOrder = 0;
    std::vector<RewardItemData> Rewards;
};
struct TopRunRulesData {
    std::vector<TopRunBracketData> Brackets;
};
struct TopRunData {
    int UpdateFrequency = 900;           // seconds
    std::vector<std::string> Countries;  // to play for
    TopRunRulesData Rules;
};

/// Somebody to beat for players without friends.
struct LeaderboardEntryData {
    std::string Name;
    std::int64_t Score = 0;
};
struct LeaderboardsData {
    int UpdateFrequency = 0;  // seconds
    int FriendRunsNeeded = 0;
    std::vector<LeaderboardEntryData> DefaultLeaderboards;
};

}  // namespace QARVO::Dunrail::Meta::Data
