/*
 * Opens and runs the mall page. Request keeps the caller and the goods to open at, asks the server
 * for the lists, and InitItemTowerData opens the page once they are read whole, if it is still
 * wanted. For gold and money, choose checks limit, VIP level and purse, remembers the goods in
 * m_chosen and asks for a count, which BuyGoodsByGold then spends. Real money goes another way:
 * order sends for an order, and OnRetBuyProduct has the player agree before paying. Reset drops
 * the choice whenever the tab or the lists change.
 */
#include "Classes/screens/shop/shoppingmallpage.h"

#include <climits>
#include <cmath>
#include <utility>

#include "Classes/kit/wanted.h"
#include "Classes/net/records/shops.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/common/inputnumortextpage.h"
#include "Classes/screens/shop/recharge.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/role/vip_badge.h"
#include "Classes/world/send_request.h"
#include "Classes/world/server_clock.h"
#include "ga/console/console.h"
#include "ga/language/format_text.h"

using ga::console::OutputEx;
using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// The tabs' controls are found by adding the tab's number to FIRST_TAB, so their ids must follow
// one another.
enum Id {
    PANEL = 1000,
    DIGIT = 1001,
    CLOSE = 1004,
    FEW_GOODS = 1005,
    AREA = 1007,
    CELL = 1008,
    FIRST_TAB = 2000,
    TO_VIP_PAGE = 3000,
    VIP_LABEL = 3001,
    VIP_CAPTION = 3002,
    VIP_BAR = 3003,
    VIP_TEXT = 3004,
    DIGIT_STEP = 4008,
    GOLD = 4009,
    MONEY = 4010,
};

enum Text {
    kBuy = 10176,
    kCardStillRuns = 160075,
    kHowMany = 180297,
    kNoGold = 180371,
    kToRecharge = 180431,
    kNeedsVip = 180495,
    kVipCaption = 180664,
    kVipProgress = 180665,
    kIsTopVip = 180666,
};

constexpr int kFewGoods = 6;
constexpr int kCardIsNew = 3 * 24 * 3600;  // s that a month card may have left when the next one is bought

constexpr Dress kDress[] = {
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Icon(TO_VIP_PAGE, 17, 19).Over(),
    dress::Icon(VIP_LABEL, 1, 180).Over(),
    dress::Text(VIP_CAPTION, kVipCaption, {.colour = kWhite, .scale = 0.9f}).Over(),
};

}  // namespace

// Opening

void OpenCShoppingMallPage(int shop, ga::ui::Dialog* parent)
{
    if (CShoppingMallPage* page = GetPage<CShoppingMallPage>())
        page->Request(shop, parent);
}

void OpenShoppingMallPageByGoods(const std::string& origname, int shop, ga::ui::Dialog* parent)
{
    if (CShoppingMallPage* page = GetPage<CShoppingMallPage>())
        page->Request(shop, parent, origname);
}

void CShoppingMallPage::Build()
{
    Furnish(
        {.close = CLOSE,
         .purse = {.cells = {{{.coin = Coin::Gold, .frame = GOLD}, {.coin = Coin::Money, .frame = MONEY}}},
                   .indentsAll = true}});
    Wear(kDress);
    MakeInert({VIP_LABEL, VIP_CAPTION, VIP_BAR});
    OnClick(TO_VIP_PAGE, kCloseSound, [] { OpenVipPage(); });
    for (unsigned tab = 0; tab < kMallTabs; ++tab) {
        // A tap on the current tab does nothing; otherwise it would throw the list back to its
        // start.
        const auto turn = [this, tab] {
            if (m_goods.tab != static_cast<int>(tab))
                SetShoppingType(static_cast<int>(tab));
        };
        OnClick(FIRST_TAB + tab, kNoSound, turn);
    }
    m_list.Place(AREA, CELL, {.columns = 2, .rowsInSight = ListShape::kToTheEdge});
}

// Without a player nothing is changed or asked. Otherwise the parent waits in m_parent until the
// goods come, and an origname left out clears the destination of an earlier request.
void CShoppingMallPage::Request(int tab, Dialog* parent, std::string_view origname)
{
    if (!GetMainPlayer())
        return;
    m_parent = parent;
    SetOpenGoodsName(origname);
    Want(*this);
    AskAsPlayer([tab](CPlayer& asker) { asker.ExcuteScriptFunction("s_requestshoppinginfo", tab, 0, 0); });
}

// The lists are taken in before the page is checked to be still wanted, so a late answer renews
// the goods without opening anything. Whenever the page doesn't open, the parent is dropped, so
// that a later opening can't lead back to it.
void CShoppingMallPage::InitItemTowerData(const char* json)
{
    const Json lists = Json::parse(json);
    if (!lists || !InitData(lists) || !IsStillWanted(*this))
        m_parent = nullptr;
    else if (m_destination.empty())
        Open();
    else
        OpenDestPos();
}

bool CShoppingMallPage::InitData(const Json& lists)
{
    const bool isWhole = m_goods.Read(lists);
    Reset();
    return isWhole;
}

// Takes the parent out of m_parent, so it serves for one opening, and clears the guide and the
// destination, which belong to this request alone.
void CShoppingMallPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    Reset();
    m_guideMark.Restart();
    m_saleTicker.Restart();
    LeadBackTo(std::exchange(m_parent, nullptr));
    BeginPopup();
    m_isGuidePending = false;
    m_destination.clear();
}

void CShoppingMallPage::OpenDestPos()
{
    // Both are copied first because Open clears them. The scrolling has to come after Open, whose
    // Reset puts the list back to its start.
    const std::string origname = m_destination;
    const bool isGuided = m_isGuidePending;
    Open();
    SetButtonInSight(origname);
    if (isGuided)
        CGamePromptPage::DoGamePromptGuide("guide_special_shoppinggood",
                                           formatText("%s:%d", origname, m_goods.tab).c_str());
}

void CShoppingMallPage::Close()
{
    Page::Close();
    m_isGuidePending = false;
}

// A tab out of range becomes the nearest valid one: below kRecharge it is kRecharge, above the
// last it is the last. The same tab again still resets the list.
void CShoppingMallPage::SetShoppingType(int tab)
{
    m_goods.tab = std::clamp(tab, int{kRecharge}, kMallTabs - 1);
    Reset();
}

// Forgets the chosen goods, since their number means something only within the tab and lists it
// was chosen from. The list can be scrolled only with more than six goods: six leave it fixed,
// seven free it.
void CShoppingMallPage::Reset()
{
    m_chosen = 0;
    m_goods.UpdateCounts();
    const int count = m_goods.GetCount(m_goods.tab);
    m_list.Refill(count);
    m_list.Reset();
    m_list.Enable(count > kFewGoods);
}

bool CShoppingMallPage::SetButtonInSight(std::string_view origname)
{
    const int row = m_goods.Find(m_goods.tab, origname);
    if (row >= 0)
        m_list.ScrollTo(row);
    return row >= 0;
}

// Doesn't change tabs: a name asked for in another tab gives an empty rectangle. The list is
// scrolled before the cell is looked up, so that the rectangle fits the new position. Goods of
// kTower are brought into sight but not marked.
RECTF CShoppingMallPage::GetButtonRectByOrgName(const char* origname, int tab)
{
    if (!origname || tab != m_goods.tab || !SetButtonInSight(origname))
        return {};
    const int row = m_goods.Find(tab, origname);
    if (tab != kTower)
        m_goods.Mark(tab, row);
    return BuyButtonIn(m_list.GetCell(row).rect);
}

void CShoppingMallPage::Update()
{
    m_progress = GetVipProgress();
    m_goods.UpdateCounts();
    // Catches up one tick at a time, and for the wares of all tabs, so that those out of sight
    // don't fall behind.
    while (m_saleTicker.Ticks()) {
        for (auto& wares : m_goods.wares)
            std::ranges::for_each(wares, &SELLVIP::Tick);
    }
}

// For real money

void CShoppingMallPage::order(size_t row)
{
    if (row >= m_goods.products.size())
        return;
    OutputEx(14, "Request Buy Product[%d]\n", static_cast<int>(row));
    // The first product is the month card.
    const int64_t end = row == 0 ? Me().GetVarInt("DW_MONTHCARD_LIMITETIME") : 0;
    // A card with three days (259200 s) or more to run blocks the next one: five days left are
    // 432000 s and bring the notice, two days are 172800 s and let the order through. An end of 0
    // means there is nothing to wait for.
    if (end > 0 && end - GetServerClock().calendar() >= kCardIsNew)
        return TNotify(kCardStillRuns);
    RequestOrder(m_goods.products[row]);
}

const SELLGOODS* CShoppingMallPage::GetSellGoodsInfo(unsigned index) const
{
    const auto product = std::ranges::find(m_goods.products, static_cast<int>(index), &SELLGOODS::index);
    return product == m_goods.products.end() ? nullptr : &*product;
}

// The index is the product's own number, not its row, so it is searched for. An unknown product or
// an order that can't be made is logged and dropped before the player is asked anything.
void CShoppingMallPage::OnRetBuyProduct(unsigned index, std::string_view id, float price, int count)
{
    m_goods.UpdateCounts();
    const SELLGOODS* product = GetSellGoodsInfo(index);
    const auto order = MakeOrder(id, price, count);
    if (!product || !order) {
        OutputEx(12, "Order[%s] for product[%u] at %f dropped\n", std::string(id).c_str(), index,
                 double{price});
        return;
    }
    // Product and order are copied into the answer's handler, because new lists may replace
    // m_goods while the question is open.
    Ask(DescribePurchase(*product, *order),
        [product = *product, order = *order] { PayProductByChannel(product, order); }, {.yes = kBuy});
}

// For gold and money

void CShoppingMallPage::choose(int index)
{
    const auto& wares = m_goods.wares[m_goods.tab];
    const auto ware = std::ranges::find(wares, index, &SELLVIP::index);
    const CPlayer& player = Me();
    if (ware == wares.end() || ware->limit.GetRemaining() == 0)
        return;
    // The tower's goods skip the VIP level, and below they cost gold whatever their costtype says.
    if (m_goods.tab != kTower && player.GetVipLevel() < ware->vipLevel)
        return OfferVip(ware->vipLevel, kNeedsVip);

    const int price = ware->GetPrice();
    const int paidWith = m_goods.tab == kTower ? int{SELLVIP::kGold} : ware->costtype;
    // The comparison is made in 64 bits, so that a large unsigned purse isn't turned into a
    // negative number.
    if (paidWith == SELLVIP::kGold && int64_t{player.GetGold()} < price)
        return Ask(kNoGold, [this] { SetShoppingType(kRecharge); }, {.yes = kToRecharge});
    if (paidWith == SELLVIP::kMoney && !MayPayMoney(price))
        return;
    if (paidWith != SELLVIP::kGold && paidWith != SELLVIP::kMoney)
        return;

    const unsigned has = paidWith == SELLVIP::kGold ? player.GetGold() : player.GetMoney();
    // The highest count is what the purse pays for: 1000 gold at a price of 300 gives 3. A price
    // below 1 can't be divided by, so the limit stands in, or INT_MAX if there is none.
    const unsigned most = price >= 1    ? has / static_cast<unsigned>(price)
                          : ware->limit ? ware->limit.most
                                        : unsigned{INT_MAX};
    m_chosen = index;
    OpenPage<CInputNumOrTextPage>(EINPUT_MALL, GetStringByID(kHowMany), std::min(most, unsigned{INT_MAX}), 1);
}

// The choice is taken out of m_chosen at once, so a second answer buys nothing. The open tab
// decides which purchase is sent; on kRecharge none is.
void CShoppingMallPage::BuyGoodsByGold(unsigned count)
{
    CPlayer* player = GetMainPlayer();
    const int index = std::exchange(m_chosen, 0);
    // A count above INT_MAX becomes INT_MAX instead of turning negative.
    const int pieces = ga::math::saturate<int>(count);
    if (index <= 0 || !player)
        return;
    if (m_goods.tab == kTower)
        player->BuyGoodsCostGold(index, pieces);
    else if (m_goods.tab == kVipGoods)
        player->BuyVipGoods(index, pieces);
    else if (m_goods.tab == kMaterials)
        player->BuyMaterialGoods(index, pieces);
}

// Drawing

void CShoppingMallPage::DrawUnder()
{
    if (m_goods.products.size() <= kFewGoods)
        DrawPanel(RectOf(FEW_GOODS), "ScrollbarNormal");
}

void CShoppingMallPage::DrawOver()
{
    m_list.Draw([this](const ListCell& cell) { drawCell(cell); });
    drawTabs();
    drawVip();
}

void CShoppingMallPage::drawTabs()
{
    for (unsigned tab = 0; tab < kMallTabs; ++tab) {
        const RECTF& button = RectOf(FIRST_TAB + tab);
        DrawIcon(button, 5, 16);
        // Drawn over the plain button, so it has to come after it and before the tab's own icon.
        if (m_goods.tab == static_cast<int>(tab))
            DrawIcon(button, 5, 17);
        DrawIcon(button, 110, 13 + tab);
    }
}

void CShoppingMallPage::drawVip()
{
    // The step between digits is cut to whole units, so 18.7 becomes 18. What is missing to the
    // next level comes from m_progress, which Update renews.
    DrawVipLevel(RectOf(DIGIT), std::trunc(RectOf(DIGIT_STEP).Width()));
    DrawBar(RectOf(VIP_BAR), m_progress.part, 0, 92);
    const bool isTop = Me().GetVipLevel() >= kTopVipLevel;
    DrawText(isTop ? GetStringByID(kIsTopVip) : formatText(kVipProgress, m_progress.missing, m_progress.next),
             RectOf(VIP_TEXT), {.colour = 0xFFD7CBB5, .scale = 0.9f, .outline = kBlack});
}
