// What a game answers to. Desktop program, phone and tests drive whichever App is installed.
#pragma once

#include <optional>
#include <span>

#include "platform/types.h"

namespace platform {

// All calls come on the render thread with the GL surface current.
class App {
public:
    virtual ~App() = default;

    // Once, after the GL surface was made and the view knows its size. False: the game can't run.
    virtual bool launch() = 0;
    // Draws one frame; the clock has advanced and posted tasks have run.
    virtual void frame() = 0;
    // Once, before the GL surface goes for good.
    virtual void exit() {}

    virtual void pause() {}
    virtual void resume() {}
    // The GL surface was lost and made again; textures and programs are back already.
    virtual void surfaceRestored() {}

    virtual void touches(TouchPhase, std::span<const Touch>) {}
    virtual void backKey() {}
    virtual void menuKey() {}
    // Keyboards and game pads, by virtual-key code: 13 enter, 37 to 40 arrows, letters as upper-case ASCII.
    virtual void keyDown(int /*code*/) {}
    virtual void keyUp(int /*code*/) {}
    virtual void mouseWheel(int /*delta*/) {}

    // For touch tracks: whether the screen with this layout file name is open,
    virtual bool isScreenVisible(const char* /*layout*/) { return false; }
    // where a finger would press this control of it; nothing while it can't,
    virtual std::optional<Point> findControl(const char* /*layout*/, unsigned /*id*/) { return {}; }
    // and whether a transfer runs in the background.
    virtual bool isFetching() { return false; }
};

}  // namespace platform
