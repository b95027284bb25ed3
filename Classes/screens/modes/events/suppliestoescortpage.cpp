/*
 * Offers up to four carts and sends the player off with the one he chooses. Open asks the server,
 * whose answer goes through Reset and SetStar and ends with SetprotecTimes, which shows the page
 * if it is still wanted. Setting out runs through a chain of questions, from setOut to offerPeace
 * to startEscort, and any of them may end it. The chosen cart is kept as an index and looked up
 * anew at each step, because the list can be replaced while a question stands.
 */
#include "Classes/screens/modes/events/suppliestoescortpage.h"

#include <algorithm>
#include <memory>

#include "Classes/data/data_tables.h"
#include "Classes/kit/clip.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/wanted.h"
#include "Classes/net/records/escort.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activities.h"
#include "Classes/world/send_request.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// Each part of a cart has four ids in a row, one per slot, so the first id plus the slot gives the
// control: the picture of slot 2 is 3006.
enum Id {
    PANEL = 1000,
    CLOSE = 1001,
    BAND = 1002,
    LIST_PANEL = 1005,
    LEFT_PANEL = 1006,
    BUY = 1007,
    SLOT = 1008,  // the first of four
    ESCORTS_LEFT = 1012,
    HEADING = 1013,
    DETAILS = 2002,
    INCOME = 2004,
    NAME = 3000,  // and so are these
    PICTURE = 3004,
    STAR = 3008,
    ICON = 3012,
    MARK = 3016,
    NOTICE_PANEL = 3021,
    NOTICE = 3022,
    REFRESH = 4000,
    START = 4001,
    EMBLEM = 5008,
    PURSE = 5009,
};

enum Text {
    kRules = 10789,
    kRefreshFor = 11237,
    kNewCarts = 11238,
    kEscortsLeft = 11239,  // followed by those for the stars
    kReallyBuy = 11260,
    kNoneLeft = 11264,
    kBoughtAll = 11267,
    kCartIsHeld = 11291,
    kIsDouble = 11292,
    kReallyAvoidWar = 11573,
    kIncome = 11622,  // followed by those for the stars from 2 to 5
    kLacksStamina = 30663,
    kAnnouncement = 40053,
    kToTheStages = 40062,
    kAvoidWar = 180479,
    kRiskWar = 180480,
    kWait = 180490,
    kNoneToRefresh = 180492,
    kDoubleHours = 185030,
};

constexpr Dress kDress[] = {
    dress::TitleBand(BAND),
    dress::Icon(EMBLEM, 16, 20),
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Frame(LIST_PANEL, "StaticNormal3"),
    dress::Frame(LEFT_PANEL, "StaticNormal5"),
    dress::Frame(HEADING, "StaticNormal5"),
    dress::Frame(NOTICE_PANEL, "StaticNormal6"),
    dress::Icon(SLOT, 4, 0),
    dress::Icon(SLOT + 1, 4, 0),
    dress::Icon(SLOT + 2, 4, 0),
    dress::Icon(SLOT + 3, 4, 0),
};
constexpr unsigned kButtonText = 0xFFFFFEF0;

constexpr int kSlots = 4;
constexpr int kVipRight = 6;
constexpr int kDoubleActivity = 10120;
constexpr size_t kLongestAnnouncement = 127;

// In gold. The server alone knows what it takes for sparing a cart from war.
constexpr int kRefreshPrice = 50, kEscortPrice = 50, kPeacePrice = 10, kPeacePriceOnMobileData = 20;

// The notice stands for a moment, and then takes so long through its strip.
constexpr unsigned kNoticeRest = 1500, kNoticeTime = 8000;  // ms

// What the daily guide has to offer to a player of his level in place of an escort: a text, if there is
// exactly one.
int otherThingToDo()
{
    constexpr int kKind = 32, kLeftOut[] = {2651, 2660, 2674};
    const zConfigTable* table = GetHelpFunctionTable();
    int found = 0, name = 0;
    // The table must be there: setOut tests it before it calls this.
    for (const zConfigTable::Row& row : table->rows()) {
        const auto number = [&](const char* column) { return table->cellToInt32(row.key(), column); };
        const int help = number("helpname");
        if (number("typeicon") != kKind || number("openlevel") > Me().GetRoleLevel() ||
            std::ranges::count(kLeftOut, help) > 0)
            continue;
        ++found;
        name = help;
    }
    // The name is that of the last match, so it counts only when there was a single one. None, or
    // two and more, lead to the general text.
    return found == 1 ? name : int{kToTheStages};
}

void offerStamina()
{
    const zConfigTable* table = GetHuodongTable();
    constexpr int kEscorts = 7;
    // Asks only when his stamina is below what the table's row for ID 7 consumes; with enough, or
    // without the table, nothing appears.
    if (table && GetStamina() < table->cellToInt32(table->cellindex("ID", kEscorts), "energyconsumption"))
        Ask(kLacksStamina, [] { OpenPhysicalBuying(0, 0); });
}

}  // namespace

void CSuppliesToEscortPage::Build()
{
    Furnish({.close = CLOSE, .purse = PurseBoxes(PURSE)});
    Wear(kDress);
    OnClick(REFRESH, [this] { refresh(); });
    OnClick(START, [this] { setOut(); });
    for (int slot = 0; slot < kSlots; ++slot)
        OnClick(SLOT + static_cast<unsigned>(slot), [this, slot] { choose(slot); });
}

// The list

void CSuppliesToEscortPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    // SetStar takes names, texts and pictures from this table, so without it the server isn't
    // asked at all.
    if (!GetDartVehicleTable())
        return;
    Want(*this);
    AskServer<Cmd::tagGetDartVehicles>();
}

void CSuppliesToEscortPage::SetStar(int star, int state)
{
    Cart& cart =
        m_carts.emplace_back(Cart{.star = star, .isHeld = state == 1, .picture = PagePicture(*this)});
    const zConfigTable* table = GetDartVehicleTable();
    // The cart is already in the list here. A fifth one, or one without a table, keeps its stars
    // and its state but gets no texts or pictures.
    if (!table || m_carts.size() > kSlots)
        return;
    const auto number = [&](const char* column) { return table->cellToInt32(star, column); };
    cart.name = GetStringByID(number("name"));
    // The sum is made in 64 bits and then limited, so a huge number of stars can't overflow. Three
    // stars give text 11242.
    if (star > 0)
        cart.grade = GetStringByID(ga::math::saturate<int>(int64_t{kEscortsLeft} + star));
    cart.details = GetStringByID(number("details"));
    // Stars from 2 to 5 have texts of their own: 3 gives 11622 + 3 - 1 = 11624. Any other number
    // falls back to 11622.
    const int incomeText = star >= 2 && star <= 5 ? kIncome + star - 1 : int{kIncome};
    cart.income = formatText(incomeText, number("baseIncome"), star);
    cart.imageSet = static_cast<unsigned>(number("imagesetid"));
    cart.icon = static_cast<unsigned>(number("escorticonid"));
    cart.picture.Set(table->cell(star, "path"));
}

void CSuppliesToEscortPage::SetprotecTimes(int times, bool open)
{
    if (times < 0)
        return;
    m_escortsLeft = times;
    // More escorts can be bought only once none are left. Without the VIP table the earlier answer
    // stays.
    if (GetVipFunctionTable())
        m_canBuy = times == 0 && VipShows(kVipRight);
    // With open false only the number and the button change, and the window is left as it is.
    if (!open)
        return;
    // A page that is already visible skips this, so a refreshed list keeps the running notice and
    // the selection.
    if (!IsVisible() && IsStillWanted(*this)) {
        init();
        BeginPopup();
    }
    const Cart* cart = chosen();
    SetText(DETAILS, cart ? cart->details : "");
}

void CSuppliesToEscortPage::init()
{
    m_noticeX = 0;
    m_openedAt = ga::time::GetCurTime();
    m_isEntered = true;
    m_chosen = 0;
    m_hours = EscortHours(GetStringByID(kDoubleHours));
    SetText(HEADING, GetStringByID(kRules));
}

void CSuppliesToEscortPage::Close()
{
    ShowWindow(false);
    Reset();
    m_isEntered = false;
}

// Null when the slot has no cart. The pointer goes into m_carts, so it must not be used after
// Reset, Close or another SetStar.
const CSuppliesToEscortPage::Cart* CSuppliesToEscortPage::chosen() const
{
    return m_chosen < std::ssize(m_carts) ? &m_carts[m_chosen] : nullptr;
}

void CSuppliesToEscortPage::choose(int slot)
{
    // An empty slot can be chosen too: the details keep their last text, and setOut then does
    // nothing.
    m_chosen = slot;
    if (const Cart* cart = chosen())
        SetText(DETAILS, cart->details);
}

// What its buttons do

void CSuppliesToEscortPage::refresh()
{
    if (m_escortsLeft <= 0)
        return TNoastL(kNoneToRefresh);
    if (!MayPayGold(kRefreshPrice))
        return;
    SendRequest<Cmd::tagRefreshDartVehicles>();
    // Returns to the first slot at once; until the new list comes, that is still the old cart.
    choose(0);
}

void CSuppliesToEscortPage::buyEscort()
{
    const zConfigTable* levels = GetVipListTable();
    if (!levels || !VipAllows(kVipRight))
        return;
    if (Me().GetVarInt("zp_day_buy_protect_count") >=
        levels->cellToInt32(Me().GetVipLevel(), "buyrobcountnum"))
        return TNoastL(kBoughtAll);
    // The daily limit is tested before the question, the gold only after he has agreed.
    AskToPay(kReallyBuy, kEscortPrice, [this] {
        if (!MayPayGold(kEscortPrice))
            return;
        Cmd::tagBuyProtectTimes request;
        SendRequest(request, " ,num:%d", int32_t{request.times});
    });
}

void CSuppliesToEscortPage::setOut()
{
    const Cart* cart = chosen();
    if (m_escortsLeft <= 0)
        return TNoastL(kNoneLeft);
    if (!cart)
        return;
    if (cart->isHeld)
        return TNoastL(kCartIsHeld);
    // Here the callback opens the page anew and doesn't repeat setOut, so the carts are asked for
    // again and he has to choose once more.
    if (IsKeptHere([this] { Open(); }))
        return;
    // The price is shared because the callback may run after setOut has returned. If
    // AskOnMobileData calls it straight away, it reads 10; if it first asks and calls later, it
    // reads the 20 that is set below.
    const auto price = std::make_shared<int>(kPeacePrice);
    AskOnMobileData([this, price] { offerPeace(*price); },
                    GetHelpFunctionTable() ? otherThingToDo() : int{kToTheStages});
    *price = kPeacePriceOnMobileData;  // for one who is asked that first
}

void CSuppliesToEscortPage::offerPeace(int price)
{
    // If the gold is lacking, the escort doesn't start at all; it doesn't turn into one that risks
    // war. Refusing the offer starts it without payment.
    const auto avoidWar = [this, price] {
        if (MayPayGold(price))
            startEscort(true);
    };
    if (CMsgBoxPage* box = GetPage<CMsgBoxPage>(); box && !HasToWaitForSale())
        box->OpenYNL(
            formatText(kReallyAvoidWar, price), EMSG_YESNOLOOK, avoidWar, [this] { startEscort(false); }, {},
            kAvoidWar, kRiskWar, kWait, CMsgBoxPage::kTitle, false, false, false);
}

// The server decides what becomes of one who lacks the stamina.
void CSuppliesToEscortPage::startEscort(bool avoidsWar)
{
    // Looked up again, since the list may have been emptied or replaced while the questions stood.
    const Cart* cart = chosen();
    const CPlayer* player = GetMainPlayer();
    if (!cart || !player)
        return;
    const std::string text = formatText(kAnnouncement, player->GetName(), cart->star);
    const std::string announcement(ga::language::cutText(text, kLongestAnnouncement));
    Cmd::tagBeginEscort request;
    request.avoidsWar = avoidsWar;
    request.star = cart->star;
    // The length includes the closing zero: a text cut to 127 bytes is sent as 128. It has to be
    // set before the record is written out below.
    request.length = static_cast<uint32_t>(announcement.size() + 1);
    SendRequest(RecordWriter(request).addText(announcement, announcement.size() + 1).bytes(), " ,star:%d",
                cart->star);
    // Close empties m_carts and leaves the cart's pointer invalid, so it comes after the last use
    // of it.
    Close();
    offerStamina();
}

// Drawing

std::string CSuppliesToEscortPage::notice() const
{
    const tm* now = GetServerClock().localTime();
    // The hours are compared in minutes of the day, 20:30 being 1230. Without a server time only
    // the activity decides.
    if (IsActivityEnabled(kDoubleActivity) || (now && m_hours.IsDouble(now->tm_hour * 60 + now->tm_min)))
        return GetStringByID(kIsDouble);
    return m_hours.GetDescription();
}

void CSuppliesToEscortPage::Update()
{
    m_notice = notice();
    const float width = RectOf(NOTICE).Width();
    // Once the text has wholly left the strip on the left, it enters again from the right edge.
    // Otherwise it moves after the first 1500 ms by a share of the width: 16 ms in a strip of 400
    // make 0.8. The rest is counted from the opening, so later rounds have none.
    if (m_noticeX + TextWidth(m_notice) <= 0)
        m_noticeX = width;
    else if (ga::time::GetCurTime() - m_openedAt > kNoticeRest)
        m_noticeX -= width * static_cast<float>(ga::time::GetTimeElapse()) / kNoticeTime;
}

void CSuppliesToEscortPage::DrawUnder()
{
    DrawText(formatText(kEscortsLeft, m_escortsLeft), RectOf(ESCORTS_LEFT),
             {.colour = kBlueText, .align = Align::Left});
    m_flash.Draw(Grow(RectOf(SLOT + static_cast<unsigned>(m_chosen)), 5));
}

void CSuppliesToEscortPage::DrawOver()
{
    if (m_canBuy) {
        const bool isHeld = Touchable(
            RectOf(BUY), [this] { buyEscort(); }, Fires::OnTap, kButtonSound);
        DrawButton(RectOf(BUY), 0, 48, isHeld);
    }
    DrawRun({{formatText(kRefreshFor, kRefreshPrice)}, {.icon = 29}, {GetStringByID(kNewCarts)}},
            RectOf(REFRESH), {.colour = kButtonText});
    if (const Cart* cart = chosen())
        DrawRun({{.icon = 30}, {cart->income}}, RectOf(INCOME), {.colour = kWhite, .align = Align::Left});
    // Carts beyond the fourth have no controls and are left out.
    for (unsigned slot = 0; slot < std::min<size_t>(m_carts.size(), kSlots); ++slot)
        drawCart(m_carts[slot], slot);
    drawNotice();
}

void CSuppliesToEscortPage::drawCart(Cart& cart, unsigned slot)
{
    const auto place = [&](unsigned first) -> const RECTF& { return RectOf(first + slot); };
    DrawText(cart.name, place(NAME), {.colour = 0xFFCCC3BA, .scale = 0.9f});
    DrawPicture(place(PICTURE), cart.picture.Get());
    DrawIcon(place(ICON), cart.imageSet, cart.icon);
    DrawText(cart.grade, place(STAR), {.colour = 0xFFFFFF29, .scale = 0.8f, .foot = 0xFFE48A1B});
    if (cart.isHeld)
        DrawIcon(place(MARK), 13, 3);
}

void CSuppliesToEscortPage::drawNotice()
{
    const RECTF& strip = RectOf(NOTICE);
    const Clip clip(strip);
    DrawText(m_notice, {strip.left + m_noticeX, strip.right, strip.top, strip.bottom},
             {.colour = kWhite, .align = Align::Left});
}
