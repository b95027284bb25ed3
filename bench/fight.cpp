// Whole frames of a crowded fight: 4 players against waves of 40 monsters, with their scripts, drawn up to
// the driver.
#include <chrono>
#include <fstream>

#include "Classes/data/json.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/publicnotifypage.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_config.h"
#include "bench/allocations.h"
#include "bench/played_benchmark.h"
#include "ga/ui/manager.h"
#include "platform/clock.h"

namespace {

// Frame runs all the waves, 3 * 400 = 1200 frames; Screens runs 400 frames and ends no wave
// itself.
constexpr int kWaves = 3, kMonsters = 40, kFramesOfWave = 400;

// In place of the sample's stage; all happens within one screen.
void writeStage(const std::string& file)
{
    // Taken in turn by i % 4, so a wave of 40 has 20 monsters of row 201 and 10 each of 211 and
    // 202.
    constexpr int kRows[] = {201, 201, 211, 202};
    std::ofstream xml(file);
    xml << R"(<Scenes><Scene id="1001" isfightmap="1" MapResource="maps/wilds.xml" SceneAI="scene_lua/stage.lua">)"
        << "<Easy><Stages>";
    for (int wave = 1; wave <= kWaves; ++wave) {
        xml << R"(<stage startx="-9" endx="11">)";
        // IDs are 100 to 139 in the first wave and 200 to 239 in the second; they stay unique
        // while a wave has at most 100 monsters. Positions run from x 1 to 9.58, inside the
        // stage's -9 to 11, and from y -1.5 down to -3.1.
        for (int i = 0; i < kMonsters; ++i)
            xml << "<monster objectid='" << 100 * wave + i << "' mindex='" << kRows[i % 4] << "' posx='"
                << 1 + 0.22 * i << "' posy='" << -1.5 - 0.4 * (i % 5) << "'/>";
        xml << "</stage>";
    }
    xml << "</Stages></Easy></Scene></Scenes>";
}

// prepare() sets the fight up once; stage() then has to be called before each frame, outside the
// timed part, to keep it going.
class Fight : public PlayedBenchmark {
protected:
    void prepare() override
    {
        PlayedBenchmark::prepare();
        writeStage(folder_.path() + "stage.xml");
        // Loaded before the track below enters scene 1001, the id that writeStage() gives its
        // scene.
        SceneConfigMgr::GetInstance()->loadfile((folder_.path() + "stage.xml").c_str());
        play(host::Track::parse("server scene 1001\narrive", error_));
        if (!error_.empty())
            return;
        // Three companions beside the main player, at x 4, 6 and 8.
        for (int occupation = 2; occupation <= 4; ++occupation)
            addCompanion(occupation);
        for (CPlayer* player : GetCurrentScene()->Players())
            player->StartAAI();
        play(host::Track::parse("wait 3000", error_));
        // From here on stage() steps the server's game itself, so that its work is not part of the
        // measured time.
        runner().setServer(nullptr);
    }

    // The role goes through JSON into the player, and the scene takes over the finished object.
    void addCompanion(int occupation)
    {
        host::Role role = game_->servers->realm.makeRole("同伴", occupation);
        host::Realm::teach(role, 6, 1);
        auto player = std::make_unique<CPlayer>();
        player->json_decode(describe(role).dumpCompact());
        player->SetPosXY(2.0f * static_cast<float>(occupation), -2);
        GetCurrentScene()->AddObject(std::move(player));
    }

    // Nobody dies until the wave's time is over.
    void stage(bool endsWave)
    {
        CScene& scene = *GetCurrentScene();
        for (CShape* actor : scene.Actors()) {
            // The dead are left out, since filling up their HP would bring them back. The others
            // start each frame with 100'000.
            if (actor->GetHP() != 0) {
                actor->SetMaxHP(100'000);
                actor->SetHP(100'000);
                actor->SetMP(actor->GetMaxMP());
            }
        }
        if (endsWave)
            for (const uint32_t id : std::vector(scene.m_waves.m_stageMonsters))
                scene.GetMonsterByID(id)->KillSelf();
        game_->servers->game.step(platform::gameClock());
    }
};

BENCHMARK_DEFINE_F(Fight, Frame)(benchmark::State& state)
{
    if (!error_.empty())
        return state.SkipWithError(error_.c_str());
    const CScene& scene = *GetCurrentScene();
    double worst = 0, birth = 0, allocations = 0;
    int frames = 0;
    withoutDriver([&] {
        for (auto _ : state) {
            // Frame 0 is excluded because 0 % 400 is 0 too. The waves are thus ended before frames
            // 400 and 800, which lets the second and third one come.
            stage(frames != 0 && frames % kFramesOfWave == 0);
            ++frames;
            // Kept to tell whether this frame moves on to another stage; if so, its time counts
            // towards birth_ms as well as worst_ms.
            const int placed = scene.GetCurStageNum();
            const uint64_t allocated = allocationCount();
            const auto start = std::chrono::steady_clock::now();
            runner().frame(nullptr);
            const double seconds =
                std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
            // Only the frame itself is reported; stage() ran before the clock started.
            state.SetIterationTime(seconds);
            allocations += static_cast<double>(allocationCount() - allocated);
            worst = std::max(worst, seconds);
            if (scene.GetCurStageNum() > placed)
                birth = std::max(birth, seconds);
        }
    });
    state.counters["worst_ms"] = worst * 1000;
    state.counters["birth_ms"] = birth * 1000;
    state.counters["allocations"] = allocations / frames;
    state.counters["own_hits"] = scene.m_figures.hits;
}
// The count is fixed because the waves depend on the frame number; a count chosen by the library
// could stop before the last wave.
BENCHMARK_REGISTER_F(Fight, Frame)
    ->Iterations(kWaves* kFramesOfWave)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

// The screens over that fight by themselves: after each frame they act and are drawn once more.
BENCHMARK_DEFINE_F(Fight, Screens)(benchmark::State& state)
{
    if (!error_.empty())
        return state.SkipWithError(error_.c_str());
    double allocations = 0;
    withoutDriver([&] {
        for (auto _ : state) {
            stage(false);
            // Not timed. It moves the fight on, so the screens below have fresh state to show.
            runner().frame(nullptr);
            const uint64_t allocated = allocationCount();
            const auto start = std::chrono::steady_clock::now();
            ga::ui::Manager::GetInstance()->HandleInput();
            ga::ui::Manager::GetInstance()->Render();
            CallPage(&CPublicNotifyPage::RenderNotify);
            state.SetIterationTime(
                std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
            allocations += static_cast<double>(allocationCount() - allocated);
        }
    });
    // Dividing by the constant is right only while the benchmark is registered with the same
    // number of iterations.
    state.counters["allocations"] = allocations / kFramesOfWave;
}
BENCHMARK_REGISTER_F(Fight, Screens)
    ->Iterations(kFramesOfWave)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace
