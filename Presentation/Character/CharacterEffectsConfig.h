/*
 * Holds references, set in content, from which CharacterEffectsController makes its copies, and
 * hands them out through read-only accessors. Nothing is spawned or played here: the controller
 * picks a template, then takes a copy from a pool or makes one of its own. Some templates are
 * plain scene objects, others are named by a component.
 */
#pragma once

#include "Engine/DataObject.h"

namespace Engine {
class SceneObject;
}

namespace QARVO::Dunrail {

class JetpackEffectsController;
class ModelAttachPointType;
class PogostickEffectsController;
class RollDirtEffectController;
class ShadowEffectController;

/// The templates of all effects that belong to a character. Set in content.
class CharacterEffectsConfig final : public Engine::DataObject {
public:
    using Template = Engine::Ref<Engine::SceneObject>;

    // Resolved through the character's attach points each time a shadow is shown, and given to the
    // shadow as its centre.
    const Engine::Ref<ModelAttachPointType>& ShadowReferenceCenterPoint() const { return _shadowReferenceCenterPoint; }
    const Engine::Ref<ShadowEffectController>& ShadowTemplate() const { return _shadowTemplate; }
    // Typed by its component, so the pool's copy can be attached and boosted without a search.
    const Engine::Ref<JetpackEffectsController>& JetpackCloud() const { return _jetpackCloud; }
    const Template& JetpackPuff() const { return _jetpackPuff; }
    const Engine::Ref<PogostickEffectsController>& PogostickCloud() const { return _pogostickCloud; }
    const Template& HoverboardCrashEffect() const { return _hoverboardCrashEffect; }
    const Template& CoinPickupFX() const { return _coinPickupFX; }
    const Template& PowerupPickupFX() const { return _powerupPickupFX; }
    const Template& DizzyStarsFX() const { return _dizzyStarsFX; }
    const Template& BushLeavesFX() const { return _bushLeavesFX; }
    // Copied once per controller, then switched on and off, while the clouds go back to their
    // pool.
    const Engine::Ref<RollDirtEffectController>& RollDirtFX() const { return _rollDirtFX; }
    const Template& GrindFX() const { return _grindFX; }
    const Template& MysteryPowerupFX() const { return _mysteryPowerupFX; }
    const Template& ScoreBoosterFx() const { return _scoreBoosterFx; }
    const Template& ScoreBoosterMaxFx() const { return _scoreBoosterMaxFx; }
    // Multiplied by a ring's index: with 0.1, three rings start after 0, 0.1 and 0.2 seconds.
    float ScoreBoosterFxDelay() const { return _scoreBoosterFxDelay; }

private:
    friend void Describe(Engine::TypeBuilder<CharacterEffectsConfig>& type);

    Engine::Ref<ModelAttachPointType> _shadowReferenceCenterPoint;  // above which part the shadow lies
    Engine::Ref<ShadowEffectController> _shadowTemplate;
    Engine::Ref<JetpackEffectsController> _jetpackCloud;
    Template _jetpackPuff;
    Engine::Ref<PogostickEffectsController> _pogostickCloud;
    Template _hoverboardCrashEffect;
    Template _coinPickupFX;
    Template _powerupPickupFX;
    Template _dizzyStarsFX;
    Template _bushLeavesFX;
    Engine::Ref<RollDirtEffectController> _rollDirtFX;
    Template _grindFX;
    Template _mysteryPowerupFX;
    Template _scoreBoosterFx;  // one ring, with an animator
    Template _scoreBoosterMaxFx;
    float _scoreBoosterFxDelay = 0.1f;  // seconds from ring to ring
};

}  // namespace QARVO::Dunrail
