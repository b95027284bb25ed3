/*
 * Draws goods and equipment in cells, from the frame up to the icon, the count and the marks in
 * the corners. The overload for Goods draws through the one for GoodsInfo and adds the count; rows
 * place each cell with PlaceInRow and draw it with or without a tooltip. Equip gathers once what a
 * cell shows of an item, so that EquipCell needn't search its holes at each draw. Y grows upwards
 * here, so `top` is the lower edge of a rectangle.
 */
#include "Classes/kit/goods_cell.h"

#include <utility>

#include "Classes/data/text_tools.h"
#include "Classes/kit/page.h"
#include "Classes/openers/common.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/rules/gear/gem_values.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"
#include "ga/ui/color_anim.h"

using ga::language::formatText;

namespace {

constexpr unsigned kFrames = 15;  // an image set
constexpr unsigned kPlainFrame = 4;
constexpr int kBestQuality = 4;
constexpr int kCountText = 10512;
constexpr int kTenThousandsText = 180419;
constexpr float kMarkSize = 22;

// Guards the index into the glow colours, too: only 1 to 4 have one.
bool hasColour(const GoodsInfo& goods)
{
    return goods.quality >= 1 && goods.quality <= kBestQuality;
}

// Goods that count as none are still drawn when an image set or icon has been given.
bool hasIcon(const GoodsInfo& goods)
{
    return goods || goods.imageSet || goods.icon;
}

void drawGlow(const GoodsInfo& goods, const RECTF& rect)
{
    // Loaded at the first call and shared by all cells. Quality 3 uses index 2, which was loaded
    // from the file with number 4.
    static std::array<ga::ui::ColorAnim, kBestQuality> colours = [] {
        std::array<ga::ui::ColorAnim, kBestQuality> loaded;
        for (int i = 0; i < kBestQuality; ++i)
            loaded[i].Create(formatText("uvcoloranim/zhuangbeishanshuo_%d_color.xml", i + 2).c_str());
        return loaded;
    }();
    if (hasColour(goods))
        DrawGlow(rect, 4, 7, colours[goods.quality - 1].Calculate(ga::time::GetCurTime()));
}

bool isLeft(Corner corner)
{
    return corner == Corner::LowerLeft || corner == Corner::UpperLeft;
}

bool isLower(Corner corner)
{
    return corner == Corner::LowerLeft || corner == Corner::LowerRight;
}

// The mark lies within the rectangle, flush with its corner: with a right edge of 100 it begins at
// 78.
RECTF markIn(const RECTF& rect, Corner corner)
{
    return RectAt(isLeft(corner) ? rect.left : rect.right - kMarkSize,
                  isLower(corner) ? rect.top : rect.bottom - kMarkSize, kMarkSize, kMarkSize);
}

}  // namespace

bool IsFramed(const GoodsInfo& goods, Framed rule)
{
    const int type = goods.type;
    // By type, 1 to 3, 5 to 7 and 10 to 13 have a frame.
    return rule == Framed::Always || (rule == Framed::ByTable && goods.hasBackground) ||
           (rule == Framed::ByType && ((type >= 1 && type <= 7 && type != 4) || (type >= 10 && type <= 13)));
}

void DrawGoodsFrame(const GoodsInfo& goods, const RECTF& rect, unsigned colour, bool gray)
{
    // The frames follow the plain one by quality: quality 3 gives icon 7, and a quality outside 1
    // to 4 gives icon 4.
    DrawIcon(rect, kFrames, kPlainFrame + (hasColour(goods) ? static_cast<unsigned>(goods.quality) : 0),
             colour, gray);
}

void DrawGoods(const GoodsInfo& goods, const RECTF& cell, const CellLook& look)
{
    if (!hasIcon(goods))
        return;
    const RECTF rect = Grow(cell, -look.inset);
    // The frame takes only the alpha of the colour, so a tint reaches the icon but not the frame.
    if (IsFramed(goods, look.frame))
        DrawGoodsFrame(goods, rect, look.colour | ~kBlack, look.gray);
    DrawIcon(rect, goods.imageSet, goods.icon, look.colour, look.gray);
    if (look.nameScale > 0)
        DrawText(goods.GetName(), {cell.left, cell.right, cell.top - 2, cell.top - 2},
                 {.colour = WithAlpha(GetGoodNameColorByPinzhi(goods.quality), look.colour >> 24),
                  .scale = look.nameScale,
                  .level = Level::Upper});
}

void DrawGoods(const Goods& goods, const RECTF& cell, const CellLook& look)
{
    // The cast picks the overload for GoodsInfo; without it this one would call itself for ever.
    DrawGoods(static_cast<const GoodsInfo&>(goods), cell, look);
    if (hasIcon(goods) && goods.count >= look.countFrom)
        DrawCount(CountText(goods.count, look.count), cell, look);
}

void DrawCount(std::string_view count, const RECTF& cell, const CellLook& look)
{
    const RECTF rect = Grow(cell, -look.inset);
    // Text and outline take the alpha of the cell's colour, so that the count fades with the icon.
    const TextStyle style = {.colour = WithAlpha(look.countColour, look.colour >> 24),
                             .scale = look.countScale,
                             .outline = look.colour & kBlack};
    const float width = TextWidth(count, style);
    const float middle = Centre(rect).x - width / 2;
    const float right = rect.right - look.countMargin.x - width;
    // Both are left edges, and the greater one wins. In a cell from 0 to 50 with a margin of 5, a
    // count 20 wide starts at 25, at the right; one 48 wide would start at -3 and is centred at 1
    // instead.
    DrawText(count, look.centresCount ? middle : std::max(right, middle), rect.top + look.countMargin.y,
             style);
}

std::string CountText(int count, CountStyle style)
{
    switch (style) {
        case CountStyle::None:
            break;
        case CountStyle::Usual:
            return formatText(kCountText, count);
        case CountStyle::TenThousands:
            // The division drops the rest: 25000 is written with a 2.
            return count < 10000 ? formatText(kCountText, count)
                                 : formatText(kTenThousandsText, count / 10000);
        case CountStyle::Plain:
            return std::to_string(count);
        case CountStyle::Times:
            return formatText("x%d", count);
        case CountStyle::BigTimes:
            return formatText("X%d", count);
    }
    return "";
}

void RenderGoodsAndPinzhiBg(std::string_view key, const RECTF& cell, unsigned colour)
{
    const GoodsInfo& goods = GetGoodsInfo(key);
    if (goods.hasBackground)
        DrawGoodsFrame(goods, cell);
    // `Never` keeps DrawGoods from drawing a second frame over the one above, which stays white
    // whatever the colour.
    DrawGoods(goods, cell, {.frame = Framed::Never, .colour = colour});
}

// With tooltips

void DrawGoodsWithTip(Page& page, const Goods& goods, const RECTF& cell, const CellLook& look, int tipMode)
{
    DrawGoods(goods, cell, look);
    // The action holds its own copy of the goods, as it runs after this call, when the caller's
    // may have changed.
    if (goods)
        page.Touchable(
            cell, [goods, tipMode] { ShowGoodsTip(goods.key, tipMode, goods.tipText); }, Fires::OnTap,
            look.tipSound);
}

RECTF PlaceInRow(const RECTF& first, const RowLook& look, int index, int count)
{
    // Without columns all goes into one row; at least 1 keeps the division below valid when there
    // are no goods.
    const int columns = look.columns > 0 ? look.columns : std::max(count, 1);
    const int row = index / columns, column = index % columns;
    const RECTF start = Moved(first, 0, -static_cast<float>(row) * (first.Height() + look.rowGap));
    // The last row is centred by what is left for it: with 4 columns and 6 goods, index 5 is in
    // row 1, column 1, of a row of 2.
    if (look.flow == Flow::Centred)
        return InCentredRow(start, look.gap, column, std::min(columns, count - row * columns));
    const float way = static_cast<float>(column) * (first.Width() + look.gap);
    return Moved(start, look.flow == Flow::Left ? -way : way, 0);
}

void DrawGoodsRow(Page& page, std::span<const Goods> goods, const RECTF& first, const RowLook& look)
{
    const int count = static_cast<int>(goods.size());
    for (int i = 0; i < count; ++i) {
        const RECTF cell = PlaceInRow(first, look, i, count);
        if (look.hasTips)
            DrawGoodsWithTip(page, goods[i], cell, look.cell, look.tipMode);
        else
            DrawGoods(goods[i], cell, look.cell);
    }
}

// Equipment

Equip::Equip(const CGoods& item, GemChoice choice)
    : Goods(item.GetOrigName()),
      level(static_cast<int>(item.GetGoodsLevel())),
      stars(static_cast<int>(item.getEGP(EGP_EUIP_STAR)))
{
    // The item's own quality goes before that of the goods table, which stays when the item has
    // none.
    if (item.checkEGP(EGP_PINZHI))
        quality = static_cast<int>(item.getEGP(EGP_PINZHI));
    // Walks the holes by their numbers, so those between the two bounds must remain holes.
    for (int hole = EGP_HOLE_WEAPEAN; hole <= EGP_HOLE_GEM_8; ++hole) {
        const GoodsInfo& inlaid = GetGoodsInfo(GemInHole(item, static_cast<EGoodProperty>(hole)));
        if (!inlaid || inlaid.gemLevel < 0)
            continue;
        // The highest level wins, and `choice` settles a tie: with levels 3, 5, 5 kLastGem shows
        // the third gem and kFirstGem the second.
        if (!gem || inlaid.gemLevel > gem.gemLevel || (inlaid.gemLevel == gem.gemLevel && choice == kLastGem))
            gem = inlaid;
    }
}

// Draws from back to front: frame, glow beneath, icon, marks, glow on top. The marks are placed in
// the rectangle that the insets have left, so they move inwards with the icon.
void EquipCell::Draw(const Equip& item, const RECTF& cell, const EquipLook& look)
{
    if (!item)
        return;
    // The effects are loaded at the first draw that wants sparkles. The flag is set only then, as
    // && skips the exchange for a look without them.
    if (look.sparkles && !std::exchange(m_hasSparkles, true)) {
        for (ga::ui::Effect& sparkle : m_sparkles)
            sparkle.Load("particles_effect/baoshishanshuo_3.plist");
    }
    RECTF rect = Grow(cell, -look.inset);
    if (IsFramed(item, look.frame)) {
        DrawGoodsFrame(item, rect);
        rect = Grow(rect, -look.framedInset);
        if (look.glow == EquipLook::Glow::Under)
            drawGlow(item, rect);
    }
    DrawIcon(rect, item.imageSet, item.icon);

    // Tells whether a mark is to be drawn, and draws its sparkle first if the look has them. Each
    // mark has an effect of its own.
    const auto marks = [&](bool has, Corner corner, ga::ui::Effect& sparkle) {
        if (has && corner != Corner::None && look.sparkles)
            sparkle.DrawAt(Centre(markIn(rect, corner)));
        return has && corner != Corner::None;
    };
    if (marks(static_cast<bool>(item.gem), look.gem, m_sparkles[0]))
        DrawIcon(markIn(rect, look.gem), item.gem.imageSet, item.gem.icon);
    if (marks(item.level > 0, look.level, m_sparkles[1])) {
        // The text is laid out in the whole rectangle, so its corner is turned into an alignment
        // and a level.
        TextStyle style = look.levelText;
        style.align = isLeft(look.level) ? Align::Left : Align::Right;
        style.level = isLower(look.level) ? Level::Lower : Level::Upper;
        DrawText(formatText("+%d", item.level), Moved(rect, 0, look.levelRise), style);
    }
    // A star count whose tier has only the empty star shows no mark.
    if (const StarTier tier(item.stars);
        marks(item.stars > 0 && tier.icon != kEmptyStar, look.star, m_sparkles[2]))
        DrawIcon(markIn(rect, look.star), 0, tier.icon);
    // Measured from the cell, so this glow keeps its size whatever the insets are.
    if (look.glow == EquipLook::Glow::Over)
        drawGlow(item, Grow(cell, -7));
}
