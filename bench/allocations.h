// Counts what the benchmarks allocate.
#pragma once

#include <cstdint>

// Calls of "new" so far, on all threads.
uint64_t allocationCount();
