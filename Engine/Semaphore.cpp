/*
 * Hands out places to coroutines in the order in which they ask. Entering takes a free place or
 * joins the queue; a place that is destroyed goes straight to the first in the queue, so `free` is
 * above 0 only while nobody waits. Waits are finished outside the lock, because that may resume a
 * coroutine which enters or leaves again.
 */
#include "Engine/Semaphore.h"

#include "Engine/Platform/Exception.h"

#include <algorithm>
#include <deque>

namespace Engine {

struct Semaphore::State : std::enable_shared_from_this<State> {
    using Wait = std::shared_ptr<TaskResult<Place>>;
    struct Waiting {
        Wait wait;
        std::shared_ptr<void> cancellation;
    };

    explicit State(int places) : free(places) {}
    ~State() {
        for (const Waiting& each : queue)
            each.wait->Abandon();
    }

    // The value comes first: finishing may resume the waiter at once, and he takes it.
    void Let(const Wait& in) {
        in->value.emplace(Place(shared_from_this()));
        in->Finish(nullptr);
    }
    /// The wait's place in the queue, which it has until it is let in or gives up.
    auto Find(const Wait& wait) { return std::ranges::find(queue, wait, &Waiting::wait); }

    void Enter(const Wait& wait) {
        {
            const std::scoped_lock lock(mutex);
            if (free == 0) {
                queue.push_back({wait, nullptr});
                return;
            }
            --free;
        }
        Let(wait);
    }
    // With 1 place and two callers, the second queues at `free` 0; when the first leaves, the
    // second is let in and `free` stays 0 until he leaves too.
    void Leave() {
        Wait next;
        {
            const std::scoped_lock lock(mutex);
            if (queue.empty()) {
                ++free;
                return;
            }
            next = std::move(queue.front().wait);
            queue.pop_front();
        }
        Let(next);
    }
    void GiveUp(const Wait& wait) {
        {
            const std::scoped_lock lock(mutex);
            // Whoever was let in has left the queue, so a late cancellation finds nothing and he
            // keeps his place.
            const auto found = Find(wait);
            if (found == queue.end())
                return;
            queue.erase(found);
        }
        wait->Finish(std::make_exception_ptr(CancelledException("The operation was cancelled.")));
    }
    void Hold(const Wait& wait, std::shared_ptr<void> cancellation) {
        const std::scoped_lock lock(mutex);
        if (const auto found = Find(wait); found != queue.end())
            found->cancellation = std::move(cancellation);
    }

    std::mutex mutex;
    int free;
    std::deque<Waiting> queue;
};

Semaphore::Semaphore(int places) : _state(std::make_shared<State>(places)) {}
Semaphore::Place::~Place() {
    if (_semaphore)
        _semaphore->Leave();
}
Task<Semaphore::Place> Semaphore::Enter(const CancellationToken& cancellation) const {
    const auto wait = std::make_shared<TaskResult<Place>>();
    if (cancellation.IsCancelled()) {
        wait->Finish(std::make_exception_ptr(CancelledException("The operation was cancelled.")));
        return Task<Place>(wait);
    }
    _state->Enter(wait);
    // Weak pointers, so that the callback keeps neither the state nor the wait alive.
    _state->Hold(wait, cancellation.WhenCancelled([state = std::weak_ptr(_state), weak = std::weak_ptr(wait)] {
        const auto semaphore = state.lock();
        if (const auto held = weak.lock(); semaphore && held)
            semaphore->GiveUp(held);
    }));
    return Task<Place>(wait);
}

}  // namespace Engine
