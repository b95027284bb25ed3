// The layers in which a boss's health is shown.
#include <gtest/gtest.h>

#include "Classes/screens/stages/panel/enemybossnamebarpage.h"

namespace {

TEST(HealthLayers, ChangeTheirColoursAsTheyAreLost)
{
    // In the first row five layers share 1000, so each holds 200: 450 is two full layers and 50 of
    // the next, a part of 0.25, with three left. `under` is the icon after `icon`, or 0 beneath
    // the last layer. Twice the health of the last row doesn't fit into 32 bits.
    constexpr struct {
        uint32_t hp, maxHP;
        int count;
        int full;
        float part;
        unsigned icon, under;
        int left;
    } kCases[] = {
        {450, 1000, 5, 2, 0.25f, 93, 94, 3},
        {1000, 1000, 5, 5, 0, 91, 92, 5},
        {250, 1000, 5, 1, 0.25f, 94, 95, 2},
        {150, 1000, 5, 0, 0.75f, 95, 0, 1},
        {0, 1000, 5, 0, 0, 95, 0, 1},
        {9, 10, 0, 0, 0.9f, 95, 0, 1},  // a table without layers
        {3, 3, 20, 3, 0, 91, 92, 4},    // more layers than health
        {0xFFFFFFFF, 0xFFFFFFFF, 2, 2, 0, 91, 92, 2},
    };
    for (const auto& expected : kCases) {
        SCOPED_TRACE(expected.hp);
        const HealthLayers layers(expected.hp, expected.maxHP, expected.count);
        EXPECT_EQ(layers.full, expected.full);
        EXPECT_NEAR(layers.part, expected.part, 0.01);
        EXPECT_EQ(layers.icon, expected.icon);
        EXPECT_EQ(layers.under, expected.under);
        EXPECT_EQ(layers.left, expected.left);
    }
}

}  // namespace
