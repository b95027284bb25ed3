/*
 * Holds the longer calculations on vectors and 4x4 matrices: determinant and inverse, projections,
 * a view matrix, planes, and the crossing of a ray with a segment. Determinant and inverse both
 * rest on the four-dimensional cross product of three of the matrix's groups of four floats. The
 * inverse is built in a local matrix, so that it can be written over its own input.
 */
#include "ga/math/km.h"

namespace {

// How far beyond the ends of a segment, in its lengths, a crossing still counts: rounding must not open a gap
// between two segments that share an end.
constexpr float kSegmentSlack = 1e-5f;

float Cross(const kmVec2& a, const kmVec2& b)
{
    return a.x * b.y - a.y * b.x;
}

// The groups of four floats but one, as vectors.
kmVec4 CrossOfOthers(const kmMat4& m, int left_out)
{
    kmVec4 others[3];
    for (int group = 0, i = 0; group < 4; ++group)
        if (group != left_out)
            others[i++] = kmVec4(m.m + 4 * group);
    kmVec4 cross;
    return *kmVec4Cross(&cross, &others[0], &others[1], &others[2]);
}

}  // namespace

kmVec4* kmVec4Cross(kmVec4* out, const kmVec4* a, const kmVec4* b, const kmVec4* c)
{
    // These six 2x2 determinants of b and c each serve two components. For the unit vectors of y,
    // z and w, zw is 1 and the result is (1, 0, 0, 0).
    const float xy = b->x * c->y - c->x * b->y;
    const float xz = b->x * c->z - c->x * b->z;
    const float xw = b->x * c->w - c->x * b->w;
    const float yz = b->y * c->z - c->y * b->z;
    const float yw = b->y * c->w - c->y * b->w;
    const float zw = b->z * c->w - c->z * b->w;
    *out = {a->y * zw - a->z * yw + a->w * yz, -(a->x * zw - a->z * xw + a->w * xz),
            a->x * yw - a->y * xw + a->w * xy, -(a->x * yz - a->y * xz + a->z * xy)};
    return out;
}

float kmMat4Determinant(const kmMat4* m)
{
    const kmVec4 cross = CrossOfOthers(*m, 0);
    return m->m[0] * cross.x + m->m[1] * cross.y + m->m[2] * cross.z + m->m[3] * cross.w;
}

kmMat4* kmMat4Inverse(kmMat4* out, const kmMat4* m)
{
    const double determinant = kmMat4Determinant(m);
    // Only an exact 0 is refused: a nearly singular matrix passes and can yield very large values.
    if (determinant == 0)
        return nullptr;

    kmMat4 inverse;
    for (int i = 0; i < 4; ++i) {
        // The cross product is orthogonal to the other three groups, and its dot product with
        // group i is the determinant, with the sign turned for odd i. Divided by that and stored
        // as float i of each group, it makes the product with m the identity.
        const kmVec4 cross = CrossOfOthers(*m, i);
        const double divisor = i % 2 == 0 ? determinant : -determinant;
        inverse.m[i] = static_cast<float>(cross.x / divisor);
        inverse.m[4 + i] = static_cast<float>(cross.y / divisor);
        inverse.m[8 + i] = static_cast<float>(cross.z / divisor);
        inverse.m[12 + i] = static_cast<float>(cross.w / divisor);
    }
    *out = inverse;
    return out;
}

kmMat4* kmMat4PerspectiveProjectionLH(kmMat4* out, float fovY, float aspect, float zNear, float zFar)
{
    const double half = kmDegreesToRadians(fovY * 0.5f);
    const float sine = static_cast<float>(std::sin(half));
    const float depth = zFar - zNear;
    if (depth == 0 || sine == 0 || aspect == 0)
        return nullptr;

    const float cot = static_cast<float>(std::cos(half)) / sine;
    kmMat4Identity(out);
    out->m[0] = cot / aspect;
    out->m[5] = cot;
    // With zNear 1 and zFar 101 this is 1.01 and m[14] is -1.01. m[11] copies z into w, so z 1
    // gives 0 / 1 and z 101 gives 101 / 101.
    out->m[10] = zFar / depth;
    out->m[11] = 1;
    out->m[14] = -zNear * zFar / depth;
    out->m[15] = 0;
    return out;
}

kmMat4* kmMat4OrthoLH(kmMat4* out, float width, float height, float zNear, float zFar)
{
    kmMat4Identity(out);
    out->m[0] = 2 / width;
    out->m[5] = 2 / height;
    out->m[10] = 2 / (zFar - zNear);
    out->m[14] = zNear / (zNear - zFar);
    return out;
}

kmMat4* kmMat4OrthoRH(kmMat4* out, float width, float height, float zNear, float zFar)
{
    kmMat4OrthoLH(out, width, height, zNear, zFar);
    out->m[10] = 2 / (zNear - zFar);
    return out;
}

kmMat4* kmMat4LookAtLH(kmMat4* out, const kmVec3* eye, const kmVec3* center, const kmVec3* up)
{
    kmVec3 forward = *center - *eye;
    kmVec3Normalize(&forward, &forward);
    kmVec3 side, above;
    kmVec3Normalize(&above, up);
    // up need not be at right angles to forward, since above is worked out again from side. If the
    // two are parallel, or eye equals center, side has no direction and the result holds NaN.
    kmVec3Normalize(&side, kmVec3Cross(&side, &above, &forward));
    kmVec3Normalize(&above, kmVec3Cross(&above, &forward, &side));
    *out = {side.x,    side.y,    side.z,    -kmVec3Dot(&side, eye),
            above.x,   above.y,   above.z,   -kmVec3Dot(&above, eye),
            forward.x, forward.y, forward.z, -kmVec3Dot(&forward, eye),
            0,         0,         0,         1};
    return out;
}

kmPlane* kmPlaneFromPoints(kmPlane* out, const kmVec3* p1, const kmVec3* p2, const kmVec3* p3)
{
    const kmVec3 side1 = *p2 - *p1;
    const kmVec3 side2 = *p3 - *p1;
    kmVec3 normal;
    kmVec3Normalize(&normal, kmVec3Cross(&normal, &side1, &side2));
    *out = {normal.x, normal.y, normal.z, -kmVec3Dot(&normal, p1)};
    return out;
}

bool kmRay2IntersectLineSegment(const kmRay2* ray, const kmVec2* a, const kmVec2* b, kmVec2* hit)
{
    const kmVec2 segment = *b - *a;
    const kmVec2 toSegment = *a - ray->start;
    const float cross = Cross(ray->dir, segment);
    if (cross == 0)
        return false;

    // Solves start + alongRay * dir = a + alongSegment * segment. From (0, 0) along (2, 0) to the
    // segment (3, -1)..(3, 1), cross is 4, alongRay 6 / 4 = 1.5 and alongSegment 2 / 4 = 0.5, so
    // the hit is (3, 0).
    const float alongRay = Cross(toSegment, segment) / cross;
    const float alongSegment = Cross(toSegment, ray->dir) / cross;
    if (alongRay < 0 || alongSegment < -kSegmentSlack || alongSegment > 1 + kSegmentSlack)
        return false;
    *hit = ray->start + alongRay * ray->dir;
    return true;
}
