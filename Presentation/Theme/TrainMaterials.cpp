/*
 * Gives each train its own copies of the materials its renderers wear, so that displacing it or
 * blinking its lamps leaves other trains alone. TrainMaterialHelper makes the copies when ready
 * and again after each change of quality, and files them under the id of their source.
 * MovingTrainBlinker asks its parent's helper for the copy of the theme's lamp material and
 * switches that.
 */
#include "Presentation/Theme/TrainMaterials.h"

#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Renderer.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/DeviceRating/DeviceQualityFeatureController.h"
#include "Presentation/Theme/ShaderConstants.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "Presentation/Theme/ThemeSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"

namespace QARVO::Dunrail {

using Engine::Material;
using Engine::Ref;

void TrainMaterialHelper::OnReady() {
    CacheMaterials();
    _qualityRefresh = Common::DeviceRating::DeviceQualityFeatureController::OnRefreshState().Subscribe(
        {this, &TrainMaterialHelper::CacheMaterials});
}
// The helper owns the copies but not their sources, so only the copies are destroyed.
void TrainMaterialHelper::OnRemoved() {
    for (const Copy& copy : _materials)
        Engine::Destroy(copy.copy);
}

/// A change of quality may have given the renderers other materials, or none: then they still wear our
/// copies.
void TrainMaterialHelper::CacheMaterials() {
    // The list is emptied first, else CopyFor would hand out the old copies that are destroyed
    // below.
    const std::vector<Copy> old = std::exchange(_materials, {});
    for (const auto& renderer : Object().FindAll<Engine::Renderer>(Engine::Scope::ActiveTree)) {
        auto worn = renderer->SharedMaterials();
        for (Ref<Material>& material : worn) {
            // Leads a worn copy back to its source. If copy 12 of material 7 were copied itself,
            // the new one would be filed under 12, and GetCachedMaterial(7) would find none.
            const auto known =
                std::find_if(old.begin(), old.end(), [&](const Copy& copy) { return copy.copy == material; });
            // Empty slots stay empty, so the others keep their places.
            if (material)
                material = CopyFor(known != old.end() && known->source ? known->source : material);
        }
        renderer->SetMaterials(worn);
    }
    // Only now, when the renderers found above wear the new copies.
    for (const Copy& copy : old)
        Engine::Destroy(copy.copy);
}
// Renderers with the same source share one copy, so each material is copied once for a train.
Ref<Material> TrainMaterialHelper::CopyFor(const Ref<Material>& source) {
    if (const Ref<Material> known = GetCachedMaterial(source->InstanceId()))
        return known;
    Material& copy = Material::CopyOf(*source);
    copy.SetName("[CACHED]" + source->Name());
    return _materials.emplace_back(Copy{source->InstanceId(), source, copy}).copy;
}

Ref<Material> TrainMaterialHelper::GetCachedMaterial(int id) const {
    for (const Copy& copy : _materials)
        if (copy.sourceId == id)
            return copy.copy;
    return {};
}
// New copies start from their source's values, so after a change of quality the position has to be
// set again.
void TrainMaterialHelper::Displace(float position) {
    for (const Copy& copy : _materials)
        copy.copy->SetFloat(ShaderConstants::_Displacement, position);
}

// Looks until it finds the lamps, then remembers them. A failure is not remembered, so a theme
// that loads later still counts.
Ref<Material> MovingTrainBlinker::CachedMaterial() {
    if (_cachedMaterial)
        return _cachedMaterial;
    const Engine::Transform* train = GetTransform().Parent();
    const auto helper =
        train ? train->Object().Find<TrainMaterialHelper>(Engine::Scope::ActiveTree) : Ref<TrainMaterialHelper>();
    if (!helper || !_themeSystem->Theme() || !_themeSystem->Theme()->Lights)
        return {};
    // Asks by the id of the theme's own material, the key under which CopyFor filed the copy.
    _cachedMaterial = helper->GetCachedMaterial(_themeSystem->Theme()->Lights->InstanceId());
    if (_cachedMaterial)
        _color = _cachedMaterial->MainColor();
    return _cachedMaterial;
}
void MovingTrainBlinker::OnCharacterEnter(Ref<CharacterMotor> /*motor*/) {
    // Else two tweens would switch the same lamps when the runner enters again during a blink.
    _tweener.Kill();
    // A whole number makes the lamps jump between 0 and 1 instead of fading. A Duration of 0.5
    // with 4 Loops blinks for 2 seconds.
    _tweener = Engine::TweenValue<int>(
        *this, [] { return 0; }, [this](int on) { Switch(on); }, 1, _config->Duration,
        {.curve = _config->Animation, .loops = _config->Loops});
}
// Changes the alpha alone and keeps the colour found at first. A train without lamps is left as it
// is.
void MovingTrainBlinker::Switch(int on) {
    if (const Ref<Material> lamps = CachedMaterial())
        lamps->SetMainColor({_color.r, _color.g, _color.b, static_cast<float>(on)});
}

void Describe(Engine::TypeBuilder<TrainMaterialHelper>& type) { type.Base<Engine::Component>(); }
void Describe(Engine::TypeBuilder<MovingTrainBlinkerConfig>& type) {
    type.Base<Engine::DataObject>()
        .Field<&MovingTrainBlinkerConfig::Animation>()
        .Field<&MovingTrainBlinkerConfig::Duration>()
        .Field<&MovingTrainBlinkerConfig::Loops>();
}
// Content reaches OnCharacterEnter by the name given here, so the two have to agree.
void Describe(Engine::TypeBuilder<MovingTrainBlinker>& type) {
    type.Base<Engine::Component>()
        .Field<&MovingTrainBlinker::_themeSystem>()
        .Field<&MovingTrainBlinker::_config>()
        .Operation("OnCharacterEnter", &MovingTrainBlinker::OnCharacterEnter);
}
static const Engine::Described<TrainMaterialHelper> trainMaterialHelper;
static const Engine::Described<MovingTrainBlinkerConfig> blinkerConfig;
static const Engine::Described<MovingTrainBlinker> blinker;

}  // namespace QARVO::Dunrail
