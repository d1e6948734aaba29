#pragma once

#include "Engine/Http/HttpHosts.h"

#include <map>
#include <mutex>

namespace Server {

/// Lets things go wrong between the game and its back end.
class Faults {
public:
    /// What happens to one request.
    struct Fault {
        std::optional<Engine::HttpResponse> instead = {};  // the back end never hears of the request
        double milliseconds = 0.0;                         // the answer takes so long
        bool losesAnswer = false;                          // done, but nobody hears of it
    };

    explicit Faults(Engine::HttpHosts::Answer backEnd) : _backEnd(std::move(backEnd)) {}

    void Add(const std::string& path, const Fault& fault, int times = 1);  // "/v1.0/profile"
    void ClosePort(bool isClosed);

    Engine::HttpResponse Answer(const Engine::HttpRequest& request);  // any thread

private:
    std::mutex _mutex;
    Engine::HttpHosts::Answer _backEnd;
    std::map<std::string, std::vector<Fault>> _faults;
    bool _isClosed = false;
};

}  // namespace Server
