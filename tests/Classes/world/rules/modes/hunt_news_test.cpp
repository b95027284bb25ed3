/*
 * Checks the sentences made of a hunt's events. Each case fills one event, passes it with the
 * count of doublings to DescribeHunt, and compares the line shown, the line recorded, the
 * cool-down and the count that is left.
 */
#include "Classes/world/rules/modes/hunt_news.h"

#include <gtest/gtest.h>

#include "Classes/net/records/hunt.h"
#include "Classes/world/objects/goods.h"
#include "tests/support/test_world.h"

namespace {

TEST(HuntNews, TellWhatEachEventBrings)
{
    const TestWorld world({{TestWorld::kTexts,
                            "1,plain\n2,got %d\n3,found %s x%d\n4,wait %d\n50,pearl\n10227,something\n"
                            "27012,nothing\n27040,(%d times)\n"},
                           {"data/goods.csv", table("ID,index,nameid\npearl,7,50")}});
    CGoods::initnamedbtable();
    // The type decides what the sentence is filled with, and for type 9 the event does. Goods are
    // coloured in the shown line only, and those with an unknown index are called something. A
    // cool time of 3999 is told as 3 whole seconds but returned in full. Some events are recorded
    // without being shown, and an unknown type gives neither line.
    const struct {
        int type, number, goods, event, coolTime, sentence, doubled;
        const char *shown, *recorded;
        int coolDown, doubledAfter;
    } cases[] = {
        {0, 0, 0, 0, 0, 1, 2, "plain", "plain", 0, 2},
        {1, 5, 0, 0, 0, 2, 0, "got 5", "got 5", 0, 0},
        {7, 5, 0, 0, 0, 2, 2, "got 5(2 times)", "got 5(2 times)", 0, 0},
        {2, 5, 0, 0, 3000, 1, 2, "plain", "plain", 3000, 2},
        {8, 5, 0, 0, 3999, 4, 0, "wait 3", "wait 3", 3999, 0},
        {8, 5, 0, 0, -1, 2, 2, "got 5", "got 5", 0, 2},
        {3, 4, 7, 0, 0, 3, 3, "found <FONT color=#ff0000>pearl</FONT> x4(3 times)", "found pearl x4(3 times)",
         0, 0},
        {3, 1, 99, 0, 0, 3, 0, "found <FONT color=#ff0000>something</FONT> x1", "found something x1", 0, 0},
        {4, 0, 0, 0, 9, 1, 0, "", "plain", 0, 0},
        {6, 0, 0, 0, 0, 1, 0, "nothing", "nothing", 0, 0},
        {9, 0, 0, 1, 0, 1, 0, "plain", "plain", 0, 0},
        {9, 0, 0, 5, 0, 1, 0, "", "plain", 0, 0},
        {9, 1, 7, 11, 0, 3, 0, "found <FONT color=#ff0000>pearl</FONT> x1", "found pearl x1", 0, 0},
        {9, 8, 0, 10, 0, 2, 2, "got 8(2 times)", "got 8(2 times)", 0, 0},
        {9, 8, 0, 2, 0, 2, 0, "", "", 0, 0},
        {-1, 8, 0, 0, 0, 2, 0, "", "", 0, 0},
    };
    for (const auto& c : cases) {
        Cmd::tagHuntTips event;
        event.type = c.type;
        event.number = c.number;
        event.goodsIndex = c.goods;
        event.event = c.event;
        event.coolTime = c.coolTime;
        event.sentence = c.sentence;
        // DescribeHunt changes the count through its reference, so it gets a copy. An event that
        // uses the doubling sets it to 0, while a plain one such as type 0 leaves it at 2.
        int doubled = c.doubled;
        const HuntNews news = DescribeHunt(event, doubled);
        const auto name = testing::Message() << "type " << c.type << ", event " << c.event;
        EXPECT_EQ(news.shown, c.shown) << name;
        EXPECT_EQ(news.recorded, c.recorded) << name;
        EXPECT_EQ(news.coolDown, c.coolDown) << name;
        EXPECT_EQ(doubled, c.doubledAfter) << name;
    }
}

}  // namespace
