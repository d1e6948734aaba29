#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

namespace QARVO::RunnerCore::Character {

enum class HorizontalImpactType { Unknown = -1, Left = 0, CornerLeft = 1, Frontal = 2, CornerRight = 3, Right = 4 };
enum class VerticalImpactType { Unknown = -1, Head = 0, Center = 1, Legs = 2 };

struct JumpEventData {
    bool IsUserTriggeredJump = false;
};

/// What the runner hit, and with which part of himself.
struct CollisionEventData {
    Engine::Ref<Dunrail::Block> Block;            // may be none
    Engine::Ref<Dunrail::EntityType> EntityType;  // may be none
    HorizontalImpactType HorizontalImpact = HorizontalImpactType::Unknown;
    VerticalImpactType VerticalImpact = VerticalImpactType::Unknown;
};

using JumpEvent = Engine::Event<JumpEventData>;
using CollisionEvent = Engine::Event<CollisionEventData>;

/// Tells everybody what the runner does and what happens to him. Sits beside the motor, which raises these.
class CharacterMotorEvents final : public Engine::Component {
public:
    Engine::Event<> OnLand;  // also in the first frame of a run
    JumpEvent OnJumpStarted;
    Engine::Event<> OnRollStarted;
    Engine::Event<> OnRollFinished;
    Engine::Event<> OnFallStarted;
    Engine::Event<> OnFallFinished;
    Engine::Event<int> OnLaneChangeStarted;  // -1 to the left, 1 to the right
    Engine::Event<> OnLaneChangeFinished;
    Engine::Event<> OnDiveStarted;
    Engine::Event<> OnTeleportingStarted;
    Engine::Event<> OnTeleportingFinished;
    Engine::Event<> OnFlightStarted;
    Engine::Event<> OnFlightFinished;

    CollisionEvent OnLaneChangeFrontalImpact;  // clipped a corner while changing lane
    CollisionEvent OnFrontalImpact;            // every frame while he pushes
    CollisionEvent OnLowerImpact;              // stepped over something low
    CollisionEvent OnUpperImpact;
    CollisionEvent OnSideImpact;  // or the edge of the track: then without block and entity
};

}  // namespace QARVO::RunnerCore::Character

namespace QARVO::Dunrail {
using RunnerCore::Character::HorizontalImpactType;
using RunnerCore::Character::VerticalImpactType;
}  // namespace QARVO::Dunrail
