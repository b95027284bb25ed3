#include "host/surface.h"

#include <GLES2/gl2.h>
#include <SDL.h>

#include <cstdlib>
#include <string_view>

#ifdef __SANITIZE_ADDRESS__
// Keeps the graphics driver loaded to the end. What it still holds then would look like a leak without it.
extern "C" int dlclose(void*)
{
    return 0;
}
#endif

namespace host {

bool hasDisplay()
{
    return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
}

namespace {

// Without a display that it can open, SDL takes a driver that shows nothing.
bool showsNothing()
{
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    return driver == "offscreen" || driver == "dummy";
}

}  // namespace

std::unique_ptr<Surface> Surface::open(int width, int height, bool offscreen, std::string& error)
{
    if (offscreen)
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        error = SDL_GetError();
        return nullptr;
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);

    std::unique_ptr<Surface> surface(new Surface);
    if (!offscreen && showsNothing()) {
        error = "the display can't be opened; --offscreen plays without one";
        return nullptr;
    }
    surface->window_ = SDL_CreateWindow("Game", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                        SDL_WINDOW_OPENGL);
    if (!surface->window_ || !surface->createContext()) {
        error = SDL_GetError();
        return nullptr;
    }
    SDL_GL_GetDrawableSize(surface->window_, &surface->width_, &surface->height_);
    return surface;
}

Surface::~Surface()
{
    if (context_)
        SDL_GL_DeleteContext(context_);
    if (window_)
        SDL_DestroyWindow(window_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Surface::present()
{
    glFlush();  // off screen nothing is swapped, and the driver would pile frames up until it stalls
    SDL_GL_SwapWindow(window_);
}

bool Surface::recreate()
{
    SDL_GL_DeleteContext(context_);
    return createContext();
}

bool Surface::createContext()
{
    context_ = SDL_GL_CreateContext(window_);
    SDL_GL_SetSwapInterval(0);  // whoever draws knows when the next frame is due
    return context_ != nullptr;
}

}  // namespace host
