#include "Ads/Library/AdDispatcher.h"

#include "Engine/Application.h"
#include "Foundation/Threads/ConcurrentRingBuffer.h"

#include <mutex>

namespace QARVO::Ads {

static ConcurrentRingBuffer<std::function<void()>> executionQueue(4);
static std::mutex producers;  // the buffer takes from one thread at a time

void AdDispatcher::Enqueue(std::function<void()> handler) {
    if (!Engine::Application::IsMainThread()) {
        const std::scoped_lock lock(producers);
        executionQueue.Enqueue(std::move(handler));
        return;
    }
    // The main thread is the one that makes room: waiting here, it would wait for itself.
    for (;; Update()) {
        const std::unique_lock lock(producers, std::try_to_lock);
        if (lock && executionQueue.TryEnqueue(handler))
            return;
    }
}
void AdDispatcher::Update() {
    if (const auto next = executionQueue.TryDequeue())
        (*next)();
}
void AdDispatcher::Clear() {
    while (executionQueue.TryDequeue()) {
    }
}

}  // namespace QARVO::Ads
