#include "Engine/Cancellation.h"

#include "Engine/Platform/Exception.h"

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>
#include <vector>

namespace Engine {

struct CancellationState {
    std::atomic<bool> isCancelled = false;
    std::mutex mutex;
    std::vector<std::weak_ptr<std::function<void()>>> calls;
    std::shared_ptr<void> link;  // to the parent; tokens need it when the source is gone

    void Cancel() {
        std::vector<std::weak_ptr<std::function<void()>>> due;
        {
            const std::scoped_lock lock(mutex);
            if (isCancelled.exchange(true))
                return;
            due.swap(calls);
        }
        for (const auto& call : due)
            if (const auto held = call.lock())
                (*held)();
    }
};

namespace {

/// Cancels at a moment. One thread for all, started with the first.
class Alarm {
public:
    using Clock = std::chrono::steady_clock;

    static Alarm& The() {
        static Alarm alarm;
        return alarm;
    }
    void Add(Clock::time_point at, std::weak_ptr<CancellationState> state) {
        const std::scoped_lock lock(_mutex);
        _due.emplace(at, std::move(state));
        if (!_thread.joinable())
            _thread = std::jthread([this](const std::stop_token& stop) { Work(stop); });
        _changed.notify_one();
    }

private:
    void Work(const std::stop_token& stop) {
        std::unique_lock lock(_mutex);
        while (!stop.stop_requested()) {
            if (_due.empty()) {
                _changed.wait(lock, stop, [this] { return !_due.empty(); });
            } else if (const auto next = _due.begin()->first; next > Clock::now()) {
                _changed.wait_until(lock, stop, next, [this, next] { return _due.begin()->first < next; });
            } else {
                const auto state = _due.begin()->second.lock();
                _due.erase(_due.begin());
                lock.unlock();
                if (state)
                    state->Cancel();
                lock.lock();
            }
        }
    }

    std::mutex _mutex;
    std::condition_variable_any _changed;
    std::multimap<Clock::time_point, std::weak_ptr<CancellationState>> _due;
    std::jthread _thread;  // last: it is joined before the rest goes
};

}  // namespace

bool CancellationToken::IsCancelled() const { return _state && _state->isCancelled; }
void CancellationToken::ThrowIfCancelled() const {
    if (IsCancelled())
        throw CancelledException("The operation was cancelled.");
}
std::shared_ptr<void> CancellationToken::WhenCancelled(std::function<void()> call) const {
    auto held = std::make_shared<std::function<void()>>(std::move(call));
    if (!_state)
        return held;
    {
        const std::scoped_lock lock(_state->mutex);
        if (!_state->isCancelled) {
            std::erase_if(_state->calls, [](const auto& known) { return known.expired(); });
            _state->calls.push_back(held);
            return held;
        }
    }
    (*held)();
    return held;
}

CancellationSource::CancellationSource() : _state(std::make_shared<CancellationState>()) {}
CancellationSource::CancellationSource(const CancellationToken& parent) : CancellationSource() {
    _state->link = parent.WhenCancelled([child = std::weak_ptr(_state)] {
        if (const auto state = child.lock())
            state->Cancel();
    });
}
void CancellationSource::Cancel() const { _state->Cancel(); }
void CancellationSource::CancelAfter(double milliseconds) const {
    const std::chrono::duration<double, std::milli> wait(milliseconds);
    Alarm::The().Add(Alarm::Clock::now() + std::chrono::duration_cast<Alarm::Clock::duration>(wait), _state);
}

}  // namespace Engine
