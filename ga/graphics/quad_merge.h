// Few GL calls for an interface of many small parts.
//
//     const MergeQuads merge;
//     for (Dialog* dialog : dialogs)
//         dialog->Render();
#pragma once

#include <GLES2/gl2.h>

#include "ga/graphics/graphics.h"
#include "ga/graphics/quad.h"

namespace ga::graphics {

// While one lives, quads are collected instead of drawn, and those of one texture and program become one GL
// call. Where quads overlap, the later one stays on top. Everything else that draws draws the collected ones
// first, and so does the end.
class MergeQuads {
public:
    MergeQuads();
    ~MergeQuads();
    MergeQuads(const MergeQuads&) = delete;
    MergeQuads& operator=(const MergeQuads&) = delete;
};

// Draws what was collected so far. For whoever changes what it depends on: viewport, target, a texture's
// content.
void FlushQuads();

// All that decides how quads are drawn.
struct QuadLook {
    MULTI_STREAM_TYPE type = kStreamTexture;
    GLuint texture = 0;
    GLenum sourceBlend = GL_SRC_ALPHA;
    GLenum destinationBlend = GL_ONE_MINUS_SRC_ALPHA;
    float bright = 1;
    bool operator==(const QuadLook&) const = default;
};
// Collects or draws them.
void DrawQuads(const QuadLook& look, const tagRenderQuad* quads, unsigned count);

}  // namespace ga::graphics
