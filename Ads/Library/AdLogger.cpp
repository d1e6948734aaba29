/*
 * Holds the one log the ad library shares, with the null log standing in until one is set.
 */
#include "Ads/Library/AdLogger.h"

#include <optional>

namespace QARVO::Ads {

static std::optional<Core::Logging::Log> current;

const Core::Logging::Log& AdLogger() { return current ? *current : Core::Logging::Log::Null; }
void SetAdLogger(Core::Logging::Log logger) { current.emplace(std::move(logger)); }

}  // namespace QARVO::Ads
