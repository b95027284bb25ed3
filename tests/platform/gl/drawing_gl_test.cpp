// Draws through every piece of the GL layer and compares pixels, before and after the surface was lost.
#include <array>
#include <filesystem>

#include "platform/files.h"
#include "platform/gl/matrix_stack.h"
#include "platform/gl/program.h"
#include "platform/gl/state.h"
#include "platform/gl/texture.h"
#include "platform/gl/view.h"
#include "tests/support/gl_surface.h"

using namespace platform;
using namespace platform::gl;

namespace {

// Interleaved: four floats and four bytes make 20 bytes, the stride of all three attributes in
// fill.
struct Vertex {
    float x, y, u, v;
    std::array<uint8_t, 4> rgba;
};

// Fills a rectangle, the texture's first row on top.
void fill(Program& program, float x, float y, float width, float height, std::array<uint8_t, 4> rgba)
{
    // Strip order: lower left, lower right, upper left, upper right. y grows upwards, so v is 0 at
    // the upper edge, where the first row belongs.
    const Vertex corners[] = {{x, y, 0, 1, rgba},
                              {x + width, y, 1, 1, rgba},
                              {x, y + height, 0, 0, rgba},
                              {x + width, y + height, 1, 0, rgba}};
    program.use();
    enableAttributes(kPositionBit | kColourBit | kTexCoordBit);
    // These are addresses in corners, not offsets in a buffer, and GL reads them only in
    // glDrawArrays. The array has to live until then.
    glVertexAttribPointer(kPosition, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), &corners[0].x);
    glVertexAttribPointer(kTexCoord, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), &corners[0].u);
    // GL_TRUE maps 0 to 255 onto 0 to 1, so a vertex colour of 255 leaves the texel as it is.
    glVertexAttribPointer(kColour, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), &corners[0].rgba);
    applyDrawState();
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
}

void clear()
{
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

class Drawing : public GlTest {
protected:
    Drawing() : GlTest(64, 64) {}

    // 0xRRGGBB; drivers round differently.
    void expectColour(int x, int y, uint32_t rgb)
    {
        const uint32_t drawn = pixel(x, y);
        for (int shift : {16, 8, 0})
            EXPECT_NEAR(int(drawn >> shift & 255), int(rgb >> shift & 255), 1)
                << std::hex << drawn << " at " << std::dec << x << ", " << y;
    }
};

}  // namespace

// The texel is 200, 100, 50. With half, red becomes 200 * 128 / 255 = 100, which gives 0x646432; a
// scale of 0.5 halves that, and a brightness of 0.4 makes it 40, 40, 20. Grey is 0.299 * 200 +
// 0.587 * 100 + 0.114 * 50 = 124, or 0x7c. An alpha of 153 fails the alpha test, so the black
// background stays.
TEST_F(Drawing, EveryProgramColoursAsItsKeySays)
{
    struct Case {
        const char* key;
        std::array<uint8_t, 4> vertex;
        const char* uniform;
        float value;
        uint32_t drawn;
    };
    const std::array<uint8_t, 4> white = {255, 255, 255, 255};
    const std::array<uint8_t, 4> half = {128, 255, 255, 255};
    const Case cases[] = {
        {"ShaderPositionColor", {10, 20, 30, 255}, "", 0, 0x0a141e},
        {"ShaderPositionTextureColor", half, "", 0, 0x646432},
        {"Shader_PositionTextureColor_Scale", half, "f_colorScale", 0.5f, 0x323219},
        {"ShaderPositionTextureColorAlphaTest", half, "", 0, 0x646432},
        {"ShaderPositionTextureColorAlphaTest", {255, 255, 255, 153}, "", 0, 0x000000},
        {"ShaderPositionTextureA8Color", {10, 20, 30, 255}, "", 0, 0x0a141e},
        {"ShaderPositionTextureColor_Gray", white, "", 0, 0x7c7c7c},
        {"ShaderPositionTextureColor_Bright", half, "Ga_bright_value", 0.4f, 0x282814},
    };
    const uint8_t texel[] = {200, 100, 50, 255};
    const auto texture = Texture::fromPixels(PixelFormat::Rgba8888, 1, 1, {1, 1}, texel);
    Program* const plain = program("ShaderPosition_uColor");
    for (const char* surface : {"first surface", "second surface"}) {
        for (const Case& c : cases) {
            SCOPED_TRACE(std::string(c.key) + " on the " + surface);
            clear();
            // Replaces the background whatever the alpha, so the pixel read is the shader's own
            // result.
            setBlend(GL_ONE, GL_ZERO);
            // The name is asked for in each case, as the texture may have another one on the
            // second surface.
            bindTexture(0, texture->name());
            Program* const used = program(c.key);
            ASSERT_TRUE(used);
            // Comes before set, since GL gives uniforms to the program in use.
            used->use();
            used->set(c.uniform, c.value);
            fill(*used, 0, 0, 64, 64, c.vertex);
            expectColour(32, 32, c.drawn);
        }
        plain->use();
        plain->set("u_color", 0, 1, 0, 1);
        fill(*plain, 0, 0, 64, 64, white);
        expectColour(32, 32, 0x00ff00);
        loseSurface();
        // The same object must come back, so pointers to programs that callers hold stay good
        // across a loss.
        EXPECT_EQ(program("ShaderPosition_uColor"), plain);
    }
    EXPECT_FALSE(program("ShaderPositionTexture"));
}

TEST_F(Drawing, TexturesComeBackAfterTheSurfaceWasLost)
{
    const std::string file = testing::TempDir() + "drawing_gl_test.png";
    // Red and green on top, blue and a half transparent white below.
    ASSERT_TRUE(files::write(file, encodePng({2,
                                              2,
                                              {255, 0, 0, 255, 0, 255, 0, 255,  //
                                               0, 0, 255, 255, 255, 255, 255, 128}})));
    const auto picture = textureCache().add(file);
    ASSERT_TRUE(picture);
    EXPECT_EQ(textureCache().find(file), picture);
    picture->setParameters(GL_NEAREST, GL_NEAREST, GL_REPEAT, GL_REPEAT);

    // Three bytes a row: rows aren't padded.
    const auto glyphs = Texture::fromPixels(PixelFormat::A8, 3, 3, {3, 2}, std::vector<uint8_t>(9, 0));
    glyphs->setParameters(GL_NEAREST, GL_NEAREST, GL_CLAMP_TO_EDGE, GL_CLAMP_TO_EDGE);
    // The diagonal replaces the zeros given above, and it is what must return after a loss. If GL
    // took rows as padded to four bytes, the second row would be read one byte late and the
    // diagonal would break.
    glyphs->update(std::array<uint8_t, 9>{255, 0, 0, 0, 255, 0, 0, 0, 255});
    // Made without pixels and drawn last over the whole surface, so it has to be fully transparent
    // or it would spoil every colour checked below.
    const auto blank = Texture::fromPixels(PixelFormat::Rgba8888, 16, 16, {16, 16}, {});

    const auto draw = [&] {
        clear();
        setBlend(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
        bindTexture(0, picture->name());
        fill(*program("ShaderPositionTextureColor"), 0, 0, 20, 20, {255, 255, 255, 255});
        bindTexture(0, glyphs->name());
        fill(*program("ShaderPositionTextureA8Color"), 30, 0, 30, 30, {255, 255, 0, 255});
        bindTexture(0, blank->name());
        fill(*program("ShaderPositionTextureColor"), 0, 0, 64, 64, {255, 255, 255, 255});
        return pixels().pixels;
    };
    const auto before = draw();
    // The picture is 20 pixels wide for two texels, so each covers 10 by 10, and 5, 15 lies in the
    // upper left one. The glyphs also take 10 pixels a texel, from x = 30.
    expectColour(5, 15, 0xff0000);
    expectColour(15, 15, 0x00ff00);
    expectColour(5, 5, 0x0000ff);
    expectColour(15, 5, 0x808080);  // straight alpha over black
    expectColour(35, 25, 0xffff00);
    expectColour(45, 25, 0x000000);
    expectColour(45, 15, 0xffff00);
    expectColour(55, 5, 0xffff00);

    loseSurface();
    EXPECT_EQ(draw(), before);

    // A file that is gone by then leaves its place empty.
    std::filesystem::remove(file);
    loseSurface();
    draw();
    expectColour(5, 15, 0x000000);
    expectColour(35, 25, 0xffff00);

    textureCache().remove(picture.get());
    EXPECT_FALSE(textureCache().find(file));
    // With the entry removed, add has to read the file again, and that no longer exists.
    EXPECT_FALSE(textureCache().add(file));
}

TEST_F(Drawing, RefusesImpossibleTextures)
{
    // One byte short of the 2 * 2 * 4 = 16 that the first texture needs.
    const std::vector<uint8_t> pixels(15);
    EXPECT_FALSE(Texture::fromPixels(PixelFormat::Rgba8888, 2, 2, {2, 2}, pixels));
    EXPECT_FALSE(Texture::fromPixels(PixelFormat::A8, 0, 4, {0, 4}, {}));
    EXPECT_FALSE(Texture::fromPixels(PixelFormat::A8, 1 << 30, 1, {1, 1}, {}));
}

TEST_F(Drawing, ANewTextureUnderAnOldNameIsBound)
{
    Program& textured = *program("ShaderPositionTextureColor");
    for (uint8_t shade : {50, 100, 150}) {
        // The texture dies at the end of each round, so GL may give its name to the next one. If
        // bindTexture went by a remembered name alone, it would skip the bind and the old shade
        // would show.
        const auto texture = Texture::fromPixels(PixelFormat::Rgba8888, 1, 1, {1, 1},
                                                 std::array<uint8_t, 4>{shade, shade, shade, 255});
        bindTexture(0, texture->name());
        fill(textured, 0, 0, 64, 64, {255, 255, 255, 255});
        expectColour(1, 1, shade * 0x010101u);
    }
}

TEST_F(Drawing, NothingHidesWhatIsDrawnAfterTheDepthWasCleared)
{
    const auto draw = [](float distance, std::array<uint8_t, 4> rgba) {
        pushMatrix();
        // Matrices are stored column by column; the third number of the last column moves along z,
        // here away from the viewer.
        multiplyMatrix({1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, -distance, 1});
        fill(*program("ShaderPositionColor"), 0, 0, 64, 64, rgba);
        popMatrix();
    };
    setDepthTest(true);
    for (int frame = 0; frame < 2; ++frame) {
        clearDepth(1);
        clearDepth(1);
        draw(20, {255, 0, 0, 255});
        draw(30, {0, 255, 0, 255});
        expectColour(32, 32, 0xFF0000);
        // glClear leaves the depth alone while writing is off. clearDepth has to turn writing on
        // first, or red at 20 would still hide blue at 40. It must also stay on, since in the next
        // frame red has to hide green again.
        setDepthWrite(false);
        clearDepth(1);
        draw(40, {0, 0, 255, 255});
        expectColour(32, 32, 0x0000FF);
    }
}

TEST_F(Drawing, MatricesMoveWhatIsDrawn)
{
    Program& colour = *program("ShaderPositionColor");
    const Matrix shift = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 10, 20, 0, 1};
    const Matrix twice = {2, 0, 0, 0, 0, 2, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
    pushMatrix();
    multiplyMatrix(shift);
    multiplyMatrix(twice);
    fill(colour, 5, 5, 5, 5, {255, 0, 0, 255});  // doubled first: from 20, 30 to 30, 40
    popMatrix();
    fill(colour, 0, 0, 5, 5, {0, 255, 0, 255});
    // One pop too many must leave the base matrix in place, so the blue square lands unmoved at
    // 59, 59.
    popMatrix();  // nothing left to take
    fill(colour, 59, 59, 5, 5, {0, 0, 255, 255});

    // The red square covers 20 to 29 across and 30 to 39 up, so these are its outermost pixels and
    // the first ones beyond.
    expectColour(20, 30, 0xff0000);
    expectColour(29, 39, 0xff0000);
    expectColour(19, 30, 0x000000);
    expectColour(30, 40, 0x000000);
    expectColour(4, 4, 0x00ff00);
    expectColour(59, 59, 0x0000ff);
}

TEST_F(Drawing, TheViewportLeavesBarsFree)
{
    // 64 by 64 pixels for 32 by 16 units give a scale of min(2, 4) = 2. The viewport is 64 by 32,
    // with bars of (64 - 32) / 2 = 16 rows, and shows rows 16 to 47. The fill is larger than the
    // design area and must not reach the bars.
    view().setDesignResolution({32, 16});
    view().applyViewport();
    fill(*program("ShaderPositionColor"), 0, 0, 64, 64, {255, 0, 0, 255});
    expectColour(0, 16, 0xff0000);
    expectColour(63, 47, 0xff0000);
    expectColour(0, 15, 0x000000);
    expectColour(63, 48, 0x000000);
}
