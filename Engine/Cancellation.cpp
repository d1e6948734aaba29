/*
 * Lets a source and its tokens share one state, and makes the registered calls when it is
 * cancelled. The state holds the calls weakly, so dropping the handle withdraws one. A linked
 * source registers with its parent in the same way, so cancelling passes down but never up.
 */
#include "Engine/Cancellation.h"

#include "Engine/Platform/Exception.h"

#include <atomic>
#include <mutex>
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
        // Made without the lock, as a call may itself register or cancel here and the mutex is not
        // recursive.
        for (const auto& call : due)
            if (const auto held = call.lock())
                (*held)();
    }
};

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
        // Cancel() sets the flag under the same lock, so a call is either listed in time or made
        // below, never missed.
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
    // Held weakly, because the state owns the link and the link owns this function: a strong
    // pointer would keep the state alive for good.
    _state->link = parent.WhenCancelled([child = std::weak_ptr(_state)] {
        if (const auto state = child.lock())
            state->Cancel();
    });
}
void CancellationSource::Cancel() const { _state->Cancel(); }

}  // namespace Engine
