/*
 * Shows what each range of ranks earns in the union battle, with unions and fighters in two lists
 * next to each other. Open() splits every table row into an entry for fighters and, where there is
 * one, an entry for unions, then lays out both lists. DrawGround() fetches the player's two ranks
 * from CUnionBattlePage, and draw() frames the row they fall in. The layout describes the union
 * side; the personal side uses the same places, moved across by the distance between the two
 * panels.
 */
#include "Classes/screens/social/unions/unionbattlerewardpage.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>

#include "Classes/data/data_tables.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/social/unions/unionbattlepage.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

using ga::language::formatText;

namespace {

enum Id {
    CLOSE = 2,
    TITLE = 3,
    UNION_PANEL = 4,
    PERSONAL_PANEL = 5,
    HEADING = 6,
    ROW_GROUND = 8,
    ROW = 9,
    RANK = 10,
    ROW_END = 11,
    GOODS = 12,
    SECOND_GOODS = 13,
    LIST = 14,
    COUNT = 15,
};

// kUnionHeading follows as 160123 and kRanks as 160128, so their order matters.
enum Text { kPersonalHeading = 160122, kUnionHeading, kRank = 160127, kRanks };

constexpr TextStyle kTitle = {.colour = 0xFFF3BB42};
constexpr float kFrameBelow = 8;  // the goods of the own rank

constexpr Dress kDress[] = {
    dress::Frame(1, "GroupBoxNormal"),
    dress::Frame(TITLE, "StaticNormal5"),
    dress::Text(TITLE, 160121, kTitle),
    dress::Frame(UNION_PANEL, "StaticNormal3"),
    dress::Frame(PERSONAL_PANEL, "StaticNormal3"),
};

// "a:2@b:5"; the count may be missing.
std::vector<Goods> readGoods(const char* cell)
{
    std::vector<Goods> list;
    // An item without a name is skipped, one without a count gets 0, and a count too large for an
    // int is held at the limit instead of wrapping.
    for (const auto& item : cellItems(cell, 1))
        if (!item[0].empty())
            list.emplace_back(
                item[0],
                item.size() > 1 ? ga::math::saturate<int>(std::strtoll(item[1].c_str(), nullptr, 10)) : 0);
    return list;
}

}  // namespace

void CUnionBattleRewardPage::Build()
{
    Center();
    Wear(kDress, Dress::Layer::Ground);
    OnClose(CLOSE);
}

void CUnionBattleRewardPage::Open()
{
    if (IsVisible())
        return;
    std::vector<tagUnionBattleRewardData> forUnions, forFighters;
    const zConfigTable* table = GetUnionBattleRewardTable();
    // Rows are numbered from 1 up to and including rowcount(). Without a table both lists stay
    // empty and the page still opens.
    for (int row = 1; table && row <= table->rowcount(); ++row) {
        forFighters.push_back({table->cellToInt32(row, "START"), table->cellToInt32(row, "END"),
                               readGoods(table->cell(row, "REWARDS"))});
        // A start of 0 means that this row holds nothing for unions; the entry for fighters has
        // been added by then.
        const int start = table->cellToInt32(row, "USTART");
        if (start == 0)
            continue;
        // Goods are drawn in the order they are added: those of the shop, then the funds if above
        // 0, then the union's own.
        std::vector<Goods> rewards = readGoods(table->cell(row, "SHOPREWARDS"));
        if (const int funds = table->cellToInt32(row, "UNIONCAPITAL"); funds > 0)
            rewards.emplace_back("gonghuizijin", funds);
        std::ranges::move(readGoods(table->cell(row, "UNIONREWARDS")), std::back_inserter(rewards));
        forUnions.push_back({start, table->cellToInt32(row, "UEND"), std::move(rewards)});
    }
    const float shift = RectOf(PERSONAL_PANEL).left - RectOf(UNION_PANEL).left;
    const float height = RectOf(ROW).Height();
    // The parts of a row may lie lower than the next one begins.
    const float lowest = RectAround({ROW_GROUND, RANK, GOODS, SECOND_GOODS, COUNT}).top - kFrameBelow;
    const auto fill = [&](Rewards& list, std::vector<tagUnionBattleRewardData> rewards, float dx) {
        const RECTF area = Moved(RectOf(LIST), dx, 0);
        // The row's rect reaches past its plain height where the parts and the frame around them
        // need it, while the pitch stays the plain height, so rows overlap instead of moving
        // apart.
        list.Place(area, {area.left, area.right, std::min(area.bottom - height, lowest), area.bottom},
                   {.pitch = height, .rowsInSight = ListShape::kToTheEdge});
        list.Set(std::move(rewards));
        list.Reset();
    };
    fill(m_union, std::move(forUnions), 0);
    fill(m_personal, std::move(forFighters), shift);
    BeginPopup();
}

void CUnionBattleRewardPage::DrawGround()
{
    // The battle page may not exist; a rank of 0 then stands for having none.
    const CUnionBattlePage* battle = GetPage<CUnionBattlePage>();
    const auto rankIn = [](const CUnionBattlePage::tagRankDataList& ranks) {
        return ga::math::saturate<int>(ranks.myRank);
    };
    const float shift = RectOf(PERSONAL_PANEL).left - RectOf(UNION_PANEL).left;
    DrawIcon(RectOf(HEADING), 115, 18);
    DrawText(kUnionHeading, RectOf(HEADING), kTitle.Scaled(0.9f));
    draw(m_union, battle ? rankIn(battle->GetUnionRanks()) : 0, 0);
    DrawIcon(Moved(RectOf(HEADING), shift, 0), 115, 18);
    DrawText(kPersonalHeading, Moved(RectOf(HEADING), shift, 0), kTitle.Scaled(0.9f));
    draw(m_personal, battle ? rankIn(battle->GetFighterRanks()) : 0, shift);
}

void CUnionBattleRewardPage::draw(Rewards& rewards, int ownRank, float shift)
{
    const float pitch = RectOf(SECOND_GOODS).left - RectOf(GOODS).left;
    rewards.Draw([&](const tagUnionBattleRewardData& row, const ListCell& cell) {
        // Parts are placed from the layout by the row's scroll shift, not by the cell's rect,
        // which was stretched in Open().
        const float down = cell.shift.y;
        const auto part = [&](unsigned id) { return Moved(RectOf(id), shift, down); };
        DrawIcon(part(ROW_GROUND), 0, 135);
        // Own rank 7 falls in a row from 4 to 10, both ends included, while rank 0 does not.
        const bool isOwn =
            row.start == row.end ? ownRank == row.start : row.start <= ownRank && ownRank <= row.end;
        // Drawn ahead of the text and goods, so that they lie on top of the frame.
        if (isOwn)
            DrawPanel({part(RANK).left - 8, part(ROW_END).right + 5, part(SECOND_GOODS).top - kFrameBelow,
                       part(GOODS).bottom + 9},
                      "StaticNormal", 3);
        DrawText(row.start == row.end ? formatText(kRank, row.start) : formatText(kRanks, row.start, row.end),
                 part(RANK),
                 {.colour = isOwn ? 0xFFF3BB42 : 0xFFDBCAB4, .scale = 0.9f, .align = Align::Left});
        for (int i = 0; i < std::ssize(row.rewards); ++i) {
            const float right = pitch * static_cast<float>(i);
            const Goods& goods = row.rewards[i];
            // The cell draws no count, because the next call writes it at a place of its own.
            DrawGoodsWithTip(*this, goods, Moved(part(GOODS), right, 0), {.count = CountStyle::None});
            DrawText(CountText(goods.count, CountStyle::Usual), Moved(part(COUNT), right, 0),
                     {.colour = 0xFFDBCAB4, .scale = 0.8f, .align = Align::Right});
        }
    });
}
