// Compares records of floats, such as vectors and matrices: EXPECT_THAT(Floats(v), Near({1, 2, 3})).
#pragma once

#include <gmock/gmock.h>

#include <cstring>
#include <vector>

template <class Record>
std::vector<float> Floats(const Record& record)
{
    static_assert(sizeof record % sizeof(float) == 0);
    std::vector<float> floats(sizeof record / sizeof(float));
    std::memcpy(floats.data(), &record, sizeof record);
    return floats;
}

inline auto Near(const std::vector<float>& expected, float tolerance = 1e-4f)
{
    return testing::Pointwise(testing::FloatNear(tolerance), expected);
}
