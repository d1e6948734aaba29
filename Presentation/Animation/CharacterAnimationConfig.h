/*
 * Holds the settings that a character's animation reads: a source of random choices, the guard's
 * catch layer, a set of overrides for each of four powers, and the channels that announce powers
 * going on and off. It decides nothing itself; the values come from content through Describe, and
 * callers fetch them through the getters. Channels and other objects are held by Ref, while the
 * override sets are part of the object.
 */
#pragma once

#include "Engine/DataObject.h"
#include "Presentation/Animation/AnimationOverrideSet.h"

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

// Declared only, as this header merely names them inside a Ref; code that uses what they refer to
// must include their own headers.
class BlockConfig;
class QarvoRandomContainer;

/// How powers change the way a character moves, and who tells him of them.
class CharacterAnimationConfig final : public Engine::DataObject {
public:
    using Channel = Engine::Ref<Common::EventChannel>;

    const Engine::Ref<QarvoRandomContainer>& RandomContainer() const { return _randomContainer; }
    int GuardCatchLayer() const { return _guardCatchLayer; }
    float CatchLayerWeightSmoothTime() const { return _catchLayerWeightSmoothTime; }
    // The override sets are handed out as changeable references, unlike the rest, so a caller's
    // changes land in this object, and a const config can't give them out.
    AnimationOverrideSet& SuperSneakersOverride() { return _superSneakersOverride; }
    AnimationOverrideSet& PogostickOverride() { return _pogostickOverride; }
    AnimationOverrideSet& JetpackOverride() { return _jetpackOverride; }
    AnimationOverrideSet& HoverboardOverride() { return _hoverboardOverride; }
    const Engine::Ref<BlockConfig>& TrainConfig() const { return _trainConfig; }
    const Channel& RollEnded() const { return _rollEnded; }
    const Channel& MagnetEnabled() const { return _magnetEnabled; }
    const Channel& MagnetDisabled() const { return _magnetDisabled; }
    const Channel& PogostickEnabled() const { return _pogostickEnabled; }
    const Channel& PogostickDisabled() const { return _pogostickDisabled; }
    const Channel& SuperSneakersEnabled() const { return _superSneakersEnabled; }
    const Channel& SuperSneakersDisabled() const { return _superSneakersDisabled; }
    const Channel& HoverboardEnabled() const { return _hoverboardEnabled; }
    const Channel& HoverboardDisabled() const { return _hoverboardDisabled; }

private:
    friend void Describe(Engine::TypeBuilder<CharacterAnimationConfig>& type);

    // Set in content.
    Engine::Ref<QarvoRandomContainer> _randomContainer;  // chooses among variants of a movement
    int _guardCatchLayer = 1;                            // of the character's controller
    float _catchLayerWeightSmoothTime = 0.2f;            // seconds
    // Held by value, which is why AnimationOverrideSet.h is included above and not just declared.
    AnimationOverrideSet _superSneakersOverride;
    AnimationOverrideSet _pogostickOverride;
    AnimationOverrideSet _jetpackOverride;
    AnimationOverrideSet _hoverboardOverride;
    Engine::Ref<BlockConfig> _trainConfig;  // of the blocks on which a board grinds
    Channel _rollEnded;                     // raised by the roll's own animation
    // From here on the channels come in pairs, one for a power starting and one for it ending.
    Channel _magnetEnabled;
    Channel _magnetDisabled;
    Channel _pogostickEnabled;
    Channel _pogostickDisabled;
    Channel _superSneakersEnabled;
    Channel _superSneakersDisabled;
    Channel _hoverboardEnabled;
    Channel _hoverboardDisabled;
};

}  // namespace QARVO::Dunrail
