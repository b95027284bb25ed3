/*
 * Checks the verdict on a second piece of gear against the one worn. Each case fills two goods
 * from property maps and compares them. A base property that is missing counts against a piece
 * however high its others are, and gains mixed with losses give Unclear. The extra properties are
 * weighed once the base ones are equal.
 */
#include "Classes/world/rules/gear/equip_comparison.h"

#include <gtest/gtest.h>

#include "Classes/world/objects/goods.h"

namespace {

using enum EquipVerdict;
using Properties = std::map<EGoodProperty, unsigned>;

TEST(EquipComparison, CountsThePropertiesAndThenTheExtraOnes)
{
    const Properties kPlain = {{EGP_BASEATTACKADD, 20}, {EGP_BASEHP, 100}};
    // insert leaves keys that are already present, so a case's own value would win over the plain
    // one.
    const auto with = [&](Properties more) {
        more.insert(kPlain.begin(), kPlain.end());
        return more;
    };
    const struct {
        Properties worn, other;
        EquipVerdict verdict;
    } kCases[] = {
        {kPlain, kPlain, Equal},
        {kPlain, {{EGP_BASEATTACKADD, 99}}, Worse},
        {{{EGP_BASEATTACKADD, 99}}, kPlain, Better},
        {kPlain, {{EGP_BASEATTACKADD, 99}, {EGP_BASEMP, 99}}, Unclear},
        {kPlain, {{EGP_BASEATTACKADD, 21}, {EGP_BASEHP, 100}}, Better},
        {kPlain, {{EGP_BASEATTACKADD, 19}, {EGP_BASEHP, 100}}, Worse},
        {kPlain, {{EGP_BASEATTACKADD, 21}, {EGP_BASEHP, 99}}, Unclear},
        // 10 x 2.5 against 3 x 6; then a value of its own without a kind, which is worth nothing.
        {with({{EGP_EXTRA_1, EGP_EXTRA_BOSSHURT}, {EGP_EXTRA_VALUE_1, 3}}),
         with({{EGP_EXTRA_6, EGP_EXTRA_DODGE}, {EGP_EXTRA_VALUE_6, 10}}), Better},
        {with({{EGP_EXTRA_2, EGP_EXTRA_ATTACK}, {EGP_EXTRA_VALUE_2, 1}}), with({{EGP_EXTRA_VALUE_2, 500}}),
         Worse},
    };
    for (const auto& expected : kCases) {
        // Adds the index of the case to a failure, since the cases have no names.
        SCOPED_TRACE(&expected - kCases);
        CGoods worn, other;
        for (const auto& [property, value] : expected.worn)
            worn.setEGP(property, value);
        for (const auto& [property, value] : expected.other)
            other.setEGP(property, value);
        EXPECT_EQ(CheckGoodsBetter(&worn, &other), expected.verdict);
        // With nothing worn there is no base for a comparison, whatever the other piece has.
        EXPECT_EQ(CheckGoodsBetter(nullptr, &other), Unclear);
    }
}

}  // namespace
