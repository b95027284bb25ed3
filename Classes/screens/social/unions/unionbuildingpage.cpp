/*
 * Shows the two buildings of the union, asks the server to raise them or the union itself, and
 * leads into the hall or the shop. The levels come in through the setters; readStages turns a
 * level into what the table says of it and of the one after, and mayRaise and the drawing work
 * from those copies. The union's own level, exp and funds are read from CMyGameUnionInfoPage
 * whenever they are needed. Raising changes nothing here: a request goes out, and a new level
 * shows once a setter is called with it.
 */
#include "Classes/screens/social/unions/unionbuildingpage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/unions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/social/unions/mygameunioninfopage.h"
#include "Classes/world/game.h"
#include "Classes/world/rules/social/union_rules.h"
#include "ga/language/format_text.h"

// A declaration is enough, as the class serves here only as the template argument of OpenPage.
class CUnionHallPage;

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// Numbers of the layout's controls. A name without a number is one more than the name above it, so
// COST_FUNDS is 6005, and a name put in between would move those after it to other controls.
enum Id {
    HELP = 1008,
    LEVEL_FRAME = 1009,
    EXP_FRAME = 1010,
    FUNDS_FRAME = 1011,
    TITLE = 1015,
    STRIP = 2001,
    FIRST_PANEL = 3000,
    SECOND_PANEL = 3001,
    RAISE = 4000,
    PICTURE = 4100,
    VALUES = 4300,
    ENTER = 4400,
    LABELS = 4401,
    NEEDED_LEVEL = 4402,
    COST = 6001,
    COST_EXP_ICON,
    COST_EXP,
    COST_FUNDS_ICON,
    COST_FUNDS,
    CLOSE = 10000,
    EFFECT = 10002,  // two rows
    NEXT = 10004,
    NEXT_EFFECT = 10005,  // two rows
    HIDDEN = 10010,
    BUILDING_LEVEL = 10020,
    EXP_ICON,
    FUNDS_ICON,
    EMBLEM = 10026,
    LEVEL = 10028,
    EXP,
    FUNDS,
};

enum Text {
    kRaiseForBoth = 18004,
    kRaiseForExp,
    kRaiseForFunds,
    kIsHighest,
    kLacksExp = 39833,
    kLacksFunds,
    kLevel = 39851,
    kNextLevel,
    kCost = 39905,
    kNeedsLevel,
    kOpensAtLevel,
    kTitle = 41033,
    kHelp = 160010,
    kNothing = 160082,
};

// Indexed by building, so the rows keep the order of EU_BUILDING_TYPE. The two effects are
// captions and stand beside the two effect values of a Stage, in the same order.
constexpr struct {
    int name;
    std::array<int, 2> effects;
    int limitRow;  // in the table of single values
} kBuildings[] = {
    {39830, {39853, 39854}, 1},
    {39831, {39855, 39856}, 2},
};
// From this level on drawEffects leaves out the effects of the next level; its cost is still
// drawn.
constexpr int kLastDescribedLevel = 5;

constexpr unsigned kExpIcon = 47, kFundsIcon = 48;  // in set 5

constexpr TextStyle kCaption = {.colour = 0xFFC0EFFF, .scale = 0.9f, .align = Align::Left};
constexpr TextStyle kLine = {.colour = 0xFFCCC3BA, .scale = 0.8f, .align = Align::Left};

constexpr Dress kDress[] = {
    dress::Frame(LEVEL_FRAME, "StaticNormal10"),
    dress::Frame(EXP_FRAME, "StaticNormal10"),
    dress::Frame(FUNDS_FRAME, "StaticNormal10"),
};

// The value goes with the op: the building's number for kRaiseBuilding, 0 for kRaiseUnion.
void send(uint32_t op, uint32_t value)
{
    Cmd::tagUnionBuilding request{};
    request.op = op;
    request.value = value;
    SendMsgToServer(request);
}

// Without that page it gives an empty record that lives as long as the program, so callers can
// hold the reference and need no null check.
const GuildPage::tagMyGameUnionInfo& unionInfo()
{
    static const GuildPage::tagMyGameUnionInfo kNone;
    CMyGameUnionInfoPage* page = GetPage<CMyGameUnionInfoPage>();
    return page ? page->GetGameUnionInfo() : kNone;
}

// Handed to AskToPay as what follows the question. Level and cost are read afresh, since both may
// have changed after the question was put. Exp is tested before funds, so a union short of both is
// told of the exp alone.
void raiseUnion()
{
    const auto& info = unionInfo();
    const UnionLevelCost cost = GetNextUnionLevelCost(info.level);
    if (info.exp < cost.exp)
        TNotify(kLacksExp);
    else if (info.funds < cost.funds)
        TNotify(kLacksFunds);
    else
        send(Cmd::tagUnionBuilding::kRaiseUnion, 0);
}

}  // namespace

void CUnionBuildingPage::Build()
{
    Furnish({.emblem = EMBLEM,
             .title = TITLE,
             .titleText = kTitle,
             .close = CLOSE,
             .help = HELP,
             .helpText = kHelp,
             .backdropLayer = Dress::Layer::Under});
    Wear(kDress);
    SetTapReach(50);
    Show(HIDDEN, false);
    const RECTF &first = RectOf(FIRST_PANEL), &strip = RectOf(STRIP);
    // The sides come from the first panel, top and bottom from STRIP; the rectangle is filled as
    // left, right, top, bottom. The pitch is the distance between the left edges of the two
    // panels: at 40 and 440 it is 400.
    m_strip.Place(strip, {first.left, first.right, strip.top, strip.bottom},
                  {.axis = Axis::Right,
                   .pitch = RectOf(SECOND_PANEL).left - first.left,
                   .rowsInSight = ListShape::kToTheEdge,
                   .swing = kNoSwing});
    m_strip.Refill(m_levels.size());
}

void CUnionBuildingPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    // ForgetRole empties the levels but leaves the stages as they were, so both buildings are read
    // again before the page shows.
    for (const int building : {kHall, kShop})
        readStages(building);
    m_strip.Reset();
    BeginPopup();
}

void CUnionBuildingPage::Leave()
{
    Close();
    OpenPage<CMyGameUnionInfoPage>();
}

void CUnionBuildingPage::SetBuildingLevel(const Levels& levels)
{
    SetBuildLevel(kHall, levels[kHall]);
    SetBuildLevel(kShop, levels[kShop]);
}

void CUnionBuildingPage::SetBuildLevel(int building, int level)
{
    constexpr int kMostLevel = 98;  // the rows of the next building begin after 99
    if (building != kHall && building != kShop)
        return;
    // The level after this one is read too, so 98 is the highest that keeps both within the
    // building's own rows: 120 becomes 98, and its next stage is level 99. A negative level
    // becomes 0, which is a building that isn't open.
    m_levels[building] = std::clamp(level, 0, kMostLevel);
    readStages(building);
}

int CUnionBuildingPage::GetBuildingLevel(int building) const
{
    return building == kHall || building == kShop ? m_levels[building] : 0;
}

void CUnionBuildingPage::_HandleUpgradeUnionButton()
{
    const uint32_t level = unionInfo().level;
    const auto [exp, funds] = GetNextUnionLevelCost(level);
    // No cost of either kind means there is nothing further to raise to. Level 0 is kept out of
    // that and goes on to the question.
    if (exp == 0 && funds == 0 && level > 0)
        return Tell(kIsHighest);
    // The text names only what is asked for: 300 exp and no funds takes kRaiseForExp with 300.
    // Only the funds are passed on as an amount; the exp is tested in raiseUnion.
    AskToPay(exp && funds ? formatText(kRaiseForBoth, exp, funds)
             : exp        ? formatText(kRaiseForExp, exp)
             : funds      ? formatText(kRaiseForFunds, funds)
                          : "",
             funds, raiseUnion);
}

// Without the table it gives an empty Stage whose needs are 0. That would look affordable, which
// is why mayRaise asks for the table itself.
CUnionBuildingPage::Stage CUnionBuildingPage::readStage(int building, int level)
{
    const zConfigTable* table = GetUnionBuildingUpgrade();
    if (!table)
        return {};
    const int row = GetBuildingRow(building, level);
    // A cost of 0 is shown as the kNothing text, another as it stands in the cell. The plain
    // numbers are kept beside these texts for the comparison in mayRaise.
    const auto amount = [&](const char* column) {
        return table->cellToInt32(row, column) == 0 ? GetStringByID(kNothing) : table->cell(row, column);
    };
    return {.effects = {table->cell(row, "effectd_param1"), table->cell(row, "effectd_param2")},
            .percent = table->cellToInt32(row, "effectd_param2"),
            .exp = amount("consume_exp"),
            .funds = amount("consume_money"),
            .needsExp = table->cellToUInt32(row, "consume_exp"),
            .needsFunds = table->cellToUInt32(row, "consume_money"),
            .needsLevel = table->cellToUInt32(row, "union_limit")};
}

// Has to follow a change of m_levels, because mayRaise and the drawing pair the level with these
// copies. At level 3 it holds levels 3 and 4.
void CUnionBuildingPage::readStages(int building)
{
    const int level = m_levels[building];
    m_stages[building] = {readStage(building, level), readStage(building, level + 1)};
    m_limits[building] = cellNumber(GetDiscreteDataTable(), kBuildings[building].limitRow, "value");
}

// Whether the player may, and the union has what it takes.
bool CUnionBuildingPage::mayRaise(int building) const
{
    const int level = m_levels[building];
    // A building at level 0 can't be raised from here, and one at its limit has no further step:
    // with a limit of 5, levels 1 to 4 pass and 5 fails.
    if (!GetUnionBuildingUpgrade() || level < 1 || level >= m_limits[building] ||
        !HasUnionRight(GetOwnUnionOffice(), "upgrade_building"))
        return false;
    const auto& info = unionInfo();
    const Stage& next = m_stages[building][1];
    // The needs are those of the next level, and having exactly as much is enough.
    return info.level >= next.needsLevel && info.exp >= next.needsExp && info.funds >= next.needsFunds;
}

// This page closes behind the one it opens; leaving the hall opens it again.
void CUnionBuildingPage::enter(int building)
{
    if (building == kHall)
        OpenPage<CUnionHallPage>();
    else
        OpenUnionShoppingPage(false, false);
    Close();
}

// Drawing

void CUnionBuildingPage::DrawUnder()
{
    m_strip.Draw([this](const ListCell& panel) { drawBuilding(panel); });
    drawUnion();
}

void CUnionBuildingPage::DrawOver()
{
    // Rendered after the panels of DrawUnder, so that the strip's control lies over them.
    Get<ga::ui::Control>(STRIP).Render();
}

void CUnionBuildingPage::drawBuilding(const ListCell& panel)
{
    const int building = panel.index;
    const bool isOpen = m_levels[building] > 0;
    DrawIcon(panel.rect, 12, 1, kWhite, !isOpen);

    // Width and height come from the layout, and only the sides are moved to centre the control on
    // the panel: with the panel's middle at 300, a control 120 wide runs from 240 to 360.
    const auto inMiddle = [&](unsigned place) {
        const RECTF& rect = RectOf(place);
        const float width = rect.Width(), left = Centre(panel.rect).x - width / 2;
        return RECTF{left, left + width, rect.top, rect.bottom};
    };
    DrawPicture(inMiddle(PICTURE), m_pictures[building].Get(), kWhite, !isOpen);

    if (GetUnionBuildingUpgrade()) {
        drawEffects(panel);
        drawCost(panel);
    }
    // Tested at each draw, so the button comes and goes with the union's level, exp and funds. A
    // tap sends the request at once, with no question before it; the building is captured by value
    // because the tap comes after this call has ended.
    if (mayRaise(building)) {
        Touchable(
            panel[RAISE], [building] { send(Cmd::tagUnionBuilding::kRaiseBuilding, building); }, Fires::OnTap,
            kButtonSound);
        DrawIcon(panel[RAISE], 5, 35);
    }
    ButtonIf(isOpen, inMiddle(ENTER), kWideButton, GetStringByID(kBuildings[building].name),
             [this, building] { enter(building); });
}

void CUnionBuildingPage::drawEffects(const ListCell& panel)
{
    // The sides come from the column's place in this panel, top and bottom from the row's place in
    // the layout, so one column serves several lines.
    const auto inColumn = [&](unsigned column, unsigned row) {
        const RECTF columnRect = panel[column];
        return RECTF{columnRect.left, columnRect.right, RectOf(row).top, RectOf(row).bottom};
    };
    // 100 percent is no effect.
    const auto drawStage = [&](const Stage& stage, unsigned firstLine, bool isNext) {
        const auto& effects = kBuildings[panel.index].effects;
        // The second effect needs a caption that isn't empty. For the present level only 100 hides
        // it, for the next one everything from 100 up does: 95 is drawn in both, 105 only as the
        // present one.
        const bool hasSecond =
            *GetStringByID(effects[1]) && (isNext ? stage.percent < 100 : stage.percent != 100);
        for (unsigned i = 0; i < (hasSecond ? 2u : 1u); ++i) {
            DrawText(effects[i], inColumn(LABELS, firstLine + i), kLine);
            DrawText(stage.effects[i], inColumn(VALUES, firstLine + i), kLine);
        }
    };
    const int level = m_levels[panel.index];
    const auto& [now, next] = m_stages[panel.index];
    DrawText(kLevel, panel[LABELS], kCaption);
    DrawText(formatText(":%d", level), panel[BUILDING_LEVEL], kCaption);
    drawStage(now, EFFECT, false);
    if (level < kLastDescribedLevel) {
        DrawText(kNextLevel, inColumn(LABELS, NEXT), kCaption);
        drawStage(next, NEXT_EFFECT, true);
    }
}

void CUnionBuildingPage::drawCost(const ListCell& panel)
{
    const Stage& next = m_stages[panel.index][1];
    DrawText(kCost, panel[COST], kLine.Coloured(0xFFFAB810));
    DrawText(next.exp, panel[COST_EXP], kLine);
    DrawText(next.funds, panel[COST_FUNDS], kLine);
    // At level 0 the same number is worded as the union level that opens the building.
    DrawText(formatText(m_levels[panel.index] > 0 ? kNeedsLevel : kOpensAtLevel, next.needsLevel),
             panel[NEEDED_LEVEL], kLine.Coloured(0xFF58493D).Scaled(0.7f));
    DrawIcon(panel[COST_EXP_ICON], 5, kExpIcon);
    DrawIcon(panel[COST_FUNDS_ICON], 5, kFundsIcon);
}

void CUnionBuildingPage::drawUnion()
{
    const auto& info = unionInfo();
    const UnionLevelCost cost = GetNextUnionLevelCost(info.level);
    // With nothing needed the amount stands alone: 1200 of 5000 is written 1200/5000, and 1200
    // without a cost just 1200. The level passes 0 to be written that way.
    const auto write = [&](unsigned place, uint32_t has, uint32_t needs) {
        const std::string text = needs ? formatText("%d/%d", has, needs) : std::to_string(has);
        DrawText(text, RectOf(place), kLine.Scaled(1));
    };
    write(LEVEL, info.level, 0);
    write(EXP, info.exp, cost.exp);
    write(FUNDS, info.funds, cost.funds);
    DrawIcon(RectOf(EXP_ICON), 5, kExpIcon);
    DrawIcon(RectOf(FUNDS_ICON), 5, kFundsIcon);
}
