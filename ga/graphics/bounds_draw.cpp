/*
 * Turns the corners of boxes and view volumes into lines, triangles and points and hands them to
 * the primitives. The shapes bring their corners, and index tables say which of them form an edge
 * or a triangle. Edges of both kinds of shape go through drawEdges().
 */
#include "ga/graphics/bounds_draw.h"

#include <GLES2/gl2.h>

#include <array>

#include "ga/graphics/graphics.h"
#include "ga/graphics/primitives.h"
#include "ga/math/transform.h"
#include "platform/gl/state.h"

namespace ga::graphics {

namespace {

constexpr int kEdges = 12;
constexpr int kTriangles = 12;

// Two ends for each edge, next to each other, as a line list needs them. The array has room for
// exactly twelve edges.
void drawEdges(const math::Edges& edges, const math::Corners& corners, unsigned color, bool depth)
{
    std::array<kmVec3, 2 * kEdges> ends;
    auto end = ends.begin();
    for (const auto& [from, to] : edges) {
        *end++ = corners[from];
        *end++ = corners[to];
    }
    RenderLineArray(ends.data(), kEdges, color, depth);
}

}  // namespace

void _DEBUG_Render(const math::BoundingBox& box, unsigned color)
{
    platform::gl::setBlend(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    drawEdges(math::kBoxEdges, box.corners, color, true);
}

void _DEBUG_RenderSolid(const math::BoundingBox& box, unsigned color, bool)
{
    // The second and third corner change places, which turns the winding round from that of the
    // table.
    for (const auto& [a, b, c] : math::kBoxTriangles)
        RenderTriangle(&box.corners[a], &box.corners[c], &box.corners[b], color);
}

void _DEBUG_RenderSolid(math::BoundingBox& box, const kmMat4* m, unsigned color, bool depth)
{
    // This changes the caller's box, so calling again with the same matrix moves it a second time.
    if (m)
        box.Transform(*m);
    _DEBUG_RenderSolid(box, color, depth);
}

void _DEBUG_RenderWire(math::BoundingBox& box, const kmMat4* m, unsigned color, bool depth)
{
    if (m)
        box.Transform(*m);
    platform::gl::setBlend(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    drawEdges(math::kBoxEdges, box.corners, color, depth);
}

void _DEBUG_RenderPoint(const math::BoundingBox& box, const kmMat4* m, unsigned color, bool)
{
    // The corners are moved in a copy, which leaves the box alone.
    math::Corners corners = box.corners;
    if (m)
        for (kmVec3& corner : corners)
            math::MathVec3Transform(&corner, &corner, m);
    RenderPointArray(corners.data(), static_cast<int>(corners.size()), color, 10);
}

void RenderWireframe(const math::Frustum& frustum)
{
    drawEdges(frustum.GetEdges(), frustum.corners, 0xFF0000FF, true);
}

void RenderSolid(const math::Frustum& frustum)
{
    constexpr std::array<unsigned, kTriangles> kColors = {0xBEFF0000, 0xBE800000, 0xBEFFFF00, 0xBE808000,
                                                          0xBE00FF00, 0xBE008000, 0xBE0000FF, 0xBE000080,
                                                          0xBE00FFFF, 0xBE008080, 0xBEFFFFFF, 0xBE808080};
    std::array<kmVec3, 3 * kTriangles> positions;
    std::array<unsigned, 3 * kTriangles> colors;
    for (size_t i = 0; i < positions.size(); ++i) {
        // i / 3 is the triangle and i % 3 its corner: i = 7 is corner 1 of triangle 2. Corners are
        // repeated rather than shared, so that each triangle can have one flat colour.
        positions[i] = frustum.corners[frustum.GetTriangles()[i / 3][i % 3]];
        // Vertex colours are bytes in the order R, G, B, A, but 0xAARRGGBB lies in little-endian
        // memory as B, G, R, A. 0xBEFF0000 becomes 0xBE0000FF, whose bytes are FF 00 00 BE: red.
        colors[i] = SwapRedBlue(kColors[i / 3]);
    }
    RenderTriangleArray(kStreamColour, positions.size(), positions.data(), nullptr, colors.data(), false);
}

}  // namespace ga::graphics
