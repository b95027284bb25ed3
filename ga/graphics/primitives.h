// Triangles, lines and points in the 3D world, for debug views and simple shapes.
//
// A single colour is 0xAARRGGBB; the words of a colour array are R, G, B, A in memory.
#pragma once

#include "ga/math/km.h"

namespace platform::gl {
class Texture;
}

namespace ga::graphics {

// A list of triangles of a MULTI_STREAM_TYPE: 0 white, 1 coloured, 2 textured, 4 textured with alpha test.
// Arrays that the type doesn't need may be null. `bright` doubles the colour of textured ones.
void RenderTriangleArray(unsigned type, unsigned vertexCount, const kmVec3* positions,
                         const kmVec2* texCoords, const unsigned* colours, bool bright);
void RenderTriangleIndexArray(unsigned type, unsigned indexCount, const kmVec3* positions,
                              const kmVec2* texCoords, const unsigned* colours, const unsigned short* indices,
                              bool bright);
void RenderTriangle(const kmVec3* a, const kmVec3* b, const kmVec3* c, unsigned colour);

// Lines are tested against the depth buffer and, with `depth`, written to it.
void RenderLine(const kmVec3* from, const kmVec3* to, unsigned colour, bool depth);
// One line for every two points.
void RenderLineArray(const kmVec3* points, int lineCount, unsigned colour, bool depth);
void RenderPointArray(const kmVec3* points, int count, unsigned colour, float size);

// A texture lying flat at `height`: from the corner (position.x, position.z) `width` along x and `depth`
// along z.
void RenderPlane(const kmVec3* position, float width, float depth, float height,
                 platform::gl::Texture* texture);

}  // namespace ga::graphics
