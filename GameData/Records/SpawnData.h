#pragma once

#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

/// How hard the place of an item may be to reach.
enum class SpawnLocationGroup { None, Easy, Medium };

struct SpawnEntryData {
    std::string SpawnID;
    int Weight = 0;
    int MinDistanceToPrevious = 0;  // world units since the last one of this kind
    std::vector<SpawnLocationGroup> Groups;
};

/// Items of which one at a time is drawn for the places on the track.
struct SpawnSetData {
    std::string ID;
    int Priority = 0;  // higher sets are asked first
    bool AllowsOtherSpawnSets = true;
    float ActivationChance = 0.0f;
    int MinDistanceToPrevious = 0;  // world units between two items of the set
    std::vector<SpawnEntryData> SpawnEntries;
};

struct SpawnData {
    std::vector<SpawnSetData> SpawnSets;
    std::vector<SpawnEntryData> PogostickSpawnEntries;  // what the pogo stick's way may hold
};

}  // namespace QARVO::Dunrail::Meta::Data
