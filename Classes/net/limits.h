// How much memory a server can claim.
#pragma once

#include <cstddef>

// Of a message once it is inflated, of what is inflated out of one, and of all fragments that wait together.
inline constexpr size_t kLargestMessage = 4 << 20;
