// The cells of the bag, a page at a time, with the dots that tell which: all positions, or the items of a
// kind. Pages that aren't unlocked yet can be bought.
#pragma once

#include <functional>
#include <optional>

#include "Classes/kit/motion.h"
#include "Classes/kit/pager.h"
#include "Classes/screens/bag/bag_goods.h"
#include "ga/time/time.h"

class BagGrid {
public:
    static constexpr int kCells = 16;
    static constexpr int kPages = 5;  // of the first tab

    BagGrid(Page& page, BagGoods& goods) : m_page(page), m_goods(goods) {}

    // Over the controls of the bag's layout. A tap on an item opens it, and one on a locked page asks for
    // that.
    void Place(std::function<void(const std::string& uuid)> open, std::function<void()> unlock);
    // From its first page.
    void ShowTab(BagGoods::Tab tab);
    BagGoods::Tab GetTab() const { return m_tab; }
    void TurnTo(int page) { m_pager.TurnTo(page); }
    // The items may have changed.
    void Update();
    void Draw();

    void PlayUnlocked() { m_unlockedAt = ga::time::GetCurTime(); }
    void StopUnlocked() { m_unlockedAt.reset(); }

    // The cell of a position, when its page is shown.
    RECTF GetCell(int position) const { return cellAt(position % kCells); }
    bool Shows(int position) const
    {
        return m_tab == BagGoods::kAll && position / kCells == m_pager.GetIndex();
    }

private:
    RECTF cellAt(int place) const;
    bool isUnlocking() const;
    void tap(const std::string& uuid);
    void drawCell(int index, const RECTF& cell);
    void drawItem(const PackageGoods& item, const RECTF& cell);
    void drawDots() const;

    Page& m_page;
    BagGoods& m_goods;
    std::function<void(const std::string&)> m_open;
    std::function<void()> m_unlock;
    Pager m_pager{m_page, kCells};
    BagGoods::Tab m_tab = BagGoods::kAll;
    int m_openPages = 0;
    std::optional<unsigned> m_unlockedAt;
    EquipCell m_equip;
    SeqAnim m_newMark{26};
};
