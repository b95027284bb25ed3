/*
 * Lists the rewards of the tower's reward floors in two columns. Open reads the floors from the
 * table into entries and notes the player's best floor; DrawOver draws them, and drawFloor
 * compares each floor with that best to decide about the first-time prize. Both are read only in
 * Open, so a new best shows at the next opening.
 */
#include "Classes/screens/modes/trials/endlesstrialrewardpage.h"

#include "Classes/data/data_tables.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/openers/common.h"
#include "Classes/openers/interface.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

class CEndlessTrialPage;

namespace {

enum Id {
    TITLE = 1001,
    CLOSE = 1002,
    MORE = 1003,
    TRACK = 1004,
    SCROLLBAR = 1005,
    LIST = 2000,
    FRAME = 3000,
    BADGE = 3001,
    FLOOR = 3002,
    FIRST_GOODS = 3003,
    SECOND_GOODS = 3004,
    FIRST_PRIZE = 3005,
    // Parts of the right column are numbered as those from FRAME on: FRAME + n has its twin at
    // SECOND_COLUMN + n.
    SECOND_COLUMN = 4000,
};
enum Text { kTitle = 10965, kFloor = 10966 };

constexpr size_t kEntriesInSight = 6;

constexpr Dress kDress[] = {
    dress::Frame(1000, "GroupBoxNormal"),
    dress::Frame(TRACK, "ScrollbarNormal").IfShown(),
    dress::TitleBand(TITLE),
    dress::Text(TITLE, kTitle, {.colour = 0xFFF1CB9D, .outline = kBlack, .foot = 0xFFA02318}),
};

}  // namespace

void CEndlessTrialRewardPage::Build()
{
    Center();
    Wear(kDress);
    MakeInert({TITLE});
    // Six entries in two columns make three rows in sight. The column pitch is measured from the
    // layout, so it follows when the frames are moved there.
    m_list.Place(LIST, FRAME,
                 {.pitch = 152,
                  .columns = 2,
                  .columnPitch = RectOf(SECOND_COLUMN).left - RectOf(FRAME).left,
                  .rowsInSight = kEntriesInSight / 2});
    m_list.Drive(SCROLLBAR, true);
    Enable(SCROLLBAR, false);
    OnClose(CLOSE, kCloseSound);
}

void CEndlessTrialRewardPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    const zConfigTable* table = GetTowerrewardTable();
    const CPlayer* player = GetMainPlayer();
    if (!table || !player || !GetGoodsTable())
        return;
    m_best = player->GetVarInt("T_MAXFLOOR");
    std::vector<Entry> floors;
    const auto rows = table->rowcount();
    // Starts at the first reward floor and stays within the table: with a step of 3 and 100 rows
    // the last floor read is 99. Floors that don't read as sound are left out, so an entry's index
    // doesn't tell its floor.
    for (int floor = kFloorsToReward; floor <= rows; floor += kFloorsToReward) {
        if (TowerFloor read = GetTowerFloor(floor); read.isSound)
            floors.push_back({std::move(read)});
    }
    m_list.Set(std::move(floors));
    m_list.Reset();
    Show(TRACK, m_list.size() <= kEntriesInSight);
    BeginPopup();
}

void CEndlessTrialRewardPage::Close()
{
    // Read before hiding, so that closing a page that isn't visible doesn't open the tower's page.
    const bool wasVisible = IsVisible();
    ShowWindow(false);
    if (wasVisible)
        OpenPage<CEndlessTrialPage>();
}

// Drawing

void CEndlessTrialRewardPage::DrawOver()
{
    m_list.Draw([this](Entry& entry, const ListCell& cell) { drawFloor(entry, cell); });
    m_list.DrawArrows(0, MORE);
}

void CEndlessTrialRewardPage::drawFloor(Entry& entry, const ListCell& cell)
{
    auto& [floor, prize] = entry;
    // The right column has parts of its own.
    const auto part = [&](unsigned id) {
        // Even indexes stand on the left. On the right BADGE, 3001, becomes 4001, and only the
        // vertical shift is added because the layout already holds the horizontal place.
        return cell.index % 2 == 0 ? cell[id] : Moved(RectOf(id - FRAME + SECOND_COLUMN), 0, cell.shift.y);
    };
    DrawPanel(cell.rect, "StaticNormal3");
    DrawIcon(part(BADGE), 16, 8);
    DrawText(ga::language::formatText(kFloor, floor.floor), part(FLOOR),
             {.colour = kGoldText, .scale = 0.9f, .outline = kBlack, .foot = 0xFFE57C41});
    constexpr CellLook kLook = {
        .frame = Framed::Always, .count = CountStyle::Plain, .countScale = 0.7f, .nameScale = 0.7f};
    DrawGoods(floor.goods[1], part(FIRST_GOODS), kLook);
    offerTip(floor.goods[1], part(FIRST_GOODS));
    DrawGoods(floor.goods[2], part(SECOND_GOODS), kLook);
    offerTip(floor.goods[2], part(SECOND_GOODS));
    const RECTF place = part(FIRST_PRIZE);
    // With a best of 7 the prize of floor 6 is gone and that of floor 9 is drawn.
    if (floor.floor > m_best)
        prize.Draw(floor.firstPrize, place, place.Height() / 2 + 55);
    // Also where it isn't shown any more.
    offerTip(floor.firstPrize, place);
}

void CEndlessTrialRewardPage::offerTip(const Goods& goods, const RECTF& place)
{
    if (goods && goods.count > 0)
        Touchable(
            place, [key = goods.key] { ShowGoodsTip(key); }, Fires::OnTap, kButtonSound);
}
