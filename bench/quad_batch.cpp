// A frame of 5000 icons from 20 textures: what it costs us to send them, apart from what the GL driver makes
// of it.
#include <benchmark/benchmark.h>

#include <array>
#include <memory>
#include <vector>

#include "ga/graphics/quad.h"
#include "ga/graphics/texture.h"
#include "host/surface.h"
#include "platform/gl/program.h"
#include "platform/gl/state.h"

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

class QuadBatch : public benchmark::Fixture {
public:
    void SetUp(benchmark::State& state) override
    {
        std::string error;
        surface_ = host::Surface::open(960, 640, true, error);
        if (!surface_) {
            state.SkipWithError(error.c_str());
            return;
        }
        platform::gl::invalidateState();
        platform::gl::setDefaultState();
        for (unsigned& texture : textures_)
            texture = CreateTexture(1024, 1024, platform::gl::PixelFormat::Rgba8888);
    }

    void TearDown(benchmark::State&) override
    {
        DeleteAllTextures();
        platform::gl::destroyPrograms();
        surface_.reset();
    }

protected:
    void send(int batch) const
    {
        BeginUIQuad(textures_[batch]);
        for (int i = batch * kIcons / kBatches; i < (batch + 1) * kIcons / kBatches; ++i)
            SendUIQuadToCache(icons_[i].x, icons_[i].y, &icons_[i].source, 0xFFFFFFFF);
    }

    std::unique_ptr<host::Surface> surface_;
    std::array<unsigned, kBatches> textures_ = {};
    const std::vector<Icon> icons_ = makeIcons();
};

}  // namespace

BENCHMARK_F(QuadBatch, SendWithoutDrawing)(benchmark::State& state)
{
    for (auto _ : state) {
        for (int batch = 0; batch < kBatches; ++batch)
            send(batch);
        benchmark::ClobberMemory();
    }
    state.SetItemsProcessed(state.iterations() * kIcons);
}

// Most of it is the driver's: a phone's hands the pixels to the GPU, the desktop's may paint them itself.
BENCHMARK_F(QuadBatch, SendAndDraw)(benchmark::State& state)
{
    for (auto _ : state) {
        for (int batch = 0; batch < kBatches; ++batch) {
            send(batch);
            EndUIQuad();
        }
        surface_->present();
    }
    state.SetItemsProcessed(state.iterations() * kIcons);
}
