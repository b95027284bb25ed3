// One GL draw call from vertices in memory, shared by everything that draws.
//
//     if (auto* program = UseProgram(kStreamTexture))
//         DrawVertices(GL_TRIANGLES, arrays, count);
#pragma once

#include <GLES2/gl2.h>

#include <cstdint>

#include "ga/graphics/graphics.h"
#include "platform/gl/program.h"

namespace ga::graphics {

struct VertexArrays {
    const void* position;            // floats
    int dimensions = 3;              // of a position: 2 or 3
    const void* colour = nullptr;    // 4 bytes R, G, B, A
    const void* texCoord = nullptr;  // 2 floats
    GLsizei stride = 0;              // 0: each array stands by itself without gaps
};

// Binds the program of a type with the current matrices; null when there is none.
platform::gl::Program* UseProgram(MULTI_STREAM_TYPE type);
// The same with one colour, 0xAARRGGBB, for all vertices.
platform::gl::Program* UseUniformColour(unsigned colour);

void DrawVertices(GLenum mode, const VertexArrays& arrays, int vertexCount);
void DrawIndexedTriangles(const VertexArrays& arrays, const uint16_t* indices, int indexCount);

}  // namespace ga::graphics
