/*
 * Gives the written form of a reward and the limits on its numbers.
 */
#include "GameData/Records/RewardItemData.h"

#include "GameData/Records/Constraints.h"
#include "GameData/Records/Marks.h"

namespace QARVO::Dunrail::Meta::Data {

static void Describe(Engine::TypeBuilder<RewardItemData>& type) {
    // RewardOrigin has no key, as the granting code sets it; equality ignores it too.
    type.Field("type", &RewardItemData::Type, ByName, Required)
        .Field("id", &RewardItemData::ID, RewardIDValidator())
        .Field("value", &RewardItemData::Value, AtLeast(1))
        .Field("multiplier", &RewardItemData::Multiplier, AtLeast(0));
}
static const Engine::Described<RewardItemData> rewardItemData;

}  // namespace QARVO::Dunrail::Meta::Data
