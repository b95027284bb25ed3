// Drives the installed app: the one place that says what happens in a frame, and in which order.
#pragma once

#include <memory>

#include "platform/app.h"

namespace platform {

// The app that everything here answers to. Replacing it doesn't end the old one; end() does.
void install(std::unique_ptr<App> app);
App* app();

// The GL surface exists, with this size in pixels. The first call launches the app; later ones mean that the
// old surface was lost: GL state, programs and textures are made again, then the app hears of it.
// False when the app can't run.
bool surfaceCreated(int width, int height);

// One frame: clock, posted tasks, the app. Whoever drives it calls it only while there is a
// surface; a paused app may still get frames and decides itself what to do with them.
void runFrame();

// The device's touches, in pixels of the surface with the origin at the upper left corner.
struct RawTouch {
    int id;
    Point position;
};
void touches(TouchPhase phase, std::span<const RawTouch> touches);

bool isLaunched();
void pause();
void resume();
bool isPaused();

// Asks the loop to stop after this frame; whoever drives it looks at shouldQuit().
void quit();
bool shouldQuit();

// Ends the app and frees it. The GL surface must still be there.
void end();

// Seconds that a frame should last.
double frameInterval();
void setFrameInterval(double seconds);

}  // namespace platform
