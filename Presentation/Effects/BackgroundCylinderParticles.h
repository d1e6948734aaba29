#pragma once

#include "Engine/Component.h"
#include "Engine/Curve.h"
#include "Foundation/Variables/Variables.h"

#include <vector>

namespace Engine {
class ParticleSystem;
}

namespace QARVO::Dunrail {

/// The backdrop of a ModularBackgroundSlice: copies of one particle system on a circle.
class BackgroundCylinderParticles final : public Engine::Component {
public:
    void ShowParticles();  // another set at each call
    void HideParticles();  // with all else below its object
    void SetSimulationSpeed(float speed);

private:
    friend void Describe(Engine::TypeBuilder<BackgroundCylinderParticles>& type);

    // Set in content.
    Engine::Ref<Engine::ParticleSystem> _particleSystemTemplate;  // a template
    float _cylinderRadius = 1.0f;
    int _particleClones = 1;

    std::vector<Engine::Ref<Engine::ParticleSystem>> _currentParticleSystems;
};

/// How that backdrop behaves behind one screen.
struct DynamicBackgroundSettings {
    bool ShowParticles = false;
    Common::Vector3Reference CylinderRotation;  // degrees
    bool ApplyRotationSpeed = false;
    Common::Vector3Reference CylinderRotationSpeed;  // degrees a second
    bool ChangeParticleSpeed = false;
    float ParticleSpeedChangeTime = 0.0f;  // seconds
    Engine::Curve ParticleSpeedChangeCurve;
};
void Describe(Engine::TypeBuilder<DynamicBackgroundSettings>& type);

}  // namespace QARVO::Dunrail
