// Whether plane figures touch: rectangles, circles, four-cornered figures and line segments. Attack and skill
// areas are tested with these.
#pragma once

#include "ga/math/km.h"
#include "ga/types.h"

namespace ga::math {

// Four corners; edges lead from each to the next and from the last to the first.
struct tagQuad {
    kmVec2 c0, c1, c2, c3;
};

// Touching counts.
bool CheckRectIsIntersect(RECTF a, RECTF b);
bool CheckRectIsIntersect(tagRECT a, tagRECT b);
bool CheckRoundIsIntersectRect(float x, float y, float r, RECTF rect);

// Writes the crossing to hit.
bool CheckRayIntersectLineSegment(const kmRay2* ray, const kmVec2* a, const kmVec2* b, kmVec2* hit);
// A crossing exactly at p1 doesn't count. `out` is never written.
bool CheckLineSegmentIntersectLineSegment(const kmVec2* p0, const kmVec2* p1, const kmVec2* q0,
                                          const kmVec2* q1, kmVec2* out);

// These look for crossing edges: a figure wholly inside the other doesn't count.
bool CheckQuadIsIntersect(const tagQuad& a, const tagQuad& b);
bool CheckRectIsIntersectQuad(const RECTF& rect, const tagQuad& quad);
// True also when the circle holds a corner.
bool CheckRoundIsIntersectQuad(float x, float y, float r, const tagQuad& quad);

}  // namespace ga::math
