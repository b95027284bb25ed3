/*
 * Shows a fight that runs by itself: the time left, an orb that fills each minute, and the price
 * of finishing at once. SetParam() stores the figures, and the page counts down from them by the
 * time since Open(), without asking again. Update() renews the price as the run shrinks. Stopping
 * and speeding up go through a question to request(), and hiding the page also ends a fight that
 * is still on.
 */
#include "Classes/screens/modes/events/guajipage.h"

#include <algorithm>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/clip.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/modes.h"
#include "Classes/net/records/requests.h"
#include "Classes/openers/notices.h"
#include "Classes/world/ai/auto_fight.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"
#include "platform/shell.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::time::GetCurTime;

namespace {

enum Id {
    GO_OFFLINE = 1001,
    PANEL = 1002,
    STOP = 1003,
    TODAY = 1004,
    RUN = 1005,
    FIGURE = 1006,
    GROUND = 1007,
    NOTE = 1008,
    SPEED_UP = 1009,
    ANIMATION = 1010,
    FRAME = 1011,
    PERCENT = 1012,
    ORB_GROUND = 1013,
    ORB = 1014,
};

enum Text {
    kConfirm = 10504,
    kTitle = 120324,
    kTodayLeft = 120325,
    kRunLeft = 120326,
    kFigure = 120327,
    kReallyLeave = 120328,
    kReallyStop = 120329,
    kPrice = 120336,
    kSpeedTitle = 120338,
    kReallySpeed = 120339,
    kLacksGold = 120341,
    kNote = 120353,
    kLacksVip = 120356,
};

constexpr int kListSound = 0;                                       // of the game's own
constexpr int kSpeedRight = 22;                                     // of the VIP rights
// Four hours, or 14,400,000 ms, after which DrawOver() changes the animation.
constexpr unsigned kMinute = 60'000, kFreshFor = 4 * 60 * kMinute;  // ms
// 356,400 seconds, the most that drawTime() shows.
constexpr unsigned kLongestTime = 99 * 3600;                        // s

constexpr Dress kDress[] = {
    dress::Frame(PANEL, "DialogNormal3"),
    dress::Icon(GROUND, 17, 1).Over(),
    dress::Icon(ORB_GROUND, 17, 16).Over(),
};

// Whom he has fought is free to go.
template <class Request>
void request(Request record)
{
    // Without a player there is nothing to unlock, but the record is sent all the same.
    if (CPlayer* player = GetMainPlayer())
        player->GetAAI().UnLock();
    SendMsgToServer(record);
}

// Stopping uses the same record as beginning; only its kind tells them apart.
void stop()
{
    Cmd::tagBeginGuaJi end;
    end.kind = Cmd::tagBeginGuaJi::kStop;
    request(end);
}

void goOffline()
{
    if (platform::shell().channelCode() != "uc")
        OnUcExitAppSuc();
}

}  // namespace

void CGuaJiPage::Build()
{
    Center();
    Wear(kDress);
    // Gives the three buttons a common sound, played here; that is why the page's own click sound
    // is switched off. The action is moved into the handler, which outlives this call.
    const auto onClick = [this](unsigned button, Action action) {
        OnClick(button, kNoSound, [action = std::move(action)] {
            PlaySoundEffect(kListSound);
            action();
        });
    };
    onClick(GO_OFFLINE, [] { Ask(kReallyLeave, goOffline, {.title = kTitle}); });
    onClick(STOP, [] { Ask(kReallyStop, stop, {.title = kTitle}); });
    onClick(SPEED_UP, [this] { offerSpeed(); });
    m_sparks.Load("particles_effect/jingyanqiu.plist");
}

void CGuaJiPage::Open()
{
    // Everything elapsed() feeds starts here: times left, price, orb and the choice of animation.
    m_openedAt = GetCurTime();
    m_fighting.Restart();
    m_tired.Restart();
    // Kept for the whole opening, so the button and the price that DrawOver() puts on it appear or
    // stay away together.
    m_offersSpeed = VipShows(kSpeedRight);
    Show(SPEED_UP, m_offersSpeed);
    BeginPopup();
}

void CGuaJiPage::OnHidden()
{
    // The test keeps a fight that has already ended from being stopped again.
    if (CPlayer* player = GetMainPlayer(); player && player->InGuaJi())
        player->StopGuaJi();
}

void CGuaJiPage::SetParam(unsigned today, unsigned run, unsigned figure)
{
    m_today = today;
    m_run = run;
    m_figure = figure;
    // Found at once, so the new figures don't wait for the next tick, and the ticker then starts a
    // full second anew.
    m_price = findPrice();
    m_second.Restart();
}

void CGuaJiPage::Update()
{
    if (m_second.Ticks())
        m_price = findPrice();
}

unsigned CGuaJiPage::elapsed() const
{
    // The unsigned difference stays right when the clock wraps: opened at 4,294,967,000 and read
    // at 704, it gives 1000 ms.
    return GetCurTime() - m_openedAt;
}

int CGuaJiPage::findPrice() const
{
    // Taking the smaller value stops the unsigned subtraction at zero. A run of 600 s after 90,500
    // ms has 510 s left, and 510 / 60 picks row 8.
    const unsigned left = m_run - std::min(m_run, elapsed() / 1000);
    return cellNumber(GetGoldvitonhookTable(), left / 60, "gold");
}

void CGuaJiPage::offerSpeed()
{
    const zConfigTable* rights = GetVipFunctionTable();
    if (!rights)
        return;
    // The button may show before the right is earned, so the level is tested on the press, and the
    // gold after it.
    if (Me().GetVipLevel() < rights->cellToInt32(kSpeedRight, "vip_level"))
        return TNotify(kLacksVip);
    if (int64_t{Me().GetGold()} < m_price)
        return TNotify(kLacksGold);
    // The request carries no price; m_price serves the question, as it stood at the last tick.
    AskToPay(kReallySpeed, m_price, [] { request(Cmd::tagSpeedGuaJi()); }, {.title = kSpeedTitle});
}

// Drawing

void CGuaJiPage::DrawOver()
{
    // The part of the current minute: 90,000 ms leave 30,000 over, which is 0.5 for the orb and
    // 50% in the text.
    const float part = static_cast<float>(elapsed() % kMinute) / kMinute;
    drawOrb(part);
    DrawPanel(RectOf(FRAME), "StaticNormal6");
    drawTime(TODAY, kTodayLeft, m_today, 1);
    drawTime(RUN, kRunLeft, m_run, 0.9f);
    constexpr TextStyle kLine = {
        .colour = kWhite, .scale = 0.9f, .align = Align::Left, .level = Level::Lower, .hasTags = true};
    DrawText(formatText(kFigure, m_figure), RectOf(FIGURE), kLine);
    DrawText(kNote, RectOf(NOTE),
             {.colour = 0xFFFF9933, .scale = 0.7f, .align = Align::Left, .level = Level::Lower});
    if (m_offersSpeed)
        DrawRun({{formatText(kPrice, m_price)}, {.icon = 29, .scale = 0.9f}, {GetStringByID(kConfirm)}},
                RectOf(SPEED_UP), {.colour = 0xFFFFFEF0, .scale = 1.2f});

    // The time counts from the opening of the page, so reopening it brings the first animation
    // back.
    const POINTF middle = Centre(RectOf(ANIMATION));
    (elapsed() < kFreshFor ? m_fighting : m_tired).Draw(middle.x - 128, middle.y - 19.5f);
    DrawText(std::to_string(static_cast<int>(part * 100)) + "%", RectOf(PERCENT),
             {.colour = 0xFFC2EEFF, .scale = 0.8f, .align = Align::Left, .level = Level::Lower});
    const RECTF& ground = RectOf(ORB_GROUND);
    m_sparks.DrawAt({Centre(ground).x, ground.top + 15});
}

// It fills once a minute.
void CGuaJiPage::drawOrb(float part)
{
    const RECTF &place = RectOf(ORB), own = IconIn(place, 17, 17);
    // The clip lets only this part of the height through and must live until the icon is drawn.
    // The icon itself keeps its full size, so it is cut off, not squeezed.
    const Clip clip(RectAt(place.left, place.top, own.Width(), own.Height() * part));
    DrawIcon(RectAt(place.left, place.top, own.Width(), own.Height()), 17, 17);
}

void CGuaJiPage::drawTime(unsigned control, int textId, unsigned seconds, float scale)
{
    const unsigned left = seconds - std::min(seconds, elapsed() / 1000);
    std::string time;
    // Capped before the cast, so that a huge figure from the server can't turn negative as an int.
    ChangeUint2TimeStr(static_cast<int>(std::min(left, kLongestTime)), time);
    DrawText(
        formatText(textId, time), RectOf(control),
        {.colour = kWhite, .scale = scale, .align = Align::Left, .level = Level::Lower, .hasTags = true});
}
