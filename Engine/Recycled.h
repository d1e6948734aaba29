#pragma once

#include <cstddef>

namespace Engine {

// Memory for what comes and goes while a run is played: a block that was given back serves the next one of about that
// size. For the main thread.

void* TakeBlock(std::size_t size);
void GiveBlockBack(void* block, std::size_t size);

/// Has `std::allocate_shared` take such blocks.
template <class T>
struct Recycled {
    using value_type = T;

    Recycled() = default;
    template <class U>
    Recycled(const Recycled<U>&) {}

    T* allocate(std::size_t count) { return static_cast<T*>(TakeBlock(count * sizeof(T))); }
    void deallocate(T* block, std::size_t count) { GiveBlockBack(block, count * sizeof(T)); }
    friend bool operator==(const Recycled&, const Recycled&) { return true; }
};

}  // namespace Engine
