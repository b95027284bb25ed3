// What the session draws at places of the scene.
#pragma once

#include "ga/math/km.h"

// An arrow that bobs above a point, with a text in a bubble unless that is empty.
void ShowArrowInScene(const kmVec3& point, int textId);
void HideArrowInScene();

// In design units: that arrow, and the darkness around a player who is blinded.
void DrawWorldMarks();
// In the world, for the game's makers: the cells of a treasure hunt's board.
void DrawRoadGrid();
