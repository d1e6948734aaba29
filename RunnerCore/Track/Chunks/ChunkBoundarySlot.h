#pragma once

#include "Engine/Ref.h"
#include "Foundation/Math/Vector3i.h"

#include <string>

namespace QARVO::Dunrail {

class BoundarySlotAssetType;

/// A place beside the track, four cells long, that is dressed with a wall, a fence, a house.
class ChunkBoundarySlot {
public:
    enum class SideType { Left = 0, Right = 1 };
    static SideType Opposite(SideType side) { return side == SideType::Left ? SideType::Right : SideType::Left; }

    SideType Side = SideType::Left;
    Vector3i Offset;                                // cells from where the chunk begins
    Engine::Ref<BoundarySlotAssetType> Constraint;  // what must stand here; none: what the route wants

    friend bool operator==(const ChunkBoundarySlot& a, const ChunkBoundarySlot& b);
};

/// Slots of one side that are dressed as one stretch.
struct BoundarySlotStreak {
    ChunkBoundarySlot::SideType Side = ChunkBoundarySlot::SideType::Left;
    Vector3i StartOffset;
    Engine::Ref<BoundarySlotAssetType> Constraint;
    int Length = 0;  // slots

    friend bool operator==(const BoundarySlotStreak& a, const BoundarySlotStreak& b);
};

/// What must stand on the left and on the right of a stretch of track; none: anything.
struct ConstraintPair {
    Engine::Ref<BoundarySlotAssetType> Left;
    Engine::Ref<BoundarySlotAssetType> Right;

    const Engine::Ref<BoundarySlotAssetType>& GetConstraint(ChunkBoundarySlot::SideType side) const {
        return side == ChunkBoundarySlot::SideType::Right ? Right : Left;
    }
    std::string ToString() const;
};

}  // namespace QARVO::Dunrail
