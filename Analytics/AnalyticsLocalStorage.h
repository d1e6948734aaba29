#pragma once

#include "Engine/Platform/DateTime.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace QARVO::Core::Storage {
class FileStorage;
}

namespace QARVO::Dunrail::Meta {

class AnalyticsManager;

struct AnalyticsStoredData {
    std::vector<std::int64_t> DailyLoginTimestamps;  // milliseconds since 1970, the oldest first
    Engine::DateTime LastStoredDailyLogin;           // a day in UTC
};

/// Keeps the days on which somebody played without a network, until they can be told. One for each day.
class AnalyticsLocalStorage {
public:
    void Initialize();
    void UpdateDailyLogin(AnalyticsManager& analytics);  // once at each start

    AnalyticsStoredData Data;

private:
    void Save() const;

    std::shared_ptr<Core::Storage::FileStorage> _storage;
};

}  // namespace QARVO::Dunrail::Meta
