/*
 * Shows the floor of the tower, its rewards as a column of cells that grows upwards, and the money
 * gained so far. The floor is read from T_SHOWFLOOR at the opening and again each frame, and the
 * rewards are looked up anew only when it changes. Draw sets the height from which the cells are
 * placed, and touches are tested against the same places.
 */
#include "Classes/screens/stages/panel/tower_part.h"

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/page.h"
#include "Classes/openers/common.h"
#include "Classes/world/game.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/modes/tower.h"
#include "Classes/world/scene/scene_types.h"
#include "ga/language/format_text.h"

namespace {

enum Id { FLOOR = 2004, HEADING = 3008 };
enum Text { kFloor = 10742, kFirstTime = 11690, kRewards = 30858, kMoney = 160081 };

constexpr float kLeft = 10, kSize = 64, kStep = 74;

// A box with money in it.
void drawChest(const RECTF& place, int count)
{
    DrawIcon(place, 15, 5);
    DrawIcon(place, 52, 1);
    DrawCount(CountText(count, CountStyle::Usual), place, {.countScale = 0.7f});
}

}  // namespace

bool TowerPart::IsFor(int sceneId) const
{
    return sceneId == scene_id::kEndlessTower;
}

void TowerPart::Open()
{
    m_firstPrize = 0;
    m_glow.Restart();
    m_floor = GetMyVarInt("T_SHOWFLOOR");
    SetReward(m_floor);
}

void TowerPart::SetReward(int number)
{
    const TowerFloor floor = GetTowerFloor(number);
    m_rewards.clear();
    // Empty keys and counts of zero are dropped, so on a floor without money the column starts
    // with the first goods.
    const auto add = [this](const Goods& goods) {
        if (*goods.key && goods.count != 0)
            m_rewards.push_back(goods);
    };
    add(Goods("money", floor.money));
    for (int i = 0; i <= 2; ++i)
        add(floor.goods[i]);
    if (floor.hasFirstPrize)
        m_firstPrize = floor.firstPrize.count;
}

void TowerPart::Update()
{
    if (const int floor = GetMyVarInt("T_SHOWFLOOR"); floor != m_floor) {
        m_floor = floor;
        SetReward(floor);
    }
}

RECTF TowerPart::placeOf(int index) const
{
    // Index 0 stands right above m_top and each next one 74 higher: with m_top at 500, the tops
    // are at 436, 362 and 288.
    return RectAt(kLeft, m_top - kSize - static_cast<float>(index) * kStep, kSize, kSize);
}

RECTF TowerPart::firstPrizePlace() const
{
    return Moved(placeOf(0), kStep, 0);
}

bool TowerPart::hasFirstPrize() const
{
    // The prize goes away once T_MAXFLOOR has reached the floor shown: at 12, floor 13 still has
    // it and floor 12 doesn't.
    return !m_rewards.empty() && GetMyVarInt("T_MAXFLOOR") < m_floor;
}

bool TowerPart::Takes(POINTF point) const
{
    if (const RECTF first = firstPrizePlace(); hasFirstPrize() && PtInRectF(&first, point))
        return true;
    // The chest with the money gained isn't among these places, so a touch on it goes through to
    // the scene.
    for (int i = 0; i < std::ssize(m_rewards); ++i) {
        if (const RECTF place = placeOf(i); PtInRectF(&place, point))
            return true;
    }
    return false;
}

void TowerPart::Draw(Page& panel)
{
    constexpr TextStyle kHeading = {.scale = 0.8f, .align = Align::Left, .outline = kBlack};
    const RECTF& heading = panel.RectOf(HEADING);
    m_top = heading.top - 10;
    DrawText(kRewards, heading, kHeading);
    DrawText(ga::language::formatText(kFloor, m_floor), panel.RectOf(FLOOR),
             {.colour = 0xFFFFFFC1, .scale = 2, .outline = kBlack, .foot = 0xFFF77424});
    if (m_rewards.empty())
        return;

    int index = 0;
    for (const Goods& goods : m_rewards)
        DrawGoodsWithTip(panel, goods, placeOf(index++),
                         {.frame = Framed::ByType, .countScale = 0.7f, .tipSound = kButtonSound});
    if (hasFirstPrize())
        drawFirstPrize(panel);

    // One place stays free below this chest: 3 rewards take 0 to 2, and it stands at 4.
    const RECTF gained = placeOf(index + 1);
    drawChest(gained, Me().GetCurSceneGotMoney());
    DrawText(ga::language::GetStringByID(kMoney), gained.left, gained.bottom + 3, kHeading.Coloured(kWhite));
}

void TowerPart::drawFirstPrize(Page& panel)
{
    const RECTF place = firstPrizePlace();
    drawChest(place, m_firstPrize);
    m_glow.Draw(place.left - 25, place.top - 25, 0.9f);
    const float y = Centre(place).y + 10;
    DrawText(kFirstTime, {place.left, place.right, y, y},
             {.colour = 0xFF31FF00, .scale = 0.8f, .outline = kBlack});
    panel.Touchable(
        place, [] { ShowGoodsTip("exp"); }, Fires::OnTap, kButtonSound);
}
