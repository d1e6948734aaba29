/*
 * Counts who uses an ability and defines, by kind, the values that it may change. A concrete
 * ability can derive from ACharacterAbility and from several of the interfaces below.
 * CharacterMotorAbilities listens to UserCountChanged, finds the interfaces by dynamic_cast and
 * reads the toggles afresh at each question, so a value written while the ability is in use counts
 * from the next question on.
 */
#pragma once

#include "Engine/DataObject.h"
#include "Engine/Event.h"
#include "Foundation/Variables/ToggleValue.h"

#include <vector>

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::RunnerCore::Character {

/// Changes how the runner moves for as long as somebody uses it.
class ACharacterAbility : public Engine::DataObject {
public:
    int UserCount() const { return static_cast<int>(_users.size()); }
    Engine::Signal<int> UserCountChanged;
    void RegisterUser(const Engine::EngineObject& user);
    void UnregisterUser(const Engine::EngineObject& user);

private:
    std::vector<Engine::ObjectHandle> _users;  // each once
};

// What abilities can change. A value that is off changes nothing; those who hold the ability may write it.

struct IMovementAbility {
    virtual ~IMovementAbility() = default;
    virtual Common::ToggleFloat& MinSpeed() = 0;
    virtual Common::ToggleFloat& MaxSpeed() = 0;
    virtual Common::ToggleFloat& Gravity() = 0;
    // Multipliers that are on are added up, not multiplied with each other: 1.5 and 2 give 3.5.
    virtual Common::ToggleFloat& GravityMutiplier() = 0;
};
struct IJumpAbility {
    virtual ~IJumpAbility() = default;
    virtual Common::ToggleInt& JumpLimit() = 0;
    virtual Common::ToggleFloat& JumpHeight() = 0;
    virtual Common::ToggleFloat& JumpHeightMultiplier() = 0;
    virtual Common::ToggleFloat& AirJumpHeight() = 0;
    virtual Common::ToggleAnimationCurve& JumpCurveOverride() = 0;
};
struct ILaneChangeAbility {
    virtual ~ILaneChangeAbility() = default;
    virtual Common::ToggleFloat& LaneChangeDuration() = 0;
};
struct ICollisionAbility {
    virtual ~ICollisionAbility() = default;
    virtual Common::ToggleFloat& ColliderHeight() = 0;
    virtual Common::ToggleFloat& ColliderHeightMultiplier() = 0;
    // On with false is a veto: it outweighs other abilities that are on with true.
    virtual Common::ToggleBool& NoLowerCollision() = 0;
    virtual Common::ToggleBool& NoCornerCollision() = 0;
};
struct IRollAbility {
    virtual ~IRollAbility() = default;
    virtual Common::ToggleFloat& DiveSpeed() = 0;
};

}  // namespace QARVO::RunnerCore::Character
