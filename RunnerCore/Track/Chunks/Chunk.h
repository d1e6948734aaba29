#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Foundation/Random/QarvoRandom.h"
#include "RunnerCore/Track/Chunks/ChunkBoundarySlot.h"
#include "RunnerCore/Track/Chunks/Mirrorable.h"

#include <memory>
#include <vector>

namespace Engine {
class Collider;
}

namespace QARVO::Dunrail {

class Block;
class Chunk;
class ChunkAssetPlacer;
class ChunkBlockRenderer;
class ChunkRandomizer;
class RunnerCoreThemeAdapter;
class SectionConfig;

using ChunkEvent = Engine::Event<Engine::Ref<Chunk>>;

/// A piece of track that designers made. The run lays copies of such pieces end to end.
///
/// A copy is used again and again: it is placed behind the last one, prepared, which varies it, spawned when
/// the runner comes near, dressed by the theme, and despawned when he has passed.
class Chunk : public Engine::Component, public IMirrorableCallback {
public:
    struct ChunkInfo {
        Vector3i ExitAnchorOffset;  // cells from where it begins to where the next one does
        bool SpawnBoundaryAssets = true;
        std::vector<ChunkBoundarySlot> BoundarySlots;
        std::vector<BoundarySlotStreak> BoundaryStreaks;  // computed when they are left out
    };

    virtual void Prepare(const QarvoRandom& random);
    virtual void Spawn();
    virtual void Despawn();

    void DisableColliders();
    void EnableColliders();  // of what is shown; what a randomizer has hidden stays out of it
    void ToggleColliders();
    void SketchColliders() const;  // what the runner can run into, and what notices him

    const ChunkInfo& Info() const { return _info; }
    const Engine::Ref<ChunkBlockRenderer>& GetChunkBlockRenderer() const { return _chunkBlockRenderer; }
    Engine::Vec3 ExitAnchorWorldPosition() const;  // where the next one begins

    const Engine::Ref<Chunk>& Next() const { return _next; }
    void SetNext(const Engine::Ref<Chunk>& next);
    void ForgetNext() { _next = {}; }  // tells nobody
    void MirrorCallback() override;

    // Wired in content, and heard by code.
    ChunkEvent OnPrepared;
    ChunkEvent OnSpawned;
    ChunkEvent OnDespawned;
    ChunkEvent OnLogicSpawned;
    ChunkEvent OnGraphicsSpawned;
    ChunkEvent OnGraphicsSpawnStarted;

    Engine::Signal<> NextChunkAssigned;  // also when it is the same again

    // Set at each placement.
    Engine::Ref<Chunk> Previous;
    Engine::Ref<SectionConfig> OwningSection;
    std::shared_ptr<RunnerCoreThemeAdapter> Theme;
    QarvoRandom Random{nullptr};  // what dresses it draws from here

    // What lies below it, also what is hidden. Collected once.
    std::vector<Engine::Ref<Block>> Blocks;
    std::vector<Engine::Ref<ChunkRandomizer>> Randomizers;
    std::vector<Engine::Ref<ChunkAssetPlacer>> AssetPlacers;
    std::vector<Engine::Ref<Engine::Collider>> Colliders;
    float Depth = 0.0f;  // its length along the track

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<Chunk>& type);
    void ComputeBoundaryStreaks();
    void ComputeBoundaryStreaks(ChunkBoundarySlot::SideType side);

    // Set in content.
    ChunkInfo _info;
    Engine::Ref<ChunkBlockRenderer> _chunkBlockRenderer;

    Engine::Ref<Chunk> _next;
    bool _hasWalls = false;
};

}  // namespace QARVO::Dunrail
