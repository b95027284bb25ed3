// A bout of the main player against another player's copy.
#pragma once

#include "Classes/world/game_types.h"

class CPlayer;

// The scene's script lets the opponent fight, and shows the bars of both.
void StartBout(CPlayer& opponent, FIGHTSCENESTATE state);

// As fresh as before it.
void RestoreFighter(CPlayer& player);

// Shows how a bout of the arena has ended, "victory" or "failure", with what its last record brought.
void Settlement(const char* result, int value);
