/*
 * Wraps a 64-bit atomic in padding and offers its reads and writes at several strengths of memory
 * ordering. A writer that publishes other data needs at least the release store, paired with an
 * acquire load in the reader. The exchange and add methods name no order and so run sequentially
 * consistent.
 */
#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <string>

namespace QARVO::Ads {

class Volatile {
public:
    static constexpr std::size_t CacheLineSize = 64;

    /// A counter that two threads watch, on a cache line of its own, whatever lies beside it.
    class PaddedLong {
    public:
        explicit PaddedLong(std::int64_t value = 0) : _value(value) {}

        std::int64_t ReadUnfenced() const { return _value.load(std::memory_order_relaxed); }
        std::int64_t ReadCompilerOnlyFence() const {
            std::atomic_signal_fence(std::memory_order_seq_cst);
            return ReadUnfenced();
        }
        std::int64_t ReadAcquireFence() const { return _value.load(std::memory_order_acquire); }
        std::int64_t ReadFullFence() const { return _value.load(std::memory_order_seq_cst); }

        void WriteUnfenced(std::int64_t value) { _value.store(value, std::memory_order_relaxed); }
        void WriteCompilerOnlyFence(std::int64_t value) {
            WriteUnfenced(value);
            std::atomic_signal_fence(std::memory_order_seq_cst);
        }
        void WriteReleaseFence(std::int64_t value) { _value.store(value, std::memory_order_release); }
        void WriteFullFence(std::int64_t value) { _value.store(value, std::memory_order_seq_cst); }

        // Takes the new value first and the expected one second, the reverse of the standard call.
        // On a mismatch the value found goes into the local copy, so the caller learns only false.
        bool AtomicCompareExchange(std::int64_t value, std::int64_t expected) {
            return _value.compare_exchange_strong(expected, value);
        }
        std::int64_t AtomicExchange(std::int64_t value) { return _value.exchange(value); }
        // fetch_add returns the value from before, so delta is added again: 5 with a delta of -1
        // returns 4.
        std::int64_t AtomicAddAndGet(std::int64_t delta) { return _value.fetch_add(delta) + delta; }
        std::int64_t AtomicIncrementAndGet() { return AtomicAddAndGet(1); }
        std::int64_t AtomicDecrementAndGet() { return AtomicAddAndGet(-1); }

        std::string ToString() const { return std::to_string(ReadFullFence()); }

    private:
        // With 64 bytes before and 56 after, the 64-byte line around the value stays inside this
        // object at any 8-byte alignment.
        [[maybe_unused]] std::byte _before[CacheLineSize]{};
        std::atomic<std::int64_t> _value;
        [[maybe_unused]] std::byte _after[CacheLineSize - sizeof(std::int64_t)]{};
    };
};
static_assert(sizeof(Volatile::PaddedLong) == 2 * Volatile::CacheLineSize);

}  // namespace QARVO::Ads
