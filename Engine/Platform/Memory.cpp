/*
 * Gives freed heap memory back through glibc; elsewhere does nothing.
 */
#include "Engine/Platform/Memory.h"

#include <cstdlib>
#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace Engine {

void ReturnFreeMemory() {
#ifdef __GLIBC__
    malloc_trim(0);
#endif
}

}  // namespace Engine
