// The frame rate and the draw calls of a frame, in a corner of the screen for the game's makers.
#pragma once

#include <cstdint>

class Statistics {
public:
    // Off at first.
    void Toggle() { m_isShown = !m_isShown; }
    // Last in every frame. Nothing is drawn before the fonts are loaded.
    void Render();

private:
    bool m_isShown = false;
    uint32_t m_rate = 0;
    uint32_t m_frames = 0;  // since the rate was last taken
    uint32_t m_since = 0;
};
