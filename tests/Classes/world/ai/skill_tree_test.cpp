/*
 * Tests how the tree of skills is built, from CSV tables or an XML file, and how FindNextSkill
 * walks down it by weights out of 10000. text() prints a tree on one line for comparison.
 */
#include "Classes/world/ai/skill_tree.h"

#include <gtest/gtest.h>

#include <map>

#include "tests/support/temp_folder.h"
#include "tests/support/test_world.h"

namespace {

const std::vector<TestWorld::File> kFiles = {
    {"data/ai.csv", table("ID,NORMAL_ATTACK\n1,0.5\n2,1")},
    {"data/aiskilltree.csv", table("ID,SECOND\n11,12#13#99\n14,14")},
};

// As "skill:weight(children)".
std::string text(const SkillNode& node)
{
    std::string all;
    for (const SkillNode& child : node.children)
        all += (all.empty() ? "" : " ") + std::to_string(child.skillId) + ":" + std::to_string(child.weight) +
               (child.children.empty() ? "" : "(" + text(child) + ")");
    return all;
}

TEST(SkillTree, IsBuiltFromTheEquippedSkills)
{
    const TestWorld world(kFiles);
    const auto built = [](int row, int normal, int s1, int s2, int s3, int s4) {
        SkillTree tree;
        tree.LoadCSVFile(row, normal, s1, s2, s3, s4);
        return text(tree.root());
    };
    // The normal attack takes 0.5 of 10000. The other 5000 are split over three skills listed
    // twice, 833 each. 99 isn't equipped, but still counts in the division: 10000 / 3 = 3333.
    EXPECT_EQ(built(1, 10, 11, 12, 13, 0),
              "10:5000(10:10000(10:10000)) 11:833(12:3333 13:3333) 12:833 13:833 11:833 12:833 13:833");
    EXPECT_EQ(built(2, 10, 11, 12, 13, 14), "10:10000(10:10000(10:10000))");
    // There is no row 3, so the normal attack gets no share. 14 follows itself, which ends after
    // five levels.
    EXPECT_EQ(built(3, 10, 14, 0, 0, 0), "14:5000(14:10000(14:10000(14:10000(14:10000)))) 14:5000");
}

TEST(SkillTree, AChainFollowsItsWeightsAndFallsBackToTheNormalAttack)
{
    TestWorld world;
    world.write("tree.xml", R"(<tree><skill1 skillid="1" weight="0"/><skill1 skillid="2" weight="10000">
        <skill2 skillid="3" weight="2000"/><other skillid="4" weight="5000"/></skill1></tree>)");
    SkillTree tree;
    tree.FindNextSkill();
    EXPECT_EQ(tree.GetSkillId(), 0u);
    EXPECT_EQ(tree.LoadXMLFile((world.folder().path() + "missing.xml").c_str()), 0);
    ASSERT_EQ(tree.LoadXMLFile((world.folder().path() + "tree.xml").c_str()), 1);

    std::map<uint32_t, int> followers;
    for (int chain = 0; chain < 2000; ++chain) {
        tree.FindNextSkill();
        ASSERT_EQ(tree.GetSkillId(), 2u);
        tree.FindNextSkill();
        ++followers[tree.GetSkillId()];
    }
    // 2000 and 5000 of 10000 make 400 and 1000 of 2000 chains. The remaining 3000 fall back to
    // skill 1, whose own weight is 0.
    EXPECT_NEAR(followers[3], 400, 80);
    EXPECT_NEAR(followers[4], 1000, 80);
    EXPECT_NEAR(followers[1], 600, 80);
}

}  // namespace
