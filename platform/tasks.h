// Work handed to the render thread from any thread.
#pragma once

#include <functional>

namespace platform {

// Runs `task` on the render thread at the start of the next frame, in the order of posting. A task posted by
// a running task waits for the frame after.
void post(std::function<void()> task);

// Runs what was posted; the frame loop calls it first in every frame. Its thread is the render thread.
void runPostedTasks();

// Drops what was posted, at the end of the program.
void clearPostedTasks();

bool isRenderThread();

}  // namespace platform
