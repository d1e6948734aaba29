#pragma once

#include "Engine/Component.h"
#include "Presentation/Theme/ThemedAssetType.h"
#include "RunnerCore/Track/Chunks/ChunkBoundarySlot.h"

namespace QARVO::Dunrail {

/// A kind of thing that stands beside the track: a wall, a fence, a row of houses.
class BoundarySlotAssetType final : public ThemedAssetType {
public:
    // Set in content.
    int CellDepth = 8;  // cells that it covers along the track: a multiple of four
    ChunkBoundarySlot::SideType Side = ChunkBoundarySlot::SideType::Left;
};

/// On the template of a boundary asset: keeps a special one rare. One without this may stand anywhere.
class BoundaryAssetConfig final : public Engine::Component {
public:
    // Set in content; distances from where the run starts.
    int FirstSpawn = 0;
    int FirstSpawnJitter = 0;  // up to so much later, another amount in each run
    int SpawnCooldown = 0;     // until it may stand again
    int SpawnCooldownJitter = 0;
};

}  // namespace QARVO::Dunrail
