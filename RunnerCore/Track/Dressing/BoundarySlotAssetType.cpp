/*
 * Registers the boundary kinds and the spawn distances of their templates with the engine's type
 * system, so that content can set them.
 */
#include "RunnerCore/Track/Dressing/BoundarySlotAssetType.h"

#include "Engine/Types.h"

namespace QARVO::Dunrail {

static void Describe(Engine::TypeBuilder<BoundarySlotAssetType>& type) {
    // ChunkBlockRenderer::DressBoundary takes CellDepth off the cells left in a streak, and gives
    // up the rest when it is zero or less.
    type.Base<ThemedAssetType>().Field<&BoundarySlotAssetType::CellDepth>().Field<&BoundarySlotAssetType::Side>();
}
static const Engine::Described<BoundarySlotAssetType> assetType;

static void Describe(Engine::TypeBuilder<BoundaryAssetConfig>& type) {
    type.Base<Engine::Component>()
        .Field<&BoundaryAssetConfig::FirstSpawn>()
        .Field<&BoundaryAssetConfig::FirstSpawnJitter>()
        .Field<&BoundaryAssetConfig::SpawnCooldown>()
        .Field<&BoundaryAssetConfig::SpawnCooldownJitter>();
}
static const Engine::Described<BoundaryAssetConfig> boundaryAssetConfig;

}  // namespace QARVO::Dunrail
