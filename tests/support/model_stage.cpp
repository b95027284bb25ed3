/*
 * Draws animated models on a GL surface in time with a hand-driven clock. A frame passes time,
 * clears, updates the manager, builds each actor and only then renders, because building reads the
 * elapsed time and the render passes draw what was built.
 */
#include "tests/support/model_stage.h"

#include "ga/graphics/texture.h"
#include "ga/graphics/use_matrices.h"
#include "ga/math/transform.h"
#include "ga/time/time.h"
#include "platform/files.h"
#include "platform/gl/state.h"
#include "tests/support/source_path.h"

using namespace ga;

ModelStageTest::ModelStageTest(int width, int height) : GlTest(width, height)
{
    platform::files::setSearchPaths({sourcePath("sample/")});
    models().Create();
    // Models look along the x axis.
    camera_.SetPosition(4, 1.4f, 0);
    camera_.SetLookAt(0, 0.9f, 0);
    camera_.SetFOVY(36);
    camera_.SetAspect(static_cast<float>(width) / static_cast<float>(height));
}

ModelStageTest::~ModelStageTest()
{
    // Runs before GlTest's destructor, while the surface still exists.
    models().Destroy();
    graphics::DeleteAllTextures();
}

void ModelStageTest::build(Actor& actor)
{
    model::Model* model = models().GetModel(actor.model);
    ASSERT_TRUE(model);
    // An unknown animation leaves the index and duration as they were.
    if (const auto* animation = model->FindAnimDesc(actor.animation)) {
        actor.info.m_nAnimIndex = animation->animIndex;
        actor.info.m_nAnimDuration = animation->duration;
    }
    AdvanceAnimation(actor.info, time::GetTimeElapse());
    math::MathMatrixScaling(&actor.info.m_matWorld, 1, 1, actor.mirrored ? -1 : 1);
    // The camera looks along the x axis, so sideways is z, which is element 14 of the matrix. It
    // is set after the scaling matrix is made.
    actor.info.m_matWorld.m[14] = actor.x;
    actor.info.m_matBillboardY = *camera_.GetBillboardY();
    actor.info.m_matBillboardZ = *camera_.GetBillboardZ();
    model->Calculate(0, 0xFFFFFFFF, &actor.info, reinterpret_cast<uintptr_t>(&actor));
}

void ModelStageTest::frame(int milliseconds, std::span<Actor> actors)
{
    // Must come first: build advances the animations by the time elapsed on this clock.
    clock_.pass(milliseconds);
    platform::gl::applyDrawState();  // GL clears only what may be written
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    models().Update(camera_.GetBillboardZ(), camera_.GetBillboardY(), 0);
    for (Actor& actor : actors)
        build(actor);
    const graphics::UseMatrices matrices(*camera_.GetProjMatrix(), *camera_.GetViewMatrix());
    models().RenderPass0();
    models().RenderPass1();
}
