/*
 * Keeps a track of chunks ahead of the observer, with jobs on the work queue that place or spawn
 * one chunk a frame. Initialize comes first, as it makes the pools, the builder and the entity
 * manager. Prepare starts a run: it clears the old track, seeds the random source and picks the
 * first section. Process drops what was passed and starts a job when too little lies ahead. The
 * job takes chunks from the current section, asks for another section when that is used up, and
 * keeps placed chunks in a queue until they are near enough to spawn.
 */
#include "RunnerCore/Track/Route/RouteGenerationSystem.h"

#include "Components/Pools/PoolManager.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Platform/Memory.h"
#include "Engine/Recycled.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/Rendering/Sketch.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Presentation/Theme/Theme.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "RunnerCore/Track/Dressing/ChunkBlockRenderer.h"
#include "RunnerCore/Track/Dressing/RunnerCoreThemeAdapter.h"
#include "RunnerCore/Track/Route/RouteConfig.h"
#include "RunnerCore/Track/Sections/QuickPlay.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Common::WorkerQueue;
using Components::PoolManager;
using Engine::NextFrame;
using Engine::Ref;

void RouteGenerationSystem::Initialize() {
    // On a second call the old track is cleared while its own builder and entity manager still
    // exist, as both are replaced below.
    if (_context.ChunkBuilder)
        CleanUpRoute();
    // With no theme remembered, the next LoadTheme takes its theme as new and makes an adapter for
    // it.
    _themeConfig = {};
    Components::SpawnPoolsDict& pools = PoolManager::Pools();
    _context.ChunkPool = pools.GetOrCreate(ChunkPoolName);
    _context.BlockPool = pools.GetOrCreate("Blocks");
    _context.ChunkBuilder = std::make_unique<ChunkBuilder>(*_context.ChunkPool);
    _context.EntityManager = std::make_unique<EntityManager>(pools.GetOrCreate("Entities"));
    _quickPlayChunk = QuickPlayChunkManager::GetOrCreateInstance();
    _quickPlaySection = QuickPlaySectionConfigManager::GetOrCreateInstance();
    PoolManager::BeginBalancing();
}

// A new run

void RouteGenerationSystem::Prepare(const Ref<RouteConfig>& routeConfig) {
    CleanUpRoute();
    // PlaceAndSpawn compares this number after each wait, so a job of the last run stops there and
    // adds nothing to the new track.
    ++_run;
    _currentStartPos = _startPos;
    _observerPosition = 0.0f;
    _context.RouteConfig = routeConfig;
    _context.ChunkBuilder->Prepare(_origin);
    _scheduler = routeConfig->GetScheduler();

    _seed = routeConfig->Seed();
    // The count starts again with each run, because seed and count together make the source that
    // dresses a chunk.
    _placedChunks = 0;
    _context.Random.SetGenerator(std::make_shared<MTRandomGen>(_seed));

    const Ref<SectionConfig>& quickPlay = _quickPlaySection->QuickPlayAsset();
    Ref<SectionConfig> section;
    SectionConfig::Chunks templates;
    _currentSection = {};  // else the last run's would go on when there is none
    _currentSectionRequestedZ = 0.0f;
    _lastInserted = {};
    if (_scheduler) {
        // Sections may carry state from one run to the next. That is wiped only for a forced seed,
        // which has to give the same track again.
        if (routeConfig->IsSeedForced())
            _scheduler->Reset();
        _scheduler->OnPrepare(_context.Random);
        // Without quick play this takes one section and leaves the others queued. With it the
        // queue is emptied, and the section found here is replaced below.
        do  // what is tried out takes the place of a newcomer's lessons, too
            section = _scheduler->GetNextSection(0, _context.Random, _currentSectionRequestedZ);
        while (quickPlay && _scheduler->HasQueuedSection());
        templates = _scheduler->GetAllChunkTemplates();
    }
    if (quickPlay) {
        section = quickPlay;
        templates = quickPlay->GetChunkTemplates();
    }
    // Process does nothing while the current section is invalid, so such a run gets no track.
    if (!section)
        return;
    _currentSection = section->MakeInstance(_context.Random);
    WorkerQueue::Instance()->Enqueue(Preload(std::move(templates), quickPlay ? 2 : 1));
}

void RouteGenerationSystem::CleanUpRoute() {
    _chunkSpawnQueue.clear();
    _context.ChunkBuilder->CleanAllChunks();
    _context.EntityManager->CleanupAllEntities();
}

// The templates are taken by value, since the coroutine goes on after Prepare has returned. It
// ends only when the pools have finished balancing, and until then it holds up the jobs queued
// behind it.
Engine::Routine RouteGenerationSystem::Preload(SectionConfig::Chunks templates, int amount) {
    for (const auto& chunk : templates)
        if (chunk)
            _context.ChunkPool->GetTemplatePool(chunk->Object()).preloadAmount = amount;
    if (_currentThemeAdapter) {
        _currentThemeAdapter->ResetSpawnStates(_assetSpawnRandom);
        _currentThemeAdapter->SetBlockPreloadAmounts(*_context.BlockPool);
    }
    PoolManager::BeginBalancing();
    co_await Engine::Until([] { return !PoolManager::Working(); });
}

// Each frame

void RouteGenerationSystem::Process(Engine::Vec3 observerPosition) {
    _observerPosition = observerPosition.z;
    _context.ChunkBuilder->CleanupPassedChunks(_observerPosition);
    // The nearest chunk is last, so passed ones gather at the back and the loop can stop at the
    // first one the builder still holds.
    while (!_chunkSpawnQueue.empty() && !_context.ChunkBuilder->Holds(_chunkSpawnQueue.back()))
        _chunkSpawnQueue.pop_back();  // passed before its turn came
    _context.EntityManager->CleanupEntities(_observerPosition);
    if (Engine::Sketch::HasBegun())
        for (const auto& chunk : _context.ChunkBuilder->Chunks())
            chunk->SketchColliders();
    // The world may move only between placing jobs. While one is working the flag stays false, and
    // once it is true no new job starts until the world has moved. With a distance of 50000, an
    // observer at 50010 gets the flag in the first frame without a job.
    _shouldResetWorld = _observerPosition > _worldResetDistance && !IsWorking();
    if (!_currentSection.IsValid() || IsWorking() || _shouldResetWorld)
        return;
    if (ShouldPlaceMoreChunks() || ShouldSpawnMoreChunks())
        _spawnJob = WorkerQueue::Instance()->Enqueue(PlaceAndSpawn(_run));
}

// Looks only at the latest job of PlaceAndSpawn, which counts from the moment it is queued.
// Loading a theme or dressing a chunk does not show here.
bool RouteGenerationSystem::IsWorking() const {
    return _spawnJob && _spawnJob->State != WorkerQueue::Task::TaskState::Done;
}

bool RouteGenerationSystem::ShouldPlaceMoreChunks() const {
    // A section that was inserted moves all behind it, so it is placed whole while that is far away.
    if (_lastInserted && !DidSpawnAllChunks())
        return true;
    // With the observer at 300, chunks are added until the track ends at 2300 or beyond. A queued
    // section overrides that limit: placing goes on until the track has reached the section and
    // the queue is empty.
    return (_scheduler && _scheduler->HasQueuedSection()) ||
           _context.ChunkBuilder->NextAnchorPosition().z < _observerPosition + DefaultPlaceDistance;
}

bool RouteGenerationSystem::ShouldSpawnMoreChunks() const {
    // Looking at the last element is enough, as the queue is sorted. With the observer at 300, a
    // chunk that begins before 2100 is due.
    return !_chunkSpawnQueue.empty() &&
           _chunkSpawnQueue.back()->GetTransform().LocalPosition().z < _observerPosition + DefaultSpawnDistance;
}

// Speaks of placing, in spite of its name: the current section has no chunk left to give, or there
// is no section. Chunks may still wait in the spawn queue.
bool RouteGenerationSystem::DidSpawnAllChunks() const {
    return !_currentSection.IsValid() || !_currentSection.Iterator->HasNextChunk();
}

// Places all that is needed before it spawns anything, with a frame between steps to spread the
// cost. A wait may let Prepare replace the whole run, so the run number is checked after each one,
// before any member is used again.
Engine::Routine RouteGenerationSystem::PlaceAndSpawn(int run) {
    while (ShouldPlaceMoreChunks()) {
        if (!_currentSection.Iterator->HasNextChunk()) {
            // Without a next section the job still goes on to spawn what is placed. The used-up
            // section stays current, so a later job asks again.
            if (!BeginNextSection())
                break;
            co_await NextFrame();
            if (run != _run)
                co_return;
        }
        PlaceNextChunk();
        co_await NextFrame();
        if (run != _run)
            co_return;
    }
    if (_isLoadingWorldTheme) {
        // The theme's job waits behind this one, so this one must end. Another one goes on behind the
        // theme's.
        _spawnJob = WorkerQueue::Instance()->Enqueue(PlaceAndSpawn(run));
        co_return;
    }
    // Spawning waits for the theme because SpawnNearestChunk dresses a chunk with the adapter that
    // is current at that moment.
    while (ShouldSpawnMoreChunks()) {
        SpawnNearestChunk();
        co_await NextFrame();
        if (run != _run)
            co_return;
    }
}

// Clears the marks of an inserted section first, so that the new one goes to the end of the track
// unless the scheduler asks for a place.
bool RouteGenerationSystem::BeginNextSection() {
    Ref<SectionConfig> section;
    _currentSectionRequestedZ = 0.0f;
    _lastInserted = {};
    if (_scheduler) {
        // Measured from the start of the run, which moves back with the world. After one reset by
        // 50000, a track end at 1500 and a start at -50000 give 51500.
        const float distance = _context.ChunkBuilder->NextAnchorPosition().z - _currentStartPos.z;
        section = _scheduler->GetNextSection(static_cast<int>(distance), _context.Random, _currentSectionRequestedZ);
    } else {
        section = _quickPlaySection->QuickPlayAsset();
    }
    if (!section)
        return false;
    _currentSection = section->MakeInstance(_context.Random);
    return true;
}

void RouteGenerationSystem::PlaceNextChunk() {
    const Ref<Chunk>& quickPlay = _quickPlayChunk->QuickPlayAsset();
    // Asked also when another one takes its place, or the section would never end.
    const Ref<Chunk> next = _currentSection.Iterator->GetNextChunkTemplate(_context.Random);
    const bool isLanding = _currentSectionRequestedZ > 0.0f;  // a flight waits for it
    const Ref<Chunk>& original = quickPlay && !isLanding ? quickPlay : next;
    const SectionConfig& section = *_currentSection.Config;
    if (!original) {
        Engine::LogError(Engine::Format("RouteGenerator: Section {0} returned null chunk", section.Name()));
        return;
    }
    // A chunk without length would not move the end of the track, and the placing loop would never
    // get done. The iterator has already moved on, so the next turn tries the next chunk.
    if (!dynamic_cast<const DunrailChunk*>(original.Get()) || original->Info().ExitAnchorOffset.z <= 0) {
        Engine::LogError(Engine::Format("RouteGenerator: {0} of section {1} is no chunk with a length",
                                        original->Name(), section.Name()));
        return;
    }
    const Ref<DunrailChunk> chunk = BeginPlacement(*original);
    if (!chunk)
        return;

    chunk->GetChunkBlockRenderer()->Constraints = ConstraintsOfSection();
    chunk->Theme = _currentThemeAdapter;
    chunk->Prepare(_context.Random, _themeConfig, _currentSection.Config);
    chunk->Random = NextDressingSource();
    // Colliders stay off until SpawnNearestChunk turns them on.
    chunk->DisableColliders();
    // An inserted chunk lands between others, so the one before it has a new follower and is
    // refreshed too.
    if (_lastInserted) {
        if (auto* previous = dynamic_cast<DunrailChunk*>(chunk->Previous.Get()))
            previous->RefreshFinalTrack();
        chunk->RefreshTracks();
    }
    _context.ChunkBuilder->FinishChunkPlacement();

    // An inserted chunk may be nearer than those already waiting, so each goes in by its position
    // and not simply to the front.
    _chunkSpawnQueue.insert(std::upper_bound(_chunkSpawnQueue.begin(), _chunkSpawnQueue.end(), chunk,
                                             [](const auto& a, const auto& b) { return a->CompareTo(*b) < 0; }),
                            chunk);
}

// Chooses among three ways to place. Without a requested distance the chunk goes to the end of the
// track. Otherwise the first chunk of the section is inserted at that distance and the others
// follow behind the last inserted one. Returns null when the result is no DunrailChunk.
Ref<DunrailChunk> RouteGenerationSystem::BeginPlacement(Chunk& chunkTemplate) {
    ChunkBuilder& builder = *_context.ChunkBuilder;
    Ref<Chunk> chunk;
    if (_currentSectionRequestedZ <= 0.0f)
        chunk = builder.BeginChunkPlacement(chunkTemplate);
    else if (_lastInserted)
        chunk = _lastInserted = builder.BeginChunkPlacementBehind(chunkTemplate, _lastInserted);
    else
        chunk = _lastInserted =
            builder.BeginChunkInsertPlacement(chunkTemplate, _currentSectionRequestedZ + _currentStartPos.z);
    return dynamic_cast<DunrailChunk*>(chunk.Get());
}

// The route's constraints win for each side on its own: if it forces only the left one, the right
// one still comes from the section. The section's choice may draw from the track's random source,
// so the moment of this call is part of what a seed means.
ConstraintPair RouteGenerationSystem::ConstraintsOfSection() {
    const ConstraintPair* const chosen = _currentSection.Config->GetConstraints(_context.Random);
    ConstraintPair constraints = chosen ? *chosen : ConstraintPair();
    const ConstraintPair& forced = _context.RouteConfig->Constraints();
    if (forced.Left)
        constraints.Left = forced.Left;
    if (forced.Right)
        constraints.Right = forced.Right;
    return constraints;
}

// When a chunk is dressed depends on frame times, so each has a source of its own.
QarvoRandom RouteGenerationSystem::NextDressingSource() {
    // The count is raised before use, so the first chunk gets 1 and not 0, which would give it the
    // seed of the track itself. The factor is odd and the product wraps at 32 bits, so different
    // counts give different seeds.
    return QarvoRandom(
        std::allocate_shared<MTRandomGen>(Engine::Recycled<MTRandomGen>(), _seed ^ (++_placedChunks * 0x9E3779B9u)));
}

void RouteGenerationSystem::SpawnNearestChunk() {
    const Ref<DunrailChunk> chunk = _chunkSpawnQueue.back();
    _chunkSpawnQueue.pop_back();
    chunk->Spawn();
    chunk->EnableColliders();
    // Position minus start does not change when the world moves, as both go back by the same
    // amount.
    const int distance = Engine::FloorToInt(chunk->GetTransform().Position().z - _currentStartPos.z);
    if (_currentThemeAdapter)
        WorkerQueue::Instance()->Enqueue(
            chunk->GetChunkBlockRenderer()->SpawnBlockAssets(_currentThemeAdapter, _context.BlockPool, distance));
}

// The start moves too, and may become negative, so that distances in the run keep growing across
// resets.
void RouteGenerationSystem::WorldReposition(float amount) {
    _currentStartPos.z -= amount;
    _context.ChunkBuilder->WorldReposition(amount);
}

Engine::Vec3 RouteGenerationSystem::FindReviveSpot(Engine::Vec3 position) const {
    if (const auto chunk = _context.ChunkBuilder->FindNextChunk(position))
        return chunk->GetTransform().Position();
    Engine::LogWarning("Unable to find revive chunk");
    return position + Engine::Vec3{0.0f, 70.0f, 112.5f};
}

// Themes

void RouteGenerationSystem::PrepareTheme(const Ref<ThemeConfig>& themeConfig) {
    if (!themeConfig) {
        Engine::LogError("FATAL: Theme cannot be null. Aborting level preparation");
        return;
    }
    // Set before the job is queued, so that a placing job already under way sees it and makes
    // room.
    _isLoadingWorldTheme = true;
    WorkerQueue::Instance()->Enqueue(LoadTheme(themeConfig));
}

Engine::Routine RouteGenerationSystem::LoadTheme(Ref<ThemeConfig> requested) {
    // Clears the flag however the coroutine ends. If it stayed set, PlaceAndSpawn would queue
    // itself again and again and never spawn.
    struct Done {
        bool& isLoading;
        ~Done() { isLoading = false; }
    } done{_isLoadingWorldTheme};

    // For the theme already in use, only the spawn states and render settings are renewed; models
    // and adapter stay.
    const bool isNew = !Common::AreSame(_themeConfig, requested), leavesAnother = isNew && _themeConfig;
    if (isNew) {
        // Must come before UpdateTheme, since UnloadTheme finds the old models through
        // _themeConfig.
        if (leavesAnother)
            UnloadTheme();
        UpdateTheme(requested);
        _currentThemeAdapter = std::make_shared<RunnerCoreThemeAdapter>(*requested->Theme);
        co_await NextFrame();
    }
    _currentThemeAdapter->ResetSpawnStates(_assetSpawnRandom);
    _themeConfig->ApplyRenderSettings();
    if (leavesAnother) {
        // The frame number is taken when the wait begins: from frame 120 it goes on in 121 at the
        // earliest.
        co_await Engine::Until([left = Engine::Time::Frame()] { return Engine::Time::Frame() > left; });
        Engine::ReturnFreeMemory();  // its models went at the end of that frame
    }
}

/// Its models are gone, and the graphics may forget their shapes: all cities together take too much memory.
static void ForgetMeshes(Theme& theme) {
    for (const Theme::ResolvedEntry& entry : theme.Entries())
        for (const auto& asset : entry.Templates)
            for (const auto& filter : asset->Object().FindAll<Engine::MeshFilter>(Engine::Scope::WholeTree))
                if (const auto mesh = filter->GetMesh()) {
                    mesh->uploaded.reset();
                    mesh->isExpected = false;
                }
}

// Needs a current theme. The pool is wiped before the meshes are forgotten, so that no pooled
// block is left to use them.
void RouteGenerationSystem::UnloadTheme() {
    _context.BlockPool->WipeSpawnPool();
    ForgetMeshes(*_themeConfig->Theme);
    _themeConfig = {};
}

void RouteGenerationSystem::UpdateTheme(const Ref<ThemeConfig>& themeConfig) {
    _themeConfig = themeConfig;
    OnThemeUpdate.Raise(themeConfig);
}

// Lists only what content sets; the state of a run is left out.
void Describe(Engine::TypeBuilder<RouteGenerationSystem>& type) {
    type.Base<Common::DataAssetSystem>()
        .Field<&RouteGenerationSystem::_origin>()
        .Field<&RouteGenerationSystem::_startPos>()
        .Field<&RouteGenerationSystem::_worldResetDistance>();
}
static const Engine::Described<RouteGenerationSystem> route;

}  // namespace QARVO::Dunrail
