// What the player parts with: goods for their price, and equipment for what is in it.
#include <algorithm>
#include <map>
#include <memory>

#include "Classes/data/json.h"
#include "Classes/world/rules/gear/gem_values.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

using Yield = std::map<std::string, int>;

constexpr int kNothingToBreakUp = 60896;  // text

class Salvage {
public:
    explicit Salvage(Realm& realm) : m_realm(realm) {}

    void sell(GameLink& link, const std::string& uuid)
    {
        const Role* role = m_realm.player();
        if (role && std::ranges::count(role->bag, uuid))
            pay(link, takeApart(link, uuid), true);
    }

    // All equipment in the bag of the qualities that he has ticked.
    void sellQualities(GameLink& link, const Json& ticked)
    {
        Role* role = m_realm.player();
        if (!role)
            return;
        int pieces = 0;
        Yield all;
        for (const std::string& uuid : std::vector(role->bag)) {
            const Item* item = findItem(*role, uuid);
            if (!item || !IsEquipment(numberOf(*item, EGP_GOODSTYPE)) ||
                numberOf(*item, EGP_EQUIPLOCK) != 0 ||
                ticked[QualityWord(numberOf(*item, EGP_PINZHI))].number() == 0)
                continue;
            ++pieces;
            for (const auto& [key, count] : takeApart(link, uuid))
                all[key] += count;
        }
        if (pieces == 0)
            return tell(link, kNothingToBreakUp);
        pay(link, all, false);
        std::string goods;
        for (const auto& [key, count] : all)
            goods += (goods.empty() ? "" : "@") + key + ":" + std::to_string(count);
        callClient(link, "OpenGoodsSellInfoPage",
                   Json::object({{"num", pieces}, {"goods", goods}}).dumpCompact());
    }

private:
    // The item is gone.
    Yield takeApart(GameLink& link, const std::string& uuid)
    {
        const Item item = *findItem(*m_realm.player(), uuid);
        takeItem(link, m_realm, uuid);
        Yield yield{{"money", countOf(item) * numberOf(item, EGP_PRICE)}};
        if (item.properties.contains(EGP_EQUIPPOS))
            addMaterials(item, yield);
        std::erase_if(yield, [](const auto& part) { return part.first.empty() || part.second == 0; });
        return yield;
    }

    void addMaterials(const Item& piece, Yield& yield) const
    {
        const std::string row = priceRowOf(piece);
        for (const auto& [material, count] :
             {std::pair{"material1", "mnum1"}, {"material2", "mnum2"}, {"shengjishi", "shengjishi_num"}})
            yield[m_refunds.cell(row, material)] += m_refunds.cellToInt32(row, count);
        for (const auto& [counter, material] : kMaterialsPutIn)
            yield[std::string(material)] += numberOf(piece, counter);
        for (const EGoodProperty hole : kGemHoles) {
            if (const int gem = numberOf(piece, hole))
                ++yield[m_realm.goods().cellindex("index", gem)];
        }
    }

    void pay(GameLink& link, const Yield& yield, bool tells)
    {
        for (const auto& [key, count] : yield)
            give(link, m_realm, key, count, tells);
    }

    Realm& m_realm;
    zConfigTable m_refunds{readTable("data/goodssell.csv")};
};

}  // namespace

void addSalvageAnswers(GameServer& server, Realm& realm)
{
    const auto salvage = std::make_shared<Salvage>(realm);
    server.setFunction("sellgoods", [salvage](GameLink& link, const std::string& text) {
        salvage->sell(link, Json::parse(text).at(0).text());
        return "";
    });
    server.setFunction("quick_equip_fengjie", [salvage](GameLink& link, const std::string& text) {
        salvage->sellQualities(link, Json::parse(text));
        return "";
    });
}

}  // namespace host
