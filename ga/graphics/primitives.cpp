/*
 * Draws triangles, lines, points and a flat textured rectangle in the world straight from arrays
 * that the caller owns. Each function first binds a program, by vertex type in useTriangleProgram
 * or through UseUniformColour, and then passes the arrays to DrawVertices or DrawIndexedTriangles.
 * Without a program it draws nothing and reports nothing. Lines and points set the depth test
 * themselves, while triangles set neither depth nor blending here.
 */
#include "ga/graphics/primitives.h"

#include "ga/graphics/draw.h"
#include "platform/gl/state.h"
#include "platform/gl/texture.h"

namespace ga::graphics {

namespace gl = platform::gl;

namespace {

// Binds the program for triangles of a type; false when there is none or an array is missing. Arrays that the
// type doesn't use are taken out.
bool useTriangleProgram(unsigned type, VertexArrays& arrays, bool bright)
{
    if (!arrays.position)
        return false;
    switch (type) {
        case kStreamUniformColour:
            arrays.colour = arrays.texCoord = nullptr;
            return UseUniformColour(0xFFFFFFFF);
        case kStreamColour:
            arrays.texCoord = nullptr;
            return arrays.colour && UseProgram(kStreamColour);
        case kStreamTexture:
        case kStreamTextureAlphaTest:
            break;
        default:
            return false;
    }
    if (!arrays.colour || !arrays.texCoord)
        return false;
    // The doubling needs the program with the scale uniform, which has no alpha test, so
    // alpha-tested triangles keep their plain colour even with `bright`.
    if (type == kStreamTextureAlphaTest || !bright)
        return UseProgram(static_cast<MULTI_STREAM_TYPE>(type));
    gl::Program* program = UseProgram(kStreamTextureScale);
    if (program)
        program->set("f_colorScale", 2);
    return program;
}

// The comparison is set only together with writing; without it the one already in force decides.
// Nothing is restored after the draw.
void testDepth(bool write)
{
    gl::setDepthTest(true);
    gl::setDepthWrite(write);
    if (write)
        glDepthFunc(GL_LEQUAL);
}

}  // namespace

void RenderTriangleArray(unsigned type, unsigned vertexCount, const kmVec3* positions,
                         const kmVec2* texCoords, const unsigned* colours, bool bright)
{
    VertexArrays arrays{.position = positions, .colour = colours, .texCoord = texCoords};
    if (useTriangleProgram(type, arrays, bright))
        DrawVertices(GL_TRIANGLES, arrays, static_cast<int>(vertexCount));
}

void RenderTriangleIndexArray(unsigned type, unsigned indexCount, const kmVec3* positions,
                              const kmVec2* texCoords, const unsigned* colours, const unsigned short* indices,
                              bool bright)
{
    VertexArrays arrays{.position = positions, .colour = colours, .texCoord = texCoords};
    // The count and the indices are checked first, so an empty list binds no program.
    if (indexCount > 0 && indices && useTriangleProgram(type, arrays, bright))
        DrawIndexedTriangles(arrays, indices, static_cast<int>(indexCount));
}

void RenderTriangle(const kmVec3* a, const kmVec3* b, const kmVec3* c, unsigned colour)
{
    const kmVec3 corners[] = {*a, *b, *c};
    if (UseUniformColour(colour))
        DrawVertices(GL_TRIANGLES, {.position = corners}, 3);
}

void RenderLine(const kmVec3* from, const kmVec3* to, unsigned colour, bool depth)
{
    const kmVec3 ends[] = {*from, *to};
    // RenderLineArray doesn't set this, so a direct call of that function draws with whatever
    // blending is in force.
    gl::setBlend(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    RenderLineArray(ends, 1, colour, depth);
}

void RenderLineArray(const kmVec3* points, int lineCount, unsigned colour, bool depth)
{
    testDepth(depth);
    if (UseUniformColour(colour))
        DrawVertices(GL_LINES, {.position = points}, lineCount * 2);
}

void RenderPointArray(const kmVec3* points, int count, unsigned colour, float size)
{
    testDepth(true);
    gl::Program* program = UseUniformColour(colour);
    if (!program)
        return;
    program->set("u_pointSize", size);
    DrawVertices(GL_POINTS, {.position = points}, count);
}

// `height` is an absolute y, and position->y is not read. With position (10, 5, 20), width 4,
// depth 6 and height 1 the corners span x 10 to 14 and z 20 to 26 at y 1; u grows along x and v
// along z.
void RenderPlane(const kmVec3* position, float width, float depth, float height, gl::Texture* texture)
{
    if (!texture)
        return;
    const float left = position->x, right = left + width;
    const float near = position->z, far = near + depth;
    const kmVec3 corners[] = {{left, height, near}, {left, height, far},  {right, height, far},
                              {left, height, near}, {right, height, far}, {right, height, near}};
    constexpr kmVec2 kTexCoords[] = {{0, 0}, {0, 1}, {1, 1}, {0, 0}, {1, 1}, {1, 0}};
    constexpr unsigned kWhite[] = {~0u, ~0u, ~0u, ~0u, ~0u, ~0u};
    // RenderTriangleArray takes no texture, so this one has to be bound before the call.
    gl::bindTexture(0, texture->name());
    RenderTriangleArray(kStreamTexture, 6, corners, kTexCoords, kWhite, false);
}

}  // namespace ga::graphics
