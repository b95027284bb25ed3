/*
 * Draws into the surface of GlTest and reads pixels back, to check where a centred number lands
 * and when a picture's texture is loaded and given up. The fixture sets the resource folder before
 * it creates the UI manager, whose configuration has to be found there. The JSON test needs no
 * surface and runs without the fixture.
 */
#include "Classes/data/json.h"
#include "Classes/kit/m_utility.h"
#include "Classes/kit/op_texture.h"
#include "ga/ui/manager.h"
#include "platform/files.h"
#include "tests/support/gl_surface.h"
#include "tests/support/source_path.h"

namespace {

struct UtilityGlTest : GlTest {
    UtilityGlTest()
    {
        platform::files::setPackagedResources(sourcePath("sample"));
        EXPECT_TRUE(ga::ui::Manager::GetInstance()->Create("EngineConfig/engine_config.xml"));
    }
    ~UtilityGlTest() override { ga::ui::Manager::GetInstance()->Destroy(); }

    bool hasInk(int x)
    {
        for (int y = 100; y < 150; ++y)
            if (pixel(x, y) & 0xFFFFFF)
                return true;
        return false;
    }
};

TEST_F(UtilityGlTest, CentresANumber)
{
    // A single digit would stand at 100, the middle of this rectangle, but a negative number
    // leaves it blank.
    M_Utility::DrawIconNumber({0, 200, 100, 150}, -8, false);
    EXPECT_FALSE(hasInk(100));
    M_Utility::DrawIconNumber({200, 400, 100, 150}, 808, false);  // digits of 22 units lie 29.7 apart
    // Three digits centred on 300 have their middles near 270.3, 300 and 329.7.
    for (const int x : {271, 301, 331})
        EXPECT_TRUE(hasInk(x)) << x;
    EXPECT_FALSE(hasInk(250));
    EXPECT_FALSE(hasInk(355));
}

TEST_F(UtilityGlTest, LoadsAPictureWhenItIsDrawn)
{
    const int before = ga::graphics::GetTotalTextureNum();
    const std::string path = "worldlanguagefiles/commonfiles/imageset/goods.png";
    OpTexture picture;
    picture.SetPath(path);
    picture.SetRect(0, 100, 100, 50);
    EXPECT_EQ(ga::graphics::GetTotalTextureNum(), before);
    picture.Render(false);
    EXPECT_TRUE(hasInk(20));
    // Setting the same path again neither drops the texture nor loads a second one.
    picture.SetPath(path);
    EXPECT_EQ(ga::graphics::GetTotalTextureNum(), before + 1);
    picture.SetPath("");
    picture.Render(false);
    EXPECT_EQ(ga::graphics::GetTotalTextureNum(), before);
}

TEST(UtilityTest, LeavesAloneWhatJsonLacks)
{
    const Json object = Json::parse(R"({"one": 1})");
    int number = 7;
    bool flag = true;
    std::string text = "old";
    EXPECT_FALSE(M_Utility::M_GetJsonChild_Int(object, "two", number));
    // A key that is there counts as found even with another type: for the number 1 the call
    // returns true, but writes false or an empty text.
    EXPECT_TRUE(M_Utility::M_GetJsonChild_Bool(object, "one", flag));
    EXPECT_TRUE(M_Utility::M_GetJsonChild_String(object, "one", text));
    EXPECT_EQ(std::tie(number, flag, text), std::tuple(7, false, ""));
}

}  // namespace
