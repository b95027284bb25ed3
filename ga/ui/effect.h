// A particle effect of a screen or a control. One whose file did not load is there all the same and shows
// nothing.
//
//     sparks_.Load("particles_effect/xing2.plist");
//     ...
//     sparks_.DrawAt({x, y});  // in Render, after the icons were drawn
#pragma once

#include <memory>

#include "ga/types.h"

namespace ga::ui {

class ParticleSystemQuad;

class Effect {
public:
    Effect();
    explicit Effect(const char* file);
    ~Effect();
    Effect(Effect&&) noexcept;
    Effect& operator=(Effect&&) noexcept;

    // It plays at once: Stop() it to wait for its Restart(). An empty name loads none.
    bool Load(const char* file);
    // Plays from the beginning.
    void Restart();
    // Emits no more; what flies still flies on.
    void Stop();
    // Once a frame: goes on by the frame's game time and draws.
    void DrawAt(POINTF place);

    // For what needs more than this; null when the file did not load.
    ParticleSystemQuad* Get() const { return particles_.get(); }

private:
    std::unique_ptr<ParticleSystemQuad> particles_;
};

}  // namespace ga::ui
