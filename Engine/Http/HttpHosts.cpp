#include "Engine/Http/HttpHosts.h"

#include <map>
#include <mutex>

namespace Engine {

namespace {

struct HostTable {
    std::mutex mutex;
    std::map<std::string, HttpHosts::Way> ways;
    bool isNetworkOpen = false;
};
HostTable& Hosts() {
    static HostTable table;
    return table;
}

// Names that never exist outside: asking for their addresses would only take time.
bool IsMadeUp(std::string_view host) {
    host = host.substr(0, host.find(':'));
    return host.ends_with(".test") || host.ends_with(".invalid");
}

}  // namespace

void HttpHosts::Lead(std::string host, Answer answer) {
    const std::scoped_lock lock(Hosts().mutex);
    Hosts().ways[std::move(host)] = {std::move(answer), ""};
}
void HttpHosts::Redirect(std::string host, std::string address) {
    const std::scoped_lock lock(Hosts().mutex);
    Hosts().ways[std::move(host)] = {nullptr, std::move(address)};
}
void HttpHosts::OpenNetwork() {
    const std::scoped_lock lock(Hosts().mutex);
    Hosts().isNetworkOpen = true;
}
void HttpHosts::Forget() {
    const std::scoped_lock lock(Hosts().mutex);
    Hosts().ways.clear();
    Hosts().isNetworkOpen = false;
}

HttpHosts::Way HttpHosts::To(const std::string& host) {
    const std::scoped_lock lock(Hosts().mutex);
    if (const auto known = Hosts().ways.find(host); known != Hosts().ways.end())
        return known->second;
    if (Hosts().isNetworkOpen && !IsMadeUp(host))
        return {};
    return {[host](const HttpRequest&) -> HttpResponse {
                throw HttpException(HttpException::Kind::ConnectFailure, "Nobody answers for " + host);
            },
            ""};
}

}  // namespace Engine
