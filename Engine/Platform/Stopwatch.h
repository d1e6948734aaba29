#pragma once

#include "Engine/Platform/DateTime.h"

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
            _since = Clock::now();
        _isRunning = true;
    }
    void Stop() {
        _sum = Sum();
        _isRunning = false;
    }
    void Reset() { *this = Stopwatch(); }  // stops it, too
    void Restart() { *this = Started(); }

    bool IsRunning() const { return _isRunning; }
    TimeSpan Elapsed() const {
        return {std::chrono::duration_cast<std::chrono::nanoseconds>(Sum()).count() / 100};
    }
    std::int64_t ElapsedMilliseconds() const { return Elapsed().ticks / TimeSpan::TicksPerMillisecond; }
    std::int64_t ElapsedTicks() const { return Elapsed().ticks; }
    static constexpr std::int64_t TicksPerSecond = TimeSpan::TicksPerSecond;

private:
    using Clock = std::chrono::steady_clock;

    Clock::duration Sum() const { return _isRunning ? _sum + (Clock::now() - _since) : _sum; }

    Clock::duration _sum{};
    Clock::time_point _since;
    bool _isRunning = false;
};

}  // namespace Engine
