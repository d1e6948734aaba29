#pragma once

#include "Engine/Platform/DateTime.h"

#include <atomic>
#include <chrono>

namespace Engine {

/// Measures real time, summed over any number of starts and stops.
class Stopwatch {
public:
    static Stopwatch Started() {
        Stopwatch watch;
        watch.Start();
        return watch;
    }

    void Start() {
        if (!_isRunning)
            _since = Now();
        _isRunning = true;
    }
    void Stop() {
        _sum = Sum();
        _isRunning = false;
    }
    void Reset() { *this = Stopwatch(); }  // stops it, too
    void Restart() { *this = Started(); }

    bool IsRunning() const { return _isRunning; }
    TimeSpan Elapsed() const { return {std::chrono::duration_cast<std::chrono::nanoseconds>(Sum()).count() / 100}; }
    std::int64_t ElapsedMilliseconds() const { return Elapsed().ticks / TimeSpan::TicksPerMillisecond; }
    std::int64_t ElapsedTicks() const { return Elapsed().ticks; }
    static constexpr std::int64_t TicksPerSecond = TimeSpan::TicksPerSecond;

    /// From now on each look at any watch comes 0.1 ms after the last one, whatever the time. So a replay
    /// cuts its work into the same frames on a fast and on a slow machine.
    static void GoByLooks(bool goByLooks = true) { _looks = goByLooks ? 0 : -1; }

private:
    using Clock = std::chrono::steady_clock;

    static Clock::time_point Now() {
        return _looks < 0 ? Clock::now() : Clock::time_point(std::chrono::microseconds(100) * ++_looks);
    }

    Clock::duration Sum() const { return _isRunning ? _sum + (Now() - _since) : _sum; }

    Clock::duration _sum{};
    Clock::time_point _since;
    bool _isRunning = false;

    static inline std::atomic<std::int64_t> _looks = -1;  // below 0: watches show the real time
};

}  // namespace Engine
