/*
 * Shows the event's rewards by rank in two lists, five daily ranks and six final ones. Open reads
 * the goods anew from one row of the reward table into m_rewards, and DrawUnder then draws both
 * lists from that array without going back to the table. The lists share one index: daily ranks
 * fill places 0 to 4, final ones 5 to 10.
 */
#include "Classes/screens/modes/events/thousandkillrewardviewpage.h"

#include <string>

#include "Classes/data/data_tables.h"
#include "Classes/kit/goods_cell.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Id { TITLE = 2, CLOSE = 4, DAILY = 5, FINAL = 6, FIRST_LABEL = 9, SECOND_LABEL = 11 };

constexpr int kFirstRank = 188053;  // a text

constexpr TextStyle kHeading = {.colour = kPlainText, .scale = 0.9f};
constexpr Dress kDress[] = {
    dress::Frame(1, "StaticNormal9"),
    dress::Frame(14, "GroupBoxNormal"),
    dress::Frame(DAILY, "StaticNormal3"),
    dress::Frame(FINAL, "StaticNormal3"),
    dress::Icon(TITLE, 0, 130),
    dress::Text(TITLE, 79000, {.colour = kGoldText}),
    dress::Icon(7, 0, 135),
    dress::Text(7, 10785, kHeading),
    dress::Icon(8, 0, 135),
    dress::Text(8, 188059, kHeading),
};

// Of the table. The spelling is theirs.
constexpr const char* kColumns[] = {"day1rw",       "day2rw",      "day3rw",        "day4to10rw",
                                    "day11to50",    "fianl1rw",    "fianl2rw",      "fianl3rw",
                                    "fianl4to10rw", "fianl11to50", "fianl51to100rw"};

std::vector<Goods> readReward(const char* column)
{
    // Without the table the list is empty, so a rank keeps its divider and label but shows no
    // goods.
    const zConfigTable* table = Get1000giriReward();
    return table ? ParseGoods(table->cell(1, column)) : std::vector<Goods>();
}

std::string countText(int count)
{
    // The short form drops the remainder: 99999 gives x99999, 100000 gives x10W and 123456 gives
    // x12W.
    return count <= 99999 ? formatText("x%d", count) : formatText("x%dW", count / 10000);
}

}  // namespace

std::vector<Goods> getFirstReward()
{
    return readReward(kColumns[0]).empty() ? std::vector<Goods>() : readReward("day51to100rw");
}

void CThousandKillRewardViewPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kCloseSound);
}

void CThousandKillRewardViewPage::Open()
{
    // kColumns needs a name for every place in m_rewards, in the same order, daily ranks first.
    for (size_t rank = 0; rank < m_rewards.size(); ++rank)
        m_rewards[rank] = readReward(kColumns[rank]);
    BeginPopup();
}

void CThousandKillRewardViewPage::DrawUnder()
{
    drawRanks({DAILY, FIRST_LABEL, 10}, 0, kDaily);
    drawRanks({FINAL, 12, 13}, kDaily, kFinal);
}

void CThousandKillRewardViewPage::drawRanks(const Part& part, int first, int count)
{
    // The distance between the first two daily labels spaces the rows of both lists: at 30 apart,
    // the third row moves by -60.
    const float pitch = RectOf(FIRST_LABEL).bottom - RectOf(SECOND_LABEL).bottom;
    const RECTF& area = RectOf(part.area);
    const RECTF& goods = RectOf(part.goods);
    for (int rank = 0; rank < count; ++rank) {
        const float down = -pitch * static_cast<float>(rank);
        DrawDivider(RectAt(area.left, goods.top + down - 2, area.Width(), 1), 0x80000000, 0x80FFFFFF);
        // rank starts at 0 in both lists, so they share the label texts from 188053 on.
        DrawText(kFirstRank + rank, Moved(RectOf(part.label), 0, down),
                 {.colour = kPlainText, .scale = 0.8f});
        RECTF cell = RectAt(goods.left, goods.top + down, goods.Height(), goods.Height());
        for (const Goods& reward : m_rewards[first + rank]) {
            DrawGoods(reward, cell, {.frame = Framed::Always, .count = CountStyle::None});
            DrawText(countText(reward.count), cell.right, cell.top, {.colour = 0xFFBDEAE4, .scale = 0.7f});
            cell = Moved(cell, goods.Width() / 2, 0);
        }
    }
}
