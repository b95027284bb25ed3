// What 3D models cost before anything is drawn: posing and placing a crowd, and reading a large mesh.
#include <benchmark/benchmark.h>

#include <vector>

#include "bench/allocations.h"
#include "ga/math/transform.h"
#include "ga/model/model.h"
#include "host/options.h"

using namespace ga::model;

namespace {

constexpr int kFigures = 40;

// Travellers of some 1500 triangles and 25 joints, each at another place in his walk.
void PoseAndPlaceCrowd(benchmark::State& state)
{
    Model model;
    std::string error;
    const std::string resources = host::parseOptions({}, error)->assets;
    if (!model.Create((resources + "/model/traveller/traveller.model").c_str())) {
        state.SkipWithError("no traveller");
        return;
    }
    const unsigned walk = model.FindAnimDesc("w000")->animIndex;
    const unsigned count = model.GetAnimJointCount();
    std::vector<kmMat4> joints(count + 1);
    std::vector<kmVec3> positions(FramePool::kMaxVertices);
    kmMat4 place;
    ga::math::MathMatrixRotationY(&place, 1);
    joints[count] = place;

    const uint64_t before = allocationCount();
    for (auto _ : state) {
        for (unsigned figure = 0; figure < kFigures; ++figure) {
            for (unsigned i = 0; i < count; ++i) {
                model.GetAnimJoint(i)->Calculate(walk, figure * 25, &joints[i]);
                ga::math::MathSimpleMatrixMultiply(&joints[i], &joints[i], &place);
            }
            for (unsigned i = 0; const Mesh* mesh = model.GetMesh(i); ++i)
                mesh->TransformPositions(joints, positions);
        }
        benchmark::DoNotOptimize(positions.data());
    }
    state.counters["allocations"] = static_cast<double>(allocationCount() - before);
}
BENCHMARK(PoseAndPlaceCrowd)->Unit(benchmark::kMicrosecond);

void ReadMesh(benchmark::State& state)
{
    // All zero but the counts: every corner is vertex 0.
    const auto count = static_cast<uint32_t>(state.range(0));
    std::vector<uint8_t> file(4);
    const auto append = [&file](uint32_t number, size_t size) {
        const auto* bytes = reinterpret_cast<const uint8_t*>(&number);
        file.insert(file.end(), bytes, bytes + 4);
        file.resize(file.size() + size_t{number} * size);
    };
    append(count / 2, 15);
    append(count / 2, 2);
    append(0, 0);
    append(count, 12);
    for (auto _ : state) {
        ga::resource::ByteReader reader(file);
        Mesh mesh;
        benchmark::DoNotOptimize(mesh.CreateFromBIN(reader, {}));
    }
    state.SetComplexityN(count);
}
BENCHMARK(ReadMesh)
    ->RangeMultiplier(4)
    ->Range(1000, 64000)
    ->Complexity(benchmark::oN)
    ->Unit(benchmark::kMicrosecond);

}  // namespace
