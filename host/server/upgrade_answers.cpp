// What a player does to his equipment, at the prices that his screens show.
#include <algorithm>
#include <charconv>

#include "Classes/data/data_tables.h"
#include "Classes/data/good_property.h"
#include "Classes/data/json.h"
#include "Classes/world/rules/gear/upgrade_cost.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

constexpr int kMostTries = 10;

// What one more step of a piece costs; it may fail.
struct Step {
    EGoodProperty property;
    std::string material;
    int count;
    int money;
    int odds;  // percent
};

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
void tryToGrow(GameLink& link, Realm& realm, const std::string& uuid, int times, Step (*next)(const Item&),
               Tell tell)
{
    for (int i = 0; i < std::min(times, kMostTries); ++i) {
        const Item* item = realm.player() ? findItem(*realm.player(), uuid) : nullptr;
        if (!item)
            return;
        const Step step = next(*item);
        if (numberOf(*item, step.property) >= gradeOf(*item).GetCap() ||
            static_cast<int64_t>(realm.player()->purse.money) < step.money ||
            (step.count > 0 && !take(link, realm, step.material, step.count)))
            return;
        if (step.money > 0)
            take(link, realm, "money", step.money);
        const bool isSuccess = realm.roll(step.odds);
        Item& piece = *findItem(*realm.player(), uuid);
        for (const auto& [counter, material] : kMaterialsPutIn) {
            if (material == step.material)
                piece.properties[counter] += step.count;
        }
        piece.properties[step.property] += isSuccess;
        sendPiece(link, realm, piece);
        tell(isSuccess);
    }
}

void enhance(GameLink& link, Realm& realm, const std::string& uuid, int times)
{
    tryToGrow(link, realm, uuid, times, nextLevel,
              [&](bool isSuccess) { callClient(link, "PlayQiangHuaEffect", isSuccess ? "1" : "0"); });
    callClient(link, "PlayQiangHuaEffect", "-1");
}

void addStars(GameLink& link, Realm& realm, const std::string& uuid, int times)
{
    tryToGrow(link, realm, uuid, times, nextStar,
              [&](bool isSuccess) { callClient(link, "starred", isSuccess ? "1" : ""); });
    callClient(link, "starred", "stop");
}

// "key:n@key:n", for gold.
void sell(GameLink& link, Realm& realm, const std::string& list, int then)
{
    const std::vector<Goods> wares = ParseGoods(list);
    int64_t price = 0;
    for (const Goods& ware : wares) {
        const int pieces = std::max(GetSimpleBuyTable()->cellToInt32(ware.key, "num"), 1);
        price +=
            int64_t{std::max(ware.count, 0)} * GetSimpleBuyTable()->cellToInt32(ware.key, "price") / pieces;
    }
    if (price < 1 || price > INT_MAX)
        return;
    // They are to be used at once: a letter would be of no help.
    if (!std::ranges::all_of(wares, [&](const Goods& ware) { return hasRoom(realm, ware.key, ware.count); }))
        return tell(link, kBagIsFull);
    if (!take(link, realm, "gold", static_cast<int>(price)))
        return;
    for (const Goods& ware : wares)
        give(link, realm, ware.key, ware.count);
    callClient(link, "CBuyWin", std::to_string(then));
}

// What a new piece takes over of the one that is worn, which loses it.
void inherit(GameLink& link, Realm& realm, const std::string& from, const std::string& to)
{
    Role* role = realm.player();
    Item* source = role ? findItem(*role, from) : nullptr;
    Item* target = role ? findItem(*role, to) : nullptr;
    if (!source || !target || source == target)
        return;
    const CarryOver carried = CalculateLastUp(
        gradeOf(*source), {numberOf(*source, EGP_GOODSLEVEL), numberOf(*source, EGP_EUIP_STAR)},
        gradeOf(*target));
    target->properties[EGP_GOODSLEVEL] = carried.levels;
    target->properties[EGP_EUIP_STAR] = carried.stars;
    source->properties[EGP_GOODSLEVEL] = source->properties[EGP_EUIP_STAR] = 0;
    for (const auto& [counter, material] : kMaterialsPutIn)
        target->properties[counter] += std::exchange(source->properties[counter], 0);
    fitHoles(*target);
    for (int hole = EGP_HOLE_WEAPEAN; hole <= EGP_HOLE_GEM_8; ++hole) {
        const bool hasHole = hole == EGP_HOLE_WEAPEAN
                                 ? target->properties.contains(hole)
                                 : hole - EGP_HOLE_WEAPEAN <= numberOf(*target, EGP_HOLE_NUM);
        if (hasHole && numberOf(*source, hole) != 0)
            std::swap(source->properties[hole], target->properties[hole]);
    }
    sendPiece(link, realm, *source);
    sendPiece(link, realm, *target);
    callClient(link, "inherited", to);
}

// A piece of equipment from its blueprint.
void compose(GameLink& link, Realm& realm, const std::string& uuid)
{
    Role* role = realm.player();
    const Item* blueprint = role ? findItem(*role, uuid) : nullptr;
    const zConfigTable* recipes = GetCompundTable();
    if (!blueprint || !recipes)
        return;
    const int recipe = numberOf(*blueprint, EGP_BULEPRINT);
    const std::vector<Goods> materials = ParseGoods(recipes->cell(recipe, "material"));
    const int money = recipes->cellToInt32(recipe, "compundmoney");
    const bool hasAll = std::ranges::all_of(
        materials, [&](const Goods& material) { return countInBag(*role, material.key) >= material.count; });
    if (!hasAll || role->purse.money < static_cast<uint32_t>(money) || !takeItem(link, realm, uuid, 1))
        return;
    for (const Goods& material : materials)
        take(link, realm, material.key, material.count);
    if (money > 0)
        take(link, realm, "money", money);
    give(link, realm, recipes->cell(recipe, "origname"), 1);
}

}  // namespace

void addUpgradeAnswers(GameServer& server, Realm& realm)
{
    const auto answer = [&](const char* name, auto act) {
        server.setFunction(name, [&realm, act](GameLink& link, const std::string& text) {
            act(link, realm, Json::parse(text));
            return "";
        });
    };
    answer("upgradegoods", [](GameLink& link, Realm& realm, const Json& call) {
        enhance(link, realm, call.at(0).text(), call.at(4).number());
    });
    answer("equipupstar", [](GameLink& link, Realm& realm, const Json& call) {
        addStars(link, realm, call.at(0).text(), 1);
    });
    answer("upstar10", [](GameLink& link, Realm& realm, const Json& call) {
        addStars(link, realm, call.at(0).text(), call.at(2).number());
    });
    answer("simplebuymore", [](GameLink& link, Realm& realm, const Json& call) {
        sell(link, realm, call.at(0).text(), call.at(1).number());
    });
    answer("inherit", [](GameLink& link, Realm& realm, const Json& call) {
        inherit(link, realm, call.at(0).text(), call.at(1).text());
    });
    answer("compundgoods",
           [](GameLink& link, Realm& realm, const Json& call) { compose(link, realm, call.at(0).text()); });
}

}  // namespace host
