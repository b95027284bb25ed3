/*
 * Draws triangles, lines, points and a box straight onto a surface of 64 by 64 and reads back
 * pixels inside and outside of them. Each test passes its shapes in pixel coordinates, and
 * graphics is shut down after each test while the surface still exists.
 */
#include "ga/graphics/bounds_draw.h"
#include "ga/graphics/graphics.h"
#include "ga/graphics/primitives.h"
#include "platform/gl/state.h"
#include "platform/gl/texture.h"
#include "tests/support/gl_surface.h"

using namespace ga::graphics;

namespace {

constexpr unsigned kBlack = 0xFF000000;

class PrimitivesTest : public GlTest {
protected:
    PrimitivesTest() : GlTest(64, 64) {}
    ~PrimitivesTest() override { Destroy(); }
};

TEST_F(PrimitivesTest, TrianglesLookAsTheirTypeSays)
{
    const auto texture = platform::gl::Texture::fromPixels(platform::gl::PixelFormat::Rgba8888, 1, 1, {1, 1},
                                                           std::array<uint8_t, 4>{0x40, 0x20, 0x00, 0x80});
    platform::gl::bindTexture(0, texture->name());
    // The legs are twice as long as the surface, so the triangle covers all of it.
    const kmVec3 positions[] = {{0, 0, 0}, {128, 0, 0}, {0, 128, 0}};
    const kmVec2 texCoords[3] = {{0, 0}, {0, 0}, {0, 0}};
    // Vertex colours have red in the lowest byte, while the pixels read back have it above green
    // and blue.
    const unsigned colours[] = {0xFF00FFFF, 0xFF00FFFF, 0xFF00FFFF};  // yellow
    const unsigned short indices[] = {0, 1, 2};

    // Type 0 is plain white, type 1 takes the vertex colours and type 2 the texture, which bright
    // doubles from 0x40 to 0x80. The types from 3 to 6 draw nothing.
    const struct {
        unsigned type;
        bool bright;
        unsigned expected;
    } cases[] = {
        {0, false, 0xFFFFFFFF}, {1, false, 0xFFFFFF00}, {2, false, 0xFF402000}, {2, true, 0xFF804000},
        {3, false, kBlack},     {4, false, kBlack},     {5, false, kBlack},     {6, false, kBlack},
    };
    // The texture's alpha is 0x80, so with usual blending the black below would darken the result.
    platform::gl::setBlend(GL_ONE, GL_ZERO);
    for (const auto& [type, bright, expected] : cases) {
        SCOPED_TRACE(type);
        ClearColor(0, 0, 0, 1);
        RenderTriangleArray(type, 3, positions, texCoords, colours, bright);
        EXPECT_EQ(pixel(10, 10), expected);
        // Cleared again, or the pixel of the first call could pass for that of the second.
        ClearColor(0, 0, 0, 1);
        RenderTriangleIndexArray(type, 3, positions, texCoords, colours, indices, bright);
        EXPECT_EQ(pixel(10, 10), expected);
    }
    ClearColor(0, 0, 0, 1);
    // A textured type without texture coordinates is skipped.
    RenderTriangleArray(2, 3, positions, nullptr, colours, false);
    EXPECT_EQ(pixel(10, 10), kBlack);
}

TEST_F(PrimitivesTest, LinesPointsAndBoxes)
{
    const kmVec3 lines[] = {{0, 5.5f, 0},   {64, 5.5f, 0}, {0, 10.5f, 0},
                            {64, 10.5f, 0}, {0, 15.5f, 0}, {64, 15.5f, 0}};
    // The count is of lines, not of points. Heights end in .5 to run through the middle of a pixel
    // row.
    RenderLineArray(lines, 3, 0xFFFF0000, true);
    EXPECT_EQ(pixel(30, 5), 0xFFFF0000);
    EXPECT_EQ(pixel(30, 15), 0xFFFF0000);

    const kmVec3 point = {30, 30, 0};
    // A size of 6 spreads from 27 to 33 about the point, so 28 is inside and 34 outside.
    RenderPointArray(&point, 1, 0xFF00FF00, 6);
    EXPECT_EQ(pixel(28, 31), 0xFF00FF00);
    EXPECT_EQ(pixel(34, 31), kBlack);

    ga::math::BoundingBox box(40, 40, 0, 60, 60, 10);
    _DEBUG_RenderSolid(box, 0xFF0000FF, true);
    EXPECT_EQ(pixel(50, 50), 0xFF0000FF);
    EXPECT_EQ(pixel(62, 50), kBlack);
}

}  // namespace
