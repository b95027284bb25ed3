// Four floats at a time, on processors that can.
#pragma once

#include <cstring>

#include "ga/math/km.h"

namespace ga::math {

using Float4 = float __attribute__((vector_size(16)));

inline Float4 Row(const kmMat4& m, int row)
{
    Float4 values;
    std::memcpy(&values, m.m + 4 * row, sizeof values);
    return values;
}

inline void SetRow(kmMat4& m, int row, Float4 values)
{
    std::memcpy(m.m + 4 * row, &values, sizeof values);
}

// Rows become columns.
inline void Transpose(Float4 (&rows)[4])
{
    const Float4 low01 = __builtin_shufflevector(rows[0], rows[1], 0, 4, 1, 5);
    const Float4 high01 = __builtin_shufflevector(rows[0], rows[1], 2, 6, 3, 7);
    const Float4 low23 = __builtin_shufflevector(rows[2], rows[3], 0, 4, 1, 5);
    const Float4 high23 = __builtin_shufflevector(rows[2], rows[3], 2, 6, 3, 7);
    rows[0] = __builtin_shufflevector(low01, low23, 0, 1, 4, 5);
    rows[1] = __builtin_shufflevector(low01, low23, 2, 3, 6, 7);
    rows[2] = __builtin_shufflevector(high01, high23, 0, 1, 4, 5);
    rows[3] = __builtin_shufflevector(high01, high23, 2, 3, 6, 7);
}

}  // namespace ga::math
