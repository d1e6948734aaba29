/*
 * Turns a figure towards the runner and sways it, while it is visible and he is within range.
 * Enabling resets the turn and picks a starting phase from the instance id; updates within range
 * then advance both and write the local rotation anew.
 */
#include "Presentation/Theme/Bystander.h"

#include "Engine/Rendering/Renderer.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"

namespace QARVO::Dunrail {

using Engine::Vec3;

void Bystander::OnCreated() { _renderer = Object().Find<Engine::Renderer>(); }
void Bystander::OnEnabled() {
    _seconds = 0.1f * (Object().InstanceId() % 64);  // no two sway alike
    _turned = 0.0f;
    GetTransform().SetLocalRotation({});
}

void Bystander::OnUpdate() {
    const auto runner = _mainCharacterSystem->MainCharacter();
    if (!runner || (_renderer && !_renderer->IsVisible()))
        return;
    const Vec3 place = runner->Motor()->WorldBodyCenterPosition();
    constexpr float outOfPicture = -60.0f;  // the camera follows that far behind the runner, at most
    const float ahead = GetTransform().Position().z - place.z;
    if (ahead > _notices || ahead < outOfPicture)
        return;

    constexpr float secondsToTurn = 0.7f, secondsASway = 2.6f;
    // Wraps at one full period of the sine, so the sway doesn't jump.
    _seconds = std::fmod(_seconds + Engine::Time::Delta(), secondsASway);
    _turned = std::min(1.0f, _turned + Engine::Time::Delta() / secondsToTurn);
    // Eases in and out: 0.25 gives 0.16, 0.5 gives 0.5.
    const float soft = _turned * _turned * (3.0f - 2.0f * _turned);
    GetTransform().SetLocalEulerAngles(
        {0.0f, soft * _turns * DegreesToRunner(place), _sways * std::sin(2.0f * Engine::Pi * _seconds / secondsASway)});
}

float Bystander::DegreesToRunner(Vec3 runner) const {
    // Measured in the parent's space, since his own rotation is what this sets. The model looks
    // along -z, hence the signs: a runner at local (0, 0, -10) gives 0 degrees, at (-10, 0, 0) 90,
    // of which 0.8 makes 72.
    const Engine::Transform* const spot = GetTransform().Parent();
    const Vec3 way = spot ? spot->ToLocal(runner) : runner;
    return std::atan2(-way.x, -way.z) * Engine::ToDegrees;
}

void Describe(Engine::TypeBuilder<Bystander>& type) {
    type.Base<Engine::Component>()
        .Field<&Bystander::_mainCharacterSystem>()
        .Field<&Bystander::_notices>()
        .Field<&Bystander::_turns>()
        .Field<&Bystander::_sways>();
}
static const Engine::Described<Bystander> bystander;

}  // namespace QARVO::Dunrail
