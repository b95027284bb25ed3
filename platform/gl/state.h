// The GL state that is set over and over, remembered so that a repeated setting costs no GL call.
#pragma once

#include <GLES2/gl2.h>

#include <array>
#include <optional>

namespace platform::gl {

enum AttributeMask : unsigned {
    kPositionBit = 1,
    kColourBit = 2,
    kTexCoordBit = 4,
};

// Turns blending on with these factors; (GL_ONE, GL_ZERO) turns it off.
void setBlend(GLenum source, GLenum destination);
// Name 0 binds none. The unit stays the active one.
void bindTexture(int unit, GLuint name);
GLuint boundTexture(int unit);
// Deletes it and forgets where it was bound.
void deleteTexture(GLuint name);
void useProgram(GLuint name);
// Enables exactly these attribute arrays.
void enableAttributes(unsigned mask);
void setDepthTest(bool on);
bool isDepthTestOn();
void setDepthWrite(bool on);
// Whether faces seen from behind are left out.
void setCulling(bool on);

// Puts blending, the depth test, culling and the texture of unit 0 back as they were, after drawing in
// between.
class KeepState {
public:
    KeepState();
    ~KeepState();
    KeepState(const KeepState&) = delete;
    KeepState& operator=(const KeepState&) = delete;

private:
    std::optional<std::array<GLenum, 2>> blend_;  // empty where it wasn't known
    std::optional<bool> depthTest_;
    std::optional<bool> culling_;
    GLuint texture_;
};

// Forgets everything, after the GL surface was lost or others changed the state.
void invalidateState();
// The state that a frame starts from: standard blending, no depth test, depth writes on, nothing culled, the
// view's whole viewport. The frame loop sets it.
void setDefaultState();

// While the picture is unseen, draws and clears are counted but kept from the driver.
void setUnseen(bool unseen);
bool isUnseen();

// GL draw calls since the start of the frame.
void countDraw();
unsigned drawCalls();
void resetDrawCalls();

}  // namespace platform::gl
