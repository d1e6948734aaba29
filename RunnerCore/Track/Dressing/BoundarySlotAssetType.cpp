#include "RunnerCore/Track/Dressing/BoundarySlotAssetType.h"

#include "Engine/Types.h"

namespace QARVO::Dunrail {

static void Describe(Engine::TypeBuilder<BoundarySlotAssetType>& type) {
    type.Base<ThemedAssetType>()
        .Field("CellDepth", &BoundarySlotAssetType::CellDepth)
        .Field("Side", &BoundarySlotAssetType::Side);
}
static const Engine::Described<BoundarySlotAssetType> assetType;

static void Describe(Engine::TypeBuilder<BoundaryAssetConfig>& type) {
    type.Base<Engine::Component>()
        .Field("FirstSpawn", &BoundaryAssetConfig::FirstSpawn)
        .Field("FirstSpawnJitter", &BoundaryAssetConfig::FirstSpawnJitter)
        .Field("SpawnCooldown", &BoundaryAssetConfig::SpawnCooldown)
        .Field("SpawnCooldownJitter", &BoundaryAssetConfig::SpawnCooldownJitter);
}
static const Engine::Described<BoundaryAssetConfig> boundaryAssetConfig;

}  // namespace QARVO::Dunrail
