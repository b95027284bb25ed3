// Shapes of the sample world on a surface, with all that is drawn over them.
#include "Classes/net/records/combat.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/spirit/spirit.h"
#include "Classes/world/view/view.h"
#include "ga/graphics/graphics.h"
#include "ga/graphics/quad_merge.h"
#include "ga/input/input.h"
#include "ga/model/manager.h"
#include "ga/ui/manager.h"
#include "platform/gl/state.h"
#include "tests/support/gl_surface.h"
#include "tests/support/model_stage.h"
#include "tests/support/source_path.h"
#include "tests/support/test_world.h"

namespace {

struct OverlayGlTest : GlTest {
    // The base class GlTest is constructed first, then world and what refers to it, so the body
    // can use them. The frame at the end lets the tests start from a scene that has been drawn
    // once.
    OverlayGlTest() : GlTest(960, 640)
    {
        EXPECT_TRUE(ga::ui::Manager::GetInstance()->Create("EngineConfig/engine_config.xml"));
        SetGameState(E_FIGHTLOOP);
        hero.SetModelID(kTraveller);
        hero.SetName("Hero");
        wolf.SetModelID(kTraveller);
        frame();
    }
    // The body of a destructor runs before members and bases are destroyed, so the interface goes
    // while the world and the GL base still exist.
    ~OverlayGlTest() override { ga::ui::Manager::GetInstance()->Destroy(); }

    void frame(int milliseconds = 20)
    {
        ga::model::Manager& models = *ga::model::Manager::GetInstance();
        CMainCamera& camera = GetGameView().camera();
        platform::gl::applyDrawState();  // GL clears only what may be written
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        world.frame(milliseconds);
        models.Update(camera.GetBillboardZ(), camera.GetBillboardY(), 0);
        scene.Display(&camera, world.frustum());
        models.RenderPass0();
        models.RenderPass1();
        const Render2D flat;
        const ga::graphics::MergeQuads merge;
        scene.Display2DContent();
        scene.DisplayBloodText();
        scene.DisplayShapeTip();
    }

    // How many pixels have exactly this colour.
    int count(uint32_t colour)
    {
        // Four bytes make a pixel and the fourth is ignored, as is the top byte of colour:
        // 0xFF10E600 is looked for as 0x10E600. The match is exact, so blended edges of letters
        // aren't counted.
        const platform::gl::Image image = pixels();
        int found = 0;
        for (size_t at = 0; at < image.pixels.size(); at += 4)
            found += (image.pixels[at] << 16 | image.pixels[at + 1] << 8 | image.pixels[at + 2]) ==
                     int(colour & 0xFFFFFF);
        return found;
    }

    TestWorld world{{{"data/goods.csv", table("name,nameid,dropbox,pinzhi\nblade,501,80,2")},
                     {"data/sprite.csv", table("ID,TYPE,MODEL,EFFECT\n1,1,11,80")},
                     {TestWorld::kTexts, "72,Lv.%d \n501,Blade\n502,Take it\n"}},
                    sourcePath("sample/")};
    CScene& scene = world.enter(TestWorld::kSharedFight);
    CPlayer& hero = world.player();
    CMonster& wolf = world.addMonster(1, 7, -2);
};

TEST_F(OverlayGlTest, NamesWhatIsInTheScene)
{
    constexpr uint32_t kOwnName = 0xFF10E600, kPurple = 0xFFA020F0, kWords = 0xFF0000C8, kCount = 0xFFF3CEDF;
    scene.CreateGoods(4.5f, -3, "blade", 1);
    wolf.TalkEx("Who goes there, so late at night?", 100, kWords);
    CEffect& pile = *scene.AddEffect();
    pile.SetEffectType(kEffectStands);
    pile.SetModelID(kSword);
    pile.SetPosXY(9, -3);
    pile.SetDisplayNumber(3);
    // The speech was given 100: this frame uses 99, and the one after the change of state brings
    // it to 100.
    frame(99);
    for (const uint32_t colour : {kOwnName, kPurple, kWords, kCount})
        EXPECT_GT(count(colour), 5) << std::hex << colour;

    SetGameState(E_GAMESERVERLIST);
    frame(1);
    EXPECT_EQ(count(kOwnName), 0);
    EXPECT_EQ(count(kWords), 0);
}

TEST_F(OverlayGlTest, ShowsTenNumbersOneAfterTheOther)
{
    for (uint32_t hit = 1; hit <= 11; ++hit)
        wolf.AddBloodText(hit, BLOOD_ATTACK);
    const auto& numbers = wolf.GetOverlay().numbers.slots();
    // There are ten places, and the eleventh number is dropped rather than pushing out an older
    // one.
    EXPECT_EQ(numbers.back().value, 10u);
    EXPECT_EQ(numbers[1].start, numbers[0].start + 200);

    const POINTF start = numbers[0].point;
    // With 200 between the starts, 20 ms are enough for the first number and not for the second.
    frame();
    EXPECT_EQ(numbers[0].scale, 4);
    EXPECT_FALSE(numbers[1].hasStarted);
    // Counts the age of the first number: it was 0 after the frame above, and 37 more frames of 20
    // ms bring it to 740.
    for (int age = 20; age <= 740; age += 20)
        frame();
    // Ten frames since it began to fly off.
    EXPECT_FLOAT_EQ(numbers[0].point.x, start.x + 30);
    // Ten frames at 3 in x and 5 in y give 30 and 50; by now alpha is at half of 255.
    EXPECT_FLOAT_EQ(numbers[0].point.y, start.y + 50);
    EXPECT_NEAR(numbers[0].alpha, 127.5f, 0.01f);
    EXPECT_NEAR(numbers[0].scale, 1.8f - 0.3f * 400 / 480 + 0.5f, 0.001f);
    // 740 + 460 = 1200, the last age at which it is kept; one millisecond more frees the place.
    // The second number began 200 later and still has its own.
    frame(460);
    EXPECT_TRUE(numbers[0].isUsed);
    frame(1);
    EXPECT_FALSE(numbers[0].isUsed);
    EXPECT_TRUE(numbers[1].isUsed);
}

TEST_F(OverlayGlTest, TellsOthersOfHealingOnly)
{
    wolf.SendMsgAddBloodText(9, BLOOD_ADDMP);
    wolf.SendMsgAddBloodText(70, BLOOD_ADDHP);
    const auto sent = world.sentAround<Cmd::tagMonsterLostHP>();
    // The gain in MP stays at home; the record that went out is the one for HP.
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(+sent[0].sourceId, wolf.GetID());
    EXPECT_EQ(+sent[0].amount, 70u);
}

TEST_F(OverlayGlTest, HidesItsButtonOnceThatIsPressed)
{
    wolf.ShowFreeUseBtn(true);
    frame();
    const RECTF button = wolf.GetOverlay().button.rect;
    ga::input::Manager& input = ga::input::Manager::GetInstance();
    // 7 beside the edge misses, and the check at the start of the second round proves that the
    // button is still there. 0 lies on the edge and counts as a press.
    for (const float aside : {7.0f, 0.0f}) {
        EXPECT_TRUE(wolf.checkFreeBtnShow());
        ga::input::tagTouchesEvent& touch =
            *input.GetCurTouchesEvent() = {ga::input::TET_TOUCHES_BEGIN, 1, {}};
        touch.touches[0].current = {button.right + aside, button.top};
        frame();
    }
    *input.GetCurTouchesEvent() = {};
    EXPECT_FALSE(wolf.checkFreeBtnShow());
}

TEST_F(OverlayGlTest, DrawsASpiritIntoAWindowInColourOrInBlack)
{
    const std::unique_ptr<CSpirit> spirit = CSpirit::CreateSpirit(1);
    for (const bool black : {false, true}) {
        ga::graphics::ClearColor(1, 1, 1, 1);
        // Depth is cleared with the colour, or what the first round drew could hide the spirit of
        // the second.
        ga::graphics::ClearDepth(1);
        ga::model::Manager::GetInstance()->Update(GetGameView().camera().GetBillboardZ(),
                                                  GetGameView().camera().GetBillboardY(), 0);
        spirit->DisplayForWindows({0, 960, 0, 640}, 0, 1.3f, 0, 0.5f, 0, "s000", black, true);
        // The ground is white, so what isn't white is the spirit. More than half of it must be
        // pure black in the black round and must not be in the other.
        const int covered = 960 * 640 - count(0xFFFFFFFF);
        EXPECT_GT(covered, 10'000);
        EXPECT_EQ(count(0xFF000000) > covered / 2, black);
    }
    EXPECT_FALSE(platform::gl::isDepthTestOn());
}

}  // namespace
