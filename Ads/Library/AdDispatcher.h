#pragma once

#include <functional>

namespace QARVO::Ads {

/// Brings what an ad network reports, on whatever thread, to the main thread: one notification a frame.
class AdDispatcher {
public:
    /// Any thread. While four wait already, other threads wait for the main thread; it makes room itself.
    static void Enqueue(std::function<void()> handler);
    static void Update();
    static void Clear();  // what an earlier game left behind
};

}  // namespace QARVO::Ads
