// Goods in a square: the frame of their quality, their icon, count and name.
//
//     DrawGoods(Goods("money", 500), RectOf(CELL), {.count = CountStyle::Times});
//
//     GoodsRow m_rewards{*this};  // a tap on one opens its tooltip
//     m_rewards.Set(ParseGoods(cell));
//     m_rewards.Draw(RectOf(REWARDS), {.flow = Flow::Centred, .gap = 20});
#pragma once

#include <array>
#include <span>
#include <string>
#include <vector>

#include "Classes/kit/page_art.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "ga/ui/effect.h"

class CGoods;
class Page;

// Which goods get the frame of their quality.
enum class Framed { ByTable, ByType, Always, Never };
bool IsFramed(const GoodsInfo& goods, Framed rule);

enum class CountStyle {
    None,
    Usual,         // the language's text for a count
    TenThousands,  // the same, and in ten thousands from 10000 on
    Plain,         // "12"
    Times,         // "x12"
    BigTimes,      // "X12"
};

struct CellLook {
    Framed frame = Framed::ByTable;
    float inset = 0;
    CountStyle count = CountStyle::Usual;  // in the lower right corner
    int countFrom = 1;                     // smaller ones aren't shown
    float countScale = 0.9f;
    unsigned countColour = kPlainText;
    POINTF countMargin = {5, 5};  // to the right of it and below
    bool centresCount = false;    // it stands in the middle then, as a long one does
    float nameScale = 0;          // of its name below it, in the colour of its quality; 0 for none
    unsigned colour = kWhite;
    bool gray = false;
    int tipSound = kNoSound;  // of a tap that opens the tooltip, which has one of its own
};

// The frame of their quality alone.
void DrawGoodsFrame(const GoodsInfo& goods, const RECTF& rect, unsigned colour = kWhite, bool gray = false);
// Nothing for goods without an icon.
void DrawGoods(const GoodsInfo& goods, const RECTF& cell, const CellLook& look = {});
void DrawGoods(const Goods& goods, const RECTF& cell, const CellLook& look = {});
// A count that none of the styles writes.
void DrawCount(std::string_view count, const RECTF& cell, const CellLook& look = {});
std::string CountText(int count, CountStyle style);
// The frame of the table and the icon in a colour, for scripts.
void RenderGoodsAndPinzhiBg(std::string_view key, const RECTF& cell, unsigned colour = kWhite);

// --- Goods whose tap opens their tooltip

void DrawGoodsWithTip(Page& page, const Goods& goods, const RECTF& cell, const CellLook& look = {},
                      int tipMode = -1);

enum class Flow { Right, Left, Centred };

struct RowLook {
    Flow flow = Flow::Right;
    float gap = 5;
    int columns = 0;   // further ones go into rows below; 0 for one row
    float rowGap = 5;  // between those
    CellLook cell = {};
    bool hasTips = true;
    int tipMode = -1;
};

// `first` is the first cell, or where a single one would be in a centred row.
RECTF PlaceInRow(const RECTF& first, const RowLook& look, int index, int count);
// Also within the cell of a list.
void DrawGoodsRow(Page& page, std::span<const Goods> goods, const RECTF& first, const RowLook& look = {});

class GoodsRow {
public:
    explicit GoodsRow(Page& page) : m_page(page) {}

    void Set(std::vector<Goods> goods) { m_goods = std::move(goods); }
    const std::vector<Goods>& Get() const { return m_goods; }
    void Draw(const RECTF& first, const RowLook& look = {}) const
    {
        DrawGoodsRow(m_page, m_goods, first, look);
    }

private:
    Page& m_page;
    std::vector<Goods> m_goods;
};

// --- Equipment

// What a cell shows of an item. Keep this, and make it anew when the item changes.
struct Equip : Goods {
    // Which of its best gems is shown.
    enum GemChoice { kLastGem, kFirstGem };

    Equip() = default;
    explicit Equip(const CGoods& item, GemChoice choice = kLastGem);

    int level = 0;
    int stars = 0;
    GoodsInfo gem;
};

enum class Corner { LowerLeft, LowerRight, UpperLeft, UpperRight, None };

struct EquipLook {
    enum class Glow { None, Under, Over };

    Framed frame = Framed::ByTable;
    float inset = 4;
    float framedInset = 0;  // further for the icon and its marks, when it has a frame
    bool sparkles = false;
    Glow glow = Glow::None;
    Corner level = Corner::LowerLeft;
    Corner star = Corner::LowerRight;
    Corner gem = Corner::UpperLeft;
    float levelRise = 0;
    TextStyle levelText = {.colour = kWhite, .scale = 0.8f, .outline = 0xFFDE3C03};
};
inline constexpr EquipLook kWornLook = {.framedInset = 3, .sparkles = true, .glow = EquipLook::Glow::Under};
inline constexpr EquipLook kListedLook = {.frame = Framed::Always, .inset = 5, .sparkles = true};

// An item with its "+N", star and gem. It owns their sparkles: keep one for each cell in sight that has them.
class EquipCell {
public:
    void Draw(const Equip& item, const RECTF& cell, const EquipLook& look = {});

private:
    std::array<ga::ui::Effect, 3> m_sparkles;
    bool m_hasSparkles = false;
};
