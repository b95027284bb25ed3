// Particles that stay at a point of the screen. Their file is read when they first play.
#pragma once

#include "ga/types.h"
#include "ga/ui/effect.h"

class PlacedEffect {
public:
    // From the beginning.
    void Play(const char* file, POINTF place)
    {
        if (!m_particles.Get())
            m_particles.Load(file);
        m_place = place;
        m_particles.Restart();
    }
    void MoveTo(POINTF place) { m_place = place; }
    void Stop() { m_particles.Stop(); }
    // Goes on by one frame.
    void Draw() { m_particles.DrawAt(m_place); }

    ga::ui::ParticleSystemQuad* Get() const { return m_particles.Get(); }
    POINTF GetPlace() const { return m_place; }

private:
    ga::ui::Effect m_particles;
    POINTF m_place;
};
