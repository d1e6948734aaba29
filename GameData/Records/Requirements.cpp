/*
 * Gives the written form of a requirement and of the list that holds them.
 */
#include "GameData/Records/Requirements.h"

#include "GameData/Records/Marks.h"

namespace QARVO::Dunrail::Meta::Data {

static void Describe(Engine::TypeBuilder<RequirementData>& type) {
    // Only the type is Required; a fresh record compares with Equal. The value stays text here,
    // whatever the type.
    type.Field("type", &RequirementData::Type, ByName, Required)
        .Field("operator", &RequirementData::Operation, ByName)
        .Field("value", &RequirementData::Value);
}
static const Engine::Described<RequirementData> requirementData;

static void Describe(Engine::TypeBuilder<RequirementsCollection>& type) {
    type.Field("data", &RequirementsCollection::Data);
}
static const Engine::Described<RequirementsCollection> requirementsCollection;

}  // namespace QARVO::Dunrail::Meta::Data
