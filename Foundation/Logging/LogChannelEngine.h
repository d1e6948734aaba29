/*
 * Provides two channels behind ILogChannel: one that drops everything and one that filters by
 * level before writing to an engine logger.
 */
#pragma once

#include "Engine/Platform/Log.h"
#include "Foundation/Logging/ILogChannel.h"

#include <atomic>

namespace QARVO::Core::Logging {

/// Stands in where a component is given no log.
class LogChannelNull final : public ILogChannel {
public:
    std::string Name() const override { return "null"; }
    // With no bit set, the Format methods of Log skip building their text.
    LogLevel Level() const override { return LogLevel::None; }
    void SetLevel(LogLevel) override {}
    void Info(const std::string&) override {}
    void Warning(const std::string&) override {}
    void Error(const std::string&) override {}
    void Exception(const std::exception&) override {}
};

/// Writes to the engine's log, each line under the channel's name.
class LogChannelEngine : public ILogChannel {
public:
    LogChannelEngine(std::string name, LogLevel level, Engine::Logger& logger = Engine::EngineLog());

    std::string Name() const override { return _name; }
    LogLevel Level() const override { return _currentLevel; }
    void SetLevel(LogLevel level) override { _currentLevel = level; }
    void Info(const std::string& msg) override;
    void Warning(const std::string& msg) override;
    void Error(const std::string& msg) override;
    void Exception(const std::exception& ex) override;

protected:
    // Levels are a mask, not a threshold: Error|Info is 5, which passes Info (5 & 4 = 4) but drops
    // Warning (5 & 2 = 0).
    bool ShouldLog(LogLevel part) const { return Has(_currentLevel, part); }
    void Write(LogLevel part, Engine::LogType type, const std::string& msg);

private:
    std::string _name;
    // Atomic since SetLevel may run on one thread while others log.
    std::atomic<LogLevel> _currentLevel;
    // Not owned: the logger has to outlive the channel.
    Engine::Logger& _logger;
};

}  // namespace QARVO::Core::Logging
