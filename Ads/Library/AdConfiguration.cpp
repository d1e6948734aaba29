/*
 * Loads the ad settings from the game's resources and describes their fields to the engine.
 */
#include "Ads/Library/AdConfiguration.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/PerWorld.h"

namespace QARVO::Ads {

Engine::Ref<AdConfiguration> AdConfiguration::ActiveConfiguration() {
    static Engine::PerWorld<Engine::Ref<AdConfiguration>> active;
    // Loads just once for each world. If nothing was found, the result is null and the next call
    // tries again.
    if (!*active)
        *active = Engine::LoadResource<AdConfiguration>(ResourcesPath);
    return *active;
}

void Describe(Engine::TypeBuilder<AdConfiguration>& type) {
    type.Base<Engine::DataObject>()
        .Field<&AdConfiguration::_clientCappingConditionalList>()
        .Field<&AdConfiguration::_maxAdRequestRetries>();
}
static const Engine::Described<AdConfiguration> described;

}  // namespace QARVO::Ads
