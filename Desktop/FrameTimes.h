/*
 * Collects the duration of each frame in seconds and prints a summary in milliseconds.
 */
#pragma once

#include <algorithm>
#include <cstdio>
#include <vector>

namespace Desktop {

/// How long the frames took, and when the worst came.
class FrameTimes {
public:
    void Add(double seconds, double when) {
        // Kept apart from the list, because sorting in Print loses the order of the frames.
        if (seconds > _worst) {
            _worst = seconds;
            _whenWorst = when;
        }
        _all.push_back(seconds);
    }
    void Print() {
        if (_all.empty())
            return;
        std::sort(_all.begin(), _all.end());
        // Rounds down to a frame that was measured: of 100 frames, 0.99 picks index 98 and 1.0 the
        // last.
        const auto at = [&](double part) {
            return 1000.0 * _all[static_cast<std::size_t>(part * static_cast<double>(_all.size() - 1))];
        };
        std::printf("%zu frames: median %.1f ms, 99th percentile %.1f ms, worst %.1f ms at %.2f s\n", _all.size(),
                    at(0.5), at(0.99), at(1.0), _whenWorst);
    }

private:
    std::vector<double> _all;
    double _worst = 0.0;
    double _whenWorst = 0.0;
};

}  // namespace Desktop
