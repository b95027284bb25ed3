// A frame of 5000 icons from 20 textures: what it costs us to send them, apart from what the GL driver makes
// of it.
#include <array>
#include <vector>

#include "bench/allocations.h"
#include "bench/gl_benchmark.h"
#include "ga/graphics/quad.h"
#include "ga/graphics/quad_merge.h"

using namespace ga::graphics;

namespace {

constexpr int kIcons = 5000;
constexpr int kBatches = 20;

struct Icon {
    float x, y;
    RECTF source;
};

// Icons all over the screen, as an atlas of 16 by 16 of them gives.
std::vector<Icon> makeIcons()
{
    std::vector<Icon> icons;
    for (int i = 0; i < kIcons; ++i) {
        const float left = i % 16 * 64.0f, top = i / 16 % 16 * 64.0f;
        icons.push_back({i * 37 % 960 + 0.4f, i * 53 % 640 + 0.6f, {left, left + 62, top, top + 62}});
    }
    return icons;
}

class QuadBatch : public GlBenchmark {
protected:
    void prepare() override
    {
        for (unsigned& texture : textures_)
            texture = CreateTexture(1024, 1024, platform::gl::PixelFormat::Rgba8888);
    }

    void draw() const
    {
        const MergeQuads merge;
        for (int batch = 0; batch < kBatches; ++batch) {
            BeginUIQuad(textures_[batch]);
            for (int i = batch * kIcons / kBatches; i < (batch + 1) * kIcons / kBatches; ++i)
                SendUIQuadToCache(icons_[i].x, icons_[i].y, &icons_[i].source, 0xFFFFFFFF);
            EndUIQuad();
        }
    }

    std::array<unsigned, kBatches> textures_ = {};
    const std::vector<Icon> icons_ = makeIcons();
};

}  // namespace

// Our own share of a frame, on the way that the interface takes too.
BENCHMARK_F(QuadBatch, WithoutDriver)(benchmark::State& state)
{
    uint64_t allocations = 0;
    withoutDriver([&] {
        for (int warmUp = 0; warmUp < 2; ++warmUp)
            draw();
        allocations = allocationCount();
        for (auto _ : state)
            draw();
        allocations = allocationCount() - allocations;
    });
    state.counters["allocations"] = static_cast<double>(allocations);
}
