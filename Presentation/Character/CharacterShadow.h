#pragma once

#include "Engine/Component.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

namespace QARVO::Dunrail {

class CharacterEffectsController;

/// Keeps a shadow on the ground below the body, wherever animations move it.
class ShadowEffectController final : public Engine::Component {
public:
    Engine::Ref<Engine::Transform> CharacterCenter;

protected:
    void OnUpdate() override;
};

/// Marks the ground straight below a runner in the air, roofs included, so that the player sees where he
/// lands.
class LandingShadow final : public Engine::Component {
protected:
    void OnLateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<LandingShadow>& type);

    // Set in content.
    Engine::Ref<CharacterMotor> _motor;
    Engine::Ref<Engine::SceneObject> _shadow;
    float _highest = 90.0f;       // units above the ground from which on there is none
    float _sizeAtHighest = 0.4f;  // of its size on the ground
};

/// Lets animations and screens switch the shadow of the character above them.
class CharacterShadowHide final : public Engine::Component {
public:
    void ShowShadow();
    void HideShadow();

private:
    Engine::Ref<CharacterEffectsController> Effects() const;
};

}  // namespace QARVO::Dunrail
