#pragma once

#include "GameData/Records/RunConfiguration.h"
#include "GameData/Records/SpawnData.h"

namespace QARVO::Dunrail::Meta {

struct GeneralData {
    bool ForceTutorialHoverboardInteraction = false;
};

/// Stand-in: the numbers that a published game would load, as they are for the run: its revive costs, no
/// hints, no missions, no loot boxes. The chances of items are read from content.
class GameDataManager {
public:
    static GameDataManager& Instance();

    Data::RunConfigurationData RunConfiguration;
    Data::SpawnData SpawnData;
    GeneralData General;
    int StorySets = 0;  // mission sets of the story

    bool HasLootBox(const std::string& /*id*/) const { return false; }
};

}  // namespace QARVO::Dunrail::Meta
