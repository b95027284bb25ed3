/*
 * Shows a box that the player opens and whose goods he may then buy until a countdown ends.
 * m_state follows the status in the server's record, but lags behind it while the box shakes. A
 * press on OPEN starts the shaking and sends the request, FreshData notes the answer, and Update
 * moves on to the opened state once the answer is there and the shaking has lasted long enough.
 * Buying lets the goods fly off at once, and FreshData brings them back if the box turns out
 * unsold.
 */
#include "Classes/screens/tasks/fivegodofwealthpage.h"

#include <algorithm>
#include <cmath>

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/net/records/offers.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/session/overlays/goods_drop.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::time::GetCurTime;

namespace {

enum Id : unsigned {
    PICTURE = 1000,
    SIGN = 1001,
    STATUS = 1002,
    HALO = 1003,
    BOX = 1004,
    TIME_LEFT = 1005,
    CLOSE = 1006,
    PRIZE = 1007,
    OPEN = 2000,
    BUY = 2001,
    MALL = 2002,
};

enum Text {
    kFirstStatus = 180970,  // of the states from 1 on
    kTooLateStatus = 180982,
    kTimeLeft = 180976,
    kBuyFor = 180975,
    kBuy = 180266,
    kNoGold = 180371,
};

constexpr unsigned kShakes = 2000;  // ms at least

constexpr TextStyle kText = {.colour = 0xB2CCC3BA, .level = Level::Lower, .outline = 0xB2000000};

constexpr Dress kDress[] = {dress::Shade()};

// Along a square around its place.
RECTF shaken(const RECTF& rect, unsigned since)
{
    // The way round is 80 units, four sides of 20, and along runs from -10 to 10 on each. After 25
    // units the rect is on the second side with along at -5, so it stands 10 to the left and 5 up.
    // Each side ends where the next begins, which keeps the movement unbroken.
    constexpr float kReach = 10, kSide = 2 * kReach;
    const float way = std::fmod(Travelled(since, 5), 4 * kSide);
    const float along = std::fmod(way, kSide) - kReach;
    switch (static_cast<int>(way / kSide)) {
        case 0:
            return Moved(rect, -along, kReach);
        case 1:
            return Moved(rect, -kReach, -along);
        case 2:
            return Moved(rect, along, -kReach);
        default:
            return Moved(rect, kReach, along);
    }
}

// How much narrower on each side something is that turns four times, ever slower; nothing once it rests.
std::optional<float> turned(unsigned since, float width)
{
    // A turn takes width / speed frames, so a width of 80 needs 2 frames at first and about 3.6 at
    // last. Half a frame into the first turn each side has come in by 20, after one frame by 40,
    // where no width is left, and then it widens again.
    float frames = Travelled(since, 1);
    for (const float speed : {40.0f, 34.0f, 28.0f, 22.0f}) {
        const float length = width / speed;
        if (frames < length)
            return width / 2 * (1 - std::abs(1 - 2 * frames / length));
        frames -= length;
    }
    // Update takes the empty value as the end of the turning.
    return {};
}

template <class Request>
void send()
{
    Request request;
    SendRequest(request, " ");
}

}  // namespace

void CFiveGodOfWealthPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE);
    OnClick(OPEN, [this] { openBox(); });
    OnClick(BUY, [this] { return buyGoods(); });
    // The shop opens under the same condition as buying, so neither works while the goods turn or
    // fly.
    OnClick(MALL, [this] {
        const bool isOffered = isReady();
        if (isOffered)
            OpenCShoppingMallPage(0);
        return isOffered;
    });
}

// The player's box

bool CFiveGodOfWealthPage::InitData()
{
    CPlayer* player = GetMainPlayer();
    if (!player || !GetChargeBoxTable())
        return false;
    // Set before readBox, which looks at it and may change it to kTooLate; the result is then
    // false.
    m_state = player->GetChargeBoxInfo()->status;
    readBox();
    // Times kept from an earlier showing would start the animations in the middle.
    m_shakesSince.reset();
    m_turnsSince.reset();
    m_fliesSince.reset();
    m_hasAnswer = false;
    return m_state >= kClosed && m_state <= kBought;
}

void CFiveGodOfWealthPage::FreshData()
{
    CPlayer* player = GetMainPlayer();
    if (!player || !GetChargeBoxTable())
        return;
    const int state = player->GetChargeBoxInfo()->status;
    if (m_state == kClosed) {
        // The state itself stays kClosed, for Update has to let the box shake to its end first.
        m_hasAnswer = state == kOpened;
    } else if (m_state != kBought) {
        m_state = state;
        if (state == kOpened)
            m_fliesSince.reset();  // they weren't sold
    }
    readBox();
}

// Uses the player and the table without a check, so a caller makes sure of both first, as InitData
// and FreshData do.
void CFiveGodOfWealthPage::readBox()
{
    const ChargeBoxInfo& box = *Me().GetChargeBoxInfo();
    if (m_state == kClosed || m_state == kOpened) {
        // Widened to 64 bits before the subtraction, so that a time already past gives a negative
        // number and not a huge one.
        const int64_t left = int64_t{static_cast<unsigned>(box.dueTime)} - GetServerClock().calendar();
        if (left <= 0)
            m_state = kTooLate;
        // With 5 seconds left the countdown starts at 6, and DrawOver takes the one off again and
        // shows 5.
        m_timeLeft.Start(left + 1);  // 0 is shown for a second
    }
    const zConfigTable& table = *GetChargeBoxTable();
    m_name = table.cellToInt32(box.boxId, "boxnameid");
    m_imageSet = table.cellToUInt32(box.boxId, "imageid");
    m_icon = table.cellToUInt32(box.boxId, "iconid");
    m_amount = box.reward;
    m_price = static_cast<unsigned>(box.openCost);
}

void CFiveGodOfWealthPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

void CFiveGodOfWealthPage::openBox()
{
    // A second press doesn't start the shaking anew, though it sends the request again.
    if (!m_shakesSince)
        m_shakesSince = GetCurTime();
    // Who presses twice may have the answer already.
    m_hasAnswer = Me().GetChargeBoxInfo()->status == kOpened;
    send<Cmd::tagOpenChargeBox>();
}

bool CFiveGodOfWealthPage::isReady() const
{
    // m_fliesSince stays set after the flight has ended, so nothing more can be bought until
    // FreshData or InitData resets it.
    return m_state == kOpened && !m_turnsSince && !m_fliesSince;
}

bool CFiveGodOfWealthPage::buyGoods()
{
    if (!isReady())
        return false;
    // False is kept for "nothing is offered", so a player short of gold gets the notice and true.
    if (!MayPay(Me().GetGold(), m_price, [] { TNotify(kNoGold); }))
        return true;
    // The flight doesn't wait for the server's consent.
    m_fliesSince = GetCurTime();
    send<Cmd::tagBuyChargeBox>();
    return true;
}

void CFiveGodOfWealthPage::Update()
{
    const unsigned now = GetCurTime();
    // A quick answer waits until more than 2000 ms have passed, and with a slow one the box shakes
    // on.
    if (m_state == kClosed && m_shakesSince && m_hasAnswer && now - *m_shakesSince > kShakes) {
        m_shakesSince.reset();
        m_turnsSince = now;
        m_state = kOpened;
        NoteNews(this);  // whoever opens it hasn't seen what it costs
    }
    if (m_turnsSince && !turned(now - *m_turnsSince, RectOf(PRIZE).Width()))
        m_turnsSince.reset();
    // Under kNothing both buttons, the status and the time left disappear.
    if ((m_state == kClosed || m_state == kOpened) && m_timeLeft.Expires())
        m_state = kNothing;
    Show(OPEN, m_state == kClosed);
    Show({BUY, MALL}, m_state == kOpened);
}

// Drawing

void CFiveGodOfWealthPage::DrawUnder()
{
    DrawPicture(RectOf(PICTURE), m_picture.Get());
    DrawIcon(RectOf(SIGN), 27, 10);
    drawStatus();
    if (m_state == kClosed || m_state == kOpened)
        DrawHalo(RectOf(HALO), m_halo.Get(), 30);
}

void CFiveGodOfWealthPage::drawStatus()
{
    if (m_state < kClosed || m_state > kTooLate)
        return;
    // The ids follow the states, so kClosed gives 180970 and kBought 180972. The opened box has
    // the one between, which is filled with name and amount, while kTooLate has an id outside this
    // row.
    const std::string text =
        m_state == kOpened
            ? formatText(kFirstStatus + 1, GetStringByID(m_name), m_amount)
            : GetStringByID(m_state == kTooLate ? kTooLateStatus : kFirstStatus + m_state - kClosed);
    const RECTF& rect = RectOf(STATUS);
    std::vector<std::string> lines;
    WrapText(text, rect.Width(), kText, lines);
    TextStyle style = kText;
    style.align = lines.size() > 1 ? Align::Left : Align::Centre;
    for (int i = 0; i < std::ssize(lines); ++i)
        DrawText(lines[i], Moved(rect, 0, -static_cast<float>(i) * rect.Height()), style);
}

void CFiveGodOfWealthPage::DrawOver()
{
    const unsigned now = GetCurTime();
    if (m_state == kClosed)
        DrawIcon(m_shakesSince ? shaken(RectOf(BOX), now - *m_shakesSince) : RectOf(BOX), 27, 11);
    drawGoods();
    if (m_state == kClosed || m_state == kOpened) {
        std::string time;
        SetTimetoStr(static_cast<unsigned>(std::max(m_timeLeft.GetSeconds() - 1, 0)), time);
        DrawText(formatText(kTimeLeft, time), RectOf(TIME_LEFT), kText);
    }
    if (m_state == kOpened) {
        const std::string price = formatText(kBuyFor, m_price);
        DrawRun({{.text = price}, {.icon = 29, .size = {34, 32}}, {.text = GetStringByID(kBuy)}}, RectOf(BUY),
                {.colour = 0xFFFFFEF0, .scale = 1.2f});
    }
}

void CFiveGodOfWealthPage::drawGoods()
{
    constexpr float kRise = 0.8f;  // units a ms
    const unsigned now = GetCurTime();
    const RECTF& place = RectOf(PRIZE);
    // Asked before the state, since the goods must finish their flight even when m_state has
    // become kBought meanwhile. Once it is over they aren't drawn.
    if (m_fliesSince) {
        const POINTF bag = GetBagButtonPlace(), from = Centre(place);
        // At 0.8 units a ms a bag 400 units lower is reached in 500 ms, and after 250 ms part is
        // 0.5. The height counts as 1 at least, so a bag level with the goods or above them causes
        // no division by zero and no flight backwards.
        const float part = static_cast<float>(now - *m_fliesSince) * kRise / std::max(from.y - bag.y, 1.0f);
        if (part < 1)
            DrawIcon(Moved(place, (bag.x - from.x) * part, (bag.y - from.y) * part), m_imageSet, m_icon);
    } else if (m_state == kOpened) {
        // The turning may have ended since Update last looked, and then the goods have their full
        // width.
        const float narrower = m_turnsSince ? turned(now - *m_turnsSince, place.Width()).value_or(0) : 0;
        DrawIcon(Grow(place, -narrower, 0), m_imageSet, m_icon);
    }
}
