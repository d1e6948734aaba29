/*
 * Gives the pool code one shared logger, fetched at each call.
 */
#pragma once

#include "Foundation/Logging/AppLegacyLoggers.h"

namespace QARVO::Components {

inline const auto& Log() { return Dunrail::AppLegacyLoggers::Instance().PoolManager; }

}  // namespace QARVO::Components
