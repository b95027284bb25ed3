/*
 * Binds shader programs and issues GL draw calls from arrays in the caller's memory. A caller
 * first binds a program, which also sends off waiting quads, and then draws; the draw applies the
 * pending state and sets the arrays.
 */
#include "ga/graphics/draw.h"

#include "ga/graphics/quad_merge.h"
#include "ga/types.h"
#include "platform/gl/state.h"

namespace ga::graphics {

namespace gl = platform::gl;

namespace {

// GL keeps just the addresses here and reads the vertices in the draw call, so the arrays have to
// live until then. Colour bytes are normalised: 255 arrives in the shader as 1.0.
void setArrays(const VertexArrays& arrays)
{
    unsigned attributes = gl::kPositionBit;
    glVertexAttribPointer(gl::kPosition, arrays.dimensions, GL_FLOAT, GL_FALSE, arrays.stride,
                          arrays.position);
    if (arrays.colour) {
        attributes |= gl::kColourBit;
        glVertexAttribPointer(gl::kColour, 4, GL_UNSIGNED_BYTE, GL_TRUE, arrays.stride, arrays.colour);
    }
    if (arrays.texCoord) {
        attributes |= gl::kTexCoordBit;
        glVertexAttribPointer(gl::kTexCoord, 2, GL_FLOAT, GL_FALSE, arrays.stride, arrays.texCoord);
    }
    gl::enableAttributes(attributes);
}

}  // namespace

gl::Program* UseProgram(MULTI_STREAM_TYPE type)
{
    // Quads still waiting were meant to be drawn earlier, so they go out before the program
    // changes.
    FlushQuads();
    gl::Program* program = GetShaderProgramByMST(type);
    if (program)
        program->use();
    return program;
}

gl::Program* UseUniformColour(unsigned colour)
{
    gl::Program* program = UseProgram(kStreamUniformColour);
    if (!program)
        return nullptr;
    const auto [red, green, blue, alpha] = ColorToFloats(colour);
    program->set("u_color", red, green, blue, alpha);
    return program;
}

void DrawVertices(GLenum mode, const VertexArrays& arrays, int vertexCount)
{
    // Returns before the counting, so a skipped draw doesn't appear in the count.
    if (gl::isUnseen())
        return;
    gl::countDraw();
    gl::applyDrawState();
    setArrays(arrays);
    glDrawArrays(mode, 0, vertexCount);
}

void DrawIndexedTriangles(const VertexArrays& arrays, const uint16_t* indices, int indexCount)
{
    if (gl::isUnseen())
        return;
    gl::countDraw();
    gl::applyDrawState();
    setArrays(arrays);
    glDrawElements(GL_TRIANGLES, indexCount, GL_UNSIGNED_SHORT, indices);
}

}  // namespace ga::graphics
