/*
 * Feeds touches straight into a KineticList, without a page or a screen, and checks its offset and
 * the row it reports; y grows upwards, and SetCount also moves the swing on by one frame.
 */
#include "Classes/screens/kit/kinetic_list.h"

#include <gtest/gtest.h>

namespace {

class KineticListTest : public testing::Test {
protected:
    KineticListTest()
    {
        list_.Place({100, 300, 100, 400}, {100, 300, 350, 400});  // six rows of 50 in sight
        list_.SetCount(10);
    }
    // Drags from one height to another in two moves.
    void drag(float from, float to)
    {
        // Equal halves, so the last move, which sets the speed of the swing, is half the distance.
        const float middle = (from + to) / 2;
        list_.TouchBegan({1, {200, from}, {200, from}, {200, from}});
        list_.TouchMoved({1, {200, from}, {200, from}, {200, middle}});
        list_.TouchMoved({1, {200, from}, {200, middle}, {200, to}});
        EXPECT_EQ(list_.TouchEnded({1, {200, from}, {200, to}, {200, to}}), KineticList::kNone);
    }
    // Gives the row hit, or kNone.
    int tap(float x, float y)
    {
        const platform::Touch touch{1, {x, y}, {x, y}, {x, y}};
        list_.TouchBegan(touch);
        return list_.TouchEnded(touch);
    }

    KineticList list_;
};

TEST_F(KineticListTest, SwingsOnAfterADragAndStopsAtItsEnds)
{
    drag(200, 240);
    EXPECT_EQ(list_.GetOffset(), 40);
    for (int frame = 0; frame < 100; ++frame)
        list_.SetCount(10);
    EXPECT_NEAR(list_.GetOffset(), 40 + 20 * 4.94, 1);
    // Ten rows of 50 less the 300 in sight leave 200 as the largest offset.
    drag(120, 380);
    EXPECT_EQ(list_.GetOffset(), 200);
    drag(380, 120);
    EXPECT_EQ(list_.GetOffset(), 0);
    // Three rows fill only 150 of 300, so nothing can scroll.
    list_.SetCount(3);
    drag(120, 380);
    EXPECT_EQ(list_.GetOffset(), 0);
}

TEST_F(KineticListTest, TellsWhichRowWasTapped)
{
    EXPECT_EQ(tap(200, 390), 0);
    EXPECT_EQ(tap(200, 110), 5);
    EXPECT_EQ(tap(90, 390), KineticList::kNone);
    drag(200, 240);
    // At offset 40 the point is (400 - 390 + 40) / 50 = 1 row down.
    EXPECT_EQ(tap(200, 390), 1);
    list_.SetCount(1);
    EXPECT_EQ(tap(200, 300), KineticList::kNone);
}

TEST_F(KineticListTest, EndsWithItsRowsAlsoWithoutALayout)
{
    list_.Place({}, {});
    list_.SetCount(10);
    // Without a row height the view never fills up, so the count has to end the visit.
    list_.VisitRows([](int row, const RECTF&) { EXPECT_LT(row, 10); });
}

}  // namespace
