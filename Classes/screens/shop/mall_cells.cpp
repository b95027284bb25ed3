// The cells of the mall.
#include "Classes/data/text_tools.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/m_utility.h"
#include "Classes/screens/shop/shoppingmallpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Text {
    kBuy = 10176,
    kBonus = 11598,
    kTimeLeft = 180364,
    kDaysLeft = 180408,
    kPrice = 180468,
};

constexpr unsigned kDay = 24 * 3600;
constexpr unsigned kPriceColour = 0xFF4EFF00;
constexpr ButtonLook kBuyButton = {
    .style = "ButtonNormal", .grow = 0, .text = {.colour = kGoldText, .outline = kBlack}};
// Of prices, in set 25.
constexpr unsigned kPriceMark = 41, kOldPriceMark = 42, kMoneyPriceMark = 44;

// The mall's own.
unsigned nameColourOf(const GoodsInfo& goods)
{
    // The quality is the index, 0 to 4; anything else gives black.
    constexpr unsigned kColours[] = {kWhite, 0xFF01DEFF, 0xFFE300E6, 0xFFFF7800, 0xFFFF0000};
    return goods.quality >= 0 && goods.quality < std::ssize(kColours) ? kColours[goods.quality] : kBlack;
}

TextStyle at(unsigned colour, float scale, unsigned outline = 0)
{
    return {.colour = colour, .scale = scale, .outline = outline};
}

// What a card says of itself: in the corner, and two lines at the right.
struct CardTexts {
    // Compared with the product's origname to find its card, so the spelling must match exactly.
    const char* origname;
    int corner;
    int upper;
    int lower;
};
constexpr CardTexts kCards[] = {{"monthcard", 180957, 180470, 180469},
                                {"supermonthcard", 180956, 180955, 180954}};

// The two lines end 15 before the right edge, so their start is reckoned from their width in the
// same style. The bottom of a cell is its upper edge on the screen, which puts the line at 45
// above the one at 70.
void drawCardTexts(const CardTexts& card, const RECTF& cell)
{
    const auto drawRight = [&](int text, float down) {
        const TextStyle style = at(kWhite, 0.8f);
        DrawText(GetStringByID(text), cell.right - 15 - TextWidth(GetStringByID(text), style),
                 cell.bottom - down, style);
    };
    drawRight(card.upper, 45);
    drawRight(card.lower, 70);
    DrawText(GetStringByID(card.corner), cell.left + 22, cell.top + 25, at(kWhite, 0.9f));
}

// How much more gold there is than the price says.
void drawBonus(const SELLGOODS& product, const RECTF& cell)
{
    // The subtraction is done in double and then limited to the range of int, so large numbers
    // cannot overflow. 1200 pieces for 1000 give 200 more.
    const int more = ga::math::saturate<int>(static_cast<double>(product.sellnum) - product.sellcost);
    // A first purchase is shown even without a surplus, since its text uses buybacknum instead.
    if (!product.isFirst && more <= 0)
        return;
    if (product.isFirst)
        DrawIcon(RectAt(cell.right - 125, cell.top + 97, 109, 67), product.firstImageSet, product.firstIcon);
    const std::string text = product.isFirst
                                 ? formatText(kBonus, product.sellnum, product.buybacknum)
                                 : formatText(kBonus, ga::math::saturate<int>(product.sellcost), more);
    const TextStyle style = at(kWhite, 0.8f, kBlack);
    const float width = TextWidth(text, style);
    // A text that fits is centred in a strip 120 wide that starts 145 before the right edge: a
    // width of 100 starts at 135 before it. Fit is measured at 0.7 of the style, so a text
    // somewhat wider than 120 still counts as short and sticks out evenly on both sides. A longer
    // one is set to end 24 before the edge, so it grows to the left.
    const bool isLong = TextWidth(text, style.Scaled(0.7f)) > 120;
    DrawText(text, isLong ? cell.right - 24 - width : cell.right - 145 + (120 - width) / 2, cell.top + 80,
             style);
}

void drawCount(const SELLVIP& ware, const RECTF& cell)
{
    if (ware.sellnum <= 0)
        return;
    const std::string text = CountText(ware.sellnum, CountStyle::Usual);
    const TextStyle style = at(kPlainText, 0.9f, kBlack);
    // Up to 99999 the number ends half a unit before left + 90. A larger one is centred on that
    // point, so it reaches beyond it to the right.
    const float room = ware.sellnum > 99999 ? TextWidth(text, style) / 2 : TextWidth(text, style) + 0.5f;
    DrawText(text, cell.left + 90 - room, cell.top + 62.5f, style);
}

void drawLimit(const SELLVIP& ware, int tab, const RECTF& cell)
{
    constexpr int kLeft[] = {180462, 180401, 180463, 180464}, kSoldOut[] = {180465, 180407, 180466, 180467};
    // Periods 1 to 4 become the indices 0 to 3 of both tables, which must stay in step. Period 0
    // gives -1 and has no text. Period 2 with 3 left shows text 180401 with a 3; with 0 left it
    // shows 180407.
    const int period = ware.limit.period - 1;
    if (period < 0 || period >= std::ssize(kLeft))
        return;
    const std::string text =
        ware.remaining == 0 ? GetStringByID(kSoldOut[period]) : formatText(kLeft[period], ware.remaining);
    const TextStyle style = {.colour = 0xFFFFE7A1, .scale = 0.8f, .foot = 0xFFFC570B};
    // Centred in a strip 120 wide. On the tower tab the text sits 10 lower than on the others.
    DrawText(text, cell.right - 135 + (120 - TextWidth(text, style)) / 2,
             cell.bottom - (tab == kTower ? 65 : 55), style);
}

void drawPrice(const SELLVIP& ware, int tab, const RECTF& cell)
{
    // Any cost type besides gold and money falls back to icon 0.
    const unsigned coin = ware.costtype == SELLVIP::kGold ? 29 : ware.costtype == SELLVIP::kMoney ? 30 : 0;
    const auto drawMark = [&](unsigned icon, float y) {
        DrawIcon(RectAt(cell.left + 100, cell.top + y, 37, 22), 25, icon);
    };
    const RECTF coinPlace = RectAt(cell.left + 142, cell.top + 78, 22.4f, 25.9f);
    const float x = cell.left + 167.9f;
    drawMark(kPriceMark, 78);
    DrawIcon(coinPlace, 0, coin);
    DrawText(std::to_string(ware.GetPrice()), x, cell.top + 80, at(kPriceColour, 1));
    // What follows belongs to the old price, which stands 35 below the current one and exists only
    // for reduced wares.
    if (!ware.IsReduced())
        return;
    drawMark(kOldPriceMark, 43);
    const RECTF oldCoinPlace = Moved(coinPlace, 0, 43 - 78);
    // The materials tab shows the ware's own coin, darkened; the other tabs show one fixed icon
    // for whatever coin the ware costs.
    if (tab == kMaterials)
        DrawIcon(oldCoinPlace, 0, coin, 0xFF46483E);
    else
        DrawIcon(oldCoinPlace, 4, 11);
    const std::string cost = std::to_string(ware.cost);
    DrawText(cost, x, cell.top + 45, at(0xFFCCC3BA, 0.9f));
    // Strikes out the old price, so it has to come after the coin and the number. The length is
    // derived from the width of the number: 40 gives (40 + 37) * 0.7 + 10 = 63.9.
    DrawFill(RectAt(cell.left + 142, cell.top + 50.8f, (TextWidth(cost) + 37) * 0.7f + 10, 3), 0xFF6A6A6A);
}

void drawTimeLeft(const SELLVIP& ware, const RECTF& cell)
{
    if (ware.sale != SELLVIP::kForATime)
        return;
    std::string time;
    // From one day on, whole days and hours are shown, both rounded down: 100000 seconds are 1 day
    // and 3 hours. Below that SetTimetoStr writes the time.
    if (ware.timeLeft >= kDay)
        time = formatText(kDaysLeft, ware.timeLeft / kDay, ware.timeLeft % kDay / 3600);
    else
        SetTimetoStr(ware.timeLeft, time);
    DrawText(formatText(kTimeLeft, time), cell.left + 22, cell.top + 25, at(kPlainText, 0.7f));
}

}  // namespace

// The recharge tab lists products, each other tab wares. Exactly one of the two pointers is set,
// and every later choice in the cell depends on that, so product must be tested before ware is
// used.
void CShoppingMallPage::drawCell(const ListCell& cell)
{
    const int tab = m_goods.tab;
    const SELLGOODS* product = tab == kRecharge ? &m_goods.products.at(cell.index) : nullptr;
    const SELLVIP* ware = product ? nullptr : &m_goods.wares[tab].at(cell.index);
    const GoodsInfo& goods = product ? product->goods : ware->goods;
    const std::string& origname = product ? product->origname : ware->origname;

    DrawIcon(cell.rect, 16, 0);
    if (product ? product->isMarked : ware->isMarked)
        m_guideMark.Draw(cell.rect);
    const RECTF icon = RectAt(cell.rect.left + 10, cell.rect.top + 57.5f, 80, 80);
    DrawGoods(goods, icon, {.frame = Framed::ByType});
    // The handler keeps its own copy of the name, so it does not depend on the entry still being
    // in the list when it runs. The area that reacts lies 20 to the right of the icon.
    Touchable(Moved(icon, 20, 0), [origname] { ShowGoodsTip(origname); });
    // A product has a name of its own, while a ware takes that of its goods.
    DrawText(GetStringByID(product ? product->nameId : goods.nameId), cell.rect.left + 100,
             cell.rect.bottom - 45, at(nameColourOf(goods), 1, product ? kBlack : 0));
    if (product)
        drawProduct(*product, cell);
    else
        drawWare(*ware, cell);
}

void CShoppingMallPage::drawProduct(const SELLGOODS& product, const ListCell& cell)
{
    const RECTF& rect = cell.rect;
    DrawIcon(RectAt(rect.left + 100, rect.top + 78, 37, 22), 25, kMoneyPriceMark);
    DrawText(formatText(kPrice, double{product.sellcost}), rect.left + 142, rect.top + 80,
             at(kPriceColour, 0.9f));
    // A card shows its fixed texts in place of the bonus.
    const auto card = std::ranges::find(kCards, product.origname, &CardTexts::origname);
    if (card != std::end(kCards))
        drawCardTexts(*card, rect);
    else
        drawBonus(product, rect);

    // A product is ordered by its row in the list, unlike a ware, which is chosen by its own
    // index. The row is copied, as the cell is gone when the tap comes.
    const auto buy = [this, row = static_cast<size_t>(cell.index)] { order(row); };
    const bool isHeld = Touchable(BuyButtonIn(rect), buy, Fires::OnTap, kBuySound);
    DrawButton(BuyButtonIn(rect), kBuyButton, isHeld ? ButtonState::Held : ButtonState::Normal,
               GetStringByID(kBuy));
}

void CShoppingMallPage::drawWare(const SELLVIP& ware, const ListCell& cell)
{
    drawCount(ware, cell.rect);
    drawLimit(ware, m_goods.tab, cell.rect);
    drawPrice(ware, m_goods.tab, cell.rect);
    drawTimeLeft(ware, cell.rect);
    drawBuyButton(ware, BuyButtonIn(cell.rect));
}

// Sold out and lacking the VIP level look alike, but differ in touch: a sold out ware registers no
// touch area, while one above his level still reacts. With VIP 2 and a ware for 5, the button is
// drawn as off, carries the badge for 5 and still calls choose.
void CShoppingMallPage::drawBuyButton(const SELLVIP& ware, const RECTF& button)
{
    const bool isVip = Me().GetVipLevel() >= ware.vipLevel;
    // Without the level he is led to the VIP page.
    const bool isHeld = ware.remaining != 0 &&
                        Touchable(
                            button, [this, index = ware.index] { choose(index); }, Fires::OnTap, kBuySound);
    const ButtonState state = ware.remaining == 0 || !isVip ? ButtonState::Off
                              : isHeld                      ? ButtonState::Held
                                                            : ButtonState::Normal;
    // Enough level, or a ware that asks for none, gives the plain button. Otherwise the button is
    // drawn without a caption, since badge and caption are put on it by hand.
    if (isVip || ware.vipLevel <= 0)
        return DrawButton(button, kBuyButton, state, GetStringByID(kBuy));
    DrawButton(button, kBuyButton, state);
    constexpr float kBadgeWidth = 31, kBadgeHeight = 22;
    // Badge and caption are centred as one piece: a caption of 49 makes 31 + 49 = 80, with the
    // badge at its left end and the text 31 further on.
    const float width = kBadgeWidth + TextWidth(GetStringByID(kBuy));
    const RECTF label = CentredIn(button, width, button.Height());
    DrawIcon(RectAt(label.left, Centre(label).y - kBadgeHeight / 2, kBadgeWidth, kBadgeHeight), 25,
             M_Utility::GetVipIcon(ware.vipLevel), kWhite, true);
    DrawText(kBuy, Moved(label, kBadgeWidth, 0),
             {.colour = kGoldText, .align = Align::Left, .outline = kBlack});
}
