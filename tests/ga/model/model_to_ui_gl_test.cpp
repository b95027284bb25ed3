/*
 * Renders the traveller into the right half of a screen as a part of the user interface, and
 * checks the pixels, the state left behind and the animation's time. picture clears the surface,
 * renders once and reads it back, so that two results can be compared. The view keeps its own
 * animation time, which Render moves on by the clock unless the animation is switched off.
 */
#include <GLES2/gl2.h>

#include "ga/graphics/quad.h"
#include "ga/graphics/quad_merge.h"
#include "ga/graphics/render_world.h"
#include "ga/model/model_to_ui.h"
#include "platform/gl/state.h"
#include "tests/support/model_stage.h"

namespace ga::model {
namespace {

class ModelToUITest : public ModelStageTest {
protected:
    ModelToUITest()
    {
        view_.SetModelInfo(kTraveller, 3, 2.2f);
        view_.centerY = 1;
    }

    platform::gl::Image picture()
    {
        platform::gl::applyDrawState();  // GL clears only what may be written
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        view_.Render(&rect_, &screen_);
        return pixels();
    }

    RenderModelToUI view_;
    const RECTF screen_{0, 640, 0, 480};
    const RECTF rect_{320, 640, 0, 480};
};

TEST_F(ModelToUITest, ShowsOnlyItsOwnParticles)
{
    std::vector<Actor> actors(3);
    for (int i = 0; i < 100; ++i)
        frame(16, actors);
    view_.SetModelInfo(kTraveller, 6, 4.4f);
    // The animation stands still at 200, so both pictures show the same pose and a foreign
    // particle would make them differ.
    view_.EnableAnim(false);
    view_.JumpToFrameTime(200);
    EXPECT_GT(models().GetTotalParticleNum(), 5u);
    const auto beside = picture();
    models().ReloadModelList();
    const auto alone = picture();
    EXPECT_TRUE(beside.pixels == alone.pixels);
    // Two empty pictures would be equal too.
    EXPECT_NE(pixel(480, 240), 0xFF000000);
}

TEST_F(ModelToUITest, FitsTheRectangleAndLeavesNoTrace)
{
    {
        // Quads wait here to be drawn together. Those waiting must be drawn before the model, or
        // the full-screen quad would cover it.
        const graphics::MergeQuads merge;
        graphics::RenderSolidQuad(&screen_, 0xFF0000FF);
        view_.Render(&rect_, &screen_);
        graphics::RenderSolidQuad(0, 0, 10, 10, 0xFF00FF00);
    }
    EXPECT_EQ(pixel(5, 5), 0xFF00FF00);
    EXPECT_EQ(pixel(310, 240), 0xFF0000FF);
    EXPECT_NE(pixel(480, 240), 0xFF0000FF);

    EXPECT_EQ(graphics::GetRenderWorld(), 0u);
    EXPECT_FALSE(g_bRenderingModelToUI);
    EXPECT_EQ(g_framePool.GetUsed(), FramePool::tagUsed());
    EXPECT_EQ(g_curParticleScaleX, 1);
    // Brings GL up to date with the wanted state, as glIsEnabled sees only what has reached GL.
    platform::gl::applyDrawState();
    EXPECT_FALSE(glIsEnabled(GL_DEPTH_TEST));
    EXPECT_FALSE(glIsEnabled(GL_CULL_FACE));
}

TEST_F(ModelToUITest, RepeatsTheFirstAnimation)
{
    std::vector<std::array<unsigned, 2>> clock;
    for (int i = 0; i < 4; ++i) {
        clock_.pass(300);  // of 720
        view_.Render(&rect_, &screen_);
        clock.push_back({view_.GetCurAnimElapse(), view_.GetAnimPlayCount()});
    }
    using Clock = std::array<unsigned, 2>;
    // The third step would reach 900 of 720. The time starts again at 0, without the 180 left
    // over.
    EXPECT_THAT(clock, testing::ElementsAre(Clock{300, 0}, Clock{600, 0}, Clock{0, 1}, Clock{300, 1}));
    view_.EnableAnim(false);
    view_.JumpToFrameTime(100);
    view_.Render(nullptr, &screen_);
    EXPECT_EQ(view_.GetCurAnimElapse(), 100u);
    view_.ResetAnimInfo();
    EXPECT_EQ(view_.GetCurAnimElapse() + view_.GetAnimPlayCount(), 0u);
}

}  // namespace
}  // namespace ga::model
