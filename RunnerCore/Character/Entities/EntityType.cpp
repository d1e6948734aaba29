/*
 * Registers the two settings of an entity type under the names by which content sets them, on top
 * of what its key base registers.
 */
#include "RunnerCore/Character/Entities/EntityType.h"

#include "Engine/Types.h"

namespace QARVO::Dunrail {

void Describe(Engine::TypeBuilder<EntityType>& type) {
    type.Base<Common::KeyDataAsset>()
        .Field("ImpactType", &EntityType::_impactType)
        .Field("ShouldClearOnRevive", &EntityType::_shouldClearOnRevive);
}
static const Engine::Described<EntityType> entityType;

}  // namespace QARVO::Dunrail
