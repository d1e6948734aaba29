#pragma once

#include "Presentation/Theme/ThemedAssetType.h"
#include "RunnerCore/Track/Blocks/BlockConfig.h"

namespace QARVO::Dunrail {

/// A kind of block model: each theme has its own for it.
class BlockAssetType final : public ThemedAssetType {
public:
    // What such a block measures, for those who build chunks.
    Vector3i Size;
    BlockColliderType ColliderType = BlockColliderType::Box;
    Engine::Ref<BlockConfig> Config;
};

}  // namespace QARVO::Dunrail
