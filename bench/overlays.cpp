// The names and titles of a crowded town, which should stay below a millisecond.
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/role/titles.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/view.h"
#include "bench/allocations.h"
#include "bench/gl_benchmark.h"
#include "ga/graphics/quad_merge.h"
#include "ga/ui/manager.h"
#include "platform/log.h"
#include "tests/support/test_world.h"

namespace {

// Measures the flat text over 30 players and 20 monsters in a test world. prepare() fills the
// scene, runs one world frame and draws once, so that work done only at first use stays out of the
// figures. The benchmark then repeats draw() alone: the world stands still, and the same overlays
// are laid out each time.
class Crowd : public GlBenchmark {
protected:
    void prepare() override
    {
        constexpr unsigned kModel = 11;
        platform::setLogSink([](std::string_view) {});
        world_ = std::make_unique<TestWorld>(std::vector<TestWorld::File>{}, SOURCE_DIR "/sample/");
        ga::ui::Manager::GetInstance()->Create("EngineConfig/engine_config.xml");
        SetGameState(E_MAINLOOP);
        CScene& scene = world_->enter(TestWorld::kTown);
        for (int i = 0; i < 50; ++i) {
            // The first 30 are players, the other 20 monsters; both take the same model, name and
            // kind of place below.
            CShape* shape = i < 30 ? static_cast<CShape*>(addPlayer(scene)) : &world_->addMonster(0, 0, 0);
            shape->SetModelID(kModel);
            shape->SetName("提灯行者一二");
            // Ten columns and five rows: number 37 stands at x = 1 + 7 = 8 and y = 3 * -0.7 =
            // -2.1.
            shape->SetPosXY(1 + static_cast<float>(i % 10), static_cast<float>(i / 10) * -0.7f);
            shape->Look().isDrawnPlayer = true;
        }
        world_->frame();
        draw();
    }

    void release() override
    {
        ga::ui::Manager::GetInstance()->Destroy();
        world_.reset();
        platform::setLogSink({});
    }

    static CPlayer* addPlayer(CScene& scene)
    {
        CPlayer* player = scene.AddObject(std::make_unique<CPlayer>());
        player->SetUnionMyInfo({.m_nUnionID = 1, .m_szUnionName = "玉京夜行"});
        // The subscript alone adds an entry for the first title. Without titles there is no first
        // one to ask for, and the player goes without.
        if (!GetTitleInfos().empty())
            (*player->GetShowTitle())[GetTitleInfos().begin()->first];
        return player;
    }

    void draw()
    {
        // Both objects last until the end of the function and go in reverse order, so merge ends
        // while flat is still in place.
        const Render2D flat;
        const ga::graphics::MergeQuads merge;
        world_->scene().Display2DContent();
        world_->scene().DisplayBloodText();
        world_->scene().DisplayShapeTip();
    }

    std::unique_ptr<TestWorld> world_;
};

}  // namespace

BENCHMARK_F(Crowd, Overlays)(benchmark::State& state)
{
    // Draw calls are counted over a single draw, ahead of withoutDriver.
    platform::gl::resetDrawCalls();
    draw();
    state.counters["draws"] = platform::gl::drawCalls();
    withoutDriver([&] {
        // One draw is counted apart from the loop, so the figure is per frame however many
        // iterations follow.
        const uint64_t before = allocationCount();
        draw();
        const uint64_t allocations = allocationCount() - before;
        state.counters["allocations"] = static_cast<double>(allocations);
        for (auto _ : state)
            draw();
    });
}
