/*
 * Wraps a particle system that may be absent, in which case each call does nothing. Time advances
 * only in DrawAt(), so an effect that is not drawn stands still.
 */
#include "ga/ui/effect.h"

#include "ga/time/time.h"
#include "ga/ui/particle_system.h"

namespace ga::ui {

// Defined here because std::unique_ptr needs the complete ParticleSystemQuad to delete it.
Effect::Effect() = default;
Effect::~Effect() = default;
Effect::Effect(Effect&&) noexcept = default;
Effect& Effect::operator=(Effect&&) noexcept = default;

Effect::Effect(const char* file)
{
    Load(file);
}

bool Effect::Load(const char* file)
{
    // A failed load also drops the effect that was there before.
    particles_ = *file ? ParticleSystemQuad::create(file) : nullptr;
    return particles_ != nullptr;
}

void Effect::Restart()
{
    if (particles_)
        particles_->resetSystem();
}

void Effect::Stop()
{
    if (particles_)
        particles_->stopSystem();
}

void Effect::DrawAt(POINTF place)
{
    if (!particles_)
        return;
    particles_->setPosition({place.x, place.y});
    particles_->update(static_cast<float>(time::GetTimeElapse()) * 0.001f);
    particles_->draw();
}

}  // namespace ga::ui
