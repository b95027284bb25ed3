/*
 * Draws one picture over the whole design area. launch() loads it, makes its size the design
 * resolution and sets up a projection of the same size, so frame() can place the quad in the
 * picture's own units. frame() uses the picture without a check and therefore needs a launch()
 * that returned true.
 */
#include "host/title_app.h"

#include "platform/gl/matrix_stack.h"
#include "platform/gl/program.h"
#include "platform/gl/state.h"
#include "platform/gl/texture.h"
#include "platform/gl/view.h"
#include "platform/log.h"

namespace host {

using namespace platform;

bool TitleApp::launch()
{
    picture_ = gl::textureCache().add("ui/title.png");
    if (!picture_) {
        log("There is no title picture ui/title.png in the game's resources.");
        return false;
    }
    const Size size = picture_->contentSize();
    gl::view().setDesignResolution(size, gl::ResolutionPolicy::ShowAll);
    gl::selectMatrix(gl::MatrixMode::Projection);
    gl::loadMatrix(gl::orthographic(0, size.width, 0, size.height, -1, 1));
    gl::selectMatrix(gl::MatrixMode::ModelView);
    return true;
}

void TitleApp::frame()
{
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    gl::view().applyViewport();

    const auto [width, height] = picture_->contentSize();
    const float corners[] = {0, 0, width, 0, 0, height, width, height};
    // The second coordinate runs against the corners: the lower left corner (0, 0) takes texel (0,
    // 1).
    const float texels[] = {0, 1, 1, 1, 0, 0, 1, 0};
    gl::program("ShaderPositionTextureColor")->use();
    gl::bindTexture(0, picture_->name());
    gl::setBlend(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    gl::enableAttributes(gl::kPositionBit | gl::kTexCoordBit);
    // The colour has no array here, so all four vertices take this constant white.
    glVertexAttrib4f(gl::kColour, 1, 1, 1, 1);
    glVertexAttribPointer(gl::kPosition, 2, GL_FLOAT, GL_FALSE, 0, corners);
    glVertexAttribPointer(gl::kTexCoord, 2, GL_FLOAT, GL_FALSE, 0, texels);
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    gl::countDraw();
}

}  // namespace host
