/*
 * Surrounds an object with copies of a particle system and registers the settings for such a
 * backdrop. ShowParticles makes the copies as children and remembers them, SetSimulationSpeed
 * reaches those remembered, and HideParticles forgets and destroys them.
 */
#include "Presentation/Effects/BackgroundCylinderParticles.h"

#include "Engine/Rendering/ParticleSystem.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

void BackgroundCylinderParticles::ShowParticles() {
    for (int i = 0; i < _particleClones; ++i) {
        // Four clones stand at 0, 90, 180 and 270 degrees. With none the loop body doesn't run, so
        // nothing is divided by zero.
        const float angle = 2.0f * Engine::Pi / static_cast<float>(_particleClones) * static_cast<float>(i);
        Engine::ParticleSystem& copy = Engine::Copy(*_particleSystemTemplate, &GetTransform());
        // The offset is added in world space, so the circle lies in the world's XY plane however
        // the object is turned at this moment.
        copy.GetTransform().SetPosition(GetTransform().Position() +
                                        Engine::Vec3{std::cos(angle), std::sin(angle), 0.0f} * _cylinderRadius);
        _currentParticleSystems.push_back(copy);
    }
}
void BackgroundCylinderParticles::HideParticles() {
    // Goes first, so that the list holds no destroyed copies.
    _currentParticleSystems.clear();
    // Backwards, so that a child that leaves at once doesn't shift those still to come.
    for (int i = GetTransform().ChildCount(); i-- > 0;)
        Engine::Destroy(GetTransform().Child(i).Object());
}
void BackgroundCylinderParticles::SetSimulationSpeed(float speed) {
    // Reaches just the copies that exist now; a set shown later needs its own call.
    for (const auto& particles : _currentParticleSystems)
        particles->SetSimulationSpeed(speed);
}

void Describe(Engine::TypeBuilder<BackgroundCylinderParticles>& type) {
    type.Base<Engine::Component>()
        .Field<&BackgroundCylinderParticles::_particleSystemTemplate>()
        .Field<&BackgroundCylinderParticles::_cylinderRadius>()
        .Field<&BackgroundCylinderParticles::_particleClones>();
}
void Describe(Engine::TypeBuilder<DynamicBackgroundSettings>& type) {
    using Settings = DynamicBackgroundSettings;
    type.Field<&Settings::ShowParticles>()
        .Field<&Settings::CylinderRotation>()
        .Field<&Settings::ApplyRotationSpeed>()
        .Field<&Settings::CylinderRotationSpeed>()
        .Field<&Settings::ChangeParticleSpeed>()
        .Field<&Settings::ParticleSpeedChangeTime>()
        .Field<&Settings::ParticleSpeedChangeCurve>();
}
static const Engine::Described<BackgroundCylinderParticles> backgroundCylinderParticles;
static const Engine::Described<DynamicBackgroundSettings> dynamicBackgroundSettings;

}  // namespace QARVO::Dunrail
