// How joystick and keys steer the main player.
#pragma once

#include "Classes/session/input/joystick.h"

class TouchInput;

// The keys steer him, not the joystick.
inline bool g_bKeyBoardMode = false;

void SteerMainPlayer(Joystick::Directions directions);
// Turns him to the side that he leans to, as when the finger lets go.
void StraightenMainPlayer();

// Once a frame, before he moves: hands him the keys that are down.
void PlayerKeyMove();
// Once a frame, over the scene: draws the joystick, and takes it from a finger that may not steer now.
void UpdateJoystick(TouchInput& input);
