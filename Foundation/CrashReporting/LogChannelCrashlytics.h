#pragma once

#include "Foundation/Logging/LogChannelEngine.h"

namespace QARVO::Dunrail {
class DunrailException;
}

namespace QARVO::Dunrail::Loggers {

/// A log channel whose warnings and exceptions can also reach crash reporting. Nothing uses it yet: failures go to the
/// FirebaseCrashlyticsWrapper.
class LogChannelCrashlytics final : public Core::Logging::LogChannelEngine {
public:
    explicit LogChannelCrashlytics(std::string name, Core::Logging::LogLevel level = Core::Logging::LogLevel::Info,
                                   Engine::Logger& logger = Engine::EngineLog())
        : LogChannelEngine(std::move(name), level, logger) {}

    void Debug(const std::string& msg);
    void CrashlyticsWarning(const std::string& msg);
    void CrashlyticsException(const std::string& message, const std::exception_ptr& ex);
    void CrashlyticsException(const std::exception_ptr& ex);

private:
    void Report(const DunrailException& exception);
};

}  // namespace QARVO::Dunrail::Loggers
