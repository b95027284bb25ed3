/*
 * Runs the shop whose prices are paid in points, kept in the player's variable TOTALSCORES. The
 * opener marks the page as wanted, asks the server and sets the tab; InitData then fills one list
 * of offers for each tab. The cells show the offers of m_tab by row, so m_list has to be refilled
 * whenever m_tab or the offers change. DrawOver ties the buttons to buy, which checks the points
 * before it sends the purchase.
 */
#include "Classes/screens/shop/shoppingscorepage.h"

#include "Classes/data/data_tables.h"
#include "Classes/kit/wanted.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/world/game.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// The two tabs take 2000 and 2001; a third would run into POINTS_PANEL.
enum Id {
    PANEL = 1000,
    CLOSE = 1004,
    AREA = 1007,
    CELL = 1008,
    FIRST_TAB = 2000,
    POINTS_PANEL = 2002,
    ORNAMENT = 2003,
    POINTS_LABEL = 2004,
    POINTS_ICON = 2005,
    POINTS = 2006,
};

enum Text { kPoints = 160060, kLacksPoints = 180141, kBuy = 180504, kFirstTab = 180737 };

constexpr const char* kPointsVariable = "TOTALSCORES";
constexpr unsigned kPointsIcon = 123;

constexpr Dress kDress[] = {
    dress::Shade(),
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Frame(POINTS_PANEL, "StaticNormal3"),
    dress::Icon(ORNAMENT, 10, 36),
    dress::Text(POINTS_LABEL, kPoints, {.colour = kBlueText, .scale = 1.2f}).Over(),
    dress::Icon(POINTS_ICON, 0, kPointsIcon).Over(),
};

}  // namespace

void OpenScoresShoppingPage(int tab, ga::ui::Dialog* parent)
{
    Want<CShoppingScorePage>();
    AskAsPlayer([](CPlayer& player) { player.ExcuteScriptFunction("s_requestscoreshoppinginfo", 0, 0, 0); });
    if (CShoppingScorePage* page = GetPage<CShoppingScorePage>()) {
        // The tab may be set before the goods come, because InitData refills the list for whatever
        // tab is current by then.
        page->SetShoppingType(tab);
        page->SetCurOpenPage(parent);
    }
}

void CShoppingScorePage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kCloseSound);
    for (int tab = 0; tab < kTabs; ++tab)
        OnClick(FIRST_TAB + tab, kNoSound, [this, tab] { OnTouchChangePage(tab); });
    m_list.Place(AREA, CELL, {.columns = 2, .rowsInSight = ListShape::kToTheEdge});
}

// Without the goods table or the lists, the old offers stay. After reading, the list is refilled
// even if an entry was broken, because the cells index m_offers and their count must match it.
bool CShoppingScorePage::InitData(const Json& lists)
{
    if (!GetGoodsTable() || !lists)
        return false;
    const bool isWhole = read(lists);
    m_list.Refill(m_offers[m_tab].size());
    return isWhole;
}

bool CShoppingScorePage::read(const Json& lists)
{
    m_offers = {};
    // In the order of Tab, since the tab's number picks the name.
    constexpr const char* kLists[] = {"equiptable", "materialtable"};
    for (int tab = 0; tab < kTabs; ++tab) {
        for (const Json& json : lists[kLists[tab]].items()) {
            MemberReader members(json);
            Offer offer = ReadLimitedOffer(members, "DW_SCORE");
            // Ends the whole reading, not just this list: if the third piece of equipment is
            // broken, two remain and the materials stay empty.
            if (!members.isWhole())
                return false;
            m_offers[tab].push_back(std::move(offer));
        }
    }
    return true;
}

void CShoppingScorePage::Open()
{
    m_guideMark.Restart();
    // A position set for a guide survives one opening; the next one starts at the top again.
    if (!std::exchange(m_staysInPlace, false))
        m_list.Reset();
    GridShop::Open();
}

void CShoppingScorePage::SetShoppingType(int tab)
{
    m_tab = std::clamp(tab, 0, kTabs - 1);
    m_list.Refill(m_offers[m_tab].size());
}

// Ignored while the page is hidden, for the current tab and for numbers out of range, whereas
// SetShoppingType would clamp those.
void CShoppingScorePage::OnTouchChangePage(int tab)
{
    if (!IsVisible() || tab == m_tab || tab < 0 || tab >= kTabs)
        return;
    SetShoppingType(tab);
    if (!m_staysInPlace)
        m_list.Reset();
}

RECTF CShoppingScorePage::GetButtonRectByOrgName(const char* key, int tab)
{
    if (!key || tab != m_tab)
        return {};
    // Keeps Open and a change of tab from undoing the scrolling below.
    m_staysInPlace = true;
    std::vector<Offer>& offers = m_offers[m_tab];
    const auto offer = std::ranges::find(offers, key, &Offer::key);
    if (offer == offers.end())
        return {};
    // Marks materials only; for equipment this clears the mark.
    offer->isMarked = m_tab == kMaterials;
    const int row = static_cast<int>(offer - offers.begin());
    m_list.ScrollTo(row);
    return ButtonIn(m_list.GetCell(row));
}

void CShoppingScorePage::Update()
{
    // Only the tab in sight is counted; the other catches up once it is shown.
    UpdateCounts(m_offers[m_tab]);
}

void CShoppingScorePage::buy(const Offer& offer)
{
    if (offer.isSold)
        return;
    const int64_t points = Me().GetVarInt(kPointsVariable);
    // Names the shortfall, not the price: 320 points against a cost of 500 give 180.
    const auto lacks = [&] { TNotify3(formatText(kLacksPoints, offer.cost - points).c_str()); };
    LetNextTapCount(ButNoDoubleTap);
    // The purchase goes by the offer's own index, not by its row in the list.
    if (MayPay(points, offer.cost, lacks))
        Me().BuyGoodsCostScore(offer.index);
}

void CShoppingScorePage::DrawOver()
{
    m_list.Draw([this](const ListCell& cell) {
        const Offer& offer = m_offers[m_tab][cell.index];
        DrawOffer(offer, cell,
                  {.icon = {30, 120, 22.5f, 112.5f},
                   .coin = RectAt(120, 35, 33, 33),
                   .coinIcon = kPointsIcon,
                   .hasLevel = true});
        // The handler keeps the row and looks the offer up when it runs, so it holds no reference
        // into a list that may have been replaced. A limited offer shows what remains in place of
        // the word for buying.
        BuyButton(cell, !offer.isSold, offer.limit ? RemainingText(offer) : GetStringByID(kBuy),
                  [this, i = cell.index] { buy(m_offers[m_tab][i]); });
    });
    DrawText(std::to_string(GetMyVarInt(kPointsVariable)), RectOf(POINTS), {.outline = kBlack});
    for (int tab = 0; tab < kTabs; ++tab) {
        DrawIcon(RectOf(FIRST_TAB + tab), 0, tab == m_tab ? 130 : 131);
        DrawText(kFirstTab + tab, RectOf(FIRST_TAB + tab), {.colour = tab == m_tab ? kGoldText : 0xFF805047});
    }
}
