// Choices by chance.
#pragma once

#include <algorithm>
#include <cstdint>
#include <map>

#include "ga/math/util.h"

// From 0 to count - 1, all equally likely. The count must be positive.
inline size_t RandomIndex(size_t count)
{
    return std::min(static_cast<size_t>(count * ga::math::MathRandFloat(0, 1)), count - 1);
}

// One of the keys that `isAllowed`, by their weights. -1 when there is none, and for a draw of exactly 0.
template <class Filter>
int ChooseByWeight(const std::map<int, int>& weights, Filter isAllowed)
{
    if (weights.empty())
        return -1;
    int64_t total = 0;
    for (const auto& [key, weight] : weights)
        total += isAllowed(key) ? weight : 0;

    const float draw = ga::math::MathRandFloat(0, 1);
    int chosen = -1;
    float start = 0;
    for (const auto& [key, weight] : weights) {
        if (!isAllowed(key))
            continue;
        if (start < draw)
            chosen = key;
        // Without any weight the first has it all.
        start += total != 0 ? static_cast<float>(weight) / static_cast<float>(total) : 1;
    }
    return chosen;
}
