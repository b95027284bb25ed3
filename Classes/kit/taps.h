// Nobody means what has only just come to lie under his finger. So the last tap of each finger remembers what
// lay there, and before every frame that is looked up again:
//
// - What is new there can't be pressed until it has been seen for a moment.
// - On what stays each tap counts, but for the second half of a double tap on a button, and while the server
//   owes that button an answer. All crosses are the same.
// - Whoever spends something has to have read what it costs (HasPausedToPay).
// - Whoever goes to and fro between a button and the answer to what it brings presses nothing else there when
//   that doesn't come.
//
// A tap that was in vain makes no other one wait.
//
// A finger that comes to a page too soon and stays until then taps as it leaves. What takes hold of a finger
// isn't concerned: the joystick, skills, lists.
#pragma once

#include <cstdint>
#include <functional>

#include "ga/types.h"

namespace ga::ui {
class Dialog;
}

// A finger has come down there, in the frame that tagTouchesEvent::frame tells. `isLed`: a guide
// waits for it there.
void NoteTap(int finger, POINTF place, uint32_t frame, bool isBlind, bool isLed);
// It leaves: what is tapped now is its doing.
void NoteLift(int finger);
// What lay there has let the last tap through.
void NoteTapThrough();
// It has dragged what lies there.
void ForgetTap();
// The screens are gone.
void ForgetAllTaps();
// Does what the last tap was for.
void ActForTap(const std::function<void()>& act);

// --- In what a tap does

// The next one is meant, too, however quickly it comes: steps, pages that are turned, talk, and what is
// raised tap by tap. Things that are bought one by one count so, too, ButNoDoubleTap.
constexpr bool ButNoDoubleTap = false;
void LetNextTapCount(bool alsoInHaste = true);
// Before he spends anything, and before anything else happens. False while he taps on at a place where the
// last one cost nothing, or less: he can't have read the price. After a moment he can, if he taps calmly or
// has paid there before.
bool HasPausedToPay(int64_t price = 0);
// Before he is asked to buy anything. True until the server has answered what he has paid for last, wherever
// that was: he would be told the old price, and might pay twice for the same. A guide waits for nothing.
bool HasToWaitForSale();
// Whether one of these has just kept him from it: what he has tapped stays as it is.
bool CameTooSoonToPay();

// This dialog says something else from now on, though its buttons look the same; or all that was tapped last.
void NoteNews(const ga::ui::Dialog* dialog = nullptr);
// It has come into sight, maybe for something else: its buttons wait for no answer any more.
void NoteShown(const ga::ui::Dialog& dialog);
// What lies within this area of a dialog has changed. Nothing there can be pressed for a moment, unless he
// has just turned to it by a tap elsewhere that cost nothing.
void NoteMoved(const ga::ui::Dialog& dialog, const RECTF& area);

// Before each frame: the picture of the last one can be seen.
void NotePicture();
// Of a finger that comes down there, in such a frame.
bool IsBlindTap(int finger, POINTF place, uint32_t frame, bool isLed = false);
