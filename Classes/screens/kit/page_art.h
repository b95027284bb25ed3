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
// An icon that fills a control or a rectangle, or reaches 5 units beyond each side.
void DrawButton(const ga::ui::Control* control, int imageSet, int icon, bool isEnlarged);
void DrawButton(RECTF rect, int imageSet, int icon, bool isEnlarged);
// What a hand sweeps over of a square texture in so many degrees, from straight up and clockwise. Nothing for
// angles beyond 0 to 360. The colour is R, G, B, A in memory.
void RenderCircleIcon(unsigned texture, RECTF rect, unsigned colour, int angle);
// One frame of a red line that crosses the rectangle from the right; clears `isPlaying` at the end of its
// last pass. All callers share its place.
void PlayPublicNotice(RECTF rect, const char* text, int passes, bool& isPlaying);
