/*
 * Binds missions, mission sets and the prices for skipping to the field names of the game data,
 * with the marks that say what must be there and how low a number may go.
 */
#include "GameData/Records/MissionSets.h"

#include "GameData/Records/Marks.h"

namespace QARVO::Dunrail::Meta::Data {

static void Describe(Engine::TypeBuilder<MissionData>& type) {
    // A mission without a condition is valid and keeps None. The goal must be given, though it may
    // be 0.
    type.Field("target", &MissionData::Target, ByName, Required)
        .Field("condition", &MissionData::Condition, ByName)
        .Field("goal", &MissionData::Goal, Required, AtLeast(0));
}
static const Engine::Described<MissionData> missionData;

static void Describe(Engine::TypeBuilder<MissionSetData>& type) {
    type.Field("missionSet", &MissionSetData::Missions, Required).Field("reward", &MissionSetData::Reward);
}
static const Engine::Described<MissionSetData> missionSetData;

static void Describe(Engine::TypeBuilder<MissionsData>& type) {
    // Each skip number is only held to be 0 or more; the marks do not compare the minimum with the
    // maximum.
    type.Field("story", &MissionsData::StorySets, Required)
        .Field("repeatable", &MissionsData::RepeatableSets, Required)
        .Field("skipPriceMin", &MissionsData::SkipPriceMin, AtLeast(0))
        .Field("skipPriceMax", &MissionsData::SkipPriceMax, AtLeast(0))
        .Field("skipInflation", &MissionsData::SkipInflation, AtLeast(0));
}
static const Engine::Described<MissionsData> missionsData;

}  // namespace QARVO::Dunrail::Meta::Data
