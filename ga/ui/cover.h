// What lies under a page that fills the screen needn't reach the GPU.
#pragma once

namespace ga::ui {

// For a dialog that draws something opaque over the whole screen.
void CoverScreen();

// Before the world is drawn, once nothing can close dialogs any more: if the one that covered the screen in
// the last frame is still there, nothing reaches the driver until it is drawn again. Manager::Render must
// follow.
void LeaveOutCovered();

}  // namespace ga::ui
