/*
 * Appends each event to a text file as one line with UTC time, name and parameters in JSON. The
 * file is opened once, in the constructor, and a mutex keeps lines from different threads apart.
 */
#include "Server/EventLog.h"

#include "Engine/Json/Json.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"

#include <filesystem>

namespace Server {

EventLog::EventLog(const std::string& file) : _file(file, std::ios::app) {
    namespace fs = std::filesystem;
    // Failing to set the permissions does not stop the log; failing to open the file does.
    std::error_code ignored;
    // Comes after the opening, which creates the file if there was none.
    fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write, ignored);
    if (!_file)
        throw std::runtime_error("The events can't be written to " + file);
}

void EventLog::LogEvent(const std::string& name, const Parameters& parameters) {
    Engine::JsonDict json;
    for (const auto& [parameter, value] : parameters)
        json.Set(parameter, std::visit([](const auto& held) { return Engine::Value(held); }, value));
    const Engine::DateTime now = Engine::DateTime::UtcNow();
    const std::string line =
        Engine::Format("{0}-{1:00}-{2:00}T{3:00}:{4:00}:{5:00}Z {6} {7}\n", now.Year(), now.Month(), now.Day(),
                       now.Hour(), now.Minute(), now.Second(), name, Engine::WriteJson(json).value_or("{}"));
    // The line is complete by now, so the lock is held just for the writing.
    const std::scoped_lock lock(_mutex);
    if (!_file)
        return;  // told once
    // A failed write leaves the stream in its failed state, so later events turn back at the check
    // above. Flushing makes a failure show at the event that met it.
    if (!(_file << line << std::flush))
        Engine::LogWarning("The events can't be written any more.");
}

}  // namespace Server
