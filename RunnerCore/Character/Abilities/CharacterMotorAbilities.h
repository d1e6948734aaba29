#pragma once

#include "Engine/Component.h"
#include "Engine/Curve.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

#include <vector>

namespace QARVO::RunnerCore::Character {

class ACharacterAbility;
class CollisionAbility;
class RollAbility;
struct ICollisionAbility;
struct IJumpAbility;
struct ILaneChangeAbility;
struct IMovementAbility;
struct IRollAbility;

/// Answers how the runner moves at this moment: the motor's config, changed by all abilities in use.
class CharacterMotorAbilities final : public Engine::Component {
public:
    /// Once for each ability. Afterwards it counts while it has users.
    void AddAbility(const Engine::Ref<ACharacterAbility>& ability, bool process);
    void ProcessAbilities(const Engine::Ref<CharacterMotorConfig>& config);

    const Engine::Ref<CollisionAbility>& ShrinkAbility() const { return _shrinkAbility; }
    const Engine::Ref<RollAbility>& FastDiveAbility() const { return _fastDiveAbility; }

    float MinSpeed() const;
    float MaxSpeed() const;
    float Gravity() const;
    float JumpHeight() const;
    float AirJumpHeight() const;
    int JumpLimit() const;
    const Engine::Curve* JumpCurveOverride() const;  // may be none
    float LaneChangeDuration() const;
    float LaneChangeDuration(float speed) const;  // the faster he runs, the shorter
    float ColliderHeight() const;
    bool NoLowerCollision() const;
    bool NoCornerCollision() const;
    float DiveSpeed() const;
    float RollDuration() const;

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterMotorAbilities>& type);
    void HandleUserCount(int count);
    float JumpHeightMultiplier() const;

    // Set in content.
    Engine::Ref<CollisionAbility> _shrinkAbility;  // held by the motor while he rolls
    Engine::Ref<RollAbility> _fastDiveAbility;     // held by the motor from a flight to the next landing

    std::vector<Engine::Ref<ACharacterAbility>> _abilities;
    Engine::Ref<CharacterMotorConfig> _config;

    // In use, by kind. Data objects live as long as the process.
    std::vector<IMovementAbility*> _movementAbilities;
    std::vector<IJumpAbility*> _jumpAbilities;
    std::vector<ILaneChangeAbility*> _laneChangeAbilities;
    std::vector<ICollisionAbility*> _collisionAbilities;
    std::vector<IRollAbility*> _rollAbilities;
};

}  // namespace QARVO::RunnerCore::Character
