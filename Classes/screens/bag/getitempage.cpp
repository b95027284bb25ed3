/*
 * Draws the slots the main player has open and asks the server for an item when a finger drags it
 * out of the panel. The page keeps no copy of the items: they are read from the player at each
 * use, so a slot can empty between two frames. OnAddGoods starts a fall and drawing advances it,
 * while Hand keeps the dragged slot for drawSlot.
 */
#include "Classes/screens/bag/getitempage.h"

#include <algorithm>

#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

namespace {

enum Id { LAST_SLOT = 1007, FIRST_COUNT = 2000 };

constexpr int kMostForMore = 5;  // open slots, to get another
constexpr float kFallHeight = 160, kFallStep = 5, kLandingHeight = 9;

void drawIcon(const CGoods& item, const RECTF& rect)
{
    DrawIcon(rect, static_cast<unsigned>(item.GetGoodsIconImageSetID()),
             static_cast<unsigned>(item.GetGoodsIconID()));
}

}  // namespace

void CGetItemPage::OnAddGoods(int slot, bool isNew)
{
    if (slot >= 0 && slot < openSlots())
        m_falls[slot] = {kFallHeight, isNew};
}

void CGetItemPage::OnInlargePickupItem(int slot)
{
    if (slot >= 0 && slot <= kMostForMore)
        sparkleOver(slot);
}

int CGetItemPage::openSlots() const
{
    // The clamp, which turns 12 into 8, keeps slots below this number within m_falls. Without a
    // main player none is open.
    const CPlayer* player = GetMainPlayer();
    return player ? std::clamp(player->GetVarInt("p_pickupnumber"), 0, kSlots) : 0;
}

const CGoods* CGetItemPage::itemIn(int slot)
{
    return Me().GetPickUPGoods(slot);
}

void CGetItemPage::take(int slot)
{
    const CGoods* item = itemIn(slot);
    if (!item)
        return;
    Me().Request2PickupGoods(item->GetUUID());
    sparkleOver(slot);
}

void CGetItemPage::sparkleOver(int slot)
{
    m_sparkle.Play("particles_effect/xuanzhuan.plist", Centre(rectOf(slot)));
}

// The finger

bool CGetItemPage::Hand::Press(const platform::Touch& touch)
{
    // Runs from the last slot to the first, so that where two overlap the one drawn later is
    // caught.
    for (int slot = m_page.openSlots() - 1; slot >= 0; --slot) {
        if (itemIn(slot) && PtInRectF(&m_page.rectOf(slot), touch.current)) {
            m_slot = slot;
            m_point = touch.current;
            return true;
        }
    }
    return false;
}

void CGetItemPage::Hand::Lift(const platform::Touch& touch)
{
    if (!PtInRectF(&m_page.GetRect(), touch.current))
        m_page.take(m_slot);
}

void CGetItemPage::Hand::Step(bool isHeld)
{
    // Lift still needs the slot, so it is forgotten only once no finger is held; the icon then
    // returns to its place.
    if (!isHeld)
        m_slot = kNone;
}

// Drawing

void CGetItemPage::DrawOver()
{
    m_hand.MarkAsDrawn();
    const int open = openSlots();
    for (int slot = 0; slot < open; ++slot)
        drawSlot(slot);
    if (open <= kMostForMore)
        offerSlot(open);
    Cover(RectOf(LAST_SLOT));
    m_sparkle.Draw();
}

void CGetItemPage::offerSlot(int slot)
{
    const RECTF& rect = rectOf(slot);
    DrawIcon(rect, 0, 54, 0x46FFFFFF);
    DrawIcon(Grow(rect, -10), 0, 18, 0x64FFFFFF);
    Touchable(
        rect, [] { Me().Request2InlargePickUPItems(); }, Fires::OnPress);
}

void CGetItemPage::drawSlot(int slot)
{
    const unsigned count = FIRST_COUNT + static_cast<unsigned>(slot);
    const RECTF& rect = rectOf(slot);
    // Hidden first, so that an empty slot, a new item still falling and a dragged one show no
    // number.
    Show(count, false);
    DrawIcon(rect, 0, 54, 0xC8FFFFFF);
    const CGoods* item = itemIn(slot);
    if (!item)
        return;
    Fall& fall = m_falls[slot];
    if (fall.height > 0) {
        drawIcon(*item, Moved(Grow(rect, -5), 0, fall.height));
        // One step for each drawn frame: 160, 155 and so on down to 5, which is not above 9 and so
        // becomes 0.
        fall.height = fall.height > kLandingHeight ? fall.height - kFallStep : 0;
        if (fall.isNew)
            return;
    } else if (m_hand.GetSlot() == slot) {
        const POINTF finger = m_hand.GetPoint();
        return drawIcon(*item, RectAt(finger.x + 5 - rect.Width() / 2, finger.y + 5 - rect.Width() / 2,
                                      rect.Width() - 5, rect.Height() - 5));
    }
    drawIcon(*item, rect);
    SetText(count, ga::language::formatText("%d", item->getEGP(EGP_CURRENTACCOUNT)));
    Show(count, true);
    Get<ga::ui::Control>(count).Render();
}
