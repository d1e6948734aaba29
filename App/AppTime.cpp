/*
 * Keeps the client's time, read from the device at most about once a second, and works out the
 * server's time by adding the client time that has passed since the last sync.
 */
#include "App/AppTime.h"

namespace QARVO::Dunrail {

Engine::DateTime CurrentDateTimeClock::Now() {
    const int ticks = Engine::MillisecondsSinceBoot() & 0x7FFFFFFF;
    const std::scoped_lock lock(_mutex);
    // With 5000 cached, a count of 6000 still gets the cached time and 6001 reads anew. The mask
    // keeps counts from being negative, so the subtraction can't overflow.
    const bool isFresh = ticks >= _nowCacheTime && ticks - _nowCacheTime <= 1000;  // the count starts over
    if (!isFresh) {
        _nowCacheTime = ticks;
        _nowCache = Engine::DateTime::Now();
    }
    return _nowCache;
}
bool CurrentDateTimeClock::Compare(const IDateTimeClock* other) const {
    return dynamic_cast<const CurrentDateTimeClock*>(other) != nullptr;
}

Engine::DateTime AppServerTime::ServerTime() const {
    const std::scoped_lock lock(_mutex);
    return _lastServerTime + (_clientTime.Now() - _lastSyncTime);
}
void AppServerTime::SetServerTime(Engine::DateTime serverTime) {
    const std::scoped_lock lock(_mutex);
    // Both values change under one lock, so that no reader pairs a new server time with an old
    // sync time.
    _lastServerTime = serverTime;
    _lastSyncTime = _clientTime.Now();
}

std::int64_t AppTime::ClientUnixTime() const {
    return (ClientTime().ToUtc() - Engine::DateTime::UnixEpoch()).ticks / Engine::TimeSpan::TicksPerMillisecond;
}

}  // namespace QARVO::Dunrail
