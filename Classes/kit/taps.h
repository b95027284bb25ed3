// Nobody means what has only just come to lie under his finger. So each tap remembers what lay there, and
// before every frame that is looked up again:
//
// - Something else lies there by now: nothing around can be pressed until it has been seen for a while, and a
//   button not before he has paused.
// - It is still the same: each tap counts, but for the second half of a double tap on a button, and while the
//   server owes that button an answer for long. All crosses are the same.
// - It is the same, but costs something now: he has to pause, too, before he pays.
//
// A finger that comes too soon and stays until then taps as it leaves. What takes hold of a finger isn't
// concerned: the joystick, skills, lists.
#pragma once

#include <cstdint>
#include <functional>

#include "ga/types.h"

namespace ga::ui {
class Dialog;
}

// A finger has come down there, in the frame that tagTouchesEvent::frame tells.
void NoteTap(POINTF place, uint32_t frame, bool isBlind);
// It has dragged what lies there.
void ForgetTap();
// Does what the last tap was for.
void ActForTap(const std::function<void()>& act);

// In what a tap does. It is meant each time, however quickly one taps: steps, pages that are turned, talk,
// and what is raised tap by tap.
void LetNextTapCount();
// Whether he may pay for it, as he has seen that it costs something.
bool IsPriceSeen();

// What he has tapped last does something else from now on, though it looks the same; or only if that was in
// this dialog.
void NoteNews();
void NoteNews(const ga::ui::Dialog& dialog);
// What lies within this area of a dialog has changed. Nothing there can be pressed for a moment, unless he
// has just turned to it by a tap elsewhere.
void NoteMoved(const ga::ui::Dialog& dialog, const RECTF& area);

// Before each frame: the picture of the last one can be seen.
void NotePicture();
// Of a finger that comes down there, in such a frame. `isLed`: a guide waits for it, so it presses nothing
// else.
bool IsBlindTap(POINTF place, uint32_t frame, bool isLed = false);
