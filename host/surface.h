// A window with an OpenGL ES 2.0 context, or the same without a display.
#pragma once

#include <memory>
#include <string>

struct SDL_Window;

namespace host {

class Surface {
public:
    // Null, with the reason in `error`, when there is no such surface to be had.
    static std::unique_ptr<Surface> open(int width, int height, bool offscreen, std::string& error);
    ~Surface();
    Surface(const Surface&) = delete;
    Surface& operator=(const Surface&) = delete;

    int width() const { return width_; }
    int height() const { return height_; }

    // Shows what was drawn.
    void present();
    // Drops the context with everything in it and makes a new one, as a phone does after a while in the
    // background. False when there is no new one.
    bool recreate();

private:
    Surface() = default;
    bool createContext();

    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
    int width_ = 0;
    int height_ = 0;
};

// False where only off-screen surfaces can be had.
bool hasDisplay();

}  // namespace host
