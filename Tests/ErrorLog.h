#pragma once

#include "Engine/Event.h"
#include "Engine/Platform/Log.h"

#include <gtest/gtest.h>

#include <mutex>
#include <utility>

/// The errors and failures that the engine logs while this lives. Those that no test asked for fail the test.
class ErrorLog {
public:
    /// There must be lines with this text.
    void Expect(std::string text) { _expected.push_back(std::move(text)); }

    /// What was logged so far; it counts as seen.
    std::vector<std::string> Take() {
        const std::scoped_lock lock(_mutex);
        return std::exchange(_lines, {});
    }

    ~ErrorLog() {
        _reading.End();
        for (const std::string& text : _expected)
            if (std::erase_if(_lines,
                              [&](const std::string& line) { return line.find(text) != line.npos; }) == 0)
                ADD_FAILURE() << "nobody logged the error \"" << text << '"';
        for (const std::string& line : _lines)
            ADD_FAILURE() << "logged an error: " << line;
    }

private:
    std::mutex _mutex;  // any thread may log
    std::vector<std::string> _lines;
    std::vector<std::string> _expected;
    Engine::Subscription _reading = Engine::ReadLog([this](const Engine::LogLine& line) {
        if (line.type != Engine::LogType::Error && line.type != Engine::LogType::Exception)
            return;
        const std::scoped_lock lock(_mutex);
        _lines.emplace_back(line.text);
    });
};
