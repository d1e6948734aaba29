/*
 * Remembers on which days the game was started offline and sends those logins once there is a
 * network. Initialize must run first, as it opens the storage and loads the list; UpdateDailyLogin
 * then either sends and empties the list or adds to it, saving after each change. Failures of the
 * file are reported, and the game goes on.
 */
#include "Analytics/AnalyticsLocalStorage.h"

#include "Analytics/AnalyticsManager.h"
#include "App/AppCore.h"
#include "Components/Json/JsonApi.h"
#include "Engine/Platform/Files.h"
#include "Engine/Platform/Log.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "Foundation/Storage/FileStorage.h"

namespace QARVO::Dunrail::Meta {

using Components::Json::JsonApi;

static const std::string StoredEvents = "analytics.json";

/// Somebody played while the device was offline.
struct DailyLoginEvent final : AnalyticsDataEvent {
    DailyLoginEvent() : AnalyticsDataEvent("daily_login") {}
    DailyLoginEvent& Configure(std::int64_t timestamp) {
        Clear();
        AddParameter("login_timestamp", timestamp);
        return *this;
    }
};

static void ReportFailure(const std::string& message) {
    // Works only inside a catch block; elsewhere there is no current exception to report.
    const std::exception_ptr failure = std::current_exception();
    FirebaseCrashlyticsWrapper::LogException(DunrailException(message, failure));
    Engine::LogError(message + " " + Engine::MessageOf(failure));
}

void AnalyticsLocalStorage::Initialize() {
    _storage = std::make_shared<Core::Storage::FileStorage>(Engine::Folders::Persistent() + "/Zestra");
    // Emptied before reading, so a missing or damaged file leaves an empty list.
    Data = {};
    try {
        if (!_storage->Exists(StoredEvents))
            return;
        const auto read = JsonApi::Deserialize<AnalyticsStoredData>(_storage->ReadStream(StoredEvents)->ReadText());
        // Thrown to the catch just below, so damaged text is reported in the same way as a failed
        // read.
        if (!read || !JsonApi::LastDecodeSuccessful())
            throw Engine::FormatException(StoredEvents + " is damaged.");
        Data = *read;
    } catch (const std::exception&) {
        ReportFailure("[AnalyticsLocalStorage] Cannot load local storage.");
    }
}
void AnalyticsLocalStorage::Save() const {
    try {
        Engine::MemoryStream text(JsonApi::Serialize(Data).value());
        _storage->WriteTransactional(StoredEvents, text);
    } catch (const std::exception&) {
        ReportFailure("[AnalyticsLocalStorage] Failed to Write.");
    }
}

void AnalyticsLocalStorage::UpdateDailyLogin(AnalyticsManager& analytics) {
    if (AppCore::IsNetworkAvailable()) {
        // With nothing waiting, the file isn't written.
        if (Data.DailyLoginTimestamps.empty())
            return;
        DailyLoginEvent event;
        // One event serves all logins, because Configure clears it each time.
        for (const std::int64_t timestamp : Data.DailyLoginTimestamps)
            analytics.LogEvent(event.Configure(timestamp));
        // Emptied only after all have been handed over, then saved, so that the next start doesn't
        // send them again.
        Data.DailyLoginTimestamps.clear();
        return Save();
    }
    const Engine::DateTime today = Engine::DateTime::UtcNow().Date();
    // At most one login per UTC day: offline starts at 09:00 and 20:00 UTC store only the first.
    // The list gets the exact time, the other field just the day.
    if (Data.LastStoredDailyLogin.ToUtc().Date() == today)
        return;
    Data.DailyLoginTimestamps.push_back(AppCore::Time().ClientUnixTime());
    Data.LastStoredDailyLogin = today;
    Save();
}

static void Describe(Engine::TypeBuilder<AnalyticsStoredData>& type) {
    type.Field<&AnalyticsStoredData::DailyLoginTimestamps>().Field<&AnalyticsStoredData::LastStoredDailyLogin>();
}
static const Engine::Described<AnalyticsStoredData> analyticsStoredData;

}  // namespace QARVO::Dunrail::Meta
