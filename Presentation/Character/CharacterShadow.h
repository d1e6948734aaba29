#pragma once

#include "Engine/Component.h"

namespace QARVO::Dunrail {

class CharacterEffectsController;

/// Keeps a shadow on the ground below the body, wherever animations move it.
class ShadowEffectController final : public Engine::Component {
public:
    Engine::Ref<Engine::Transform> CharacterCenter;

protected:
    void OnUpdate() override;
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
