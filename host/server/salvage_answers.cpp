// What the player parts with: goods for their price, and equipment for what is in it.
#include <algorithm>
#include <map>

#include "Classes/world/rules/gear/gem_values.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "host/server/game_server.h"

namespace host {

namespace {

using Yield = std::map<std::string, int>;

constexpr int kNothingToBreakUp = 60896;  // text

// Adds up three sources: the refunds in the row for the piece, the materials counted on the piece
// itself, and its gems. The same material from several sources ends in one sum.
void addMaterials(const Player& player, const Item& piece, Yield& yield)
{
    const zConfigTable& refunds = player.realm.table("data/goodssell.csv");
    const std::string row = priceRowOf(piece);
    // A cell without a name adds its count under an empty key, which takeApart() removes
    // afterwards.
    for (const auto& [material, count] :
         {std::pair{"material1", "mnum1"}, {"material2", "mnum2"}, {"shengjishi", "shengjishi_num"}})
        yield[refunds.cell(row, material)] += refunds.cellToInt32(row, count);
    for (const auto& [counter, material] : kMaterialsPutIn)
        yield[std::string(material)] += numberOf(piece, counter);
    // A hole with 0 holds no gem. Two equal gems share a key and count as 2.
    for (const EGoodProperty hole : kGemHoles) {
        if (const int gem = numberOf(piece, hole))
            ++yield[player.realm.goods().cellindex("index", gem)];
    }
}

// The item is gone.
Yield takeApart(Player& player, const std::string& uuid)
{
    // Copied, because the item is taken away on the next line while its properties are still
    // needed. The id must belong to an existing item, as the result is dereferenced unchecked.
    const Item item = *findItem(player.role, uuid);
    player.takeItem(uuid);
    // Three pieces at a price of 20 bring 60. Anything without a place to be worn yields this
    // money alone.
    Yield yield{{"money", countOf(item) * numberOf(item, EGP_PRICE)}};
    if (item.properties.contains(EGP_EQUIPPOS))
        addMaterials(player, item, yield);
    std::erase_if(yield, [](const auto& part) { return part.first.empty() || part.second == 0; });
    return yield;
}

void pay(Player& player, const Yield& yield, bool tells)
{
    for (const auto& [key, count] : yield)
        player.give(key, count, tells);
}

void sell(Player& player, const std::string& uuid)
{
    // An id that isn't in the bag is ignored.
    if (std::ranges::count(player.role.bag, uuid))
        pay(player, takeApart(player, uuid), true);
}

// All equipment in the bag of the qualities that he has ticked.
void sellQualities(Player& player, const Json& ticked)
{
    int pieces = 0;
    Yield all;
    // Walks a copy, since takeApart() takes items away while the loop runs.
    for (const std::string& uuid : std::vector(player.role.bag)) {
        const Item* item = findItem(player.role, uuid);
        // Locked pieces stay, as do those whose quality is not ticked.
        if (!item || !IsEquipment(numberOf(*item, EGP_GOODSTYPE)) || numberOf(*item, EGP_EQUIPLOCK) != 0 ||
            ticked[QualityWord(numberOf(*item, EGP_PINZHI))].number() == 0)
            continue;
        ++pieces;
        for (const auto& [key, count] : takeApart(player, uuid))
            all[key] += count;
    }
    if (pieces == 0)
        return player.tell(kNothingToBreakUp);
    // Paid as one sum and without a message for each part, as the page opened below shows the
    // whole yield.
    pay(player, all, false);
    std::string goods;
    // Gives text such as "gold:60@iron:2", in the order of the keys and without a separator at
    // either end.
    for (const auto& [key, count] : all)
        goods += (goods.empty() ? "" : "@") + key + ":" + std::to_string(count);
    player.call("OpenGoodsSellInfoPage", Json::object({{"num", pieces}, {"goods", goods}}));
}

}  // namespace

void addSalvageAnswers(GameServer& server)
{
    server.onCall("sellgoods", sell);
    server.onCall("quick_equip_fengjie", sellQualities);
}

}  // namespace host
