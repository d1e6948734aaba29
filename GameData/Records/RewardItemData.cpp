#include "GameData/Records/RewardItemData.h"

#include "Components/Json/JsonClassInfo.h"

namespace QARVO::Dunrail::Meta::Data {

void Describe(Engine::TypeBuilder<RewardItemData>& type) {
    using namespace Components::Json;
    type.Field("Type", &RewardItemData::Type, SerializedAsAttribute("type"), EnumAsStringAttribute())
        .Field("ID", &RewardItemData::ID, SerializedAsAttribute("id"))
        .Field("Value", &RewardItemData::Value, SerializedAsAttribute("value"))
        .Field("Multiplier", &RewardItemData::Multiplier, SerializedAsAttribute("multiplier"));
}
static const Engine::Described<RewardItemData> rewardItemData;

}  // namespace QARVO::Dunrail::Meta::Data
