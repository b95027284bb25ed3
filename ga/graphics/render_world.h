// The render world that is drawn now. Particles and ribbons belong to the world they were born in, and only
// move and show while it is the current one: the game is world 0, every 3D preview has a number of its own.
#pragma once

#include <cstdint>

namespace ga::graphics {

inline uint32_t g_renderWorld = 0;

inline uint32_t GetRenderWorld()
{
    return g_renderWorld;
}

inline void SetRenderWorld(uint32_t world)
{
    g_renderWorld = world;
}

}  // namespace ga::graphics
