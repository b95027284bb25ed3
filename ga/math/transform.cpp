/*
 * Builds, combines and takes apart 4x4 transforms and quaternions, written for row vectors. Angles
 * are in radians, except the fields of view, which are passed on in degrees. Several functions let
 * a km function fill the matrix and then overwrite single entries, so that call has to come first.
 * Decomposition goes the other way: it strips the scale from the three rows, makes them a proper
 * rotation and turns that into a quaternion if asked. No state is kept between calls.
 */
#include "ga/math/transform.h"

#include <algorithm>

#include "ga/math/float4.h"

namespace ga::math {

namespace {

constexpr float kHalfPi = std::numbers::pi_v<float> / 2;

// A matrix given by three rows, without translation.
kmMat4 FromRows(const kmVec3& r0, const kmVec3& r1, const kmVec3& r2)
{
    // The constructor takes its values row by row for column vectors, so the rows are passed as
    // columns here: r0 lands in m[0], m[1], m[2].
    return {r0.x, r1.x, r2.x, 0, r0.y, r1.y, r2.y, 0, r0.z, r1.z, r2.z, 0, 0, 0, 0, 1};
}

// The unit quaternion of a rotation, in the order w, x, y, z.
kmQuaternion QuaternionOf(const kmMat4& rotation)
{
    const auto e = [&rotation](int row, int column) { return rotation.m[4 * row + column]; };
    const float trace = e(0, 0) + e(1, 1) + e(2, 2);
    if (trace > 0) {
        // For a rotation, trace + 1 is 4*w*w, so root is 2*w and s is 1 / (4*w). The identity has
        // trace 3, hence root 2 and w 1.
        const float root = std::sqrt(trace + 1);
        const float s = 0.5f / root;
        return {root * 0.5f, (e(1, 2) - e(2, 1)) * s, (e(2, 0) - e(0, 2)) * s, (e(0, 1) - e(1, 0)) * s};
    }

    // Start from the largest component, so that nothing is divided by a small number.
    int i = e(1, 1) > e(0, 0) ? 1 : 0;
    if (e(2, 2) > e(i, i))
        i = 2;
    const int j = (i + 1) % 3;
    const int k = (j + 1) % 3;
    // The same with component i in the place of w. A half turn about x has the diagonal 1, -1, -1:
    // i is 0, root is sqrt(1 + 2 + 1) = 2 and axis[0] is 1.
    const float root = std::sqrt(e(i, i) - (e(j, j) + e(k, k)) + 1);
    const float s = 0.5f / root;
    float axis[3];
    axis[i] = root * 0.5f;
    axis[j] = (e(i, j) + e(j, i)) * s;
    axis[k] = (e(i, k) + e(k, i)) * s;
    return {(e(j, k) - e(k, j)) * s, axis[0], axis[1], axis[2]};
}

}  // namespace

kmMat4* MathMatrixIdentity(kmMat4* out)
{
    return kmMat4Identity(out);
}

kmMat4* MathMatrixTranslation(kmMat4* out, float x, float y, float z)
{
    return kmMat4Translation(out, x, y, z);
}

kmMat4* MathMatrixScaling(kmMat4* out, float sx, float sy, float sz)
{
    *out = FromRows({sx, 0, 0}, {0, sy, 0}, {0, 0, sz});
    return out;
}

kmMat4* MathMatrixRotationX(kmMat4* out, float angle)
{
    // A positive angle turns +y towards +z here, +z towards +x in MathMatrixRotationY and +x
    // towards +y in MathMatrixRotationZ.
    const float c = std::cos(angle), s = std::sin(angle);
    *out = FromRows({1, 0, 0}, {0, c, s}, {0, -s, c});
    return out;
}

kmMat4* MathMatrixRotationY(kmMat4* out, float angle)
{
    const float c = std::cos(angle), s = std::sin(angle);
    *out = FromRows({c, 0, -s}, {0, 1, 0}, {s, 0, c});
    return out;
}

kmMat4* MathMatrixRotationZ(kmMat4* out, float angle)
{
    const float c = std::cos(angle), s = std::sin(angle);
    *out = FromRows({c, s, 0}, {-s, c, 0}, {0, 0, 1});
    return out;
}

kmMat4* MathMatrixRotationQuaternion(kmMat4* out, const kmQuaternion* q)
{
    // Expects unit length; nothing here normalizes. With z and w both 0.7071 the first row is (0,
    // 1, 0), the quarter turn that MathMatrixRotationZ gives.
    const auto [x, y, z, w] = *q;
    *out = FromRows({1 - 2 * (y * y + z * z), 2 * (x * y + z * w), 2 * (x * z - y * w)},
                    {2 * (x * y - z * w), 1 - 2 * (x * x + z * z), 2 * (y * z + x * w)},
                    {2 * (x * z + y * w), 2 * (y * z - x * w), 1 - 2 * (x * x + y * y)});
    return out;
}

kmMat4* MathMatrixLookAtLH(kmMat4* out, const kmVec3* eye, const kmVec3* target, const kmVec3* up)
{
    return kmMat4LookAtLH(out, eye, target, up);
}

kmMat4* MathMatrixLookAtRH(kmMat4* out, const kmVec3* eye, const kmVec3* target, const kmVec3* up)
{
    // Looking the other way: the view's z axis then points back to the eye.
    const kmVec3 behind = 2 * *eye - *target;
    return kmMat4LookAtLH(out, eye, &behind, up);
}

kmMat4* MathMatrixYBillBoardLH(kmMat4* out, const kmVec3* eye, const kmVec3* target, const kmVec3*)
{
    // From straight ahead, with toEye.x 0, the slope is infinite and the sprite shows its other side.
    const kmVec3 toEye = *eye - *target;
    // Turns +z to the eye about the y axis alone, so height doesn't count. atan covers only half a
    // turn, and the sign of toEye.x picks the half: (1, 0, 0) gives a quarter turn, (-1, 0, 0) the
    // opposite one.
    const float slope = std::atan(toEye.z / toEye.x);
    return MathMatrixRotationY(out, toEye.x > 0 ? kHalfPi - slope : -slope - kHalfPi);
}

kmMat4* MathMatrixZBillBoardLH(kmMat4* out, const kmVec3* eye, const kmVec3* target, const kmVec3* up)
{
    kmMat4LookAtLH(out, eye, target, up);
    // The inverse of a view matrix holds the view's axes in world space and the eye's position.
    // Clearing the position leaves only the turn.
    kmMat4Inverse(out, out);
    out->m[12] = out->m[13] = out->m[14] = 0;
    return out;
}

kmMat4* MathMatrixPerspectiveFovLH(kmMat4* out, float fovY, float aspect, float zNear, float zFar)
{
    return kmMat4PerspectiveProjectionLH(out, fovY, aspect, zNear, zFar);
}

kmMat4* MathMatrixPerspectiveFovRH(kmMat4* out, float fovY, float aspect, float zNear, float zFar)
{
    if (!kmMat4PerspectiveProjectionLH(out, fovY, aspect, zNear, zFar))
        return nullptr;
    // The two changed signs make z = -d come out as z = d does in the left-handed matrix.
    out->m[10] = -out->m[10];
    out->m[11] = -1;
    return out;
}

kmMat4* MathMatrixPerspectiveLH(kmMat4* out, float width, float height, float zNear, float zFar)
{
    kmMat4Identity(out);
    out->m[0] = 2 / width;
    out->m[5] = 2 / height;
    out->m[10] = zFar / (zFar - zNear);
    out->m[11] = 1;
    out->m[14] = zNear * zFar / (zNear - zFar);
    out->m[15] = 0;
    return out;
}

kmMat4* MathMatrixOrthoLH(kmMat4* out, float width, float height, float zNear, float zFar)
{
    kmMat4OrthoLH(out, width, height, zNear, zFar);
    // Replaces the offset of kmMat4OrthoLH but keeps its scale. With zNear 1 and zFar 3 the scale
    // is 1 and this is -2, so depth runs from -1 to 1.
    out->m[14] = -(zFar + zNear) / (zFar - zNear);
    return out;
}

kmMat4* MathMatrixOrthoRH(kmMat4* out, float width, float height, float zNear, float zFar)
{
    kmMat4OrthoRH(out, width, height, zNear, zFar);
    out->m[14] = (zFar + zNear) / (zFar - zNear);
    return out;
}

kmMat4* MathMatrixOrthoOffCenterLH(kmMat4* out, float left, float right, float bottom, float top, float zNear,
                                   float zFar)
{
    kmMat4OrthoRH(out, right - left, top - bottom, zNear, zFar);
    // Moves the middle of the range to 0: with left 0 and right 800, m[0] is 0.0025 and this is
    // -1, so x 0 becomes -1 and 800 becomes 1.
    out->m[12] = (left + right) / (left - right);
    out->m[13] = (top + bottom) / (bottom - top);
    return out;
}

kmMat4* MathMatrixOrthoOffCenterRH(kmMat4* out, float left, float right, float bottom, float top, float zNear,
                                   float zFar)
{
    return MathMatrixOrthoOffCenterLH(out, left, right, bottom, top, zNear, zFar);
}

kmMat4* MathSimpleMatrixMultiply(kmMat4* out, const kmMat4* a, const kmMat4* b)
{
    // Applies a first, then b, the reverse of kmMat4Multiply.
    SimpleMultiply(*out, *a, *b);
    return out;
}

kmMat4* MathMatrixInverse(kmMat4* out, const kmMat4* m)
{
    return kmMat4Inverse(out, m);
}

kmMat4* MathMatrixMulScalar(kmMat4* out, const kmMat4* m, float s)
{
    return kmMat4MulScalar(out, m, s);
}

kmMat4* MathMatrixMatScalar(kmMat4* out, const kmMat4* m, float s)
{
    return kmMat4MatScalar(out, m, s);
}

float MathP2PDistance(const kmVec2* a, const kmVec2* b)
{
    const kmVec2 way = *a - *b;
    return kmVec2Length(&way);
}

float MathVec2Length(const kmVec2* v)
{
    return kmVec2Length(v);
}

void MathMatrixDecompose(kmVec3* scale, kmQuaternion* rotation, kmMat4* rotationMatrix, kmVec3* translation,
                         const kmMat4* m)
{
    // The three outputs other than scale may be null; scale is always written.
    if (translation)
        MathMatrixDecomposeTrans(translation, m);

    // The second and third row lose their part along the first as it stands in the matrix, not along its
    // direction: exact only where they are at right angles to it, as in every product of scaling, rotation
    // and translation.
    const kmVec3 first(m->m);
    kmVec3 rows[] = {first, kmVec3(m->m + 4), kmVec3(m->m + 8)};
    rows[1] -= kmVec3Dot(&first, &rows[1]) * first;
    rows[2] -= kmVec3Dot(&first, &rows[2]) * first;
    *scale = {kmVec3Length(&rows[0]), kmVec3Length(&rows[1]), kmVec3Length(&rows[2])};
    // An axis scaled to 0 has no direction: the division turns its row into NaN.
    rows[0] /= scale->x;
    rows[1] /= scale->y;
    rows[2] /= scale->z;

    kmVec3 cross;
    kmVec3Cross(&cross, &rows[0], &rows[1]);
    // Mirrored rows are no rotation. Negating all three scales and rows keeps their product and
    // undoes the mirroring. A mirror in z comes out as scale (-1, -1, -1) with a half turn about
    // z, so the mirrored axis can't be told from the result.
    if (kmVec3Dot(&cross, &rows[2]) < 0) {
        *scale = -*scale;
        for (kmVec3& row : rows)
            row = -row;
    }

    const kmMat4 turned = FromRows(rows[0], rows[1], rows[2]);
    if (rotationMatrix)
        *rotationMatrix = turned;
    if (rotation)
        *rotation = QuaternionOf(turned);
}

void MathMatrixDecomposeScale(kmVec3* scale, const kmMat4* m)
{
    MathMatrixDecompose(scale, nullptr, nullptr, nullptr, m);
}

void MathMatrixDecomposeRot(kmQuaternion* out, const kmMat4* m)
{
    kmVec3 scale;
    MathMatrixDecompose(&scale, out, nullptr, nullptr, m);
}

void MathMatrixDecomposeRot(kmMat4* out, const kmMat4* m)
{
    kmVec3 scale;
    MathMatrixDecompose(&scale, nullptr, out, nullptr, m);
}

void MathMatrixDecomposeTrans(kmVec3* out, const kmMat4* m)
{
    *out = kmVec3(m->m + 12);
}

float MathQuaternionLengthSq(const kmQuaternion* q)
{
    return MathQuaternionDot(q, q);
}

float MathQuaternionLength(const kmQuaternion* q)
{
    return std::sqrt(MathQuaternionLengthSq(q));
}

kmQuaternion* MathQuaternionScale(kmQuaternion* out, const kmQuaternion* q, float s)
{
    *out = {q->x * s, q->y * s, q->z * s, q->w * s};
    return out;
}

kmQuaternion* MathQuaternionNormalize(kmQuaternion* out, const kmQuaternion* q)
{
    return MathQuaternionScale(out, q, 1 / MathQuaternionLength(q));
}

float MathQuaternionDot(const kmQuaternion* a, const kmQuaternion* b)
{
    return a->w * b->w + a->x * b->x + a->y * b->y + a->z * b->z;
}

kmQuaternion* MathQuaternionSlerp(kmQuaternion* out, const kmQuaternion* a, const kmQuaternion* b, float t)
{
    const float from = 1 - t;
    // b and -b are the same rotation, so the sign takes the shorter way. The blend is linear and
    // not normalized: halfway between no turn and a quarter turn its length is 0.924.
    const float to = MathQuaternionDot(a, b) < 0 ? -t : t;
    *out = {from * a->x + to * b->x, from * a->y + to * b->y, from * a->z + to * b->z,
            from * a->w + to * b->w};
    return out;
}

void utlMtx2Euler(int order, const float m[3][3], float* out)
{
    // The axes in the order in which they turn, and 1 when that order is x, y, z or starts elsewhere in it.
    struct Order {
        int first, middle, last;
        float sign;
    };
    static constexpr Order kOrders[] = {{2, 1, 0, -1}, {1, 2, 0, 1},  {2, 0, 1, 1},
                                        {0, 2, 1, -1}, {1, 0, 2, -1}, {0, 1, 2, 1}};
    // Orders outside 1 to 5 are handled as 0. Angles are stored by axis, not by turn: out[0] is
    // about x in every order.
    const auto [i, j, k, sign] = kOrders[order >= 1 && order <= 5 ? order : 0];

    // With order 5 (x, y, z), a turn of 30 degrees about y has m[0][2] = -0.5, which gives sine
    // 0.5 and cosine 0.866.
    const float sine = -sign * m[i][k];
    // Rounding can lift sine slightly above 1, and the root of a negative number would be NaN.
    const float cosine = std::sqrt(std::max(0.0f, 1 - sine * sine));
    // Both arguments of the atan2 calls for the first and last angle shrink with cosine, so near 0
    // they would hold little but rounding errors.
    if (cosine < 0.00001f) {
        // First and last axis coincide: the first one takes the whole turn.
        out[i] = std::atan2(-sign * m[k][j], m[j][j]);
        out[j] = sine > 0 ? kHalfPi : -kHalfPi;
        out[k] = 0;
        return;
    }
    out[i] = std::atan2(sign * m[j][k], m[k][k]);
    out[j] = std::atan2(sine, cosine);
    out[k] = std::atan2(sign * m[i][j], m[i][i]);
}

}  // namespace ga::math
