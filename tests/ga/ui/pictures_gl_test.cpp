// Controls that show one picture: which one, by its colour.
#include <tinyxml2.h>

#include "ga/graphics/graphics.h"
#include "ga/ui/icon.h"
#include "ga/ui/image.h"
#include "ga/ui/manager.h"
#include "ga/ui/seq_anim_button.h"
#include "platform/files.h"
#include "tests/support/gl_surface.h"
#include "tests/support/hand_clock.h"
#include "tests/support/source_path.h"
#include "tests/support/temp_folder.h"

using namespace ga::ui;

namespace {

constexpr int kNothing = -1;
// Each colour has its channels either full or empty, so their top bits are enough to tell the
// cells apart. The index is row * 3 + column: red, 0, is Normal and magenta, 4, the FrameFill of
// States.
constexpr uint32_t kCells[] = {0xFFFF0000, 0xFF00FF00, 0xFF0000FF, 0xFFFFFF00, 0xFFFF00FF, 0xFF00FFFF};

class PicturesTest : public GlTest {
protected:
    PicturesTest() : GlTest(64, 64)
    {
        platform::files::setWritablePath(folder_.path());
        // The fixture doesn't write the font's file, so sample/ stands second in the search path,
        // behind the temporary folder.
        platform::files::setSearchPaths({folder_.path(), sourcePath("sample/")});
        platform::files::write(folder_.path() + "cells.png", platform::gl::encodePng(cells()));
        folder_.write("worldlanguagefiles/commonfiles/texture/cells.png", folder_.read("cells.png"));
        folder_.write("worldlanguagefiles/commonfiles/imageset/cells.xml", R"(<Set imagefile="cells.png">
            <States>
                <Image name="Normal" xpos="0" ypos="0" width="16" height="16"/>
                <Image name="Push" xpos="16" ypos="0" width="16" height="16"/>
                <Image name="Hover" xpos="32" ypos="0" width="16" height="16"/>
                <Image name="Disable" xpos="0" ypos="16" width="16" height="16"/>
                <Image name="Check" xpos="32" ypos="16" width="16" height="16"/>
                <Image name="FrameFill" xpos="16" ypos="16" width="16" height="16"/>
            </States>
            <Fill><Image name="FrameFill" xpos="32" ypos="16" width="16" height="16"/></Fill>
        </Set>)");
        folder_.write("config.xml", R"(<Engine><UI>
            <FontSet><Font ID="0" file="text18.xml"/></FontSet>
            <ImageSetAll><ImageSet ID="0" file="cells.xml"/></ImageSetAll>
        </UI></Engine>)");
        manager_.Create("config.xml");
    }
    ~PicturesTest() override
    {
        manager_.Destroy();
        ga::graphics::Destroy();
    }

    // Six cells of 16 × 16 in two rows.
    static platform::gl::Image cells()
    {
        platform::gl::Image image{48, 32, {}};
        for (int y = 0; y < 32; ++y) {
            for (int x = 0; x < 48; ++x) {
                // For x 40 and y 20 this is 1 * 3 + 2, the cyan cell 5.
                const uint32_t colour = kCells[y / 16 * 3 + x / 16];
                for (const int shift : {16, 8, 0, 24})
                    image.pixels.push_back(static_cast<uint8_t>(colour >> shift));
            }
        }
        return image;
    }

    // The rectangle fills the surface, so the control's middle is the pixel that shown() reads.
    // The document ends with this call, so a control can't keep pointers into it.
    template <class T>
    static void create(T& control, const char* attributes, const char* children = "")
    {
        tinyxml2::XMLDocument document;
        document.Parse((std::string("<C id='1' style='HWS_VISIBLE' rect='0,0,64,64' ") + attributes + ">" +
                        children + "</C>")
                           .c_str());
        control.Create(document.RootElement());
        control.SetActive(true);
    }

    // The cell whose colour is in the middle.
    int shown(Control& control)
    {
        // Black matches no cell, so a control that draws nothing gives kNothing.
        ga::graphics::ClearColor(0, 0, 0, 1);
        control.Render();
        // Keeps the top bit of red, green and blue: a green dimmed from 0xFF to 0xF0 still reads
        // as 0x80.
        constexpr uint32_t kHalf = 0x808080;  // tinting takes a little of the light
        const auto cell =
            std::ranges::find(kCells, pixel(32, 32) & kHalf, [](uint32_t colour) { return colour & kHalf; });
        return cell != std::end(kCells) ? static_cast<int>(cell - kCells) : kNothing;
    }

    const TempFolder folder_;
    HandClock clock_;
    Manager& manager_ = *Manager::GetInstance();
};

TEST_F(PicturesTest, IconsHaveOneForEachState)
{
    const platform::Touch touch = {0, {32, 32}, {32, 32}, {32, 32}};
    Icon icon;
    create(icon, "image_rect='States'");
    EXPECT_EQ(shown(icon), 0);
    icon.TouchBegan(touch);
    EXPECT_EQ(shown(icon), 1);
    icon.TouchEnded(touch);
    // A move without a press counts as hovering.
    icon.TouchMoved(touch);
    EXPECT_EQ(shown(icon), 2);
    icon.Enable(false);
    EXPECT_EQ(shown(icon), 3);

    icon.Enable(true);
    icon.TouchEnded(touch);
    icon.SetCheck(true);
    EXPECT_EQ(shown(icon), 5);
    icon.SetCheck(false);
    icon.SetBlink(true);
    icon.SetBlinkDelay(100);
    // Four looks, at 0, 50, 100 and 150, reach both phases of a blink that changes after 100,
    // whichever comes first; a set ignores their order.
    std::set<int> seen;
    for (int i = 0; i < 4; ++i, clock_.pass(50))
        seen.insert(shown(icon));
    EXPECT_EQ(seen, (std::set{0, 2}));
}

// The attribute picks the Normal image of a group, SetImageRect its FrameFill. An unknown group is
// refused and leaves the picture as it was.
TEST_F(PicturesTest, ImagesFindTheirsByEitherName)
{
    Image image;
    create(image, "image_rect='States'");
    EXPECT_EQ(shown(image), 0);
    image.SetImageRect("States");
    EXPECT_EQ(shown(image), 4);
    EXPECT_TRUE(image.SetImageRectSet("Fill"));
    EXPECT_EQ(shown(image), 5);
    EXPECT_FALSE(image.SetImageRectSet("None"));
    EXPECT_EQ(shown(image), 5);
    // The tint multiplies: cyan 0x00FFFF times blue 0x0000FF leaves blue. That is the colour of
    // cell 2, though cell 5 is still the one drawn.
    image.SetColor(0xFF0000FF);
    EXPECT_EQ(shown(image), 2);

    // The configuration has no font with ID 5, and without its font the control shows nothing,
    // even though the group exists.
    Image withoutFont;
    create(withoutFont, "image_rect='States' fontID='5'");
    EXPECT_EQ(shown(withoutFont), kNothing);
}

// Six cells of 100 each make a round of 600: 450 gives cell 4, 599 still 5, and 600 wraps to 0.
// Once stopped, the button stays put; running on to 900 would show cell 3.
TEST_F(PicturesTest, AnimatedButtonsGoThroughTheirSheet)
{
    SeqAnimButton button;
    create(button, "", "<Info texture='cells.png' row='2' col='3' changeTimeElapse='100'/>");
    EXPECT_EQ(shown(button), 0);
    clock_.pass(450);
    EXPECT_EQ(shown(button), 4);
    clock_.pass(149);
    EXPECT_EQ(shown(button), 5);
    clock_.pass(1);
    EXPECT_EQ(shown(button), 0);
    button.Stop();
    clock_.pass(300);
    EXPECT_EQ(shown(button), 0);

    // A missing texture, no time for each cell, a negative row and an empty element each leave the
    // button without a picture.
    for (const char* broken :
         {"<Info texture='none.png' row='1' col='1' changeTimeElapse='1'/>",
          "<Info texture='cells.png' row='2' col='3'/>", "<Info texture='cells.png' row='-1'/>", "<Info/>"}) {
        SeqAnimButton other;
        create(other, "", broken);
        EXPECT_EQ(shown(other), kNothing) << broken;
    }
}

}  // namespace
