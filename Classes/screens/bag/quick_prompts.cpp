/*
 * Keeps a queue of goods that are worth a prompt and offers the front one. AddGoods of either
 * prompt decides what gets in and hands it to offer, which opens the page during the main loop;
 * Update moves on past goods that have left the bag and hides the page when none are left. The
 * queue holds only uuids, and the goods are looked up again at each use, so nothing points to
 * goods that are gone.
 */
#include "Classes/screens/bag/quick_prompts.h"

#include <algorithm>

#include "Classes/data/text_tools.h"
#include "Classes/kit/goods_text.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/bag/gooddesc2page.h"
#include "Classes/screens/bag/goods_actions.h"
#include "Classes/screens/equipment/equip_actions.h"
#include "Classes/screens/equipment/equipgooddescpage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "ga/ui/text_ex.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id { OK = 1001, DESCRIBE = 1002, CELL = 1003, NAME = 1005, TEXT = 1006 };

enum Text {
    kPower = 120305,
    kGrade = 120306,
    kLevel = 120307,
    kOccupation = 120308,
    // Occupations 1 to 4 have their texts in a row from here, 120309 to 120312.
    kFirstOccupation = 120309,
    kAnyOccupation = 120313,
    kUseThis = 124006,
    kLastLevel = 185028,
};

bool isInBag(const std::string& uuid)
{
    // Being found isn't enough: the goods also need a place in the bags, which is 0 or more.
    return FindMyGoods(uuid) && Me().GetGoodsPosInBags(uuid) >= 0;
}

}  // namespace

// What both do

void QuickPrompt::Open()
{
    // A visible prompt is left alone, as it draws whatever is at the front anyway.
    if (!IsVisible() && advance())
        ShowWindow(true);
}

bool QuickPrompt::advance()
{
    // Only the front is cleared. Goods further back that have gone are dropped when their turn
    // comes.
    while (!m_queue.empty() && !isInBag(m_queue.front()))
        m_queue.pop_front();
    return !m_queue.empty();
}

void QuickPrompt::Update()
{
    if (!advance())
        ShowWindow(false);
}

// Null as well when the front goods can't be found any more, so callers have to check even while
// the page is visible.
const CGoods* QuickPrompt::shown() const
{
    return IsVisible() && !m_queue.empty() ? FindMyGoods(m_queue.front()) : nullptr;
}

void QuickPrompt::offer(const std::string& uuid)
{
    // Erased first so that a uuid waits only once. Offering c again when a, b, c wait gives c, a,
    // b.
    std::erase(m_queue, uuid);
    m_queue.push_front(uuid);
    // At any other time it only waits in the queue, until something calls Open.
    if (GetGameState() == E_MAINLOOP)
        Open();
}

void QuickPrompt::dropFirst()
{
    // The page stays visible; the next Update hides it if nothing else waits.
    if (!m_queue.empty())
        m_queue.pop_front();
}

void QuickPrompt::DrawOver()
{
    const CGoods* goods = shown();
    if (!goods)
        return;
    DrawGoods(GetGoodsInfo(goods->GetOrigName()), RectOf(CELL));
    const unsigned colour = goods->checkEGP(EGP_PINZHI)
                                ? GetGoodNameColorByPinzhi(static_cast<int>(goods->getEGP(EGP_PINZHI)))
                                : kWhite;
    DrawText(static_cast<int>(goods->GetGoodsNameID()), Moved(RectOf(NAME), 0, -5),
             {.colour = colour, .level = Level::Upper});
    DrawFacts(*goods);
}

// Equipment

void CQuickChangeEquip::Build()
{
    OnClick(OK, kOpenSound, [this] { TouchOkBt(); });
    OnClick(DESCRIBE, [this] {
        // Looked up at the click, since the front may have changed many times since Build.
        if (const CGoods* piece = shown())
            OpenPage<CEquipGoodDescPage>(piece->GetUUID(), GOODDESCPAGETYPE_BAG);
    });
}

// Occupation 0 suits everybody. An empty slot takes any piece he may wear; otherwise the piece
// must be strictly stronger than the worn one, so an equal one is refused.
bool CQuickChangeEquip::suits(const CGoods& piece)
{
    const CPlayer& player = Me();
    const int occupation = static_cast<int>(piece.getEGP(EGP_OCC));
    const CGoods* worn = player.GetGoodsByPosInEquip(piece.getEGP(EGP_EQUIPPOS));
    return (occupation == 0 || occupation == player.GetOcupation()) &&
           player.GetRoleLevel() >= static_cast<int>(piece.getEGP(EGP_LEVELLIMIT)) &&
           (!worn || piece.GetGoodsBasePower() > worn->GetGoodsBasePower());
}

// Keeps at most one waiting piece for each equipment slot. If one of power 100 waits, a new one of
// 90 or 100 is refused and one of 120 replaces it.
bool CQuickChangeEquip::outdoes(const CGoods& piece)
{
    const auto rivals = [&](const std::string& uuid) {
        const CGoods* other = FindMyGoods(uuid);
        // The piece itself doesn't count as a rival, so it can be offered again while it waits.
        return other && other != &piece && other->getEGP(EGP_EQUIPPOS) == piece.getEGP(EGP_EQUIPPOS);
    };
    const auto isAsGood = [&](const std::string& uuid) {
        return rivals(uuid) && FindMyGoods(uuid)->GetGoodsBasePower() >= piece.GetGoodsBasePower();
    };
    // Checked before anything is erased, so a refusal leaves the queue as it was.
    if (std::ranges::any_of(queue(), isAsGood))
        return false;
    std::erase_if(queue(), rivals);
    return true;
}

bool CQuickChangeEquip::AddGoods(const std::string& uuid, bool lowLevelOnly)
{
    const CGoods* piece = FindMyGoods(uuid);
    // The call to outdoes has to stay last: it removes rivals, which must not happen for a piece
    // that another condition refuses.
    if (!piece || (lowLevelOnly && Me().GetRoleLevel() > NumberInText(kLastLevel)) || !suits(*piece) ||
        !outdoes(*piece))
        return false;
    offer(uuid);
    return true;
}

void CQuickChangeEquip::TouchOkBt()
{
    const CGoods* piece = shown();
    if (!piece)
        return;
    // A copy, so it doesn't depend on the goods or the queue while both change below.
    const std::string uuid = piece->GetUUID();
    dropFirst();
    TakeUpEquip(uuid);
}

void CQuickChangeEquip::DrawFacts(const CGoods& piece)
{
    const TextStyle style = {.colour = kWhite, .scale = 0.8f};
    const float x = RectOf(DESCRIBE).right + 5;
    float y = RectOf(DESCRIBE).bottom;
    const auto write = [&](const std::string& text, unsigned colour) {
        // Steps before it draws, so y stays at the line just written and the grade's name can be
        // added to that same line.
        y -= TextHeight(style);
        DrawText(text, x, y, style.Coloured(colour));
    };
    const auto occupation = static_cast<int>(piece.getEGP(EGP_OCC));
    write(formatText(kPower, piece.GetGoodsPower()), 0xFFD835D6);
    y -= 5;
    write(GetStringByID(kGrade), kWhite);
    const QualityGrade grade =
        GetGoodsQualityNameAndColorByQuality(static_cast<int>(piece.getEGP(EGP_QUALITY)));
    DrawText(grade.name, x + TextWidth(GetStringByID(kGrade), style), y, style.Coloured(grade.colour));
    y -= 5;
    write(formatText(kLevel, piece.getEGP(EGP_LEVELLIMIT)), kWhite);
    y -= 5;
    // Occupation 3 gives 120309 + 3 - 1 = 120311; 0 and whatever lies beyond 4 read as any
    // occupation.
    write(formatText(kOccupation,
                     GetStringByID(occupation >= 1 && occupation <= 4 ? kFirstOccupation + occupation - 1
                                                                      : kAnyOccupation)),
          kWhite);
}

// Gifts

void CQuickGetGift::Build()
{
    OnClick(OK, kOpenSound, [this] { TouchOkBt(); });
    OnTapBeside([this] { ShowWindow(false); });
}

ga::ui::PointHit CQuickGetGift::PtInWindowRect(POINTF point) const
{
    const ga::ui::PointHit hit = Page::PtInWindowRect(point);
    // While visible it claims points outside as its own, so that a tap beside it reaches the page
    // and closes it. Hidden, it answers as any page does.
    return IsVisible() && hit == ga::ui::POINT_OUTSIDE ? ga::ui::POINT_INSIDE : hit;
}

bool CQuickGetGift::AddGoods(const std::string& uuid)
{
    if (!isInBag(uuid))
        return false;
    offer(uuid);
    return true;
}

void CQuickGetGift::TouchOkBt()
{
    // Must come before the window is hidden, because shown gives null from then on.
    const CGoods* goods = shown();
    ShowWindow(false);
    // Dropped before the check, so goods that he can't use now aren't offered again by the queue.
    dropFirst();
    if (goods && !RefuseToUse(*goods))
        UseOne(*goods);
}

void CQuickGetGift::DrawFacts(const CGoods& goods)
{
    Get<ga::ui::TextEx>(TEXT).SetText(
        formatText(kUseThis, GetStringByID(static_cast<int>(goods.GetGoodsNameID()))));
}
