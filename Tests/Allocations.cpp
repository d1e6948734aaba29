/*
 * Counts how often each thread asks for memory by replacing the global new operators, and
 * AllocationCount() reads that counter. Memory from malloc and from aligned_alloc both goes back
 * through free.
 */
#include "Tests/Allocations.h"

#include <cstdlib>
#include <new>

static thread_local long count = 0;
long AllocationCount() { return count; }

// They replace the standard ones in the whole test program; those for lists and others end here, too.
void* operator new(std::size_t size) {
    // Counted before malloc is tried, so a request that fails counts too.
    ++count;
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
void* operator new(std::size_t size, const std::nothrow_t&) noexcept {
    ++count;
    return std::malloc(size);
}
void* operator new(std::size_t size, std::align_val_t alignment) {
    ++count;
    const auto step = static_cast<std::size_t>(alignment);
    // aligned_alloc wants a multiple of the alignment: 20 bytes at 16 become (20 + 15) / 16 * 16 =
    // 32.
    if (void* memory = std::aligned_alloc(step, (size + step - 1) / step * step))
        return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }
void operator delete(void* memory, std::align_val_t) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t, std::align_val_t) noexcept { std::free(memory); }
