// The AI pass of a scene: a town of 50 strollers should stay well below a millisecond, a fight of 44 below
// two, and neither should allocate.
#include "Classes/world/actor/monster.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "bench/allocations.h"
#include "bench/gl_benchmark.h"
#include "tests/support/test_world.h"

namespace {

// The IDs of the two rows of monster.csv below.
enum Row { kStroller = 1, kFighter = 2 };

// Row 1 breaks off before the skill columns; row 2 names skill 5, which skill.csv ties to
// bite.lua. That script waits until the skill time reaches 400, asks one enemy to lose 1 HP and
// ends. The base table's 2000000000 HP keep such bites from thinning out the fight.
const std::vector<TestWorld::File> kFiles = {
    {"data/monsterbase.csv", table("ID,HP\n1,2000000000")},
    {"data/monster.csv",
     table(
         "ID,HP,LEVEL,MODELID,SCALE,SPEED,MONSTERTYPE,ATTACK_DOWN_NUM,AISCRIPT,AI_THINK_INTERVALS,AI_ALERT_"
         "RANGE,"
         "AI_FIRSTACTION_TYPES,AI_FIRSTACTION_RATES,AI_ACTION_ENEMYCHOOSE_TYPES,AI_ACTION_ENEMYCHOOSE_RATES,"
         "AI_ACTION_ENEMYCHOOSE_PARAMS,AI_ACTION_MOVE_TYPES,AI_ACTION_MOVE_RATES,AI_ACTION_MOVE_PARAMS,"
         "AI_MONSTER_FIRIST_SKILL,AI_MONSTER_SKILLS,AI_ACTION_SKILLCHOOSE_FIRST,AI_ACTION_SKILLCHOOSE_SECOND,"
         "AI_ACTION_SKILLCHOOSE_BEATTACKED\n"
         "1,1,1,11,1,4,TYPE_MONSTER_NORMAL,60,DEFAULTAI,300,9,0,1,1,1,0,1#2,1#1,0#0\n"
         "2,1,1,11,1,4,TYPE_MONSTER_NORMAL,60,DEFAULTAI,300,9,0#1,1#3,1,1,0,2,1,0,0,5,1,0,0")},
    {"data/skill.csv",
     table("ID,SKILLAI,SKILLCOOLDOWN,X_LEFT_DISTANCE,X_RIGHT_DISTANCE,Y_TOP_DISTANCE,Y_BOTTOM_DISTANCE\n"
           "5,bite.lua,800,0,1.5,2,2")},
    {"bite.lua", R"(
        function Update()
            if this:GetSkillTimeElapse() < 400 then return end
            local biter = this:GetSrcShape()
            local foe = biter:GetCanAttackEnemy(5)
            if foe then foe:LostHP(1, false, 0, biter) end
            this:EnableFinish(true)
        end)"},
};

class Actors : public GlBenchmark {
protected:
    // Nothing to load here: measure() builds a world of its own from the files above.
    void prepare() override {}

    static void measure(benchmark::State& state, Row row, int count)
    {
        TestWorld world(kFiles, SOURCE_DIR "/sample/");
        world.enter();
        world.player().SetPosX(20);
        // Spreads the monsters over x 16 to 24, around the player at 20, and over four rows from y
        // -3 to 0. Camps alternate with i, so neighbouring rows are opponents: i = 0 is camp 1 at
        // -3, i = 1 is camp 2 at -2.
        for (int i = 0; i < count; ++i)
            world.addMonster(row, 16 + i * 8.0f / count, -3 + i % 4).SetCamp(1 + i % 2);
        // Comes before the count is taken, so what the first frames allocate stays out of the
        // result.
        world.run(30'000);

        const uint64_t before = allocationCount();
        for (auto _ : state)
            world.frame();
        const auto allocations = static_cast<double>(allocationCount() - before);
        // kAvgIterations divides by the number of iterations, which makes this allocations per
        // frame.
        state.counters["allocations"] = {allocations, benchmark::Counter::kAvgIterations};
        for (const CMonster* monster : world.scene().Monsters()) {
            // The state after the last frame, summed over the monsters; hits also include what was
            // lost in the run before timing.
            state.counters["walking"] += !monster->IsArrive();
            state.counters["striking"] += monster->IsSkillRunning();
            state.counters["hits"] += monster->GetMaxHP() - monster->GetHP();
        }
    }
};

BENCHMARK_DEFINE_F(Actors, Town)(benchmark::State& state)
{
    measure(state, kStroller, 50);
}
BENCHMARK_REGISTER_F(Actors, Town)->Unit(benchmark::kMicrosecond);

BENCHMARK_DEFINE_F(Actors, Fight)(benchmark::State& state)
{
    measure(state, kFighter, 44);
}
BENCHMARK_REGISTER_F(Actors, Fight)->Unit(benchmark::kMicrosecond);

}  // namespace
