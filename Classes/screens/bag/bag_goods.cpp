/*
 * Turns the player's goods into records that the bag can draw, and keeps them until they are
 * marked as changed. Each getter calls read first, which does nothing while the records are fresh.
 * The tabs hold indices into one list, so an item is stored once.
 */
#include "Classes/screens/bag/bag_goods.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/screens/bag/role_view.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/goods/goods_kinds.h"

namespace {

// The first tab stands for the goods that are on no other.
BagGoods::Tab tabOf(int type)
{
    constexpr int kMaterials[] = {0, 5, 6, 7, 13, 14, 15};
    return IsEquipment(type)                          ? BagGoods::kEquipment
           : type == kUsable                          ? BagGoods::kBox
           : std::ranges::count(kMaterials, type) > 0 ? BagGoods::kMaterial
                                                      : BagGoods::kAll;
}

// Only equipment shows its levels and gems, and in the bag the quality of its kind.
Equip inBag(const CGoods& item)
{
    const GoodsInfo& kind = GetGoodsInfo(item.GetOrigName());
    Equip shown;
    if (IsEquipment(kind.type))
        shown = Equip(item);
    // Replaces just the part that describes the kind; the levels and gems that Equip took from the
    // item stay.
    static_cast<GoodsInfo&>(shown) = kind;
    shown.count = static_cast<int>(item.getEGP(EGP_CURRENTACCOUNT));
    return shown;
}

EquipVerdict judge(const CPlayer& player, const CGoods& item)
{
    // An occupation of 0 suits everyone. Goods for another occupation aren't compared at all.
    const int occupation = static_cast<int>(item.getEGP(EGP_OCC));
    if (occupation != 0 && occupation != player.GetOcupation())
        return EquipVerdict::Unclear;
    if (const CGoods* worn = player.GetGoodsByPosInEquip(item.getEGP(EGP_EQUIPPOS)))
        return CheckGoodsBetter(worn, &item);
    return item.GetGoodsPower() > 0 ? EquipVerdict::Better : EquipVerdict::Unclear;
}

}  // namespace

void BagGoods::read()
{
    const CPlayer* player = GetMainPlayer();
    // Without a player or the goods table the mark stays set, so the next getter tries again.
    if (!m_isStale || !player || !GetGoodsTable())
        return;
    m_isStale = false;

    m_worn = GetWornItems(*player);

    m_all.clear();
    // Items at positions 0 and 3 give the places 0, -1, -1, 1 and so on: Find(kAll, 3) returns
    // m_all[1], and Find(kAll, 1) returns null.
    m_places.assign(PlayerBag::kPositions, -1);
    for (std::vector<int>& tab : m_ofTab)
        tab.clear();
    for (int position = 0; position < std::ssize(m_places); ++position) {
        const CGoods* item = player->GetGoodsByPosInBags(position);
        if (!item)
            continue;
        PackageGoods& shown = m_all.emplace_back(PackageGoods{inBag(*item), item->GetUUID(), position});
        if (IsEquipment(shown.type))
            shown.verdict = judge(*player, *item);
        m_places[position] = static_cast<int>(m_all.size()) - 1;
        m_ofTab[tabOf(shown.type)].push_back(m_places[position]);
    }
}

const std::map<int, Equip>& BagGoods::GetWorn()
{
    read();
    return m_worn;
}

const PackageGoods* BagGoods::Find(Tab tab, int index)
{
    const std::vector<int>& places = (read(), tab == kAll ? m_places : m_ofTab[tab]);
    const int found = index >= 0 && index < std::ssize(places) ? places[index] : -1;
    // Points into m_all, so it must not be kept beyond the next reading.
    return found < 0 ? nullptr : &m_all[found];
}

int BagGoods::GetCount(Tab tab)
{
    read();
    return static_cast<int>(tab == kAll ? m_places.size() : m_ofTab[tab].size());
}

const std::vector<PackageGoods>& BagGoods::GetAll()
{
    read();
    return m_all;
}
