/*
 * Draws the player and others into a 960 by 640 GL surface and checks what ends up on it. The
 * fixture enters a town and gives the player a body; drawScene() then runs one step of the world
 * and draws the scene, while drawWindow() draws him alone and counts the pixels he covers. The
 * tests compare such counts, read the isDrawnPlayer flags left by the last draw, or follow a
 * spirit's position from frame to frame.
 */
#include <algorithm>

#include "Classes/world/game.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/spirit/spirit.h"
#include "Classes/world/view/view.h"
#include "ga/graphics/texture.h"
#include "ga/math/transform.h"
#include "ga/model/manager.h"
#include "platform/gl/state.h"
#include "tests/Classes/world/player/items.h"
#include "tests/support/gl_surface.h"
#include "tests/support/source_path.h"
#include "tests/support/test_world.h"

namespace {

constexpr unsigned kTraveller = 11;

class PlayerDisplayTest : public GlTest {
protected:
    PlayerDisplayTest() : GlTest(960, 640)
    {
        world.enter(TestWorld::kTown);
        embody(player, 5);
    }
    // Runs before the members and the GlTest base are destroyed, so the textures go while the
    // surface still exists.
    ~PlayerDisplayTest() override { ga::graphics::DeleteAllTextures(); }

    static void embody(CPlayer& who, float x)
    {
        who.GetPlayerProperty()->m_nOcc = 1;
        who.SetLevel(1);
        who.SetModelID(kTraveller);
        who.SetPosXY(x, -2);
    }

    void drawScene(int milliseconds = TestWorld::kFrame)
    {
        CMainCamera& camera = GetGameView().camera();
        ga::model::Manager& models = *ga::model::Manager::GetInstance();
        world.steer(milliseconds);
        platform::gl::applyDrawState();  // GL clears only what may be written
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        models.Update(camera.GetBillboardZ(), camera.GetBillboardY(), 0);
        world.scene().Display(&camera, world.frustum());
        models.RenderPass0();
        models.RenderPass1();
    }

    // How many pixels he covers, standing still.
    int drawWindow()
    {
        kmMat4 projection, view;
        const kmVec3 eye{0, 1, 4}, target{0, 1, 0}, up{0, 1, 0};
        // 4.5 by 3 has the same ratio as the surface, 960 by 640, so he is not stretched.
        const ga::graphics::UseMatrices matrices(*ga::math::MathMatrixOrthoLH(&projection, 4.5f, 3, 1, 256),
                                                 *ga::math::MathMatrixLookAtLH(&view, &eye, &target, &up));
        platform::gl::applyDrawState();  // GL clears only what may be written
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        ga::model::tagAnimInfo body;
        player.DisplayForRoleWindow(body, 0, 0, 0, 1, -1.57f, "s000", 0);
        const platform::gl::Image image = pixels();
        int covered = 0;
        // Four bytes make a pixel. One counts as covered if any of its first three bytes is not 0;
        // the fourth is ignored.
        for (size_t i = 0; i < image.pixels.size(); i += 4)
            covered += image.pixels[i] || image.pixels[i + 1] || image.pixels[i + 2];
        return covered;
    }

    // A second traveller stands in for a wing.
    TestWorld world{
        {{"data/newwinglevel.csv", table("ID,MODELID,GROUPID,GROUPLEVEL,ACTION\n10002,11,0,0,s000")}},
        sourcePath("sample/")};
    CPlayer& player = world.player();
};

TEST_F(PlayerDisplayTest, ATownShowsOnlySoManyOthersAndNoneDuringATalk)
{
    std::vector<CPlayer*> others;
    // Twelve others, two more than the town shows, standing from x = 0.6 to x = 9.4 around the
    // player at 5.
    for (unsigned id = 2; id < 14; ++id) {
        auto other = std::make_unique<CPlayer>();
        other->SetID(id);
        others.push_back(world.scene().AddObject(std::move(other)));
        embody(*others.back(), 0.8f * static_cast<float>(id) - 1);
        others.back()->SetPosY(-0.5f);
    }
    const auto drawn = [&] {
        drawScene();
        return std::ranges::count_if(others, [](CPlayer* other) { return other->Look().isDrawnPlayer; });
    };
    EXPECT_EQ(drawn(), 10);
    // Display() alone, without the steer() of drawScene(): the limit of 10 must hold here too.
    world.scene().Display(&GetGameView().camera(), world.frustum());
    EXPECT_EQ(std::ranges::count_if(others, [](CPlayer* other) { return other->Look().isDrawnPlayer; }), 10)
        << "without a link, when nothing thinks";
    EXPECT_EQ(player.GetFaceNum(), 1000);
    setTalkState(ET_TALK_MAINPLAYER);
    EXPECT_EQ(drawn(), 0);
    EXPECT_TRUE(player.Look().isDrawnPlayer);
    setTalkState(ET_TALK_NONE);
    world.scene().SetID(900);
    EXPECT_EQ(drawn(), 12);
}

TEST_F(PlayerDisplayTest, AWindowShowsWeaponAndWingAndForAMomentWhatHeWoreBefore)
{
    const int armed = drawWindow();
    player.SetWingIdAndLevel(1, 2);
    // The wing has to add more than a quarter to the covered pixels, far beyond the half percent
    // allowed as noise below.
    EXPECT_GT(drawWindow(), armed + armed / 4);
    player.SetWingIdAndLevel(0, 0);

    wear(player, kWeaponSlot, {{EGP_MODELID, 0}});
    world.frame();
    // After the first frame the old weapon stays visible for 499 ms more and is gone at 500, which
    // the next frame of 1 ms reaches.
    world.frame(499);
    EXPECT_NEAR(drawWindow(), armed, armed / 200);
    world.frame(1);
    EXPECT_LT(drawWindow(), armed - armed / 200);
}

TEST_F(PlayerDisplayTest, ASpiritRunsAfterHimOrJumpsWhenLeftFarBehind)
{
    player.AddSprite(std::make_unique<CSpirit>());
    CSpirit& spirit = *player.m_spirits.front();
    spirit.SetStatePos(1);
    // 7 away from the player at x = 5 is too far to run, so one frame puts the spirit at his x.
    spirit.m_pos = {12, -2, 0};
    drawScene();
    EXPECT_FLOAT_EQ(spirit.m_pos.x, 5);

    // 5 away it runs instead: 100 ms bring it 0.4 nearer, from 10 to 9.6.
    spirit.m_pos.x = 10;
    drawScene(100);
    EXPECT_FLOAT_EQ(spirit.m_pos.x, 9.6f);
    EXPECT_FLOAT_EQ(spirit.m_pos.y, -1.62f);
    for (int frame = 0; frame < 15; ++frame)
        drawScene(100);
    // Fifteen more frames could cover 6, but it stops after 5.4, resting 0.8 beside him and 1
    // above his y of -2.
    EXPECT_FLOAT_EQ(spirit.m_pos.x, 4.2f);
    EXPECT_FLOAT_EQ(spirit.m_pos.y, -1);
}

}  // namespace
