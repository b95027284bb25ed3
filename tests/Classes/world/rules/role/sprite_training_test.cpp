/*
 * Checks the arithmetic of training a sprite: which foods to feed, how many purchases to offer,
 * and what is given back for a sprite. The first two work on plain numbers passed in, so they need
 * no world. The refund looks its rates up in three tables, which a TestWorld has to supply before
 * RefundFor is called.
 */
#include "Classes/world/rules/role/sprite_training.h"

#include <gtest/gtest.h>

#include "tests/support/test_world.h"

namespace {

TEST(SpriteTraining, TakesThePlainestFoodThatIsEnough)
{
    constexpr SpriteFood kRice = {.experience = 5, .owned = 1, .price = 1}, kCake = {10, 1, 20},
                         kHoney = {50, 1, 300}, kNone = {};
    // One of each food is owned. A need of 12 takes rice and cake, 5 + 10, when there is no honey;
    // 30 is more than those 15, so honey goes alone. A need that can't be met, such as 500, takes
    // all there is.
    const struct {
        int64_t need;
        SpriteFood second, third;
        FoodCounts expected;
        int64_t price;
    } kCases[] = {
        {5, kCake, kHoney, {1, 0, 0}, 1},     {7, kCake, kHoney, {0, 1, 0}, 20},
        {12, kCake, kNone, {1, 1, 0}, 21},    {30, kCake, kHoney, {0, 0, 1}, 300},
        {60, kCake, kHoney, {0, 1, 1}, 320},  {65, kCake, kHoney, {1, 1, 1}, 321},
        {500, kCake, kHoney, {1, 1, 1}, 321}, {7, kNone, kNone, {1, 0, 0}, 1},
    };
    for (const auto& meal : kCases) {
        const SpriteFoods foods = {kRice, meal.second, meal.third};
        EXPECT_EQ(ChooseFood(meal.need, foods), meal.expected) << meal.need;
        EXPECT_EQ(PriceOf(meal.expected, foods), meal.price);
    }
}

TEST(SpriteTraining, OffersAsManyPurchasesAsBringAWholeStep)
{
    // Three steps of 100 at 50 a purchase make 6. With means for 5 purchases the answer drops to
    // 4, since a fifth would bring 250 and finish no further step.
    const std::vector<int64_t> steps = {100, 100, 100};
    EXPECT_EQ(MostPurchases(steps, 50, 100), 6);
    EXPECT_EQ(MostPurchases(steps, 50, 5), 4) << "the third step is too dear";
    EXPECT_EQ(MostPurchases(steps, 50, 0), 2) << "he may look at the next one";
    EXPECT_EQ(MostPurchases(steps, 1000, 100), 1);
    EXPECT_EQ(StepsReached(steps, 99), 0);
    EXPECT_EQ(StepsReached(steps, 200), 2);
    EXPECT_EQ(StepsReached(steps, 5000), 3) << "there are no more";
}

TEST(SpriteTraining, GivesBackAPartOfWhatWentIntoASprite)
{
    // Row 4 holds 99 in both columns, so counting one step too many would show at once.
    const TestWorld world({{"data/sprite.csv", table("ID,REEXP\n7,20")},
                           {"data/spriteup.csv", table("ID,STAR,LEVEL\n1,10,1\n2,10,2\n3,10,3\n4,99,99")},
                           {"data/spriteconfig.csv", table("ID,MSTAR,MLEVEL,STARUPRA,LVUPRA,DISRA\n"
                                                           "1,2,2,1,1,0\n2,4,4,2,3,50\n3,6,6,1,1,100")}});
    const SpriteRefund fresh = RefundFor({.type = 7, .colour = 1, .star = 1, .level = 1});
    EXPECT_EQ(fresh.essence, 20);
    EXPECT_EQ(fresh.experience, 0);
    // Two stars and two levels of the first colour, and one each of the second.
    const SpriteRefund grown =
        RefundFor({.type = 7, .colour = 2, .star = 2, .level = 2, .starExp = 7, .levelExp = 4});
    // Rows 1 to 3 add up to 30 stars' worth, times STARUPRA 2 of the sprite's own colour for all
    // three steps. DISRA 50 then takes half: 87 / 2 gives 43.
    EXPECT_EQ(grown.essence, (7 + 20 + 2 * 30) / 2);
    EXPECT_EQ(grown.experience, (4 + 3 * 6) / 2);
    // DISRA 100 leaves nothing, not even of the 50 in starExp.
    EXPECT_EQ(RefundFor({.type = 7, .colour = 3, .star = 1, .level = 1, .starExp = 50}).essence, 0);
}

}  // namespace
