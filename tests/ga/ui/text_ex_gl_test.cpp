// Texts with tags, from the lines that they break into to what is drawn of them.
#include <iomanip>
#include <random>
#include <sstream>

#include "ga/graphics/graphics.h"
#include "ga/language/encoding.h"
#include "ga/ui/button.h"
#include "ga/ui/dialog.h"
#include "ga/ui/edit_box.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"
#include "ga/ui/static.h"
#include "ga/ui/text_ex.h"
#include "platform/files.h"
#include "tests/support/gl_surface.h"
#include "tests/support/hand_clock.h"
#include "tests/support/temp_folder.h"

using namespace ga::ui;

namespace {

// Every character is 10 wide, the line is 20 high, icon 12 is a square of 40 and "I" a block of 10 by 20.
class TextTest : public GlTest {
protected:
    // Writes the font, the image set, the picture and the configuration first and creates the
    // manager last, because Create reads them through the search path that is set just before it.
    // Characters without a glyph take the width of the space, so two glyphs are enough for a font
    // in which everything is 10 wide.
    TextTest() : GlTest(200, 200)
    {
        folder_.write("worldlanguagefiles/commonfiles/font/font.xml",
                      "<Font fontSize='20' fontdata='font.raw'><Glyph ucs2code='32' advancew='10'/>"
                      "<Glyph ucs2code='73' advancew='10' top='20' w='10' h='20'/></Font>");
        // Glyph pixels lie in rows of 1024 bytes. Twenty rows of 0xFF make the block for "I"
        // solid.
        folder_.write("font.raw", std::string(1024 * 20, '\xFF'));
        folder_.write("worldlanguagefiles/commonfiles/imageset/set.xml",
                      "<Set imagefile='white.png'><Icon><Image name='0000' width='8' height='8'/>"
                      "<Image name='0012' width='40' height='40'/><Image name='1024' width='9' height='9'/>"
                      "</Icon></Set>");
        // Font 1 names a file that is not written here; the test of a font that cannot be read
        // needs it.
        folder_.write(
            "config.xml",
            "<Engine><UI><FontSet><Font ID='0' file='font.xml'/><Font ID='1' file='missing.xml'/></FontSet>"
            "<ImageSetAll><ImageSet ID='0' file='set.xml'/></ImageSetAll></UI></Engine>");
        platform::files::write(folder_.path() + "white.png",
                               platform::gl::encodePng({64, 64, std::vector<uint8_t>(64 * 64 * 4, 255)}));
        platform::files::setWritablePath(folder_.path());
        platform::files::setSearchPaths({folder_.path()});
        Manager::GetInstance()->Create("config.xml");
    }
    ~TextTest() override
    {
        // Runs before the destructor of GlTest, so the manager and the graphics are taken down
        // while the base is still whole. The manager is a singleton and would otherwise carry its
        // fonts and images into the next test.
        Manager::GetInstance()->Destroy();
        ga::graphics::Destroy();
    }

    // Returns the one layout_ that each call fills anew, so a reference kept from an earlier call
    // shows the later text.
    const RichText& layOut(std::string_view text, int maxWidth = 100)
    {
        layout_.ParseTaggedText(ga::language::utf8_to_ucs2(text),
                                {.font = Manager::GetInstance()->GetTypeFont(0),
                                 .icons = Manager::GetInstance()->GetImageSet(0),
                                 .maxWidth = maxWidth,
                                 .lineHeight = 24});
        return layout_;
    }

    TempFolder folder_;
    RichText layout_;
};

// "0:one |30:two/ff0000" for two runs on a line; * for bold, _ for underlined, @ for a link.
std::string describe(const RichText& layout)
{
    std::ostringstream text;
    for (const RichText::Line& line : layout.GetLines()) {
        // Finds the first line by its address, so that breaks stand between lines. An empty last
        // line shows as a trailing \n, while no line at all and a single empty one both give an
        // empty string.
        text << (&line == layout.GetLines().data() ? "" : "\n");
        for (const RichText::Run& run : line.runs) {
            // Binds the members of the style by position. If two flags change places there, the
            // marks below change their meaning without an error.
            const auto& [colour, underline, strong, link] = run.style;
            text << (&run == line.runs.data() ? "" : "|") << run.x << ":"
                 << (run.IsIcon() ? "icon" + std::to_string(int(run.icon.Width()))
                                  : ga::language::ucs2_to_utf8(run.text))
                 << (strong ? "*" : "") << (underline ? "_" : "") << (link ? "@" : "");
            // White is left out. The mask drops the alpha byte, so 0xFFFF8000 is written as
            // ff8000. std::hex stays on in a stream, hence std::dec before the next position.
            if (colour != 0xFFFFFFFF)
                text << "/" << std::hex << std::setw(6) << std::setfill('0') << (colour & 0xFFFFFF)
                     << std::dec;
        }
    }
    return text.str();
}

// Nine characters make 90 and the tenth would reach 100, so it moves down. An emoji is two UTF-16
// units and would bring 80 to 100; the pair goes down whole. The first character behind a tag
// isn't measured: j stands at 90 and fills the line, and k moves.
TEST_F(TextTest, BreaksIntoLinesAndStyles)
{
    // Styles form a stack, and an end tag takes off the newest one whatever its name: in <FONT
    // #color=FF8000><U>b</FONT>c</U>d, c has lost the underline but keeps the colour until </U>.
    // With nothing to take off, as in a</U>b, the text ends there. An unknown tag loses its < and
    // the rest is shown.
    const struct {
        // Colours with too few digits are filled up with zeros at the end, so #f is f00000 and 1
        // is 100000. A blue without red and green becomes a grey of the same strength: 0000FF
        // comes out white, which describe leaves out, and 00000F as 0f0f0f.
        const char* text;
        // Icons take their own width: the first covers 10 to 50, b follows at 50 and the second
        // icon ends at 100. There c is still set, as it follows a tag, and an empty line comes
        // after it. Names are read as numbers, so 12 finds 0012, and a missing one gives 0000,
        // which is 8 wide.
        const char* lines;
    } cases[] = {
        {"", ""},
        {"ab<BR>c\r\nd\n<BR>e", "0:ab\n0:c\n0:d\n\n0:e"},
        {"abcdefghijk", "0:abcdefghi\n0:jk"},  // none may reach 100
        {"abcdefgh😀z", "0:abcdefgh\n0:😀z"},
        {"abcdefghi<U>jk</U>", "0:abcdefghi|90:j_\n0:k_"},  // but the first behind a tag
        {"a<TAB>b", "0:a|38:b"},
        {"a<FONT color=#ff8000>b</FONT>c", "0:a|10:b/ff8000|20:c"},
        {"a<FONT #color=FF8000><U>b</FONT>c</U>d", "0:a|10:b_/ff8000|20:c/ff8000|30:d"},
        {"<C 0000FF>a</C><STRONG>b</STRONG><P>c</P>", "0:a|10:b*|20:c"},
        {"<C 00000F>a</C>", "0:a/0f0f0f"},
        {"a<A gate>bcdefghijk</A>l", "0:a|10:bcdefghi@\n0:jk@|20:l"},
        {"a<Icon 0012></Icon>b<Icon 0012 #FF8000></Icon>c", "0:a|10:icon40|50:b|60:icon40/ff8000|100:c\n"},
        {"<Icon 1024></Icon>", "0:icon9"},
        {"a</U>b", "0:a"},
        {"a<Q b>c", "0:a|10:Q b>c"},
        // Tags that end too early.
        {"<FONT>a</FONT><FONT >b</FONT><FONT color=#f>c", "0:a|10:b|20:c/f00000"},
        {"<C>a</C><C 1>b", "0:a|10:b/100000"},
        {"<Icon></Icon>a<Icon 12></Icon>", "0:icon8|8:a|18:icon40"},
        {"a<FONT color=#ff8000", "0:a"},
        {"a<", "0:a"},
    };
    for (const auto& [text, lines] : cases)
        EXPECT_EQ(describe(layOut(text)), lines) << text;
}

// An icon of 40 stretches its line from 24 to 40. The letter stands at the bottom of that line, 40
// - 24 = 16 lower than the icon's top, and the next line begins at 24 + 40.
TEST_F(TextTest, MakesRoomForTallIcons)
{
    const RichText& layout = layOut("a<BR>b<Icon 0012></Icon><BR>c");
    const auto& lines = layout.GetLines();
    ASSERT_EQ(lines.size(), 3u);
    EXPECT_EQ(lines[1].runs[0].y, 24 + 16);
    EXPECT_EQ(lines[1].runs[1].y, 24);
    EXPECT_EQ(lines[2].y, 24 + 40);
    EXPECT_EQ(layout.GetHeight(), 24 + 40 + 24);
    EXPECT_EQ(layout.GetWidth(), 10) << "only characters count";
    // With a limit of 95 the tenth character would end at 100 and moves down, yet the width has
    // counted it. This call fills the same layout anew, so it has to stay behind the checks above.
    EXPECT_EQ(layOut("abcdefghijk", 95).GetWidth(), 100) << "also the one that didn't fit";
}

// The fixed seed gives the same 3000 texts in every run, so a failure can be repeated. The pieces
// are parts of tags, names, digits and characters of one to four bytes, which makes tags that
// open, close or break off at odd places.
TEST_F(TextTest, ReadsNothingBeyondWhatOthersWrote)
{
    const char* const pieces[] = {"<",  ">",   "/",    " ",    "#",      "\n",   "A",  "C",  "U", "P",
                                  "BR", "TAB", "FONT", "Icon", "STRONG", "0012", "ff", "中", "😀", "\xC2\xA0"};
    std::minstd_rand random(1);
    for (int i = 0; i < 3000; ++i) {
        std::string text;
        for (size_t count = random() % 24; count > 0; --count)
            text += pieces[random() % std::size(pieces)];
        // Compares UTF-16 units with UTF-8 bytes. A unit comes from at least one byte (中 is 1 from
        // 3, 😀 2 from 4), so a larger count would mean that runs hold characters the text didn't
        // have.
        size_t shown = 0;
        for (const RichText::Line& line : layOut(text, 30).GetLines())
            for (const RichText::Run& run : line.runs)
                shown += run.text.size();
        EXPECT_LE(shown, text.size()) << text;
    }
}

// The room runs from 20 to 180 across and from 20 to 140 upwards; x and y are the lower left
// corner of the square. Two "I" make 20 by 20, so at the right they start at 160, and at half the
// scale they measure 10 and start at 170. An icon keeps its 40 at half the scale.
TEST_F(TextTest, StandsWhereItIsAligned)
{
    const char* const icon = "<Icon 0012 #FF0000></Icon>";
    const char* const letters = "<FONT color=#FF0000>II</FONT><BR>";
    // Seven lines of 20 are 140 in a room 120 high. Centred on 80 they reach from 10 to 150, so
    // the first line stands at 130 and sticks out above the room.
    const char* const tooLong = "<FONT color=#FF0000>II</FONT><BR><BR><BR><BR><BR><BR>";
    const struct {
        const char* text;
        unsigned horizontal, vertical;
        float scale;
        int x, y, size;  // of the red square
    } cases[] = {
        {letters, ALIGN_HORI_LEFT, ALIGN_VERT_TOP, 1, 20, 120, 20},
        {letters, ALIGN_HORI_CENTER, ALIGN_VERT_CENTER, 1, 90, 80, 20},
        {letters, ALIGN_HORI_RIGHT, ALIGN_VERT_BOTTOM, 1, 160, 20, 20},
        {letters, ALIGN_HORI_RIGHT, ALIGN_VERT_TOP, 0.5f, 170, 130, 10},
        {tooLong, ALIGN_HORI_LEFT, ALIGN_VERT_CENTER, 1, 20, 130, 20},
        {icon, ALIGN_HORI_LEFT, ALIGN_VERT_TOP, 0.5f, 20, 120, 40},
        {icon, ALIGN_HORI_CENTER, ALIGN_VERT_CENTER, 1, 80, 70, 40},
        {icon, ALIGN_HORI_RIGHT, ALIGN_VERT_BOTTOM, 1, 140, 20, 40},
    };
    for (const auto& [text, horizontal, vertical, scale, x, y, size] : cases) {
        TextEx control;
        control.ShowWindow(true);
        const RECTF rect = {20, 180, 20, 140};
        control.SetRect(&rect);
        control.SetTextAlign(horizontal, vertical);
        control.SetLineHeight(20);
        control.SetText(text);
        control.SetTextScale(scale);
        ga::graphics::ClearColor(0, 0, 0, 1);
        control.Render();
        const int last = size - 1;
        // Two opposite corners inside and one neighbour beyond each of the four sides pin the
        // square down. The neighbours must be pure black, while inside a red above 0xC0 is enough,
        // which leaves room for soft edges.
        for (const auto& [dx, dy] : {std::pair{0, 0}, {last, last}})
            EXPECT_GT(pixel(x + dx, y + dy), 0xFFC00000) << text << " at " << x << " " << y;
        for (const auto& [dx, dy] : {std::pair{-1, 0}, {0, -1}, {size, last}, {last, size}})
            EXPECT_EQ(pixel(x + dx, y + dy), 0xFF000000) << text << " at " << x << " " << y;
    }
}

// In the middle of an odd room the text has half a unit too much on each side.
TEST_F(TextTest, LabelsRoundTheMiddleAndButtonsCutIt)
{
    Static label;
    Button button;
    // The room is 41 wide and the text 20, so it would start at 10 + 10.5 = 20.5. The label takes
    // 21 and the button 20.
    const std::pair<Control*, int> cases[] = {{&label, 21}, {&button, 20}};
    for (const auto& [control, place] : cases) {
        const RECTF rect = {10, 51, 10, 51};
        control->SetRect(&rect);
        control->ShowWindow(true);
        control->SetTextAlign(ALIGN_HORI_CENTER, ALIGN_VERT_CENTER);
        control->SetWindowText("II");
        ga::graphics::ClearColor(0, 0, 0, 1);
        control->Render();
        EXPECT_EQ(pixel(place, place), 0xFFFFFFFF) << place;
        EXPECT_EQ(pixel(place - 1, place), 0xFF000000) << place;
        EXPECT_EQ(pixel(place, place - 1), 0xFF000000) << place;
    }
}

// The first box has its right edge at 15, left of its left edge at 20. A kerning of -16 sets the
// next character 6 back, and 1e38 is far more than an int holds; the loop passes if the calls
// return. It ends with 0, so the wide box is drawn with plain spacing.
TEST_F(TextTest, EditBoxesMayBeNarrowOrHiddenAndKerningsAnything)
{
    EditBox box;
    const RECTF rect = {20, 15, 20, 50};
    box.SetRect(&rect);
    box.ShowWindow(true);
    for (const float kerning : {-16.0f, 1e38f, 0.0f}) {
        Manager::GetInstance()->GetTypeFont(0)->SetKerningWidth(kerning);
        box.OnInputingResult("III");
        box.Render();
    }
    const RECTF wide = {20, 100, 20, 50};
    box.SetRect(&wide);
    for (const bool shown : {true, false}) {
        box.ShowWindow(shown);
        ga::graphics::ClearColor(0, 0, 1, 1);
        box.Render();
        // The point lies within the first "I", so the blue ground is left there exactly when the
        // box is hidden.
        EXPECT_EQ(pixel(25, 35) != 0xFF0000FF, shown);
    }
}

TEST_F(TextTest, TakesTextInAFontThatCannotBeRead)
{
    Dialog dialog;
    // The five share the ID 1 and get the same text twice, as window text and as typed input. The
    // last line asks the one that GetControl finds whether it kept the text.
    for (const char* type : {"EditBox", "ListEditBox", "TextEx", "Static", "Button"}) {
        Control* control =
            dialog.AddControl(type, "1", "0,0,100,50", "", "0", "", "HWS_VISIBLE", "0xFFFFFFFF", "1", "1");
        control->SetWindowText("one two");
        control->OnInputingResult("one two");
        control->Render();
    }
    EXPECT_EQ(dialog.GetControl(1)->GetContentText(), "one two");
}

TEST_F(TextTest, ShowsItselfCharacterByCharacter)
{
    HandClock clock;
    TextEx control;
    control.ShowWindow(true);
    const RECTF rect = {0, 200, 0, 200};
    control.SetRect(&rect);
    // Without text the height is that of the rectangle. With text it is that of the lines, here
    // the icon's 40.
    EXPECT_EQ(control.GetHeight(), 200);
    control.SetText("abcd<Icon 0012></Icon>");
    EXPECT_EQ(control.GetHeight(), 40);

    // Ten characters a second: the four letters take 400 ms, and the icon, which counts as one
    // more, is there at 500. The letters have no glyph to draw, so the point at x = 60 is lit by
    // the icon alone, which reaches from 40 to 80.
    control.BeginTextFadeOut(10);
    const auto showsIcon = [&] {
        ga::graphics::ClearColor(0, 0, 0, 1);
        control.Render();
        return pixel(60, 110) == 0xFFFFFFFF;
    };
    clock.pass(400);
    EXPECT_FALSE(showsIcon());
    EXPECT_TRUE(control.IsTextFadeOut());
    clock.pass(100);
    EXPECT_TRUE(showsIcon());
    EXPECT_FALSE(control.IsTextFadeOut());
}

}  // namespace
