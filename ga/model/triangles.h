// Draws triangles of the frame pool in few GL calls.
#pragma once

#include <cstdint>

#include "ga/graphics/graphics.h"
#include "ga/model/frame_pool.h"

namespace ga::model {

// Triangles drawn since the manager's last Update.
inline uint32_t g_nRenderedFaceNum = 0;

// Draws a list of groups with the texture and the state that are set. The type is that of a coloured or a
// textured vertex; `colorScale` brightens textured ones.
void RenderTriangleGroup(graphics::MULTI_STREAM_TYPE type, const tagTriangleGroup* first, float colorScale);

}  // namespace ga::model
