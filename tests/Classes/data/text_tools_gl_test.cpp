/*
 * Draws with the sample's images on a test surface and looks at the pixels, then checks icon sizes
 * against the image set. The UI manager must exist before either function is used.
 */
#include "Classes/data/text_tools.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"
#include "platform/files.h"
#include "tests/support/gl_surface.h"
#include "tests/support/source_path.h"

namespace {

struct TextToolsGlTest : GlTest {
    TextToolsGlTest()
    {
        platform::files::setPackagedResources(sourcePath("sample"));
        // Reads its configuration from the packaged folder, which therefore has to be set first.
        EXPECT_TRUE(ga::ui::Manager::GetInstance()->Create("EngineConfig/engine_config.xml"));
    }
    ~TextToolsGlTest() override { ga::ui::Manager::GetInstance()->Destroy(); }
};

TEST_F(TextToolsGlTest, DrawsNumbersWithGapsForOtherCharacters)
{
    RenderCharToPicNum("-1x90", {.left = 100, .right = 200, .top = 100, .bottom = 200});
    // Looks down one column for a pixel with colour. Characters stand 60 apart from the middle of
    // the first at 150, so x leaves its gap at 270 and nothing follows at 450.
    const auto hasInk = [&](int x) {
        for (int y = 100; y < 200; ++y)
            if (pixel(x, y) & 0xFFFFFF)
                return true;
        return false;
    };
    EXPECT_TRUE(hasInk(150));
    EXPECT_TRUE(hasInk(210));
    EXPECT_FALSE(hasInk(270));
    EXPECT_TRUE(hasInk(330));
    EXPECT_TRUE(hasInk(390));
    EXPECT_FALSE(hasInk(450));
}

TEST_F(TextToolsGlTest, TellsTheSizeOfAnIcon)
{
    RECTF icon;
    float width = 0;
    float height = 0;
    ga::ui::Manager::GetInstance()->GetImageSet(1)->GetIconRect(181, &icon);
    EXPECT_TRUE(GetIconSize(width, height, 1, 181, 0.5f));
    EXPECT_EQ(width, icon.Width() / 2);
    EXPECT_EQ(height, icon.Height() / 2);
    EXPECT_FALSE(GetIconSize(width, height, 499, 181));
    // A failed lookup sets both sizes to 0 instead of keeping the old ones.
    EXPECT_EQ(width + height, 0);
}

}  // namespace
