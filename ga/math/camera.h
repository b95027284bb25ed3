// A camera that keeps its matrices up to date, and the rays and segments that lead from it through a pixel.
#pragma once

#include "ga/math/km.h"
#include "ga/types.h"

namespace ga::math {

class BoundingBox;

// Public fields are for reading: the setters rebuild what depends on them.
class Camera {
public:
    Camera();
    virtual ~Camera() = default;

    void SetPosition(float x, float y, float z);
    void SetPosition(const kmVec3* newPosition);
    void SetLookAt(float x, float y, float z);
    void SetLookAt(const kmVec3* point);
    // Need not be of unit length, nor at a right angle to the view.
    void SetUp(const kmVec3* newUp);

    // In degrees, vertical. The projection stays as it was while a value leaves nothing to see.
    void SetFOVY(float degrees);
    void SetAspect(float widthOverHeight);
    void SetNear(float distance);
    void SetFar(float distance);

    const kmMat4* GetViewMatrix() const { return &view; }
    const kmMat4* GetProjMatrix() const { return &projection; }
    // Turns a sprite flat to the screen.
    const kmMat4* GetBillboardZ() const { return &billboardZ; }
    // Turns a sprite about the y axis towards the camera.
    const kmMat4* GetBillboardY();

    // Derives the three axes from position, look-at point and up vector.
    void CalculateAxis();
    // The pixel of a world point in a window of that size, y downward, with 0.5 added so that truncating
    // rounds. A point behind the camera isn't recognised.
    void GetScreenCoordinatesFrom3DPosition(const kmVec3& point, kmVec2& out, int width, int height) const;

    kmVec3 position{-5, 5, -5};
    kmVec3 lookAt{0, 0, 0};
    kmVec3 up{0, 1, 0};
    float fovY = 0.7853982f;
    float aspect = 1;
    float zNear = 1;
    float zFar = 50;
    // Right, up and forward, of unit length.
    kmVec3 xAxis, yAxis, zAxis;

private:
    void UpdateView();
    void UpdateProjection();

    kmMat4 view, projection, billboardZ, billboardY;
};

// Where the pixels of a viewport look.
class PixelView {
public:
    PixelView(const tagRECT& viewport, const kmMat4& view, const kmMat4& projection);

    const kmVec3& Eye() const { return eye; }
    // The way from the eye to depth 1.
    kmVec3 Direction(int x, int y) const;

private:
    tagRECT viewport;
    float scaleX, scaleY;
    kmMat4 toWorld;
    kmVec3 eye;
};

// Hits behind the origin count in all of its tests. `t` counts in lengths of the direction.
class Ray {
public:
    void Set(const kmVec3* newOrigin, const kmVec3* newDirection);
    // From the camera to the point it looks at.
    void Calculate(const Camera* camera);
    void Calculate(const tagRECT* viewport, const Camera* camera, const tagPOINT* pixel);

    // The hit point is a + u * (b - a) + v * (c - a). On a miss nothing is written.
    bool IntersectTri(const kmVec3* a, const kmVec3* b, const kmVec3* c, float* t, float* u, float* v) const;
    bool IntersectTri(const kmVec3* a, const kmVec3* b, const kmVec3* c, kmVec3* hit, float* t) const;
    bool IntersectTri(const kmVec3* triangle, kmVec3* hit, float* t) const;
    bool IntersectTri(const kmVec3* a, const kmVec3* b, const kmVec3* c, float* t) const;

    bool TestBoundingBox(const BoundingBox* box) const;
    // The hit with the least t. On a miss t is huge and hit stays as it was.
    bool TestBoundingBox(const BoundingBox* box, kmVec3* hit, float* t) const;
    bool TestBoundingBox(const kmMat4* m, const BoundingBox* box, kmVec3* hit, float* t) const;

    kmVec3 origin;
    kmVec3 direction;
};

// Crossings behind the start count as far as the segment is long. `t` is 0 at the start and 1 at the end.
class Segment {
public:
    void Set(const kmVec3* newStart, const kmVec3* newEnd);
    // What a pixel shows, from the near to the far plane.
    void Calculate(const tagRECT* viewport, const Camera* camera, const tagPOINT* pixel);

    bool IntersectTri(const kmVec3* a, const kmVec3* b, const kmVec3* c, float* u, float* v, float* t) const;

    bool TestBoundingBox(const BoundingBox* box) const;
    // The crossing with the least t; hit may be null. On a miss t is huge and hit stays as it was.
    bool TestBoundingBox(const BoundingBox* box, kmVec3* hit, float* t) const;
    // This one never writes hit.
    bool TestBoundingBox(const kmMat4* m, const BoundingBox* box, kmVec3* hit, float* t) const;

    kmVec3 start;
    kmVec3 end;
};

}  // namespace ga::math
