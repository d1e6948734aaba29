/*
 * Holds the service in use and implements the default one, whose tasks finish without waiting and
 * whose texts come from the defaults alone.
 */
#include "Engine/Platform/RemoteConfig.h"

namespace Engine {

// Made at the first call, so it is ready even for static initialisers of other files.
static std::shared_ptr<RemoteConfig>& RemoteConfigInUse() {
    static std::shared_ptr<RemoteConfig> service = std::make_shared<RemoteConfig>();
    return service;
}
RemoteConfig& RemoteConfig::Current() { return *RemoteConfigInUse(); }
void RemoteConfig::SetCurrent(std::shared_ptr<RemoteConfig> service) {
    // Null never gets stored, so Current can dereference unchecked.
    RemoteConfigInUse() = service ? std::move(service) : std::make_shared<RemoteConfig>();
}

Task<RemoteConfig::DependencyStatus> RemoteConfig::CheckDependencies() { co_return DependencyStatus::Available; }
Task<void> RemoteConfig::Fetch(TimeSpan) { co_return; }
Task<void> RemoteConfig::Activate() { co_return; }
std::string RemoteConfig::GetText(const std::string& key) const {
    const auto found = _defaults.find(key);
    return found == _defaults.end() ? std::string() : found->second;
}

}  // namespace Engine
