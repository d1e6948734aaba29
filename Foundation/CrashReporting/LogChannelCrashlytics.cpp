/*
 * Writes to the ordinary log and to crash reporting in one call, if the channel's level lets the
 * message through. Errors are wrapped in a DunrailException first, and Report hands that to both,
 * the log coming first.
 */
#include "Foundation/CrashReporting/LogChannelCrashlytics.h"

#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"

namespace QARVO::Dunrail::Loggers {

using Core::Logging::LogLevel;

void LogChannelCrashlytics::Debug(const std::string& msg) { Write(LogLevel::Debug, Engine::LogType::Info, msg); }
void LogChannelCrashlytics::CrashlyticsWarning(const std::string& msg) {
    if (!ShouldLog(LogLevel::Warning))
        return;
    Warning(msg);
    FirebaseCrashlyticsWrapper::Log(msg);
}
void LogChannelCrashlytics::CrashlyticsException(const std::string& message, const std::exception_ptr& ex) {
    // Asked before the exception is made, so a channel that is set too high builds no message and
    // captures no stack.
    if (ShouldLog(LogLevel::Error))
        Report(DunrailException(message, ex));
}
void LogChannelCrashlytics::CrashlyticsException(const std::exception_ptr& ex) {
    if (ShouldLog(LogLevel::Error))
        Report(DunrailException(ex));
}
void LogChannelCrashlytics::Report(const DunrailException& exception) {
    Error(exception.ToString());
    FirebaseCrashlyticsWrapper::LogException(exception);
}

}  // namespace QARVO::Dunrail::Loggers
