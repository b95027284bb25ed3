/*
 * Shows what the boss brings in two tabs, by rank and for the rest, both read from the
 * GetActivitybczch table. Opening the page and tapping a tab go through choose, which remembers
 * the tab, recolours the buttons, refills the shared list and resets it. Drawing takes its rows
 * from that list and its colours from m_tab, so the two must change together. Closing leads back
 * to the boss's page.
 */
#include "Classes/screens/modes/bosses/beatingplannerrewardpage.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/openers/interface.h"
#include "ga/language/format_text.h"
#include "ga/ui/scrollbar.h"

using ga::language::formatText;
using ga::language::GetStringByID;

class CBeatingMasterPlannerPage;

namespace {

enum Id {
    FRAME = 100,
    CLOSE = 888,
    INNER_FRAME = 1000,
    ORNAMENT = 1001,
    MARK = 1002,
    // A tab's control is this plus its Tab value: 2000 for kByRank, 2001 for kOthers.
    FIRST_TAB = 2000,
    LIST_FRAME = 3000,
    LIST = 3001,
    BAND = 3010,
    GOODS = 3012,
    SCROLLBAR = 3021,
};

enum Text { kForRank = 27463, kForRanks = 27464 };

constexpr Dress kDress[] = {
    dress::Frame(FRAME, "DialogNormal"),
    dress::Frame(INNER_FRAME, "GroupBoxNormal"),
    dress::Icon(ORNAMENT, 0, 189),
    dress::Icon(MARK, 12, 3),
    dress::Frame(LIST_FRAME, "StaticNormal3"),
};

constexpr TextStyle kTitle = {.colour = 0xFFFFBA36, .scale = 0.8f, .hasTags = true};

}  // namespace

void CBeatingPlannerRewardPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kNoSound);
    for (const int tab : {kByRank, kOthers})
        OnClick(FIRST_TAB + tab, kNoSound, [this, tab] { choose(tab); });

    constexpr int kRowsAtTheEnd = 2;
    // Each row takes a quarter of the list's height: 400 high gives rows 100 apart.
    m_list.Place(LIST, BAND,
                 {.pitch = RectOf(LIST).Height() / 4, .rowsInSight = kRowsAtTheEnd, .swing = kNoSwing});
    m_list.Drive(SCROLLBAR);
    Enable(SCROLLBAR, false);
}

void CBeatingPlannerRewardPage::Open()
{
    // Opening it again would throw the player back to the first tab.
    if (IsVisible())
        return;
    BeginPopup();
    choose(kByRank);
}

void CBeatingPlannerRewardPage::Close()
{
    // Read before Page::Close, which hides the page. Closing one that isn't open must not bring up
    // the boss's page.
    const bool wasOpen = IsVisible();
    Page::Close();
    if (wasOpen)
        OpenPage<CBeatingMasterPlannerPage>();
}

void CBeatingPlannerRewardPage::UpdateReward()
{
    std::vector<REWARDINFO> rewards;
    const zConfigTable* table = GetActivitybczch();
    // Rows count from 1 up to and including rowcount. Without the table the loop doesn't run and
    // the list ends up empty.
    for (int row = 1; table && row <= table->rowcount(); ++row) {
        // Equal ends mean a single rank: 1 and 1 take kForRank, 4 and 10 take kForRanks with both
        // numbers.
        const int first = table->cellToInt32(row, "RKSTART"), last = table->cellToInt32(row, "RKEND");
        rewards.push_back(
            {.title = first == last ? formatText(kForRank, first) : formatText(kForRanks, first, last),
             .goods = ParseGoods(table->cell(row, "RKREWARDS"))});
    }
    m_list.Set(std::move(rewards));
}

void CBeatingPlannerRewardPage::UpdateOtherReward()
{
    constexpr struct {
        int title;
        const char* column;
    } kGroups[] = {{27460, "JIONREWARDS"}, {27461, "LUCKREWARDS"}, {27462, "DIEREWRDS"}};
    m_list.Clear();
    for (const auto& [title, column] : kGroups) {
        // Only the first row is read here. A group whose column yields no goods gets no row, not
        // even its title.
        if (std::vector<Goods> goods = ParseGoods(cellText(GetActivitybczch(), 1, column)); !goods.empty())
            m_list.Add({.title = GetStringByID(title), .goods = std::move(goods)});
    }
}

void CBeatingPlannerRewardPage::choose(int tab)
{
    constexpr unsigned kChosen = 0xFFFFBA36, kOther = 0xFF864D4D;
    m_tab = tab;
    for (const int each : {kByRank, kOthers}) {
        auto& button = Get<ga::ui::Control>(FIRST_TAB + each);
        // Only the main colour changes; the gray and shadow ones are handed back as they were.
        button.SetTextColor(each == tab ? kChosen : kOther, button.GetGrayTextColor(),
                            button.GetShadowColor());
    }
    tab == kByRank ? UpdateReward() : UpdateOtherReward();
    m_list.Reset();
}

void CBeatingPlannerRewardPage::DrawUnder()
{
    constexpr ButtonLook kTab = {.style = "ButtonNormal2", .grow = 0};
    const RECTF& list = RectOf(LIST);
    DrawDivider({list.left, list.right, list.bottom, list.bottom + 4}, 0xFF201913, 0xFF4E473D);
    for (const int tab : {kByRank, kOthers})
        DrawButton(RectOf(FIRST_TAB + tab), kTab, tab == m_tab ? ButtonState::Held : ButtonState::Normal);

    m_list.Draw([this](const REWARDINFO& reward, const ListCell& row) {
        DrawPanel(row.rect, "StaticNormal6");
        DrawText(reward.title, row.rect, kTitle);
        // The gap follows the width of the first goods' cell: 80 wide leaves 20 between.
        const RECTF first = row[GOODS];
        DrawGoodsRow(*this, reward.goods, first,
                     {.gap = first.Width() / 4,
                      .cell = {.frame = Framed::Always,
                               .count = CountStyle::Times,
                               .countScale = 0.8f,
                               .countColour = m_tab == kByRank ? kWhite : kPlainText}});
    });
}
