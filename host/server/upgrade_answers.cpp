// What a player does to his equipment, at the prices that his screens show.
#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/world/rules/gear/upgrade_cost.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "host/server/game_server.h"

namespace host {

namespace {

// Limits the count that the client sends, so one call can't run longer than this.
constexpr int kMostTries = 10;

// What one more step of a piece costs; it may fail.
struct Step {
    // The property that a success raises by one, and that is held against the cap.
    EGoodProperty property;
    std::string material;
    int count;
    int money;
    int odds;  // percent
};

// Asks for the price of the level after the present one: at level 4 that of level 5. Money is 0,
// so levels cost runes alone.
Step nextLevel(const Item& item)
{
    EquipGrade grade = gradeOf(item);
    grade.levelLimit = grade.GetCap();
    const UpgradeCost cost = GetUpgradeExpend(grade, numberOf(item, EGP_GOODSLEVEL) + 1);
    return {EGP_GOODSLEVEL, cost.rune, cost.runeCount, 0, cost.odds};
}

Step nextStar(const Item& item)
{
    const StarCost cost = CalCulateUpStarInfo(gradeOf(item), numberOf(item, EGP_EUIP_STAR) + 1);
    return {EGP_EUIP_STAR, cost.material, cost.materialCount, cost.money, cost.odds};
}

// Calls `tell` with how each try has ended. Ends early at the cap, and when something is lacking.
template <class Tell>
void tryToGrow(Player& player, const std::string& uuid, int times, Step (*next)(const Item&), Tell tell)
{
    for (int i = 0; i < std::min(times, kMostTries); ++i) {
        // Looked up anew in each round and again after the payment, so that no pointer is used
        // across a change to the bag. The step is a copy and stays valid.
        const Item* item = findItem(player.role, uuid);
        if (!item)
            return;
        const Step step = next(*item);
        // The order matters: take both tests and pays, so it comes last. Earlier, the material
        // would be gone when the piece is at its cap or the money is short.
        if (numberOf(*item, step.property) >= gradeOf(*item).GetCap() ||
            static_cast<int64_t>(player.role.purse.money) < step.money ||
            (step.count > 0 && !player.take(step.material, step.count)))
            return;
        if (step.money > 0)
            player.take("money", step.money);
        // Rolled after the payment, so a failed try costs the same as a good one.
        const bool isSuccess = player.realm.roll(step.odds);
        Item& piece = *findItem(player.role, uuid);
        // Counts what has been put into the piece, failed tries included; inherit later moves
        // these counters to another piece.
        for (const auto& [counter, material] : kMaterialsPutIn) {
            if (material == step.material)
                piece.properties[counter] += step.count;
        }
        // The bool adds 1 for a success and 0 for a failure.
        piece.properties[step.property] += isSuccess;
        player.sendPiece(piece);
        tell(isSuccess);
    }
}

void enhance(Player& player, const std::string& uuid, int times)
{
    tryToGrow(player, uuid, times, nextLevel,
              [&](bool isSuccess) { player.call("PlayQiangHuaEffect", isSuccess ? "1" : "0"); });
    // Sent after the last try, and also when none was possible, so the client gets an end in
    // either case.
    player.call("PlayQiangHuaEffect", "-1");
}

void addStars(Player& player, const std::string& uuid, int times)
{
    tryToGrow(player, uuid, times, nextStar,
              [&](bool isSuccess) { player.call("starred", isSuccess ? "1" : ""); });
    player.call("starred", "stop");
}

// "key:n@key:n", for gold.
void sell(Player& player, const std::string& list, int then)
{
    const std::vector<Goods> wares = ParseGoods(list);
    int64_t price = 0;
    for (const Goods& ware : wares) {
        // The price is for a bundle of "num" pieces; a num below 1 counts as 1. Multiplying before
        // dividing keeps the fraction to the end: 7 pieces at 10 for 3 cost 70 / 3 = 23. The 64
        // bits hold products that an int could not.
        const int pieces = std::max(GetSimpleBuyTable()->cellToInt32(ware.key, "num"), 1);
        price +=
            int64_t{std::max(ware.count, 0)} * GetSimpleBuyTable()->cellToInt32(ware.key, "price") / pieces;
    }
    // Refuses a list that comes to nothing, and a sum that the cast to int below would cut.
    if (price < 1 || price > INT_MAX)
        return;
    // They are to be used at once: a letter would be of no help.
    if (!std::ranges::all_of(wares, [&](const Goods& ware) { return player.hasRoom(ware.key, ware.count); }))
        return player.tell(kBagIsFull);
    // Taken only after the price and the room have been checked, so a refusal costs nothing.
    if (!player.take("gold", static_cast<int>(price)))
        return;
    for (const Goods& ware : wares)
        player.give(ware.key, ware.count);
    player.call("CBuyWin", std::to_string(then));
}

// What a new piece takes over of the one that is worn, which loses it.
void inherit(Player& player, const std::string& from, const std::string& to)
{
    Item* source = findItem(player.role, from);
    Item* target = findItem(player.role, to);
    // The same piece as source and target would lose its levels and stars when the source is
    // cleared below.
    if (!source || !target || source == target)
        return;
    const CarryOver carried = CalculateLastUp(
        gradeOf(*source), {numberOf(*source, EGP_GOODSLEVEL), numberOf(*source, EGP_EUIP_STAR)},
        gradeOf(*target));
    target->properties[EGP_GOODSLEVEL] = carried.levels;
    target->properties[EGP_EUIP_STAR] = carried.stars;
    source->properties[EGP_GOODSLEVEL] = source->properties[EGP_EUIP_STAR] = 0;
    // The counters are added to what the target already holds, and the source is left with 0.
    for (const auto& [counter, material] : kMaterialsPutIn)
        target->properties[counter] += std::exchange(source->properties[counter], 0);
    // Must come before the loop, which reads from the target which holes it has.
    fitHoles(*target);
    for (int hole = EGP_HOLE_WEAPEAN; hole <= EGP_HOLE_GEM_8; ++hole) {
        // The weapon hole exists if its property does; the others are numbered by their distance
        // from it, so with EGP_HOLE_NUM at 3 the first three count. What finds no hole in the
        // target stays in the source, and what the target held there goes back to the source by
        // the swap.
        const bool hasHole = hole == EGP_HOLE_WEAPEAN
                                 ? target->properties.contains(hole)
                                 : hole - EGP_HOLE_WEAPEAN <= numberOf(*target, EGP_HOLE_NUM);
        if (hasHole && numberOf(*source, hole) != 0)
            std::swap(source->properties[hole], target->properties[hole]);
    }
    player.sendPiece(*source);
    player.sendPiece(*target);
    player.call("inherited", to);
}

// A piece of equipment from its blueprint.
void compose(Player& player, const std::string& uuid)
{
    const Item* blueprint = findItem(player.role, uuid);
    const zConfigTable* recipes = GetCompundTable();
    if (!blueprint || !recipes)
        return;
    // Read before the blueprint is taken from the bag, since the pointer isn't to be used after
    // that.
    const int recipe = numberOf(*blueprint, EGP_BULEPRINT);
    const std::vector<Goods> materials = ParseGoods(recipes->cell(recipe, "material"));
    const int money = recipes->cellToInt32(recipe, "compundmoney");
    const bool hasAll = std::ranges::all_of(materials, [&](const Goods& material) {
        return countInBag(player.role, material.key) >= material.count;
    });
    // takeItem changes the bag and so stands last, after materials and money are known to suffice.
    if (!hasAll || player.role.purse.money < static_cast<uint32_t>(money) || !player.takeItem(uuid, 1))
        return;
    for (const Goods& material : materials)
        player.take(material.key, material.count);
    if (money > 0)
        player.take("money", money);
    player.give(recipes->cell(recipe, "origname"), 1);
}

}  // namespace

void addUpgradeAnswers(GameServer& server)
{
    // The number of tries comes from the client, as the fifth argument here and as the third for
    // "upstar10"; tryToGrow limits both.
    server.onCall("upgradegoods", [](Player& player, const Json& call) {
        enhance(player, call.at(0).text(), call.at(4).number());
    });
    server.onCall("equipupstar", [](Player& player, const std::string& uuid) { addStars(player, uuid, 1); });
    server.onCall("upstar10", [](Player& player, const Json& call) {
        addStars(player, call.at(0).text(), call.at(2).number());
    });
    server.onCall("simplebuymore", sell);
    server.onCall("inherit", inherit);
    server.onCall("compundgoods", compose);
}

}  // namespace host
