// The kit under a finger, through the input queue. The picture of a page made of it is in build/kit.
#include <gmock/gmock.h>

#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/interface.h"
#include "Classes/screens/kit/full_page.h"
#include "Classes/screens/kit/goods_cell.h"
#include "Classes/screens/kit/kinetic_list.h"
#include "Classes/screens/kit/markup.h"
#include "Classes/screens/kit/model_stage.h"
#include "Classes/screens/kit/pager.h"
#include "Classes/screens/kit/questions.h"
#include "Classes/screens/kit/tab_row.h"
#include "Classes/session/application.h"
#include "Classes/session/data/data_tables.h"
#include "Classes/session/game.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "ga/model/manager.h"
#include "ga/ui/layout.h"
#include "host/desktop_keyboard.h"
#include "host/runner.h"
#include "host/track.h"
#include "platform/files.h"
#include "platform/loop.h"
#include "tests/support/gl_surface.h"
#include "tests/support/source_path.h"
#include "tests/support/temp_folder.h"

using ga::ui::Manager;

namespace {

// The values are the ids in kLayout. TABS is 9 and the second tab is TABS + 1, which is why GIFTS
// starts at 11; the purse takes 20 to 22.
enum ControlId {
    CLOSE = 1,
    TITLE,
    PANEL,
    AREA,
    ROW,
    ICON,
    NAME,
    BUY,
    TABS,
    GIFTS = 11,
    MORE,
    LEAVES,
    SOURCE,
    PURSE = 20
};
// Ids of the strings that SetUp() parses, from 1 to 4 in the same order.
enum Text { kTitle = 1, kGoods, kGems, kBuy };

// Rows are 80 high, and four and a half are in sight: the first has its middle at y = 460, its button at x =
// 570.
constexpr const char* kLayout = R"(<Dialog rect="0,0,1136,640"><Control>
<Button id="1" style="HWS_VISIBLE" rect="1070,576,48,48" image_rect="ButtonClose"/>
<Static id="2" rect="40,576,200,48"/><Static id="3" rect="88,128,564,384"/><Static id="4" rect="100,140,540,360"/>
<Static id="5" rect="100,420,540,80"/><Static id="6" rect="110,428,64,64"/><Static id="7" rect="190,428,300,64"/>
<Static id="8" rect="510,435,120,50"/><Static id="9" rect="100,516,140,48"/><Static id="10" rect="244,516,140,48"/>
<Static id="11" rect="850,400,80,80"/><Static id="12" rect="830,290,120,50"/><Static id="13" rect="700,140,380,100"/>
<Button id="14" style="HWS_VISIBLE" rect="1020,420,40,40" image_rect="ButtonAdd"/>
<Static id="20" rect="300,582,200,36"/><Static id="21" rect="540,582,200,36"/><Static id="22" rect="780,582,200,36"/>
</Control></Dialog>)";

constexpr Dress kDress[] = {dress::Frame(PANEL, "StaticNormal3"), dress::Frame(LEAVES, "StaticNormal8")};

// A small shop that uses the kit's parts together. Build() sets them up once, DrawContent() draws
// them and hands over the buttons' actions, and whatever a finger sets off is written to m_done
// for the tests to compare.
class ShopPage : public FullPage {
public:
    void Stock(size_t rows)
    {
        // The goods are replaced before the list is refilled, so the row numbers the list hands to
        // DrawContent() stay inside m_stock.
        m_stock.assign(rows, Goods("plum_wine", 3));
        m_list.Refill(rows);
    }

    // One word for each action in the order they happened, such as "row1 buy1 "; an empty string
    // means that no touch came through.
    std::string m_done;
    KineticList m_list{*this};
    Pager m_pager{*this, 1};

private:
    void Build() override
    {
        Furnish({.title = TITLE, .titleText = kTitle, .close = CLOSE, .purse = PurseBoxes(PURSE)});
        Wear(kDress);
        m_tabs.Place({{TABS, kGoods}, {TABS + 1, kGems}}, [this](int tab) { note("tab", tab); });
        // ROW is the place of the first row; the list derives the others from its height.
        m_list.Place(AREA, ROW);
        m_list.OnTap([this](int row) { note("row", row); });
        m_gifts.Set(ParseGoods("money:120000@moonlight:2@green_lantern:1"));
        OnClick(SOURCE, [this] { ShowSource("moonlight", this); });
        m_pager.Place(LEAVES);
        m_pager.Refill(3);
    }

    void DrawContent() override
    {
        m_tabs.Draw();
        // Only the question test creates a player, so elsewhere the figure is left out.
        if (CPlayer* player = GetMainPlayer())
            DrawRole(*player, RectAt(660, 240, 160, 200), m_pose, -45);
        m_list.Draw([this](const ListCell& row) {
            DrawGoodsWithTip(*this, m_stock[row.index], row[ICON]);
            DrawText(m_stock[row.index].GetName(), row[NAME], {.align = Align::Left});
            // The action runs after the drawing is over, so it keeps its own copy of the index; a
            // reference to the row would no longer be valid by then.
            Button(row[BUY], kPlainButton, ga::language::GetStringByID(kBuy),
                   [this, i = row.index] { note("buy", i); });
        });
        m_gifts.Draw(RectOf(GIFTS), {.flow = Flow::Centred, .gap = 30, .cell = {.nameScale = 0.8f}});
        // The question only opens here; "yes0 " is noted once it has been answered with yes.
        Button(RectOf(MORE), kPlainButton, "?", [this] { Ask(kBuy, [this] { note("yes", 0); }); });
        // During a swipe a leaf is drawn dx away from its place, so its text has to be moved by
        // the same amount.
        m_pager.Draw([this](int leaf, int, float dx) {
            DrawText(std::to_string(leaf + 1), Moved(RectOf(LEAVES), dx, 0));
        });
    }

    void note(const char* what, int index) { m_done += what + std::to_string(index) + " "; }

    RolePose m_pose;
    TabRow m_tabs{*this};
    GoodsRow m_gifts{*this};
    std::vector<Goods> m_stock;
};

class KitTest : public GlTest {
protected:
    // The surface has the size of the dialog in kLayout, so the coordinates in the tracks are
    // those of the layout.
    KitTest() : GlTest(1136, 640) {}

    void SetUp() override
    {
        GlTest::SetUp();
        // The folders have to be set before anything is loaded, since the engine configuration and
        // the tables are read through them.
        platform::files::setWritablePath(m_folder.path());
        platform::files::setPackagedResources(sourcePath("sample/"));
        platform::install(std::make_unique<CGameApplication>());
        ASSERT_TRUE(platform::surfaceCreated(surface_->width(), surface_->height()));
        ga::language::Init(false);
        for (const char* text : {"1,灯铺", "2,物品", "3,宝石", "4,买下"})
            ga::language::ParseLineString(text);
        ASSERT_TRUE(Manager::GetInstance()->Create("EngineConfig/engine_config.xml"));
        ga::model::Manager::GetInstance()->Create();
        LoadDataTables();
        initAllGoodsSimpInfo();
        game().SetGameState(E_MAINLOOP);
        game().m_pInterface = &m_screens;
        // The body is empty on purpose: init() is called again until it reports that it is done.
        for (ga::ui::Dialog* made; !m_screens.init(made);) {
        }
        // Written into the temporary folder before Create() asks for shop.xml, so the page is
        // found like any other layout.
        m_folder.write("morel/" + ga::ui::LayoutPath("shop.xml"), kLayout);
        // The manager takes ownership; m_page is only a pointer for the tests to look through.
        m_page = static_cast<ShopPage*>(Manager::GetInstance()->AddDialog(std::make_unique<ShopPage>()));
        ASSERT_TRUE(m_page->Create("shop.xml"));
    }
    ~KitTest() override
    {
        // The game manager outlives the test, while m_screens is a member of it, so the pointer is
        // cleared before the members go.
        game().m_pInterface = nullptr;
        platform::end();
    }
    static GameManager& game() { return *GameManager::GetInstance(); }

    // Clears the notes and the scroll offset, so that one page can serve many gestures in a row.
    void open(size_t rows)
    {
        m_page->m_done.clear();
        m_page->Stock(rows);
        m_page->m_list.Reset();
        m_page->Open();
        play("wait 50");
    }
    // Commands of a track, with ";" between them.
    void play(std::string commands)
    {
        std::ranges::replace(commands, ';', '\n');
        std::string error;
        // The added wait lets the last command take effect before the caller checks anything.
        auto track = host::Track::parse(commands + "\nwait 70\n", error);
        ASSERT_TRUE(track) << error;
        while (!track->isFinished())
            m_runner.frame(&*track);
        EXPECT_EQ(track->error(), "");
    }

    TempFolder m_folder;
    CInterface m_screens;
    host::DesktopKeyboard m_keyboard;
    // Holds on to the surface and the keyboard, so it is declared after them and destroyed first.
    host::Runner m_runner{*surface_, m_keyboard, true};
    ShopPage* m_page = nullptr;
};

TEST_F(KitTest, Gestures)
{
    using Between = void (*)(ShopPage&);
    // Each of these changes the page while the finger is still down. The press made before must
    // then come to nothing: no button fires, and the shrunken list falls back to offset 0.
    const Between hide = [](ShopPage& page) { page.ShowWindow(false), page.Open(); };
    const Between refill = [](ShopPage& page) { page.Stock(20); };
    const Between shrink = [](ShopPage& page) { page.Stock(1); };
    // Offsets follow from rows of 80. A tap at y = 460 with offset 160.5 hits (500 - 460 + 160.5)
    // / 80 = 2.5, which is row 2. The end counts whole rows in sight only: 20 - 4 rows give 1280,
    // not the 1240 that four and a half would give. A finger may stray 30 and still click, as its
    // row follows it, but 40 makes a drag. A last move of 0.5 leaves no swing behind, so those
    // offsets are exact.
    const struct {
        const char* name;
        const char* first;
        const char* done;
        float offset = 0;
        Between between = nullptr;
        const char* then = "";
        size_t rows = 20;
    } gestures[] = {
        {"tap on a row", "tap 300 380", "row1 "},
        {"tap on a button in a row", "tap 570 380", "buy1 "},
        {"tap on a tab, and on the chosen one", "tap 300 540;wait 50;tap 300 540", "tab1 "},
        {"tap that trembles", "down 570 380;move 570 410;up", "buy1 ", 30},
        {"drag that starts on a button", "down 570 380;move 570 420;move 570 420.5;up", "", 40.5f},
        {"drag there and back", "down 570 380;move 570 420;move 570 380;up", ""},
        {"slip onto the next row at the list's end", "down 300 430;move 300 410;up", ""},
        {"fling", "down 300 200;move 300 220;move 300 240;up;wait 4000", "", 40 + 20 * 4.944f},
        {"fling beyond the end", "down 300 150;move 300 490;up;wait 4000", "", (20 - 4) * 80},
        {"tap after a drag", "down 300 200;move 300 360;move 300 360.5;up;wait 50;tap 300 460", "row2 ",
         160.5f},
        {"second finger", "down 570 380;finger 2;down 570 460;move 570 490;up;finger 1;up", "buy1 "},
        {"second finger beside an idle one", "down 50 50;finger 2;tap 570 460;finger 1;up", ""},
        {"cancelled touch", "down 570 380;cancel;wait 50;tap 300 460", "row0 "},
        {"hidden in mid-touch", "down 570 380", "", 0, hide, "move 570 400;up"},
        {"tap on what is seen of a clipped row", "tap 300 160", "row4 "},
        {"tap on what is clipped of it", "tap 300 120", ""},
        {"empty list", "tap 300 460;down 300 200;move 300 400;up", "", 0, nullptr, "", 0},
        {"refill under the finger", "down 570 380", "", 0, refill, "up"},
        {"list that shrinks under a drag", "down 300 200;move 300 400", "", 0, shrink, "move 300 450;up"},
    };
    for (const auto& gesture : gestures) {
        SCOPED_TRACE(gesture.name);
        open(gesture.rows);
        // The wait of 200 keeps the two halves apart, so that the change to the page falls between
        // them with the finger held down.
        std::string commands = std::string("finger 1;") + gesture.first +
                               (gesture.between ? ";wait 200;" : ";") + gesture.then + ";wait 70";
        std::ranges::replace(commands, ';', '\n');
        std::string error;
        // Parsed and played here and not through play(), which runs a track to its end and leaves
        // no frame to step in at.
        auto track = host::Track::parse(commands, error);
        ASSERT_TRUE(track) << error;
        for (int frame = 0; !track->isFinished(); ++frame) {
            if (gesture.between && frame == 5)  // in the pause
                gesture.between(*m_page);
            m_runner.frame(&*track);
        }
        EXPECT_EQ(m_page->m_done, gesture.done);
        // Swings are summed up frame by frame, hence the tolerance of 1.
        EXPECT_NEAR(m_page->m_list.GetOffset(), gesture.offset, 1);
    }
}

TEST_F(KitTest, PagesTurnBySwipesAndSnapBackAtTheEnds)
{
    open(0);
    // Each swipe starts from the leaf the last one left. A slow drag of 100 is too short for the
    // width of 380 and snaps back, one of 250 turns the leaf, and a quick flick needs only 60.
    // Beyond the first and the last leaf nothing turns.
    for (const auto& [swipe, label] : {std::pair{"drag 750 190 1050 190 400", "1/3"},
                                       {"drag 1000 190 900 190 400", "1/3"},
                                       {"drag 1050 190 800 190 400", "2/3"},
                                       {"down 1000 190;move 940 190;up", "3/3"},
                                       {"drag 1050 190 800 190 400", "3/3"}}) {
        play(std::string(swipe) + ";wait 300");
        EXPECT_EQ(m_page->m_pager.GetLabel(), label) << swipe;
    }
}

TEST_F(KitTest, AQuestionCoversThePageAndBringsItBack)
{
    // Created before the page opens, so that the picture has a figure and a purse to show.
    game().m_pMainPlayer = std::make_unique<CPlayer>();
    game().m_pMainPlayer->SetModelID(11);
    game().m_pMainPlayer->SetGold(880, false);
    game().m_pMainPlayer->SetMoney(1234567, false);
    open(20);
    platform::files::makeFolders(sourcePath("build/kit"));
    play("down 300 200;move 300 235;move 300 235.5;up;shot " + sourcePath("build/kit/page.png"));
    // The first tap opens the question. The second would hit the buy button of a row, but the
    // question covers the page, so "buy" must not turn up in m_done.
    play("tap 890 315;wait 100;tap 570 460;shot " + sourcePath("build/kit/question.png"));
    EXPECT_TRUE(IsPageOpen<CMsgBoxPage>());
    play("press msgboxpage.xml 1002");
    EXPECT_EQ(m_page->m_done, "yes0 ");
    EXPECT_EQ(Manager::GetInstance()->GetPopUpDialog(), m_page);

    // Exactly the gold he owns is still enough.
    EXPECT_TRUE(HasGoldOrOffer(880, m_page));
    EXPECT_FALSE(IsPageOpen<CMsgBoxPage>());
    // Cut down to 32 bits this amount would be 0 and he could pay it, so the comparison has to be
    // made in 64 bits.
    EXPECT_FALSE(HasGoldOrOffer(int64_t{1} << 32, m_page));
    play("press msgboxpage.xml 1003;press shop.xml 1");
    EXPECT_FALSE(m_page->IsVisible());
}

TEST_F(KitTest, TooltipAndSourcesLeadBackToThePage)
{
    open(20);
    const auto popup = [] { return Manager::GetInstance()->GetPopUpDialog(); };
    // Opens the tip on the icon of row 1. The tap on a buy button that follows must neither reach
    // the shop nor close the tip; the empty m_done at the end confirms the first.
    play("tap 140 380;until seekgoodslockpage.xml 1;wait 50;tap 570 460");
    EXPECT_NE(popup(), m_page);
    play("tap 140 380");
    EXPECT_EQ(popup(), m_page);

    play("press shop.xml 14;until notifyoutputpage.xml 1;wait 50;tap 568 456;until seekgoodslockpage.xml 1");
    // Closes the two pages in the reverse order of their opening, after which the shop has to be
    // in front again.
    play("press seekgoodslockpage.xml 5000;press notifyoutputpage.xml 2001");
    EXPECT_EQ(popup(), m_page);
    EXPECT_EQ(m_page->m_done, "");
}

TEST_F(KitTest, MarkupBecomesColouredPieces)
{
    // Measured and not written as a number, so the line breaks below hold for whatever font is
    // loaded.
    const float wide = TextWidth("灯");
    // Writes each piece as a bar for a new line or a space for the same one, then its colour
    // without alpha, then its text. The default colour prints as 1 and so stands out from colours
    // set by markup.
    const auto pieces = [](const char* text, float limit) {
        std::string all;
        for (const auto& piece : StringChange(text, 0xFF000001, 0, 0, limit))
            all += ga::language::formatText("%s%x:%s", piece.m_newLine ? "|" : " ", piece.m_color & 0xFFFFFF,
                                            piece.m_text);
        return all;
    };
    EXPECT_EQ(pieces("<FONT color=#ff0000>a</FONT>b", 999), "|ff0000:a 1:b");
    EXPECT_EQ(pieces("a<FONT color=#00ff00>b", 999), "|1:a ff00:b");
    // A colour without six digits is no tag and stays in the text, while six that are not
    // hexadecimal still make a tag, with colour 0. Two breaks in a row end only one line.
    EXPECT_EQ(pieces("<FONT color=#ff00>a", 999), "|1:<FONT color=#ff00>a");
    EXPECT_EQ(pieces("a<BR><BR>b<BR><FONT color=#zzzzzz>c", 999), "|1:a|1:b|0:c");
    EXPECT_EQ(pieces("灯灯灯", wide * 2.5f), "|1:灯灯|1:灯");
    // A character wider than the limit still gets a line of its own, after an empty one, so the
    // splitting always moves on.
    EXPECT_EQ(pieces("灯", wide / 2), "|1:|1:灯");
    // The alpha given in the string is not kept: 00 comes out as FF.
    EXPECT_EQ(ChangeStringColor2Uint("00ff0000"), 0xFFFF0000);
    EXPECT_EQ(ChangeStringColor2Uint("ffffffff"), 0xFFFFFFFF);
    EXPECT_EQ(ChangeStringColor2Uint(""), 0xFF000000);
}

}  // namespace
