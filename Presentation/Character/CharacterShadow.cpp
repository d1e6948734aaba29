/*
 * Places shadows below a character and lets them be switched. ShadowEffectController follows the
 * character's centre along the floor, while LandingShadow casts a ray down during a jump and marks
 * where it meets the ground. CharacterShadowHide only passes show and hide on to the
 * CharacterEffectsController at or above its object.
 */
#include "Presentation/Character/CharacterShadow.h"

#include "Engine/Physics/Queries.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Physics/Layers.h"
#include "Presentation/Character/CharacterEffectsController.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"

namespace QARVO::Dunrail {

void ShadowEffectController::OnUpdate() {
    if (!CharacterCenter)
        return;
    const Engine::Vec3 center = CharacterCenter->LocalPosition();
    // Copies local coordinates with the height set to 0, so both transforms need the same parent
    // space to line up.
    GetTransform().SetLocalPosition({center.x, 0.0f, center.z});
}

void LandingShadow::OnLateUpdate() {
    using Common::Layers;
    Engine::RayHit ground;
    const int mask = Layers::Environment.Mask() | Layers::Ground.Mask() | Layers::UpperFloor.Mask();
    // The order matters: ground is filled only by a hit, so its point may be read only after the
    // ray cast. With this object at height 3, ground at 2.4 shows the shadow and ground at 2.6
    // does not.
    const bool isShown =
        !_motor->Grounded() &&
        Engine::RayCast(_motor->WorldBodyCenterPosition(), -Engine::Up, _highest, mask, Engine::Triggers::Ignore,
                        {&ground, 1}) > 0 &&
        ground.point.y < GetTransform().Position().y - 0.5f;  // at home he stands, though no motor has felt the ground
    _shadow->SetActive(isShown);
    if (!isShown)
        return;
    Engine::Transform& place = _shadow->GetTransform();
    place.SetPosition(ground.point);
    // The ray is no longer than _highest, so the ratio stays within 1. With _highest 10 and
    // _sizeAtHighest 0.4, a distance of 5 gives a scale of 0.7.
    place.SetLocalScale(Engine::One * Engine::Lerp(1.0f, _sizeAtHighest, ground.distance / _highest));
}

Engine::Ref<CharacterEffectsController> CharacterShadowHide::Effects() const {
    // Searched anew with each call; if none is found, both operations do nothing.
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
void Describe(Engine::TypeBuilder<LandingShadow>& type) {
    type.Base<Engine::Component>()
        .Field<&LandingShadow::_motor>()
        .Field<&LandingShadow::_shadow>()
        .Field<&LandingShadow::_highest>()
        .Field<&LandingShadow::_sizeAtHighest>();
}
static void Describe(Engine::TypeBuilder<CharacterShadowHide>& type) {
    type.Base<Engine::Component>()
        .Operation("ShowShadow", &CharacterShadowHide::ShowShadow)
        .Operation("HideShadow", &CharacterShadowHide::HideShadow);
}
static const Engine::Described<ShadowEffectController> shadow;
static const Engine::Described<LandingShadow> landingShadow;
static const Engine::Described<CharacterShadowHide> shadowHide;

}  // namespace QARVO::Dunrail
