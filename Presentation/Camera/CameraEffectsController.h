#pragma once

#include "Engine/Component.h"

#include <string>

namespace Engine {
class ParticleSystem;
}
namespace QARVO::Components {
class SpawnPool;
}

namespace QARVO::Dunrail {

class SpeedStripesEffectController;

/// Shows what happens right before the camera: the burst of a revive, and stripes while a power speeds him
/// up.
class CameraEffectsController final : public Engine::Component {
public:
    void PlayReviveEffect();
    void PlaySpeedStripes();  // at most one effect at a time
    void StopSpeedStripes();
    void StopEffect(Engine::Transform& effect);  // back to its pool, as it came

protected:
    void OnReady() override;

private:
    friend void Describe(Engine::TypeBuilder<CameraEffectsController>& type);

    // Set in content.
    std::string _effectsPoolName;
    Engine::Ref<Engine::Transform> _reviveEffectParent;
    Engine::Ref<Engine::Transform> _speedStripesParent;
    Engine::Ref<Engine::ParticleSystem> _reviveEffectTemplate;  // a template
    Engine::Ref<Engine::SceneObject> _speedStripesEffect;       // a template

    Engine::Ref<Engine::ParticleSystem> _reviveEffect;
    Engine::Ref<Components::SpawnPool> _pool;
    Engine::Ref<SpeedStripesEffectController> _speedStripes;
};

}  // namespace QARVO::Dunrail
