#include "Engine/Recycled.h"

#include "Engine/Application.h"

#include <array>
#include <new>
#include <vector>

// They find whoever uses a block that was given back, and do nothing without the sanitizer.
#if __has_include(<sanitizer/asan_interface.h>)
#include <sanitizer/asan_interface.h>
#else
#define ASAN_POISON_MEMORY_REGION(block, size)
#define ASAN_UNPOISON_MEMORY_REGION(block, size)
#endif

namespace Engine {

namespace {
constexpr std::size_t BlockStep = 128, LargestBlock = 4096;
std::size_t ListFor(std::size_t size) { return (size + BlockStep - 1) / BlockStep; }
using FreeBlocks = std::array<std::vector<void*>, LargestBlock / BlockStep + 1>;  // a list for each size
FreeBlocks& Free() {
    static FreeBlocks& blocks = *new FreeBlocks;  // lasts, for whatever goes last of all gives some back
    return blocks;
}
/// Other threads go to the heap, also with what came from here.
bool IsKept(std::size_t size) { return size <= LargestBlock && Application::IsMainThread(); }
}  // namespace

void* TakeBlock(std::size_t size) {
    const std::size_t list = ListFor(size);
    if (!IsKept(size) || Free()[list].empty())
        return ::operator new(list * BlockStep);
    void* const block = Free()[list].back();
    Free()[list].pop_back();
    ASAN_UNPOISON_MEMORY_REGION(block, list * BlockStep);
    return block;
}
void GiveBlockBack(void* block, std::size_t size) {
    if (!IsKept(size))
        return ::operator delete(block);
    ASAN_POISON_MEMORY_REGION(block, ListFor(size) * BlockStep);
    Free()[ListFor(size)].push_back(block);
}

}  // namespace Engine
