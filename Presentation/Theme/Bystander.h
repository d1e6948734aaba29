#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

namespace Engine {
class Renderer;
}

namespace QARVO::Dunrail {

class MainCharacterSystem;

/// Somebody beside the track, who shifts his weight and turns to a runner who comes near.
///
/// His model looks back along z. Sits below what the theme places, for that is turned anew each time.
class Bystander final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<Bystander>& type);
    float DegreesToRunner(Engine::Vec3 runner) const;  // by which he would have to turn

    // Set in content.
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    float _notices = 300.0f;  // units ahead of the runner
    float _turns = 0.8f;      // of the way to the runner
    float _sways = 2.0f;      // degrees to each side

    Engine::Ref<Engine::Renderer> _renderer;  // whom nobody sees needn't move
    float _seconds = 0.0f;
    float _turned = 0.0f;  // 0 minds his own business, 1 looks at the runner
};

}  // namespace QARVO::Dunrail
