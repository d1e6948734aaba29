#pragma once

#include "Foundation/Logging/Log.h"

namespace QARVO::Ads {

/// What the whole ad library writes to: the log that `AdManager` was last initialised with. Silent before.
const Core::Logging::Log& AdLogger();
void SetAdLogger(Core::Logging::Log logger);

}  // namespace QARVO::Ads
