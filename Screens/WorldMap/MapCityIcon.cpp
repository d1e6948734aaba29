/*
 * Shows a city's picture and plays two effects on it, a wipe and a shine, by moving the mask
 * progress of a material. Both effects use the same image, so putting on the material of one takes
 * off that of the other. The routines are returned to the caller to be run or awaited.
 */
#include "Screens/WorldMap/MapCityIcon.h"

#include "Engine/Rendering/Material.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Sprite.h"
#include "Screens/WorldMap/MapConfig.h"
#include "UI/Looks/ImageLoader.h"

namespace QARVO::Dunrail {

static constexpr const char* MaskProgress = "_MaskProgress";

// Takes the reference to the member itself, so the copy made on first use is kept there for later
// calls.
static void Wear(Engine::Image& image, Engine::Ref<Engine::Material>& own, const Engine::Material& original) {
    if (!own)
        own = Engine::Material::CopyOf(original);
    // SetRevealProgress comes here on each frame of a wipe, so a material already in place isn't
    // set again.
    if (!(image.GetMaterial() == own))
        image.SetMaterial(own);
}

void MapCityIcon::OnRemoved() {
    // The copies made in Wear belong to this icon; the originals don't and are left alone.
    Engine::Destroy(_uiCutoffMaskMaterialInstance);
    Engine::Destroy(_uiShineMaterialInstance);
}

// The id "paris" asks for "icon_city_paris_01".
void MapCityIcon::SetCity(const std::string& id) { _imageLoader->Request("icon_city_" + id + "_01"); }
void MapCityIcon::UnloadCityIcon() { _imageLoader->Clean(); }

void MapCityIcon::StopAt(float revealProgress) {
    // Comes first, or a wipe running on this component would overwrite the progress on its next
    // frame.
    Engine::StopAll(*this);
    SetRevealProgress(revealProgress);
}
void MapCityIcon::SetRevealProgress(float progress) {
    Wear(*_cityIcon, _uiCutoffMaskMaterialInstance, *_uiCutoffMaskMaterial);
    _uiCutoffMaskMaterialInstance->SetFloat(MaskProgress, progress);
}
void MapCityIcon::PrepareShine() {
    Wear(*_cityIcon, _uiShineMaterialInstance, *_uiShineMaterial);
    SetShineProgress(0.0f);
}
// PrepareShine must have run before, as it makes the material used here.
void MapCityIcon::SetShineProgress(float progress) { _uiShineMaterialInstance->SetFloat(MaskProgress, progress); }

Engine::Routine MapCityIcon::DoRevealWipe() {
    // The curve gives its length alone; the wipe itself is even, so a quarter of the time gives
    // 0.25.
    const float duration = _mapConfig->RevealWipeAnimation.Length();
    for (float elapsed = 0.0f; elapsed <= duration; elapsed += Engine::Time::Delta()) {
        SetRevealProgress(elapsed / duration);
        co_await Engine::NextFrame();
    }
}
Engine::Routine MapCityIcon::DoCityIconShineVFX() {
    PrepareShine();
    const Engine::Curve& curve = _mapConfig->ShineAnimation;
    const float duration = curve.Length();
    for (float elapsed = 0.0f; elapsed <= duration; elapsed += Engine::Time::Delta()) {
        // Doubled to cover the shine's range of 0 to 2: a curve value of 0.5 gives 1.
        SetShineProgress(2.0f * curve.Evaluate(elapsed / duration));
        co_await Engine::NextFrame();
    }
}
Engine::Routine MapCityIcon::DoRevealAndShineAnimation() {
    co_await DoRevealWipe();
    co_await DoCityIconShineVFX();
}

void Describe(Engine::TypeBuilder<MapCityIcon>& type) {
    using Self = MapCityIcon;
    type.Base<Engine::Component>()
        .Field<&Self::_cityIcon>()
        .Field<&Self::_mapConfig>()
        .Field<&Self::_uiCutoffMaskMaterial>()
        .Field<&Self::_uiShineMaterial>()
        .Field<&Self::_imageLoader>();
}
static const Engine::Described<MapCityIcon> mapCityIconDescription;

}  // namespace QARVO::Dunrail
