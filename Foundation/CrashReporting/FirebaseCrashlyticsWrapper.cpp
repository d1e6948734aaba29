/*
 * Turns each call into a small entry and either sends it at once or keeps it in one queue for the
 * whole process. Report asks Keep first, and the calling thread sends the entry itself only if
 * Keep declines. AfterInit drains the queue through SendAll. SetInitialized merely sets the flag:
 * entries kept before it stay until the drain, and new ones line up behind them. One mutex guards
 * the flag, the waiting entries and the sender's id.
 */
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"

#include "Engine/Platform/Reports.h"
#include "Engine/Platform/TypeNames.h"

#include <mutex>
#include <thread>
#include <vector>

namespace QARVO::Dunrail {
namespace {

struct CrashlyticsActionWrapper {
    enum class Kind { Exception, Log, Key } kind;
    std::string first;   // type of the exception; log line; key
    std::string second;  // its message; the key's value
    std::string stackTrace;

    void Send() const {
        Engine::CrashReports& reports = Engine::CrashReports::Current();
        switch (kind) {
            case Kind::Exception:
                return reports.RecordException(first, second, stackTrace);
            case Kind::Log:
                return reports.Log(first);
            case Kind::Key:
                reports.SetCustomKey(first, second);
                Engine::Analytics::Current().SetUserProperty(first, second);
        }
    }
};

class Queue {
public:
    static Queue& The() {
        static auto* const queue = new Queue;  // outlives whoever reports at exit
        return *queue;
    }

    /// Keeps the entry while older ones wait, or nobody could take it.
    bool Keep(const CrashlyticsActionWrapper& action) {
        const std::scoped_lock lock(_mutex);
        // What a service reports while it is being told something would come round for ever.
        if (_sender == std::this_thread::get_id())
            return false;
        // Goes out directly only when the services are up, nothing older waits and no thread is
        // draining. During a drain _waiting can be empty while its batch is still being sent;
        // without the look at _sender, a new entry could overtake that batch.
        if (_isInitialized && _waiting.empty() && _sender == std::thread::id())
            return false;
        _waiting.push_back(action);
        return true;
    }

    /// The services are called without the lock: they may report, too.
    void SendAll() {
        std::exception_ptr failure;
        for (;;) {
            std::vector<CrashlyticsActionWrapper> actions;
            {
                // Taking the batch and noting the sender are one step under the lock. An entry
                // that came before it is in the batch; one that comes after an empty batch finds
                // no sender. So none is left behind between the last look and the end of the
                // drain.
                const std::scoped_lock lock(_mutex);
                actions.swap(_waiting);
                _sender = actions.empty() ? std::thread::id() : std::this_thread::get_id();
            }
            if (actions.empty())
                break;
            for (const CrashlyticsActionWrapper& action : actions) {
                try {
                    action.Send();
                } catch (...) {
                    // Only the first failure is remembered. If the first two of three entries
                    // fail, the third is still sent and the caller gets the first one's error.
                    if (!failure)
                        failure = std::current_exception();
                }
            }
        }
        // Thrown after the loop, when the sender's id has been cleared. Leaving earlier would keep
        // this thread marked as the sender, and Keep would go on refusing its entries.
        if (failure)
            std::rethrow_exception(failure);
    }

    bool IsInitialized() {
        const std::scoped_lock lock(_mutex);
        return _isInitialized;
    }
    void SetInitialized(bool isInitialized) {
        const std::scoped_lock lock(_mutex);
        _isInitialized = isInitialized;
    }

private:
    std::mutex _mutex;
    bool _isInitialized = false;
    std::vector<CrashlyticsActionWrapper> _waiting;  // in the order of their coming, which is that of time
    // A default id means that nobody is sending.
    std::thread::id _sender;                         // who sends what was kept
};

void Report(const CrashlyticsActionWrapper& action) {
    if (!Queue::The().Keep(action))
        action.Send();
}

}  // namespace

void FirebaseCrashlyticsWrapper::LogException(const std::exception& exception) {
    // Only the engine's exceptions carry a stack trace, so others are sent without one. The type's
    // name comes from typeid on a reference, which gives the type the object was made with.
    const auto* ours = dynamic_cast<const Engine::Exception*>(&exception);
    Report({CrashlyticsActionWrapper::Kind::Exception, Engine::FullNameOf(typeid(exception)), exception.what(),
            ours ? ours->StackTrace() : ""});
}
// The pointer must hold an exception, since rethrowing a null one is undefined. Throwing it again
// is how the object inside is reached.
void FirebaseCrashlyticsWrapper::LogException(const std::exception_ptr& exception) {
    try {
        std::rethrow_exception(exception);
    } catch (const std::exception& known) {
        LogException(known);
    } catch (...) {
        LogException(Engine::Exception("something that is no exception"));
    }
}
void FirebaseCrashlyticsWrapper::Log(const std::string& message) {
    Report({CrashlyticsActionWrapper::Kind::Log, message, {}, {}});
}
void FirebaseCrashlyticsWrapper::SetCustomKey(const std::string& key, const std::string& value) {
    Report({CrashlyticsActionWrapper::Kind::Key, key, value, {}});
}
// isOnline counts only when neither kind of network is reported.
void FirebaseCrashlyticsWrapper::SetNetworkType(Engine::Reachability reachability, bool isOnline) {
    constexpr const char* key = "network_type";
    switch (reachability) {
        case Engine::Reachability::CarrierData:
            return SetCustomKey(key, "data");
        case Engine::Reachability::LocalAreaNetwork:
            return SetCustomKey(key, "wifi");
        case Engine::Reachability::NotReachable:
            return SetCustomKey(key, isOnline ? "online" : "offline");
    }
    SetCustomKey(key, "offline");
}
void FirebaseCrashlyticsWrapper::SetAuthID(const std::string& id) {
    if (!id.empty())
        SetCustomKey("profile_id", id);
}

bool FirebaseCrashlyticsWrapper::IsInitialized() { return Queue::The().IsInitialized(); }
void FirebaseCrashlyticsWrapper::SetInitialized(bool isInitialized) { Queue::The().SetInitialized(isInitialized); }
void FirebaseCrashlyticsWrapper::AfterInit() { Queue::The().SendAll(); }

}  // namespace QARVO::Dunrail
