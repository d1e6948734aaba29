#pragma once

#include "Engine/DataObject.h"
#include "Engine/Event.h"
#include "RunnerCore/Character/Motor/CharacterMotorEvents.h"

#include <string>

namespace QARVO::Dunrail {

/// How a death looks: what the runner and those who chase him do.
class DeathAnimationSet final : public Engine::DataObject {
public:
    const std::string& Trigger() const { return _trigger; }  // of the chaser's animator
    float CatchupTime() const { return _catchupTime; }       // seconds in which he closes in

private:
    friend void Describe(Engine::TypeBuilder<DeathAnimationSet>& type);

    // Set in content.
    std::string _trigger;
    float _catchupTime = 0.15f;
};

enum class DeathCauseType { Unknown = 0, Wall = 1, Entity = 2, Boundary = 3 };

/// What made the runner stumble or killed him.
struct DeathCause {
    DeathCauseType Type = DeathCauseType::Unknown;
    HorizontalImpactType HorizontalImpact = HorizontalImpactType::Unknown;
    VerticalImpactType VerticalImpact = VerticalImpactType::Unknown;
    Engine::Ref<Dunrail::EntityType> EntityType;    // may be none
    Engine::Ref<Dunrail::Block> Block;              // may be none
    bool WasStumbling = false;                      // already, when it happened
    Engine::Ref<DeathAnimationSet> DeathAnimation;  // chosen for a death

    static DeathCause FromCollisionEventData(const CollisionEventData& data);
    /// Such a hit throws him at the camera. One at his legs kills like any other.
    bool IsRunOverBy(const Engine::Ref<Dunrail::EntityType>& train) const;
    std::string ToString() const;
};
using DeathCauseEvent = Engine::Event<DeathCause>;

}  // namespace QARVO::Dunrail
