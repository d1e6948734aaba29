#pragma once

#include "Components/Pools/SpawnPool.h"
#include "Engine/Routine.h"
#include "RunnerCore/Track/Dressing/ChunkAssetPlacer.h"
#include "RunnerCore/Track/Dressing/RunnerCoreThemeAdapter.h"

#include <memory>
#include <vector>

namespace QARVO::Dunrail {

class Block;
class Chunk;
class CombinedMeshes;

/// Dresses a part of the track in the models of the theme, a few in each step, and undresses it when it goes.
class ChunkBlockRenderer final : public Engine::Component {
public:
    void Initialize(Chunk& chunk);

    /// A job for the work queue. `currentSpawn` is how far from the start of the run the chunk lies. Once the
    /// chunk has gone, or has been spawned anew, the job ends and draws nothing more.
    Engine::Routine SpawnBlockAssets(std::shared_ptr<RunnerCoreThemeAdapter> theme,
                                     Engine::Ref<Components::SpawnPool> pool, int currentSpawn);

    /// None when the pool is at its limit.
    Engine::Ref<ThemedAsset> SpawnAsset(ThemedAsset& original, Engine::Vec3 localPosition, Engine::Transform& parent);
    void CleanupBlockAssets();
    CombinedMeshes& Combined();  // made when somebody asks

    ConstraintPair Constraints;  // what must stand beside this chunk where its slots say nothing
    /// What, and where in the chunk.
    Engine::Signal<Engine::Ref<BoundarySlotAssetType>, Engine::Vec3> BoundarySpawned;

private:
    struct Job {
        Engine::Ref<ChunkBlockRenderer> renderer;
        std::shared_ptr<RunnerCoreThemeAdapter> theme;
        int currentSpawn;
        int spawning;
        std::vector<Engine::Ref<ChunkAssetPlacer>> nested;  // placers in the models that were placed

        bool IsStale() const { return !renderer || renderer->_spawning != spawning; }
    };
    static Engine::Routine Dress(Job job);
    void DressBlock(Block& block, const Job& job);
    bool DressBoundary(const BoundarySlotStreak& streak, int& remaining, Job& job);
    Engine::Ref<ThemedAsset> AssetFor(const ChunkAssetPlacer& placer, const Job& job);
    void DressPlacers(const Job& job);
    void DressNestedPlacers(Job& job);

    Engine::Ref<Chunk> _chunk;
    Engine::Ref<Components::SpawnPool> _blockPool;
    std::vector<Engine::Ref<ThemedAsset>> _spawnedAssets;
    Engine::Ref<CombinedMeshes> _combined;
    int _spawning = 0;  // counts: tells a job whether its chunk was used again meanwhile
};

}  // namespace QARVO::Dunrail
