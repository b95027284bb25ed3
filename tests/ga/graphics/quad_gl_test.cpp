/*
 * Draws a picture of four coloured quarters in many ways and checks single pixels, from plain and
 * turned quads to tiles, clipping, blending and queues. Queued quads are collected between
 * BeginUIQuad and EndUIQuad and drawn at the end, while the RenderTexture calls stand on their
 * own. Screen heights grow upwards, but parts of a picture are counted from its top. Brightness,
 * blend mode and clipping are shared states, which tests set back once they are done.
 */
#include "ga/graphics/graphics.h"
#include "ga/graphics/quad.h"
#include "ga/graphics/render_world.h"
#include "ga/graphics/texture.h"
#include "platform/files.h"
#include "platform/gl/state.h"
#include "tests/support/gl_surface.h"
#include "tests/support/temp_folder.h"

using namespace ga::graphics;

namespace {

constexpr unsigned kBlack = 0xFF000000, kWhite = 0xFFFFFFFF, kRed = 0xFFFF0000, kGreen = 0xFF00FF00,
                   kBlue = 0xFF0000FF;

struct Spot {
    const char* what;
    int x, y;
    unsigned colour;
};

class QuadTest : public GlTest {
protected:
    QuadTest() : GlTest(320, 80)
    {
        // 16 by 16 pixels: red and green above blue and white.
        platform::gl::Image image{16, 16, {}};
        for (int y = 0; y < 16; ++y)
            for (int x = 0; x < 16; ++x) {
                const unsigned colour = y < 8 ? (x < 8 ? kRed : kGreen) : (x < 8 ? kBlue : kWhite);
                // The constants keep alpha on top, then red, green and blue, while the image wants
                // the bytes as red, green, blue, alpha.
                for (const int shift : {16, 8, 0, 24})
                    image.pixels.push_back(static_cast<uint8_t>(colour >> shift));
            }
        const std::string file = folder_.path() + "four.png";
        platform::files::write(file, platform::gl::encodePng(image));
        // Loaded from a file, which stays in the folder for the whole test, also while the surface
        // is lost.
        picture_ = CreateTexture(file.c_str());
    }

    ~QuadTest() override { Destroy(); }

    void check(std::initializer_list<Spot> spots)
    {
        for (const auto& [what, x, y, colour] : spots)
            EXPECT_EQ(pixel(x, y), colour)
                << what << std::hex << ", seen " << pixel(x, y) << " for " << colour;
    }

    TempFolder folder_;
    unsigned picture_ = 0;
};

TEST_F(QuadTest, DrawsTheSameOnceTheSurfaceIsBack)
{
    // Run twice with the same picture number, so the texture has to return without being created
    // again here.
    const auto drawAndCheck = [this] {
        ClearColor(0, 0, 0, 1);
        RenderTexture(10, 10, kWhite, picture_);
        RenderTextureRotation(40, 10, kWhite, picture_, 90);
        RenderTexture(70, 10, kWhite, picture_, true);
        BeginUIQuad(picture_);
        // At 16 pixels a tile, 40 by 24 makes two and a half columns and one and a half rows.
        SendUIQuadToCacheTile(100, 10, 40, 24, nullptr, kWhite);
        EndUIQuad();
        const RECTF clip = {200, 220, 10, 30};
        // The clip runs from 200 to 220 and from 10 to 30. Inside it x counts from the clip's left
        // edge, or a quad from -10 to 70 could never show there.
        BeginClipRectRender(&clip, 7);
        EXPECT_EQ(GetRenderWorld(), 7);
        RenderTexture(-10, 0, 80, 80, kWhite, picture_);
        EndClipRectRender();
        EXPECT_EQ(GetRenderWorld(), 0);
        RenderTexture(240, 10, kWhite, picture_, true, false);
        // The upper right quarter, 8 pixels a side, is stretched to 32.
        RenderTexture(270, 10, 32, 32, kWhite, picture_, {8, 16, 0, 8});

        check({{"upper left", 12, 23, kRed},
               {"upper right", 23, 23, kGreen},
               {"lower left", 12, 12, kBlue},
               {"lower right", 23, 12, kWhite},
               {"outside", 27, 12, kBlack},
               {"a quarter clockwise: lower left comes up", 42, 23, kBlue},
               {"upper left goes to the right", 53, 23, kRed},
               {"gray green", 83, 23, 0xFF969696},
               {"gray white", 83, 12, kWhite},
               {"a whole tile", 118, 12, kBlue},
               {"a column cut at the right", 134, 12, kBlue},
               {"a row cut above shows the tile's top", 110, 28, kGreen},
               {"the corner", 134, 28, kRed},
               {"right of the tiles", 141, 12, kBlack},
               {"above the tiles", 102, 35, kBlack},
               {"inside the clip", 201, 11, kBlue},
               {"its right edge", 219, 29, kBlue},
               {"beyond the right edge", 221, 20, kBlack},
               {"beyond the left edge", 198, 20, kBlack},
               {"beyond the upper edge", 210, 31, kBlack},
               {"mirrored", 242, 23, kGreen},
               {"a part, stretched", 286, 26, kGreen}});
        return pixels().pixels;
    };
    const auto before = drawAndCheck();
    loseSurface();
    // Compares the whole surface, so a difference away from the spots is found too.
    EXPECT_EQ(drawAndCheck(), before);
}

TEST_F(QuadTest, BlendModeAndBrightnessAreForTexturesOnly)
{
    const RECTF green = {8, 16, 0, 8};
    RenderSolidQuad(0, 0, 320, 80, kRed);
    BeginSelfAlphaBlendMode(GL_ONE, GL_ONE);
    RenderTexture(0, 0, kWhite, picture_, green);
    // Under the added mode blue would join the full red. Half of each shows that solid quads keep
    // the usual blending.
    RenderSolidQuad(10, 0, 10, 10, 0x800000FF);
    EndSelfAlphaBlendMode();
    RenderTexture(20, 0, 0x80FFFFFF, picture_, green);

    // Full green less 0.6 leaves 0.4 * 255 = 102, which is 0x66, and channels at 0 stay there.
    SetCurrentUIBrightAdd(-0.6f);
    RenderTexture(30, 0, kWhite, picture_, green);
    RenderTexture(40, 0, kWhite, picture_, green, true);
    SetCurrentUIBrightAdd(0);
    const RECTF gradient = {50, 60, 0, 10};
    RenderSolidQuad(&gradient, kBlue, kBlue, kGreen, kGreen);
    // Drops the low half of each colour channel, so rounding doesn't matter.
    const auto near = [this](int x, int y) { return pixel(x, y) & 0xFFF0F0F0; };
    EXPECT_EQ(near(5, 5), 0xFFF0F000) << "added to what was there";
    EXPECT_EQ(near(15, 5), 0xFF700080) << "blended as ever";
    EXPECT_EQ(near(25, 5), 0xFF708000) << "the usual blending is back";
    EXPECT_EQ(near(35, 5), 0xFF006000) << "dimmed";
    EXPECT_EQ(near(45, 5), 0xFF909090) << "gray isn't dimmed";
    EXPECT_EQ(near(55, 9), 0xFF0000F0) << "upper corners";
    EXPECT_EQ(near(55, 0), 0xFF00F000) << "lower corners";
}

TEST_F(QuadTest, AFullQueueDropsWhatFollows)
{
    const RECTF white = {8, 16, 8, 16};
    BeginUIQuad(picture_);
    // Fills the queue to the brim at one place, so that a quad at 20 can only come from the three
    // calls that follow.
    for (int i = 0; i < kMaxQuads; ++i)
        SendUIQuadToCache(0, 0, &white, kWhite);
    SendUIQuadToCache(20, 0, &white, kWhite);
    SendUIQuadToCacheRotate(20, 0, 45, &white, kWhite);
    SendUIQuadToCacheRotateUVAnim(20, 0, 8, 8, 45, &white, kWhite, 0, 0, 1, 1);
    platform::gl::resetDrawCalls();
    EndUIQuad();
    // The first end empties the queue, so the second adds no draw call.
    EndUIQuad();
    EXPECT_EQ(platform::gl::drawCalls(), 1);
    check({{"the first", 4, 4, kWhite}, {"one too many", 24, 4, kBlack}});
}

TEST_F(QuadTest, AQueueKeepsItsTexture)
{
    platform::gl::resetDrawCalls();
    BeginUIQuad(picture_);
    SendUIQuadToCache(10, 10, nullptr, kWhite);
    // Creating a texture may change what is bound, so the queue has to draw with the texture it
    // was begun with.
    CreateTexture(4, 4, platform::gl::PixelFormat::Rgba8888);
    EndUIQuad();
    BeginUIQuad(0);
    SendUIQuadToCache(40, 10, nullptr, kRed);
    EndUIQuad();
    // The texture number is one past the last valid one, and like number 0 it draws nothing.
    RenderTexture(70, 10, 16, 16, kRed, kMaxTextures);
    EXPECT_EQ(platform::gl::drawCalls(), 1) << "nothing is drawn without a texture";
    check({{"its own texture", 12, 12, kBlue}});
}

TEST_F(QuadTest, TurnsInSpaceAndMovesTheTexture)
{
    BeginUIQuad(picture_, true);
    SendUIQuadToCacheRotate(10, 10, 16, 16, 180, 0, 0, nullptr, kWhite);
    // Turned by 60 degrees about the upright axis, the width is 16 * 0.5 = 8. It stays centred on
    // 48, from 44 to 52.
    SendUIQuadToCacheRotate(40, 10, 16, 16, 0, 60, 0, nullptr, kWhite);
    // Moved by half the picture, the left side shows the right half, and the right side wraps
    // round to the left half.
    SendUIQuadToCacheUVAnim(70, 10, 16, 16, nullptr, kWhite, 0.5f, 0, 1, 1);
    EndUIQuad();
    check({{"upside down", 12, 23, kBlue},
           {"half as wide", 43, 23, kBlack},
           {"but as high", 46, 23, kRed},
           {"moved by half and repeated", 72, 23, kGreen},
           {"from the other side", 83, 23, kRed}});
}

TEST(GenerateQuadTest, EdgesFallOnWholeUnits)
{
    tagRenderQuad quad;
    GenerateQuad(quad, 10.4f, 20.6f, 30, 40, 0x80FF0000, 0, 0, 0, 0, 1, 0, 1);
    // The six corners make two triangles, which share a diagonal. The names refer to the quad
    // itself, so they show the new values after it is generated again.
    const auto& [upperLeft, lowerRight, upperRight, again, lowerLeft, last] = quad.vertices;
    EXPECT_EQ(upperLeft.x, 10);
    EXPECT_EQ(upperLeft.y, 61);
    EXPECT_EQ(lowerRight.x, 40);
    EXPECT_EQ(lowerRight.y, 21);
    EXPECT_EQ(upperLeft.colour, 0x800000FF) << "R, G, B, A in memory";

    GenerateQuad(quad, -1.7f, 0, 30, 40, 0, 0, 0, 0, 0, 1, 0, 1);
    // The edge moves as if a half were added and the fraction cut off: 20.6 gives 21, but -1.7
    // gives -1 and not -2.
    EXPECT_EQ(upperLeft.x, -1);
}

}  // namespace
