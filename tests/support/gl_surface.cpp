/*
 * Gives each test a GL surface of its own, with view, matrices and state set so that one unit is
 * one pixel, and reads pixels back from it. State cached by the platform layer must be invalidated
 * whenever the context is new, before anything is drawn or restored.
 */
#include "tests/support/gl_surface.h"

#include <GLES2/gl2.h>

#include "platform/files.h"
#include "platform/gl/matrix_stack.h"
#include "platform/gl/program.h"
#include "platform/gl/state.h"
#include "platform/gl/texture.h"
#include "platform/gl/view.h"

using namespace platform;

GlTest::GlTest(int width, int height)
{
    files::setWritablePath(unpacked_.path());
    std::string error;
    surface_ = host::Surface::open(width, height, true, error);
    if (!surface_)
        throw std::runtime_error("no GL surface: " + error);
    const Size size{static_cast<float>(width), static_cast<float>(height)};
    gl::invalidateState();
    gl::view().setFrameSize(size);
    gl::view().setDesignResolution(size);
    gl::resetMatrices();
    gl::selectMatrix(gl::MatrixMode::Projection);
    gl::loadMatrix(gl::orthographic(0, size.width, 0, size.height, -1024, 1024));
    gl::selectMatrix(gl::MatrixMode::ModelView);
    gl::setDefaultState();
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

GlTest::~GlTest()
{
    // The surface is a member and still lives while this body runs, so the context is there for
    // the textures and programs to be deleted.
    gl::textureCache().clear();
    gl::destroyPrograms();
}

// A surface may have an alpha channel, which nobody sees.
gl::Image GlTest::pixels()
{
    gl::Image image = gl::readPixels(0, 0, surface_->width(), surface_->height());
    // Pixels are four bytes each, RGBA, so alpha is at 3, 7, 11 and so on.
    for (size_t alpha = 3; alpha < image.pixels.size(); alpha += 4)
        image.pixels[alpha] = 255;
    return image;
}

uint32_t GlTest::pixel(int x, int y)
{
    const auto rgba = gl::readPixels(x, y, 1, 1).pixels;
    // Red 255, green 128 and blue 0 give 0xFFFF8000.
    return 0xFF000000 | uint32_t{rgba[0]} << 16 | uint32_t{rgba[1]} << 8 | rgba[2];
}

void GlTest::loseSurface()
{
    ASSERT_TRUE(surface_->recreate());
    gl::invalidateState();
    gl::restorePrograms();
    gl::restoreTextures();
    gl::setDefaultState();
}
