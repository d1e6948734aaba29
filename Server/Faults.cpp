/*
 * Stands between the game and the back end and spoils requests as it was told to. Faults wait in a
 * queue for each path, and each request uses up at most one.
 */
#include "Server/Faults.h"

namespace Server {

using Engine::HttpException;

void Faults::Add(const std::string& path, const Fault& fault, int times) {
    const std::scoped_lock lock(_mutex);
    std::vector<Fault>& due = _faults[path];
    due.insert(due.end(), times, fault);
}
void Faults::ClosePort(bool isClosed) {
    const std::scoped_lock lock(_mutex);
    _isClosed = isClosed;
}

Engine::HttpResponse Faults::Answer(const Engine::HttpRequest& request) {
    std::optional<Fault> fault;
    {
        const std::scoped_lock lock(_mutex);
        // Checked first, so a closed port uses up no fault.
        if (_isClosed)
            throw HttpException(HttpException::Kind::ConnectFailure, "Connection refused");
        for (auto& [path, due] : _faults)
            if (!due.empty() && request.Address().ends_with(path)) {
                fault = due.front();
                due.erase(due.begin());
                break;
            }
    }
    // The lock is released by now, so requests don't wait for each other here.
    if (!fault)
        return _backEnd(request);
    Engine::HttpResponse answer = fault->instead ? *fault->instead : _backEnd(request);
    // Thrown only after the back end has answered, so whatever the request changed there stays
    // changed.
    if (fault->losesAnswer)
        throw HttpException(HttpException::Kind::Other, "Connection closed");
    answer.milliseconds = fault->milliseconds;
    return answer;
}

}  // namespace Server
