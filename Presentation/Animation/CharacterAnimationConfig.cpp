#include "Presentation/Animation/CharacterAnimationConfig.h"

#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Random/QarvoRandomContainer.h"
#include "RunnerCore/Track/Blocks/BlockConfig.h"

namespace QARVO::Dunrail {

void Describe(Engine::TypeBuilder<CharacterAnimationConfig>& type) {
    using C = CharacterAnimationConfig;
    type.Base<Engine::DataObject>()
        .Field("_randomContainer", &C::_randomContainer)
        .Field("_guardCatchLayer", &C::_guardCatchLayer)
        .Field("_catchLayerWeightSmoothTime", &C::_catchLayerWeightSmoothTime)
        .Field("_superSneakersOverride", &C::_superSneakersOverride)
        .Field("_pogostickOverride", &C::_pogostickOverride)
        .Field("_jetpackOverride", &C::_jetpackOverride)
        .Field("_hoverboardOverride", &C::_hoverboardOverride)
        .Field("_trainConfig", &C::_trainConfig)
        .Field("_rollEnded", &C::_rollEnded)
        .Field("_magnetEnabled", &C::_magnetEnabled)
        .Field("_magnetDisabled", &C::_magnetDisabled)
        .Field("_pogostickEnabled", &C::_pogostickEnabled)
        .Field("_pogostickDisabled", &C::_pogostickDisabled)
        .Field("_superSneakersEnabled", &C::_superSneakersEnabled)
        .Field("_superSneakersDisabled", &C::_superSneakersDisabled)
        .Field("_hoverboardEnabled", &C::_hoverboardEnabled)
        .Field("_hoverboardDisabled", &C::_hoverboardDisabled);
}
static const Engine::Described<CharacterAnimationConfig> animationConfig;

}  // namespace QARVO::Dunrail
