// A busy town: 30 players who walk to and fro by their keys.
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/view.h"
#include "bench/allocations.h"
#include "bench/gl_benchmark.h"
#include "ga/graphics/graphics.h"
#include "ga/model/manager.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "platform/gl/view.h"

namespace {

// Measures 30 players in a scene put together by hand, with time that moves only in think(). A
// frame is think(), build() and draw() in this order: the first moves the clock, the view and the
// players, the second poses them for that view, the third renders the result. Think times the
// first step alone, ThinkAndDraw all three without the GL driver.
class Players : public GlBenchmark {
protected:
    void prepare() override
    {
        platform::files::setPackagedResources(SOURCE_DIR "/sample/", "");
        platform::files::setSearchPaths({SOURCE_DIR "/sample/"});
        platform::gl::view().setFrameSize({1136, 640});
        platform::gameClock().setSource([this] { return microseconds_; });
        ga::graphics::LoadDesignResolutionSet("");
        models_.Create();
        GameManager& game = *GameManager::GetInstance();
        game.initResource();
        game.m_pCurScene = CScene::CreateScene(1000);
        for (unsigned id = 1; id <= 30; ++id) {
            auto player = std::make_unique<CPlayer>();
            player->SetID(id);
            player->GetPlayerProperty()->m_nOcc = 1;
            player->SetLevel(1);
            player->UpdatePlayerFinalProperty();
            player->SetModelID(11);
            // A row from x = 2.25 to x = 9.5, a quarter of a unit apart.
            player->SetPosXY(2 + 0.25f * static_cast<float>(id), -2);
            // The scene takes the ownership and the local pointer is empty afterwards, so the
            // player is set up completely before this.
            game.m_pCurScene->AddObject(std::move(player));
        }
        // Fills caches and brings the walk into its rhythm before either benchmark counts
        // allocations.
        for (int i = 0; i < 100; ++i) {
            think();
            build();
            draw();
        }
    }

    void release() override
    {
        // The game goes first, and its players with it, while the models they show still exist.
        GameManager::DestroyManager();
        models_.Destroy();
        platform::gameClock().setSource({});
    }

    void think()
    {
        // The source has to move before tick() reads it; the view and the AI below then work with
        // the new time.
        microseconds_ += 16667;
        platform::gameClock().tick();
        GetGameView().Update({});
        // Changes direction every 20 frames: 1 to 19 go right, 20 to 39 left, 40 to 59 right
        // again. The players thus stay near their places however long the run is.
        const bool goesLeft = ++frames_ / 20 % 2;
        for (CPlayer* player : GetCurrentScene()->Players())
            player->m_keys.state = {goesLeft, !goesLeft, 0, 0};
        GetCurrentScene()->AI(&GetGameView().camera(), &GetGameView().frustum());
    }

    void build()
    {
        CMainCamera& camera = GetGameView().camera();
        models_.Update(camera.GetBillboardZ(), camera.GetBillboardY(), 0);
        for (CPlayer* player : GetCurrentScene()->Players())
            player->Display(&camera, &GetGameView().frustum());
    }

    void draw()
    {
        models_.RenderPass0();
        models_.RenderPass1();
    }

    // Takes the lambda by its own type, which spares the timed loop a call through std::function.
    template <class Frame>
    void measure(benchmark::State& state, Frame frame)
    {
        const uint64_t before = allocationCount();
        for (auto _ : state)
            frame();
        // The library divides by the iterations: 3000 allocations in 1500 frames are reported as
        // 2.
        state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocationCount() - before),
                                                           benchmark::Counter::kAvgIterations);
        state.counters["drawn"] = CGameObject::m_scenePlayerNum;
    }

    int64_t microseconds_ = 0;
    int frames_ = 0;
    ga::model::Manager& models_ = *ga::model::Manager::GetInstance();
};

BENCHMARK_F(Players, Think)(benchmark::State& state)
{
    measure(state, [this] { think(); });
}

BENCHMARK_F(Players, ThinkAndDraw)(benchmark::State& state)
{
    withoutDriver([&] {
        measure(state, [this] {
            think();
            build();
            draw();
        });
    });
}

}  // namespace
