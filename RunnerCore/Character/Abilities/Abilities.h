/*
 * Holds the settings that a character ability can bring, one class for each kind, as toggles: a
 * flag with a value. The defaults all have the flag off. Accessors hand out references to the
 * stored toggles, so whoever writes through one changes the ability itself, for all its users.
 * Only MovementAbility keeps a second copy, of its speeds as they were when it was enabled.
 */
#pragma once

#include "RunnerCore/Character/Abilities/CharacterAbility.h"

namespace QARVO::RunnerCore::Character {

// The abilities that content makes, one kind each. Units as in the motor's config.

class MovementAbility final : public ACharacterAbility, public IMovementAbility {
public:
    Common::ToggleFloat& MinSpeed() override { return _minSpeed; }
    Common::ToggleFloat& MaxSpeed() override { return _maxSpeed; }
    Common::ToggleFloat& Gravity() override { return _gravity; }
    Common::ToggleFloat& GravityMutiplier() override { return _gravityMultiplier; }

    // What content gave: those who use the ability change its speeds for a while.
    float DesignedMinSpeed() const { return _designedMinSpeed; }
    float DesignedMaxSpeed() const { return _designedMaxSpeed; }

protected:
    // Has to run before a user changes the speeds, or the changed ones would pass for the designed
    // ones. It copies Value whatever the flag says: a speed that content left alone gives -100.
    void OnEnabled() override {
        _designedMinSpeed = _minSpeed.Value;
        _designedMaxSpeed = _maxSpeed.Value;
    }

private:
    friend void Describe(Engine::TypeBuilder<MovementAbility>& type);
    Common::ToggleFloat _minSpeed{{false, -100.0f}};
    Common::ToggleFloat _maxSpeed{{false, -100.0f}};
    Common::ToggleFloat _gravity{{false, -100.0f}};
    // A factor of 1 leaves what it multiplies as it is.
    Common::ToggleFloat _gravityMultiplier{{false, 1.0f}};

    // Both stay 0 until OnEnabled has run.
    float _designedMinSpeed = 0.0f;
    float _designedMaxSpeed = 0.0f;
};

class JumpAbility final : public ACharacterAbility, public IJumpAbility {
public:
    Common::ToggleInt& JumpLimit() override { return _jumpLimit; }
    Common::ToggleFloat& JumpHeight() override { return _jumpHeight; }
    Common::ToggleFloat& JumpHeightMultiplier() override { return _jumpHeightMultiplier; }
    Common::ToggleFloat& AirJumpHeight() override { return _airJumpHeight; }
    Common::ToggleAnimationCurve& JumpCurveOverride() override { return _jumpCurveOverride; }

private:
    friend void Describe(Engine::TypeBuilder<JumpAbility>& type);
    Common::ToggleInt _jumpLimit{{false, 1}};
    Common::ToggleFloat _jumpHeight{{false, 3.0f}};
    Common::ToggleFloat _jumpHeightMultiplier{{false, 1.0f}};
    // Starts at 3, like _jumpHeight, but is a setting of its own: changing one doesn't move the
    // other.
    Common::ToggleFloat _airJumpHeight{{false, 3.0f}};
    Common::ToggleAnimationCurve _jumpCurveOverride{{false, Engine::Curve::Linear()}};
};

class LaneChangeAbility final : public ACharacterAbility, public ILaneChangeAbility {
public:
    Common::ToggleFloat& LaneChangeDuration() override { return _laneChangingDuration; }

private:
    friend void Describe(Engine::TypeBuilder<LaneChangeAbility>& type);
    Common::ToggleFloat _laneChangingDuration{{false, 0.5f}};
};

class CollisionAbility final : public ACharacterAbility, public ICollisionAbility {
public:
    Common::ToggleFloat& ColliderHeight() override { return _colliderHeight; }
    Common::ToggleFloat& ColliderHeightMultiplier() override { return _colliderHeightMultiplier; }
    Common::ToggleBool& NoLowerCollision() override { return _noLowerCollision; }
    Common::ToggleBool& NoCornerCollision() override { return _noCornerCollision; }

private:
    friend void Describe(Engine::TypeBuilder<CollisionAbility>& type);
    Common::ToggleFloat _colliderHeight{{false, 2.0f}};
    Common::ToggleFloat _colliderHeightMultiplier{{false, 1.0f}};
    // Two values, not one: the first is the flag, the second the setting, so switching the flag on
    // alone still says false.
    Common::ToggleBool _noLowerCollision{{false, false}};
    Common::ToggleBool _noCornerCollision{{false, false}};
};

class RollAbility final : public ACharacterAbility, public IRollAbility {
public:
    Common::ToggleFloat& DiveSpeed() override { return _diveSpeed; }

private:
    friend void Describe(Engine::TypeBuilder<RollAbility>& type);
    // Negative by default; DiveSpeed hands it out with no check of range or sign.
    Common::ToggleFloat _diveSpeed{{false, -90.0f}};
};

}  // namespace QARVO::RunnerCore::Character
