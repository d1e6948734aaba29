#include "GameData/ExpirableValue.h"

#include "Engine/Platform/DateTime.h"

namespace QARVO::Dunrail::Meta {

bool HasExpired(std::int64_t unixMilliseconds) {
    const Engine::TimeSpan since1970 = Engine::DateTime::UtcNow() - Engine::DateTime::UnixEpoch();
    return since1970.ticks / Engine::TimeSpan::TicksPerMillisecond >= unixMilliseconds;
}

static const Engine::Described<ExpirableValue<int>> expirableInt;

}  // namespace QARVO::Dunrail::Meta
