#pragma once

#include "Components/Pools/SpawnPool.h"
#include "RunnerCore/Track/Chunks/Chunk.h"

#include <vector>

namespace QARVO::Dunrail {

/// Lays copies of chunks end to end, and takes away those that the runner has passed.
///
/// Placing has three steps: begin it, prepare the chunk that came, finish it.
class ChunkBuilder {
public:
    static constexpr float DefaultCleanupDistance = 300.0f;

    explicit ChunkBuilder(Components::SpawnPool& chunkPool);
    void Prepare(Engine::Vec3 startPosition) { _nextAnchorPosition = startPosition; }

    // None when the pool has no copy to give.
    Engine::Ref<Chunk> BeginChunkPlacement(Chunk& chunkTemplate);
    /// Near that place in the row, between two sections if possible; what lies behind it moves on.
    Engine::Ref<Chunk> BeginChunkInsertPlacement(Chunk& chunkTemplate, float preferredPosition);
    /// Right behind another one.
    Engine::Ref<Chunk> BeginChunkPlacementBehind(Chunk& chunkTemplate, const Engine::Ref<Chunk>& previous);
    void FinishChunkPlacement();

    void CleanupPassedChunks(float observerPosition);
    void CleanAllChunks();

    // None when there is no such chunk.
    Engine::Ref<Chunk> FindPreviousChunk(Engine::Vec3 position) const;
    Engine::Ref<Chunk> FindCurrentChunk(Engine::Vec3 position) const;
    Engine::Ref<Chunk> FindNextChunk(Engine::Vec3 position) const;
    Engine::Ref<Chunk> LastChunk() const { return _chunks.empty() ? Engine::Ref<Chunk>() : _chunks.back(); }
    const std::vector<Engine::Ref<Chunk>>& Chunks() const { return _chunks; }  // from back to front
    bool Holds(const Engine::Ref<Chunk>& chunk) const;                         // it lies in the row

    Engine::Vec3 NextAnchorPosition() const { return _nextAnchorPosition; }
    void WorldReposition(float amount);

    // For those who look for the reason of a strange track.
    void PrintSpawnedChunks() const;
    void PrintSpawnedSections() const;

    float CleanupDistance = DefaultCleanupDistance;  // how far behind the runner a chunk ends when it goes

private:
    Engine::Ref<Chunk> SpawnCopy(Chunk& chunkTemplate);
    Engine::Ref<Chunk> InsertBehind(Chunk& chunkTemplate, std::size_t index);
    std::size_t PlaceFor(float preferredPosition) const;
    void DespawnChunk(const Engine::Ref<Chunk>& chunk);

    Engine::Vec3 _nextAnchorPosition;
    Engine::Ref<Components::SpawnPool> _chunkPool;
    std::vector<Engine::Ref<Chunk>> _chunks;
};

}  // namespace QARVO::Dunrail
