#pragma once

#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Foundation/Random/QarvoRandom.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "Foundation/Systems/WorkerQueue.h"
#include "RunnerCore/Character/Entities/EntityController.h"
#include "RunnerCore/Track/Chunks/ChunkBuilder.h"
#include "RunnerCore/Track/Chunks/DunrailChunk.h"
#include "RunnerCore/Track/Sections/Scheduler.h"

#include <memory>
#include <vector>

namespace QARVO::Dunrail {

class QuickPlayChunkManager;
class QuickPlaySectionConfigManager;
class RouteConfig;
class RunnerCoreThemeAdapter;
class ThemeConfig;

/// What the parts of a route share.
struct RouteContext {
    std::unique_ptr<Dunrail::ChunkBuilder> ChunkBuilder;
    std::unique_ptr<Dunrail::EntityManager> EntityManager;
    QarvoRandom Random;  // of the track: only placing it may draw from here, or a seed loses its track
    Engine::Ref<Dunrail::RouteConfig> RouteConfig;
    Engine::Ref<Components::SpawnPool> BlockPool;
    Engine::Ref<Components::SpawnPool> ChunkPool;
};

/// Builds the track ahead of the runner, without end.
///
/// Chunks are placed first, as long as the track ends less than 2000 units ahead, and spawned and dressed
/// when they come within 1800. All of it is done by jobs of the work queue. The same seed gives the same
/// track, whatever the frame rate.
class RouteGenerationSystem final : public Common::DataAssetSystem {
public:
    static constexpr const char* ChunkPoolName = "Chunks";
    static constexpr float DefaultPlaceDistance = 2000.0f, DefaultSpawnDistance = 1800.0f;

    void Initialize() override;
    void PrepareTheme(const Engine::Ref<ThemeConfig>& themeConfig);
    void Prepare(const Engine::Ref<RouteConfig>& routeConfig);  // for a new run
    void Process(Engine::Vec3 observerPosition);                // once a frame
    bool IsWorking() const;

    /// True once the runner is so far away that numbers get coarse. The caller then moves the whole world
    /// back by WorldResetDistance.
    bool ShouldResetWorld() const { return _shouldResetWorld; }
    void SetShouldResetWorld(bool shouldReset) { _shouldResetWorld = shouldReset; }
    float WorldResetDistance() const { return _worldResetDistance; }
    void WorldReposition(float amount);

    void CleanUpRoute();
    void UnloadTheme();
    void UpdateTheme(const Engine::Ref<ThemeConfig>& themeConfig);

    Engine::Vec3 FindReviveSpot(Engine::Vec3 position) const;
    Engine::Vec3 Origin() const { return _origin; }
    void SetOrigin(Engine::Vec3 position) { _origin = position; }  // from the next run on
    Engine::Vec3 StartPos() const { return _currentStartPos; }     // moves back with the world
    void SetStartPos(Engine::Vec3 position) { _currentStartPos = position; }
    bool ShouldPlaceMoreChunks() const;
    bool ShouldSpawnMoreChunks() const;
    bool DidSpawnAllChunks() const;
    RouteContext& Context() { return _context; }

    Engine::Signal<Engine::Ref<ThemeConfig>> OnThemeUpdate;

private:
    friend void Describe(Engine::TypeBuilder<RouteGenerationSystem>& type);

    Engine::Routine Preload(SectionConfig::Chunks templates, int amount);
    Engine::Routine LoadTheme(Engine::Ref<ThemeConfig> requested);
    Engine::Routine PlaceAndSpawn(int run);
    bool BeginNextSection();
    void PlaceNextChunk();
    Engine::Ref<DunrailChunk> BeginPlacement(Chunk& chunkTemplate);
    ConstraintPair ConstraintsOfSection();
    QarvoRandom NextDressingSource();
    void SpawnNearestChunk();

    // Set in content.
    Engine::Vec3 _origin{0.0f, 0.0f, -180.0f};  // where the first chunk begins
    Engine::Vec3 _startPos;                     // where a run starts
    float _worldResetDistance = 50000.0f;

    RouteContext _context;
    Engine::Vec3 _currentStartPos;
    float _observerPosition = 0.0f;
    bool _shouldResetWorld = false;

    Engine::Ref<Scheduler> _scheduler;
    SectionInstance _currentSection;
    float _currentSectionRequestedZ = 0.0f;  // distance at which it is wanted; 0: at the end
    Engine::Ref<Chunk> _lastInserted;        // of this section

    int _run = 0;  // counts: a job of an earlier run ends
    std::uint32_t _seed = 0;
    std::uint32_t _placedChunks = 0;

    std::vector<Engine::Ref<DunrailChunk>> _chunkSpawnQueue;  // the nearest one last
    std::shared_ptr<Common::WorkerQueue::Task> _spawnJob;

    Engine::Ref<QuickPlayChunkManager> _quickPlayChunk;
    Engine::Ref<QuickPlaySectionConfigManager> _quickPlaySection;

    bool _isLoadingWorldTheme = false;
    Engine::Ref<ThemeConfig> _themeConfig;
    std::shared_ptr<RunnerCoreThemeAdapter> _currentThemeAdapter;
    QarvoRandom _assetSpawnRandom;
};

}  // namespace QARVO::Dunrail
