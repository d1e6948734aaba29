#pragma once

#include "Foundation/Logging/AppLegacyLoggers.h"

namespace QARVO::Dunrail {

/// Where all screens write to. It begins with errors only.
inline const Core::Logging::Log& UiLog() { return AppLegacyLoggers::Instance().UI; }

}  // namespace QARVO::Dunrail
