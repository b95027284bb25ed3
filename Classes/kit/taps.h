// Whoever taps before he can have seen what his last tap did doesn't mean what is there now. So when a tap
// has done something, its place can't be pressed until the picture that shows it has stood for a while,
// whatever lies there by then; when it has asked the server for something, that shows with the answer. A
// finger that comes too soon and stays until then taps as it leaves. What takes hold of a finger isn't
// concerned: the joystick, skills, lists.
//
// Pages and popups do this by themselves. What else a tap does tells of it by TapHasActed. An action that is
// meant each time, however quickly one taps, calls LetNextTapCount: steps, pages that are turned, talk, and
// what is raised tap by tap.
#pragma once

#include <cstdint>

#include "ga/types.h"

// The last tap has done something; by this button, if it was one.
void TapHasActed(const RECTF& button = {});
// It has done nothing that keeps the next one from its place.
void LetNextTapCount();

// Where a finger has pressed, or let go.
void NoteTap(POINTF place);
// Once everything has acted in a frame, and before the server is asked whether it has heard that.
void NoteWork();
// Before each frame: the picture of the last one can be seen.
void NotePicture();
// Of a finger that has come down there, and in which frame: as tagTouchesEvent::frame says, or just now.
bool IsBlindTap(POINTF place, uint32_t frame);
bool IsBlindTap(POINTF place);
