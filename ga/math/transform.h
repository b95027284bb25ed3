// Builds, combines and takes apart transforms. Vectors are rows: a point (x, y, z) becomes (x*m[0] + y*m[4] +
// z*m[8] + m[12], ...). Left-handed unless a name ends in RH; angles are radians, fields of view degrees.
// Functions write all of their first argument, which may be one of the inputs, and return it.
#pragma once

#include "ga/math/km.h"

namespace ga::math {

kmMat4* MathMatrixIdentity(kmMat4* out);
kmMat4* MathMatrixTranslation(kmMat4* out, float x, float y, float z);
kmMat4* MathMatrixScaling(kmMat4* out, float sx, float sy, float sz);
kmMat4* MathMatrixRotationX(kmMat4* out, float angle);
kmMat4* MathMatrixRotationY(kmMat4* out, float angle);
kmMat4* MathMatrixRotationZ(kmMat4* out, float angle);
// The quaternion is taken to be of unit length.
kmMat4* MathMatrixRotationQuaternion(kmMat4* out, const kmQuaternion* q);

kmMat4* MathMatrixLookAtLH(kmMat4* out, const kmVec3* eye, const kmVec3* target, const kmVec3* up);
kmMat4* MathMatrixLookAtRH(kmMat4* out, const kmVec3* eye, const kmVec3* target, const kmVec3* up);
// Turns a sprite about the y axis towards the eye; up is not used.
kmMat4* MathMatrixYBillBoardLH(kmMat4* out, const kmVec3* eye, const kmVec3* target, const kmVec3* up);
// Turns a sprite flat to the screen.
kmMat4* MathMatrixZBillBoardLH(kmMat4* out, const kmVec3* eye, const kmVec3* target, const kmVec3* up);

// Depth zNear..zFar becomes 0..1. Null when there is no angle, aspect or depth; out then stays as it was.
kmMat4* MathMatrixPerspectiveFovLH(kmMat4* out, float fovY, float aspect, float zNear, float zFar);
kmMat4* MathMatrixPerspectiveFovRH(kmMat4* out, float fovY, float aspect, float zNear, float zFar);
// Width and height are those of the view at depth 1.
kmMat4* MathMatrixPerspectiveLH(kmMat4* out, float width, float height, float zNear, float zFar);
// Depth zNear..zFar becomes -1..1.
kmMat4* MathMatrixOrthoLH(kmMat4* out, float width, float height, float zNear, float zFar);
// Depth zNear..zFar becomes 1..-1.
kmMat4* MathMatrixOrthoRH(kmMat4* out, float width, float height, float zNear, float zFar);
// Both are the same matrix.
kmMat4* MathMatrixOrthoOffCenterLH(kmMat4* out, float left, float right, float bottom, float top, float zNear,
                                   float zFar);
kmMat4* MathMatrixOrthoOffCenterRH(kmMat4* out, float left, float right, float bottom, float top, float zNear,
                                   float zFar);

// a applies first, then b.
inline kmMat4* MathMatrixMultiply(kmMat4* out, const kmMat4* a, const kmMat4* b)
{
    return kmMat4Multiply(out, b, a);
}
// The same for matrices without a projection part, whatever theirs holds.
kmMat4* MathSimpleMatrixMultiply(kmMat4* out, const kmMat4* a, const kmMat4* b);
// Null when there is no inverse; out then stays as it was.
kmMat4* MathMatrixInverse(kmMat4* out, const kmMat4* m);
kmMat4* MathMatrixMulScalar(kmMat4* out, const kmMat4* m, float s);
// Adds m * s to what out holds.
kmMat4* MathMatrixMatScalar(kmMat4* out, const kmMat4* m, float s);

// A direction: the translation is left out.
inline kmVec3* MathVec3TransformNormal(kmVec3* out, const kmVec3* v, const kmMat4* m)
{
    const float* e = m->m;
    *out = {v->x * e[0] + v->y * e[4] + v->z * e[8], v->x * e[1] + v->y * e[5] + v->z * e[9],
            v->x * e[2] + v->y * e[6] + v->z * e[10]};
    return out;
}
// A point, for matrices without a projection part.
inline kmVec3* MathVec3Transform(kmVec3* out, const kmVec3* v, const kmMat4* m)
{
    const float* e = m->m;
    *out = {v->x * e[0] + v->y * e[4] + v->z * e[8] + e[12], v->x * e[1] + v->y * e[5] + v->z * e[9] + e[13],
            v->x * e[2] + v->y * e[6] + v->z * e[10] + e[14]};
    return out;
}
// A point, brought back from perspective by a division. On the plane of the eye the result is infinite.
inline kmVec3* MathVec3TransformCoord(kmVec3* out, const kmVec3* v, const kmMat4* m)
{
    const float w = v->x * m->m[3] + v->y * m->m[7] + v->z * m->m[11] + m->m[15];
    MathVec3Transform(out, v, m);
    *out /= w;
    return out;
}
inline kmVec2* MathVec2TransformCoord(kmVec2* out, const kmVec2* v, const kmMat3* m)
{
    *out = {v->x * m->m[0] + v->y * m->m[3] + m->m[6], v->x * m->m[1] + v->y * m->m[4] + m->m[7]};
    return out;
}
float MathP2PDistance(const kmVec2* a, const kmVec2* b);
float MathVec2Length(const kmVec2* v);

// Takes a transform apart into scaling, then rotation, then translation. Only scale must be given, the others
// may be null. A mirrored transform has all three scales negative. Unlike every other quaternion, `rotation`
// receives w, x, y, z in this order.
void MathMatrixDecompose(kmVec3* scale, kmQuaternion* rotation, kmMat4* rotationMatrix, kmVec3* translation,
                         const kmMat4* m);
void MathMatrixDecomposeScale(kmVec3* scale, const kmMat4* m);
void MathMatrixDecomposeRot(kmQuaternion* out, const kmMat4* m);
void MathMatrixDecomposeRot(kmMat4* out, const kmMat4* m);
void MathMatrixDecomposeTrans(kmVec3* out, const kmMat4* m);

float MathQuaternionLengthSq(const kmQuaternion* q);
float MathQuaternionLength(const kmQuaternion* q);
kmQuaternion* MathQuaternionScale(kmQuaternion* out, const kmQuaternion* q, float s);
kmQuaternion* MathQuaternionNormalize(kmQuaternion* out, const kmQuaternion* q);
float MathQuaternionDot(const kmQuaternion* a, const kmQuaternion* b);
// Blends in a straight line on the shorter way round; the result is not normalised.
kmQuaternion* MathQuaternionSlerp(kmQuaternion* out, const kmQuaternion* a, const kmQuaternion* b, float t);

// The angles about x, y and z whose rotations, multiplied in an order, give the matrix (rows of a row-vector
// rotation). Orders: 1 Y*Z*X, 2 Z*X*Y, 3 X*Z*Y, 4 Y*X*Z, 5 X*Y*Z, any other Z*Y*X; the left one acts first.
void utlMtx2Euler(int order, const float m[3][3], float* out);

}  // namespace ga::math
