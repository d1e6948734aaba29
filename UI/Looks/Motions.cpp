/*
 * Turns an object at a steady speed, and passes a changing progress value on to a material when it
 * differs from the last one.
 */
#include "UI/Looks/Motions.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Material.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Ui/Image.h"

namespace QARVO::Dunrail {

// Scaled by the frame's time: at 50 degrees a second, a frame of 0.02 seconds turns it by 1.
void UIRotate::OnUpdate() { GetTransform().RotateLocal(Engine::Forward, _degreesPerSecond * Engine::Time::Delta()); }

void UIShineMaterialModifier::OnCreated() {
    // Both values start equal, so the material hears nothing until the progress changes.
    _prevProgress = _progress;
    if (Image)
        return;
    Image = Object().Find<Engine::Image>();
    if (Image)
        Material = Image->GetMaterial();
}
void UIShineMaterialModifier::OnUpdate() {
    // The exchange stands first so that a change is noted even while there is no material; it
    // isn't sent later.
    if (std::exchange(_prevProgress, _progress) != _progress && Material)
        Material->SetFloat("_MaskProgress", _progress);
}

void Describe(Engine::TypeBuilder<UIRotate>& type) {
    type.Base<Engine::Component>().Field<&UIRotate::_degreesPerSecond>();
}
void Describe(Engine::TypeBuilder<UIShineMaterialModifier>& type) {
    type.Base<Engine::Component>()
        .Field<&UIShineMaterialModifier::Material>(Engine::MayBeNone())
        .Field<&UIShineMaterialModifier::Image>(Engine::MayBeNone())
        .Field<&UIShineMaterialModifier::_progress>();
}
static const Engine::Described<UIRotate> uiRotate;
static const Engine::Described<UIShineMaterialModifier> uiShineMaterialModifier;

}  // namespace QARVO::Dunrail
