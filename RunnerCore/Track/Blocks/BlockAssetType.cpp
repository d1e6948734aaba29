#include "RunnerCore/Track/Blocks/BlockAssetType.h"

#include "Engine/Types.h"

namespace QARVO::Dunrail {

static void Describe(Engine::TypeBuilder<BlockAssetType>& type) {
    type.Base<ThemedAssetType>()
        .Field("Size", &BlockAssetType::Size)
        .Field("ColliderType", &BlockAssetType::ColliderType)
        .Field("Config", &BlockAssetType::Config);
}
static const Engine::Described<BlockAssetType> assetType;

}  // namespace QARVO::Dunrail
