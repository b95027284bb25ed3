// What the debug keys show of an actor.
#pragma once

#include "Classes/world/world_types.h"

// In the world, with g_bShowBox: where it can be hit, and where its skill hits.
void DrawDebugBoxes(const CShape& shape);
// On the screen, with g_showModelInfo or g_showBattleInfo.
void DrawDebugLines(CShape& shape);
