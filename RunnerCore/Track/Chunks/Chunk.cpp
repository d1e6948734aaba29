/*
 * Runs the life of one piece of track. Creation collects the blocks, randomizers and colliders
 * below the object once, and the later steps walk those lists: preparing stores the random source
 * and lets the randomizers draw from it, spawning shows the object and spawns its blocks,
 * despawning hides it and moves it away. Those three steps end by raising an event. The sides are
 * held as slots and as streaks of slots, which are joined here when content has none.
 */
#include "RunnerCore/Track/Chunks/Chunk.h"

#include "Engine/Physics/Collider.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Sketch.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "RunnerCore/Track/Blocks/Block.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"
#include "RunnerCore/Track/Dressing/BoundarySlotAssetType.h"
#include "RunnerCore/Track/Dressing/ChunkAssetPlacer.h"
#include "RunnerCore/Track/Dressing/ChunkBlockRenderer.h"
#include "RunnerCore/Track/Randomizers/ChunkRandomizer.h"

namespace QARVO::Dunrail {

using Engine::Scope;

void Chunk::OnCreated() {
    if (_chunkBlockRenderer)
        _chunkBlockRenderer->Initialize(*this);
    Blocks = Object().FindAll<Block>(Scope::WholeTree);
    for (const auto& block : Blocks)
        block->Initialize(*this);
    // Only the way along z counts, so an exit that is shifted sideways or upwards does not make
    // the chunk longer.
    Depth = static_cast<float>(_info.ExitAnchorOffset.z) * WorldConstants::CellDepth;
    if (_info.BoundaryStreaks.empty() && !_info.BoundarySlots.empty()) {
        Engine::LogWarning("The boundary slot streaks for " + Name() + " is empty. Computing them at runtime !!");
        ComputeBoundaryStreaks();
    }
    Randomizers = Object().FindAll<ChunkRandomizer>(Scope::WholeTree);
    AssetPlacers = Object().FindAll<ChunkAssetPlacer>(Scope::WholeTree);
    for (const auto& randomizer : Randomizers)
        randomizer->Initialize();
    Colliders = Object().FindAll<Engine::Collider>(Scope::WholeTree);  // also those that the blocks have made
}

Engine::Vec3 Chunk::ExitAnchorWorldPosition() const {
    // Takes the local position for the world's, which holds while the chunk has no parent;
    // ChunkBuilder detaches each copy it spawns.
    return GetTransform().LocalPosition() + WorldConstants::WorldFromCellPosition(_info.ExitAnchorOffset);
}

void Chunk::SetNext(const Engine::Ref<Chunk>& next) {
    _next = next;
    NextChunkAssigned.Raise();
}

void Chunk::Prepare(const QarvoRandom& random) {
    Random = random;  // the same source, not another like it
    for (const auto& randomizer : Randomizers)
        randomizer->ApplyRandomizer(Random);
    OnPrepared.Raise(*this);
}

void Chunk::Spawn() {
    if (!std::exchange(_hasWalls, true))  // a copy that is used again keeps them
        for (const ChunkBoundarySlot& slot : _info.BoundarySlots)
            Block::MakeInvisibleBoundaryCollider(*this, slot.Offset, WorldConstants::ChunkBorderCellDepth, slot.Side);
    Object().SetActive(true);
    for (const auto& block : Blocks)
        block->Spawn();
    OnSpawned.Raise(*this);
}

void Chunk::Despawn() {
    Object().SetActive(false);
    // Only a place to wait: ChunkBuilder gives the copy a new position when it is used again.
    GetTransform().SetLocalPosition({0.0f, -1000.0f, 0.0f});
    OnDespawned.Raise(*this);
}

void Chunk::DisableColliders() {
    for (const auto& collider : Colliders)
        collider->SetEnabled(false);
}
void Chunk::EnableColliders() {
    for (const auto& collider : Colliders)
        if (collider->Object().IsActiveInTree())
            collider->SetEnabled(true);
}
void Chunk::ToggleColliders() {
    // Flips each collider by its own state, so a mix of enabled and disabled ones stays a mix.
    // Hidden ones flip too.
    for (const auto& collider : Colliders)
        collider->SetEnabled(!collider->IsEnabled());
}

void Chunk::SketchColliders() const {
    constexpr Engine::Color solid{0.2f, 1.0f, 0.3f}, trigger{1.0f, 0.9f, 0.0f};
    for (const auto& collider : Colliders)
        if (collider->IsEnabled() && collider->Object().IsActiveInTree())
            Engine::Sketch::Box(collider->GetBounds(), collider->IsTrigger() ? trigger : solid);
}

// A slot at x = 3 on the left becomes one at x = -3 on the right, and a second call undoes the
// first. The streaks hold offsets and sides of their own, so they must be turned along with the
// slots.
void Chunk::MirrorCallback() {
    _info.ExitAnchorOffset.x = -_info.ExitAnchorOffset.x;
    for (ChunkBoundarySlot& slot : _info.BoundarySlots) {
        slot.Offset.x = -slot.Offset.x;
        slot.Side = ChunkBoundarySlot::Opposite(slot.Side);
    }
    for (BoundarySlotStreak& streak : _info.BoundaryStreaks) {
        streak.StartOffset.x = -streak.StartOffset.x;
        streak.Side = ChunkBoundarySlot::Opposite(streak.Side);
    }
}

void Chunk::ComputeBoundaryStreaks() {
    _info.BoundaryStreaks.clear();
    ComputeBoundaryStreaks(ChunkBoundarySlot::SideType::Left);
    ComputeBoundaryStreaks(ChunkBoundarySlot::SideType::Right);
}

// A slot that must hold something longer than itself takes over those that follow.
void Chunk::ComputeBoundaryStreaks(ChunkBoundarySlot::SideType side) {
    // Points into the slot list, which works because that list neither grows nor shrinks here.
    std::vector<ChunkBoundarySlot*> streak;
    // Records the open streak under the offset and constraint of its first slot. Does nothing when
    // none is open, so it can also be called for a side without slots.
    const auto close = [&] {
        if (!streak.empty())
            _info.BoundaryStreaks.push_back(
                {side, streak.front()->Offset, streak.front()->Constraint, static_cast<int>(streak.size())});
        streak.clear();
    };
    for (ChunkBoundarySlot& slot : _info.BoundarySlots) {
        if (slot.Side != side)
            continue;
        if (!streak.empty() && streak.back()->Constraint) {
            const ChunkBoundarySlot& last = *streak.back();
            // The number of slots the constraint covers, rounded down. If a slot is 4 cells deep,
            // 12 cells want 3 slots, while 3 cells want 0, which ends the work on this side.
            const int wanted = last.Constraint->CellDepth / WorldConstants::ChunkBorderCellDepth;
            if (wanted == 0) {
                Engine::LogError(
                    Engine::Format("The constraint '{0}' has an incompatible cell depth", last.Constraint->Name()));
                return;
            }
            // With 3 slots wanted, the second and third take over the constraint and the x and y
            // of the one before, even if they had their own. The fourth finds the streak full and
            // begins a new one. When the slots run out earlier, the streak is recorded with fewer.
            if (std::ssize(streak) < wanted) {
                slot.Constraint = last.Constraint;
                slot.Offset = {last.Offset.x, last.Offset.y, slot.Offset.z};
            } else {
                close();
            }
        } else if (!streak.empty()) {
            const Vector3i before = streak.back()->Offset;
            // Slots without a constraint stay together while x and y stay the same. A shift, or a
            // slot with a constraint, begins a new streak.
            if (slot.Constraint || slot.Offset.x != before.x || slot.Offset.y != before.y)
                close();
        }
        streak.push_back(&slot);
    }
    close();
}

static void Describe(Engine::TypeBuilder<Chunk::ChunkInfo>& type) {
    type.Field<&Chunk::ChunkInfo::ExitAnchorOffset>()
        .Field<&Chunk::ChunkInfo::SpawnBoundaryAssets>()
        .Field<&Chunk::ChunkInfo::BoundarySlots>()
        .Field<&Chunk::ChunkInfo::BoundaryStreaks>();
}
static const Engine::Described<Chunk::ChunkInfo> info;

// The collected lists are left out, as OnCreated fills them anew.
void Describe(Engine::TypeBuilder<Chunk>& type) {
    type.Base<Engine::Component>()
        .Field<&Chunk::OnPrepared>()
        .Field<&Chunk::OnSpawned>()
        .Field<&Chunk::OnDespawned>()
        .Field<&Chunk::OnLogicSpawned>()
        .Field<&Chunk::OnGraphicsSpawned>()
        .Field<&Chunk::OnGraphicsSpawnStarted>()
        .Field<&Chunk::_info>()
        .Field<&Chunk::_chunkBlockRenderer>();
}
static const Engine::Described<Chunk> chunk;

}  // namespace QARVO::Dunrail
