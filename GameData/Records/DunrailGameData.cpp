/*
 * Ties each part of the root game data record to the name of its section in the data. The record's
 * header only forward-declares the parts, so the headers with their definitions are included here,
 * where the description works with the types. Each part has its own description elsewhere, and
 * this one only joins them into a whole.
 */
#include "GameData/Records/DunrailGameData.h"

#include "Engine/Types.h"
#include "GameData/Records/Achievements.h"
#include "GameData/Records/AdPlacements.h"
#include "GameData/Records/Boards.h"
#include "GameData/Records/Challenges.h"
#include "GameData/Records/Characters.h"
#include "GameData/Records/Cities.h"
#include "GameData/Records/General.h"
#include "GameData/Records/Hunts.h"
#include "GameData/Records/LiveEvents.h"
#include "GameData/Records/LootTables.h"
#include "GameData/Records/MissionSets.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Promotions.h"
#include "GameData/Records/RewardedPopups.h"
#include "GameData/Records/RunConfiguration.h"
#include "GameData/Records/Scheduler.h"
#include "GameData/Records/Shop.h"
#include "GameData/Records/SpawnData.h"
#include "GameData/Records/Tournaments.h"

namespace QARVO::Dunrail::Meta::Data {

// No section is marked Required, so a set may leave out any of them and the pointer stays null.
// Some section names differ from the members: "spawnChances" fills SpawnData and "trophies" fills
// TrophySets. The strings have to match the data to the letter, as in the all-lowercase
// "loottables", whereas a member can be renamed freely as long as its line here follows. A new
// member of the record needs a line here too.
static void Describe(Engine::TypeBuilder<DunrailGameData>& type) {
    type.Field("general", &DunrailGameData::General)
        .Field("hunts", &DunrailGameData::Hunts)
        .Field("missions", &DunrailGameData::Missions)
        .Field("lootboxes", &DunrailGameData::LootBoxes)
        .Field("loottables", &DunrailGameData::LootTables)
        .Field("characters", &DunrailGameData::Characters)
        .Field("boards", &DunrailGameData::Boards)
        .Field("runConfiguration", &DunrailGameData::RunConfiguration)
        .Field("products", &DunrailGameData::Products)
        .Field("shop", &DunrailGameData::Shop)
        .Field("spawnChances", &DunrailGameData::SpawnData)
        .Field("cities", &DunrailGameData::Cities)
        .Field("achievements", &DunrailGameData::Achievements)
        .Field("trophies", &DunrailGameData::TrophySets)
        .Field("liveEvents", &DunrailGameData::LiveEvents)
        .Field("topRun", &DunrailGameData::TopRun)
        .Field("leaderboards", &DunrailGameData::Leaderboards)
        .Field("scheduler", &DunrailGameData::Scheduler)
        .Field("promotions", &DunrailGameData::Promotions)
        .Field("notifications", &DunrailGameData::Notifications)
        .Field("ageGroups", &DunrailGameData::AgeGroups)
        .Field("rewardedPopups", &DunrailGameData::RewardedPopups)
        .Field("adPlacements", &DunrailGameData::AdPlacements)
        .Field("challenges", &DunrailGameData::Challenges);
}
static const Engine::Described<DunrailGameData> dunrailGameData;

}  // namespace QARVO::Dunrail::Meta::Data
