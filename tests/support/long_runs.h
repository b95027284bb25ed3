// For tests that can be asked to run much longer than the suite lets them.
#pragma once

#include <cstddef>

// The number in this environment variable, if it is set.
unsigned setting(const char* name, unsigned fallback);

// Bytes that are allocated now.
size_t heapInUse();
