// What the debug keys have drawn over the world.
#pragma once

// The rectangles of shapes and of the map's models.
inline bool g_bShowBox = false;
// The faces and materials of their models.
inline bool g_showModelInfo = false;
