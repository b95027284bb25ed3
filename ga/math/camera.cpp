/*
 * Keeps a camera's matrices in step with its fields and turns pixels into lines through the world.
 * Setters store a value and rebuild at once: position, look-at point and up vector feed the view,
 * the Z billboard and the axes, the rest feeds the projection. `PixelView` undoes both matrices
 * for a pixel, `Ray` takes its result, and `Segment` cuts that ray at the near and far distances.
 */
#include "ga/math/camera.h"

#include "ga/math/transform.h"

namespace ga::math {

Camera::Camera()
{
    UpdateView();
    UpdateProjection();
}

void Camera::SetPosition(float x, float y, float z)
{
    position = {x, y, z};
    // Until `SetLookAt` follows, the view runs from the new position to the old point.
    UpdateView();
}

void Camera::SetPosition(const kmVec3* newPosition)
{
    SetPosition(newPosition->x, newPosition->y, newPosition->z);
}

void Camera::SetLookAt(float x, float y, float z)
{
    lookAt = {x, y, z};
    UpdateView();
}

void Camera::SetLookAt(const kmVec3* point)
{
    SetLookAt(point->x, point->y, point->z);
}

void Camera::SetUp(const kmVec3* newUp)
{
    up = *newUp;
    UpdateView();
}

void Camera::SetFOVY(float degrees)
{
    fovY = degrees;
    UpdateProjection();
}

void Camera::SetAspect(float widthOverHeight)
{
    aspect = widthOverHeight;
    UpdateProjection();
}

void Camera::SetNear(float distance)
{
    zNear = distance;
    UpdateProjection();
}

void Camera::SetFar(float distance)
{
    zFar = distance;
    UpdateProjection();
}

void Camera::UpdateView()
{
    MathMatrixLookAtLH(&view, &position, &lookAt, &up);
    MathMatrixZBillBoardLH(&billboardZ, &position, &lookAt, &up);
    CalculateAxis();
}

void Camera::UpdateProjection()
{
    MathMatrixPerspectiveFovLH(&projection, fovY, aspect, zNear, zFar);
}

const kmMat4* Camera::GetBillboardY()
{
    // Rebuilt only on request, so a matrix fetched before the camera moved is out of date until
    // the next call.
    return MathMatrixYBillBoardLH(&billboardY, &position, &lookAt, &up);
}

// The order matters: x needs z, and y needs both. y is of unit length already, being the product
// of two unit vectors at right angles. An up vector along the view would make the first product
// zero and leave no x axis.
void Camera::CalculateAxis()
{
    zAxis = lookAt - position;
    kmVec3Normalize(&zAxis, &zAxis);
    kmVec3Normalize(&xAxis, kmVec3Cross(&xAxis, &up, &zAxis));
    kmVec3Cross(&yAxis, &zAxis, &xAxis);
}

void Camera::GetScreenCoordinatesFrom3DPosition(const kmVec3& point, kmVec2& out, int width, int height) const
{
    const float halfWidth = static_cast<float>(width) * 0.5f;
    const float halfHeight = static_cast<float>(height) * 0.5f;
    kmMat4 toClip;
    kmVec3 clip;
    MathVec3TransformCoord(&clip, &point, MathMatrixMultiply(&toClip, &view, &projection));
    out = {clip.x * halfWidth + halfWidth + 0.5f, halfHeight - clip.y * halfHeight + 0.5f};
}

// Only the projection's two scales are used, so it has to be centred on the view axis. The eye is
// the translation of the inverted view, hence read after the inversion.
PixelView::PixelView(const tagRECT& viewport, const kmMat4& view, const kmMat4& projection)
    : viewport(viewport), scaleX(projection.m[0]), scaleY(projection.m[5]), toWorld(view)
{
    kmMat4Inverse(&toWorld, &view);
    eye = kmVec3(toWorld.m + 12);
}

kmVec3 PixelView::Direction(int x, int y) const
{
    // Right and bottom count as part of the viewport: 0 to 799 is 800 wide, and x = 400 gives 400
    // * 2 / 800 - 1 = 0, straight ahead.
    const auto width = static_cast<float>(viewport.right - viewport.left + 1);
    const auto height = static_cast<float>(viewport.bottom - viewport.top + 1);
    const kmVec3 inView((static_cast<float>(x - viewport.left) * 2 / width - 1) / scaleX,
                        -(static_cast<float>(y - viewport.top) * 2 / height - 1) / scaleY, 1);
    kmVec3 direction;
    return *MathVec3TransformNormal(&direction, &inView, &toWorld);
}

void Ray::Set(const kmVec3* newOrigin, const kmVec3* newDirection)
{
    origin = *newOrigin;
    direction = *newDirection;
}

void Ray::Calculate(const Camera* camera)
{
    origin = camera->position;
    direction = camera->zAxis;
}

void Ray::Calculate(const tagRECT* viewport, const Camera* camera, const tagPOINT* pixel)
{
    const PixelView pixels(*viewport, *camera->GetViewMatrix(), *camera->GetProjMatrix());
    origin = pixels.Eye();
    direction = pixels.Direction(pixel->x, pixel->y);
}

void Segment::Set(const kmVec3* newStart, const kmVec3* newEnd)
{
    start = *newStart;
    end = *newEnd;
}

void Segment::Calculate(const tagRECT* viewport, const Camera* camera, const tagPOINT* pixel)
{
    Ray ray;
    ray.Calculate(viewport, camera, pixel);
    start = ray.origin + ray.direction * camera->zNear;
    end = ray.origin + ray.direction * camera->zFar;
}

}  // namespace ga::math
