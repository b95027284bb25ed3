/*
 * Checks how many places a kind of goods is said to come from.
 */
#include "Classes/world/rules/goods/goods_sources.h"

#include <gtest/gtest.h>

#include "tests/support/test_world.h"

namespace {

TEST(GoodsSourcesTest, AreCountedByTheTableOrEndAtTheFirstPlaceWithoutAName)
{
    // The first row says 1, so its second place is ignored. The other gives no number: its named
    // list ends at the third place, because text 9 doesn't exist.
    TestWorld world{{{"data/goods.csv", table("name,output_totalnum,output_placedesc1,output_placedesc2,"
                                              "output_placedesc3,output_sceneid2\n"
                                              "counted,1,7,8,0,5\nuncounted,,7,8,9,5\n")},
                     {TestWorld::kTexts, "7,the forge\n8,the hill\n"}}};
    EXPECT_EQ(GetGoodsSources("counted").size(), 1u);
    EXPECT_EQ(GetGoodsSources("uncounted").size(), 0u);
    const std::vector<GoodsSource> named = GetNamedGoodsSources("uncounted");
    ASSERT_EQ(named.size(), 2u);
    EXPECT_EQ(named[1].scene, 5);
    EXPECT_TRUE(GetNamedGoodsSources("unknown").empty());
}

}  // namespace
