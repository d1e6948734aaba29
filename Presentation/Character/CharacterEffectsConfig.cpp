/*
 * Describes the settings for a character's effects to the engine, from shadow and jetpack to
 * pickups and score boosters. It has no behaviour of its own and only ties members of the config
 * to the type description.
 */
#include "Presentation/Character/CharacterEffectsConfig.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Presentation/Character/CharacterShadow.h"
#include "Presentation/Character/ModelAttachPoints.h"
#include "Presentation/Effects/PowerEffects.h"

namespace QARVO::Dunrail {

void Describe(Engine::TypeBuilder<CharacterEffectsConfig>& type) {
    using C = CharacterEffectsConfig;
    // A setting added to the class needs its own entry in this chain, or the description will not
    // include it.
    type.Base<Engine::DataObject>()
        .Field<&C::_shadowReferenceCenterPoint>()
        .Field<&C::_shadowTemplate>()
        .Field<&C::_jetpackCloud>()
        .Field<&C::_jetpackPuff>()
        .Field<&C::_pogostickCloud>()
        .Field<&C::_hoverboardCrashEffect>()
        .Field<&C::_coinPickupFX>()
        .Field<&C::_powerupPickupFX>()
        .Field<&C::_dizzyStarsFX>()
        .Field<&C::_bushLeavesFX>()
        .Field<&C::_rollDirtFX>()
        .Field<&C::_grindFX>()
        .Field<&C::_mysteryPowerupFX>()
        .Field<&C::_scoreBoosterFx>()
        .Field<&C::_scoreBoosterMaxFx>()
        .Field<&C::_scoreBoosterFxDelay>();
}
static const Engine::Described<CharacterEffectsConfig> effectsConfig;

}  // namespace QARVO::Dunrail
