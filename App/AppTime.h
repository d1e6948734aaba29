#pragma once

#include "Engine/Platform/DateTime.h"

#include <memory>
#include <mutex>

namespace QARVO::Dunrail {

/// Says what time it is.
struct IDateTimeClock {
    virtual ~IDateTimeClock() = default;
    virtual Engine::DateTime Now() = 0;                           // any thread
    virtual bool Compare(const IDateTimeClock* other) const = 0;  // whether it is the same kind of clock, set alike
};

/// The device's local time, looked at once a second.
class CurrentDateTimeClock final : public IDateTimeClock {
public:
    Engine::DateTime Now() override;
    bool Compare(const IDateTimeClock* other) const override;

private:
    std::mutex _mutex;  // of both: the time belongs to its tick count
    int _nowCacheTime = 0;
    Engine::DateTime _nowCache = Engine::DateTime::Now();
};

/// What the player's device shows. Whatever the game grants by the day goes by it.
class AppClientTime {
public:
    Engine::DateTime Now() const { return _clock->Now(); }
    Engine::DateTime Today() const { return Now().Date(); }

    IDateTimeClock& Clock() const { return *_clock; }
    void SetClock(std::unique_ptr<IDateTimeClock> clock) { _clock = std::move(clock); }  // before others read it

private:
    std::unique_ptr<IDateTimeClock> _clock = std::make_unique<CurrentDateTimeClock>();
};

/// What the back end's clock should show by now: what it last said, and the client time since then.
class AppServerTime {
public:
    explicit AppServerTime(const AppClientTime& clientTime)
        : _clientTime(clientTime), _lastServerTime(clientTime.Now()), _lastSyncTime(_lastServerTime) {}

    Engine::DateTime ServerTime() const;
    void SetServerTime(Engine::DateTime serverTime);

private:
    const AppClientTime& _clientTime;
    mutable std::mutex _mutex;  // always taken before the client clock's
    Engine::DateTime _lastServerTime;
    Engine::DateTime _lastSyncTime;
};

/// The two clocks of the game. Any thread may ask.
class AppTime {
public:
    Engine::DateTime ClientTime() const { return _client.Now(); }
    Engine::DateTime ClientToday() const { return _client.Today(); }
    std::int64_t ClientUnixTime() const;  // milliseconds since 1970 began, in UTC
    Engine::DateTime ServerTime() const { return _server.ServerTime(); }
    void SetServerTime(Engine::DateTime serverTime) { _server.SetServerTime(serverTime); }

    AppClientTime& Client() { return _client; }

private:
    AppClientTime _client;
    AppServerTime _server{_client};
};

}  // namespace QARVO::Dunrail
