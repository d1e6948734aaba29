#pragma once

#include "Engine/Platform/DateTime.h"
#include "Engine/Task.h"

#include <map>
#include <memory>
#include <string>

namespace Engine {

/// Values that the makers of the game set from afar, and the services that bring them. Main thread.
///
/// The engine's own brings nothing, so the defaults hold.
class RemoteConfig {
public:
    enum class DependencyStatus {
        Available,
        UnavailableDisabled,
        UnavailableInvalid,
        UnavailableMissing,
        UnavailablePermission,
        UnavailableUpdateRequired,
        UnavailableUpdating,
        UnavailableOther
    };
    enum class FetchStatus { Success, Failure, Pending };

    virtual ~RemoteConfig() = default;
    virtual Task<DependencyStatus> CheckDependencies();  // and mends them where it can
    virtual void Start() {}                              // once they are available

    virtual void SetDefaults(std::map<std::string, std::string> defaults) { _defaults = std::move(defaults); }
    virtual Task<void> Fetch(TimeSpan cacheExpiration);
    virtual FetchStatus LastFetchStatus() const { return FetchStatus::Success; }
    virtual Task<void> Activate();
    virtual std::string GetText(const std::string& key) const;  // empty when nobody has set it

    static RemoteConfig& Current();
    static void SetCurrent(std::shared_ptr<RemoteConfig> service);  // none: the engine's own again

private:
    std::map<std::string, std::string> _defaults;
};

}  // namespace Engine
