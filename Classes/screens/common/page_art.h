// Pieces of art that several pages draw around their controls.
#pragma once

#include "ga/types.h"

namespace ga::ui {
class Control;
class Dialog;
}  // namespace ga::ui

// A band behind a page, across the whole screen.
void DrawBand(const ga::ui::Dialog& page);
// An icon that fills a control, while that is shown.
void DrawIconOver(const ga::ui::Control& control, unsigned imageSet, unsigned icon);
