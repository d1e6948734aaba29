#pragma once

#include "Engine/Task.h"
#include "Foundation/Logging/Log.h"

#include <string>

namespace QARVO::Dunrail {

/// Brings the content catalogue up to date: when the build has a new content tag, or after some days.
class Catalogs {
public:
    /// A failure is logged and passed on; the next start tries again.
    static Engine::Task<void> Update(std::string buildId, std::string contentTag, int cacheExpiration,
                                     Engine::CancellationToken cancellation = {},
                                     Core::Logging::Log log = Core::Logging::Log::Null);
};

}  // namespace QARVO::Dunrail
