/*
 * Puts malloc and free behind the global new and delete, with one atomic counter; plain new[] ends
 * up here too, over-aligned requests do not.
 */
#include "bench/allocations.h"

#include <atomic>
#include <cstdlib>
#include <new>

namespace {
std::atomic<uint64_t> g_count = 0;
}

uint64_t allocationCount()
{
    return g_count;
}

void* operator new(size_t size)
{
    ++g_count;
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept
{
    std::free(memory);
}

void operator delete(void* memory, size_t) noexcept
{
    std::free(memory);
}
