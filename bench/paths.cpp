// A path from one end of the largest grid to the other, which should stay below half a millisecond. A detour
// that costs a step more has the search fill the ground behind it first, so the time grows with the
// obstacles.
#include <benchmark/benchmark.h>

#include <random>

#include "Classes/world/ai/path_astar.h"
#include "bench/allocations.h"

using namespace PathAStar;

namespace {

// A band of ground between blocked rows, with so many obstacles of one unit by one.
void layGround(int obstacles)
{
    Clear();
    for (int column = 0; column < kColumns; ++column) {
        for (int row = 0; row < kRows; ++row) {
            if (row < 4 || row >= 36)
                SetCell({column, row}, false, 10);
        }
    }
    std::mt19937 random(1);
    for (int i = 0; i < obstacles; ++i) {
        const Cell corner{20 + i * (kColumns - 40) / obstacles,
                          i == 0 ? 12 : 4 + static_cast<int>(random() % 25)};
        for (int cell = 0; cell < 64; ++cell)
            SetCell({corner.column + cell / 8, corner.row + cell % 8}, false, 10);
    }
}

void PathAcrossTheGrid(benchmark::State& state)
{
    layGround(static_cast<int>(state.range(0)));
    std::vector<kmVec2> path;
    const auto find = [&] { return FindPath(0.5f, -2, 199.5f, -2, path); };
    if (!find())
        state.SkipWithError("there is no way");
    const uint64_t before = allocationCount();
    for (auto _ : state)
        benchmark::DoNotOptimize(find());
    const uint64_t allocations = allocationCount() - before;
    state.counters["allocations"] = static_cast<double>(allocations);
    state.counters["points"] = static_cast<double>(path.size());
    Clear();
}
BENCHMARK(PathAcrossTheGrid)->Arg(1)->Arg(20)->Arg(80)->Unit(benchmark::kMicrosecond);

}  // namespace
