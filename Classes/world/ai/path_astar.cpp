#include "Classes/world/ai/path_astar.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "Classes/world/world_types.h"
#include "ga/math/saturate.h"
#include "ga/resource/resource.h"
#include "platform/files.h"

using ga::math::saturate;

namespace PathAStar {

LastSearch g_lastSearch;

namespace {

constexpr size_t kCells = kColumns * kRows;
constexpr float kBlockedWeight = 10;
// In a block file. Those below are a weight less 1, those above mean plain ground.
constexpr uint8_t kBlockedByte = 9;

// Their order decides between paths of the same cost. A diagonal step costs no more than another.
constexpr Cell kDirections[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}, {1, -1}, {1, 1}, {-1, 1}, {-1, -1}};
constexpr uint8_t kNoDirection = std::size(kDirections);

struct tagCell {
    float weight = 1;
    bool walkable = true;
    // The rest is of the search with this number, so that the next one has nothing to clear.
    bool closed = false;
    uint8_t enteredBy = kNoDirection;
    uint32_t search = 0;
    float g = 0;  // the cost from the start
};

struct Coordinate {
    int16_t column;
    int16_t row;
    float priority;
};

// The lowest priority on top. Ties never move an entry; that too decides between paths.
class Heap {
public:
    void clear() { m_entries.resize(1); }
    bool isEmpty() const { return m_entries.size() == 1; }

    void Enqueue(Coordinate entry)
    {
        size_t place = m_entries.size();
        m_entries.push_back(entry);
        for (; place > 1 && m_entries[place / 2].priority > entry.priority; place /= 2)
            m_entries[place] = m_entries[place / 2];
        m_entries[place] = entry;
    }

    Coordinate Dequeue()
    {
        const Coordinate top = m_entries[1];
        const Coordinate entry = m_entries.back();
        const size_t end = m_entries.size() - 1;
        size_t place = 1;
        for (size_t child = 2; child < end; place = child, child *= 2) {
            child += child + 1 < end && m_entries[child + 1].priority < m_entries[child].priority;
            if (!(entry.priority > m_entries[child].priority))
                break;
            m_entries[place] = m_entries[child];
        }
        m_entries[place] = entry;
        m_entries.pop_back();
        return top;
    }

private:
    std::vector<Coordinate> m_entries = std::vector<Coordinate>(1);  // counted from 1
};

// Column by column, as in the files.
std::vector<tagCell> g_map(kCells);
std::string g_curBlockFile;
Heap g_open;
uint32_t g_search = 1;

tagCell& at(Cell cell)
{
    return g_map[cell.column * kRows + cell.row];
}

float CellDistance(Cell a, Cell b)
{
    const double dx = a.column - b.column, dy = a.row - b.row;
    return static_cast<float>(std::sqrt(dx * dx + dy * dy));
}

void enqueue(Cell cell, uint8_t enteredBy, float cost, float priority)
{
    tagCell& state = at(cell);
    state.search = g_search;
    state.closed = false;
    state.enteredBy = enteredBy;
    state.g = cost;
    g_open.Enqueue({static_cast<int16_t>(cell.column), static_cast<int16_t>(cell.row), priority});
}

void search(Cell start, Cell target, bool greedy)
{
    ++g_search;
    g_open.clear();
    enqueue(start, kNoDirection, 0, 0);
    while (!g_open.isEmpty()) {
        const Coordinate top = g_open.Dequeue();
        const Cell here{top.column, top.row};
        tagCell& current = at(here);
        if (current.closed)
            continue;  // it was enqueued again at a lower cost
        current.closed = true;
        if (here == target)
            return;

        for (uint8_t direction = 0; direction < kNoDirection; ++direction) {
            const Cell next{here.column + kDirections[direction].column,
                            here.row + kDirections[direction].row};
            if (!next.IsInGrid())
                continue;
            const tagCell& neighbour = at(next);
            const float cost = current.g + (greedy ? 1 : neighbour.weight);
            if (neighbour.walkable &&
                (neighbour.search != g_search || (!neighbour.closed && cost < neighbour.g)))
                enqueue(next, direction, cost, CellDistance(next, target) + (greedy ? 0 : cost));
        }
    }
}

// Goes back along the way that the last search found.
void listCorners(Cell target, std::vector<kmVec2>& path)
{
    uint8_t direction = kNoDirection;
    Cell cell = target;
    while (const std::optional<Cell> parent = GetParentCell(cell)) {
        if (at(cell).enteredBy != direction)
            path.push_back(cell.GetCenter());
        direction = at(cell).enteredBy;
        cell = *parent;
    }
    std::ranges::reverse(path);
}

uint8_t toByte(const tagCell& cell)
{
    if (cell.weight <= 1)
        return 0;
    for (uint8_t byte = 1; byte <= kBlockedByte; ++byte) {
        if (cell.weight <= byte + 1.01)
            return byte;
    }
    return 0;
}

}  // namespace

kmVec2 Cell::GetCenter() const
{
    return {(static_cast<float>(column) + 0.5f) * kCellSize,
            (static_cast<float>(row) + 0.5f) * kCellSize - 4};
}

Cell CellAt(float x, float y)
{
    // The limits leave room to calculate with; what is no number lies outside.
    const auto index = [](double value) { return std::isnan(value) ? INT16_MIN : saturate<int16_t>(value); };
    return {index(x * 8), index((y + 4.0) * 8)};
}

float GetCellWeight(Cell cell)
{
    return cell.IsInGrid() ? at(cell).weight : kBlockedWeight;
}

bool IsCellWalkable(Cell cell)
{
    return cell.IsInGrid() && at(cell).walkable;
}

void SetCell(Cell cell, bool walkable, float weight)
{
    if (!cell.IsInGrid())
        return;
    at(cell).walkable = walkable;
    at(cell).weight = weight;
}

void Clear()
{
    std::ranges::fill(g_map, tagCell{});
}

void LoadBlock(const std::string& file)
{
    Clear();
    g_curBlockFile = file;
    const auto bytes = ga::resource::OpenFile(file);
    for (size_t i = 0; bytes && i < std::min(bytes->size(), kCells); ++i) {
        const uint8_t byte = (*bytes)[i];
        g_map[i].walkable = byte != kBlockedByte;
        g_map[i].weight = byte <= kBlockedByte ? static_cast<float>(byte + 1) : 1;
    }
}

bool SaveBlock()
{
    std::vector<uint8_t> bytes(kCells);
    std::ranges::transform(g_map, bytes.begin(), toByte);
    return platform::files::store(platform::files::downloadFolder(), g_curBlockFile, bytes);
}

bool IsBlock(float x, float y)
{
    return !g_renderForPage && !IsCellWalkable(CellAt(x, y));
}

void EnableBlock(float x, float y, bool block)
{
    SetCell(CellAt(x, y), !block, block ? kBlockedWeight : 0);
}

bool CanStraightPath(float x0, float y0, float x1, float y1)
{
    if (g_renderForPage)
        return true;
    const float dx = x1 - x0, dy = y1 - y0;
    const int steps = saturate<int>(std::max(std::abs(dx), std::abs(dy)) * 8);
    for (int step = 0; step < steps; ++step) {
        x0 += dx / static_cast<float>(steps);
        y0 += dy / static_cast<float>(steps);
        if (IsBlock(x0, y0))
            return false;
    }
    return true;
}

void PathAStar(Cell start, Cell target)
{
    search(start, target, false);
}

void PathComplexHeuristic(Cell start, Cell target)
{
    search(start, target, true);
}

std::optional<Cell> GetParentCell(Cell cell)
{
    if (!cell.IsInGrid() || at(cell).search != g_search || at(cell).enteredBy == kNoDirection)
        return {};
    const Cell step = kDirections[at(cell).enteredBy];
    return Cell{cell.column - step.column, cell.row - step.row};
}

bool FindPath(float x0, float y0, float x1, float y1, std::vector<kmVec2>& path)
{
    path.clear();
    g_lastSearch.found = false;
    if (IsBlock(x0, y0) || IsBlock(x1, y1))
        return false;
    const Cell start = g_lastSearch.start = CellAt(x0, y0);
    const Cell target = g_lastSearch.target = CellAt(x1, y1);
    if (!start.IsInGrid() || !target.IsInGrid())
        return false;

    if (CanStraightPath(x0, y0, x1, y1)) {
        path.emplace_back(x1, y1);
    } else {
        PathAStar(start, target);
        listCorners(target, path);
    }
    return g_lastSearch.found = !path.empty();
}

}  // namespace PathAStar
