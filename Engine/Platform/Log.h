#pragma once

#include <cstdint>
#include <exception>
#include <functional>
#include <string>
#include <string_view>

namespace Engine {

class EngineObject;
class Subscription;

enum class LogType : std::uint8_t { Info, Warning, Error, Exception };

/// One entry of a log, as its readers get it.
struct LogLine {
    LogType type;
    std::string_view text;        // "[Pools] no such template"; of a failure where it came up, and its message
    std::string_view stackTrace;  // of a failure, when it has one
    const EngineObject* context;  // whom the line is about, or none
};

/// Takes lines from any thread.
class Logger {
public:
    virtual ~Logger() = default;
    virtual void Write(const LogLine& line) = 0;

    void Write(LogType type, std::string_view tag, std::string_view text, const EngineObject* context = nullptr);
    void WriteException(const std::exception& failure, std::string_view where = {});
    void WriteException(const std::exception_ptr& failure, std::string_view where = {});
};

/// The engine's own log: to the console, and to everybody who reads along.
Logger& EngineLog();

inline void LogInfo(std::string_view text) { EngineLog().Write(LogType::Info, {}, text); }
inline void LogWarning(std::string_view text) { EngineLog().Write(LogType::Warning, {}, text); }
inline void LogError(std::string_view text) { EngineLog().Write(LogType::Error, {}, text); }
inline void LogException(const std::exception& failure, std::string_view where = {}) {
    EngineLog().WriteException(failure, where);
}
inline void LogException(const std::exception_ptr& failure, std::string_view where = {}) {
    EngineLog().WriteException(failure, where);
}

/// Hands every line of the engine's log to the reader, on the thread that wrote it.
///
/// What a reader logs goes to the console only, else it would read its own lines for ever.
[[nodiscard]] Subscription ReadLog(std::function<void(const LogLine&)> reader);

}  // namespace Engine
