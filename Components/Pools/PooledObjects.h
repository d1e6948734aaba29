#pragma once

#include "Engine/Component.h"

#include <string>

namespace QARVO::Components {

/// Gives an object that stands in a scene from the start to a pool. Nothing uses it yet.
class PreRuntimePoolItem final : public Engine::Component {
public:
    // Set in content.
    std::string poolName;
    std::string templateName;  // as a copy of which it counts
    bool despawnOnStart = true;
    bool doNotReparent = false;

protected:
    void OnReady() override;
};

/// Gives a particle effect back to its pool when it has ended. Nothing uses it yet: effects have a SelfDestructEffect.
class ParticleSystemRecycler final : public Engine::Component {
protected:
    void OnParticlesStopped() override;
};

}  // namespace QARVO::Components
