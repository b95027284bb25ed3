/*
 * Keeps a list of blinking frames for the bag and a map of them for worn equipment. Each Draw
 * first drops the marks whose page is closed, whose place is empty or whose blinks are used up,
 * then moves on and draws the rest.
 */
#include "Classes/session/overlays/cell_marks.h"

#include "Classes/kit/by_layout.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/session/overlays/measures.h"
#include "Classes/session/overlays/overlays.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/ui/control.h"
#include "ga/ui/manager.h"

class CGoodDesc2Page;
class CPackagePage;
class CXiangQianPage;

namespace {

// Only those on the bag's first page blink.
constexpr int kCells = 16;

// Opacity changes by 15 a call, so a full fade takes 17 calls. A blink is counted when the next
// one would begin: with 1, the frame fades in, fades out, and is dropped at the following Draw. A
// negative count never runs out. The first phase lasts one interval and later ones two, as the new
// stamp lies an interval ahead.
void blink(CellMarks::Mark& mark, const RECTF& cell)
{
    mark.alpha = std::clamp(mark.alpha + (mark.isOn ? 15 : -15), 0, 255);
    if (!IsEmpty(cell))
        DrawIcon(cell, 0, 192, WithAlpha(kWhite, static_cast<unsigned>(mark.alpha)));

    const auto interval = static_cast<unsigned>(mark.interval);
    if (TimeUntil(mark.stamp + interval) > 0)
        return;
    mark.stamp = ga::time::GetCurTime() + interval;
    mark.isOn = !mark.isOn;
    mark.alpha = mark.isOn ? 0 : 255;
    mark.blinksLeft -= mark.isOn && mark.blinksLeft > 0;
}

}  // namespace

void ObtainGoodsOnPackEffect(const std::string& page, int bagPosition, int, int blinks, int interval)
{
    GetOverlays().cellMarks.m_inBag.push_back({page, bagPosition, blinks, interval, ga::time::GetCurTime()});
}

void ObtainGoodsOnPackEffect(const std::string& page, int slot, int control, int, int blinks, int interval)
{
    // A second mark on the same control replaces the first, while the bag's list takes marks for
    // one place side by side.
    GetOverlays().cellMarks.m_worn[control] = {page, slot, blinks, interval, ga::time::GetCurTime()};
}

void CellMarks::Draw()
{
    const CPlayer* player = GetMainPlayer();
    const bool showsBag = IsPageOpen<CPackagePage>();
    const bool describes = IsPageOpen<CGoodDesc2Page>();
    // Without a player both containers are emptied here, so the conditions below never use a null
    // player.
    if (!player || !(showsBag || describes || IsPageOpen<CXiangQianPage>()))
        m_inBag.clear();
    if (!player || !showsBag || describes)
        m_worn.clear();

    std::erase_if(m_inBag, [player](const Mark& mark) {
        return mark.position >= kCells || mark.blinksLeft == 0 ||
               !player->GetGoodsInBagsByPos(static_cast<unsigned>(mark.position));
    });
    std::erase_if(m_worn, [player](const auto& entry) {
        const Mark& mark = entry.second;
        return mark.blinksLeft == 0 || !player->GetGoodsInMountByPos(static_cast<unsigned>(mark.position));
    });
    // They blink on unseen while something lies over the bag.
    const bool isInSight = ga::ui::Manager::GetInstance()->GetPopUpDialog() == GetPageDialog<CPackagePage>();
    for (Mark& mark : m_inBag)
        blink(mark, isInSight ? GetBagCellRect(mark.position) : RECTF{});
    for (auto& [id, mark] : m_worn) {
        // Looked up at each Draw, so no pointer outlives its page. Without the control the mark
        // goes on blinking undrawn.
        const ga::ui::Control* control = FindControl(mark.page, id, PageMatch::FirstPage);
        blink(mark, isInSight && control ? control->GetRect() : RECTF{});
    }
}
