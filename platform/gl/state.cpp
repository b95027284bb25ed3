#include "platform/gl/state.h"

#include "platform/gl/view.h"

namespace platform::gl {

namespace {

// What GL was told last; empty where that isn't known.
struct State {
    std::optional<bool> blending;
    std::optional<std::array<GLenum, 2>> blendFactors;
    std::optional<int> activeUnit;
    std::array<std::optional<GLuint>, 8> textures;
    std::optional<GLuint> program;
    std::optional<unsigned> attributes;
    std::optional<bool> depthTest;
    std::optional<bool> depthWrite;
    std::optional<bool> culling;
};

State g_state;
unsigned g_drawCalls = 0;
bool g_unseen = false;

template <typename T>
bool change(std::optional<T>& known, T wanted)
{
    if (known == wanted)
        return false;
    known = wanted;
    return true;
}

void enable(GLenum capability, bool on)
{
    on ? glEnable(capability) : glDisable(capability);
}

}  // namespace

void setBlend(GLenum source, GLenum destination)
{
    const bool blending = source != GL_ONE || destination != GL_ZERO;
    if (change(g_state.blending, blending))
        enable(GL_BLEND, blending);
    if (blending && change(g_state.blendFactors, {source, destination}))
        glBlendFunc(source, destination);
}

void bindTexture(int unit, GLuint name)
{
    if (unit < 0 || unit >= static_cast<int>(g_state.textures.size()))
        return;
    if (change(g_state.activeUnit, unit))
        glActiveTexture(GL_TEXTURE0 + unit);
    if (change(g_state.textures[unit], name))
        glBindTexture(GL_TEXTURE_2D, name);
}

GLuint boundTexture(int unit)
{
    return g_state.textures[unit].value_or(0);
}

void deleteTexture(GLuint name)
{
    glDeleteTextures(1, &name);
    for (auto& bound : g_state.textures)  // GL unbinds it, and may give the name away again
        if (bound == name)
            bound = 0;
}

void useProgram(GLuint name)
{
    if (change(g_state.program, name))
        glUseProgram(name);
}

void enableAttributes(unsigned mask)
{
    const std::optional<unsigned> before = g_state.attributes;
    if (!change(g_state.attributes, mask))
        return;
    for (GLuint index = 0; index < 3; ++index) {
        const unsigned bit = 1u << index;
        if (before && (*before & bit) == (mask & bit))
            continue;
        mask& bit ? glEnableVertexAttribArray(index) : glDisableVertexAttribArray(index);
    }
}

void setDepthTest(bool on)
{
    if (change(g_state.depthTest, on))
        enable(GL_DEPTH_TEST, on);
}

bool isDepthTestOn()
{
    return g_state.depthTest.value_or(false);
}

void setDepthWrite(bool on)
{
    if (change(g_state.depthWrite, on))
        glDepthMask(on);
}

void setCulling(bool on)
{
    if (change(g_state.culling, on))
        enable(GL_CULL_FACE, on);
}

KeepState::KeepState()
    : blend_(g_state.blendFactors),
      depthTest_(g_state.depthTest),
      culling_(g_state.culling),
      texture_(boundTexture(0))
{
    if (g_state.blending == false)
        blend_ = {GL_ONE, GL_ZERO};
}

KeepState::~KeepState()
{
    if (blend_)
        setBlend((*blend_)[0], (*blend_)[1]);
    if (depthTest_)
        setDepthTest(*depthTest_);
    if (culling_)
        setCulling(*culling_);
    bindTexture(0, texture_);
}

void invalidateState()
{
    g_state = {};
}

void setDefaultState()
{
    setBlend(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    setDepthTest(false);
    setDepthWrite(true);
    glDepthFunc(GL_LEQUAL);
    setCulling(false);
    glFrontFace(GL_CCW);
    view().applyViewport();
}

void setUnseen(bool unseen)
{
    g_unseen = unseen;
}

bool isUnseen()
{
    return g_unseen;
}

void countDraw()
{
    ++g_drawCalls;
}

unsigned drawCalls()
{
    return g_drawCalls;
}

void resetDrawCalls()
{
    g_drawCalls = 0;
}

}  // namespace platform::gl
