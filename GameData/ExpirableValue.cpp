/*
 * Compares with the client's clock; a value that ends at 1000 has expired at 1000.
 */
#include "GameData/ExpirableValue.h"

#include "App/AppCore.h"

namespace QARVO::Dunrail::Meta {

bool HasExpired(std::int64_t unixMilliseconds) { return AppCore::Time().ClientUnixTime() >= unixMilliseconds; }

static const Engine::Described<ExpirableValue<int>> expirableInt;

}  // namespace QARVO::Dunrail::Meta
