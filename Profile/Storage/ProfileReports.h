#pragma once

#include "Foundation/Logging/Log.h"

namespace QARVO::Dunrail::Meta {

/// Where the profile tells of what it survives. Any thread.
const Core::Logging::Log& ProfileLog();

/// A failure that costs a part of the profile, but never the game: for the log and for crash reporting.
void ReportProfileFailure(const std::string& message, const std::exception_ptr& reason);
/// The same as one error line: "message - reason".
void ReportProfileError(const std::string& message, const std::exception_ptr& reason);

}  // namespace QARVO::Dunrail::Meta
