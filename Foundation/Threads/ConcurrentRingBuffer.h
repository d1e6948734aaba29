#pragma once

#include "Foundation/Threads/Volatile.h"

#include <bit>
#include <chrono>
#include <optional>
#include <thread>
#include <vector>

namespace QARVO::Ads {

/// Hands results of background work to the main thread, in order and without a lock.
///
/// Exactly one thread puts in and one takes out at a time. Whoever has several producers puts a lock around
/// them.
template <class T>
class ConcurrentRingBuffer {
public:
    /// Room for at least so many items: the next power of two, and never less than 2.
    explicit ConcurrentRingBuffer(int capacity)
        : _entries(std::bit_ceil(capacity < 2 ? 2u : static_cast<unsigned>(capacity))),
          _modMask(static_cast<int>(_entries.size()) - 1) {}

    int Capacity() const { return static_cast<int>(_entries.size()); }
    int Count() const { return static_cast<int>(_producerCursor.ReadFullFence() - _consumerCursor.ReadFullFence()); }

    /// The slot of the n-th item that was ever put in, counted from 1.
    T& operator[](std::int64_t sequence) { return _entries[sequence & _modMask]; }

    /// Waits while the buffer is full. Never call it on the thread that takes out.
    void Enqueue(T item) {
        for (int turn = 0; IsFull(); ++turn)
            Pause(turn);
        Publish(std::move(item));
    }
    bool TryEnqueue(T item) {  // false when full
        if (IsFull())
            return false;
        Publish(std::move(item));
        return true;
    }

    std::optional<T> TryDequeue() {
        if (IsEmpty())
            return {};
        return Dequeue();
    }
    /// Waits until there is an item.
    T Dequeue() {
        for (int turn = 0; IsEmpty(); ++turn)
            Pause(turn);
        const std::int64_t next = _consumerCursor.ReadUnfenced() + 1;
        T item = std::move((*this)[next]);
        _consumerCursor.WriteFullFence(next);
        return item;
    }

private:
    bool IsFull() const { return Count() >= Capacity(); }
    bool IsEmpty() const { return Count() <= 0; }

    void Publish(T item) {
        const std::int64_t next = _producerCursor.ReadUnfenced() + 1;
        (*this)[next] = std::move(item);
        _producerCursor.WriteReleaseFence(next);
    }

    /// Spins first, for the other side is mostly quick. In the background it may stand still for minutes.
    static void Pause(int turn) {
        if (turn < 64)
            return;
        if (turn < 256)
            std::this_thread::yield();
        else
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }

    std::vector<T> _entries;
    std::int64_t _modMask;
    Volatile::PaddedLong _consumerCursor;  // the number of the item taken last
    Volatile::PaddedLong _producerCursor;  // the number of the item put in last
};

}  // namespace QARVO::Ads
