#include "RunnerCore/Track/Pads/Pads.h"

#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "RunnerCore/Character/Input/QarvoInput.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Triggers/CharacterTrigger.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"

#include <cmath>

namespace QARVO::Dunrail {

using Engine::Vec3;

// JumpPad

void JumpPad::OnCreated() { Object().Find<CharacterTrigger>()->OnCharacterEnter.Add({this, &JumpPad::HandleEnter}); }
void JumpPad::HandleEnter(Engine::Ref<CharacterMotor> motor) {
    if (!motor)
        return;
    const Vec3 position = GetTransform().Position();
    motor->ForceJumpTo(position.z + WorldConstants::HalfCellDepth, position.y, _height, _targetSpeed);
}
void Describe(Engine::TypeBuilder<JumpPad>& type) {
    type.Base<Engine::Component>()
        .Field<&JumpPad::_targetSpeed>()
        .Field<&JumpPad::_endOffsetY>()
        .Field<&JumpPad::_height>();
}
static const Engine::Described<JumpPad> jumpPad;

// SpeedPad

void SpeedPad::OnCreated() { Object().Find<CharacterTrigger>()->OnCharacterEnter.Add({this, &SpeedPad::HandleEnter}); }
void SpeedPad::HandleEnter(Engine::Ref<CharacterMotor> motor) {
    if (motor)
        motor->SetFixedSpeedBoost(_speed, _boostDuration);
}
void Describe(Engine::TypeBuilder<SpeedPad>& type) {
    type.Base<Engine::Component>().Field<&SpeedPad::_speed>().Field<&SpeedPad::_boostDuration>();
}
static const Engine::Described<SpeedPad> speedPad;

// TapLaunchPad

void TapLaunchPad::OnCreated() { _trigger->OnCharacterEnter.Add({this, &TapLaunchPad::HandleEnter}); }
void TapLaunchPad::OnEnabled() {
    if (const auto input = QarvoInput::Instance())
        input->OnSingleTap.Add({this, &TapLaunchPad::HandleTap});
}
void TapLaunchPad::OnDisabled() {
    _motor = {};  // else a tap in a later run would throw him here
    TakeTapsOnly(false);
    if (QarvoInput::IsInstantiated())
        QarvoInput::Instance()->OnSingleTap.Remove({this, &TapLaunchPad::HandleTap});
}

void TapLaunchPad::HandleEnter(Engine::Ref<CharacterMotor> motor) {
    SetEnabled(true);
    _motor = motor;
    _timer = 0.0f;
    motor->Velocity.z = 0.0f;
    motor->SetCanAccelerateForward(false);
    TakeTapsOnly(true);  // who swiped would leave the pad, and a later tap would throw him back
}
void TapLaunchPad::TakeTapsOnly(bool only) {
    if (_takesTapsOnly == only || !QarvoInput::IsInstantiated())
        return;
    _takesTapsOnly = only;
    QarvoInput::Instance()->SetExclusiveInput(only ? std::optional(GestureInputType::SingleTap) : std::nullopt);
}
void TapLaunchPad::OnUpdate() {
    _timer += Engine::Time::Delta();
    constexpr float reach = 20.0f;  // beyond it, a pogo stick has taken him along
    if (_motor &&
        (_motor->IsFlying() || std::abs(_motor->WorldPlacerPosition().z - GetTransform().Position().z) > reach)) {
        _motor->SetCanAccelerateForward(true);  // or he would hear no jump after he has landed
        _motor = {};
    }
    if (!_motor)
        return TakeTapsOnly(false);
    // A bounce that ended here would carry him on, and so would a gesture that he made in the air before.
    _motor->Velocity.z = 0.0f;
    _motor->SetCanAccelerateForward(false);
    if (_motor->IsChangingLane())
        _motor->AbortLaneChange();  // he would wait beside the pad
    if (_timer >= _minDuration)
        return;
    const Vec3 target = GetTransform().Position() + _characterPlacement;
    _motor->Teleport(Engine::Lerp(_motor->WorldPlacerPosition(), target, _timer / _minDuration));
}
void TapLaunchPad::HandleTap() {
    const auto motor = std::exchange(_motor, {});
    if (!motor)
        return;
    TakeTapsOnly(false);
    QarvoInput::Instance()->TakeTap();  // whoever taps twice to fly wishes for no board
    const Vec3 position = GetTransform().Position();
    motor->SetCanAccelerateForward(true);
    motor->MoveToNearestLane();  // he may not have reached the middle yet
    motor->ForceJumpTo(position.z, position.y, _height, _targetSpeed);
}
void Describe(Engine::TypeBuilder<TapLaunchPad>& type) {
    type.Base<Engine::Component>()
        .Field<&TapLaunchPad::_trigger>()
        .Field<&TapLaunchPad::_minDuration>()
        .Field<&TapLaunchPad::_characterPlacement>()
        .Field<&TapLaunchPad::_targetSpeed>()
        .Field<&TapLaunchPad::_endOffsetY>()
        .Field<&TapLaunchPad::_height>();
}
static const Engine::Described<TapLaunchPad> tapLaunchPad;

// TreadmillPad

void TreadmillPad::OnCreated() { _trigger->OnCharacterEnter.Add({this, &TreadmillPad::HandleEnter}); }
void TreadmillPad::HandleEnter() {
    const Vec3 center = _treadmillCenter;
    Engine::LogInfo(Engine::Format("Character entered treadmill. Center ({0}, {1}, {2}), exit speed {3}", center.x,
                                   center.y, center.z, _exitSpeed));
}
void Describe(Engine::TypeBuilder<TreadmillPad>& type) {
    type.Base<Engine::Component>()
        .Field<&TreadmillPad::_trigger>()
        .Field<&TreadmillPad::_exitSpeed>()
        .Field<&TreadmillPad::_treadmillCenter>();
}
static const Engine::Described<TreadmillPad> treadmillPad;

}  // namespace QARVO::Dunrail
