/*
 * Checks the table that hands out texture handles, and a texture used as a drawing target. Handles
 * count from 1, and 0 stands for no texture. Textures from files are shared and counted by user,
 * so the tests follow how the ways of deleting treat the handle, the entry and the memory total.
 * The last test draws into a target, shows it on the screen and saves it, to pin down which row
 * comes first at each step.
 */
#include "ga/graphics/graphics.h"
#include "ga/graphics/quad.h"
#include "ga/graphics/render_to_texture.h"
#include "ga/graphics/texture.h"
#include "platform/files.h"
#include "platform/gl/matrix_stack.h"
#include "tests/support/gl_surface.h"
#include "tests/support/temp_folder.h"

using namespace ga::graphics;
using platform::gl::PixelFormat;

namespace {

class TextureTableTest : public GlTest {
protected:
    TextureTableTest() : GlTest(64, 64) {}
    // The table outlives a test, so it is emptied here; otherwise the next test would not get
    // handle 1 first.
    ~TextureTableTest() override { Destroy(); }

    std::string picture(const char* name)
    {
        const std::string file = folder_.path() + name;
        platform::files::write(file, platform::gl::encodePng({16, 8, std::vector<uint8_t>(16 * 8 * 4, 255)}));
        return file;
    }

    TempFolder folder_;
};

TEST_F(TextureTableTest, AFileIsLoadedOnceForAllItsUsers)
{
    const std::string file = picture("a.png");
    unsigned first = CreateTexture(file.c_str()), second = CreateTexture(file.c_str());
    EXPECT_EQ(first, 1);
    EXPECT_EQ(second, first);
    EXPECT_EQ(GetTotalTextureNum(), 1);
    // 16 * 8 pixels of 4 bytes are 512 bytes, so the total is in units of 1024 bytes, and the
    // second user adds nothing.
    EXPECT_FLOAT_EQ(GetTotalTextureMemUse(), 0.5f);

    DeleteTexture(first);
    EXPECT_EQ(first, 1) << "someone still uses it";
    ASSERT_NE(GetTexture(second), nullptr);
    DeleteTexture(second);
    EXPECT_EQ(second, 0);
    EXPECT_EQ(GetTexture(1), nullptr);
    EXPECT_EQ(GetTotalTextureMemUse(), 0);

    first = CreateTexture(file.c_str()), second = CreateTexture(file.c_str());
    // Unlike DeleteTexture, this clears the caller's handle even while another user keeps the
    // texture.
    SafeDeleteTexture(second);
    EXPECT_EQ(second, 0);
    EXPECT_NE(GetTexture(first), nullptr);
    // This adds a second user again, to show that DeleteTextureImmediately removes the entry
    // regardless of users.
    CreateTexture(file.c_str());
    DeleteTextureImmediately(first);
    EXPECT_EQ(GetTotalTextureNum(), 0);
}

TEST_F(TextureTableTest, GivesNothingForWhatIsNoPicture)
{
    EXPECT_EQ(CreateTexture(""), 0);
    EXPECT_EQ(CreateTexture("missing.png"), 0);
    EXPECT_EQ(CreateTexture(0, 10, PixelFormat::Rgba8888), 0);
    EXPECT_EQ(GetTotalTextureNum(), 0);
}

TEST_F(TextureTableTest, HasRoomForFiveThousand)
{
    for (unsigned handle = 1; handle <= kMaxTextures; ++handle)
        ASSERT_EQ(CreateTexture(1, 1, PixelFormat::A8), handle);
    EXPECT_EQ(CreateTexture(1, 1, PixelFormat::A8), 0);
    EXPECT_EQ(CreateTexture(picture("late.png").c_str()), 0);
    EXPECT_EQ(GetTexture(kMaxTextures + 1), nullptr);

    for (const unsigned handle : {kMaxTextures, 17u}) {
        // Deleting sets the variable passed in to 0, so a copy is handed over. With one free place
        // in a full table, the next texture must get exactly that handle.
        unsigned mine = handle;
        DeleteTexture(mine);
        EXPECT_EQ(mine, 0);
        EXPECT_EQ(CreateTexture(1, 1, PixelFormat::A8), handle);
    }
}

TEST_F(TextureTableTest, CanBeDrawnTo)
{
    CRenderToTexture target;
    EXPECT_FALSE(target.Create(32, 32, PixelFormat::A8, 0));
    EXPECT_EQ(GetTotalTextureNum(), 0);
    ASSERT_TRUE(target.Create(32, 32, PixelFormat::Rgba8888, GL_DEPTH_COMPONENT16));

    kmMat4 modelView;
    kmMat4Identity(&modelView);
    // Here y grows upwards from 0 to 32, so the green quad from 16 to 32 is the upper half.
    const kmMat4 projection(platform::gl::orthographic(0, 32, 0, 32, -1, 1).data());
    target.Begin(&modelView, &projection);
    ClearColor(1, 0, 0, 1);
    RenderSolidQuad(0, 16, 32, 16, 0xFF00FF00);  // the upper half
    target.End();
    EXPECT_EQ(pixel(16, 16), 0xFF000000) << "the screen stays as it was";

    target.RenderTexture(10, 10, 0xFFFFFFFF, false);
    // The target covers 10 to 42 on the screen. Its red lower half shows at y 12 and its green
    // upper half at y 40.
    EXPECT_EQ(pixel(12, 12), 0xFFFF0000);
    EXPECT_EQ(pixel(12, 40), 0xFF00FF00);

    // The same picture in both row orders: the first pixel is red from the bottom row or green
    // from the top one. The saved file must match the order with the highest row first.
    const auto lowestFirst = target.newGaImage(false), highestFirst = target.newGaImage(true);
    EXPECT_EQ(lowestFirst->pixels[0], 255) << "red";
    EXPECT_EQ(highestFirst->pixels[1], 255) << "green";
    platform::files::setWritablePath(folder_.path());
    EXPECT_TRUE(target.saveToFile("drawn.png"));
    const auto saved = platform::gl::decodeImage(*platform::files::read(folder_.path() + "drawn.png"));
    EXPECT_EQ(saved->pixels, highestFirst->pixels);
}

}  // namespace
