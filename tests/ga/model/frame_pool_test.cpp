/*
 * Checks that the frame pool lends index and vertex room until it is cleared, and that a triangle
 * group list built from the shared pool empties along with it.
 */
#include "ga/model/frame_pool.h"

namespace ga::model {
namespace {

TEST(FramePoolTest, HandsOutRoomUntilTheFrameEnds)
{
    FramePool pool;
    EXPECT_EQ(pool.GetTriangleGroup(3, 3), nullptr);
    pool.Create();
    EXPECT_EQ(pool.GetTriangleGroup(0, 4), nullptr);
    EXPECT_EQ(pool.GetTriangleGroup(65501, 4), nullptr);

    const tagTriangleGroup* first = pool.GetTriangleGroup(6, 65500);
    ASSERT_TRUE(first);
    // The vertex limit is 80000, which is 65500 + 14500. A refused request takes no room, as the
    // next one still fits exactly.
    EXPECT_EQ(pool.GetTriangleGroup(6, 14501), nullptr);
    const tagTriangleGroup* second = pool.GetTriangleGroup(6, 14500);
    ASSERT_TRUE(second);
    EXPECT_EQ(second->positions, first->positions + 65500);
    EXPECT_EQ(second->indices, first->indices + 6);
    EXPECT_EQ(pool.GetTriangleGroup(3, 1), nullptr);
    pool.Clear();
    EXPECT_EQ(pool.GetTriangleGroup(3, 3), first);
}

TEST(TriangleGroupListTest, IsEmptyInANewFrame)
{
    g_framePool.Create();
    TriangleGroupList list;
    tagTriangleGroup* groups[] = {g_framePool.GetTriangleGroup(3, 3), g_framePool.GetTriangleGroup(3, 3)};
    list.Append(groups[0]);
    list.Append(groups[1]);
    EXPECT_EQ(list.GetFirst(), groups[0]);
    EXPECT_EQ(groups[0]->next, groups[1]);

    g_framePool.Clear();
    EXPECT_EQ(list.GetFirst(), nullptr);
    // Clear makes the pool start over, so this may be groups[0] again, whose old link to groups[1]
    // must be gone.
    tagTriangleGroup* next = g_framePool.GetTriangleGroup(3, 3);
    list.Append(next);
    EXPECT_EQ(list.GetFirst(), next);
    EXPECT_EQ(next->next, nullptr);
    g_framePool.Destroy();
    EXPECT_EQ(list.GetFirst(), nullptr);
}

}  // namespace
}  // namespace ga::model
