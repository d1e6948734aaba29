#pragma once

#include "Engine/Platform/Reports.h"

#include <fstream>

namespace Server {

/// Writes down what the game tells of how it is played, for whoever builds it: a line for each event, such as
/// `2026-06-01T12:03:07Z run_finished {"game_no":3}`. Nobody but the file's owner may read it.
class EventLog final : public Engine::Analytics {
public:
    explicit EventLog(const std::string& file);

    void SetCollection(bool) override {}
    void SetUserProperty(const std::string&, const std::string&) override {}  // one of them names the player
    void LogEvent(const std::string& name, const Parameters& parameters) override;

private:
    std::mutex _mutex;
    std::ofstream _file;
};

}  // namespace Server
