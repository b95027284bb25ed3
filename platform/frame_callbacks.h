// Functions called once a frame, before the game draws.
#pragma once

#include <functional>

namespace platform {

// Calls `callback` each frame with the unscaled seconds of the step, until its id is removed. Both may be
// called from within a callback; one added there starts with the next frame. Render thread only.
int addFrameCallback(std::function<void(float)> callback);
void removeFrameCallback(int id);

// The frame loop calls it after the posted tasks.
void runFrameCallbacks(float seconds);

}  // namespace platform
