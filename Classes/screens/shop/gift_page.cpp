/*
 * Holds the common behaviour of the recharge gift pages: opening, reading the gifts from a table
 * and drawing them. A derived page calls Furnish first; Open then asks its InitData for the data,
 * which can call ReadGifts to fill m_gifts and m_giftName, and shows the page if that succeeds.
 * The drawing methods are separate pieces that the derived page puts together. The occupation of
 * the main player decides the tint and completes the keys of goods that depend on it.
 */
#include "Classes/screens/shop/gift_page.h"

#include "Classes/data/data_tables.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/shop/gift_preview.h"
#include "Classes/world/game.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    BACKDROP = 1000,
    CLOSE = 1001,
    TITLE = 1004,
    HINT = 1007,
    RECHARGE = 1008,
    GIFTS = 1009,
    FRAME = 1010,
    GAINS = 1012,
    FIRST_GAIN = 1013,
};

enum Text { kMore = 180172, kPerfect = 180461, kGains = 180481 };

constexpr float kCell = 90;
constexpr size_t kLongestKey = 31;

}  // namespace

// The suffix replaces the %s of the pattern, so "sword_%s" becomes "sword_lz" for occupation 2.
// The result is cut to 31 characters at most.
std::string GiftOfOccupation(std::string_view pattern)
{
    const char* suffix = GetOccupationGift().suffix;
    return suffix ? std::string(ga::language::cutText(formatText(pattern, suffix), kLongestKey)) : "";
}

int GetTotalRecharge()
{
    return GetMyVarInt("PLAYER_ALL_CHARGE_RMB_NUM");
}

// The second text starts where the first ends, so the first must be measured in the style that it
// is drawn in.
void DrawPair(std::string_view first, const TextStyle& style, std::string_view second,
              const TextStyle& secondStyle, const RECTF& rect, float gap)
{
    DrawText(first, rect, style);
    DrawText(second, Moved(rect, TextWidth(first, style) + gap, 0), secondStyle);
}

void DrawGiftLines(const std::vector<std::string>& lines, const RECTF& rect, const TextStyle& style)
{
    RECTF place = rect;
    for (const std::string& line : lines) {
        DrawText(line, place, style);
        // y grows upwards, so a line further down has a smaller y.
        place = Moved(place, 0, -rect.Height());
    }
}

void RechargeGiftPage::Furnish(const Style& style)
{
    m_style = style;
    Center();
    OnClose(CLOSE, kCloseSound);
    OnClick(RECHARGE, kCloseSound, [this] {
        OpenCShoppingMallPage(0);
        // The guide is read through its pointer: a page without one must pass "", not null.
        if (*m_style.guide)
            CGamePromptPage::DoGamePromptGuide(m_style.guide, "");
        Close();
    });
}

void RechargeGiftPage::Open(bool)
{
    PlayUiSoundEffect(kOpenSound);
    // The order matters: InitData runs only once the player and the goods table are there, so it
    // may rely on both. The sound has been played even if the page then stays closed.
    if (!GetMainPlayer() || !GetGoodsTable() || !InitData())
        return;
    // An occupation without a tint leaves m_tint as it was, 0 at first.
    if (const OccupationGift& gift = GetOccupationGift(); gift.tint)
        m_tint = gift.tint;
    BeginPopup();
}

void RechargeGiftPage::Close()
{
    Page::Close();
    FreeModels();
}

void RechargeGiftPage::ReadGifts(const zConfigTable& table, bool leavesOutNone)
{
    m_gifts.clear();
    // Rows count from 1, so the last one is rowcount() itself.
    for (int row = 1; row <= table.rowcount(); ++row) {
        const bool isForOccupation = table.cellToInt32(row, "occ") > 0;
        const std::string key = table.cell(row, "origname");
        const Goods gift(isForOccupation ? GiftOfOccupation(key) : key, table.cellToInt32(row, "num"));
        // The name is taken before the count is looked at, so a row that is left out for its count
        // of 0 can still name the gift.
        if (isForOccupation)
            m_giftName = gift.GetName();
        if (gift.count > 0 || !leavesOutNone)
            m_gifts.push_back(gift);
    }
}

// Drawing

void RechargeGiftPage::DrawBackdrop()
{
    DrawPicture(RectOf(BACKDROP), m_backdrop.Get(), m_tint);
}

void RechargeGiftPage::DrawTitle(std::string_view title)
{
    DrawIcon(RectOf(TITLE), 115, 18);
    DrawText(title, RectOf(TITLE), kGiftTitle);
}

// A gain of 0 or less takes no place: the next one moves up, and the heading is missing if none is
// left. Gain holds its styles by reference, so they must outlive the call, as the constants of the
// header do.
void RechargeGiftPage::DrawGains(std::initializer_list<Gain> gains)
{
    const auto isOne = [](const Gain& gain) { return gain.value > 0; };
    if (std::ranges::any_of(gains, isOne))
        DrawText(kGains, RectOf(GAINS), {.align = Align::Left, .outline = kBlack});
    RECTF place = RectOf(FIRST_GAIN);
    for (const Gain& gain : gains) {
        if (!isOne(gain))
            continue;
        DrawPair(GetStringByID(gain.label), gain.labelStyle.Scaled(1.1f),
                 formatText("%s%d", GetStringByID(kMore), gain.value), gain.valueStyle, place);
        place = Moved(place, 0, -place.Height());
    }
}

void RechargeGiftPage::DrawGifts()
{
    DrawPanel(RectOf(FRAME), "StaticNormal8");
    if (m_style.hint)
        DrawText(m_style.hint, RectOf(HINT), {.colour = 0xFFD47C25, .scale = 0.9f});
    const RECTF& area = RectOf(GIFTS);
    const auto count = static_cast<float>(m_gifts.size());
    const bool isAlone = m_gifts.size() == 1;
    // The space left over is shared between the cells: 3 gifts in a width of 500 leave (500 - 270)
    // / 2 = 115 between two. A single gift would divide by zero, so it gets no gap and is centred
    // instead.
    const RowLook look = {.gap = isAlone ? 0 : (area.Width() - kCell * count) / (count - 1),
                          .cell = {.count = CountStyle::TenThousands, .nameScale = 0.9f},
                          .tipMode = m_style.tipMode};
    const RECTF first = RectAt(isAlone ? Centre(area).x - kCell / 2 : area.left, area.top, kCell, kCell);
    DrawGoodsRow(*this, m_gifts, first, look);
    // The halo and the label go over the finished row, and PlaceInRow must get the same first
    // cell, look and count as DrawGoodsRow to hit the same places.
    for (int i = 0; i < std::ssize(m_gifts); ++i) {
        if (!IsEquipment(m_gifts[i].type))
            continue;
        const RECTF cell = PlaceInRow(first, look, i, static_cast<int>(m_gifts.size()));
        m_halo.Draw(Grow(cell, 25));
        DrawText(kPerfect, Grow(cell, -5),
                 {.colour = kGoldText, .scale = 0.7f, .align = Align::Right, .level = Level::Upper});
    }
}

void RechargeGiftPage::DrawRechargeLight()
{
    m_light.Draw(RectOf(RECHARGE));
}
