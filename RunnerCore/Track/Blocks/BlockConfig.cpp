/*
 * Registers the settings shared by blocks of one kind. The speed modifiers are registered as raw
 * signed values; the accessors convert them, so a stored -2 reads as 0.5.
 */
#include "RunnerCore/Track/Blocks/BlockConfig.h"

#include "Engine/Types.h"

namespace QARVO::Dunrail {

void Describe(Engine::TypeBuilder<BlockConfig>& type) {
    type.Base<Engine::DataObject>()
        .Field<&BlockConfig::ColliderType>()
        .Field<&BlockConfig::GenerateThinCollider>()
        .Field<&BlockConfig::IsClimbable>()
        .Field<&BlockConfig::UseBlockModel>()
        .Field<&BlockConfig::ShouldClearOnRevive>()
        .Field<&BlockConfig::_speedModifier>()
        .Field<&BlockConfig::_changeLaneSpeedModifier>();
}
static const Engine::Described<BlockConfig> config;

}  // namespace QARVO::Dunrail
