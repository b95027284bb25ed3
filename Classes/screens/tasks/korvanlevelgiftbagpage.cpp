/*
 * Offers gifts that can be bought within a range of levels, showing two side by side: the one for
 * the player's level and the next in the table. findGifts picks the pair, and Open keeps a copy of
 * it in m_gifts for as long as the page is up. The drawing works from that copy, but asks the
 * player anew for level, VIP level and purchases, so the buttons and prices follow him. A purchase
 * goes out through the player as a request, and the stamp appears when his variable says so.
 */
#include "Classes/screens/tasks/korvanlevelgiftbagpage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/shops.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "ga/ui/text_ex.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id : unsigned {
    HEADER = 1000,
    PANEL = 1002,
    LEFT_SIGN = 1003,
    GROUND = 1004,
    ICON = 1005,
    PICTURE = 1006,
    LIST_PRICE = 1007,
    SALE_PRICE = 1008,
    VIP_PRICE = 1009,
    BUY = 1010,
    NAME = 1011,
    DESCRIPTION = 1013,
    STEP = 1014,  // as wide as the way to the second gift
    LEVEL = 1015,
    SIGN = 1016,
    FRAME = 1017,
    CLOSE = 1018,
    STAMP = 1020,
    CROSSED_OUT = 1021,
    SECOND_DESCRIPTION = 2000,
};

enum Text {
    kLevel = 10886,
    kTooYoung = 100221,
    kNoGold = 100254,
    kSalePrice = 192002,
    kVipPrice = 192003,
    kComesLater = 192009,
    kListPrice = 192011,
};

constexpr int kBuySound = 18;

}  // namespace

// Both ends count: a gift for 10 to 19 is offered at 10 and at 19, but not at 20. Row 0 is no
// gift.
bool CKorvanLevelGiftBagPage::Gift::isOffered() const
{
    return row > 0 && Me().GetRoleLevel() >= openLevel && Me().GetRoleLevel() <= endLevel;
}

// Each table row has a variable of its own, so row 3 is bought when LVGIFTGOODS_3 is 1. Moving
// rows in the table would hand a purchase to another gift.
bool CKorvanLevelGiftBagPage::Gift::isBought() const
{
    return Me().GetVarInt(formatText("LVGIFTGOODS_%d", row)) == 1;
}

bool CKorvanLevelGiftBagPage::Gift::isForVip() const
{
    return Me().GetVipLevel() >= vipLevel;
}

// The first row whose levels include the player's wins, so where ranges overlap the earlier row is
// shown on the left. Without such a row there is no pair, and the page doesn't open.
std::optional<CKorvanLevelGiftBagPage::Gifts> CKorvanLevelGiftBagPage::findGifts()
{
    const zConfigTable* table = GetLvGiftGoodsTable();
    if (!table || !GetMainPlayer())
        return {};
    const auto read = [table](int row) {
        const auto number = [&](const char* column) { return table->cellToInt32(row, column); };
        return Gift{.row = row,
                    .openLevel = number("openlevel"),
                    .endLevel = number("endlevel"),
                    .listPrice = number("originalprice"),
                    .salePrice = number("saleprice"),
                    .vipPrice = number("vipprice"),
                    .vipLevel = number("viplevel"),
                    .imageSet = table->cellToUInt32(row, "imageid"),
                    .icon = table->cellToUInt32(row, "iconid"),
                    .name = number("name"),
                    .description = number("desc")};
    };
    // An opening level of 0 ends the table, and the loop has no other bound. A row with 0 in the
    // middle would hide all that follow.
    for (int row = 1; table->cellToInt32(row, "openlevel") != 0; ++row) {
        // The second gift is simply the next row, whether he may buy it yet or not. After the last
        // gift that is the closing row, whose opening level of 0 tells drawGift to leave the place
        // empty.
        if (const Gift gift = read(row); gift.isOffered())
            return Gifts{gift, read(row + 1)};
    }
    return {};
}

// The second gift is asked too, as it counts when its own levels already include his.
bool CKorvanLevelGiftBagPage::IsHaveLvGigtCanBuy() const
{
    const std::optional<Gifts> gifts = findGifts();
    return gifts &&
           std::ranges::any_of(*gifts, [](const Gift& gift) { return gift.isOffered() && !gift.isBought(); });
}

void CKorvanLevelGiftBagPage::Build()
{
    Center(true, false);
    static constexpr Dress kDress[] = {dress::Shade()};
    Wear(kDress);
    Show({1012, 1019}, false);
    OnClose(CLOSE);
    m_glint.SetModelInfo(7014, 0.95f, 0.8f);
}

void CKorvanLevelGiftBagPage::Open()
{
    const std::optional<Gifts> gifts = findGifts();
    if (!gifts)
        return;
    m_gifts = *gifts;
    const int level = Me().GetRoleLevel();
    for (const unsigned id : {DESCRIPTION, SECOND_DESCRIPTION}) {
        // The comparison serves as the index: false is the first gift, true the second.
        const Gift& gift = m_gifts[id == SECOND_DESCRIPTION];
        // At level 12, a gift that opens at 20 has the notice naming 20 in place of its
        // description. The text is set just here, so it stays the same while the page is open.
        Get<ga::ui::TextEx>(id).SetText(level < gift.openLevel ? formatText(kComesLater, gift.openLevel)
                                                               : GetStringByID(gift.description));
    }
    BeginPopup();
}

// If the gold doesn't suffice, he is asked whether to go to the mall, and nothing is sent.
void CKorvanLevelGiftBagPage::buy(int row, int price)
{
    const auto lacks = [] { Ask(kNoGold, [] { OpenCShoppingMallPage(0); }); };
    if (MayPay(Me().GetGold(), price, lacks))
        Me().RequsetBuyLvGiftBag(row);
}

// Drawing

float CKorvanLevelGiftBagPage::shiftOf(int place)
{
    // The layout describes the first card alone; the second is the same one moved aside. With a
    // STEP 300 wide the shifts are 0 and 300.
    return static_cast<float>(place) * RectOf(STEP).Width();
}

void CKorvanLevelGiftBagPage::DrawGround()
{
    drawCard(0);
    drawCard(1);
}

void CKorvanLevelGiftBagPage::DrawUnder()
{
    drawGift(0);
    drawGift(1);
}

void CKorvanLevelGiftBagPage::drawCard(int place)
{
    const float shift = shiftOf(place);
    const auto at = [&](unsigned id) { return Moved(RectOf(id), shift, 0); };
    DrawPanel(at(PANEL), "StaticNormal13");
    DrawIcon(at(SIGN), 4, 14);
    DrawPanel(at(GROUND), "StaticNormal8");
    DrawIcon(at(LEFT_SIGN), 4, place == 0 ? 12 : 13);
    DrawPanel(at(FRAME), "DialogNormal3");
    DrawPanel(at(NAME), "StaticNormal5");
}

void CKorvanLevelGiftBagPage::drawGift(int place)
{
    const Gift& gift = m_gifts[place];
    const float shift = shiftOf(place);
    const auto at = [&](unsigned id) { return Moved(RectOf(id), shift, 0); };
    // The header comes before the check for a closing row, so an empty second place still has its
    // card and header.
    DrawPanel(at(HEADER), place == 0 ? "StaticNormalBlue" : "StaticNormalRed", 24);

    if (gift.openLevel == 0)
        return;  // he has come to the last one
    DrawText(formatText(kLevel, gift.openLevel), at(LEVEL),
             {.colour = 0xFFB0F8FF, .scale = 1.1f, .foot = 0xFF00AAFF});
    DrawIcon(at(ICON), gift.imageSet, gift.icon);
    DrawPicture(at(PICTURE), m_picture.Get());
    drawPrices(gift, shift);
    drawButton(gift, at(BUY), at(STAMP));
    DrawText(gift.name, at(NAME), {.colour = 0xFF00C8D5});
}

// Writes the list price, crossed out, then the sale price and the VIP price. For one who has the
// VIP level, the sale price is struck through as well, since another price applies to him.
void CKorvanLevelGiftBagPage::drawPrices(const Gift& gift, float shift)
{
    const auto write = [&](unsigned id, int caption, int icon, int price, const TextStyle& style) {
        const RECTF rect = Moved(RectOf(id), shift, 0);
        DrawRun({{.text = GetStringByID(caption)},
                 {.imageSet = 4, .icon = icon},
                 {.text = std::to_string(price)}},
                rect, style);
        return rect;
    };
    constexpr TextStyle kPlain = {.colour = 0xFFCCC3BA, .align = Align::Left};
    write(LIST_PRICE, kListPrice, 11, gift.listPrice, kPlain);
    DrawIcon(Moved(RectOf(CROSSED_OUT), shift, 0), 4, 5);
    const RECTF sale = write(SALE_PRICE, kSalePrice, 10, gift.salePrice, kPlain);
    // The line starts half a text height below the top of the price: with text 20 high and a top
    // of 100, it covers 110 to 114.
    if (gift.isForVip())
        DrawFill(RectAt(sale.left, sale.top + TextHeight() / 2, sale.Width(), 4), 0xFF495257);
    write(VIP_PRICE, kVipPrice, 10, gift.vipPrice, kPlain.Coloured(kBlueText).Scaled(1.2f));
}

// There are three cases: outside the gift's levels a grey button that takes no touch, with a red
// text above it; for a bought gift the stamp in place of the button; otherwise the live button.
void CKorvanLevelGiftBagPage::drawButton(const Gift& gift, const RECTF& rect, const RECTF& stamp)
{
    if (!gift.isOffered()) {
        DrawIcon(rect, 3, 33, kWhite, true);
        // The text ends 2.5 above the button: with a top of 100 and text 20 high, it runs from
        // 77.5 to 97.5.
        DrawText(kTooYoung, RectAt(rect.left, rect.top - 2.5f - TextHeight(), rect.Width(), TextHeight()),
                 {.colour = 0xFFFF0000, .scale = 0.8f, .level = Level::Upper});
    } else if (gift.isBought()) {
        DrawIcon(stamp, 25, 82);
    } else {
        // Row and price are copied, so the tap pays the price that held when the button was drawn.
        // While held the button is drawn larger by 5, but the area that takes the touch stays
        // rect.
        const bool isHeld = Touchable(
            rect, [this, row = gift.row, price = gift.price()] { buy(row, price); }, Fires::OnTap, kBuySound);
        const RECTF button = Grow(rect, isHeld ? 5 : 0);
        DrawIcon(button, 3, 33);
        m_glint.Render(&button);
    }
}
