#pragma once

#include <algorithm>
#include <cstdio>
#include <vector>

namespace Desktop {

/// How long the frames took.
class FrameTimes {
public:
    void Add(double seconds) { _all.push_back(seconds * 1000.0); }
    void Print() {
        if (_all.empty())
            return;
        std::sort(_all.begin(), _all.end());
        const auto at = [&](double part) {
            return _all[static_cast<std::size_t>(part * static_cast<double>(_all.size() - 1))];
        };
        std::printf("%zu frames: median %.1f ms, 99th percentile %.1f ms, worst %.1f ms\n", _all.size(),
                    at(0.5), at(0.99), at(1.0));
    }

private:
    std::vector<double> _all;
};

}  // namespace Desktop
