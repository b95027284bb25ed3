// The GL state that is set over and over, remembered so that a repeated setting costs no GL call.
#pragma once

#include <GLES2/gl2.h>

#include <array>

namespace platform::gl {

enum AttributeMask : unsigned {
    kPositionBit = 1,
    kColourBit = 2,
    kTexCoordBit = 4,
};

// What whole passes set and change back: GL learns of it with the next draw, from applyDrawState.
struct DrawState {
    // (GL_ONE, GL_ZERO) turns blending off.
    std::array<GLenum, 2> blend = {GL_ONE, GL_ZERO};
    bool depthTest = false;
    bool depthWrite = true;
    // Whether faces seen from behind are left out.
    bool culling = false;
};
void setBlend(GLenum source, GLenum destination);
void setDepthTest(bool on);
bool isDepthTestOn();
void setDepthWrite(bool on);
void setCulling(bool on);
// Whoever draws with GL itself calls it before.
void applyDrawState();

// Name 0 binds none. The unit stays the active one.
void bindTexture(int unit, GLuint name);
GLuint boundTexture(int unit);
// Deletes it and forgets where it was bound.
void deleteTexture(GLuint name);
void useProgram(GLuint name);
// Enables exactly these attribute arrays.
void enableAttributes(unsigned mask);

// Clears the depth buffer, unless it holds nothing but this value.
void clearDepth(float depth);
// What is drawn to is another buffer, or a new frame.
void forgetDepth();

// Puts the draw state and the texture of unit 0 back as they were, after drawing in between.
class KeepState {
public:
    KeepState();
    ~KeepState();
    KeepState(const KeepState&) = delete;
    KeepState& operator=(const KeepState&) = delete;

private:
    DrawState state_;
    GLuint texture_;
};

// Forgets everything, after the GL surface was lost or others changed the state.
void invalidateState();
// The state that a frame starts from: standard blending, no depth test, depth writes on, nothing culled, the
// view's whole viewport. The frame loop sets it.
void setDefaultState();

// While the picture is unseen, draws and clears are kept from the driver.
void setUnseen(bool unseen);
bool isUnseen();

// GL draw calls since the start of the frame.
void countDraw();
unsigned drawCalls();
void resetDrawCalls();

}  // namespace platform::gl
