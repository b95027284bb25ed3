#include "Classes/world/ai/path_astar.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdint>
#include <limits>
#include <utility>

#include "Classes/world/world_types.h"
#include "ga/console/console.h"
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

// The grid lies column by column inside a frame of blocked cells, so that every cell has eight neighbours.
constexpr int kStride = kRows + 2;

constexpr int offsetOf(Cell step)
{
    return step.column * kStride + step.row;
}

constexpr int indexOf(Cell cell)
{
    return offsetOf(cell) + kStride + 1;
}

// Every way beats the first, none the second.
constexpr float kUnreached = std::numeric_limits<float>::infinity();
constexpr float kClosed = -kUnreached;

struct tagCell {
    void forgetSearch()
    {
        g = walkable ? kUnreached : kClosed;
        enteredBy = kNoDirection;
    }

    float weight = kBlockedWeight;
    float g = kClosed;  // the cost from the start that another way has to beat
    bool walkable = false;
    uint8_t enteredBy = kNoDirection;
};

struct Coordinate {
    int index;
    uint32_t priority;  // the bits of a float: not below 0, they have its order and compare sooner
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
        for (; m_entries[place / 2].priority > entry.priority; place /= 2)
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
            // The last sibling is the entry itself, and it stops there.
            child += m_entries[child + 1].priority < m_entries[child].priority;
            if (entry.priority <= m_entries[child].priority)
                break;
            m_entries[place] = m_entries[child];
        }
        m_entries[place] = entry;
        m_entries.pop_back();
        return top;
    }

private:
    // Counted from 1. Nothing rises past the priority 0 before them.
    std::vector<Coordinate> m_entries = std::vector<Coordinate>(1);
};

std::vector<tagCell> freeGround()
{
    std::vector<tagCell> cells((kColumns + 2) * kStride);
    for (int column = 0; column < kColumns; ++column)
        std::fill_n(&cells[indexOf({column, 0})], kRows, tagCell{1, kUnreached, true});
    return cells;
}

std::vector<tagCell> g_map = freeGround();
std::string g_curBlockFile;
Heap g_open;
// What the last search has marked: the next one clears no more than these.
std::vector<int> g_reached;

tagCell& at(Cell cell)
{
    return g_map[indexOf(cell)];
}

// Files go column by column.
Cell cellOfByte(size_t place)
{
    return {static_cast<int>(place / kRows), static_cast<int>(place % kRows)};
}

float CellDistance(Cell a, Cell b)
{
    const int dx = a.column - b.column, dy = a.row - b.row;
    return std::sqrt(static_cast<float>(dx * dx + dy * dy));  // a float holds any such sum exactly
}

void enqueue(int index, uint8_t enteredBy, float cost, float priority)
{
    g_map[index].enteredBy = enteredBy;
    g_map[index].g = cost;
    g_reached.push_back(index);
    g_open.Enqueue({index, std::bit_cast<uint32_t>(priority)});
}

template <bool kGreedy>
void search(Cell start, Cell target)
{
    for (const int index : g_reached)
        g_map[index].forgetSearch();
    g_reached.clear();
    g_open.clear();
    enqueue(indexOf(start), kNoDirection, 0, 0);
    while (!g_open.isEmpty()) {
        const int index = g_open.Dequeue().index;
        const float g = std::exchange(g_map[index].g, kClosed);
        if (g == kClosed)
            continue;  // it was enqueued again at a lower cost
        if (index == indexOf(target))
            return;

        const auto costOf = [g](const tagCell& cell) { return g + (kGreedy ? 1 : cell.weight); };
        // A bit a direction, found without a branch: no processor guesses these well.
        unsigned better = 0;
        for (uint8_t direction = 0; direction < kNoDirection; ++direction) {
            const tagCell& neighbour = g_map[index + offsetOf(kDirections[direction])];
            better |= unsigned{costOf(neighbour) < neighbour.g} << direction;
        }
        const Cell here{index / kStride - 1, index % kStride - 1};
        for (; better != 0; better &= better - 1) {
            const auto direction = static_cast<uint8_t>(std::countr_zero(better));
            const Cell next{here.column + kDirections[direction].column,
                            here.row + kDirections[direction].row};
            const float cost = costOf(at(next));
            enqueue(indexOf(next), direction, cost, CellDistance(next, target) + (kGreedy ? 0 : cost));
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
    at(cell).forgetSearch();
}

void Clear()
{
    g_map = freeGround();
}

void LoadBlock(const std::string& file)
{
    Clear();
    g_curBlockFile = file;
    const auto bytes = ga::resource::OpenFile(file);
    for (size_t i = 0; bytes && i < std::min(bytes->size(), kCells); ++i) {
        const uint8_t byte = (*bytes)[i];
        SetCell(cellOfByte(i), byte != kBlockedByte, byte <= kBlockedByte ? static_cast<float>(byte + 1) : 1);
    }
}

bool SaveBlock()
{
    std::vector<uint8_t> bytes(kCells);
    for (size_t i = 0; i < kCells; ++i)
        bytes[i] = toByte(at(cellOfByte(i)));
    const std::string folder = platform::files::downloadFolder();
    const bool isSaved = platform::files::store(folder, g_curBlockFile, bytes);
    ga::console::OutputEx(12, "%s %s%s\n", isSaved ? "saved" : "can't save", folder.c_str(),
                          g_curBlockFile.c_str());
    return isSaved;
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
    search<false>(start, target);
}

void PathComplexHeuristic(Cell start, Cell target)
{
    search<true>(start, target);
}

std::optional<Cell> GetParentCell(Cell cell)
{
    if (!cell.IsInGrid() || at(cell).enteredBy == kNoDirection)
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
