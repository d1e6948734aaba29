#include "GameData/Records/SpawnData.h"

#include "Engine/DataObject.h"
#include "Engine/Types.h"
#include "GameData/GameDataManager.h"

namespace QARVO::Dunrail::Meta::Data {

/// What may lie on the track, and how often. Content has one such object; a published game loads newer ones.
class SpawnChances final : public Engine::DataObject {
protected:
    void OnEnabled() override { GameDataManager::Instance().SpawnData = _data; }

private:
    friend void Describe(Engine::TypeBuilder<SpawnChances>& type);
    SpawnData _data;  // set in content
};

static void Describe(Engine::TypeBuilder<SpawnEntryData>& type) {
    type.Field("SpawnID", &SpawnEntryData::SpawnID)
        .Field("Weight", &SpawnEntryData::Weight)
        .Field("MinDistanceToPrevious", &SpawnEntryData::MinDistanceToPrevious)
        .Field("Groups", &SpawnEntryData::Groups);
}
static const Engine::Described<SpawnEntryData> spawnEntryData;

static void Describe(Engine::TypeBuilder<SpawnSetData>& type) {
    type.Field("ID", &SpawnSetData::ID)
        .Field("Priority", &SpawnSetData::Priority)
        .Field("AllowsOtherSpawnSets", &SpawnSetData::AllowsOtherSpawnSets)
        .Field("ActivationChance", &SpawnSetData::ActivationChance)
        .Field("MinDistanceToPrevious", &SpawnSetData::MinDistanceToPrevious)
        .Field("SpawnEntries", &SpawnSetData::SpawnEntries);
}
static const Engine::Described<SpawnSetData> spawnSetData;

static void Describe(Engine::TypeBuilder<SpawnData>& type) {
    type.Field("SpawnSets", &SpawnData::SpawnSets)
        .Field("PogostickSpawnEntries", &SpawnData::PogostickSpawnEntries);
}
static const Engine::Described<SpawnData> spawnData;

void Describe(Engine::TypeBuilder<SpawnChances>& type) {
    type.Base<Engine::DataObject>().Field("_data", &SpawnChances::_data);
}
static const Engine::Described<SpawnChances> spawnChances;

}  // namespace QARVO::Dunrail::Meta::Data
