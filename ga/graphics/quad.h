// 2D drawing: textured quads, collected and drawn in one GL call a texture, and coloured rectangles and
// lines.
//
// Colours are 0xAARRGGBB. A null source rectangle means the whole texture. Angles are in degrees, clockwise,
// about the centre of the quad. Corner colours come in the order upper left, upper right, lower left, lower
// right.
#pragma once

#include <concepts>
#include <cstdint>
#include <vector>

#include "ga/math/km.h"
#include "ga/types.h"

namespace ga::graphics {

struct tagRenderVertex {
    float x, y;
    float u, v;
    uint32_t colour;  // R, G, B, A in memory
};

// Two triangles: upper left, lower right, upper right; upper left, lower left, lower right.
struct tagRenderQuad {
    tagRenderVertex vertices[6];
};
static_assert(sizeof(tagRenderQuad) == 120);

inline constexpr int kMaxQuads = 1024;

// Fill one quad. Its edges fall on whole units.
void GenerateQuad(tagRenderQuad& quad, float x, float y, float w, float h, unsigned upperLeft,
                  unsigned upperRight, unsigned lowerLeft, unsigned lowerRight, float uLeft, float uRight,
                  float vTop, float vBottom);
void GenerateQuad(tagRenderQuad& quad, float x, float y, float w, float h, unsigned upperLeft,
                  unsigned upperRight, unsigned lowerLeft, unsigned lowerRight, bool flipX, bool flipY,
                  const RECTF* source, int textureWidth, int textureHeight);
void GenerateQuad(tagRenderQuad& quad, float x, float y, float w, float h, unsigned left, unsigned right,
                  bool flipX, bool flipY, const RECTF* source, int textureWidth, int textureHeight);

// Draws quads of a MULTI_STREAM_TYPE: coloured, textured, glyph or gray ones. With the texture of this GL
// name, or the one that is bound.
void RenderQuadArray(unsigned type, const tagRenderQuad* quads, unsigned count);
void RenderQuadArray(unsigned type, unsigned texture, const tagRenderQuad* quads, unsigned count);

// Quads of one texture between a Begin and its End are one GL call; without a texture nothing is drawn. Only
// End draws: a new Begin drops what an unfinished one has queued, and so does the queue with more than
// kMaxQuads.
void BeginUIQuad(unsigned texture, bool repeat = false);
void EndUIQuad(bool gray = false);
// Ends it, too, but gives the quads to keep instead of drawing them.
std::vector<tagRenderQuad> TakeUIQuads();

void SendUIQuadToCache(float x, float y, const RECTF* source, unsigned colour);
void SendUIQuadToCache(float x, float y, float w, float h, const RECTF* source, unsigned colour);
void SendUIQuadToCacheFlip(float x, float y, const RECTF* source, unsigned colour, bool flipX, bool flipY);
void SendUIQuadToCacheFlip(float x, float y, float w, float h, const RECTF* source, unsigned colour,
                           bool flipX, bool flipY);
void SendUIQuadToCacheRotate(float x, float y, float angle, const RECTF* source, unsigned colour);
void SendUIQuadToCacheRotate(float x, float y, float w, float h, float angle, const RECTF* source,
                             unsigned colour);
// Turned in space about all three axes and seen from the front.
void SendUIQuadToCacheRotate(float x, float y, float w, float h, float angleX, float angleY, float angleZ,
                             const RECTF* source, unsigned colour);
// Texture coordinates become u * uScale + uOffset, and v alike.
void SendUIQuadToCacheUVAnim(float x, float y, float w, float h, const RECTF* source, unsigned colour,
                             float uOffset, float vOffset, float uScale, float vScale);
void SendUIQuadToCacheRotateUVAnim(float x, float y, float w, float h, float angle, const RECTF* source,
                                   unsigned colour, float uOffset, float vOffset, float uScale, float vScale);
// Fills the rectangle with copies of the source at its own size, cut at the right and upper edge.
void SendUIQuadToCacheTile(float x, float y, float w, float h, const RECTF* source, unsigned colour);

// Blend factors for textured and gray quads until End, in place of the usual alpha blending.
void BeginSelfAlphaBlendMode(unsigned source, unsigned destination);
void EndSelfAlphaBlendMode();

// One texture at once: at its own size or that of its source rectangle, or stretched to w, h; mirrored or
// not.
void RenderTexture(float x, float y, unsigned colour, unsigned texture, bool gray = false);
void RenderTexture(float x, float y, unsigned colour, unsigned texture, RECTF source, bool gray = false);
void RenderTexture(float x, float y, float w, float h, unsigned colour, unsigned texture, bool gray = false);
void RenderTexture(float x, float y, float w, float h, unsigned colour, unsigned texture, RECTF source,
                   bool gray = false);
void RenderTexture(float x, float y, unsigned colour, unsigned texture, bool flipX, bool flipY,
                   bool gray = false);
void RenderTexture(float x, float y, unsigned colour, unsigned texture, RECTF source, bool flipX, bool flipY,
                   bool gray = false);
void RenderTexture(float x, float y, float w, float h, unsigned colour, unsigned texture, bool flipX,
                   bool flipY, bool gray = false);
void RenderTexture(float x, float y, float w, float h, unsigned colour, unsigned texture, RECTF source,
                   bool flipX, bool flipY, bool gray = false);

void RenderTextureRotation(float x, float y, unsigned colour, unsigned texture, float angle,
                           bool gray = false);
void RenderTextureRotation(float x, float y, float w, float h, unsigned colour, unsigned texture, float angle,
                           bool gray = false);
void RenderTextureRotation(float x, float y, float w, float h, unsigned colour, unsigned texture,
                           RECTF source, float angle, bool gray = false);
// The source rectangle on a quad of the whole texture's size.
void RenderTextureRotation(float x, float y, unsigned colour, unsigned texture, RECTF source, float angle,
                           bool gray = false);

void RenderSolidQuad(float x, float y, float w, float h, unsigned colour);
void RenderSolidQuad(const RECTF* rect, unsigned colour);
// A template only so that it doesn't compete for a call whose x is a plain 0.
template <std::same_as<RECTF> Rect>
void RenderSolidQuad(const Rect* rect, unsigned upperLeft, unsigned upperRight, unsigned lowerLeft,
                     unsigned lowerRight);
void RenderWireQuad(float x, float y, float w, float h, unsigned colour);
void RenderLine(const kmVec2* from, const kmVec2* to, unsigned colour);

// Until End, drawing is cut at the rectangle's edges and counts from its lower left corner, and `world` is
// the render world. Can't be nested.
void BeginClipRectRender(const RECTF* rect, int world);
void EndClipRectRender();

}  // namespace ga::graphics
