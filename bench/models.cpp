// A crowd: 40 walking travellers, each of 1600 triangles on 25 joints, with their particles and ribbons.
#include <array>

#include "bench/allocations.h"
#include "bench/gl_benchmark.h"
#include "ga/math/camera.h"
#include "ga/math/transform.h"
#include "ga/model/manager.h"
#include "platform/clock.h"
#include "platform/files.h"

using namespace ga;

namespace {

// Measures posing and drawing of one model shared by 40 animation states. The fixture owns the
// time: buildFrame moves the clock, updates the model manager and calculates each traveller, and
// drawFrame then renders what was gathered, so the two belong together in this order. Pose times
// the joints alone, Frame the whole sequence.
constexpr unsigned kTraveller = 11;

class Models : public GlBenchmark {
protected:
    void prepare() override
    {
        platform::files::setSearchPaths({SOURCE_DIR "/sample/"});
        // The clock reads the fixture's own counter, so the animation advances equally on a slow
        // and a fast machine. The function holds this, which is why release() takes it back.
        platform::gameClock().setSource([this] { return microseconds_; });
        manager_->Create();
        for (size_t i = 0; i < infos_.size(); ++i) {
            // Start times from 0 to 975 keep the travellers out of step, so they don't share one
            // pose.
            infos_[i].m_nAnimTime = static_cast<uint32_t>(25 * i);
            // Eight places from -4 to 3, with five travellers on each.
            math::MathMatrixTranslation(&infos_[i].m_matWorld, 0, 0, static_cast<float>(i % 8) - 4);
            infos_[i].m_matBillboardY = *camera_.GetBillboardY();
            infos_[i].m_matBillboardZ = *camera_.GetBillboardZ();
        }
        for (int i = 0; i < 100; ++i) {  // until the particles and ribbons have their full number
            buildFrame();
            drawFrame();
        }
    }

    void release() override
    {
        manager_->Destroy();
        platform::gameClock().setSource({});
    }

    void buildFrame()
    {
        // A sixtieth of a second; it has to be added before tick(), which takes the new time from
        // it.
        microseconds_ += 16667;
        platform::gameClock().tick();
        manager_->Update(camera_.GetBillboardZ(), camera_.GetBillboardY(), 0);
        model::Model* model = manager_->GetModel(kTraveller);
        const auto* walk = model->FindAnimDesc("w000");
        for (model::tagAnimInfo& info : infos_) {
            info.m_nAnimIndex = walk->animIndex;
            info.m_nAnimDuration = walk->duration;
            AdvanceAnimation(info, platform::gameClock().frameMs());
            // The address serves as a number that differs for each traveller and stays the same
            // between frames, as infos_ never moves.
            model->Calculate(0, 0xFFFFFFFF, &info, reinterpret_cast<uintptr_t>(&info));
        }
    }

    void drawFrame()
    {
        manager_->RenderPass0();
        manager_->RenderPass1();
    }

    int64_t microseconds_ = 0;
    model::Manager* manager_ = model::Manager::GetInstance();
    math::Camera camera_;
    std::array<model::tagAnimInfo, 40> infos_;
};

}  // namespace

// An outline with no part to show takes the joints to their places and does nothing else.
BENCHMARK_F(Models, Pose)(benchmark::State& state)
{
    model::Model* model = manager_->GetModel(kTraveller);
    model->ShowGroup(false, 0, 0);
    withoutDriver([&] {
        for (auto _ : state) {
            for (model::tagAnimInfo& info : infos_)
                model->RenderOutLine(&info, 0, 0);
        }
    });
}

BENCHMARK_F(Models, Frame)(benchmark::State& state)
{
    // The difference is a total over all iterations, not a figure per frame.
    const uint64_t before = allocationCount();
    withoutDriver([&] {
        for (auto _ : state) {
            buildFrame();
            drawFrame();
        }
    });
    state.counters["allocations"] = static_cast<double>(allocationCount() - before);
}
