#pragma once

#include "Engine/Routine.h"
#include "Presentation/Effects/BackgroundCylinderParticles.h"
#include "UI/Navigation/Slice.h"
#include "UI/Navigation/ViewConfig.h"

namespace Engine {
class Image;
class Sprite;
class Transform;
}  // namespace Engine

namespace QARVO::Dunrail {

enum class StaticBackgroundKind { None, Awards, Lootbox, CharacterEvent, SeasonHuntPrize };

/// What lies behind the other slices of a view: a picture, or the turning cylinder.
struct ModularBackgroundStateInfo final : StateInfo {
    Dunrail::StaticBackgroundKind StaticBackgroundKind = Dunrail::StaticBackgroundKind::None;
    Dunrail::DynamicBackgroundSettings DynamicBackgroundSettings;

    bool IsStaticBackground() const { return StaticBackgroundKind != Dunrail::StaticBackgroundKind::None; }
};

/// Gives a view its background, whoever opens it. Nothing uses it yet.
class ModularBackgroundContext final : public DefaultNavigationContextBase {
public:
    std::shared_ptr<StateInfo> GetStateInfo() override;

private:
    friend void Describe(Engine::TypeBuilder<ModularBackgroundContext>& type);
    StaticBackgroundKind _staticBackgroundType = StaticBackgroundKind::None;
    DynamicBackgroundSettings _dynamicBackgroundSettings;
};

/// Shows a still picture, or a 3D cylinder with particles, behind the other slices of its view. Nothing uses it yet.
class ModularBackgroundSlice final : public Slice {
public:
    void PrepareShow() override;
    void UpdateContext() override;
    void UpdateSlice() override;

private:
    friend void Describe(Engine::TypeBuilder<ModularBackgroundSlice>& type);
    void UpdateBackground();
    Engine::Routine ChangeParticleSpeed(DynamicBackgroundSettings settings);

    // Set in content.
    std::vector<Engine::Ref<Engine::Sprite>> _staticBackgroundTextures;  // by kind
    Engine::Ref<Engine::Image> _staticBackground;
    Engine::Ref<Engine::Transform> _cylinderRoot;
    Engine::Ref<BackgroundCylinderParticles> _cylinderParticles;

    std::shared_ptr<ModularBackgroundStateInfo> _backgroundSettings;  // of the cylinder, while it is shown
};

}  // namespace QARVO::Dunrail
