// Draws boxes and view volumes, to see what is culled and picked. Colours are 0xAARRGGBB.
#pragma once

#include "ga/math/bounds.h"

namespace ga::graphics {

// The edges, depth-tested.
void _DEBUG_Render(const math::BoundingBox& box, unsigned color);
void _DEBUG_RenderSolid(const math::BoundingBox& box, unsigned color, bool depth);
// These two move the box itself by m when it is given.
void _DEBUG_RenderSolid(math::BoundingBox& box, const kmMat4* m, unsigned color, bool depth);
void _DEBUG_RenderWire(math::BoundingBox& box, const kmMat4* m, unsigned color, bool depth);
// The corners, moved by m when it is given; the box stays where it is.
void _DEBUG_RenderPoint(const math::BoundingBox& box, const kmMat4* m, unsigned color, bool depth);

void RenderWireframe(const math::Frustum& frustum);
// Every triangle in a colour of its own.
void RenderSolid(const math::Frustum& frustum);

}  // namespace ga::graphics
