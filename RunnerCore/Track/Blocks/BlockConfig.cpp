#include "RunnerCore/Track/Blocks/BlockConfig.h"

#include "Engine/Types.h"

namespace QARVO::Dunrail {

void Describe(Engine::TypeBuilder<BlockConfig>& type) {
    type.Base<Engine::DataObject>()
        .Field("ColliderType", &BlockConfig::ColliderType)
        .Field("GenerateThinCollider", &BlockConfig::GenerateThinCollider)
        .Field("IsClimbable", &BlockConfig::IsClimbable)
        .Field("UseBlockModel", &BlockConfig::UseBlockModel)
        .Field("ShouldClearOnRevive", &BlockConfig::ShouldClearOnRevive)
        .Field("_speedModifier", &BlockConfig::_speedModifier)
        .Field("_changeLaneSpeedModifier", &BlockConfig::_changeLaneSpeedModifier);
}
static const Engine::Described<BlockConfig> config;

}  // namespace QARVO::Dunrail
