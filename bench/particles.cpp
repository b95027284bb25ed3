// A frame of a full particle effect, and of one that waits for its restart.
#include <benchmark/benchmark.h>

#include "ga/ui/particle_system.h"

using namespace ga::ui;

namespace {

// Steps one particle system by a fixed sixtieth of a second, first at its full number and then
// after emission has stopped. SetUp runs it until it has settled, so both benchmarks begin from
// the same state.
constexpr int kParticles = 300;

class Particles : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override
    {
        ParticleSettings& settings = particles_.settings();
        settings.duration = -1;
        settings.life = 2;
        settings.lifeVar = 0.5f;
        // At 300 a second and two seconds of life some 600 would be alive, so the total of 300 is
        // what limits them.
        settings.emissionRate = kParticles;
        settings.posVar = {50, 50};
        settings.angleVar = 180;
        settings.startSize = 20;
        settings.endSpinVar = 360;
        settings.startColor = {1, 1, 1, 1};
        settings.flight = {.gravity = {0, -40}, .speed = 60, .speedVar = 20, .radialAccel = 10};
        particles_.setTotalParticles(kParticles);
        // 200 frames are 3.3 seconds, longer than the longest life of 2.5.
        for (int frame = 0; frame < 200; ++frame)
            particles_.update(1 / 60.0f);
    }

protected:
    ParticleSystemQuad particles_;
};

}  // namespace

BENCHMARK_F(Particles, Update)(benchmark::State& state)
{
    for (auto _ : state)
        particles_.update(1 / 60.0f);
    state.SetItemsProcessed(state.iterations() * kParticles);
}

BENCHMARK_F(Particles, UpdateStopped)(benchmark::State& state)
{
    particles_.stopSystem();
    // Again longer than the longest life, so the last particles are gone before the timing starts.
    for (int frame = 0; frame < 200; ++frame)
        particles_.update(1 / 60.0f);
    for (auto _ : state)
        particles_.update(1 / 60.0f);
}
