// Four floats at a time, on processors that can.
#pragma once

#include <cstring>

#include "ga/math/km.h"

namespace ga::math {

using Float4 = float __attribute__((vector_size(16)));

inline Float4 Row(const kmMat4& m, int row)
{
    Float4 values;
    // kmMat4 is aligned only for single floats, while a direct vector load could need 16 bytes.
    std::memcpy(&values, m.m + 4 * row, sizeof values);
    return values;
}

inline void SetRow(kmMat4& m, int row, Float4 values)
{
    std::memcpy(m.m + 4 * row, &values, sizeof values);
}

// For matrices without a projection part, whatever theirs holds.
inline void SimpleMultiply(kmMat4& out, const kmMat4& a, const kmMat4& b)
{
    // b is read completely before out is written, and each row of a before the same row of out, so
    // out may be a or b.
    const Float4 b0 = Row(b, 0), b1 = Row(b, 1), b2 = Row(b, 2), b3 = Row(b, 3);
    for (int r = 0; r < 4; ++r) {
        const Float4 from = Row(a, r);
        // The fourth float of a's rows is never used. Translations (1, 2, 3) in a and (4, 5, 6) in
        // b, without rotation, add up to (5, 7, 9).
        Float4 row = from[0] * b0 + from[1] * b1 + from[2] * b2;
        if (r == 3)
            row += b3;
        row[3] = r == 3;
        SetRow(out, r, row);
    }
}

// Rows become columns.
inline void Transpose(Float4 (&rows)[4])
{
    // Indices 0 to 3 pick from the first vector, 4 to 7 from the second: low01 is r0[0], r1[0],
    // r0[1], r1[1], and its first half joined with that of low23 is the first column.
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
