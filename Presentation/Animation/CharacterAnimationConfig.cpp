/*
 * Tells the engine's type system which fields of the character's animation settings can be filled
 * from content.
 */
#include "Presentation/Animation/CharacterAnimationConfig.h"

#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Random/QarvoRandomContainer.h"
#include "RunnerCore/Track/Blocks/BlockConfig.h"

namespace QARVO::Dunrail {

// Works on private members through pointers to them, which the friend declaration in the class
// allows. All the fields of the class are listed, so a new one needs its line here too, or it
// stays at its default.
void Describe(Engine::TypeBuilder<CharacterAnimationConfig>& type) {
    using C = CharacterAnimationConfig;
    type.Base<Engine::DataObject>()
        .Field<&C::_randomContainer>()
        .Field<&C::_guardCatchLayer>()
        .Field<&C::_catchLayerWeightSmoothTime>()
        .Field<&C::_superSneakersOverride>()
        .Field<&C::_pogostickOverride>()
        .Field<&C::_jetpackOverride>()
        .Field<&C::_hoverboardOverride>()
        .Field<&C::_trainConfig>()
        .Field<&C::_rollEnded>()
        .Field<&C::_magnetEnabled>()
        .Field<&C::_magnetDisabled>()
        .Field<&C::_pogostickEnabled>()
        .Field<&C::_pogostickDisabled>()
        .Field<&C::_superSneakersEnabled>()
        .Field<&C::_superSneakersDisabled>()
        .Field<&C::_hoverboardEnabled>()
        .Field<&C::_hoverboardDisabled>();
}
static const Engine::Described<CharacterAnimationConfig> animationConfig;

}  // namespace QARVO::Dunrail
