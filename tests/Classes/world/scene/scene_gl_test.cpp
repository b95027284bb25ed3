/*
 * Paints a small world with GL and judges the scene by the pixels read back, by collision queries
 * and by simulated taps. The fixture builds the world and enters its only scene; draw() advances
 * the world and paints one picture, and onScreen() turns world positions into the pixels that the
 * readers and the taps use. A pixel check sees the last picture painted, so a test changes the
 * world first, then calls draw(), then looks. Models, textures, the path editor and the selected
 * shape are global state, parts of which the destructor or the test itself resets.
 */
#include "Classes/data/data_tables.h"
#include "Classes/data/user_options.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_map.h"
#include "Classes/world/view/fight_effects.h"
#include "Classes/world/view/view.h"
#include "ga/graphics/texture.h"
#include "ga/input/input.h"
#include "ga/model/manager.h"
#include "platform/gl/state.h"
#include "tests/support/gl_surface.h"
#include "tests/support/source_path.h"
#include "tests/support/test_world.h"

namespace {

constexpr int kWidth = 960, kHeight = 640;
constexpr float kPixelsPerUnit = kHeight / 7.0f;
constexpr uint32_t kBlack = 0xFF000000;

// All of its scenery are figures of the sample world. The layers stand above the middle of the screen.
constexpr const char* kMap = R"(<map>
  <Layers>
    <Layer speed="1" z="5"><model modelID="11" xoffset="9" yoffset="0"/></Layer>
    <Layer speed="2" z="20"><model modelID="11" xoffset="3" yoffset="0"/><model modelID="11" xoffset="90"/></Layer>
    <Layer z="10"><model modelID="11" xoffset="7" yoffset="0"/></Layer>
  </Layers>
  <modelinstances>
    <modelinstance modelID="11" xpos="8" ypos="-3"/>
    <modelinstance modelID="11" xpos="8.1" ypos="-3" collision="1"/>
    <modelinstance modelID="11" xpos="8.2" ypos="-3" collision="1"/>
    <modelinstance modelID="11" xpos="30" ypos="-3" collision="1"/>
  </modelinstances>
</map>)";

struct SceneDrawingTest : GlTest {
    // The player's own figure would add drawn pixels to the rows and points that the tests
    // examine.
    SceneDrawingTest() : GlTest(kWidth, kHeight) { world.player().SetVisible(false); }
    // This body runs before the members and the GlTest base are destroyed, so the global models
    // and textures go while the base is still whole. Edit mode would otherwise stay on for the
    // next test.
    ~SceneDrawingTest() override
    {
        PathAStar::EnableEditMode(false);
        ga::model::Manager::GetInstance()->Destroy();
        ga::graphics::DeleteAllTextures();
    }

    void draw()
    {
        world.frame();
        platform::gl::setDefaultState();
        platform::gl::applyDrawState();  // GL clears only what may be written
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        auto& models = *ga::model::Manager::GetInstance();
        CMainCamera& camera = GetGameView().camera();
        models.Update(camera.GetBillboardZ(), camera.GetBillboardY(), 0);
        scene.Display(&camera, world.frustum());
        models.RenderPass0();
        models.RenderPass1();
        PathAStar::AI();
    }
    static POINTF onScreen(float x, float y) { return GetGameView().Coordinate3DTo2D({x, y, 0}); }
    uint32_t pixelAt(float x, float y)
    {
        const POINTF point = onScreen(x, y);
        // The alpha bits are forced on, so comparisons depend on the colour alone and an empty
        // spot equals kBlack.
        return pixel(static_cast<int>(point.x), static_cast<int>(point.y)) | kBlack;
    }
    // The middles of what is drawn along a height of the world, in pixels.
    std::vector<float> figuresAt(float y)
    {
        std::vector<float> middles;
        const auto row = platform::gl::readPixels(0, static_cast<int>(onScreen(0, y).y), kWidth, 1).pixels;
        // A run of drawn pixels starts at first and ends at the first black x; std::exchange hands
        // out the start and rearms the search. A run from 260 up to a black pixel at 288 gives
        // (260 + 288) / 2 = 274. A figure that touches the right border is not listed, because its
        // run never ends.
        for (int x = 0, first = -1; x < kWidth; ++x) {
            const bool isDrawn = row[4 * x] || row[4 * x + 1] || row[4 * x + 2];
            if (isDrawn && first < 0)
                first = x;
            else if (!isDrawn && first >= 0)
                middles.push_back(static_cast<float>(std::exchange(first, -1) + x) / 2);
        }
        return middles;
    }

    TestWorld world{
        {{"data/sceneconfig.xml", R"(<Scenes><Scene id="1" MapResource="map.xml" Maxx="40" Miny="-3.5">
                                                 <Easy><Stages/></Easy></Scene></Scenes>)"},
         {"map.xml", kMap},
         {"data/monster.csv", table("ID,LEVEL,HP,SCALE,MODELID,YROT,SHOWOUTLINE,OUTLINE_WIDTH\n"
                                    "1,1,1,1,11,90,1,0.05")},
         {"data/monsterbase.csv", table("LEVEL,HP\n1,100")},
         {"public_lua/publicfunction.lua", "function Greet(npc) npc:SetExtraValue(0, 1) end"}},
        sourcePath("sample/")};
    // Must be declared after world, because members are initialised in that order and this one
    // enters the scene through it.
    CScene& scene = world.enter();
};

TEST_F(SceneDrawingTest, LayersScrollAtTheirSpeeds)
{
    constexpr float kHead = 1.5f;
    // The map lists the layers as 5, 20, 10; the scene keeps them by falling z.
    EXPECT_THAT(scene.GetMap()->GetLayers(), testing::ElementsAre(testing::Field(&tagLayerInfo::z, 20),
                                                                  testing::Field(&tagLayerInfo::z, 10),
                                                                  testing::Field(&tagLayerInfo::z, 5)));
    draw();
    const std::vector<float> before = figuresAt(kHead);
    // Four models stand in the layers, but the one at offset 90 lies far outside the 10.5 visible
    // units.
    ASSERT_EQ(before.size(), 3u);
    EXPECT_NEAR(before[0], 3 * kPixelsPerUnit, 15);

    // 5.25 is half the visible width, so a player 2 units beyond it scrolls the view by 2 units.
    // The layer of speed 2 moves only 2 / 2 = 1 unit, while speed 1 and a layer without a speed
    // both move the full 2.
    world.player().SetPosX(5.25f + 2);
    draw();
    const std::vector<float> after = figuresAt(kHead);
    ASSERT_EQ(after.size(), 3u);
    EXPECT_NEAR(before[0] - after[0], kPixelsPerUnit, 3);
    EXPECT_NEAR(before[1] - after[1], 2 * kPixelsPerUnit, 3);
    EXPECT_NEAR(before[2] - after[2], 2 * kPixelsPerUnit, 3);

    // The darkness lasts far longer than the test, so it is still on when the picture is painted;
    // it is switched off before the row is read, which leaves that picture as it is.
    BlackEffect(true, 60'000);
    draw();
    BlackEffect(false);
    EXPECT_THAT(figuresAt(kHead), testing::IsEmpty());
}

TEST_F(SceneDrawingTest, ModelsBlockWithTheirRectanglesSeenOrNot)
{
    draw();
    CMap& map = *scene.GetMap();
    // The fourth instance, at x = 30, is outside the view, yet the checks below still collide with
    // it.
    EXPECT_EQ(map.GetCurVisibleModelInstance(), 3);
    EXPECT_NE(pixelAt(8.1f, -2), kBlack);

    const auto& instances = map.GetModelInstances();
    CModelInstance* hit = nullptr;
    EXPECT_TRUE(map.CheckCollision({8, 8.2f, -2.5f, -2}, hit));
    // The first instance covers the same ground but has no collision attribute, so the second one
    // is reported.
    EXPECT_EQ(hit, &instances[1]);
    const float edge = instances[3].m_rect.right;
    // Touching edges count as a collision. A gap of 0.01 does not, and a miss also clears the
    // pointer left by the hit before it.
    EXPECT_TRUE(map.CheckCollision({edge, edge + 1, -2.5f, -2}, hit));
    EXPECT_FALSE(map.CheckCollision({edge + 0.01f, edge + 1, -2.5f, -2}, hit));
    EXPECT_EQ(hit, nullptr);
}

TEST_F(SceneDrawingTest, AnNpcIsOutlinedForWhoComesNearAndAnswersATap)
{
    // Each call paints a new picture and counts the pixels of exactly the outline's colour, so a
    // change of the world shows up only through another call.
    const auto outlinePixels = [&] {
        draw();
        const auto rgba = pixels().pixels;
        int count = 0;
        for (size_t i = 0; i < rgba.size(); i += 4)
            count += rgba[i] == 0 && rgba[i + 1] == 0xAA && rgba[i + 2] == 0;
        return count;
    };
    CMonster& npc = world.addMonster(1, 4, -2.5f);
    npc.SetTouchFunction("Greet");
    EXPECT_EQ(outlinePixels(), 0);
    EXPECT_NE(pixelAt(4, -1.5f), kBlack);
    world.player().SetPosX(3);
    EXPECT_GT(outlinePixels(), 200);

    const POINTF body = onScreen(4, -1.5f), beside = onScreen(7, -1.5f);
    EXPECT_TRUE(scene.PtInMonster(body.x, body.y));
    EXPECT_FALSE(scene.PtInMonster(beside.x, beside.y));
    scene.OnClickScene(beside.x, beside.y);
    // During a talk a tap on the NPC is ignored. The value still being 0 covers this tap and the
    // one beside the NPC; Greet sets it to 1 once the talk has ended.
    setTalkState(ET_TALK_NPC);
    scene.OnClickScene(body.x, body.y);
    EXPECT_EQ(npc.GetExtraValue(0), 0);
    setTalkState(ET_TALK_NONE);
    scene.OnClickScene(body.x, body.y);
    EXPECT_EQ(npc.GetExtraValue(0), 1);
    EXPECT_EQ(g_curSelectShapeID, npc.GetID());
}

TEST_F(SceneDrawingTest, OnlyPlayersThatATownShowsCanBeTapped)
{
    auto made = std::make_unique<CPlayer>();
    made->SetModelID(11);
    made->SetPosXY(5, -2.5f);
    // The scene takes ownership, so the reference is valid only as long as the scene keeps the
    // player.
    const CPlayer& other = *scene.AddObject(std::move(made));
    draw();
    const auto isPicked = [&](int shown) {
        platform::settings::setInt(options::kShownPlayers, shown);
        // The selection is global and keeps the last pick, so without this reset an earlier
        // success would pass for a new one.
        g_curSelectShapeID = 0;
        scene.OnClickScene(onScreen(5, -1.5f).x, onScreen(5, -1.5f).y);
        return g_curSelectShapeID == other.GetID();
    };
    EXPECT_FALSE(isPicked(1));
    EXPECT_TRUE(isPicked(10));
    // The limit of 10 that allowed the pick just before no longer helps once the game state is a
    // fight.
    SetGameState(E_FIGHTLOOP);
    EXPECT_FALSE(isPicked(10));
}

TEST_F(SceneDrawingTest, AMonsterWearsItsOrnaments)
{
    // Another figure on its chest or back stands out above its head.
    const auto isTall = [&] {
        draw();
        return pixelAt(5.5f, -0.6f) != kBlack;
    };
    world.write("data/newwinglevel.csv", table("ID,MODELID,ACTION\n30002,11,s000"));
    // The tables were read when the world was built, so the new one counts only after loading
    // again.
    LoadDataTables();
    CMonster& monster = world.addMonster(1, 5.5f, -2.8f);
    EXPECT_FALSE(isTall());
    monster.OpenBackEffect(11);
    EXPECT_TRUE(isTall());
    monster.CloseBackEffect();
    // The only row has the ID 30002, made of wing 3 and level 2 as 3 * 10000 + 2. The wing alone
    // finds no figure; wing and level together do.
    monster.MonsterSetWingID(3);
    EXPECT_FALSE(isTall());
    monster.SetWingIdAndLevel(3, 2);
    EXPECT_TRUE(isTall());
}

TEST_F(SceneDrawingTest, TheEditorPaintsTheGroundAndShowsAPathAroundIt)
{
    using namespace PathAStar;
    const auto press = [](std::initializer_list<int> keys) { std::ranges::for_each(keys, OnKeyDown); };
    const auto drag = [](Cell cell) {
        const POINTF point = onScreen(cell.GetCenter().x, cell.GetCenter().y);
        OnMouseMove(static_cast<int>(point.x), static_cast<int>(point.y));
    };
    // Outside edit mode the same keys and the same drag leave the ground untouched.
    press({'N', '9'});
    drag({32, 16});
    EXPECT_TRUE(IsCellWalkable({32, 16}));

    EnableEditMode(true);
    press({'N', '9', 189, 187});
    drag({32, 16});
    // The brush covers two by two cells, reaching from the dragged cell towards the lower indexes;
    // the neighbours checked next stay free.
    for (const Cell cell : {Cell{32, 16}, {31, 16}, {32, 15}, {31, 15}})
        EXPECT_FALSE(IsCellWalkable(cell));
    EXPECT_TRUE(IsCellWalkable({33, 16}) && IsCellWalkable({32, 17}) && IsCellWalkable({30, 15}));
    press({189, '8'});
    drag({40, 8});
    // This ground can be walked on, but a path pays a weight of 9 for it.
    EXPECT_TRUE(IsCellWalkable({40, 8}));
    EXPECT_EQ(GetCellWeight({40, 8}), 9);

    press({'0', 'N'});
    auto& input = ga::input::Manager::GetInstance();
    ga::input::tagTouchesEvent tap{ga::input::TET_TOUCHES_BEGIN, 1, {}};
    // The tap lies beyond the painted block, which spans x = 3.875 to 4.125, as seen from the
    // player near x = 2.
    tap.touches[0].current = onScreen(6.06f, -1.94f);
    input.PushTouchesEvent(tap);
    input.Update();
    draw();
    input.Update();
    EXPECT_EQ(pixelAt(2.06f, -1.94f), 0xFF00FF00);
    EXPECT_EQ(pixelAt(6.06f, -1.94f), 0xFF0000FF);
    EXPECT_EQ(pixelAt(3.94f, -2.06f), 0xFF880000);
    for (int frame = 0; frame < 60; ++frame) {
        world.player().AutoMoveAI();
        world.frame();
    }
    // Cells are 0.125 wide, so the tapped cell has index 48 and its centre is 48.5 * 0.125 =
    // 6.0625.
    EXPECT_NEAR(world.player().GetPosX(), 6.0625f, 0.01f);
}

}  // namespace
