// Vectors, matrices and their arithmetic: plain records of floats that are copied freely. A
// default-constructed record is unset; `kmVec3{}` is all 0.
//
// One transform, two readings. With row vectors a point (x, y, z) becomes (x*m[0] + y*m[4] + z*m[8] + m[12],
// ...), the translation standing in m[12], m[13], m[14]. With column vectors, as OpenGL reads the same floats
// column after column, it is the same transform. Products are written for columns: `a * b` applies b first,
// then a. `ga::math::MathMatrixMultiply` is written for rows and applies its first matrix first.
#pragma once

#include <cmath>
#include <concepts>
#include <cstring>
#include <numbers>

struct kmVec2 {
    float x, y;

    kmVec2() = default;
    constexpr kmVec2(float x, float y) : x(x), y(y) {}
    constexpr explicit kmVec2(const float* v) : kmVec2(v[0], v[1]) {}
};

struct kmVec3 {
    float x, y, z;

    kmVec3() = default;
    constexpr kmVec3(float x, float y, float z) : x(x), y(y), z(z) {}
    constexpr explicit kmVec3(const float* v) : kmVec3(v[0], v[1], v[2]) {}
};

struct kmVec4 {
    float x, y, z, w;

    kmVec4() = default;
    constexpr kmVec4(float x, float y, float z, float w) : x(x), y(y), z(z), w(w) {}
    constexpr explicit kmVec4(const float* v) : kmVec4(v[0], v[1], v[2], v[3]) {}
};

struct kmMat3 {
    float m[9];

    kmMat3() = default;
    explicit kmMat3(const float* v) { std::memcpy(m, v, sizeof m); }
    // Row by row for column vectors: the second argument is m[3].
    constexpr kmMat3(float r0c0, float r0c1, float r0c2, float r1c0, float r1c1, float r1c2, float r2c0,
                     float r2c1, float r2c2)
        : m{r0c0, r1c0, r2c0, r0c1, r1c1, r2c1, r0c2, r1c2, r2c2}
    {
    }

    // Rows and columns count from 1 here, but from 0 in kmMat4. Outside the matrix: m[0], and 0 when only
    // reading.
    float& operator()(unsigned row, unsigned column)
    {
        return m[Holds(row, column) ? Index(row, column) : 0];
    }
    float operator()(unsigned row, unsigned column) const
    {
        return Holds(row, column) ? m[Index(row, column)] : 0.0f;
    }

private:
    static bool Holds(unsigned row, unsigned column) { return row - 1 < 3 && column - 1 < 3; }
    static unsigned Index(unsigned row, unsigned column) { return (column - 1) * 3 + row - 1; }
};

struct kmMat4 {
    float m[16];

    kmMat4() = default;
    explicit kmMat4(const float* v) { std::memcpy(m, v, sizeof m); }
    // Row by row for column vectors: the second argument is m[4].
    constexpr kmMat4(float r0c0, float r0c1, float r0c2, float r0c3, float r1c0, float r1c1, float r1c2,
                     float r1c3, float r2c0, float r2c1, float r2c2, float r2c3, float r3c0, float r3c1,
                     float r3c2, float r3c3)
        : m{r0c0, r1c0, r2c0, r3c0, r0c1, r1c1, r2c1, r3c1, r0c2, r1c2, r2c2, r3c2, r0c3, r1c3, r2c3, r3c3}
    {
    }

    // Counted from 0. Outside the matrix: m[0], and 0 when only reading.
    float& operator()(unsigned row, unsigned column)
    {
        return m[Holds(row, column) ? Index(row, column) : 0];
    }
    float operator()(unsigned row, unsigned column) const
    {
        return Holds(row, column) ? m[Index(row, column)] : 0.0f;
    }

private:
    static bool Holds(unsigned row, unsigned column) { return row < 4 && column < 4; }
    static unsigned Index(unsigned row, unsigned column) { return column * 4 + row; }
};

// Rotation part x, y, z; scalar part w.
struct kmQuaternion {
    float x, y, z, w;
};

// a*x + b*y + c*z + d is 0 on the plane and positive on the side its normal (a, b, c) points to.
struct kmPlane {
    float a, b, c, d;
};

// `dir` need not be of unit length.
struct kmRay2 {
    kmVec2 start, dir;
};

namespace km {

// Calls `op` on every float of `a` together with its counterpart in `b`.
template <class Op>
constexpr void ForEach(kmVec2& a, const kmVec2& b, Op op)
{
    op(a.x, b.x), op(a.y, b.y);
}
template <class Op>
constexpr void ForEach(kmVec3& a, const kmVec3& b, Op op)
{
    op(a.x, b.x), op(a.y, b.y), op(a.z, b.z);
}
template <class Op>
constexpr void ForEach(kmVec4& a, const kmVec4& b, Op op)
{
    op(a.x, b.x), op(a.y, b.y), op(a.z, b.z), op(a.w, b.w);
}
template <class Op>
constexpr void ForEach(kmMat3& a, const kmMat3& b, Op op)
{
    for (int i = 0; i < 9; ++i)
        op(a.m[i], b.m[i]);
}
template <class Op>
constexpr void ForEach(kmMat4& a, const kmMat4& b, Op op)
{
    for (int i = 0; i < 16; ++i)
        op(a.m[i], b.m[i]);
}

// The records with component-wise operators.
template <class T>
concept Record = std::same_as<T, kmVec2> || std::same_as<T, kmVec3> || std::same_as<T, kmVec4> ||
    std::same_as<T, kmMat3> || std::same_as<T, kmMat4>;
// For operators that would be ill-formed with a number in place of the record: clang looks before it checks
// concepts.
template <class T>
using IfRecord = std::enable_if_t<Record<T>, int>;

}  // namespace km

template <km::Record T>
constexpr T& operator+=(T& a, const T& b)
{
    km::ForEach(a, b, [](float& x, float y) { x += y; });
    return a;
}
template <km::Record T>
constexpr T& operator-=(T& a, const T& b)
{
    km::ForEach(a, b, [](float& x, float y) { x -= y; });
    return a;
}
template <km::Record T>
constexpr T& operator*=(T& a, float s)
{
    km::ForEach(a, a, [s](float& x, float) { x *= s; });
    return a;
}
template <km::Record T>
constexpr T& operator/=(T& a, float s)
{
    km::ForEach(a, a, [s](float& x, float) { x /= s; });
    return a;
}
template <km::Record T>
constexpr T operator+(const T& a)
{
    return a;
}
template <km::Record T>
constexpr T operator-(T a)
{
    km::ForEach(a, a, [](float& x, float) { x = -x; });
    return a;
}
template <km::Record T>
constexpr T operator+(T a, const T& b)
{
    return a += b;
}
template <km::Record T>
constexpr T operator-(T a, const T& b)
{
    return a -= b;
}
template <class T, km::IfRecord<T> = 0>
constexpr T operator*(T a, float s)
{
    return a *= s;
}
template <class T, km::IfRecord<T> = 0>
constexpr T operator*(float s, T a)
{
    return a *= s;
}
template <class T, km::IfRecord<T> = 0>
constexpr T operator/(T a, float s)
{
    return a /= s;
}

// Functions write to their first argument and return it. It may be one of the inputs.
extern "C" {

constexpr float kmDegreesToRadians(float degrees)
{
    return degrees * (std::numbers::pi_v<float> / 180.0f);
}

inline float kmVec2Dot(const kmVec2* a, const kmVec2* b)
{
    return a->x * b->x + a->y * b->y;
}
inline float kmVec2Length(const kmVec2* v)
{
    return std::sqrt(kmVec2Dot(v, v));
}
// A vector of length 0 has no direction: the result is not a number.
inline kmVec2* kmVec2Normalize(kmVec2* out, const kmVec2* v)
{
    *out = *v * (1.0f / kmVec2Length(v));
    return out;
}

inline kmVec3* kmVec3Fill(kmVec3* out, float x, float y, float z)
{
    *out = {x, y, z};
    return out;
}
inline kmVec3* kmVec3Assign(kmVec3* out, const kmVec3* v)
{
    *out = *v;
    return out;
}
inline kmVec3* kmVec3Add(kmVec3* out, const kmVec3* a, const kmVec3* b)
{
    *out = *a + *b;
    return out;
}
inline kmVec3* kmVec3Subtract(kmVec3* out, const kmVec3* a, const kmVec3* b)
{
    *out = *a - *b;
    return out;
}
inline float kmVec3Dot(const kmVec3* a, const kmVec3* b)
{
    return a->x * b->x + a->y * b->y + a->z * b->z;
}
inline kmVec3* kmVec3Cross(kmVec3* out, const kmVec3* a, const kmVec3* b)
{
    *out = {a->y * b->z - a->z * b->y, a->z * b->x - a->x * b->z, a->x * b->y - a->y * b->x};
    return out;
}
inline float kmVec3Length(const kmVec3* v)
{
    return std::sqrt(kmVec3Dot(v, v));
}
// A vector of length 0 has no direction: the result is not a number.
inline kmVec3* kmVec3Normalize(kmVec3* out, const kmVec3* v)
{
    *out = *v * (1.0f / kmVec3Length(v));
    return out;
}

// From a at t = 0 to b at t = 1, and on beyond them.
inline kmVec2* KmVec2Lerp(kmVec2* out, const kmVec2* a, const kmVec2* b, float t)
{
    *out = *a + t * (*b - *a);
    return out;
}
inline kmVec3* KmVec3Lerp(kmVec3* out, const kmVec3* a, const kmVec3* b, float t)
{
    *out = *a + t * (*b - *a);
    return out;
}
inline kmVec4* KmVec4Lerp(kmVec4* out, const kmVec4* a, const kmVec4* b, float t)
{
    *out = *a + t * (*b - *a);
    return out;
}

// The vector orthogonal to a, b and c.
kmVec4* kmVec4Cross(kmVec4* out, const kmVec4* a, const kmVec4* b, const kmVec4* c);

inline kmMat3* kmMat3Fill(kmMat3* out, const float* v)
{
    std::memcpy(out->m, v, sizeof out->m);
    return out;
}
// b applies first, then a.
inline kmMat3* kmMat3Multiply(kmMat3* out, const kmMat3* a, const kmMat3* b)
{
    kmMat3 product;
    for (int r = 0; r < 9; r += 3)
        for (int c = 0; c < 3; ++c)
            product.m[r + c] = b->m[r] * a->m[c] + b->m[r + 1] * a->m[3 + c] + b->m[r + 2] * a->m[6 + c];
    *out = product;
    return out;
}

inline kmMat4* kmMat4Fill(kmMat4* out, const float* v)
{
    std::memcpy(out->m, v, sizeof out->m);
    return out;
}
inline kmMat4* kmMat4Assign(kmMat4* out, const kmMat4* m)
{
    *out = *m;
    return out;
}
inline kmMat4* kmMat4Identity(kmMat4* out)
{
    *out = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
    return out;
}
inline kmMat4* kmMat4Translation(kmMat4* out, float x, float y, float z)
{
    *out = {1, 0, 0, x, 0, 1, 0, y, 0, 0, 1, z, 0, 0, 0, 1};
    return out;
}
// b applies first, then a.
inline kmMat4* kmMat4Multiply(kmMat4* out, const kmMat4* a, const kmMat4* b)
{
    kmMat4 product;
    for (int r = 0; r < 16; r += 4)
        for (int c = 0; c < 4; ++c)
            product.m[r + c] = b->m[r] * a->m[c] + b->m[r + 1] * a->m[4 + c] + b->m[r + 2] * a->m[8 + c] +
                               b->m[r + 3] * a->m[12 + c];
    *out = product;
    return out;
}
inline kmMat4* kmMat4MulScalar(kmMat4* out, const kmMat4* m, float s)
{
    *out = *m * s;
    return out;
}
// Adds m * s to what out holds.
inline kmMat4* kmMat4MatScalar(kmMat4* out, const kmMat4* m, float s)
{
    *out += *m * s;
    return out;
}
float kmMat4Determinant(const kmMat4* m);
// Null when the determinant is 0; out then stays as it was.
kmMat4* kmMat4Inverse(kmMat4* out, const kmMat4* m);

// The eye looks along +z, x to the right, y up; depth zNear..zFar becomes 0..1. The field of view is
// vertical, in degrees. Null when a value leaves no volume to see (no angle, no aspect, no depth); out then
// stays as it was.
kmMat4* kmMat4PerspectiveProjectionLH(kmMat4* out, float fovY, float aspect, float zNear, float zFar);
// With these two, depth fills neither 0..1 nor -1..1; `ga::math::MathMatrixOrthoLH` maps it to -1..1.
kmMat4* kmMat4OrthoLH(kmMat4* out, float width, float height, float zNear, float zFar);
kmMat4* kmMat4OrthoRH(kmMat4* out, float width, float height, float zNear, float zFar);
kmMat4* kmMat4LookAtLH(kmMat4* out, const kmVec3* eye, const kmVec3* center, const kmVec3* up);

// Through three points; the normal is that of (p2 - p1) x (p3 - p1).
kmPlane* kmPlaneFromPoints(kmPlane* out, const kmVec3* p1, const kmVec3* p2, const kmVec3* p3);

// Whether the ray, endless ahead, crosses the segment from a to b; writes the crossing to hit only then.
// Parallel lines don't cross.
bool kmRay2IntersectLineSegment(const kmRay2* ray, const kmVec2* a, const kmVec2* b, kmVec2* hit);

}  // extern "C"

inline kmMat3 operator*(const kmMat3& a, const kmMat3& b)
{
    kmMat3 product;
    return *kmMat3Multiply(&product, &a, &b);
}
inline kmMat3& operator*=(kmMat3& a, const kmMat3& b)
{
    return *kmMat3Multiply(&a, &a, &b);
}
inline kmMat4 operator*(const kmMat4& a, const kmMat4& b)
{
    kmMat4 product;
    return *kmMat4Multiply(&product, &a, &b);
}
inline kmMat4& operator*=(kmMat4& a, const kmMat4& b)
{
    return *kmMat4Multiply(&a, &a, &b);
}
