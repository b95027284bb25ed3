/*
 * Checks the order in which partners are offered, an exchanging sort for stars, and the price of
 * ending a star's wait. SortPartners puts the two strongest in front and sorts the rest by cost,
 * with the stronger first where costs are equal. All of it works on values made here, with no
 * world or tables.
 */
#include "Classes/world/rules/social/mercenaries.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

Partner makePartner(int id, uint32_t power, int cost)
{
    return {.id = id, .power = power, .isFree = cost == 0, .cost = cost};
}

std::vector<int> sorted(std::vector<Partner> partners)
{
    SortPartners(partners);
    std::vector<int> ids;
    for (const Partner& partner : partners)
        ids.push_back(partner.id);
    return ids;
}

TEST(Mercenaries, TheStrongestPartnersComeFirstThenTheCheapest)
{
    EXPECT_THAT(sorted({makePartner(1, 100, 0), makePartner(2, 200, 50)}), ElementsAre(2, 1));
    // 2 and 4 lead with powers 60 and 50. Of the others, 3 and 1 cost nothing and come before 5,
    // although 5 is stronger than both.
    EXPECT_THAT(sorted({makePartner(1, 10, 0), makePartner(2, 60, 20), makePartner(3, 30, 0),
                        makePartner(4, 50, 90), makePartner(5, 40, 10)}),
                ElementsAre(2, 4, 3, 1, 5));
    EXPECT_THAT(sorted({makePartner(1, 90, 5), makePartner(2, 80, 5), makePartner(3, 20, 10),
                        makePartner(4, 30, 10), makePartner(5, 10, 4)}),
                ElementsAre(1, 2, 5, 4, 3));
}

TEST(Mercenaries, EqualStarsChangePlaces)
{
    // The letters tell equal stars apart: A stood before B and ends up behind it. A stable sort
    // would keep them in place and fail here.
    std::vector<std::pair<int, char>> stars = {{1, ' '}, {2, 'A'}, {2, 'B'}, {3, ' '}};
    SortByExchange(stars, [](const auto& star) { return star.first; });
    EXPECT_THAT(stars,
                ElementsAre(std::pair(3, ' '), std::pair(2, 'B'), std::pair(2, 'A'), std::pair(1, ' ')));
}

TEST(Mercenaries, TheWaitForAStarIsPaidByFiveMinutes)
{
    // Each 300 seconds begun cost 5, so 301 cost 10.
    for (const auto& [seconds, price] : {std::pair(0, 0), {1, 5}, {300, 5}, {301, 10}, {1800, 30}})
        EXPECT_EQ(GetStarCooldownPrice(seconds), price) << seconds;
}

}  // namespace
