/*
 * Tests the path search on the grid of cells, the turning of its result into points, and the block
 * files the grid is loaded from and saved to. The fixture draws small maps as text, writes them as
 * block files into a temporary folder and loads them. The grid is shared by the whole program, so
 * it is cleared before and after each test. A second, simple search in this file serves as the
 * measure for the parents that the real one leaves in the cells.
 */
#include "Classes/world/ai/path_astar.h"

#include <array>
#include <cmath>
#include <map>
#include <random>
#include <set>

#include "Classes/kit/model_stage.h"
#include "Classes/world/scene/scene.h"
#include "platform/files.h"
#include "tests/support/temp_folder.h"

using namespace PathAStar;
using testing::ElementsAre;
using testing::FieldsAre;

namespace {

// The search without any shortcut: from where it came to each cell, by column and row. All clients must walk
// the same way, so every tie has to fall as it does here.
std::map<std::pair<int, int>, Cell> searchPlainly(Cell start, Cell target)
{
    // A cell may sit in the heap several times, since a cheaper way adds a new entry and leaves
    // the old one. The start is closed as soon as it is taken out, so it never gets a parent.
    std::map<std::pair<int, int>, Cell> parents;
    std::map<std::pair<int, int>, float> costs;
    std::set<std::pair<int, int>> closed;
    // Slot 0 is padding, which puts the children of entry i at 2i and 2i + 1. The heap is
    // therefore empty at size 1.
    std::vector<std::pair<float, Cell>> heap{{}, {0, start}};
    while (heap.size() > 1) {
        const Cell here = std::exchange(heap[1], heap.back()).second;
        heap.pop_back();
        for (size_t i = 1, child = 2; child < heap.size(); i = child, child *= 2) {
            // Both comparisons are strict: of two equal children the left one moves up, and an
            // entry equal to its child stays put. Using <= or >= would change which of two equal
            // cells is visited first.
            if (child + 1 < heap.size() && heap[child + 1].first < heap[child].first)
                ++child;
            if (!(heap[i].first > heap[child].first))
                break;
            std::swap(heap[i], heap[child]);
        }
        // Drops the dearer leftovers of a cell that has been visited already.
        if (!closed.emplace(here.column, here.row).second)
            continue;
        if (here == target)
            break;
        // The order matters: among equal costs the direction tried first sets the parent, and
        // straight steps come before diagonal ones.
        for (const Cell step : {Cell{0, -1}, {1, 0}, {0, 1}, {-1, 0}, {1, -1}, {1, 1}, {-1, 1}, {-1, -1}}) {
            const Cell next{here.column + step.column, here.row + step.row};
            const std::pair key(next.column, next.row);
            // Only the weight of the entered cell counts, so a diagonal step costs no more than a
            // straight one. For the start, costs yields 0.
            const float cost = GetCellWeight(next) + costs[{here.column, here.row}];
            // At equal cost the earlier parent stays.
            if (!IsCellWalkable(next) || closed.contains(key) ||
                (parents.contains(key) && cost >= costs[key]))
                continue;
            parents[key] = here;
            costs[key] = cost;
            const double dx = next.column - target.column, dy = next.row - target.row;
            // The distance is computed in double and narrowed before it is added. Another order of
            // rounding could split or create ties.
            heap.emplace_back(cost + static_cast<float>(std::sqrt(dx * dx + dy * dy)), next);
            for (size_t i = heap.size() - 1; i > 1 && heap[i / 2].first > heap[i].first; i /= 2)
                std::swap(heap[i], heap[i / 2]);
        }
    }
    return parents;
}

struct PathTest : testing::Test {
    PathTest()
    {
        platform::files::setWritablePath(folder.path() + "written/");
        // The download folder comes first, ahead of the one the tests write their files into.
        platform::files::setSearchPaths({platform::files::downloadFolder(), folder.path()});
        Clear();
    }
    ~PathTest() override { Clear(); }

    // Loads a drawing as the grid's lower left corner, its last line being row 0, and blocks all else. "#" is
    // blocked, a digit a weight. "S" and "T" are the ends of the path.
    void lay(const std::vector<std::string>& lines)
    {
        // The bytes run column by column, kRows to each. 9 means blocked, and a lower byte stands
        // for a weight one higher: a drawn "9" becomes byte 8 and loads as weight 9, while "."
        // becomes 0 and loads as 1.
        std::string bytes(kColumns * kRows, 9);
        for (int row = 0; row < std::ssize(lines); ++row) {
            const std::string& line = lines[lines.size() - 1 - row];
            for (int column = 0; column < std::ssize(line); ++column) {
                const char mark = line[column];
                bytes[column * kRows + row] = static_cast<char>(mark == '#'          ? 9
                                                                : std::isdigit(mark) ? mark - '1'
                                                                                     : 0);
                if (mark == 'S' || mark == 'T')
                    (mark == 'S' ? start : target) = {column, row};
            }
        }
        folder.write("ground.block", bytes);
        LoadBlock("ground.block");
    }
    // To a point beside the middle of the target.
    bool find()
    {
        // The extra 0.01 shows where a path ends. A straight one ends at the very point asked for,
        // one with turns at the middle of the target cell.
        const kmVec2 from = start.GetCenter(), to = target.GetCenter();
        return FindPath(from.x, from.y, to.x + 0.01f, to.y, path);
    }
    std::vector<Cell> cells() const
    {
        std::vector<Cell> list;
        for (const kmVec2& point : path)
            list.push_back(CellAt(point.x, point.y));
        return list;
    }

    TempFolder folder;
    Cell start, target;
    std::vector<kmVec2> path;
};

TEST_F(PathTest, CutsPointsTowardsZeroAndBlocksAllOutside)
{
    // A cell is 0.125 wide and the grid starts at (0, -4). -0.1 is -0.8 cells, which is cut to 0,
    // so the point still counts as column 0; -0.125 gives column -1 and is outside.
    EXPECT_EQ(CellAt(-0.1f, -4.05f), (Cell{0, 0}));
    EXPECT_EQ(CellAt(199.99f, 3.99f), (Cell{1599, 63}));
    EXPECT_FALSE(IsBlock(-0.1f, -4.05f));
    for (const kmVec2 point :
         {kmVec2{200, 0}, {-0.125f, 0}, {1, 4}, {NAN, 0}, {1, NAN}, {1e30f, -INFINITY}}) {
        EXPECT_TRUE(IsBlock(point.x, point.y)) << point.x << " " << point.y;
        EnableBlock(point.x, point.y, false);
    }

    CScene shown;
    const InPageScene inPage(&shown);
    // While inPage lives, a point beyond the last column no longer reads as blocked, yet there is
    // still no path to it.
    EXPECT_FALSE(IsBlock(200, 0));
    EXPECT_FALSE(FindPath(1, 0, 200, 0, path));
}

TEST_F(PathTest, ReadsAndWritesBlockFiles)
{
    const std::string bytes{0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 12, 9};
    // 12 bytes and 52 zeros fill the 64 rows of column 0, so the last byte is column 1, row 0.
    folder.write("maps/a.xml.block", bytes + std::string(52, 0) + '\x09');
    LoadBlock("maps/a.xml.block");
    EXPECT_EQ(GetCellWeight({0, 8}), 9);
    EXPECT_TRUE(IsCellWalkable({0, 8}));
    EXPECT_FALSE(IsCellWalkable({0, 9}));
    EXPECT_EQ(GetCellWeight({0, 10}), 1);
    EXPECT_TRUE(IsBlock(0.13f, -3.9f));

    EnableBlock(0, -2.6f, false);  // row 11
    EXPECT_EQ(GetCellWeight({0, 11}), 0);
    ASSERT_TRUE(SaveBlock());
    const auto saved = platform::files::read("maps/a.xml.block");
    ASSERT_EQ(saved->size(), 102400u);
    // Byte 12 is above the range and was loaded as weight 1, and row 11 now has weight 0. Both are
    // saved as 0.
    EXPECT_THAT(std::span(*saved).first(12), ElementsAre(0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 0, 0));
    EXPECT_EQ((*saved)[64], 9);

    LoadBlock("missing.block");
    // A file that can't be found leaves no trace of the grid before it: this cell was blocked.
    EXPECT_TRUE(IsCellWalkable({0, 9}));
}

TEST_F(PathTest, GoesStraightToTheVeryTarget)
{
    ASSERT_TRUE(FindPath(1, -2, 30.01f, 0.3f, path));
    EXPECT_THAT(path, ElementsAre(FieldsAre(30.01f, 0.3f)));
    // Both points lie in column 8, so start and target are the same cell, which still makes a
    // path.
    ASSERT_TRUE(FindPath(1, -2, 1.01f, -2, path));
    EXPECT_THAT(path, ElementsAre(FieldsAre(1.01f, -2)));
}

TEST_F(PathTest, TurnsAtTheMiddlesOfCells)
{
    lay({"######T",  //
         "#####.#",  //
         "####.##",  //
         "S...###"});
    ASSERT_TRUE(find());
    EXPECT_THAT(path, ElementsAre(FieldsAre(0.4375f, -3.9375f), FieldsAre(0.8125f, -3.5625f)));

    lay({".....",  //
         "..#..",  //
         "S.#.T"});
    ASSERT_TRUE(find());
    EXPECT_THAT(cells(), ElementsAre(Cell{2, 2}, target));
}

TEST_F(PathTest, AvoidsDearGroundUnlessGreedy)
{
    lay({"#...#",  //
         ".###.",  //
         "S###T",  //
         "#999#"});
    // The way over the top takes six cells of weight 1, so 6. The bottom has only four, but costs
    // 9 + 9 + 9 + 1 = 28. The greedy search takes the bottom.
    ASSERT_TRUE(find());
    EXPECT_THAT(cells(), ElementsAre(Cell{0, 2}, Cell{1, 3}, Cell{3, 3}, Cell{4, 2}, target));
    PathComplexHeuristic(start, target);
    EXPECT_EQ(GetParentCell(target), (Cell{3, 0}));
}

TEST_F(PathTest, BreaksTiesAsThePlainSearchDoesWhileTheGroundChanges)
{
    constexpr int kWidth = 48;
    // A fixed seed with plain remainders gives the same maps everywhere, which the standard
    // distributions don't promise.
    std::mt19937 random(1);
    // Both ends of the grid, each behind a wall.
    for (const int left : {0, kColumns - kWidth}) {
        for (int row = 0; row < kRows; ++row)
            SetCell({left == 0 ? kWidth : left - 1, row}, false, 10);
        const auto anyCell = [&] {
            // Braces are evaluated from left to right, so the column is always drawn before the
            // row.
            return Cell{left + static_cast<int>(random() % kWidth), static_cast<int>(random() % kRows)};
        };
        for (int round = 0; round < 30; ++round) {
            for (int i = 0; i < 100; ++i) {
                // Two picks in six block the cell. The changes pile up from round to round, as the
                // grid isn't cleared in between.
                const float weight = std::array{10.f, 10.f, 10.f, 0.f, 1.f, 3.f}[random() % 6];
                SetCell(anyCell(), weight < 10, weight);
            }
            start = anyCell();
            target = anyCell();
            // The qualified name is needed: with the using directive, plain PathAStar could be the
            // namespace or the function.
            PathAStar::PathAStar(start, target);
            const auto parents = searchPlainly(start, target);
            for (int i = 0; i < kWidth * kRows; ++i) {
                const Cell cell{left + i / kRows, i % kRows};
                const auto plain = parents.find({cell.column, cell.row});
                // Compares the whole strip and not only the path, so a difference in any visited
                // cell shows.
                ASSERT_EQ(GetParentCell(cell).value_or(Cell{}),
                          plain != parents.end() ? plain->second : Cell{});
            }
        }
    }
}

TEST_F(PathTest, FailsWithAnEmptyListAlsoAfterASuccess)
{
    lay({".....",  //
         "S.#.T"});
    ASSERT_TRUE(find());
    // Closes the only gap, as the cell below it is blocked already.
    SetCell({2, 1}, false, 10);
    EXPECT_FALSE(find());
    EXPECT_TRUE(path.empty());
    EXPECT_FALSE(g_lastSearch.found);

    target = {2, 0};
    EXPECT_FALSE(find());
    // Now the blocked cell is the start instead of the target.
    start = std::exchange(target, start);
    EXPECT_FALSE(find());
}

}  // namespace
