#include "Presentation/Camera/CameraModifiers.h"

#include "Engine/Physics/Collider.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Transform.h"
#include "Engine/Types.h"
#include "Foundation/Physics/Layers.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "RunnerCore/Character/Abilities/CharacterAbility.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/SpecialStates.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"
#include "RunnerCore/Track/Entities/MovingTrain.h"

namespace QARVO::Dunrail {

using Common::Layers;
using Common::RayCastHelper;
using Engine::Vec3;
using RunnerCore::Character::CustomJumpingState;
using RunnerCore::Character::FlyingState;

bool CameraOffsetModifier::Apply(CameraContext& context) {
    context.FocusOffset = {};
    context.Position = OffsetPosition(context);
    return false;
}

bool CameraGroundedModifier::Apply(CameraContext& context) {
    const CharacterMotor& motor = *_mainCharacterSystem->MainCharacter()->Motor();
    if (motor.WorldBodyCenterPosition().y < motor.LastGroundedY())
        return false;
    context.Position.y = motor.LastGroundedY() + Config()->Offset().y;
    return true;
}

template <class Settings>
static auto FindInUse(const Settings& settings) {
    return std::find_if(settings.begin(), settings.end(),
                        [](const auto& each) { return each.Ability && each.Ability->UserCount() > 0; });
}

bool CameraFieldOfViewModifier::Apply(CameraContext& context) {
    const auto used = FindInUse(_abilitySettings);
    float offset = used == _abilitySettings.end() ? 0.0f : static_cast<float>(used->FieldOfViewOffset);
    if (!_speedOffset.Keys().empty())
        offset += _speedOffset.Evaluate(_mainCharacterSystem->MainCharacter()->Motor()->Velocity.z);
    context.FieldOfView =
        Engine::Lerp(context.FieldOfView, Config()->FieldOfView() + offset, Engine::Time::Delta() * _smoothSpeed);
    return true;
}

bool CameraJumpModifier::Apply(CameraContext& context) {
    if (!_mainCharacterSystem)
        _mainCharacterSystem = Common::SystemProvider::Instance().GetSystem<MainCharacterSystem>();
    const CharacterMotor& motor = *_mainCharacterSystem->MainCharacter()->Motor();
    if (motor.JumpCount() != _lastJump) {
        const auto used = FindInUse(_abilitySettings);
        _activeSettings.reset();
        if (!motor.Grounded() && used != _abilitySettings.end())
            _activeSettings = static_cast<std::size_t>(used - _abilitySettings.begin());
        _lastJump = motor.JumpCount();
    }
    const float ground = motor.LastGroundedY();
    const float height = motor.WorldBodyCenterPosition().y - ground;
    const float rise = _activeSettings ? height * _abilitySettings[*_activeSettings].OffsetFactor : height - _roomAbove;
    if (rise <= 0.0f || motor.Grounded())
        return false;
    context.Position =
        ClampPosition(context, {context.Position.x, ground + Config()->Offset().y + rise, context.Position.z});
    return true;
}

bool CameraReactionModifier::Apply(CameraContext& context) {
    const float seconds = Engine::Time::Delta();
    if (seconds <= 0.0f)
        return false;
    const CharacterInfo& runner = *_mainCharacterSystem->MainCharacter();
    FeelLanding(*runner.Motor());
    FeelStumble(runner);
    FeelCrash(*runner.Stumble());
    FeelTrain(*runner.Motor());
    // The exact way of a damped spring: adding it up in steps would fling the camera away in slow frames.
    const Vec3 way = (_pushVelocity + _push * _stiffness) * seconds;
    const float rest = std::exp(-_stiffness * seconds);
    _push = (_push + way) * rest;
    _pushVelocity = (_pushVelocity - way * _stiffness) * rest;
    context.Position += _push;

    constexpr float usualSpeed = 100.0f;  // sideways, in a change of lane
    const float x = context.Anchor->Position().x;
    const float sideways = std::clamp((x - std::exchange(_lastX, x)) / seconds / usualSpeed, -1.0f, 1.0f);
    _currentLean = Engine::Lerp(_currentLean, sideways * _lean, 8.0f * seconds);
    context.Lean += _currentLean;
    return false;
}
void CameraReactionModifier::FeelLanding(const CharacterMotor& motor) {
    if (!motor.Grounded())
        _fallSpeed = std::min(motor.Velocity.y, 0.0f);
    else
        _pushVelocity.y += std::exchange(_fallSpeed, 0.0f) * _landingPush;
}
void CameraReactionModifier::FeelStumble(const CharacterInfo& runner) {
    const bool isStumbling = runner.Stumble()->CurrentState() == CharacterStumble::State::Stumbling;
    const bool hasJustStarted = runner.Motor()->ElapsedRunTime() < 0.1f;  // as if he had stumbled, but nothing hit him
    if (isStumbling && !_wasStumbling && !hasJustStarted)
        _pushVelocity.z += _stumblePush;
    _wasStumbling = isStumbling;
}
void CameraReactionModifier::FeelCrash(const CharacterStumble& stumble) {
    const auto state = stumble.CurrentState();
    const bool hasCrashed = state == CharacterStumble::State::Killed || state == CharacterStumble::State::Reviving;
    if (hasCrashed && !_hadCrashed) {
        _pushVelocity += _crashPush;
        _currentLean += _crashLean;
    }
    _hadCrashed = hasCrashed;
}
void CameraReactionModifier::FeelTrain(const CharacterMotor& motor) {
    float side = 0.0f;
    for (const Vec3 direction : {-Engine::Right, Engine::Right}) {
        constexpr float nextLane = 1.2f * WorldConstants::CellWidth;
        if (RayCastHelper::Raycast(motor.WorldBodyCenterPosition(), direction, nextLane, Layers::Environment.Mask(),
                                   Engine::Triggers::Ignore) &&
            RayCastHelper::LastResult[0].collider->Object().Find<MovingTrain>())
            side = direction.x;
    }
    if (side != 0.0f && !_wasBesideTrain)
        _pushVelocity.x -= side * _trainPush;
    _wasBesideTrain = side != 0.0f;
}

bool CameraFlyModifier::Apply(CameraContext& context) {
    context.Position = OffsetPosition(context);
    context.FocusOffset = {};
    if (const auto* flight = _mainCharacterSystem->MainCharacter()->Motor()->CurrentStateAs<FlyingState>()) {
        const float height = flight->HeightDelta();
        context.Position += {0.0f, _yPositionOffset.Evaluate(height), _zPositionOffset.Evaluate(height)};
        context.FocusOffset.y = _yFocusOffset.Evaluate(height);
    }
    return false;
}

bool CameraPogoModifier::Apply(CameraContext& context) {
    context.Position = OffsetPosition(context);
    context.FocusOffset = {};
    const auto& state = _mainCharacterSystem->MainCharacter()->Motor()->CurrentState();
    if (const auto jump = std::dynamic_pointer_cast<CustomJumpingState>(state); jump && jump != _jumpState) {
        _jumpState = jump;  // each jump is a state of its own
        _originalPosition = context.Position;
    }
    if (!_jumpState)
        return false;
    const float progress = _jumpState->JumpT;
    const float height = Engine::Lerp(_originalPosition.y, context.Position.y, _yPositionOffset.Evaluate(progress));
    context.Position = ClampPosition(context, {context.Position.x, height, context.Position.z});
    context.FocusOffset.y = _yFocusOffset.Evaluate(progress);
    return false;
}

void Describe(Engine::TypeBuilder<CameraOffsetModifier>& type) { type.Base<CameraModifier>(); }
void Describe(Engine::TypeBuilder<CameraGroundedModifier>& type) {
    type.Base<CameraModifier>().Field<&CameraGroundedModifier::_mainCharacterSystem>();
}
void Describe(Engine::TypeBuilder<CameraFieldOfViewModifier::AbilityWrapper>& type) {
    using Wrapper = CameraFieldOfViewModifier::AbilityWrapper;
    type.Field<&Wrapper::Ability>().Field<&Wrapper::FieldOfViewOffset>();
}
void Describe(Engine::TypeBuilder<CameraFieldOfViewModifier>& type) {
    type.Base<CameraModifier>()
        .Field<&CameraFieldOfViewModifier::_mainCharacterSystem>()
        .Field<&CameraFieldOfViewModifier::_smoothSpeed>()
        .Field<&CameraFieldOfViewModifier::_speedOffset>()
        .Field<&CameraFieldOfViewModifier::_abilitySettings>();
}
void Describe(Engine::TypeBuilder<CameraJumpModifier::AbilityWrapper>& type) {
    using Wrapper = CameraJumpModifier::AbilityWrapper;
    type.Field<&Wrapper::Ability>().Field<&Wrapper::OffsetFactor>();
}
void Describe(Engine::TypeBuilder<CameraJumpModifier>& type) {
    type.Base<CameraModifier>()
        .Field<&CameraJumpModifier::_mainCharacterSystem>()
        .Field<&CameraJumpModifier::_abilitySettings>()
        .Field<&CameraJumpModifier::_roomAbove>();
}
void Describe(Engine::TypeBuilder<CameraReactionModifier>& type) {
    type.Base<CameraModifier>()
        .Field<&CameraReactionModifier::_mainCharacterSystem>()
        .Field<&CameraReactionModifier::_lean>()
        .Field<&CameraReactionModifier::_landingPush>()
        .Field<&CameraReactionModifier::_stumblePush>()
        .Field<&CameraReactionModifier::_crashPush>()
        .Field<&CameraReactionModifier::_crashLean>()
        .Field<&CameraReactionModifier::_trainPush>()
        .Field<&CameraReactionModifier::_stiffness>();
}
void Describe(Engine::TypeBuilder<CameraFlyModifier>& type) {
    type.Base<CameraModifier>()
        .Field<&CameraFlyModifier::_mainCharacterSystem>()
        .Field<&CameraFlyModifier::_yPositionOffset>()
        .Field<&CameraFlyModifier::_zPositionOffset>()
        .Field<&CameraFlyModifier::_yFocusOffset>();
}
void Describe(Engine::TypeBuilder<CameraPogoModifier>& type) {
    type.Base<CameraModifier>()
        .Field<&CameraPogoModifier::_mainCharacterSystem>()
        .Field<&CameraPogoModifier::_yPositionOffset>()
        .Field<&CameraPogoModifier::_yFocusOffset>();
}
static const Engine::Described<CameraOffsetModifier> offset;
static const Engine::Described<CameraGroundedModifier> grounded;
static const Engine::Described<CameraFieldOfViewModifier::AbilityWrapper> viewSetting;
static const Engine::Described<CameraFieldOfViewModifier> fieldOfView;
static const Engine::Described<CameraJumpModifier::AbilityWrapper> jumpSetting;
static const Engine::Described<CameraJumpModifier> jump;
static const Engine::Described<CameraReactionModifier> reaction;
static const Engine::Described<CameraFlyModifier> fly;
static const Engine::Described<CameraPogoModifier> pogo;

}  // namespace QARVO::Dunrail
