#include "Engine/Recycled.h"

#include <array>
#include <new>
#include <vector>

namespace Engine {

namespace {
constexpr std::size_t BlockStep = 128, LargestBlock = 4096;
std::size_t ListFor(std::size_t size) { return (size + BlockStep - 1) / BlockStep; }
struct FreeBlocks {
    std::array<std::vector<void*>, LargestBlock / BlockStep + 1> lists;  // one for each size
    ~FreeBlocks() {
        for (const auto& list : lists)
            for (void* block : list)
                ::operator delete(block);
    }
} freeBlocks;
}  // namespace

void* TakeBlock(std::size_t size) {
    if (size > LargestBlock)
        return ::operator new(size);
    auto& blocks = freeBlocks.lists[ListFor(size)];
    if (blocks.empty())
        return ::operator new(ListFor(size) * BlockStep);
    void* block = blocks.back();
    blocks.pop_back();
    return block;
}
void GiveBlockBack(void* block, std::size_t size) {
    if (size > LargestBlock)
        return ::operator delete(block);
    freeBlocks.lists[ListFor(size)].push_back(block);
}

}  // namespace Engine
