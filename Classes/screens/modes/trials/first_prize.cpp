/*
 * Draws a prize in layers, from the light at the back, clipped to the cell, to the count and the
 * line of text in front.
 */
#include "Classes/screens/modes/trials/first_prize.h"

#include "Classes/kit/clip.h"
#include "Classes/kit/goods_cell.h"

namespace {

constexpr int kFirstTime = 11690;  // a text

}  // namespace

void FirstPrize::Draw(const Goods& goods, const RECTF& cell, float lineHeight)
{
    Clip::Render(m_light, cell);
    DrawGoodsFrame(goods, cell);
    // Frame and count are switched off here because the calls around this one draw them.
    DrawGoods(goods, cell, {.frame = Framed::Never, .count = CountStyle::None});
    constexpr TextStyle kCount = {.scale = 0.7f, .level = Level::Upper, .outline = 0x7F000000};
    DrawText(CountText(goods.count, CountStyle::Usual), {cell.left, cell.right, cell.top - 2, cell.top - 2},
             kCount);
    const float y = cell.top + lineHeight;
    DrawText(kFirstTime, {cell.left, cell.right, y, y}, kFirstPrizeLine);
}
