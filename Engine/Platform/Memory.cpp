#include "Engine/Platform/Memory.h"

#include <cstdlib>
#ifdef __GLIBC__
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <new>
#endif

namespace Engine {

void TakeLargePages() {
#ifdef __GLIBC__
    mallopt(M_ARENA_MAX, 1);              // the heaps of single threads would have small pages
    mallopt(M_MMAP_THRESHOLD, 32 << 20);  // a song lies among the rest
    mallopt(M_TOP_PAD, 256 << 20);        // more than the game fills: what nobody touches takes no room
    char* const end = static_cast<char*>(sbrk(0));
    ::operator delete(::operator new(1 << 20));  // no longer fits, so the heap grows
    madvise(end, static_cast<char*>(sbrk(0)) - end, MADV_HUGEPAGE);
#endif
}

void ReturnFreeMemory() {
#ifdef __GLIBC__
    malloc_trim(0);
#endif
}

}  // namespace Engine
