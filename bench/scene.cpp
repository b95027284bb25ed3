// A scene's pass and its queries over a crowd of monsters: once warm, they allocate nothing.
#include "Classes/world/scene/scene.h"

#include <benchmark/benchmark.h>

#include "Classes/session/game_manager.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/player/player.h"
#include "Classes/world/view/view.h"
#include "bench/allocations.h"
#include "platform/gl/view.h"
#include "tests/support/hand_clock.h"

namespace {

// Times one frame of a scene: its AI, its display and three searches around the player. The scene
// and the main player are put into the game manager by hand and taken out again at the end, so
// that the next run starts afresh. Thirty frames go ahead of the count, which lets containers grow
// to their size first.
void ScenePass(benchmark::State& state)
{
    HandClock clock;
    platform::gl::view().setFrameSize({960, 640});
    GameManager& game = *GameManager::GetInstance();
    game.m_pMainPlayer = std::make_unique<CPlayer>();
    game.m_pCurScene = CScene::CreateScene(1);
    CScene& scene = *game.m_pCurScene;
    CPlayer& player = *game.m_pMainPlayer;
    // The scene gets a plain pointer, as the game keeps the ownership of the main player.
    scene.AddObject(&player);
    player.SetPosXY(2, -2);
    // Ids start at 1. Ten monsters stand from x = 0 to 0.9, a hundred reach 9.9 and so surround
    // the player at 2.
    for (int i = 0; i < state.range(0); ++i)
        scene.CreateMonster(i + 1)->SetPosXY(0.1f * static_cast<float>(i), -2);

    const auto frame = [&] {
        // Each frame passes the same time, however long it really took.
        clock.pass(33);
        scene.AI(&game.m_pView->camera(), &game.m_pView->frustum());
        scene.Display(&game.m_pView->camera(), &game.m_pView->frustum());
        benchmark::DoNotOptimize(scene.GetArroundShapeNum(2, -2, 3));
        benchmark::DoNotOptimize(scene.getAroundPlayerCount(player));
        benchmark::DoNotOptimize(scene.GetCanAttackNearestShape(&player, 5));
    };
    for (int i = 0; i < 30; ++i)
        frame();
    const uint64_t before = allocationCount();
    for (auto _ : state)
        frame();
    const uint64_t allocations = allocationCount() - before;
    state.counters["allocations"] = static_cast<double>(allocations);
    // The scene goes before the player it points to.
    game.m_pCurScene.reset();
    game.m_pMainPlayer.reset();
}
BENCHMARK(ScenePass)->Arg(10)->Arg(100)->Unit(benchmark::kMicrosecond);

}  // namespace
