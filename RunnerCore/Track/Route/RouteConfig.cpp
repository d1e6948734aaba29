#include "RunnerCore/Track/Route/RouteConfig.h"

#include "Engine/Random.h"
#include "Engine/Types.h"
#include "Foundation/Random/MTRandomGen.h"
#include "RunnerCore/Track/Sections/Scheduler.h"

namespace QARVO::Dunrail {

std::uint32_t RouteConfig::Seed() {
    if (_forceSeed.On)
        return static_cast<std::uint32_t>(_forceSeed.Value);
    if (_seeds)
        return _seeds->NextUint();
    // Looks draw from the common source in each frame. So only the first run asks it, and the others follow
    // from that.
    const auto first = static_cast<std::uint32_t>(Engine::Random::Range(0, std::numeric_limits<int>::max()));
    _seeds = std::make_shared<MTRandomGen>(first);
    return first;
}

void Describe(Engine::TypeBuilder<RouteConfig>& type) {
    type.Base<Engine::DataObject>()
        .Field<&RouteConfig::_scheduler>()
        .Field<&RouteConfig::_forceSeed>()
        .Field<&RouteConfig::_forceConstraints>();
}
static const Engine::Described<RouteConfig> config;

}  // namespace QARVO::Dunrail
