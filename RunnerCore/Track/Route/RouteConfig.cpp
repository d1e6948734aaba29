#include "RunnerCore/Track/Route/RouteConfig.h"

#include "Engine/Random.h"
#include "Engine/Types.h"
#include "RunnerCore/Track/Sections/Scheduler.h"

namespace QARVO::Dunrail {

std::uint32_t RouteConfig::Seed() const {
    return static_cast<std::uint32_t>(
        _forceSeed.On ? _forceSeed.Value : Engine::Random::Range(0, std::numeric_limits<int>::max()));
}

void Describe(Engine::TypeBuilder<RouteConfig>& type) {
    type.Base<Engine::DataObject>()
        .Field("_scheduler", &RouteConfig::_scheduler)
        .Field("_forceSeed", &RouteConfig::_forceSeed)
        .Field("_forceConstraints", &RouteConfig::_forceConstraints);
}
static const Engine::Described<RouteConfig> config;

}  // namespace QARVO::Dunrail
