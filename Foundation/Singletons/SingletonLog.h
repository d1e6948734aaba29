/*
 * Gives the singleton classes one short way to their shared logger.
 */
#pragma once

#include "Foundation/Logging/AppLegacyLoggers.h"

namespace QARVO::Components::Utilities {

inline const auto& Log() { return Dunrail::AppLegacyLoggers::Instance().Singletons; }

}  // namespace QARVO::Components::Utilities
