/*
 * Compares boundary slots and streaks by their values, writes a constraint pair as text, and
 * describes the fields of all three types to the engine.
 */
#include "RunnerCore/Track/Chunks/ChunkBoundarySlot.h"

#include "Engine/Types.h"
#include "RunnerCore/Track/Dressing/BoundarySlotAssetType.h"

namespace QARVO::Dunrail {

using Common::AreSame;

bool operator==(const ChunkBoundarySlot& a, const ChunkBoundarySlot& b) {
    return a.Side == b.Side && a.Offset == b.Offset && AreSame(a.Constraint, b.Constraint);
}
// The length counts too, so two streaks that begin alike but cover 2 and 3 slots differ.
bool operator==(const BoundarySlotStreak& a, const BoundarySlotStreak& b) {
    return a.Side == b.Side && a.StartOffset == b.StartOffset && a.Length == b.Length &&
           AreSame(a.Constraint, b.Constraint);
}

std::string ConstraintPair::ToString() const {
    // A side without a constraint gives an empty name, so a pair with only Fence on the left reads
    // "ConstraintPair: L: Fence - R: ".
    const auto name = [](const auto& kind) { return kind ? kind->Name() : std::string(); };
    return "ConstraintPair: L: " + name(Left) + " - R: " + name(Right);
}

static void Describe(Engine::TypeBuilder<ChunkBoundarySlot>& type) {
    type.Field<&ChunkBoundarySlot::Side>().Field<&ChunkBoundarySlot::Offset>().Field<&ChunkBoundarySlot::Constraint>();
}
static const Engine::Described<ChunkBoundarySlot> slot;

static void Describe(Engine::TypeBuilder<BoundarySlotStreak>& type) {
    type.Field<&BoundarySlotStreak::Side>()
        .Field<&BoundarySlotStreak::StartOffset>()
        .Field<&BoundarySlotStreak::Constraint>()
        .Field<&BoundarySlotStreak::Length>();
}
static const Engine::Described<BoundarySlotStreak> streak;

static void Describe(Engine::TypeBuilder<ConstraintPair>& type) {
    type.Field<&ConstraintPair::Left>().Field<&ConstraintPair::Right>();
}
static const Engine::Described<ConstraintPair> pair;

}  // namespace QARVO::Dunrail
