/*
 * Fills a chunk with theme models over several frames: blocks first, then boundary streaks, then
 * the chunk's placers, and last the placers inside models already placed. Every model goes through
 * SpawnAsset, which records it in _spawnedAssets so that CleanupBlockAssets can give it back to
 * the pool. The counter _spawning ties the two together: a new spawn or a cleanup raises it, and a
 * running job that finds a number other than its own ends. Initialize has to come first, since the
 * job needs the chunk.
 */
#include "RunnerCore/Track/Dressing/ChunkBlockRenderer.h"

#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Random.h"
#include "Engine/Types.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "RunnerCore/Track/Blocks/Block.h"
#include "RunnerCore/Track/Blocks/BlockAssetType.h"
#include "RunnerCore/Track/Chunks/Chunk.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"
#include "RunnerCore/Track/Dressing/CombinedMeshes.h"

namespace QARVO::Dunrail {

using Engine::NextFrame;
using Engine::Scope;

void ChunkBlockRenderer::Initialize(Chunk& chunk) {
    _chunk = chunk;
    chunk.OnDespawned.Add({this, &ChunkBlockRenderer::CleanupBlockAssets});
}

Engine::Routine ChunkBlockRenderer::SpawnBlockAssets(std::shared_ptr<RunnerCoreThemeAdapter> theme,
                                                     Engine::Ref<Components::SpawnPool> pool, int currentSpawn) {
    // Kept because CleanupBlockAssets must give the assets back to the pool they came from.
    _blockPool = pool;
    return Dress({this, std::move(theme), currentSpawn, ++_spawning, {}});
}

// Static, with the job taken by value, so the routine owns all it needs while it waits, even if
// the renderer is destroyed. After each wait, IsStale must be asked before self or chunk is
// touched again.
Engine::Routine ChunkBlockRenderer::Dress(Job job) {
    if (job.IsStale())
        co_return;
    ChunkBlockRenderer& self = *job.renderer;
    Chunk& chunk = *self._chunk;
    chunk.OnGraphicsSpawnStarted.Raise(chunk);

    for (std::size_t i = 0; i < chunk.Blocks.size(); ++i) {
        self.DressBlock(*chunk.Blocks[i], job);
        co_await NextFrame();
        if (job.IsStale())
            co_return;
    }
    if (chunk.Info().SpawnBoundaryAssets) {
        for (std::size_t i = 0; i < chunk.Info().BoundaryStreaks.size(); ++i) {
            // A copy, because it is used across the waits below, during which the list could
            // change.
            const BoundarySlotStreak streak = chunk.Info().BoundaryStreaks[i];
            // A streak of length 3 has 3 * 4 = 12 cells to fill. An asset 8 cells deep leaves 4,
            // and the next one is sought for those 4.
            int remaining = streak.Length * WorldConstants::ChunkBorderCellDepth;
            while (remaining > 0 && self.DressBoundary(streak, remaining, job)) {
                co_await NextFrame();
                if (job.IsStale())
                    co_return;
            }
        }
    }
    self.DressPlacers(job);
    co_await NextFrame();
    if (job.IsStale())
        co_return;
    // Comes last because DressBoundary has by then collected the placers of its models in
    // job.nested.
    self.DressNestedPlacers(job);
    co_await NextFrame();
    if (!job.IsStale())
        chunk.OnGraphicsSpawned.Raise(chunk);
}

void ChunkBlockRenderer::DressBlock(Block& block, const Job& job) {
    if (!block.UseBlockModel() || !block.Object().IsActiveInTree())
        return;
    const Theme::Assets* const assets = job.theme->RequestAssets(block.AssetType());
    if (!assets || assets->empty())
        return;
    const int count = static_cast<int>(assets->size());
    // A set variant wraps round: 5 with three assets gives 2. An unset one is drawn from the
    // engine's random source, so it doesn't advance the chunk's own.
    const int variant = block.VisualVariant() >= 0 ? block.VisualVariant() % count : Engine::Random::Range(0, count);
    SpawnAsset(*(*assets)[variant], {}, block.GetTransform());
}

// Places the next asset of a streak. False when nothing fits: the rest of it stays bare.
bool ChunkBlockRenderer::DressBoundary(const BoundarySlotStreak& streak, int& remaining, Job& job) {
    QarvoRandom& random = _chunk->Random;
    Vector3i cell = streak.StartOffset;
    // Cells already filled move the start along: length 3 with 4 remaining gives 12 - 4 = 8 cells
    // past the streak's offset.
    cell.z += streak.Length * WorldConstants::ChunkBorderCellDepth - remaining;

    RunnerCoreThemeAdapter::BoundaryAssetResult asset;
    // The streak's own constraint goes before the renderer's for that side. The theme chooses
    // freely, by distance from the start, only when there is neither.
    asset.Slot = streak.Constraint ? streak.Constraint : Constraints.GetConstraint(streak.Side);
    if (!asset.Slot) {
        asset = job.theme->GetBoundaryAsset(streak.Side, remaining, job.currentSpawn + cell.z, random);
    } else if (const auto* assets = job.theme->RequestAssets(asset.Slot); assets && !assets->empty()) {
        asset.Template = random.RandomElement(*assets);
    }
    // A depth of zero would leave remaining unchanged, and the loop in Dress would never end.
    if (!asset.Slot || asset.Slot->CellDepth <= 0) {
        Engine::LogError(
            Engine::Format("Couldn't find a Boundary asset for side {0} and length {1}", streak.Side, remaining));
        return false;
    }

    // A slot without a template leaves its cells bare, yet they still count as filled below.
    if (asset.Template) {
        const Engine::Vec3 position = WorldConstants::WorldFromCellPositionCentered(cell);
        const auto spawned = SpawnAsset(*asset.Template, position, _chunk->GetTransform());
        // Raised even when the pool had nothing to give.
        BoundarySpawned.Raise(asset.Slot, position);
        if (spawned) {
            // Runs before the search, which takes only active placers, so that those the
            // randomizers switch off aren't collected.
            spawned->ApplyRandomizers(random);
            for (const auto& placer : spawned->Object().FindAll<ChunkAssetPlacer>(Scope::ActiveTree))
                job.nested.push_back(placer);
        }
    }
    remaining -= asset.Slot->CellDepth;
    return true;
}

Engine::Ref<ThemedAsset> ChunkBlockRenderer::AssetFor(const ChunkAssetPlacer& placer, const Job& job) {
    return ThemedAssetExtensions::Variant(job.theme->RequestAssets(placer.AssetType()), placer.VisualVariant(),
                                          &_chunk->Random);
}

void ChunkBlockRenderer::DressPlacers(const Job& job) {
    for (const auto& placer : _chunk->AssetPlacers) {
        if (!placer->Object().IsActiveInTree())  // another was drawn by lot
            continue;
        const auto asset = AssetFor(*placer, job);
        if (!asset) {
            FirebaseCrashlyticsWrapper::LogException(
                DunrailException(Engine::Format("asset is null for asset type {0}",
                                                placer->AssetType() ? placer->AssetType()->Name() : std::string())));
            continue;
        }
        SpawnAsset(*asset, {}, placer->GetTransform());
        placer->AlertOnAssetSpawned();
    }
}

void ChunkBlockRenderer::DressNestedPlacers(Job& job) {
    for (std::size_t i = 0; i < job.nested.size(); ++i) {  // they may bring more
        // A copy of the reference, since push_back below may move the vector's memory. The placer
        // may also have gone during the wait before this step.
        const auto placer = job.nested[i];
        if (!placer)
            continue;
        const auto asset = AssetFor(*placer, job);
        const auto spawned = asset ? SpawnAsset(*asset, {}, placer->GetTransform()) : Engine::Ref<ThemedAsset>();
        if (!spawned)
            continue;
        spawned->ApplyRandomizers(_chunk->Random);
        // The model was spawned with the placer's transform as its parent, so the search from
        // there also finds the placer itself. Without the check it would add itself again and
        // again.
        for (const auto& inner : placer->Object().FindAll<ChunkAssetPlacer>(Scope::ActiveTree))
            if (inner != placer)
                job.nested.push_back(inner);
    }
}

Engine::Ref<ThemedAsset> ChunkBlockRenderer::SpawnAsset(ThemedAsset& original, Engine::Vec3 localPosition,
                                                        Engine::Transform& parent) {
    const auto asset = _blockPool->Spawn(original, &parent);
    if (asset) {
        asset->PlaceAssetAtParent(parent, localPosition);
        _spawnedAssets.push_back(asset);
    }
    return asset;
}

void ChunkBlockRenderer::CleanupBlockAssets() {
    // Stops a job that is still waiting: it holds the old number and ends at its next check.
    ++_spawning;
    // Before the models are given back, since this switches their own renderers on again.
    if (_combined)
        _combined->Clear();
    // Taken out of the member first, so that a listener of OnAssetDespawned that spawns something
    // doesn't change the list under this loop.
    auto leaving = std::exchange(_spawnedAssets, {});
    for (const auto& asset : leaving) {
        if (!asset)
            continue;  // the pool of another theme has gone
        asset->OnAssetDespawned.Raise();
        _blockPool->Despawn(asset->Object());
    }
    leaving.clear();
    // Not empty if a listener spawned something meanwhile; moving the old vector in would then
    // lose track of it.
    if (_spawnedAssets.empty())
        _spawnedAssets = std::move(leaving);  // whose memory serves again
}

CombinedMeshes& ChunkBlockRenderer::Combined() {
    if (!_combined) {
        Engine::SceneObject& object = Engine::CreateObject("CombinedMeshes");
        object.GetTransform().SetParent(&GetTransform(), false);
        _combined = object.AddComponent<CombinedMeshes>();
    }
    return *_combined;
}

static void Describe(Engine::TypeBuilder<ChunkBlockRenderer>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<ChunkBlockRenderer> renderer;

}  // namespace QARVO::Dunrail
