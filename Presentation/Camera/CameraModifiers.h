#pragma once

#include "Engine/Curve.h"
#include "Presentation/Camera/CameraConfig.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

namespace QARVO::RunnerCore::Character {
class ACharacterAbility;
class CustomJumpingState;
}  // namespace QARVO::RunnerCore::Character

namespace QARVO::Dunrail {

class CharacterInfo;
class CharacterStumble;
class MainCharacterSystem;
using RunnerCore::Character::ACharacterAbility;

/// Stands where the config says.
class CameraOffsetModifier final : public CameraModifier {
public:
    bool Apply(CameraContext& context) override;
};

/// Holds the height of the last ground while the runner is above it.
class CameraGroundedModifier final : public CameraModifier {
public:
    bool Apply(CameraContext& context) override;

private:
    friend void Describe(Engine::TypeBuilder<CameraGroundedModifier>& type);
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
};

/// Looks wider the faster the runner is, and more so while abilities make him fast.
class CameraFieldOfViewModifier final : public CameraModifier {
public:
    struct AbilityWrapper {
        Engine::Ref<ACharacterAbility> Ability;
        int FieldOfViewOffset = 0;  // degrees
    };
    bool Apply(CameraContext& context) override;

private:
    friend void Describe(Engine::TypeBuilder<CameraFieldOfViewModifier>& type);
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    float _smoothSpeed = 0.5f;
    Engine::Curve _speedOffset;                    // degrees, over his speed
    std::vector<AbilityWrapper> _abilitySettings;  // the first that is in use counts
};
void Describe(Engine::TypeBuilder<CameraFieldOfViewModifier::AbilityWrapper>& type);

/// Rises a part of the way with jumps that go high. Each jump is judged once, at its start.
class CameraJumpModifier final : public CameraModifier {
public:
    struct AbilityWrapper {
        Engine::Ref<ACharacterAbility> Ability;
        float OffsetFactor = 0.0f;  // how much of the runner's height the camera makes good
    };
    bool Apply(CameraContext& context) override;

private:
    friend void Describe(Engine::TypeBuilder<CameraJumpModifier>& type);
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    std::vector<AbilityWrapper> _abilitySettings;
    float _roomAbove = 18.0f;  // units above the ground where he is well in the picture, however he came there
    std::optional<std::size_t> _activeSettings;  // place in the list
    int _lastJump = 0;
};
void Describe(Engine::TypeBuilder<CameraJumpModifier::AbilityWrapper>& type);

/// Goes along with what the runner feels: leans into a change of lane, gives way when he lands hard, and
/// comes closer for a moment when he stumbles. A crash shakes it. Oncoming trains that just miss him push it aside.
///
/// Stands behind the modifiers that say where the camera is.
class CameraReactionModifier final : public CameraModifier {
public:
    bool Apply(CameraContext& context) override;

private:
    friend void Describe(Engine::TypeBuilder<CameraReactionModifier>& type);
    void FeelLanding(const CharacterMotor& motor);
    void FeelStumble(const CharacterInfo& runner);
    void FeelCrash(const CharacterStumble& stumble);
    void FeelTrain(const CharacterMotor& motor);

    // Set in content.
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    float _lean = 1.5f;                             // degrees, at the highest speed sideways
    float _landingPush = 0.7f;                      // downwards, as a part of the speed at which he lands
    float _stumblePush = 110.0f;                    // forwards, units per second
    Engine::Vec3 _crashPush{0.0f, 90.0f, -280.0f};  // up and back, also when a board saves him
    float _crashLean = 5.0f;                        // degrees
    float _trainPush = 90.0f;                       // away from an oncoming train
    float _stiffness = 14.0f;                       // of the spring that brings it back; per second

    float _currentLean = 0.0f;
    float _lastX = 0.0f;
    float _fallSpeed = 0.0f;  // until he lands
    bool _wasStumbling = false;
    bool _hadCrashed = false;
    bool _wasBesideTrain = false;
    Engine::Vec3 _push;  // away from the usual place
    Engine::Vec3 _pushVelocity;
};

/// Follows a flight by its height.
class CameraFlyModifier final : public CameraModifier {
public:
    bool Apply(CameraContext& context) override;

private:
    friend void Describe(Engine::TypeBuilder<CameraFlyModifier>& type);
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Curve _yPositionOffset;  // over the part of the way up
    Engine::Curve _zPositionOffset;
    Engine::Curve _yFocusOffset;
};

/// Follows jumps along a curve, such as the pogo stick's, by their progress.
class CameraPogoModifier final : public CameraModifier {
public:
    bool Apply(CameraContext& context) override;

private:
    friend void Describe(Engine::TypeBuilder<CameraPogoModifier>& type);
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Curve _yPositionOffset;  // 0 the height at the jump's start, 1 that of the runner now
    Engine::Curve _yFocusOffset;
    /// The last one, also after its end.
    std::shared_ptr<RunnerCore::Character::CustomJumpingState> _jumpState;
    Engine::Vec3 _originalPosition;
};

}  // namespace QARVO::Dunrail
