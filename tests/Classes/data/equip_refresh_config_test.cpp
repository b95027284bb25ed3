/*
 * Loads an XML file of refresh costs and checks each lookup against entries that are complete,
 * incomplete, repeated or absent. GetSpend takes the level, then pinzhi, then wtype, and gives
 * null if one of them has no entry.
 */
#include "Classes/data/equip_refresh_config.h"

#include <gtest/gtest.h>

#include "tests/support/temp_folder.h"

namespace {

TEST(EquipRefreshConfig, KnowsExactlyWhatTheFileHas)
{
    const TempFolder folder;
    // The second washtype 2 is empty and must not wipe out the first. Level 30 of type 4 exists
    // but has no colours.
    folder.write("wash.xml", R"(<costs>
        <washtype wtype="2">
            <equplev lev="30">
                <color pinzhi="1" replacegoods="dust" repalcenum="4" money="100" gold="5" fixgold="7"/>
                <color pinzhi="2" repalcenum="4" money="200"/>
                <color pinzhi="5" money="900"/>
            </equplev>
        </washtype>
        <washtype wtype="2"/>
        <washtype wtype="4"><equplev lev="30"/></washtype>
        <refreshtype ftype="1" costaddon="1.5" orange="12"/>
        <coloradd red_max="90"/><coloradd red_max="1"/>
        <lockproperty><lockaddon num="2" addon="1.25"/><lockaddon addon="9"/></lockproperty>
    </costs>)");
    CEquipRefreshConfig config;
    ASSERT_TRUE(config.loadxml((folder.path() + "wash.xml").c_str()));
    // A failed load leaves the earlier content in place, as the checks below show.
    EXPECT_FALSE(config.loadxml((folder.path() + "missing.xml").c_str()));

    const SpendInfo::Cost* blue = config.GetSpend(30, 1, 2);
    ASSERT_TRUE(blue);
    EXPECT_EQ(std::tie(blue->replacegoods, blue->repalcenum, blue->money, blue->gold, blue->fixgold),
              std::tuple("dust", 4, 100, 5, 7));
    // Without replacegoods the 4 in the file is dropped.
    EXPECT_EQ(config.GetSpend(30, 2, 2)->repalcenum, 0);
    EXPECT_FALSE(config.GetSpend(31, 1, 2));
    EXPECT_FALSE(config.GetSpend(30, 5, 2));
    EXPECT_FALSE(config.GetSpend(30, 0, 4));
    EXPECT_EQ(config.GetRefreshContent(1)->orange, 12);
    // The first coloradd wins over the later 1.
    EXPECT_EQ(config.red_max, 90);
    EXPECT_EQ(config.GetLockAddon(2), 1.25f);
    // An unlisted number gives 3; the entry without num doesn't count as 0.
    EXPECT_EQ(config.GetLockAddon(0), 3);
}

}  // namespace
