// What the bag shows of the main player's items: the worn ones, those in his bag, and these by kind.
//
//     m_goods.MarkChanged();                        // whenever an item has changed
//     for (int i = 0; i < m_goods.GetCount(tab); ++i)
//         if (const PackageGoods* item = m_goods.Find(tab, i)) ...
//
// However many messages come, it is read once, when it is asked.
#pragma once

#include <array>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/kit/goods_cell.h"
#include "Classes/world/rules/gear/equip_comparison.h"

struct PackageGoods : Equip {
    std::string uuid;
    int position = 0;
    EquipVerdict verdict = EquipVerdict::Unclear;  // beside what he wears in its place
};

class BagGoods {
public:
    enum Tab { kAll, kEquipment, kMaterial, kBox };

    void MarkChanged() { m_isStale = true; }

    // What he wears, by slot.
    const std::map<int, Equip>& GetWorn();
    // On the first tab at a position of the bag, on the others the so-manieth. Null when nothing is there.
    const PackageGoods* Find(Tab tab, int index);
    // The positions of the bag, or the items on another tab.
    int GetCount(Tab tab);
    // In the order of their positions.
    const std::vector<PackageGoods>& GetAll();

    // Items that have come and weren't looked at yet.
    bool IsNew(const std::string& uuid) const { return m_new.contains(uuid); }
    void MarkAsNew(const std::string& uuid) { m_new.insert(uuid); }
    void MarkAsSeen(const std::string& uuid) { m_new.erase(uuid); }
    void ForgetNew() { m_new.clear(); }

private:
    void read();

    bool m_isStale = true;
    std::map<int, Equip> m_worn;
    std::vector<PackageGoods> m_all;
    std::vector<int> m_places;                // in m_all by position, -1 for none
    std::array<std::vector<int>, 4> m_ofTab;  // the same by tab; the first is unused
    std::set<std::string> m_new;
};
