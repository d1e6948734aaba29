/*
 * Ties the members of an opening to named data fields: only the feature must be given, while day
 * and runs otherwise stay at their lowest valid values, 1 and 0.
 */
#include "GameData/Records/FirstDays.h"

#include "GameData/Records/Marks.h"

namespace QARVO::Dunrail::Meta::Data {

static void Describe(Engine::TypeBuilder<OpeningData>& type) {
    type.Field("feature", &OpeningData::Feature, Required, ByName)
        .Field("day", &OpeningData::Day, AtLeast(1))
        .Field("afterRuns", &OpeningData::AfterRuns, AtLeast(0))
        .Field("badges", &OpeningData::Badges);
}
static const Engine::Described<OpeningData> openingData;

}  // namespace QARVO::Dunrail::Meta::Data
