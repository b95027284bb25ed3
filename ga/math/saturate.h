// Converts numbers of files, servers and scripts, for which a plain cast may be undefined.
#pragma once

#include <limits>
#include <type_traits>
#include <utility>

namespace ga::math {

// Integer types lose the fraction; what is beyond them becomes their nearest value, and NaN becomes 0.
template <class To, class From>
constexpr To saturate(From value)
{
    using Limits = std::numeric_limits<To>;
    if constexpr (std::is_floating_point_v<To>) {
        return static_cast<To>(value);
    } else if constexpr (std::is_floating_point_v<From>) {
        if (value != value)
            return 0;
        if (value <= static_cast<From>(Limits::min()))
            return Limits::min();
        return value >= static_cast<From>(Limits::max()) ? Limits::max() : static_cast<To>(value);
    } else {
        if (std::cmp_less(value, Limits::min()))
            return Limits::min();
        return std::cmp_greater(value, Limits::max()) ? Limits::max() : static_cast<To>(value);
    }
}

}  // namespace ga::math
