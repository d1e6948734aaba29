#pragma once

#include "Presentation/Theme/Theme.h"
#include "RunnerCore/Track/Dressing/BoundarySlotAssetType.h"

#include <vector>

class QarvoRandom;
namespace QARVO::Components {
class SpawnPool;
}

namespace QARVO::Dunrail {

/// What one theme has for the track, and when each special piece beside it may stand again.
class RunnerCoreThemeAdapter {
public:
    struct BoundaryAssetResult {
        Engine::Ref<BoundarySlotAssetType> Slot;  // none: nothing fits
        Engine::Ref<ThemedAsset> Template;
    };

    explicit RunnerCoreThemeAdapter(Theme& theme);

    const Theme::Assets* RequestAssets(const Engine::Ref<ThemedAssetType>& kind) const {
        return _theme->RequestAssets(kind);
    }

    /// Anything that may stand on this side at this distance from the start, and is short enough. `maxDepth`
    /// is in cells.
    BoundaryAssetResult GetBoundaryAsset(ChunkBoundarySlot::SideType side, int maxDepth, int currentDistance,
                                         QarvoRandom& random);

    void ResetSpawnStates(QarvoRandom& random);  // a run begins
    void SetBlockPreloadAmounts(Components::SpawnPool& pool) const;

private:
    struct BoundaryAssetSpawnState {
        Engine::Ref<BoundarySlotAssetType> Slot;
        Engine::Ref<ThemedAsset> Template;
        Engine::Ref<BoundaryAssetConfig> Config;
        int NextSpawn = 0;  // the distance from which it may stand again

        bool MayStandAt(int distance) const { return !Config || NextSpawn <= distance; }
    };

    Engine::Ref<Theme> _theme;
    std::vector<BoundaryAssetSpawnState> _boundaryAssets;  // in the order of the theme
    std::vector<BoundaryAssetSpawnState*> _availableBoundaryAssetCache;
};

}  // namespace QARVO::Dunrail
