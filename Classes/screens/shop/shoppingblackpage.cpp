/*
 * Shows offers that the server changes after a time or for gold. Opening sends a script request,
 * and the answer reaches InitData(), which fills the grid and sets the seconds left. Update()
 * counts these down and sends the request again when they run out; the refresh button sends the
 * same one marked as paid. Gold or money is tested here before a purchase or refresh goes out,
 * while the server gets an offer's index or a flag and no price.
 */
#include "Classes/screens/shop/shoppingblackpage.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/wanted.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/shops.h"
#include "Classes/world/game.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "ga/ui/manager.h"

using ga::language::GetStringByID;

namespace {

enum Id {
    PANEL = 1000,
    MORE_GOLD = 1001,
    MORE_MONEY = 1002,
    CLOSE = 1004,
    ORNAMENT = 1006,
    AREA = 1007,
    LEFT_CELL = 1008,
    RIGHT_CELL = 1009,
    GOLD_FRAME = 2000,
    MONEY_FRAME = 2001,
    UP_ARROW = 2002,
    MONEY_ICON = 2003,
    MONEY = 2004,
    TIME_LEFT = 2005,
    REFRESH = 2006,
    DOWN_ARROW = 2007,
    GOLD_ICON = 2008,
    GOLD = 2009,
    HELP = 3000,
};

enum Text {
    kRefresh = 160053,
    kAfterCost = 180266,
    kHelpTexts = 180662,
    kBuy = 180854,
    // These hold numbers.
    kFirstCost = 185010,
    kCostStep = 185011,
    kMostCost = 185012,
};

constexpr int kForGold = 1, kForMoney = 2;
constexpr int kRowsInSight = 3;
constexpr float kPitch = 125;
constexpr unsigned kButtonText = 0xFFFFFEF0;

constexpr Dress kDress[] = {
    dress::Shade(),
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Frame(GOLD_FRAME, "StaticNormal3"),
    dress::Frame(MONEY_FRAME, "StaticNormal3"),
    dress::Icon(ORNAMENT, 10, 36),
    dress::Icon(GOLD_ICON, 0, 29),
    dress::Icon(MONEY_ICON, 0, 30),
};

// Its frames and icons lie under the controls, its amounts above them.
constexpr Purse kPurse = {
    .cells = {{{.coin = Coin::Gold, .button = MORE_GOLD}, {.coin = Coin::Money, .button = MORE_MONEY}}},
    .sound = kButtonSound,
    .moneyButton = Purse::Early::DoesNothing,
};

// Each of the day's refreshes makes the next one dearer.
int refreshCost()
{
    // With a first cost of 20, a step of 10 and a most of 100, three refreshes make the next one
    // cost 50, and after nine the 110 is cut to 100. The count is 64 bits wide, so the product
    // doesn't overflow before the cut.
    const int64_t refreshed = GetMyVarInt("DW_BLACK_SHOPPING_REFRESH_NUM");
    return ga::math::saturate<int>(std::min(NumberInText(kFirstCost) + NumberInText(kCostStep) * refreshed,
                                            int64_t{NumberInText(kMostCost)}));
}

}  // namespace

void OpenBlackShoppingPage(bool refresh, bool isPaid, ga::ui::Dialog* parent)
{
    Want<CShoppingBlackPage>();
    // Without a player nothing is asked. The two flags go to the script as 0 or 1.
    if (CPlayer* player = GetMainPlayer())
        player->ExcuteScriptFunction("s_requestblackshoppinginfo", int{refresh}, int{isPaid}, 0);
    if (CShoppingBlackPage* page = GetPage<CShoppingBlackPage>())
        page->SetCurOpenPage(parent);
}

void CShoppingBlackPage::Build()
{
    Center();
    Wear(kDress);
    m_purse.Place(kPurse);
    OnClose(CLOSE, kCloseSound);
    OnClick(HELP, kCloseSound, [] { ShowHelp(GetStringByID(kHelpTexts)); });
    OnClick(REFRESH, kNoSound, [this] { refresh(); });
    // The distance between the columns comes from the layout: left edges at 40 and 340 would give
    // 300.
    m_offers.Place(AREA, LEFT_CELL,
                   {.pitch = kPitch,
                    .columns = 2,
                    .columnPitch = RectOf(RIGHT_CELL).left - RectOf(LEFT_CELL).left,
                    .rowsInSight = kRowsInSight});
}

bool CShoppingBlackPage::InitData(const Json& list)
{
    std::vector<Offer> offers;
    const bool isWhole = read(list, offers);
    // Cuts off what goes beyond totalnum but never adds empty offers: with a total of 6, eight
    // goods become 6 and four stay 4. In both cases the list counts as broken, yet what could be
    // read is shown.
    offers.resize(std::min(offers.size(), size_t{list["totalnum"].number<unsigned>()}));
    m_offers.Set(std::move(offers), &Offer::key);
    return isWhole;
}

bool CShoppingBlackPage::read(const Json& list, std::vector<Offer>& offers)
{
    // Set before the tests, so even a list that is then refused renews the countdown.
    m_timeLeft = list["lasttime"].number<unsigned>();
    if (!GetGoodsTable() || !list["lasttime"].isNumber() || !list["totalnum"].isNumber())
        return false;
    for (const Json& json : list["goods"].items()) {
        MemberReader members(json);
        Offer offer = ReadOffer(members, "costnum");
        offer.isSold = members.number("issell") > 0;
        offer.isReduced = members.number("iscostless") > 0;
        offer.costType = members.number("costtype");
        // Stops at the first broken entry; the offers before it stay in the vector for InitData()
        // to show.
        if (!members.isWhole())
            return false;
        offers.push_back(std::move(offer));
    }
    return offers.size() == list["totalnum"].number<unsigned>();
}

void CShoppingBlackPage::Open()
{
    // The beat starts anew, so that time from before the opening isn't taken off the countdown.
    m_ticker.Restart();
    GridShop::Open();
}

void CShoppingBlackPage::Update()
{
    bool isOver = false;
    // A slow frame can owe several ticks; however many there are, at most one request goes out.
    while (m_ticker.Ticks()) {
        // Tested before the subtraction: 2 becomes 1 and isn't over, 1 becomes 0 and is. At 0 each
        // further tick counts as over again.
        isOver |= m_timeLeft < 2;
        // The time is unsigned, so taking 1 from 0 would wrap to a huge number. The minimum then
        // takes 0.
        m_timeLeft -= std::min(m_timeLeft, 1u);
    }
    // Again every second, until it answers. That brings the shop to the front, so what covers it comes first.
    if (isOver && ga::ui::Manager::GetInstance()->GetPopUpDialog() == this)
        OpenBlackShoppingPage(true, false);
}

void CShoppingBlackPage::refresh()
{
    // Tests the same price that the button shows. The request itself just says that it is paid.
    if (MayPayGold(refreshCost()))
        OpenBlackShoppingPage(true, true);
}

void CShoppingBlackPage::buy(const Offer& offer)
{
    // An offer with an unknown cost type is passed over, since it isn't clear which purse would
    // pay.
    if (offer.isSold || (offer.costType != kForGold && offer.costType != kForMoney))
        return;
    LetNextTapCount(ButNoDoubleTap);
    if (offer.costType == kForGold ? MayPayGold(offer.cost) : MayPayMoney(offer.cost))
        Me().BuyBlackGoods(offer.index);
}

void CShoppingBlackPage::DrawOver()
{
    constexpr TextStyle kAmount = {.colour = kButtonText, .align = Align::Left};
    DrawText(std::to_string(Me().GetGold()), RectOf(GOLD), kAmount);
    DrawText(std::to_string(Me().GetMoney()), RectOf(MONEY), kAmount);
    std::string time;
    SetTimetoStr(m_timeLeft, time);
    DrawText(time, RectOf(TIME_LEFT), {.colour = 0xFFCCC3BA});
    // The cost is worked out at each drawing, so the button follows the day's count of refreshes.
    DrawRun({{GetStringByID(kRefresh)},
             {.icon = 29, .size = {37, 32}},
             {std::to_string(refreshCost()) + GetStringByID(kAfterCost)}},
            RectOf(REFRESH), {.colour = kButtonText, .scale = 1.2f});

    m_offers.Draw([this](const Offer& offer, const ListCell& cell) {
        DrawOffer(offer, cell,
                  {.icon = {30, 110, 22.5f, 102.5f},
                   .coin = RectAt(120, 15, 37, 32),
                   .coinIcon = offer.costType == kForGold ? 29u : 30u,
                   .hasLevel = true});
        // Keeps the place in the list instead of the reference, so the offer is looked up when the
        // button is pressed.
        BuyButton(cell, !offer.isSold, GetStringByID(kBuy), [this, i = cell.index] { buy(m_offers[i]); });
    });
    m_offers.DrawArrows(UP_ARROW, DOWN_ARROW);
}
