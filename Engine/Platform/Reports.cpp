/*
 * Crash reports and analytics go to whichever service is set, each through a Holder of its own.
 * Until one is set, both use a separate KeptReports, so their entries don't appear in one list.
 * KeptReports turns each call into one line of text and keeps it in memory under a mutex.
 */
#include "Engine/Platform/Reports.h"

#include "Engine/Value.h"

namespace Engine {
namespace {

constexpr std::size_t MostEntries = 1000;

template <class T>
struct Holder {
    std::mutex mutex;
    std::shared_ptr<T> service = std::make_shared<KeptReports>();

    static Holder& The() {
        static auto* const holder = new Holder;  // outlives whoever reports at exit
        return *holder;
    }
    // The lock covers the lookup only. The reference lasts as long as somebody owns the service,
    // so callers shouldn't keep it across a Set.
    T& Get() {
        const std::scoped_lock lock(mutex);
        return *service;
    }
    // The old service may be destroyed here under the lock, so its destructor must not ask for
    // Current of the same type.
    void Set(std::shared_ptr<T> other) {
        const std::scoped_lock lock(mutex);
        service = other ? std::move(other) : std::make_shared<KeptReports>();
    }
};

}  // namespace

CrashReports& CrashReports::Current() { return Holder<CrashReports>::The().Get(); }
void CrashReports::SetCurrent(std::shared_ptr<CrashReports> service) {
    Holder<CrashReports>::The().Set(std::move(service));
}
Analytics& Analytics::Current() { return Holder<Analytics>::The().Get(); }
void Analytics::SetCurrent(std::shared_ptr<Analytics> service) { Holder<Analytics>::The().Set(std::move(service)); }

// The stack trace is left out of the entry.
void KeptReports::RecordException(const std::string& type, const std::string& message, const std::string&) {
    Keep("exception: " + type + ": " + message);
}
void KeptReports::Log(const std::string& line) { Keep("log: " + line); }
void KeptReports::SetCustomKey(const std::string& key, const std::string& value) {
    Keep("key: " + key + " = " + value);
}
void KeptReports::SetUserProperty(const std::string& name, const std::string& value) {
    Keep("user: " + name + " = " + value);
}
void KeptReports::SetCollection(bool isOn) { Keep(isOn ? "collection: on" : "collection: off"); }
void KeptReports::LogEvent(const std::string& name, const Parameters& parameters) {
    std::string entry = "event: " + name;
    for (const auto& [parameter, value] : parameters)
        entry += " " + parameter + "=" +
                 std::visit([](const auto& held) { return Engine::Value(held).As<std::string>(); }, value);
    Keep(std::move(entry));
}
// Drops the older half at once instead of one entry per call, which would shift the whole list
// each time. With 1000 entries the next one removes 500 and leaves 501.
void KeptReports::Keep(std::string entry) {
    const std::scoped_lock lock(_mutex);
    if (_entries.size() == MostEntries)
        _entries.erase(_entries.begin(), _entries.begin() + MostEntries / 2);
    _entries.push_back(std::move(entry));
}
// A copy, since other threads may add entries meanwhile.
std::vector<std::string> KeptReports::Entries() const {
    const std::scoped_lock lock(_mutex);
    return _entries;
}

}  // namespace Engine
