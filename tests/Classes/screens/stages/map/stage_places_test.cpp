/*
 * Writes a file of map places into a test world and checks what LoadStagePlaces makes of it. The
 * places come from the screen whose size is that of the design, and the other screen must be
 * passed over. Bad numbers are mended: a left of -8 becomes 0, a width of 0.5 or -3 becomes 20,
 * and a height of 30.7 counts as 30, so 5.5 leads to 35.5. A file that doesn't exist gives no
 * places.
 */
#include "Classes/screens/stages/map/stage_places.h"

#include <gtest/gtest.h>

#include "ga/graphics/graphics.h"
#include "tests/support/test_world.h"

namespace {

TEST(StagePlaces, AreThoseOfTheScreenAndNeverEmpty)
{
    TestWorld world;
    const std::string size = "wide=\"" + std::to_string(ga::graphics::GetDesignWidth()) + "\" high=\"" +
                             std::to_string(ga::graphics::GetDesignHeight()) + "\"";
    world.write("data/paths.xml", "<a><screen " + size + R"(><mapinformation mapid="2">
        <rectanglesize id="0" left="1" top="1" wide="1" high="1"/>
        <rectanglesize id="1" left="-8" top="5.5" wide="0.5" high="30.7" imagesetid="3" iconid="4"/>
        <rectanglesize id="7" wide="-3"/></mapinformation>
        <mapinformation mapid="10"><rectanglesize id="1"/></mapinformation></screen>
        <screen wide="1" high="1"><mapinformation mapid="2"><rectanglesize id="1"/></mapinformation></screen></a>)");
    StagePlaces places = LoadStagePlaces("data/paths.xml");
    EXPECT_EQ(places.size(), 1u);
    ASSERT_EQ(places[2].size(), 2u);
    const auto& [rect, imageSet, icon] = places[2][0];
    EXPECT_EQ(rect.left, 0);
    EXPECT_EQ(rect.right, 20);
    EXPECT_EQ(rect.top, 5.5f);
    EXPECT_EQ(rect.bottom, 35.5f);
    EXPECT_EQ(imageSet, 3u);
    EXPECT_EQ(icon, 4u);
    EXPECT_EQ(places[2][1].rect.right, 20);
    EXPECT_TRUE(LoadStagePlaces("data/none.xml").empty());
}

}  // namespace
