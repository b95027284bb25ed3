// Whole frames of a crowded town: 30 players with titles, wings and spirits who walk about, and 20 NPCs, all
// in sight and drawn up to the driver.
#include "Classes/data/user_options.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "bench/allocations.h"
#include "bench/played_benchmark.h"
#include "platform/clock.h"

namespace {

constexpr int kPlayers = 30, kNpcs = 20, kFerry = 2000;

class Town : public PlayedBenchmark {
protected:
    void prepare() override
    {
        PlayedBenchmark::prepare();
        platform::settings::setInt(options::kShownPlayers, kPlayers);
        std::vector<host::Neighbour>& neighbours = game_->servers->realm.neighbours;
        const std::vector<host::Neighbour> samples = std::exchange(neighbours, {});
        for (int i = 1; i < kPlayers; ++i) {
            host::Neighbour& neighbour = neighbours.emplace_back(samples[i % samples.size()]);
            neighbour = {neighbour.role, kFerry, 1, 1 + 0.33f * static_cast<float>(i), -2.5f};
            neighbour.role.id = 5000 + i;
        }
        play(host::Track::parse("server scene 2000\narrive\nwait 500", error_));
        if (!error_.empty())
            return;
        CScene& scene = *GetCurrentScene();
        const unsigned row = (*scene.Monsters().begin())->GetOrigID();
        for (int i = scene.GetMonsterNumber(); i < kNpcs; ++i) {
            CMonster& npc = *scene.CreateMonster(100 + i);
            npc.CreateByID(row);
            npc.SetPosXY(1 + 0.5f * static_cast<float>(i), -1.5f);
        }
        for (int i = 0; i < 100; ++i)
            frame();
    }

    // Without the server, which would answer on the same thread.
    void frame()
    {
        const bool goesLeft = ++frames_ / 20 % 2;
        for (CPlayer* player : GetCurrentScene()->Players()) {
            if (!player->IsMainPlayer())
                player->m_keys.state = {goesLeft, !goesLeft, 0, 0};
        }
        runner().frame(nullptr);
    }

    int frames_ = 0;
};

BENCHMARK_DEFINE_F(Town, Frame)(benchmark::State& state)
{
    if (!error_.empty())
        return state.SkipWithError(error_.c_str());
    runner().setServer(nullptr);
    const uint64_t before = allocationCount();
    for (auto _ : state)
        frame();
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocationCount() - before),
                                                       benchmark::Counter::kAvgIterations);
    state.counters["drawn"] = CGameObject::m_scenePlayerNum;
}
// After a minute without the server the game would give up the link.
BENCHMARK_REGISTER_F(Town, Frame)->Iterations(1500)->Unit(benchmark::kMicrosecond);

}  // namespace
