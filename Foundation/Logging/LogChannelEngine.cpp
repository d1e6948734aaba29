/*
 * Passes messages on to the engine's logger when the channel's level has the matching bit, and
 * drops them otherwise.
 */
#include "Foundation/Logging/LogChannelEngine.h"

#include "Engine/Platform/Exception.h"
#include "Foundation/Logging/Log.h"

namespace QARVO::Core::Logging {

// The check reads the member because the parameter is empty after the move. Log's other methods
// rely on it and use the channel untested.
Log::Log(std::shared_ptr<ILogChannel> channel) : _channel(std::move(channel)) {
    if (!_channel)
        throw Engine::MissingArgumentException("channel");
}
const Log Log::Null(std::make_shared<LogChannelNull>());

LogChannelEngine::LogChannelEngine(std::string name, LogLevel level, Engine::Logger& logger)
    : _name(std::move(name)), _currentLevel(level), _logger(logger) {}

void LogChannelEngine::Write(LogLevel part, Engine::LogType type, const std::string& msg) {
    if (ShouldLog(part))
        _logger.Write(type, _name, msg);
}
void LogChannelEngine::Info(const std::string& msg) { Write(LogLevel::Info, Engine::LogType::Info, msg); }
void LogChannelEngine::Warning(const std::string& msg) { Write(LogLevel::Warning, Engine::LogType::Warning, msg); }
void LogChannelEngine::Error(const std::string& msg) { Write(LogLevel::Error, Engine::LogType::Error, msg); }
// Exceptions have no level of their own: they pass with Error, and go out without the channel's
// name.
void LogChannelEngine::Exception(const std::exception& ex) {
    if (ShouldLog(LogLevel::Error))
        _logger.WriteException(ex);
}

}  // namespace QARVO::Core::Logging
