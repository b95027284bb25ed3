// A place in a ranking, as its lists show it.
#pragma once

#include "Classes/kit/page_art.h"

// A medal for the first three, a number for the others.
void DrawRankBadge(int rank, const RECTF& cell, const TextStyle& style);
// The medal alone; nothing for others.
void DrawMedal(int rank, const RECTF& cell);
