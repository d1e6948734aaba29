#pragma once

#include "Engine/EnumNames.h"

#include <string>

namespace QARVO::Core::Logging {

/// What a channel lets through: any of these, joined.
enum class LogLevel : std::int32_t { None = 0, Error = 1, Warning = 2, Info = 4, Debug = 8, All = -1 };

constexpr LogLevel operator|(LogLevel a, LogLevel b) {
    return static_cast<LogLevel>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool Has(LogLevel level, LogLevel part) { return (static_cast<int>(level) & static_cast<int>(part)) != 0; }

/// A named stream of diagnostic lines, louder or quieter by its level. Any thread may write.
struct ILogChannel {
    virtual ~ILogChannel() = default;
    virtual std::string Name() const = 0;
    virtual LogLevel Level() const = 0;
    virtual void SetLevel(LogLevel level) = 0;
    virtual void Info(const std::string& msg) = 0;
    virtual void Warning(const std::string& msg) = 0;
    virtual void Error(const std::string& msg) = 0;
    virtual void Exception(const std::exception& ex) = 0;
};

}  // namespace QARVO::Core::Logging

template <>
inline constexpr bool Engine::IsFlagSet<QARVO::Core::Logging::LogLevel> = true;
