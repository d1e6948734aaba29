#include "Presentation/Character/CharacterRotationController.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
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

/// Of the whole turn, there and back. A faster runner turns faster.
float CharacterRotationController::Duration() const {
    return _abilities ? _abilities->LaneChangeDuration() * _abilities->MinSpeed() / _motor->Velocity.z
                      : DefaultLaneChangeDuration;
}

void CharacterRotationController::HandleLaneChange(int laneOffset) {
    if (!_characterRoot)
        if (const auto graphics = Object().Find<CharacterGraphicsController>();
            graphics && graphics->ModelGraphics())
            _characterRoot = graphics->ModelGraphics()->GetTransform();
    const float duration = Duration();
    if (!_characterRoot || !std::isfinite(duration) || duration <= 0.0f)
        return;
    _tweener.Kill();
    _tweener = Engine::TweenLocalRotation(
        *_characterRoot, {0.0f, static_cast<float>(laneOffset) * RotationAngle, 0.0f}, duration / 2.0f,
        {.ease = _ease, .loops = 2, .backAndForth = true, .onDone = [root = _characterRoot] {
             if (root)
                 root->SetRotation({});
         }});
}

void Describe(Engine::TypeBuilder<CharacterRotationController>& type) {
    using C = CharacterRotationController;
    type.Base<Engine::Component>()
        .Field("_motor", &C::_motor)
        .Field("_events", &C::_events)
        .Field("_abilities", &C::_abilities)
        .Field("_ease", &C::_ease)
        .Field("_characterRoot", &C::_characterRoot, Engine::MayBeNone());
}
static const Engine::Described<CharacterRotationController> rotationController;

}  // namespace QARVO::Dunrail
