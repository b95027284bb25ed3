/*
 * Does the sums for raising sprites and for taking them apart, and sends the request for training
 * to the server. For feeding, a needed amount of experience is turned into counts of food and
 * those into a price. For buying, StepsAhead lists what the coming steps cost, and the other
 * functions walk that list from its start. A refund adds up the steps already made and keeps back
 * a part that depends on the colour. Nothing here changes a sprite.
 */
#include "Classes/world/rules/role/sprite_training.h"

#include <algorithm>

#include "Classes/net/records/sprites.h"
#include "Classes/world/game.h"
#include "Classes/world/spirit/spirit.h"
#include "Classes/world/spirit/spirit_steps.h"

using ga::math::saturate;

namespace {

// 7 by 3 gives 3, and 6 by 3 gives 2. The divisor must not be 0.
int64_t dividedUp(int64_t amount, int64_t by)
{
    return amount / by + (amount % by > 0);
}

// All that went into its steps, those of its former colours, too.
int64_t spentOn(const SpiritSteps& steps, int colour, int reached)
{
    int64_t spent = 0;
    // The row it stands on is left out, as what went into that one is added by RefundFor from
    // starExp or levelExp.
    for (int row = 1; row < steps.row(colour, reached); ++row)
        spent += steps.experienceAt(row, colour);
    return spent;
}

}  // namespace

// Feeding

FoodCounts ChooseFood(int64_t experience, const SpriteFoods& foods)
{
    // One kind after the other, with all there is of better ones where that isn't enough.
    constexpr struct {
        size_t food;
        bool withSecond, withThird;
    } kMeals[] = {{0, false, false}, {1, false, false}, {0, true, false},
                  {2, false, false}, {1, false, true},  {0, true, true}};
    const auto all = [&](size_t food) { return int64_t{foods[food].experience} * foods[food].owned; };
    // The first meal that suffices wins. Take foods that give 10, 50 and 100, of which he has 3, 1
    // and 0, and a need of 70: seven of the first or two of the second are too many, but the
    // single second one leaves 20, which two of the first cover.
    for (const auto& meal : kMeals) {
        const SpriteFood& food = foods[meal.food];
        const int64_t rest = experience - (meal.withSecond ? all(1) : 0) - (meal.withThird ? all(2) : 0);
        // A food that gives nothing has to be skipped before the division.
        if (food.experience <= 0 || rest <= 0 || dividedUp(rest, food.experience) > food.owned)
            continue;
        FoodCounts counts = {0, meal.withSecond ? foods[1].owned : 0, meal.withThird ? foods[2].owned : 0};
        counts[meal.food] = static_cast<int>(dividedUp(rest, food.experience));
        return counts;
    }
    return {foods[0].owned, foods[1].owned, foods[2].owned};
}

int64_t PriceOf(const FoodCounts& counts, const SpriteFoods& foods)
{
    int64_t price = 0;
    for (size_t i = 0; i < counts.size(); ++i)
        price += int64_t{counts[i]} * foods[i].price;
    return price;
}

// Buying

std::vector<int64_t> StepsAhead(const CSpirit& sprite, SpriteGain gain)
{
    const bool isStars = gain == SpriteGain::Stars;
    const int limit = isStars ? sprite.GetMaxStarLimit(true) : sprite.GetMaxLevelLimit();
    std::vector<int64_t> steps;
    for (int step = isStars ? sprite.m_star : sprite.m_level; step < limit; ++step)
        steps.push_back(isStars ? sprite.GetUpStarNeedExp(step) : sprite.GetUpLevelNeedExp(step));
    // A sprite at its limit has no steps, and then there is no first one to reduce.
    if (!steps.empty())
        steps[0] -= isStars ? sprite.m_starExp : sprite.m_levelExp;
    return steps;
}

// With steps of 100 and 200, an experience of 250 reaches one and 300 reaches both, since a step
// that is paid exactly counts.
int StepsReached(std::span<const int64_t> steps, int64_t experience)
{
    int reached = 0;
    for (const int64_t step : steps) {
        experience -= step;
        if (experience < 0)
            break;
        ++reached;
    }
    return reached;
}

int PurchasesFor(int64_t experience, int64_t each)
{
    // At least one purchase, even where no experience is needed. `each` must not be 0.
    return std::max(saturate<int>(dividedUp(experience, each)), 1);
}

int MostPurchases(std::span<const int64_t> steps, int64_t each, int64_t affordable)
{
    int64_t experience = 0;
    int most = 1;
    for (size_t i = 0; i < steps.size(); ++i) {
        // Summed from the first step on, so the count covers all steps so far: 100 and 200 at 100
        // each take 3 purchases.
        experience += steps[i];
        const int count = PurchasesFor(experience, each);
        if (i > 0 && count >= affordable)
            break;
        most = count;
    }
    return most;
}

// Taking apart

SpriteRefund RefundFor(const SpriteGrown& sprite)
{
    const zConfigTable *kinds = GetSpriteBaseData(), *colours = GetSpriteConfigData();
    if (!kinds || !colours)
        return {};
    // DISRA is the percentage that is kept back: at 20 about 800 of 1000 come back.
    const float part = 1 - static_cast<float>(colours->cellToInt32(sprite.colour, "DISRA")) / 100;
    const auto refund = [part](int64_t spent) { return saturate<int>(static_cast<float>(spent) * part); };
    // REEXP belongs to the type of sprite and is refunded along with the stars, in the same
    // proportion.
    return {.essence = refund(int64_t{sprite.starExp} + kinds->cellToInt32(sprite.type, "REEXP") +
                              spentOn(kSpiritStars, sprite.colour, sprite.star)),
            .experience = refund(sprite.levelExp + spentOn(kSpiritLevels, sprite.colour, sprite.level))};
}

void SendSpriteTraining(uint32_t kind, int type, std::span<const SpriteGoods> goods, int essence)
{
    Cmd::tagMsgSpriteFeed request{};
    request.kind = kind;
    request.type = type;
    request.amount = essence;
    // Must equal the number of entries added below.
    request.count = static_cast<uint32_t>(goods.size());
    RecordWriter record(request);
    for (const SpriteGoods& given : goods) {
        Cmd::tagMsgSpriteFeed::Food entry{};
        Cmd::setText(entry.name, given.key);
        entry.count = given.count;
        record.add(entry);
    }
    SendMsgToServer(record.bytes());
}
