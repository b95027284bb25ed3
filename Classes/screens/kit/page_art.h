// Pieces of art that several pages draw around their controls.
#pragma once

#include <string_view>

#include "ga/types.h"

namespace ga::ui {
class Control;
class Dialog;
class Window;
}  // namespace ga::ui

// A frame of this style.
void DrawPanel(const RECTF& rect, const char* style);
// A band behind a page, across the whole screen.
void DrawBand(const ga::ui::Dialog& page);
// A heading in gold, in the font of the window that it stands over.
void DrawHeading(const ga::ui::Window& window, std::string_view text, float scale);
// The same in the upper part of a window.
void DrawHeadingAtTop(const ga::ui::Window& window, std::string_view text);
// An icon that fills a control, while that is shown.
void DrawIconOver(const ga::ui::Control& control, unsigned imageSet, unsigned icon,
                  unsigned colour = 0xFFFFFFFF);
