// What the game's makers can have drawn over a scene, by the function keys.
#pragma once

inline bool g_bShowBox = false;        // the boxes of shapes
inline bool g_showModelInfo = false;   // which model is where
inline bool g_showRoad = false;        // the roads of a treasure hunt
inline bool g_showBattleInfo = false;  // its cells, and the figures of a fight
