/*
 * Builds quads of two triangles for DrawQuads, and draws 2D lines and a clipped part of the
 * screen. BeginUIQuad sets the texture and its size, the Send functions add quads to one static
 * queue, and EndUIQuad draws them or TakeUIQuads copies them out. Begin has to come first because
 * pixels become texture coordinates on sending, not at the end. RenderTexture and
 * RenderTextureRotation run this whole sequence for a single sprite, while solid quads and lines
 * bypass the queue. Queue, texture, blend factors and saved render world are shared without a
 * lock, so one thread at a time may draw.
 */
#include "ga/graphics/quad.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "ga/graphics/draw.h"
#include "ga/graphics/quad_merge.h"
#include "ga/graphics/render_world.h"
#include "ga/graphics/texture.h"
#include "ga/math/saturate.h"
#include "ga/math/transform.h"
#include "platform/gl/matrix_stack.h"
#include "platform/gl/state.h"
#include "platform/gl/view.h"

namespace ga::graphics {

namespace gl = platform::gl;

namespace {

// EndSelfAlphaBlendMode gets the usual alpha blending back from these defaults by assigning an
// empty initialiser.
struct BlendFactors {
    GLenum source = GL_SRC_ALPHA;
    GLenum destination = GL_ONE_MINUS_SRC_ALPHA;
};

// What a textured quad shows, and where. The functions for textures differ only in what they say of it.
struct Sprite {
    float x, y, w, h;
    unsigned colour;
    // Borrowed, and read only while send runs, so the address of a local rectangle or of a
    // by-value parameter is enough.
    const RECTF* source = nullptr;
    bool flipX = false;
    bool flipY = false;
    float angle = 0;
};

tagRenderQuad g_queue[kMaxQuads];
int g_queued = 0;
// The texture that the queued quads show, and its size in pixels.
unsigned g_texture = 0;
// Keeps the size of the last texture that a Begin found. The start value lets a Send before that
// divide without hitting zero.
kmVec2 g_textureSize = {1, 1};

BlendFactors g_textureBlend;
uint32_t g_worldBeforeClip = 0;

float snap(float value)
{
    // Half a unit is added before the fraction goes, so 10.4 becomes 10 and 10.5 becomes 11.
    return static_cast<float>(math::saturate<int>(value + 0.5f));
}

// Corner colours as memory holds them: upper left, upper right, lower left, lower right.
using CornerColours = std::array<uint32_t, 4>;

void fill(tagRenderQuad& quad, float x, float y, float w, float h, const CornerColours& colours,
          const RECTF& texture)
{
    // Each edge is rounded by itself, not the size. With x 10.4 and w 5.3 the quad runs from 10 to
    // 16, and a neighbour that starts at 15.7 begins at 16 too, so the two meet without a gap or
    // an overlap.
    const float left = snap(x), right = snap(x + w);
    const float lower = snap(y), upper = snap(y + h);
    const tagRenderVertex upperLeft = {left, upper, texture.left, texture.top, colours[0]};
    const tagRenderVertex upperRight = {right, upper, texture.right, texture.top, colours[1]};
    const tagRenderVertex lowerLeft = {left, lower, texture.left, texture.bottom, colours[2]};
    const tagRenderVertex lowerRight = {right, lower, texture.right, texture.bottom, colours[3]};
    quad = {{upperLeft, lowerRight, upperRight, upperLeft, lowerLeft, lowerRight}};
}

// From pixels to the texture's own measure, 0 to 1.
RECTF textureCoordinates(const RECTF* source, bool flipX, bool flipY, kmVec2 size)
{
    RECTF shown = {0, 1, 0, 1};
    // In a texture of 128 by 64 pixels, a source from 32 to 64 across and 16 to 32 down gives u
    // 0.25 to 0.5 and v 0.25 to 0.5.
    if (source)
        shown = {source->left / size.x, source->right / size.x, source->top / size.y,
                 source->bottom / size.y};
    // Mirroring exchanges texture edges only. The corners stay where they are, so the triangles
    // keep their winding.
    if (flipX)
        std::swap(shown.left, shown.right);
    if (flipY)
        std::swap(shown.top, shown.bottom);
    return shown;
}

// Turns a quad about the middle of its sprite: offsets from there are measured along two new axes.
void turn(tagRenderQuad& quad, const Sprite& sprite, kmVec2 xAxis, kmVec2 yAxis)
{
    // The centre comes from the unrounded sprite, whereas the corners are already snapped. They
    // aren't snapped again after the turn, so a turned quad can end on fractions of a unit.
    const kmVec2 centre = {sprite.x + sprite.w / 2, sprite.y + sprite.h / 2};
    for (tagRenderVertex& vertex : quad.vertices) {
        const kmVec2 offset = kmVec2(vertex.x, vertex.y) - centre;
        vertex.x = centre.x + kmVec2Dot(&offset, &xAxis);
        vertex.y = centre.y + kmVec2Dot(&offset, &yAxis);
    }
}

// Null when the queue is full.
tagRenderQuad* send(const Sprite& sprite)
{
    if (g_queued == kMaxQuads)
        return nullptr;
    tagRenderQuad& quad = g_queue[g_queued++];
    const uint32_t colour = SwapRedBlue(sprite.colour);
    fill(quad, sprite.x, sprite.y, sprite.w, sprite.h, {colour, colour, colour, colour},
         textureCoordinates(sprite.source, sprite.flipX, sprite.flipY, g_textureSize));
    if (sprite.angle != 0) {
        const float radians = kmDegreesToRadians(sprite.angle);
        const float c = std::cos(radians), s = std::sin(radians);
        // At 90 degrees c is 0 and s is 1, so the offset (1, 0) becomes (0, -1): the right side
        // goes to the bottom, which is clockwise with y upward.
        turn(quad, sprite, {c, s}, {-s, c});
    }
    return &quad;
}

// The same rectangle at its own size.
Sprite unscaled(float x, float y, const RECTF* source, unsigned colour)
{
    // The size is that of the current Begin's texture, so this gives the right result only between
    // Begin and End.
    if (!source)
        return {x, y, g_textureSize.x, g_textureSize.y, colour};
    return {x, y, source->Width(), source->Height(), colour, source};
}

void moveTexture(tagRenderQuad* quad, float uOffset, float vOffset, float uScale, float vScale)
{
    // send returned null because the queue was full, so there is no quad to change.
    if (!quad)
        return;
    for (tagRenderVertex& vertex : quad->vertices) {
        // The coordinates are already 0 to 1 here, not pixels. With scale 2 and offset 0.1, u from
        // 0.25 to 0.5 becomes 0.6 to 1.1; what lies beyond 1 wraps round only if Begin was called
        // with `repeat`, else the edge pixels are drawn out.
        vertex.u = vertex.u * uScale + uOffset;
        vertex.v = vertex.v * vScale + vOffset;
    }
}

// Uses the shared queue and texture. A call between someone else's BeginUIQuad and EndUIQuad
// therefore discards the quads queued there and leaves this texture as the current one.
void show(unsigned texture, const Sprite& sprite, bool gray)
{
    BeginUIQuad(texture);
    send(sprite);
    EndUIQuad(gray);
}

kmVec2 sizeOf(const gl::Texture& texture)
{
    return kmVec2(texture.width(), texture.height());
}

kmVec2 sizeOf(unsigned texture)
{
    const gl::Texture* found = GetTexture(texture);
    // An unknown texture gives a sprite without extent; EndUIQuad looks the texture up again and
    // draws nothing.
    return found ? sizeOf(*found) : kmVec2(0, 0);
}

// `count` is the number of points, two for each line. Unlike the lines in the 3D world these leave
// the depth state alone.
void drawLines(const kmVec2* points, int count, unsigned colour)
{
    gl::setBlend(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    if (UseUniformColour(colour))
        DrawVertices(GL_LINES, {.position = points, .dimensions = 2}, count);
}

}  // namespace

void GenerateQuad(tagRenderQuad& quad, float x, float y, float w, float h, unsigned upperLeft,
                  unsigned upperRight, unsigned lowerLeft, unsigned lowerRight, float uLeft, float uRight,
                  float vTop, float vBottom)
{
    // Callers give 0xAARRGGBB, which a little-endian machine stores as B, G, R, A. Exchanging red
    // and blue yields the order that the vertex needs: 0xFF112233 becomes 0xFF332211, stored as 11
    // 22 33 FF.
    fill(quad, x, y, w, h,
         {SwapRedBlue(upperLeft), SwapRedBlue(upperRight), SwapRedBlue(lowerLeft), SwapRedBlue(lowerRight)},
         {uLeft, uRight, vTop, vBottom});
}

void GenerateQuad(tagRenderQuad& quad, float x, float y, float w, float h, unsigned upperLeft,
                  unsigned upperRight, unsigned lowerLeft, unsigned lowerRight, bool flipX, bool flipY,
                  const RECTF* source, int textureWidth, int textureHeight)
{
    // With a source neither texture size may be zero, as its edges are divided by them. Without
    // one they don't matter.
    const RECTF texture = textureCoordinates(source, flipX, flipY, kmVec2(textureWidth, textureHeight));
    GenerateQuad(quad, x, y, w, h, upperLeft, upperRight, lowerLeft, lowerRight, texture.left, texture.right,
                 texture.top, texture.bottom);
}

void GenerateQuad(tagRenderQuad& quad, float x, float y, float w, float h, unsigned left, unsigned right,
                  bool flipX, bool flipY, const RECTF* source, int textureWidth, int textureHeight)
{
    // Upper and lower corners share the colour of their side, which makes a gradient from left to
    // right.
    GenerateQuad(quad, x, y, w, h, left, right, left, right, flipX, flipY, source, textureWidth,
                 textureHeight);
}

void RenderQuadArray(unsigned type, const tagRenderQuad* quads, unsigned count)
{
    // Takes whatever texture unit 0 holds at this moment, so the caller has to bind it before.
    RenderQuadArray(type, gl::boundTexture(0), quads, count);
}

void RenderQuadArray(unsigned type, GLuint texture, const tagRenderQuad* quads, unsigned count)
{
    switch (type) {
        case kStreamTexture:
        case kStreamTextureGray:
            // Only plain textured quads follow SetCurrentUIBrightAdd; gray ones stay at 1. The
            // blend factors are read now, not when the quads were built.
            return DrawQuads({static_cast<MULTI_STREAM_TYPE>(type), texture, g_textureBlend.source,
                              g_textureBlend.destination, type == kStreamTexture ? GetCurrentUIBright() : 1},
                             quads, count);
        case kStreamGlyph:
            // No blend factors are passed for glyphs and coloured quads, so
            // BeginSelfAlphaBlendMode doesn't affect them.
            return DrawQuads({kStreamGlyph, texture}, quads, count);
        case kStreamColour:
            return DrawQuads({kStreamColour}, quads, count);
        default:
            return;
    }
}

void BeginUIQuad(unsigned texture, bool repeat)
{
    // Emptied before the lookup, so a Begin with an unknown texture starts afresh too. Quads sent
    // after it are still queued, measured with the former texture's size, but End drops them.
    g_queued = 0;
    g_texture = texture;
    gl::Texture* found = GetTexture(texture);
    if (!found)
        return;
    const GLint wrap = repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    // Wrapping belongs to the texture, not to the quad. Quads that still wait to be drawn may show
    // this texture, so they have to go out before its mode changes.
    if (wrap != found->wrap())
        FlushQuads();
    found->setParameters(GL_LINEAR, GL_LINEAR, wrap, wrap);
    g_textureSize = sizeOf(*found);
}

void EndUIQuad(bool gray)
{
    // The queue is emptied even if the texture has gone since Begin, so nothing is left over for a
    // later End. g_texture is the engine's number; the GL name comes from the lookup.
    const unsigned count = std::exchange(g_queued, 0);
    if (const gl::Texture* texture = GetTexture(g_texture))
        RenderQuadArray(gray ? kStreamTextureGray : kStreamTexture, texture->name(), g_queue, count);
}

std::vector<tagRenderQuad> TakeUIQuads()
{
    // The result is a copy that the next Begin can't touch. It holds finished corners and texture
    // coordinates but not the texture, which the caller has to remember for RenderQuadArray.
    return {g_queue, g_queue + std::exchange(g_queued, 0)};
}

void SendUIQuadToCache(float x, float y, const RECTF* source, unsigned colour)
{
    send(unscaled(x, y, source, colour));
}

void SendUIQuadToCache(float x, float y, float w, float h, const RECTF* source, unsigned colour)
{
    send({x, y, w, h, colour, source});
}

void SendUIQuadToCacheFlip(float x, float y, const RECTF* source, unsigned colour, bool flipX, bool flipY)
{
    Sprite sprite = unscaled(x, y, source, colour);
    sprite.flipX = flipX;
    sprite.flipY = flipY;
    send(sprite);
}

void SendUIQuadToCacheFlip(float x, float y, float w, float h, const RECTF* source, unsigned colour,
                           bool flipX, bool flipY)
{
    send({x, y, w, h, colour, source, flipX, flipY});
}

void SendUIQuadToCacheRotate(float x, float y, float angle, const RECTF* source, unsigned colour)
{
    Sprite sprite = unscaled(x, y, source, colour);
    sprite.angle = angle;
    send(sprite);
}

void SendUIQuadToCacheRotate(float x, float y, float w, float h, float angle, const RECTF* source,
                             unsigned colour)
{
    send({.x = x, .y = y, .w = w, .h = h, .colour = colour, .source = source, .angle = angle});
}

void SendUIQuadToCacheRotate(float x, float y, float w, float h, float angleX, float angleY, float angleZ,
                             const RECTF* source, unsigned colour)
{
    // The angle stays 0 so that send lays the quad flat; the turn about all three axes follows on
    // the queued quad.
    const Sprite sprite = {x, y, w, h, colour, source};
    tagRenderQuad* quad = send(sprite);
    if (!quad)
        return;
    kmMat4 aboutX, aboutY, aboutZ;
    math::MathMatrixRotationX(&aboutX, kmDegreesToRadians(angleX));
    math::MathMatrixRotationY(&aboutY, kmDegreesToRadians(angleY));
    math::MathMatrixRotationZ(&aboutZ, kmDegreesToRadians(angleZ));
    const kmMat4 rotation = aboutX * aboutY * aboutZ;
    // Only the x and y parts of two axes of the matrix are used, so depth drops out and there is
    // no perspective. Turned by 60 degrees about the y axis alone, a quad 100 wide appears 50
    // wide, as the cosine is 0.5.
    turn(*quad, sprite, kmVec2(rotation.m), kmVec2(rotation.m + 4));
}

void SendUIQuadToCacheUVAnim(float x, float y, float w, float h, const RECTF* source, unsigned colour,
                             float uOffset, float vOffset, float uScale, float vScale)
{
    moveTexture(send({x, y, w, h, colour, source}), uOffset, vOffset, uScale, vScale);
}

void SendUIQuadToCacheRotateUVAnim(float x, float y, float w, float h, float angle, const RECTF* source,
                                   unsigned colour, float uOffset, float vOffset, float uScale, float vScale)
{
    moveTexture(send({.x = x, .y = y, .w = w, .h = h, .colour = colour, .source = source, .angle = angle}),
                uOffset, vOffset, uScale, vScale);
}

void SendUIQuadToCacheTile(float x, float y, float w, float h, const RECTF* source, unsigned colour)
{
    // Serves only to find the size of one tile; its position isn't used.
    const Sprite whole = unscaled(0, 0, source, colour);
    // At least one unit, so that an empty source can't lead to a division by zero.
    const float tileW = std::max(whole.w, 1.0f), tileH = std::max(whole.h, 1.0f);
    // Whole tiles are counted here and the remainder in whole units below. A width of 250 with
    // tiles of 100 gives 2 columns and a rest of 50, hence pieces at 0, 100 and 200, the last one
    // 50 wide. A width of 50 gives no whole column and one cut piece.
    const int columns = math::saturate<int16_t>(w / tileW), rows = math::saturate<int16_t>(h / tileH);
    const int restW = math::saturate<int>(w) % std::max(math::saturate<int>(tileW), 1);
    const int restH = math::saturate<int>(h) % std::max(math::saturate<int>(tileH), 1);
    const float left = source ? source->left : 0, top = source ? source->top : 0;

    // What remains at the right and at the upper edge is one more column and row of cut tiles.
    for (int column = 0; column < columns + (restW > 0); ++column) {
        for (int row = 0; row < rows + (restH > 0); ++row) {
            const float pieceW = column < columns ? tileW : static_cast<float>(restW);
            const float pieceH = row < rows ? tileH : static_cast<float>(restH);
            const RECTF piece = {left, left + pieceW, top, top + pieceH};
            // A full queue ends the tiling at once. As the columns are filled from the left, each
            // from the bottom up, it is the right part that stays empty.
            if (!send({x + column * tileW, y + row * tileH, pieceW, pieceH, colour, &piece}))
                return;
        }
    }
}

void BeginSelfAlphaBlendMode(unsigned source, unsigned destination)
{
    // Takes effect when quads are drawn, not when they are sent, so it must still be in force at
    // EndUIQuad.
    g_textureBlend = {source, destination};
}

void EndSelfAlphaBlendMode()
{
    // Returns to the defaults, not to the factors before the last Begin, so an inner pair also
    // ends the outer one.
    g_textureBlend = {};
}

void RenderTexture(float x, float y, unsigned colour, unsigned texture, bool gray)
{
    RenderTexture(x, y, colour, texture, false, false, gray);
}

void RenderTexture(float x, float y, unsigned colour, unsigned texture, RECTF source, bool gray)
{
    RenderTexture(x, y, colour, texture, source, false, false, gray);
}

void RenderTexture(float x, float y, float w, float h, unsigned colour, unsigned texture, bool gray)
{
    show(texture, {x, y, w, h, colour}, gray);
}

void RenderTexture(float x, float y, float w, float h, unsigned colour, unsigned texture, RECTF source,
                   bool gray)
{
    show(texture, {x, y, w, h, colour, &source}, gray);
}

void RenderTexture(float x, float y, unsigned colour, unsigned texture, bool flipX, bool flipY, bool gray)
{
    // Looked up here because g_textureSize still belongs to an earlier texture until show calls
    // BeginUIQuad.
    const kmVec2 size = sizeOf(texture);
    show(texture, {x, y, size.x, size.y, colour, nullptr, flipX, flipY}, gray);
}

void RenderTexture(float x, float y, unsigned colour, unsigned texture, RECTF source, bool flipX, bool flipY,
                   bool gray)
{
    show(texture, {x, y, source.Width(), source.Height(), colour, &source, flipX, flipY}, gray);
}

void RenderTexture(float x, float y, float w, float h, unsigned colour, unsigned texture, bool flipX,
                   bool flipY, bool gray)
{
    show(texture, {x, y, w, h, colour, nullptr, flipX, flipY}, gray);
}

void RenderTexture(float x, float y, float w, float h, unsigned colour, unsigned texture, RECTF source,
                   bool flipX, bool flipY, bool gray)
{
    show(texture, {x, y, w, h, colour, &source, flipX, flipY}, gray);
}

void RenderTextureRotation(float x, float y, unsigned colour, unsigned texture, float angle, bool gray)
{
    const kmVec2 size = sizeOf(texture);
    RenderTextureRotation(x, y, size.x, size.y, colour, texture, angle, gray);
}

void RenderTextureRotation(float x, float y, float w, float h, unsigned colour, unsigned texture, float angle,
                           bool gray)
{
    show(texture, {.x = x, .y = y, .w = w, .h = h, .colour = colour, .angle = angle}, gray);
}

void RenderTextureRotation(float x, float y, float w, float h, unsigned colour, unsigned texture,
                           RECTF source, float angle, bool gray)
{
    show(texture, {.x = x, .y = y, .w = w, .h = h, .colour = colour, .source = &source, .angle = angle},
         gray);
}

void RenderTextureRotation(float x, float y, unsigned colour, unsigned texture, RECTF source, float angle,
                           bool gray)
{
    // The size is the whole texture's, unlike in RenderTexture with a source: a source of 64 by 64
    // in a texture of 256 by 256 is stretched to 256 by 256.
    const kmVec2 size = sizeOf(texture);
    RenderTextureRotation(x, y, size.x, size.y, colour, texture, source, angle, gray);
}

void RenderSolidQuad(float x, float y, float w, float h, unsigned colour)
{
    const RECTF rect = {x, x + w, y, y + h};
    RenderSolidQuad(&rect, colour);
}

void RenderSolidQuad(const RECTF* rect, unsigned colour)
{
    RenderSolidQuad(rect, colour, colour, colour, colour);
}

template <std::same_as<RECTF> Rect>
void RenderSolidQuad(const Rect* rect, unsigned upperLeft, unsigned upperRight, unsigned lowerLeft,
                     unsigned lowerRight)
{
    tagRenderQuad quad;
    // `top` is passed as y because it is the lower edge on the screen. The texture coordinates are
    // zero since coloured quads show no texture.
    GenerateQuad(quad, rect->left, rect->top, rect->Width(), rect->Height(), upperLeft, upperRight, lowerLeft,
                 lowerRight, 0, 0, 0, 0);
    RenderQuadArray(kStreamColour, &quad, 1);
}

// The template's body is in this file only, so other files can link to it just because it is
// instantiated here.
template void RenderSolidQuad(const RECTF*, unsigned, unsigned, unsigned, unsigned);

void RenderWireQuad(float x, float y, float w, float h, unsigned colour)
{
    const float right = x + w, upper = y + h;
    // Lower, upper, left and right edge, two points each. They aren't rounded to whole units as
    // the edges of a filled quad are.
    const kmVec2 ends[] = {{x, y}, {right, y}, {x, upper}, {right, upper},
                           {x, y}, {x, upper}, {right, y}, {right, upper}};
    drawLines(ends, std::size(ends), colour);
}

void RenderLine(const kmVec2* from, const kmVec2* to, unsigned colour)
{
    const kmVec2 ends[] = {*from, *to};
    drawLines(ends, 2, colour);
}

void BeginClipRectRender(const RECTF* rect, int world)
{
    // Waiting quads belong to the old projection, viewport and render world, so they are drawn
    // before any of these change.
    FlushQuads();
    g_worldBeforeClip = GetRenderWorld();
    SetRenderWorld(static_cast<uint32_t>(world));

    gl::selectMatrix(gl::MatrixMode::Projection);
    gl::pushMatrix();
    // One unit keeps its size on the screen, because projection and viewport both span exactly the
    // rectangle. What lies outside this volume is clipped by GL, so no scissor is needed.
    gl::loadMatrix(gl::orthographic(0, rect->Width(), 0, rect->Height(), -1024, 1024));
    gl::selectMatrix(gl::MatrixMode::ModelView);

    const gl::View& view = gl::view();
    const gl::PixelRect area = view.viewport();
    // From design units to pixels, counted from the view's own corner. With scale 2 and the view
    // at x 10, a rectangle from 100 to 150 gets a viewport at 210 that is 100 wide.
    glViewport(static_cast<int>(area.x + rect->left * view.scale()),
               static_cast<int>(area.y + rect->top * view.scale()),
               static_cast<int>(rect->Width() * view.scale()),
               static_cast<int>(rect->Height() * view.scale()));
}

void EndClipRectRender()
{
    // Must come first: the quads drawn since Begin still need its projection and viewport.
    FlushQuads();
    gl::view().applyViewport();
    gl::selectMatrix(gl::MatrixMode::Projection);
    // Takes back the matrix that Begin pushed, so every End needs exactly one Begin before it.
    gl::popMatrix();
    gl::selectMatrix(gl::MatrixMode::ModelView);
    // Depth left by the clipped drawing would hide what follows. A viewport doesn't limit a clear,
    // so depth outside the rectangle goes as well.
    ClearDepth(1);
    SetRenderWorld(g_worldBeforeClip);
}

}  // namespace ga::graphics
