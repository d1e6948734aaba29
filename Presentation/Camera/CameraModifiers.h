#pragma once

#include "Engine/Curve.h"
#include "Presentation/Camera/CameraConfig.h"

namespace QARVO::RunnerCore::Character {
class ACharacterAbility;
class CustomJumpingState;
}  // namespace QARVO::RunnerCore::Character

namespace QARVO::Dunrail {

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

/// Looks wider while abilities make the runner fast.
class CameraFieldOfViewModifier final : public CameraModifier {
public:
    struct AbilityWrapper {
        Engine::Ref<ACharacterAbility> Ability;
        int FieldOfViewOffset = 0;  // degrees
    };
    bool Apply(CameraContext& context) override;

private:
    friend void Describe(Engine::TypeBuilder<CameraFieldOfViewModifier>& type);
    float _smoothSpeed = 0.5f;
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
    std::optional<std::size_t> _activeSettings;  // place in the list
    int _lastJump = 0;
};
void Describe(Engine::TypeBuilder<CameraJumpModifier::AbilityWrapper>& type);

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
    std::shared_ptr<RunnerCore::Character::CustomJumpingState>
        _jumpState;  // the last one, also after its end
    Engine::Vec3 _originalPosition;
};

}  // namespace QARVO::Dunrail
