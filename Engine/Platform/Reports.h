#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace Engine {

/// Tells the makers of the game what went wrong on a player's device. Any thread.
struct CrashReports {
    virtual ~CrashReports() = default;
    virtual void RecordException(const std::string& type, const std::string& message,
                                 const std::string& stackTrace) = 0;
    virtual void Log(const std::string& line) = 0;
    virtual void SetCustomKey(const std::string& key, const std::string& value) = 0;

    static CrashReports& Current();
    static void SetCurrent(std::shared_ptr<CrashReports> service);  // at start; none: the engine's own again
};

/// Tells them who plays, and how. Any thread.
struct Analytics {
    using Value = std::variant<std::int64_t, double, std::string>;
    using Parameters = std::vector<std::pair<std::string, Value>>;

    virtual ~Analytics() = default;
    virtual void SetCollection(bool isOn) = 0;
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
    virtual void LogEvent(const std::string& name, const Parameters& parameters) = 0;

    static Analytics& Current();
    static void SetCurrent(std::shared_ptr<Analytics> service);
};

/// Sends nothing and keeps the latest entries, for whoever wants to look.
///
/// It must not write to the engine's log: every line of that log comes here.
class KeptReports final : public CrashReports, public Analytics {
public:
    void RecordException(const std::string& type, const std::string& message, const std::string& stackTrace) override;
    void Log(const std::string& line) override;
    void SetCustomKey(const std::string& key, const std::string& value) override;
    void SetCollection(bool isOn) override;
    void SetUserProperty(const std::string& name, const std::string& value) override;
    void LogEvent(const std::string& name, const Parameters& parameters) override;

    /// "log: text", "key: name = value", "exception: type: message", "event: name name=value ..."
    std::vector<std::string> Entries() const;

private:
    void Keep(std::string entry);

    mutable std::mutex _mutex;
    std::vector<std::string> _entries;
};

}  // namespace Engine
