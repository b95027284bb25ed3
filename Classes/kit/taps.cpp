#include "Classes/kit/taps.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <map>
#include <optional>
#include <ranges>
#include <utility>

#include "Classes/kit/rects.h"
#include "Classes/net/client_connect.h"
#include "Classes/world/answers_due.h"
#include "Classes/world/game.h"
#include "Classes/world/role_state.h"
#include "Classes/world/server_clock.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "platform/clock.h"

namespace {

constexpr float kReach = 45;  // icons lie further apart
constexpr int32_t kDoubleTap = 240, kTimeToSee = 500, kLongestFrame = 5000;
constexpr int32_t kPause = 1000, kShortPause = 600;
constexpr int32_t kTimeToRead = 700;  // a price; it has lain there for a little longer when its answer counts
constexpr int32_t kTimeToTurn = 2000, kUsualWait = 1000;  // for the server
constexpr int32_t kToAndFro = 3000;                       // longer ago he did something else
constexpr size_t kMostButtons = 10;                       // as many as there are fingers

// What a finger would press.
struct Target {
    const ga::ui::Dialog* dialog = nullptr;  // it may be gone
    ga::ui::Dialog::Pressable button = {};

    // One that grows or slides stays the same.
    bool operator==(const Target& other) const
    {
        const auto sizeOf = [](const RECTF& rect) { return rect.Width() * rect.Height(); };
        const RECTF &here = button.place, &there = other.button.place;
        const float most = std::max(sizeOf(here), sizeOf(there));
        return (button.isCross && other.button.isCross) ||
               (dialog == other.dialog && (most == 0 || sizeOf(Overlap(here, there)) > most / 2));
    }
};

// The last one of a finger.
struct Tap {
    RECTF around = {};
    uint32_t at = 0;                   // ms, as all times here; or of a later one there that came too soon
    std::optional<Target> meant = {};  // none when it has got another meaning
    std::optional<Target> lies = {};   // there by now
    std::optional<uint32_t> newSince = {};
    bool wentOn = false;     // though something else lay there
    bool isLed = false;      // a guide has waited for it
    bool hadToWait = false;  // for a sale's answer, or to read a price: it did nothing

    bool wasFree = false;      // what it did, so he hasn't seen yet what the next one there costs
    uint32_t pricedSince = 0;  // since then that price has lain there
    bool isPriceNew = false;   // this one's, as all below
    bool hadTimeToRead = true;
    bool hasPaused = true;  // and read it
};
std::map<int, Tap> g_taps;
int g_finger = 0;  // that has tapped last

// A button that has acted.
struct Pressed {
    Target button;
    RECTF around;
    uint32_t at;  // when the finger came
    enum { kOnce, kSlowly, kEachTime } counts = kOnce;
    std::optional<AnswersDue> answers = {};
    std::optional<int64_t> paid = {};  // there, the last time
    bool cameTooSoonToPay = false;
    const ga::ui::Dialog* brings = nullptr;  // to be answered; it may be gone
};
std::deque<Pressed> g_pressed;  // the last one at the end
Pressed* g_acting = nullptr;
std::optional<AnswersDue> g_sale;  // the last thing that he has paid for, wherever that was

RECTF g_movedRows = {};  // the last ones that have changed
uint32_t g_movedAt = 0;

Target targetAt(POINTF place)
{
    const ga::ui::Dialog* dialog = ga::ui::Manager::GetInstance()->TouchTarget(place);
    return dialog ? Target{dialog, dialog->ButtonAt(place)} : Target();
}

// A long frame may have begun before.
bool isWithin(int32_t time, uint32_t since, uint32_t frame)
{
    const auto passed = static_cast<int32_t>(frame - since);
    return passed < time && passed > -kLongestFrame;
}

// Whether its button is deaf. Pages can be left over a stalled link, too.
bool isTooSoon(const Pressed& pressed, uint32_t frame)
{
    const auto& answers = pressed.answers;
    // The answer may be that he goes elsewhere.
    const bool isLeaving = GetRoleState().m_awaited.isAwaited(Awaited::kSceneEntry, kLongestFrame);
    return (pressed.counts != Pressed::kEachTime && isWithin(kDoubleTap, pressed.at, frame)) ||
           (answers && !pressed.button.button.isCross && (isLeaving || !answers->isOver()) &&
            (pressed.counts == Pressed::kOnce || answers->age() > kUsualWait));
}

auto findPressed(const Target& target)
{
    return std::ranges::find(g_pressed, target, &Pressed::button);
}

// Whether he goes to and fro between a button and the answer to what it brings, which hasn't come this time.
bool answersNothing(const Tap& last, POINTF place, const Target& target, uint32_t frame)
{
    if (!last.meant || last.meant->button.isCross || target.button.isCross ||
        PtInRectF(&last.around, place) || !isWithin(last.hadToWait ? kPause : kShortPause, last.at, frame))
        return false;
    const auto pressedAt = [](const ga::ui::Dialog* dialog, POINTF point) {  // the button may be gone
        return std::views::filter(g_pressed, [=](const Pressed& pressed) {
            return pressed.button.dialog == dialog && PtInRectF(&pressed.around, point);
        });
    };
    for (const Pressed& asker : pressedAt(last.meant->dialog, Centre(last.around))) {
        for (Pressed& answer : pressedAt(asker.brings, place)) {
            if (asker.brings != target.dialog && isWithin(kToAndFro, answer.at, frame)) {
                answer.at = frame;  // he goes on like that
                return true;
            }
        }
    }
    return false;
}

}  // namespace

void NoteTap(int finger, POINTF place, uint32_t frame, bool isBlind, bool isLed)
{
    Tap& before = g_taps[finger];
    const bool isThere = PtInRectF(&before.around, place);
    if (!isBlind) {
        const Target target = targetAt(place);
        Tap tap = {Grow({place.x, place.x, place.y, place.y}, kReach), frame, target, target};
        tap.isLed = isLed;
        tap.pricedSince = frame;
        if (isThere && isWithin(kPause, before.at, frame)) {
            tap.wasFree = tap.isPriceNew = before.wasFree;
            tap.pricedSince = before.pricedSince;
            tap.hadTimeToRead = !isWithin(kTimeToRead, before.pricedSince, frame);
            tap.hasPaused = tap.hadTimeToRead && !isWithin(kShortPause, before.at, frame);
        }
        before = tap;
        g_finger = finger;
        return;
    }
    if (isThere) {  // he hasn't looked up yet
        before.at = frame;
        before.wentOn = true;
        before.wasFree |= before.newSince.has_value();
    }
}

void NoteLift(int finger)
{
    g_finger = finger;
}

void NoteTapThrough()
{
    Tap& tap = g_taps[g_finger];
    tap.meant = tap.lies = targetAt(Centre(tap.around));
}

void ForgetTap()
{
    g_taps[g_finger] = {};
}

void ForgetAllTaps()
{
    g_taps.clear();
    g_pressed.clear();
    g_sale.reset();
}

void ActForTap(const std::function<void()>& act)
{
    Tap& tap = g_taps[g_finger];
    Pressed pressed = {tap.meant.value_or(Target()), tap.around, tap.at};
    tap.wasFree = true;
    // Asking for the time is no question.
    const auto timesAsked = [] { return g_externMsgIncresID - GetServerClock().timesAsked(); };
    const uint32_t askedBefore = timesAsked();
    g_acting = &pressed;
    act();
    g_acting = nullptr;
    if (pressed.brings != ga::ui::Manager::GetInstance()->GetPopUpDialog())
        pressed.brings = nullptr;  // it lies below, or has gone again
    tap.hadToWait = pressed.cameTooSoonToPay;
    if (tap.hadToWait)
        return;  // as if he hadn't tapped
    tap.pricedSince = platform::gameClock().realMs();
    const bool isSale = pressed.paid.has_value();
    if (const auto before = findPressed(pressed.button); before != g_pressed.end()) {
        pressed.answers = before->answers;
        if (!pressed.brings)
            pressed.brings = before->brings;
        if (!pressed.paid)
            pressed.paid = before->paid;
        g_pressed.erase(before);
    }
    if (timesAsked() != askedBefore) {
        const AnswersDue answers = AwaitAnswers();
        if (!pressed.answers || pressed.answers->isOver())
            pressed.answers = answers;
        if (isSale)
            g_sale = answers;
    }
    if (!IsEmpty(pressed.button.button.place))
        g_pressed.push_back(pressed);
    if (g_pressed.size() > kMostButtons)
        g_pressed.pop_front();
}

void LetNextTapCount(bool alsoInHaste)
{
    if (g_acting)
        g_acting->counts = alsoInHaste ? Pressed::kEachTime : Pressed::kSlowly;
}

bool HasPausedToPay(int64_t price)
{
    Tap& tap = g_taps[g_finger];
    if (!g_acting)
        return true;  // scripts know what they press
    const auto before = findPressed(g_acting->button);
    const bool hasPaid = before != g_pressed.end() && before->paid;
    const bool hasRisen = hasPaid && before->counts != Pressed::kEachTime && price > *before->paid;
    const bool isRead = hasPaid ? tap.hadTimeToRead : tap.hasPaused;
    const bool mayPay = isRead || tap.isLed || !(tap.isPriceNew || hasRisen);
    tap.wasFree = g_acting->cameTooSoonToPay = !mayPay;
    if (mayPay)
        g_acting->paid = std::max(price, g_acting->paid.value_or(0));
    return mayPay;
}

bool HasToWaitForSale()
{
    if (!g_acting || g_taps[g_finger].isLed || !g_sale)
        return false;  // scripts and guides know what they offer
    g_acting->cameTooSoonToPay = true;
    return true;
}

bool CameTooSoonToPay()
{
    return g_acting && g_acting->cameTooSoonToPay;
}

void NoteNews(const ga::ui::Dialog* dialog)
{
    for (auto& [finger, tap] : g_taps) {
        tap.wasFree = false;
        if (!dialog || (tap.meant && tap.meant->dialog == dialog)) {
            tap.meant = tap.lies = std::nullopt;
            tap.isPriceNew = true;  // for a finger that is down by now
            tap.hadTimeToRead = tap.hasPaused = false;
        }
    }
    std::erase_if(g_pressed, [=](const Pressed& pressed) { return pressed.button.dialog == dialog; });
    if (g_acting && g_acting->button.dialog == dialog)
        g_acting->button = {};
}

void NoteShown(const ga::ui::Dialog& dialog)
{
    if (g_acting)
        g_acting->brings = &dialog;
    for (Pressed& pressed : g_pressed) {
        if (pressed.button.dialog == &dialog)
            pressed.answers.reset();
    }
}

void NoteMoved(const ga::ui::Dialog& dialog, const RECTF& area)
{
    const Tap& tap = g_taps[g_finger];
    const bool wasTappedThere =
        tap.meant && tap.meant->dialog == &dialog && PtInRectF(&area, Centre(tap.around));
    const auto pressed = findPressed(tap.meant.value_or(Target()));
    const bool hasPaidForIt = !tap.wasFree && pressed != g_pressed.end() && pressed->paid;
    if (wasTappedThere || hasPaidForIt || !isWithin(kTimeToTurn, tap.at, platform::gameClock().realMs()))
        g_movedRows = area, g_movedAt = platform::gameClock().realMs();
}

void NotePicture()
{
    if (g_sale && g_sale->isOver())
        g_sale.reset();  // it shows what everything costs now
    for (auto& [finger, tap] : g_taps) {
        const Target target = targetAt(Centre(tap.around));
        const auto pressed = findPressed(target);
        const bool isSame = std::exchange(tap.lies, target) == target;
        const uint32_t now = platform::gameClock().realMs();
        if (!isSame || (pressed != g_pressed.end() && pressed->answers && !pressed->answers->isOver()))
            tap.pricedSince = now;
        if (!isSame)
            tap.newSince = tap.meant == target && !tap.wentOn ? std::nullopt : std::optional(now);
    }
}

bool IsBlindTap(int finger, POINTF place, uint32_t frame, bool isLed)
{
    NotePicture();  // what has just acted isn't even drawn yet
    const Tap& tap = g_taps[finger];
    const Target target = isLed ? Target() : targetAt(place);
    const auto pressed = findPressed(target);
    return (!isLed && answersNothing(tap, place, target, frame)) ||
           (PtInRectF(&tap.around, place) && tap.newSince && isWithin(kTimeToSee, *tap.newSince, frame)) ||
           (PtInRectF(&g_movedRows, place) && isWithin(kTimeToSee, g_movedAt, frame)) ||
           (pressed != g_pressed.end() && isTooSoon(*pressed, frame));
}
