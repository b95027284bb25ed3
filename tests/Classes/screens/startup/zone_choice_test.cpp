/*
 * Checks which zone is offered to a player from three things: the zone he last used, the
 * recommended zones and the list of all zones. Each case writes these into the settings and the
 * two shared lists, then asks for the choice for accounts and the choice for channels, which may
 * differ.
 */
#include "Classes/screens/startup/zone_choice.h"

#include <gtest/gtest.h>

#include "platform/settings.h"

using namespace versionupdate;

namespace {

// Zones by number and state.
using Zones = std::vector<std::pair<int, int>>;

// The lists are shared by all cases, so the old zones have to go first.
void setZones(std::vector<tagGameServerInfo>& list, const Zones& zones)
{
    list.clear();
    for (const auto& [id, state] : zones)
        list.push_back({id, "", "", state});
}

TEST(ZoneChoice, PrefersTheLastZoneThenGoodOnes)
{
    const Zones open = {{1, 0}, {2, 2}, {3, 1}, {4, 0}};
    // By these cases state 0 is closed, 1 good and 2 full. With zone 9 gone and only the full zone
    // 2 recommended, accounts get the good zone 3 from the whole list, while channels stay with 2.
    const struct {
        const char* what;
        int last;
        Zones recommended;
        Zones all;
        int forAccounts;
        int forChannels;
    } cases[] = {
        {"the last zone, even closed", 4, {{3, 1}}, open, 4, 4},
        {"the last zone is gone", 9, {{2, 2}, {3, 1}}, open, 3, 3},
        {"it is gone, and all good ones are full", 9, {{2, 2}}, open, 3, 2},
        {"a newcomer where all good ones are full", 0, {{2, 2}}, open, 2, 2},
        {"a newcomer where the good one is closed", 0, {{1, 0}}, open, 3, 1},
        {"nothing is recommended", 0, {}, open, 3, 3},
        {"only full zones", 0, {}, {{1, 0}, {2, 2}, {4, 0}}, 2, 2},
        {"only closed zones", 0, {}, {{1, 0}, {4, 0}}, 4, 4},
        {"no zones", 3, {}, {}, 0, 0},
    };
    for (const auto& test : cases) {
        platform::settings::setInt("lastzoneid", test.last);
        setZones(GetRecommendServerListInfo(), test.recommended);
        setZones(GetServerListInfo(), test.all);
        EXPECT_EQ(ChooseZoneForAccounts().zone.id, test.forAccounts) << test.what;
        EXPECT_EQ(ChooseZoneForChannels().zone.id, test.forChannels) << test.what;
    }
}

}  // namespace
