/*
 * Measures, splits and draws text with small fonts that the tests write themselves, an XML
 * description of the glyphs beside a raw file of their pixels, and compares the results with
 * numbers worked out by hand. CreateFont comes first; text is then gathered between
 * BeginRenderText and EndRenderText, which can also hand it over as a PlacedText to be drawn
 * later. The fixture collects the log, where a damaged font leaves its trace although CreateFont
 * succeeds. One test takes a packaged font instead and loses the surface between two drawings.
 */
#include "ga/console/console.h"
#include "ga/graphics/graphics.h"
#include "ga/ui/type_font.h"
#include "platform/files.h"
#include "platform/log.h"
#include "tests/support/gl_surface.h"
#include "tests/support/source_path.h"
#include "tests/support/temp_folder.h"

using namespace ga::ui;
using testing::HasSubstr;

namespace {

constexpr unsigned kBlack = 0xFF000000, kWhite = 0xFFFFFFFF, kRed = 0xFFFF0000, kGreen = 0xFF00FF00;

// Lines of 10 units, baseline at 2. Solid letters: "a" 4 by 6, "g" 4 by 8 with 2 below the baseline; both 6
// wide with a free unit on the left, and one more after each character. The space is 3 wide.
constexpr std::string_view kFont =
    R"(<Font fontSize="10" ascender="2" kerningW="1" kerningH="5" fontdata="f.raw">
<g ucs2code="32" advancew="3"/>
<g ucs2code="97" left="1" top="6" w="4" h="6" x="0" y="0" advancew="6"/>
<g ucs2code="103" left="1" top="6" w="4" h="8" x="0" y="0" advancew="6"/>
)";

class TypeFontTest : public GlTest {
protected:
    TypeFontTest() : GlTest(640, 100)
    {
        // What the code writes itself goes into a folder of its own, apart from the files of the
        // tests and not on the search path.
        platform::files::setWritablePath(folder_.path() + "written/");
        platform::files::setSearchPaths({folder_.path()});
        // Eight rows of 1024 solid pixels, as many as the tall letter "g" needs. The tests with
        // broken and with large glyphs count on the file ending there.
        folder_.write("f.raw", std::string(1024 * 8, '\xFF'));
        ga::console::EnableConsole(true);
        platform::setLogSink([this](std::string_view line) { log_.emplace_back(line); });
    }
    // The sink holds a pointer to this object, so it is taken off before log_ goes away.
    ~TypeFontTest() override { platform::setLogSink({}); }

    // kFont stops short of its end tag so that more glyphs can be put in here. A failed ASSERT
    // leaves this function but not the test that called it.
    void load(std::string_view more = "")
    {
        folder_.write("f.xml", std::string(kFont) + std::string(more) + "</Font>");
        ASSERT_TRUE(font_.CreateFont("f.xml"));
    }
    // What `draw` shows alone.
    template <class Draw>
    std::vector<uint8_t> shown(Draw draw)
    {
        ga::graphics::ClearColor(0, 0, 0, 1);
        draw();
        return pixels().pixels;
    }

    TempFolder folder_;
    std::vector<std::string> log_;
    TypeFont font_;
};

// A character takes its advance and 1 for the kerning, but the last one of a measured text goes
// without the 1. The colour tag adds nothing to the rich width, and neither does the broken #12 at
// the end, so 7 + 6 = 13 remain.
TEST_F(TypeFontTest, MeasuresAndBreaksLines)
{
    load();
    EXPECT_EQ(font_.GetWidthFromString(""), 0);
    EXPECT_EQ(font_.GetWidthFromString("a"), 6);
    EXPECT_EQ(font_.GetWidthFromString("ag a"), 7 + 7 + 4 + 6);
    EXPECT_EQ(font_.GetWidthFromString("a中"), 7 + 3) << "a space stands in";
    EXPECT_EQ(font_.GetWidthFromString("a\xFF"), 0) << "malformed";
    EXPECT_EQ(font_.GetRichTextWidth("a#ff0000g#12"), 13);

    // In a split line an "a" counts 7, so two fill 14 exactly. An open colour is repeated at the
    // head of the next line in a uniform spelling: 00ff0g, whose last digit isn't one, is carried
    // on as 00FF00. Two breaks in a row leave no empty line, but behind a coloured text the colour
    // alone makes one.
    const struct {
        const char* text;
        float width;
        std::vector<std::string> lines;
    } cases[] = {
        {"", 20, {}},
        {"aaaaa", 14, {"aa", "aa", "a"}},
        {"aa", 9, {}},
        {"a#BR##BR#g", 20, {"a", "g"}},
        {"a#00ff0gaag", 14, {"a#00ff0ga", "#00FF00ag"}},
        {"#00FF00a#BR#", 20, {"#00FF00a", "#00FF00"}},
        {"a#12aa", 14, {"a1", "2a", "a"}},
        {"a#中文", 40, {"a中文"}},  // few characters, though many bytes
        {"aa😀a", 18, {"aa", "😀a"}},
    };
    // In aa😀a each half of the emoji counts like a space, 3 + 1. The first half would end at 14 +
    // 4 = 18 and fit, the second at 22 would not, so both move down. A # without a full tag is
    // dropped, and what follows it stays text.
    for (const auto& [text, width, expected] : cases) {
        std::vector<std::string> lines;
        font_.SplitText(text, width, lines, 1);
        EXPECT_EQ(lines, expected) << text;
    }
    // Sums of scaled advances are rounded in float and may come out a little above the width. Ten
    // letters at 0.7 in a width of 49 must stay on one line all the same.
    for (const float scale : {0.6f, 0.7f, 0.8f, 0.9f, 1.1f, 1.2f, 1.3f}) {
        for (size_t count = 3; count < 40; ++count) {
            std::vector<std::string> lines;
            font_.SplitText(std::string(count, 'a'), static_cast<float>(7 * count) * scale, lines, scale);
            EXPECT_EQ(lines.size(), 1u) << count << " fit exactly at " << scale;
        }
    }
}

// The y given is the bottom of the line, so at 50 an "a" covers 52 to 57 and the tail of "g"
// reaches down to 50. The next line is 10 + 5 lower. At twice the size the first letter begins at
// 32 and covers 54 to 65.
TEST_F(TypeFontTest, DrawsWhereItShould)
{
    load();
    font_.BeginRenderText();
    font_.RenderText(0, 50, "ag\na", kWhite, 1);
    font_.RenderTextEx(30, 50, "a#FF0000a#00FF00a", kWhite, 2);
    // Shows the text from its place 9 on, moved so that this place lands on x = 100. The second
    // letter covers 8 to 11, so it loses one column and the rest fills 100 to 102.
    font_.RenderText(100, 50, "aaaa", RECTF{9, 20, 0, 0}, kWhite);
    // The text is 13 wide in a room of 40, and the 13.5 in front of it are rounded to 14. The
    // letter itself starts one unit later, and the outline takes the column before it.
    font_.RenderText({200, 240, 40, 60}, "aa", kWhite, kRed, 1, 1);
    font_.EndRenderText();
    const struct {
        const char* what;
        int x, y;
        unsigned colour;
    } spots[] = {
        {"on the baseline", 1, 52, kWhite},
        {"up to its top", 4, 57, kWhite},
        {"below the baseline", 2, 51, kBlack},
        {"above", 2, 58, kBlack},
        {"the bearing", 0, 54, kBlack},
        {"a letter with a tail", 8, 50, kWhite},
        {"the next line", 1, 52 - 15, kWhite},
        {"twice the size", 38, 64, kWhite},
        {"a tag's colour", 30 + 12 + 4, 58, kRed},
        {"another tag", 30 + 24 + 4, 58, kGreen},
        {"a letter cut at the left", 102, 54, kWhite},
        {"its end", 103, 54, kBlack},
        {"centred", 214 + 1, 50, kWhite},
        {"its outline", 214, 50, kRed},
    };
    for (const auto& [what, x, y, colour] : spots)
        EXPECT_EQ(pixel(x, y), colour) << what << std::hex << " " << pixel(x, y);
}

TEST_F(TypeFontTest, ALineOfChineseIsStillThereAfterTheSurfaceWasLost)
{
    platform::files::setPackagedResources(sourcePath("sample/"));
    ASSERT_TRUE(font_.CreateFont("worldlanguagefiles/commonfiles/font/text24.xml"));
    const auto text = [this] {
        font_.RenderText(10, 40, "玉京夜行：一盏灯笼照着夜路。Level 12", kWhite, kRed, 1, 1);
    };
    const auto draw = [&] {
        font_.BeginRenderText();
        text();
        font_.EndRenderText();
    };
    const auto expected = shown(draw);
    // An opaque black pixel holds one byte of 0xFF, its alpha, so 640 * 100 are there without
    // text. The 5000 more must come from coloured pixels; without them the comparisons below could
    // agree on an empty picture.
    EXPECT_GT(std::ranges::count(expected, 0xFF), 640 * 100 + 5000) << "hardly any text";

    PlacedText placed;
    font_.BeginRenderText();
    text();
    font_.EndRenderText(placed);
    EXPECT_EQ(shown([&] { font_.RenderPlacedText(placed); }), expected);
    loseSurface();
    // The placed text is drawn first after the loss, since a fresh RenderText could bring the
    // glyphs back by itself and hide that the placed one lacks them.
    EXPECT_EQ(shown([&] { font_.RenderPlacedText(placed); }), expected);
    EXPECT_EQ(shown(draw), expected);
}

TEST_F(TypeFontTest, LeavesOutWhatIsBroken)
{
    load(R"(<g ucs2code="65536" w="1" h="1"/><g ucs2code="-1"/><g/>
<g ucs2code="98" w="300" h="300" advancew="6"/><g ucs2code="99" w="-5" h="6" advancew="6"/>
<g ucs2code="100" left="1" top="6" w="4" h="6" x="1022" y="7" advancew="6"/>
<g ucs2code="101" w="4" h="6" x="65535" y="65535" advancew="6"/>)");
    EXPECT_THAT(log_.back(), HasSubstr("[f.xml]: 5 characters"));
    // Characters move the next one on by 7 even when they show nothing, so "d" starts at 14 and
    // "a" at 28. Of the picture of "d" the file of 1024 by 8 holds columns 1022 and 1023 of row 7,
    // which are two pixels at its top, from x = 15 at y = 57.
    font_.BeginRenderText();
    font_.RenderText(0, 50, "bcdea", kWhite, 1);
    font_.EndRenderText();
    EXPECT_EQ(pixel(15, 57), kWhite) << "what the file still holds of it";
    EXPECT_EQ(pixel(15, 56), kBlack) << "and what it doesn't";
    EXPECT_EQ(pixel(29, 54), kWhite) << "the sound one";

    folder_.write("f.xml", "<Font fontSize='-4'/>");
    EXPECT_TRUE(font_.CreateFont("f.xml"));
    EXPECT_EQ(font_.GetFontSize(), 0) << "rows are measured in it";

    // The glyphs loaded before don't outlive this: "a" was 6 wide and now measures 0.
    folder_.write("f.xml", "no font");
    log_.clear();
    EXPECT_TRUE(font_.CreateFont("f.xml"));
    EXPECT_THAT(log_.back(), HasSubstr("[f.xml]"));
    EXPECT_EQ(font_.GetWidthFromString("a"), 0);
}

TEST_F(TypeFontTest, FullPagesKeepWhatTheyHold)
{
    // One fills a page: 32 fit.
    std::string glyphs;
    // The forty glyphs begin at the top of the raw file, so their first 8 rows are solid. Drawn at
    // 90, with the baseline at 92 and a top of 0, they light the rows 84 to 91, and the point that
    // draw reads lies among them.
    for (int code = 200; code < 240; ++code)
        glyphs += "<g ucs2code=\"" + std::to_string(code) + "\" w=\"200\" h=\"200\" advancew=\"10\"/>";
    load(glyphs);
    const auto draw = [this](char16_t code) {
        font_.BeginRenderText();
        font_.RenderText(0, 90, std::u16string(1, code), kWhite, 1);
        font_.EndRenderText();
        return pixel(2, 88) == kWhite;
    };
    // Glyphs take a page when they are first drawn, so 200 to 231 get one and the last eight stay
    // dark. The round for 239 leaves the surface black, so the final draw shows that the first
    // glyph still has its page.
    int drawn = 0;
    for (char16_t code = 200; code < 240; ++code) {
        ga::graphics::ClearColor(0, 0, 0, 1);
        drawn += draw(code);
    }
    EXPECT_EQ(drawn, 32);
    EXPECT_TRUE(draw(200));
}

TEST_F(TypeFontTest, AnEarlierCopyServesWhenTheGlyphFileIsGone)
{
    load();
    // Nothing has been drawn yet, so the letter can't come from a page filled earlier. It needs
    // what the first load put aside.
    std::filesystem::remove(folder_.path() + "f.raw");
    load();
    font_.BeginRenderText();
    font_.RenderText(0, 50, "a", kWhite, 1);
    font_.EndRenderText();
    EXPECT_EQ(pixel(2, 54), kWhite);
}

}  // namespace
