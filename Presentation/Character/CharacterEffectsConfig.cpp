#include "Presentation/Character/CharacterEffectsConfig.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Presentation/Character/CharacterShadow.h"
#include "Presentation/Character/ModelAttachPoints.h"
#include "Presentation/Effects/PowerEffects.h"

namespace QARVO::Dunrail {

void Describe(Engine::TypeBuilder<CharacterEffectsConfig>& type) {
    using C = CharacterEffectsConfig;
    type.Base<Engine::DataObject>()
        .Field("_shadowReferenceCenterPoint", &C::_shadowReferenceCenterPoint)
        .Field("_shadowTemplate", &C::_shadowTemplate)
        .Field("_jetpackCloud", &C::_jetpackCloud)
        .Field("_jetpackPuff", &C::_jetpackPuff)
        .Field("_pogostickCloud", &C::_pogostickCloud)
        .Field("_hoverboardCrashEffect", &C::_hoverboardCrashEffect)
        .Field("_coinPickupFX", &C::_coinPickupFX)
        .Field("_powerupPickupFX", &C::_powerupPickupFX)
        .Field("_dizzyStarsFX", &C::_dizzyStarsFX)
        .Field("_bushLeavesFX", &C::_bushLeavesFX)
        .Field("_rollDirtFX", &C::_rollDirtFX)
        .Field("_grindFX", &C::_grindFX)
        .Field("_mysteryPowerupFX", &C::_mysteryPowerupFX)
        .Field("_scoreBoosterFx", &C::_scoreBoosterFx)
        .Field("_scoreBoosterMaxFx", &C::_scoreBoosterMaxFx)
        .Field("_scoreBoosterFxDelay", &C::_scoreBoosterFxDelay);
}
static const Engine::Described<CharacterEffectsConfig> effectsConfig;

}  // namespace QARVO::Dunrail
