#pragma once

#include "Engine/Event.h"
#include "Engine/Platform/Log.h"

#include <gtest/gtest.h>

#include <mutex>
#include <utility>

/// The errors that the engine logs while this lives. An exception that no test asked for fails the test;
/// plain error lines are the game's way to live with missing content, which many tests do.
class ErrorLog {
public:
    /// There must be lines with this text.
    void Expect(std::string text) { _expected.push_back(std::move(text)); }

    /// What was logged so far; it counts as seen.
    std::vector<std::string> Take() {
        const std::scoped_lock lock(_mutex);
        _exceptions.clear();
        return std::exchange(_lines, {});
    }

    ~ErrorLog() {
        _reading.End();
        for (const std::string& text : _expected) {
            const auto isMeant = [&](const std::string& line) { return line.find(text) != line.npos; };
            if (std::erase_if(_lines, isMeant) == 0)
                ADD_FAILURE() << "nobody logged the error \"" << text << '"';
            std::erase_if(_exceptions, isMeant);
        }
        for (const std::string& line : _exceptions)
            ADD_FAILURE() << "logged an exception: " << line;
    }

private:
    std::mutex _mutex;  // any thread may log
    std::vector<std::string> _lines;
    std::vector<std::string> _exceptions;  // those among the lines
    std::vector<std::string> _expected;
    Engine::Subscription _reading = Engine::ReadLog([this](const Engine::LogLine& line) {
        if (line.type != Engine::LogType::Error && line.type != Engine::LogType::Exception)
            return;
        const std::scoped_lock lock(_mutex);
        _lines.emplace_back(line.text);
        if (line.type == Engine::LogType::Exception)
            _exceptions.emplace_back(line.text);
    });
};
