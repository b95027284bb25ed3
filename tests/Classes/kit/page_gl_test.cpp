// The kit under a finger, through the input queue. Pictures of two pages made of it are in build/kit.
#include <gmock/gmock.h>

#include "Classes/app/application.h"
#include "Classes/data/data_tables.h"
#include "Classes/kit/full_page.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/goods_text.h"
#include "Classes/kit/landing_goods.h"
#include "Classes/kit/markup.h"
#include "Classes/kit/model_stage.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/row_list.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/kit/tab_row.h"
#include "Classes/kit/turning_role.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/common/bossdescpage.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/main_camera.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"
#include "ga/math/bounds.h"
#include "ga/math/transform.h"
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

// The values are the ids of the controls in kLayout, so the two change together. TABS is 9 and
// stands for two controls, 9 and 10, which is why GIFTS starts at 11. PURSE is the first of the
// boxes from 20 on.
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
// Ids of the strings that SetUp feeds to the language table. The text of kHelp is itself made of
// ids: 2@3 names the strings of kGoods and kGems.
enum Text { kTitle = 1, kGoods, kGems, kBuy, kHelp };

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

// A page whose handlers write what happened into m_done, so that a test can compare a whole
// gesture with one string such as "buy1 ". Build wires up the parts that last, while rows, plain
// buttons and leaves are declared anew whenever DrawUnder runs.
class ShopPage : public FullPage {
public:
    // The first wares, as many as are sold, get a count of 0 and the rest 3. The numbers stay the
    // same, so a refill changes a ware without changing which row it is.
    void Stock(size_t rows, size_t sold = 0)
    {
        std::vector<Ware> wares;
        for (size_t i = 0; i < rows; ++i)
            wares.push_back({static_cast<int>(i), Goods("plum_wine", i < sold ? 0 : 3)});
        m_list.Set(std::move(wares));
    }

    struct Ware {
        int number;
        Goods goods;
        // Tells whether a row still holds the same ware after a refill. The gestures expect a
        // press to outlive the refill if it does and to be dropped if it does not.
        bool operator==(const Ware&) const = default;
    };

    std::string m_done;
    RowList<Ware> m_list{*this};
    Pager m_pager{*this, 1};
    ScrollText m_text{*this};
    DescView m_description{*this};
    // Makes a tap on a row empty the list from within the list's own handler.
    bool m_sellsOut = false;

private:
    void Build() override
    {
        Furnish({.title = TITLE, .titleText = kTitle, .close = CLOSE, .purse = PurseBoxes(PURSE)});
        Wear(kDress);
        // The handler gets the tab's index from 0, so control 10 reports tab1.
        m_tabs.Place({{TABS, kGoods}, {TABS + 1, kGems}}, [this](int tab) { note("tab", tab); });
        // AREA is the window and ROW the place of the first row; the next ones follow below it at
        // its height, 80.
        m_list.Place(AREA, ROW);
        m_list.OnTap([this](const Ware& ware) {
            // The ware is read after Stock(0) has emptied the list it came from, so this handler
            // relies on the list to keep the ware alive until the call returns.
            if (m_sellsOut)
                Stock(0);
            note("row", ware.number);
        });
        // Goods are written as name:count with @ between them, here three kinds.
        m_gifts.Set(ParseGoods("money:120000@moonlight:2@green_lantern:1"));
        OnClick(SOURCE, [] { ShowSource("moonlight"); });
        m_pager.Place(LEAVES);
        m_pager.Refill(3);
    }

    void DrawUnder() override
    {
        m_tabs.Draw();
        // A test that adds no player gets the page without the figure.
        if (CPlayer* player = GetMainPlayer())
            DrawRole(*player, RectAt(660, 240, 160, 200), m_pose, -45);
        // The row answers with the place of a control moved along with it: with the list at offset
        // 0, row[ICON] in row 1 lies 80 below the place that the layout gives to control 6.
        m_list.Draw([this](const Ware& ware, const ListCell& row) {
            DrawGoodsWithTip(*this, ware.goods, row[ICON]);
            DrawText(ware.goods.GetName(), row[NAME], {.align = Align::Left});
            // The handler runs later, on a tap, so it takes a copy of the number and not the
            // reference to the ware, which is meant for this drawing.
            Button(row[BUY], kPlainButton, ga::language::GetStringByID(kBuy),
                   [this, number = ware.number] { note("buy", number); });
        });
        m_gifts.Draw(RectOf(GIFTS), {.flow = Flow::Centred, .gap = 30, .cell = {.nameScale = 0.8f}});
        Button(RectOf(MORE), kPlainButton, "?", [this] { Ask(kBuy, [this] { note("yes", 0); }); });
        // The leaf counts from 0, hence the + 1 in its label, and dx is the sideways shift that
        // its text has to follow.
        m_pager.Draw([this](int leaf, int, float dx) {
            DrawText(std::to_string(leaf + 1), Moved(RectOf(LEAVES), dx, 0));
        });
    }

    void note(const char* what, int index) { m_done += what + std::to_string(index) + " "; }

    RolePose m_pose;
    TabRow m_tabs{*this};
    GoodsRow m_gifts{*this};
};

// What the shop lacks: other kinds of list, equipment, marks, digits and models.
class CasePage : public FullPage {
public:
    // These ids belong to the layout below. SIDE_TABS is 5 and takes 6 as well, so BACK has to go
    // on at 7.
    enum Id { EMBLEM = 1, NAME, HELP, BAND, SIDE_TABS, BACK = 7, ON, ROLE, BOXES = 20 };
    static constexpr const char* kLayout = R"(<Dialog rect="0,0,1136,640"><Control>
<Static id="1" rect="16,570,60,60"/><Static id="2" rect="80,576,100,48"/><Static id="4" rect="60,20,400,40"/>
<Button id="3" style="HWS_VISIBLE" rect="1070,576,48,48" image_rect="ButtonHelp"/>
<Static id="5" rect="1070,440,52,110"/><Static id="6" rect="1070,320,52,110"/>
<Static id="7" rect="20,490,40,40"/><Static id="8" rect="460,490,40,40"/><Static id="9" rect="480,20,110,200"/>
<Static id="20" rect="300,582,180,36"/><Static id="21" rect="540,582,180,36"/><Static id="22" rect="780,582,180,36"/>
<Button id="24" style="HWS_VISIBLE" rect="720,582,36,36" image_rect="ButtonAdd"/>
<Button id="25" style="HWS_VISIBLE" rect="960,582,36,36" image_rect="ButtonAdd"/>
</Control></Dialog>)";

    std::string m_done;
    KineticList m_sideways{*this}, m_grid{*this}, m_upward{*this};
    LandingGoods m_rewards;
    bool m_showsModels = true;

private:
    void Build() override
    {
        Purse purse = PurseBoxes(BOXES);
        purse.moneyButton = Purse::Early::DoesNothing;
        Furnish({.emblem = EMBLEM,
                 .title = NAME,
                 .titleText = kTitle,
                 .help = HELP,
                 .helpText = kHelp,
                 .purse = purse});
        Wear(std::array{dress::TitleBand(BAND)});
        m_tabs.Place({{SIDE_TABS, kGoods}, {SIDE_TABS + 1, kGems}}, nullptr, kSideTabs);
        m_role.Place(ROLE, ROLE);
        // Sets the limits that the tests run into. Ten cells of 100 in a window of 400 can move by
        // 600. In four columns ten cells make three rows, 300 in a window of 200, so the grid can
        // move by 100. The upward list names no pitch, and its cells follow one another at their
        // own height, 200.
        m_sideways.Place(RectAt(60, 460, 400, 100), RectAt(60, 465, 90, 90),
                         {.axis = Axis::Right, .pitch = 100});
        m_grid.Place(RectAt(60, 240, 400, 200), RectAt(60, 350, 90, 90),
                     {.pitch = 100, .columns = 4, .columnPitch = 100});
        m_upward.Place(RectAt(520, 240, 160, 300), RectAt(520, 240, 160, 200), {.axis = Axis::Up});
        for (KineticList* list : {&m_sideways, &m_grid, &m_upward}) {
            list->OnTap([this](int cell) { m_done += std::to_string(cell); });
            list->Refill(10);
        }
        // Varies the properties by index, so that the cells differ: EGP_PINZHI runs through 0 to 4
        // twice, EGP_EUIP_STAR goes from 0 to 90 in tens, and odd items get a red_stone where even
        // ones get 0.
        for (unsigned i = 0; i < m_items.size(); ++i) {
            const auto item = CGoods::CreateGoods("night_boots");
            item->setEGP(EGP_PINZHI, i % 5);
            item->setEGP(EGP_GOODSLEVEL, 3 * i);
            item->setEGP(EGP_EUIP_STAR, 10 * i);
            item->setEGP(EGP_HOLE_GEM_1, i % 2 ? CGoods::origname2id("red_stone") : 0);
            m_items[i] = Equip(*item);
        }
        for (ga::model::tagAnimInfo& pose : m_poses)
            kmMat4Identity(&pose.m_matWorld);
        m_halo.Load("interfacetexture/quan_3.png");
        // The scene takes ownership; the pointer is borrowed to set the monster up. Its x of 8 is
        // where drawScene aims the camera.
        CMonster* monster = m_scene.AddObject(std::make_unique<CMonster>());
        monster->SetModelID(201);
        monster->SetPosXY(8, -1);
    }

    void DrawUnder() override
    {
        m_tabs.Draw();
        m_dot.Draw(RectOf(SIDE_TABS + 1));
        m_sideways.Draw([this](const ListCell& cell) {
            m_cells[cell.index].Draw(m_items[cell.index], cell.rect, kWornLook);
        });
        m_sideways.DrawArrows(BACK, ON);
        m_grid.Draw([this](const ListCell& cell) {
            // A cell made for this one call, unlike those of the sideways list, which are kept by
            // index: nothing of it lasts to the next frame.
            EquipCell().Draw(m_items[cell.index], cell.rect);
            if (cell.index == 1)
                m_flash.Draw(Grow(cell.rect, 6));
        });
        m_upward.Draw([this](const ListCell& cell) {
            DrawPanel(cell.rect, "StaticNormal6");
            // The flag lets a test draw the same page with and without models and compare pixels,
            // while the panel and the digits stay in both pictures.
            if (m_showsModels)
                ModelStage(cell.rect).Draw(12, m_poses[cell.index], "s000");
            DrawDigits(cell.index, RectAt(cell.rect.left + 8, cell.rect.top + 8, 22, 28));
        });
        if (m_showsModels)
            drawScene(RectAt(720, 340, 300, 200));
        if (m_showsModels && GetMainPlayer())
            m_role.Draw(*GetMainPlayer());
        Button(
            RectAt(720, 260, 120, 50), kPlainButton, "+", [this] { m_done += "+"; }, Fires::WhileHeld);
        ButtonIf(true, RectAt(860, 265, 110, 45), kRowButton, "1", [this] { m_done += "on"; });
        ButtonIf(false, RectAt(980, 265, 110, 45), kRowButton, "2", [this] { m_done += "off"; });
        m_rewards.Draw(RectAt(970, 180, 56, 56), {.gap = 20, .cell = {.nameScale = 0.7f}});

        DrawHalo(RectAt(860, 60, 200, 200), m_halo.Get());
        // The enumerator's value serves as the line number, so the alignments stand 40 apart and
        // can be compared for the same rectangle.
        for (const auto align : {Align::Left, Align::Centre, Align::Right})
            DrawDigits("12:05", RectAt(600, 100 + 40 * static_cast<float>(align), 22, 28), {.align = align});
        DrawStars(RectAt(60, 180, 32, 32), 36, StarTier(23).count, 10, StarTier(23).icon);
        DrawBar(RectAt(60, 140, 400, 20), Ratio(2, 3), 25, 81);
        DrawRun({{"买下 "}, {.icon = 29, .scale = 0.8f}, {.text = " 200", .colour = kGoldText}},
                RectOf(BAND));
    }

    // Places the camera first, because the frustum is computed from its view matrix; the scene's
    // AI and the drawing then use that same camera and frustum. With the eye at x = 8 and a width
    // of 4 the view reaches from 6 to 10, which puts the monster in its middle.
    void drawScene(const RECTF& rect)
    {
        const StageCamera look = {.width = 4, .eye = {8, 0, -10}, .target = {8, 0, 0}};
        // Stays in force until the method returns, so both the AI and the drawing run under it.
        const InPageScene inPage(&m_scene);
        m_camera.SetPosition(&look.eye);
        m_camera.SetLookAt(&look.target);
        ga::math::Frustum frustum;
        kmMat4 projection;
        ga::math::MathMatrixOrthoLH(&projection, look.width, look.width, 1, 256);
        frustum.CalculateFrustumLH(m_camera.GetViewMatrix(), &projection, &look.eye, 0.1f, 100, 1.57f);
        m_scene.AI(&m_camera, &frustum);
        ModelStage(rect, look).Draw(m_scene, m_camera, frustum);
    }

    TabRow m_tabs{*this};
    TurningRole m_role{*this};
    // Each of these arrays has ten entries because Refill gives the lists ten cells and cell.index
    // goes into them unchecked. The two numbers change together.
    std::array<Equip, 10> m_items;
    std::array<EquipCell, 10> m_cells;
    std::array<ga::model::tagAnimInfo, 10> m_poses;
    RedDot m_dot;
    SelectionFlash m_flash;
    ga::graphics::TextureRef m_halo;
    CScene m_scene;
    CMainCamera m_camera{54.43f, 1.5f, 1, 300};
};

// Places of all kinds: a plain one, a covered one, a hidden one and a disabled one.
struct PlacesPage : Page {
    // Controls 2 and 5 share a rectangle, with the image as the later of the two. Controls 3 and 4
    // are visible and enabled here; Build hides the one and disables the other.
    static constexpr const char* kLayout = R"(<Dialog rect="0,0,1136,640"><Control>
<Static id="1" style="HWS_VISIBLE" rect="100,300,80,80"/><Button id="2" style="HWS_VISIBLE" rect="200,300,80,80"/>
<Button id="3" style="HWS_VISIBLE" rect="300,300,80,80"/><Button id="4" style="HWS_VISIBLE" rect="400,300,80,80"/>
<Image id="5" style="HWS_VISIBLE" rect="200,300,80,80"/></Control></Dialog>)";

    void Build() override
    {
        for (unsigned id = 1; id <= 4; ++id)
            OnTap(id, [this, id] { m_done += std::to_string(id); });
        Show(3, false);
        Enable(4, false);
    }
    // Declares two places that are no controls, with a gap of 20 between them. With Fires::OnLift
    // the place under the finger when it lifts answers, even if the touch began on the other. The
    // handler may keep the name, as it points to a literal.
    void DrawOver() override
    {
        for (const char* name : {"a", "b"})
            Touchable(
                RectAt(*name == 'a' ? 500 : 600, 300, 80, 80), [this, name] { m_done += name; },
                Fires::OnLift);
    }

    std::string m_done;
};

// Starts the application with its screens, strings and tables, adds a ShopPage and drives it by
// tracks of touches through host::Runner, frame by frame. The manager owns the pages; the fixture
// and the tests just borrow them.
class KitTest : public GlTest {
protected:
    KitTest() : GlTest(1136, 640) {}

    void SetUp() override
    {
        GlTest::SetUp();
        // What a test writes goes into the temporary folder, under morel/, while the samples serve
        // as packaged resources. Tables and layouts have to be written before LoadDataTables and
        // Create look for them.
        platform::files::setWritablePath(m_folder.path());
        platform::files::setPackagedResources(sourcePath("sample/"));
        platform::install(std::make_unique<CGameApplication>());
        ASSERT_TRUE(platform::surfaceCreated(surface_->width(), surface_->height()));
        ga::language::Init(false);
        for (const char* text : {"1,灯铺", "2,物品", "3,宝石", "4,买下", "5,2@3"})
            ga::language::ParseLineString(text);
        ASSERT_TRUE(Manager::GetInstance()->Create("EngineConfig/engine_config.xml"));
        ga::model::Manager::GetInstance()->Create();
        // Right 13 is shown from VIP level 1 on and granted from 3 on, which the test of the
        // offers relies on.
        m_folder.write("morel/data/vipfunction.csv", "rights\nID,show_vip_lev,vip_level\n13,1,3\n");
        LoadDataTables();
        CGoods::initnamedbtable();
        initAllGoodsSimpInfo();
        game().SetGameState(E_MAINLOOP);
        m_screens = std::make_unique<CInterface>();
        // The loop needs no body: init does a part of its work per call and answers false until it
        // is done.
        for (ga::ui::Dialog* made; !m_screens->init(made);) {
        }
        m_folder.write("morel/" + ga::ui::LayoutPath("shop.xml"), kLayout);
        // The manager takes ownership of the page, so m_page must not be deleted here.
        m_page = static_cast<ShopPage*>(Manager::GetInstance()->AddDialog(std::make_unique<ShopPage>()));
        ASSERT_TRUE(m_page->Create("shop.xml"));
    }
    ~KitTest() override
    {
        // The screens have to go while the platform they were made on is still running.
        m_screens.reset();
        platform::end();
    }
    static GameManager& game() { return *GameManager::GetInstance(); }

    // Starts a test from a known state: an empty log, fresh wares and a list at offset 0. The wait
    // runs some frames, since rows and buttons can be touched once the page has been drawn.
    void open(size_t rows)
    {
        m_page->m_done.clear();
        m_page->Stock(rows);
        m_page->m_list.Reset();
        m_page->Open();
        play("wait 50");
    }
    // Each call writes the layout and makes another page of it. The file has to be there before
    // Create reads it.
    CasePage& openCase()
    {
        m_folder.write("morel/" + ga::ui::LayoutPath("case.xml"), CasePage::kLayout);
        auto* page = static_cast<CasePage*>(Manager::GetInstance()->AddDialog(std::make_unique<CasePage>()));
        EXPECT_TRUE(page->Create("case.xml"));
        page->Open();
        play("wait 50");
        return *page;
    }
    // Replaces the main player, so a reference from an earlier call is dead after the next one.
    static CPlayer& addPlayer() { return *(game().m_pMainPlayer = std::make_unique<CPlayer>()); }
    // Commands of a track, with ";" between them.
    void play(std::string commands)
    {
        // A track has one command per line. The wait of 70 at its end gives the last command
        // frames in which to take effect before the test looks at the result, and it adds to any
        // wait that the caller asks for.
        std::ranges::replace(commands, ';', '\n');
        std::string error;
        auto track = host::Track::parse(commands + "\nwait 70\n", error);
        ASSERT_TRUE(track) << error;
        while (!track->isFinished())
            m_runner.frame(&*track);
        EXPECT_EQ(track->error(), "");
    }

    TempFolder m_folder;
    std::unique_ptr<CInterface> m_screens;
    host::DesktopKeyboard m_keyboard;
    host::Runner m_runner{*surface_, m_keyboard, true};
    ShopPage* m_page = nullptr;
};

TEST_F(KitTest, Gestures)
{
    using Between = void (*)(ShopPage&);
    // Hiding and reopening the page has to end the touch, so that the later move and lift find no
    // press to finish.
    const Between hide = [](ShopPage& page) { page.ShowWindow(false), page.Open(); };
    // Sells out rows 0 and 1. The press on row 1 is then dropped, while the one on row 2, whose
    // ware has not changed, still buys.
    const Between sellTwo = [](ShopPage& page) { page.Stock(20, 2); };
    const Between shrink = [](ShopPage& page) { page.Stock(1); };
    // At offset 0 the middles of rows 0, 1 and 2 are at 460, 380 and 300, and the window ends at
    // 140, within row 4. A finger that goes up raises the offset. A move of 30 still counts as a
    // tap, though the list follows it; one of 40 makes a drag. A last move of half a unit leaves
    // hardly any speed, so the list stays at 40.5 or 160.5 and is not flung.
    const struct {
        const char* name;
        const char* first;
        const char* done;
        // The end of the list is at (20 - 4) * 80 = 1280, as the window counts for its four whole
        // rows: the last row comes to rest 40 above the lower edge. The fling goes 40 with the
        // finger and then 20 * 4.944, about 98.9, by itself.
        float offset = 0;
        // Runs while the finger is down, after the commands in first and before those in then.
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
        {"refill under the finger", "down 570 380", "", 0, sellTwo, "up"},
        {"refill beside the finger", "down 570 300", "buy2 ", 0, sellTwo, "up"},
        {"list that shrinks under a drag", "down 300 200;move 300 400", "", 0, shrink, "move 300 450;up"},
    };
    for (const auto& gesture : gestures) {
        SCOPED_TRACE(gesture.name);
        open(gesture.rows);
        // Chooses finger 1 anew, so that no gesture depends on the finger chosen by the one before
        // it. The 200 ms are the pause in which between is called.
        std::string commands = std::string("finger 1;") + gesture.first +
                               (gesture.between ? ";wait 200;" : ";") + gesture.then + ";wait 70";
        std::ranges::replace(commands, ';', '\n');
        std::string error;
        auto track = host::Track::parse(commands, error);
        ASSERT_TRUE(track) << error;
        for (int frame = 0; !track->isFinished(); ++frame) {
            // The frames are stepped here and not by play, because between has to run between two
            // of them with the finger still down. Frame 5 lies in the pause as long as first has
            // few commands.
            if (gesture.between && frame == 5)  // in the pause
                gesture.between(*m_page);
            m_runner.frame(&*track);
        }
        EXPECT_EQ(m_page->m_done, gesture.done);
        EXPECT_NEAR(m_page->m_list.GetOffset(), gesture.offset, 1);
    }
}

TEST_F(KitTest, ATapMayRefillItsOwnList)
{
    m_page->m_sellsOut = true;
    open(20);
    play("tap 300 380");
    EXPECT_EQ(m_page->m_done, "row1 ");
    // Shows that the handler did refill the list, and that the entry in the log was written after
    // that.
    EXPECT_TRUE(m_page->m_list.empty());
}

TEST_F(KitTest, PicturesGoWithTheirPageHoweverItIsHidden)
{
    // The second picture names a file that does not exist, and its Get has to answer 0.
    PagePicture ring(*m_page, "interfacetexture/quan_3.png"), missing(*m_page, "no_such.png");
    std::vector<PagePicture> rows;
    for (int i = 0; i < 3; ++i)
        rows.emplace_back(*m_page, "interfacetexture/quan_7.png");
    // Erasing the first moves the other two forward, so this checks that a picture still belongs
    // to its page after it has been moved.
    rows.erase(rows.begin());
    open(1);
    const unsigned texture = ring.Get();
    EXPECT_TRUE(ga::graphics::GetTexture(texture));
    EXPECT_NE(rows[1].Get(), 0u);
    EXPECT_EQ(missing.Get(), 0u);
    // Hides the page without a call on the page itself, and the texture has to go all the same.
    // The next Get loads the picture again, even though the page is still hidden.
    Manager::GetInstance()->HideAll();
    EXPECT_FALSE(ga::graphics::GetTexture(texture));
    EXPECT_NE(ring.Get(), 0u);
    ring.Set("");
    EXPECT_EQ(ring.Get(), 0u);
}

TEST_F(KitTest, ListsOfOtherShapesAndAButtonThatRepeats)
{
    CasePage& page = openCase();
    page.m_showsModels = false;
    // A last move of 1 across the list's axis ends a drag without speed, so the offset stays at
    // exactly 200. The tap at x = 100 then falls on 100 - 60 + 200 = 240, which is cell 2.
    const struct {
        const char* name;
        // The repeating button gives one + for a short tap and four for 300 ms. Once the finger
        // has slid off after 100 ms, another second of holding adds nothing to the first.
        const char* commands;
        // The cells write their numbers without a blank, so 25 is cell 2 and then cell 5, the
        // second in the grid's second row. The grid's last row has cells 8 and 9, and the tap on
        // its third column adds nothing to the 9.
        const char* done;
        std::array<float, 3> offsets = {};  // sideways, grid, upward
    } gestures[] = {
        {"sideways", "down 400 500;move 200 500;move 200 501;up;wait 50;tap 100 500", "2", {200, 0, 0}},
        {"sideways to the end", "down 450 500;move 70 500;up;wait 4000;tap 400 500", "9", {600, 0, 0}},
        {"across a sideways list", "down 100 470;move 100 550;up", ""},
        {"grid", "tap 300 400;wait 50;tap 200 300", "25"},
        {"gaps of a grid", "tap 155 400;wait 50;tap 100 345", ""},
        {"its last row, half full",
         "down 100 250;move 100 430;up;wait 50;tap 200 300;wait 50;tap 300 300",
         "9",
         {0, 100, 0}},
        {"upward",
         "tap 600 500;wait 50;down 600 500;move 600 300;move 601 300;up;wait 50;tap 600 500",
         "12",
         {0, 0, 200}},
        {"tap on a button that repeats", "tap 780 285", "+"},
        {"held on", "down 780 285;wait 300;up;wait 500", "++++"},
        {"held, and slid off", "down 780 285;wait 100;move 780 200;wait 1000;up", "+"},
        {"buttons that may and may not be pressed", "tap 910 285;wait 50;tap 1030 285", "on"},
    };
    for (const auto& gesture : gestures) {
        SCOPED_TRACE(gesture.name);
        page.m_done.clear();
        // The page stays open from one gesture to the next, so its lists have to go back to 0
        // before each.
        for (KineticList* list : {&page.m_sideways, &page.m_grid, &page.m_upward})
            list->Reset();
        play(std::string("wait 50;") + gesture.commands);
        EXPECT_EQ(page.m_done, gesture.done);
        EXPECT_THAT(gesture.offsets,
                    testing::ElementsAre(page.m_sideways.GetOffset(), page.m_grid.GetOffset(),
                                         page.m_upward.GetOffset()));
    }
}

TEST_F(KitTest, ATapOnAPlaceNeedsNoButton)
{
    m_folder.write("morel/" + ga::ui::LayoutPath("places.xml"), PlacesPage::kLayout);
    auto& page = static_cast<PlacesPage&>(*Manager::GetInstance()->AddDialog(std::make_unique<PlacesPage>()));
    ASSERT_TRUE(page.Create("places.xml"));
    page.Open();
    // Taps the four places in turn. Place 2 answers although the image lies over it, while the
    // hidden 3 and the disabled 4 stay silent.
    play("wait 50;tap 140 340;wait 50;tap 240 340;wait 50;tap 340 340;wait 50;tap 440 340");
    EXPECT_EQ(page.m_done, "12");
    // It lasts as long as the finger is there.
    play("down 105 305;move 175 375;up;wait 50;down 275 340;move 290 340;move 275 340;up");
    // The first touch crosses nearly the whole of place 1 and still counts. The second leaves
    // place 2 at x = 280, and coming back does not revive it.
    EXPECT_EQ(page.m_done, "121");
    // Or slides to the next one.
    play(
        "down 540 340;wait 50;move 590 340;wait 50;move 640 340;wait 50;up;wait 50;down 640 340;wait 50;"
        "move 240 340;wait 50;up");
    // The first touch begins on a, passes the gap at 590 and lifts on b, which answers. The second
    // goes from b to control 2, which does not take over a touch that began elsewhere.
    EXPECT_EQ(page.m_done, "121b");
    // From here on a touch is also lost by going too far from where it began, even within its
    // place: 31 units give nothing, 30 still count.
    page.KeepTapReach();
    play("down 105 340;move 136 340;up;wait 50;down 105 340;move 135 340;up");
    EXPECT_EQ(page.m_done, "121b1");
}

TEST_F(KitTest, ATextCanBeReadToItsLastLine)
{
    // Six lines of 64 would fill the window, but the first stands 20 below its edge.
    ScrollText& text = m_page->m_text;
    // The top of NAME, at 492, is 20 below that of PANEL, at 512, in a window 384 high. Six lines
    // need 20 + 6 * 64 = 404 and overrun it by 20, yet the end lies a whole line further, at 64.
    text.PlaceLines(PANEL, NAME);
    for (const float end : {0, 0, 0, 0, 0, 64, 128}) {
        text.AddLine("月色");
        EXPECT_EQ(text.GetMaxOffset(), end);
    }
}

TEST_F(KitTest, ADescriptionEndsWithoutACutLine)
{
    // Twelve lines of 29 fit, below a gap of 5.
    DescView& description = m_page->m_description;
    description.Place(AREA, kGoodsDesc);
    // The window is 360 high, and 5 + 12 * 29 = 353 fits. A thirteenth line overruns it by 22, but
    // the end is at 34, where the gap and one whole line have gone and the upper edge falls
    // between two lines.
    for (const auto& [lines, end] : {std::pair{12, 0}, {13, 5 + 29}, {14, 5 + 2 * 29}}) {
        description.Set(DescLines(lines));
        EXPECT_EQ(description.GetMaxOffset(), end);
    }
}

TEST_F(KitTest, ModelsKeepToTheirStagesAlsoInAList)
{
    addPlayer().SetRoleLevel(30);
    CasePage& page = openCase();
    // One and a half cells, so that the list cuts a cell at its left edge and another at its
    // right.
    page.m_sideways.SetOffset(150);
    platform::files::makeFolders(sourcePath("build/kit"));
    play("wait 500;shot " + sourcePath("build/kit/case.png"));
    // The second figure is cut at the list's upper edge, which is y = 540.
    const auto look = [this] {
        // Takes a point on each of two figures in the upward list, one on the monster and one just
        // above the list. Without models the first three have to change and the last has to stay,
        // so no figure is painted past the edge.
        return std::array{pixel(600, 320), pixel(600, 520), pixel(870, 410), pixel(600, 550)};
    };
    const auto with = look();
    page.m_showsModels = false;
    play("wait 50");
    using testing::Ne;
    EXPECT_THAT(look(), testing::ElementsAre(Ne(with[0]), Ne(with[1]), Ne(with[2]), with[3]));
}

TEST_F(KitTest, RewardsLandOneByOneAndAFingerTurnsTheFigure)
{
    addPlayer().SetModelID(11);
    CasePage& page = openCase();
    EXPECT_TRUE(page.m_rewards.HaveLanded());
    // Each play adds 70 ms to its wait, so the four checks below come roughly 1170, 1440, 2710 and
    // 3080 ms after the start: the goods land between the first two and get their names between
    // the last two.
    page.m_rewards.Start(ParseGoods("money:500@moonlight:2"), 500);
    play("wait 1100");
    EXPECT_FALSE(page.m_rewards.HaveLanded());
    play("wait 200");
    EXPECT_TRUE(page.m_rewards.HaveLanded());
    play("wait 1200");
    EXPECT_FALSE(page.m_rewards.AreNamed());
    play("wait 300");
    EXPECT_TRUE(page.m_rewards.AreNamed());

    platform::files::makeFolders(sourcePath("build/kit"));
    // Samples the figure's place every 10 units, 9 by 18 points, so that a turn shows without
    // comparing the whole picture.
    const auto look = [this] {
        std::vector<uint32_t> pixels;
        for (int y = 30; y < 210; y += 10)
            for (int x = 490; x < 580; x += 10)
                pixels.push_back(pixel(x, y));
        return pixels;
    };
    play("shot " + sourcePath("build/kit/landed.png"));
    const auto front = look();
    // The drag starts on the figure's place and ends to the right of it, and the figure has to
    // turn all the same.
    play("drag 530 60 610 100 100;shot " + sourcePath("build/kit/turned.png"));
    EXPECT_NE(look(), front);
}

TEST_F(KitTest, EquipmentShowsItsStarsByTiersOfTen)
{
    // A tier ends with its tenth star: 10 still fills the first tier, and 11 is one star of the
    // next. Past the last tier, at 61, the icon is the empty star.
    for (const auto& [stars, icon, count] :
         {std::tuple{10, 38u, 10}, {11, 39u, 1}, {31, 42u, 1}, {61, kEmptyStar, 1}}) {
        EXPECT_EQ(StarTier(stars).icon, icon) << stars;
        EXPECT_EQ(StarTier(stars).count, count) << stars;
    }
}

TEST_F(KitTest, HelpAndThePursesButtons)
{
    CPlayer& player = addPlayer();
    CasePage& page = openCase();
    // Presses a button and gives the layout of the page that came up, or nothing if the case page
    // is still on top. Closing the popup then closes the case page itself, which is why each call
    // opens it again.
    const auto opens = [&](int button) {
        page.Open();
        play("press case.xml " + std::to_string(button));
        ga::ui::Dialog* popup = Manager::GetInstance()->GetPopUpDialog();
        const std::string layout = popup == &page ? "" : popup->GetTemplateName();
        popup->Close();
        return layout;
    };
    using testing::EndsWith;
    EXPECT_THAT(opens(CasePage::HELP), EndsWith("bossdescpage.xml"));
    // The help text 2@3 is split at the @ and each part is looked up as a string id, which gives
    // two lines.
    EXPECT_THAT(GetPage<CBossDescPage>()->GetLines(),
                testing::ElementsAre(EndsWith("物品"), EndsWith("宝石")));

    // At level 1 the money button has to do nothing, as CasePage chose for its purse; at level 60
    // the same button leads to a page.
    player.SetRoleLevel(1);
    EXPECT_EQ(opens(24), "");
    player.SetRoleLevel(60);
    EXPECT_THAT(opens(24), EndsWith("notifyoutputpage.xml"));
    // With the points at the cap the button opens nothing, and one point below it is enough to
    // open the page.
    player.SaveVarInt("VIT_POINT", GetStaminaCap());
    EXPECT_EQ(opens(25), "");
    player.SaveVarInt("VIT_POINT", GetStaminaCap() - 1);
    EXPECT_THAT(opens(25), EndsWith("physicalbuying.xml"));
}

TEST_F(KitTest, Offers)
{
    using ga::language::formatText;
    CPlayer& player = addPlayer();
    // Gives the text of the message box, or nothing if the box is not in sight, and closes it, so
    // that the next case cannot read a question left over from this one.
    const auto question = [] {
        CMsgBoxPage& box = *GetPage<CMsgBoxPage>();
        const std::string text = box.IsVisible() ? box.GetControl(3000)->GetWindowText() : "";
        box.Close();
        return text;
    };
    // The new player has no money, so the payment fails in each case and the question alone
    // differs. It comes at level 21 but not at 20, and not once PAY_BLESS_COUT stands at 999.
    const struct {
        int level, blessed;
        bool isOffered;
    } blessings[] = {{20, -1, false}, {21, -1, true}, {21, 999, false}};
    for (const auto& [level, blessed, isOffered] : blessings) {
        player.SetRoleLevel(level);
        player.SaveVarInt("FREE_BLESS_COUNT", 999);
        player.SaveVarInt("PAY_BLESS_COUT", blessed);
        EXPECT_FALSE(MayPayMoney(1));
        EXPECT_EQ(question(), isOffered ? formatText(180474) : "") << level;
    }
    // Follows the row 13,1,3 that SetUp wrote: level 0 is refused without a word, level 1 is
    // refused with a question that names level 3, and level 3 is allowed.
    for (const int vip : {0, 1, 3}) {
        player.GetPlayerProperty()->m_nVipLevel = vip;
        EXPECT_EQ(VipAllows(13), vip == 3);
        EXPECT_EQ(question(), vip == 1 ? formatText(180497, 3) : "") << vip;
    }
    // The press accepts the offer. With 19 gold that leads to another question and with 20 it does
    // not, so 20 is enough.
    for (const int gold : {19, 20}) {
        player.SetGold(gold, false);
        OfferStamina();
        play("wait 50;press msgboxpage.xml 1002");
        EXPECT_EQ(question(), gold == 19 ? formatText(180371) : "") << gold;
    }
    bool hasLeft = false;
    // The call itself does no more than ask; the handler runs when the button is pressed. It holds
    // hasLeft by reference, which works because the press comes while this test is still running.
    AskToLeaveTeam([&] { hasLeft = true; });
    EXPECT_FALSE(hasLeft);
    play("wait 50;press msgboxpage.xml 1002");
    EXPECT_TRUE(hasLeft);
}

TEST_F(KitTest, PagesTurnBySwipesAndSnapBackAtTheEnds)
{
    open(0);
    // The leaves are 380 wide. A swipe to the right on the first leaf stays there, one of 100 to
    // the left snaps back and one of 250 turns the page. A move of just 60 turns it too when the
    // finger lifts at once, so speed counts as well as distance. On the last leaf nothing follows.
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
    game().m_pMainPlayer = std::make_unique<CPlayer>();
    game().m_pMainPlayer->SetModelID(11);
    game().m_pMainPlayer->SetGold(880, false);
    game().m_pMainPlayer->SetMoney(1234567, false);
    open(20);
    platform::files::makeFolders(sourcePath("build/kit"));
    play("down 300 200;move 300 235;move 300 235.5;up;shot " + sourcePath("build/kit/page.png"));
    // The first tap opens the question. The second would fall on row 0, which the drag has moved
    // up to between 455.5 and 535.5, but the box is in front of it: the log gets yes0 and no row0.
    play("tap 890 315;wait 100;tap 570 460;shot " + sourcePath("build/kit/question.png"));
    EXPECT_TRUE(IsPageOpen<CMsgBoxPage>());
    play("press msgboxpage.xml 1002");
    EXPECT_EQ(m_page->m_done, "yes0 ");
    EXPECT_EQ(Manager::GetInstance()->GetPopUpDialog(), m_page);

    // The player has exactly 880, which is enough and raises no question.
    EXPECT_TRUE(MayPayGold(880));
    EXPECT_FALSE(IsPageOpen<CMsgBoxPage>());
    // Cut to 32 bits this price would be 0 and could be paid, so the refusal shows that the whole
    // number is compared.
    EXPECT_FALSE(MayPayGold(int64_t{1} << 32));
    // Puts away the question that the refusal brought up, then presses the shop's own close
    // button.
    play("press msgboxpage.xml 1003;press shop.xml 1");
    EXPECT_FALSE(m_page->IsVisible());
}

TEST_F(KitTest, TooltipAndSourcesLeadBackToThePage)
{
    addPlayer();
    open(20);
    const auto popup = [] { return Manager::GetInstance()->GetPopUpDialog(); };
    // The tap on the icon in row 1 brings up the tip. A tap at 570, 460, where row 0 has its
    // button, leaves the tip open, and one at the icon's place closes it.
    play("tap 140 380;until seekgoodslockpage.xml 1;wait 50;tap 570 460");
    EXPECT_NE(popup(), m_page);
    play("tap 140 380");
    EXPECT_EQ(popup(), m_page);

    // Goes two pages deep, from the sources to the goods, and closes them in the opposite order,
    // so that the shop comes to the top again.
    play("press shop.xml 14;until notifyoutputpage.xml 1;wait 50;tap 568 456;until seekgoodslockpage.xml 1");
    play("press seekgoodslockpage.xml 5000;press notifyoutputpage.xml 2001");
    EXPECT_EQ(popup(), m_page);
    // No tap on the pages above may have reached the rows and buttons of the shop.
    EXPECT_EQ(m_page->m_done, "");
}

TEST_F(KitTest, MarkupBecomesColouredPieces)
{
    // Measured with the font in use, so that the limits below hold whatever the width of a
    // character is.
    const float wide = TextWidth("灯");
    // Writes the pieces as one string: a bar for a piece on a new line and a blank for one that
    // goes on, then the colour without its alpha, then the text. The default colour 0xFF000001
    // thus shows as 1.
    const auto pieces = [](const char* text, float limit) {
        std::string all;
        for (const auto& piece : StringChange(text, 0xFF000001, 0, 0, limit))
            all += ga::language::formatText("%s%x:%s", piece.m_newLine ? "|" : " ", piece.m_color & 0xFFFFFF,
                                            piece.m_text);
        return all;
    };
    EXPECT_EQ(pieces("<FONT color=#ff0000>a</FONT>b", 999), "|ff0000:a 1:b");
    EXPECT_EQ(pieces("a<FONT color=#00ff00>b", 999), "|1:a ff00:b");
    // A colour of four digits makes no tag, and the whole of it stays in the text.
    EXPECT_EQ(pieces("<FONT color=#ff00>a", 999), "|1:<FONT color=#ff00>a");
    // Two breaks in a row start one new line, not two, and six characters that are no hexadecimal
    // digits give colour 0.
    EXPECT_EQ(pieces("a<BR><BR>b<BR><FONT color=#zzzzzz>c", 999), "|1:a|1:b|0:c");
    EXPECT_EQ(pieces("灯灯灯", wide * 2.5f), "|1:灯灯|1:灯");
    // A character wider than the line is kept: it goes to a second line and leaves the first one
    // empty.
    EXPECT_EQ(pieces("灯", wide / 2), "|1:|1:灯");
    // The first two digits are the alpha, and 00 there comes out as FF. An empty text gives opaque
    // black.
    EXPECT_EQ(ChangeStringColor2Uint("00ff0000"), 0xFFFF0000);
    EXPECT_EQ(ChangeStringColor2Uint("ffffffff"), 0xFFFFFFFF);
    EXPECT_EQ(ChangeStringColor2Uint(""), 0xFF000000);
}

}  // namespace
