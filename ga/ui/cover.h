// What lies under a page that fills the screen needn't reach the GPU.
#pragma once

namespace ga::ui {

// For a dialog that draws something opaque over the whole screen.
void CoverScreen();

// Before the world is drawn: as long as the dialog that covered the screen in the last frame isn't drawn
// again, nothing reaches the driver. Manager::Render must follow.
void LeaveOutCovered();

}  // namespace ga::ui
