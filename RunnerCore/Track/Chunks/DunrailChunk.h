#pragma once

#include "RunnerCore/Track/Chunks/Chunk.h"

#include <compare>

namespace QARVO::Dunrail {

class ChunkTrackHandler;
class DunrailEntity;
class ThemeConfig;
class TrackController;
struct BoundaryTrackInfo;
struct BoundaryTransitionInfo;

/// A part of the track with rails under its lanes, and with things to meet.
class DunrailChunk final : public Chunk {
public:
    using Chunk::Prepare;
    void Prepare(const QarvoRandom& random, const Engine::Ref<Dunrail::ThemeConfig>& themeConfig,
                 const Engine::Ref<SectionConfig>& owningSection);
    void Spawn() override;
    void Despawn() override;

    void RefreshTracks();
    void RefreshFinalTrack();  // its look depends on the chunk behind it
    TrackController* GetPreviousTrackController(int index) const;
    TrackController* GetNextTrackController(int index) const;
    const BoundaryTrackInfo& GetBoundaryInfoAt(float depth) const;

    /// Orders chunks from the farthest to the nearest.
    std::partial_ordering CompareTo(const DunrailChunk& other) const;

    const Engine::Ref<Dunrail::ThemeConfig>& ThemeConfig() const { return _themeConfig; }
    const Engine::Ref<BoundarySlotAssetType>& LastBoundaryType() const { return _lastBoundaryType; }  // left
    const std::vector<Engine::Ref<DunrailEntity>>& Entities() const { return _entities; }
    bool GraphicsSpawned() const { return _graphicsSpawned; }  // the theme has dressed it

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<DunrailChunk>& type);
    void ComputeTracks();
    void OnBoundarySpawned(Engine::Ref<BoundarySlotAssetType> kind, Engine::Vec3 position);
    void SpawnTransition(const BoundaryTransitionInfo& info, const Engine::Ref<BoundarySlotAssetType>& neighbour,
                         Engine::Vec3 position);
    void OnDressed();
    const DunrailChunk* Neighbour(const Engine::Ref<Chunk>& chunk) const;

    // Set in content.
    std::vector<Engine::Ref<TrackController>> Tracks;  // from front to back; found and laid out when left out
    Engine::Ref<ChunkTrackHandler> _trackHandler;

    std::vector<Engine::Ref<DunrailEntity>> _entities;  // also hidden ones
    Engine::Ref<Dunrail::ThemeConfig> _themeConfig;
    Engine::Ref<BoundarySlotAssetType> _lastBoundaryType;  // on the left
    bool _graphicsSpawned = false;
};

}  // namespace QARVO::Dunrail
