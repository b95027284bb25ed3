/*
 * Draws single pieces of page art and checks them by their pixels: an icon swept like a clock,
 * digits as pictures, a model, texts and a running notice. The fixture builds in a fixed order,
 * first the resources, then graphics, then the UI manager and the 2D matrices, and takes the UI
 * down before the graphics. Where leftovers could mislead, a test clears the surface first, so
 * that what it finds is what it drew.
 */
#include "Classes/kit/clip.h"
#include "Classes/kit/page_art.h"
#include "Classes/world/view/view.h"
#include "ga/graphics/graphics.h"
#include "ga/graphics/texture.h"
#include "ga/model/manager.h"
#include "ga/model/model_to_ui.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"
#include "ga/ui/type_font.h"
#include "platform/files.h"
#include "tests/support/gl_surface.h"
#include "tests/support/hand_clock.h"
#include "tests/support/source_path.h"

namespace {

struct PageArtTest : GlTest {
    PageArtTest() : GlTest(1136, 640)
    {
        platform::files::setPackagedResources(sourcePath("sample/"));
        ga::graphics::Init("EngineConfig/engine_config.xml");
        EXPECT_TRUE(ui.Create("EngineConfig/engine_config.xml"));
        Use2DMatrices();
    }
    ~PageArtTest() override
    {
        ui.Destroy();
        ga::graphics::Destroy();
    }

    ga::ui::Manager& ui = *ga::ui::Manager::GetInstance();
};

TEST_F(PageArtTest, SweepsAnIconLikeAClock)
{
    const unsigned texture = ga::graphics::CreateTexture("interfacetexture/scbj.jpg");
    ASSERT_NE(texture, 0u);
    // Pairs an angle with the eighths of the circle that it covers: 226 fills five of 45 degrees
    // and one degree of the sixth. An angle below 0 or above 360 draws nothing.
    const std::pair<int, int> eighthsByAngle[] = {{-1, 0},  {0, 0},   {45, 1}, {90, 2},
                                                  {226, 5}, {360, 8}, {361, 0}};
    for (const auto& [angle, eighths] : eighthsByAngle) {
        ga::graphics::ClearColor(1, 0, 1, 1);
        RenderCircleIcon(texture, {100, 300, 100, 300}, 0xFFFFFFFF, angle);
        for (int i = 0; i < 8; ++i) {
            // Looks at the middle of each eighth, 30 from the centre, with the sine for x and the
            // cosine for y, which goes clockwise from the top.
            const double middle = (i + 0.5) * std::numbers::pi / 4;
            const uint32_t seen = pixel(200 + int(30 * std::sin(middle)), 200 + int(30 * std::cos(middle)));
            EXPECT_EQ(seen != 0xFFFF00FF, i < eighths) << angle << " degrees, eighth " << i;
        }
    }
}

TEST_F(PageArtTest, DrawsNumbersWithGapsForOtherCharacters)
{
    // The rectangle is that of the first character. The others follow 60 apart, less than its
    // width of 100, and the x takes up a place without drawing, so column 270 is blank.
    RenderCharToPicNum("-1x90", {.left = 100, .right = 200, .top = 100, .bottom = 200});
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

TEST_F(PageArtTest, PutsAModelIntoItsRectangleWithinAClip)
{
    ga::model::Manager::GetInstance()->Create();
    ga::model::RenderModelToUI glint;
    glint.SetModelInfo(7003, 1.9f, 0.6f);
    glint.EnableAnim(false);
    glint.JumpToFrameTime(400);  // the one in the upper left corner is at its brightest
    constexpr RECTF kButton{500, 628, 300, 349};
    const auto isThere = [&] {
        // Clears before each drawing, so the second answer cannot come from the first picture.
        ga::graphics::ClearColor(0, 0, 0, 1);
        Clip::Render(glint, kButton);
        return (pixel(511, 344) & 0xFFFFFF) != 0;
    };
    EXPECT_TRUE(isThere());
    // The clip encloses the whole button, so the model has to show as before.
    const Clip list({400, 700, 200, 400});
    EXPECT_TRUE(isThere());
}

TEST_F(PageArtTest, TellsTheSizeOfAnIcon)
{
    RECTF icon;
    float width = 0;
    float height = 0;
    ui.GetImageSet(1)->GetIconRect(181, &icon);
    EXPECT_TRUE(GetIconSize(width, height, 1, 181, 0.5f));
    EXPECT_EQ(width, icon.Width() / 2);
    EXPECT_EQ(height, icon.Height() / 2);
    // A missing image set gives false and also overwrites both sizes with 0.
    EXPECT_FALSE(GetIconSize(width, height, 499, 181));
    EXPECT_EQ(width + height, 0);
}

// Controls that a layout lacks have an empty place in the lower left corner.
TEST_F(PageArtTest, ATextWithoutAPlaceIsLeftOut)
{
    ga::graphics::ClearColor(1, 0, 1, 1);
    const auto isCornerEmpty = [this] {
        for (int y = 0; y < 20; ++y) {
            for (int x = 0; x < 60; ++x) {
                if (pixel(x, y) != 0xFFFF00FF)
                    return false;
            }
        }
        return true;
    };
    DrawText("lamplight", RECTF{}, {.colour = kWhite});
    DrawRun({{.icon = 31}, {.text = "lamplight"}}, RECTF{});
    EXPECT_TRUE(isCornerEmpty());
    // The same text with a place does reach the corner, which shows that the check above could
    // have seen it.
    DrawText("lamplight", {0, 60, 0, 20}, {.colour = kWhite});
    EXPECT_FALSE(isCornerEmpty());
}

TEST_F(PageArtTest, ANoticeCrossesItsPlaceInTenSecondsHoweverShortTheFrames)
{
    HandClock clock;
    const float distance = 100 + std::trunc(ui.GetTypeFont(0)->GetWidthFromString("lamp"));
    int frames = 0;
    for (bool isPlaying = true; isPlaying && frames < 2000; ++frames) {
        clock.pass(50);  // half a unit
        PlayPublicNotice({0, 100, 0, 30}, "lamp", 2, isPlaying);
    }
    // Two passes, each with two frames for a unit of distance and one frame more: a distance of
    // 160 would give 2 * (320 + 1) = 642.
    EXPECT_NEAR(frames, 2 * (2 * distance + 1), 2);
}

}  // namespace
