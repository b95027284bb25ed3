/*
 * Shows a random choice of the carts on the road and lets the player rob one or buy more
 * robberies. Opening and refreshing both only ask the server. Its answer passes through
 * SetRobNumber, GameDataInitialization and SetTraffic, which gather the carts in m_onRoad, and
 * Obtain then copies a selection into the list that is drawn. GameDataInitialization has to come
 * before the first SetTraffic, since it empties what the previous answer left.
 */
#include "Classes/screens/modes/events/suppliesplunderedpage.h"

#include <algorithm>
#include <set>

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/wanted.h"
#include "Classes/net/records/escort.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/notices.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"
#include "ga/math/util.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    PANEL = 1000,
    BAND = 1001,
    CLOSE = 1002,
    EMBLEM = 1008,
    PURSE = 1009,
    CAPTION = 1015,
    ORNAMENT = 1016,
    MAP = 2000,
    MAP_PANEL = 2001,
    ROBBERIES_LEFT = 2002,
    BUY = 2003,
    REFRESH = 2004,
    ROW = 3000,  // the first row, and its parts
    ROW_CART = 3001,
    ROW_STARS = 3002,
    ROW_OWNER = 3003,
    ROW_ROB = 3004,
    ROW_LINE = 3005,
};

enum Text {
    kReallyBuy = 11232,
    kRefresh = 11296,
    kTooEarly = 11297,
    kCaption = 41050,
    kRobberiesLeft = 41051,
    kRob = 41052,
    kOwner = 41053,
};

constexpr Dress kDress[] = {
    dress::TitleBand(BAND),
    dress::Icon(EMBLEM, 16, 21),
    dress::Frame(PANEL, "GroupBoxNormal"),
    dress::Frame(MAP_PANEL, "StaticNormal3"),
    dress::Picture(MAP, "interfacetexture/bj_4.png"),
    dress::Icon(ORNAMENT, 110, 11),
    dress::Text(CAPTION, kCaption,
                {.colour = 0xFFCCC3BA, .scale = 0.8f, .align = Align::Left, .level = Level::Lower}),
};
constexpr Purse kPurse = {
    .cells = {{{Coin::Gold, PURSE}, {Coin::Money, PURSE + 1}, {Coin::Stamina, PURSE + 2}}}};
constexpr ButtonLook kRobButton = {
    .icon = 109, .text = {.colour = 0xFFFFFEF0, .scale = 1.2f}, .sound = kNoSound};

constexpr int kMostStars = 10, kStarsInRow = 5;
constexpr size_t kMostShown = 10;
// Bounds the random draws in Obtain, which may repeat an index.
constexpr int kMostDraws = 401;
constexpr int kVipLevel = 3;
constexpr int kRobberyPrice = 10;  // in gold
constexpr int kWait = 10;          // s
constexpr int kGroups = 3;
constexpr unsigned kGroupStep = 1000, kGroupSize = 10;

}  // namespace

void CSuppliesPlunderedPage::Build()
{
    Furnish({.close = CLOSE, .purse = kPurse, .backdropLayer = Dress::Layer::Under});
    Wear(kDress);
    OnClick(REFRESH, kNoSound, [this] { refresh(); });
    // The row's control only says how high one is.
    m_carts.Place(RectOf(MAP), RectAround({ROW_CART, ROW_STARS, ROW_OWNER, ROW_ROB, ROW_LINE}),
                  {.pitch = RectOf(ROW).Height(), .rowsInSight = 1, .swing = kNoSwing});
    moveOn();
}

// The page is marked as wanted before the question goes out, so the mark is there when the answer
// comes.
void CSuppliesPlunderedPage::request()
{
    Want(*this);
    AskServer<Cmd::tagGetRobberList>();
}

void CSuppliesPlunderedPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    m_group = 1;
    m_carts.Reset();
    request();
}

// Clearing m_isEntered makes IsEnterScene false, so a page closed this way doesn't ask to come
// back.
void CSuppliesPlunderedPage::Close()
{
    ShowWindow(false);
    m_isEntered = false;
}

// The list

void CSuppliesPlunderedPage::SetRobNumber(int number)
{
    // A negative number changes nothing: the earlier count and the right to buy both stay.
    if (number < 0)
        return;
    m_robberiesLeft = number;
    const CPlayer* player = GetMainPlayer();
    const zConfigTable* levels = GetVipListTable();
    // The button to buy needs a VIP level of at least 3 and fewer purchases today than the row of
    // that level allows. Without a player or the table it is off.
    m_canBuy = player && levels && player->GetVipLevel() >= kVipLevel &&
               player->GetVarInt("zp_day_buy_rob_count") <
                   levels->cellToInt32(player->GetVipLevel(), "buyprotectcountnum");
}

void CSuppliesPlunderedPage::GameDataInitialization()
{
    m_onRoad.clear();
    // A list that comes while the page is visible moves the marks on: 1 to 2, 2 to 3, and 3 % 3 +
    // 1 back to 1. While it is hidden, the group that Open set to 1 stays.
    if (IsVisible())
        m_group = m_group % kGroups + 1;
    moveOn();
}

int CSuppliesPlunderedPage::SetTraffic(const std::string& owner, int ownerId, int star)
{
    if (owner.empty())
        return -1;
    if (star < 1 || star > kMostStars)
        return -2;
    const zConfigTable* table = GetDartVehicleTable();
    // Without the table the pictures' numbers are 0, and the cart is taken all the same.
    const auto number = [&](const char* column) { return table ? table->cellToUInt32(star, column) : 0; };
    m_onRoad.push_back({ownerId, owner, star, number("imagesetid"), number("plundericonid")});
    return 1;
}

void CSuppliesPlunderedPage::Obtain()
{
    const size_t count = std::min(m_onRoad.size(), kMostShown);
    // The set drops repeated indices and puts the rest in order, so the chosen carts keep the
    // order of the server's list. With 25 on the road, ten different indices from 0 to 24 are
    // sought; should the draws run out first, fewer are shown. With none on the road the count is
    // 0 and nothing is drawn at random.
    std::set<int> drawn;
    for (int draws = 0; drawn.size() < count && draws < kMostDraws; ++draws)
        drawn.insert(ga::math::MathRandNumber(0, static_cast<int>(m_onRoad.size()) - 1));
    std::vector<Cart> shown;
    for (const int index : drawn)
        shown.push_back(m_onRoad[index]);
    m_carts.Set(std::move(shown));
}

void CSuppliesPlunderedPage::RefreshTimeSettings()
{
    // A wait that already runs is not prolonged by another call.
    if (!m_wait.IsRunning())
        m_wait.Start(kWait);
}

// The places of the next group
void CSuppliesPlunderedPage::moveOn()
{
    for (int group = 1; group <= kGroups; ++group) {
        // Shows the ten marks of the current group and hides those of the other two. Group 1 has
        // the ids 3000 to 3009, group 2 4000 to 4009 and group 3 5000 to 5009.
        for (unsigned place = 0; place < kGroupSize; ++place)
            Show(ROW + (static_cast<unsigned>(group) - 1) * kGroupStep + place, group == m_group);
    }
}

// What its buttons do

void CSuppliesPlunderedPage::refresh()
{
    if (m_wait.IsRunning())
        TNoastL(kTooEarly);
    else
        request();
}

void CSuppliesPlunderedPage::offerRobbery()
{
    AskToPay(kReallyBuy, kRobberyPrice, [this] {
        // The gold is tested after he has agreed, as it may have changed while the question stood.
        if (!MayPayGold(kRobberyPrice))
            return;
        Cmd::tagBuyRobberTimes request;
        SendRequest(request, " ,num:%d", int32_t{request.times});
    });
}

void CSuppliesPlunderedPage::rob(int ownerId, int star)
{
    // The same call is handed over as a callback, with copies of both values. When IsKeptHere
    // returns true, nothing is sent and m_isEntered stays as it was.
    if (IsKeptHere([=, this] { rob(ownerId, star); }))
        return;
    m_isEntered = true;
    Cmd::tagRobCart request;
    request.star = star;
    request.ownerId = ownerId;
    SendRequest(request, " ,star:%d ,rob_role_id:%d", star, ownerId);
}

// Drawing

void CSuppliesPlunderedPage::Update()
{
    m_wait.Expires();
    Enable(REFRESH, !m_wait.IsRunning());
}

void CSuppliesPlunderedPage::DrawUnder()
{
    DrawText(
        formatText(kRobberiesLeft, m_robberiesLeft), RectOf(ROBBERIES_LEFT),
        {.colour = 0xFFD2FF02, .scale = 2, .align = Align::Left, .level = Level::Lower, .foot = 0xFF04FF00});
}

void CSuppliesPlunderedPage::DrawOver()
{
    if (m_canBuy) {
        const bool isHeld = Touchable(
            RectOf(BUY), [this] { offerRobbery(); }, Fires::OnTap, kButtonSound);
        DrawButton(RectOf(BUY), 0, 48, isHeld);
    }
    m_carts.Draw([this](const Cart& cart, const ListCell& row) { drawCart(cart, row); });
    std::string label;
    // During the wait the disabled button shows the time left in place of its name.
    if (m_wait.IsRunning())
        ChangeUint2TimeStr(m_wait.GetSeconds(), label);
    else
        label = GetStringByID(kRefresh);
    DrawText(label, RectOf(REFRESH), {.colour = 0xFFFFFEF0});
}

void CSuppliesPlunderedPage::drawCart(const Cart& cart, const ListCell& row)
{
    constexpr unsigned kStar = 37;
    DrawIcon(row[ROW_CART], cart.imageSet, cart.icon);
    DrawText(formatText(kOwner, cart.owner), row[ROW_OWNER],
             {.colour = 0xFFCCC3BA, .align = Align::Left, .level = Level::Lower});
    const RECTF stars = row[ROW_STARS], star = IconIn(stars, 0, kStar);
    // At most five stars are drawn: a cart of 7 looks like one of 5, while the button below still
    // passes 7 to rob.
    DrawStars(RectAt(stars.left, stars.top, star.Width(), star.Height()), star.Width(),
              std::min(cart.star, kStarsInRow), kStarsInRow, kStar);
    // The id and the stars are captured by value, so the action doesn't depend on the cart still
    // being in the list.
    Button(row[ROW_ROB], kRobButton, GetStringByID(kRob),
           [this, id = cart.ownerId, star = cart.star] { rob(id, star); });
    DrawIcon(row[ROW_LINE], 14, 16);
}
