/*
 * Swings a transform towards the new lane and back during a lane change. The motor's lane change
 * event starts a turn by storing its two rotations and its duration, and OnUpdate() then advances
 * _turned from 0 to 1. At 1 the component rests until the next event.
 */
#include "Presentation/Character/CharacterRotationController.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Presentation/Character/CharacterGraphics.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "RunnerCore/Character/Abilities/CharacterMotorAbilities.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/CharacterMotorEvents.h"

#include <cmath>

namespace QARVO::Dunrail {

void CharacterRotationController::OnCreated() {
    _events->OnLaneChangeStarted.Add({this, &CharacterRotationController::HandleLaneChange});
}

void CharacterRotationController::HandleLaneChange(int laneOffset) {
    // Looked up at the first lane change if content left it empty, then kept. Until a model is
    // there, lane changes are ignored.
    if (!_characterRoot)
        if (const auto graphics = Object().Find<CharacterGraphicsController>(); graphics && graphics->ModelGraphics())
            _characterRoot = graphics->ModelGraphics()->GetTransform();
    if (!_characterRoot)
        return;
    // Starting from the present rotation avoids a jump when a lane change interrupts a turn. An
    // offset of -1 gives a target of -45 degrees about the y axis.
    _from = _characterRoot->LocalRotation();
    _to = Engine::Quat::FromEuler({0.0f, static_cast<float>(laneOffset) * RotationAngle, 0.0f});
    _duration = _abilities ? _abilities->LaneChangeDuration(_motor->Velocity.z) : DefaultLaneChangeDuration;
    _turned = 0.0f;
}

/// By hand, for a tween would take memory with each lane change.
void CharacterRotationController::OnUpdate() {
    if (_turned >= 1.0f || !_characterRoot)
        return;
    _turned += Engine::Time::Delta() / _duration;
    // The share rises to 1 at half time and falls again: _turned of 0.25 and 0.75 both give 0.5,
    // which OutQuad makes 0.75.
    if (_turned >= 1.0f)
        _characterRoot->SetRotation({});
    else
        _characterRoot->SetLocalRotation(Slerp(_from, _to, Eased(_ease, 1.0f - std::abs(1.0f - 2.0f * _turned))));
}

void Describe(Engine::TypeBuilder<CharacterRotationController>& type) {
    using C = CharacterRotationController;
    type.Base<Engine::Component>()
        .Field<&C::_motor>()
        .Field<&C::_events>()
        .Field<&C::_abilities>()
        .Field<&C::_ease>()
        .Field<&C::_characterRoot>(Engine::MayBeNone());
}
static const Engine::Described<CharacterRotationController> rotationController;

}  // namespace QARVO::Dunrail
