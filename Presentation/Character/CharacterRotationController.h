#pragma once

#include "Engine/Component.h"
#include "Engine/Tween.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

namespace QARVO::Dunrail {

/// Turns the runner towards the lane that he changes to, and back.
class CharacterRotationController final : public Engine::Component {
public:
    static constexpr float DefaultLaneChangeDuration = 0.23f;  // seconds
    static constexpr float RotationAngle = 45.0f;              // degrees

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterRotationController>& type);
    void HandleLaneChange(int laneOffset);

    // Set in content.
    Engine::Ref<CharacterMotor> _motor;
    Engine::Ref<CharacterMotorEvents> _events;
    Engine::Ref<CharacterMotorAbilities> _abilities;
    Engine::Ease _ease = Engine::Ease::OutQuad;
    Engine::Ref<Engine::Transform> _characterRoot;  // what turns; the character's model when empty

    Engine::Quat _from, _to;
    float _duration = 0.0f;  // seconds; there and back
    float _turned = 1.0f;    // of the whole turn: 1 once it is over
};

}  // namespace QARVO::Dunrail
