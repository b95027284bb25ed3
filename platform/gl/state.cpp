/*
 * Holds GL's settings in two copies: what is wanted and what the driver was told last. The blend,
 * depth and culling setters only note a wish; applyDrawState sends the differences, so a pass can
 * change and restore settings without a GL call. Textures, programs and attribute arrays go out at
 * once, but also only when they differ. A separate note of the depth buffer's content spares
 * repeated clears. After others have changed GL, invalidateState must run, or needed calls would
 * be skipped.
 */
#include "platform/gl/state.h"

#include "platform/gl/view.h"

namespace platform::gl {

namespace {

// What GL was told last; empty where that isn't known.
struct State {
    std::optional<bool> blending;
    std::optional<std::array<GLenum, 2>> blendFactors;
    std::optional<bool> depthTest;
    std::optional<bool> depthWrite;
    std::optional<bool> culling;
    std::optional<int> activeUnit;
    std::array<std::optional<GLuint>, 8> textures;
    std::optional<GLuint> program;
    std::optional<unsigned> attributes;
    std::optional<float> clearDepth;
};

State g_state;
DrawState g_wanted;
std::optional<float> g_depth;  // all that the depth buffer holds, if that is one value
unsigned g_drawCalls = 0;
bool g_unseen = false;

template <typename T>
bool change(std::optional<T>& known, T wanted)
{
    // An empty optional equals no value, so the first setting after invalidateState is sent even
    // if it is zero or false.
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
    g_wanted.blend = {source, destination};
}

void setDepthTest(bool on)
{
    g_wanted.depthTest = on;
}

bool isDepthTestOn()
{
    return g_wanted.depthTest;
}

void setDepthWrite(bool on)
{
    g_wanted.depthWrite = on;
}

void setCulling(bool on)
{
    g_wanted.culling = on;
}

void applyDrawState()
{
    const auto& [blend, depthTest, depthWrite, culling] = g_wanted;
    const bool blending = blend != DrawState().blend;
    if (change(g_state.blending, blending))
        enable(GL_BLEND, blending);
    // Factors are left alone while blending is off. Going from alpha blending to (GL_ONE, GL_ZERO)
    // and back therefore costs one glDisable and one glEnable, but no glBlendFunc.
    if (blending && change(g_state.blendFactors, blend))
        glBlendFunc(blend[0], blend[1]);
    if (change(g_state.depthTest, depthTest))
        enable(GL_DEPTH_TEST, depthTest);
    if (change(g_state.depthWrite, depthWrite))
        glDepthMask(depthWrite);
    if (change(g_state.culling, culling))
        enable(GL_CULL_FACE, culling);
    // GL writes depth only while the depth test is on, so only such draws can spoil the known
    // content.
    if (depthTest && depthWrite)
        forgetDepth();
}

void bindTexture(int unit, GLuint name)
{
    if (unit < 0 || unit >= static_cast<int>(g_state.textures.size()))
        return;
    // The unit is made active even when its texture is already right, because callers go on to
    // change the texture of the active unit.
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
    // Copied first, since change overwrites it. From mask 3 to 5, index 0 is skipped, 1 disabled
    // and 2 enabled; with nothing known, all three are set.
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

void clearDepth(float depth)
{
    setDepthWrite(true);  // GL clears only what may be written
    if (g_unseen || g_depth == depth)
        return;
    applyDrawState();
    if (change(g_state.clearDepth, depth))
        glClearDepthf(depth);
    glClear(GL_DEPTH_BUFFER_BIT);
    // Noted last, because applyDrawState may just have forgotten the depth.
    g_depth = depth;
}

void forgetDepth()
{
    g_depth.reset();
}

KeepState::KeepState() : state_(g_wanted), texture_(boundTexture(0)) {}

KeepState::~KeepState()
{
    g_wanted = state_;
    bindTexture(0, texture_);
}

void invalidateState()
{
    g_state = {};
    forgetDepth();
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
    forgetDepth();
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
