/*
 * Supplies what grid shops share: reading offers from the server's data, keeping their remaining
 * counts and drawing a cell. ReadOffer or ReadLimitedOffer builds an Offer, UpdateCounts then
 * derives what is left and whether it is sold out, and DrawOffer shows the result. The derived
 * shop adds its own fields and the button.
 */
#include "Classes/screens/shop/grid_shop.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/world/game.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Text { kPack = 180498, kRemaining = 180735, kLevel = 180926 };

constexpr float kTextX = 120;

}  // namespace

void GridShop::Open()
{
    PlayUiSoundEffect(kOpenSound);
    // The exchange empties m_parent, so the page to return to holds for one opening and must be
    // set again before the next.
    LeadBackTo(std::exchange(m_parent, nullptr));
    BeginPopup();
}

GridShop::Offer GridShop::ReadOffer(MemberReader& members, const char* cost)
{
    Offer offer;
    offer.key = members.text("orgname");
    offer.goods = Goods(offer.key);
    offer.index = members.number("index");
    offer.pieces = members.number("sellnum");
    offer.cost = members.number(cost);
    // Other goods keep level 0, for which DrawOffer writes no level.
    if (IsEquipment(offer.goods.type))
        offer.level = GetGoodsTable()->cellToInt32(offer.goods.key, "levellimit");
    return offer;
}

GridShop::Offer GridShop::ReadLimitedOffer(MemberReader& members, const char* counter)
{
    Offer offer = ReadOffer(members, "cost");
    const int period = members.number("limittype");
    offer.limit = {period, members.number<unsigned>("limitnum"), counter, offer.key};
    return offer;
}

// Both fields are a snapshot of the limit, so this must run again after the counts change. An
// offer is sold out at exactly 0.
void GridShop::UpdateCounts(std::span<Offer> offers)
{
    for (Offer& offer : offers) {
        offer.remaining = offer.limit.GetRemaining();
        offer.isSold = offer.remaining == 0;
    }
}

std::string GridShop::RemainingText(const Offer& offer)
{
    return formatText(kRemaining, offer.remaining);
}

void GridShop::DrawOffer(const Offer& offer, const ListCell& cell, const CellStyle& style)
{
    const RECTF& rect = cell.rect;
    // The style's rectangles are relative to the cell, and top is the smaller y, so adding left
    // and top puts them in place.
    const auto within = [&](const RECTF& part) { return Moved(part, rect.left, rect.top); };
    const float x = rect.left + kTextX;

    DrawPanel(rect, "StaticNormal6", 16);
    if (offer.isMarked)
        m_guideMark.Draw(rect);
    // The goods are drawn 5 smaller than their frame, and the mark for sold out covers the goods
    // but not the frame.
    const RECTF icon = within(style.icon), goods = Grow(icon, -5);
    DrawIcon(icon, 0, 83);
    DrawGoodsWithTip(*this, offer.goods, goods, {.count = CountStyle::None});
    if (offer.isSold)
        DrawIcon(goods, 27, 8);
    if (offer.isReduced)
        DrawIcon(RectAt(rect.left + 15, rect.bottom - 54, 70, 44), 25, 73);

    const char* name = offer.goods.GetName();
    // A single piece shows its bare name, two or more the pack text with name and number.
    // Qualities outside 0 to 4 have no colour of their own and are written in white.
    DrawText(offer.pieces < 2 ? name : formatText(kPack, name, offer.pieces), x, rect.bottom - 47.5f,
             {.colour = offer.goods.quality >= 0 && offer.goods.quality <= 4
                            ? GetGoodNameColorByPinzhi(offer.goods.quality)
                            : kWhite});
    constexpr unsigned kSmallPrint = 0xFFCCC3BA;
    if (style.hasLevel && offer.level > 0)
        DrawText(formatText(kLevel, offer.level), x, rect.bottom - 72.5f,
                 {.colour = kSmallPrint, .scale = 0.9f});
    DrawIcon(within(style.coin), style.coinImageSet, style.coinIcon);
    // The height follows the coin of the style, but the distance from the left is fixed, so a coin
    // moved sideways needs a change here too.
    DrawText(std::to_string(offer.cost), rect.left + 153, rect.top + style.coin.top + 5,
             {.colour = kSmallPrint});
}
