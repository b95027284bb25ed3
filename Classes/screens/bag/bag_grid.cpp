/*
 * Draws one page of the bag's cells and handles taps on them. Update works out the number of pages
 * from the tab and the goods, the pager then tells Draw which indices are in sight, and each
 * becomes a locked cell, an unlocking glow, an item or an empty frame. The time in m_unlockedAt
 * governs the glow and holds back swipes and purchases meanwhile.
 */
#include "Classes/screens/bag/bag_grid.h"

#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"

using ga::time::GetCurTime;

namespace {

enum Id { FIRST_CELL = 3000, PITCH = 3001, AREA = 3002, DOTS = 3003, DOT = 3005, DOT_GAP = 3011 };

constexpr int kColumns = 4;
constexpr int kItemSound = 61;
constexpr float kReach = 30;              // of a swipe
constexpr float kSpeed = 88 * 30 / 1e3f;  // units a ms

constexpr unsigned kUnlocking = 50;  // an image set
constexpr unsigned kUnlockFrames = 16, kUnlockFrameLength = 80;

}  // namespace

void BagGrid::Place(std::function<void(const std::string&)> open, std::function<void()> unlock)
{
    m_open = std::move(open);
    m_unlock = std::move(unlock);
    m_pager.Place(AREA, {.reach = kReach, .speed = kSpeed, .ignoresHeight = true});
}

void BagGrid::ShowTab(BagGoods::Tab tab)
{
    m_tab = tab;
    // Before the turn, so that the pager already has the pages of the new tab.
    Update();
    m_pager.TurnTo(0);
}

void BagGrid::Update()
{
    m_openPages = GetMyVarInt("BAG_COUNT");
    // Rounded up: 17 items need (17 + 15) / 16 = 2 pages. A tab without items still gets one, by
    // the max below.
    const int pages = m_tab == BagGoods::kAll ? kPages : (m_goods.GetCount(m_tab) + kCells - 1) / kCells;
    if (std::max(pages, 1) != m_pager.GetPages())
        m_pager.Refill(static_cast<size_t>(std::max(pages, 1) * kCells));
    // Swiping comes back only with an Update after the glow has ended.
    m_pager.Enable(!isUnlocking());
}

bool BagGrid::isUnlocking() const
{
    // 16 frames of 80 ms, so 1280 ms.
    return m_unlockedAt && GetCurTime() - *m_unlockedAt < kUnlockFrames * kUnlockFrameLength;
}

RECTF BagGrid::cellAt(int place) const
{
    const RECTF& pitch = m_page.RectOf(PITCH);
    // Place 5 is column 1 of row 1.
    return Moved(m_page.RectOf(FIRST_CELL), static_cast<float>(place % kColumns) * pitch.Width(),
                 -static_cast<float>(place / kColumns) * pitch.Height());
}

void BagGrid::Draw()
{
    m_pager.Draw([this](int index, int place, float dx) { drawCell(index, Moved(cellAt(place), dx, 0)); });
    drawDots();
}

void BagGrid::drawCell(int index, const RECTF& cell)
{
    DrawIcon(cell, 0, 21);
    // With 2 open pages, index 31 is on page 1 and open, while 32 is on page 2 and locked.
    const bool isLocked = m_tab == BagGoods::kAll && index / kCells >= m_openPages;
    if (isLocked) {
        DrawIcon(CentredIn(cell, 45, 48), 5, 1);
        if (!isUnlocking())
            m_page.Touchable(cell, m_unlock);
        return;
    }
    if (m_tab == BagGoods::kAll && isUnlocking()) {
        DrawGlow(CentredIn(cell, 203, 203), kUnlocking, (GetCurTime() - *m_unlockedAt) / kUnlockFrameLength);
        return;
    }
    if (const PackageGoods* item = m_goods.Find(m_tab, index)) {
        drawItem(*item, cell);
        // The uuid is copied, because the item's address may no longer hold when the tap fires.
        m_page.Touchable(
            cell, [this, uuid = item->uuid] { tap(uuid); }, Fires::OnTap, kItemSound);
    }
}

void BagGrid::tap(const std::string& uuid)
{
    // The mark for new items is drawn on the first tab only, so only a tap there takes it away.
    if (m_tab == BagGoods::kAll)
        m_goods.MarkAsSeen(uuid);
    m_open(uuid);
}

void BagGrid::drawItem(const PackageGoods& item, const RECTF& cell)
{
    const RECTF rect = Grow(cell, -4);
    m_equip.Draw(item, cell);
    if (item.verdict == EquipVerdict::Better || item.verdict == EquipVerdict::Worse)
        DrawIcon(RectAt(rect.right - 22, rect.bottom - 22, 22, 22), 0,
                 item.verdict == EquipVerdict::Better ? 2 : 3);
    if (item.count > 1)
        DrawCount(std::to_string(item.count), cell, {.inset = 4, .countScale = 1, .countColour = kGoldText});
    if (m_tab == BagGoods::kAll && m_goods.IsNew(item.uuid))
        m_newMark.Draw(RectAt(rect.left + (rect.Width() - 54) / 2, rect.top + 60, 31, 31));
}

void BagGrid::drawDots() const
{
    DrawPanel(m_page.RectOf(DOTS), "StaticNormal5");
    for (int page = 0; page < m_pager.GetPages(); ++page)
        DrawIcon(InCentredRow(m_page.RectOf(DOT), m_page.RectOf(DOT_GAP).Width(), page, m_pager.GetPages()),
                 0, page == m_pager.GetIndex() ? 27 : 28);
}
