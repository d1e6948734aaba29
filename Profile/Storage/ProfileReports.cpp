/*
 * Sends a profile failure to the log and to Crashlytics, wrapped in a DunrailException so that
 * message and reason travel together.
 */
#include "Profile/Storage/ProfileReports.h"

#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "Foundation/Logging/LogChannels.h"

namespace QARVO::Dunrail::Meta {

// The static is built once, at the first call, even when several threads come at the same time.
const Core::Logging::Log& ProfileLog() {
    static const Core::Logging::Log log(
        Core::Logging::LogChannels::Engine("ProfileManager", Core::Logging::LogLevel::Error));
    return log;
}
void ReportProfileFailure(const std::string& message, const std::exception_ptr& reason) {
    const DunrailException failure(message, reason);
    ProfileLog().Exception(failure);
    FirebaseCrashlyticsWrapper::LogException(failure);
}
// Only the log gets the flat line; Crashlytics still gets the exception.
void ReportProfileError(const std::string& message, const std::exception_ptr& reason) {
    ProfileLog().Error(message + " - " + Engine::ToString(reason));
    FirebaseCrashlyticsWrapper::LogException(DunrailException(message, reason));
}

}  // namespace QARVO::Dunrail::Meta
