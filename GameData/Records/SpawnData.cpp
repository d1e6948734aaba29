/*
 * Describes how game data fills the records for items spawned on the track, with the limits on
 * weights, distances and chances. Entries belong to sets, apart from the pogo stick's, which stand
 * in a list of their own without a set's priority or chance.
 */
#include "GameData/Records/SpawnData.h"

#include "GameData/Records/Marks.h"

namespace QARVO::Dunrail::Meta::Data {

static void Describe(Engine::TypeBuilder<SpawnEntryData>& type) {
    type.Field("spawnId", &SpawnEntryData::SpawnID, Required)
        .Field("weight", &SpawnEntryData::Weight, AtLeast(0))
        .Field("minDistanceToPrevious", &SpawnEntryData::MinDistanceToPrevious, AtLeast(0))
        .Field("groups", &SpawnEntryData::Groups, ByName);
}
static const Engine::Described<SpawnEntryData> spawnEntryData;

// activationChance is a fraction from 0 to 1: a quarter is written 0.25, and 25 is out of range.
// Left out, it stays 0, while allowsOtherSpawnSets stays true.
static void Describe(Engine::TypeBuilder<SpawnSetData>& type) {
    type.Field("id", &SpawnSetData::ID, Required)
        .Field("priority", &SpawnSetData::Priority)
        .Field("allowsOtherSpawnSets", &SpawnSetData::AllowsOtherSpawnSets)
        .Field("activationChance", &SpawnSetData::ActivationChance, AtLeast(0), AtMost(1))
        .Field("minDistanceToPrevious", &SpawnSetData::MinDistanceToPrevious, AtLeast(0))
        .Field("spawnEntries", &SpawnSetData::SpawnEntries);
}
static const Engine::Described<SpawnSetData> spawnSetData;

static void Describe(Engine::TypeBuilder<SpawnData>& type) {
    type.Field("spawnSets", &SpawnData::SpawnSets, Required)
        .Field("pogostickSpawnEntries", &SpawnData::PogostickSpawnEntries, Required);
}
static const Engine::Described<SpawnData> spawnData;

}  // namespace QARVO::Dunrail::Meta::Data
