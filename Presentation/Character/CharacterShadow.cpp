#include "Presentation/Character/CharacterShadow.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Presentation/Character/CharacterEffectsController.h"

namespace QARVO::Dunrail {

void ShadowEffectController::OnUpdate() {
    if (!CharacterCenter)
        return;
    const Engine::Vec3 center = CharacterCenter->LocalPosition();
    GetTransform().SetLocalPosition({center.x, 0.0f, center.z});
}

Engine::Ref<CharacterEffectsController> CharacterShadowHide::Effects() const {
    return Object().Find<CharacterEffectsController>(Engine::Scope::SelfAndParents);
}
void CharacterShadowHide::ShowShadow() {
    if (const auto effects = Effects())
        effects->ShowShadow();
}
void CharacterShadowHide::HideShadow() {
    if (const auto effects = Effects())
        effects->HideShadow();
}

static void Describe(Engine::TypeBuilder<ShadowEffectController>& type) { type.Base<Engine::Component>(); }
static void Describe(Engine::TypeBuilder<CharacterShadowHide>& type) {
    type.Base<Engine::Component>()
        .Operation("ShowShadow", &CharacterShadowHide::ShowShadow)
        .Operation("HideShadow", &CharacterShadowHide::HideShadow);
}
static const Engine::Described<ShadowEffectController> shadow;
static const Engine::Described<CharacterShadowHide> shadowHide;

}  // namespace QARVO::Dunrail
