#pragma once

#include "Engine/Math.h"
#include "Engine/Ref.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

namespace Engine {
class Collider;
}

namespace QARVO::RunnerCore::Character {

/// Which part of an obstacle's front was touched.
enum class FrontalImpactOffset { Middle = 0, LeftCorner = 1, RightCorner = 2 };
/// Which part of an obstacle's length was touched: its near end, or its far one.
enum class SideImpactDepth { Middle = 0, FrontCorner = 1, BackCorner = 2 };

/// What the runner touched in one move. Of several contacts the last one counts.
struct ImpactFrameState {
    Engine::Vec3 ImpactVelocity;  // the motor's, of that move

    bool Frontal = false;  // at body height
    Engine::Ref<Dunrail::Block> FrontalBlock;
    Engine::Ref<Dunrail::IEntityProvider> FrontalEntity;
    Engine::Ref<Dunrail::EntityType> FrontalEntityType;
    FrontalImpactOffset FrontalOffset = FrontalImpactOffset::Middle;

    bool LowerFrontal = false;             // low enough to step onto
    float LowerFrontalTargetRootY = 0.0f;  // the top of that obstacle
    Engine::Ref<Dunrail::EntityType> LowerFrontalEntityType;

    bool UpperFrontal = false;  // at the head

    bool LowerSide = false;  // the side of a ramp, low enough to step onto
    bool Left = false;       // touched on the runner's left
    bool Right = false;
    float SideImpactY = 0.0f;  // highest contact of the sides that he steps onto
    Engine::Ref<Dunrail::Block> SideBlock;
    Engine::Ref<Dunrail::IEntityProvider> SideEntity;
    Engine::Ref<Dunrail::EntityType> SideEntityType;
    SideImpactDepth SideDepth = SideImpactDepth::Middle;

    bool Bottom = false;  // under the feet
    Engine::Ref<Dunrail::Block> BottomBlock;
    Engine::Ref<Dunrail::EntityType> BottomEntityType;

    // Few obstacles are entities. Without one their collider tells whether it is the same thing again.
    Engine::Ref<Engine::Collider> FrontalCollider;
    Engine::Ref<Engine::Collider> SideCollider;

    bool Side() const { return Left || Right; }
};

}  // namespace QARVO::RunnerCore::Character
