/*
 * Reads numbers from the environment and measures the heap, from whichever allocator is in use.
 */
#include "tests/support/long_runs.h"

#include <malloc.h>

#include <cstdlib>

// The address sanitizer keeps a heap of its own.
extern "C" [[gnu::weak]] size_t __sanitizer_get_current_allocated_bytes();

unsigned setting(const char* name, unsigned fallback)
{
    const char* value = std::getenv(name);
    // A text that is no number gives 0, not the fallback.
    return value ? static_cast<unsigned>(std::atoi(value)) : fallback;
}

size_t heapInUse()
{
    // The weak symbol is null unless the sanitizer is linked in.
    return __sanitizer_get_current_allocated_bytes ? __sanitizer_get_current_allocated_bytes()
                                                   : mallinfo2().uordblks;
}
