/*
 * Tells what sweeps have brought, one block after another, as a show that runs by the clock.
 * InitData turns the reply into a block for each sweep, one for the total and one for the stamp,
 * which must stay last because Update and DrawUnder know it by its place. Update begins the blocks
 * in turn, scrolls to them and ends the show after the stamp; drawing derives from the time since
 * a block began how much of it is out. Until the end the buttons are hidden and the player can't
 * scroll.
 */
#include "Classes/screens/stages/map/scenesweeprewardpage.h"

#include <algorithm>
#include <climits>

#include "Classes/data/data_tables.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/net/records/sweeps.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/stages/map/sceneselectpage.h"
#include "Classes/screens/stages/map/scenesweeppage.h"
#include "Classes/world/game.h"
#include "Classes/world/rules/modes/stages.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::math::saturate;

namespace {

// BLOCK and the controls from 2001 to 3005 lay out the first block; the others are drawn from the
// same places, shifted.
enum Id {
    FRAME = 1000,
    CLOSE = 1001,
    PICTURE = 1002,
    LIST = 1003,
    BLOCK = 1004,
    TITLE = 2001,
    TOP_MARGIN = 2002,
    AMOUNT_ROW = 2003,
    GOODS_ROW = 2004,
    TITLE_PART = 2005,
    AMOUNT_LABEL = 3001,
    AMOUNT = 3002,
    GOODS_LABEL = 3003,
    FIRST_GOODS = 3004,
    GOODS_STEP = 3005,
    AGAIN = 4000,
    LEAVE = 4001,
    STAMP = 5000,
};

enum Text {
    kGains = 180622,
    kDrops = 180629,
    kOptionPrice = 180630,
    kOptionGoods = 180631,
    kSweep = 180634,
    kExtra = 180702,
    kTotal = 180856,
    kTotalGains = 180859,
    kTotalGoods = 180860,
};

constexpr Dress kDress[] = {
    dress::Frame(FRAME, "GroupBoxNormal"),
    dress::Picture(PICTURE, "interfacetexture/bj_1.png"),
    dress::Frame(PICTURE, "StaticNormal3"),
};
constexpr TextStyle kLabel = {.colour = 0xFFD47C25, .align = Align::Left, .outline = kBlack};

constexpr int kExpIcon = 98, kGoldIcon = 29, kMoneyIcon = 30;
constexpr int kOpeningSound = 59;
constexpr size_t kGoodsInRow = 5;
constexpr size_t kMostSweeps = 10;
// Milliseconds
constexpr unsigned kPiece = 100;   // from one to the next
constexpr unsigned kPause = 300;   // between blocks
constexpr unsigned kMove = 300;    // of the list to the next block
constexpr unsigned kStamps = 300;  // until the stamp has landed

// No goods count as one row, which also keeps the subtraction from wrapping round. 5 goods make (5
// - 1) / 5 + 1 = 1 row, 6 make 2.
size_t rowsFor(size_t goods)
{
    return (std::max<size_t>(goods, 1) - 1) / kGoodsInRow + 1;
}

}  // namespace

// What one sweep has brought, or all of them together. The total uses just the amounts and
// `goods`, so its block has no rows for extras or the option.
struct CSceneSweepRewardPage::Haul {
    int64_t exp = 0;
    int64_t money = 0;
    std::vector<Goods> goods = {};
    std::vector<Goods> extra = {};  // these hold one at most
    std::vector<Goods> fromOption = {};
    Amount optionPrice = {};

    void addAmount(std::string_view name, uint32_t amount)
    {
        if (name == "exp")
            exp += amount;
        else if (name == "money")
            money += amount;
    }
    // In one cell with others of its kind.
    void addTotal(const Goods& more)
    {
        const auto same = std::ranges::find(goods, more.key, &Goods::key);
        // Added in 64 bits and then cut to the range of an int, so a huge sum stays at the limit
        // instead of turning negative.
        if (same == goods.end())
            goods.push_back(more);
        else
            same->count = saturate<int>(int64_t{same->count} + more.count);
    }
};

void CSceneSweepRewardPage::Build()
{
    Center();
    Wear(kDress);
    m_scroller.Place(LIST);
    OnClose(CLOSE, kCloseSound);
    OnClick(LEAVE, kCloseSound, [this] { Close(); });
    // Repeats the last press on the sweep page, with all its checks.
    OnClick(AGAIN, kNoSound, [] { CallPage(&CSceneSweepPage::HanleSweepLogic); });
}

void CSceneSweepRewardPage::Open()
{
    PlayUiSoundEffect(kOpeningSound);
    BeginPopup();
}

// What there is to tell

bool CSceneSweepRewardPage::InitData(const RecordReader& record)
{
    if (!GetSceneRewrdTable() || !GetCustomsPassInformationTable() || !GetGoodsTable() || !GetMainPlayer())
        return false;
    const auto result = record.as<Cmd::tagMsgMopUpRes>();
    // The entries follow the fixed part of the message, hence its size as their offset.
    const auto entries = record.entries<Cmd::tagMsgMopUpRes::Entry>(sizeof result, result.count);
    const SweepTerms terms =
        GetSweepTerms(saturate<int>(uint32_t{result.sceneId}), saturate<int>(uint32_t{result.difficulty}));
    const Amount optionPrice = {terms.price,
                                terms.currency == SweepTerms::Currency::Gold ? kGoldIcon : kMoneyIcon};

    // One for each sweep, but no more than ten unless there are more entries than that. A count of
    // 5000 with 12 entries makes 12, and a count of 10 without entries still makes 10 blocks.
    std::vector<Haul> hauls(std::min<size_t>(result.sweeps, std::max(kMostSweeps, entries.size())));
    for (Haul& haul : hauls)
        haul.optionPrice = optionPrice;
    Haul total;
    for (const auto& entry : entries) {
        const std::string_view name = Cmd::text(entry.name);
        const Goods goods(name, saturate<int>(uint32_t{entry.amount}));
        const bool isAmount = name == "exp" || name == "money";
        // The total takes an entry before its sweep number is looked at, so one that fits no block
        // still counts here.
        if (isAmount)
            total.addAmount(name, entry.amount);
        else if (goods)
            total.addTotal(goods);
        // Sweeps are numbered from 1, so 0 has no block.
        if (entry.sweep < 1 || entry.sweep > hauls.size())
            continue;
        Haul& haul = hauls[entry.sweep - 1];
        // The order decides where several marks are set: option, then extra, then gain. The first
        // two hold one entry, and a later one replaces it.
        if (entry.isFromOption > 0)
            haul.fromOption = {goods};
        else if (entry.isExtra > 0)
            haul.extra = {goods};
        else if (entry.isGain > 0)
            haul.addAmount(name, entry.amount);
        else if (goods && !isAmount)
            haul.goods.push_back(goods);
    }

    // More sweeps may arrive while the show still runs. Their blocks are then added at the end and
    // the show goes on where it is, rather than starting over.
    const bool goesOn = IsVisible() && !m_isOver && !m_blocks.empty();
    if (goesOn)
        m_blocks.pop_back();  // the stamp comes last
    else
        m_blocks.clear();
    for (size_t i = 0; i < hauls.size(); ++i)
        addHaul(formatText(kSweep, i + 1), hauls[i], kGains, kDrops);
    addHaul(GetStringByID(kTotal), total, kTotalGains, kTotalGoods);
    addStamp();

    LetGo();
    if (goesOn)
        return true;
    // A new show starts at the top. m_begun at 0 makes Update begin the first block.
    m_scroller.Reset();
    m_begun = 0;
    m_shownAt.reset();
    m_speed = 0;
    setOver(false);
    return true;
}

void CSceneSweepRewardPage::addHaul(std::string title, const Haul& haul, int amountsLabel, int goodsLabel)
{
    Block block{.title = std::move(title)};
    // The room for the title, from which the rows go down. In these rects `bottom` is the upper
    // edge, as y grows upwards.
    block.height = RectOf(BLOCK).bottom - RectOf(TOP_MARGIN).bottom + RectOf(TITLE_PART).Height();
    // Rows are chained in place and time: `top` is the height so far, and `length` the moment when
    // the last piece is out. With amounts at 100 ms, a row of 7 goods has a delay of 200 and
    // brings the length to 200 + 700 = 900.
    const auto addRow = [&](Row row) {
        row.top = block.height;
        block.height += heightOf(row, row.goods.size());
        block.length = row.delay + kPiece * static_cast<unsigned>(row.goods.size());
        block.rows.push_back(std::move(row));
    };
    std::vector<Amount> amounts;
    // Exp and money share a row, and one that is zero is left out; without either there is no row.
    for (const Amount& amount : {Amount{haul.exp, kExpIcon}, Amount{haul.money, kMoneyIcon}}) {
        if (amount.count > 0)
            amounts.push_back(amount);
    }
    if (!amounts.empty())
        addRow({.label = amountsLabel, .delay = kPiece, .amounts = amounts});
    if (!haul.goods.empty())
        addRow({.label = goodsLabel, .delay = block.length + kPiece, .goods = haul.goods});
    // Waits twice as long as the others, so after a length of 900 it begins at 1100.
    if (!haul.extra.empty())
        addRow({.label = kExtra, .delay = block.length + 2 * kPiece, .goods = haul.extra});
    // The price is told just where the option has brought something.
    if (!haul.fromOption.empty()) {
        addRow({.label = kOptionPrice, .delay = block.length + kPiece, .amounts = {haul.optionPrice}});
        addRow({.label = kOptionGoods, .delay = block.length + kPiece, .goods = haul.fromOption});
    }
    add(std::move(block));
}

void CSceneSweepRewardPage::addStamp()
{
    const RECTF& stamp = RectOf(STAMP);
    Block block;
    // Leaves the same space below the stamp as above it: 80 high with 12 above makes 104.
    block.height = stamp.Height() + 2 * (RectOf(BLOCK).bottom - stamp.bottom);
    add(std::move(block));
}

void CSceneSweepRewardPage::add(Block block)
{
    constexpr float kMargin = 5;
    // `top` is the distance from the start of the list, the sum of all heights before it. Blocks
    // must therefore be added in the order in which they appear.
    if (!m_blocks.empty())
        block.top = m_blocks.back().top + m_blocks.back().height;
    m_scroller.SetLength(block.top + block.height + kMargin);
    m_blocks.push_back(std::move(block));
}

// How it comes up

void CSceneSweepRewardPage::setOver(bool isOver)
{
    m_isOver = isOver;
    m_scroller.Enable(isOver);
    Show({AGAIN, LEAVE}, isOver);
}

void CSceneSweepRewardPage::begin(unsigned now)
{
    // Counts the begun blocks, so the current one has index m_begun - 1 and the next one m_begun.
    ++m_begun;
    m_beganAt = now;
    m_shownAt.reset();
}

float CSceneSweepRewardPage::offsetFor(float bottom)
{
    // The offset at which `bottom` reaches the lower edge of the list. With a margin of 10 and
    // room for 400, a bottom of 500 needs 110; one of 200 gives -190, which means that there is
    // nothing to scroll.
    const float margin = m_scroller.GetArea().bottom - RectOf(BLOCK).bottom;
    return std::min(margin + bottom - m_scroller.GetRoom(), m_scroller.GetMaxOffset());
}

bool CSceneSweepRewardPage::showDownTo(float bottom)
{
    const float wanted = offsetFor(bottom), offset = m_scroller.GetOffset();
    // The list moves down and never back, so what is already in sight counts as done.
    if (offset >= wanted)
        return true;
    // Without a speed the step is the whole way, and the list jumps there in one frame.
    const float step = m_speed > 0 ? m_speed * static_cast<float>(ga::time::GetTimeElapse()) : wanted;
    m_scroller.SetOffset(std::min(offset + step, wanted));
    return m_scroller.GetOffset() >= wanted;
}

float CSceneSweepRewardPage::heightOf(const Row& row, size_t goods)
{
    // `goods` may be fewer than the row holds, so that lowestPiece can ask for the height of what
    // is out so far.
    return row.goods.empty() ? RectOf(AMOUNT_ROW).Height()
                             : RectOf(GOODS_ROW).Height() * static_cast<float>(rowsFor(goods));
}

float CSceneSweepRewardPage::lowestPiece(const Block& block, unsigned time)
{
    float lowest = 0;
    for (const Row& row : block.rows) {
        // Rows stand in the order of their delays, so the last one that has begun is the lowest.
        // With 7 goods and a delay of 200, 5 are out at 750 ms and fill one row; at 800 the sixth
        // opens the second.
        if (time >= row.delay)
            lowest = row.top + heightOf(row, std::min<size_t>((time - row.delay) / kPiece, row.goods.size()));
    }
    return block.top + lowest;
}

void CSceneSweepRewardPage::Update()
{
    if (m_isOver || m_blocks.empty())
        return;
    const unsigned now = ga::time::GetCurTime();
    const auto bottomOf = [&](const Block& block) {
        // A block higher than the list is brought in by its upper part; the rest follows piece by
        // piece through lowestPiece.
        return block.top + std::min(block.height, m_scroller.GetRoom());
    };
    if (m_begun == 0)
        begin(now);
    else if (m_shownAt && now - *m_shownAt >= kPause && showDownTo(bottomOf(m_blocks[m_begun])))
        begin(now);
    if (m_shownAt)
        return;

    const unsigned time = now - m_beganAt;
    // The stamp has begun, and nothing comes after it.
    if (m_begun == m_blocks.size()) {
        if (time >= kStamps)
            setOver(true);
        return;
    }
    const Block& block = m_blocks[m_begun - 1];
    // Both must be done, the scrolling and the last piece; otherwise the pause would begin while
    // something still moves.
    if (showDownTo(lowestPiece(block, time)) && time >= block.length) {
        m_shownAt = now;
        // The way to the next block spread over 300 ms: 150 makes 0.5 for each ms. If the block is
        // in sight already, the speed is 0.
        m_speed = std::max(offsetFor(bottomOf(m_blocks[m_begun])) - m_scroller.GetOffset(), 0.0f) / kMove;
    }
}

// Drawing

void CSceneSweepRewardPage::DrawUnder()
{
    const Clip clip = m_scroller.Show();
    const RECTF& first = RectOf(BLOCK);
    for (size_t i = 0; i < m_begun; ++i) {
        const Block& block = m_blocks[i];
        // Distances down the list are subtracted, as y grows upwards.
        const float top = first.bottom - block.top;
        const RECTF rect = m_scroller.Scrolled({first.left, first.right, top - block.height, top});
        if (!m_scroller.IsInSight(rect))
            continue;
        const bool isLast = i + 1 == m_begun;
        // Blocks before the current one get the longest time there is, so all of their pieces are
        // out.
        const unsigned time = isLast ? ga::time::GetCurTime() - m_beganAt : UINT_MAX;
        if (i + 1 == m_blocks.size())
            drawStamp(rect, time);
        else
            drawBlock(block, rect, time);
    }
}

void CSceneSweepRewardPage::drawBlock(const Block& block, const RECTF& rect, unsigned time)
{
    DrawPanel(rect, "StaticNormal8");
    DrawText(block.title, Moved(RectOf(TITLE), 0, rect.bottom - RectOf(BLOCK).bottom),
             {.colour = kGoldText, .scale = 1.2f, .outline = kBlack});
    for (const Row& row : block.rows) {
        if (time >= row.delay)
            drawRow(row, rect.bottom - row.top, time - row.delay);
    }
}

// `top` is its upper edge.
void CSceneSweepRewardPage::drawRow(const Row& row, float top, unsigned time)
{
    const bool hasGoods = !row.goods.empty();
    // How far the row lies from its place in the layout, upper edge to upper edge; all that it
    // draws is moved by this.
    const float shift = top - RectOf(hasGoods ? GOODS_ROW : AMOUNT_ROW).bottom;
    DrawText(row.label, Moved(RectOf(hasGoods ? GOODS_LABEL : AMOUNT_LABEL), 0, shift), kLabel);
    RECTF place = Moved(RectOf(AMOUNT), 0, shift);
    for (const Amount& amount : row.amounts) {
        DrawRun({{.text = std::to_string(amount.count)},
                 {.icon = amount.icon, .scale = amount.icon == kExpIcon ? 1 : 0.8f}},
                place, {.scale = 0.9f, .align = Align::Left});
        place = Moved(place, place.Width(), 0);
    }
    const RECTF &cell = RectOf(FIRST_GOODS), &step = RectOf(GOODS_STEP);
    // One more for each 100 ms: at 250 two are out. The last comes just when the block's length is
    // reached.
    const size_t shown = std::min<size_t>(time / kPiece, row.goods.size());
    DrawGoodsRow(*this, std::span(row.goods).first(shown), Moved(cell, 0, shift),
                 {.gap = step.Width() - cell.Width(),
                  .columns = kGoodsInRow,
                  .rowGap = step.Height() - cell.Height(),
                  .hasTips = m_isOver});
}

// It comes down on the last block.
void CSceneSweepRewardPage::drawStamp(const RECTF& block, unsigned time)
{
    // Goes from 0 to 1 in 300 ms and then stays. Halfway, at 150 ms, the stamp is grown by 25
    // across and 5 upright with an alpha of 191; at the end it has its own size and is opaque.
    const float landed = std::min(static_cast<float>(time) / kStamps, 1.0f);
    const float size = 50 * (1 - landed);
    const RECTF place = Moved(RectOf(STAMP), 0, block.bottom - RectOf(BLOCK).bottom);
    DrawPicture(Grow(place, size, 0.2f * size), m_stamp.Get(),
                WithAlpha(kWhite, static_cast<unsigned>(128 + 127 * landed)));
}
