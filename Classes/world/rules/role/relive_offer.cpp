/*
 * Works out how a dead player may come back in a scene. The scene's row of the cost table gives
 * limits and prices, and counters among the player's variables tell how much of them is used up.
 * The offer falls through from free to money to gold, and items take the place of either payment
 * when the player holds enough. It changes nothing on the player.
 */
#include "Classes/world/rules/role/relive_offer.h"

#include <algorithm>
#include <cstdlib>
#include <string>

#include "Classes/data/data_tables.h"
#include "Classes/world/player/player.h"
#include "ga/language/language.h"
#include "ga/math/saturate.h"

using ga::math::saturate;

namespace {

// What an item is worth: a text that holds a number.
enum Text { kWorthInMoney = 185024, kWorthInGold = 185025 };

constexpr int kUnlimited = -1;

class Terms {
public:
    Terms(const CPlayer& player, const zConfigTable& costs, int sceneId)
        : m_player(player), m_costs(costs), m_sceneId(sceneId)
    {
    }

    int64_t cell(const char* column) const { return m_costs.cellToInt32(m_sceneId, column); }
    // Of such relives: scenes of a group count together.
    int64_t done(const std::string& kind) const
    {
        // With varid 12 the free relives count in "DW_12_FREE_RELIVE_NUM". Scenes whose
        // resetvartype is 0 share "DW_FREE_RELIVE_NUM".
        const std::string group = cell("resetvartype") != 0 ? std::to_string(cell("varid")) + "_" : "";
        return m_player.GetVarInt("DW_" + group + kind + "_RELIVE_NUM");
    }
    bool isLeft(const char* limit, const char* kind) const
    {
        return cell(limit) == kUnlimited || done(kind) < cell(limit);
    }
    // It rises with each, up to a maximum if there is one.
    int price(const std::string& what, const char* kind) const
    {
        const int64_t most = cell(("max" + what).c_str());
        // A base of 100 that rises by 50 costs 250 after three relives, or 200 if that is the
        // maximum.
        const int64_t price = cell(("base" + what).c_str()) + cell(("add" + what).c_str()) * done(kind);
        return saturate<int>(most > 0 ? std::min(price, most) : price);
    }

private:
    const CPlayer& m_player;
    const zConfigTable& m_costs;
    const int m_sceneId;
};

int worthOfItem(Text text)
{
    return std::atoi(ga::language::GetStringByID(text));
}

void payWithItems(ReliveOffer& offer, int needed)
{
    if (offer.items < needed)
        return;
    // The old kind has to be saved before the next line overwrites it.
    offer.replaced = offer.kind;
    offer.kind = ReliveOffer::kForItems;
    offer.cost = needed;
}

}  // namespace

ReliveOffer GetReliveOffer(const CPlayer& player, int sceneId)
{
    const zConfigTable* costs = GetReliveCostTable();
    if (!costs)
        return {};
    const Terms terms(player, *costs, sceneId);
    ReliveOffer offer;
    offer.items = player.GetGoodsAmountInBags("fuhuobi");
    // Set before the early returns, so that a free or a refused offer carries the wait too.
    if (terms.cell("istime") > 0)
        offer.wait = terms.price("time", "TIME");
    offer.isAllowed = terms.isLeft("relivenum", "COST");
    // A refused offer keeps the default kind kFree, so callers must look at isAllowed first.
    if (!offer.isAllowed || terms.isLeft("freenum", "FREE"))
        return offer;

    // Money is rounded up to whole items, gold down.
    if (terms.isLeft("moneynum", "MONEY")) {
        offer.kind = ReliveOffer::kForMoney;
        offer.cost = terms.price("money", "MONEY");
        const int worth = worthOfItem(kWorthInMoney);
        // At a worth of 100 a price of 250 takes 3 items. A worth below 1 would divide by zero, so
        // one item is asked for instead.
        payWithItems(offer, worth >= 1 ? offer.cost / worth + (offer.cost % worth > 0) : 1);
    } else {
        offer.kind = ReliveOffer::kForGold;
        offer.cost = terms.price("gold", "GOLD");
        const int worth = worthOfItem(kWorthInGold);
        // Here 250 at a worth of 100 takes 2 items, and a price up to the worth takes one.
        payWithItems(offer, worth > 0 && offer.cost > worth ? offer.cost / worth : 1);
    }
    return offer;
}
