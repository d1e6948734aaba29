#include "Presentation/Camera/CameraEffectsController.h"

#include "Components/Pools/PoolManager.h"
#include "Engine/Rendering/ParticleSystem.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Presentation/Effects/PowerEffects.h"

namespace QARVO::Dunrail {

void CameraEffectsController::OnReady() { _pool = Components::PoolManager::Pools().GetOrCreate(_effectsPoolName); }

void CameraEffectsController::PlayReviveEffect() {
    if (!_reviveEffect)
        _reviveEffect = Engine::Copy(*_reviveEffectTemplate, _reviveEffectParent.Get());
    _reviveEffect->Play();
}

void CameraEffectsController::PlaySpeedStripes() {
    if (_speedStripes)
        return;
    const auto stripes = _pool->Spawn(*_speedStripesEffect);
    if (!stripes)
        return;
    stripes->GetTransform().SetParent(_speedStripesParent.Get(), false);
    _speedStripes = stripes->Find<SpeedStripesEffectController>();
    _speedStripes->Activate(true);
}
void CameraEffectsController::StopSpeedStripes() {
    if (!_speedStripes)
        return;
    _speedStripes->Activate(false);
    StopEffect(_speedStripes->GetTransform());
    _speedStripes = {};
}
void CameraEffectsController::StopEffect(Engine::Transform& effect) {
    _pool->Despawn(effect.Object());
    effect.SetLocalPosition({});
    effect.SetLocalRotation({});
    effect.SetLocalScale(Engine::One);
}

void Describe(Engine::TypeBuilder<CameraEffectsController>& type) {
    type.Base<Engine::Component>()
        .Field<&CameraEffectsController::_effectsPoolName>()
        .Field<&CameraEffectsController::_reviveEffectParent>()
        .Field<&CameraEffectsController::_speedStripesParent>()
        .Field<&CameraEffectsController::_reviveEffectTemplate>()
        .Field<&CameraEffectsController::_speedStripesEffect>()
        .Operation("PlaySpeedStripes", &CameraEffectsController::PlaySpeedStripes)
        .Operation("StopSpeedStripes", &CameraEffectsController::StopSpeedStripes);
}
static const Engine::Described<CameraEffectsController> cameraEffectsController;

}  // namespace QARVO::Dunrail
