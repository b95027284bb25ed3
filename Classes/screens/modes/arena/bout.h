// A bout of the main player against another player's copy.
#pragma once

class CPlayer;

// As fresh as before it.
void RestoreFighter(CPlayer& player);

// Shows how a bout of the arena has ended, "victory" or "failure", with what its last record brought.
void Settlement(const char* result, int value);
