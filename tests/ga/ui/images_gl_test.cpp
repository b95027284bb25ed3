/*
 * Draws frames, icons and icon sequences from a small painted image sheet and reads the pixels
 * back to see what landed where. A fixture writes the sheet and its XML to a temporary folder, has
 * the UI manager load them and gathers the log lines for the test of broken input. The expected
 * colours follow from the picture, so its layout, the XML rectangles and the sampled points have
 * to change together. Screen rows count upward while picture rows count downward, and a RECTF
 * lists left, right, top, bottom.
 */
#include "ga/console/console.h"
#include "ga/graphics/graphics.h"
#include "ga/ui/frame.h"
#include "ga/ui/icons.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"
#include "ga/ui/static.h"
#include "platform/files.h"
#include "platform/log.h"
#include "tests/support/gl_surface.h"
#include "tests/support/temp_folder.h"

using namespace ga::ui;
using testing::HasSubstr;

namespace {

constexpr unsigned kBlack = 0xFF000000, kWhite = 0xFFFFFFFF, kRed = 0xFFFF0000, kGreen = 0xFF00FF00,
                   kBlue = 0xFF0000FF;

// Two icons, of 16 by 16 pixels: red and green above blue and white, and all green. The frame's images are
// half transparent, with nothing around them.
constexpr std::string_view kImages = R"(<Set imagefile="images.png">
<Icon>
    <Image name="0000" xpos="0" ypos="0" width="16" height="16"/>
    <Image name="0007" xpos="8" ypos="0" width="8" height="8"/>
    <Image name="1024" xpos="0" ypos="0" width="1" height="1"/>
</Icon>
<Frame>
    <Image name="FrameTopLeft" xpos="17" ypos="1" width="5" height="7"/>
    <Image name="FrameTopRight" xpos="17" ypos="1" width="5" height="7"/>
    <Image name="FrameBottomLeft" xpos="17" ypos="1" width="5" height="7"/>
    <Image name="FrameBottomRight" xpos="17" ypos="1" width="5" height="7"/>
    <Image name="FrameTop" xpos="23" ypos="1" width="3" height="7"/>
    <Image name="FrameBottom" xpos="23" ypos="1" width="3" height="7"/>
    <Image name="FrameLeft" xpos="17" ypos="9" width="5" height="4"/>
    <Image name="FrameRight" xpos="17" ypos="9" width="5" height="4"/>
    <Image name="FrameFill" xpos="23" ypos="9" width="3" height="4"/>
</Frame>
</Set>)";

// In the first two sequences the last keyframe has no icon and just marks the end: the first shows
// icon 0 from 0 to 100 and icon 7 from 100 to 200. The second starts late, at 50, and the third is
// empty.
constexpr std::string_view kAnimations = R"(<Animations>
<anim ID="5"><keyframe iconID="0"/><keyframe time="100" iconID="7"/><keyframe time="200"/></anim>
<anim ID="6"><keyframe time="50" iconID="7" scale="2" scalebycenter="true" xoffset="4"/><keyframe time="90"/></anim>
<anim ID="7"/>
</Animations>)";

constexpr std::string_view kConfig = R"(<Engine><UI><seqAnim file="animations.xml"/><ImageSetAll>
<ImageSet ID="0" file="images.xml"/><ImageSet ID="1" file="broken.xml"/><ImageSet ID="2" file="missing.xml"/>
</ImageSetAll></UI></Engine>)";

platform::gl::Image makePicture()
{
    platform::gl::Image image{32, 16, std::vector<uint8_t>(32 * 16 * 4)};
    // Turns 0xAARRGGBB into the bytes R, G, B, A: channel 0 shifts by 16, 1 by 8, 2 by 0 and
    // channel 3, alpha, by 24.
    const auto paint = [&](int left, int top, int width, int height, unsigned colour) {
        for (int y = top; y < top + height; ++y)
            for (int x = left; x < left + width; ++x)
                for (const int channel : {0, 1, 2, 3})
                    image.pixels[(y * 32 + x) * 4 + channel] =
                        static_cast<uint8_t>(colour >> (channel == 3 ? 24 : 16 - channel * 8));
    };
    paint(0, 0, 8, 8, kRed);
    paint(8, 0, 8, 8, kGreen);
    paint(0, 8, 8, 8, kBlue);
    paint(8, 8, 8, 8, kWhite);
    // Columns 16, 22 and 26 and rows 0, 8 and 13 stay clear around the pieces, so a frame that
    // samples past a piece's edge comes out fainter than 0x80.
    for (const int left : {17, 23}) {
        paint(left, 1, left == 17 ? 5 : 3, 7, 0x80FFFFFF);
        paint(left, 9, left == 17 ? 5 : 3, 4, 0x80FFFFFF);
    }
    return image;
}

class ImagesTest : public GlTest {
protected:
    ImagesTest() : GlTest(240, 120)
    {
        const std::string sets = "worldlanguagefiles/commonfiles/imageset/";
        platform::files::setSearchPaths({folder_.path()});
        platform::files::write(folder_.path() + "images.png", platform::gl::encodePng(makePicture()));
        folder_.write(sets + "images.xml", kImages);
        folder_.write(sets + "broken.xml",
                      R"(<Set imagefile="none.png"><Icon><Image name="0000" width="300000"/>
<Image/><Image name="0001" width="-4" height="4"/><Image name="0002" width="9" height="9"/></Icon></Set>)");
        folder_.write("animations.xml", kAnimations);
        folder_.write("config.xml", kConfig);
        ga::console::EnableConsole(true);
        platform::setLogSink([this](std::string_view line) { log_ += line; });
        EXPECT_TRUE(manager_.Create("config.xml"));
    }
    // The manager is a singleton that the tests share, so it is emptied here. The sink holds this
    // and has to go before log_ does.
    ~ImagesTest() override
    {
        manager_.Destroy();
        platform::setLogSink({});
    }

    TempFolder folder_;
    std::string log_;
    Manager& manager_ = *Manager::GetInstance();
};

// Half-transparent white over black leaves 0x80 where it is drawn once, about 0xC0 where two
// pieces overlap and 0 in a gap, so one comparison for each pixel finds both seams and overlaps.
TEST_F(ImagesTest, FramesCoverTheirRectangleOnce)
{
    ImageSet* set = manager_.GetImageSet(0);
    const auto pieces = set->QueryIndexes("Frame", kFramePieceNames).first<FRAME_PIECES>();
    const RECTF rects[] = {{10, 51, 9, 44}, {10.5f, 88.2f, 20.7f, 98.1f}, {3, 13, 3, 17}, {7, 121, 8, 63}};
    for (const RECTF& rect : rects) {
        for (const bool tile : {false, true}) {
            ga::graphics::ClearColor(0, 0, 0, 1);
            DrawFrame(set, pieces, rect, kWhite, {tile});
            // Edges round to the nearest pixel: 10.5 to 88.2 covers columns 11 to 87, as the right
            // edge is left out.
            const auto whole = [](float position) { return static_cast<int>(position + 0.5f); };
            int wrong = 0;
            const auto image = pixels();
            for (int y = 0; y < image.height; ++y) {
                for (int x = 0; x < image.width; ++x) {
                    const int up = image.height - 1 - y;
                    const bool inside = x >= whole(rect.left) && x < whole(rect.right) &&
                                        up >= whole(rect.top) && up < whole(rect.bottom);
                    wrong += image.pixels[(y * image.width + x) * 4] != (inside ? 0x80 : 0);
                }
            }
            EXPECT_EQ(wrong, 0) << rect.left << " " << rect.top << (tile ? " tiled" : " stretched");
        }
    }
    // The last frame still has 0x80 at this point. Blending half-transparent red over it would
    // give about 0xC0, whereas an opaque fill writes 0xFF.
    DrawFrame(set, pieces, rects[0], kRed, {.fill = FrameFill::Opaque});
    EXPECT_EQ(pixel(30, 30) >> 16 & 0xFF, 0xFF) << "an opaque fill isn't blended";
    DrawFrame(nullptr, pieces, rects[0], kRed);
}

// Eight pixels are too few for two edges of five, so the left one spans 10 to 15 and the right one
// 13 to 18. Column 13 lies under both and the fill: three half-white layers over black give 0x80,
// 0xC0, 0xE0. A group the set lacks draws nothing.
TEST_F(ImagesTest, FramesMayBeNarrowOrUnknown)
{
    ga::graphics::ClearColor(0, 0, 0, 1);
    Static::DrawImageBegin(0);
    Static::DrawImage({10, 18, 10, 50}, "Frame");
    Static::DrawImage({60, 120, 10, 70}, "Unknown");
    Static::DrawImageEnd();
    EXPECT_NEAR(pixel(13, 30) & 0xFF, 0xE0, 2) << "both edges and the middle";
    EXPECT_EQ(pixel(62, 12), 0xFF000000);
}

TEST_F(ImagesTest, DrawsIconsGrayMirroredAndTurned)
{
    const auto draw = [](float x, const IconLook& look, float scale = 1) {
        DrawIcon(POINTF{x, 0}, 0, 0, look, scale);
    };
    draw(0, {});
    draw(20, {.gray = true});
    draw(40, {.flipX = true});
    draw(60, {.flipY = true}, 2);
    draw(100, {.angle = 90});
    // The part is measured from the icon's top, so 8 to 16 both ways is the white quarter; at
    // scale 2 it fills 16 by 16 pixels from x 120.
    draw(120, {.part = RECTF{8, 16, 8, 16}}, 2);
    DrawIcon({140, 152, 0, 12}, 0, 7, {.tile = true});
    DrawIcon(POINTF{160, 0}, 0, 999, {});
    // Spots near the upper left corner tell the looks apart, as mirroring or turning brings
    // another quarter there. Gray weighs red by 0.299: 255 * 0.299 is 76, or 0x4C.
    const struct {
        const char* what;
        int x, y;
        unsigned colour;
    } spots[] = {
        {"upper left", 2, 13, kRed},
        {"gray", 22, 13, 0xFF4C4C4C},
        {"mirrored from left to right", 42, 13, kGreen},
        {"twice as large, upside down", 62, 29, kBlue},
        {"turned clockwise", 102, 13, kBlue},
        {"a part of it", 130, 8, kWhite},
        {"tiles", 150, 10, kGreen},
        {"one that the set lacks", 162, 13, kRed},
    };
    for (const auto& [what, x, y, colour] : spots)
        EXPECT_EQ(pixel(x, y), colour) << what << std::hex << " " << pixel(x, y);

    DrawIcon(POINTF{200, 0}, 499, 0, {});
    EXPECT_EQ(pixel(205, 5), kBlack);
}

TEST_F(ImagesTest, SequencesShowTheirIconsInTurn)
{
    Manager::tagSequecenAnim anim;
    const auto seen = [&] {
        ga::graphics::ClearColor(0, 0, 0, 1);
        manager_.DrawSequenceAnim(20, 20, anim, kWhite, 1);
        return pixel(22, 22);
    };
    // The caller adds the time and the draw wraps it. Draws at 0, 40 and 80 show icon 0, those at
    // 120 and 160 icon 7; at 200 the draw counts a loop and starts again from 0, so the last step
    // leaves 40.
    for (const unsigned colour : {kBlue, kBlue, kBlue, kGreen, kGreen, kBlue}) {
        EXPECT_EQ(seen(), colour) << anim.elapsed;
        anim.elapsed += 40;
    }
    EXPECT_EQ(anim.loops, 1);
    EXPECT_EQ(anim.elapsed, 40);

    // The index is the place in the file, not the ID: 1 is the sequence with ID 6.
    anim = {.index = 1, .elapsed = 49};
    EXPECT_EQ(seen(), kBlack) << "too early";
    anim.elapsed = 50;
    seen();
    // Icon 7 doubles to 16 by 16 and is centred on (20 + 4, 20), so it covers x 16 to 32 and y 12
    // to 28.
    EXPECT_EQ(pixel(17, 13), kGreen) << "16 by 16 about (24, 20)";
    EXPECT_EQ(pixel(30, 26), kGreen);
    EXPECT_EQ(pixel(15, 12), kBlack);
    for (const unsigned index : {2u, 3u}) {
        anim = {.index = index};
        EXPECT_EQ(seen(), kBlack);
    }
}

TEST_F(ImagesTest, NamesWhatIsBroken)
{
    EXPECT_THAT(log_, HasSubstr("broken.xml]: 2 images"));
    EXPECT_THAT(log_, HasSubstr("missing.xml] Failed"));
    ImageSet& broken = *manager_.GetImageSet(1);
    RECTF rect = {1, 2, 3, 4};
    broken.GetIconRect(0, &rect);
    EXPECT_EQ(rect, RECTF());
    broken.GetRect(99, &rect);
    broken.GetIconRect(2, &rect);
    EXPECT_EQ(rect, (RECTF{0, 9, 0, 9}));
    // Cleared so that just the messages of the three calls count. A second mention of the file
    // would make find and rfind differ.
    log_.clear();
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(broken.GetImageTexture(), 0);
    EXPECT_EQ(log_.find("none.png"), log_.rfind("none.png")) << "said once: " << log_;

    const ImageSet& sound = *manager_.GetImageSet(0);
    // Image names match whatever their case, group names don't. Lookups that fail answer 0, and so
    // does ID 1024 although an icon bears that name.
    EXPECT_TRUE(sound.Validate("Frame", "frametop"));
    EXPECT_FALSE(sound.Validate("frame"));
    EXPECT_EQ(sound.QueryIndex("Frame", "none"), 0);
    EXPECT_EQ(sound.GetIndexByIconID(1024), 0);
}

}  // namespace
