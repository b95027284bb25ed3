// Texts with tags, from the lines that they break into to what is drawn of them.
#include <iomanip>
#include <random>
#include <sstream>

#include "ga/graphics/graphics.h"
#include "ga/language/encoding.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"
#include "ga/ui/text_ex.h"
#include "platform/files.h"
#include "tests/support/gl_surface.h"
#include "tests/support/hand_clock.h"
#include "tests/support/temp_folder.h"

using namespace ga::ui;

namespace {

// Every character is 10 wide, the line is 20 high, and icon 12 is a square of 40.
class TextTest : public GlTest {
protected:
    TextTest() : GlTest(200, 200)
    {
        folder_.write("worldlanguagefiles/commonfiles/font/font.xml",
                      "<Font fontSize='20'><Glyph ucs2code='32' advancew='10'/></Font>");
        folder_.write("worldlanguagefiles/commonfiles/imageset/set.xml",
                      "<Set imagefile='white.png'><Icon><Image name='0000' width='8' height='8'/>"
                      "<Image name='0012' width='40' height='40'/></Icon></Set>");
        folder_.write("config.xml",
                      "<Engine><UI><FontSet><Font ID='0' file='font.xml'/></FontSet>"
                      "<ImageSetAll><ImageSet ID='0' file='set.xml'/></ImageSetAll></UI></Engine>");
        platform::files::write(folder_.path() + "white.png",
                               platform::gl::encodePng({64, 64, std::vector<uint8_t>(64 * 64 * 4, 255)}));
        platform::files::setWritablePath(folder_.path());
        platform::files::setSearchPaths({folder_.path()});
        Manager::GetInstance()->Create("config.xml");
    }
    ~TextTest() override
    {
        Manager::GetInstance()->Destroy();
        ga::graphics::Destroy();
    }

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
        text << (&line == layout.GetLines().data() ? "" : "\n");
        for (const RichText::Run& run : line.runs) {
            const auto& [colour, underline, strong, link] = run.style;
            text << (&run == line.runs.data() ? "" : "|") << run.x << ":"
                 << (run.IsIcon() ? "icon" + std::to_string(int(run.icon.Width()))
                                  : ga::language::ucs2_to_utf8(run.text))
                 << (strong ? "*" : "") << (underline ? "_" : "") << (link ? "@" : "");
            if (colour != 0xFFFFFFFF)
                text << "/" << std::hex << std::setw(6) << std::setfill('0') << (colour & 0xFFFFFF)
                     << std::dec;
        }
    }
    return text.str();
}

TEST_F(TextTest, BreaksIntoLinesAndStyles)
{
    const struct {
        const char* text;
        const char* lines;
    } cases[] = {
        {"", ""},
        {"ab<BR>c\r\nd\n<BR>e", "0:ab\n0:c\n0:d\n\n0:e"},
        {"abcdefghijk", "0:abcdefghi\n0:jk"},  // none may reach 100
        {"abcdefgh😀z", "0:abcdefgh\n0:😀z"},
        {"abcdefghi<U>jk</U>", "0:abcdefghi\n0:jk_"},
        {"a<TAB>b", "0:a|38:b"},
        {"a<FONT color=#ff8000>b</FONT>c", "0:a|10:b/ff8000|20:c"},
        {"a<FONT #color=FF8000><U>b</FONT>c</U>d", "0:a|10:b_/ff8000|20:c/ff8000|30:d"},
        {"<C 0000FF>a</C><STRONG>b</STRONG><P>c</P>", "0:a|10:b*|20:c"},
        {"<C 00000F>a</C>", "0:a/0f0f0f"},
        {"a<A gate>bcdefghijk</A>l", "0:a|10:bcdefghi@\n0:jk@|20:l"},
        {"a<Icon 0012></Icon>b<Icon 0012 #FF8000></Icon>c", "0:a|10:icon40|50:b|60:icon40/ff8000\n0:c"},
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

TEST_F(TextTest, MakesRoomForTallIcons)
{
    const RichText& layout = layOut("a<BR>b<Icon 0012></Icon><BR>c");
    const auto& lines = layout.GetLines();
    ASSERT_EQ(lines.size(), 3u);
    EXPECT_EQ(lines[1].runs[0].y, 24 + 16);
    EXPECT_EQ(lines[1].runs[1].y, 24);
    EXPECT_EQ(lines[2].y, 24 + 40);
    EXPECT_EQ(layout.GetHeight(), 24 + 40 + 24);
    EXPECT_EQ(layout.GetWidth(), 50);
}

TEST_F(TextTest, ReadsNothingBeyondWhatOthersWrote)
{
    const char* const pieces[] = {"<",  ">",   "/",    " ",    "#",      "\n",   "A",  "C",  "U", "P",
                                  "BR", "TAB", "FONT", "Icon", "STRONG", "0012", "ff", "中", "😀", "\xC2\xA0"};
    std::minstd_rand random(1);
    for (int i = 0; i < 3000; ++i) {
        std::string text;
        for (size_t count = random() % 24; count > 0; --count)
            text += pieces[random() % std::size(pieces)];
        size_t shown = 0;
        for (const RichText::Line& line : layOut(text, 30).GetLines())
            for (const RichText::Run& run : line.runs)
                shown += run.text.size();
        EXPECT_LE(shown, text.size()) << text;
    }
}

TEST_F(TextTest, StandsWhereItIsAligned)
{
    const struct {
        unsigned horizontal, vertical;
        int x, y;  // of the lower left corner of the icon
    } cases[] = {
        {ALIGN_HORI_LEFT, ALIGN_VERT_TOP, 20, 120},
        {ALIGN_HORI_CENTER, ALIGN_VERT_CENTER, 80, 80},
        {ALIGN_HORI_RIGHT, ALIGN_VERT_BOTTOM, 140, 40},
    };
    for (const auto& [horizontal, vertical, x, y] : cases) {
        TextEx control;
        control.ShowWindow(true);
        const RECTF rect = {20, 180, 40, 160};
        control.SetRect(&rect);
        control.SetTextAlign(horizontal, vertical);
        control.SetLineHeight(20);
        control.SetText("<Icon 0012 #FF0000></Icon>");
        ga::graphics::ClearColor(0, 0, 0, 1);
        control.Render();
        for (const auto& [dx, dy, colour] : {std::tuple{0, 0, 0xFFFF0000},
                                             {39, 39, 0xFFFF0000},
                                             {-1, 0, 0xFF000000},
                                             {0, -1, 0xFF000000},
                                             {40, 39, 0xFF000000},
                                             {39, 40, 0xFF000000}})
            EXPECT_EQ(pixel(x + dx, y + dy), colour) << horizontal << " " << dx << " " << dy;
    }
}

TEST_F(TextTest, ShowsItselfCharacterByCharacter)
{
    HandClock clock;
    TextEx control;
    control.ShowWindow(true);
    const RECTF rect = {0, 200, 0, 200};
    control.SetRect(&rect);
    EXPECT_EQ(control.GetHeight(), 200);
    control.SetText("abcd<Icon 0012></Icon>");
    EXPECT_EQ(control.GetHeight(), 40);

    control.BeginTextFadeOut(10);
    const auto showsIcon = [&] {
        ga::graphics::ClearColor(0, 0, 0, 1);
        control.Render();
        return pixel(60, 100) == 0xFFFFFFFF;
    };
    clock.pass(400);
    EXPECT_FALSE(showsIcon());
    EXPECT_TRUE(control.IsTextFadeOut());
    clock.pass(100);
    EXPECT_TRUE(showsIcon());
    EXPECT_FALSE(control.IsTextFadeOut());
}

}  // namespace
