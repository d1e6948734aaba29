/*
 * Registers the size, collider type and config of a block asset type, on top of what
 * ThemedAssetType describes.
 */
#include "RunnerCore/Track/Blocks/BlockAssetType.h"

#include "Engine/Types.h"

namespace QARVO::Dunrail {

static void Describe(Engine::TypeBuilder<BlockAssetType>& type) {
    type.Base<ThemedAssetType>()
        .Field<&BlockAssetType::Size>()
        .Field<&BlockAssetType::ColliderType>()
        .Field<&BlockAssetType::Config>();
}
static const Engine::Described<BlockAssetType> assetType;

}  // namespace QARVO::Dunrail
