/*
 * Opens a popup in which the player picks how many of one ware to take for gold, and hands that
 * number to the callback given to Open. The page orders nothing itself: its own buy asks
 * HasPausedToPay, closes the popup and passes the count on. The total is worked out anew at each
 * drawing, so it follows the count box.
 */
#include "Classes/screens/equipment/qianghuamsgbox.h"

#include <algorithm>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    BUY = 1000,
    TITLE = 2000,
    ICON = 2001,
    TOTAL = 2002,
    GOLD = 2003,
    FRAME = 3000,
    OFFER = 3001,
    COUNT = 4000,
    MINUS = 4001,
    PLUS = 4002,
    CANCEL = 5000,
};

enum Text {
    kTitle = 40147,
    kOffer = 40148,
    kBuy = 40149,
    kBuyForStars = 40157,
    kOfferForStars = 40159,
};

constexpr unsigned kGoldIcon = 29;

}  // namespace

void CQiangHuaMsgBoxPage::Build()
{
    Center();
    Show(FRAME, true);
    Get<ga::ui::Control>(FRAME).SetTextAlign(ga::ui::ALIGN_HORI_CENTER, ga::ui::ALIGN_VERT_CENTER);
    m_count.Place(COUNT, MINUS, PLUS);
    OnClick(BUY, [this] { buy(); });
    OnClick(CANCEL, [this] { Close(); });
}

void CQiangHuaMsgBoxPage::Open(const std::string& ware, int64_t count, std::function<void(unsigned)> buy,
                               bool isForStars)
{
    const CPlayer* player = GetMainPlayer();
    const zConfigTable* table = GetSimpleBuyTable();
    if (!player || !table || GetGameState() == E_WAITINGENTERSCENE)
        return;
    m_goods = GetGoodsInfo(ware);
    m_price = std::max(table->cellToInt32(ware, "price"), 0);
    m_offer = formatText(isForStars ? kOfferForStars : kOffer, m_goods.GetName());
    m_buy = std::move(buy);
    SetText(BUY, GetStringByID(isForStars ? kBuyForStars : kBuy));
    // The second figure is how many his gold covers: 250 gold at a price of 100 gives 2. A price
    // of 0, which also stands for a negative one, gives 0 instead of a division by zero.
    m_count.Reset(ga::math::saturate<unsigned>(count),
                  m_price > 0 ? ga::math::saturate<unsigned>(player->GetGold() / m_price) : 0);
    BeginPopup();
}

void CQiangHuaMsgBoxPage::buy()
{
    // A count of 0 skips the payment question and just closes the popup without calling back.
    const unsigned count = m_count.Get();
    if (count > 0 && !HasPausedToPay(m_price * count))
        return;
    // Moved out before closing, so the callback may open this page again without its new m_buy
    // being wiped.
    const auto then = std::exchange(m_buy, {});
    Close();
    if (count > 0 && then)
        then(count);
}

void CQiangHuaMsgBoxPage::DrawUnder()
{
    DrawPanel(RectOf(FRAME), "StaticNormal8");
    DrawIcon(RectOf(TITLE), 10, 1);
}

void CQiangHuaMsgBoxPage::DrawOver()
{
    DrawText(kTitle, RectOf(TITLE), {.scale = 1.5f});
    DrawIcon(RectOf(ICON), m_goods.imageSet, m_goods.icon);
    DrawText(m_offer, RectOf(OFFER), {.align = Align::Left, .level = Level::Lower, .hasTags = true});
    for (const auto& [control, amount] :
         {std::pair{TOTAL, m_price * m_count.Get()}, {GOLD, int64_t{Me().GetGold()}}}) {
        const RECTF& place = RectOf(control);
        DrawIcon(place, 0, kGoldIcon);
        DrawText(std::to_string(amount), place.right, place.top + 5);
    }
}
