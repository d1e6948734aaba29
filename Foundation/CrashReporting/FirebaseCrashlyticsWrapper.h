#pragma once

#include "Engine/Platform/Device.h"
#include "Engine/Platform/Exception.h"

#include <optional>

namespace QARVO::Dunrail {

/// Tells crash reporting of failures that the game survives, and what led to them. Any thread.
///
/// It takes reports from the first moment of the process on. Until the services behind it have started, it
/// keeps them; then they are sent in their order.
class FirebaseCrashlyticsWrapper {
public:
    static void LogException(const std::exception& exception);
    static void LogException(const std::exception_ptr& exception);
    static void Log(const std::string& message);
    static void SetCustomKey(const std::string& key, const std::string& value);

    static void SetRegion(const std::string& region) { SetCustomKey("region_code", region); }
    static void SetPlatform(const std::string& platform) { SetCustomKey("platform", platform); }
    static void SetLanguage(const std::string& language) { SetCustomKey("language", language); }
    static void SetGameDataVersion(const std::string& version) { SetCustomKey("game_data_version", version); }
    static void SetNetworkType(Engine::Reachability reachability, bool isOnline);

    // The names of these two keys are the wrong way round. They must stay: reports are searched by them.
    static void SetProfileId(const std::string& id) { SetCustomKey("user_id", id); }
    static void SetAuthID(const std::string& id);  // an empty one changes nothing

    // For the start-up of the services.
    static bool IsInitialized();
    static void SetInitialized(bool isInitialized);

    /// Sends what was kept, oldest first. An entry that fails is dropped, and its failure passed on at the
    /// end.
    static void AfterInit();
};

}  // namespace QARVO::Dunrail
