#include "Classes/world/ai/path_astar.h"

#include <cmath>

#include "Classes/world/world_types.h"
#include "platform/files.h"
#include "tests/support/temp_folder.h"

using namespace PathAStar;
using testing::ElementsAre;
using testing::FieldsAre;

namespace {

struct PathTest : testing::Test {
    PathTest()
    {
        platform::files::setWritablePath(folder.path() + "written/");
        platform::files::setSearchPaths({platform::files::downloadFolder(), folder.path()});
        Clear();
    }
    ~PathTest() override
    {
        Clear();
        g_renderForPage = false;
    }

    // Loads a drawing as the grid's lower left corner, its last line being row 0, and blocks all else. "#" is
    // blocked, a digit a weight. "S" and "T" are the ends of the path.
    void lay(const std::vector<std::string>& lines)
    {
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
    EXPECT_EQ(CellAt(-0.1f, -4.05f), (Cell{0, 0}));
    EXPECT_EQ(CellAt(199.99f, 3.99f), (Cell{1599, 63}));
    EXPECT_FALSE(IsBlock(-0.1f, -4.05f));
    for (const kmVec2 point :
         {kmVec2{200, 0}, {-0.125f, 0}, {1, 4}, {NAN, 0}, {1, NAN}, {1e30f, -INFINITY}}) {
        EXPECT_TRUE(IsBlock(point.x, point.y)) << point.x << " " << point.y;
        EnableBlock(point.x, point.y, false);
    }

    g_renderForPage = true;
    EXPECT_FALSE(IsBlock(200, 0));
    EXPECT_FALSE(FindPath(1, 0, 200, 0, path));
}

TEST_F(PathTest, ReadsAndWritesBlockFiles)
{
    const std::string bytes{0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 12, 9};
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
    EXPECT_THAT(std::span(*saved).first(12), ElementsAre(0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 0, 0));
    EXPECT_EQ((*saved)[64], 9);

    LoadBlock("missing.block");
    EXPECT_TRUE(IsCellWalkable({0, 9}));
}

TEST_F(PathTest, GoesStraightToTheVeryTarget)
{
    ASSERT_TRUE(FindPath(1, -2, 30.01f, 0.3f, path));
    EXPECT_THAT(path, ElementsAre(FieldsAre(30.01f, 0.3f)));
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
    ASSERT_TRUE(find());
    EXPECT_THAT(cells(), ElementsAre(Cell{0, 2}, Cell{1, 3}, Cell{3, 3}, Cell{4, 2}, target));
    PathComplexHeuristic(start, target);
    EXPECT_EQ(GetParentCell(target), (Cell{3, 0}));
}

TEST_F(PathTest, FailsWithAnEmptyListAlsoAfterASuccess)
{
    lay({".....",  //
         "S.#.T"});
    ASSERT_TRUE(find());
    SetCell({2, 1}, false, 10);
    EXPECT_FALSE(find());
    EXPECT_TRUE(path.empty());
    EXPECT_FALSE(g_lastSearch.found);

    target = {2, 0};
    EXPECT_FALSE(find());
    start = std::exchange(target, start);
    EXPECT_FALSE(find());
}

}  // namespace
