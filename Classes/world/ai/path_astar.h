// The walkable ground, one grid for the whole game, and the paths across it.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "ga/math/km.h"

namespace PathAStar {

// The grid covers x from 0 to 200 and y from -4 to 4.
inline constexpr int kColumns = 1600;
inline constexpr int kRows = 64;
inline constexpr float kCellSize = 0.125f;

// Without the file all ground is free.
void LoadBlock(const std::string& file);
// Writes the grid among the downloads, where it takes the place of the file that was loaded last.
bool SaveBlock();
// Frees all ground.
void Clear();

// All outside the grid is blocked. Nothing is while a page shows its own scene.
bool IsBlock(float x, float y);
void EnableBlock(float x, float y, bool block);
bool CanStraightPath(float x0, float y0, float x1, float y1);
// The points to walk to, one after the other; none when there is no way. A straight way gives the target
// itself, any other the middles of the cells where it turns and of the target's.
bool FindPath(float x0, float y0, float x1, float y1, std::vector<kmVec2>& path);

// --- Cells, for the editor

struct Cell {
    int column = -1;
    int row = -1;

    bool IsInGrid() const { return column >= 0 && column < kColumns && row >= 0 && row < kRows; }
    kmVec2 GetCenter() const;
    bool operator==(const Cell&) const = default;
};

// It may lie outside the grid.
Cell CellAt(float x, float y);
// What a step into the cell costs: 1 to 9, 10 where it is blocked, 0 where a block was lifted.
float GetCellWeight(Cell cell);
bool IsCellWalkable(Cell cell);
// Outside the grid nothing happens.
void SetCell(Cell cell, bool walkable, float weight);

// The search that FindPath runs, and a greedy one that minds no weights. Both take cells of the grid.
void PathAStar(Cell start, Cell target);
void PathComplexHeuristic(Cell start, Cell target);
// From where the last search came to this cell; nothing for its start, and where it didn't get.
std::optional<Cell> GetParentCell(Cell cell);

struct LastSearch {
    Cell start;
    Cell target;
    bool found = false;
};
extern LastSearch g_lastSearch;

// --- The editor: shows the grid over the scene. A tap paints cells or sends the player there.

void EnableEditMode(bool enable);
// The game's own handling of touches stands aside meanwhile.
bool IsEditMode();
// N: brush, + and -: its size, 0, 8 and 9: its weight, G: lines, Ctrl+S: save.
void OnKeyDown(int key);
// Points of the screen.
void OnMouseMove(int x, int y);
// Leaves it to the cells whether they are walkable.
void SetWeight(int x, int y, float weight);
// Once a frame, after the scene was drawn.
void AI();
void Destory();

}  // namespace PathAStar
